#pragma once

#include <string_view>

/// How somebody plays.
struct Kind {
    std::string_view name;
    double skill = 0;    // levels that his orders are worth in a battle
    double courage = 0;  // so many levels below the recommended one he still tries a main map
    bool watchesAdverts = true;
    bool spendsGems = false;
    int leaves = 0, returns = 0;  // days; the first ones are played by everybody
};

inline constexpr Kind kinds[] = {
    {"careful"},
    {.name = "careless", .skill = -1, .courage = 2, .watchesAdverts = false},
    {.name = "spending", .spendsGems = true},
    {.name = "returning", .leaves = 8, .returns = 22},
};
