#pragma once

#include "ui/popups/SinglePopup.h"
#include "ui/tools/Action.h"

namespace rovane {

class Label;

/// The platform's games service cannot sign the player in: what now?
class LoginSocialFailPopup final : public SinglePopup<LoginSocialFailPopup> {
public:
    /// Empty labels: "Yes" and "No" in the player's language.
    static void Create(const std::string& message, const Action& yesAction, const Action& noAction,
                       const std::string& yesLabel = "", const std::string& noLabel = "");

    void OnYesClick();
    void OnNoClick();
    void OnBackBtnClick() override { OnNoClick(); }

    static void Describe(Class<LoginSocialFailPopup>& c);

private:
    Ref<Label> messageLabel;
    Ref<Label> lblYes;
    Ref<Label> lblNo;
    Action yesAction;
    Action noAction;
};

}  // namespace rovane
