/*
 * Lets the player pick a weapon that is free to be given away and hands its id to the caller.
 * Create opens the popup, and SetGUI decides which weapons qualify before Show sorts them and
 * fills the cells. The id of the tapped cell waits in the popup until the select button reports
 * it.
 */
#include "formation/SelectWeaponPopup.h"

#include "core/CodeName.h"
#include "data/GameConfig.h"
#include "engine/widgets/Label.h"
#include "ui/goods/WeaponAvatar.h"

namespace rovane {

void SelectWeaponPopupItem::Set(const Shared<WeaponData>& weapon) {
    Data = weapon;
    WAvatar->setData(weapon, false);
    NameLabel->text = GameConfig::GetDisplayName(weapon->WeaponName);
    LevelLabel->text = L("Level2CLabel"_text, weapon->Level);
}

void SelectWeaponPopupItem::Describe(Class<SelectWeaponPopupItem>& c) {
    FIELD(NameLabel).Needed();
    FIELD(LevelLabel).Needed();
    FIELD(WAvatar).Needed();
    FIELD(Data).ReadOnly();
}
COMPONENT(SelectWeaponPopupItem);

void SelectWeaponPopup::Create(const OnSelected& onSelected, const List<std::string>& ignored,
                               const std::string& sameName, int minLevel) {
    if (const Ref<SelectWeaponPopup> popup = Open()) popup->SetGUI(onSelected, ignored, sameName, minLevel);
}

void SelectWeaponPopup::SetGUI(const OnSelected& onSelected, const List<std::string>& ignored,
                               const std::string& sameName, int minLevel) {
    mOnSelected = onSelected;
    UserInfo& user = User();
    // Being in use is judged against the default column, fetched once for the whole list. This
    // comes on top of the ignored ids, so a caller need not list the weapons already carried
    // there.
    const auto fits = [&, column = user.GetDefaultFormation()](const WeaponData& weapon) {
        return !ignored.Contains(weapon.WeaponID) && (sameName.empty() || weapon.WeaponName == sameName) &&
               weapon.Level >= minLevel && !weapon.IsWeaponInUsed(column);
    };
    // Show calls the comparison with its arguments swapped, so the order by rarity runs backwards
    // in the list.
    Show(user.ListWeapon, &WeaponData::WeaponID, fits, &GameConfig::CompareWeaponsByRarity,
         "Mes_DontHaveWeapon"_text);
}

void SelectWeaponPopup::Describe(Class<SelectWeaponPopup>& c) {
    c.Base<PopupBase>();
    FIELD(WList).Needed();
    FIELD(mIDSelected).ReadOnly();
    METHOD(OnSelectBtnClick);
}
COMPONENT(SelectWeaponPopup);

}  // namespace rovane
