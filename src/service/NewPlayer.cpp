/*
 * Gives a new account its depot, goods and open maps, and gives a damaged one back the records it
 * lacks. A new player is built in layers, each writing into account.user: empty records, then
 * buildings and the capacities read from them, then maps, goods and the present day. The JSON
 * profile is laid over all that, and ids and the formation come last, because a profile may bring
 * vehicles and weapons without ids. A damaged account only has its gaps filled, on a call from
 * PassTime.
 */
#include "service/NewPlayer.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Json.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/config/TutorialData.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/MailData.h"
#include "data/player/MapData.h"
#include "data/player/PVPSeasonData.h"
#include "data/player/RadioInfo.h"
#include "data/player/ShopInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "service/Account.h"
#include "service/Campaign.h"
#include "service/PassTime.h"
#include "service/Rewards.h"

namespace rovane {

/// The depot as the first crew finds it.
static void Build(Account& account) {
    static constexpr struct {
        const char *name, *position;
    } buildings[] = {
        {"B_Headquarters"_building, "(1.5, 0.0, -4.5)"}, {"B_SurvivorGate"_building, "(3.0, 0.0, -34.5)"},
        {"B_Tent"_building, "(-12.0, 0.0, -21.0)"},      {"B_FoodStorage"_building, "(18.0, 0.0, -3.0)"},
        {"B_RadioTower"_building, "(10.5, 0.0, -1.5)"},  {"B_Farm"_building, "(-12.0, 0.0, -3.0)"},
        {"B_FarmField"_building, "(-18.0, 0.0, -9.0)"},  {"B_FarmField"_building, "(-18.0, 0.0, -15.0)"},
    };
    for (const auto& each : buildings) {
        const auto building = New<BuildingInfo>();
        building->ID = account.NewId();
        building->GID = account.gid;
        building->Name = each.name;
        building->Level = 1;
        building->Position = each.position;
        account.user->ListBuilding.Add(building);
    }
}

/// As many vehicles as the headquarters can lead, a weapon on each seat. Where they are too few, one is kept
/// for each vehicle behind: none drives out without.
static void LineUp(UserInfo& user) {
    UserInfo::Column column = UserInfo::Column::Empty();
    const int weapons = user.ListWeapon.Count();
    // Even without weapons one place remains, through max(weapons, 1), if there is a vehicle and
    // the headquarters can lead it.
    const int places =
        std::min({user.ListVehicle.Count(), int(user.GetBuildingValue("B_Headquarters"_building)),
                  std::max(weapons, 1)});
    for (int i = 0, weapon = 0; i < places; ++i) {
        // With three places of two seats each and four weapons, kept is 2, 1, 0. The first vehicle
        // takes weapons 0 and 1 and stops, as 2 + 2 < 4 fails; the second takes weapon 2, the
        // third weapon 3.
        const int kept = places - i - 1;
        const auto place = VehicleDoiHinhInfo::CreateNewFromVehicle(*user.ListVehicle[i]);
        for (const Shared<SoldierDoiHinhInfo>& seat : place->ListSolider)
            if (weapon + kept < weapons) seat->WeaponID = user.ListWeapon[weapon++]->WeaponID;
        column.Add(place);
    }
    user.DoiHinh = {DoiHinhInfo::CreateDoiHinhInfo(column, LoaiDoiHinh::Default)};
}

/// Wins one map after the other until that one is open.
static void Reach(Account& account, std::string_view map) {
    const UserInfo& user = *account.user;
    // Goes forward only, so a map behind the latest one is not found. FinishChapter is tried only
    // when OpenNextMap returns false; if both do, the name cannot be reached.
    while (user.GetLatestMap() && user.GetLatestMap()->CodeName != map) {
        const Shared<MapData> won = user.GetLatestMap();
        if (!OpenNextMap(user, *won) && !FinishChapter(account, *won))
            throw Json::Error("there is no map " + std::string(map) + " on the way");
    }
    user.Gamer->AccLog.clear();  // it was long ago
}

// Keys take effect in the order in which they stand: "reached" wins its maps after the keys before
// it and ahead of those behind it. A key that is no field of UserInfo throws.
static void Change(Account& account, const std::string& profile) {
    UserInfo& user = *account.user;
    const Json::Document document(profile);
    const Json::Node root = document.Root();
    Json::Reader reader;
    for (int i = 0; i < root.Count(); ++i) {
        if (root.KeyAt(i) == "reached") {
            Reach(account, root.ValueAt(i).Text());
            continue;
        }
        const FieldInfo* const field = ClassOf<UserInfo>().FindField(root.KeyAt(i));
        if (!field) throw Json::Error("a player has no " + std::string(root.KeyAt(i)));
        void* const value = field->In(&user);
        // A record that exists is changed field by field: {"Gamer": {"Gem": 500}} sets Gem and
        // leaves the Level of 1 from BeginPlayer. Anything else, such as a list or a record still
        // null, is read as a whole field.
        if (field->type->kind == Type::Kind::Shared && !field->type->isNone(value))
            reader.ReadFields(field->type->record(), field->type->get(value), root.ValueAt(i));
        else
            reader.ReadField(*field, &user, root.ValueAt(i));
    }
}

/// What nobody wants to write by hand.
static void NameAll(Account& account) {
    UserInfo& user = *account.user;
    const auto name = [&account](std::string& id, std::string& gid) {
        if (id.empty()) id = account.NewId();
        gid = account.gid;
    };
    for (const Shared<BuildingInfo>& each : user.ListBuilding) name(each->ID, each->GID);
    for (const Shared<WeaponData>& each : user.ListWeapon) {
        name(each->WeaponID, each->GID);
        // A profile may give a Level without a fitting BaseLevel. Were LevelsAboveBase 5, level 9
        // on base 0 would get base 9, while level 5 would keep base 0.
        if (each->Level > each->BaseLevel + WeaponData::LevelsAboveBase) each->BaseLevel = each->Level;
    }
    for (const Shared<BlueprintData>& each : user.ListBlueprint)
        if (!each->BaseLevel) each->BaseLevel = each->Level;
    for (const Shared<VehicleData>& each : user.ListVehicle) name(each->ID, each->GID);
    if (user.CropsData && !user.CropsData->VPName.empty())  // what grows, grows on the fields of this depot
        user.CropsData->NumField = user.CountFinishedFields();
    // The profile may have changed the buildings, so the capacities are read again. LineUp has to
    // follow the naming above, because it copies each WeaponID into a seat.
    UpdateCapacities(user);
    if (!user.DoiHinh) LineUp(user);
}

/// What passes or can be found again, where it is missing.
static void BeginPassing(Account& account) {
    // Each part is made only where it is null, so these steps can run on an account in use without
    // replacing what it has.
    UserInfo& user = *account.user;
    const DateTime now = ServerNow();
    if (!user.ListBlueprint) user.ListBlueprint = List<Shared<BlueprintData>>::Empty();
    if (!user.ListMail) user.ListMail = List<Shared<MailData>>::Empty();
    if (!user.ListDailyMission) user.ListDailyMission = List<Shared<DailyMissionInfo>>::Empty();
    if (!user.ShopData) {
        user.ShopData = New<ShopInfo>();
        user.ShopData->GID = account.gid;
    }
    if (!user.pvpSeasonData) user.pvpSeasonData = New<PVPSeasonData>(account.gid, "");
    if (!user.RadioData) {
        user.RadioData = New<RadioInfo>();
        user.RadioData->ArrivedSurTime = now;
    }
    if (!user.DailyActivities) {
        user.DailyActivities = New<DailyActivity>(account.gid);
        user.DailyActivities->MissionScanCount = GameConfig::GetMaxDailyMissionScans();
        user.DailyActivities->Farm2Count = GameConfig::GetMaxDailyFarm2Runs();
        user.DailyActivities->LastTimeScout = user.DailyActivities->LastTimeFarm2Scout = now;
    }
    if (!user.CropsData) user.CropsData = New<CropsInfo>(account.gid);
}

void Complete(Account& account) {
    BeginPassing(account);
    if (!account.user->DoiHinh) LineUp(*account.user);
    // PassTime compares ledger.day with today right after this call. An empty day is earlier than
    // today, so BeginDay runs and makes the MiniBattleData.
    if (!account.user->MiniBattleData) account.ledger.day = {};  // it comes with the day
}

void BeginPlayer(Account& account, bool isGuided, const std::string& profile) {
    const OtherConfig& config = *Single<GameConfig>().OtherCfg;
    UserInfo& user = *account.user;
    const DateTime now = ServerNow();
    user.Gamer = New<GamerData>();
    user.Gamer->GID = account.gid;
    user.Gamer->Level = 1;
    user.Gamer->CurTut = isGuided ? TutorialSteps::First : TutorialSteps::Skipped;
    user.ListVehicle = List<Shared<VehicleData>>::Empty();
    user.ListWeapon = List<Shared<WeaponData>>::Empty();
    BeginPassing(account);

    Build(account);
    // Must stand between Build, whose buildings give the capacities, and Pay, which mails whatever
    // food finds no room.
    UpdateCapacities(user);
    OpenChapter(account, 0);
    OpenNextMap(user, *user.GetLatestMap());  // the night of their arrival is behind them
    Pay(account, config.ListPTNewUser);
    for (const Shared<VehicleData>& own : user.ListVehicle) own->IsNew = false;  // he came with them
    for (const Shared<WeaponData>& own : user.ListWeapon) own->IsNew = false;

    if (!isGuided) {  // the others learn how to sow
        user.PlantCrops("Carrot");
        user.CropsData->ThoiGianThuHoach = now.ToText();  // ripe for whoever comes
    }

    // Comes before the profile, so that the profile has the last word: a ListDailyMission of its
    // own would otherwise give way to the new day's missions.
    PassTime(account);
    try {
        if (!profile.empty()) Change(account, profile);
    } catch (const Json::Error& error) {
        throw std::runtime_error(Format("the profile for new players: {0}", error.what()));
    }
    // Runs without a profile too, since a formation that is still missing is made here.
    NameAll(account);
}

}  // namespace rovane
