/*
 * Checks which object a finger finds and what that object is told from press to release. Questions
 * of who lies on top are put straight to Ui::FindAt; messages, buttons, toggles and sliders are
 * driven by simulated touches, which take effect in a frame. A recording component writes each
 * message down as a word, so that one string comparison covers both the messages and their order.
 * Time matters as well, because quick second taps are treated differently from slow ones.
 */
#include "engine/physics/BoxCollider.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TestUi.h"
#include "engine/widgets/Toggle.h"

using namespace rovane;

namespace {

/// Writes down the messages of its object.
class Diary final : public Component {
public:
    std::string text;
    void OnPress(bool isPressed) { text += isPressed ? "press " : "release "; }
    void OnClick() { text += "click "; }
    void OnDragStart() { text += "start "; }
    void OnDrag(Vec2 delta) { text += Format("{0:0},{1:0} ", delta.x, delta.y); }
    void OnDragEnd() { text += "end "; }
    void OnDrop(Ref<Object> dropped) { text += "got:" + dropped->name + " "; }
    void OnHover(bool isOver) { text += isOver ? "over " : "away "; }
    // Hands over the record and empties it, so that the next comparison sees only what came after
    // this one.
    std::string Read() { return std::exchange(text, ""); }

    // Messages are sent by name, as in Send("OnClick"), and the handlers are made known under
    // their names here. A new handler needs its line too.
    static void Describe(Class<Diary>& c) {
        METHOD(OnPress);
        METHOD(OnClick);
        METHOD(OnDragStart);
        METHOD(OnDrag);
        METHOD(OnDragEnd);
        METHOD(OnDrop);
        METHOD(OnHover);
    }
};
COMPONENT(Diary);

struct TouchTest : testing::Test {
    TestUi ui;

    // A widget that a finger can find, reaching 100 to the left and right of its place and 50 up
    // and down. The edges in the tests below follow from that.
    Ref<Widget> Area(const std::string& name, Vec2 place = Vec2(0), Ref<Object> parent = nullptr) {
        const Ref<Widget> widget = ui.MakeWidget<Widget>(name, place, {200, 100}, parent);
        HitArea::Ensure(widget->GetObject());
        return widget;
    }
    // Takes canvas units and asks without a frame. An empty name stands for nobody.
    std::string NameAt(Vec2 point) {
        const Ref<Object> found = Ui::FindAt(TestUi::ToScreen(point));
        return found ? found->name : "";
    }
};

}  // namespace

TEST_F(TouchTest, whoever_just_misses_a_small_button_means_it) {
    ui.MakeWidget<Widget>("small", {0, 0}, {60, 60})->GetObject().Add<Button>();
    // The button ends at x = 30. A finger 38 beyond the edge still means it, one 45 beyond does
    // not.
    EXPECT_EQ(NameAt({68, 0}), "small");
    EXPECT_EQ(NameAt({75, 0}), "") << "further than half a finger";
    // Reaches from x = 50 to 250, so x = 60 is a true hit here and only a near miss for the small
    // button.
    const Ref<Widget> other = Area("other", {150, 0});
    EXPECT_EQ(NameAt({60, 0}), "other") << "it lies above";
    other->depth = -1;
    EXPECT_EQ(NameAt({60, 0}), "small") << "what cannot be tapped is in nobody's way";
    // The diary has an OnClick, which makes this widget one that can be tapped. Now the true hit
    // wins over the near miss, even from below.
    other->GetObject().Add<Diary>();
    EXPECT_EQ(NameAt({60, 0}), "other");
}

TEST_F(TouchTest, what_is_drawn_last_under_the_finger_gets_it) {
    const Ref<Panel> front = ui.Make<Panel>("front");
    const Ref<Widget> a = Area("a"), b = Area("b"), c = Area("c", {0, 0}, &front->GetObject());
    // The changes add up. "c" wins while its panel is in front; behind, "b" wins over "a" because
    // it was made later. Depth lifts "a" to the top until its alpha is 0, then "b" is switched off
    // and "c" is reached at last. Without its hit area nobody is left, until "a" is half visible
    // again. In the end the camera itself stops taking touches.
    const struct {
        const char* expected;
        std::function<void()> change;
    } steps[] = {
        {"c", [&] { front->depth = 1; }},
        {"b", [&] { front->depth = -1; }},
        {"a", [&] { a->depth = 3; }},
        {"b", [&] { a->alpha = 0; }},
        {"c", [&] { b->GetObject().SetActive(false); }},
        {"", [&] { c->GetObject().Get<HitArea>()->SetEnabled(false); }},
        {"a", [&] { a->alpha = 0.5f; }},
        {"", [&] { Scenes::Find<Camera>()->takesTouches = false; }},
    };
    for (const auto& step : steps) {
        step.change();
        EXPECT_EQ(NameAt({0, 0}), step.expected);
    }
}

