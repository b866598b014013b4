/*
 * Asks for a display name and sends it to the server once GameConfig has nothing against it. OK
 * leaves the popup open; it goes when CloseNameQuestion is raised, which DestroyPopup answers.
 */
#include "player/NameAssignmentPopup.h"

#include "core/Saved.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "engine/widgets/InputField.h"
#include "net/ServerApiClient.h"
#include "ui/popups/OKPopup.h"
#include "ui/views/Popups.h"

namespace rovane {

void NameAssignmentPopup::Create() {
    const Ref<NameAssignmentPopup> popup = Open({.isAlwaysOnTop = true});
    if (!popup) return;
    const std::string known = Saved::GetText("DisplayName");
    popup->mInputName->placeholder = known.empty() ? L(GameConfig::GetRandomPopularName()) : known;
}

void NameAssignmentPopup::OnOkBtnClick() {
    // An empty field means that the suggestion is accepted, and it must pass the same check as a
    // typed name.
    const std::string name = mInputName->value.empty() ? mInputName->placeholder : mInputName->value;
    if (const std::string refusal = GameConfig::GetNameRefusal(name); !refusal.empty())
        return OKPopup::Create(L(refusal));
    ServerApiClient::Instance()->AssignName(name);
}

void NameAssignmentPopup::Describe(Class<NameAssignmentPopup>& c) {
    c.Base<PopupBase>();
    FIELD(mInputName).Needed();
    METHOD(OnOkBtnClick);
}
COMPONENT(NameAssignmentPopup);
ANSWERS(CloseNameQuestion, &NameAssignmentPopup::DestroyPopup);

}  // namespace rovane
