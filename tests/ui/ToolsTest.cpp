/*
 * Tries out small helpers of the user interface one by one: colours, safe areas, pausing, tickers,
 * reused cells and models, prices for finishing early, tabs and tips. Each test builds its own
 * scene and usually compares worked-out numbers. Screen size, safe area and session are shared by
 * the whole program, so the tests set what they need, and those that pretend a notch take it back.
 */
#include "UiScene.h"
#include "core/Clock.h"
#include "core/Texts.h"
#include "data/player/GamerData.h"
#include "engine/input/InputFeed.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Table.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/lists/Cells.h"
#include "ui/lists/TabBuildingItem.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/show/ModelHolder.h"
#include "ui/show/ToolTipItem.h"
#include "ui/show/ZabriSafeArea.h"
#include "ui/tools/ColorHexUtil.h"
#include "ui/tools/Countdown.h"
#include "ui/tools/ScreenPointHelper.h"
#include "ui/tools/Ticker.h"
#include "ui/tools/TimeManager.h"

namespace rovane {

TEST(Tools, colours_are_written_as_labels_read_them) {
    // Channels are cut off, not rounded: 0.5 * 255 = 127.5 gives 7F and 0.25 * 255 = 63.75 gives
    // 3F. Alpha is left out, and values outside 0 to 1 are clamped.
    EXPECT_EQ(ColorHexUtil::ColorToHex({0.5f, 0.25f, 0, 0}), "7F3F00");
    EXPECT_EQ(ColorHexUtil::ColorToHex({1.5f, -1, 1}), "FF00FF");
}

TEST(Tools, a_point_on_the_edge_of_the_picture_is_in_view_and_one_behind_it_is_not) {
    TestScene scene;
    // A square picture, so the size of 2 is also half the width and x = 2 lies exactly on the
    // edge.
    Screen::SetSize(1000, 1000);
    const Ref<Camera> camera = scene.Add<Camera>(R"({"orthographicSize": 2})");
    EXPECT_TRUE(ScreenPointHelper::IsInView(*camera, {2, 0, 5}));
    EXPECT_FALSE(ScreenPointHelper::IsInView(*camera, {2.1f, 0, 5}));
    EXPECT_FALSE(ScreenPointHelper::IsInView(*camera, {0, 0, -1}));
}

TEST(Tools, the_game_stands_still_until_it_goes_on_at_normal_speed) {
    TestScene scene;
    // Asking this way must not create the manager; Instance() below does.
    EXPECT_FALSE(TimeManager::GetInstanceIfExists());
    TimeManager::Instance()->SetTimeScale(2);
    TimeManager::Instance()->Pause();
    EXPECT_EQ(Time::GetScale(), 0);
    EXPECT_EQ(scene.platform.device.sleepTimeout, 90);
    TimeManager::Instance()->Resume();
    // Back to 1, not to the 2 that was set before the pause.
    EXPECT_EQ(Time::GetScale(), 1);
    EXPECT_EQ(scene.platform.device.sleepTimeout, -1);
}

TEST(Tools, a_panel_keeps_off_the_notch_that_its_phone_is_known_for) {
    TestScene scene;
    Screen::SetSize(2160, 1080);
    // Fractions of the screen as left, bottom, width and height: 0.9 * 2160 = 1944 and 0.8 * 1080
    // = 864. HeightEscape keeps the full 1080.
    ZabriSafeArea::safeArea = {0.05f, 0.1f, 0.9f, 0.8f};
    const auto roots = scene.Load(R"({"objects": [
        {"id": "a", "components": [{"is": "Panel"}, {"is": "ZabriSafeArea"}]},
        {"id": "b", "components": [{"is": "Panel"}, {"is": "ZabriSafeArea", "set": {"HeightEscape": true}}]},
        {"id": "c", "components": [{"is": "Panel", "set": {"clipping": "Clip"}}, {"is": "ZabriSafeArea"}]}]})");
    // Cleared right after loading, so the panels must have taken their size by then.
    ZabriSafeArea::safeArea = {};
    const auto sizeOf = [&](int i) { return roots[std::size_t(i)]->Get<Panel>()->baseClip.size; };
    EXPECT_NEAR(sizeOf(0).x, 1944, 0.1f);
    EXPECT_NEAR(sizeOf(0).y, 864, 0.1f);
    EXPECT_NEAR(sizeOf(1).y, 1080, 0.1f);
    EXPECT_EQ(sizeOf(2), Vec2(0)) << "it clips already";
}

