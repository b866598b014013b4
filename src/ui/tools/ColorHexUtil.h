#pragma once

#include <string>

#include "core/Maths.h"

/// Colours as labels take them between brackets.
namespace rovane::ColorHexUtil {

std::string ColorToHex(const Color& color);  // "FF8000"; without its alpha
char HexDigit(int value);

}  // namespace rovane::ColorHexUtil
