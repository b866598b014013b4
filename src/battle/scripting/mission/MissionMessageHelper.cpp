/*
 * Ties one mission goal to the battle's screen and to the events of a scene. Show and the Hide
 * calls only ask the screen; Begin makes the goal, OnFrame moves its time on, and End drops it and
 * sends the result to the object by method name, which fires the matching events. News of the
 * battle reaches the goals through TellGoals.
 */
#include "battle/scripting/mission/MissionMessageHelper.h"

#include <utility>

#include "battle/scripting/SpawnerBase.h"
#include "battle/scripting/mission/MissionGoal.h"
#include "battle/units/UnitHealth.h"
#include "core/CodeName.h"
#include "core/Time.h"
#include "engine/scene/Scenes.h"

namespace rovane {

void MissionMessageHelper::Show() {
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->ShowMissionMessage(this);
}

void MissionMessageHelper::HideAs(EMissionEndType end) {
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->HideMissionMessage(end);
}

void MissionMessageHelper::HideNoOnMission() {
    // Set before hiding, so that events sent on the way are already held back.
    hiddenWithoutEvents = true;
    Hide();
}

void MissionMessageHelper::Refresh() {
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->RefreshMissionMessage(this);
}

void MissionMessageHelper::TellGoals(const std::function<void(MissionGoal&)>& tell) {
    // The local pointer keeps a goal alive while it is told, even if the telling makes its mission
    // drop it.
    for (const Ref<MissionMessageHelper>& mission : Scenes::FindAll<MissionMessageHelper>(true))
        if (const std::shared_ptr<MissionGoal> goal = mission ? mission->goal : nullptr) tell(*goal);
}

void MissionMessageHelper::Begin() {
    // A goal still under way must undo its own doings before the new one starts, such as a repair
    // that is switched on.
    Leave();
    goal = MissionGoal::Begin(*this);
    goal->Step(Time::Delta());
}

void MissionMessageHelper::Leave() {
    // The field is emptied first, so a second call finds nothing to leave.
    if (const std::shared_ptr<MissionGoal> left = std::exchange(goal, nullptr)) left->Leave();
}

void MissionMessageHelper::End(EMissionEndType end) {
    // Comes before the sending: a goal that a listener begins on this mission would otherwise be
    // dropped at once.
    Leave();
    // Fail is sent as OnMissionFail, so the names of the enum's values and of these methods must
    // stay matched.
    GetObject().Send("OnMission" + NameOf(end));
}

void MissionMessageHelper::OnFrame() {
    if (!goal) return;
    goal->Step(Time::Delta());
    if (goal->GetEnd() && !BattleScreen::Find()) End(*goal->GetEnd());  // else its panel shows how it ends
}

void MissionMessageHelper::OnMissionEnd() {
    if (!hiddenWithoutEvents) EventOnMissionEnd.Fire();
}

void MissionMessageHelper::OnMissionFail() {
    if (!hiddenWithoutEvents) EventOnMissionFail.Fire();
}

void MissionMessageHelper::OnMissionComplete() {
    if (!hiddenWithoutEvents) EventOnMissionComplete.Fire();
}

void MissionMessageHelper::Describe(Class<MissionMessageHelper>& c) {
    FIELD(Message).Naming(Names::Text);
    FIELD(MissionMessageType).Needed();
    FIELD(EventOnMissionEnd);
    FIELD(EventOnMissionFail);
    FIELD(EventOnMissionComplete);
    FIELD(ListSpawners);
    FIELD(Seconds).Range(0, 10000);
    FIELD(UHealth);
    FIELD(VehicleIndex);
    FIELD(NumVehicleLose);
    FIELD(NumZombieKill);
    FIELD(progressColor);
    FIELD(mSpriteName).Naming(Names::Sprite);
    FIELD(mAtlas);
    METHOD(Show);
    METHOD(Hide);
    METHOD(HideComplete);
    METHOD(HideFail);
    METHOD(HideNoOnMission);
    METHOD(OnMissionEnd);
    METHOD(OnMissionFail);
    METHOD(OnMissionComplete);
}
COMPONENT(MissionMessageHelper);

}  // namespace rovane
