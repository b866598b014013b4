#pragma once

#include "core/Format.h"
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

/// "2 / 3"
inline std::string GetPageText(const Ref<WrapList>& list) {
    return Format("{0} / {1}", list->GetCurrentPage() + 1, list->GetPageCount());
}

}  // namespace rovane
