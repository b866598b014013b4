#pragma once

#include "ui/GameScreen.h"

namespace rovane {

class InputField;
class Label;

/// For who wants to choose how to sign in: through the games service, as this device, or under a name of his
/// own, which may also be that of a battle to look at.
class LoginScreen final : public GameScreen {
public:
    void OnActive() override;
    void OnAndroidBackBtnTouch() override {}  // there is nothing to go back to

    void GoogleBtnClick();
    void DeviceBtnClick();
    void OnLoginBtnClick();
    void OnDangKyBtnClick() {}  // whoever is new has an account with his first login

    static void Describe(Class<LoginScreen>& c);

private:
    Ref<InputField> UsernameInput;
    Ref<Object> GoogleBtn;
    Ref<Object> DeviceBtn;
    Ref<Label> lblVersion;
    Ref<Label> lblBuildVer;
};

}  // namespace rovane
