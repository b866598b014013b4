#pragma once

#include <functional>

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;
struct PhanThuong;

/// The icon of an item: picture, count, level and name. A tap tells what the item is.
class ItemAvatar final : public Component {
public:
    /// A level or count below 1 is not shown. An empty code makes an empty place.
    void Set(const std::string& code, int lvl, std::int64_t count);
    void SetScrap(int count, bool showCount);
    void SetFood(int count, bool showCount);
    void SetSurvivor(int count, bool showCount);
    void SetGem(int count, bool showCount);
    void SetExp(std::int64_t count, bool showCount);
    void SetVPTT(const std::string& name, int count, bool showCount);  // a count of 0 is shown
    void SetWeapon(const std::string& name, int level, bool showLevel);
    void SetPhanThuong(const Shared<PhanThuong>& pt, bool showInfo);

    void Select(bool isSelect);
    void OnAvatarClick();
    void ShowDetailAvatar();
    void ShowItemAvatarPopup();

    std::function<void(const Ref<ItemAvatar>&)> OnEventClick;  // in place of the details
    std::string StrCodeName;
    int Index = 0;  // for its owner
    int Level = 0;
    bool Selected = false;

    void OnCreate() override;
    static void Describe(Class<ItemAvatar>& c);

private:
    void SetResource(const std::string& code, std::int64_t count, bool showCount);
    void ShowSmallIcon(const std::string& sprite);
    int GetShownCount() const;

    Ref<Sprite> AvatarSprite;
    Ref<Sprite> QualitySprite;
    Ref<Sprite> BGSprite;
    Ref<Label> LevelLabel;
    Ref<Label> CountLabel;
    Ref<Label> TenHienThi;
    Ref<Sprite> SmallIconObj;  // made when first needed
};

}  // namespace rovane
