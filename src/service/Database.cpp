#include "service/Database.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

namespace rovane {

/// The accounts are for the service alone: SQLite gives the files beside it the same rights.
static void MakePrivate(const std::string& file) {
    const int made = open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    if (made >= 0) close(made);
    for (const char* end : {"", "-wal", "-shm"}) chmod((file + end).c_str(), 0600);
}

Database::Database(const std::string& file) {
    if (file != ":memory:") MakePrivate(file);
    if (sqlite3_open(file.c_str(), &handle) != SQLITE_OK) {
        const std::string reason = sqlite3_errmsg(handle);
        Close();
        throw Error(file + ": " + reason);
    }
    sqlite3_busy_timeout(handle, 5000);  // whoever looks into the file meanwhile
    try {
        // A commit is on the disk before anybody hears of it: it outlives the program and the machine's
        // power.
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = FULL");
    } catch (const Error& error) {
        Close();
        throw Error(file + ": " + error.what());
    }
}

Database::~Database() {
    Close();
}

void Database::Close() {
    for (const auto& [sql, statement] : statements) sqlite3_finalize(statement);
    sqlite3_close_v2(handle);
}

void Database::Fail() const {
    // SQLite can't always tell a full disk from a broken one, and he who starts the game sees only this.
    const int kind = sqlite3_errcode(handle) & 0xff;
    const bool hasRoom = kind != SQLITE_FULL && kind != SQLITE_IOERR;
    throw Error(sqlite3_errmsg(handle) + std::string(hasRoom ? "" : ". Is the disk full? Make some room."));
}

std::int64_t Database::LastRow() const {
    return sqlite3_last_insert_rowid(handle);
}

Database::Query::Query(Database& database, const char* sql) : database(database) {
    sqlite3_stmt*& kept = database.statements[sql];
    if (!kept && sqlite3_prepare_v2(database.handle, sql, -1, &kept, nullptr) != SQLITE_OK) database.Fail();
    statement = kept;
}

Database::Query::~Query() {
    sqlite3_reset(statement);
    sqlite3_clear_bindings(statement);
}

Database::Query& Database::Query::Bind(std::string_view value) {
    if (sqlite3_bind_text64(statement, ++bound, value.data() ? value.data() : "", value.size(),
                            SQLITE_TRANSIENT, SQLITE_UTF8) != SQLITE_OK)
        database.Fail();
    return *this;
}

Database::Query& Database::Query::Bind(std::int64_t value) {
    if (sqlite3_bind_int64(statement, ++bound, value) != SQLITE_OK) database.Fail();
    return *this;
}

bool Database::Query::Next() {
    const int result = sqlite3_step(statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE) database.Fail();
    return result == SQLITE_ROW;
}

std::string Database::Query::Text(int column) const {
    const unsigned char* text = sqlite3_column_text(statement, column);
    return {reinterpret_cast<const char*>(text), std::size_t(sqlite3_column_bytes(statement, column))};
}

std::int64_t Database::Query::Integer(int column) const {
    return sqlite3_column_int64(statement, column);
}

Database::Transaction::Transaction(Database& database) : database(database) {
    database.Run("BEGIN IMMEDIATE");
}

Database::Transaction::~Transaction() {
    if (!isOpen) return;
    try {
        database.Run("ROLLBACK");
    } catch (const Error&) {  // it has failed so badly that SQLite rolled it back itself
    }
}

void Database::Transaction::Commit() {
    database.Run("COMMIT");
    isOpen = false;
}

}  // namespace rovane
