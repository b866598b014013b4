/*
 * Takes a new building from choice to confirmed place, and handles the dragging of those that
 * stand. StartPlacingBuilding makes a sample, ConfirmPlacement lists it and asks the service, and
 * ApplyAddedBuilding puts the reply into it or removes it. The sample's state is not stored but
 * follows from SampleBuildingItem and ListPlaceableBuilding: set but not listed, it is being
 * placed; set and listed, it awaits the reply. Whoever adds to or removes from that list must
 * rebuild the footprints as well, since IsFree tests against them.
 */
#include <optional>

#include "base/BaseMapControler.h"
#include "base/BaseMapScreen.h"
#include "base/buildings/PlaceableBuilding.h"
#include "core/CodeName.h"
#include "core/GameUtils.h"
#include "core/Host.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "engine/camera/Picking.h"
#include "engine/physics/Collider.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/GoToStorePopup.h"
#include "ui/popups/MessagePopup.h"

// New buildings find their place, and those that stand can be moved.
namespace rovane {

// --- a new building

/// Where the first hour of play shows the building; none: anywhere.
static std::optional<Vec3> GetFirstSpot(const std::string& name) {
    static constexpr struct {
        std::string_view prefix;
        Vec3 spot;
    } fixed[] = {
        {"B_Vehicle", {-9, 0, -15}}, {"B_Weapon", {7.5f, 0, -13.5f}}, {"B_ScoutingHut", {-4.5f, 0, -28.5f}}};
    // Compared by prefix, so B_WeaponWorkshop finds the spot of B_Weapon.
    for (const auto& [prefix, spot] : fixed)
        if (name.starts_with(prefix)) return spot;
    return std::nullopt;
}

bool BaseMapControler::StartPlacingBuilding(const std::string& name) {
    // There is one sample at a time. Dropping it while its reply is awaited would take down a
    // building that the service may be about to confirm.
    if (IsAwaitingReply()) return false;
    DropSample();
    const UserInfo& user = User();
    const Shared<BuildingCfg> cfg = Single<GameConfig>().m_buildingCfg.Find(name);
    if (!user.Gamer || !cfg) return false;
    // Level 0 holds the cost of building it. Only food is compared this early; the full check
    // comes with ConfirmPlacement.
    if (const Shared<ResourcesValue> cost = cfg->GetUpgradeCostByLevel(0)) {
        if (cost->Food > user.Gamer->Food) {
            GoToStorePopup::CreateForFood(cost->Food);
            return false;
        }
        if (cost->Food >= 1) AnalyticsTracker::LogFoodOutcomeBuilding(cost->Food);
    }

    // The player may have moved something there.
    const std::optional<Vec3> first = GetFirstSpot(name);
    // The fixed spot is used only if the whole footprint is free there, otherwise the search
    // decides.
    const Vec3 spot = first && IsFree(GetFootprint(*cfg, *first)) ? *first : FindFreeSpot(*cfg);
    const Shared<BuildingInfo> info = New<BuildingInfo>(*cfg);
    info->Level = 1;
    // Stored at once, because OnBuildingMoveEnded puts a new building back to this place when it
    // is dropped on another one.
    info->Position = ToPositionText(spot);
    SampleBuildingItem = CreateBuilding(info, spot);
    if (!SampleBuildingItem) return false;
    SampleBuildingItem->CheckOverlap(false);
    PickingController->loose = SampleBuildingItem->GetObject().Get<Collider>();
    PickingController->Select(PickingController->loose);
    FocusCameraOn(spot);
    return true;
}

// Both the footprints of standing buildings and the zones where nothing may be built count. A
// sample that is still being placed is not in the list and so does not block itself.
bool BaseMapControler::IsFree(const Rect& rect) const {
    for (const Rect& taken : ListBuildingRect)
        if (taken.Overlaps(rect)) return false;
    return !OverlapsNoBuildZone(rect);
}

Vec3 BaseMapControler::FindFreeSpot(const BuildingCfg& cfg) const {
    constexpr int rings = 30;
    const float tile = BaseMapScreen::TileSize;
    const Vec3 size = GameUtils::ParseVector3(cfg.Size);
    // Half the building's size in metres: one of 2 by 2 tiles gets (3, 0, 3), which puts its
    // corner on the origin and its edges on the tile grid.
    const Vec3 home{tile * size.x * 0.5f, 0, tile * size.z * 0.5f};
    for (int ring = 1; ring <= rings; ++ring) {
        const float away = float(ring) * tile;
        // Four walkers go round the corner of a square that grows.
        Vec3 walkers[] = {home + Vec3(-away, 0, -away), home + Vec3(0, 0, -away), home,
                          home + Vec3(-away, 0, 0)};
        const Vec3 steps[] = {{tile, 0, 0}, {0, 0, tile}, {-tile, 0, 0}, {0, 0, -tile}};
        // Ring 1 has a single step and tests four places: for a home of (3, 0, 3) first (0, 0, 0),
        // then (3, 0, 0), home itself and (0, 0, 3). Ring 2 starts 6 metres away and moves each
        // walker twice by a tile, which makes 12 tests. The first free place ends the search, so
        // nearer rings win.
        for (int step = 0; step <= 2 * ring - 2; ++step)
            for (int i = 0; i < 4; ++i) {
                if (step > 0) walkers[i] += steps[i];
                if (IsFree(GetFootprint(cfg, walkers[i]))) return walkers[i];
            }
    }
    // No ring had room. The building then starts at home even if it overlaps there, and
    // ConfirmPlacement refuses it until it has been moved.
    return home;
}

bool BaseMapControler::IsAwaitingReply() const {
    return SampleBuildingItem && ListPlaceableBuilding.Contains(SampleBuildingItem);
}

bool BaseMapControler::IsPlacing() const {
    return SampleBuildingItem && !IsAwaitingReply();
}

void BaseMapControler::DropSample() {
    if (!SampleBuildingItem) return;
    const Ref<PlaceableBuilding> sample = SampleBuildingItem;
    // Cleared first, so that nothing called below still finds a sample. The footprints change only
    // if it was already listed, that is, confirmed.
    SampleBuildingItem = nullptr;
    if (ListPlaceableBuilding.Remove(sample)) RebuildFootprints(ListPlaceableBuilding);
    Destroy(Ref<Object>(&sample->GetObject()));
}

void BaseMapControler::ConfirmPlacement() {
    // While the service is asked, the building stands and the buttons over it are deaf.
    if (!SampleBuildingItem || IsAwaitingReply()) return;
    // Lack of room keeps the sample, so the player can drag it elsewhere and confirm again. A
    // refusal by CheckConstructBuilding below cannot be cured by moving it, so there the sample
    // goes.
    if (SampleBuildingItem->CheckOverlap(false)) {
        ShowRefusal("Mes_NoRoomToBuild"_text);
        return;
    }
    const Shared<BuildingInfo> info = SampleBuildingItem->BuildingData;
    // Taken from where the object stands now. The same text goes to the service, and
    // ApplyAddedBuilding finds the building again by it.
    info->Position = ToPositionText(SampleBuildingItem->GetObject().GetPosition());
    const std::string refusal = User().CheckConstructBuilding(info->Name);
    if (!refusal.empty()) {
        DropSample();
        ShowRefusal(refusal);
        return;
    }
    PickingController->loose = nullptr;
    FocusCameraOn(&SampleBuildingItem->GetObject());  // its clock may lie below the buttons at the border
    SampleBuildingItem->Init(info);
    // From here on IsAwaitingReply is true, which blocks a second confirmation, cancelling and a
    // new sample until ApplyAddedBuilding clears SampleBuildingItem.
    ListPlaceableBuilding.Add(SampleBuildingItem);
    RebuildFootprints(ListPlaceableBuilding);
    ServerApiClient::Instance()->AddBuilding(info->Name, info->Position);
}

void BaseMapControler::CancelPlacement() {
    if (!IsAwaitingReply()) DropSample();
}

void BaseMapControler::ApplyAddedBuilding(const Shared<BuildingInfo>& info) {
    // No info means that the building was not added: it is taken down again, and the overlap marks
    // are worked out anew.
    if (!info) {
        DropSample();
        return UpdateOverlapList();
    }
    Ref<PlaceableBuilding> building;
    // The waiting building has no ID of its own yet, so name and position text together identify
    // it. Position alone would do for buildings that cannot overlap, but the name makes sure of
    // the kind.
    for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding)
        if (!building && each && each->BuildingData->Name == info->Name &&
            each->BuildingData->Position == info->Position)
            building = each;
    // If no place matches, the selected building is taken, provided that it has no ID yet and so
    // is not one the service already knows.
    if (!building && BuildingSelected && BuildingSelected->BuildingData->ID.empty())
        building = BuildingSelected;
    // Ends the wait, whether or not a building was found.
    SampleBuildingItem = nullptr;
    if (building) return building->Init(info);
    // The scene has been loaded anew since it was confirmed.
    if (const Ref<PlaceableBuilding> made = CreateBuilding(info, GameUtils::ParseVector3(info->Position))) {
        ListPlaceableBuilding.Add(made);
        RebuildFootprints(ListPlaceableBuilding);
    }
}

