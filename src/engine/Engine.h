#pragma once

namespace rovane {

/// Plays the game frame by frame. Its parts are Single objects of the current Host.
class Engine {
public:
    Engine();
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;
    ~Engine();  // ends all objects, with their last hooks

    /// One frame, so many seconds after the last. Without a window pictures are drawn when somebody asks for
    /// one.
    void Frame(float seconds, bool isDrawn = true);
    /// The same on the player's machine: a slow one plays several frames for each picture.
    void Show(float seconds);
    /// The application goes to the background or comes back.
    void Pause(bool isPaused);
    /// The application is about to end.
    void Quit();

private:
    double physicsTime = 0;  // game time that the physics steps have not covered yet
};

}  // namespace rovane
