/*
 * Keeps the accounts, the identities that lead to them, and the table for the texts of their
 * sections. A login looks up its identity with `Find`; when that leads nowhere, `Create` gives a
 * number and `Link` ties the identity to it. `SetToken` then stores the digest of the token,
 * against which `IsToken` checks what it is given. Identities and tokens go through the same hash
 * before they reach the database.
 */
#include "service/Accounts.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include "core/Clock.h"
#include "core/Format.h"
#include "core/bytes/Digests.h"
#include "core/bytes/Secret.h"

namespace rovane {

Accounts::Accounts(const std::string& file) : database(file) {
    Database::Transaction transaction(database);
    // AUTOINCREMENT counts from 1 and never gives a number out twice, so 0 stays free to mean
    // nobody.
    database.Run(
        "CREATE TABLE IF NOT EXISTS account (number INTEGER PRIMARY KEY AUTOINCREMENT, registered INTEGER "
        "NOT NULL, "
        "last_login INTEGER NOT NULL, token TEXT NOT NULL)");
    // Kind and digest together are the key: an identity leads to one account at most, while an
    // account may have several of a kind.
    database.Run(
        "CREATE TABLE IF NOT EXISTS identity (kind TEXT NOT NULL, digest TEXT NOT NULL, account INTEGER NOT "
        "NULL, "
        "PRIMARY KEY (kind, digest)) WITHOUT ROWID");
    database.Run(
        "CREATE TABLE IF NOT EXISTS section (account INTEGER NOT NULL, name TEXT NOT NULL, text TEXT NOT "
        "NULL, "
        "PRIMARY KEY (account, name))");
    transaction.Commit();
}

static std::string DigestSecret(std::string_view text) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (EVP_Digest(text.data(), text.size(), digest, &size, EVP_sha256(), nullptr) != 1)
        throw std::runtime_error("no digest");
    return ToHex({reinterpret_cast<const char*>(digest), size});
}

std::int64_t Accounts::Find(std::string_view kind, std::string_view identity) {
    Database::Query query(database, "SELECT account FROM identity WHERE kind = ? AND digest = ?");
    return query.Bind(kind).Bind(DigestSecret(identity)).Next() ? query.Integer(0) : 0;
}

bool Accounts::HasIdentity(std::int64_t account, std::string_view kind) {
    Database::Query query(database, "SELECT 1 FROM identity WHERE account = ? AND kind = ?");
    return query.Bind(account).Bind(kind).Next();
}

void Accounts::Link(std::int64_t account, std::string_view kind, std::string_view identity) {
    // A pair that is already there breaks the primary key, so ask `Find` first.
    database.Run("INSERT INTO identity (kind, digest, account) VALUES (?, ?, ?)", kind,
                 DigestSecret(identity), account);
}

std::int64_t Accounts::Create() {
    // With a last login of 0 every dated message counts as later; the empty token matches no
    // digest.
    database.Run("INSERT INTO account (registered, last_login, token) VALUES (?, 0, '')", UtcNow().ticks);
    return database.LastRow();
}

DateTime Accounts::GetLastLogin(std::int64_t account) {
    Database::Query query(database, "SELECT last_login FROM account WHERE number = ?");
    return {query.Bind(account).Next() ? query.Integer(0) : 0};
}

std::string Accounts::MakeToken(std::string_view device, std::string_view number) {
    // A numbered request that is repeated must get the same token again, hence a digest instead of
    // a random secret.
    return number.empty() ? MakeSecret() : DigestSecret(Format("token {0} {1}", number, device));
}

void Accounts::SetToken(std::int64_t account, std::string_view token) {
    // This overwrites the last login too: whoever needs the earlier one must call `GetLastLogin`
    // before.
    database.Run("UPDATE account SET token = ?, last_login = ? WHERE number = ?", DigestSecret(token),
                 UtcNow().ticks, account);
}

bool Accounts::IsToken(std::int64_t account, std::string_view token) {
    Database::Query query(database, "SELECT token FROM account WHERE number = ?");
    if (token.empty() || !query.Bind(account).Next()) return false;
    const std::string expected = query.Text(0), given = DigestSecret(token);
    // The sizes are compared first because CRYPTO_memcmp reads that many bytes from both. Its time
    // does not depend on where they differ.
    return expected.size() == given.size() && CRYPTO_memcmp(expected.data(), given.data(), given.size()) == 0;
}

void Accounts::ForgetTokens() {
    // No digest is empty, so everybody has to sign in again; the identities stay.
    database.Run("UPDATE account SET token = ''");
}

}  // namespace rovane
