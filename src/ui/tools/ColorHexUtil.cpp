/*
 * Writes red, green and blue as two hexadecimal digits apiece.
 */
#include "ui/tools/ColorHexUtil.h"

#include <algorithm>

#include "core/Numbers.h"

namespace rovane::ColorHexUtil {

char HexDigit(int value) {
    return "0123456789ABCDEF"[value & 15];
}

std::string ColorToHex(const Color& color) {
    std::string text;
    for (const float channel : {color.r, color.g, color.b}) {
        // Fractions are cut off: 0.5 becomes 127, or "7F". Clamping keeps channels outside 0 to 1
        // at two digits.
        const int value = std::clamp(Truncate(channel * 255), 0, 255);
        text += HexDigit(value / 16);
        text += HexDigit(value % 16);
    }
    return text;
}

}  // namespace rovane::ColorHexUtil
