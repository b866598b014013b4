#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Widget;

/// Says that the game works, and on what: a car drives along a road of dashes.
class LoadingRoad final : public Component {
public:
    void ShowLoading();  // nobody knows how long; in place of a message
    /// `share`: how much is done, from 0 to 1.
    void ShowMessage(const std::string& text, float share);

    static void Describe(Class<LoadingRoad>& c);

private:
    Routine Drive();
    void ShowDashes(int count);

    List<Ref<Widget>> lblLoading;  // the dashes, from left to right
    Ref<Object> car;               // stands at the last one that is lit
    Ref<Label> lblMessage;
    RoutineRef driving;
    int reached = 0;  // dashes
};

}  // namespace rovane
