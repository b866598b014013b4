#pragma once

#include "app/BrokenTable.h"
#include "core/Clock.h"
#include "core/Host.h"
#include "engine/services/Platform.h"
#include "profile/messages/HTTPMessage.h"
#include "service/Website.h"

namespace rovane {

/// A web service inside this program, which answers all requests of its game by that game's clock: scripted
/// runs and tests play against it. For programs that link the service's room; the game itself does not know
/// of it.
class InnerService {
public:
    /// Begins with the first request or change, since most tests need none. `packs`: the folder that `pack`
    /// writes.
    InnerService(Platform& platform, Service::Settings settings, const std::string& packs)
        : settings(std::move(settings)), files{packs, packs + "/../pictures"} {
        platform.Serve([this](const HttpRequest& request) { return Answer(request); },
                       [this](std::string_view text) { return Change(text); });
    }
    InnerService(const InnerService&) = delete;
    InnerService& operator=(const InnerService&) = delete;

    Website& GetSite() {
        if (site) return *site;
        service = std::make_unique<Service>(settings, Host::Current().GetLogListener());
        site = std::make_unique<Website>(*service, files);
        return *site;
    }

private:
    /// What the service knows, and "break TABLE": one that its makers have left broken, until "on".
    std::string Change(std::string_view text) {
        constexpr std::string_view word = "break ";
        if (text == "on") brokenTable.reset();
        if (!text.starts_with(word)) return GetSite().Change(text);
        try {
            brokenTable.emplace(files.packs + "/config/Android/", std::string(text.substr(word.size())));
            return "";
        } catch (const std::runtime_error& error) {
            return error.what();
        }
    }

    HttpAnswer Answer(const HttpRequest& request) {
        Website& website = GetSite();
        service->SetNow(UtcNow());
        Website::Answer found =
            website.Ask(request.address, request.form.Find("data"), request.headers.Find(HttpHeader::Number),
                        request.headers.Find(HttpHeader::Awaited));
        if (brokenTable) brokenTable->Spoil(request.address, found.bytes);
        HttpAnswer answer;
        answer.status = found.status;
        answer.delay = found.delay;
        answer.headers.Set("Content-Length", std::to_string(found.bytes.size()));
        if (found.state >= 0) answer.headers.Set(HttpHeader::State, std::to_string(found.state));
        if (request.method != "HEAD") answer.bytes = std::move(found.bytes);
        return answer;
    }

    Service::Settings settings;
    Website::Files files;
    std::unique_ptr<Service> service;
    std::unique_ptr<Website> site;
    std::optional<BrokenTable> brokenTable;
};

}  // namespace rovane
