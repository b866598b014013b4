#pragma once

#include <functional>
#include <optional>

#include "core/Vec.h"
#include "engine/runs/Interpreter.h"
#include "engine/runs/Script.h"

namespace rovane {

class Engine;
class RunLog;

/// Plays a script through the real screens, frame by frame.
class Player {
public:
    /// `playFrame` plays one frame of the engine at whatever speed. Without a folder no pictures are drawn.
    /// The file `small` gets what is too small or cramped in each of them.
    Player(Engine& engine, RunLog& log, std::function<void()> playFrame, std::string pictures = "",
           std::string small = "");

    /// Throws RunError for the first step that fails, or during which an error is logged. It names the step,
    /// what it waited for and what it found.
    void Play(const std::vector<Step>& steps);

private:
    using Finger = std::function<Vec2(float share)>;

    void Play(const Step& step);
    void Frame();
    void WaitSeconds(float seconds);
    void Move(const std::vector<Finger>& fingers, float seconds);
    Vec2 WaitForTarget(const std::string& target);
    void Tap(const Step& step);
    void DoubleTap(const Step& step);
    void Drag(const Step& step);
    void Pinch(const Step& step);
    void PressBack();
    void Type(const std::string& text);
    void Follow(const Step& step);
    void WaitFor(const Condition& condition, float seconds);
    void Expect(const Condition& condition);
    void ExpectLegible();
    std::string FindMiss(const Condition& condition);
    std::string FindMissYet(const Condition& condition);
    void PassTime(float seconds, bool isAway);
    void LoadScene(const std::string& name);
    void ShowTemplate(const std::string& path);
    void Wander(int steps);
    void SavePicture(const std::string& name);
    void Film(const std::string& name, float every);
    void LoseGraphics();

    Engine& engine;
    RunLog& log;
    std::function<void()> playFrame;
    std::string pictures, small;
    Interpreter interpreter;
    std::string film;  // the name of the pictures that are taken by themselves; "": none are
    float filmEvery = 0, filmDue = 0;
    int filmed = 0;
};

}  // namespace rovane
