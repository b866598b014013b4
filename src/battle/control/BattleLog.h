#pragma once

#include <string>
#include <unordered_map>

#include "engine/scene/Object.h"

namespace rovane {

class UnitBase;

/// Tells on stdout how a battle goes: its preparation, whatever units begin to do, who lives in each second,
/// and the result. For scripted runs and whoever tunes a level; stands beside the battle's controller.
class BattleLog final : public Component {
public:
    /// A line for each unit: its id, kind, state and target, and whom a vehicle waits for. Before them one
    /// when time stands still.
    static List<std::string> TellUnits();

    void OnLateFrame() override;
    static void Describe(Class<BattleLog>& c);

private:
    void WriteChanges();
    void WriteLiving();

    float progress = -1;
    struct Known {
        int id = -1;
        std::string activity;
    };
    std::unordered_map<Ref<UnitBase>, Known> units;
    float second = 0;
    bool isOver = false;
};

}  // namespace rovane
