/*
 * Ties one building of the base to its record and keeps model, widgets, selection and placement in
 * step with it. Init stores the record and its config, then rebuilds whatever they determine; it
 * must run before the other methods, which use both without asking. Widgets live below the
 * screen's GuiItemRoot but belong to this component, so Ensure and Drop manage them through its
 * fields. Placement turns positions into flat footprints and compares them with the player's
 * records, the build area and the map's forbidden zones. The two state objects show the result and
 * also serve as memory: an active OverlapStateObj means that the place was refused.
 */
#include "base/buildings/PlaceableBuilding.h"

#include <algorithm>

#include "app/pools/ObjectPoolManager.h"
#include "base/BaseMapControler.h"
#include "base/BaseMapScreen.h"
#include "base/buildings/BuildingOnClickPanel.h"
#include "base/buildings/SurvivorGateBuilding.h"
#include "base/farm/HarvestQuestion.h"
#include "base/follow/EffectAddResourceItem.h"
#include "base/follow/FollowAddBuildingItem.h"
#include "base/follow/FollowBuildingItem.h"
#include "base/follow/FollowFarmFieldItem.h"
#include "base/follow/FollowVehicleBuilding.h"
#include "base/follow/FollowWeaponItem.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/GameUtils.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "engine/render/Camera.h"
#include "engine/resources/Resources.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/tweens/TweenPosition.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"
#include "ui/show/BuildingModels.h"
#include "ui/show/GUIFollow3D.h"

