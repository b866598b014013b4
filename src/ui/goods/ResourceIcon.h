#pragma once

#include "data/Enums.h"

namespace rovane {

/// The sprite of a reward that is counted; of goods that are used up `itemName`; empty for all others.
std::string GetResourceIcon(LoaiPhanThuong kind, const std::string& itemName = "");

}  // namespace rovane
