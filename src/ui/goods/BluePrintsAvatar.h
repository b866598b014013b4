#pragma once

#include <functional>

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;
struct BlueprintData;
struct PhanThuong;

/// The icon of a blueprint: what it builds, on a sheet. A tap opens its details.
class BluePrintsAvatar final : public Component {
public:
    /// A level below 1 or a count below 2 is not shown.
    void Set(const std::string& code, int level, int baseLevel, std::int64_t count);
    void SetData(const Shared<BlueprintData>& blueprint);
    void SetPhanThuong(const Shared<PhanThuong>& pt, bool showInfo);
    void Select(bool isSelected);
    void OnAvatarClick();
    void ShowDetailAvatar();

    std::function<void(const Ref<BluePrintsAvatar>&)> OnEventClick;  // in place of the details
    std::string StrCodeName;
    int Index = 0;  // for its owner
    int Level = 0;
    int BaseLevel = 0;
    bool Selected = false;

    static void Describe(Class<BluePrintsAvatar>& c);

private:
    Ref<Sprite> AvatarSprite;
    Ref<Sprite> SmallIconSprite;
    Ref<Sprite> QualitySprite;
    Ref<Sprite> BGSprite;
    Ref<Label> LevelLabel;
    Ref<Label> DigitLabel;  // the level alone: a cell has no room for more
    Ref<Label> CountLabel;
    Ref<Label> TenHienThi;
};

}  // namespace rovane
