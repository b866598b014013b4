/*
 * Holds the state that stands in for a device and its services, and lets a script change it.
 * Answer picks a function by name and returns "" when the change was accepted, or else a text that
 * says what went wrong. KeepIn gives the run a lasting folder and loads the notifications from it;
 * WriteNotifications saves the list there as JSON.
 */
#include "engine/services/Platform.h"

#include "core/Class.h"
#include "core/FileTools.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Saved.h"
#include "engine/services/Device.h"
#include "engine/services/Folders.h"

namespace rovane {

DeviceStandIn::DeviceStandIn() {
    versions.Set(std::string(Device::GamesServicePackage), "5.0");
}

// Empty texts and zeros make the Device functions ask the real machine, and opensPages lets
// OpenPage start a browser.
void DeviceStandIn::UseMachine() {
    id = model = processor = graphics = language = "";
    memory = graphicsMemory = 0;
    opensPages = true;
}

void Platform::Serve(HttpClient::Server server, std::function<std::string(std::string_view)> change) {
    Single<HttpClient>().Serve(std::move(server));
    changeService = std::move(change);
}

static std::string NotificationFile() {
    return Single<Folders>().GetData() + "/notifications.json";
}

void Platform::KeepIn(const std::string& folder) {
    // Has to come first, since NotificationFile asks for the folder set here and would otherwise
    // make a temporary one.
    Single<Folders>().SetData(folder);
    Saved::Open(folder + "/saved.json");
    try {
        // With no file the list stays as it is. The same holds for broken JSON, as the error
        // leaves before the assignment.
        if (const auto text = ReadFile(NotificationFile()))
            notifications = Json::Read<List<Notification>>(*text);
    } catch (const Json::Error& error) {
        Log::Warning(Format("{0}: {1}; the list begins anew", NotificationFile(), error.what()));
    }
}

void Platform::WriteNotifications() {
    // A temporary folder goes away with the run, so writing there would keep nothing.
    if (Single<Folders>().IsPassing()) return;
    std::string text = "[";
    // The text is longer than "[" from the second entry on, which is when a comma is due. An empty
    // list becomes "[\n]\n".
    for (const Notification& notification : notifications)
        text += (text.size() > 1 ? ",\n" : "\n") + Json::Write(notification);
    const bool isWritten = ReplaceFile(NotificationFile(), text + "\n]\n");
    // Logs the first failure of a row only; a later success clears the flag, so a new failure is
    // logged again.
    if (!isWritten && !hasFailedToWrite) Log::Error("cannot write " + NotificationFile());
    hasFailedToWrite = !isWritten;
}

static std::string AnswerAdvert(Platform& platform, std::string_view value) {
    static constexpr std::pair<std::string_view, Adverts::Result> results[] = {
        {"finished", Adverts::Result::Finished},
        {"skipped", Adverts::Result::Skipped},
        {"failed", Adverts::Result::Failed}};
    platform.hasAdverts = value != "none";
    // Leaves nextAdvert alone; naming one of the three results later turns adverts on again.
    if (value == "none") return "";
    for (const auto& [name, result] : results) {
        if (name != value) continue;
        platform.nextAdvert = result;
        return "";
    }
    return "an advert can be finished, skipped, failed or none";
}

static std::string AnswerNetwork(Platform& platform, std::string_view value) {
    if (value != "on" && value != "off") return "the network can be on or off";
    platform.device.isOnline = value == "on";
    return "";
}

// "ok" clears all three fields. A word other than the three known ones is taken as the error
// itself, so "canceled" makes sign-in stand at the error "canceled".
static std::string AnswerSignIn(Platform& platform, std::string_view value) {
    platform.signIn.isSilent = value == "silent";
    platform.signIn.isWithoutUser = value == "nobody";
    const bool isFailure = value != "ok" && value != "silent" && value != "nobody";
    platform.signIn.error = isFailure ? value : "";
    return "";
}

/// "graphics=Adreno (TM) 640"
static std::string AnswerDevice(Platform& platform, std::string_view value) {
    const std::size_t equals = value.find('=');
    const ClassInfo& info = ClassOf<DeviceStandIn>();
    // Without "=" this is the whole value, which still serves to suggest the nearest field.
    const std::string_view name = value.substr(0, equals);
    const FieldInfo* field = info.FindField(name);
    if (equals == value.npos || !field) {
        const std::string nearest = info.Nearest(name);
        return "write field=value" + (nearest.empty() ? "" : "; the nearest field is " + nearest);
    }
    const std::string text(value.substr(equals + 1));
    try {
        // Text is quoted here so that scripts need not do it: "model=X1" is read as the JSON text
        // "X1". Other fields take JSON as written, such as "memory=4096" or "isOnline=false".
        const bool isText = field->type->kind == Type::Kind::Text;
        const Json::Document document(isText ? Json::Quote(text) : text);
        Json::Reader().Read(*field->type, field->In(&platform.device), document.Root());
        return "";
    } catch (const Json::Error& error) {
        return error.what();
    }
}

/// "KEY=value", or how the next fetch ends
static std::string AnswerConfig(Platform& platform, std::string_view value) {
    // Splits at the first "=", so the value may hold more of them: "URL=a=b" sets URL to "a=b".
    if (const std::size_t equals = value.find('='); equals != value.npos) {
        platform.remoteValues.Set(std::string(value.substr(0, equals)),
                                  std::string(value.substr(equals + 1)));
        return "";
    }
    const auto status = FromName<RemoteConfig::Status>(value);
    if (!status)
        return "write KEY=value; or a fetch ends with Success, Throttled, Error, Unexplained or Pending";
    platform.nextFetch = *status;
    return "";
}

std::string Platform::Answer(std::string_view name, std::string_view value) {
    static constexpr std::pair<std::string_view, std::string (*)(Platform&, std::string_view)> answers[] = {
        {"advert", &AnswerAdvert},
        {"network", &AnswerNetwork},
        {"signin", &AnswerSignIn},
        {"device", &AnswerDevice},
        {"config", &AnswerConfig}};
    for (const auto& [known, answer] : answers)
        if (known == name) return answer(*this, value);
    // The service is not in the table because its function is given by Serve during the run and
    // may be absent.
    if (name != "service") return "nobody here is called " + std::string(name);
    return changeService ? changeService(value) : "no service is started for this run";
}

// AnswerDevice looks fields up by name in this description; width, height and opensPages are not
// part of it.
void DeviceStandIn::Describe(Class<DeviceStandIn>& c) {
    FIELD(id);
    FIELD(model);
    FIELD(processor);
    FIELD(graphics);
    FIELD(language);
    FIELD(memory);
    FIELD(graphicsMemory);
    FIELD(isOnline);
    FIELD(versions);
    FIELD(pages);
    FIELD(shaderDetail);
    FIELD(quality);
    FIELD(frameRate);
    FIELD(sleepTimeout);
}

void SignInStandIn::Describe(Class<SignInStandIn>& c) {
    FIELD(error);
    FIELD(isSilent);
    FIELD(isWithoutUser);
    FIELD(isSignedIn);
}

// Entries of the notification file are written and read through this description, so a renamed
// field no longer matches files saved before.
void Notification::Describe(Class<Notification>& c) {
    FIELD(id);
    FIELD(time);
    FIELD(title);
    FIELD(text);
}

void Platform::Describe(Class<Platform>& c) {
    FIELD(device);
    FIELD(signIn);
    FIELD(hasAdverts);
    FIELD(notifications);
    FIELD(events);
}

}  // namespace rovane
