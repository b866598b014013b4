/*
 * Answers an address with a service reply or a file, and can spoil the answer on purpose so that
 * scripted runs meet a bad network. Ask takes the fault due for the address, sends paths under the
 * service folder to AskEndpoint and others to FindFile, then applies the fault to the result. A
 * status of 0 tells WebServer to hang up. Change sets the faults and also the service's settings,
 * clock and sign-ins.
 */
#include "service/Website.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>

#include "core/FileTools.h"
#include "core/TextTools.h"
#include "profile/messages/HTTPMessage.h"
#include "service/Accounts.h"

namespace rovane {

constexpr std::string_view serviceFolder = "/Data.asmx";

/// "http://host:port"
static std::string_view HostOf(std::string_view address) {
    const std::size_t host = address.find("://");
    return host == address.npos ? "" : address.substr(0, address.find('/', host + 3));
}

Website::Answer Website::Ask(std::string_view address, std::string_view data, std::string_view number,
                             std::string_view awaited, std::string_view caller) {
    const Faults::Fault fault = faults.Take(address);
    Answer answer;
    // Off hangs up before anything is carried out. Drop, further down, hangs up after it, so the
    // request has taken effect and only its answer is lost.
    if (fault.kind == Faults::Kind::Off) return answer.status = 0, answer;

    const std::string_view host = HostOf(address);
    std::string_view path = address.substr(host.size());
    path = path.substr(0, path.find('?'));
    service.address = host;
    service.caller = caller;
    const bool isEndpoint = path.starts_with(serviceFolder);
    // Double carries the same request out twice, with the same number, and keeps the second
    // answer.
    for (int i = fault.kind == Faults::Kind::Double ? 2 : 1; i-- > 0;)
        answer = isEndpoint ? AskEndpoint(path.substr(serviceFolder.size()), data, number, awaited)
                            : FindFile(path);
    // Only after the loop, which replaces the whole answer.
    answer.delay = fault.seconds;
    if (fault.kind == Faults::Kind::Drop) answer.status = 0;
    if (fault.kind == Faults::Kind::Fail) answer.status = 500;
    if (fault.kind == Faults::Kind::Cut) answer.bytes.resize(answer.bytes.size() / 2);
    // Replaces the answer altogether, so the delay and state set before are gone as well.
    if (fault.kind == Faults::Kind::Spoil)
        answer = {.bytes = "<html>The road is closed.</html>", .type = "text/html"};
    return answer;
}

Website::Answer Website::AskEndpoint(std::string_view name, std::string_view data, std::string_view number,
                                     std::string_view awaited) {
    Answer answer;
    try {
        Service::Reply reply =
            service.Answer(name, UrlUnescape(data), number, awaited);  // a form escapes it again
        answer = {.bytes = std::move(reply.text), .type = "text/plain", .state = reply.state};
    } catch (const Database::Error&) {
        answer.status = HttpNotKept;
    }
    return answer;
}

Website::Answer Website::FindFile(std::string_view path) const {
    if (path == "/") return {.bytes = std::string(Greeting), .type = "text/plain"};
    static constexpr std::pair<std::string_view, std::string Files::*> places[] = {
        {"/config/", &Files::packs}, {"/rovane_pub/", &Files::packs}, {"/pictures/", &Files::pictures}};
    // Only letters, digits and "/_-." may occur, and no ".."; any other path ends in the 404
    // below. The cast is needed because isalnum is undefined for negative values.
    const bool isPlain = path.find("..") == path.npos && std::all_of(path.begin(), path.end(), [](char c) {
                             return std::isalnum(static_cast<unsigned char>(c)) ||
                                    std::string_view("/_-.").find(c) != std::string_view::npos;
                         });
    for (const auto& [start, folder] : places) {
        if (!isPlain || !path.starts_with(start)) continue;
        // Packs keep their whole path below the folder, pictures lose the prefix:
        // "/pictures/a.png" is read as "/a.png", "/config/b" stays as it is.
        const std::string_view inside = folder == &Files::pictures ? path.substr(start.size() - 1) : path;
        // A folder reads as an empty file.
        if (auto bytes = ReadFile(files.*folder + std::string(inside)); bytes && !bytes->empty())
            return {.bytes = std::move(*bytes), .type = "application/octet-stream"};
    }
    Answer missing;
    missing.status = 404;
    return missing;
}

std::string Website::Change(std::string_view text) {
    // Faults come first: a text they accept is not looked at as a setting.
    if (faults.Set(text)) return "";
    const std::string_view word = text.substr(0, text.find(' '));
    // The minimum keeps substr from throwing when no space follows: a bare "news" has an empty
    // value.
    const std::string value(text.substr(std::min(word.size() + 1, text.size())));
    if (word == "profile" || word == "news") {
        std::string& setting = word == "news" ? service.settings.news : service.settings.profile;
        // The name is tried as given, then below tests/runs/. The setting receives the content of
        // the file, not its name.
        for (const char* folder : {"", "tests/runs/"})
            if (auto text = ReadFile(folder + value)) {
                setting = *text;
                return "";
            }
        return "there is no file " + value;
    }
    if (text == "tutorial on" || text == "tutorial off") {
        service.settings.isGuided = value == "on";
        return "";
    }
    if (const std::optional<float> seconds = ParseNumber(value); word == "clock" && seconds) {
        // The span counts from the unshifted clock, so "clock 60" sent twice still means 60
        // seconds ahead.
        service.SetAhead(TimeSpan::FromSeconds(*seconds));
        return "";
    }
    if (text == "sign out") {
        service.GetAccounts().ForgetTokens();
        return "";
    }
    return "the service knows drop, double, delay, spoil, cut, fail, off, on, profile, news, tutorial, clock "
           "and "
           "sign out";
}

}  // namespace rovane
