#pragma once

#include "core/Vec.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;

/// Attack, defence and their sum, of a weapon or a whole column. A change counts up in green or down in red.
class PowerWeaponItem final : public Component {
public:
    void Set(int atkpower, int def, int rarity);
    void SetPower(int atkpower, int def);  // while it is hidden, it keeps what it shows
    void SetRarity(int rarity);
    void MarkBonus(bool isInAttack, bool isInDefence);  // which of them a vehicle adds to

    void OnEnable() override;
    static void Describe(Class<PowerWeaponItem>& c);

private:
    Routine TweenPower(int attack, int defence);
    void EndFlash(float duration);

    Ref<Label> TotalPowerLabel;
    Ref<Label> RarityLabel;
    Ref<Label> AtkLabel;
    Ref<Label> DefLabel;
    Ref<Sprite> RarityBgr;
    Color attackColor, defenceColor;  // at rest
    int mAtkPower = 0;
    int mDefPower = 0;
};

}  // namespace rovane