TEST(Tools, panels_that_constrain_keep_off_that_notch_by_themselves) {
    TestScene scene;
    Screen::SetSize(2160, 1080);
    ZabriSafeArea::SetSafeArea({0.05f, 0.1f, 0.9f, 0.8f});
    const auto roots =
        scene.Load(R"({"id": "a", "components": [{"is": "Panel", "set": {"clipping": "Constrain"}}]})");
    const Rect room = roots[0]->Get<Panel>()->GetInnerRect();
    // The room has been read already. Both have to be cleared, as SetSafeArea() also reaches the
    // screen's margins, from which constraining panels take their room.
    ZabriSafeArea::safeArea = {};
    Screen::SetSafeMargins({});
    // The left edge is -1080 + 0.05 * 2160 = -972, and the top is -540 + (0.1 + 0.8) * 1080 = 432.
    EXPECT_NEAR(room.x, -972, 0.1f);
    EXPECT_NEAR(room.width, 1944, 0.1f);
    EXPECT_NEAR(room.YMax(), 432, 0.1f);
}

TEST(Tools, a_ticker_loses_beats_only_if_it_may) {
    TestScene scene;
    // One keeps the time beyond a beat, one drops it, and the third starts with its whole period
    // passed.
    Ticker carrying{.period = 0.2f, .carries = true}, resetting{.period = 0.2f},
        due{.period = 9, .passed = 9};
    EXPECT_TRUE(due.IsDue()) << "the first time at once, if wanted";
    int carried = 0, reset = 0;
    for (int i = 0; i < 40; ++i) {
        scene.Frame(0.08f);
        carried += carrying.IsDue();
        reset += resetting.IsDue();
    }
    // 40 frames of 0.08 are 3.2 seconds, or 16 beats of 0.2, but rounding leaves the last one just
    // short. Without carrying, a beat needs three frames (0.24), and 40 / 3 gives 13.
    EXPECT_EQ(carried, 15) << "3.2 seconds, the last beat just about due";
    EXPECT_EQ(reset, 13) << "every third frame";
}

TEST(Tools, cells_are_used_again_and_the_surplus_is_hidden) {
    TestScene scene;
    const Ref<Object> grid = scene.Load(R"({"id": "grid", "components": [{"is": "Grid"}],
        "children": [{"id": "cell", "components": [{"is": "Label"}]}]})")[0];
    const List<Ref<Label>> five = ShowCells<Label>(grid, 5);
    ASSERT_EQ(five.Count(), 5);
    EXPECT_EQ(five[4]->GetObject().GetLocalPosition().x, 900) << "the grid has laid itself out";
    // The same objects come back, not copies, so callers may find old content in a cell and have
    // to fill it anew.
    EXPECT_EQ(ShowCells<Label>(grid, 2)[1], five[1]);
    EXPECT_FALSE(five[2]->GetObject().IsActive());
    EXPECT_EQ(ShowCells<Label>(grid, 5)[4], five[4]);
    EXPECT_EQ(ShowCells(grid, 0).Count(), 0);
    // Hidden cells stay children, and the second request for five has made no more.
    EXPECT_EQ(grid->Children().size(), 5u);
}

TEST(Tools, a_model_is_made_anew_only_when_another_one_is_wanted) {
    TestScene scene;
    BuildIn(
        {{"templates/Cars/Van.json", R"({"id": "Van"})"}, {"templates/Cars/Old.json", R"({"id": "Old"})"}});
    const Ref<Object> root = NewObject("root");
    const Ref<Object> van = ShowModel(root, "Cars/", "Van", {.scale = 2});
    EXPECT_EQ(van->GetLocalScale(), Vec3(2));
    EXPECT_EQ(ShowModel(root, "Cars/", "Van"), van);
    const Ref<Object> missing = ShowModel(root, "Cars/", "Bus", {.fallback = "Old"});
    EXPECT_EQ(missing->name, "Bus") << "asked for again, it stays";
    EXPECT_EQ(root->Children().size(), 1u);
    // With neither a template nor a fallback the result is null, and the former model is removed
    // all the same.
    EXPECT_FALSE(ShowModel(root, "Cars/", "Tram"));
    EXPECT_TRUE(root->Children().empty());
}

