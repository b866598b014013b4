/*
 * Takes weapons through the upgrade popup: paying, waiting, ending early for gems, and being
 * refused. WeaponUpgrade starts a game with three weapons; Open shows one, the tests call the
 * popup's handlers, and IsShown and Read look up objects by path in the popup that is open. The
 * last two tests work without a player, going through the configured weapon kinds and the text of
 * the figures.
 */
#include "workshop/arms/WeaponPopup.h"

#include "data/FindById.h"
#include "data/config/WeaponCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/WeaponData.h"
#include "net/OnlineGame.h"
#include "ui/show/ToolTipItem.h"
#include "workshop/arms/WeaponSheet.h"

namespace rovane {

using testing::HasSubstr;
using testing::IsEmpty;

// Each weapon has its part. The club can be upgraded, the old one stands three levels above its
// BaseLevel, which is the limit, and the rifle at level 6 needs a workshop of level 3 where this
// one has 2.
static constexpr const char* ToolShop = R"({"Gamer": {"Gem": 500, "Food": 5000, "DisplayName": "Nan"},
    "ListBuilding": [{"Name": "B_Headquarters", "Level": 3}, {"Name": "B_FoodStorage", "Level": 4},
                     {"ID": "shop", "Name": "B_WeaponWorkshop", "Level": 2}],
    "ListVPTT": [{"Name": "VP_Blunt_Part", "Quantity": 90}, {"Name": "VP_Gun_Part", "Quantity": 90}],
    "ListWeapon": [{"WeaponID": "club", "WeaponName": "BLUNT_BASIC1", "BaseLevel": 2, "Level": 2},
                   {"WeaponID": "old", "WeaponName": "BLUNT_BASIC1", "BaseLevel": 1, "Level": 4, "IsNew": false},
                   {"WeaponID": "rifle", "WeaponName": "HUNTING_RIFLE_COMMON1", "BaseLevel": 6, "Level": 6,
                    "IsNew": false}]})";

struct WeaponUpgrade : testing::Test {
    OnlineGame game{ToolShop};

    Shared<WeaponData> Find(const char* id) const {
        return FindById(&WeaponData::WeaponID, id, game.user.ListWeapon);
    }
    WeaponPopup& Open(const char* id) {
        EXPECT_TRUE(WeaponPopup::CreateDetail(Find(id)));
        return *WeaponPopup::instance;
    }
    // Also false when nothing stands at the path, so a path that changes in the template has to
    // change here too.
    static bool IsShown(const char* path) {
        const Ref<Object> found = WeaponPopup::instance->GetObject().FindChild(path);
        return found && found->IsActive();
    }
    static std::string Read(const char* path) {
        return WeaponPopup::instance->GetObject().FindChild(path)->Get<Label>()->text;
    }
};

TEST_F(WeaponUpgrade, is_paid_waited_for_and_shown_when_it_has_ended) {
    WeaponPopup& popup = Open("club");
    EXPECT_FALSE(Find("club")->IsNew);
    const std::string health = Read("sheet/healthBtn/health");
    popup.BtnUpgradeWeaponOnClick();
    // Before the player confirms, the gain is added in green behind the present figure.
    EXPECT_THAT(Read("sheet/healthBtn/health"), HasSubstr(health + " + [00FF00]"));
    popup.ConfirmOnClick();
    EXPECT_EQ(Said<MessagePopup>(), "");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
    EXPECT_TRUE(IsShown("WeaponUpgradeGroup/TimeUpgradeGroup/GemBtn"));

    // The home base finishes it some moments after its time has come.
    MoveClock(Find("club")->FinishTime - ServerNow() + TimeSpan::FromSeconds(1));
    game.Frame();
    EXPECT_TRUE(IsShown("WeaponUpgradeGroup/TimeUpgradeGroup/GemBtn"));
    // Passing the finish time was not enough to end the upgrade, so it is ended by hand; the popup
    // takes the new level up in the next frame.
    game.user.FinishUpgradeWeapon("club");
    game.Frame();
    EXPECT_EQ(Find("club")->Level, 3);
    EXPECT_TRUE(IsShown("WeaponUpgradeGroup/BtnGrp/UpgradeBtn"));
    EXPECT_FALSE(IsShown("WeaponUpgradeGroup/TimeUpgradeGroup"));
    EXPECT_NE(Read("sheet/healthBtn/health"), health);
}

