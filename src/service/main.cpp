#include <httplib.h>

#include <charconv>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <filesystem>

#include "core/ProgramFolders.h"
#include "service/WebServer.h"
#include "service/Website.h"

namespace rovane {

constexpr const char* usage = R"(usage: rovane_service [options]
  --data FOLDER     keeps the accounts there (~/.local/share/rovane/service)
  --content FOLDER  takes tables and texts from there (content)
  --packs FOLDER    finds the content packs there (packs, beside this program)
  --pictures FOLDER finds the pictures of maps there (pictures, beside this program)
  --address A       of this machine, where it listens (127.0.0.1)
  --port N          there, and on the next one (8420)
  --profile FILE    gives new players what this JSON says
  --news FILE       puts this on the notice board: a JSON list of Title, Time and Content
  --tutorial        lets them begin with it
Ends with 3 when another one answers there already.
)";
constexpr int Failed = 1, Misused = 2, Served = 3;  // end codes

struct ServiceOptions {
    std::string data, content = FindContentFolder(), packs = BesideProgram("packs"),
                      pictures = BesideProgram("pictures"), address = "127.0.0.1", port = "8420", profile,
                      news;
    bool isGuided = false;
};

/// False: misused.
static bool ReadOptions(int count, char** words, ServiceOptions& options) {
    const std::pair<const char*, std::string*> texts[] = {
        {"--data", &options.data},         {"--content", &options.content}, {"--packs", &options.packs},
        {"--pictures", &options.pictures}, {"--port", &options.port},       {"--address", &options.address},
        {"--profile", &options.profile},   {"--news", &options.news}};
    for (int i = 1; i < count; ++i) {
        std::string* value = nullptr;
        for (const auto& [name, text] : texts)
            if (!std::strcmp(words[i], name)) value = text;
        if (value && i + 1 < count)
            *value = words[++i];
        else if (!value && !std::strcmp(words[i], "--tutorial"))
            options.isGuided = true;
        else
            return false;
    }
    return true;
}

static std::string FindData() {
    const std::string player = FindPlayerFolder();
    if (!player.empty()) return player + "/service";
    std::string passing = (std::filesystem::temp_directory_path() / "rovane-service.XXXXXX").string();
    if (!mkdtemp(passing.data())) throw std::runtime_error("there is neither a home nor room in " + passing);
    std::fprintf(stderr, "you have no home folder: accounts are kept in %s\n", passing.c_str());
    return passing;
}

static int ReadPort(const std::string& text) {
    int port = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    if (error == std::errc() && !*end && port > 0 && port < 65535) return port;
    throw std::runtime_error("--port: '" + text + "' is no number from 1 to 65534");
}

static bool IsServed(const std::string& address, int port) {
    httplib::Client client(address, port);
    client.set_read_timeout(2);
    const httplib::Result answer = client.Get("/");
    return answer && answer->body == Website::Greeting;
}

static int Main(int count, char** words) {
    ServiceOptions options;
    if (!ReadOptions(count, words, options)) return std::fputs(usage, stderr), Misused;
    const int port = ReadPort(options.port);
    if (IsServed(options.address, port)) {
        std::printf("another service answers at http://%s:%d\n", options.address.c_str(), port);
        return Served;
    }

    // Before any thread begins: the end of the program is for this one alone.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    if (options.data.empty()) options.data = FindData();
    MakeFolder(options.data);
    Service::Settings settings;
    settings.database = options.data + "/accounts.db";
    settings.isGuided = options.isGuided;
    settings.content = options.content;
    Service service(settings);
    Website site(service, {options.packs, options.pictures});
    for (const auto& [what, file] : {std::pair("profile ", options.profile), {"news ", options.news}})
        if (const std::string fault = file.empty() ? "" : site.Change(what + file); !fault.empty())
            throw std::runtime_error(fault);
    const WebServer server(site, options.address, {port, port + 1});
    std::printf("the service answers at http://%s:%d\n", options.address.c_str(), port);
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
    return 0;
}

}  // namespace rovane

int main(int count, char** words) {
    try {
        return rovane::Main(count, words);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return rovane::Failed;
    }
}
