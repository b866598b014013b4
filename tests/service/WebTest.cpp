#include <httplib.h>

#include <filesystem>
#include <fstream>

#include "core/TextTools.h"
#include "core/bytes/AesCipher.h"
#include "service/TestGame.h"
#include "service/WebServer.h"
#include "service/Website.h"

namespace rovane {

/// The service on the net, on ports of its own.
struct ServiceWeb : testing::Test {
    static std::string MakeFiles() {
        const std::string folder = testing::TempDir() + "web";
        std::filesystem::create_directories(folder + "/config/Android");
        std::filesystem::create_directories(folder + "/MiniMap");
        std::ofstream(folder + "/config/Android/bundle_configs") << "a pack";
        std::ofstream(folder + "/MiniMap/C1L1.jpg") << "a picture";
        std::ofstream(testing::TempDir() + "secret") << "not for you";
        return folder;
    }
    TestHost host;
    Service service{Service::Settings()};
    Website site{service, {MakeFiles(), MakeFiles()}};
    WebServer server{site, "127.0.0.1", {0, 0}};
    httplib::Client client{"127.0.0.1", server.GetPort(0)};

    /// As the game sends it: wrapped, escaped, and escaped again as a form.
    HTTPLoginResponse Login() {
        HTTPLoginRequest request;
        request.DeviceID = "tent + lamp / 100 %";
        const std::string data = UrlEscape(AesCipher().Encrypt(Json::Write(request)));
        const auto reply = client.Post("/Data.asmx/Login", httplib::Params{{"data", data}});
        if (!reply || reply->status != 200) return {};
        return Json::Read<HTTPLoginResponse>(AesCipher().Decrypt(reply->body));
    }
    std::string Ask(const std::string& endpoint, const std::string& request) {
        const auto reply =
            client.Post("/Data.asmx" + endpoint, httplib::Params{{"data", UrlEscape(request)}});
        return reply ? reply->body : "";
    }
};

TEST_F(ServiceWeb, answers_as_the_game_asks) {
    const HTTPLoginResponse login = Login();
    EXPECT_EQ(login.ErrorCode, HTTP_ERROR_CODE::OK);
    EXPECT_FALSE(Login().IsNewUser);
    EXPECT_THAT(Ask("/UpdateTut", "{}"), testing::HasSubstr("Mes_Invalid_AccessToken"));
    EXPECT_THAT(Ask("/UpdateTut", std::string(100'000, 'x')),
                testing::Not(testing::IsEmpty()));  // more than the library's own limit
}

TEST_F(ServiceWeb, serves_packs_and_pictures_at_two_addresses_and_nothing_else) {
    httplib::Client mirror("127.0.0.1", server.GetPort(1));
    EXPECT_EQ(mirror.Get("/config/Android/bundle_configs")->body, "a pack");
    EXPECT_EQ(client.Get("/pictures/MiniMap/C1L1.jpg")->body, "a picture");
    const auto head = client.Head("/config/Android/bundle_configs");
    EXPECT_EQ(head->get_header_value("Content-Length"), "6");
    for (const char* path : {"/config/../../secret", "/config/%2e%2e/%2e%2e/secret", "/secret",
                             "/pictures//../secret", "/config/Android", "/"})
        EXPECT_EQ(client.Get(path)->status, 404) << path;
}

TEST_F(ServiceWeb, who_hangs_up_before_the_answer_has_not_heard_it) {
    service.settings.profile = R"({"Gamer": {"Gem": 100}})";
    const HTTPLoginResponse login = Login();
    const std::string buy = R"({"GID": ")" + login.GID + R"(", "AccessToken": ")" + login.AccessToken +
                            R"(", "CodeName": "OF_Toolbox", "ItemType": "Store"})";
    server.Pause([&] { site.Change("delay /BuyShop 0.2"); });
    client.set_read_timeout(0, 50'000);
    EXPECT_EQ(Ask("/BuyShop", buy), "");
    client.set_read_timeout(5);
    server.Pause([&] { site.Change("fail /BuyShop"); });  // nor has he who was told of a broken server
    Ask("/BuyShop", buy);
    const auto reply = Json::Read<HTTPResponseBase>(Ask("/BuyShop", buy));
    EXPECT_EQ(reply.ErrorCode, HTTP_ERROR_CODE::OK);
    EXPECT_EQ(reply.uInfo->Gamer->Gem, 30);  // not enough for a second one
}

TEST_F(ServiceWeb, a_second_service_cannot_take_its_place) {
    EXPECT_THROW(WebServer(site, "127.0.0.1", {server.GetPort(0)}), std::runtime_error);
}

TEST_F(ServiceWeb, trouble_can_be_ordered) {
    Login();
    EXPECT_EQ(site.Change("fail /Login"), "");
    EXPECT_EQ(Login().ErrorCode, HTTP_ERROR_CODE(0));
    EXPECT_EQ(Login().ErrorCode, HTTP_ERROR_CODE::OK);
    EXPECT_EQ(site.Change("off"), "");
    EXPECT_EQ(site.Ask("/Data.asmx/Login", "{}").status, 0);
    EXPECT_EQ(site.Change("on"), "");
    EXPECT_EQ(site.Ask("/Data.asmx/Login", "{}").status, 200);
    EXPECT_EQ(site.Change("spoil /Login"), "");
    EXPECT_THAT(site.Ask("/Data.asmx/Login", "{}").bytes, testing::StartsWith("<html>"));
    for (const char* wrong :
         {"", "drop", "delay /Login", "delay /Login soon", "profile nobody.json", "clock late"})
        EXPECT_NE(site.Change(wrong), "") << wrong;
}

}  // namespace rovane
