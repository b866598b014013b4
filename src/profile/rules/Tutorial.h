#pragma once

#include <algorithm>
#include <string>

#include "core/List.h"

namespace rovane {

struct UserInfo;

/// Nothing when that is no step of the table, like the words for a tutorial that is over. What is to be done
/// at home opens there, when the player is back.
void OpenTutorial(const std::string& step);
/// The open step is done, and the next one opens if the table says so.
void FinishOpenTutorial(const UserInfo& user);

/// This step ends when the building that it asked for stands.
bool IsStepOfBuilding(const std::string& step);
/// What the player's lesson makes or improves, by its code; empty: nothing of that kind.
std::string GetLessonItem(const UserInfo& user);
/// The hand points at the first of a list, whatever the player has won meanwhile and however he sorts it.
template <class T, class F>
void PutLessonFirst(List<T>& entries, const UserInfo& user, F isOfCode) {
    const std::string item = GetLessonItem(user);
    if (item.empty()) return;
    const auto found =
        std::find_if(entries.begin(), entries.end(), [&](const T& entry) { return isOfCode(entry, item); });
    if (found != entries.end()) std::rotate(entries.begin(), found, found + 1);
}

}  // namespace rovane
