#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

struct BlueprintData;
struct BuildingCfg;
struct BuildingInfo;
struct ChapterCfg;
struct ChapterData;
struct CropsInfo;
struct DailyActivity;
struct DailyMissionInfo;
struct DoiHinhInfo;
struct GamerData;
struct HQInfo;
struct ListUserChapter;
struct MailData;
struct MapData;
struct MapScreenInfo;
struct MiniBattleInfo;
struct PhanThuong;
struct PVPSeasonData;
struct RadioInfo;
struct RequirementInfo;
struct ServerConfig;
struct ShopInfo;
struct SoldierDoiHinhInfo;
struct VehicleData;
struct VehicleDoiHinhInfo;
struct VPTTData;
struct WeaponData;

/// The player: sixteen sections as the service sent them last, changed at once by what he does here. A reply
/// carries a copy with those that changed; a section that it lacks is none.
///
/// Actions answer the key of the message that refuses them, or an empty text: then they are done, and the
/// service must hear of it. What they set off outside goes to the `Effects` of the session. The service runs
/// the same actions on its own copy of the player. Each group names the file in rules/ that holds it.
struct UserInfo {
    std::int64_t ServerTimeTick = 0;  // the service's clock; only in its copies
    std::string AccessToken;
    std::string GID;
    Shared<GamerData> Gamer;
    DateTime RegisterTime;
    DateTime LastLoginTime;
    List<DateTime> FarmMissionList = List<DateTime>::Empty();  // read by nothing
    Shared<ListUserChapter> listChapter;
    Shared<PVPSeasonData> pvpSeasonData;
    List<Shared<PVPSeasonData>> BxhPvp;  // the ranking
    List<Shared<MailData>> ListMail;
    Shared<ServerConfig> ServerCfg;
    List<Shared<VehicleData>> ListVehicle;
    Shared<DailyActivity> DailyActivities;
    Shared<CropsInfo> CropsData;
    Shared<MiniBattleInfo> MiniBattleData;
    Shared<ShopInfo> ShopData;
    List<Shared<BlueprintData>> ListBlueprint;
    List<Shared<DoiHinhInfo>> DoiHinh;  // one column of each kind at most
    List<Shared<WeaponData>> ListWeapon;
    Shared<RadioInfo> RadioData;
    List<Shared<BuildingInfo>> ListBuilding = List<Shared<BuildingInfo>>::Empty();
    List<Shared<VPTTData>> ListVPTT = List<Shared<VPTTData>>::Empty();
    List<std::string> ListDoiHinhPlay = List<std::string>::Empty();  // vehicles of the next battle
    List<Shared<DailyMissionInfo>> ListDailyMission;
    Shared<HQInfo> HQ;  // read by nothing
    Shared<MapScreenInfo> mapScreenInfo;
    int LevelTold = 0;  // that he has heard of while replies are on their way; 0: none are

    // --- Sections, by the keys that requests name them with: Merge.cpp
    static List<std::string> AllProps();
    /// Those of the keys whose section has not come yet; "mail" and "shop" always count as missing.
    List<std::string> GetMissingSections(const List<std::string>& keys) const;  // called by nothing
    /// Called by nothing.
    static List<std::string> GetSectionsForRewards(const List<Shared<PhanThuong>>& rewards);
    /// Takes over the sections that the copy has; `refreshUi`: the figures on the screen run to their new
    /// values. The copy may be this player himself, to refresh what is shown.
    void MergeFromServer(const Shared<UserInfo>& copy, bool refreshUi);
    /// Another account signs in: nothing of the one before may stay.
    void ForgetAccount();

    // 64 marks in one number; n counts modulo 64.
    static std::int64_t SetFlag(std::int64_t flags, int n);
    static bool HasFlag(std::int64_t flags, int n);

    // --- Chapters, maps and what waits to be looked at: Progress.cpp
    Shared<ChapterData> GetCurrentChapter() const;
    static Shared<ChapterData> GetCurrentChapter(const List<Shared<ChapterData>>& chapters);
    Shared<ChapterCfg> GetCurrentChapterCfg() const;                 // what the table says of it
    Shared<ChapterData> FindChapter(const std::string& name) const;  // none: he has not opened it
    bool IsArenaOpen() const;
    Shared<MapData> GetCurrentMissionMap() const;
    /// The open main map of the current chapter; none when all are won.
    Shared<MapData> GetLatestMap() const;
    int CountOpenSideMissions() const;
    int CountFinishedScavenges() const;
    int CountNewDailyMissions() const;
    int CountUnreadMail() const;

    // --- What may still be done today: Progress.cpp
    /// From the log of the day: the number behind the first entry that begins like this.
    int GetDailyLogCount(const std::string& prefix) const;
    int GetAdsForayCountToday() const;
    int GetAdsSurvivorCountToday() const;
    int GetAdsDailyChestCountToday() const;
    int GetFarmMissionTime() const;  // seconds that a site waits for scavengers
    int GetScavengeTime() const;     // seconds that they are away
    /// The section "daily", its counters grown by the time that has passed.
    Shared<DailyActivity> GetDailyActivity();

