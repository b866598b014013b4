/*
 * Tests the two popups that let the player pick a weapon or a vehicle: which items they offer, in
 * what order, and what they hand back. The fixture opens a popup with a list of ids to ignore, a
 * name and a least level, reads the ids from its cells and closes it again, so a test can compare
 * whole lists as strings. Ids handed to the callback gather in chosen.
 */
#include "formation/ColumnScene.h"
#include "formation/SelectVehiclePopup.h"
#include "formation/SelectWeaponPopup.h"

namespace rovane {

/// The ids in the order of the list; closes it.
template <class Popup, class Cell, class Item>
static std::string ReadList(std::string Item::* id) {
    // No popup is left when nothing fits, and "closed" tells this apart from an open popup without
    // cells, which gives an empty text.
    if (!Popup::instance) return "closed";
    std::string ids;
    for (const Ref<Cell>& cell : Popup::instance->GetObject().template GetAllInChildren<Cell>())
        ids += (ids.empty() ? "" : " ") + (*cell->Data).*id;
    Popup::DestroyPopup();
    return ids;
}

struct Pickers : testing::Test {
    ColumnScene scene{"sedan: w0 - w2 -, quad: w3"};
    std::vector<std::string> chosen;
    std::function<void(const std::string&)> choose = [this](const std::string& id) { chosen.push_back(id); };

    std::string Weapons(const List<std::string>& ignored, const std::string& name, int level) {
        SelectWeaponPopup::Create(choose, ignored, name, level);
        return ReadList<SelectWeaponPopup, SelectWeaponPopupItem>(&WeaponData::WeaponID);
    }
    std::string Vehicles(const List<std::string>& ignored, const std::string& name, int level) {
        SelectVehiclePopup::Create(choose, ignored, name, level);
        return ReadList<SelectVehiclePopup, SelectVehicleItem>(&VehicleData::ID);
    }
};

TEST_F(Pickers, offer_what_fits_the_least_valuable_first) {
    scene.user.ListWeapon[4]->Level = 1;
    scene.user.ListWeapon[5]->WeaponName = "SWORD_EPIC1";
    // The column holds w0, w2 and w3, and w9 is ignored. Of the rest, w4 leads with level 1, the
    // handguns w1 and w7 come before the clubs w6 and w8, and the epic sword w5 is last.
    EXPECT_EQ(Weapons({"w9"}, "", 0), "w4 w1 w7 w6 w8 w5") << "guns before clubs, the column's weapons never";
    // Of the clubs, w0 and w2 are in the column and w4 has level 1, below the 2 asked for.
    EXPECT_EQ(Weapons(nullptr, "BLUNT_BASIC1", 2), "w6 w8");
    scene.user.ListVehicle[0]->Level = 3;
    scene.user.ListVehicle[2]->Level = 0;
    EXPECT_EQ(Vehicles(nullptr, "", 1), "quad sedan") << "the column's vehicles, too";
    // The pickup follows although its level is 0 and the sedan's is 3: rarity counts before level.
    EXPECT_EQ(Vehicles({"quad"}, "", 0), "sedan pickup") << "the rarer one last, even without a level";
}

TEST_F(Pickers, without_anything_that_fits_say_so_and_close) {
    EXPECT_EQ(Weapons(nullptr, "NAILER_LEGEND1", 0), "closed");
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_DontHaveWeapon"));
    EXPECT_EQ(Vehicles(nullptr, "", 9), "closed");
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_DontHaveVehilce"));
    EXPECT_TRUE(chosen.empty());
}

TEST_F(Pickers, hand_over_what_was_tapped_last) {
    SelectWeaponPopup::Create([](const std::string&) { FAIL() << "this one was replaced"; }, nullptr, "", 0);
    SelectWeaponPopup::Create(choose, nullptr, "", 0);
    scene.Frame();
    const auto cells = SelectWeaponPopup::instance->GetObject().GetAllInChildren<SelectWeaponPopupItem>();
    cells[1]->GetObject().Send("OnClick");
    cells[2]->GetObject().Send("OnClick");
    // Read before the button is pressed, because that closes the popup to which the cell belongs.
    const std::string last = cells[2]->Data->WeaponID;
    SelectWeaponPopup::instance->OnSelectBtnClick();
    EXPECT_FALSE(SelectWeaponPopup::instance);

    SelectVehiclePopup::Create(choose, nullptr, "", 0);
    SelectVehiclePopup::instance->OnSelectBtnClick();
    EXPECT_EQ(chosen, (std::vector<std::string>{last, ""})) << "nothing tapped: no id";
}

}  // namespace rovane
