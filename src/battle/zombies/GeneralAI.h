#pragma once

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"

namespace rovane {

/// What all zombies go by; zeros where the tables say nothing.
inline Shared<OtherConfig::GeneralAICfg> GetGeneralAI() {
    static const auto nothing = New<OtherConfig::GeneralAICfg>();
    const Shared<OtherConfig::GeneralAICfg>& config = Single<GameConfig>().OtherCfg->GeneralAI;
    return config ? config : nothing;
}

}  // namespace rovane
