/*
 * Reads the secrets from the JSON file that the environment names and keeps them in a Keeper,
 * whose construction runs Load. Only an unset variable leaves the built-in values; an unreadable
 * file throws.
 */
#include "core/bytes/SharedSecrets.h"

#include <cstdlib>

#include "core/FileTools.h"
#include "core/Host.h"
#include "core/Json.h"

namespace rovane {

static SharedSecrets Load() {
    const char* file = std::getenv("ROVANE_SECRETS");
    if (!file) return {};
    const std::optional<std::string> text = ReadFile(file);
    if (!text) throw Json::Error("ROVANE_SECRETS: cannot read " + std::string(file));
    SharedSecrets secrets = Json::Read<SharedSecrets>(*text);
    // MakeCheckText picks these letters by position without testing the length, so the count is
    // settled here.
    if (secrets.checkLetters.size() != 5) throw Json::Error("ROVANE_SECRETS: checkLetters are not five");
    return secrets;
}

namespace {
/// Not described itself, so that no script can print what it holds.
struct Keeper {
    const SharedSecrets secrets = Load();
};
}  // namespace

const SharedSecrets& SharedSecrets::Get() {
    return Single<Keeper>().secrets;
}

void SharedSecrets::Describe(Class<SharedSecrets>& c) {
    FIELD(payloadKey);
    FIELD(checkLetters);
    FIELD(checkAddend);
    FIELD(battleSeparator);
}

}  // namespace rovane
