/*
 * Shows the goods of four areas and leads from a chosen one to the formation screen. Set fills the
 * areas and runs again when the daily section has news, while UpdateTimeScan alone keeps lamps,
 * price and clock current in between. A click on an area goes on only while a run is left;
 * otherwise the player is offered new runs for gems or a video. Those go through the server
 * client, and the count shown here is read from the daily activity each time, not changed locally.
 */
#include "worldmap/forays/ScoutMapPopup.h"

#include "app/BaseManager.h"
#include "app/platform/VideoAdsManager.h"
#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "formation/CustomizeDoiHinhScreen.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/ScreenManager.h"
#include "ui/views/Popups.h"
#include "worldmap/forays/AreaItem.h"
#include "worldmap/forays/ForayCharges.h"

namespace rovane {

ANSWERS(OpenScouting, &ScoutMapPopup::Create);

// Without daily activity this is 0, so the popup acts as if no run were left.
static int GetCharges() {
    const Shared<DailyActivity> activity = User().GetDailyActivity();
    return activity ? activity->Farm2Count : 0;
}

void ScoutMapPopup::Create(const std::string& chapName, const Shared<MapData>& map) {
    const Ref<ScoutMapPopup> popup = Open();
    if (!popup) return;
    popup->mChapName = chapName;
    popup->mMapData = map;
    popup->Set();
}

void ScoutMapPopup::Set() {
    // The watch is noted before the section is read; OnFrame calls Set again once it reports news.
    areas.Note();
    const Shared<DailyActivity>& activity = User().DailyActivities;
    // When the activity or its goods are missing, a fresh PhanThuongScout stands in, so the four
    // areas are filled without null checks.
    const Shared<PhanThuongScout> scout =
        activity && activity->PhanThuong ? activity->PhanThuong : New<PhanThuongScout>();
    Area1->SetItem(scout->PT1);
    Area2->SetItem(scout->PT2);
    Area3->SetItem(scout->PT3);
    Area4->SetItem(scout->PT4);
    UpdateTimeScan();
}

void ScoutMapPopup::SetToggle(int scout) {
    ShowCharges({Toggle1, Toggle2, Toggle3}, scout);
}

void ScoutMapPopup::OnFrame() {
    if (areas.HasNews()) Set();
    // The ticker is asked last, so it matters only for a map with IsFarm2 set.
    if (mMapData && mMapData->IsFarm2 && timecount.IsDue()) UpdateTimeScan();
}

/// A run may have come back since: lamps, price and clock change in one beat.
void ScoutMapPopup::UpdateTimeScan() {
    const int charges = GetCharges();
    SetToggle(charges);
    gemFarm2Grp->SetActive(charges <= 0);
    gemFarm2Label->text = Format("x{0}", GameConfig::GetForayResetCost());
    const Shared<DailyActivity> activity = User().GetDailyActivity();
    timeFarm2Label->text = activity ? ForayCharges::OfParts(*activity).GetRestText() : "";
    // An empty text means that all runs are there or the rest is over, and the clock goes away
    // with the label.
    timeFarm2Label->GetObject().SetActive(!timeFarm2Label->text.empty());  // its clock, too
}

// --- no run is left

void ScoutMapPopup::AskForForay() {
    OfferForays(L("GUI_ResetPartForay"_text), {this, [this] { ResetPartForay(); }},
                {this, [this] { RequestWatchAds(); }});
}

void ScoutMapPopup::ResetPartForay() {
    if (GetCharges() > 0) return;  // while he thought about it, one has come back
    ServerApiClient::Instance()->ResetForay(false);
}

void ScoutMapPopup::RequestWatchAds() {
    VideoAdsManager::Instance()->ShowVideo(&WatchAdsSuccess);
}

// Static, and it touches no member, because the video can outlast the popup.
void ScoutMapPopup::WatchAdsSuccess() {
    ServerApiClient::Instance()->WatchAdsForay(false);
    AnalyticsTracker::LogEvent("WATCH_ADS_PART_FORAY");
}

// --- on to the column

void ScoutMapPopup::OnItemClick(const Ref<Object>& button) {
    // The clicked object may lie anywhere inside an area, so the area is looked for among its
    // parents. One handler thus serves all four.
    const Ref<AreaItem> area = button->GetInParents<AreaItem>();
    if (!area) return;
    if (GetCharges() < 1) return AskForForay();
    const Ref<CustomizeDoiHinhScreen> column =
        ScreenManager::Find<CustomizeDoiHinhScreen>(GAME_SCREEN::CustomizeDoiHinhScreen, true);
    if (!column) return;
    // The map is copied before its Reward is replaced with the chosen area's goods, so mMapData
    // keeps its own Reward for the next choice.
    const Shared<MapData> map = New<MapData>(*mMapData);
    map->Reward = area->m_listPT;
    column->SetInfo(LoaiDoiHinh::Default, EViewMode::Weapon);
    column->SetData(map, mChapName, ChapterSelectState::FarmMap);
    column->IsOpenFromBaseMap = false;
    // The column gets its formation, map and chapter before its screen is shown.
    ScreenManager::setScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
    Close();
}

void ScoutMapPopup::Describe(Class<ScoutMapPopup>& c) {
    c.Base<PopupBase>();
    FIELD(Area1).Needed();
    FIELD(Area2).Needed();
    FIELD(Area3).Needed();
    FIELD(Area4).Needed();
    FIELD(gemFarm2Grp).Needed();
    FIELD(gemFarm2Label).Needed();
    FIELD(timeFarm2Label).Needed();
    FIELD(Toggle1).Needed();
    FIELD(Toggle2).Needed();
    FIELD(Toggle3).Needed();
    METHOD(OnItemClick);
    METHOD(OnCloseClick);
}
COMPONENT(ScoutMapPopup);

}  // namespace rovane
