#pragma once

#include "engine/input/Input.h"

/// Where `Input` gets its touches and keys from: the window, a scripted run or a test. What is fed shows in
/// the next frame. A tap that begins and ends between two frames still lasts two.
namespace rovane::InputFeed {

void Touch(int finger, Vec2 point);  // puts it down, or moves it
void Lift(int finger, bool isCanceled = false);
void MovePointer(Vec2 point);  // the mouse, with no button held
void SetBack(bool isHeld);
void Turn(float wheel);
void Type(Input::Typed typed);

/// Begins a frame: step 1 calls it before anything else asks for input.
void Update();

}  // namespace rovane::InputFeed
