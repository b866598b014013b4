/*
 * Keeps the objects on the base's ground in step with the player's building records, and ties them
 * to picking, camera and footprints. LoadBuildings makes the objects for an account and, the first
 * time, starts the timers and the listening to taps; later refreshes only bind existing objects to
 * new records. Picking events set `BuildingSelected`, which the ground clearing reads in each
 * frame along with the sample being placed. `ListBuildingRect` runs parallel to
 * `ListPlaceableBuilding`, so a change to the order or length of one needs RebuildFootprints.
 */
#include "base/BaseMapControler.h"

#include <algorithm>

#include "app/BaseManager.h"
#include "base/BaseMapScreen.h"
#include "base/buildings/PlaceableBuilding.h"
#include "core/Clock.h"
#include "core/GameUtils.h"
#include "core/Host.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "engine/camera/CameraFocus.h"
#include "engine/camera/Gestures.h"
#include "engine/camera/Picking.h"
#include "engine/camera/TouchCamera.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {

void BaseMapControler::OnCreate() {
    instance = this;
    if (TouchCamera) SavedCameraView = CameraViewState(*TouchCamera);
}

void BaseMapControler::OnStart() {
    // A camera that was assigned beforehand wins. The search comes before the mask is set, which
    // does nothing without a camera.
    if (!BaseMapCamera) BaseMapCamera = GetObject().GetInChildren<Camera>();
    SetMapCameraHidden(false);
    // With no records yet, the timers and the picking wait for a later call of LoadBuildings, too.
    if (!User().ListBuilding.IsEmpty()) LoadBuildings();
}

/// Other screens have room beside their widgets: a finger there is not for the depot hidden behind them.
void BaseMapControler::OnFrame() {
    ClearGround();
    if (!BaseMapCamera) return;
    if (const Ref<Gestures> gestures = BaseMapCamera->GetObject().Get<Gestures>())
        gestures->SetEnabled(BaseMapView::IsShown());
}

// --- buildings

void BaseMapControler::LoadBuildings() {
    const std::string& player = User().GID;
    // A repeated call for the same account changes nothing; another account has everything below
    // built anew.
    if (IsBuildingsLoaded && Owner == player) return;
    Owner = player;
    IsCropsReadyNotified = false;  // before the timers start: they may announce the harvest at once
    // True only the first time. Timers, listeners and zones belong to the map and not to the
    // account; a second pass would enter each zone twice.
    if (!std::exchange(IsBuildingsLoaded, true)) {
        Run(TimerLoopRoutine());
        ListenToPicking();
        CollectNoBuildZones();
    }
    // What another account has left goes, also a building that was just being confirmed there.
    DropSample();
    // DropSample has to be called by itself above, because ResetSelection spares a sample whose
    // reply is awaited. The selection is let go before its object is destroyed.
    ResetSelection();
    for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding)
        if (each) Destroy(Ref<Object>(&each->GetObject()));
    ListPlaceableBuilding.Clear();

    // A copy, so that the loop does not depend on the player's list staying unchanged while
    // buildings are finished and set up.
    const List<Shared<BuildingInfo>> infos = User().ListBuilding.Copy();
    for (const Shared<BuildingInfo>& info : infos) {
        // A default time means that nothing is under construction. One that ran out while the
        // player was away is finished before its object is made: with an end at 12:00 and a server
        // time of 12:05, it is completed here.
        if (info->EndBuildingTime != DateTime() && info->EndBuildingTime <= ServerNow())
            FinishBuildingNow(info);
        if (const Ref<PlaceableBuilding> made = CreateBuilding(info, GameUtils::ParseVector3(info->Position)))
            ListPlaceableBuilding.Add(made);
    }
    // Sorts the list and gives each building its rectangle, once all of them stand in place.
    RebuildFootprints(ListPlaceableBuilding);
}

/// None for a kind that content or tables do not have.
Ref<PlaceableBuilding> BaseMapControler::CreateBuilding(const Shared<BuildingInfo>& info, Vec3 position) {
    // Both the table and the content must know the name; the table is asked first, so an unknown
    // kind loads nothing.
    if (!Single<GameConfig>().m_buildingCfg.Has(info->Name)) return nullptr;
    const Ref<Object> original = BaseManager::Instance()->LoadAsset<Object>("Prefabs/BaseMap/" + info->Name);
    if (!original) return nullptr;
    const Ref<Object> object = Instantiate(original, &GetObject());
    object->SetLocalScale(Vec3(1));
    object->SetPosition(position);
    const Ref<PlaceableBuilding> building = object->Get<PlaceableBuilding>();
    if (building) building->Init(info);
    return building;
}

void BaseMapControler::RefreshBuildings(bool deselect) {
    const List<Shared<BuildingInfo>>& infos = User().ListBuilding;
    for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding.Copy()) {
        if (!each) continue;
        const BuildingInfo& own = *each->BuildingData;
        // The record is looked up by ID. A building that has no ID yet is matched by place and
        // name instead, and the first such record counts.
        Shared<BuildingInfo> found = FindById(&BuildingInfo::ID, own.ID, infos);
        if (own.ID.empty())
            for (const Shared<BuildingInfo>& info : infos)
                if (!found && info->Position == own.Position && info->Name == own.Name) found = info;
        // Without a matching record the object stays and keeps its old one; nothing is created or
        // destroyed here.
        if (found) each->Init(found);
    }
    if (deselect && PickingController) PickingController->Release();
}

