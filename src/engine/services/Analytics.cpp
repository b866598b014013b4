/*
 * Turns an event and its parameters into one line of text, adds it to the platform's list and,
 * once a lasting data folder is set, appends it with the UTC time to a log file. User properties
 * take the same path.
 */
#include "engine/services/Analytics.h"

#include <filesystem>

#include "core/Clock.h"
#include "core/FileTools.h"
#include "core/Host.h"
#include "core/Json.h"
#include "engine/services/Folders.h"
#include "engine/services/Platform.h"

namespace rovane::Analytics {

constexpr std::uintmax_t longestFile = 1 << 20;

static void Write(const std::string& line) {
    Single<Platform>().events.Add(line);
    Folders& folders = Single<Folders>();
    // Asked before GetData, which would otherwise make a temporary folder just for this log.
    if (folders.IsPassing()) return;
    const std::string file = folders.GetData() + "/analytics.txt";
    std::error_code missing;
    // A missing file sets the error code and skips the move. The size is checked before the
    // append, so one line can carry the file past 1 MiB.
    if (const auto size = std::filesystem::file_size(file, missing); !missing && size > longestFile)
        std::filesystem::rename(file, file + ".old", missing);
    AppendToFile(file, UtcNow().ToText() + " " + line + "\n");
}

void Event(const std::string& name, const std::vector<Parameter>& parameters) {
    std::string line = name;
    for (const Parameter& parameter : parameters) {
        // The address tells the first parameter from the later ones.
        line += &parameter == parameters.data() ? " {" : ", ";
        line += Json::Quote(parameter.name) + ": " +
                std::visit([](const auto& value) { return Json::Write(value); }, parameter.value);
    }
    if (!parameters.empty()) line += "}";
    Write(line);
}

void SetUserProperty(const std::string& name, const std::string& value) {
    Write("user " + name + " = " + Json::Quote(value));
}

void SetUserId(const std::string& id) {
    SetUserProperty("id", id);
}

}  // namespace rovane::Analytics
