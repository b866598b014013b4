#include "service/Account.h"

#include "core/Clock.h"
#include "core/Host.h"
#include "core/Json.h"
#include "profile/Session.h"
#include "service/Arena.h"
#include "service/Database.h"

namespace rovane {

void Ledger::Answered::Describe(Class<Answered>& c) {
    FIELD(request);
    FIELD(reply);
    FIELD(sections);
}

void Ledger::Describe(Class<Ledger>& c) {
    FIELD(lastId);
    FIELD(day);
    FIELD(season);
    FIELD(unseen);
    FIELD(answered);
    FIELD(hasSeenOffers);
    FIELD(farmBonus);
    FIELD(lastReport);
    FIELD(crew);
    FIELD(arena);
}

static constexpr std::string_view ledgerKey = "ledger";

Account::Account(Database& database, std::int64_t number)
    : number(number), gid(std::to_string(number)), database(database) {
    Database::Query query(database, "SELECT name, text FROM section WHERE account = ?");
    query.Bind(number);
    while (query.Next()) {
        const std::string name = query.Text(0);
        if (name == ledgerKey) stored.back() = query.Text(1);
        for (std::size_t i = 0; i < Section::List().size(); ++i)
            if (name == Section::List()[i].key) stored[i] = query.Text(1);
    }
    marked = stored;
    Read(stored);
}

std::string Account::NewId() {
    return gid + "-" + std::to_string(++ledger.lastId);
}

Account::Texts Account::Write() const {
    Texts texts;
    for (std::size_t i = 0; i < Section::List().size(); ++i) {
        const FieldInfo& field = *Section::List()[i].field;
        texts[i] = Json::WriteValue(*field.type, field.In(static_cast<const void*>(user.Get())));
    }
    texts.back() = Json::Write(ledger);
    return texts;
}

void Account::Read(const Texts& texts) {
    user = New<UserInfo>();
    user->GID = gid;
    Database::Query query(database, "SELECT registered, last_login FROM account WHERE number = ?");
    if (query.Bind(number).Next()) {
        user->RegisterTime = {query.Integer(0)};
        user->LastLoginTime = {query.Integer(1)};
    }
    for (std::size_t i = 0; i < Section::List().size(); ++i) {
        if (texts[i].empty()) continue;
        const FieldInfo& field = *Section::List()[i].field;
        const Json::Document document(texts[i]);
        Json::Reader().Read(*field.type, field.In(user.Get()), document.Root());
    }
    ledger = texts.back().empty() ? Ledger() : Json::Read<Ledger>(texts.back());
    Single<Session>().user = user;
}

void Account::Mark() {
    marked = Write();
}

void Account::BackToMark() {
    Read(marked);
}

Section::Set Account::GetChanges() const {
    Section::Set changes = Section::None;
    const Texts texts = Write();
    for (std::size_t i = 0; i < Section::List().size(); ++i)
        if (texts[i] != stored[i]) changes |= Section::List()[i].bit;
    return changes;
}

void Account::Save() {
    Texts texts = Write();
    for (std::size_t i = 0; i < texts.size(); ++i) {
        if (texts[i] == stored[i]) continue;
        const std::string_view name = i < Section::List().size() ? Section::List()[i].key : ledgerKey;
        database.Run("INSERT OR REPLACE INTO section (account, name, text) VALUES (?, ?, ?)", number, name,
                     texts[i]);
    }
    stored = std::move(texts);
}

Shared<UserInfo> Account::Show(Section::Set sections) const {
    const auto copy = New<UserInfo>();
    copy->ServerTimeTick = UtcNow().ticks;
    copy->RegisterTime = user->RegisterTime;
    for (const Section::Info& section : Section::List())
        if (sections & section.bit)
            section.field->type->assign(section.field->In(copy.Get()), section.field->In(user.Get()));
    if (sections & Section::PvpSeason) copy->BxhPvp = GetRanking(*user);
    return copy;
}

}  // namespace rovane
