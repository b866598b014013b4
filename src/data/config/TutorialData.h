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

/// One step of the tutorial. With a `TargetClick` it waits for a tap, with both `DragStart` and
/// `DropHolder` for a drag; any other step only talks and shows its tip.
struct TutorialData {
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

    static void Describe(Class<TutorialData>& c);
};

/// What a player's step says besides the names of the table.
namespace TutorialSteps {
constexpr const char* First = "Tutorial_0";  // the battle that a new account begins with
constexpr const char* Skipped = "Skip_Tut";
constexpr const char* Done = "Tutorial_Done";
}  // namespace TutorialSteps

/// The tutorial's table. The order of `Tutorials` is the order of the steps.
struct TutorialCfgJson {
    Dict<std::string> TutorialsActiveFromBase;
    Dict<Shared<TutorialData>> Tutorials;

    static void Describe(Class<TutorialCfgJson>& c);
};

}  // namespace rovane
