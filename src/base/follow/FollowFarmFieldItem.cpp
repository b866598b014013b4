/*
 * Shows the state of the crop over one field and puts the matching plants on it. SetData starts or
 * clears everything; while the crop grows, OnFrame calls UpdateTime, which derives the growth
 * state from the time left and has LoadModel change the plants when that state changes. Plants and
 * sparkle come from the object pool and go back through DropModel. A harvest covers all fields at
 * once, so the button of any one of them will do.
 */
#include "base/follow/FollowFarmFieldItem.h"

#include <algorithm>

#include "app/pools/ObjectPoolManager.h"
#include "base/BaseMapControler.h"
#include "base/BaseMapScreen.h"
#include "base/buildings/PlaceableBuilding.h"
#include "base/farm/HarvestQuestion.h"
#include "base/gadgets/GadgetSurvivor.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"
#include "ui/show/GUIFollow3D.h"
#include "ui/tools/Countdown.h"

namespace rovane {

void FollowFarmFieldItem::SetData(const Shared<CropsInfo>& plantData, const Ref<Object>& field) {
    ModelRoot = field;
    Follow->Cam3D = BaseMapScreen::Instance()->GetCam3D();
    Follow->SetTarget(field, {-0.5f, 0.5f, 2});
    Follow->SetScaleHeight(60);
    const bool grows = plantData && !plantData->VPName.empty();
    EmptyGroup->SetActive(!grows);
    // A record without a crop name counts as nothing sown.
    mCropsData = grows ? plantData : nullptr;
    mCropCfg = grows ? FindById(&CropScavengeConfig::Name, plantData->VPName,
                                Single<GameConfig>().OtherCfg->ListCropConfig)
                     : nullptr;
    if (mCropCfg) {
        beat.passed = 0;
        // With the state emptied, UpdateTime is sure to see a change and loads the plants, even if
        // the new crop is in the same state as the last.
        mCropState.clear();
        RipeIcon->spriteName = mCropCfg->IconName;
        return UpdateTime();
    }
    // Without a crop config there is neither duration nor icon. The flag must go off too, because
    // UpdateTime uses the crop and its config unchecked.
    mCheckUpdate = false;
    TimeSlider->GetObject().SetActive(false);
    RipeGroup->SetActive(false);
    DropModel();
}

void FollowFarmFieldItem::UpdateTime() {
    const Countdown countdown(mCropsData->GetHarvestTime());
    mCheckUpdate = !countdown.IsOver();
    RipeGroup->SetActive(!mCheckUpdate);  // not while it could be had for free: the notice comes with it
    TimeSlider->GetObject().SetActive(mCheckUpdate);
    countdown.ShowShare(TimeSlider, mCropCfg->Duration);
    countdown.ShowTime(TimeLabel);
    // More than half the time left is "_A", the rest of the growth "_B", and the end "_C". With
    // 600 seconds in all, 400 left gives "_A" and exactly 300 already "_B".
    const std::string state = countdown.left.TotalSeconds() > mCropCfg->Duration * 0.5 ? "_A"
                              : mCheckUpdate                                           ? "_B"
                                                                                       : "_C";
    if (state == mCropState) return;
    mCropState = state;
    LoadModel();
}

void FollowFarmFieldItem::LoadModel() {
    const Shared<BuildingInfo> farm = User().FindBuilding("B_Farm"_building);
    // Two farm levels share one size: levels 1 and 2 give 1.1 and 1.6, so 1; levels 3 and 4 give
    // 2.1 and 2.6, so 2. Without a farm it is 1.
    const int stage = farm ? Floor(farm->Level * 0.5 + 0.6) : 1;
    // The state brings its own underscore: icon "Corn", stage 2 and "_B" make "Corn_2_B".
    const std::string name = Format("{0}_{1}{2}", mCropCfg->IconName, stage, mCropState);
    // Spawned at the first ripeness and afterwards only shown or hidden, until DropModel gives it
    // back.
    if (mCropState == "_C" && !ParticleObj)
        ParticleObj =
            ObjectPoolManager::Spawn("FX1/Prefabs/FX_Env_B_FarmField_01"_template, Vec3(0), {}, ModelRoot);
    if (ParticleObj) ParticleObj->SetActive(mCropState == "_C");

    // The object's name records which model it is, so the name set at the end is needed to spare a
    // needless exchange.
    if (ModelObj && ModelObj->name == name) return;
    ObjectPoolManager::Despawn(ModelObj);
    ModelObj = ObjectPoolManager::SpawnByPath("Prefabs/BaseMap/Crop/" + name, Vec3(0), {}, ModelRoot);
    if (!ModelObj) return;
    // A pooled object may still carry the layer and scale of its last use, so both are set anew.
    ModelObj->SetLayer(ModelRoot->GetLayer(), true);
    ModelObj->SetLocalScale(Vec3(1));
    ModelObj->name = name;
}

void FollowFarmFieldItem::DropModel() {
    if (ModelObj) ObjectPoolManager::Despawn(ModelObj);
    if (ParticleObj) ObjectPoolManager::Despawn(ParticleObj);
    // Cleared so that the next LoadModel spawns afresh instead of using objects that the pool has
    // taken back.
    ModelObj = ParticleObj = nullptr;
}

static bool IsCovered(const Widget& sign) {
    const Ref<BaseMapScreen> hub = BaseMapScreen::Instance();
    return GadgetSurvivor::Covers(sign) || (hub && hub->IsUnderAlarm(sign));
}

void FollowFarmFieldItem::OnFrame() {
    if (mCheckUpdate && beat.IsDue()) UpdateTime();
    // The panel of a tapped field says the same for all of them.
    const Ref<BaseMapControler> yard = BaseMapControler::Instance();
    const Ref<PlaceableBuilding> tapped = yard ? yard->GetSelectedBuilding() : nullptr;
    const bool isSaid = tapped && tapped->BuildingData->Name == "B_FarmField"_building;
    // Hidden by alpha, because whether the slider is active is decided by UpdateTime and must not
    // be disturbed.
    TimeSlider->alpha = isSaid || Harvested || IsCovered(*TimeSlider) ? 0.f : 1.f;
    RipeIcon->alpha = GivesWay() ? 0.f : 1.f;
}

/// One button harvests all fields. Half under the picture of the gate or an alarm, it is not the one.
bool FollowFarmFieldItem::GivesWay() const {
    const auto isFree = [](const Ref<FollowFarmFieldItem>& field) { return !IsCovered(*field->RipeIcon); };
    // A covered icon fades only if another field has a free one. If all are covered they all stay,
    // so that there is still a button to see. This field is in the search too, but being covered
    // it does not count.
    return IsCovered(*RipeIcon) && std::ranges::any_of(Scenes::FindAll<FollowFarmFieldItem>(), isFree);
}

void FollowFarmFieldItem::OnFinishBtnClick() {
    // Either the question was put and its yes harvests, or there is room and it happens at once.
    if (!AskBeforeHarvest({this, [this] { Harvest(); }})) Harvest();
}

void FollowFarmFieldItem::Harvest() {
    UserInfo& user = User();
    // Held before the harvest, which may lead to SetData clearing the member while the log still
    // needs it.
    const Shared<CropScavengeConfig> crop = mCropCfg;
    if (ShowRefusal(user.FinishPlantCrops())) return;
    ServerApiClient::Instance()->FinishPlantCrops();
    if (crop) AnalyticsTracker::LogCollectFoodInFarm(crop->Duration / 60, user.CropsData->GetFoodCanHavest());
}

void FollowFarmFieldItem::OnDestroy() {
    // The plants were spawned under the field and not under this item, so they must be given back
    // here.
    DropModel();
}

void FollowFarmFieldItem::Describe(Class<FollowFarmFieldItem>& c) {
    FIELD(TimeSlider).Needed();
    FIELD(TimeLabel).Needed();
    FIELD(Follow).Needed();
    FIELD(EmptyGroup).Needed();
    FIELD(RipeGroup).Needed();
    FIELD(RipeIcon).Needed();
    METHOD(OnFinishBtnClick);
}
COMPONENT(FollowFarmFieldItem);

}  // namespace rovane
