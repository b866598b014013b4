/*
 * Runs a table of actions that must be refused and proves that a refusal has no side effects. A
 * row holds the expected message key, a function that spoils the player and the action to try. The
 * single test signs in anew for each row, spoils the player, takes a JSON snapshot, acts, and then
 * compares message, snapshot and witness. Because the spoiling happens before the snapshot, its
 * own changes do not count against the action.
 */
#include "profile/SignedInPlayer.h"

using namespace rovane;

namespace {

using Items = List<Shared<PhanThuong>>;

// Wraps one reward in a list, the form PayCost takes. The last argument singles out one owned
// weapon or vehicle, such as w1; stackable things leave it empty.
Items Item(LoaiPhanThuong kind, std::int64_t count, const char* name = "", const char* id = "") {
    const Shared<PhanThuong> item = PhanThuong::Make(kind, count, name);
    item->ID = id;
    return {item};
}

// Appends without merging equal entries, so a cost can name the same thing twice. Callers here
// pass a temporary as the first list, since that is the one extended.
Items Both(Items a, const Items& b) {
    a.AddAll(b);
    return a;
}

/// What stands in the way, and what it answers.
struct Refusal {
    struct Key {
        // Not explicit, so that a row can begin with a plain string. The default argument is
        // evaluated where the conversion happens, which gives the row's own position in the table.
        Key(const char* text, int line = __builtin_LINE()) : text(text), line(line) {}
        const char* text;
        int line;  // of the row
    } key;
    // Plain function pointers suffice because the lambdas in the table capture nothing. A row's
    // whole setup has to go through the player passed in.
    void (*spoil)(UserInfo&);
    // Some actions return the message directly, others a result with a refusal field. The rows
    // reduce both to a string.
    std::string (*act)(UserInfo&);
};

// For rows where the fixture's own state or the arguments already cause the refusal.
void Nothing(UserInfo&) {}
// Occupies the headquarters. Upgrading that same building then answers BuildingIsUpgrading, while
// work on another one gets the message about one building at a time.
void BuildSomething(UserInfo& user) {
    user.ListBuilding[0]->EndBuildingTime = Noon() - TimeSpan::FromDays(1);  // over, but not completed
}
// Level 0 keeps the buildings in the list but makes them count as not built. Both drop together so
// that weapon and vehicle rows can share this.
void DropWorkshops(UserInfo& user) {
    user.FindBuilding("B_WeaponWorkshop")->Level = 0;
    user.FindBuilding("B_Vehicle")->Level = 0;
}
// Adds one unfinished weapon and one unfinished vehicle. They block further crafting of their kind
// and also upgrades of it.
void CraftSomething(UserInfo& user) {
    user.ListWeapon.Add(user.CreateCraftingWeapon("SWORD", 1, 1, 60));
    user.ListVehicle.Add(user.CreateCraftingVehicle("Van", 1, 60));
}
// Marks the second weapon and vehicle, because the rows then try to upgrade the first ones and
// must be stopped by somebody else's upgrade.
void UpgradeSomething(UserInfo& user) {
    user.ListWeapon[1]->NextLevel = 5;
    user.ListWeapon[1]->FinishTime = Noon();
    user.ListVehicle[1]->NextLevel = 2;
    user.ListVehicle[1]->FinishTime = Noon();
}
// Marks the first weapon and vehicle themselves, so upgrading w1 again is an invalid request and
// not a clash with another weapon. The finish time is left unset.
void UpgradeThese(UserInfo& user) {
    user.ListWeapon[0]->NextLevel = 2;
    user.ListVehicle[0]->NextLevel = 2;
}
// A full day left makes finishing early cost more than the 5 gems that remain.
void BeFar(UserInfo& user) {
    UpgradeThese(user);
    user.ListWeapon[0]->FinishTime = user.ListVehicle[0]->FinishTime = Noon() + TimeSpan::FromDays(1);
    user.Gamer->Gem = 5;
}
// The field is still listed, but a set end time means it is under construction, and such a field
// cannot be used.
void HaveNoFields(UserInfo& user) {
    user.FindBuilding("B_FarmField")->EndBuildingTime = Noon();
}
// The clock stands still afterwards, so the crop is not ripe when the row tries to harvest it.
void Plant(UserInfo& user) {
    user.PlantCrops("Carrot");
}

// Rows with several obstacles pin the order of the checks. With 101 gems, 301 food and 19
// survivors asked for, the survivors are named; without them the gems are; with 100 gems, which
// the player can pay, the food is. Swapping checks in the code changes the message and fails the
// row.
const Refusal refusals[] = {
    // Costs: survivors before gems before food before things
    {"Mes_InvalidRequest", [](UserInfo& u) { u.Gamer = nullptr; },
     [](UserInfo& u) { return u.PayCost(UserInfo::Amounts()); }},
    {"Mes_InvalidRequest", Nothing, [](UserInfo& u) { return u.PayCost(Items()); }},
    {"Mes_NotEnoughSurvivor", Nothing,
     [](UserInfo& u) { return u.PayCost({.gems = 101, .food = 301, .survivors = 19}); }},
    {"NotEnoughGem", Nothing, [](UserInfo& u) { return u.PayCost({.gems = 101, .food = 301}); }},
    {"NotEnoughFood", Nothing, [](UserInfo& u) { return u.PayCost({.gems = 100, .food = 301}); }},
    {"Mes_NotEnoughItem", Nothing,  // 4 and 3, of which 6 are owned
     [](UserInfo& u) {
         // Each entry alone could be paid, so the amounts must be added up by name before
         // comparing. The food comes first on purpose: paying entry by entry would take 10 food
         // before failing, and the snapshot would show it.
         const Items four = Item(LoaiPhanThuong::VatPhamTieuThu, 4, "VP_Blunt_Part");
         return u.PayCost(Both(Both(Item(LoaiPhanThuong::Food, 10), four),
                               Item(LoaiPhanThuong::VatPhamTieuThu, 3, "VP_Blunt_Part")));
     }},
    {"Mes_NotEnoughItem", Nothing,
     [](UserInfo& u) { return u.PayCost(Item(LoaiPhanThuong::BluePrints, 2, "SWORD")); }},
    {"Mes_InvalidRequest", [](UserInfo& u) { u.ListBlueprint = nullptr; },
     [](UserInfo& u) { return u.PayCost(Item(LoaiPhanThuong::BluePrints, 1, "SWORD")); }},
    {"Mes_NotEnoughItem", Nothing,
     [](UserInfo& u) { return u.PayCost(Item(LoaiPhanThuong::Weapon, 1, "SWORD", "w3")); }},
    {"Mes_NotEnoughItem", Nothing,  // one sword does not pay twice
     [](UserInfo& u) {
         // Looking up each entry separately would find w1 both times. The check has to remember
         // which weapons the cost has already used.
         const Items sword = Item(LoaiPhanThuong::Weapon, 1, "SWORD", "w1");
         return u.PayCost(Both(Both(Item(LoaiPhanThuong::Food, 10), sword), sword));
     }},
    {"Mes_InvalidRequest", [](UserInfo& u) { u.ListVehicle = nullptr; },
     [](UserInfo& u) { return u.PayCost(Item(LoaiPhanThuong::Vehicle, 1, "Van", "v1")); }},
    {"Mes_InvalidRequest", Nothing, [](UserInfo& u) { return u.ApplyRewardList(Items::Empty()); }},

    // Survivors
    {"Mes_FullSurvivor", [](UserInfo& u) { u.Gamer->Survivor = 20; },
     [](UserInfo& u) { return u.CollectWaitingSurvivors(); }},
    {"Mes_InvalidRequest", [](UserInfo& u) { u.FindBuilding("B_RadioTower")->Level = 0; },
     [](UserInfo& u) { return u.CollectWaitingSurvivors(); }},

    // New buildings
    {"ChuaGetBuilding", [](UserInfo& u) { u.ListBuilding.Clear(); },
     [](UserInfo& u) { return u.CheckConstructBuilding("B_Tent"); }},
    {"Mes_ChiCoTheNangCapHoacXayDung1CongTrinh1Luc", BuildSomething,
     [](UserInfo& u) { return u.CheckConstructBuilding("B_Tent"); }},
    {"BuildingNotExist", Nothing, [](UserInfo& u) { return u.CheckConstructBuilding("B_Palace"); }},
    {"BuildingNotExist", Nothing, [](UserInfo& u) { return u.CheckConstructBuilding("B_Ruin"); }},
    {"UpgradeHeadquaterToUnlock", [](UserInfo& u) { u.ListBuilding[0]->Level = 1; },
     [](UserInfo& u) { return u.CheckConstructBuilding("B_Tent"); }},
    {"NeedBuildFarmFirst", [](UserInfo& u) { u.ListBuilding.RemoveAt(1); },
     [](UserInfo& u) { return u.CheckConstructBuilding("B_FarmField"); }},
    {"MaxFarmFieldCanBuild", [](UserInfo& u) { u.ListBuilding.Add(u.FindBuilding("B_FarmField")); },
     [](UserInfo& u) { return u.CheckConstructBuilding("B_FarmField"); }},
    {"BuildingExist", Nothing, [](UserInfo& u) { return u.CheckConstructBuilding("B_Farm"); }},

    // Their upgrades
    {"BuildingNotExist", Nothing, [](UserInfo& u) { return u.UpgradeBuilding("nowhere", false); }},
    {"BuildingIsUpgrading", BuildSomething, [](UserInfo& u) { return u.UpgradeBuilding("hq", false); }},
    {"Mes_ChiCoTheNangCapHoacXayDung1CongTrinh1Luc", BuildSomething,
     [](UserInfo& u) { return u.UpgradeBuilding("farm", false); }},
    {"BuildingMaxLevel", Nothing, [](UserInfo& u) { return u.UpgradeBuilding("radio", false); }},
    {"UpgradeHeadquaterToUnlock", [](UserInfo& u) { u.ListBuilding[0]->Level = 1; },
     [](UserInfo& u) { return u.UpgradeBuilding("farm", false); }},
    {"UserUpLevelToUnlock", Nothing, [](UserInfo& u) { return u.UpgradeBuilding("hq", false); }},
    {"NotEnoughFood", Nothing, [](UserInfo& u) { return u.UpgradeBuilding("farm", false); }},
    {"Mes_NotEnoughResource", Nothing, [](UserInfo& u) { return u.UpgradeBuilding("farm", true); }},
    {"BuildingNotExist", Nothing, [](UserInfo& u) { return u.FinishBuilding(nullptr).refusal; }},
    {"NotEnoughGem", [](UserInfo& u) { u.ListBuilding[1]->EndBuildingTime = Noon() + TimeSpan::FromDays(1); },
     [](UserInfo& u) { return u.FinishBuilding(u.ListBuilding[1]).refusal; }},
    {"BuildingCanNotUpgrade", [](UserInfo& u) { u.FindBuilding("B_RadioTower")->EndBuildingTime = Noon(); },
     [](UserInfo& u) { return u.FinishBuilding(u.FindBuilding("B_RadioTower")).refusal; }},

    // Weapons
    {"Mes_ChiCraftDc1Weapon", CraftSomething,
     [](UserInfo& u) { return u.CheckCraftWeapon("SWORD", 1, 1, false).refusal; }},
    {"Mes_InvalidRequest", Nothing,
     [](UserInfo& u) { return u.CheckCraftWeapon("SPOON", 1, 1, false).refusal; }},
    {"Mes_LevelWeaponWorkShopInvalid", DropWorkshops,
     [](UserInfo& u) { return u.CheckCraftWeapon("SWORD", 2, 2, false).refusal; }},
    {"Mes_InvalidRequest", Nothing, [](UserInfo& u) { return u.UpgradeWeapon("", false).refusal; }},
    {"Mess_KhongTheUpgradeNhieuVuKhiCungLuc", UpgradeSomething,
     [](UserInfo& u) { return u.UpgradeWeapon("w1", false).refusal; }},
    {"Mess_KhongTheCraftUpgradeCungLuc", CraftSomething,
     [](UserInfo& u) { return u.UpgradeWeapon("w1", false).refusal; }},
    {"Mes_InvalidRequest", UpgradeThese, [](UserInfo& u) { return u.UpgradeWeapon("w1", false).refusal; }},
    {"Mes_WeaponMaxLevel", Nothing, [](UserInfo& u) { return u.UpgradeWeapon("w2", true).refusal; }},
    {"Mes_WeaponMaxLevel",  // the tables go on, the blueprint does not
     [](UserInfo& u) {
         // The row before gets the same answer from w2 as it stands. This one moves w1 to base
         // level 0 and level 3 to reach the other limit.
         u.ListWeapon[0]->BaseLevel = 0;
         u.ListWeapon[0]->Level = 3;
     },
     [](UserInfo& u) { return u.UpgradeWeapon("w1", true).refusal; }},
    {"NotEnoughWeaponBuilding", DropWorkshops,
     [](UserInfo& u) { return u.UpgradeWeapon("w1", false).refusal; }},
    {"Mes_NotEnoughItem", [](UserInfo& u) { u.ListVPTT[0]->Quantity = 1; },
     [](UserInfo& u) { return u.UpgradeWeapon("w1", false).refusal; }},
    {"NotEnoughGem", [](UserInfo& u) { u.Gamer->Gem = 5; },
     [](UserInfo& u) { return u.UpgradeWeapon("w1", true).refusal; }},
    {"Mes_InvalidRequest", Nothing, [](UserInfo& u) { return u.FinishCraftWeapon(nullptr).refusal; }},
    {"NotEnoughGem", BeFar, [](UserInfo& u) { return u.FinishCraftWeapon(u.ListWeapon[0]).refusal; }},
    {"Mes_InvalidRequest", Nothing, [](UserInfo& u) { return u.FinishUpgradeWeapon("w9").refusal; }},
    {"NotEnoughGem", BeFar, [](UserInfo& u) { return u.FinishUpgradeWeapon("w1").refusal; }},
    {"NotEnoughWeaponBuilding",
     [](UserInfo& u) {
         // The upgrade must be under way for the workshop to be what stops it. No finish time is
         // set, so waiting time is not the obstacle.
         UpgradeThese(u);
         DropWorkshops(u);
     },
     [](UserInfo& u) { return u.FinishUpgradeWeapon("w1").refusal; }},

    // Vehicles
    {"Mess_KhongTheCraftNhieuXeCungLuc", CraftSomething,
     [](UserInfo& u) { return u.CheckCraftVehicle("Van", 1, 1, false).refusal; }},
    {"Mes_InvalidRequest", Nothing,
     [](UserInfo& u) { return u.CheckCraftVehicle("Boat", 1, 1, false).refusal; }},
    {"NotEnoughVehicleBuilding", DropWorkshops,
     [](UserInfo& u) { return u.CheckCraftVehicle("Van", 2, 2, false).refusal; }},
    {"Mes_InvalidRequest", Nothing,
     [](UserInfo& u) { return u.CheckCraftVehicle("Van", 1, 1, true).refusal; }},
    {"Mess_KhongTheUpgradeNhieuXeCungLuc", UpgradeSomething,
     [](UserInfo& u) { return u.UpgradeVehicle("v1", false).refusal; }},
    {"Mess_KhongTheCraftUpgradeCungLuc", CraftSomething,
     [](UserInfo& u) { return u.UpgradeVehicle("v1", false).refusal; }},
    {"Mess_VehicleUpgradeMaxLevel", [](UserInfo& u) { u.ListVehicle[0]->Level = 3; },
     [](UserInfo& u) { return u.UpgradeVehicle("v1", false).refusal; }},
    {"NotEnoughVehicleBuilding", DropWorkshops,
     [](UserInfo& u) { return u.UpgradeVehicle("v1", false).refusal; }},
    {"NotEnoughFood", [](UserInfo& u) { u.Gamer->Food = 79; },
     [](UserInfo& u) { return u.UpgradeVehicle("v1", false).refusal; }},
    {"Mes_NotEnoughResource", Nothing, [](UserInfo& u) { return u.UpgradeVehicle("v1", true).refusal; }},
    {"NotEnoughGem", BeFar, [](UserInfo& u) { return u.FinishUpgradeVehicle("v1").refusal; }},
    {"Mes_InvalidRequest", Nothing, [](UserInfo& u) { return u.FinishCraftVehicle("v9").refusal; }},
    {"Mes_InvalidRequest", Nothing, [](UserInfo& u) { return u.RepairVehicle("v2").refusal; }},
    {"NotEnoughFood", [](UserInfo& u) { u.Gamer->Food = 29; },
     [](UserInfo& u) { return u.RepairVehicle("v1").refusal; }},

    // The farm
    {"NeedBuildFarmField", HaveNoFields, [](UserInfo& u) { return u.PlantCrops("Carrot"); }},
    {"Mes_InvalidRequest", Nothing, [](UserInfo& u) { return u.PlantCrops("Cactus"); }},
    {"Mes_KhongLayDuocDuLieuChapHienTai", [](UserInfo& u) { u.listChapter = nullptr; },
     [](UserInfo& u) { return u.PlantCrops("Carrot"); }},
    {"KhongTheThuHoach", Nothing, [](UserInfo& u) { return u.FinishPlantCrops(); }},
    {"Mes_ChuaDenThoiGianThuHoach", Plant, [](UserInfo& u) { return u.FinishPlantCrops(); }},
    {"NeedBuildFarmField",
     [](UserInfo& u) {
         // Planting has to come first: without a usable field PlantCrops itself is refused, and
         // the harvest would then answer KhongTheThuHoach. The row also shows that the field is
         // checked before ripeness, as the crop is not ripe either.
         Plant(u);
         HaveNoFields(u);
     },
     [](UserInfo& u) { return u.FinishPlantCrops(); }},
    {"Mes_InvalidRequest", Nothing, [](UserInfo& u) { return u.ScavengeLocation("Mall"); }},
    {"YeuCauKhongHopLe", Nothing, [](UserInfo& u) { return u.CheckScavengeReward(Items::Empty()); }},

    // Columns
    {"Mes_InvalidRequest", Nothing,
     [](UserInfo& u) { return u.SaveFormation(New<DoiHinhInfo>(LoaiDoiHinh::PvP_Def, "[]")); }},
    {"Mes_InvalidRequest", Nothing,
     [](UserInfo& u) { return u.SaveFormation(New<DoiHinhInfo>(LoaiDoiHinh::Default, "")); }},
};

}  // namespace

struct Refusals : SignedInPlayer {};

TEST_F(Refusals, say_why_and_change_nothing) {
    for (const Refusal& each : refusals) {
        // Built by hand because SCOPED_TRACE would record this line for every failure. This way a
        // failure points to the row in the table.
        const testing::ScopedTrace row(__FILE__, each.key.line, each.key.text);
        // Rows damage the player badly, even setting Gamer to null, so nothing may carry over to
        // the next one.
        UserInfo& user = SignIn();
        each.spoil(user);
        // Spoiling can leave lines of its own, as planting goes through the real PlantCrops.
        // Clearing after it leaves just what the action causes.
        witness.seen.clear();
        const std::string before = Json::Write(user);
        EXPECT_EQ(each.act(user), each.key.text);
        // Catches partial work, such as a cost taken before a later check refuses.
        EXPECT_EQ(Json::Write(user), before);
        // A refused action must not refresh the screen or report anything either.
        EXPECT_EQ(witness.seen, "");
    }
}
