/*
 * Runs the service as a program of its own, from the command line to the signal that ends it. It
 * reads the options, takes the folder of accounts for itself, builds the service and the website
 * on top of it, opens a pair of ports and writes its address into the folder. A second program
 * started on the same folder finds that address, asks there and leaves with its own end code. The
 * order in Main matters: the folder is taken before the database is named to the service, and
 * signals are blocked before the service and its server exist.
 */
#include <httplib.h>

#include <charconv>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>
#include <stdexcept>

#include "core/Format.h"
#include "core/ProgramFolders.h"
#include "core/TextTools.h"
#include "service/ServiceAddress.h"
#include "service/WebServer.h"
#include "service/Website.h"

namespace rovane {

constexpr const char* usage = R"(usage: rovane_service [options]
  --data FOLDER     keeps the accounts there (~/.local/share/rovane/service). A game finds the service of that
                    folder by itself, any other by its host.url
  --content FOLDER  takes tables and texts from there (content)
  --packs FOLDER    finds the content packs there (packs, beside this program)
  --pictures FOLDER finds the pictures of maps there (pictures, beside this program)
  --address A       of this machine, where it listens (127.0.0.1). Before others join, give service and games
                    keys of your own (ROVANE_SECRETS), or whoever hears the line can play as they do
  --port N          there, and on the next one (8420, or where two are free)
  --profile FILE    gives new players what this JSON says
  --news FILE       puts this on the notice board: a JSON list of Title, Time and Content
  --tutorial        lets them begin with it
Ends with 3 when another one keeps these accounts already.
)";
// An end by SIGINT or SIGTERM gives 0.
constexpr int Failed = 1, Misused = 2, Served = 3;  // end codes

// An empty text means that the option was not given: `data` is then looked up by FindData, `port`
// is chosen by Listen, and `profile` and `news` are passed over.
struct ServiceOptions {
    std::string data, content = FindContentFolder(), packs = BesideProgram("packs"),
                      pictures = BesideProgram("pictures"), address = "127.0.0.1", port, profile, news;
    bool isGuided = false;
};

/// False: misused.
static bool ReadOptions(int count, char** words, ServiceOptions& options) {
    const std::pair<const char*, std::string*> texts[] = {
        {"--data", &options.data},         {"--content", &options.content}, {"--packs", &options.packs},
        {"--pictures", &options.pictures}, {"--port", &options.port},       {"--address", &options.address},
        {"--profile", &options.profile},   {"--news", &options.news}};
    // The word after an option is taken as its value whatever it looks like, and a later mention
    // replaces an earlier one. An unknown word, or an option at the very end without its value,
    // makes the whole line misused.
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
    if (std::string own = FindServiceFolder(); !own.empty()) return own;
    // mkdtemp writes the name it has chosen over the six X in place, so `passing` holds the real
    // folder afterwards.
    std::string passing = (std::filesystem::temp_directory_path() / "rovane-service.XXXXXX").string();
    if (!mkdtemp(passing.data())) throw std::runtime_error("there is neither a home nor room in " + passing);
    std::fprintf(stderr, "you have no home folder: accounts are kept in %s\n", passing.c_str());
    return passing;
}

static int ReadPort(const std::string& text) {
    int port = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    // from_chars stops at the first character that is no digit, and a std::string ends in a zero:
    // "8420" ends there, "84x" at the x and is refused. 65535 is refused because the port after it
    // is needed, too.
    if (error == std::errc() && !*end && port > 0 && port < 65535) return port;
    throw std::runtime_error("--port: '" + text + "' is no number from 1 to 65534");
}

static bool IsServed(const std::string& address) {
    httplib::Client client(address);
    client.set_read_timeout(2);
    // Another program may have the port by now, so an answer alone is not enough: it has to be the
    // greeting.
    const httplib::Result answer = client.Get("/");
    return answer && answer->body == Website::Greeting;
}

/// Accounts have one service at a time. Where that is; empty: here, until this program ends.
static std::string TakeAccounts(const std::string& folder) {
    // A steady clock, so that setting the machine's time neither shortens nor stretches the ten
    // seconds.
    const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!TakeFolder(folder)) {
        // Asked anew in each round, since the other service writes its address only once it
        // listens.
        if (std::string other = ReadServiceAddress(folder); IsServed(other)) return other;
        if (std::chrono::steady_clock::now() > latest)
            throw std::runtime_error("another service keeps the accounts in " + folder +
                                     " and does not answer");
        std::this_thread::sleep_for(std::chrono::milliseconds(50));  // it has just begun, or is about to end
    }
    return "";
}

/// `port` 0: where the last one was, since a game may still be open, or else where nobody is.
static std::unique_ptr<WebServer> Listen(Website& site, const ServiceOptions& options, int port) {
    constexpr int usual = 8420, most = 100;
    std::vector<int> ports{port};
    if (port == 0) {
        const std::string last = ReadServiceAddress(options.data);
        ports = {int(ParseCount(last.substr(last.rfind(':') + 1)).value_or(usual))};
        // Steps of two, because a server takes a port and the next one: 8420, 8422 and so on up to
        // 8618.
        for (int i = 0; i < most; ++i) ports.push_back(usual + 2 * i);
    }
    for (std::size_t i = 0;; ++i) {
        try {
            return std::make_unique<WebServer>(site, options.address, std::vector{ports[i], ports[i] + 1});
        } catch (const std::runtime_error&) {
            // The last failure goes to the caller. A port given by option is alone in the list, so
            // its failure is not hidden by a move to another.
            if (i + 1 == ports.size()) throw;
        }
    }
}

static int Main(int count, char** words) {
    ServiceOptions options;
    if (!ReadOptions(count, words, options)) return std::fputs(usage, stderr), Misused;
    // Read before any folder is made, so a wrong port leaves nothing behind.
    const int port = options.port.empty() ? 0 : ReadPort(options.port);
    if (options.data.empty()) options.data = FindData();
    MakeFolder(options.data);
    if (const std::string other = TakeAccounts(options.data); !other.empty()) {
        std::printf("another service answers at %s\n", other.c_str());
        return Served;
    }

    // Before any thread begins: the end of the program is for this one alone.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    // Threads inherit this mask, so those begun later do not get the two signals, and sigwait
    // needs them blocked. During the wait in TakeAccounts they still end the program in the usual
    // way.
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    Service::Settings settings;
    settings.database = options.data + "/accounts.db";
    settings.isGuided = options.isGuided;
    settings.content = options.content;
    Service service(settings);
    Website site(service, {options.packs, options.pictures});
    // Done before the server listens, so no game meets the service without them, and a fault in
    // either file ends the program.
    for (const auto& [what, file] : {std::pair("profile ", options.profile), {"news ", options.news}})
        if (const std::string fault = file.empty() ? "" : site.Change(what + file); !fault.empty())
            throw std::runtime_error(fault);
    const std::unique_ptr<WebServer> server = Listen(site, options, port);
    // These two addresses mean every interface of the machine. They are for listening, not for
    // connecting, so the address written for others on this machine is 127.0.0.1.
    const bool isOpen = options.address == "0.0.0.0" || options.address == "::";
    const std::string own =
        Format("http://{0}:{1}", isOpen ? "127.0.0.1" : options.address, server->GetPort(0));
    WriteServiceAddress(options.data, own);
    std::printf("the service answers at http://%s:%d\n", options.address.c_str(), server->GetPort(0));
    // Into a pipe or file, stdout would keep the line in its buffer while the program sleeps in
    // sigwait.
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
    // Locals end in reverse order: the server first, then the site it uses, then the service below
    // that.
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
