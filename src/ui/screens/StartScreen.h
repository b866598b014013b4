#pragma once

#include "ui/GameScreen.h"

namespace rovane {

class Label;

/// What the player sees until the game stands: that it works, and then on what.
class StartScreen final : public GameScreen {
public:
    void OnActive() override;
    void OnComeBack() override {}  // there is nothing to go back to

    void ShowLoading();  // in place of a message
    void ShowMessage(const std::string& text);

    static void Describe(Class<StartScreen>& c);

private:
    Routine TurnFrames();
    void ShowFrame(int shown);  // -1: none

    List<Ref<Label>> lblLoading;  // the frames of the loading indicator
    Ref<Label> lblVersion;
    Ref<Label> lblBuildVer;
    Ref<Label> lblMessage;
    RoutineRef turning;
};

}  // namespace rovane
