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
// Buildings have one upgrade panel, whatever screen it stands in. Their finishing looks for the last of
// these.
#define UPGRADE "/VWUpgradeContainer/InfoContainer/NormalGroup/UpgradeGroup/UpgradeBtn"
#define UPGRADE_YES "/VWUpgradeContainer/InfoContainer/NormalGroup/UpgradeGroup/YesNoGroup/YesBtn"
#define FINISH "/VWUpgradeContainer/InfoContainer/NormalGroup/FinishGroup/FinishBtn"

constexpr const char* WorldMap = HUB "MissionBtn";
constexpr const char* Build = HUB "BuildBtn";
constexpr const char* Weapons = HUB "WeaponsBtn";
constexpr const char* PlaceIt = HUB "GuiItemRoot/FollowAddBuildingItem/buttons/OkBtn";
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
using enum Deed;
using enum Standing;

std::string NameOfStep(const std::string& name) {
    return name.empty() ? "" : "Tutorial_" + name;
}

std::string TalkOf(const std::string& step, int line) {
    return "Talk_Tut_" + step + "_" + std::to_string(line);
}

/// How a player stands, and of what or how much that is said: `{HasBuilding, "B_Vehicle"}`; `{OnRoad, 102}`
/// is the second one of the first chapter.
struct Condition {
    Standing is;
    std::string of;
    int number = 0;

    Condition(Standing is, const char* of = "", int number = 0) : is(is), of(of), number(number) {}
    Condition(Standing is, int number) : is(is), number(number) {}
};

/// All that holds for a step; TutorialData tells more of each. Other steps are named as in the rows.
struct Step {
    std::string name;  // after "Tutorial_"
    int lines = 0;     // spoken first: "Talk_Tut_NAME_1" ...
    TutorialData data;
    std::string home;  // where the base goes on with whoever stands here; empty: where the lesson begins

    // --- what is seen

    /// The hand stands above a target at the screen's lower edge ...
    Step& Low() { return data.Tip.Hand = Side::Top, *this; }
    /// ... and at its left, where above and below there is something to see.
    Step& Between() { return data.Tip.Hand = Side::Left, *this; }
    Step& With(LessonColumn column) { return data.Column = column, *this; }

    // --- what comes next

    /// Not the following row.
    Step& Then(const char* step) { return data.NextTutName = NameOfStep(step), *this; }
    /// What the player does opens the next one, or the hub will.
    Step& Leave() { return data.OpenNextTut = false, *this; }
    /// This ends the step, too, and opens that one.
    Step& On(Deed deed, const char* step = "") { return data.Turns.Add({deed, NameOfStep(step)}), *this; }
    Step& AtHome(const char* step) { return home = step, *this; }

    // --- what may keep it away

    /// Whoever stands so goes on there: he knows it already, or it is too early.
    Step& Unless(const Condition& so, const char* step) { return Add(data.Unless, so, step); }
    /// Whoever stands so has that to do before.
    Step& First(const Condition& so, const char* step) { return Add(data.First, so, step); }
    /// A lesson about this work comes when he can pay for it.
    Step& Teaches(Deed work, const char* item = "") { return data.Teaches = work, Shows(item); }
    Step& Shows(const char* item) { return data.Item = item, *this; }
    Step& Awaits(Deed work) { return data.Awaits = work, *this; }

    // --- what he may do instead

    Step& CanWait() { return data.CanWait = true, *this; }
    /// The button ends this work, which gets done without the player and his gems.
    Step& Hurries(Deed work) { return data.Hurries = work, CanWait(); }

private:
    Step& Add(List<TutorialData::Detour>& ways, const Condition& so, const char* step) {
        return ways.Add({so.is, so.of, so.number, NameOfStep(step)}), *this;
    }
};

