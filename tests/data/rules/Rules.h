#pragma once

#include <gmock/gmock.h>

#include "core/Host.h"
#include "core/Json.h"
#include "core/TestHost.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"

namespace rovane {

/// A side with empty tables; each test fills what it asks.
struct Rules : testing::Test {
    TestHost host;
    GameConfig& config = Single<GameConfig>();
};

/// A table, record or list from its text: Fill(config.m_weaponCfg, R"({...})").
template <class T>
void Fill(T& value, const char* json) {
    value = Json::Read<T>(json);
}

/// "Food 13, Weapon BAT 1"
inline std::string Print(const List<Shared<PhanThuong>>& rewards) {
    std::string text;
    for (const Shared<PhanThuong>& each : rewards)
        text += (text.empty() ? "" : ", ") + NameOf(each->Loai) +
                (each->Name.empty() ? "" : " " + each->Name) + " " + std::to_string(each->Count);
    return text;
}

}  // namespace rovane