TEST_F(TouchTest, what_is_clipped_away_or_under_a_hidden_parent_feels_nothing) {
    const Ref<Panel> window = ui.MakeWidget<Panel>("window", {0, 0}, {100, 100});
    const Ref<Widget> inner = Area("inner", {0, 0}, &window->GetObject());
    // The inner widget reaches to x = 100 and the window only to 50. As long as the window does
    // not clip, its size does not matter to what lies in it.
    EXPECT_EQ(NameAt({90, 0}), "inner");
    window->clipping = Panel::Clipping::Clip;
    EXPECT_EQ(NameAt({90, 0}), "");
    EXPECT_EQ(NameAt({40, 0}), "inner");
    // Moves the clipped region to x = 10 to 110, which brings 90 back into sight.
    window->clipOffset = {60, 0};
    EXPECT_EQ(NameAt({90, 0}), "inner");
    window->alpha = 0;
    EXPECT_EQ(NameAt({90, 0}), "");
}

TEST_F(TouchTest, a_model_is_tapped_by_its_collider_above_the_widgets_of_its_panel) {
    Area("card");
    const Ref<Object> chest = NewObject("chest", ui.root);
    // Covers x = 20 to 80 and lies at z = 40, farther from the camera than the card at 0. It wins
    // over the card nevertheless, and loses only to a panel of greater depth.
    chest->SetLocalPosition({50, 0, 40});
    chest->Add<BoxCollider>()->SetSize(Vec3(60));
    ui.Frame();
    EXPECT_EQ(NameAt({50, 0}), "chest");
    EXPECT_EQ(NameAt({-50, 0}), "card");
    const Ref<Panel> popup = ui.Make<Panel>("popup");
    popup->depth = 1;
    Area("button", {50, 0}, &popup->GetObject());
    EXPECT_EQ(NameAt({50, 0}), "button");
}

TEST_F(TouchTest, each_finger_has_a_touch_of_its_own) {
    const Ref<Diary> left = Area("left", {-300, 0})->GetObject().Add<Diary>();
    const Ref<Diary> right = Area("right", {300, 0})->GetObject().Add<Diary>();
    InputFeed::Touch(0, TestUi::ToScreen({-300, 0}));
    InputFeed::Touch(1, TestUi::ToScreen({300, 0}));
    ui.Frame();
    InputFeed::Touch(0, TestUi::ToScreen({-260, 0}));
    InputFeed::Lift(1);
    ui.Frame();
    // Moving by 40 is enough to start a drag, and the finger is still over the widget, which ends
    // at x = -200, so there is no "away".
    EXPECT_EQ(left->Read(), "over press start 40,0 ");
    EXPECT_EQ(right->Read(), "over press release click away ");
    EXPECT_EQ(Ui::GetTouch()->pressed->name, "left");
}

TEST_F(TouchTest, messages_tell_a_tap_from_a_drag) {
    const Ref<Diary> diary = Area("a")->GetObject().Add<Diary>();
    const Ref<Diary> other = Area("b", {400, 0})->GetObject().Add<Diary>();
    ui.Tap({0, 0});
    EXPECT_EQ(diary->Read(), "over press release click away ");

    // A move of 4 units stays below what counts as a drag, so the messages are those of a plain
    // tap.
    ui.Drag({0, 0}, {4, 0}, 1);  // no finger lies quite still
    ui.Lift();
    EXPECT_EQ(diary->Read(), "over press release click away ");

    // Two steps of 200 each. The first already leaves the widget, whose edge is at 100, so "away"
    // comes before "start". The other widget is told of the drop, and there is no click.
    ui.Drag({0, 0}, {400, 0}, 2);
    EXPECT_EQ(Ui::GetTouch()->totalDelta, Vec2(400, 0));
    ui.Lift();
    EXPECT_EQ(diary->Read(), "over press away start 200,0 200,0 end release ");
    EXPECT_EQ(other->Read(), "over got:a away ");
    EXPECT_FALSE(Ui::GetTouch());
}

