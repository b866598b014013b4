/*
 * Checks the player of scripts that tap, type, wait and ask about the game. Play writes a script
 * to a file, runs it on a small scene and returns the error message, or "" if all steps passed.
 * Shop supplies described fields and methods for the scripts to read and call, and its one button
 * can be tapped. Frames advance through a function given to the Player, so waiting in a script is
 * what moves the scene on.
 */
#include "engine/runs/Player.h"

#include "core/Log.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "engine/render/Screen.h"
#include "engine/runs/RunLog.h"
#include "engine/runs/Target.h"
#include "engine/services/Files.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TestUi.h"

namespace rovane {

ENUM(Mood, Calm, Angry)

struct Stock {
    int food = 5;
    static void Describe(Class<Stock>& c) { FIELD(food); }
};

/// A screen with something of every kind to ask for.
class Shop final : public Component {
public:
    int sold = 0;
    float price = 0.1f;
    Mood mood = Mood::Angry;
    std::string title = "Market day";
    Shared<Stock> stock = New<Stock>();
    Dict<Shared<Stock>> rooms;
    Ref<Object> counter;
    bool IsOpen() const { return true; }
    void Sell(int count, const std::string& to) {
        sold += count;
        title = to;
    }
    int backs = 0;
    int luck = 0;
    void OnFrame() override {
        // Counts the frames in which the key is held after the one in which it went down. To reach
        // 1, the step "back" must hold the key for two frames.
        backs += Input::IsBackHeld() && !Input::IsBackDown();
        // Mixes a random number into the old value, so the result depends on the seed and on the
        // number and order of frames.
        luck = luck * 3 % 1000 + Random::Int(0, 10);
    }
    // Play points this at its own local RunLog, so Complain may run only while a script is
    // playing.
    RunLog* log = nullptr;
    void Complain() { log->OnLog(Log::Level::Error, "out of beans"); }

    static void Describe(Class<Shop>& c) {
        FIELD(sold);
        FIELD(price);
        FIELD(mood);
        FIELD(title);
        FIELD(stock);
        FIELD(rooms);
        FIELD(counter);
        FIELD(backs);
        FIELD(luck);
        METHOD(IsOpen);
        METHOD(Sell);
        METHOD(Complain);
    }
};

class PlayerTest : public testing::Test {
protected:
    PlayerTest() {
        shop = scene.Make<Shop>("Shop");
        shop->rooms.Set("left", New<Stock>());
        button = scene.MakeWidget<Label>("Buy", {0, 0}, {200, 80}, &shop->GetObject());
        button->text = "[ff0000]Buy[-] now";
        button->GetObject().Add<Button>()->onClick.Add(shop, [this] { ++shop->sold; });
        scene.Frame();
    }

    /// What is wrong with this script, or "".
    std::string Play(const std::string& text) {
        const std::string file = Files::GetDataFolder() + "/t.run";
        Files::Write(file, text);
        RunLog log;
        shop->log = &log;
        try {
            Player(scene.engine, log, [this] { scene.Frame(); }).Play(ReadScript(file));
        } catch (const RunError& error) {
            const std::string message = error.what();
            // Cuts off the folder, which differs between machines, so that messages can be
            // compared from "t.run" on. A message without that name would make substr throw.
            return message.substr(message.find("t.run"));
        }
        return "";
    }