    // --- The column: Column.cpp. Only the default kind is kept here; the others are empty.
    using Column = List<Shared<VehicleDoiHinhInfo>>;
    /// Read once and then shared: whoever edits this list edits the player's column. Neither a merge nor
    /// `SaveFormation` replaces it; only vehicles that the player has no more leave it.
    Column& GetDefaultFormation();
    void SetCachedFormation(const Column& column);  // none: what is saved counts again
    Column GetFormationList(LoaiDoiHinh kind);
    List<std::string> GetFormationVehicleIds();  // those of the next battle
    /// With all seats; weapons that are not owned leave theirs empty. None for a vehicle that is not owned.
    Shared<VehicleDoiHinhInfo> BuildFormationVehicle(const std::string& vehicleId,
                                                     const List<Shared<SoldierDoiHinhInfo>>& seats) const;
    /// Seats the crews of `column` in the player's column and answers that, ready to be saved.
    Shared<DoiHinhInfo> CreateFormationInfo(const Column& column, LoaiDoiHinh kind);
    std::string SaveFormation(const Shared<DoiHinhInfo>& formation);

    // --- Forays of the last seven days, kept on the device: Forays.cpp
    List<DateTime> LoadForayHistory() const;
    void SaveForayHistory(const List<DateTime>& history) const;
    int CountForaysLastDay() const;
    int CountForaysLast3Days() const;
    int CountForayHistory() const;

    // --- Figures that describe the account, for analytics: Progress.cpp, of the column Column.cpp
    int GetSurvivorCapacity() const { return GetMaxSurvivor(); }
    int GetTotalForay() const;
    int GetDaysSinceRegister() const;  // the first day is 1
    int GetForaysPerDay() const;
    /// Of the open main map, from 101 on in the first chapter, from 201 in the second; that of the chapter's
    /// last map when all are won.
    int GetCurrentMapNumber() const;
    int GetFormationRarityScore();
    Dict<int> CountOwnedByRarity();  // of the column; all kinds, also those with 0

    // --- Survivors and what buildings are worth: Survivors.cpp
    int GetMaxSurvivor() const;
    std::int64_t GetMaxFood() const;  // 0: there is no limit
    std::int64_t GetRoomForFood() const;
    int GetSurvivorArrivalInterval() const;  // seconds; 0: nobody comes
    int GetSurvivorWaitCapacity() const;
    /// Below 0 while the arrivals begin in the future.
    int GetWaitingSurvivorCount(bool includeExtra) const;
    std::string CollectWaitingSurvivors();
    DateTime GetNextSurvivorArrivalTime() const;
    DateTime GetSurvivorGateFullTime() const;
    Shared<BuildingInfo> FindBuilding(const std::string& name) const;  // the first of that kind
    std::int64_t GetBuildingValue(const std::string& name) const;      // 0: not built
    Shared<BuildingInfo> FindUpgradingBuilding() const;

    // --- Costs: Costs.cpp
    struct Amounts {
        int gems = 0;
        std::int64_t food = 0;
        std::int64_t exp = 0;  // only rewards hold any
        int survivors = 0;
    };
    static Amounts SumResourceCosts(const List<Shared<PhanThuong>>& cost);
    static List<Shared<PhanThuong>> MergeItemEntries(const List<Shared<PhanThuong>>& entries);
    static List<Shared<PhanThuong>> MergeBlueprintEntries(const List<Shared<PhanThuong>>& entries);
    static List<Shared<PhanThuong>> FilterWeaponEntries(const List<Shared<PhanThuong>>& entries);
    static List<Shared<PhanThuong>> FilterVehicleEntries(const List<Shared<PhanThuong>>& entries);
    std::string CheckEnoughResources(const Amounts& cost) const;
    std::string CheckEnoughResources(const List<Shared<PhanThuong>>& cost) const;
    std::string CheckEnoughItems(const List<Shared<PhanThuong>>& cost) const;
    std::string CheckEnoughBlueprints(const List<Shared<PhanThuong>>& cost) const;
    std::string CheckOwnedWeapons(const List<Shared<PhanThuong>>& cost) const;
    std::string CheckOwnedVehicles(const List<Shared<PhanThuong>>& cost) const;
    /// For badges and buttons: each entry by itself, so two of one item may each fit and both not.
    bool CanAfford(const List<Shared<PhanThuong>>& cost) const;
    bool CanAfford(const BlueprintData& plan) const;  // to make what it shows
    std::int64_t GetOwnedAmount(const PhanThuong& entry) const;
    Shared<VPTTData> FindItem(const std::string& name) const;
    Shared<BlueprintData> FindBlueprint(const std::string& name, int level) const;
    /// Shows the way to the shop when there are too few.
    bool CheckEnoughGem(int gems) const;

