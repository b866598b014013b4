/*
 * Compares a fresh print of the watched sections with the remembered one. While a touch lasts the
 * old print is kept, so the change is still found afterwards.
 */
#include "ui/tools/SectionWatch.h"

#include "engine/widgets/Ui.h"
#include "profile/Session.h"

namespace rovane {

void SectionWatch::Note() {
    known = Section::GetPrint(User(), sections);
}

bool SectionWatch::HasNews() {
    if (Ui::GetTouch()) return false;
    const std::uint64_t before = known;
    Note();
    return known != before;
}

}  // namespace rovane
