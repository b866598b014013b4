#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class BluePrintsAvatar;
class ItemAvatar;
class Label;
struct PhanThuong;

/// One part of a cost: what it is, how much the player has and how much is needed.
class RequirementItem final : public Component {
public:
    bool setData(const Shared<PhanThuong>& itemRequire);  // true: there is too little
    void OnItemClick(const Ref<ItemAvatar>& ava);

    Shared<PhanThuong> itemRequire;

    void OnCreate() override;
    static void Describe(Class<RequirementItem>& c);

private:
    Ref<ItemAvatar> ava;
    Ref<BluePrintsAvatar> blueAva;
    Ref<Label> lbInfo;
};

}  // namespace rovane
