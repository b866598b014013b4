/*
 * Tests what a mission puts between the player and the battle: talks, messages, hints, mission
 * signs and camera moves. Stage is a battlefield with the texts and interface that popups need;
 * the other tests take a plain scene, battlefield or column. The helpers are started by direct
 * calls, and listeners count how often they report their end. Since a running talk stops game
 * time, popups have to move on without it. Most tests need a frame after loading, before the first
 * call, so that the helpers have started.
 */
#include "app/settings/SettingsData.h"
#include "battle/popups/TalkingPopup.h"
#include "battle/scripting/mission/CameraPaningHelper.h"
#include "battle/scripting/mission/MessagePopupHelper.h"
#include "battle/scripting/mission/MissionMessageHelper.h"
#include "battle/scripting/mission/TalkingHelper.h"
#include "battle/scripting/mission/TutorialHelper.h"
#include "battle/units/BattleField.h"
#include "battle/vehicles/ColumnField.h"
#include "battle/zombies/ZombieBase.h"
#include "battle/zombies/ZombieTriggerSpawner.h"
#include "core/FileTools.h"
#include "core/Texts.h"
#include "engine/camera/TestFingers.h"
#include "engine/camera/TouchCamera.h"
#include "engine/widgets/Label.h"
#include "player/tutorial/TutorialPopup.h"

namespace rovane {
namespace {

struct Stage : BattleField {
    Stage() {
        for (const char* table : {"Start", "GUI", "Conversation"})
            Texts::Merge(
                ReadFile(std::string("content/texts/Localization/Localization_") + table + ".json").value());
        Load(R"({"id": "UI", "use": "GUI/UI"})");
    }
};

TEST(Talk, holds_the_battle_until_its_last_line_has_been_read) {
    Stage stage;
    // JSONConversation names the conversation to play; this one has two lines, which the clicks
    // below go through.
    const Ref<TalkingHelper> talk = stage.Add<TalkingHelper>(R"({"JSONConversation": "C1L1"})");
    int finished = 0;
    talk->onTalkingFinish.Add(talk, [&] { ++finished; });
    stage.Frame();
    talk->ShowTalking();
    const Ref<TalkingPopup> popup = TalkingPopup::instance;
    ASSERT_TRUE(popup);
    // Game time stands still from the call itself, without waiting for a frame.
    EXPECT_EQ(Time::GetScale(), 0);

    // A line takes two clicks if the first comes while it is still being written: one completes
    // it, one goes on. Two lines make four clicks, and the end is reported by the fourth, not the
    // third.
    stage.Advance(0.4f);
    popup->OnScreenClick();  // writes the rest of the line ...
    stage.Advance(1);
    popup->OnScreenClick();  // ... and this one goes on
    stage.Advance(0.4f);
    popup->OnScreenClick();
    EXPECT_EQ(finished, 0);
    popup->OnScreenClick();
    EXPECT_EQ(finished, 1);
    // The popup gives up its place as the current one at once, but its object lives on for up to
    // half a second, which is why the older reference is checked last.
    EXPECT_FALSE(TalkingPopup::instance);
    stage.Frame();
    EXPECT_EQ(Time::GetScale(), 1);
    stage.Advance(0.5f);
    EXPECT_FALSE(popup);
}

TEST(Talk, goes_on_by_itself_when_the_player_wants_it) {
    Stage stage;
    // Works on a copy of the settings, which takes effect when saved; this has to happen before
    // the talk begins.
    SettingsData settings = stage.app->GetSettings();
    settings.AutoPlayMessage = true;
    stage.app->SaveSettings(settings);
    const Ref<TalkingHelper> talk = stage.Add<TalkingHelper>(R"({"JSONConversation": "C1L0"})");
    stage.Frame();
    talk->ShowTalking();
    // No click is sent. The loop ends with the talk or after 300 frames, and the check after it
    // tells which.
    for (int i = 0; i < 300 && TalkingPopup::instance; ++i) stage.Frame();
    EXPECT_FALSE(TalkingPopup::instance);
}

TEST(Talk, is_over_without_a_word_when_the_battle_has_ended) {
    Stage stage;
    const Ref<TalkingHelper> talk = stage.Add<TalkingHelper>(R"({"JSONConversation": "C1L1"})");
    bool isFinished = false;
    talk->onTalkingFinish.Add(talk, [&] { isFinished = true; });
    stage.Frame();
    talk->ShowTalking();
    // Once the battle is won, closing the talk no longer reports its end, so nothing that waits
    // for it is set off.
    stage.battle->WinGame();
    TalkingPopup::DestroyPopup();
    EXPECT_FALSE(isFinished);
    talk->ShowTalking();
    EXPECT_FALSE(TalkingPopup::instance);
}

TEST(Messages, are_conversations_where_there_is_one_of_that_name) {
    Stage stage;
    // The message finds its conversation through the TalkingHelper on the same object.
    const Ref<Object> place = stage.Load(R"({"id": "sign", "components": [{"is": "TalkingHelper"},
        {"is": "MessagePopupHelper", "set": {"Message": "C1L0"}}]})")[0];
    const Ref<MessagePopupHelper> sign = place->Get<MessagePopupHelper>();
    int ended = 0;
    sign->onEnd.Add(sign, [&] { ++ended; });
    sign->ShowPopup();
    ASSERT_TRUE(TalkingPopup::instance);
    // While the battle is running, closing the popup counts as the end of the talk, and the sign
    // reports it at once.
    TalkingPopup::DestroyPopup();
    EXPECT_EQ(ended, 1);

