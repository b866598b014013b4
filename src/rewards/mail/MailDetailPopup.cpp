/*
 * Shows the text of a mail in a popup and turns on scrolling when the text is taller than the
 * view.
 */
#include "rewards/mail/MailDetailPopup.h"

#include "engine/widgets/DragScroll.h"
#include "engine/widgets/Label.h"

namespace rovane {

constexpr float ViewHeight = 260;  // what is longer can be scrolled

void MailDetailPopup::Create(const std::string& text, bool isTopLeft) {
    const Ref<MailDetailPopup> popup = Open();
    if (!popup) return;
    Label& words = *popup->ContentLbl;
    if (isTopLeft) words.pivot = Pivot::TopLeft;  // as letters begin anyway
    words.text = text;
    // Measured after the text is set, since the height depends on it. A text exactly 260 high does
    // not turn scrolling on.
    if (words.GetSize().y > ViewHeight) words.GetObject().Get<DragScroll>()->SetEnabled(true);
}

void MailDetailPopup::Describe(Class<MailDetailPopup>& c) {
    c.Base<PopupBase>();
    FIELD(ContentLbl).Needed();
    METHOD(OnCloseClick);
}
COMPONENT(MailDetailPopup);

}  // namespace rovane
