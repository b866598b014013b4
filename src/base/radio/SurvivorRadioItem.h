#pragma once

#include "core/List.h"
#include "data/player/RadioInfo.h"
#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class ExtraNamePanel;
class Label;
class Sprite;

/// Somebody who has heard the radio: who it is, what he said, and when he will be at the gate.
class SurvivorRadioItem final : public Component {
public:
    void Set(const Shared<RadioInfo::RadioItem>& data);

    void OnFrame() override;
    static void Describe(Class<SurvivorRadioItem>& c);

private:
    void UpdateTime();

    Ref<Label> NameLabel, ContentLabel, EstimateTimeLabel, TimeAgoLabel;
    Ref<Sprite> AvatarSprite;
    Ref<ExtraNamePanel> line;  // scrolls what was said
    Shared<RadioInfo::RadioItem> RData;
    bool mCheckTime = false;  // still on the way
    Ticker beat{.isUnscaled = true, .carries = true};
};

}  // namespace rovane