    // No conversation has this name, so it is shown as a plain message. That one ends by itself,
    // somewhere between 2.2 and 2.4 seconds after it was shown.
    sign->Message = "GUI_OkBtn";
    sign->ShowPopup();
    EXPECT_FALSE(TalkingPopup::instance);
    stage.Advance(2.2f);
    EXPECT_EQ(ended, 1);
    stage.Advance(0.2f);
    EXPECT_EQ(ended, 2);
}

TEST(Hints, let_the_battle_go_on_when_they_end_in_whatever_way) {
    Stage stage;
    const Ref<TutorialHelper> hint = stage.Add<TutorialHelper>(
        R"({"TargetClick": "UI/Sign", "Talk": [{"Text": "Talk_C1L0_1"}], "Tip": {"W": 100, "H": 80}})");
    int ended = 0;
    hint->OnEndTut.Add(hint, [&] { ++ended; });
    // The helper names its target by path, so the sign may be made after it, as long as it exists
    // when the hint is shown.
    const Ref<Object> sign = NewObject("Sign", Scenes::FindPath("UI"));
    hint->ShowTut();
    stage.Advance(0.2f);
    ASSERT_TRUE(TutorialPopup::instance);
    EXPECT_EQ(ended, 0);
    TutorialPopup::instance->OnTipClick();
    stage.Advance(0.1f);
    EXPECT_EQ(ended, 1);

    hint->ShowTut();
    // With its target gone nobody could click it, so the hint has to end by itself and still
    // report that, or whatever waits for it would wait for good.
    Destroy(sign);
    stage.Advance(4);
    EXPECT_EQ(ended, 2) << "what it points at is gone";

    stage.battle->WinGame();
    hint->ShowTut();
    EXPECT_FALSE(TutorialPopup::instance) << "nobody can follow it any more";
}

TEST(Missions, hidden_silently_stay_silent) {
    TestScene scene;
    const Ref<MissionMessageHelper> mission = scene.Add<MissionMessageHelper>();
    int completed = 0;
    mission->EventOnMissionComplete.Add(mission, [&] { ++completed; });
    mission->OnMissionComplete();
    EXPECT_EQ(completed, 1);
    // From here on a completed mission is not reported, and the count stays at 1.
    mission->HideNoOnMission();
    mission->OnMissionComplete();
    EXPECT_EQ(completed, 1);
}

TEST(Missions, lead_to_whoever_is_left) {
    ColumnField field({"Sedan_B1"});
    const std::vector<Ref<Object>> scene = field.Load(R"({"objects": [
        {"id": "left", "components": [{"is": "FollowRemainingHelper", "set": {"ListSpawners": ["@far", "@near"]}}]},
        {"id": "far", "pos": [0, 0, 35], "components": [{"is": "ZombieTriggerSpawner", "set": {"Quantity": 1}}]},
        {"id": "near", "pos": [0, 0, -30], "components": [{"is": "ZombieTriggerSpawner", "set": {"Quantity": 1}}]}]})");
    // At z = -10 the near spawner is 20 away and the far one 45. At z = 20 it is the other way
    // round: 50 and 15.
    field.Vehicle(0).GetObject().SetPosition({0, 0, -10});
    for (const std::size_t i : {1, 2}) scene[i]->Get<ZombieTriggerSpawner>()->Spawn();
    field.Advance(0.5f);
    EXPECT_LT(scene[0]->GetPosition().z, -20);
    field.Vehicle(0).GetObject().SetPosition({0, 0, 20});
    field.Frame();
    EXPECT_GT(scene[0]->GetPosition().z, 20) << "the column has passed the other one";
    // The spawner's single zombie is its child. With it dead the marker returns to the near one,
    // although the vehicle has not moved.
    scene[1]->GetAllInChildren<ZombieBase>()[0]->Die();
    field.Frame();
    EXPECT_LT(scene[0]->GetPosition().z, -20);
}