namespace rovane {

// Centres the rectangle on the position, with world z as the rectangle's y. A side of 3 tiles
// becomes 2.9, so it reaches 1.45 tiles each way; two such neighbours 3 tiles apart keep a gap of
// 0.1 tile and do not overlap.
Rect GetFootprint(const BuildingCfg& cfg, Vec3 position) {
    const Vec3 size = GameUtils::ParseVector3(cfg.Size);
    const float width = (size.x - 0.1f) * BaseMapScreen::TileSize;
    const float height = (size.z - 0.1f) * BaseMapScreen::TileSize;
    return {position.x - width / 2, position.z - height / 2, width, height};
}

std::string ToPositionText(Vec3 position) {
    return Format("({0:F1}, {1:F1}, {2:F1})", position.x, position.y, position.z);
}

// --- widgets over it

static void Drop(Ref<Object>& widget) {
    Destroy(widget);
    widget = nullptr;
}

// Answers null when there is no base screen or no such template, so callers have to test the
// result.
static Ref<Object> MakeWidget(const std::string& name) {
    const Ref<BaseMapScreen> hub = BaseMapScreen::Instance();
    const Ref<Object> original = Resources::Load<Object>("GUI/Items/" + name);
    if (!hub || !original) return nullptr;
    const Ref<Object> widget = Instantiate(original, hub->GuiItemRoot);
    widget->name = name;
    widget->SetLocalScale(Vec3(1));
    widget->SetLocalPosition(Vec3(0));
    return widget;
}

/// The one that is there, or a new one in the place of another kind.
template <class T>
static Ref<T> Ensure(Ref<Object>& widget) {
    // FollowStatusItem holds either the buttons of a new building or the crop sign, so a widget of
    // the wrong type has to go first. The type's name is also the template's name under GUI/Items:
    // renaming one means renaming the other.
    if (widget && !widget->Get<T>()) Drop(widget);
    if (!widget) widget = MakeWidget(std::string(NameOfType<T>()));
    return widget ? widget->Get<T>() : nullptr;
}

/// The clock of the first thing that a workshop is busy with.
template <class T, class Work>
static bool ShowWork(Ref<Object>& widget, const List<Shared<Work>>& works, const Ref<Object>& building) {
    // The answer tells whether there is work, not whether a clock could be made. An empty list
    // also removes the clock that finished work left behind.
    if (works.IsEmpty()) {
        Drop(widget);
        return false;
    }
    if (const Ref<T> clock = Ensure<T>(widget)) clock->SetData(works.First(), building);
    return true;
}

// --- binding

void PlaceableBuilding::OnCreate() {
    BuildArea = GameUtils::ParseVector4(Single<GameConfig>().OtherCfg->BuildingArea);
}

// May run again on the same object: each step replaces or removes what an earlier call left.
// BuildingData and BCfg come first because the steps below read them.
void PlaceableBuilding::Init(const Shared<BuildingInfo>& info) {
    BuildingData = info;
    GetObject().name = info->Name;
    BCfg = Single<GameConfig>().m_buildingCfg.Find(info->Name);
    UpdateModel();
    // All three run before their answers are combined. Inside one condition the first true answer
    // would skip the rest and leave their old widgets standing.
    const bool hasStatus = ShowStatus(), hasWork = ShowWorkshops(), isBuilt = ShowConstruction();
    if (!hasStatus && !hasWork && !isBuilt) RefreshBadges();
    // Checks again only where the mark is already on, since a changed record may have settled the
    // conflict. Neighbours stay unmarked.
    if (OverlapStateObj && OverlapStateObj->IsActiveSelf()) CheckOverlap(false);
    if (info->Name == "B_SurvivorGate"_building)
        if (const Ref<SurvivorGateBuilding> gate = GetObject().Get<SurvivorGateBuilding>()) gate->Init();
}

// A farm field takes its look from the level of the farm, if the player has one. Level 0 borrows
// the model of level 1, which Rise then squeezes to the share that is built.
void PlaceableBuilding::UpdateModel() {
    int level = BuildingData->Level;
    if (BuildingData->Name == "B_FarmField"_building)
        if (const Shared<BuildingInfo> farm = User().FindBuilding("B_Farm"_building)) level = farm->Level;
    ShowBuildingModel(Model3D, &GetObject(), BuildingData->Name, std::max(level, 1));
    Rise();
}

/// How much of a new building stands already.
static float GetBuiltShare(const BuildingInfo& building, const BuildingCfg& cfg) {
    constexpr float Foundation = 0.15f;
    const Shared<ResourcesValue> cost = cfg.GetUpgradeCostByLevel(0);
    const double left = (building.EndBuildingTime - ServerNow()).TotalSeconds();
    if (building.ID.empty() || building.Level > 0 || left <= 0 || !cost || cost->Time <= 0) return 1;
    return std::clamp(1 - float(left / double(cost->Time)), Foundation, 1.0f);
}

void PlaceableBuilding::Rise() {
    if (Model3D && BCfg) Model3D->SetLocalScale({1, GetBuiltShare(*BuildingData, *BCfg), 1});
}

void PlaceableBuilding::OnFrame() {
    // Growth concerns the first construction alone; an upgrade leaves the height as it is.
    if (BuildingData && BuildingData->Level < 1) Rise();
}

// True as soon as an end time is set, even one that has passed. ShowConstruction compares with the
// server's clock instead, so the two can differ.
bool PlaceableBuilding::IsUnderConstruction() const {
    return BuildingData->EndBuildingTime != DateTime();
}

// A record without an ID gets the confirm and cancel buttons, whatever its kind. After that the
// slot belongs to farm fields, also to those with nothing planted; it is cleared for other kinds,
// and for a field with a crop while an end time is set.
bool PlaceableBuilding::ShowStatus() {
    if (BuildingData->ID.empty()) {
        const Ref<FollowAddBuildingItem> buttons = Ensure<FollowAddBuildingItem>(FollowStatusItem);
        if (!buttons) return false;
        const Ref<BaseMapScreen> hub = BaseMapScreen::Instance();
        buttons->Set({hub, [hub] { hub->RequestAddBuilding(); }},
                     {hub, [hub] { hub->RequestCancelBuilding(); }});
        buttons->SetFollow(&GetObject());
        return true;
    }
    const Shared<CropsInfo>& crops = User().CropsData;
    const bool grows = crops && !crops->VPName.empty();
    if (BuildingData->Name != "B_FarmField"_building || (grows && IsUnderConstruction())) {
        Drop(FollowStatusItem);
        return false;
    }
    const Ref<FollowFarmFieldItem> field = Ensure<FollowFarmFieldItem>(FollowStatusItem);
    if (field) field->SetData(crops, &GetObject());
    return bool(field);
}

// Upgrading and crafting have a clock each and can run side by side. The upgrade clock is
// refreshed in its own statement, because behind the || it would be skipped whenever something is
// being crafted.
bool PlaceableBuilding::ShowWorkshops() {
    const Ref<Object> self = &GetObject();
    if (BuildingData->Name == "B_WeaponWorkshop"_building) {
        const bool upgrades =
            ShowWork<FollowWeaponItem>(FollowWeaponUpgradeItem, User().GetUpgradingWeapons(), self);
        return ShowWork<FollowWeaponItem>(FollowWeaponCraftItem, User().GetCraftingWeapons(), self) ||
               upgrades;
    }
    if (BuildingData->Name == "B_Vehicle"_building) {
        const bool upgrades =
            ShowWork<FollowVehicleBuilding>(FollowVehicleUpgradeItem, User().GetUpgradingVehicles(), self);
        return ShowWork<FollowVehicleBuilding>(FollowVehicleCraftItem, User().GetCraftingVehicles(), self) ||
               upgrades;
    }
    return false;
}

bool PlaceableBuilding::ShowConstruction() {
    if (BuildingData->ID.empty() || BuildingData->EndBuildingTime <= ServerNow()) {
        Drop(FollowBuildingItem);
        return false;
    }
    // The qualified name is needed: inside this class the plain name means the field, not the
    // widget's type.
    if (const Ref<rovane::FollowBuildingItem> clock = Ensure<rovane::FollowBuildingItem>(FollowBuildingItem))
        clock->SetData(BuildingData, &GetObject());
    return true;
}

void PlaceableBuilding::RefreshState() {
    const std::string& name = BuildingData->Name;
    const Shared<CropsInfo>& crops = User().CropsData;
    // Asks about work without touching a widget, so the rules stand here a second time beside
    // ShowStatus, ShowWorkshops and ShowConstruction; a new kind of work has to be added in both
    // places. A field with nothing planted does not count as busy here.
    const bool isBusy =
        BuildingData->ID.empty() || BuildingData->EndBuildingTime > ServerNow() ||
        (name == "B_FarmField"_building && crops && !crops->VPName.empty() && !IsUnderConstruction()) ||
        (name == "B_WeaponWorkshop"_building &&
         !(User().GetUpgradingWeapons().IsEmpty() && User().GetCraftingWeapons().IsEmpty())) ||
        (name == "B_Vehicle"_building &&
         !(User().GetUpgradingVehicles().IsEmpty() && User().GetCraftingVehicles().IsEmpty()));
    if (!isBusy) RefreshBadges();
}

void PlaceableBuilding::RefreshBadges() {
    const std::string& name = BuildingData->Name;
    // Other kinds come out false here, which also switches the sign off.
    if (BienCraft)
        BienCraft->SetActive((name == "B_Vehicle"_building && User().HasCraftableVehicle()) ||
                             (name == "B_WeaponWorkshop"_building && User().HasCraftableWeapon()));
    if (BienUpgrade) BienUpgrade->SetActive(User().CanUpgradeBuilding(BuildingData));
}

// --- taps

void PlaceableBuilding::MakeRoom() {
    // Each widget in these fields must carry a FollowTimer, as its result is used untested. The
    // status widget is left out because it need not have one.
    for (const Ref<Object>& clock : {FollowBuildingItem, FollowWeaponUpgradeItem, FollowWeaponCraftItem,
                                     FollowVehicleUpgradeItem, FollowVehicleCraftItem})
        if (clock) clock->Get<FollowTimer>()->SetShort();
}

void PlaceableBuilding::OnSelected(bool selected) {
    // Read before anything changes the marks. A building that stands wrongly keeps its mark and
    // stays selected when it is let go.
    const bool isInvalid = OverlapStateObj && OverlapStateObj->IsActiveSelf();
    if (!selected) {
        BaseMapView::HidePanel();
        MakeRoom();
        if (!isInvalid) ClearSelectionVisual(true);
        return;
    }

    SnapToGrid();
    const Shared<CropsInfo>& crops = User().CropsData;
    const bool isRipe = !BuildingData->ID.empty() && BuildingData->Name == "B_FarmField"_building && crops &&
                        !crops->VPName.empty() && crops->GetHarvestTime() <= ServerNow();
    const Ref<BaseMapScreen> hub = BaseMapScreen::Instance();
    // Runs once the question has been answered. It harvests first and then taps the building
    // again, so the tap goes through the whole selection anew.
    const auto goOn = [this, hub] {
        if (Harvest()) hub->TapBuilding(&GetObject());
    };
    // While the question is open nothing is selected. Without a question the harvest happens at
    // once, and a refusal ends the tap before any panel opens.
    if (isRipe && AskBeforeHarvest({this, goOn})) return hub->ReleaseBuildings();
    if (isRipe && !Harvest()) return;
    const Ref<SurvivorGateBuilding> gate = GetObject().Get<SurvivorGateBuilding>();
    if (gate) {
        gate->OnClick();
    } else if (hub) {
        hub->HideBuildingGUI();  // it would cover the building's own buttons
        hub->BOCPanel->Set(this);
    }
    IsSelected = true;
    // The construction clock is missing here on purpose of the list in MakeRoom: selection
    // lengthens the workshops' clocks alone.
    for (const Ref<Object>& clock :
         {FollowWeaponUpgradeItem, FollowWeaponCraftItem, FollowVehicleUpgradeItem, FollowVehicleCraftItem})
        if (clock) clock->Get<FollowTimer>()->SetLong(true);
    if (!isInvalid) ShowValidity(true);
}

bool PlaceableBuilding::Harvest() {
    // Crop name and amount are read before FinishPlantCrops works on the same crop data. The local
    // harvest decides: a refusal is shown and the service hears nothing. A crop missing from the
    // config is still harvested, just not logged.
    const std::string code = User().CropsData->VPName;
    const int food = User().CropsData->GetFoodCanHavest();
    if (ShowRefusal(User().FinishPlantCrops())) return false;
    if (const Shared<CropScavengeConfig> crop =
            FindById(&CropScavengeConfig::Name, code, Single<GameConfig>().OtherCfg->ListCropConfig))
        AnalyticsTracker::LogCollectFoodInFarm(crop->Duration / 60, food);
    ServerApiClient::Instance()->FinishPlantCrops();
    return true;
}

// With alsoOverlap false the overlap mark stays, while the selection still ends.
void PlaceableBuilding::ClearSelectionVisual(bool alsoOverlap) {
    if (alsoOverlap && OverlapStateObj) OverlapStateObj->SetActive(false);
    if (NormalStateObj) NormalStateObj->SetActive(false);
    IsSelected = false;
}

// Switches the normal mark off in both cases, unlike ShowValidity, which turns it on when the
// overlap mark goes.
void PlaceableBuilding::SetOverlapMark(bool on) {
    if (OverlapStateObj) OverlapStateObj->SetActive(on);
    if (NormalStateObj) NormalStateObj->SetActive(false);
}

// --- where it stands

void PlaceableBuilding::ShowValidity(bool isValid) {
    if (OverlapStateObj) OverlapStateObj->SetActive(!isValid);
    if (NormalStateObj) NormalStateObj->SetActive(isValid);
}

Rect PlaceableBuilding::GetOwnFootprint() const {
    return GetFootprint(*BCfg, GetObject().GetPosition());
}

// The answer is true when the place is bad, the reverse of what ShowValidity takes. Without
// markOthers the comparing stops at the first hit; with it the loop goes on, so that every
// neighbour in the way gets its mark.
bool PlaceableBuilding::CheckOverlap(bool markOthers) {
    const Ref<BaseMapControler> map = BaseMapControler::Instance();
    bool overlaps = false;
    const auto compare = [&](const BuildingInfo& other) {
        if (!OverlapsRecord(other)) return;
        overlaps = true;
        if (markOthers && map) map->MarkOverlap(other.ID);
    };
    for (const Shared<BuildingInfo>& other : User().ListBuilding)
        if (other->ID != BuildingData->ID && (markOthers || !overlaps)) compare(*other);
    const Shared<BuildingInfo> sample = map ? map->GetSampleBuildingData() : nullptr;
    // A building without an ID skips the sample, or a new building could be compared with its own
    // record.
    if (sample && !BuildingData->ID.empty()) compare(*sample);

    const bool isValid = !overlaps && IsPlacementValid();
    ShowValidity(isValid);
    return !isValid;
}

bool PlaceableBuilding::IsPlacementValid() const {
    const Rect own = GetOwnFootprint();
    // BuildArea goes x min, z max, x max, z min, hence the mixed order. Touching the border
    // already counts as outside: with a minimum of -10, a footprint starting at -10 fails and one
    // at -9.9 passes.
    if (own.x <= BuildArea.x || own.XMax() >= BuildArea.z || own.YMax() >= BuildArea.y ||
        own.y <= BuildArea.w)
        return false;
    const Ref<BaseMapControler> map = BaseMapControler::Instance();
    return !map || !map->OverlapsNoBuildZone(own);
}

// Uses the position saved in the record, not where the object stands in the scene. A kind without
// config overlaps nothing.
bool PlaceableBuilding::OverlapsRecord(const BuildingInfo& info) const {
    const Shared<BuildingCfg> cfg = Single<GameConfig>().m_buildingCfg.Find(info.Name);
    return cfg && OverlapsFootprint(*cfg, GameUtils::ParseVector3(info.Position));
}

bool PlaceableBuilding::OverlapsFootprint(const BuildingCfg& cfg, Vec3 position) const {
    return GetFootprint(cfg, position).Overlaps(GetOwnFootprint());
}

void PlaceableBuilding::SnapToGrid() {
    const float tile = BaseMapScreen::TileSize;
    const Vec3 half = GameUtils::ParseVector3(BCfg->Size) * (tile * 0.5f);
    const Vec3 place = GetObject().GetLocalPosition();
    const auto snap = [tile](float at, float half) {
        // Rounds the low corner, not the centre, so that odd and even sizes both end on tile
        // lines. With a tile of 2 and a size of 3 the half is 3: a centre at 7.4 has its corner at
        // 4.4, which goes to 4, and the centre lands on 7. With a size of 2 the same centre lands
        // on 8.
        return tile * float(RoundHalfEven((at - half) / tile)) + half;
    };
    GetObject().SetLocalPosition({snap(place.x, half.x), 0, snap(place.z, half.z)});
}

// --- effects

void PlaceableBuilding::PlayBuildEffect() {
    ObjectPoolManager::SpawnTimed("FX1/Prefabs/FX_Base_Build"_template, GetObject().GetPosition(),
                                  GetObject().GetRotation(), 3);
}

void PlaceableBuilding::ShowAddResourceEffect(int count, LoaiPhanThuong kind, const std::string& itemName) {
    if (count < 1) return;  // nothing has come in
    const Ref<Object> effect = MakeWidget("EffectAddResourceItem");
    if (!effect) return;
    // The screen is used untested because MakeWidget gives no widget without it. The two cameras
    // share no world space, so the position travels through viewport coordinates.
    const Ref<Camera> map = BaseMapScreen::Instance()->GetCam3D(),
                      screen = Camera::ForLayer(effect->GetLayer());
    if (map && screen) effect->SetPosition(screen->FromViewport(map->ToViewport(GetObject().GetPosition())));
    Vec3 place = effect->GetLocalPosition();
    place.z = 0;
    effect->SetLocalPosition(place);
    effect->Get<EffectAddResourceItem>()->Set(count, kind, itemName);

    constexpr float rise = 150;
    // The rise ends at 1.5 seconds and the fade, which starts at 1.2, at 1.7. Removal at 2.1
    // leaves both time to finish.
    TweenPosition::Begin(effect, 1.5f, place + Vec3(0, rise, 0))->ease = Tween::Ease::In;
    TweenAlpha::Begin(effect, 0.5f, 0)->delay = 1.2f;
    Destroy(effect, 2.1f);
    if (FollowStatusItem)
        if (const Ref<FollowFarmFieldItem> field = FollowStatusItem->Get<FollowFarmFieldItem>())
            field->Harvested = effect;
}

void PlaceableBuilding::ShowFarmArrow() {
    if (BuildingData->Name != "B_FarmField"_building) return;
    // Removes an arrow that may still be there, so that a second call starts the time anew instead
    // of showing two.
    Drop(FollowArrowFarmItem);
    FollowArrowFarmItem = MakeWidget("FollowFarmFieldArrow");
    if (!FollowArrowFarmItem) return;
    constexpr float time = 8;  // then everybody has found the field
    Destroy(FollowArrowFarmItem, time);
    const Ref<GUIFollow3D> follow = FollowArrowFarmItem->Get<GUIFollow3D>();
    follow->Cam3D = BaseMapScreen::Instance()->GetCam3D();
    follow->SetTarget(&GetObject());
    follow->SetScaleHeight(FollowTimer::OwnSizeHeight);
}

void PlaceableBuilding::OnDestroy() {
    // The widgets hang below the screen, not below this object, and would stay behind without
    // this.
    for (Ref<Object>* widget :
         {&FollowStatusItem, &FollowBuildingItem, &FollowWeaponUpgradeItem, &FollowWeaponCraftItem,
          &FollowVehicleUpgradeItem, &FollowVehicleCraftItem, &FollowArrowFarmItem})
        Drop(*widget);
    BaseMapView::HidePanel();
}

void PlaceableBuilding::Describe(Class<PlaceableBuilding>& c) {
    FIELD(Model3D);
    FIELD(NormalStateObj);
    FIELD(OverlapStateObj);
    FIELD(BienUpgrade);
    FIELD(BienCraft);
    FIELD(BuildingData).ReadOnly();
    FIELD(IsSelected).ReadOnly();
    METHOD(OnSelected);
}
COMPONENT(PlaceableBuilding);

}  // namespace rovane
