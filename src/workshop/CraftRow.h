#pragma once

#include "core/DateTime.h"
#include "core/List.h"
#include "data/Enums.h"
#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Slider;
class Sprite;
struct BlueprintData;
struct PhanThuong;
struct RequirementInfo;

/// What the rows of both craft lists have in common: the cost of a blueprint and the buttons with which the
/// work begins; then the wait, and the buttons that end it for gems. The rules are the matter of its
/// neighbour on the object, which hears of the buttons.
class CraftRow final : public Component {
public:
    Event<> CraftWanted, CraftConfirmed;
    Event<> FinishWanted, FinishConfirmed;

    /// First of all: the blueprint that it shows, and whether the work goes on. What the player has just been
    /// asked about the same one stays.
    void SetPlan(const BlueprintData& plan, bool isAtWork);
    /// Before the work. When the workshop is too low there is no button, but `message` and its level.
    /// Returns whether something is missing of the cost.
    bool ShowPlan(const RequirementInfo& need, const char* workshop, const char* message);
    /// While the work goes on. False: it is over.
    bool ShowWait(DateTime end, const Shared<RequirementInfo>& need, ETimeParse style);
    void ShowCraftBtn(bool isAsking);
    void ShowFinishBtn(bool isAsking);
    /// False: a refusal is shown, and the player's lists, that of `section` among them, are fetched anew: the
    /// game was wrong about what he has.
    static bool Pay(const List<Shared<PhanThuong>>& cost, const char* section);

    void OnCraftBtnClick() { CraftWanted.Fire(); }
    void OnYesCraftClick() { CraftConfirmed.Fire(); }
    void OnNoCraftClick() { ShowCraftBtn(false); }
    void OnFinishBtnClick() { FinishWanted.Fire(); }
    void OnYesFinishClick() { FinishConfirmed.Fire(); }
    void OnNoFinishClick() { ShowFinishBtn(false); }

    void OnDisable() override { shown.clear(); }
    static void Describe(Class<CraftRow>& c);

private:
    Ref<Label> TimeCraftLabel, GemFinishLabel, TimeSliderLabel, NotifyLabel;
    Ref<Sprite> GemIconSprite;
    Ref<Slider> TimeSlider;
    Ref<Object> CraftBtn, FinishBtn;
    Ref<Object> YesNoFinish, YesNoCraft;
    Ref<Object> CraftGroup, FinishGroup;  // before the work, and while it goes on
    Ref<Object> ItemRootRI;
    std::string shown;  // the last plan, as text
};

}  // namespace rovane