/// Talks and closes; something else completes it.
Step Say(const char* name, int lines = 0) {
    Step step;
    step.name = name;
    step.lines = lines;
    return step;
}
Step Tap(const char* name, const char* target, int lines = 0) {
    Step step = Say(name, lines);
    step.data.TargetClick = target;
    step.data.Tip.Hand = Side::Bot;
    return step;
}
Step Drag(const char* name, const char* from, const char* to, int lines = 0) {
    Step step = Say(name, lines);
    step.data.DragStart = from;
    step.data.DropHolder = to;
    step.data.Tip.Hand = Side::Bot;
    return step;
}
/// Words over what there is to see.
Step Hint(const char* name, const std::string& place) {
    Step step = Say(name);
    const bool isBuilding = place.starts_with("BaseMap/");
    step.data.TipLabels.Add({place, isBuilding ? Side::Bot : Side::Top, TalkOf(step.name, 1)});
    return step;
}
/// Out of a building, which stays open as long as he likes. He may have found out alone.
Step Back(const char* name, const char* button, const char* next, int lines = 0) {
    return Tap(name, button, lines).Then(next).Leave().AtHome(next).CanWait();
}

/// Steps that belong together. Whoever comes back to the base in the middle begins again: with the first, or
/// where that one is taken up.
using Lesson = List<Step>;

/// Lessons that are given no more, since each thing is taught once. Accounts may still stand there.
Lesson Former(Lesson steps, const char* instead) {
    for (Step& each : steps) each.AtHome(instead);
    return steps;
}

