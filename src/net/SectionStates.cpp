/*
 * Clears from a reply whatever sections are older than those already known, by comparing state
 * numbers.
 */
#include "net/SectionStates.h"

#include <algorithm>

#include "core/Class.h"
#include "profile/UserInfo.h"

namespace rovane {

void SectionStates::Sift(const HTTPResponseBase& reply) {
    if (!reply.state || !reply.uInfo) return;
    UserInfo& copy = *reply.uInfo;
    if (reply.state < newest) copy.ServerTimeTick = 0;  // it would put the clock back, too
    newest = std::max(newest, reply.state);
    for (const Section::Info& section : Section::List()) {
        if (!section.IsIn(copy)) continue;
        std::int64_t& known = states[section.bit];
        // With 12 known, a reply of state 9 loses this section and 12 stays; an equal state is
        // kept.
        if (reply.state < known) section.field->type->clear(section.field->In(&copy), true);
        known = std::max(known, reply.state);
    }
}

}  // namespace rovane