TEST_F(WeaponUpgrade, ends_early_for_gems_after_a_question_and_without_one_when_it_is_free) {
    WeaponPopup& popup = Open("club");
    popup.ConfirmOnClick();
    popup.OnFinishWeapon();
    EXPECT_TRUE(IsShown("WeaponUpgradeGroup/TimeUpgradeGroup/YesNoTimeGroup"));
    popup.CancelFinishWeapon();
    EXPECT_TRUE(IsShown("WeaponUpgradeGroup/TimeUpgradeGroup/GemBtn"));
    const int gems = game.user.Gamer->Gem;
    popup.ConfirmFinishWeapon();
    EXPECT_EQ(Find("club")->Level, 3);
    EXPECT_LT(game.user.Gamer->Gem, gems);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());

    popup.ConfirmOnClick();
    game.Settle();
    // Twenty seconds before the end finishing is free, so OnFinishWeapon acts at once and no
    // ConfirmFinishWeapon follows. Level 4 is still allowed, as the club's BaseLevel is 2 and the
    // limit is three above.
    MoveClock(Find("club")->FinishTime - ServerNow() - TimeSpan::FromSeconds(20));
    game.Frame();
    popup.OnFinishWeapon();
    EXPECT_EQ(Find("club")->Level, 4);
}

TEST_F(WeaponUpgrade, is_refused_with_the_reason) {
    const Shared<BuildingInfo> workshop = game.user.FindBuilding("B_WeaponWorkshop");
    Open("rifle").ConfirmOnClick();
    EXPECT_EQ(Said<MessagePopup>(), L("Mess_RequirementWeaponWorkshop") + "3");
    // Closed after each message, so that the next Said cannot read the old one.
    MessagePopup::DestroyPopup();

    Open("old").ConfirmOnClick();
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_WeaponMaxLevel")) << "three levels above that of its blueprint";
    EXPECT_EQ(Read("notify"), L("Mes_WeaponMaxLevel"));
    MessagePopup::DestroyPopup();

    workshop->EndBuildingTime = ServerNow() + TimeSpan::FromSeconds(100);
    Open("club").ConfirmOnClick();
    EXPECT_TRUE(Scenes::Find("GemInstantPopup")) << "there are builders in the shop";
    EXPECT_EQ(Find("club")->NextLevel, 0);

    workshop->EndBuildingTime = DateTime();
    // The parts stay gone for the rest of the test. The two refusals that follow must therefore
    // win over the one for missing parts.
    game.user.ListVPTT.Clear();
    Open("club").ConfirmOnClick();
    EXPECT_TRUE(Scenes::Find("GoToStorePopup(Clone)"));
    // With room for 50 food the store could never hold the price, so the player is told about its
    // size and not sent to buy. The message carries the limit of 50.
    game.user.Gamer->Food = game.user.Gamer->MaxFood = 50;
    Open("club").ConfirmOnClick();
    EXPECT_EQ(Said<OKPopup>(), L("Mes_StoreTooSmall", 50));

    // The local pointer keeps the record alive, but the player no longer has a workshop. This
    // reason comes before those of the store and the parts, which still hold.
    game.user.ListBuilding.Remove(workshop);
    Open("club").ConfirmOnClick();
    EXPECT_EQ(Said<MessagePopup>(), L("MessChuaXayWorkshop"));
    EXPECT_FALSE(IsShown("WeaponUpgradeGroup/BtnGrp"));
    EXPECT_FALSE(IsShown("RecycleBtn")) << "it leads into the workshop";
    EXPECT_EQ(Find("club")->NextLevel, 0);
}

