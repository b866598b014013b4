/*
 * Checks which arrangements of widgets are reported as crowding a text. A Page starts with a label
 * on a card, a case changes it by adding or moving widgets, and the first fault found is compared.
 * Where a case expects "", no fault at all may turn up.
 */
#include "engine/runs/Crowding.h"

#include "engine/tweens/TweenPosition.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TestUi.h"

using namespace rovane;

namespace {

/// Three words on a card of 400 x 140 in the middle; beside and over them whatever a case adds.
struct Page : TestUi {
    Page() {
        card = MakeWidget<Sprite>("card", {0, 0}, {400, 140});
        card->style = "card";
        words = Write("words", {0, 0});
    }
    Ref<Label> Write(const std::string& name, Vec2 place) {
        const Ref<Label> label = Make<Label>(name, place, &card->GetObject());
        label->text = "Three plain words";
        label->fontSize = 30;
        return label;
    }
    Ref<Sprite> Cover(const std::string& style, Vec2 place, Vec2 size) {
        const Ref<Sprite> box = MakeWidget<Sprite>("cover", place, size);
        box->style = style;
        return box;
    }
    // The frame comes first so that the search sees the widgets as the case has left them.
    std::string FindFault() {
        Frame();
        const std::vector<std::string> faults = Crowding::FindFaults();
        return faults.empty() ? "" : faults[0];
    }
    Ref<Sprite> card;
    Ref<Label> words;
};

}  // namespace

// The numbers decide the cases. Lettering of size 30 has room at a distance of 36 but not at 12.
// The card ends 200 from the middle, so words moved by 70 cross its border, which an outline
// excuses. A cover of 80 at 100 reaches from 60 to 140 and hides a part of the words, while one of
// 600 x 300 hides the whole card.
TEST(Crowding, is_what_touches_a_text_or_covers_a_part_of_it) {
    const struct {
        void (*change)(Page& page);
        const char* expected;
    } cases[] = {
        {[](Page&) {}, ""},
        {[](Page& page) { page.Write("more", {0, -36}); }, ""},
        {[](Page& page) { page.Write("more", {0, -12}); }, "touches more"},
        {[](Page& page) { page.words->GetObject().SetLocalPosition({70, 0, 0}); }, "border of its box"},
        {[](Page& page) { page.words->GetObject().SetLocalPosition({70, 0, 0}), page.words->outline = 4; },
         ""},
        {[](Page& page) { page.Cover("plain", {100, 0}, {80, 80}); }, "partly under cover"},
        {[](Page& page) { page.Cover("plain", {0, 0}, {600, 300}); }, ""},  // nobody sees it any more
        {[](Page& page) {
             TweenPosition::Begin(&page.Cover("plain", {100, 0}, {80, 80})->GetObject(), 1, {900, 0, 0});
         },
         ""},  // it is on its way
        {[](Page& page) { page.Cover("veil", {0, 0}, {0, 0}), page.Cover("panel", {100, 0}, {80, 80}); }, ""},
        {[](Page& page) { page.Cover("plain", {100, 0}, {80, 80})->alpha = 0; }, ""},
    };
    for (const auto& each : cases) {
        Page page;
        each.change(page);
        const std::string fault = page.FindFault(), expected = each.expected;
        EXPECT_TRUE(expected.empty() ? fault.empty() : fault.find(expected) != fault.npos)
            << "expected: " << expected << "\nfound: " << fault;
    }
}
