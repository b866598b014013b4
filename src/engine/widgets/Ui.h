#pragma once

#include "core/Shared.h"
#include "core/Vec.h"
#include "engine/widgets/Touch.h"

namespace rovane {

class Listener;

/// What belongs to no single widget.
namespace Ui {

/// Run-time events for the touches of an object, and for messages that others send it. Adds a Listener, and a
/// HitArea if the object has none.
Ref<Listener> Listen(Ref<Object> object);

/// The touch whose messages are being delivered, else the oldest that is down; none without a finger.
Shared<Touch> GetTouch();
void SetTouch(Shared<Touch> touch);

}  // namespace Ui

}  // namespace rovane
