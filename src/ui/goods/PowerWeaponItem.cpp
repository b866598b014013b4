/*
 * Shows attack, defence and their sum as numbers that count to their new values. Set and SetPower
 * run TweenPower, which starts the count and flash of each label through Change, stores the values
 * for the next comparison, waits, and lets EndFlash bring the colours back. MarkBonus sets the
 * colours that EndFlash returns to.
 */
#include "ui/goods/PowerWeaponItem.h"

#include <array>

#include "data/Enums.h"
#include "engine/render/Theme.h"
#include "engine/tweens/TweenColor.h"
#include "engine/tweens/TweenNumber.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

namespace rovane {

constexpr float CountTime = 0.2f, FlashTime = 0.3f, FlashStays = 0.4f;  // seconds

/// Counts to the new number, and flashes if that is another one.
static bool Change(const Ref<Label>& label, int before, int now) {
    if (!label) return false;
    const Ref<Object> object = &label->GetObject();
    // Starts even for an equal number: the stored powers begin at 0, so a first power of 0 would
    // otherwise never reach the label.
    TweenNumber::Begin(object, CountTime, now);
    if (now != before) TweenColor::Begin(object, FlashTime, Theme::GetColor(now > before ? "go" : "stop"));
    return now != before;
}

Routine PowerWeaponItem::TweenPower(int attack, int defence) {
    // Compared before the fields are overwritten. From 10 and 8 to 12 and 6 the sum stays 18 and
    // doesn't flash, while attack flashes in "go" and defence in "stop".
    const bool hasTotalChanged = Change(TotalPowerLabel, mAtkPower + mDefPower, attack + defence);
    const bool hasAttackChanged = Change(AtkLabel, mAtkPower, attack);
    const bool hasDefenceChanged = Change(DefLabel, mDefPower, defence);
    mAtkPower = attack;
    mDefPower = defence;
    if (!hasTotalChanged && !hasAttackChanged && !hasDefenceChanged) co_return;
    // Counted from the start of the flash: 0.3 seconds to reach the colour, 0.1 to hold it, then
    // 0.3 back.
    co_await Seconds(FlashStays);
    EndFlash(FlashTime);
}

void PowerWeaponItem::EndFlash(float duration) {
    TweenColor::Begin(&AtkLabel->GetObject(), duration, attackColor);
    TweenColor::Begin(&DefLabel->GetObject(), duration, defenceColor);
    if (TotalPowerLabel) TweenColor::Begin(&TotalPowerLabel->GetObject(), duration, Color());
}

/// Whoever left during a flash has ended its way back.
void PowerWeaponItem::OnEnable() {
    EndFlash(0);
}

void PowerWeaponItem::MarkBonus(bool isInAttack, bool isInDefence) {
    constexpr Color Bonus{1, 1, 0, 1};
    // Sets the resting colour along with the label, or the next EndFlash would take the bonus
    // colour away.
    AtkLabel->color = attackColor = isInAttack ? Bonus : Color();
    DefLabel->color = defenceColor = isInDefence ? Bonus : Color();
}

void PowerWeaponItem::Set(int atkpower, int def, int rarity) {
    Run(TweenPower(atkpower, def));
    if (RarityBgr && RarityLabel) SetRarity(rarity);
}

void PowerWeaponItem::SetPower(int atkpower, int def) {
    // Skipping also leaves the stored powers alone, so the next change is still compared with what
    // is on the label.
    if (GetObject().IsActive()) Run(TweenPower(atkpower, def));
}

void PowerWeaponItem::SetRarity(int rarity) {
    constexpr std::array colors{"", "[94DE53FF]", "[55E1E4FF]", "[FF31F9FF]", "[FFF700FF]"};
    // Valid are 0 to 4, the indices of the colours; anything else leaves the label as it is.
    // Rarity 0 has no colour tag and so gets no closing "[-]".
    if (!RarityLabel || rarity < 0 || rarity >= int(colors.size())) return;
    const std::string color = colors[std::size_t(rarity)];
    RarityLabel->text = color + std::string(NameOf(RarityType(rarity))) + (color.empty() ? "" : "[-]");
}

void PowerWeaponItem::Describe(Class<PowerWeaponItem>& c) {
    FIELD(TotalPowerLabel);
    FIELD(RarityLabel);
    FIELD(AtkLabel).Needed();
    FIELD(DefLabel).Needed();
    FIELD(RarityBgr);
    FIELD(mAtkPower).ReadOnly();
    FIELD(mDefPower).ReadOnly();
}
COMPONENT(PowerWeaponItem);

}  // namespace rovane
