#pragma once

#include "ui/tools/Action.h"

#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;

/// A message with one button.
class OKPopup final : public SinglePopup<OKPopup> {
public:
    /// `okLabel` is a text key; empty: "GUI_OkBtn".
    static void Create(const std::string& mess, const Action& btn_click = nullptr,
                       const std::string& okLabel = "", bool onTop = true);

    void OnBackBtnClick() override;

    static void Describe(Class<OKPopup>& c);

private:
    Ref<Label> MessageLabel;
    Ref<Label> OkLabel;
    Action callback_ok;
};

}  // namespace rovane
