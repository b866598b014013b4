#pragma once

#include <string_view>

namespace rovane {

/// The line on which a path like "Chapter1.MainMap[1].Index" ends, or its last step that the text has; 0: it
/// has none.
int FindJsonLine(std::string_view text, std::string_view path);

}  // namespace rovane
