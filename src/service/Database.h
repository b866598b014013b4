#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>

struct sqlite3;
struct sqlite3_stmt;

namespace rovane {

/// One SQLite file. Its SQL stands in the code; every value is bound, never written into it.
class Database {
public:
    class Error : public std::runtime_error {
    public:
        using std::runtime_error::runtime_error;
    };

    explicit Database(const std::string& file);  // ":memory:" for one that ends with the object
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;
    ~Database();

    /// A statement with its values, which gives one row after the other.
    class Query {
    public:
        Query(Database& database, const char* sql);
        Query(const Query&) = delete;
        Query& operator=(const Query&) = delete;
        ~Query();

        Query& Bind(std::string_view value);  // the next "?"
        Query& Bind(std::int64_t value);
        bool Next();  // false after the last row
        std::string Text(int column) const;
        std::int64_t Integer(int column) const;

    private:
        Database& database;
        sqlite3_stmt* statement;
        int bound = 0;
    };

    /// Carries out a statement that gives no rows.
    template <class... Values>
    void Run(const char* sql, const Values&... values) {
        Query query(*this, sql);
        (query.Bind(values), ...);
        while (query.Next()) {
        }
    }
    std::int64_t LastRow() const;

    /// All or nothing: what is not committed at its end never was.
    class Transaction {
    public:
        explicit Transaction(Database& database);
        Transaction(const Transaction&) = delete;
        Transaction& operator=(const Transaction&) = delete;
        ~Transaction();
        void Commit();

    private:
        Database& database;
        bool isOpen = true;
    };

private:
    void Close();
    [[noreturn]] void Fail() const;

    sqlite3* handle = nullptr;
    std::unordered_map<const char*, sqlite3_stmt*> statements;  // by the address of their SQL
};

}  // namespace rovane
