#pragma once

#include "ui/popups/SinglePopup.h"
#include "ui/tools/Action.h"

namespace rovane {

class Label;

/// The account is banned. There is no way past it.
class BanPopup final : public SinglePopup<BanPopup> {
public:
    /// `okLabel` is a text key; empty: "GUI_OkBtn".
    static void Create(const std::string& mess, const Action& btn_click, const std::string& okLabel = "");

    void OnBackBtnClick() override;

    static void Describe(Class<BanPopup>& c);

private:
    Ref<Label> MessageLabel;
    Ref<Label> OkLabel;
    Action callback_ok;
};

}  // namespace rovane
