#pragma once

#include "engine/scene/Object.h"

namespace rovane {

enum class LoginType;

/// Signs the player in: as this device, through the platform's games service, or as whom that service named
/// last when it is silent. Every way ends in a login at our own service.
class LoginManager final : public Component {
public:
    static Ref<LoginManager> Instance();  // stands in the first scene

    void DoLogin(LoginType loginType);
    void LinkAccount();  // the present account to that of the games service
    /// False: it is missing or too old, and a popup offers the way on.
    bool CheckGoogleServiceInstalled(bool offerDeviceLogin);
    /// The games service has failed, or does not answer.
    void ProcessLoginSocialFail();

    std::string LinkedAccountName;  // of the games service; empty: this device alone
    float SocialLoginTimer = -1;    // seconds since the sign-in began; -1: nobody waits

    void OnCreate() override;
    void OnFrame() override;
    void OnPause(bool isPaused) override;
    static void Describe(Class<LoginManager>& c);

private:
    Routine AskGamesService();
    Routine AskForLink();
    void LoginWithDevice();
    void LoginWithGames(const std::string& id, const std::string& email);
    void LoginAsSignedIn();

    std::string deviceId;
    float LoginAgain = -1;  // seconds since the player was sent to the store; -1: he was not
    bool hasAnswered = false;
    bool hasRetriedLink = false;
};

}  // namespace rovane
