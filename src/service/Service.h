#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/DateTime.h"
#include "core/Log.h"

namespace rovane {

class Accounts;
class Host;

/// The web service that the game signs in to. It keeps the accounts and answers requests by the rules of the
/// game, on its own copy of each player: nothing that a request says is taken for true. One call at a time.
class Service {
public:
    struct Settings {
        std::string database = ":memory:";  // file of the accounts
        std::string content = "content";    // folder with the tables and texts
        std::string gameVersion;            // the only one that may play; empty: any
        std::string updateAddress;          // where that one is
        bool isGuided = false;              // new players begin with the tutorial
        std::string profile;                // what they have, see NewPlayer.h
        std::string news;                   // JSON, a list of BulletinMessage
        std::optional<std::uint64_t> seed;  // of all chance but secrets
    };
    /// Throws when tables or accounts cannot be read.
    explicit Service(const Settings& settings, Log::Listener* listener = nullptr);
    Service(const Service&) = delete;
    Service& operator=(const Service&) = delete;
    ~Service();

    struct Reply {
        std::string text;
        std::int64_t state = 0;  // see HttpHeader
    };
    /// `request` is JSON, plain or wrapped by AesCipher; the reply comes in kind. What it says is on the
    /// disk. A number that the player has used already is answered again, but not carried out again; without
    /// one each request counts anew. `awaited`: see HttpHeader.
    Reply Answer(std::string_view endpoint, std::string_view request, std::string_view number = {},
                 std::string_view awaited = {});

    /// Without this the machine's clock holds.
    void SetNow(DateTime utc);
    void SetAhead(TimeSpan span);  // of either clock

    Settings settings;
    std::string address;  // "http://host:port": where the game that asks has found this service
    std::string caller;   // where that game is; empty: on this machine
    Accounts& GetAccounts() { return *accounts; }

private:
    Reply AnswerPlain(std::string_view endpoint, const std::string& request, std::string_view number,
                      std::string_view awaited);

    std::unique_ptr<Host> host;
    std::unique_ptr<Accounts> accounts;
    TimeSpan ahead;
};

}  // namespace rovane
