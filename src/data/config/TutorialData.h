#pragma once

#include "core/Class.h"

namespace rovane {

/// Where the talking box stands. A line that names none holds 0, which is no place.
ENUM(TalkingPos, TopLeft = 1, TopCenter, TopRight, BotLeft, BotCenter, BotRight)

/// One spoken line.
struct TalkingData {
    std::string Speaker;  // sprite of the avatar; empty for none
    std::string Text;     // key
    bool RightAvatar = false;
    TalkingPos Pos = TalkingPos(0);

    static void Describe(Class<TalkingData>& c);
};

/// One conversation.
struct ListTalkingData {
    std::string Name;  // from the table's key
    List<Shared<TalkingData>> ListData = List<Shared<TalkingData>>::Empty();

    static void Describe(Class<ListTalkingData>& c);
};

/// What the player has done, or what has come to its end while he waited.
ENUM(Deed, None, BuildingPlaced, BuildingStands, BuildingBetter, WeaponBegun, WeaponMade, WeaponBetter,
     VehicleBegun, VehicleMade, VehicleBetter)

/// How the player stands when the base goes on with the guide. What `Of` and `Number` say to each is seen in
/// IsSo, profile/rules/Tutorial.cpp.
ENUM(Standing, Never, OnRoad, BeforeRoad, PastRoad, HasBuilding, HasBuildingBelow, EnlargesBuilding,
     HasVehicle, MakesVehicle, HasMadeWeapon, MakesWeapon, HasNoneToImprove, HasSown, HasNothingToReap,
     HasFreeBeds)

/// What the column editor shows.
ENUM(LessonColumn,
     Own,        // what the player has put together
     Unarmed,    // his first vehicle, with empty seats
     Shared,     // the same; as soon as he has filled a seat, the others fill themselves
     Armed,      // the same with all its crew
     FirstPair)  // the first two of a longer one

/// One step of the tutorial. With a `TargetClick` it waits for a tap, with both `DragStart` and
/// `DropHolder` for a drag; any other step only talks and shows its tip.
struct TutorialData {
    /// Whoever stands so goes on with another step.
    struct Detour {
        Standing Is = Standing::Never;
        std::string Of;
        int Number = 0;
        std::string Step;

        static void Describe(Class<Detour>& c);
    };
    struct Turn {
        Deed After = Deed::None;
        std::string Step;  // empty: as after a tap

        static void Describe(Class<Turn>& c);
    };
    /// The side of the pointing hand, or of a label.
    NESTED_ENUM(HandTipSide, None, Left, Right, Bot, Top)

    struct TipConfig {
        float X = 0;
        float Y = 0;
        float W = 0;
        float H = 0;
        HandTipSide Hand = HandTipSide::None;

        static void Describe(Class<TipConfig>& c);
    };
    struct TipLabel {
        std::string GUIObj;
        HandTipSide Side = HandTipSide::None;
        std::string Text;  // key

        static void Describe(Class<TipLabel>& c);
    };

    std::string TutDes;  // for analytics
    float TimeFadeInBlack = 0;
    bool OpenNextTut = true;    // the next step opens at once
    bool RequestEndTut = true;  // the service hears of the progress
    bool BlackScreen = true;
    std::string NextTutName;  // empty: the next one of the table
    std::string TargetClick;  // paths of screen elements, as "Panel/Button"
    std::string DragStart;
    std::string DropHolder;
    List<Shared<TalkingData>> Talk;
    TipConfig Tip;
    List<TipLabel> TipLabels;

    // What the base asks before it begins with the step. The first that is so counts.
    List<Detour> Unless;        // he knows it already, or it is too early; the other step is asked the same
    List<Detour> First;         // what he has to do before
    Deed Awaits = Deed::None;   // nothing is said while this goes on
    Deed Teaches = Deed::None;  // nor before he can pay for this
    std::string Item;           // what is made, improved or shown stands first in its list

    List<Turn> Turns;           // what ends the step besides a tap
    bool CanWait = false;       // he may use something else first
    Deed Hurries = Deed::None;  // the button ends this for gems; whoever has gone home gets it for nothing
    LessonColumn Column = LessonColumn::Own;

    static void Describe(Class<TutorialData>& c);
};

/// What a player's step says besides the names of the table.
namespace TutorialSteps {
constexpr const char* First = "Tutorial_0";  // the battle that a new account begins with
constexpr const char* Skipped = "Skip_Tut";
constexpr const char* Goodbye = "Tutorial_ShowPopup";  // said with a popup of its own
constexpr const char* Done = "Tutorial_Done";
}  // namespace TutorialSteps

/// The tutorial's table. The order of `Tutorials` is the order of the steps.
struct TutorialCfgJson {
    Dict<std::string> TutorialsActiveFromBase;
    Dict<Shared<TutorialData>> Tutorials;

    static void Describe(Class<TutorialCfgJson>& c);
};

}  // namespace rovane