const Lesson lessons[] = {
    // People, and the first trip.
    {
        Tap("1_FixSurvivor", Gate, 1).AtHome("1"),
        Tap("1", WorldMap, 1).Low().First(HasFreeBeds, "1_FixSurvivor"),
        Tap("2", Mission, 1),
        Tap("3", MissionGo).With(LessonColumn::Unarmed),
        Drag("4", WeaponCard, SEAT "3", 1).With(LessonColumn::Shared),
        Tap("7", ColumnGo, 1).Low().Leave(),
    },
    // Headquarters to 2, and the same for whoever left before the work had begun.
    {
        Tap("9", Headquarters, 2)
            .Teaches(BuildingBetter, "B_Headquarters")
            .Unless({OnRoad, 102}, "1")
            .Unless({HasBuilding, "B_Headquarters", 2}, "24"),
        Tap("10", Info),
        Tap("11", SCREENS "HeadquartersScreen" UPGRADE, 1).Low(),
        Tap("12", SCREENS "HeadquartersScreen" UPGRADE_YES).Low(),
        Tap("13", SCREENS "HeadquartersScreen" FINISH, 1).Between().Hurries(BuildingBetter).AtHome("13"),
        Back("14", SCREENS "HeadquartersScreen/BackBtn", "24"),
    },
    {
        Tap("16_FinishHeadQuater1", Headquarters, 1).Teaches(BuildingBetter, "B_Headquarters"),
        Tap("17", Info),
        Tap("18", SCREENS "HeadquartersScreen" UPGRADE).Low(),
        Tap("19", SCREENS "HeadquartersScreen" UPGRADE_YES).Low(),
        Tap("20", SCREENS "HeadquartersScreen" FINISH).Between().Hurries(BuildingBetter).AtHome("20"),
        Back("21", SCREENS "HeadquartersScreen/BackBtn", "24"),
    },
    // The second trip, with four seats filled. From here on he gets ready for the road in his own way.
    {
        Tap("23", Gate, 1).AtHome("24"),
        Tap("24", WorldMap, 1)
            .Low()
            .CanWait()
            .First({EnlargesBuilding, "B_Headquarters", 2}, "9")
            .First({HasBuildingBelow, "B_Headquarters", 2}, "16_FinishHeadQuater1")
            .First(HasFreeBeds, "23"),
        Tap("25", Mission),
        Tap("26", MissionGo).With(LessonColumn::Armed),
        Tap("27", ColumnGo, 1).Low().With(LessonColumn::Armed).Leave(),
    },
    // Two workshops. They stand after some seconds, and that completes the talk.
    {
        Tap("34", Build, 2)
            .Low()
            .On(BuildingPlaced, "37")
            .Teaches(BuildingPlaced, "B_Vehicle")
            .Unless({OnRoad, 103}, "24")
            .Unless({HasBuilding, "B_Vehicle"}, "38"),
        Tap("35", CARD "B_Vehicle", 1).Low().On(BuildingPlaced, "37"),
        Tap("36", PlaceIt, 1).Leave().On(BuildingPlaced, "37"),
        Say("37", 1).On(BuildingPlaced, "37").On(BuildingStands),
    },
    {
        Tap("38", Build, 1)
            .Low()
            .On(BuildingPlaced, "41")
            .Teaches(BuildingPlaced, "B_WeaponWorkshop")
            .Unless({HasBuilding, "B_WeaponWorkshop"}, "42"),
        Tap("39", CARD "B_WeaponWorkshop").Low().On(BuildingPlaced, "41"),
        Tap("40", PlaceIt).Leave().On(BuildingPlaced, "41"),
        Say("41", 1).On(BuildingPlaced, "41").On(BuildingStands),
    },
    // Old Blue to 2.
    {
        Tap("42", Garage, 1).Teaches(VehicleBetter).Unless({HasVehicle, "Sedan_B1", 2}, "54"),
        Tap("43", TAPPED "VehicleGroupGUI/VehicleBtn"),
        Tap("44", VEHICLES "VehicleCont/ResourceGroup/LevelUpBtn", 1).Low(),
        Tap("45", VEHICLES "VehicleCont/YesNoUpgrade/YesBtn").Low(),
        Tap("46", VEHICLES "VehicleCont/FinishGroup/FinishBtn", 1)
            .Between()
            .Hurries(VehicleBetter)
            .On(VehicleBetter, "48")
            .AtHome("54"),
        Tap("47", VEHICLES "VehicleCont/FinishGroup/YesNoFinish/YesBtn")
            .Low()
            .Hurries(VehicleBetter)
            .On(VehicleBetter)
            .AtHome("54"),
        Back("48", VEHICLES "BackBtn", "54"),
    },
    Former({Say("49").Unless({HasNoneToImprove, "BLUNT_COMMON1"}, "54"), Say("50"), Say("51"), Say("52"),
            Say("53"), Say("53_ConfirmGem").On(WeaponBetter), Say("53_Close"), Say("53_Back")},
           "54"),
    // The third trip. From here on the map and the column are the player's own business.
    {
        Tap("54_NeedSurvivor", Gate, 1).AtHome("54"),
        Tap("54", WorldMap, 1)
            .Low()
            .CanWait()
            .Unless({PastRoad, 104}, "58")
            .First(HasFreeBeds, "54_NeedSurvivor")
            .Then("58")
            .Leave(),
    },
    Former({Say("55"), Say("56"),
            Say("58_UpStorage").Unless({OnRoad, 104}, "54").Unless({HasBuilding, "B_FoodStorage", 2}, "58"),
            Say("59_UpStorage"), Say("60_UpStorage"), Say("61_UpStorage"),
            Say("62_UpStorage").Hurries(BuildingBetter), Say("63_UpStorage")},
           "58"),
    // Something to grow.
    {
        Tap("58", Field, 1).Between().Unless({OnRoad, 104}, "54").Unless(HasSown, "61"),
        Tap("60", TAPPED "FarmGroupGUI/FarmFieldGroup/GrowBtn", 1).Then("61"),
    },
    Former({Say("59")}, "58"),
    // A pistol, and where it lies. The question about gems comes only when the prices change.
    {
        Tap("61", ToolShop, 1)
            .Teaches(WeaponMade, "HANDGUN_BASIC1")
            .Unless({OnRoad, 104}, "54")
            .Unless({HasMadeWeapon, "HANDGUN_BASIC1"}, "66_FromBase1")
            .Unless({MakesWeapon, "HANDGUN_BASIC1"}, "66_FromBase1")
            .Unless({PastRoad, 106}, "ShowPopup"),
        Tap("62", TAPPED "WeaponGroupGUI/CraftBtn", 1),
        Tap("63", CRAFT_WEAPON "CraftGroup/CraftBtn"),
        Tap("64", CRAFT_WEAPON "CraftGroup/YesNoCraft/YesBtn").Leave(),
        Tap("65", CRAFT_WEAPON "FinishGroup/FinishBtn")
            .Between()
            .Hurries(WeaponMade)
            .On(WeaponBegun, "65")
            .On(WeaponMade, "66")
            .Then("66"),
        Tap("65_Confirm", CRAFT_WEAPON "FinishGroup/YesNoFinish/YesBtn")
            .Low()
            .Hurries(WeaponMade)
            .On(WeaponMade),
        Tap("66", WEAPONS "tabs/weaponTab", 1).AtHome("66_FromBase1"),
        Back("67", WEAPONS "BackBtn", "71", 1),
    },
    {Hint("66_FromBase1", ToolShop).Shows("HANDGUN_BASIC1").Hurries(WeaponMade).Then("71")},
    Former(
        {Say("69_U1_Fix1").Unless({HasNoneToImprove, "DAGGER_COMMON1"}, "71"), Say("69_U1"), Say("69_U2"),
         Say("69_U3"), Say("69_U3_Confirm"), Say("69_U4").On(WeaponBetter), Say("69_Close"), Say("69_Back")},
        "71"),
    // The fourth trip.
    {
        Tap("71_NeedSurvivor", Gate, 1).AtHome("71"),
        Tap("71", WorldMap, 1)
            .Low()
            .CanWait()
            .Unless({PastRoad, 105}, "75_Harvest")
            .First(HasFreeBeds, "71_NeedSurvivor")
            .Then("75_Harvest")
            .Leave(),
    },
    Former({Say("72"), Say("73")}, "75_Harvest"),
    // What was sown is ripe by now. From here on the fields sow themselves.
    {
        Tap("75_Harvest", Harvest, 1)
            .Between()
            .Unless({BeforeRoad, 106}, "71")
            .Unless(HasNothingToReap, "76")
            .Leave(),
    },
    // Grasshopper, and where it stands. With the first chapter ends what she has to show, or the news of the
    // second one would wait.
    {
        Tap("76", Garage, 1)
            .Teaches(VehicleMade, "ATV_B1")
            .Unless({BeforeRoad, 106}, "71")
            .Unless(MakesVehicle, "82_FromBase1")
            .Unless({HasVehicle, "ATV_B1", 1}, "101")
            .Unless({PastRoad, 106}, "ShowPopup"),
        Tap("77", TAPPED "VehicleGroupGUI/CraftBtn"),
        Tap("78", CRAFT_VEHICLE "CraftGroup/CraftBtn", 1),
        Tap("79", CRAFT_VEHICLE "CraftGroup/YesNoCraft/YesBtn").Leave(),
        Tap("80", CRAFT_VEHICLE "FinishGroup/FinishBtn", 1)
            .Between()
            .Hurries(VehicleMade)
            .On(VehicleBegun, "80")
            .On(VehicleMade, "82")
            .AtHome("82_FromBase1"),
        Tap("81", CRAFT_VEHICLE "FinishGroup/YesNoFinish/YesBtn")
            .Low()
            .Hurries(VehicleMade)
            .On(VehicleMade, "82")
            .AtHome("82_FromBase1"),
        Tap("82", VEHICLES "tabs/vehicleTab", 1).AtHome("82_FromBase1"),
        Back("83", VEHICLES "BackBtn", "101", 1),
    },
    {Hint("82_FromBase1", Garage).Awaits(VehicleMade).Then("101")},
    Former({Say("85").Unless({HasMadeWeapon, "HUNTING_RIFLE_COMMON1"}, "91"),
            Say("86"),
            Say("87"),
            Say("88"),
            Say("89").On(WeaponBegun, "89").On(WeaponMade, "90"),
            Say("89_Confirm").On(WeaponMade),
            Say("90"),
            Say("91").On(BuildingPlaced, "94"),
            Say("92").On(BuildingPlaced, "94"),
            Say("93").On(BuildingPlaced, "94"),
            Say("94").On(BuildingPlaced, "94").On(BuildingStands),
            Say("95"),
            Say("96"),
            Say("97"),
            Say("98"),
            Say("98_Fixed1"),
            Say("98_Fixed2"),
            Say("99").Hurries(BuildingBetter),
            Say("100"),
            Say("100_Back")},
           "101"),
    {Hint("101", Weapons).Unless({PastRoad, 106}, "ShowPopup")},
    // Now the road is the player's for a while. Until the bridge is won these steps say nothing: an overlay
    // without words or target closes at once. Then the hub finds "ShowPopup" and says goodbye.
    {
        Say("102_NeedSurvivor").AtHome("ShowPopup"),
        Say("102")
            .First({EnlargesBuilding, "B_Headquarters", 3}, "98_Fixed1")
            .First(HasFreeBeds, "102_NeedSurvivor"),
        Say("103"),
        Say("104").With(LessonColumn::FirstPair),
        Say("ShowPopup").Unless({OnRoad, 106}, "102"),
    },
};

