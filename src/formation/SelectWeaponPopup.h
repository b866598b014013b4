#pragma once

#include "data/player/WeaponData.h"
#include "formation/PickerPopup.h"

namespace rovane {

class Label;
class WeaponAvatar;

/// A weapon in the list of SelectWeaponPopup.
class SelectWeaponPopupItem final : public Component {
public:
    void Set(const Shared<WeaponData>& weapon);

    Shared<WeaponData> Data;

    static void Describe(Class<SelectWeaponPopupItem>& c);

private:
    Ref<Label> NameLabel;
    Ref<Label> LevelLabel;
    Ref<WeaponAvatar> WAvatar;
};

/// The player chooses one of his weapons that nobody in the column carries.
class SelectWeaponPopup final : public PickerPopup<SelectWeaponPopup, SelectWeaponPopupItem, WeaponData> {
public:
    /// `ignored`: ids; an empty name and a level below 1 ask for nothing.
    static void Create(const OnSelected& onSelected, const List<std::string>& ignored,
                       const std::string& sameName, int minLevel);

    void SetGUI(const OnSelected& onSelected, const List<std::string>& ignored, const std::string& sameName,
                int minLevel);

    static void Describe(Class<SelectWeaponPopup>& c);
};

}  // namespace rovane
