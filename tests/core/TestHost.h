#pragma once

#include <gtest/gtest.h>

#include <ostream>

#include "core/Clock.h"
#include "core/Host.h"
#include "core/List.h"
#include "core/Random.h"

namespace rovane {

/// Failing tests show times as such.
inline void PrintTo(DateTime time, std::ostream* out) {
    *out << time.ToText() << " (" << time.ticks << ")";
}

/// Fails the running test for every logged error that it did not announce, and for every announced one that
/// did not come.
class ErrorWatch final : public Log::Listener {
public:
    ~ErrorWatch() override {
        for (const std::string& part : expected) ADD_FAILURE() << "no error was logged with: " << part;
    }
    void Expect(std::string part) { expected.push_back(std::move(part)); }
    void AllowAll() { allowsAll = true; }

    void OnLog(Log::Level level, std::string_view message) override {
        if (level != Log::Level::Error) return Log::Print(level, message);
        for (auto each = expected.begin(); each != expected.end(); ++each) {
            if (message.find(*each) == message.npos) continue;
            expected.erase(each);
            return;
        }
        if (!allowsAll) ADD_FAILURE() << "logged error: " << message;
    }

private:
    std::vector<std::string> expected;
    bool allowsAll = false;
};

/// A side of the program for one test: 6 January 2025, 12:00 UTC, until `MoveClock`; seed 1; nothing saved,
/// no texts. With it end its `Single` objects.
class TestHost {
public:
    TestHost() {
        SetClock(DateTime::At(2025, 1, 6, 12));
        Random::Seed(1);
    }
    /// Allows one logged error that contains `part`, and demands it.
    void ExpectError(std::string part) { watch.Expect(std::move(part)); }
    /// For spoilt data that makes no end of errors.
    void AllowErrors() { watch.AllowAll(); }

private:
    ErrorWatch watch;
    Host host{&watch};
    HostScope scope{host};
};

}  // namespace rovane