TEST_F(TouchTest, a_touch_that_the_system_takes_away_taps_and_drops_nothing) {
    const Ref<Diary> diary = Area("a")->GetObject().Add<Diary>();
    ui.Press({0, 0});
    // The second argument marks a touch that was taken away and not lifted. Press and hover are
    // still closed properly, only the click is left out.
    InputFeed::Lift(0, true);
    ui.Frame();
    EXPECT_EQ(diary->Read(), "over press release away ");
}

TEST_F(TouchTest, a_button_may_destroy_itself_and_is_deaf_when_off) {
    const Ref<Sprite> face = ui.MakeWidget<Sprite>("button", {0, 0}, {200, 100});
    const Ref<Button> button = face->GetObject().Add<Button>();
    int taps = 0;
    // The object goes while its own click is still being handled, so nothing may lean on the
    // button after this callback. The last tap then finds nobody.
    button->onClick.Add(button, [&](Ref<Object> tapped) {
        ++taps;
        Destroy(tapped);
    });
    button->isInteractable = false;
    ui.Tap({0, 0});
    EXPECT_EQ(taps, 0);
    button->isInteractable = true;
    ui.Tap({0, 0});
    ui.Tap({0, 0});
    EXPECT_EQ(taps, 1);
    EXPECT_TRUE(button.IsGone());
}

TEST_F(TouchTest, a_finger_may_leave_a_button_and_come_back) {
    const Ref<Button> button = ui.MakeWidget<Sprite>("button", {0, 0}, {200, 100})->GetObject().Add<Button>();
    int taps = 0;
    button->onClick.Add(button, [&] { ++taps; });
    // Let go at x = 300, outside the button, which ends at 100. In the second round the finger is
    // back at 50 before it lifts, and only the place of lifting counts.
    ui.Drag({0, 0}, {300, 0}, 2);
    ui.Lift();
    EXPECT_EQ(taps, 0);
    ui.Drag({0, 0}, {300, 0}, 2);
    ui.MoveTo({50, 0});
    ui.Lift();
    EXPECT_EQ(taps, 1);
}

TEST_F(TouchTest, a_listener_hears_what_others_send_after_the_components_of_the_object) {
    const Ref<Diary> diary = Area("a")->GetObject().Add<Diary>();
    Ref<Object> heard;
    // The check inside the callback proves the order: the diary has already noted its click when
    // the listener is called.
    Ui::Listen(&diary->GetObject())->onClick.Set(ui.root, [&](Ref<Object> object) {
        EXPECT_EQ(diary->Read(), "click ");
        heard = object;
    });
    diary->GetObject().Send("OnClick");
    EXPECT_EQ(heard->name, "a");
    // Asking again gives the same listener, so callbacks added from different places gather on
    // one.
    EXPECT_EQ(Ui::Listen(&diary->GetObject()), Ui::Listen(&diary->GetObject()));
}

TEST_F(TouchTest, of_a_group_of_toggles_one_is_on_at_most) {
    std::string changes;
    std::vector<Ref<Toggle>> toggles;
    for (int i = 0; i < 3; ++i) {
        const Ref<Sprite> face = ui.MakeWidget<Sprite>("toggle", {300 * i, 0}, {200, 100});
        const Ref<Toggle> toggle = face->GetObject().Add<Toggle>();
        toggle->group = 7;
        toggle->onChange.Add(toggle,
                             [&changes, i](bool isOn) { changes += Format("{0}{1} ", i, isOn ? "+" : "-"); });
        toggles.push_back(toggle);
    }
    toggles[0]->isOn = true;
    ui.Frame();
    // Each toggle reports its state once in the first frame, including those that are off.
    EXPECT_EQ(std::exchange(changes, ""), "0+ 1- 2- ");  // once, when they first appear

    // Hidden before its neighbour is tapped, yet it must still go off, or two of the group would
    // be on when it comes back.
    toggles[0]->GetObject().SetActive(false);
    ui.Tap({300, 0});
    EXPECT_EQ(std::exchange(changes, ""), "0- 1+ ");  // the hidden one, too
    // Tapping the one that is on changes nothing as long as canBeNone is not set.
    ui.Tap({300, 0});
    EXPECT_EQ(changes, "");
    EXPECT_TRUE(toggles[1]->isOn);
    toggles[1]->canBeNone = true;
    ui.Advance(0.5f);  // or it would be a double tap
    ui.Tap({300, 0});
    EXPECT_EQ(std::exchange(changes, ""), "1- ");
    // The second argument keeps the change silent: the state is set and no callback runs.
    toggles[2]->Set(true, true);
    EXPECT_EQ(changes, "");
    EXPECT_TRUE(toggles[2]->isOn);
}

