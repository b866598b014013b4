/*
 * Fills and runs the popup of one mission, from its texts, picture and rewards to the way into the
 * column screen. Create stores the mission first and then picks a layout, and the later steps read
 * those stored fields instead of taking arguments. Pictures arrive through a callback, and the
 * description slides in before it can be dragged. For a food run the frame hook keeps lamps, price
 * and clock up to date, and the go button offers a new run instead of the column screen when none
 * is left.
 */
#include "worldmap/MapDetailPopup.h"

#include "app/BaseManager.h"
#include "app/WebTextureCallback.h"
#include "app/platform/VideoAdsManager.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Log.h"
#include "core/Numbers.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/ListUserChapter.h"
#include "engine/render/Theme.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/widgets/DragScroll.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextureView.h"
#include "engine/widgets/Toggle.h"
#include "formation/CustomizeDoiHinhScreen.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/popups/FullStore.h"
#include "ui/show/ToolTipItem.h"
#include "ui/views/Popups.h"
#include "worldmap/MapLookups.h"
#include "worldmap/MapScreen.h"
#include "worldmap/forays/ForayCharges.h"

namespace rovane {

// Gives null without a map or when the popup can't open. The fields must be set before the layout
// is chosen, because names, picture address and rewards are all read from them. The groups set
// here are only a first choice: the side layouts may switch them again.
Ref<MapDetailPopup> MapDetailPopup::Create(const Shared<MapData>& map, const std::string& chapName,
                                           ChapterSelectState state) {
    if (!map) return nullptr;
    const Ref<MapDetailPopup> popup = Open();
    if (!popup) return nullptr;
    popup->m_MapData = map;
    popup->m_Chapter = chapName;
    popup->m_selectedState = state;
    popup->mMapCfg = map->GetMapCfg();
    popup->MainMapGrp->SetActive(state == ChapterSelectState::MainMap);
    popup->FarmMapGrp->SetActive(state == ChapterSelectState::SideMap);
    if (state == ChapterSelectState::MainMap)
        popup->SetMainMap();
    else
        popup->SetSideMap();
    popup->OnDesLabelClickTap();
    popup->SetPowerRecommend();
    return popup;
}

// --- what it tells

void MapDetailPopup::ShowNames() {
    // Without a configuration the map's own code name stands in, so the title and description
    // still have a key to look up.
    const std::string name = mMapCfg ? mMapCfg->Name : m_MapData->CodeName;
    strDes->text = GameConfig::GetDisplayName(name);
    DescriptionLabel->text = GameConfig::GetDescription(name);
}

void MapDetailPopup::SetMainMap() {
    ShowPicture(GetMainPicture());
    const Shared<ChapterData> chapter = User().FindChapter(m_Chapter);
    // The chapter with index 0 is put back to difficulty 0 here, before its difficulty chooses the
    // rewards.
    if (chapter && chapter->Idx == 0) chapter->Diff = 0;
    ShowNames();
    if (mMapCfg && chapter) ShowRewards(GetVictoryRewards(*mMapCfg, chapter->Diff));
}

void MapDetailPopup::SetSideMap() {
    // A map without a configuration takes the campaign layout, which copes with that by leaving
    // out picture and rewards.
    if (mMapCfg && mMapCfg->IsFarmWave)
        SetFarmWave();
    else
        SetCampainMap();
}

void MapDetailPopup::SetFarmWave() {
    // No rewards are listed for a food run, but the call is still needed: it clears the cells
    // already in the grid.
    ShowRewards(nullptr);
    MainMapGrp->SetActive(false);
    FarmMapGrp->SetActive(true);
    conversationBtn->SetActive(false);
    TextTureMap->GetObject().SetActive(false);
    DescriptionLabel->GetObject().SetActive(false);
    strDes->text = GameConfig::GetDisplayName("GUI_Foray");
    UpdateTimeScan();
}

void MapDetailPopup::SetCampainMap() {
    ShowPicture(GetTacticalPicture());
    // A side mission borrows the main layout, so this undoes the choice that Create made for its
    // state.
    MainMapGrp->SetActive(true);
    FarmMapGrp->SetActive(false);
    ShowNames();
    // The chapter's difficulty plays no part for a side mission: its rewards are those listed for
    // level 0.
    if (mMapCfg) ShowRewards(GetVictoryRewards(*mMapCfg, 0));
}

void MapDetailPopup::SetFarmMap() {
    ShowNames();
    DescriptionLabel->text.clear();
    if (mMapCfg) ShowRewards(GetVictoryRewards(*mMapCfg, 0));
}

// Lamps light from the first on: 2 runs light Toggle1 and Toggle2, and anything from 3 up lights
// all three.
void MapDetailPopup::SetToggle(int runs) {
    Toggle1->Set(runs > 0);
    Toggle2->Set(runs > 1);
    Toggle3->Set(runs > 2);
}

void MapDetailPopup::ShowRewards(const List<Shared<PhanThuong>>& rewards) {
    const Ref<Object> grid = &victoryGrp->GetObject();
    // The children are copied into a vector first, so that destroying them can't disturb the list
    // being walked.
    for (const Ref<Object>& old : std::vector(grid->Children())) Destroy(old);
    // The template is active only while it is copied, so that the cells come out active and the
    // template itself stays out of sight.
    ItemPrefab->SetActive(true);
    for (const Shared<PhanThuong>& reward : rewards) {
        const Ref<Object> cell = Instantiate(ItemPrefab, grid);
        cell->SetLocalScale(Vec3(1));
        cell->SetLocalPosition(Vec3(0));
        cell->SetLayer(grid->GetLayer(), true);
        cell->Get<PhanThuongItem>()->Set(reward, true, false);
    }
    ItemPrefab->SetActive(false);
    // Up to three rewards keep the grid's own pivot and place. From the fourth on, the row starts
    // at the left mark. Both must be set before Reposition lays out the cells.
    if (rewards.Count() > 3) {
        victoryGrp->pivot = Pivot::Left;
        grid->SetLocalPosition(GridLeftPos->GetLocalPosition());
    }
    victoryGrp->Reposition();
    // Before he sets out there is still time to spend some.
    FullStoreLabel->text =
        TellFullStore(UserInfo::SumResourceCosts(rewards).food, "Mes_RestComesByMail"_text);
    FullStoreLabel->GetObject().SetActive(!FullStoreLabel->text.empty());
}

// Callers must check mMapCfg first, since it is dereferenced here. Only a main map passes its
// chapter; other maps pass an empty name.
PlayerRules::PowerBalance MapDetailPopup::WeighColumn() const {
    return PlayerRules::WeighColumn(*mMapCfg, m_MapData->IsMain ? m_Chapter : "");
}

void MapDetailPopup::SetPowerRecommend() {
    if (!mMapCfg) return;
    const PlayerRules::PowerBalance power = WeighColumn();
    // The label shows the wanted power, not the player's own: with 800 of 1000 it reads 1000 in
    // the stop colour. His own figure is in the tooltip.
    if (power.own < power.wanted) TotalPowerRecommendlbl->color = Theme::GetColor("stop");
    TotalPowerRecommendlbl->text = std::to_string(power.wanted);
}

/// What makes the column strong enough: more people on its seats, or more than that.
static std::string TellPower(const PlayerRules::PowerBalance& power) {
    std::string words = L("Mes_ColumnPower"_text, power.own);
    if (power.own >= power.wanted) return words;
    // With 800 of 1000 and two empty seats, the seats alone are named if filling them would be
    // enough; otherwise weapons are named too. With no empty seat only the weapons remain as
    // advice.
    if (power.emptySeats > 0) words += " " + L("Mes_EmptySeats"_text, power.emptySeats);
    if (power.emptySeats == 0 || !power.isEnoughWhenFull) words += " " + L("Mes_BetterWeapons"_text);
    return words;
}

void MapDetailPopup::OnPowerClick(Ref<Object> plate) {
    if (mMapCfg) ToolTipObj->OnShowToolTip(TellPower(WeighColumn()), plate);
}

// --- its picture

/// Names come from the service: nothing in them may change the address.
std::string MapDetailPopup::GetMainPicture() const {
    if (!mMapCfg) return "";
    return Single<GameConfig>().OtherCfg->MiniMapUrl + UrlEscape(mMapCfg->Name) + ".jpg";
}

std::string MapDetailPopup::GetTacticalPicture() const {
    static constexpr std::string_view main = "MiniMap", tactical = "TacticalMap";
    if (!mMapCfg) return "";
    std::string address = Single<GameConfig>().OtherCfg->MiniMapUrl;
    // Each "MiniMap" in the base address becomes "TacticalMap": in "a/MiniMap/" it is found at 2,
    // and the search goes on at 13, behind the new word. The mission's name is added only
    // afterwards, so a name that contains "MiniMap" stays as it is.
    for (std::size_t at = 0; (at = address.find(main, at)) != std::string::npos; at += tactical.size())
        address.replace(at, main.size(), tactical);
    return address + UrlEscape(mMapCfg->Name) + ".jpg";
}

void MapDetailPopup::ShowPicture(const std::string& address) {
    if (address.empty()) return;
    const Ref<BaseManager> app = BaseManager::Instance();
    // A picture that the app already holds appears at once; only one that must be fetched fades
    // in.
    if (app->DicWebTextures.Has(address)) loadTextureDuration = 0;
    app->LoadWebTexture(address, {this, [this](const Shared<Texture>& picture) { OnLoadTexture(picture); }});
}

void MapDetailPopup::OnLoadTexture(const Shared<Texture>& picture) {
    // A failed load leaves the present picture alone. Otherwise the new one starts invisible, and
    // the tween brings it to full alpha.
    if (!picture) return;
    TextTureMap->texture = picture;
    TextTureMap->alpha = 0;
    TweenAlpha::Begin(&TextTureMap->GetObject(), loadTextureDuration, 1);
}

void MapDetailPopup::Close() {
    // The tactical picture of a side mission stays, and is there at once the next time.
    if (const std::string address = GetMainPicture(); !address.empty())
        BaseManager::Instance()->ReleaseWebTexture(address);
    SinglePopup::Close();
}

// --- its description, which slides in

void MapDetailPopup::OnDesLabelClickTap() {
    const Ref<Object> label = &DescriptionLabel->GetObject();
    const Vec3 start = DesLabelStartPos->GetLocalPosition();
    const float height = DescriptionLabel->GetSize().y;
    // A finger may have scrolled it since it came in.
    if (const Ref<ScrollView> page = label->GetInParents<ScrollView>()) {
        // Moving the page by its clip offset takes back what was scrolled. It is then switched
        // off, so that a finger can't pull against the slide.
        page->MoveRelative(Vec3(page->GetPanel()->clipOffset, 0));
        page->SetEnabled(false);
    }
    label->SetLocalPosition(start);
    // With the defaults a page is 5 * 50 = 250 high. A text of 200 fits and glides to the end mark
    // in two seconds.
    if (height < float(MaxLinePerPage * LineHeight)) {
        TweenPosition::Begin(label, 2 * TimePerLine, DesLabelEndPos->GetLocalPosition());
        return;
    }
    // A text 430 high counts as 8 lines (8.6, cut off), so it moves up by 430 in 8 seconds at the
    // default pace. Dragging is allowed only when that slide has ended.
    const int lines = Truncate(height / float(LineHeight));
    TweenPosition::Begin(label, float(lines) * TimePerLine, Vec3(start.x, start.y + height, 0))
        ->onFinished.Set(this, [this] { ActiveDragScrollview(); });
}

void MapDetailPopup::ActiveDragScrollview() {
    Object& label = DescriptionLabel->GetObject();
    // The drag component is added on the first long slide and found again on later ones, so the
    // label never collects several.
    Ref<DragScroll> drag = label.Get<DragScroll>();
    if (!drag) drag = label.Add<DragScroll>();
    drag->SetEnabled(true);
    if (drag->scrollView) drag->scrollView->SetEnabled(true);
}

// --- the run for food

bool MapDetailPopup::HasForay() const {
    const Shared<DailyActivity> activity = User().GetDailyActivity();
    return !m_MapData->IsFarm || (activity && activity->MissionScanCount >= 1);
}

void MapDetailPopup::OnFrame() {
    if (m_MapData && m_MapData->IsFarm && timecount.IsDue()) UpdateTimeScan();
}

/// A run may have come back since: lamps, price and clock change in one beat.
void MapDetailPopup::UpdateTimeScan() {
    const Shared<DailyActivity> activity = User().GetDailyActivity();
    // Without a day's record the popup shows no lamps and the price, but no clock.
    const int runs = activity ? activity->MissionScanCount : 0;
    SetToggle(runs);
    // The price appears only at zero runs: a reset cost of 20 then reads "x20".
    gemForayLabel->text = runs <= 0 ? Format("x{0}", GameConfig::GetForayResetCost()) : "";
    gemForayLabel->GetObject().SetActive(runs <= 0);  // its gem, too
    timeForayLabel->text = activity ? ForayCharges::OfFood(*activity).GetRestText() : "";
    timeForayLabel->GetObject().SetActive(!timeForayLabel->text.empty());  // its clock, too
}

void MapDetailPopup::AskForForay() {
    // The two callbacks are the ways to a new run: a reset, or a video. The result only tells
    // whether a video was on offer, for the log.
    const bool hasVideo = OfferForays(L("GUI_ResetFoodForay"_text), {this, [this] { ResetFoodForay(); }},
                                      {this, [this] { RequestWatchAds(); }});
    if (hasVideo) Log::Info("MapDetailPopup YesYesNoPopup");
}

void MapDetailPopup::ResetFoodForay() {
    if (HasForay()) return;  // while he thought about it, one has come back
    ServerApiClient::Instance()->ResetForay(true);
}

void MapDetailPopup::RequestWatchAds() {
    VideoAdsManager::Instance()->ShowVideo(&WatchAdsSuccess);
}

void MapDetailPopup::WatchAdsSuccess() {
    ServerApiClient::Instance()->WatchAdsForay(true);
    AnalyticsTracker::LogEvent("WATCH_ADS_FOOD_FORAY");
}

// --- on to the column

void MapDetailPopup::OnBtnGoClick() {
    // Without a run the popup stays open behind the question, and the player presses again once he
    // has one.
    if (!HasForay()) return AskForForay();
    const Ref<CustomizeDoiHinhScreen> column =
        ScreenManager::Find<CustomizeDoiHinhScreen>(GAME_SCREEN::CustomizeDoiHinhScreen, true);
    if (!column) return;
    // The column screen gets its mission before it is shown. Closing comes last, and a screen that
    // can't be found leaves this popup open.
    column->SetInfo(LoaiDoiHinh::Default, EViewMode::Weapon);
    column->SetData(m_MapData, m_Chapter, m_selectedState);
    column->IsOpenFromBaseMap = false;
    ScreenManager::setScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
    Close();
}

void MapDetailPopup::OnBtnFarmScheduleClick() {
    Popups::OpenFarmSchedule(m_MapData->Chapter);
}

void MapDetailPopup::StartConversation() {
    // Hands over the same three values that Create takes, which is what opening this popup again
    // calls for.
    if (const Ref<MapScreen> map = ScreenManager::Find<MapScreen>())
        map->StarConversation(m_MapData, m_Chapter, m_selectedState);
}

void MapDetailPopup::Describe(Class<MapDetailPopup>& c) {
    c.Base<PopupBase>();
    FIELD(strDes).Needed();
    FIELD(TotalPowerRecommendlbl).Needed();
    FIELD(ToolTipObj).Needed();
    FIELD(DescriptionLabel).Needed();
    FIELD(victoryGrp).Needed();
    FIELD(ItemPrefab).Needed();
    FIELD(FullStoreLabel).Needed();
    FIELD(TextTureMap).Needed();
    FIELD(DesLabelStartPos).Needed();
    FIELD(DesLabelEndPos).Needed();
    FIELD(GridLeftPos).Needed();
    FIELD(MainMapGrp).Needed();
    FIELD(FarmMapGrp).Needed();
    FIELD(gemForayLabel).Needed();
    FIELD(timeForayLabel).Needed();
    FIELD(conversationBtn).Needed();
    FIELD(MaxLinePerPage).Range(1, 100);
    // The lower bound matters: the slide divides the text's height by LineHeight, so it must not
    // be zero.
    FIELD(LineHeight).Range(1, 500);
    FIELD(TimePerLine).Range(0, 10);
    FIELD(Toggle1).Needed();
    FIELD(Toggle2).Needed();
    FIELD(Toggle3).Needed();
    FIELD(loadTextureDuration);
    METHOD(OnBtnGoClick);
    METHOD(OnNormalFarmClick);
    METHOD(OnBonusFarmClick);
    METHOD(OnBtnFarmScheduleClick);
    METHOD(StartConversation);
    METHOD(ConversationClick);
    METHOD(OnCloseClick);
    METHOD(OnDesLabelClickTap);
    METHOD(OnPowerClick);
}
COMPONENT(MapDetailPopup);

}  // namespace rovane
