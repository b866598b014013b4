/*
 * Holds one player's account in memory and keeps it in the database as one JSON text for each
 * section. `stored` is what was last read or written, `changed` is what is to be written, and the
 * last place of both belongs to the ledger. Reload builds the UserInfo and the ledger from
 * `stored`, which drops unsaved changes. FindChanges turns the user into texts again, and must run
 * before Save, which writes just the texts that differ.
 */
#include "service/Account.h"

#include <algorithm>
#include <cstdlib>

#include "core/Clock.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Json.h"
#include "core/Log.h"
#include "data/player/PVPSeasonData.h"
#include "profile/Session.h"
#include "service/Arena.h"
#include "service/Database.h"

namespace rovane {

void Ledger::Answered::Describe(Class<Answered>& c) {
    FIELD(request);
    FIELD(number);
    FIELD(reply);
    FIELD(sections);
}

void Ledger::Describe(Class<Ledger>& c) {
    FIELD(lastId);
    FIELD(now);
    FIELD(absence);
    FIELD(shift);
    FIELD(ahead);
    FIELD(day);
    FIELD(season);
    FIELD(state);
    FIELD(unseen);
    FIELD(answered);
    FIELD(farmBonus);
    FIELD(lastReport);
    FIELD(repairEnd);
    FIELD(crew);
    FIELD(arena);
}

static constexpr std::string_view ledgerKey = "ledger";

/// What passes or can be found again. The other sections are the player's work, which only a person can mend.
constexpr Section::Set passing = Section::Daily | Section::Radio | Section::DoiHinh | Section::Crops |
                                 Section::MiniBattle | Section::DailyMission | Section::Blueprint |
                                 Section::PvpSeason | Section::Mail | Section::Shop;

Account::Account(Database& database, std::int64_t number)
    : number(number), gid(std::to_string(number)), database(database) {
    // Rows whose name is neither a section nor the ledger are passed over, such as the copies that
    // PutAside leaves.
    Database::Query query(database, "SELECT name, text FROM section WHERE account = ?");
    query.Bind(number);
    while (query.Next()) {
        const std::string name = query.Text(0);
        if (name == ledgerKey) stored.back() = query.Text(1);
        for (std::size_t i = 0; i < Section::List().size(); ++i)
            if (name == Section::List()[i].key) stored[i] = query.Text(1);
    }
    changed = stored;
    Reload();
}

void Account::SetAhead(TimeSpan ofMachine) {
    // Only the difference is passed on: from 10 minutes ahead to 15, the clock moves by 5.
    MoveClock(ofMachine - ahead);
    ahead = ofMachine;
}

// For account 7 with lastId 41 this gives "7-42". ReadLedger looks for this very form when it has
// to find the last number again.
std::string Account::NewId() {
    return gid + "-" + std::to_string(++ledger.lastId);
}

void Account::Reload() {
    user = New<UserInfo>();
    user->GID = gid;
    Database::Query query(database, "SELECT registered, last_login FROM account WHERE number = ?");
    if (query.Bind(number).Next()) {
        user->RegisterTime = {query.Integer(0)};
        user->LastLoginTime = {query.Integer(1)};
    }
    for (std::size_t i = 0; i < Section::List().size(); ++i) {
        // A section without text keeps what a new UserInfo has.
        if (stored[i].empty()) continue;
        const Section::Info& section = Section::List()[i];
        void* const value = section.field->In(user.Get());
        try {
            const Json::Document document(stored[i]);
            Json::Reader().Read(*section.field->type, value, document.Root());
        } catch (const Json::Error& error) {
            if (!(section.bit & passing))
                throw std::runtime_error(
                    Format("account {0} is damaged in '{1}': {2}", gid, section.key, error.what()));
            // The reader may have filled part of the value before it failed.
            section.field->type->clear(value, true);
            PutAside(section.key, stored[i], error.what());
        }
    }
    ReadLedger();
    Single<Session>().user = user;
}

void Account::PutAside(std::string_view name, std::string& text, const std::string& fault) {
    Log::Error(Format("account {0} is damaged in '{1}', which begins anew: {2}", gid, name, fault));
    database.Run("INSERT OR REPLACE INTO section (account, name, text) VALUES (?, ?, ?)", number,
                 Format("damaged {0}", name), text);
    // `text` is the entry in `stored`. It is emptied only after its copy is written, and the new
    // value then differs from it and gets saved.
    text.clear();
    isIncomplete = true;
}

void Account::ReadLedger() {
    ledger = {};
    try {
        if (!stored.back().empty()) ledger = Json::Read<Ledger>(stored.back());
    } catch (const Json::Error& error) {
        PutAside(ledgerKey, stored.back(), error.what());
        ledger.season = GetSeason()->TimeStartPVPSeason;
        // The opening quote keeps account 12 from finding "112-5". If the texts hold "7-3" and
        // "7-41", lastId becomes 41 and the next id is new to them.
        const std::string id = "\"" + gid + "-";  // see NewId
        for (const std::string& text : stored)
            for (std::size_t at = text.find(id); at != text.npos; at = text.find(id, at + 1))
                ledger.lastId = std::max(ledger.lastId, std::atoi(text.c_str() + at + id.size()));
    }
}

// Compares texts, so a value changed and set back is no change. The database is not touched here.
Section::Set Account::FindChanges() {
    Section::Set changes = Section::None;
    for (std::size_t i = 0; i < Section::List().size(); ++i) {
        const Section::Info& section = Section::List()[i];
        changed[i] = Json::WriteValue(*section.field->type, section.field->In(user.Get()));
        if (changed[i] != stored[i]) changes |= section.bit;
    }
    return changes;
}

void Account::Save() {
    // The ledger's place is left out, for a change in it alone is no new state. The count is part
    // of the ledger and must rise before that is written as JSON.
    if (!std::equal(changed.begin(), changed.end() - 1, stored.begin())) ++ledger.state;
    changed.back() = Json::Write(ledger);
    for (std::size_t i = 0; i < changed.size(); ++i) {
        if (changed[i] == stored[i]) continue;
        const std::string_view name = i < Section::List().size() ? Section::List()[i].key : ledgerKey;
        database.Run("INSERT OR REPLACE INTO section (account, name, text) VALUES (?, ?, ?)", number, name,
                     changed[i]);
    }
    // Last, so that if a write throws, `stored` still differs and the next Save tries again.
    stored = changed;
}

Shared<UserInfo> Account::Show(Section::Set sections) const {
    const auto copy = New<UserInfo>();
    copy->ServerTimeTick = UtcNow().ticks;
    copy->RegisterTime = user->RegisterTime;
    for (const Section::Info& section : Section::List())
        if (sections & section.bit)
            section.field->type->assign(section.field->In(copy.Get()), section.field->In(user.Get()));
    // The ranking and the season are not part of the stored sections, so they are added here.
    if (sections & Section::PvpSeason) {
        copy->BxhPvp = GetRanking(*user);
        copy->ServerCfg = GetSeason();
    }
    return copy;
}

}  // namespace rovane
