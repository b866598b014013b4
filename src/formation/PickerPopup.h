#pragma once

#include <functional>

#include "core/Host.h"
#include "core/Texts.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/lists/WrapList.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

/// The player chooses one of his things, the least valuable first; what becomes of it is up to whoever asked.
/// What the pickers of vehicles and weapons have in common: a `Cell` shows an `Item` and keeps it in `Data`.
template <class Popup, class Cell, class Item>
class PickerPopup : public SinglePopup<Popup> {
public:
    using OnSelected = std::function<void(const std::string& id)>;  // "" when nothing was chosen

    void OnSelectBtnClick() {
        if (const OnSelected tell = mOnSelected) tell(mIDSelected);
        this->Close();
    }
    void OnBackBtnClick() override { this->Close(); }

protected:
    /// Those of the player's things that may be chosen, in `order` from last to first. None: says so and
    /// closes.
    template <class Test, class Order>
    void Show(const List<Shared<Item>>& all, std::string Item::* id, Test fits, Order order,
              const char* noneMessage) {
        List<Shared<Item>> items = List<Shared<Item>>::Empty();
        for (const Shared<Item>& each : all)
            if (fits(*each)) items.Add(each);
        if (items.IsEmpty()) {
            MessagePopup::Create(L(noneMessage));
            return this->Close();
        }
        Sort(items, [&order](const Shared<Item>& a, const Shared<Item>& b) { return order(b, a); });
        WList->Init(
            items, [](const Ref<Object>& cell, const Shared<Item>& item) { cell->Get<Cell>()->Set(item); },
            [this, id](const Ref<Object>& cell) { mIDSelected = (*cell->Get<Cell>()->Data).*id; });
    }

    Ref<WrapList> WList;
    std::string mIDSelected;
    OnSelected mOnSelected;
};

}  // namespace rovane
