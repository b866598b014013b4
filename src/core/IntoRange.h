#pragma once

#include "core/Class.h"

namespace rovane {

/// For records that strangers have written: takes empty entries out of their lists, and brings numbers into
/// the range that their fields name. The same in all that they hold.
void BringIntoRange(const Type& type, void* value);

}  // namespace rovane
