#include "core/Texts.h"

#include "data/GameConfig.h"

// What the player reads, and names of pictures.
namespace rovane {

std::string GameConfig::GetDisplayName(const std::string& code) {
    return L("TenHienThi_" + code);
}

std::string GameConfig::GetDescription(const std::string& code) {
    return L("MoTa_" + code);
}

}  // namespace rovane
