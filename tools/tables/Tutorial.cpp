#include "Tables.h"
#include "data/config/TutorialData.h"

// The guided first hour. The overlay finds what it points at by the full path in the scene.
namespace rovane::tables {

namespace {

#define SCREENS "UI/ScreenContainer/"
#define POPUPS "UI/PopupManager/"
#define HUB SCREENS "BaseMapScreen/"
#define TAPPED HUB "BOCPanel/ItemRoot/"
#define COLUMN SCREENS "CustomizeDoiHinhScreen/"
// Of the first vehicle; the one in front has the highest number.
#define SEAT COLUMN "VehicleDoiHinhItem2D0/GroupWeapon/seats/DragWeaponDoiHinhItem_0"
#define WEAPONS SCREENS "WeaponWorkshopScreen/"
#define WEAPON POPUPS "WeaponPopup/WeaponUpgradeGroup/"
#define CRAFT_WEAPON WEAPONS "CraftCont/WList/CraftWeaponItem_00/"
#define VEHICLES SCREENS "VehicleWorkshopScreen/"
#define CRAFT_VEHICLE VEHICLES "CraftCont/WList/VWCraftVehicleItem_00/"
// Buildings have one upgrade panel, whatever screen it stands in. Their finishing looks for these two ends.
#define UPGRADE "/VWUpgradeContainer/InfoContainer/NormalGroup/UpgradeGroup/UpgradeBtn"
#define UPGRADE_YES "/VWUpgradeContainer/InfoContainer/NormalGroup/UpgradeGroup/YesNoGroup/YesBtn"
#define FINISH "/VWUpgradeContainer/InfoContainer/NormalGroup/FinishGroup/FinishBtn"
#define FINISH_YES "/VWUpgradeContainer/InfoContainer/NormalGroup/FinishGroup/YesNoGroup/YesBtn"

constexpr const char* WorldMap = HUB "MissionBtn";
constexpr const char* Build = HUB "BuildBtn";
constexpr const char* FirstKind = HUB "BBPanel/BuildItemRoot/ButtonBuildingItem_00";
constexpr const char* SecondKind = HUB "BBPanel/BuildItemRoot/ButtonBuildingItem_01";
constexpr const char* PlaceIt = HUB "GuiItemRoot/FollowAddBuildingItem/OkBtn";
constexpr const char* Gate = "BaseMap/B_SurvivorGate";
constexpr const char* Headquarters = "BaseMap/B_Headquarters";
constexpr const char* Store = "BaseMap/B_FoodStorage";
constexpr const char* Field = "BaseMap/B_FarmField";
constexpr const char* Garage = "BaseMap/B_Vehicle";
constexpr const char* ToolShop = "BaseMap/B_WeaponWorkshop";
constexpr const char* Info = TAPPED "OneBtnInfoGroupGUI/InfoBtn";
constexpr const char* Mission = SCREENS "MapScreen/map/marks/MainMissionMap";
constexpr const char* MissionGo = POPUPS "MapDetailPopup/mission/GoBtn";
constexpr const char* ColumnGo = COLUMN "GoBtnObj";
constexpr const char* WeaponCard = COLUMN "Weapon2DGroupObj/weaponBar/WLWeapon/WrapListItem000";

/// How large the lit place is, in units of the screen. The hole reaches as far again on every side.
enum Size { Button, Wide, Card, Place };
constexpr Vec2 sizes[] = {{60, 60}, {130, 60}, {110, 130}, {120, 100}};

struct Step {
    std::string name;  // after "Tutorial_"
    const char* target = "";
    Size size = Button;
    int lines = 0;           // spoken first: "Talk_Tut_NAME_1" ...
    const char* from = "";   // what is dragged to the target
    const char* label = "";  // what a hint points at
    const char* next = "";   // when it is not the following one
    bool opensNext = true;

