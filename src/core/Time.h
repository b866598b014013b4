#pragma once

/// The time of frames. Game time follows the time scale; seconds everywhere.
namespace rovane::Time {

float Delta();           // game time since the last frame: 0 while the game is paused
float UnscaledDelta();   // the same whatever the time scale
float Step();            // game time of one physics step
float Now();             // game time since the start
float Real();            // time since the start whatever the time scale
float SinceSceneLoad();  // game time
int Frame();

float GetScale();
void SetScale(float scale);  // 0 pauses; takes effect in the next frame
void Hold(bool isHeld);      // the scale is 0 meanwhile, whatever is set, and then as it was set

// For whoever drives the frames.
void BeginFrame(float seconds);
void BeginScene();

}  // namespace rovane::Time
