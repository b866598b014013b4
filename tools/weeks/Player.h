#pragma once

#include <random>
#include <string>
#include <vector>

#include "Kind.h"
#include "Link.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"

namespace rovane {
struct DailyMissionCfg;
struct MapData;
}  // namespace rovane

/// Plays five times ten minutes a day: first he looks after the depot, then he drives out. What he does and
/// in which order is written as he would say it; whether it works is the service's business.
class Player {
public:
    /// The columns that he sends to the main maps are written into the folder, if any: for tools/battles.sh.
    Player(const Kind& kind, unsigned seed, std::string folder);
    void PlayDay(int day);
    std::string Report(int day);  // a row of the table, for the time since the last one
    std::string SumUp() const;    // all days that have been reported

    static const char* const Heading;

private:
    using Weapon = rovane::Shared<rovane::WeaponData>;
    using Vehicle = rovane::Shared<rovane::VehicleData>;
    using Rewards = rovane::List<rovane::Shared<rovane::PhanThuong>>;

    bool IsAway(int day) const;
    void PlaySession(double pause);  // seconds until the next one
    void Spend(double seconds);
    template <class Request>
    bool Tap(std::string_view endpoint, const Request& request) {
        Spend(4);
        return link.Send(endpoint, request);
    }

    // --- Depot.cpp
    void LookAfterDepot(double pause);
    void OpenBoxes();
    void FinishWork();
    bool IsWorthGems(rovane::DateTime end) const;
    bool Build();
    bool MakeWeapon();
    bool RaiseWeapon();
    bool MakeVehicle();
    bool RaiseVehicle();
    void TendFields(double pause);
    void CompleteMissions();
    bool PrepareTrade(const rovane::DailyMissionCfg& mission, Rewards& goods);
    void FetchFinds();
    void SendScavengers();
    void BuyOffers();
    void BuyBestChest();

    // --- Trips.cpp
    struct Column {
        rovane::UserInfo::Column vehicles = rovane::UserInfo::Column::Empty();
        rovane::List<std::string> ids = rovane::List<std::string>::Empty();
        int crew = 0;
        double level = 0;    // of its weapons, on average
        double counted = 0;  // the same as the question before a mission counts it: rare ones for more
    };
    Column FillColumn(int vehicles, int crew = 99) const;
    struct Goal {
        rovane::Shared<rovane::MapData> map;  // none: all are won
        int difficulty = 0, level = 99, soldiers = 0;
        std::string name;
    };
    Goal FindGoal() const;
    /// With weapons so many levels above those that the map is made for.
    bool Fight(const rovane::Shared<rovane::MapData>& map, const Column& column, double above, double seconds,
               int kills, int waves = 0, const Rewards& goods = nullptr);
    bool DriveToMainMap();
    void Keep(const Column& column, const Goal& goal) const;
    bool DriveToSideMap();
    bool DriveForFood();
    bool DriveForParts();
    bool DefendFence();
    bool FightInArena();

    // --- Wishes.cpp
    std::vector<Weapon> GetBestWeapons() const;  // by how far they can get, as many as a column seats
    int GetLimit(const Weapon& weapon) const;    // the level at which it ends
    rovane::Shared<rovane::BlueprintData> FindBetterBlueprint() const;
    bool IsAtLimit() const;       // nothing that he has gets any better
    std::string GetWish() const;  // what he would like most, or nothing
    int Count(const char* item) const;
    int GetLevel(const char* building) const;

    const Kind kind;
    const std::string folder;
    Link link;
    rovane::UserInfo& user;
    std::mt19937 dice;
    int defeats = 0;  // in a row, on main maps
    double left = 0;  // seconds of this session
    int fields = 2;   // built so far
    int steps = 0;    // things made better or new since the last report
    int battles = 0, victories = 0, fallen = 0;
    std::int64_t harvested = 0, foughtFor = 0;  // food since then

    struct Sum {
        int wonOn = 0;  // the day of the last main map; 0: not yet
        int bestRank = 0, rankOn = 0;
        int fewestSteps = 999, fewestOn = 0;
        int wishless = 0;  // days
        std::int64_t harvested = 0, foughtFor = 0;
    };
    void AddUp(int day);
    Sum sum;
};
