/*
 * Opens, lays out and leaves the screen on which the column is put together. Whoever opens it
 * first hands over a kind and view, a map or a match; OnActive then draws everything through
 * SetGUI, and OnFrame watches for news and ends the loading overlay. mMapCfg runs through all of
 * it: with a map there is a button to go to battle and possibly a limit of vehicles, without one
 * there is neither. LayOutSlots fills the places from the column, and SetIndexLayOut matches them
 * again after a drag; both write anew the user's list of vehicles that will play.
 */
#include "formation/CustomizeDoiHinhScreen.h"

#include <algorithm>

#include "app/BaseManager.h"
#include "app/MapBattleData.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Random.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/config/ChapterCfg.h"
#include "data/config/OtherConfig.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/ListUserChapter.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Toggle.h"
#include "formation/DragVehicleDoiHinhItem.h"
#include "formation/TutorialColumn.h"
#include "formation/VehicleDoiHinhItem2D.h"
#include "formation/VehicleDoiHinhItem3D.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/BattleMessages.h"
#include "ui/ScreenManager.h"
#include "ui/goods/PowerWeaponItem.h"
#include "ui/lists/WrapList.h"
#include "ui/views/Popups.h"

// Opening, leaving and layout; the screen's other halves are ColumnEditing.cpp, ColumnLists.cpp and
// MissionStart.cpp.
namespace rovane {

constexpr float LongestLoading = 5;               // seconds that the overlay stays at most
constexpr float NearDepth = 100, FarDepth = 900;  // of the vehicles, in the two views
constexpr float LayoutSlideTime = 0.5f;
constexpr int ArenaVehicles = 3;

CustomizeDoiHinhScreen::Column CustomizeDoiHinhScreen::GetColumn() const {
    return User().GetFormationList(LoaiDH);
}

// --- for whoever opens it

void CustomizeDoiHinhScreen::SetInfo(LoaiDoiHinh kind, EViewMode mode) {
    LoaiDH = kind;
    // Compared before mViewMode is overwritten. LayOutSlots uses the answer to turn the places
    // back for dragging vehicles only when the view has really changed.
    mChangeState = mode != mViewMode;
    mViewMode = mode;
}

void CustomizeDoiHinhScreen::SetData(const Shared<MapData>& map, const std::string& chapter,
                                     ChapterSelectState) {
    LoaiDH = LoaiDoiHinh::Default;
    if (!map) return;
    // The chapter is written into a copy, which is needed just to look up the configuration; the
    // caller's map stays as it was.
    MapData its = *map;
    its.Chapter = chapter;
    mMapCfg = its.GetMapCfg();
    BaseManager::Instance()->SetBattleMap(chapter, map);
}

void CustomizeDoiHinhScreen::SetMapConfig(const Shared<MapCfg>& map, const std::string& chapter) {
    if (!map) return;
    mMapCfg = map;
    const Shared<ChapterData> progress = User().FindChapter(chapter);
    // A chapter without any progress is played at difficulty 0.
    BaseManager::Instance()->DriveTo({.currChapter = chapter,
                                      .mapData = New<MapData>(*map),
                                      .curBattleCfg = map->GetBattleCfg(progress ? progress->Diff : 0)});
}

void CustomizeDoiHinhScreen::SetMapPVPCfg(const Shared<HTTPFindMatchPvPResponse>& match) {
    BaseManager::Instance()->SetPvPMatch(match);
    const List<std::string>& maps = Single<GameConfig>().OtherCfg->PvPMaps;
    mMapCfg = New<MapCfg>();
    // With no arena maps configured the name stays unset, and no index is drawn from an empty
    // list.
    if (!maps.IsEmpty()) mMapCfg->Name = maps[Random::Int(0, maps.Count())];
    mMapCfg->IsPvPRovane = true;
    // Only the first three vehicles of the column will play, whatever its length.
    mMapCfg->MaxVehiclePlay = ArenaVehicles;
}

// --- shown and left

void CustomizeDoiHinhScreen::OnCreate() {
    // Makes each Reposition sort the cards by CompareVehicle, so they need not be created in
    // order. A cell without a card gives null and goes to the end.
    ItemRootVehicle->order = Grid::Order::Custom;
    ItemRootVehicle->compare = [this](const Ref<Object>& a, const Ref<Object>& b) {
        const auto find = [](const Ref<Object>& cell) -> Shared<VehicleData> {
            const Ref<DragVehicleDoiHinhItem> card = cell->GetInChildren<DragVehicleDoiHinhItem>(true);
            return card ? card->Data : nullptr;
        };
        return CompareVehicle(find(a), find(b));
    };
}

void CustomizeDoiHinhScreen::OnActive() {
    ColumnStage::OnActive();
    ScreenManager::ShowGadgets(ScreenManager::NoGadgets);
    // Before SetGUI, which draws the column as it finds it.
    ApplyTutorialColumn(User());
    mDelayTurnOffLoading = LongestLoading;
    // The overlay is for the first loading only; once all places have reported, later openings go
    // without it.
    LoadingObj->SetActive(!mFirstLoadingScreen);
    SetGUI();
}

void CustomizeDoiHinhScreen::OnDeactive() {
    if (isChangeWeapon) OnFinishCustomize(false);  // by whatever way he leaves
    // Otherwise the next opening without a map would still show the button and the limit of this
    // one.
    mMapCfg = nullptr;
}

void CustomizeDoiHinhScreen::OnComeBack() {
    if (LoadingObj->IsActive()) return;  // whoever waits for its vehicles leads on by himself
    // Asked for before goBack, since leaving the screen clears mMapCfg. Without a map a match is
    // not looked for at all.
    if (const auto match = mMapCfg ? BaseManager::Instance()->GetPvPMatch() : nullptr) {
        ScreenManager::goBack();
        return Popups::ShowOpponent(match);
    }
    isGoScene = false;
    ScreenManager::goBack();
}

void CustomizeDoiHinhScreen::HideGoToBattle() {
    ShowGoToBattle(false);
}

/// The lists end beside the button, or at the edge of the screen. Their views have a left pivot, which keeps
/// what they show where it is.
void CustomizeDoiHinhScreen::ShowGoToBattle(bool isShown) {
    constexpr float Room = 354;
    // The offsets below are changed by a step, not set, so a repeated call must not get through:
    // hiding twice would widen the bars by 708 instead of 354.
    if (GoBtnObj->IsActiveSelf() == isShown) return;
    GoBtnObj->SetActive(isShown);
    for (const Ref<Widget>& bar : BarsBesideGo) bar->anchor.right.offset += isShown ? -Room : Room;
}

void CustomizeDoiHinhScreen::SetGUI() {
    // Noted before drawing, so that OnFrame takes only later changes for news.
    goods.Note();
    ShowGoToBattle(bool(mMapCfg));
    if (mViewMode == EViewMode::Weapon)
        SetGUIWeapon();
    else
        SetGUIVehicle();
}

void CustomizeDoiHinhScreen::OnVehicleLoaded() {
    ++mVehicleLoaded;
    const int places = ListVehicleLayout.Count();
    // The share of places that are done: 3 of 8 fill the bar to 0.375. The minimum of 1 avoids a
    // division by zero when there are no places.
    LoadingSlider->Set(float(mVehicleLoaded) / float(std::max(places, 1)), true);
    if (mVehicleLoaded >= places) mFirstLoadingScreen = true;
}

// --- the places of the column

int CustomizeDoiHinhScreen::GetVehicleLimit() const {
    // 0 stands for no limit, and so do a missing map and a negative number.
    return mMapCfg ? std::max(mMapCfg->MaxVehiclePlay, 0) : 0;
}

int CustomizeDoiHinhScreen::GetSelect(int index) const {
    const int limit = GetVehicleLimit();
    // 0 without a limit, 1 for a place that will play, -1 for one beyond the limit. With a limit
    // of 3, index 2 gives 1 and index 3 gives -1. Anything from 0 up therefore counts as playing.
    return limit == 0 ? 0 : index < limit ? 1 : -1;
}

void CustomizeDoiHinhScreen::LayOutSlots() {
    const Column column = GetColumn();
    const std::int64_t unlocked = User().GetBuildingValue("B_Headquarters"_building);
    List<std::string>& playing = User().ListDoiHinhPlay;
    playing.Clear();
    // Reset before the loop, because locked places are counted as loaded within it.
    mVehicleLoaded = 0;
    for (int i = 0; i < ListVehicleLayout.Count(); ++i) {
        const Ref<VehicleDoiHinhItem2D> slot = ListVehicleLayout[i];
        if (i >= unlocked) {
            slot->SetIndex(i);
            slot->SetLock(true);
            // A locked place gets no vehicle to wait for, so it reports at once; without this the
            // count could not reach the number of places.
            OnVehicleLoaded();
            continue;
        }
        // Places past the end of the column get null, which empties what they showed before.
        const Shared<VehicleDoiHinhInfo> entry = i < column.Count() ? column[i] : nullptr;
        slot->SetLock(false);
        slot->Set(entry);
        slot->SetSelect(GetSelect(i));
        slot->SetAction(
            [this](const auto& dragged, const auto& to) { DragLayoutVehicleToDoiHinh(dragged, to); },
            [this](const Ref<Object>& object) { OnSelectVehicle(object); },
            [this](const Ref<Object>& object) { OnClickWeaponItem(object); });
        slot->SetIndex(i);
        if (entry && GetSelect(i) >= 0) playing.Add(entry->VehicleID);
        if (mViewMode == EViewMode::Weapon && entry) slot->ChangeToDragWeapon();
        // The places come from the weapon view only if the view has changed; otherwise they are
        // left as they are.
        if (mViewMode == EViewMode::Vehicle && mChangeState) slot->ChangeToDragVehicle();
    }
    MaxVehicleObj->SetActive(GetVehicleLimit() > 0);
    ShowVehicleLimit();
    ShowFreePlaces();
}

/// After a drag: each vehicle stays in the place that shows it, and the places change their order.
void CustomizeDoiHinhScreen::SetIndexLayOut() {
    const Column column = GetColumn();
    List<std::string>& playing = User().ListDoiHinhPlay;
    playing.Clear();
    // The places not yet matched. Each match takes its place out, so one place cannot stand for
    // two entries.
    List<Ref<VehicleDoiHinhItem2D>> free = ListVehicleLayout.Copy();
    int index = 0;
    for (int i = 0; i < column.Count(); ++i)
        for (const Ref<VehicleDoiHinhItem2D>& slot : ListVehicleLayout) {
            // Remove comes last in the condition, so only a place with the right vehicle is taken
            // out. With the column B, A and places showing A, B and nothing, the second place gets
            // index 0, the first gets 1, and the third follows as 2.
            if (!slot->Info || slot->Info->VehicleID != column[i]->VehicleID || !free.Remove(slot)) continue;
            slot->Set(column[i]);
            slot->SetIndex(i);
            slot->SetSelect(GetSelect(i));
            if (GetSelect(i) >= 0) playing.Add(column[i]->VehicleID);
            index = i + 1;
            break;
        }
    // What is left shows no vehicle of the column any more: emptied, and numbered on after the
    // last match.
    for (const Ref<VehicleDoiHinhItem2D>& slot : free) {
        slot->Set(nullptr);
        slot->SetIndex(index);
        slot->SetSelect(GetSelect(index));
        ++index;
    }
    ShowVehicleLimit();
    ShowFreePlaces();
}

/// A plus promises that somebody can come.
void CustomizeDoiHinhScreen::ShowFreePlaces() {
    // Compares numbers only: five owned and five in the column leave nobody to come.
    const bool isAnyAtHome = User().GetOwnedVehicles().Count() > GetColumn().Count();
    for (const Ref<VehicleDoiHinhItem2D>& slot : ListVehicleLayout)
        slot->FollowItem3D->SetWanted(isAnyAtHome);
}

void CustomizeDoiHinhScreen::ShowVehicleLimit() {
    const int limit = GetVehicleLimit(), playing = User().ListDoiHinhPlay.Count();
    if (limit == 0) return;
    MaxVehicleObj->SetActive(true);
    // The count is coloured only when exactly as many vehicles play as the map allows.
    const char* const count = playing == limit ? ": [2EEADFFF]{0} / {1}[-]" : ": {0} / {1}";
    MaxVehicleLabel->text = L("Mes_MaxVehiclePlayThisMap"_text, limit) + Format(count, playing, limit);
}

// --- the two views

void CustomizeDoiHinhScreen::ShowView(EViewMode mode) {
    const bool isWeapon = mode == EViewMode::Weapon;
    for (const Ref<Object>& group : {WeaponGroupObj, Weapon2DGroupObj, DragWeaponGroupObj})
        group->SetActive(isWeapon);
    for (const Ref<Object>& group : {Vehicle2DGroupObj, DragVehicle3DGroupObj}) group->SetActive(!isWeapon);
    (isWeapon ? WeaponToggle : VehicleToggle)->Set(true, true);
    // The vehicles move away to depth 900 for the weapons and come near, to 100, for the vehicle
    // view.
    if (isWeapon)
        SlidePreview(NearDepth, FarDepth);
    else
        SlidePreview(FarDepth, NearDepth);
}

void CustomizeDoiHinhScreen::SlidePreview(float from, float to) {
    // While the screen is hidden the group is put straight at its goal, with no slide.
    if (!GetObject().IsActive()) return LayoutVehicle3DGroupObj->SetLocalPosition({0, 0, to});
    // Shown again in the same view, it has nowhere to go.
    if (LayoutVehicle3DGroupObj->GetLocalPosition().z == to) return;
    LayoutVehicle3DGroupObj->SetLocalPosition({0, 0, from});
    TweenPosition::Begin(LayoutVehicle3DGroupObj, LayoutSlideTime, {0, 0, to})->ease = Tween::Ease::In;
}

Routine CustomizeDoiHinhScreen::ScrollWeaponsToStart() {
    co_await Seconds(0.5f);
    WLWeapon->ScrollToFirstItem();
}

Routine CustomizeDoiHinhScreen::ArrangeVehicleCards() {
    co_await Seconds(0.2f);
    ItemRootVehicle->Reposition();
}

void CustomizeDoiHinhScreen::OnFrame() {
    if (goods.HasNews()) ShowNews();
    // The flags let each of these run once in the life of the screen, at the first frame in which
    // its group is visible.
    if (!mFirstActiveWeaponGroup && Weapon2DGroupObj->IsActive()) {
        mFirstActiveWeaponGroup = true;
        Run(ScrollWeaponsToStart());
    }
    if (!mFirstActiveVehicleGroup && Vehicle2DGroupObj->IsActive()) {
        mFirstActiveVehicleGroup = true;
        Run(ArrangeVehicleCards());
    }
    // The time is up, or was already; OnActive starts it again. Until then the overlay goes as
    // soon as all places are loaded, and at the latest after LongestLoading: places ready after 2
    // seconds end it then, slower ones after 5.
    if (mDelayTurnOffLoading <= 0) return;
    mDelayTurnOffLoading -= Time::Delta();
    if (mDelayTurnOffLoading <= 0 || mFirstLoadingScreen) LoadingObj->SetActive(false);
}

void CustomizeDoiHinhScreen::Describe(Class<CustomizeDoiHinhScreen>& c) {
    c.Base<ColumnStage>();
    FIELD(WeaponToggle).Needed();
    FIELD(VehicleToggle).Needed();
    FIELD(LoadingObj).Needed();
    FIELD(LoadingSlider).Needed();
    FIELD(GoBtnObj).Needed();
    FIELD(BarsBesideGo).Needed();
    FIELD(ListVehicleLayout).Needed();
    FIELD(HPVehicleLabel).Needed();
    FIELD(SlotVehicleLabel).Needed();
    FIELD(NameVehicleLabel).Needed();
    FIELD(WeaponGroupObj).Needed();
    FIELD(Weapon2DGroupObj).Needed();
    FIELD(DragWeaponGroupObj).Needed();
    FIELD(Vehicle2DGroupObj).Needed();
    FIELD(DragVehicle3DGroupObj).Needed();
    FIELD(LayoutVehicle3DGroupObj).Needed();
    FIELD(ItemRootVehicle).Needed();
    FIELD(VehicleCard).Needed();
    FIELD(VehicleSortLabel).Needed();
    FIELD(WeaponSortLabel).Needed();
    FIELD(MaxVehicleObj).Needed();
    FIELD(MaxVehicleLabel).Needed();
    FIELD(HPWeaponLabel).Needed();
    FIELD(AttWeaponLabel).Needed();
    FIELD(NameWeaponLabel).Needed();
    FIELD(WLWeapon).Needed();
    FIELD(PowerContainer).Needed();
    FIELD(grpWeaponClone).Needed();
    FIELD(ModelLayoutRootObj).Needed();
    FIELD(ListDoiHinh).ReadOnly();
    FIELD(isChangeWeapon).ReadOnly();
    FIELD(mFirstLoadingScreen).ReadOnly();
    METHOD(OnWeaponBtnClick);
    METHOD(btnRovane_OnClick);
    METHOD(btnGo_OnClick);
    METHOD(OnClickBtnWeaponSort);
    METHOD(OnClickBtnVehicleSort);
}
COMPONENT(CustomizeDoiHinhScreen);

}  // namespace rovane
