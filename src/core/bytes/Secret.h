#pragma once

#include <string>

namespace rovane {

/// 32 letters that nobody can guess and that never come twice, whatever the seed of all other chance.
std::string MakeSecret();

}  // namespace rovane
