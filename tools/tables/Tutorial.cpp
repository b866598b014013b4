#include "Tables.h"
#include "data/config/TutorialData.h"

// The guided first hour. The overlay finds what it points at by the full path in the scene.
namespace rovane::tables {

namespace {

#define SCREENS "UI/ScreenContainer/"
#define POPUPS "UI/PopupManager/"
#define HUB SCREENS "BaseMapScreen/"
#define CARD HUB "BBPanel/BuildItemRoot/ButtonBuildingItem_"
#define TAPPED HUB "BOCPanel/ItemRoot/"
#define COLUMN SCREENS "CustomizeDoiHinhScreen/"
// Of the first vehicle; the one in front has the highest number.
#define SEAT COLUMN "VehicleDoiHinhItem2D0/GroupWeapon/seats/DragWeaponDoiHinhItem_0"
#define WEAPONS SCREENS "WeaponWorkshopScreen/"
#define CRAFT_WEAPON WEAPONS "CraftCont/WList/WrapListItem000/"
#define VEHICLES SCREENS "VehicleWorkshopScreen/"
#define CRAFT_VEHICLE VEHICLES "CraftCont/WList/WrapListItem000/"
// Buildings have one upgrade panel, whatever screen it stands in. Their finishing looks for these two ends.
#define UPGRADE "/VWUpgradeContainer/InfoContainer/NormalGroup/UpgradeGroup/UpgradeBtn"
#define UPGRADE_YES "/VWUpgradeContainer/InfoContainer/NormalGroup/UpgradeGroup/YesNoGroup/YesBtn"
#define FINISH "/VWUpgradeContainer/InfoContainer/NormalGroup/FinishGroup/FinishBtn"
#define FINISH_YES "/VWUpgradeContainer/InfoContainer/NormalGroup/FinishGroup/YesNoGroup/YesBtn"

constexpr const char* WorldMap = HUB "MissionBtn";
constexpr const char* Build = HUB "BuildBtn";
constexpr const char* Weapons = HUB "WeaponsBtn";
constexpr const char* PlaceIt = HUB "GuiItemRoot/FollowAddBuildingItem/OkBtn";
constexpr const char* Gate = "BaseMap/B_SurvivorGate";
constexpr const char* Headquarters = "BaseMap/B_Headquarters";
constexpr const char* Field = "BaseMap/B_FarmField";
constexpr const char* Harvest = HUB "GuiItemRoot/FollowFarmFieldItem/HarvestBtn";
constexpr const char* Garage = "BaseMap/B_Vehicle";
constexpr const char* ToolShop = "BaseMap/B_WeaponWorkshop";
constexpr const char* Info = TAPPED "OneBtnInfoGroupGUI/InfoBtn";
constexpr const char* Mission = SCREENS "MapScreen/map/marks/MainMissionMap";
constexpr const char* MissionGo = POPUPS "MapDetailPopup/mission/GoBtn";
constexpr const char* ColumnGo = COLUMN "GoBtnObj";
constexpr const char* WeaponCard = COLUMN "Weapon2DGroupObj/weaponBar/WLWeapon/WrapListItem000";

using Side = TutorialData::HandTipSide;

struct Step {
    std::string name;  // after "Tutorial_"
    const char* target = "";
    int lines = 0;           // spoken first: "Talk_Tut_NAME_1" ...
    const char* from = "";   // what is dragged to the target
    const char* label = "";  // what a hint points at
    const char* next = "";   // when it is not the following one
    bool opensNext = true;
    Side hand = Side::Bot;

