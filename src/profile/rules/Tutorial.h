#pragma once

#include <algorithm>
#include <string>

#include "core/DateTime.h"
#include "core/List.h"
#include "data/config/TutorialData.h"

namespace rovane {

struct UserInfo;
struct WeaponData;

// The guide's rules. Which of them hold for a step says its row in tools/tables/Tutorial.cpp, and nothing
// here knows a step by its name.

/// Who stands at `step` is led on, if it is one that ends so. It is often his own `CurTut`, which moves on.
void GoOnAfter(Deed deed, UserInfo& user, std::string step);
void GoOnAfterUpgrade(UserInfo& user, std::string step);  // the same for a building that was enlarged

/// The open step; else the one that the player has got to.
std::string GetStepAtHand(const UserInfo& user);
/// Nothing when that is no step of the table, like the words for a tutorial that is over. What is to be done
/// at home opens there, when the player is back.
void OpenTutorial(const std::string& step);

// --- where the base goes on

/// The first step of the lesson that `step` belongs to; empty when the base doesn't lead on from there.
std::string GetLesson(const std::string& step);
/// He knows it already, it is too early, or he cannot pay for it: the base decides what comes, also where
/// this one follows.
bool IsNeedless(const std::string& step, const UserInfo& user);
/// Where the player goes on who would begin with `step`, by what he has done meanwhile.
std::string ChooseTutorial(std::string step, const UserInfo& user);
bool IsTutorialOver(const std::string& step);
/// The building that this step asked for goes up, and the next step comes when it stands.
bool AwaitsBuilding(const std::string& step, const UserInfo& user);
/// The player has left while this step wanted him to finish a building: that is done for him.
bool FinishesBuilding(const std::string& step);
/// Those that point at the buttons for that are done as well: there is nothing to finish any more.
void SkipFinishSteps(UserInfo& user);
/// What the step shows to the player, while it is still being made.
Shared<WeaponData> FindUnfinished(const std::string& step, const UserInfo& user);
/// When this work ends; the earliest of all times when there is none of that kind.
DateTime GetEndOf(Deed work, const UserInfo& user);
/// What the step shows is still being made. The base asks again when it is done.
bool IsAwaited(const std::string& step, const UserInfo& user);
/// To build it, or to enlarge the one that stands.
bool LacksFoodFor(const std::string& building, const UserInfo& user);
/// The lesson enlarges or makes something, and that costs more than there is.
bool LacksCostOf(const std::string& lesson, const UserInfo& user);

// --- what is prepared for a step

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

LessonColumn GetLessonColumn(const std::string& step);

}  // namespace rovane
