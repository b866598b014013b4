/*
 * Turns uniform draws into the game's rolls and adjusts rewards and positions by configured
 * values. For a bonus box, table rows become weighted rewards, and PickWeightedReward then draws
 * them from a shrinking pool. The scouting bonus takes another path: it finds the hut, reads its
 * percentage for the hut's level and rewrites the counts of the rewards passed in. The functions
 * keep no state of their own; tables come from the GameConfig singleton.
 */
#include "data/GameRulesHelper.h"

#include <cmath>
#include <numbers>

#include "core/Format.h"
#include "core/GameUtils.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "core/Random.h"
#include "data/AtLevel.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/BuildingCfg.h"
#include "data/config/RuongConfig.h"
#include "data/player/BuildingInfo.h"

namespace rovane {

int GameRulesHelper::GetRandom(int min, int max) {
    return Random::Int(min, max);
}

int GameRulesHelper::GetRandom(int max) {
    return Random::Int(0, max);
}

float GameRulesHelper::GetRandomFloat(float min, float max) {
    return Random::Float(min, max);
}

/// A share of 1 that never reaches it.
static double GetShare() {
    // A power of two divides exactly in a double, so the largest result is 1 - 1/2^30 and rounding
    // cannot lift it to 1.
    constexpr int steps = 1 << 30;
    return double(Random::Int(0, steps)) / steps;
}

double GameRulesHelper::RandomGaussian(int mean, float deviation) {
    // Box-Muller: one share gives the distance from the mean, the other the angle. Taking 1 -
    // share keeps the logarithm's argument above 0, so the length stays finite, at most about 6.45
    // deviations.
    const double length = std::sqrt(-2 * std::log(1 - GetShare()));
    return mean + deviation * length * std::sin(2 * std::numbers::pi * (1 - GetShare()));
}

List<int> GameRulesHelper::GetRandomDistinctIndices(int n, int count) {
    List<int> chosen = List<int>::Empty();
    // With k numbers taken, the draw is below n - k and can step over at most k, so the result
    // stays below n. For n = 4 with 1 and 2 taken, a draw of 1 moves on to 3.
    while (chosen.Count() < n && chosen.Count() < count) {
        // The draw counts the free numbers; step over those taken until none is in the way.
        int number = GetRandom(n - chosen.Count());
        while (chosen.Contains(number)) ++number;
        chosen.Add(number);
    }
    return chosen;
}

Shared<PhanThuong> GameRulesHelper::PickWeightedReward(const List<Shared<PhanThuong>>& rewards) {
    int sum = 0;
    for (const Shared<PhanThuong>& each : rewards) sum += each->Tyle;
    int drawn = GetRandom(sum);
    // Walks the weights as adjoining segments. With weights 5, 3 and 2, a draw of 6 passes the
    // first, becomes 1 and falls within the 3 of the second. An entry of weight 0 has no width and
    // is never returned. The result is the list's own object, not a copy.
    for (const Shared<PhanThuong>& each : rewards) {
        if (drawn < each->Tyle) return each;
        drawn -= each->Tyle;
    }
    return nullptr;
}

Shared<HopData> GameRulesHelper::RollBonusBox(const std::string& key) {
    List<Shared<PhanThuong>> pool;
    for (const Shared<PhanThuongBonusCfg>& row : Single<GameConfig>().m_PTBonus[key]) {
        // Fresh objects for each call, so taking them out of the pool or changing them later
        // leaves the configuration rows alone.
        const Shared<PhanThuong> blueprint =
            PhanThuong::Make(LoaiPhanThuong::BluePrints, 1, row->BlueprintName);
        blueprint->Tyle = row->Tyle;
        blueprint->Level = row->Level;
        blueprint->BaseLevel = row->BaseLevel;
        pool.Add(blueprint);
    }
    const Shared<HopData> box = New<HopData>();
    for (int i = 0; i < 3; ++i) {
        const Shared<PhanThuong> picked = PickWeightedReward(pool);
        if (!picked) break;  // a short table, or only rows without weight are left
        // Drawing without replacement: a row fills at most one place, and the next pick weighs
        // only what remains. After the 5 of 5, 3 and 2 is gone, the next sum is 5.
        pool.Remove(picked);
        box->ListPt.Add(picked);
    }
    return box;
}

List<Shared<PhanThuong>> GameRulesHelper::ApplyScoutingBonus(const List<Shared<BuildingInfo>>& buildings,
                                                             const List<Shared<PhanThuong>>& rewards) {
    Shared<BuildingInfo> hut;
    // The first hut in the list counts; further ones add nothing.
    for (const Shared<BuildingInfo>& each : buildings)
        if (!hut && IsScoutingHut(*each)) hut = each;
    if (!hut || rewards.IsEmpty()) return rewards;

    const List<std::int64_t>& percents = Single<GameConfig>().m_buildingCfg[hut->Name]->ValueByLevel;
    // 25 percent gives a factor of 1.25.
    const float factor = float(AtLevel(percents, hut->Level)) / 100 + 1;
    // The first reward decides for all: food is cut to whole numbers; anything else stays as it is while
    // nothing is over, and gets one more once a whole one is.
    const bool isFood = rewards[0]->Loai == LoaiPhanThuong::Food;
    const float first = float(rewards[0]->Count);
    const float over = std::fmod(factor * first, first);
    // The negated test also catches a first count of 0, where fmod yields NaN, and returns before
    // any count is touched.
    if (!isFood && !(over > 0)) return rewards;
    // At 25 percent a count of 10 becomes 12 for food and 13 otherwise, since 2.5 is over. The
    // objects are shared with the caller, so a second call would raise the raised counts again.
    for (const Shared<PhanThuong>& each : rewards)
        each->Count = TruncateToLong(factor * float(each->Count)) + (!isFood && over >= 1);
    return rewards;
}

bool GameRulesHelper::IsScoutingHut(const BuildingInfo& building) {
    return building.Name == "B_ScoutingHut"_building;
}

std::string GameConfig::JitterPositionText(const std::string& text, float range, bool jitterX, bool jitterY,
                                           bool jitterZ) {
    float place[3];
    if (!GameUtils::ParseNumbers(text, place, 3)) return text;
    const bool moves[] = {jitterX, jitterY, jitterZ};
    // Subtracting half the range centres the shift: a range of 4 moves a coordinate by -2 to 2.
    // Axes that are switched off keep their parsed value but are still written out in the new
    // format.
    for (int i = 0; i < 3; ++i)
        if (moves[i]) place[i] += GameRulesHelper::GetRandomFloat(0, range) - range * 0.5f;
    return Format("({0}, {1}, {2})", place[0], place[1], place[2]);
}

}  // namespace rovane
