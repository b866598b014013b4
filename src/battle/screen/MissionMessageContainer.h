#pragma once

#include "battle/BattleScreen.h"

namespace rovane {

class Grid;
class Label;
class Slider;
class Sprite;
class Widget;

/// The panel of one kind of goal: slides in with the goal, follows the battle, decides how the goal ends and
/// tells the mission. Parts that a kind does not need may be missing.
class MissionMessageContainer final : public Component {
public:
    void ShowMissionMessage(const Ref<MissionMessageHelper>& mission);
    void Hide(EMissionEndType end, float delayHide = TimeToLeave);
    void RefreshMissionMessage();

    // What happens in the battle. Hidden or idle it notices nothing.
    void OnNewZombie() { ++mNumToKillZombie; }
    void OnZombieDie(int zombiesLeft, const Ref<ZombieBase>& zombie);
    void OnVehicleDie(int vehiclesLost);
    void OnSoldierDie();

    void OnFrame() override;
    static void Describe(Class<MissionMessageContainer>& c);

private:
    /// A goal that comes while the former one is still leaving waits that long.
    static constexpr float TimeToLeave = 1.5f;

    bool ShowGoal();
    void ShowTimer(float seconds);
    void ShowBar(bool isShown);
    void ShowVehicles();
    void ShowVehicleIcon();
    void ShowKills();
    void ShowPercent(const char* format);
    void SlideIn();
    Routine ShowHightLight(float delay);
    void ShowBadge(const Ref<Object>& badge) const;

    void UpdateMission();
    void UpdateMissionTime(EMissionEndType end);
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
    float mEndTime = 0;
    float mTimeMission = 0;  // 0: as long as it takes
    int mVehicleIndex = -1;
    List<int> VehicleIndexes = List<int>::Empty();  // in the order of their pictures
    int mNumZombie = 0;
    int mNumToKillZombie = 0;
    int curPercent = 0;
};

}  // namespace rovane