TEST(Tools, finishing_early_is_free_at_the_end_and_asks_before_that) {
    UiScene scene;
    const Ref<Label> label = NewObject("price")->Add<Label>();
    const Ref<Slider> slider = scene.Add<Slider>();
    Single<Session>().user->Gamer = New<GamerData>();
    Single<Session>().user->Gamer->Gem = 100;
    int finished = 0;
    struct {
        int seconds;
        const char* price;
        float share;
        int finishedAtOnce;
    } const cases[] = {{20, "Free", 0.8f, 1}, {60, "2", 0.4f, 0}, {-5, "Free", 1, 1}};
    for (const auto& each : cases) {
        // The end is a moment on the server's clock, so a negative number of seconds means work
        // that is already over.
        const Countdown work({ServerNow().ticks + TimeSpan::FromSeconds(each.seconds).ticks});
        work.ShowPrice(label, nullptr);
        work.ShowShare(slider, 100);
        EXPECT_EQ(label->text, each.price) << each.seconds;
        // The share done of 100 seconds: 20 left give 0.8, and 5 too many give 1 rather than 1.05.
        EXPECT_FLOAT_EQ(slider->value, each.share) << each.seconds;
        finished = 0;
        // Free work finishes inside the call. Otherwise a question opens, and the callback waits
        // for the answer.
        work.AskToFinish([&] { ++finished; });
        EXPECT_EQ(finished, each.finishedAtOnce) << each.seconds;
    }
    Scenes::Find("YesBtn")->Send("OnClick");
    // The last case has set the count to 1. Saying yes now runs the callback of the 60 second
    // case, which shares the same counter.
    EXPECT_EQ(finished, 1 + 1) << "the question of the second case was still open";
}

TEST(Tools, a_price_in_gems_stands_beside_the_gem_also_after_something_was_free) {
    UiScene scene;
    const Ref<Object> row =
        scene.Load(R"({"id": "row", "components": [{"is": "Table", "set": {"gap": [10, 0]}}],
        "children": [{"id": "gem", "components": [{"is": "Sprite", "set": {"width": 40, "height": 40}}]},
                     {"id": "price", "components": [{"is": "Label", "set": {"grows": "Width"}}]}]})")[0];
    const Ref<Label> price = row->FindChild("price")->Get<Label>();
    const Ref<Widget> gem = row->FindChild("gem")->Get<Widget>();
    // Free comes first, so the gem has to regain its place afterwards. While free, the words start
    // at 0; with a price they start 10 after the gem, the table's gap.
    for (const int seconds : {0, 9000, 60}) {
        const Countdown work({ServerNow().ticks + TimeSpan::FromSeconds(seconds).ticks});
        work.ShowPrice(price, gem);
        scene.Frame();
        const Rect words = price->GetRectIn(*row), picture = gem->GetRectIn(*row);
        EXPECT_NEAR(words.x, seconds ? picture.XMax() + 10 : 0, 0.5f) << price->text;
        // Showing the same price again must not ask the table for another layout.
        work.ShowPrice(price, gem);
        EXPECT_FALSE(row->Get<Table>()->isRepositionDue) << "nothing has changed";
    }
}

TEST(Tools, a_tab_says_its_name_and_who_was_tapped) {
    TestScene scene;
    const Ref<Object> tab = scene.Load(R"({"id": "tab", "components": [
        {"is": "TabBuildingItem", "set": {"NameLabel": "@on", "NameLabel2": "@off"}}], "children": [
        {"id": "on", "components": [{"is": "Label"}]}, {"id": "off", "components": [{"is": "Label"}]}]})")[0];
    Texts::Merge(R"({"language": "English", "texts": {"TenHienThi_B_Tent": "Tent"}})");
    std::string tapped;
    // The label shows the text found under TenHienThi_ plus the name, while the callback receives
    // the bare name.
    tab->Get<TabBuildingItem>()->Set("B_Tent", [&](const std::string& name) { tapped = name; });
    tab->Send("OnTabClick");
    EXPECT_EQ(tapped, "B_Tent");
    EXPECT_EQ(tab->FindChild("off")->Get<Label>()->text, "Tent");
}

TEST(Tools, a_tip_stays_on_the_screen_until_the_next_touch) {
    UiScene scene;
    Screen::SetSize(1920, 1080);
    const Ref<Object> screen = Scenes::FindPath("UI/ScreenContainer");
    const Ref<Object> corner = NewObject("corner", screen);
    // Only 10 units from the right and upper borders at 960 and 540, so the tip has to move
    // inwards.
    corner->SetLocalPosition({950, 530, 0});
    const Ref<Object> tip = Instantiate(Resources::Load<Object>("Widgets/ToolTip"), screen);
    tip->Get<ToolTipItem>()->OnShowToolTip("Words of no table, as long as a description can be.", corner);
    scene.Frame();
    ASSERT_TRUE(tip->IsActive());
    const Rect box = tip->FindChild("tipBox")->Get<Widget>()->GetRectIn(*Scenes::FindPath("UI"));
    // Makes sure that the box has grown with its words; an empty one would pass the two checks
    // below too easily.
    EXPECT_GT(box.width, 300);
    EXPECT_LT(box.XMax(), 960);
    EXPECT_LT(box.YMax(), 540);

    // The touch is far from the tip: it need not hit it to close it.
    InputFeed::Touch(1, {20, 20});
    scene.Frame();
    EXPECT_FALSE(tip->IsActive());
}

}  // namespace rovane
