#pragma once

#include "core/Class.h"

namespace rovane {

struct PhanThuong;

/// A scavenging site.
struct MapScavengeData {
    MapScavengeData() = default;
    explicit MapScavengeData(const std::string& chapter) : Chapter(chapter) {}

    std::string GID;
    std::string ID;
    DateTime RemoveTime;
    DateTime FinishTimeSca;  // when those sent there are back; none while nobody is
    List<Shared<PhanThuong>> ListPhanThuong;
    std::string Chapter;
    int Survivor = 0;
    int PositionIdx = 0;  // place of its icon

    /// A new site with random goods. Without scavenging settings for the chapter: none.
    static Shared<MapScavengeData> RandomInfo(const std::string& gid, const std::string& chapter);

    static void Describe(Class<MapScavengeData>& c);
};

/// Held by no part of the player's data.
struct ScavengerData {
    std::string LocationNow;
    std::string LastTimeScavengerComplete;  // a date as text

    /// Called by nothing.
    static bool CheckDifferent(const Shared<ScavengerData>& a, const Shared<ScavengerData>& b);

    static void Describe(Class<ScavengerData>& c);
};

}  // namespace rovane
