#pragma once

#include <string_view>

namespace rovane::Log {

void Info(std::string_view message);
void Warning(std::string_view message);
void Error(std::string_view message);

}  // namespace rovane::Log
