/*
 * Shows one video at a time and runs the caller's action when it was watched to its end;
 * requestingVideo bars a second one from the start of Show until its result is in.
 */
#include "app/platform/VideoAdsManager.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Adverts.h"
#include "ui/popups/MessagePopup.h"

namespace rovane {

Ref<VideoAdsManager> VideoAdsManager::Instance() {
    if (const Ref<VideoAdsManager> found = Scenes::Find<VideoAdsManager>()) return found;
    const Ref<Object> object = NewObject("VideoAdsManager");
    Scenes::Keep(object);
    return object->Add<VideoAdsManager>();
}

bool VideoAdsManager::CanShowVideo(const std::string& placement) const {
    return !requestingVideo && Adverts::IsReady(placement);
}

void VideoAdsManager::ShowVideo(const Action& onFinished, const std::string& placement) {
    // The action is copied to the heap because the routine goes on after this call, when the
    // caller's reference may be gone.
    if (CanShowVideo(placement)) Run(Show(placement, New<Action>(onFinished)));
}

Routine VideoAdsManager::Show(std::string placement, Shared<Action> onFinished) {
    requestingVideo = true;
    const Shared<Adverts::Showing> showing = Adverts::Show(placement);
    co_await showing;
    // Cleared before the reward runs, so that the reward itself may already offer the next video.
    requestingVideo = false;
    // A result that is neither of these two ends quietly, without reward or message.
    if (showing->result == Adverts::Result::Finished) onFinished->Run();
    if (showing->result == Adverts::Result::Failed) MessagePopup::Create(L("Mes_WatchVideoFailed"_text));
}

void VideoAdsManager::Describe(Class<VideoAdsManager>& c) {
    FIELD(requestingVideo);
}
COMPONENT(VideoAdsManager);

}  // namespace rovane
