/*
 * Checks the small pictures that stand for goods: which icon, name, count or level each shows for
 * a given kind. Most tests make a widget from its template, set it to one thing after another and
 * read its labels, so traces of an earlier setting come to light. The chest test goes through the
 * game's configuration instead and looks for lost or doubled models. The power figures are tested
 * over time, since they change and flash.
 */
#include <set>

#include "data/PhanThuong.h"
#include "data/config/RuongConfig.h"
#include "data/config/ShopConfig.h"
#include "net/ClientScene.h"
#include "ui/goods/BluePrintsAvatar.h"
#include "ui/goods/ItemAvatar.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/goods/PowerWeaponItem.h"
#include "ui/goods/WeaponAvatar.h"

namespace rovane {

// A missing child gives "no" and its path, so a wrong path shows up in the failed comparison and
// does not end the test run.
static std::string Text(const Ref<Object>& root, const char* path) {
    const Ref<Object> child = root->FindChild(path);
    return child ? child->Get<Label>()->text : "no " + std::string(path);
}

// The new object is hung into the "ScreenContainer" of the running scene, so a scene has to be set
// up before this is called.
static Ref<Object> Make(const char* path) {
    return Instantiate(Resources::Load<Object>(path), Scenes::Find("ScreenContainer"));
}

TEST(PhanThuongItem, each_kind_has_its_icon_and_name) {
    // An empty name or count is left unchecked; it does not claim that the label is empty.
    struct Case {
        LoaiPhanThuong kind;
        const char *code, *icon, *name, *count;
    };
    // All are set to 12345, which is shortened to "12k" for most kinds but written out as "x12345"
    // for blueprints.
    const Case cases[] = {
        {LoaiPhanThuong::Food, "", "item", "Food", "12k"},
        {LoaiPhanThuong::Gem, "", "item", "", "12k"},
        {LoaiPhanThuong::VatPhamTieuThu, "VP_CaRot", "item", "Bunch of carrots", "12k"},
        {LoaiPhanThuong::Weapon, "BLUNT_BASIC1", "weapon", "", ""},
        {LoaiPhanThuong::Vehicle, "Bus_B1", "vehicle", "Number Nine", ""},
        {LoaiPhanThuong::BluePrints, "Bus_B1", "blueprint", "Number Nine", "x12345"},
        {LoaiPhanThuong::Chest, "Chest_Iron", "chest", "", "12k"},
    };
    ClientScene scene;
    const Ref<Object> cell = Make("GUI/Items/PhanThuongItem");  // used again and again
    for (const Case& each : cases) {
        SCOPED_TRACE(NameOf(each.kind));
        cell->Get<PhanThuongItem>()->Set(PhanThuong::Make(each.kind, 12345, each.code), true, false);
        // The icons that must be off are checked too, as the cell still carries what the kind
        // before it switched on.
        for (const char* icon : {"item", "weapon", "vehicle", "blueprint", "chest"})
            EXPECT_EQ(cell->FindChild(icon)->IsActive(), std::string(icon) == each.icon) << icon;
        if (*each.name) {
            EXPECT_EQ(Text(cell, "info"), each.name);
        }
        if (*each.count) {
            // The count is a child of the icon, so for food the path is "item/count" and for a
            // chest "chest/count".
            EXPECT_EQ(Text(cell, (each.icon + std::string("/count")).c_str()), each.count);
        }
    }
}

TEST(ItemAvatar, shows_counts_and_levels_as_the_kind_wants_it) {
    ClientScene scene;
    const Ref<Object> icon = Make("Widgets/ItemIcon");
    const Ref<ItemAvatar> item = icon->Get<ItemAvatar>();
    // A count of 0 is left blank by Set, but the next call has SetVPTT write it out for the same
    // item.
    item->Set("VP_CaRot", 0, 0);
    EXPECT_EQ(Text(icon, "count"), "");
    item->SetVPTT("VP_CaRot", 0, true);
    EXPECT_EQ(Text(icon, "count"), "0") << "none left is worth knowing";
    item->SetScrap(9, false);
    EXPECT_EQ(Text(icon, "count"), "");
    // An empty place comes in between on purpose: the same avatar must afterwards show its count
    // again, and at full strength.
    item->Set("", 0, 3);
    item->Set("VP_CaRot", 2, 9999);
    EXPECT_EQ(Text(icon, "count"), "9999") << "after an empty place";
    EXPECT_EQ(icon->FindChild("count")->Get<Label>()->alpha, 1);

    // Two blueprints in a row on one avatar. If the second added a picture of its own, two
    // children of that name would be counted.
    item->Set("Blue_Prints_Bus_X1", 1, 1);
    item->Set("Blue_Prints_Bus_X2", 1, 1);
    int small = 0;
    for (const Ref<Object>& child : icon->Children()) small += child->name == "SmaillIcon";
    EXPECT_EQ(small, 1) << "the small picture is made once";
}

TEST(Chests, each_has_a_model_of_its_own) {
    ClientScene scene;  // a lost template is an error
    // Shared by both loops, so an offer is compared with the chests as well as with other offers.
    // Inserting a name that is already there reports false, and that fails the test.
    std::set<std::string> models;
    for (const auto& [code, chest] : Single<GameConfig>().DicRuongCfg) {
        EXPECT_TRUE(scene.app->LoadAsset<Object>("Prefabs/Chest/" + chest->ModelName)) << code;
        EXPECT_TRUE(models.insert(chest->ModelName).second) << code << " looks like another one";
    }
    for (const auto& package : Single<GameConfig>().ShopCfg->ListPackageDaily)
        for (const auto& offer : package->ListShopItem) {
            if (offer->ListPT.Count() < 2) continue;  // else its own picture or its chest is shown
            EXPECT_TRUE(scene.app->LoadAsset<Object>("Prefabs/Chest/" + offer->ModelName)) << offer->CodeName;
            EXPECT_TRUE(models.insert(offer->ModelName).second) << offer->CodeName << " looks like a chest";
        }
    // With nothing configured both loops would pass without having checked a thing.
    EXPECT_FALSE(models.empty());
}

TEST(WeaponAvatar, says_how_far_a_weapon_can_go) {
    ClientScene scene;
    const Ref<Object> icon = Make("Widgets/WeaponIcon");
    const Ref<WeaponAvatar> weapon = icon->Get<WeaponAvatar>();
    weapon->Set("BLUNT_BASIC1", 0, 0);
    EXPECT_EQ(Text(icon, "level"), "");
    // Only 4 and 2 are passed in; the limit of 5 after the slash is for the avatar to find.
    weapon->Set("BLUNT_BASIC1", 4, 2);
    EXPECT_EQ(Text(icon, "level"), "Lv.  4/5");
}

TEST(PowerWeaponItem, keeps_its_figures_while_it_is_hidden_and_its_mark_while_they_change) {
    UiScene scene;
    // The "@" values link the component to the labels with those ids, so the test needs no
    // template from the resources.
    const std::vector<Ref<Object>> roots = scene.Load(R"({"id": "power", "components": [
        {"is": "PowerWeaponItem", "set": {"AtkLabel": "@a", "DefLabel": "@d"}}],
        "children": [{"id": "a", "components": [{"is": "Label"}]}, {"id": "d", "components": [{"is": "Label"}]}]})");
    const Ref<PowerWeaponItem> power = roots[0]->Get<PowerWeaponItem>();
    power->SetPower(10, 5);
    // The figures take time to arrive, so they are read only after the scene has moved on.
    scene.Advance(1);
    EXPECT_EQ(Text(roots[0], "a"), "10");
    roots[0]->SetActive(false);
    // Set while hidden, this must have no effect: the 5 from before is still there once the object
    // is shown again.
    power->SetPower(99, 99);
    roots[0]->SetActive(true);
    scene.Advance(1);
    EXPECT_EQ(Text(roots[0], "d"), "5");

    // Only the attack is marked. Both figures then change and flash, after which the marked label
    // must come back to yellow and the other to its plain colour.
    power->MarkBonus(true, false);
    power->SetPower(12, 6);
    scene.Advance(2);
    EXPECT_EQ(Scenes::Find("a")->Get<Label>()->color, (Color{1, 1, 0, 1})) << "the flash leaves the mark";
    EXPECT_EQ(Scenes::Find("d")->Get<Label>()->color, Color());

    power->SetPower(12, 7);
    // A fifth of a second is short enough to catch the label in mid-flash. Hiding it there must
    // not leave it in the flash colour for good.
    scene.Advance(0.2f);
    roots[0]->SetActive(false);
    roots[0]->SetActive(true);
    scene.Advance(1);
    EXPECT_EQ(Scenes::Find("d")->Get<Label>()->color, Color()) << "whoever leaves during a flash";
}

}  // namespace rovane
