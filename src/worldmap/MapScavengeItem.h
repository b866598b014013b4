#pragma once

#include "core/DateTime.h"
#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Label;
class Slider;
struct MapScavengeData;

/// A place on the world map where scavengers can look for parts: how long it is worth the way, then how far
/// those sent there have come.
class MapScavengeItem final : public Component {
public:
    void Set(const Shared<MapScavengeData>& site, const std::string& chapName);
    void ShowPlace();  // only marks where a site can be
    void OnItemClick();
    void SpeedUp();

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<MapScavengeItem>& c);

private:
    void ShowWaiting(DateTime now);
    void ShowRun(DateTime now);

    Shared<MapScavengeData> m_MapData;
    Ref<Label> ChapterNameLabel;
    Ref<Slider> ProgressBar;
    Ref<Label> TimeLabel;
    Ref<Slider> ScaProgressBar;
    Ref<Label> ScaTimeLabel;
    Ref<Label> GemLabel;
    Ref<Object> GridReward;
    Ref<Object> ScaBgrPtItem;
    Ref<Object> ParticleParent;
    Ref<Object> AnimGrp;
    Ticker m_count{.passed = 1};
    int totalTimeSca = 0;
};

}  // namespace rovane
