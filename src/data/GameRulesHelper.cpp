#include "data/GameRulesHelper.h"

#include "core/Random.h"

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

List<int> GameRulesHelper::GetRandomDistinctIndices(int n, int count) {
    List<int> chosen = List<int>::Empty();
    while (chosen.Count() < n && chosen.Count() < count) {
        // The draw counts the free numbers; step over those taken until none is in the way.
        int number = GetRandom(n - chosen.Count());
        while (chosen.Contains(number)) ++number;
        chosen.Add(number);
    }
    return chosen;
}

}  // namespace rovane
