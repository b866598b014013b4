#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;

/// Lines of text below each other, the newest last. Each is a copy of `sample`, so that a long text is not
/// set anew for every line that comes.
class TextList final : public Component {
public:
    int maxLines = 0;  // older ones go; 0: all stay
    float gap = 8;
    Ref<Label> sample;  // hidden; it says where the first line stands, how wide lines are and how they look

    void Add(const std::string& line);
    void Clear();

    void OnCreate() override;

    static void Describe(Class<TextList>& c);

private:
    void Place();

    List<Ref<Label>> lines;
};

}  // namespace rovane
