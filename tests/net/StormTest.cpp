/*
 * Thousands of random actions run against the real service while replies are lost, doubled or
 * spoiled, and in the end both sides must hold the same player. `Tapper` picks an action, changes
 * the local player where the game does so, and sends the request; its `Answer` then runs frames
 * and presses the button of the error popup until nothing waits. The first two tests compare both
 * sides after every 25 taps. The last one does without `Tapper` and lets purchases overlap over
 * real HTTP. The random generators start from fixed seeds.
 */
#include <chrono>
#include <random>
#include <thread>

#include "core/Texts.h"
#include "data/PhanThuong.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/BuildingInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "data/player/ShopInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "net/OnlineGame.h"
#include "profile/messages/BattleMessages.h"
#include "service/TestGame.h"

namespace rovane {

using testing::IsEmpty;

/// Somebody who taps everything at any moment. What the game itself refuses goes no further; what it leaves
/// to the service is asked for, however senseless.
class Tapper {
public:
    // Only references are kept, so the game must be declared before its tapper and outlive it.
    explicit Tapper(OnlineGame& game) : game(game), client(game.client), user(game.user) {}

    void Tap() {
        // True for one tap in four. Depending on the action it also stands for a greedy, forged or
        // won one.
        const bool isInstant = Pick(4) == 0;
        // Gives 0 to 33, so `default` is number 33 alone. A new case needs a larger count here, or
        // it is never reached.
        switch (Pick(34)) {
            case 0:
                return client.AddBuilding(AnyOf({"B_FarmField", "B_Tent", "B_Nothing"}), "(3.0, 0.0, 3.0)");
            case 1: return client.UpdateBuildingPosition(Building()->ID, AnyOf({"(6.0, 0.0, 3.0)", "(x)"}));
            case 2: {
                // Kept in a variable because `Building()` draws anew with each call, and the
                // player and the service must be given the same building. The list must not be
                // empty.
                const std::string id = Building()->ID;
                // The local call changes the player and returns the reason for a refusal; empty
                // means that it was accepted and the request may follow.
                if (user.UpgradeBuilding(id, isInstant).empty()) client.UpgradeBuilding(id, isInstant);
                return;
            }
            case 3: return FinishBuilding();
            case 4: {
                const std::string crop = AnyOf({"Carrot", "Tomato", "Banana"});
                if (user.PlantCrops(crop).empty()) client.PlantCrops(crop);
                return;
            }
            case 5:
                if (user.FinishPlantCrops().empty()) client.FinishPlantCrops();
                return;
            case 6:
                if (user.CollectWaitingSurvivors().empty()) client.ArrivedSurFromGate();
                return;
            // The count is -1, 0 or 1, so the service is also asked for purchases that make no
            // sense.
            case 7: return client.BuyVPTT(AnyOf({"VP_Loa1", "VP_Loa2", "VP_Gun_Part"}), Pick(3) - 1);
            case 8: return client.UseVPTT(AnyOf({"VP_Loa1", "VP_CaRot"}), 1);
            case 9: return client.WatchAdsSurvivor(Pick(1000));
            case 10: {
                HTTPScanMissionRequest scan;
                scan.chapterName = AnyOf({"Chapter1", "Chapter2", "Chapter9"});
                return client.ScanMission(scan, isInstant);
            }
            case 11: return client.ScanScavenge(1, "Chapter2", isInstant);
            case 12: return client.ResetForay(isInstant);
            case 13: return client.WatchAdsForay(isInstant);
            case 14:
                // `Any` gives null for an empty list, and the tap then comes to nothing.
                if (const auto site = Any(user.listChapter->listMapScavenge))
                    client.Scavenge(*site, isInstant);
                return;
            case 15:
                if (const auto site = Any(user.listChapter->listMapScavenge))
                    client.NhanThuongScavenge(*site, Any(site->ListPhanThuong));
                return;
            case 16: {
                const std::string id = Any(user.ListWeapon)->WeaponID;
                if (user.UpgradeWeapon(id, isInstant).refusal.empty()) client.UpgradeWeapon(id, isInstant);
                return;
            }
            case 17: {
                const std::string id = Any(user.ListWeapon)->WeaponID;
                if (user.FinishUpgradeWeapon(id).refusal.empty()) client.FinishUpgradeWeapon(id);
                return;
            }
            case 18: return client.CraftWeapon("HANDGUN_BASIC1", 2, 2, isInstant);
            case 19: return client.FinishCraftWeapon(Any(user.ListWeapon)->WeaponID, isInstant);
            case 20: return client.RecycleWeapon({Any(user.ListWeapon)->WeaponID}, nullptr);
            case 21: return client.CraftVehicle("ATV_B1", 1, 1, isInstant);
            case 22: return client.FinishCraftVehicle(Any(user.ListVehicle)->ID, isInstant);
            case 23: {
                const std::string id = Any(user.ListVehicle)->ID;
                if (user.UpgradeVehicle(id, isInstant).refusal.empty()) client.UpgradeVehicle(id, isInstant);
                return;
            }
            case 24: {
                const std::string id = Any(user.ListVehicle)->ID;
                if (user.FinishUpgradeVehicle(id).refusal.empty()) client.FinishUpgradeVehicle(id, isInstant);
                return;
            }
            case 25: {
                using Tab = ShopConfig::EShopItemType;
                if (isInstant) return client.BuyShop("StoreOffer_FullFood", Tab::Food);
                return client.BuyShop(AnyOf({"OF_Toolbox", "OF_Safe", "OF_Nothing"}), Tab::Store);
            }
            case 26: return client.WatchAdsRuongDaily();
            case 27: return OpenBoxes(isInstant);
            case 28: return Sell();
            case 29: return client.UseMail({"1"}, isInstant, false);
            case 30:
                if (const auto mission = Any(user.ListDailyMission))
                    client.CompleteDailyMission(mission->ID, nullptr);
                return;
            case 31: return StartBattle();
            case 32: return EndBattle(isInstant);
            default: return FightInArena(isInstant);
        }
    }

