#pragma once

#include "core/Class.h"

namespace rovane {

/// The day's mini battles at the home base.
struct MiniBattleInfo {
    struct BattleInfo {
        std::string MapName;
        std::string BattleTime;  // a date as text, from which it can be fought
        bool IsWin = false;

        static void Describe(Class<BattleInfo>& c);
    };

    std::string GID;
    List<Shared<BattleInfo>> ListBattleInfo = List<Shared<BattleInfo>>::Empty();

    /// Whose alarm rings: the first of them, the others one after the other.
    List<Shared<BattleInfo>> GetDue() const;
    /// A day's schedule, with random maps and gaps.
    static Shared<MiniBattleInfo> GenMiniBattleInfo(const std::string& gid, int chapterIndex);

    static void Describe(Class<MiniBattleInfo>& c);
};

}  // namespace rovane
