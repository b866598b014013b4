#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;

/// Lets the text of its object's Label appear letter by letter, stepping over markup.
class Typewriter final : public Component {
public:
    float lettersPerSecond = 40;
    bool ignoresTimeScale = true;
    Event<> onFinished;

    void Restart();  // with the label's present text
    void Finish();   // the rest at once
    bool IsWriting() const { return isWriting; }

    void OnStart() override;
    void OnFrame() override;

    static void Describe(Class<Typewriter>& c);

private:
    Ref<Label> GetLabel() const;

    bool isWriting = false;
    float due = 0;  // letters
};

}  // namespace rovane
