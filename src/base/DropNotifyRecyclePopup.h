#pragma once

#include "core/List.h"
#include "ui/popups/PopupBase.h"

namespace rovane {

struct PhanThuong;

/// Lists for two seconds what the player has received.
class DropNotifyRecyclePopup final : public PopupBase {
public:
    static Ref<DropNotifyRecyclePopup> Create(const List<Shared<PhanThuong>>& items);

    void OnBackBtnClick() override { Close(); }
    bool GivesWay() const override { return true; }

    void OnFrame() override;
    static void Describe(Class<DropNotifyRecyclePopup>& c);

private:
    Ref<Object> GridMessage;  // a line for each
    float tweenTime = 0.5f;   // it stays so long after its time
    float ShowTime = 2;
};

}  // namespace rovane