    /// Until all has been answered, however often the player must press the button for it.
    void Answer() {
        // At least two frames run even if nothing is waiting, so a popup that comes up at once is
        // still seen.
        do {
            game.Frame();
            game.Frame();
            // Other messages use the same popup, so the text decides. Only the network error calls
            // for a repeat.
            if (Said<OKPopup>() == L("NETWORK_ERROR")) SendAgain();
        } while (client.IsWaiting());
    }
    // The tests ask for a minimum at the end; otherwise they could pass without the troubles ever
    // having struck.
    int resent = 0;

    // The remainder is taken unsigned, as a large random number turned into `int` first could be
    // negative. `count` must be above 0.
    int Pick(int count) { return int(chance() % unsigned(count)); }

private:
    /// The service has done it already: nothing may be paid twice.
    void SendAgain() {
        // Asking also ends the ordered faults, so the repeat gets through. The question goes past
        // the client in a request of its own and leaves the one that waits alone.
        const std::string before = AskBelongings();
        OKPopup::instance->OnBackBtnClick();
        game.Frame();
        game.Frame();
        EXPECT_EQ(AskBelongings(), before);
        ++resent;
    }
    // The player as text, so that one comparison covers all that is written of him.
    std::string AskBelongings() {
        const Shared<UserInfo> theirs = game.AskService();
        theirs->ShopData = nullptr;  // its offers lose their "new" when he has seen them
        return Json::Write(*theirs);
    }

    std::string AnyOf(std::initializer_list<const char*> texts) {
        return texts.begin()[Pick(int(texts.size()))];
    }
    template <class R>
    Shared<R> Any(const List<Shared<R>>& list) {
        return list.IsEmpty() ? nullptr : list[Pick(list.Count())];
    }
    Shared<BuildingInfo> Building() { return Any(user.ListBuilding); }

