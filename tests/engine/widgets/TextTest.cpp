/*
 * Checks the widgets that show or take text, from plain labels to input fields and lists of lines.
 * A test builds a canvas of its own, puts the component on an object there and compares sizes,
 * values or callback results. Labels and boxes answer for their size directly, while taps, typing
 * and the typewriter need frames to take effect. Where a box, a label and a field or list belong
 * together, they are components of one object and work on each other through it.
 */
#include "core/Texts.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/PopupList.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TestUi.h"
#include "engine/widgets/TextList.h"
#include "engine/widgets/Typewriter.h"

using namespace rovane;

namespace {

// Feeds one typing event and runs a frame, so the event has been handled when this returns. It
// names no field: the event goes to whichever is selected, so a test has to tap the field first.
void TypeIn(TestUi& ui, const std::string& text, Input::Key key = Input::Key::None,
            bool isSelecting = false) {
    InputFeed::Type({text, key, isSelecting});
    ui.Frame();
}

}  // namespace

TEST(Label, takes_the_room_that_its_text_needs_at_once) {
    TestUi ui;
    const Ref<Label> label = ui.Make<Label>("text");
    label->text = "One";
    // No frame runs between setting the text and asking for the size, so the label has to measure
    // itself when asked and not in some later update.
    const Vec2 one = label->GetSize();
    label->text = "One and two";
    EXPECT_GT(label->GetSize().x, one.x * 2);
    EXPECT_EQ(label->GetSize().y, one.y);

    label->grows = Label::Grows::Height;
    // Twice the width of "One" is too narrow for "One and two", so the text must wrap: the width
    // stays as set and the height becomes two lines or more.
    label->width = one.x * 2;
    EXPECT_EQ(label->GetSize().x, one.x * 2);
    EXPECT_GE(label->GetSize().y, one.y * 2);
}

TEST(Label, of_a_box_stays_inside_and_a_sign_grows_with_it) {
    TestUi ui;
    const Ref<Sprite> box = ui.MakeWidget<Sprite>("button", {0, 0}, {300, 100});
    box->style = "go";
    const Ref<Label> label = box->GetObject().Add<Label>();
    label->text = "A caption in another language, much too long for this button and the next one";
    // With this style the box keeps its 300 x 100 and the text has to give way, in both
    // directions.
    const Rect inside = box->GetRect();
    EXPECT_LE(label->GetPrintedSize().x, inside.width);
    EXPECT_LE(label->GetPrintedSize().y, inside.height);

    // Here it is the other way round: the box widens beyond the natural width of the long text.
    // With a short text it goes back to 300, the width it was given, which is thus its least
    // width.
    box->style = "sign";
    EXPECT_GT(box->GetSize().x, label->GetNaturalSize().x);
    label->text = "Go";
    EXPECT_EQ(box->GetSize().x, 300);
}

TEST(Label, shows_the_words_of_its_key_in_the_language_of_the_moment) {
    TestUi ui;
    Texts::Merge(R"({"language": "English", "texts": {"GUI_Back": "Back"}})");
    Texts::Merge(R"({"language": "Vietnamese", "texts": {"GUI_Back": "Trở lại"}})");
    Texts::SetLanguage("English");
    const Ref<Label> label = ui.Make<Label>("text");
    label->key = "GUI_Back";
    EXPECT_EQ(label->GetText(), "Back");
    // Kept to show that the size follows the language too. The label is neither told of the change
    // nor given a frame.
    const float width = label->GetSize().x;
    Texts::SetLanguage("Vietnamese");
    EXPECT_EQ(label->GetText(), "Trở lại");
    EXPECT_GT(label->GetSize().x, width);
}

