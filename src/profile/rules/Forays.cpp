/*
 * Keeps the times of forays as JSON text under a key that ends in GID, and counts those in a
 * recent span. Loading drops what is older than seven days, so the counts reach back a week at
 * most. They read the saved text anew on each call, and saving writes the given list unfiltered.
 */
#include "core/Clock.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Saved.h"
#include "profile/UserInfo.h"

// When the player went on forays lately. The device remembers it for each account.
namespace rovane {

List<DateTime> UserInfo::LoadForayHistory() const {
    const std::string saved = Saved::GetText("HisForay_" + GID);
    List<DateTime> history = List<DateTime>::Empty();
    if (saved.empty()) return history;
    // Text that can't be read gives an empty history, and the caller sees no error.
    try {
        const DateTime weekAgo = ServerNow() - TimeSpan::FromDays(7);
        for (const DateTime foray : Json::Read<List<DateTime>>(saved))
            if (foray >= weekAgo) history.Add(foray);
    } catch (const Json::Error& error) {
        Log::Error(std::string("The history of forays begins anew: ") + error.what());
    }
    return history;
}

void UserInfo::SaveForayHistory(const List<DateTime>& history) const {
    Saved::SetText("HisForay_" + GID, history ? Json::Write(history) : "[]");
}

// A foray exactly at the start is not counted. One from 30 hours ago counts for three days but not
// for the last day.
static int CountSince(const List<DateTime>& history, DateTime start) {
    int count = 0;
    for (const DateTime foray : history) count += foray > start;
    return count;
}

int UserInfo::CountForaysLastDay() const {
    return CountSince(LoadForayHistory(), ServerNow() - TimeSpan::FromDays(1));
}

int UserInfo::CountForaysLast3Days() const {
    return CountSince(LoadForayHistory(), ServerNow() - TimeSpan::FromDays(3));
}

int UserInfo::CountForayHistory() const {
    return LoadForayHistory().Count();
}

}  // namespace rovane