TEST_F(TouchTest, who_taps_twice_out_of_habit_means_once) {
    int asked = 0, agreed = 0;
    // Both lie on the same spot, and "yes" is above because it was made later. Showing it puts it
    // right under the finger that tapped the price.
    const Ref<Widget> price = Area("price"), yes = Area("yes");
    yes->GetObject().SetActive(false);
    Ui::Listen(&price->GetObject())->onClick.Add(yes, [&] {
        ++asked;
        yes->GetObject().SetActive(true);
    });
    Ui::Listen(&yes->GetObject())->onClick.Add(yes, [&] { ++agreed; });
    const Ref<Toggle> toggle = Area("toggle", {300, 0})->GetObject().Add<Toggle>();
    ui.Frame();

    // The second tap lands on the question that the first one has just opened, and counts for
    // neither.
    for (int i = 0; i < 2; ++i) ui.Tap({0, 0});
    EXPECT_EQ(asked, 1);
    ui.Advance(0.35f);
    ui.Tap({0, 0});
    EXPECT_EQ(agreed, 0);  // nobody has read the question yet
    // The quick second tap does not switch the toggle back. After these taps elsewhere the
    // question takes a tap again.
    for (int i = 0; i < 2; ++i) ui.Tap({300, 0});
    EXPECT_TRUE(toggle->isOn);
    ui.Tap({0, 0});
    EXPECT_EQ(agreed, 1);
    ui.Tap({0, 0});
    EXPECT_EQ(agreed, 2);  // what was there already may be tapped as fast as one likes
    // With the tap spent in its callback, the second of two quick taps is lost, and the count
    // rises by one instead of two.
    Ui::Listen(&yes->GetObject())->onClick.Add(yes, [] { Ui::SpendTap(); });
    for (int i = 0; i < 2; ++i) ui.Tap({0, 0});
    EXPECT_EQ(agreed, 3);  // unless once is enough
    ui.Advance(0.5f);
    ui.Tap({300, 0});
    EXPECT_FALSE(toggle->isOn);
}

TEST_F(TouchTest, a_slider_takes_any_value_and_shows_a_share) {
    const Ref<Slider> slider = ui.MakeWidget<Slider>("slider", {0, 0}, {400, 32});
    // The value is not rejected or changed here; only the share is held between 0 and 1, and NAN,
    // which no comparison would catch, gives 0.
    for (const auto& [value, share] : {std::pair(0.25f, 0.25f), {7.5f, 1.0f}, {-1.0f, 0.0f}, {NAN, 0.0f}}) {
        slider->value = value;
        EXPECT_EQ(slider->GetShare(), share);
    }
    HitArea::Ensure(slider->GetObject());
    ui.Tap({0, 0});
    EXPECT_EQ(slider->GetShare(), 0);  // only shows
    slider->isInteractable = true;
    ui.Tap({0, 0});
    // The slider reaches from x = -200 to 200, so the middle is 0.5. The drag to 900 goes far
    // beyond the right end: the slider keeps following the finger and stops at 1.
    EXPECT_FLOAT_EQ(slider->value, 0.5f);
    ui.Drag({0, 0}, {900, 0});
    EXPECT_EQ(slider->value, 1);
}

TEST_F(TouchTest, a_drag_that_begins_on_a_map_node_is_left_to_the_map) {
    const Ref<Diary> diary = Area("node")->GetObject().Add<Diary>();
    diary->GetObject().Get<HitArea>()->passesDrags = true;
    // The finger stays inside the widget, so the missing click comes from the drag alone. The
    // diary hears nothing of the drag either.
    ui.Drag({0, 0}, {60, 0}, 2);
    ui.Lift();
    EXPECT_EQ(diary->Read(), "over press release away ");
    ui.Tap({0, 0});
    EXPECT_EQ(diary->Read(), "over press release click away ");
}
