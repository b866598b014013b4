/*
 * Drives the login, name and settings screens by filling widgets and sending clicks, and checks
 * what is saved and what is sent. A scripted service collects request bodies, and TakeRequests
 * turns them back into typed requests and empties the collection. Settings are compared in two
 * places, the app's live values and the Saved store, because a change reaches the first at once
 * and the second when the popup is closed by its cross.
 */
#include "app/settings/SettingsData.h"
#include "core/Json.h"
#include "core/Saved.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "core/bytes/AesCipher.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/PopupList.h"
#include "engine/widgets/Slider.h"
#include "net/ClientScene.h"
#include "net/ScriptedService.h"
#include "player/NameAssignmentPopup.h"
#include "player/SettingPopup.h"
#include "profile/messages/AccountMessages.h"
#include "ui/popups/LoadScenePopup.h"

namespace rovane {

struct SignInScreens : testing::Test {
    template <class T>
    static Ref<T> On(const char* name) {
        return Scenes::Find(name)->Get<T>();
    }
    /// The login and name requests that have been sent.
    template <class Request>
    std::vector<Request> TakeRequests() {
        // Settling first lets requests still under way reach the service. The exchange leaves its
        // list empty, so a later call returns only newer ones and each case can count its own.
        scene.Settle();
        std::vector<Request> requests;
        // A body is URL-escaped text around encrypted JSON, so it is unescaped before it is
        // decrypted.
        for (const std::string& body : std::exchange(service.bodies, {}))
            requests.push_back(Json::Read<Request>(AesCipher().Decrypt(UrlUnescape(body))));
        return requests;
    }

    ClientScene scene;
    ScriptedService service{scene.platform};
};

TEST_F(SignInScreens, a_name_signs_in_and_a_battles_name_opens_that) {
    // Lower case is enough for a battle: c11l0 counts as C11L0. A leading x or a missing second
    // half, as in xc1l0 and F2, makes it a login name, and so does an empty field.
    const struct {
        std::string typed, scene;  // "": a login under that name
    } cases[] = {{"c11l0", "C11L0"}, {"C12L3x", "C12L3X"}, {"f2_a", "F2_A"},
                 {"xc1l0", ""},      {"F2", ""},           {"", ""}};
    ScreenManager::setScreen(GAME_SCREEN::LoginScreen, true);
    scene.AllowErrors();  // there are no such scenes
    for (const auto& each : cases) {
        SCOPED_TRACE(each.typed);
        On<InputField>("NameField")->value = each.typed;
        Scenes::Find("LoginBtn")->Send("OnClick");
        EXPECT_EQ(bool(LoadScenePopup::instance), !each.scene.empty());
        // Closed here, or the next case would find this one's popup.
        LoadScenePopup::DestroyPopup();
        const auto logins = TakeRequests<HTTPLoginRequest>();
        ASSERT_EQ(logins.size(), each.scene.empty() ? 1u : 0u);
        if (logins.empty()) continue;
        EXPECT_EQ(logins[0].DeviceID, each.typed);
        EXPECT_EQ(Saved::GetText("UName", "none"), each.typed);
    }
}

TEST_F(SignInScreens, a_new_player_takes_the_name_that_is_offered_or_types_one) {
    scene.user.Gamer = New<GamerData>();
    Saved::SetText("DisplayName", "Marta Quill");
    NameAssignmentPopup::Create();
    scene.PressBack();
    ASSERT_TRUE(NameAssignmentPopup::instance) << "there is no way around it";
    On<InputField>("NameField")->value = "Bob(1)";
    NameAssignmentPopup::instance->OnOkBtnClick();
    EXPECT_EQ(Said<OKPopup>(), L("NameContainInvalidCharacter"));
    EXPECT_TRUE(TakeRequests<HTTPAssignNameRequest>().empty());

    // With nothing typed, the request carries the DisplayName saved above.
    On<InputField>("NameField")->value = "";
    service.Answer({{R"({"ErrorCode": 1})"}});
    NameAssignmentPopup::instance->OnOkBtnClick();
    EXPECT_EQ(TakeRequests<HTTPAssignNameRequest>().at(0).DisplayName, "Marta Quill");
    EXPECT_FALSE(NameAssignmentPopup::instance);
}

TEST_F(SignInScreens, the_cross_keeps_settings_and_the_back_key_does_not) {
    // Neither the language of the loaded texts nor the saved one is selected in the list: it falls
    // back to English.
    Texts::Merge(R"({"language": "Vietnamese", "texts": {}})");
    scene.app->SaveSettings({.Language = "Klingon"});
    SettingPopup::Create();
    scene.Frame();
    EXPECT_EQ(On<PopupList>("LanguageList")->GetValue(), "English") << "the first one that is configured";

    On<Slider>("MusicSlider")->Set(0.25f);
    Scenes::Find("TalkToggle")->Send("OnClick");
    Scenes::Find("MediumToggle")->Send("OnClick");
    EXPECT_EQ(scene.app->GetSettings().MusicVolume, 0.25f) << "one hears it at once";
    EXPECT_TRUE(Scenes::Find("warning")) << "the game was started with another quality";
    scene.PressBack();
    EXPECT_FALSE(SettingPopup::instance);
    // The slider had already changed the live volume to 0.25, yet the back key leaves the stored 1
    // as it was.
    EXPECT_EQ(Saved::GetFloat("MusicVol"), 1);
    EXPECT_EQ(Saved::GetInt("AutoPlayMsg"), 0);
    EXPECT_EQ(Saved::GetInt("GraphicLvl"), 1);

    SettingPopup::CreateBattle();
    scene.Frame();
    EXPECT_FALSE(Scenes::Find("LanguageList"));
    On<Slider>("MusicSlider")->Set(0.5f);
    Scenes::Find("TalkToggle")->Send("OnClick");
    SettingPopup::instance->OnCloseClick();
    EXPECT_EQ(Saved::GetFloat("MusicVol"), 0.5f);
    EXPECT_EQ(Saved::GetInt("AutoPlayMsg"), 1);
}

}  // namespace rovane
