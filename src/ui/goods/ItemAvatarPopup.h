#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class ItemAvatar;
class Label;

/// What an item is, and how many of it there are.
class ItemAvatarPopup final : public SinglePopup<ItemAvatarPopup> {
public:
    static void Create(const std::string& name, int count);

    void OnBackBtnClick() override { Close(); }

    static void Describe(Class<ItemAvatarPopup>& c);

private:
    Ref<Label> NameLabel;
    Ref<Label> MoTaLabel;
    Ref<Label> CountLabel;
    Ref<ItemAvatar> IAvatar;
};

}  // namespace rovane
