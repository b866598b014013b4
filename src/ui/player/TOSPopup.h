#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class TextList;
class Toggle;

/// The terms of service. A new player must accept them before he signs in; later they can only be read.
class TOSPopup final : public SinglePopup<TOSPopup> {
public:
    static void Create(bool readOnly);

    void OnBackBtnClick() override;  // accepts, and leads on to the login
    void OnDisagreeBtnClick();

    static void Describe(Class<TOSPopup>& c);

private:
    Routine ShowText();

    Ref<Toggle> togleCheck;
    Ref<TextList> lblTextList;
    bool isReadOnly = false;
};

}  // namespace rovane