TEST(Typewriter, shows_letters_one_by_one_and_steps_over_markup) {
    TestUi ui;
    const Ref<Label> label = ui.Make<Label>("text");
    label->text = "a[ff0000]đ[-]c";
    const Ref<Typewriter> writer = label->GetObject().Add<Typewriter>();
    writer->lettersPerSecond = 30;
    int finished = 0;
    writer->onFinished.Add(writer, [&] { ++finished; });
    writer->Restart();
    std::string shown;
    for (int i = 0; i < 3; ++i) {
        // A hair more than the time of one letter, so that rounding cannot leave a letter for the
        // next frame. Over three frames the surplus is far too small to add one.
        ui.Frame(1.001f / 30);
        shown += Format("{0} ", label->shownBytes);
    }
    // Counted in bytes of UTF-8: "a" ends at 1, the colour markup takes 8 more and "đ" two, which
    // makes 11. With the last letter the whole text is out, and that is written as -1.
    EXPECT_EQ(shown, "1 11 -1 ");
    EXPECT_EQ(finished, 1);
    writer->Restart();
    // The first call ends the running text and reports it; the second finds nothing left to end,
    // so the count rises by one only.
    writer->Finish();
    writer->Finish();
    EXPECT_EQ(finished, 2);
    EXPECT_EQ(label->shownBytes, -1);
}

TEST(InputField, is_typed_into_as_players_expect) {
    TestUi ui;
    const Ref<Sprite> box = ui.MakeWidget<Sprite>("field", {0, 0}, {600, 100});
    const Ref<Label> label = box->GetObject().Add<Label>();
    const Ref<InputField> field = box->GetObject().Add<InputField>();
    field->placeholder = "Marta";
    field->limit = 6;
    std::string submitted;
    field->onSubmit.Add(field, [&](std::string value) { submitted = value; });
    ui.Frame();
    EXPECT_EQ(label->text, "Marta");
    TypeIn(ui, "x");
    EXPECT_EQ(field->value, "");  // nobody listens yet

    using Input::Key;
    // Each step goes on from the one before. After Left the caret stands before "g"; of "\n[b]"
    // the line break is dropped, "[" and "b" make six letters, and "]" no longer fits. Backspace
    // takes "b", Home and Delete take "Đ". Right with selecting marks "ă", which the pasted "a"
    // replaces, and after SelectAll the typed "Ký" replaces everything. The limit counts letters,
    // not bytes, or the accented ones would use it up sooner.
    const struct {
        const char* text;
        Key key;
        bool isSelecting;
        const char* expected;
    } steps[] = {
        {"Đăng", Key::None, false, "Đăng"},    {"", Key::Left, false, "Đăng"},
        {"\n[b]", Key::None, false, "Đăn[bg"},  // six letters at most, on one line
        {"", Key::Backspace, false, "Đăn[g"},  {"", Key::Home, false, "Đăn[g"},
        {"", Key::Delete, false, "ăn[g"},      {"", Key::Right, true, "ăn[g"},
        {"a", Key::Paste, false, "an[g"},      {"", Key::SelectAll, false, "an[g"},
        {"Ký", Key::None, false, "Ký"},
    };
    ui.Tap({0, 0});
    EXPECT_TRUE(field->IsSelected());
    for (const auto& step : steps) {
        TypeIn(ui, step.text, step.key, step.isSelecting);
        EXPECT_EQ(field->value, step.expected);
    }
    TypeIn(ui, "", Key::Enter);
    EXPECT_EQ(submitted, "Ký");
    EXPECT_FALSE(field->IsSelected());

    ui.Tap({0, 0});
    ui.Tap({0, 400});  // beside it
    EXPECT_FALSE(field->IsSelected());
}

