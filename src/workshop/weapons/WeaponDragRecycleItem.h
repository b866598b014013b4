#pragma once

#include "engine/scene/Object.h"
#include "ui/goods/SortType.h"

namespace rovane {

class BluePrintsAvatar;
class PhanThuongItem;
class PowerBadge;
class WeaponAvatar;
struct PhanThuong;

/// A weapon or a single blueprint that can be taken apart. Chosen, it shows what it gives back.
class WeaponDragRecycleItem final : public Component {
public:
    void SetData(const Shared<WeaponData>& weapon, bool inUse);  // a blank one: an empty place
    void SetBlueprintsData(const Shared<BlueprintData>& blueprint);
    void ShowPower(SortType order);
    void OnClickItem();  // chooses it, or no longer

    Shared<BlueprintData> BData;  // one of these two, or none
    Shared<WeaponData> WData;
    bool IsSelect = false;

    void OnStart() override;
    static void Describe(Class<WeaponDragRecycleItem>& c);

private:
    void Show(const Shared<PhanThuong>& gain);
    void ShowSide();

    Ref<BluePrintsAvatar> BAvatar;
    Ref<WeaponAvatar> WAvatar;
    Ref<PhanThuongItem> PtItem;
    Ref<PowerBadge> Power;
    Ref<Object> ChosenMark;
    Shared<PhanThuong> mPTRecycle;  // none: it gives nothing
    SortType sort = SortType::Level;
};

}  // namespace rovane