    TestUi scene;
    Ref<Shop> shop;
    Ref<Label> button;
};

TEST_F(PlayerTest, fingers_keys_and_time_reach_the_game) {
    EXPECT_EQ(Play(R"(
        tap Shop/Buy
        expect Shop.sold = 1
        tap screen:0,0
        expect Shop.sold = 2
        back
        expect Shop.backs = 1
        wait for text "Buy now"
        expect not text "ff0000"
        expect Buy
        call Shop.Sell 3 "a stranger"
        wait for Shop.title = "a stranger" within 1
        expect Shop.mood = Angry
        expect Shop.price = 0.1
        expect Shop.rooms[left].food > 4
        expect Shop.rooms.Count < 2
        expect Shop/Shop.IsOpen = true
        expect Shop.counter = null
        answer network off
        expect Platform.device.isOnline = false
    )"),
              "");
    // Two taps, the second at the middle of the screen where the button lies, and 3 from the call
    // of Sell.
    EXPECT_EQ(shop->sold, 5);
}

TEST_F(PlayerTest, a_place_is_named_by_what_it_lies_beside_on_every_screen) {
    const Ref<Camera> eye = NewObject("Eye")->Add<Camera>();
    eye->depth = -1;
    eye->GetObject().tag = "MainCamera";
    eye->GetObject().SetPosition({0, 50, 0});
    // Almost straight down: the slight lean towards z settles which way is up in the picture, so
    // that a larger z lies higher on the screen.
    eye->GetObject().LookAlong({0, -1, 0.01f});
    NewObject("Truck")->SetPosition({1, 0, 0});
    for (const Vec2 size : {Vec2(1920, 1080), Vec2(2340, 1080), Vec2(1024, 768)}) {
        Screen::SetSize(int(size.x), int(size.y));
        std::string obstacle;
        const auto find = [&](const char* text) {
            const Vec2 canvas = Screen::GetCanvasSize();
            const std::optional<Vec2> point = Target::Read(text).Find(obstacle);
            // Turns pixels into canvas units counted from the middle: a point at half the width
            // gives 0.5 - 0.5 = 0, one at the full width gives half the canvas. This makes the
            // three screen shapes comparable.
            return point ? (*point / Screen::GetSize() - Vec2(0.5f)) * canvas : Vec2(-1);
        };
        EXPECT_LT(Distance(find("screen:-900,500"), {-900, 500}), 0.1f);
        EXPECT_LT(Distance(find("Buy:0,300"), {0, 300}), 0.1f);
        // The truck stands at x = 1, so 1 to its left and 4 ahead is the ground point 0,4.
        EXPECT_LT(Distance(find("Truck:-1,4"), find("ground:0,4")), 0.1f);
        EXPECT_GT(find("Truck:0,4").y, find("Truck:0,0").y + 50);
        find("ground:0,900");
        EXPECT_EQ(obstacle, "is not on screen");
    }
}

TEST_F(PlayerTest, a_script_is_understood_in_another_language) {
    // Each row is a key, its English and its Vietnamese text. "Need" swaps its two places between
    // the languages, so a match has to carry the values over by number and not by order. "Any"
    // fits almost any text with a space and must not spoil the search.
    const std::string texts[][3] = {{"Name", "Tool Shop", "Xưởng"},
                                    {"Need", "Needs {0}, level {1}", "Cần cấp {1} của {0}"},
                                    {"Any", "{0} {1}", "{1} {0}"}};
    for (const int language : {1, 2}) {
        std::string table = language == 1 ? R"({"language": "English", "texts": {)"
                                          : R"({"language": "Tiếng Việt", "texts": {)";
        for (const auto& text : texts)
            table += (&text == texts ? "\"" : ", \"") + text[0] + "\": \"" + text[language] + "\"";
        Texts::Merge(table + "}}");
    }
    Texts::SetLanguage("Tiếng Việt");
    button->text = "Cần cấp 3 của Xưởng";
    EXPECT_EQ(Play("expect text \"Needs Tool Shop, level 3\"\nexpect text Needs\nexpect text 3"), "");
    EXPECT_EQ(Play("expect text \"Needs Tool Shop\"\nexpect text \"level 3\""), "") << "a part of it";
    // The pattern fits, but the number on the button is 3, so the values count as well.
    EXPECT_NE(Play("expect text \"Needs Tool Shop, level 2\""), "");
    EXPECT_NE(Play("expect text \"level 2\""), "");
    EXPECT_EQ(Play("expect not text \"Buy now\""), "");
}

TEST_F(PlayerTest, text_goes_into_the_field_with_the_focus) {
    const Ref<InputField> field =
        scene.MakeWidget<Label>("Name", {0, 200}, {400, 80})->GetObject().Add<InputField>();
    std::string submitted;
    field->onSubmit.Add(field, [&](std::string text) { submitted = text; });
    EXPECT_NE(Play("type Marta"), "");
    // The tap gives the field the focus that the first attempt lacked. The script itself contains
    // a backslash and an n, which submits the text and is not part of it.
    EXPECT_EQ(Play("tap Name\ntype \"Marta Quill\\n\"\nexpect text \"Marta Quill\""), "");
    EXPECT_EQ(submitted, "Marta Quill");
}

TEST_F(PlayerTest, time_passes_as_told) {
    const DateTime before = UtcNow();
    const float start = Time::Real();
    Time::SetScale(0);
    // With the time scale at 0, "wait" has to count real time. It leaves the clock alone: UtcNow
    // moves by 3600 + 60 = 3660 seconds exactly, without the 2 that were waited.
    EXPECT_EQ(Play("wait 2\nclock +3600\naway 60"), "");
    EXPECT_NEAR(Time::Real() - start, 2, 0.1);
    EXPECT_EQ((UtcNow() - before).TotalSeconds(), 3660);
}

TEST_F(PlayerTest, a_failed_step_says_what_it_found) {
    scene.MakeWidget<Label>("Hidden", {300, 300}, {50, 50})->GetObject().Add<Button>();
    // Has the same middle as Hidden, is larger and is made after it, so it takes the tap meant for
    // the button.
    scene.MakeWidget<Sprite>("Curtain", {300, 300}, {100, 100})->GetObject().Add<HitArea>();
    scene.MakeWidget<Sprite>("Dummy", {600, 300}, {50, 50})->GetObject().Add<Button>();
    const struct {
        const char* step;
        const char* found;
    } cases[] = {
        {"wait for text Sold within 0.5", "not after 0.5 s; on screen: \"Buy now\""},
        {"tap Sell", "Sell is not there after 10 s; on screen: \"Buy now\""},
        {"tap Hidden", "Hidden lies under UI/Curtain after 10 s; on screen: "},
        {"tap Dummy", "Dummy is a button that nobody hears after 10 s"},
        {"expect not Buy", "it is there"},
        {"expect Shop.sold > 3", "it is 0"},
        {"expect Shop.mood = Happy", "'Happy' is no Mood"},
        {"print Shop.stok", "Shop describes no member 'stok'; the nearest is 'stock'"},
        {"print Shop.counter.name", "Shop.counter is none"},
        {"print Shop.rooms[right]", "no entry [right] among 1"},
        {"print Bank.money", "there is no Bank"},
        {"call Shop.Sell 3", "Sell takes 2 values"},
        {"call Shop.Advertise", "Shop describes no method 'Advertise'"},
        {"call Shop.Sell many x", "'many' is no int"},
        {"answer advert seen", "an advert can be"},
        {"picture ../x", "a picture's name"},
    };
    for (const auto& each : cases)
        EXPECT_THAT(Play(each.step),
                    testing::StartsWith(std::string("t.run:1: ") + each.step + ": " + each.found));
}

TEST_F(PlayerTest, a_logged_error_ends_the_run_unless_allowed) {
    EXPECT_EQ(Play("wait 0.1\ncall Shop.Complain"),
              "t.run:2: call Shop.Complain: logged error: out of beans");
    EXPECT_EQ(Play("allow beans\ncall Shop.Complain"), "");
}

TEST_F(PlayerTest, who_taps_about_finds_faults_and_dead_ends) {
    // The one button changes nothing on the screen, so tapping about reports a dead end. The count
    // of sales shows that it was really tapped many times before that.
    EXPECT_THAT(Play("wander 500"), testing::HasSubstr("nothing leads on from here; on screen: \"Buy now\""));
    EXPECT_GT(shop->sold, 50);
    button->GetObject().Get<Button>()->onClick.Add(shop, [this] { shop->Complain(); });
    EXPECT_THAT(Play("wander 300"), testing::AllOf(testing::HasSubstr("logged error: out of beans"),
                                                   testing::HasSubstr("# Shop/Buy")));
}

TEST_F(PlayerTest, the_same_seed_prints_the_same_lines) {
    const auto play = [this](int seed) {
        Random::Seed(std::uint64_t(seed));
        // Carries over from the run before, so without this the same seed would print other
        // numbers.
        shop->luck = 0;
        testing::internal::CaptureStdout();
        EXPECT_EQ(Play("wait 1\nprint Shop.luck\nwait 1\nprint Shop.luck"), "");
        return testing::internal::GetCapturedStdout();
    };
    const std::string first = play(5);
    // Guards the comparison below, which two empty outputs would pass as well.
    EXPECT_THAT(first, testing::HasSubstr("Shop.luck = "));
    EXPECT_EQ(play(5), first);
    EXPECT_NE(play(6), first);
}

}  // namespace rovane
