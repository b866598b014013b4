#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class InputField;

/// A new player chooses his name. There is no way around it.
class NameAssignmentPopup final : public SinglePopup<NameAssignmentPopup> {
public:
    static void Create();

    void OnOkBtnClick();
    void OnBackBtnClick() override {}

    static void Describe(Class<NameAssignmentPopup>& c);

private:
    Ref<InputField> mInputName;
};

}  // namespace rovane
