#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace rovane {

/// Something that reads bytes which strangers have written. It may refuse them; it must not crash, hang or
/// fill the memory.
struct Reader {
    std::vector<std::string> seeds;  // such as are well
    std::function<void(std::string_view)> read;
};

Reader MakeRequestReader();
Reader MakeReplyReader();
Reader MakeCompactTextReader();
Reader MakePackReader();
Reader MakePictureReader();
Reader MakeSceneReader();
Reader MakeTableReader();

}  // namespace rovane