// Binds every building of this kind to its present record by ID. A record that has no object is
// passed over.
void BaseMapControler::RefreshBuildingsByName(const std::string& name) {
    for (const Shared<BuildingInfo>& info : User().ListBuilding) {
        if (info->Name != name) continue;
        for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding)
            if (each && each->BuildingData->ID == info->ID) {
                each->Init(info);
                break;
            }
    }
}

void BaseMapControler::RefreshAllBuildingStates() {
    for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding)
        if (each) each->RefreshState();
}

// --- what is seen over them

void BaseMapControler::SpawnResourceEffect(const std::string& name, int count, LoaiPhanThuong kind,
                                           const std::string& itemName) {
    // Each finished building of this name shows the whole count, not a share: two of them with a
    // count of 50 show 50 twice.
    for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding)
        if (each && each->BuildingData->Name == name && each->BuildingData->EndBuildingTime == DateTime())
            each->ShowAddResourceEffect(count, kind, itemName);
}

/// What was built after the sowing brings nothing yet.
void BaseMapControler::ShowHarvest(int food, int fields) {
    for (const Shared<BuildingInfo>& info : User().ListBuilding) {
        // The count goes down only for a finished field, as the tests before it end the condition
        // first. With `fields` at 2 and records finished, unfinished, finished, finished, the
        // first and third show food; the fourth finds 0 left. The order is that of the player's
        // records, not of the objects.
        if (info->Name != "B_FarmField"_building || info->EndBuildingTime != DateTime() || fields-- < 1)
            continue;
        for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding)
            if (each && each->BuildingData->ID == info->ID)
                each->ShowAddResourceEffect(food, LoaiPhanThuong::Food, "");
    }
}

void BaseMapControler::PlayFinishEffect(const std::string& id) {
    for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding)
        if (each && each->BuildingData->ID == id) return each->PlayBuildEffect();
}

void BaseMapControler::ShowFarmArrow() {
    Ref<PlaceableBuilding> last;
    for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding)
        if (each && each->BuildingData->Name.starts_with("B_FarmField")) {
            each->ShowFarmArrow();
            last = each;
        }
    // The camera moves once, to the last field in the list, though all of them get an arrow.
    if (last) FocusCameraOn(&last->GetObject());
}

// --- camera and selection

/// A finger selects what it taps, and drags what is selected.
void BaseMapControler::ListenToPicking() {
    if (!PickingController) return;
    // Serves taps and the start of a drag alike, so a building dragged without a tap before it is
    // selected as well. `BuildingSelected` is set first, because the loop leaves it out when the
    // others make room.
    const auto select = [this](const Ref<Object>& object) {
        BuildingSelected = object->Get<PlaceableBuilding>();
        for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding)
            if (each && each != BuildingSelected) each->MakeRoom();
        if (const Ref<PlaceableBuilding> building = BuildingSelected) building->OnSelected(true);
    };
    PickingController->picked.Set(this, select);
    PickingController->moveStarted.Set(this, select);
    PickingController->unpicked.Set(this, [this](const Ref<Object>& object) {
        if (const Ref<PlaceableBuilding> building = object->Get<PlaceableBuilding>())
            building->OnSelected(false);
        // Cleared last: while OnSelected(false) runs, the building still counts as the selected
        // one.
        BuildingSelected = nullptr;
    });
    PickingController->moved.Set(this, [this](const Ref<Object>& object) { OnBuildingMoved(object); });
    PickingController->moveEnded.Set(
        this, [this](Vec3, const Ref<Object>& object) { OnBuildingMoveEnded(object); });
}

// The pointer to a member lets name and ID share one search. `*each->BuildingData.*field` reads as
// `(*each->BuildingData).*field`: the record first, then its text.
bool BaseMapControler::SelectFirst(std::string BuildingInfo::* field, const std::string& value) {
    for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding) {
        if (!each || *each->BuildingData.*field != value) continue;
        // Goes through picking with the building's collider, as a tap does, and does not set
        // `BuildingSelected` itself.
        PickingController->Select(each->GetObject().Get<Collider>());
        FocusCameraOn(&each->GetObject());
        return true;
    }
    return false;
}

bool BaseMapControler::SelectBuildingByName(const std::string& name) {
    return SelectFirst(&BuildingInfo::Name, name);
}

bool BaseMapControler::SelectBuilding(const std::string& id) {
    return SelectFirst(&BuildingInfo::ID, id);
}

void BaseMapControler::FocusCameraOn(Vec3 point) {
    if (FocusCam) FocusCam->FocusOn(point);
}

void BaseMapControler::FocusCameraOn(const Ref<Object>& object) {
    if (FocusCam) FocusCam->FocusOn(object);
}

