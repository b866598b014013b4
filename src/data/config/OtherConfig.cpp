/*
 * Gives the stat ratio of a rarity and lists the fields of the general tuning and its nested
 * groups for their class descriptions. Each nested group has a Describe of its own, and the outer
 * one names only the member that holds it. A new setting therefore goes into the Describe of the
 * struct that declares it.
 */
#include "data/config/OtherConfig.h"

#include "data/PhanThuong.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/MapCfg.h"
#include "data/config/TutorialData.h"

namespace rovane {

float OtherConfig::GetRarityPerkRate(RarityType rarity) const {
    switch (rarity) {
        case RarityType::COMMON: return CommonRatio;
        case RarityType::UNCOMMON: return UnCommonRatio;
        case RarityType::RARE: return RareRatio;
        case RarityType::EPIC: return EpicRatio;
        case RarityType::LEGEND: return LegendRatio;
    }
    // Reached by a number cast to RarityType that matches no case; a factor of 1 leaves the
    // weapon's stats as they are.
    return 1;
}

void Vec3Cap::Describe(Class<Vec3Cap>& c) {
    FIELD(x);
    FIELD(y);
    FIELD(z);
}

void SFXConfig::Describe(Class<SFXConfig>& c) {
    // With 0.5 here and a MaxShotInTime of 3, a fourth play within half a second is over the
    // group's limit.
    FIELD(CountingTime);
    FIELD(MaxShotInTime);
    FIELD(IsLoop);
}

void OtherConfig::DmgHudCfg::Describe(Class<DmgHudCfg>& c) {
    FIELD(Duration);
    // A percentage: 150 with a DefaultBattleTextSize of 46 gives a size of 69.
    FIELD(FontSize);
    FIELD(Color);
}

void OtherConfig::PipeBombOtherConfig::Describe(Class<PipeBombOtherConfig>& c) {
    FIELD(ExplosionDelay);
}

void OtherConfig::SMGOtherConfig::HitBySizeCfg::Describe(Class<HitBySizeCfg>& c) {
    FIELD(BodyRadius);
    FIELD(HitChance);
}

void OtherConfig::SMGOtherConfig::Describe(Class<SMGOtherConfig>& c) {
    FIELD(SMGHitBoxSizeX);
    FIELD(SMGHitBoxSizeY);
    FIELD(SMGHitBoxSizeZ);
    FIELD(NumTargetHitForSure);
    FIELD(HitBySizes);
}

void OtherConfig::GeneralAICfg::Describe(Class<GeneralAICfg>& c) {
    FIELD(WanderCycleMinTime);
    FIELD(WanderCycleMaxTime);
    FIELD(WanderRadius);
    FIELD(WanderSpeed);
    FIELD(WanderMoveChance);
    FIELD(BlockDamageChange);
    FIELD(MinHeightToCheck);
    FIELD(ZombieBoomDamageWall);
    FIELD(VelocityManitudeStuckCheck);
    FIELD(CheckStuckCountPerSecond);
    FIELD(ZombieTankThrowRange);
    FIELD(ZombieTankThrowStun);
    FIELD(ZomebieTankThrowDamage);
    FIELD(ZombieTankThrowAOE);
    FIELD(ZombieTankThrowSpeed);
}

void OtherConfig::MiniBattleConfig::MiniMissionData::Describe(Class<MiniMissionData>& c) {
    // Marked as a scene's name, like the Name of a MapCfg.
    FIELD(MapName).Naming(Names::Scene);
    FIELD(ListPhanThuong);
}

void OtherConfig::MiniBattleConfig::ChapterMiniMissionData::Describe(Class<ChapterMiniMissionData>& c) {
    FIELD(ChapterIndex);
    FIELD(ListMiniMission);
}

void OtherConfig::MiniBattleConfig::Describe(Class<MiniBattleConfig>& c) {
    FIELD(MaxBattleInDay);
    // The upper bound is excluded: 60 here and a MaxSecondAdd of 90 give waits of 60 to 89
    // seconds.
    FIELD(MinSecondAdd);
    FIELD(MaxSecondAdd);
    FIELD(MiniMission);
}

void OtherConfig::RadioConfig::Describe(Class<RadioConfig>& c) {
    FIELD(MaxNumCallFree);
    FIELD(SecondsAddCallFree);
    FIELD(GemCall);
    FIELD(TyLeExSurvivor);
    FIELD(TyLeSurvivorWait);
    FIELD(ListRadioName);
    FIELD(ListRadioContent);
    FIELD(ListRadioAnswer);
}

void OtherConfig::Gaussian::Describe(Class<Gaussian>& c) {
    FIELD(Mean);
    FIELD(SD);
}

void OtherConfig::Describe(Class<OtherConfig>& c) {
    FIELD(TimeNextTip);
    // Holds keys of texts, not the texts themselves, hence the marking.
    FIELD(TipConfig).Naming(Names::Text);
    FIELD(DefaultBattleTextSize);
    FIELD(DmgHudConfig);
    // Limits belong to groups, so a sound is first turned into its group here, and SoundFXConfig
    // then holds what that group may do.
    FIELD(SoundFXGrp);
    FIELD(SoundFXConfig);
    FIELD(Languages);
    FIELD(TutorialsActiveFromBase);
    FIELD(Tutorials);
    // A rate of 1.1 gives 1.21 for an enemy of level 3. MapCfg::GetPowerRecommend raises the same
    // rate to a difference of levels, so a change here moves the recommended power too.
    FIELD(RateScaleByZombieLevel);
    FIELD(PipeBombCfg);
    FIELD(SMGOtherCfg);
    FIELD(GeneralAI);
    // The five ratios start at 0 and multiply weapon stats, so one left unset would bring the
    // stats of its rarity to 0.
    FIELD(CommonRatio);
    FIELD(UnCommonRatio);
    FIELD(RareRatio);
    FIELD(EpicRatio);
    FIELD(LegendRatio);
    FIELD(MapFarm2ByChapter);
    FIELD(PvPMaps).Naming(Names::Scene);
    FIELD(ListMainMapPos);
    FIELD(ListSideMapPos);
    FIELD(ListScavengerPos);
    FIELD(ListForayPos);
    FIELD(ListDailyMissionPos);
    FIELD(MiniMapUrl);
    FIELD(MiniBattleCfg);
    FIELD(NumDailyMissionInDay);
    FIELD(MaxScavengeDeploy);
    // In minutes, unlike the scouting times below: 5 here lasts as long as 300 there.
    FIELD(ScavengeCoolDown);
    FIELD(TimeCoolDownScout);
    FIELD(TimeCoolDownFarm2Scout);
    FIELD(TimeFarmMission);
    FIELD(TimeRemoveScavenger);
    FIELD(CostForayReset);
    FIELD(MaxAdsForay);
    FIELD(MaxAdsSurvivor);
    FIELD(MaxAdsRuongDaily);
    // The order is min x, max z, max x, min z: "(-10, 8, 10, -8)" spans x from -10 to 10 and z
    // from -8 to 8.
    FIELD(BuildingArea);
    FIELD(DicBuildingGroup);
    FIELD(ListCropConfig);
    FIELD(LoopBonusToShow);
    FIELD(RadioCfg);
    // Entry 0 is the experience to leave level 1, so a lookup by player level has to subtract 1.
    FIELD(MaxExp).Needed();
    FIELD(RecycleWeaponCfg);
    // Indexed by chapter, and used for parts only; other items take the single price in
    // SellingCostPerVPTT.
    FIELD(ListGiaPartTrungBinhTheoChap);
    FIELD(SellingCostPerVPTT);
    FIELD(ListModelNameChest3D);
    FIELD(StackVPInventory);
    FIELD(NetworkTimeout);
    FIELD(ListZomApproach);
    FIELD(WinPvPValue);
    FIELD(LosePvPValue);
    FIELD(FoodStackCount);
    FIELD(ListPTNewUser);
    FIELD(PTFarmCount);
    FIELD(PTFarm2Count);
    FIELD(PvpVehicleHP);
    FIELD(SecondsGenTraderStackMission);
    FIELD(ListVPGenTraderStackMission);
    FIELD(DicGiaPartTrungBinh);
    FIELD(Weapon_LEGEND_Gaussian);
    FIELD(Weapon_EPIC_Gaussian);
    FIELD(Weapon_RARE_Gaussian);
    FIELD(ListRuongGaussian);
    FIELD(HeSoFoodKillZombie);
}

}  // namespace rovane