    Step& Then(const char* step) { return next = step, *this; }
    /// What the player does opens the next one, or the hub will.
    Step& Leave() { return opensNext = false, *this; }
    /// The hand stands above a target at the screen's lower edge ...
    Step& Low() { return hand = Side::Top, *this; }
    /// ... and at its left, where above and below there is something to see.
    Step& Between() { return hand = Side::Left, *this; }
};

Step Tap(const char* name, const char* target, int lines = 0) {
    return {name, target, lines};
}
Step Drag(const char* name, const char* from, const char* target, int lines = 0) {
    return {name, target, lines, from};
}
Step Hint(const char* name, const char* label) {
    return {name, "", 0, "", label};
}
/// Talks and closes; something else completes it.
Step Say(const char* name, int lines) {
    return {name, "", lines};
}

/// Steps that belong together. Whoever comes back to the base in the middle begins again.
struct Group {
    List<Step> steps;
    int first = 0;  // the hub itself puts a step for people before those that need a full base
    const char* instead = nullptr;  // where the base goes on with whoever stands here
};

/// Lessons that are given no more, since each thing is taught once. Accounts may still stand there.
Group Former(const List<const char*>& names, const char* instead) {
    Group group{List<Step>::Empty(), 0, instead};
    for (const char* name : names) group.steps.Add(Say(name, 0));
    return group;
}

const Group groups[] = {
    // People, and the first trip.
    {{Tap("1_FixSurvivor", Gate, 1), Tap("1", WorldMap, 1).Low(), Tap("2", Mission, 1), Tap("3", MissionGo),
      Drag("4", WeaponCard, SEAT "3", 1), Tap("7", ColumnGo, 1).Low().Leave()},
     1},
    // Headquarters to 2, and the same for whoever left before the work had begun.
    {{Tap("9", Headquarters, 2), Tap("10", Info), Tap("11", SCREENS "HeadquartersScreen" UPGRADE, 1).Low(),
      Tap("12", SCREENS "HeadquartersScreen" UPGRADE_YES).Low(),
      Tap("13", SCREENS "HeadquartersScreen" FINISH, 1).Between(),
      Tap("14", SCREENS "HeadquartersScreen/BackBtn").Then("24").Leave()}},
    {{Tap("16_FinishHeadQuater1", Headquarters, 1), Tap("17", Info),
      Tap("18", SCREENS "HeadquartersScreen" UPGRADE).Low(),
      Tap("19", SCREENS "HeadquartersScreen" UPGRADE_YES).Low(),
      Tap("20", SCREENS "HeadquartersScreen" FINISH).Between(),
      Tap("21", SCREENS "HeadquartersScreen/BackBtn").Then("24").Leave()}},
    // The second trip, with four seats filled.
    {{Tap("23", Gate, 1), Tap("24", WorldMap, 1).Low(), Tap("25", Mission), Tap("26", MissionGo),
      Tap("27", ColumnGo, 1).Low().Leave()},
     1},
    // Two workshops. They stand after some seconds, and that completes the talk.
    {{Tap("34", Build, 2).Low(), Tap("35", CARD "B_Vehicle", 1).Low(), Tap("36", PlaceIt, 1).Leave(),
      Say("37", 1)}},
    {{Tap("38", Build, 1).Low(), Tap("39", CARD "B_WeaponWorkshop").Low(), Tap("40", PlaceIt).Leave(),
      Say("41", 1)}},
    // Old Blue to 2.
    {{Tap("42", Garage, 1), Tap("43", TAPPED "VehicleGroupGUI/VehicleBtn"),
      Tap("44", VEHICLES "VehicleCont/ResourceGroup/LevelUpBtn", 1).Low(),
      Tap("45", VEHICLES "VehicleCont/YesNoUpgrade/YesBtn").Low(),
      Tap("46", VEHICLES "VehicleCont/FinishGroup/FinishBtn", 1).Between(),
      Tap("47", VEHICLES "VehicleCont/FinishGroup/YesNoFinish/YesBtn").Low(),
      Tap("48", VEHICLES "BackBtn").Then("54").Leave()}},
    Former({"49", "50", "51", "52", "53", "53_ConfirmGem", "53_Close", "53_Back"}, "54"),
    // The third trip. From here on the map and the column are the player's own business.
    {{Tap("54_NeedSurvivor", Gate, 1), Tap("54", WorldMap, 1).Low().Then("58").Leave()}, 1},
    Former({"55", "56", "58_UpStorage", "59_UpStorage", "60_UpStorage", "61_UpStorage", "62_UpStorage",
            "63_UpStorage"},
           "58"),
    // Something to grow.
    {{Tap("58", Field, 1).Between(), Tap("60", TAPPED "FarmGroupGUI/FarmFieldGroup/GrowBtn", 1).Then("61")}},
    Former({"59"}, "58"),
    // A pistol, and where it lies. The question about gems comes only when the prices change.
    {{Tap("61", ToolShop, 1), Tap("62", TAPPED "WeaponGroupGUI/CraftBtn", 1),
      Tap("63", CRAFT_WEAPON "CraftGroup/CraftBtn"),
      Tap("64", CRAFT_WEAPON "CraftGroup/YesNoCraft/YesBtn").Leave(),
      Tap("65", CRAFT_WEAPON "FinishGroup/FinishBtn").Between().Then("66"),
      Tap("65_Confirm", CRAFT_WEAPON "FinishGroup/YesNoFinish/YesBtn").Low(),
      Tap("66", WEAPONS "tabs/weaponTab", 1), Tap("67", WEAPONS "BackBtn", 1).Then("71").Leave()}},
    {{Hint("66_FromBase1", ToolShop).Then("71")}},
    Former({"69_U1_Fix1", "69_U1", "69_U2", "69_U3", "69_U3_Confirm", "69_U4", "69_Close", "69_Back"}, "71"),
    // The fourth trip.
    {{Tap("71_NeedSurvivor", Gate, 1), Tap("71", WorldMap, 1).Low().Then("75_Harvest").Leave()}, 1},
    Former({"72", "73"}, "75_Harvest"),
    // What was sown is ripe by now. From here on the fields sow themselves.
    {{Tap("75_Harvest", Harvest, 1).Between().Leave()}},
    // Grasshopper, and where it stands.
    {{Tap("76", Garage, 1), Tap("77", TAPPED "VehicleGroupGUI/CraftBtn"),
      Tap("78", CRAFT_VEHICLE "CraftGroup/CraftBtn", 1),
      Tap("79", CRAFT_VEHICLE "CraftGroup/YesNoCraft/YesBtn").Leave(),
      Tap("80", CRAFT_VEHICLE "FinishGroup/FinishBtn", 1).Between(),
      Tap("81", CRAFT_VEHICLE "FinishGroup/YesNoFinish/YesBtn").Low(),
      Tap("82", VEHICLES "tabs/vehicleTab", 1), Tap("83", VEHICLES "BackBtn", 1).Then("101").Leave()}},
    {{Hint("82_FromBase1", Garage).Then("101")}},
    Former({"85", "86", "87", "88", "89", "89_Confirm", "90",        "91", "92",  "93",
            "94", "95", "96", "97", "98", "98_Fixed1",  "98_Fixed2", "99", "100", "100_Back"},
           "101"),
    {{Hint("101", Weapons)}},
    // Now the road is the player's for a while. Until the bridge is won these steps say nothing: an overlay
    // without words or target closes at once. Then the hub finds "ShowPopup" and says goodbye.
    {{Say("102_NeedSurvivor", 0), Say("102", 0), Say("103", 0), Say("104", 0), Say("ShowPopup", 0)}, 4},
};

/// Where the hub goes on when that is not the first of the step's group: what is under way ends by itself.
constexpr const char* resumed[][2] = {
    {"13", "13"},  {"14", "24"},           {"20", "20"},           {"21", "24"},
    {"46", "54"},  {"47", "54"},           {"48", "54"},           {"66", "66_FromBase1"},
    {"67", "71"},  {"80", "82_FromBase1"}, {"81", "82_FromBase1"}, {"82", "82_FromBase1"},
    {"83", "101"},
};

std::string NameOfStep(const std::string& name) {
    return "Tutorial_" + name;
}

std::string FindResumed(const Group& group, const std::string& step) {
    for (const auto& [from, to] : resumed)
        if (step == from) return to;
    if (group.instead) return group.instead;
    return group.steps[group.first].name;
}

/// Half of what is lit around things that have no size on the screen, or belong together with others.
struct Light {
    const char* target;
    float width, height;
};
constexpr Light lights[] = {
    {Gate, 130, 150},          // with those who wait
    {Headquarters, 130, 150},  //
    {Garage, 130, 110},        //
    {ToolShop, 105, 110},      //
    {Field, 95, 92},           //
    {Mission, 125, 177},       // with its name and what it brings
};

Shared<TutorialData> Make(const Step& row) {
    const Shared<TutorialData> step = New<TutorialData>();
    const std::string talk = "Talk_Tut_" + row.name + "_";
    step->OpenNextTut = row.opensNext;
    if (*row.next) step->NextTutName = NameOfStep(row.next);
    (*row.from ? step->DropHolder : step->TargetClick) = row.target;
    step->DragStart = row.from;
    const std::string_view target = row.target;
    // Over the base what passes by comes from above.
    const bool isAtHome =
        target.starts_with("BaseMap/") || target == WorldMap || target == Build || target == Harvest;
    // What hangs over a building needs the room below it.
    const bool isOverBase = !isAtHome && (target.empty() || target.starts_with(HUB));
    // In a building its panel stands on the right, with the numbers that are spoken of.
    const bool isInside = target.find("HeadquartersScreen") != target.npos || target.starts_with(WEAPONS) ||
                          target.starts_with(VEHICLES);
    const bool isBelow = isAtHome || target == ColumnGo;  // the column's strength stands above
    const TalkingPos place = isInside     ? TalkingPos::BotLeft
                             : isBelow    ? TalkingPos::BotCenter
                             : isOverBase ? TalkingPos::TopLeft
                                          : TalkingPos::TopCenter;
    for (int line = 1; line <= row.lines; ++line)
        step->Talk.Add(New<TalkingData>("NPC6", talk + std::to_string(line), false, place));
    if (*row.target) step->Tip.Hand = row.hand;
    for (const Light& light : lights)
        if (target == light.target) step->Tip.W = light.width, step->Tip.H = light.height;
    const bool isBuilding = std::string_view(row.label).starts_with("BaseMap/");
    if (*row.label) step->TipLabels.Add({row.label, isBuilding ? Side::Bot : Side::Top, talk + "1"});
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
