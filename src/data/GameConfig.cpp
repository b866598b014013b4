#include "data/GameConfig.h"

#include "data/config/OtherConfig.h"
#include "data/config/ShopConfig.h"

namespace rovane {

GameConfig::GameConfig() : ShopCfg(New<ShopConfig>()), OtherCfg(New<OtherConfig>()) {}

}  // namespace rovane
