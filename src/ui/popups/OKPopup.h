#pragma once

#include <vector>

#include "ui/popups/SinglePopup.h"
#include "ui/tools/Action.h"

namespace rovane {

class Label;

/// A message with one button. One that waits for its answer when the next one comes is shown again after it:
/// it may be the only way on, such as another try to load something.
class OKPopup final : public SinglePopup<OKPopup> {
public:
    /// `okLabel` is a text key; empty: "GUI_OkBtn".
    static void Create(const std::string& mess, const Action& btn_click = nullptr,
                       const std::string& okLabel = "", bool onTop = true);

    void OnBackBtnClick() override;

    static void Describe(Class<OKPopup>& c);

private:
    struct Message {
        std::string text, okLabel;
        Action onOk;
        bool isOnTop;
    };
    static void Show(const Message& message, std::vector<Message> unanswered);

    Ref<Label> MessageLabel;
    Ref<Label> OkLabel;
    Message shown;
    bool isAnswered = false;
    std::vector<Message> unanswered;  // whose place it has taken
};

}  // namespace rovane
