#pragma once

#include <functional>
#include <memory>

#include "battle/BattleScreen.h"
#include "engine/scene/Event.h"

namespace rovane {

class MissionGoal;
class SpawnerBase;

/// One goal of a mission: what the battle's screen tells of it, and what a scene does when it ends.
class MissionMessageHelper final : public Component {
public:
    std::string Message;  // key
    std::string Count;    // shown after it: how far the player has come
    EMissionMessageType MissionMessageType = EMissionMessageType::Time;
    EventList EventOnMissionEnd, EventOnMissionFail, EventOnMissionComplete;
    // What it is about, by its type.
    List<Ref<SpawnerBase>> ListSpawners = List<Ref<SpawnerBase>>::Empty();
    float Seconds = 0;
    Ref<UnitHealth> UHealth;
    int VehicleIndex = 0;
    int NumVehicleLose = 0;
    int NumZombieKill = 0;
    Color progressColor{0.36f, 0.77f, 0.42f, 1};  // the green of all that goes well
    std::string mSpriteName;
    Asset<Atlas> mAtlas;

    void Show();
    void Hide() { HideAs(EMissionEndType::End); }
    void HideComplete() { HideAs(EMissionEndType::Complete); }
    void HideFail() { HideAs(EMissionEndType::Fail); }
    void HideNoOnMission();  // without events, for the rest of the scene
    void Refresh();          // after a change of these texts

    /// Tells each goal under way what happens in the battle.
    static void TellGoals(const std::function<void(MissionGoal&)>& tell);

    // From the first sight of it to its end, whether the screen is shown or not.
    void Begin();
    void End(EMissionEndType end);
    void Leave();  // another goal takes its place; nobody hears of it
    const std::shared_ptr<MissionGoal>& GetGoal() const { return goal; }  // none: it is not under way

    void OnFrame() override;

    // Sent when it ends.
    void OnMissionEnd();
    void OnMissionFail();
    void OnMissionComplete();

    static void Describe(Class<MissionMessageHelper>& c);

private:
    static void HideAs(EMissionEndType end);

    std::shared_ptr<MissionGoal> goal;
    bool hiddenWithoutEvents = false;
};

}  // namespace rovane
