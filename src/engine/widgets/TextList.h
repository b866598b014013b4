#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;

/// Lines of text, the newest last, in the Label of its object.
class TextList final : public Component {
public:
    int maxLines = 0;  // older ones go; 0: all stay
    Ref<Label> label;  // the Label of its own object unless set

    void Add(const std::string& line);
    void Clear();
    int GetLineCount() const { return lines.Count(); }

    static void Describe(Class<TextList>& c);

private:
    List<std::string> lines;
};

}  // namespace rovane
