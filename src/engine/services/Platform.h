#pragma once

#include <optional>

#include "core/DateTime.h"
#include "core/List.h"
#include "engine/services/Adverts.h"
#include "engine/services/HttpClient.h"
#include "engine/services/RemoteConfig.h"

namespace rovane {

template <class T>
class Class;

/// What the device says of itself, and what was asked of it. Tests and scripted runs are told the same
/// everywhere; `UseMachine` gives a player his own.
struct DeviceStandIn {
    // Empty or 0: the machine's own, and a random id that is kept among the saved values.
    std::string id = "device", model = "PC", processor = "CPU", graphics = "offscreen", language = "en";
    int memory = 8192, graphicsMemory = 2048;  // MB
    bool isOnline = true;
    Dict<std::string> versions;  // of other packages, by name

    bool opensPages = false;  // in the player's browser; else they are only listed
    List<std::string> pages;
    int width = 0, height = 0;  // of the 3D picture; 0: the screen's
    int shaderDetail = 500, quality = 4, frameRate = 60, sleepTimeout = -1;
    bool isQuitting = false;

    DeviceStandIn();
    void UseMachine();
    static void Describe(Class<DeviceStandIn>& c);
};

/// The platform's games service.
struct SignInStandIn {
    std::string error;           // what a sign-in fails with
    bool isSilent = false;       // it never answers
    bool isWithoutUser = false;  // it succeeds, and nobody is signed in
    bool isSignedIn = false;
    static void Describe(Class<SignInStandIn>& c);
};

/// Waits for its time in the list that the device would keep.
struct Notification {
    int id = 0;
    DateTime time;
    std::string title;
    std::string text;
    static void Describe(Class<Notification>& c);
};

/// What stands behind the platform services: what they say next, and what they were told. Tests reach it as
/// `scene.platform`, scripted runs by its fields ("Platform.notifications.Count") and with `answer`.
class Platform {
public:
    /// This function answers every HTTP request: a local service plugs in here. `change` hears what
    /// `answer service TEXT` wants of it, and says what is wrong with that ("": nothing).
    void Serve(HttpClient::Server server, std::function<std::string(std::string_view)> change = nullptr);

    /// `answer NAME VALUE` of a script. Says what is wrong with it, or "".
    std::string Answer(std::string_view name, std::string_view value);

    /// From now on saved values, notifications and events are kept in this folder. Before that they live in
    /// memory alone.
    void KeepIn(const std::string& folder);
    void WriteNotifications();

    DeviceStandIn device;
    SignInStandIn signIn;
    bool hasAdverts = true;
    std::optional<Adverts::Result> nextAdvert;      // none: whoever watches decides
    std::optional<RemoteConfig::Status> nextFetch;  // none: it succeeds
    Dict<std::string> remoteValues;                 // what a fetch brings beside those of its file
    List<Notification> notifications;
    List<std::string> events;  // analytics, one line each

    static void Describe(Class<Platform>& c);

private:
    std::function<std::string(std::string_view)> changeService;
    bool hasFailedToWrite = false;
};

}  // namespace rovane
