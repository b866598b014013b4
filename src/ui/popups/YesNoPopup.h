#pragma once

#include "core/CodeName.h"
#include "core/DateTime.h"
#include "ui/popups/CostLine.h"
#include "ui/popups/PopupBase.h"
#include "ui/tools/Action.h"

namespace rovane {

/// Asks before something happens:
///
///     YesNoPopup::Create({.message = L("Mes_AreYouSureYouWantSkipTime"),
///                         .yesAction = {this, [this] { OnFinish(); }},
///                         .resourceCount = gems});
class YesNoPopup final : public PopupBase, public CostLine {
public:
    struct Question {
        std::string message = {};
        Action yesAction = {};
        Action noAction = {};
        int resourceCount = 0;  // what yes costs; below 1: not shown
        std::string resourceType = "icon_Gem"_sprite;
        DateTime end = {};        // of the work that yes finishes: the cost falls until then
        std::string yesStr = {};  // empty: "Yes" in the player's language
        std::string noStr = {};   // empty: "No"
    };
    /// None without a template. Those that are already open stay.
    static Ref<YesNoPopup> Create(const Question& question);

    void SetInfo(const Question& question);
    void OnYesClick();
    void OnNoClick();
    void OnBackBtnClick() override { OnNoClick(); }

    void OnFrame() override;
    static void Describe(Class<YesNoPopup>& c);

private:
    Ref<Label> messageLabel;
    Ref<Label> lblYes;
    Ref<Label> lblNo;
    Action yesAction;
    Action noAction;
    DateTime end;
};

}  // namespace rovane
