/*
 * Turns typed keys into edits of a UTF-8 string and shows the result through a Label. At most one
 * field has the focus, kept in a record that all fields share, and a field without it ignores the
 * keys in OnFrame. Typing, pasting and deleting go through Replace, which swaps the range between
 * caret and mark for new text and fires onChange if the value differs. OnLateFrame then hands the
 * Label the part in sight, with caret and mark counted from its start. Places are bytes, and
 * belong at the start of a letter or at the end.
 */
#include "engine/widgets/InputField.h"

#include <algorithm>
#include <cmath>

#include "core/Host.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Theme.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Ui.h"

namespace rovane {

namespace {
struct Focus {
    Ref<InputField> field;
};

// UTF-8 writes the further bytes of a letter as 10xxxxxx: "é" is C3 A9, and A9 & C0 gives 80, so
// only C3 counts as a letter's beginning.
bool IsInsideLetter(char byte) {
    return (byte & 0xC0) == 0x80;
}

int CountLetters(const std::string& text) {
    return int(std::count_if(text.begin(), text.end(), [](char byte) { return !IsInsideLetter(byte); }));
}

// In "né", 3 bytes long, place 3 goes back over A9 to C3, which is place 1. Place 0 stays 0.
int LetterBefore(const std::string& text, int place) {
    while (place > 0 && IsInsideLetter(text[std::size_t(--place)])) {
    }
    return place;
}

int LetterAfter(const std::string& text, int place) {
    const int end = int(text.size());
    if (place < end) ++place;
    while (place < end && IsInsideLetter(text[std::size_t(place)])) ++place;
    return place;
}
}  // namespace

Ref<InputField> InputField::GetSelected() {
    return Single<Focus>().field;
}

bool InputField::IsSelected() const {
    return GetSelected().Get() == this;
}

void InputField::Select() {
    if (IsSelected()) return;
    // The other field lets go first: its Deselect stops the typing, and done later it would undo
    // the StartTyping below.
    if (const Ref<InputField> other = GetSelected()) other->Deselect();
    Single<Focus>().field = this;
    caret = marked = int(value.size());
    Input::StartTyping();
}

void InputField::SelectAll() {
    Select();
    marked = 0;
    caret = int(value.size());
}

void InputField::Deselect() {
    // OnDisable calls this for fields without the focus too; they must not take it from the one
    // that has it.
    if (!IsSelected()) return;
    Single<Focus>().field = nullptr;
    marked = caret;
    first = 0;
    isComposing = false;
    Input::StopTyping();
}

// --- typing

void InputField::Set(const std::string& text) {
    if (text == value) return;
    value = text;
    caret = marked = int(value.size());
    onChange.Fire(value);
}

// New text is shortened from its end until the whole keeps to the limit; what stood there before
// is not cut. With limit 5, "abcd" and the caret at 2, pasting "xyz" makes 7 letters, so "x"
// remains: "abxcd", caret at 3.
void InputField::Replace(const std::string& text) {
    const int from = std::min(caret, marked), to = std::max(caret, marked);
    std::string next = value.substr(0, std::size_t(from)), tail = value.substr(std::size_t(to));
    std::string fitting = text;
    if (!isMultiLine) std::erase_if(fitting, [](char byte) { return byte == '\n' || byte == '\r'; });
    while (limit > 0 && !fitting.empty() &&
           CountLetters(next) + CountLetters(fitting) + CountLetters(tail) > limit)
        fitting.resize(std::size_t(LetterBefore(fitting, int(fitting.size()))));
    next += fitting;
    caret = marked = int(next.size());
    isComposing = false;
    next += tail;
    // Caret and mark have moved by now, even where a marked letter was replaced by the same one
    // and nobody needs to hear of it.
    if (next == value) return;
    value = next;
    onChange.Fire(value);
}

/// The word stands here, marked, while it is written: the finished one takes its place, and whoever goes on
/// without finishing it keeps what he has seen.
void InputField::Compose(const std::string& text) {
    if (text.empty() && !isComposing) return;  // some say so after each word; what he has marked stays
    const int from = std::min(caret, marked);
    Replace(text);
    // Replace leaves the mark behind the word. Back at its start, it lets the next call overwrite
    // the word: "k" and then "ka" give "ka", not "kka".
    marked = from;
    isComposing = !text.empty();
}

void InputField::MoveTo(int place, bool isSelecting) {
    // The input method does not hear of it, and would write its word there once more.
    if (isComposing) return;
    caret = place;
    if (!isSelecting) marked = place;
}

void InputField::Submit() {
    // The focus is given up before the event fires, so a listener can select this or another field
    // without losing it again. The copy keeps the submitted text whatever Deselect sets off.
    const std::string submitted = value;
    Deselect();
    onSubmit.Fire(submitted);
}

void InputField::OnFrame() {
    if (!IsSelected()) return;
    // A press on anything but this object ends the typing, and the keys of this frame are no
    // longer read here.
    if (Input::IsDown() && !(Ui::FindAt(Input::Pointer()) == Ref<Object>(&GetObject()))) return Deselect();
    // The value may have been set from outside.
    caret = std::min(caret, int(value.size()));
    marked = std::min(marked, int(value.size()));
    const std::vector<Input::Typed> typed = Input::GetTyped();
    for (const Input::Typed& each : typed) {
        const bool hasMarked = caret != marked;
        const std::size_t from = std::size_t(std::min(caret, marked)),
                          length = std::size_t(std::abs(caret - marked));
        switch (each.key) {
            case Input::Key::None:
            case Input::Key::Paste: Replace(each.text); break;
            case Input::Key::Compose: Compose(each.text); break;
            case Input::Key::Backspace:
                // With nothing marked, the letter before the caret is marked and then replaced by
                // nothing. At place 0 the range is empty and the value stays.
                if (!hasMarked) marked = LetterBefore(value, caret);
                Replace("");
                break;
            case Input::Key::Delete:
                if (!hasMarked) marked = LetterAfter(value, caret);
                Replace("");
                break;
            case Input::Key::Left: MoveTo(LetterBefore(value, caret), each.isSelecting); break;
            case Input::Key::Right: MoveTo(LetterAfter(value, caret), each.isSelecting); break;
            case Input::Key::Home: MoveTo(0, each.isSelecting); break;
            case Input::Key::End: MoveTo(int(value.size()), each.isSelecting); break;
            case Input::Key::SelectAll: SelectAll(); break;
            case Input::Key::Copy: Input::SetClipboard(value.substr(from, length)); break;
            case Input::Key::Cut:
                Input::SetClipboard(value.substr(from, length));
                Replace("");
                break;
            case Input::Key::Enter:
                // Keys that came after this one in the same frame are dropped, as the field has
                // lost the focus.
                if (!isMultiLine) return Submit();
                Replace("\n");
                break;
        }
    }
}

// --- showing it

void InputField::OnLateFrame() {
    if (!label) return;
    const bool isTyping = IsSelected(), isEmpty = value.empty();
    label->hasMarkup = false;
    label->key.clear();
    label->color = isEmpty ? Theme::GetColor("faint") : color;
    label->caret = label->marked = -1;
    if (isEmpty && !isTyping) {
        label->text = placeholderKey.empty() ? placeholder : L(placeholderKey);
        return;
    }
    // The end of a long line, or wherever the caret is, stays in sight.
    first = std::min(first, isTyping ? caret : int(value.size()));
    if (isMultiLine || !isTyping) first = 0;
    label->text = value.substr(std::size_t(first));
    const float room = label->GetRect().width;
    // Letters leave at the left one by one until the rest fits. It ends at the caret at the
    // latest, so the caret is never pushed out of sight.
    while (!isMultiLine && isTyping && room > 0 && first < caret && label->GetNaturalSize().x > room) {
        first = LetterAfter(value, first);
        label->text = value.substr(std::size_t(first));
    }
    if (!isTyping) return;
    const bool isLit = std::fmod(Time::Real(), 1.0f) < 0.6f;
    // The caret shows for 0.6 of each second, but without pause while text is marked, since the
    // Label draws the mark only if it has a caret.
    label->caret = isLit || marked != caret ? caret - first : -1;
    label->marked = marked == caret ? -1 : std::max(0, marked - first);
}

void InputField::OnCreate() {
    if (!label) label = GetObject().Get<Label>();
    // Must be read before the first OnLateFrame, which paints the label in the placeholder's
    // colour while the value is empty.
    if (label) color = label->color;
    HitArea::Ensure(GetObject());
}

void InputField::OnDisable() {
    Deselect();
}

void InputField::OnClick() {
    if (!IsSelected()) return selectsAll ? SelectAll() : Select();
    const Shared<Touch> touch = Ui::GetTouch();
    const std::optional<Vec2> point =
        touch && label ? Ui::PointOn(label->GetObject(), touch->position) : std::nullopt;
    // The Label knows only the part in sight, so its byte is counted from first.
    if (point) MoveTo(first + label->ByteAt(*point), false);
}

void InputField::Describe(Class<InputField>& c) {
    FIELD(value);
    FIELD(placeholder);
    FIELD(placeholderKey).Naming(Names::Text);
    FIELD(limit).Range(0, 100'000);
    FIELD(isMultiLine);
    FIELD(selectsAll);
    FIELD(label);
    FIELD(onChange);
    FIELD(onSubmit);
    METHOD(OnClick);
    METHOD(SelectAll);
}
COMPONENT(InputField);

}  // namespace rovane
