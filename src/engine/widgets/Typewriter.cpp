/*
 * Each frame's time is turned into letters due, and the label's count of shown bytes moves on
 * until the text is complete and onFinished fires.
 */
#include "engine/widgets/Typewriter.h"

#include "core/Time.h"
#include "engine/widgets/Label.h"

namespace rovane {

Ref<Label> Typewriter::GetLabel() const {
    return GetObject().Get<Label>();
}

void Typewriter::Restart() {
    const Ref<Label> label = GetLabel();
    if (!label) return;
    label->shownBytes = 0;
    due = 0;
    isWriting = true;
}

void Typewriter::Finish() {
    if (!isWriting) return;
    // Cleared before onFinished fires, so a handler may call Restart.
    isWriting = false;
    if (const Ref<Label> label = GetLabel()) label->shownBytes = -1;
    onFinished.Fire();
}

void Typewriter::OnStart() {
    if (!isWriting) Restart();
}

void Typewriter::OnFrame() {
    const Ref<Label> label = GetLabel();
    if (!isWriting || !label) return;
    const std::string& text = label->GetText();
    due += lettersPerSecond * (ignoresTimeScale ? Time::UnscaledDelta() : Time::Delta());
    // Fractions carry over: 40 letters a second at 60 frames add 0.67 a frame, so some frames show
    // none.
    for (; due >= 1 && label->shownBytes < int(text.size()); --due)
        label->shownBytes = Font::NextStop(text, label->shownBytes);
    if (label->shownBytes >= int(text.size())) Finish();
}

void Typewriter::Describe(Class<Typewriter>& c) {
    FIELD(lettersPerSecond).Range(1, 10'000);
    FIELD(ignoresTimeScale);
    FIELD(onFinished);
    METHOD(IsWriting);
    METHOD(Restart);
    METHOD(Finish);
}
COMPONENT(Typewriter);

}  // namespace rovane
