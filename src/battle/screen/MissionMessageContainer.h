#pragma once

#include <memory>

#include "battle/BattleScreen.h"

namespace rovane {

class Grid;
class Label;
class MissionGoal;
class Slider;
class Sprite;
class Widget;

/// The panel of one kind of goal: slides in with it, draws how far the player has come, and slides out with a
/// stamp. What the goal asks for, MissionGoal knows. Parts that a kind does not need may be missing.
class MissionMessageContainer final : public Component {
public:
    void ShowMissionMessage(const Ref<MissionMessageHelper>& mission);
    void Hide(EMissionEndType end, float delayHide = TimeToLeave);
    void RefreshMissionMessage();
    void Clear();  // without a word: another goal or another battle begins

    // What has happened in the battle: the goal knows it already, and this shows what came of it.
    void OnNewZombie() { UpdateMission(); }
    void OnZombieDie(int, const Ref<ZombieBase>&) { UpdateMission(); }
    void OnVehicleDie(int);
    void OnSoldierDie() { UpdateMission(); }

    void OnLateFrame() override;  // when the goals have heard of everything
    static void Describe(Class<MissionMessageContainer>& c);

private:
    /// A goal that comes while the former one is still leaving waits that long.
    static constexpr float TimeToLeave = 1.5f;

    std::shared_ptr<MissionGoal> GetGoal() const;  // none: it is not shown

    void ShowGoal();
    void ShowBar(bool isShown);
    void ShowVehicles();
    void MarkLostVehicles();
    void SlideIn();
    Routine ShowHightLight(float delay);
    void ShowBadge(const Ref<Object>& badge) const;

    void UpdateMission();
    void UpdateMissionTime(const MissionGoal& goal);
    void UpdateMissionUnitHealth();

    Ref<Label> MessageLabel;
    Ref<Label> ProcessLabel;
    Ref<Slider> ProcessSlider;
    Ref<Object> CompleteGroup;
    Ref<Object> FailGroup;
    Ref<Sprite> IconSprite;
    Ref<Label> CountLabel;
    List<Ref<Sprite>> VehiclesSp = List<Ref<Sprite>>::Empty();
    List<Ref<Sprite>> VehicleDie = List<Ref<Sprite>>::Empty();  // a cross over each of those
    Ref<Grid> gridVehicle;
    Ref<Object> FX_HightLight;
    Ref<Widget> sizeContainerRoot;

    Ref<MissionMessageHelper> mMMHelper;
    bool mIsShow = false;
    float mDelayHide = 0;
    float mEndTime = 0;                             // the seconds left, as they were shown last
    List<int> VehicleIndexes = List<int>::Empty();  // in the order of their pictures
};

}  // namespace rovane