/// Half of what is lit around a building, which has no size on the screen ...
constexpr float BuildingWidth = 130, BuildingHeight = 110;
/// ... and around those that want another one, or belong together with others.
struct Light {
    const char* target;
    float width, height;
};
constexpr Light lights[] = {
    {Gate, 130, 150},          // with those who wait
    {Headquarters, 130, 150},  //
    {ToolShop, 105, 110},      //
    {Field, 95, 92},           //
    {Mission, 125, 177},       // with its name and what it brings
};

/// Who speaks keeps clear of what is spoken of.
TalkingPos PlaceTalk(std::string_view target) {
    // In a building its panel stands on the right, with the numbers that are spoken of.
    if (target.find("HeadquartersScreen") != target.npos || target.starts_with(WEAPONS) ||
        target.starts_with(VEHICLES))
        return TalkingPos::BotLeft;
    // Over the base what passes by comes from above; over the column stands its strength.
    if (target.starts_with("BaseMap/") || target == WorldMap || target == Build || target == Harvest ||
        target == ColumnGo)
        return TalkingPos::BotCenter;
    // Over the column stand its lists' names and how many may drive.
    if (target.starts_with(SEAT)) return TalkingPos::TopRight;
    // What hangs over a building needs the room below it.
    return target.empty() || target.starts_with(HUB) ? TalkingPos::TopLeft : TalkingPos::TopCenter;
}

