#pragma once

#include "core/CodeName.h"
#include "ui/popups/CostLine.h"
#include "ui/popups/SinglePopup.h"
#include "ui/tools/Action.h"

namespace rovane {

/// A question with two ways to say yes, such as paying or watching an advert.
class YesYesNoPopup final : public SinglePopup<YesYesNoPopup>, public CostLine {
public:
    struct Question {
        std::string message = {};
        Action yes1Action = {};
        Action yes2Action = {};
        Action noAction = {};
        std::string yes1Str = {};  // empty: "Yes" in the player's language
        std::string yes2Str = {};  // empty: "OK"
        std::string noStr = {};    // empty: "No"
        int resourceCount = 0;     // what the first yes costs; below 1: not shown
        std::string resourceType = "icon_Gem"_sprite;
    };
    static void Create(const Question& question);

    void SetInfo(const Question& question);
    void OnYes1Click();
    void OnYes2Click();
    void OnNoClick();
    void OnBackBtnClick() override { OnNoClick(); }

    static void Describe(Class<YesYesNoPopup>& c);

private:
    Ref<Label> messageLabel;
    Ref<Label> lblYes1;
    Ref<Label> lblYes2;
    Ref<Label> lblNo;
    Action Yes1Action;
    Action Yes2Action;
    Action NoAction;
};

}  // namespace rovane
