#pragma once

#include "engine/scene/Object.h"
#include "ui/tools/Action.h"

namespace rovane {

/// Videos that are watched for a reward. Whoever offers one asks first whether there is one.
class VideoAdsManager final : public Component {
public:
    static constexpr const char* rewardVideo = "rewardedVideo";  // the placement that all ask for
    static Ref<VideoAdsManager> Instance();                      // always there

    bool CanShowVideo(const std::string& placement = rewardVideo) const;
    /// `onFinished`: the reward, for a video watched to its end. Nothing happens when there is none.
    void ShowVideo(const Action& onFinished, const std::string& placement = rewardVideo);

    static void Describe(Class<VideoAdsManager>& c);

private:
    Routine Show(std::string placement, Shared<Action> onFinished);
    bool requestingVideo = false;  // one is being shown
};

}  // namespace rovane
