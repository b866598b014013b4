#include "engine/services/SignIn.h"

#include <filesystem>

#include "core/FileTools.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Saved.h"
#include "core/bytes/Secret.h"
#include "engine/services/Files.h"
#include "engine/services/Platform.h"

namespace rovane::SignIn {

/// The only key to an account is also the name of an empty file: a full disk has room for that, and nothing
/// in it can be damaged.
constexpr std::string_view keyFile = "device-";

/// `saved`: who has copied an old folder over a new one has two keys, and the saved values came with his own.
static std::string FindKey(const std::string& folder, const std::string& saved) {
    std::string found;
    std::error_code ignored;
    for (const auto& entry : std::filesystem::directory_iterator(folder, ignored))
        if (const std::string name = entry.path().filename().string(); name.starts_with(keyFile))
            if (found.empty() || name.substr(keyFile.size()) == saved) found = name.substr(keyFile.size());
    return found;
}

std::string DeviceId() {
    if (const std::string& id = Single<Platform>().device.id; !id.empty()) return id;
    const std::string folder = Files::GetDataFolder();
    const std::string saved = Saved::GetText("DeviceId");
    std::string id = FindKey(folder, saved);
    if (id.empty()) {
        id = saved;
        if (id.empty()) id = MakeSecret();  // whoever knows it can play this account
        AppendToFile(Format("{0}/{1}{2}", folder, keyFile, id), "");
    }
    Saved::SetText("DeviceId", id);
    return id;
}

Shared<LoginAnswer> GamesLogin() {
    SignInStandIn& standIn = Single<Platform>().signIn;
    const Shared<LoginAnswer> answer = New<LoginAnswer>();
    if (standIn.isSilent) return answer;
    answer->error = standIn.error;
    standIn.isSignedIn = standIn.error.empty() && !standIn.isWithoutUser;
    answer->Deliver();
    return answer;
}

bool IsSignedIn() {
    return Single<Platform>().signIn.isSignedIn;
}

// This device has one account, which has no name of its own.
std::string GetId() {
    return IsSignedIn() ? "games-" + DeviceId() : "";
}
std::string GetEmail() {
    return IsSignedIn() ? "player@this-device" : "";
}
std::string GetName() {
    return "";
}

}  // namespace rovane::SignIn
