/*
 * Keeps the visible side of one column place: it loads the vehicle's model, shrinks it when too
 * long, seats the crew and switches the signs for an empty or held-back place. Set finds the
 * vehicle and its config, SpawnModelVehicle brings the model, and PlaceSeats then moves the seats
 * to match. The crew comes separately through SetSollider, one seat at a time. Loads are awaited,
 * so a seat can change hands meanwhile; the list of wanted weapons tells a late load whether it
 * still counts. The lock and select flags together decide whether the crew is shown.
 */
#include "formation/VehicleDoiHinhItem3D.h"

#include <algorithm>

#include "app/BaseManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitVisual.h"
#include "battle/vehicles/LayoutVehicleBase.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Log.h"
#include "core/Random.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/VehicleData.h"
#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/tweens/TweenPosition.h"
#include "formation/CustomizeDoiHinhScreen.h"
#include "formation/VehicleDoiHinhItem2D.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/show/FollowObject3DUI.h"

namespace rovane {

// Neighbours stand two of these apart: indices 0 to 3 give x = -1099.5, -366.5, 366.5 and 1099.5,
// centred on zero.
constexpr float TileSize = 366.5f;  // half the way from place to place
constexpr float PlaceHeight = -445, PlaceDepth = 1282.5f;
constexpr float MoveTime = 0.2f;
constexpr int FullSeats = 4;          // a vehicle with fewer is shorter and stands further in front
constexpr float LongestShown = 6.6f;  // metres: longer ones are drawn smaller, and stay in their place

// Index starts at -1, so the first real index already starts a move. A repeated index starts none,
// but the object's name is set again either way.
void VehicleDoiHinhItem3D::SetIndex(int index) {
    if (Index != index)
        TweenPosition::Begin(&GetObject(), MoveTime,
                             {float(2 * index - 3) * TileSize, PlaceHeight, PlaceDepth});
    Index = index;
    GetObject().name = "VehicleDoiHinhItem3D" + std::to_string(index);
}

// --- the vehicle

Routine VehicleDoiHinhItem3D::Set(Shared<VehicleDoiHinhInfo> entry) {
    if (!entry) {
        SetEmpty();
        co_return;
    }
    Info = entry;
    EmptySlotObj->SetActive(false);
    // A vehicle that is not in the player's list leaves VData null, and with it VCfg, so the place
    // ends up empty just as it does without an entry.
    VData = FindById(&VehicleData::ID, entry->VehicleID, User().ListVehicle);
    VCfg = VData ? Single<GameConfig>().m_vehicleCfg.Find(VData->Name) : nullptr;
    if (VCfg)
        co_await SpawnModelVehicle();
    else
        SetEmpty();
}

// The name is copied before the first wait, so the load and the later naming go by the vehicle
// that was asked for at the start.
Routine VehicleDoiHinhItem3D::SpawnModelVehicle() {
    const std::string code = VCfg->CodeName, folder = "Prefabs/Vehicle/Models/";
    Log::Info(GetObject().name + " SpawnModelVehicle: " + code);
    // A model of another vehicle goes before the load begins, so it is not seen while the new one
    // is on its way.
    if (Model3D && Model3D->name != code) RemoveModel();
    if (!Model3D) {
        auto load = BaseManager::Instance()->LoadAssetAsync(folder + code);
        co_await load;
        if (!load->GetAsset()) {
            // A model that cannot be loaded is replaced by this one. If that fails too, Model3D
            // stays null and the place has no model.
            load = BaseManager::Instance()->LoadAssetAsync(folder + "ATV_B1");
            co_await load;
        }
        // Another call may have put a model here during the wait; clearing again keeps two from
        // standing inside each other.
        RemoveModel();
        if (load->GetAsset()) {
            Model3D = Instantiate(load->GetAsset(), ItemRootModel);
            Model3D->SetLayer(ItemRootModel->GetLayer(), true);
            Model3D->SetLocalPosition(Vec3(0));
            Model3D->SetLocalRotation({});
            Model3D->SetLocalScale(Vec3(1));
            Model3D->name = code;
        }
    }
    // A model that is kept may have been hidden by InviModel.
    if (Model3D) Model3D->SetActive(true);
    ActiveObj->SetActive(true);
    const float share = std::min(float(VCfg->Count) / FullSeats, 1.f);
    // Two seats give a share of 0.5 and move the root by 366.5 * -0.5 = -183.25; four or more give
    // 1 and no shift.
    ItemRootModel->SetLocalPosition({0, 0, TileSize * (share - 1)});
    // Comes after the root has moved, because the seats are computed from where the root stands in
    // the world.
    PlaceSeats();
}

/// As large as fits, with the crew where it will sit in the battle.
void VehicleDoiHinhItem3D::PlaceSeats() {
    const Ref<Object> body =
        BaseManager::Instance()->LoadAsset<Object>("Prefabs/Vehicle/Profiles/" + VCfg->ProfileName);
    const Ref<LayoutVehicleBase> layout = body ? body->Get<LayoutVehicleBase>() : nullptr;
    // Without a layout the scale and the seats stay as the previous vehicle left them.
    if (!layout) return;
    const float length = body->Get<BoxCollider>()->GetSize().z;
    // A length of 13.2 gives a scale of 0.5, while 5 would give 1.32 and is held at 1: short
    // vehicles are not enlarged. The scale must precede the loop, since ToWorld goes through this
    // parent.
    ItemRootModel->GetParent()->SetLocalScale(Vec3(std::min(LongestShown / length, 1.f)));
    // Stops at the shorter list: seats that the layout does not know keep their old position.
    for (int i = 0; i < std::min(ListSlotTrans.Count(), layout->ListSlotPos.Count()); ++i) {
        const Vec3 seat = layout->ListSlotPos[i]->GetLocalPosition();
        ListSlotTrans[i]->SetPosition(ItemRootModel->ToWorld(seat));
        ListSlotTrans[i]->SetRotation(ItemRootModel->GetRotation());
    }
}

void VehicleDoiHinhItem3D::RemoveModel() {
    // Goes over a copy of the list, since destroying a child may change the original during the
    // loop. It removes whatever hangs below the root, not just Model3D.
    for (const Ref<Object>& child : std::vector(ItemRootModel->Children())) Destroy(child);
    Model3D = nullptr;
}

void VehicleDoiHinhItem3D::SetEmpty() {
    Info = nullptr;
    VData = nullptr;
    VCfg = nullptr;
    ItemRootModel->SetLocalPosition(Vec3(0));
    ActiveObj->SetActive(false);
    LockActiveObj->SetActive(!mIsLock && mSelect < 0);
    // A locked place leaves this sign alone; SetLock hides it right after calling here.
    if (!mIsLock) EmptySlotObj->SetActive(true);
    RemoveModel();
    // Also forgets the wanted weapons, so a survivor still being loaded does not turn up in the
    // emptied place.
    ClearSollider();
}

// --- the crew

Routine VehicleDoiHinhItem3D::SetSollider(std::string weaponName, int seat) {
    // Both lists grow together and keep the same length, so one seat number fits either. Seat 2 on
    // empty lists makes three entries.
    while (mListSolliderObj.Count() <= seat) {
        mListSolliderObj.Add(nullptr);
        wanted.Add("");
    }
    const Shared<WeaponCfg> weapon = Single<GameConfig>().m_weaponCfg.Find(weaponName);
    // A code without a config counts as an empty one: the seat is cleared and waits for nothing.
    wanted[seat] = weapon ? weaponName : "";
    const Ref<Object> present = mListSolliderObj[seat];
    // The right survivor is there already, recognised by the name that Seat gave it; just its
    // visibility and pose are renewed.
    if (present && weapon && present->name == weaponName) {
        ShowSollider(*present, AreSolliderShown());
        co_return;
    }
    // The previous survivor leaves before the load, so the seat stays empty during the wait.
    RemoveSollider(seat);
    if (!weapon || seat >= ListSlotTrans.Count()) co_return;

    const auto load = BaseManager::Instance()->LoadAssetAsync("Prefabs/Weapons/" + weapon->Visual3DName);
    co_await load;
    // Meanwhile the seat may have been emptied, or given to another one.
    if (!load->GetAsset() || wanted[seat] != weaponName || mListSolliderObj[seat]) co_return;
    // Two requests for the same weapon may have waited side by side; the first to get here fills
    // the seat, and the check above stops the second.
    mListSolliderObj[seat] = Seat(load->GetAsset(), *weapon, seat);
}

// A pooled survivor may have served elsewhere before, so layer, scale and name are set anew each
// time. The name must be the weapon's code, by which SetSollider knows who sits there.
Ref<Object> VehicleDoiHinhItem3D::Seat(const Ref<Object>& original, const WeaponCfg& weapon, int seat) const {
    const Ref<Object> place = ListSlotTrans[seat];
    const Ref<Object> sollider = ObjectPoolManager::Spawn(original, Vec3(0), {}, place);
    if (!sollider) return nullptr;
    sollider->SetLayer(place->GetLayer(), true);
    const Ref<UnitVisual> visual = sollider->GetInChildren<UnitVisual>(true);
    if (visual && VCfg && !VCfg->SoldierVisualGrp.IsEmpty()) {
        const List<std::string>& looks = VCfg->SoldierVisualGrp;
        // One of the vehicle's looks is drawn at random and joined with the weapon's kind: a look
        // "A" with a melee weapon becomes "A_Melee".
        visual->VisualGrpName =
            Format("{0}_{1}", looks[Random::Int(0, looks.Count())], weapon.IsMelee() ? "Melee" : "Range");
        visual->InitUnit();
    }
    sollider->SetLocalScale(SolliderScale);
    sollider->name = weapon.CodeName;
    ShowSollider(*sollider, AreSolliderShown());
    return sollider;
}

void VehicleDoiHinhItem3D::ShowSollider(Object& sollider, bool isShown) const {
    sollider.SetActive(isShown);
    const Ref<Animator> body = sollider.GetInChildren<Animator>();
    if (!body) return;
    body->SetInt(AnimId("action_type"), int(UnitPose::Drive));
    body->SetBool(AnimId("acting"), VCfg && VCfg->HasSaddle());
}

void VehicleDoiHinhItem3D::RemoveSollider(int seat) {
    // Survivors come from the pool and go back to it, instead of being destroyed. The seat must
    // already be in the list, which SetSollider and ClearSollider both see to.
    if (mListSolliderObj[seat]) ObjectPoolManager::Despawn(mListSolliderObj[seat]);
    mListSolliderObj[seat] = nullptr;
}

void VehicleDoiHinhItem3D::ClearSollider() {
    for (int i = 0; i < mListSolliderObj.Count(); ++i) {
        wanted[i] = "";
        RemoveSollider(i);
    }
}

// Leaves the flags as they are: after InviModel has hidden the crew, the next SetSelect shows it
// again if they allow it.
void VehicleDoiHinhItem3D::VisibleSollider(bool isVisible) {
    for (const Ref<Object>& sollider : mListSolliderObj)
        if (sollider) ShowSollider(*sollider, isVisible);
}

// --- the place

void VehicleDoiHinhItem3D::SetSelect(int select) {
    // Stored first, because AreSolliderShown reads it below. With -1 the crew disappears and the
    // sign appears, unless the place is locked; 0 and 1 look the same here.
    mSelect = select;
    LockActiveObj->SetActive(select < 0 && !mIsLock);
    VisibleSollider(AreSolliderShown());
}

void VehicleDoiHinhItem3D::SetLock(bool isLock) {
    // Set before SetEmpty, which reads it to keep both signs from appearing. Unlocking changes
    // just the flag; the look follows with the next call that fills or empties the place.
    mIsLock = isLock;
    if (!isLock) return;
    SetEmpty();
    EmptySlotObj->SetActive(false);
}

void VehicleDoiHinhItem3D::SetWanted(bool isWanted) {
    PlusObj->SetActive(isWanted);
}

// --- dragged

void VehicleDoiHinhItem3D::InviModel() {
    // Hidden rather than destroyed: if the same vehicle returns, SpawnModelVehicle shows it again
    // without loading.
    if (Model3D) Model3D->SetActive(false);
    for (const Ref<Object>& child : std::vector(ItemRootModel->Children()))
        if (!(child == Model3D)) Destroy(child);
    EmptySlotObj->SetActive(!mIsLock);
    ItemRootModel->SetLocalPosition(Vec3(0));
    VisibleSollider(false);
}

// Clones the whole place, model included, and hangs it under the editor's model root if there is
// one, otherwise beside the original. The clone then follows the dragged place.
Ref<VehicleDoiHinhItem3D> VehicleDoiHinhItem3D::MakeCopyFor(const Ref<VehicleDoiHinhItem2D>& dragged) const {
    const Ref<CustomizeDoiHinhScreen> editor = GetObject().GetInParents<CustomizeDoiHinhScreen>();
    const Ref<Object> root = editor ? editor->ModelLayoutRootObj : nullptr;
    const Ref<Object> made = Instantiate(&GetObject(), GetObject().GetParent());
    if (root) {
        made->SetParent(root);
        made->SetLayer(root->GetLayer(), true);
    }
    const Ref<VehicleDoiHinhItem3D> copy = made->Get<VehicleDoiHinhItem3D>();
    copy->FollowItem2D = dragged;
    if (const Ref<FollowObject3DUI> follower = made->Get<FollowObject3DUI>()) {
        follower->SetTarget(&dragged->GetObject());
        follower->SetEnabled(true);
    }
    for (const Ref<Object>& part : {copy->ActiveObj, copy->EmptySlotObj, copy->LockActiveObj, copy->SlotRoot})
        part->SetActive(false);
    return copy;
}

void VehicleDoiHinhItem3D::OnDestroy() {
    // The survivors sit below the seats but belong to the pool, so they are handed back here.
    ClearSollider();
}

void VehicleDoiHinhItem3D::Describe(Class<VehicleDoiHinhItem3D>& c) {
    FIELD(ActiveObj).Needed();
    FIELD(EmptySlotObj).Needed();
    FIELD(PlusObj).Needed();
    FIELD(LockActiveObj).Needed();
    FIELD(ItemRootModel).Needed();
    FIELD(FollowItem2D);
    FIELD(SlotRoot).Needed();
    FIELD(ListSlotTrans).Needed();
    FIELD(SolliderScale);
    FIELD(Model3D).ReadOnly();
    FIELD(Index).ReadOnly();
    FIELD(mListSolliderObj).ReadOnly();
}
COMPONENT(VehicleDoiHinhItem3D);

}  // namespace rovane