void BaseMapControler::SetMapCameraHidden(bool hidden) {
    static const LayerMask whole = LayerMask::Of({"Default", "Solider"});
    // Hiding empties the mask, so the camera draws no layer but itself stays on.
    if (BaseMapCamera) BaseMapCamera->mask = hidden ? LayerMask() : whole;
}

void BaseMapControler::SetSnapUnitSize(int size) {
    if (PickingController) PickingController->snapUnitSize = float(size);
}

void BaseMapControler::ResetSelection() {
    // A sample that has been confirmed must outlast this, since the service's answer is still to
    // come for it.
    if (!IsAwaitingReply()) DropSample();
    if (PickingController) PickingController->Release();
    BuildingSelected = nullptr;
    ListOverlapPB.Clear();
}

// Tells every building, selected or not. Unlike ResetSelection it touches neither the sample nor
// the overlap list.
void BaseMapControler::DeselectAllBuildings() {
    for (const Ref<PlaceableBuilding>& each : ListPlaceableBuilding)
        if (each) each->OnSelected(false);
    if (PickingController) PickingController->Release();
}

// --- the ground

void BaseMapControler::RebuildFootprints(List<Ref<PlaceableBuilding>>& list) {
    // Destroyed buildings go first, as sorting and footprints read each entry. Going backwards, a
    // removal does not shift those still to be visited.
    for (int i = list.Count() - 1; i >= 0; --i)
        if (!list[i]) list.RemoveAt(i);
    Sort(list, [](const Ref<PlaceableBuilding>& a, const Ref<PlaceableBuilding>& b) {
        // Distances of `a` and `b` from the world's origin, nearest first: 3 and 5 give -1, 5 and
        // 3 give 1, equal ones 0.
        const float near = Length(a->GetObject().GetPosition()), far = Length(b->GetObject().GetPosition());
        return near < far ? -1 : near > far;
    });
    ListBuildingRect.Clear();
    for (int i = 0; i < list.Count(); ++i) {
        // An empty place is added first, because UpdateFootprint writes to an index that must
        // exist.
        ListBuildingRect.Add({});
        UpdateFootprint(list, i);
    }
}

// The index must be valid in both lists, and `list` must be the one that the rectangles were built
// from.
void BaseMapControler::UpdateFootprint(const List<Ref<PlaceableBuilding>>& list, int index) {
    ListBuildingRect[index] = GetFootprint(*list[index]->BCfg, list[index]->GetObject().GetPosition());
}

void BaseMapControler::CollectNoBuildZones() {
    if (!VungCamXayTrans) return;
    for (const Ref<Object>& marker : VungCamXayTrans->Children()) {
        const Ref<BoxCollider> box = marker->Get<BoxCollider>();
        if (!box) continue;
        const Bounds bounds = box->GetBounds();
        const Vec3 low = bounds.Min(), size = bounds.size;
        // A box with its low corner at (2, 0, 5) and a size of (4, 1, 3) becomes x 2, y 5, width
        // 4, height 3; its height above the ground does not count.
        ListNoBuildRect.Add({low.x, low.z, size.x, size.z});
        box->SetEnabled(false);  // taps go through
    }
}

/// Also for one that still looks for its place.
void BaseMapControler::ClearGround() {
    if (!LooseTrans) return;
    List<Rect> taken = ListBuildingRect.Copy();
    // These two may stand elsewhere than their stored rectangle says, or have none yet, so their
    // present place is added. For a selected building the stored rectangle counts as well.
    for (const Ref<PlaceableBuilding>& moved : {SampleBuildingItem, BuildingSelected})
        if (moved) taken.Add(GetFootprint(*moved->BCfg, moved->GetObject().GetPosition()));
    for (const Ref<Object>& thing : LooseTrans->Children()) {
        const Bounds bounds = thing->Get<Model>()->GetBounds();
        const Rect ground{bounds.Min().x, bounds.Min().z, bounds.size.x, bounds.size.z};
        // Works both ways: a thing comes back as soon as no rectangle covers it any longer.
        thing->SetActive(
            std::ranges::none_of(taken, [&](const Rect& each) { return each.Overlaps(ground); }));
    }
}

// Looks at the marked zones alone, not at other buildings. With no zones collected the answer is
// false.
bool BaseMapControler::OverlapsNoBuildZone(const Rect& rect) const {
    for (const Rect& zone : ListNoBuildRect)
        if (zone.Overlaps(rect)) return true;
    return false;
}

void BaseMapControler::Describe(Class<BaseMapControler>& c) {
    FIELD(BaseMapCamera);
    FIELD(FocusCam);
    FIELD(PickingController);
    FIELD(TouchCamera);
    FIELD(VungCamXayTrans);
    FIELD(LooseTrans);
    // The read-only ones are worked out while the game runs; those above are references handed in,
    // of which only the camera has a substitute in OnStart.
    FIELD(ListPlaceableBuilding).ReadOnly();
    FIELD(ListBuildingRect).ReadOnly();
    FIELD(BuildingSelected).ReadOnly();
    FIELD(SampleBuildingItem).ReadOnly();
    METHOD(SelectBuildingByName);
}
COMPONENT(BaseMapControler);

}  // namespace rovane