TEST(CameraPan, stops_at_each_place_and_gives_the_camera_back) {
    BattleField field;
    const std::vector<Ref<Object>> scene = field.Load(R"({"objects": [
        {"id": "cam", "pos": [0, 40, -20], "rot": [60, 0, 0], "components": [{"is": "Camera"}, {"is": "Gestures"},
            {"is": "TouchCamera", "set": {"cameraAxes": "XZ_TOP_DOWN", "perspectiveZoomMode": "TRANSLATION",
                                          "camZoomMin": 30, "camZoomMax": 60}}]},
        {"id": "pan", "components": [{"is": "CameraPaningHelper", "set": {"Cam": "@cam", "ListTargets": [
            {"Target": "@a", "TimeTraversal": 1, "DelayTimeOnReach": 1}, {"Target": "@b", "TimeTraversal": 1}]}}]},
        {"id": "a", "pos": [10, 0, 0]}, {"id": "b", "pos": [-10, 0, 5]},
        {"id": "aside", "components": [{"is": "CameraPaningHelper", "set": {
            "Cam": "@cam", "LockInputMovingCam": false, "ListTargets": [{"Target": "@a", "TimeTraversal": 1}]}}]}]})");
    // The indices follow the order in the JSON: 0 the camera, 1 the locking pan, 2 and 3 its two
    // places, 4 the pan that locks nothing.
    const Ref<TouchCamera> camera = scene[0]->Get<TouchCamera>();
    // Compares positions of the camera, not of the target: it has arrived when it is within 1 of
    // the point from which it would look at that place.
    const auto isOver = [&](int index) {
        const Vec3 wanted = camera->GetCameraPosFocusOnTarget(scene[std::size_t(index)]->GetPosition());
        return Distance(scene[0]->GetPosition(), wanted) < 1;
    };
    field.Frame();
    scene[1]->Get<CameraPaningHelper>()->StartMoveCamera();
    EXPECT_TRUE(camera->IsLockDragging && camera->IsLockPiching);
    // This pan starts while the first is under way and must not take the camera from it: both
    // places are still reached, in their order.
    scene[4]->Get<CameraPaningHelper>()->StartMoveCamera();  // a vehicle has moved the view meanwhile
    for (const int place : {2, 3}) {
        // The count starts anew for each place. A second of travel, and a second of waiting before
        // the next, fit into 150 frames.
        int frames = 0;
        while (!isOver(place) && ++frames < 150) field.Frame();
        EXPECT_LT(frames, 150);
    }
    field.Advance(3);
    // Both locks must be released after the last place, or the player could not move the view
    // again.
    EXPECT_FALSE(camera->IsLockDragging || camera->IsLockPiching);
}

TEST(CameraPan, that_locks_nothing_leaves_the_view_to_whoever_looks_round) {
    BattleField field;
    TestFingers fingers(field);
    const std::vector<Ref<Object>> scene = field.Load(R"({"objects": [
        {"id": "cam", "pos": [0, 40, -20], "rot": [60, 0, 0], "components": [{"is": "Camera"}, {"is": "Gestures"},
            {"is": "TouchCamera", "set": {"cameraAxes": "XZ_TOP_DOWN", "perspectiveZoomMode": "TRANSLATION",
                                          "camZoomMin": 30, "camZoomMax": 60}}]},
        {"id": "a", "pos": [0, 0, 30]},
        {"id": "pan1", "components": [{"is": "CameraPaningHelper", "set": {
            "LockInputMovingCam": false, "Cam": "@cam", "ListTargets": [{"Target": "@a", "TimeTraversal": 1}]}}]},
        {"id": "pan2", "components": [{"is": "CameraPaningHelper", "set": {
            "LockInputMovingCam": false, "Cam": "@cam", "ListTargets": [{"Target": "@a", "TimeTraversal": 1}]}}]}]})");
    const Ref<TouchCamera> camera = scene[0]->Get<TouchCamera>();
    const auto isThere = [&] {
        const Vec3 wanted = camera->GetCameraPosFocusOnTarget(scene[1]->GetPosition());
        return Distance(scene[0]->GetPosition(), wanted) < 1;
    };
    field.Frame();
    scene[2]->Get<CameraPaningHelper>()->StartMoveCamera();
    // The drag has to begin within the second that the pan takes, so that it interrupts a move
    // under way.
    field.Advance(0.3f);
    fingers.Drag({600, 300}, {700, 300}, 0.5f);
    fingers.Lift(0);
    field.Advance(1.5f);
    EXPECT_FALSE(isThere()) << "a drag ends the way there";
    // A pan asked for 1.5 seconds after the finger was lifted is dropped altogether, not put off:
    // the camera has not moved there by the next check.
    scene[3]->Get<CameraPaningHelper>()->StartMoveCamera();
    field.Advance(1.5f);
    EXPECT_FALSE(isThere()) << "still looking round";
    // The same pan, asked for again 3 seconds after the drag, is carried out; 1.5 seconds are
    // enough for its one second of travel.
    scene[3]->Get<CameraPaningHelper>()->StartMoveCamera();
    field.Advance(1.5f);
    EXPECT_TRUE(isThere());
}

}  // namespace
}  // namespace rovane
