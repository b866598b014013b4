#include "data/player/RadioInfo.h"

namespace rovane {

void RadioInfo::RadioItem::Describe(Class<RadioItem>& c) {
    FIELD(Avatar).NullWhenEmpty();
    FIELD(Name).NullWhenEmpty();
    FIELD(Content).NullWhenEmpty();
    FIELD(State);
    FIELD(LogTime);
    FIELD(ArrivedTime);
    FIELD(AnswerContent).NullWhenEmpty();
}

void RadioInfo::Describe(Class<RadioInfo>& c) {
    FIELD(ListRadioItem);
    FIELD(LastCallTime);
    FIELD(ArrivedSurTime);
    FIELD(ExtraSurvivor);
}

}  // namespace rovane