TEST(InputField, shows_and_keeps_the_word_that_an_input_method_is_writing) {
    TestUi ui;
    const Ref<Sprite> box = ui.MakeWidget<Sprite>("field", {0, 0}, {600, 100});
    const Ref<InputField> field = box->GetObject().Add<InputField>();
    using Input::Key;
    ui.Tap({0, 0});
    // A composed text replaces the one composed before it instead of being added: "Nguye" and then
    // "Nguyễ" leave just "Nguyễ". Plain text ends the word in the same way, by taking its place.
    TypeIn(ui, "Nguye", Key::Compose);
    TypeIn(ui, "Nguyễ", Key::Compose);
    EXPECT_EQ(field->value, "Nguyễ");
    TypeIn(ui, "Nguyễn ");
    TypeIn(ui, "", Key::SelectAll);
    // Everything is selected at this moment, so an empty composition treated like typed text would
    // wipe the field. With no word being written it must change nothing.
    TypeIn(ui, "", Key::Compose);  // some tell after a word that there is none
    EXPECT_EQ(field->value, "Nguyễn ");
    TypeIn(ui, "", Key::End);
    TypeIn(ui, "Vă", Key::Compose);
    // The finished "Văn" must still replace "Vă" although the caret was told to move in between.
    // The space typed next lands behind the word, so the caret is at the end again.
    TypeIn(ui, "", Key::Left);  // the key that ends a word comes before it
    TypeIn(ui, "Văn");
    EXPECT_EQ(field->value, "Nguyễn Văn");
    TypeIn(ui, " ");
    TypeIn(ui, "A", Key::Compose);
    // The tap lies near the left end of the field, far from the word being written. "An" has to
    // replace "A" at the end all the same, and the last tap, outside, deselects the field without
    // losing the word.
    ui.Tap({-250, 0});  // and of a tap in the field it hears nothing
    TypeIn(ui, "An", Key::Compose);
    ui.Tap({0, 400});
    EXPECT_EQ(field->value, "Nguyễn Văn An");
}

TEST(PopupList, opens_where_it_stands_and_hands_over_the_data_of_the_choice) {
    TestUi ui;
    const Ref<Sprite> box = ui.MakeWidget<Sprite>("languages", {0, 0}, {300, 100});
    const Ref<Label> label = box->GetObject().Add<Label>();
    const Ref<PopupList> list = box->GetObject().Add<PopupList>();
    list->Add("English", "en");
    list->Add("Tiếng Việt", "vi");
    // Entries are selected by their data, while the label shows their text.
    list->Select("en", true);
    EXPECT_EQ(label->text, "English");
    std::string chosen;
    list->onChange.Add(list, [&](std::string data) { chosen = data; });

    ui.Tap({0, 0});
    EXPECT_TRUE(list->IsOpen());
    ui.Tap({0, 500});
    EXPECT_FALSE(list->IsOpen());
    ui.Tap({0, 0});
    ui.Frame();
    // The box ends at y = -50 and the entries open below it; this point lies on the second one.
    ui.Tap({0, -210});
    EXPECT_EQ(chosen, "vi");
    EXPECT_EQ(label->text, "Tiếng Việt");
    EXPECT_FALSE(list->IsOpen());
    ui.Tap({0, 0});
    // Called right after a tap on the box, so that clearing also has to cope with a list that has
    // just been opened.
    list->Clear();
    EXPECT_EQ(list->GetValue(), "");
}

TEST(TextList, stands_its_lines_below_each_other) {
    TestUi ui;
    const Ref<Label> sample = ui.Make<Label>("line", {0, 100});
    sample->grows = Label::Grows::Height;
    sample->width = 300;
    sample->pivot = Pivot::TopLeft;
    const Ref<Object> holder = NewObject("lines", ui.root);
    // The list is added to a sleeping object, so that its sample and its limit are set before it
    // wakes.
    holder->SetActive(false);
    const Ref<TextList> list = holder->Add<TextList>();
    list->sample = sample;
    list->maxLines = 2;
    holder->SetActive(true);
    for (const char* text : {"one", "a line that is so long that it needs some more room than one", "three"})
        list->Add(text);
    ui.Frame();
    // Three lines were added with room for two, so "one" has dropped out. The sample hangs below
    // the same root; two labels in all mean that it does not stand there beside the lines.
    const List<Ref<Label>> lines = ui.root->GetAllInChildren<Label>();
    ASSERT_EQ(lines.Count(), 2);
    EXPECT_EQ(lines[0]->GetObject().GetLocalPosition().y, 100);
    // The pivot is at the top left, so a line's position is its upper edge, and the next line
    // starts lower by the full height of this one and the gap.
    EXPECT_NEAR(lines[1]->GetObject().GetLocalPosition().y, 100 - lines[0]->GetSize().y - list->gap, 0.01f);
}