    void FinishBuilding() {
        const Shared<BuildingInfo> building = Building();
        // A default time means that no work is under way. The request then goes out without any
        // change to the local player.
        if (building->EndBuildingTime != DateTime()) {
            const auto work = user.FinishBuilding(building);
            // The work tells its price in gems, which must be paid before the experience is
            // credited. A refusal at either point sends nothing.
            if (!work.refusal.empty() || !user.PayCost({.gems = work.gems}).empty()) return;
            user.ApplyRewards({.exp = work.exp});
        }
        client.FinishBuilding(building->ID);
    }
    void OpenBoxes(bool isGreedy) {
        // One reward is drawn from each entry of each chest. Nothing is credited here, so the
        // local player does not run ahead of the service.
        List<Shared<PhanThuong>> rewards = List<Shared<PhanThuong>>::Empty();
        for (const Shared<PhanThuongHopData>& box : user.Gamer->CurrentChestList)
            for (const Shared<HopData>& entry : box->ListPhanThuong) rewards.Add(Any(entry->ListPt));
        // These gems were not drawn from a chest. Both sides must still agree afterwards.
        if (isGreedy) rewards.Add(PhanThuong::Make(LoaiPhanThuong::Gem, 1000));
        client.VerifyMoHop(rewards);
    }
    void Sell() {
        const Shared<VPTTData> item = Any(user.ListVPTT);
        // 0 to 3 pieces, whether or not he has that many; `PayCost` below decides.
        const auto goods = PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, Pick(4), item->Name);
        if (!user.PayCost({goods}).empty()) return;
        const int chapter = user.GetCurrentChapter()->Idx;
        // The price depends on the chapter. It is credited only after the goods have been taken,
        // and only then is the service told.
        user.ApplyRewards({.food = GameConfig::GetSellPrice(goods->Name, goods->Count, chapter)});
        client.SellInventoryItem({goods});
    }
    void StartBattle() {
        const auto start = New<HTTPRequestGoToMission>();
        // Drawn from all maps in the list, whether or not it is their turn.
        start->MapData = Any(user.listChapter->listMaps);
        start->DoiHinhData = user.GetDefaultFormation();
        start->ListVehicleEnter = user.GetFormationVehicleIds();
        client.GoToMission(start);
    }
    void EndBattle(bool isForged) {
        const auto report = New<HTTPRequestEndBattle>();
        report->MapID = user.Gamer->CurrentMission;
        // This tap can come without a battle under way. There is no map then, and the mode keeps
        // its default.
        if (const Shared<MapData> map = user.GetCurrentMissionMap()) report->Mode = map->GetPlayMode();
        report->IsWin = Pick(2);
        report->NumSurvivorDie = Pick(3);
        // The signature is made from the fields above, so they must be filled in first.
        report->BattleCode =
            GameConfig::MakeBattleSignature(user.Gamer->BattleCode, user.GID, report->MapID, report->IsWin, 0,
                                            report->NumSurvivorDie, report->Mode);
        // Put in after signing, so the signature knows nothing of the 1000.
        report->NumZombieKill = isForged ? 1000 : 0;
        client.EndBattle(report, false);
    }
    void FightInArena(bool isWon) {
        client.FindMatchPvP();
        // The opponent comes with the reply, which has to be waited for before `match` is read.
        Answer();
        // Null until an opponent has been found for the first time. It is not cleared between
        // taps, so an earlier match can serve again.
        if (!OnlineGame::match) return;
        const auto column = BattleVehicleData::CreateList(user, LoaiDoiHinh::Default);
        client.EndPvPBattle(column, 1, OnlineGame::match->MapName, isWon);
    }

    OnlineGame& game;
    ServerApiClient& client;
    UserInfo& user;
    std::mt19937 chance{1};
};

