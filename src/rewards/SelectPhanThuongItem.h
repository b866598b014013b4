#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class PhanThuongItem;
struct PhanThuong;

/// A reward cell that can be chosen, with a tick.
class SelectPhanThuongItem final : public Component {
public:
    void setData(const Shared<PhanThuong>& pt, bool isBonus);
    /// The same, with how many the player has already.
    void SetOwned(const Shared<PhanThuong>& pt, bool isBonus);
    void SetChecked(bool checked);
    bool IsChecked() const { return isChecked; }

    Ref<PhanThuongItem> ptItem;
    Shared<PhanThuong> mData;

    static void Describe(Class<SelectPhanThuongItem>& c);

private:
    Ref<Object> spCheck;
    Ref<Label> DisplayLabel;
    Ref<Label> OwnedLbl;
    bool isChecked = false;
};

}  // namespace rovane
