/*
 * Runs the service behind a real HTTP server on the loopback address and checks what comes over
 * the line: logins, files, repeated purchases, ranges, bodies without end and crowds of slow
 * connections. The fixture stacks service, website and server on one another and talks to them
 * through an HTTP client or, where a request must stay unfinished, through plain sockets. While
 * the server runs, tests change the service or the website only inside Pause. The test of the
 * service's address needs no server, just a folder for accounts.
 */
#include <httplib.h>
#include <sys/resource.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>

#include "TestFolder.h"
#include "core/ProgramFolders.h"
#include "core/TextTools.h"
#include "core/bytes/AesCipher.h"
#include "service/ServiceAddress.h"
#include "service/TestGame.h"
#include "service/WebServer.h"
#include "service/Website.h"

namespace rovane {

/// The service on the net, on ports of its own.
struct ServiceWeb : testing::Test {
    // Called twice for the two folders of the website. The second call writes the same files again
    // and returns the same path.
    static std::string MakeFiles() {
        const std::string folder = testing::TempDir() + "web";
        std::filesystem::create_directories(folder + "/config/Android");
        std::filesystem::create_directories(folder + "/MiniMap");
        std::ofstream(folder + "/config/Android/bundle_configs") << "a pack";
        std::ofstream(folder + "/MiniMap/C1L1.jpg") << "a picture";
        // Lies beside the served folder, one level up, where the paths with ".." would lead.
        std::ofstream(testing::TempDir() + "secret") << "not for you";
        return folder;
    }
    TestHost host;
    Service service{Service::Settings()};
    Website site{service, {MakeFiles(), MakeFiles()}};
    // Port 0 lets the system choose free ones, so tests do not clash with other programs. GetPort
    // tells which they are.
    WebServer server{site, "127.0.0.1", {0, 0}};
    httplib::Client client{"127.0.0.1", server.GetPort(0)};