Shared<BuildingInfo> BaseMapControler::GetSampleBuildingData() const {
    return SampleBuildingItem ? SampleBuildingItem->BuildingData : nullptr;
}

// --- dragging

void BaseMapControler::OnBuildingMoved(const Ref<Object>& object) {
    if (const Ref<PlaceableBuilding> building = object->Get<PlaceableBuilding>())
        building->CheckMoveOverlap();
    if (!ListOverlapPB.IsEmpty()) UpdateOverlapList();
}

void BaseMapControler::OnBuildingMoveEnded(const Ref<Object>& object) {
    const Ref<PlaceableBuilding> building = object->Get<PlaceableBuilding>();
    if (!building) return;
    const Shared<BuildingInfo> info = building->BuildingData;
    building->ClearSelectionVisual(false);
    // The gate can be picked up but not moved: it returns to its stored place before the overlap
    // is tested.
    if (info->Name == "B_SurvivorGate"_building) object->SetPosition(GameUtils::ParseVector3(info->Position));
    // Cleared before UpdateOverlapList runs below, which with nothing selected takes off every
    // mark and empties the list.
    BuildingSelected = nullptr;

    const bool isNew = building == SampleBuildingItem;
    // A new building is not in the user's list yet, so its own data serves. For the others the
    // entry is looked up by ID, as the list may have been replaced since the building was made; if
    // it is gone, nothing is stored.
    const Shared<BuildingInfo> saved =
        isNew ? info : FindById(&BuildingInfo::ID, info->ID, User().ListBuilding);
    // While the service is asked for a place, the building keeps it: the answer is found by that.
    if (building->CheckOverlap(false) || (isNew && IsAwaitingReply())) {
        if (saved) object->SetPosition(GameUtils::ParseVector3(saved->Position));
        building->ClearSelectionVisual(true);
    } else if (saved) {
        saved->Position = ToPositionText(object->GetPosition());
        // A new one's place goes to the service when it is confirmed.
        if (!isNew) ServerApiClient::Instance()->UpdateBuildingPosition(saved->ID, saved->Position);
        // A sample that is not confirmed is not listed, so its index is -1 and there is no
        // footprint to update.
        if (const int index = ListPlaceableBuilding.IndexOf(building); index >= 0)
            UpdateFootprint(ListPlaceableBuilding, index);
    }
    if (!ListOverlapPB.IsEmpty()) UpdateOverlapList();
}

void BaseMapControler::MarkOverlap(const std::string& id) {
    Ref<PlaceableBuilding> found;
    for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding)
        if (!found && each && each->BuildingData->ID == id) found = each;
    // An empty id may mean the new building, which gets its ID only from the service.
    if (!found && id.empty()) found = SampleBuildingItem;
    if (!found) return;
    found->SetOverlapMark(true);
    if (!ListOverlapPB.Contains(found)) ListOverlapPB.Add(found);
}

void BaseMapControler::UpdateOverlapList() {
    // Goes backwards, because RemoveAt shifts the later entries and a forward loop would skip one.
    for (int i = ListOverlapPB.Count() - 1; i >= 0; --i) {
        const Ref<PlaceableBuilding> each = ListOverlapPB[i];
        // Only an overlap with the selected building counts. A mark is thus taken off as soon as
        // that building has been dragged clear, or is no longer selected.
        const bool overlaps =
            each && BuildingSelected &&
            each->OverlapsFootprint(*BuildingSelected->BCfg, BuildingSelected->GetObject().GetPosition());
        if (each) each->SetOverlapMark(overlaps);
        if (!overlaps) ListOverlapPB.RemoveAt(i);
    }
}

}  // namespace rovane
