#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Sprite;
struct DongThuocTinhCfg;

/// One bonus that a vehicle gives its crew; grey until the vehicle has the level for it.
class DTTItem final : public Component {
public:
    void Set(const Shared<DongThuocTinhCfg>& line, bool isEnable);
    void OnClick();  // says it in words

    std::string ToolTipText;

    static void Describe(Class<DTTItem>& c);

private:
    Ref<Sprite> TypeSprite;
    Ref<Sprite> RaritySprite;
    Shared<DongThuocTinhCfg> mCfg;
    bool mIsEnable = false;
};

}  // namespace rovane