Shared<TutorialData> Make(const Step& row) {
    const Shared<TutorialData> step = New<TutorialData>(row.data);
    const std::string& target = row.data.DropHolder.empty() ? row.data.TargetClick : row.data.DropHolder;
    for (int line = 1; line <= row.lines; ++line)
        step->Talk.Add(New<TalkingData>("NPC6", TalkOf(row.name, line), false, PlaceTalk(target)));
    if (target.starts_with("BaseMap/")) step->Tip.W = BuildingWidth, step->Tip.H = BuildingHeight;
    for (const Light& light : lights)
        if (target == light.target) step->Tip.W = light.width, step->Tip.H = light.height;
    return step;
}

}  // namespace

void MakeTutorial(Texts& texts) {
    TutorialCfgJson table;
    table.Tutorials.Set("Tutorial_0", New<TutorialData>());  // the battle that a new account begins with
    for (const Lesson& lesson : lessons) {
        const Step& first = lesson[0];
        const std::string& start = first.home.empty() ? first.name : first.home;
        for (const Step& row : lesson) {
            const std::string name = NameOfStep(row.name);
            table.Tutorials.Set(name, Make(row));
            table.TutorialsActiveFromBase.Set(name, NameOfStep(row.home.empty() ? start : row.home));
        }
    }
    table.Tutorials.Set("Tutorial_Done", New<TutorialData>());  // what the service keeps when all is over
    texts.Set("Tutorial", WriteReadable(table));
}

}  // namespace rovane::tables
