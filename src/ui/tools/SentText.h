#pragma once

#include "core/Texts.h"

namespace rovane {

/// Words that the service has sent: the key of a text, which the player reads in his own language, or the
/// words themselves.
inline std::string GetSentText(const std::string& sent) {
    return Texts::Has(sent) ? L(sent) : sent;
}

}  // namespace rovane
