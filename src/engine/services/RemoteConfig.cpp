/*
 * Keeps default, fetched and active values in one shared `Values`. `Fetch` refills the fetched
 * ones from a local file and the platform's `remoteValues`, and its answer is done a frame later.
 * `GetText` sees none of that until `Activate` is called, and falls back to the defaults key by
 * key.
 */
#include "engine/services/RemoteConfig.h"

#include "core/Clock.h"
#include "core/Host.h"
#include "core/Json.h"
#include "core/Log.h"
#include "engine/services/Files.h"
#include "engine/services/Platform.h"

namespace rovane::RemoteConfig {

namespace {
struct Values {
    Dict<std::string> defaults, fetched, active;
    DateTime time;
};
}  // namespace

void SetDefaults(const Dict<std::string>& values) {
    Single<Values>().defaults = values.Copy();
}

/// The service is a file in the data folder, for those who want to try a value.
static Status Read(Values& values) {
    const std::optional<std::string> text = Files::ReadText(Files::GetDataFolder() + "/remote.json");
    try {
        // A missing file counts as an empty one and still succeeds. A broken one throws before the
        // assignment, so the earlier fetched values and their time stay.
        values.fetched = text ? Json::Read<Dict<std::string>>(*text) : Dict<std::string>::Empty();
        // Set after the file's values, so these win where both have a key.
        for (const auto& [key, value] : Single<Platform>().remoteValues) values.fetched.Set(key, value);
        values.time = UtcNow();
        return Status::Success;
    } catch (const Json::Error& error) {
        Log::Warning(std::string("remote.json: ") + error.what());
        return Status::Error;
    }
}

Shared<Fetching> Fetch(float cacheSeconds) {
    Values& values = Single<Values>();
    const Shared<Fetching> fetching = New<Fetching>();
    // Zero ticks mean that nothing was fetched yet. Values 100 seconds old are fresh for a
    // `cacheSeconds` of 3600; with 0 they are read again each time.
    const bool isFresh = values.time.ticks && (UtcNow() - values.time).TotalSeconds() < cacheSeconds;
    if (const auto told = Single<Platform>().nextFetch)
        fetching->status = *told;
    else if (!isFresh)
        fetching->status = Read(values);
    // Success, also that of values still fresh, keeps the default outcome, Completed.
    if (fetching->status == Status::Pending)
        fetching->outcome = Outcome::Canceled;  // by the one that is still under way
    else if (fetching->status != Status::Success)
        fetching->outcome = Outcome::Failed;
    if (fetching->status == Status::Throttled) fetching->throttledUntil = UtcNow() + TimeSpan::FromMinutes(1);
    fetching->time = values.time;
    fetching->Deliver();
    return fetching;
}

void Activate() {
    Single<Values>().active = Single<Values>().fetched;
}

std::string GetText(std::string_view key) {
    const Values& values = Single<Values>();
    return values.active.Has(key) ? values.active.Find(key) : values.defaults.Find(key);
}

}  // namespace rovane::RemoteConfig
