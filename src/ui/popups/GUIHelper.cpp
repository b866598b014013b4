/*
 * Hands a text on to `MessagePopup`, from a component that registers the call in `Describe`.
 */
#include "ui/popups/GUIHelper.h"

#include "ui/popups/MessagePopup.h"

namespace rovane {

void GUIHelper::CreateMessagePopup(std::string text) {
    MessagePopup::Create(text);
}

void GUIHelper::Describe(Class<GUIHelper>& c) {
    METHOD(CreateMessagePopup);
}
COMPONENT(GUIHelper);

}  // namespace rovane