    Step& Then(const char* step) { return next = step, *this; }
    /// What the player does opens the next one, or the hub will.
    Step& Leave() { return opensNext = false, *this; }
};

Step Tap(const char* name, const char* target, Size size = Button, int lines = 0) {
    return {name, target, size, lines};
}
Step Drag(const char* name, const char* from, const char* target, int lines = 0) {
    return {name, target, Card, lines, from};
}
Step Hint(const char* name, const char* label) {
    return {name, "", Button, 0, "", label};
}
/// Talks and closes; something else completes it.
Step Say(const char* name, int lines) {
    return {name, "", Button, lines};
}

/// Steps that belong together. Whoever comes back to the base in the middle begins again.
struct Group {
    List<Step> steps;
    int first = 0;  // the hub itself puts a step for people before those that need a full base
};

const Group groups[] = {
    // People, and the first trip.
    {{Tap("1_FixSurvivor", Gate, Place, 2), Tap("1", WorldMap, Wide, 1), Tap("2", Mission, Card, 1),
      Tap("3", MissionGo, Wide), Drag("4", WeaponCard, SEAT "3", 1), Drag("5", WeaponCard, SEAT "2"),
      Drag("6", WeaponCard, SEAT "1"), Tap("7", ColumnGo, Wide, 1).Leave()},
     1},
    // Headquarters to 2, and the same for whoever left before the work had begun.
    {{Tap("9", Headquarters, Place, 2), Tap("10", Info),
      Tap("11", SCREENS "HeadquartersScreen" UPGRADE, Wide, 1),
      Tap("12", SCREENS "HeadquartersScreen" UPGRADE_YES, Wide),
      Tap("13", SCREENS "HeadquartersScreen" FINISH, Wide, 1).Then("24").Leave()}},
    {{Tap("16_FinishHeadQuater1", Headquarters, Place, 1), Tap("17", Info),
      Tap("18", SCREENS "HeadquartersScreen" UPGRADE, Wide),
      Tap("19", SCREENS "HeadquartersScreen" UPGRADE_YES, Wide),
      Tap("20", SCREENS "HeadquartersScreen" FINISH, Wide).Then("24").Leave()}},
    // The second trip, with four seats filled.
    {{Tap("23", Gate, Place, 1), Tap("24", WorldMap, Wide, 1), Tap("25", Mission, Card),
      Tap("26", MissionGo, Wide), Tap("27", ColumnGo, Wide, 1).Leave()},
     1},
    // Two workshops. They stand after some seconds, and that completes the talk.
    {{Tap("34", Build, Button, 2), Tap("35", SecondKind, Card, 1), Tap("36", PlaceIt, Button, 1).Leave(),
      Say("37", 1)}},
    {{Tap("38", Build, Button, 1), Tap("39", SecondKind, Card), Tap("40", PlaceIt).Leave(), Say("41", 1)}},
    // Old Blue to 2.
    {{Tap("42", Garage, Place, 1), Tap("43", TAPPED "VehicleGroupGUI/VehicleBtn"),
      Tap("44", VEHICLES "VehicleCont/ResourceGroup/LevelUpBtn", Wide, 1),
      Tap("45", VEHICLES "VehicleCont/YesNoUpgrade/YesBtn", Wide),
      Tap("46", VEHICLES "VehicleCont/FinishGroup/FinishBtn", Wide, 1),
      Tap("47", VEHICLES "VehicleCont/FinishGroup/YesNoFinish/YesBtn", Wide), Tap("48", VEHICLES "BackBtn")}},
    // Road Hammer to 2. So little work costs nothing to finish.
    {{Tap("49", ToolShop, Place, 1), Tap("50", TAPPED "WeaponGroupGUI/WeaponBtn"),
      Tap("51", WEAPONS "WeaponGrp/WrapWeapon/WeaponUpgradeItem_00", Card),
      Tap("52", WEAPON "BtnGrp/UpgradeBtn", Wide, 1), Tap("53", WEAPON "BtnGrp/ConfirmBtn", Wide),
      Tap("53_ConfirmGem", WEAPON "TimeUpgradeGroup/GemBtn", Wide, 1)}},
    // The third trip. From here on the column is the player's own business.
    {{Tap("54_NeedSurvivor", Gate, Place, 1), Tap("54", WorldMap, Wide, 1), Tap("55", Mission, Card),
      Tap("56", MissionGo, Wide).Leave()},
     1},
    // Cold Store to 2.
    {{Tap("58_UpStorage", Store, Place, 1), Tap("59_UpStorage", Info),
      Tap("60_UpStorage", SCREENS "FoodStorageScreen" UPGRADE, Wide),
      Tap("61_UpStorage", SCREENS "FoodStorageScreen" UPGRADE_YES, Wide),
      Tap("62_UpStorage", SCREENS "FoodStorageScreen" FINISH, Wide).Leave()}},
    // Something to grow.
    {{Tap("58", Field, Place, 1),
      Tap("59", TAPPED "FarmGroupGUI/FarmFieldGroup/ItemRoot/GUIFarmItem_01", Button, 1),
      Tap("60", TAPPED "FarmGroupGUI/FarmFieldGroup/GrowBtn", Wide)}},
    // A pistol. The question about gems comes only when the prices change.
    {{Tap("61", ToolShop, Place, 1), Tap("62", TAPPED "WeaponGroupGUI/CraftBtn", Button, 1),
      Tap("63", CRAFT_WEAPON "CraftGrp/CraftBtn", Wide),
      Tap("64", CRAFT_WEAPON "ConfirmGrp/YesBtn", Wide).Leave(),
      Tap("65", CRAFT_WEAPON "TimeGrp/FinishBtn", Wide).Then("66"),
      Tap("65_Confirm", CRAFT_WEAPON "YesNoFinish/YesBtn", Wide),
      Tap("66", WEAPONS "BackBtn", Button, 1).Then("69_U1_Fix1")}},
    {{Hint("66_FromBase1", ToolShop)}},
    // Orchard Knife to 2.
    {{Tap("69_U1_Fix1", ToolShop, Place, 1), Tap("69_U1", TAPPED "WeaponGroupGUI/WeaponBtn"),
      Tap("69_U2", WEAPONS "WeaponGrp/WrapWeapon/WeaponUpgradeItem_00", Card),
      Tap("69_U3", WEAPON "BtnGrp/UpgradeBtn", Wide), Tap("69_U3_Confirm", WEAPON "BtnGrp/ConfirmBtn", Wide),
      Tap("69_U4", WEAPON "TimeUpgradeGroup/GemBtn", Wide)}},
    // The fourth trip.
    {{Tap("71_NeedSurvivor", Gate, Place, 1), Tap("71", WorldMap, Wide, 1), Tap("72", Mission, Card),
      Tap("73", MissionGo, Wide).Leave()},
     1},
    // Grasshopper.
    {{Tap("76", Garage, Place, 1), Tap("77", TAPPED "VehicleGroupGUI/CraftBtn"),
      Tap("78", CRAFT_VEHICLE "CraftBtn", Wide, 1),
      Tap("79", CRAFT_VEHICLE "YesNoCraft/YesBtn", Wide).Leave(), Tap("80", CRAFT_VEHICLE "FinishBtn", Wide),
      Tap("81", CRAFT_VEHICLE "YesNoFinish/YesBtn", Wide),
      Tap("82", VEHICLES "BackBtn", Button, 1).Then("85")}},
    {{Hint("82_FromBase1", Garage)}},
    // A rifle.
    {{Tap("85", ToolShop, Place, 1), Tap("86", TAPPED "WeaponGroupGUI/CraftBtn"),
      Tap("87", CRAFT_WEAPON "CraftGrp/CraftBtn", Wide),
      Tap("88", CRAFT_WEAPON "ConfirmGrp/YesBtn", Wide).Leave(),
      Tap("89", CRAFT_WEAPON "TimeGrp/FinishBtn", Wide).Then("90"),
      Tap("89_Confirm", CRAFT_WEAPON "YesNoFinish/YesBtn", Wide), Tap("90", WEAPONS "BackBtn")}},
    // The Lookout.
    {{Tap("91", Build, Button, 1), Tap("92", FirstKind, Card), Tap("93", PlaceIt).Leave(), Say("94", 1)}},
    // Headquarters to 3.
    {{Tap("95", Headquarters, Place, 1), Tap("96", Info),
      Tap("97", SCREENS "HeadquartersScreen" UPGRADE, Wide),
      Tap("98", SCREENS "HeadquartersScreen" UPGRADE_YES, Wide).Then("99")}},
    {{Tap("98_Fixed1", Headquarters, Place, 1), Tap("98_Fixed2", Info)}},
    {{Tap("99", SCREENS "HeadquartersScreen" FINISH, Wide),
      Tap("100", SCREENS "HeadquartersScreen" FINISH_YES, Wide).Leave()}},
    {{Hint("101", WorldMap)}},
    // Now the road is the player's for a while. Until the bridge is won these steps say nothing: an overlay
    // without words or target closes at once. Then the hub finds "ShowPopup" and says goodbye.
    {{Say("102_NeedSurvivor", 0), Say("102", 0), Say("103", 0), Say("104", 0), Say("ShowPopup", 0)}, 4},
};

/// Where the hub goes on when that is not the first of the step's group: what is under way ends by itself.
constexpr const char* resumed[][2] = {
    {"13", "13"},
    {"20", "20"},
    {"46", "49"},
    {"47", "49"},
    {"48", "49"},
    {"66", "66_FromBase1"},
    {"62_UpStorage", "62_UpStorage"},
    {"80", "82_FromBase1"},
    {"81", "82_FromBase1"},
    {"82", "82_FromBase1"},
    {"90", "91"},
    {"94", "95"},
    {"100", "101"},
};

std::string NameOfStep(const std::string& name) {
    return "Tutorial_" + name;
}

std::string FindResumed(const Group& group, const std::string& step) {
    for (const auto& [from, to] : resumed)
        if (step == from) return to;
    return group.steps[group.first].name;
}

Shared<TutorialData> Make(const Step& row) {
    const Shared<TutorialData> step = New<TutorialData>();
    const std::string talk = "Talk_Tut_" + row.name + "_";
    step->OpenNextTut = row.opensNext;
    if (*row.next) step->NextTutName = NameOfStep(row.next);
    (*row.from ? step->DropHolder : step->TargetClick) = row.target;
    step->DragStart = row.from;
    for (int line = 1; line <= row.lines; ++line)
        step->Talk.Add(New<TalkingData>("NPC6", talk + std::to_string(line), false, TalkingPos::TopCenter));
    if (*row.target) step->Tip = {0, 0, sizes[row.size].x, sizes[row.size].y, TutorialData::HandTipSide::Bot};
    if (*row.label) step->TipLabels.Add({row.label, TutorialData::HandTipSide::Top, talk + "1"});
    return step;
}

}  // namespace

void MakeTutorial(Texts& texts) {
    TutorialCfgJson table;
    table.Tutorials.Set("Tutorial_0", New<TutorialData>());  // the battle that a new account begins with
    for (const Group& group : groups) {
        for (const Step& row : group.steps) {
            table.Tutorials.Set(NameOfStep(row.name), Make(row));
            table.TutorialsActiveFromBase.Set(NameOfStep(row.name), NameOfStep(FindResumed(group, row.name)));
        }
    }
    table.Tutorials.Set("Tutorial_Done", New<TutorialData>());  // what the service keeps when all is over
    texts.Set("Tutorial", WriteReadable(table));
}

}  // namespace rovane::tables
