#pragma once

#include "app/BaseManager.h"
#include "data/GameConfig.h"
#include "data/SampleTables.h"
#include "data/player/GamerData.h"
#include "engine/widgets/Label.h"
#include "net/ServerApiClient.h"
#include "profile/UserInfo.h"
#include "ui/UiScene.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/OKPopup.h"

namespace rovane {

/// The game as it stands once its content is here: interface, tables, application object and client.
class ClientScene : public UiScene {
public:
    ClientScene() {
        Resources::OpenSources("content");
        Single<GameConfig>().LoadAll(SampleTables());
    }
    /// With these templates alone.
    explicit ClientScene(const std::map<std::string, std::string>& templates) : UiScene(templates) {
        Single<GameConfig>().LoadAll(SampleTables());
    }

    const Ref<BaseManager> app = Add<BaseManager>(R"({"skipStartup": true, "startupComplete": true})");
    ServerApiClient& client = *ServerApiClient::Instance();
    UserInfo& user = *client.UserInfo;

    /// Until every answer that comes at once is here and done with.
    void Settle() { Advance(0.2f); }
};

/// What an open popup says; "" when there is none.
template <class Popup>
std::string Said() {
    return Popup::instance ? Popup::instance->GetObject().template GetInChildren<Label>()->GetText() : "";
}

/// In the place of a popup's own function, for one test.
template <auto function, class Call>
class InPlaceOf {
public:
    explicit InPlaceOf(Call& call) : call(call), before(call) { call.template Is<function>(); }
    ~InPlaceOf() { call = before; }

private:
    Call& call;
    const Call before;
};

}  // namespace rovane
