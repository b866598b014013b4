#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;
class Typewriter;
struct TalkingData;

/// The speech bubble of the tutorial. Who speaks stands at its left or right end.
class TutTalkingItem final : public Component {
public:
    /// The typewriter that writes the line.
    Ref<Typewriter> Show(const TalkingData& line);

    Ref<Object> hint;  // says that a tap goes on

    static void Describe(Class<TutTalkingItem>& c);

private:
    Ref<Sprite> leftAvatar, rightAvatar;
    Ref<Label> leftLabel, rightLabel;  // each with a Typewriter
};

}  // namespace rovane
