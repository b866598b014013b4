#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Chest3DItem;
class PhanThuongItem;
struct PhanThuong;

/// One thing that an offer or a chest holds: a reward, or a chest.
class PTShopItem final : public Component {
public:
    void Set(const Shared<PhanThuong>& reward);
    void Set(const std::string& chest);
    std::string GetCode() const;  // of the reward
    void OnItemAvatarClick();

    static void Describe(Class<PTShopItem>& c);

private:
    Ref<PhanThuongItem> PTItem;
    Ref<Chest3DItem> C3DItem;
};

}  // namespace rovane
