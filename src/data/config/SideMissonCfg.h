/*
 * Declares a side mission as plain data: where it takes place, its condition, its enemies, and the
 * rewards it offers and pays. The condition and the kill goal are objects of their own, held
 * through Shared and described separately.
 */
#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

// A declaration is enough for the Shared lists below; the .cpp includes the full type before it
// registers them.
struct PhanThuong;

// An older form of side missions: no table, message or rule holds them.

struct ConditionSideMission {
    std::string ChaperName;
    float Percent = 0;
    std::string PreMissonFn;

    static void Describe(Class<ConditionSideMission>& c);
};

struct SideMissonCfg {
    struct CollectionClass {
        std::string EnemyName;
        int KillCount = 0;

        static void Describe(Class<CollectionClass>& c);
    };

    std::string GameScene;
    int EnemyLevel = 0;
    float SpawnRate = 0;
    // The cast starts the field at the enum's zero value without naming an enumerator.
    SideMissionRemoveOnPlay RemoveOnPlay = SideMissionRemoveOnPlay(0);
    Shared<ConditionSideMission> Condition;
    SideMissionType Type = SideMissionType(0);
    List<Shared<PhanThuong>> OfferItem;
    List<Shared<PhanThuong>> Reward;
    Shared<CollectionClass> CollectionCfg;
    int Time = 0;
    std::string Poisition;

    static void Describe(Class<SideMissonCfg>& c);
};

}  // namespace rovane
