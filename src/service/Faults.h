#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace rovane {

/// What goes wrong on purpose, so that the game's answers to it can be seen and tested. TEXT is part of an
/// address, as "/EndBattle" or ":8420/rovane_pub/".
///   drop TEXT           the next such request is carried out, but its answer is lost
///   double TEXT         it arrives twice
///   delay TEXT SECONDS  it is late
///   spoil TEXT          somebody else answers in its place, with a page of his own
///   cut TEXT            only its first half arrives
///   fail TEXT           it is an error of the web server
///   off [TEXT]          nothing answers (there) any more ...
///   on                  ... until now; ends all other faults, too
class Faults {
public:
    /// False: not one of these.
    bool Set(std::string_view command);

    enum class Kind { None, Drop, Double, Delay, Spoil, Cut, Fail, Off };
    struct Fault {
        Kind kind = Kind::None;
        std::string address;
        float seconds = 0;
    };
    /// What happens to this request. All but `Off` happen once.
    Fault Take(std::string_view address);

private:
    std::vector<Fault> faults;
};

}  // namespace rovane
