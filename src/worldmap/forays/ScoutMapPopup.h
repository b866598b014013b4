#pragma once

#include "ui/popups/SinglePopup.h"
#include "ui/tools/SectionWatch.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class AreaItem;
class Label;
class Sprite;
struct MapData;

/// The run for parts: the player chooses one of the scrapyard's four areas, and then a column for it.
class ScoutMapPopup final : public SinglePopup<ScoutMapPopup> {
public:
    static void Create(const std::string& chapName, const Shared<MapData>& map);

    void Set();
    void SetToggle(int scout);
    void UpdateTimeScan();

    void OnItemClick(const Ref<Object>& button);  // inside an area
    void ResetPartForay();
    void RequestWatchAds();
    static void WatchAdsSuccess();  // the run is earned, also when the popup has closed
    void OnCloseClick() { Close(); }
    void OnBackBtnClick() override { Close(); }

    void OnFrame() override;
    static void Describe(Class<ScoutMapPopup>& c);

private:
    void AskForForay();

    Ref<AreaItem> Area1, Area2, Area3, Area4;
    Ref<Object> gemFarm2Grp;  // what new runs cost, when none is left
    Ref<Label> gemFarm2Label;
    Ref<Label> timeFarm2Label;
    Ref<Sprite> Toggle1, Toggle2, Toggle3;
    std::string mChapName;
    Shared<MapData> mMapData;
    SectionWatch areas{Section::Daily};
    Ticker timecount{.passed = 1};
};

}  // namespace rovane
