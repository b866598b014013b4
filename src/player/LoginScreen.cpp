/*
 * Signs the player in by one of two buttons, which hand a LoginType to the LoginManager, or by a
 * typed name, which goes straight to the server client. A typed name shaped like that of a battle
 * skips the sign-in and loads the scene of that name instead. A name that went to the server is
 * kept under "UName" and stands in the field when the screen is shown again.
 */
#include "player/LoginScreen.h"

#include <cctype>
#include <regex>

#include "app/BaseManager.h"
#include "app/MapBattleData.h"
#include "core/Saved.h"
#include "engine/services/Device.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Label.h"
#include "net/LoginManager.h"
#include "net/ServerApiClient.h"
#include "profile/messages/AccountMessages.h"
#include "ui/ScreenManager.h"
#include "ui/popups/LoadScenePopup.h"

namespace rovane {

void LoginScreen::OnActive() {
    GameScreen::OnActive();
    const std::string last = Saved::GetText("UName");
    if (!last.empty()) UsernameInput->value = last;
    ScreenManager::ShowGadgets(ScreenManager::NoGadgets);
    GoogleBtn->SetActive(true);
    DeviceBtn->SetActive(true);
    lblVersion->text = "v" + Device::GetVersionName();
    lblBuildVer->text = Device::GetVersionCode();
}

void LoginScreen::GoogleBtnClick() {
    if (const Ref<LoginManager> manager = LoginManager::Instance()) manager->DoLogin(LoginType::GOOGLE);
}

void LoginScreen::DeviceBtnClick() {
    if (const Ref<LoginManager> manager = LoginManager::Instance()) manager->DoLogin(LoginType::DEVICE_ID);
}

void LoginScreen::OnLoginBtnClick() {
    const std::string name = UsernameInput->value;
    // Anchored only at the start, so more may follow: "c12l3" and "F4_a" match, "C12" and "F4_" do
    // not.
    static const std::regex battle("^(C[0-9]+L[0-9]+|F[0-9]+_.)", std::regex::icase);
    if (std::regex_search(name, battle)) {
        std::string scene = name;
        // toupper needs the cast: a negative char, as in UTF-8 text, is outside its range.
        for (char& letter : scene) letter = char(std::toupper(static_cast<unsigned char>(letter)));
        BaseManager::Instance()->DriveTo({});
        BaseManager::Instance()->SetCurrentSceneName("TestScene");
        LoadScenePopup::LoadScene(scene, false, true);
        return;
    }
    HTTPLoginRequest request;
    request.LoginType = LoginType::DEVICE_ID;
    // The typed name takes the place of the device's id in the request.
    request.DeviceID = name;
    ServerApiClient::Instance()->Login(request);
    Saved::SetText("UName", name);
}

void LoginScreen::Describe(Class<LoginScreen>& c) {
    c.Base<GameScreen>();
    FIELD(UsernameInput).Needed();
    FIELD(GoogleBtn).Needed();
    FIELD(DeviceBtn).Needed();
    FIELD(lblVersion).Needed();
    FIELD(lblBuildVer).Needed();
    METHOD(GoogleBtnClick);
    METHOD(DeviceBtnClick);
    METHOD(OnLoginBtnClick);
    METHOD(OnDangKyBtnClick);
}
COMPONENT(LoginScreen);

}  // namespace rovane
