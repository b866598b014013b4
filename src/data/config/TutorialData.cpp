/*
 * Registers the keys of the tutorial table and of its conversations, so that steps can be written
 * as data. A step nests its spoken lines, pointing hand, labels, detours and turns, and each of
 * these types has a Describe of its own. A member without an entry here keeps its default from the
 * header whatever the data says.
 */
#include "data/config/TutorialData.h"

namespace rovane {

void TalkingData::Describe(Class<TalkingData>& c) {
    // Speaker is marked as a sprite name and Text as a text key; both are references, not content
    // to display as it stands.
    FIELD(Speaker).Naming(Names::Sprite);
    FIELD(Text).Naming(Names::Text);
    FIELD(RightAvatar);
    FIELD(Pos);
}

void ListTalkingData::Describe(Class<ListTalkingData>& c) {
    FIELD(Name);
    FIELD(ListData);
}

void TutorialData::Detour::Describe(Class<Detour>& c) {
    FIELD(Is);
    FIELD(Of);
    FIELD(Number);
    FIELD(Step);
}

void TutorialData::Turn::Describe(Class<Turn>& c) {
    FIELD(After);
    FIELD(Step);
}

void TutorialData::TipConfig::Describe(Class<TipConfig>& c) {
    FIELD(X);
    FIELD(Y);
    FIELD(W);
    FIELD(H);
    FIELD(Hand);
}

void TutorialData::TipLabel::Describe(Class<TipLabel>& c) {
    FIELD(GUIObj);
    FIELD(Side);
    FIELD(Text).Naming(Names::Text);
}

// Unless and First share the Detour type, so their entries have the same keys and differ only in
// the list that holds them.
void TutorialData::Describe(Class<TutorialData>& c) {
    FIELD(TutDes);
    FIELD(TimeFadeInBlack);
    FIELD(OpenNextTut);
    FIELD(RequestEndTut);
    FIELD(BlackScreen);
    FIELD(NextTutName);
    FIELD(TargetClick);
    FIELD(DragStart);
    FIELD(DropHolder);
    FIELD(Talk);
    FIELD(Tip);
    FIELD(TipLabels);
    FIELD(Unless);
    FIELD(First);
    FIELD(Awaits);
    FIELD(Teaches);
    FIELD(Item);
    FIELD(Turns);
    FIELD(CanWait);
    FIELD(Hurries);
    FIELD(Column);
}

void TutorialCfgJson::Describe(Class<TutorialCfgJson>& c) {
    FIELD(TutorialsActiveFromBase);
    FIELD(Tutorials);
}

}  // namespace rovane
