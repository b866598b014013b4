#pragma once

#include "engine/scene/Object.h"
#include "ui/tools/Action.h"

namespace rovane {

class Label;
class PhanThuongItem;
struct PhanThuong;

/// One thing that a mission of the day wants.
class DailyMissionProcessItem final : public Component {
public:
    void Set(int index, const Shared<PhanThuong>& entry, bool isComplete, bool canSelect);
    void SetFound(std::int64_t count);  // that, of what is wanted; Set forgets it
    void SetTap(const Action& tap);     // in place of what a tap on its icon does
    void OnClick() { onTap.Run(); }

    Shared<PhanThuong> PT;
    int Index = -1;

    static void Describe(Class<DailyMissionProcessItem>& c);

private:
    Ref<Object> CompleteObj;
    Ref<Object> AddObj;
    Ref<Object> TapObj;  // lies over the icon
    Ref<PhanThuongItem> PTItem;
    Ref<Label> FoundLabel;
    Action onTap;
};

}  // namespace rovane
