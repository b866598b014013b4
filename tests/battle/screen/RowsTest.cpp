/*
 * Feeds battle records read from JSON to one result row and compares the texts its labels then
 * show.
 */
#include "TestScene.h"
#include "battle/screen/VehicleResultItem.h"
#include "core/Json.h"
#include "data/player/BattleVehicleData.h"
#include "engine/widgets/Label.h"

namespace rovane {

TEST(VehicleResultItem, says_who_is_left) {
    struct Case {
        const char* record;
        const char* health;
        const char* crew;
    };
    // Health is cut down, not rounded: 37.9 of 100 gives 37%. A maximum of zero must give 0%
    // rather than a division by zero, and a null crew list counts as nobody.
    const Case cases[] = {
        {R"({"RemainHP": 37.9, "MaxHP": 100, "ListSoliders": [{"IsDied": true}, {}, {}]})", "37%", "2/3"},
        {R"({"RemainHP": 0, "MaxHP": 0, "ListSoliders": null})", "0%", "0/0 "},
    };
    TestScene scene;
    const Ref<Object> row = scene.Load(R"({"id": "row", "components": [{"is": "VehicleResultItem", "set": {
            "lbName": "@name", "lbRemainHP": "@health", "lbSurvivalInfo": "@crew"}}], "children": [
        {"id": "name", "components": [{"is": "Label"}]}, {"id": "health", "components": [{"is": "Label"}]},
        {"id": "crew", "components": [{"is": "Label"}]}]})")[0];
    const auto text = [&](const char* part) { return row->FindChild(part)->Get<Label>()->text; };
    // The same row is filled again and again, so each record has to overwrite what the one before
    // it left.
    for (const Case& each : cases) {
        row->Get<VehicleResultItem>()->setData(Json::Read<Shared<BattleVehicleData>>(each.record));
        EXPECT_EQ(text("health"), each.health);
        EXPECT_EQ(text("crew"), each.crew);
    }
    // Without a record the crew label is emptied, not left at the last count.
    row->Get<VehicleResultItem>()->setData(nullptr);
    EXPECT_EQ(text("crew"), "");
}

}  // namespace rovane
