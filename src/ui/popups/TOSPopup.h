#pragma once

#include "ui/popups/SinglePopup.h"
#include "ui/tools/Action.h"

namespace rovane {

class TextList;
class Toggle;

/// The terms of service. A new player must accept them before he signs in; later they can only be read.
class TOSPopup final : public SinglePopup<TOSPopup> {
public:
    /// `onAccepted`: what comes after them.
    static void Create(bool readOnly, const Action& onAccepted = {});

    void OnBackBtnClick() override;  // accepts
    void OnDisagreeBtnClick();
    void OnLanguageChange();

    static void Describe(Class<TOSPopup>& c);

private:
    Routine ShowText();

    Ref<Toggle> togleCheck;
    Ref<TextList> lblTextList;
    Ref<Object> languages;  // not over the settings, which have them too
    Action onAccepted;
};

}  // namespace rovane
