#pragma once

#include "core/Format.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "ui/lists/WrapList.h"

namespace rovane {

// For a WrapList of pages, once it has been given its first entries.

/// Shows these entries, and blank ones up to the end of the last page, or of the first `fewest` pages.
template <class T>
void ShowWholePages(const Ref<WrapList>& list, const List<T>& entries, int fewest = 0) {
    const int page = list->GetItemsPerPage();
    List<T> all = entries.Copy();
    while (all.Count() < fewest * page || all.Count() % page != 0) all.Add(T());
    list->UpdateData(all);
}

/// "2 / 3" between two arrows, of which each works as long as it leads to a page.
inline void ShowPaging(const Ref<WrapList>& list, const Ref<Label>& text, const Ref<Button>& previous,
                       const Ref<Button>& next) {
    const int page = list->GetCurrentPage(), count = list->GetPageCount();
    text->text = Format("{0} / {1}", page + 1, count);
    previous->isInteractable = page > 0;
    next->isInteractable = page < count - 1;
}

}  // namespace rovane
