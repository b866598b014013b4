/*
 * Checks the popup that closes a battle: the music under it, the ways out of it and its picture of
 * the survivors. AfterBattle starts the app, loads tables, texts and interface, then lays a new
 * popup over them. The last test uses a ColumnField instead, because the picture is made from that
 * column's vehicle records. Simulated time moves things along from there, as the popup does not
 * let itself be closed at once.
 */
#include "battle/screen/ResultPopup.h"

#include "app/StartedApp.h"
#include "app/settings/MusicPlayer.h"
#include "battle/control/GameManager.h"
#include "battle/screen/PauseBattlePopup.h"
#include "battle/vehicles/ColumnField.h"
#include "core/FileTools.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/SampleTables.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/GamerData.h"
#include "engine/audio/AudioSource.h"
#include "engine/input/InputFeed.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/BattleMessages.h"
#include "ui/ScreenManager.h"
#include "ui/popups/LoadScenePopup.h"

namespace rovane {
namespace {

/// After a mission's battle, with the interface over it.
struct AfterBattle : StartedApp {
    AfterBattle() {
        Single<GameConfig>().LoadAll(SampleTables());
        // A table that cannot be read stops the setup here, at value(), instead of showing up
        // later as a missing text.
        for (const char* table : {"Start", "GUI", "InGameMessage"})
            Texts::Merge(
                ReadFile(std::string("content/texts/Localization/Localization_") + table + ".json").value());
        app->SetCurrentSceneName("Start");
        Load(R"({"id": "UI", "use": "GUI/UI"})");
        ResultPopup::Create(true, 2, LoseType::LOSE);
        Frame();
    }
    // Holds the key down for two frames and lets go in a third, so each call is one complete press
    // and a second call can start a new one.
    void PressBack() {
        InputFeed::SetBack(true);
        Frame();
        Frame();
        InputFeed::SetBack(false);
        Frame();
    }
};

}  // namespace

TEST(ResultPopup, is_read_to_the_music_of_the_depot) {
    AfterBattle scene;
    const Ref<MusicPlayer> music = scene.app->GetObject().Get<MusicPlayer>();
    // Set while the victory sound is still to be heard, so that the theme is there when the popup
    // turns to it.
    music->mainThemeClip = scene.app->LoadSound("Maintheme");
    // The wait is taken from the sound's own length, plus a second, so a longer or shorter sound
    // does not upset the test.
    scene.Advance(scene.app->LoadSound("GUI_BattleVictory")->length + 1);
    EXPECT_EQ(scene.app->GetObject().Get<AudioSource>()->clip, music->mainThemeClip);
}

TEST(ResultPopup, every_way_out_leads_home) {
    const auto reply = [](bool isWin, HTTP_ERROR_CODE code) {
        const auto made = New<HTTPResponseEndBattle>();
        made->IsWin = isWin;
        made->ErrorCode = code;
        return made;
    };
    struct Case {
        const char* name;
        // Tells two cases with a null reply apart: one came but could not be read, or none was
        // awaited.
        bool hasReply;
        Shared<HTTPResponseEndBattle> reply;
    };
    const Case cases[] = {{"victory", true, reply(true, HTTP_ERROR_CODE::OK)},
                          {"defeat", true, reply(false, HTTP_ERROR_CODE::OK)},
                          {"the service has refused the report", true, reply(true, HTTP_ERROR_CODE::FAIL)},
                          {"unreadable reply", true, nullptr},
                          {"no reply is due", false, nullptr}};
    for (const Case& each : cases)
        for (const bool withKey : {false, true}) {
            SCOPED_TRACE(std::string(each.name) + (withKey ? ", back key" : ", button"));
            AfterBattle scene;
            EXPECT_FALSE(Scenes::Find("card")) << "the victory itself is seen first";
            scene.PressBack();
            ASSERT_TRUE(ResultPopup::instance) << "not before it has been seen";
            // By now the popup accepts input: the press that was ignored above works from here on.
            scene.Advance(2.2f);
            // When no reply is due the left side is already true and KeepReply is not called at
            // all.
            EXPECT_TRUE(!each.hasReply || ResultPopup::KeepReply(each.reply));
            if (withKey)
                scene.PressBack();
            else
                Scenes::Find("OkBtn")->Send("OnClick");
            EXPECT_FALSE(ResultPopup::instance);
            // The popup closes at once but the change of scene takes many frames. The limit turns
            // a load that hangs into a failed expectation below.
            for (int i = 0; i < 300 && LoadScenePopup::instance; ++i) scene.Frame();
            EXPECT_FALSE(LoadScenePopup::instance);
            EXPECT_EQ(ScreenManager::instance().CurrentScreen(), GAME_SCREEN::BaseMapScreen);
            EXPECT_EQ(Scenes::GetActive(), "Main");
        }
}

TEST(ResultPopup, shows_who_comes_home) {
    struct Case {
        const char* name;
        std::vector<int> dead;  // of the four, by their seats in both vehicles
        // The picture has three places, so four survivors still count as 3.
        std::size_t people;
        const char* vehicle;
    };
    const Case cases[] = {{"nobody was hurt", {}, 3, "Sedan_B1"},
                          {"two have fallen", {0, 3}, 2, "Sedan_B1"},
                          {"a whole crew has fallen", {0, 1}, 2, "SUV_B1"}};
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        ColumnField field({"Sedan_B1", "SUV_B1"});
        field.Load(R"({"id": "UI", "use": "GUI/UI"})");
        const auto& column = field.battle->ListVehicleData;
        // Two seats to a vehicle: seat 3 is 3 / 2 = 1, the second vehicle, and 3 % 2 = 1, its
        // second seat.
        for (const int seat : each.dead) column[seat / 2]->ListSoliders[seat % 2]->IsDied = true;
        // A vehicle is lost when both of its crew are dead. Seats 0 and 3 leave each vehicle one
        // survivor, so the first is still shown; seats 0 and 1 empty the Sedan, and the SUV takes
        // its place.
        for (const auto& vehicle : column)
            vehicle->IsDied = vehicle->ListSoliders[0]->IsDied && vehicle->ListSoliders[1]->IsDied;
        ResultPopup::Create(true, int(each.dead.size()), LoseType::LOSE);
        field.Advance(2);
        std::size_t people = 0;
        for (const char* place : {"one", "two", "three"}) people += Scenes::Find(place)->Children().size();
        EXPECT_EQ(people, each.people);
        EXPECT_TRUE(Scenes::Find("dawnStage")->FindChild(std::string("vehicle/") + each.vehicle));
        EXPECT_FALSE(Scenes::Find("depot")) << "that was defended without a column";
    }
}

}  // namespace rovane
