#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;
class Widget;
struct WeaponData;

/// The icon of a weapon, one of the player's or a kind. A tap opens its details.
class WeaponAvatar final : public Component {
public:
    /// A kind; the weapon that was shown before still answers taps.
    void Set(const std::string& code, int level, int baseLevel);
    void setData(const Shared<WeaponData>& weapon, bool inUse);
    void ShowNotification(bool show);  // "new", or that it can be upgraded
    void SetEmpty();                   // a grey place
    void setAvaEmpty();                // a free place
    void SetEnable(bool enable);
    void OnAvatarClick();

    Shared<WeaponData> mWeaponData;
    std::string WeaponName;
    int Level = 0;
    int BaseLevel = 0;

    /// "Lv. 4", or "Lv. 4/5" up to the highest level that a weapon of that base can reach.
    static std::string GetLevelText(int level, int baseLevel);

    static void Describe(Class<WeaponAvatar>& c);

private:
    void ShowLevel(const std::string& text, const std::string& digit);

    Ref<Sprite> spUse;
    Ref<Sprite> spBkg;
    Ref<Sprite> spQuality;
    Ref<Sprite> spWeaponAva;
    Ref<Widget> newGrp;
    Ref<Widget> upgradable;
    Ref<Label> lbInfo;
    Ref<Label> lbDigit;  // the level alone: a cell has no room for more
};

}  // namespace rovane