    /// As the game sends it: wrapped, escaped, and escaped again as a form.
    HTTPLoginResponse Login() {
        HTTPLoginRequest request;
        // Space, plus, slash and percent sign would come out changed if the text were unescaped
        // once too often or too seldom.
        request.DeviceID = "tent + lamp / 100 %";
        const std::string data = UrlEscape(AesCipher().Encrypt(Json::Write(request)));
        const auto reply = client.Post("/Data.asmx/Login", httplib::Params{{"data", data}});
        // Without a good reply the result is a default one, whose ErrorCode is 0. The test of
        // ordered trouble relies on that.
        if (!reply || reply->status != 200) return {};
        return Json::Read<HTTPLoginResponse>(AesCipher().Decrypt(reply->body));
    }
    std::string Ask(const std::string& endpoint, const std::string& request,
                    const httplib::Headers& headers = {}) {
        // Sends the request as plain JSON, without the cipher that Login uses, and gives an empty
        // text when no reply came at all.
        const auto reply =
            client.Post("/Data.asmx" + endpoint, headers, httplib::Params{{"data", UrlEscape(request)}});
        return reply ? reply->body : "";
    }
};

TEST_F(ServiceWeb, answers_as_the_game_asks) {
    const HTTPLoginResponse login = Login();
    EXPECT_EQ(login.ErrorCode, HTTP_ERROR_CODE::OK);
    // The same device again finds the account of the first login.
    EXPECT_FALSE(Login().IsNewUser);
    EXPECT_THAT(Ask("/UpdateTut", "{}"), testing::HasSubstr("Mes_Invalid_AccessToken"));
    EXPECT_THAT(Ask("/UpdateTut", std::string(100'000, 'x')),
                testing::Not(testing::IsEmpty()));  // more than the library's own limit
}

TEST_F(ServiceWeb, serves_packs_and_pictures_at_two_addresses_and_nothing_else) {
    httplib::Client mirror("127.0.0.1", server.GetPort(1));
    EXPECT_EQ(mirror.Get("/config/Android/bundle_configs")->body, "a pack");
    EXPECT_EQ(client.Get("/pictures/MiniMap/C1L1.jpg")->body, "a picture");
    EXPECT_EQ(client.Get("/")->body, Website::Greeting);
    const auto head = client.Head("/config/Android/bundle_configs");
    // The 6 bytes of "a pack": a HEAD request tells the length of the file without sending it.
    EXPECT_EQ(head->get_header_value("Content-Length"), "6");
    // The second path hides its dots as %2e, and the fourth has an empty part before them. Folders
    // are not listed either.
    for (const char* path : {"/config/../../secret", "/config/%2e%2e/%2e%2e/secret", "/secret",
                             "/pictures//../secret", "/config/Android", "/config/"})
        EXPECT_EQ(client.Get(path)->status, 404) << path;
}

TEST_F(ServiceWeb, a_purchase_over_a_bad_line_is_made_once) {
    // Set before the login, as the account made there starts with this profile: 200 gems are
    // enough for two purchases at 70 but not for three.
    server.Pause([&] { service.settings.profile = R"({"Gamer": {"Gem": 200}})"; });
    const HTTPLoginResponse login = Login();
    const std::string buy = R"({"GID": ")" + login.GID + R"(", "AccessToken": ")" + login.AccessToken +
                            R"(", "CodeName": "OF_Toolbox", "ItemType": "Store"})";
    // The number in the header tells the service whether a request is new or a repeat.
    const httplib::Headers one{{HttpHeader::Number, "one"}}, other{{HttpHeader::Number, "other"}};
    for (const char* trouble : {"drop /BuyShop", "double /BuyShop", "delay /BuyShop 0.2", "fail /BuyShop"}) {
        server.Pause([&] { EXPECT_EQ(site.Change(trouble), ""); });
        // 0.05 seconds, so that the client soon gives up on a reply that does not come and goes on
        // to the next trouble.
        client.set_read_timeout(0, 50'000);
        Ask("/BuyShop", buy, one);
    }
    // From here on replies are needed, so the client waits up to 5 seconds again.
    client.set_read_timeout(5);
    const auto gems = [&](const httplib::Headers& number) {
        return Json::Read<HTTPResponseBase>(Ask("/BuyShop", buy, number)).uInfo->Gamer->Gem;
    };
    // 200 - 70: this is the fifth request with the number "one", and it was paid for once.
    EXPECT_EQ(gems(one), 130);
    EXPECT_EQ(gems(other), 60);
    // Without a number it counts as a new purchase, but 60 gems do not pay for it.
    EXPECT_EQ(gems({}), 60);  // not enough for a third one
    EXPECT_EQ(gems(one), 60);
}

TEST_F(ServiceWeb, tells_the_game_the_address_that_it_has_called) {
    EXPECT_THAT(Ask("/StartGame", "{}", {{"Host", "depot.example:99"}}),
                testing::HasSubstr(R"("ConfigURL":"http://depot.example:99/config/")"));
}

TEST_F(ServiceWeb, nobody_reads_what_lies_behind_a_reply) {
    // Good, open, reversed, multiple and senseless ranges alike. All are refused, for files as
    // well as for replies of the service, so none is ever cut out of a buffer.
    for (const char* range : {"0-10", "5-", "-5", "100-90000", "-90000", "0-1,3-4", "9-2", "x"}) {
        const httplib::Headers headers{{"Range", std::string("bytes=") + range}};
        for (const auto& reply :
             {client.Get("/config/Android/bundle_configs", headers),
              client.Post("/Data.asmx/StartGame", headers, httplib::Params{{"data", "{}"}})}) {
            ASSERT_TRUE(reply) << range;
            EXPECT_EQ(reply->status, 416) << range;
            EXPECT_EQ(reply->body, "") << range;
        }
    }
}

TEST_F(ServiceWeb, a_body_that_grows_or_never_ends_is_refused) {
    // 64 MiB of one letter shrink to very little when packed, so the size on the line says
    // nothing. The refusal must come from the size after unpacking.
    const std::string much(64 << 20, 'x');
    client.set_compress(true);
    const auto packed = client.Post("/Data.asmx/Login", much, "application/x-www-form-urlencoded");
    EXPECT_TRUE(packed && packed->status == 413);
    client.set_compress(false);

    std::size_t sent = 0;
    // A body sent piece by piece, without its length being told beforehand, so the server can only
    // count what arrives.
    client.Post(
        "/Data.asmx/Login",
        [&](std::size_t, httplib::DataSink& sink) {
            // Stops by itself at 256 MiB, so the test ends even if the server goes on reading. The
            // server must have hung up before 64 MiB.
            return sink.write(much.data(), 1 << 20) && (sent += 1 << 20) < 256u << 20;
        },
        "application/x-www-form-urlencoded");
    EXPECT_LT(sent, 64u << 20);
    // The server still works for the next request.
    EXPECT_EQ(Login().ErrorCode, HTTP_ERROR_CODE::OK);
}

/// Strangers on the line.
struct ServiceStrangers : ServiceWeb {
    using Clock = std::chrono::steady_clock;

    // A bare connection on which a test can send half a request. The caller has to close it.
    static int Connect(int port) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        address.sin_port = htons(std::uint16_t(port));
        const int line = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        EXPECT_EQ(connect(line, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        return line;
    }
    /// Of this program, in bytes.
    static std::size_t GetMemory() {
        // The second number in statm is the resident memory in pages, hence the factor below.
        std::size_t all = 0, resident = 0;
        std::ifstream("/proc/self/statm") >> all >> resident;
        return resident * std::size_t(sysconf(_SC_PAGESIZE));
    }
    // Taken once the service and server of the base class are up, so that later growth comes from
    // what the test does.
    const std::size_t memory = GetMemory();
};

TEST_F(ServiceStrangers, a_first_line_or_headers_without_end_are_cut_off) {
    // "a" makes a first line that never ends, and "a: b" makes headers that never end.
    for (const std::string part : {"a", "a: b\r\n"}) {
        const int line = Connect(server.GetPort(0));
        std::string piece;
        while (piece.size() < 1 << 20) piece += part;
        // 5 bytes are just "GET /", to which the letters are then added. 16 bytes are the whole
        // first line, so headers follow. MSG_NOSIGNAL turns writing to a closed connection into an
        // error instead of a signal that ends the program.
        send(line, "GET / HTTP/1.1\r\n", part == "a" ? 5 : 16, MSG_NOSIGNAL);
        std::size_t sent = 0;
        // Ends when sending fails, which means the server has cut the line, or at 64 MiB. The -1
        // of a failed send counts as 0, since `sent` has no sign.
        for (ssize_t size = 1; size > 0 && sent < 64 << 20; sent += std::size_t(std::max<ssize_t>(size, 0)))
            size = send(line, piece.data(), piece.size(), MSG_NOSIGNAL);
        EXPECT_LT(sent, 64u << 20);
        close(line);
    }
    EXPECT_LT(GetMemory(), memory + (32u << 20));
}

TEST_F(ServiceStrangers, cannot_fill_the_disk_with_accounts) {
    const auto join = [](httplib::Client& from, const std::string& device) {
        const auto reply =
            from.Post("/Data.asmx/Login", httplib::Params{{"data", R"({"DeviceID": ")" + device + R"("})"}});
        return reply && Json::Read<HTTPLoginResponse>(reply->body).ErrorCode == HTTP_ERROR_CODE::OK;
    };
    httplib::Client stranger("127.0.0.1", server.GetPort(0)), neighbour("127.0.0.1", server.GetPort(0));
    stranger.set_interface("127.0.0.2");
    neighbour.set_interface("127.0.0.3");
    int count = 0;
    while (count < 100 && join(stranger, "tent " + std::to_string(count))) ++count;
    // The loop ends at the first refusal, so the limit lies somewhere below 100 new accounts for
    // one address.
    EXPECT_LT(count, 100);
    EXPECT_TRUE(join(stranger, "tent 0")) << "he has an account";
    EXPECT_TRUE(join(neighbour, "his own"));
    // The address of the machine itself is not limited in this way.
    for (int i = 0; i < 100; ++i) EXPECT_TRUE(join(client, "at home " + std::to_string(i)));
    // Just over an hour later the stranger may make an account again.
    server.Pause([&] { EXPECT_EQ(site.Change("clock 3601"), ""); });
    EXPECT_TRUE(join(stranger, "of a late guest"));
}

TEST_F(ServiceStrangers, who_are_slow_hold_up_no_player) {
    constexpr int many = 2000;
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    // Both ends of a connection belong to this program, so 2000 of them need about 4000 files. The
    // hard limit cannot be exceeded, and the old values are put back at the end.
    const rlimit enough{std::min<rlim_t>(files.rlim_max, 2 * many), files.rlim_max};
    setrlimit(RLIMIT_NOFILE, &enough);
    // A server of its own for the same website, in an optional so that the test can end it and
    // time that.
    std::optional<WebServer> other(std::in_place, site, "127.0.0.1", std::vector{0});
    httplib::Client player("127.0.0.1", other->GetPort(0));

    std::vector<int> slow;
    Clock::duration longest{};
    for (int i = 0; i < many; ++i) {
        slow.push_back(Connect(other->GetPort(0)));
        // One in three says nothing at all. The others stop after 24 bytes, in the middle of the
        // first line.
        if (i % 3) send(slow.back(), "POST /Data.asmx/Login HT", 24, MSG_NOSIGNAL);
        // Goes to an older connection, for example from 101 to 50, so that some are slow without
        // being silent.
        if (i % 3 == 2) send(slow[std::size_t(i) / 2], "a", 1, MSG_NOSIGNAL);  // a letter now and then
        // Every 50th round, 40 times in all, a real player asks for a file, and the longest wait
        // is kept.
        if (i % 50) continue;
        const Clock::time_point start = Clock::now();
        EXPECT_TRUE(player.Get("/config/Android/bundle_configs")) << i;
        longest = std::max(longest, Clock::now() - start);
    }
    EXPECT_LT(longest, std::chrono::seconds(5));
    EXPECT_LT(GetMemory(), memory + (128u << 20));
    const Clock::time_point end = Clock::now();
    // The slow connections are still open here and are closed only afterwards, so the server has
    // to end in spite of them.
    other.reset();  // nor does it wait for them at its end
    EXPECT_LT(Clock::now() - end, std::chrono::seconds(5));
    for (const int each : slow) close(each);
    setrlimit(RLIMIT_NOFILE, &files);
}

TEST_F(ServiceWeb, a_second_service_cannot_take_its_place) {
    // The port is already held by the fixture's server, so building another one on it must fail
    // loudly.
    EXPECT_THROW(WebServer(site, "127.0.0.1", {server.GetPort(0)}), std::runtime_error);
}

TEST(ServiceAddress, is_known_while_the_service_runs) {
    const TestFolder accounts;
    const std::string last = "http://127.0.0.1:8420";
    WriteServiceAddress(accounts.path, last);
    // The address was written, but nobody holds the folder, so it may be left over from a service
    // that has ended.
    EXPECT_EQ(FindService(accounts.path), "") << "somebody else's may answer there by now";
    EXPECT_TRUE(TakeFolder(accounts.path));
    EXPECT_EQ(FindService(accounts.path), last);
    // Refused even to the program that already holds it: a folder can be taken only once at a
    // time.
    EXPECT_FALSE(TakeFolder(accounts.path));
}

TEST_F(ServiceWeb, trouble_can_be_ordered) {
    Login();
    // An ordered trouble hits one request and is then used up: the first login fails and the
    // second succeeds.
    server.Pause([&] { EXPECT_EQ(site.Change("fail /Login"), ""); });
    EXPECT_EQ(Login().ErrorCode, HTTP_ERROR_CODE(0));
    EXPECT_EQ(Login().ErrorCode, HTTP_ERROR_CODE::OK);
    server.Pause([&] {
        EXPECT_EQ(site.Change("off"), "");
        // Asks the website directly and not over the net. Status 0 stands for no answer at all.
        EXPECT_EQ(site.Ask("/Data.asmx/Login", "{}").status, 0);
        EXPECT_EQ(site.Change("on"), "");
        EXPECT_EQ(site.Ask("/Data.asmx/Login", "{}").status, 200);
        EXPECT_EQ(site.Change("spoil /Login"), "");
        EXPECT_THAT(site.Ask("/Data.asmx/Login", "{}").bytes, testing::StartsWith("<html>"));
        // An order that is empty, incomplete or unreadable returns a text that says so, while an
        // empty text means that it was carried out.
        for (const char* wrong :
             {"", "drop", "delay /Login", "delay /Login soon", "profile nobody.json", "clock late"})
            EXPECT_NE(site.Change(wrong), "") << wrong;
    });
}

}  // namespace rovane
