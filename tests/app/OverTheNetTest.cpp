/*
 * Lets the whole game start against the real service through a local web server, from the first
 * frame to the scene "Main".
 */
#include "app/BaseManager.h"
#include "engine/services/Files.h"
#include "engine/services/Folders.h"
#include "engine/services/HttpClient.h"
#include "service/WebServer.h"
#include "service/Website.h"
#include "ui/UiScene.h"
#include "ui/popups/OKPopup.h"

namespace rovane {
namespace {

TEST(OverTheNet, the_game_starts_with_the_real_service) {
    Service service({});
    Website site(service, {Folders().GetPackaged() + "/..", ""});
    // Port 0 lets the system pick a free one; GetPort tells which, for the address below.
    const WebServer server(site, "127.0.0.1", {0});
    const std::string address = "http://127.0.0.1:" + std::to_string(server.GetPort(0));
    UiScene scene;                          // ends first: the server waits for connections that are open
    Single<HttpClient>().HoldFrames(true);  // a frame waits for its answers
    // Has to be written before the manager is added, whose start needs the address.
    Files::Write(Files::GetDataFolder() + "/host.url", address + "/Data.asmx\n");

    const Ref<BaseManager> app = scene.Add<BaseManager>();
    // The bound turns a start that hangs into a failed test instead of an endless loop.
    for (int i = 0; i < 300 && !OKPopup::instance; ++i) scene.Frame();
    ASSERT_TRUE(OKPopup::instance) << "it asks before it downloads";
    // The start waits for this popup; closing it lets the download go on.
    OKPopup::instance->OnBackBtnClick();
    for (int i = 0; i < 300 && !app->IsStartupComplete(); ++i) scene.Frame();
    EXPECT_TRUE(app->IsStartupComplete());
    EXPECT_EQ(Scenes::GetActive(), "Main");
}

}  // namespace
}  // namespace rovane
