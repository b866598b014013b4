/*
 * Plays 1500 random actions against one player and checks after each that his stocks are within
 * bounds and that a refused action left no trace. Act picks the action and returns the refusal,
 * which is empty on success; the test compares the player's JSON from before and after. Nothing is
 * reset between actions, so unfinished work and spent stocks carry over into later ones.
 */
#include "core/Clock.h"
#include "core/Random.h"
#include "profile/SignedInPlayer.h"

using namespace rovane;

namespace {

// The upper bound of Random::Int is exclusive, so the index stays within the list. The list must
// not be empty; the player starts with buildings, weapons and vehicles, and Act only adds to them.
template <class R>
Shared<R> Any(const List<Shared<R>>& list) {
    return list[Random::Int(0, list.Count())];
}

// Mixes names of weapons, vehicles, crops and buildings with an empty one, so that rules are also
// asked for things of the wrong kind.
std::string AnyCode() {
    static constexpr const char* codes[] = {"SWORD", "Van", "Carrot", "Moss", "B_FarmField", "B_Tent", ""};
    return codes[Random::Int(0, int(std::size(codes)))];
}

// Stops at the check's own refusal, so the requirement is read and paid only when the check has
// passed.
std::string Pay(UserInfo& user, const UserInfo::WorkCheck& check) {
    return check.refusal.empty() ? user.PayCost(check.requirement->ListComponent) : check.refusal;
}

/// Everything that screens do, with anything that the player has and at any moment.
std::string Act(UserInfo& user) {
    // True for one action in four.
    const bool isInstant = Random::Int(0, 4) == 0;
    const std::string code = AnyCode();
    switch (Random::Int(0, 15)) {
        case 0: return user.UpgradeBuilding(Any(user.ListBuilding)->ID, isInstant);
        case 1: {
            const auto work = user.FinishBuilding(Any(user.ListBuilding));
            if (work.refusal.empty()) {
                // FinishBuilding has already raised the level and leaves gems and experience to
                // its caller, so this payment must not be refused. EXPECT is used since
                // GoogleTest's ASSERT macros cannot return from a function that yields a string.
                EXPECT_EQ(user.PayCost({.gems = work.gems}), "");
                user.ApplyRewards({.exp = work.exp});
            }
            return work.refusal;
        }
        case 2: return user.UpgradeWeapon(Any(user.ListWeapon)->WeaponID, isInstant).refusal;
        case 3: return user.FinishUpgradeWeapon(Any(user.ListWeapon)->WeaponID).refusal;
        case 4: return user.FinishCraftWeapon(Any(user.ListWeapon)).refusal;
        case 5: return user.UpgradeVehicle(Any(user.ListVehicle)->ID, isInstant).refusal;
        case 6: return user.FinishUpgradeVehicle(Any(user.ListVehicle)->ID).refusal;
        case 7: return user.FinishCraftVehicle(Any(user.ListVehicle)->ID).refusal;
        case 8: return user.RepairVehicle(Any(user.ListVehicle)->ID).refusal;
        case 9: return user.CollectWaitingSurvivors();
        case 10: return user.PlantCrops(code);
        case 11: return user.FinishPlantCrops();
        case 12: {
            const std::string refusal = Pay(user, user.CheckCraftWeapon(code, 1, 1, isInstant));
            // The item is added only after the payment, so a refusal leaves the list as it was. It
            // gets 100 seconds to run whatever the table says.
            if (refusal.empty()) user.ListWeapon.Add(user.CreateCraftingWeapon(code, 1, 1, 100));
            return refusal;
        }
        case 13: {
            const std::string refusal = Pay(user, user.CheckCraftVehicle(code, 1, 1, isInstant));
            if (refusal.empty()) user.ListVehicle.Add(user.CreateCraftingVehicle(code, 1, 100));
            return refusal;
        }
        default:
            // Brings in 0 to 8 gems, a part and a blueprint, which lets later crafts and upgrades
            // be paid for.
            return user.ApplyRewardList({PhanThuong::Make(LoaiPhanThuong::Gem, Random::Int(0, 9)),
                                         PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 1, "VP_Blunt_Part"),
                                         PhanThuong::Make(LoaiPhanThuong::BluePrints, 1, "SWORD")});
    }
}

}  // namespace

struct Storm : SignedInPlayer {};

TEST_F(Storm, whatever_a_player_does_nothing_is_owed_and_refusals_change_nothing) {
    int done = 0;
    for (int i = 0; i < 1500; ++i) {
        MoveClock(TimeSpan::FromSeconds(Random::Int(0, 200)));
        // Taken after the clock has moved, so the comparison covers the action alone.
        const std::string before = Json::Write(User());
        const std::string refusal = Act(User());
        if (refusal.empty())
            ++done;
        else
            ASSERT_EQ(Json::Write(User()), before) << refusal;
        ASSERT_GE(Gamer().Gem, 0);
        ASSERT_GE(Gamer().Food, 0);
        ASSERT_GE(Gamer().Survivor, 0);
        ASSERT_LE(Gamer().Survivor, Gamer().MaxSurvivor);
        ASSERT_GE(User().RadioData->ExtraSurvivor, 0);
        for (const auto& item : User().ListVPTT) ASSERT_GE(item->Quantity, 0);
        for (const auto& blueprint : User().ListBlueprint) ASSERT_GE(blueprint->Quantity, 0);
    }
    // Guards against a run that passes because nearly everything was refused.
    EXPECT_GT(done, 300);
}
