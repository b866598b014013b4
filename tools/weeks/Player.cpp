/*
 * Plays the days of one player and reports on them. PlayDay starts five sessions; each looks after
 * the depot and then tries trips in order of preference until its ten minutes are nearly used up.
 * Spend takes time from the session and moves the clock alike. What has been counted on the way is
 * printed by Report, handed to AddUp and set back to zero; SumUp tells what AddUp has gathered.
 */
#include "Player.h"

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "core/Clock.h"
#include "core/Format.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/PVPSeasonData.h"

using namespace rovane;

constexpr double Session = 600, Day = 24 * 3600;
constexpr double beginnings[] = {0, 15000, 30000, 45000, 55000};  // from seven in the morning on

// The parameter has been moved from when the body runs, hence this->folder. As user refers into
// link, link has to be declared before it.
Player::Player(const Kind& kind, unsigned seed, std::string folder)
    : kind(kind), folder(std::move(folder)), link(seed), user(*link.user), dice(seed) {
    if (!this->folder.empty()) std::filesystem::create_directories(this->folder);
}

void Player::Spend(double seconds) {
    link.Wait(seconds);
    left -= seconds;
}

// With leaves 8 and returns 22 he misses days 8 to 21; with both at 0 he misses none.
bool Player::IsAway(int day) const {
    return day >= kind.leaves && day < kind.returns;
}

void Player::PlayDay(int day) {
    const DateTime morning = DateTime::At(2025, 1, 6, 7) + TimeSpan::FromDays(day - 1);
    if (IsAway(day)) return;
    for (int i = 0; i < int(std::size(beginnings)); ++i) {
        // Waits for a fixed hour, so a session that took too long does not shift the later ones,
        // and days away pass in one leap.
        link.Wait(std::max(0.0, (morning - UtcNow()).TotalSeconds() + beginnings[i]));
        const bool isLast = i + 1 == int(std::size(beginnings));
        // The first pause is 15000 - 0 - 600 = 14400 seconds; the last one reaches to the next
        // morning: 86400 - 55000 - 600 = 30800.
        PlaySession((isLast ? Day : beginnings[i + 1]) - beginnings[i] - Session);
    }
}

/// Ahead on the road when he can, else whatever brings what he lacks.
void Player::PlaySession(double pause) {
    constexpr double Shortest = 70, Longest = 150;  // time that a trip may take
    left = Session;
    link.Refresh();
    BuyOffers();
    FightInArena();
    while (left > Shortest) {
        LookAfterDepot(60);  // he will be back soon
        const bool hasTime = left > Longest;
        const bool isHungry = user.Gamer->Food < user.Gamer->MaxFood * 6 / 10;
        // Each success starts the loop again at the depot and the first choice. If nothing works,
        // half a minute passes, so that the loop still ends.
        if (hasTime && (DriveToMainMap() || (isHungry && DriveForFood()) || DriveForParts())) continue;
        if (DefendFence()) continue;
        if (hasTime && (DriveToSideMap() || FightInArena())) continue;
        Spend(30);
    }
    left = 0;
    LookAfterDepot(pause);
    SendScavengers();
}

// --- The table

const char* const Player::Heading =
    "| day | won on normal, hard, insane | player | office, tools, garage, store, tents | column | food; "
    "from fields, from fights | "
    "Handles, Springs, Bolts | gems | people | battles won, people lost; arena | made or raised | wants |\n"
    "|---|---|---|---|---|---|---|---|---|---|---|---|\n";

std::string Player::Report(int day) {
    int won[3] = {};
    // A chapter whose Diff is 2 adds to won[0] and won[1], but not to won[2].
    for (const Shared<ChapterData>& chapter : user.listChapter->ListChapter)
        for (int i = 0; i < 3; ++i) won[i] += chapter->Diff > i;
    const Column column = FillColumn(4);
    std::string row = Format("| {0} | {1} {2} {3} | {4} ", day, won[0], won[1], won[2], user.Gamer->Level);
    row += "|";
    for (const char* name : {"B_Headquarters", "B_WeaponWorkshop", "B_Vehicle", "B_FoodStorage", "B_Tent"})
        row += Format(" {0}", GetLevel(name));
    row += Format(" | {0} of level {1} ", column.crew, std::round(10 * column.level) / 10);
    row += Format("| {0}/{1}; {2}, {3} ", user.Gamer->Food, user.Gamer->MaxFood, harvested, foughtFor);
    row += Format("| {0} {1} {2} ", Count("VP_Blunt_Part"), Count("VP_Gun_Part"), Count("VP_Car_Part"));
    row += Format("| {0} | {1}/{2} ", user.Gamer->Gem, user.Gamer->Survivor, user.Gamer->MaxSurvivor);
    row += Format("| {0}/{1}, {2}; rank {3} ", victories, battles, fallen, user.pvpSeasonData->CurrrentRank);
    row += Format("| {0} | {1} |\n", steps, GetWish());
    // Has to come before the counters are cleared, as the sums are made from them.
    AddUp(day);
    battles = victories = fallen = steps = 0;
    harvested = foughtFor = 0;
    return row;
}

void Player::AddUp(int day) {
    sum.harvested += harvested;
    sum.foughtFor += foughtFor;
    if (sum.wonOn == 0 && !FindGoal().map) sum.wonOn = day;
    // Only a higher rank is taken, so rankOn stays the day on which the best one was first
    // reported.
    if (const int rank = user.pvpSeasonData->CurrrentRank; rank > sum.bestRank) {
        sum.bestRank = rank;
        sum.rankOn = day;
    }
    sum.wishless += GetWish() == "nothing";
    // Days away cannot be the poorest, and of equally poor days the first one stays.
    if (IsAway(day) || steps >= sum.fewestSteps) return;
    sum.fewestSteps = steps;
    sum.fewestOn = day;
}

std::string Player::SumUp() const {
    const std::string end = sum.wonOn > 0 ? Format("won on day {0}", sum.wonOn) : "not yet won";
    // At least 1, because it is a divisor. With 300 harvested and 100 fought for, the share is 100
    // * 100 / 400 = 25.
    const std::int64_t food = std::max<std::int64_t>(sum.harvested + sum.foughtFor, 1);
    return Format("{0}: the last map {1}; rank {2} on day {3}; ", kind.name, end, sum.bestRank, sum.rankOn) +
           Format("{0} % of the food from fights; ", 100 * sum.foughtFor / food) +
           Format("{0} things made or raised on the poorest day ({1}), nothing to want on {2} days\n",
                  sum.fewestSteps, sum.fewestOn, sum.wishless);
}
