#pragma once

#include "ui/GameScreen.h"
#include "ui/tools/SectionWatch.h"

namespace rovane {

class Label;

/// The screen to copy: a bag with what the player owns. A cell opens the popup to copy.
class ExampleScreen final : public GameScreen {
public:
    void OnActive() override;
    void OnFrame() override;

    static void Describe(Class<ExampleScreen>& c);

private:
    void ShowAll();

    SectionWatch goods{Section::Vptt};
    Ref<Object> ItemGrid;
    Ref<Label> EmptyLabel;
};

}  // namespace rovane
