#pragma once

#include <array>
#include <bit>

#include "core/Shared.h"
#include "profile/Sections.h"
#include "profile/UserInfo.h"

namespace rovane {

class Database;

/// What the service notes about an account beside the player's data.
struct Ledger {
    /// A request that has been carried out: should it come once more, it gets the same reply.
    struct Answered {
        std::string request;  // digest of all that makes it the same one
        std::string number;
        std::string reply;  // without the player's data
        int sections = 0;
        static void Describe(Class<Answered>& c);
    };

    int lastId = 0;
    // The player's own time, with spans in ticks: see PassTime.
    DateTime now;              // when he was last here, to the minute
    std::int64_t absence = 0;  // how long he was away before that
    std::int64_t shift = 0;    // of his clock against the machine's
    std::int64_t ahead = 0;    // the same, until the machine's has come as far
    DateTime day;              // the last one that has begun for this player
    DateTime season;           // the same for the arena
    std::int64_t state = 0;    // counts the changes to this player's data
    int unseen = 0;            // sections that changed without a reply that the game reads
    List<Answered> answered;   // the last ones
    DateTime farmBonus;        // period of the last harvest that brought its bonus
    std::string lastReport;    // signature of the battle that was reported last
    DateTime repairEnd;        // of all damaged vehicles
    int crew = 0;              // people in the battle under way
    std::string arena;         // map of the arena match under way
    static void Describe(Class<Ledger>& c);
};

/// The account whose request is being answered. All work is done on a copy of the player, which the rules
/// find as the signed-in one; `Save` keeps it.
class Account {
public:
    Account(Database& database, std::int64_t number);
    Account(const Account&) = delete;
    Account& operator=(const Account&) = delete;
    ~Account() { SetAhead({}); }

    const std::int64_t number;
    const std::string gid;
    Shared<UserInfo> user;
    Ledger ledger;
    Section::Set asked = Section::None;  // for the reply, beside those that changed

    /// From now on all clocks show the player's own time, until this account is closed.
    void SetAhead(TimeSpan ofMachine);
    TimeSpan GetAhead() const { return ahead; }

    std::string NewId();  // of a building, weapon, vehicle ...: unique for this player

    /// As it is stored: a refused request must not leave anything behind. Throws when something is damaged
    /// that cannot begin anew.
    void Reload();
    bool IsIncomplete() const { return isIncomplete; }  // something damaged was put aside
    /// Finds the sections that differ from what is stored, and gets them ready for `Save`.
    Section::Set FindChanges();
    /// The sections as they were at the last `FindChanges`, and the ledger as it is now.
    void Save();

    /// What a reply carries.
    Shared<UserInfo> Show(Section::Set sections) const;

private:
    /// One for each section, the last for the ledger.
    using Texts = std::array<std::string, std::bit_width(Section::All) + 1>;

    void ReadLedger();
    void PutAside(std::string_view name, std::string& text, const std::string& fault);

    Database& database;
    TimeSpan ahead;
    bool isIncomplete = false;
    Texts stored, changed;
};

}  // namespace rovane
