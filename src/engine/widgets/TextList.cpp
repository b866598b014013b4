/*
 * Builds a column of text lines by copying a hidden sample label. Add() puts a new line below the
 * last one and drops the oldest when there are too many; Place() sets out the whole column from
 * the sample's position.
 */
#include "engine/widgets/TextList.h"

#include "engine/widgets/Label.h"

namespace rovane {

void TextList::OnCreate() {
    if (sample) sample->GetObject().SetActive(false);
}

void TextList::Add(const std::string& line) {
    // A copy of a hidden sample starts hidden too, and is shown only once its text is set.
    sample->GetObject().SetActive(false);
    const Ref<Object> made = Instantiate(&sample->GetObject(), sample->GetObject().GetParent());
    const Ref<Label> label = made->Get<Label>();
    label->text = line;
    label->key.clear();
    lines.Add(label);
    const bool isFull = maxLines > 0 && lines.Count() > maxLines;
    if (isFull) {
        if (lines[0]) Destroy(Ref<Object>(&lines[0]->GetObject()));
        lines.RemoveAt(0);
    }
    made->SetActive(true);
    // After a removal all lines move up, and a first line has none before it. Otherwise only the
    // new one needs a place.
    if (isFull || lines.Count() == 1) return Place();
    const Ref<Label> before = lines[lines.Count() - 2];
    Vec3 place = before->GetObject().GetLocalPosition();
    // A line at -40 that is 30 high, with a gap of 8, puts the next at -78.
    place.y -= before->GetSize().y + gap;
    made->SetLocalPosition(place);
}

void TextList::Place() {
    Vec3 place = sample->GetObject().GetLocalPosition();
    for (const Ref<Label>& line : lines) {
        line->GetObject().SetLocalPosition(place);
        place.y -= line->GetSize().y + gap;
    }
}

void TextList::Clear() {
    for (const Ref<Label>& line : lines)
        if (line) Destroy(Ref<Object>(&line->GetObject()));
    lines.Clear();
}

void TextList::Describe(Class<TextList>& c) {
    FIELD(maxLines).Range(0, 10'000);
    FIELD(gap);
    FIELD(sample).Needed();
    METHOD(Add);
    METHOD(Clear);
}
COMPONENT(TextList);

}  // namespace rovane
