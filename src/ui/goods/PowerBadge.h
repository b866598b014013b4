#pragma once

#include "engine/scene/Object.h"
#include "ui/goods/SortType.h"

namespace rovane {

class Label;
class Sprite;

/// What a weapon is worth in attack or defence, on its icon, while the list is ordered by that.
class PowerBadge final : public Component {
public:
    void Show(SortType order, float attack, float defence);  // nothing for the other orders
    void Show(SortType order, const WeaponData& weapon);
    void Show(SortType order, const std::string& code, int level);  // of one that nobody has made yet
    void Hide() { Show(SortType::Level, 0.f, 0.f); }

    static void Describe(Class<PowerBadge>& c);

private:
    Ref<Label> PowerLbl;
    Ref<Sprite> PowerIcon;
};

}  // namespace rovane