TEST(ClientStorm, game_and_service_agree_and_a_lost_reply_costs_nothing) {
    OnlineGame game(LateProfile());
    Tapper tapper(game);
    for (int i = 1; i <= 2000; ++i) {
        // About one tap in eight meets a fault, so roughly 250 of the 2000, half of them lost and
        // half doubled.
        if (tapper.Pick(8) == 0) game.Order(tapper.Pick(2) ? "drop Data.asmx" : "double Data.asmx");
        tapper.Tap();
        tapper.Answer();
        // Fetched anew after each answer, since a reply may have replaced the object.
        const GamerData& gamer = *game.user.Gamer;
        ASSERT_GE(std::min<std::int64_t>({gamer.Gem, gamer.Food, gamer.Survivor}), 0);
        for (const Shared<VPTTData>& item : game.user.ListVPTT) ASSERT_GE(item->Quantity, 0);
        // Comparing costs a request and many frames, so it is done 80 times in all.
        if (i % 25) continue;
        ASSERT_THAT(game.GetDifferences(), IsEmpty()) << "after " << i;
        // Up to 19,999 seconds, about five and a half hours, so that work and counters that follow
        // the clock move on.
        game.Wait(tapper.Pick(20'000));
    }
    EXPECT_GT(tapper.resent, 75);
}

/// A hotel's page answers some requests, and the machine's clock is set to any day now and then.
TEST(ClientStorm, foreign_pages_and_a_clock_that_jumps_cost_nothing) {
    OnlineGame game(LateProfile());
    Tapper tapper(game);
    for (int i = 1; i <= 1000; ++i) {
        if (tapper.Pick(8) == 0)
            for (int pages = 1 + tapper.Pick(3); pages > 0; --pages) game.Order("spoil Data.asmx");
        // A copy, because taps and replies change the list itself. No tap gives a vehicle away, so
        // the count may not fall.
        const List<Shared<VehicleData>> vehicles = game.user.ListVehicle.Copy();
        tapper.Tap();
        tapper.Answer();
        ASSERT_GE(game.user.ListVehicle.Count(), vehicles.Count());
        if (i % 25) continue;
        ASSERT_THAT(game.GetDifferences(), IsEmpty()) << "after " << i;
        const int letters = game.user.ListMail.Count();
        constexpr int day = 24 * 3600;
        // From 20 days back to 19 days ahead. It is ordered after the comparison, which ends
        // earlier faults, and just before the request that `Wait` sends.
        game.Order(Format("clock {0}", (tapper.Pick(40) - 20) * day));
        game.Wait(tapper.Pick(20'000));
        // Neither the jump nor the time away may cost him a letter.
        ASSERT_GE(game.user.ListMail.Count(), letters);
    }
    EXPECT_GT(tapper.resent, 20);
}

/// Several requests are under way at once, and whatever can happen to them on the way does.
TEST(ClientStorm, over_a_bad_line_every_tap_counts_once) {
    OnlineGame game(R"({"Gamer": {"Gem": 100000}})", true);
    // The game's constructor has turned this on for the login; from here on, frames no longer wait
    // for replies.
    Single<HttpClient>().HoldFrames(false);  // replies come when they come
    // Limited to purchases, so that other requests pass undisturbed.
    constexpr const char* troubles[] = {"drop /BuyShop",  "double /BuyShop", "delay /BuyShop 0.03",
                                        "spoil /BuyShop", "cut /BuyShop",    "fail /BuyShop"};
    std::mt19937 chance(1);
    int bought = 0;
    // Looked at between rounds only. A round adds one to four, so the loop ends with 200 to 203
    // purchases.
    while (bought < 200) {
        // No frame runs between these taps, so up to four purchases are started together, and
        // about half of them have a trouble ordered.
        for (unsigned taps = 1 + chance() % 4; taps > 0; --taps, ++bought) {
            if (chance() % 2) game.Order(troubles[chance() % std::size(troubles)]);
            game.client.BuyShop("OF_Toolbox", ShopConfig::EShopItemType::Store);
        }
        while (game.client.IsWaiting()) {
            if (Said<OKPopup>() == L("NETWORK_ERROR")) OKPopup::instance->OnBackBtnClick();
            game.Frame();
            // The service runs in a process of its own and needs real time to answer.
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
    }
    Single<HttpClient>().HoldFrames(true);
    // Each purchase costs 70, so 200 of them leave 86,000. Even 203 cost only 14,210, so none can
    // fail for lack of gems, and a purchase lost or paid twice shows in the sum.
    EXPECT_EQ(game.user.Gamer->Gem, 100'000 - 70 * bought);
    // One chest for each purchase, so the goods are counted as well as the price.
    EXPECT_EQ(game.user.Gamer->CurrentChestList.Count(), bought);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

}  // namespace rovane