TEST_F(WeaponUpgrade, of_a_second_weapon_waits_for_the_first) {
    Open("club").ConfirmOnClick();
    // At BaseLevel 1 the old weapon would be refused for its level. With 4 the limit rises to 7,
    // and the busy workshop is the reason left.
    Find("old")->BaseLevel = 4;
    Open("old").ConfirmOnClick();
    EXPECT_TRUE(Scenes::Find("GemInstantPopup"));
    EXPECT_EQ(Find("old")->NextLevel, 0);
}

TEST_F(WeaponUpgrade, can_be_had_at_once_for_gems) {
    const int gems = game.user.Gamer->Gem;
    // Needs no waiting and no question: level, gems and the closing of the popup are all checked
    // straight after the call.
    Open("club").InstantWeapon();
    EXPECT_EQ(Find("club")->Level, 3);
    EXPECT_LT(game.user.Gamer->Gem, gems);
    EXPECT_FALSE(WeaponPopup::instance);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

TEST(WeaponPopup, shows_every_kind_and_never_an_unknown_one) {
    ClientScene scene;
    for (const auto& kind : Single<GameConfig>().m_weaponCfg)
        for (const int level : {0, 1, 99}) {
            // Made from a name and a level instead of an owned weapon, so there is nothing to
            // upgrade or recycle. Levels 0 and 1 leave the notice empty, and 99 brings the one for
            // the highest level.
            ASSERT_TRUE(WeaponPopup::CreateDetail(kind.key, level, 1)) << kind.key;
            const Object& popup = WeaponPopup::instance->GetObject();
            EXPECT_FALSE(popup.FindChild("WeaponUpgradeGroup")->IsActive());
            EXPECT_FALSE(popup.FindChild("RecycleBtn")->IsActive()) << "the player has none";
            EXPECT_EQ(popup.FindChild("notify")->Get<Label>()->text,
                      level == 99 ? L("Mes_WeaponMaxLevel") : "");
        }
    EXPECT_FALSE(WeaponPopup::CreateDetail("VP_CaRot", 1, 1));
}

TEST(WeaponSheet, tells_figures_by_the_rules_of_each_weapon) {
    ClientScene scene;
    WeaponPopup::CreateDetail("HANDGUN_BASIC1", 1, 1);
    const Ref<WeaponSheet> sheet = WeaponPopup::instance->GetObject().GetInChildren<WeaponSheet>();
    const auto read = [&sheet](const char* path) {
        return sheet->GetObject().FindChild(path)->Get<Label>()->text;
    };
    const WeaponCfg& pistol = *Single<GameConfig>().m_weaponCfg["HANDGUN_BASIC1"];

    // Chosen to show the rounding and the special words: damage 12.9 is cut to 12, a rate of 0.125
    // reads 0.12, and noise 0 reads Silent. A BuffHP of 0.25 colours the health and gives +25% in
    // its tool tip.
    StatsCalculator::WeaponStats stats{
        .Damage = 12.9f, .AmmoClip = 1, .HP = 80, .RateOfFire = 0.125f, .NoiseRange = 0, .BuffHP = 0.25f};
    sheet->Show(pistol, stats);
    EXPECT_EQ(read("healthBtn/health"), "[ffff00]80[-]");
    EXPECT_EQ(read("damageBtn/damage"), "12");
    EXPECT_EQ(read("rateBtn/rate"), "0.12 " + L("SecondShortLabel"));
    EXPECT_EQ(read("noise"), "Silent");
    EXPECT_EQ(read("ammo"), "1 " + L("GUI_Hit"));
    sheet->OnHPClick(&sheet->GetObject());
    EXPECT_EQ(sheet->GetObject().GetInChildren<ToolTipItem>()->GetObject().GetInChildren<Label>()->text,
              L("Weapon_HP") + " [ffff00](+25%)");

    stats.AmmoClip = 0;
    stats.RateOfFire = 1000;
    // The same sheet is filled again, so what the first call showed has to go: a clip of 0 hides
    // the ammo line, and a rate of 1000 is given as not available instead of as a number.
    sheet->Show(pistol, stats);
    EXPECT_FALSE(sheet->GetObject().FindChild("ammo")->IsActive());
    EXPECT_EQ(read("rateBtn/rate"), L("GUI_NA"));
}

}  // namespace rovane
