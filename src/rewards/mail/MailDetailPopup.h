#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;

/// All that a mail says.
class MailDetailPopup final : public SinglePopup<MailDetailPopup> {
public:
    /// `isTopLeft`: a list, which begins at the left; other words stand in the middle.
    static void Create(const std::string& text, bool isTopLeft);

    void OnCloseClick() { Close(); }
    void OnBackBtnClick() override {}

    static void Describe(Class<MailDetailPopup>& c);

private:
    Ref<Label> ContentLbl;
};

}  // namespace rovane
