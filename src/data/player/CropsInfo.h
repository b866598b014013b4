#pragma once

#include "core/Class.h"
#include "core/DateTime.h"

namespace rovane {

/// What grows in the farm's fields.
struct CropsInfo {
    CropsInfo() = default;
    explicit CropsInfo(const std::string& gid) : GID(gid) {}

    std::string GID;
    std::string VPName;
    std::string NextVPName;
    std::string ThoiGianThuHoach;  // harvest time, a date as text
    int NumField = 0;

    /// One that cannot be read counts as long past, so that the farm goes on.
    DateTime GetHarvestTime() const;
    int GetFoodCanHavest() const;
    bool IsRipe() const;
    /// The base map must be drawn anew. Harvest times may differ by 5 seconds. Called by nothing.
    static bool CheckDifferent(const Shared<CropsInfo>& a, const Shared<CropsInfo>& b);

    static void Describe(Class<CropsInfo>& c);
};

}  // namespace rovane
