#pragma once

#include <map>

#include "profile/Sections.h"
#include "profile/messages/HTTPMessage.h"

namespace rovane {

/// How new the player's sections are. Replies overtake each other on their way: what a late one says of a
/// section that has come newer meanwhile no longer counts.
class SectionStates {
public:
    /// Takes from the reply what is outdated, and notes the rest.
    void Sift(const HTTPResponseBase& reply);

private:
    std::map<Section::Set, std::int64_t> states;
    std::int64_t newest = 0;
};

}  // namespace rovane