    // --- Payments and rewards: Payments.cpp. All is checked before anything is taken: PayCost({.gems = 5}).
    std::string PayCost(const Amounts& cost);
    std::string PayCost(const List<Shared<PhanThuong>>& cost);
    /// Food that finds no room is lost, and the player hears of it; survivors without a bed wait at the gate.
    void ApplyRewards(const Amounts& rewards);
    /// Weapons and vehicles come with the service's reply.
    std::string ApplyRewardList(const List<Shared<PhanThuong>>& rewards);
    void AddItems(const List<Shared<PhanThuong>>& merged);
    std::string AddBlueprints(const List<Shared<PhanThuong>>& merged);
    /// What winning `Gamer.CurrentMission` brings, or none.
    List<Shared<PhanThuong>> GetCurrentMissionRewards() const;
    List<Shared<PhanThuong>> GetMissionRewards(const Shared<MapData>& map) const;  // the same for any other

    // --- Work on buildings, weapons and vehicles: Buildings.cpp, Weapons.cpp, Vehicles.cpp
    struct WorkCheck {
        std::string refusal;  // empty: it can begin
        Shared<RequirementInfo> requirement = nullptr;
    };
    template <class R>
    struct Work {
        std::string refusal;  // empty: done
        Shared<R> item = nullptr;
        Shared<RequirementInfo> requirement = nullptr;  // what the start was paid with
        int gems = 0;                                   // price of the time that was left
        std::int64_t exp = 0;
    };

    List<Shared<BuildingInfo>> GetBuildingsUnderConstruction() const;
    struct KindCount {
        int owned = 0, allowed = 1;
        bool IsFull() const { return owned >= allowed; }
    };
    KindCount CountBuildings(const std::string& name) const;
    /// The level that the headquarters must reach for a building's step from `level`; 0: they have it.
    int GetMissingHeadquarters(const BuildingCfg& cfg, int level) const;
    std::string CheckConstructBuilding(const std::string& name) const;
    /// At once for gems (`isInstant`) is always refused.
    std::string UpgradeBuilding(const std::string& id, bool isInstant);
    /// Whether to mark it as ready for an upgrade.
    bool CanUpgradeBuilding(const Shared<BuildingInfo>& building) const;
    /// Completes it, also before its time. The caller then pays the gems and credits the experience.
    Work<BuildingInfo> FinishBuilding(const Shared<BuildingInfo>& building);

    List<Shared<WeaponData>> GetOwnedWeapons() const;
    List<Shared<WeaponData>> GetCraftingWeapons() const;
    List<Shared<WeaponData>> GetUpgradingWeapons() const;
    Shared<WeaponData> FindUpgradingWeapon() const;
    /// The refusal of who would give away his last one: nobody drives out with bare hands.
    std::string CheckGiveWeapons(const List<std::string>& ids) const;
    std::string CheckRecycleWeapons(const List<std::string>& ids);
    WorkCheck CheckCraftWeapon(const std::string& code, int level, int baseLevel, bool allowsSeveral) const;
    /// Belongs to no list yet.
    Shared<WeaponData> CreateCraftingWeapon(const std::string& code, int baseLevel, int level,
                                            float seconds) const;
    // Finishing pays the gems and credits the experience itself, unlike that of buildings.
    Work<WeaponData> FinishCraftWeapon(const Shared<WeaponData>& weapon);
    WorkCheck CheckUpgradeWeapon(const Shared<WeaponData>& weapon, bool isInstant) const;
    bool CanUpgradeWeapon(const Shared<WeaponData>& weapon) const;
    Work<WeaponData> UpgradeWeapon(const std::string& id, bool isInstant);
    Work<WeaponData> FinishUpgradeWeapon(const std::string& id);
    bool HasCraftableWeapon() const;
    bool HasUpgradableWeapon() const;

    List<Shared<VehicleData>> GetOwnedVehicles() const;
    List<Shared<VehicleData>> GetCraftingVehicles() const;
    List<Shared<VehicleData>> GetUpgradingVehicles() const;
    /// `isInstant` is always refused, here and for upgrades.
    WorkCheck CheckCraftVehicle(const std::string& code, int level, int baseLevel, bool isInstant) const;
    /// Belongs to no list yet.
    Shared<VehicleData> CreateCraftingVehicle(const std::string& code, int level, float seconds) const;
    Work<VehicleData> FinishCraftVehicle(const std::string& id);
    WorkCheck CheckUpgradeVehicle(const Shared<VehicleData>& vehicle, bool isInstant) const;
    bool CanUpgradeVehicle(const Shared<VehicleData>& vehicle) const;
    Work<VehicleData> UpgradeVehicle(const std::string& id, bool isInstant);
    Work<VehicleData> FinishUpgradeVehicle(const std::string& id);
    Work<VehicleData> RepairVehicle(const std::string& id);
    bool HasCraftableVehicle() const;
    bool HasUpgradableVehicle() const;

    // --- Farm and scavenging: Farm.cpp
    int CountFinishedFields() const;
    /// Harvests first what is ripe; what still grows is lost.
    std::string PlantCrops(const std::string& code);
    /// Harvests and plants again.
    std::string FinishPlantCrops();
    // These two refuse always: nobody is sent to such places any more.
    std::string ScavengeLocation(const std::string& location) const;
    std::string CheckScavengeReward(const List<Shared<PhanThuong>>& rewards) const;

    static void Describe(Class<UserInfo>& c);

private:
    void ReportLevelUp(int oldLevel, int newLevel);

    Column CachedDefaultFormation;
};

}  // namespace rovane
