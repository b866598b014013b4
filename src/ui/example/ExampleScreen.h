#pragma once

#include "ui/GameScreen.h"

namespace rovane {

class Label;

/// The screen to copy: a bag with what the player owns. A cell opens the popup to copy.
class ExampleScreen final : public GameScreen {
public:
    void OnActive() override;
    void SetGUI();  // everything anew; after each action

    static void Describe(Class<ExampleScreen>& c);

private:
    Ref<Object> ItemGrid;
    Ref<Label> EmptyLabel;
};

}  // namespace rovane
