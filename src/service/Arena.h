#pragma once

#include "core/Shared.h"

namespace rovane {

struct ServerConfig;

/// The season of this moment: they follow each other without a break, two weeks each.
Shared<ServerConfig> GetSeason();

}  // namespace rovane
