/*
 * Shows or hides the explanation of its object through a shared ToolTipItem. An empty `text` is
 * replaced by a hint, which then stays in the field.
 */
#include "rewards/shop/SpecialItem.h"

#include "ui/show/ToolTipItem.h"

namespace rovane {

void SpecialItem::OnTooltip(bool isShown) {
    if (text.empty()) text = "Nhập config cho tính năng này";  // for whoever fills the template
    if (isShown)
        ToolTipObj->OnShowToolTip(text, &GetObject());
    else
        ToolTipObj->OnHideToolTip();
}

void SpecialItem::Describe(Class<SpecialItem>& c) {
    FIELD(text).Naming(Names::Text);
    FIELD(ToolTipObj).Needed();
    METHOD(OnTooltip);
}
COMPONENT(SpecialItem);

}  // namespace rovane
