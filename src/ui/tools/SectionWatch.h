#pragma once

#include "profile/Sections.h"

namespace rovane {

/// Whoever shows some of the player's data asks here in every frame whether it has changed. Nobody has to
/// announce a change: it is the data that is looked at, whether a reply, a tap or a clock has changed it.
///
///     void ShowAll() { weapons.Note(); ... }
///     void OnFrame() override { if (weapons.HasNews()) ShowAll(); }
///     SectionWatch weapons{Section::Weapon | Section::Blueprint};
///
/// While its owner is hidden nobody asks; shown again, it hears at once of all that has happened.
class SectionWatch {
public:
    explicit SectionWatch(Section::Set sections) : sections(sections) {}

    /// From now on all is shown as it is.
    void Note();
    /// Once for all changes since it was noted or told last. They wait while a finger is down: what it drags,
    /// or is about to tap, must not become something else.
    bool HasNews();

private:
    Section::Set sections;
    std::uint64_t known = 0;
};

}  // namespace rovane
