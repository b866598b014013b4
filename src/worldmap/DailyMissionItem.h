#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Slider;
class Sprite;
struct DailyMissionCfg;
struct DailyMissionInfo;

/// The mark of a mission of the day on the world map: what it is, and how far the player has come.
class DailyMissionItem final : public Component {
public:
    void Set(const Shared<DailyMissionInfo>& mission);  // hidden when it is done or unknown
    void OnClick();

    void OnFrame() override;
    static void Describe(Class<DailyMissionItem>& c);

private:
    void ShowDone(bool isDone);
    void ShowWait();

    Ref<Sprite> IconSprite;
    Ref<Sprite> IconDoneSprite;
    Ref<Label> NameLabel;
    Ref<Label> ProcessLabel;
    Ref<Slider> ProcessSlider;
    Ref<Object> NotiSideMap;
    Shared<DailyMissionInfo> mData;
    Shared<DailyMissionCfg> mCfg;
};

}  // namespace rovane
