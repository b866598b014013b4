/*
 * Lists the fields of a log entry for its class description; `Gem` is the one plain number.
 */
#include "data/player/LogUserData.h"

namespace rovane {

void LogUserData::Describe(Class<LogUserData>& c) {
    FIELD(ID).NullWhenEmpty();
    FIELD(GID).NullWhenEmpty();
    FIELD(Action).NullWhenEmpty();
    FIELD(Time).NullWhenEmpty();
    FIELD(Content).NullWhenEmpty();
    FIELD(Exception).NullWhenEmpty();
    FIELD(Gem);
}

}  // namespace rovane
