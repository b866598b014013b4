#pragma once

#include <optional>

#include "core/Shared.h"
#include "core/Vec.h"
#include "engine/widgets/Touch.h"

namespace rovane {

class Listener;

/// What belongs to no single widget. Screen points are pixels from the bottom left.
namespace Ui {

/// Run-time events for the touches of an object, and for messages that others send it. Adds a Listener, and a
/// HitArea if the object has none.
Ref<Listener> Listen(Ref<Object> object);

/// The touch whose messages are being delivered, else the oldest that is down; none without a finger.
Shared<Touch> GetTouch();
void SetTouch(Shared<Touch> touch);
/// The last tap has been enough: a second one out of habit is for nobody, whatever lies there by then.
void SpendTap();

/// What a finger put down here would press, or none.
Ref<Object> FindAt(Vec2 point);
/// Not what only lies in the way.
bool TakesTaps(const Object& object);
/// Where a screen point falls on an object's plane, in the object's space, as the camera that draws it sees
/// it.
std::optional<Vec2> PointOn(const Object& object, Vec2 point);

}  // namespace Ui

}  // namespace rovane
