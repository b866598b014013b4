/*
 * Listens on every wanted port, with one Connections object and one thread for each, and leads all
 * requests to the same Website. The constructor binds all ports before it starts a thread, and
 * returns when every server runs. Serve asks the Website under the mutex and sends the answer
 * after letting go of it. Pause holds the same mutex, so a change falls between two requests.
 */
#include "service/WebServer.h"

#include <httplib.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>

#include "core/Format.h"
#include "core/TextTools.h"
#include "profile/messages/HTTPMessage.h"
#include "service/Connections.h"
#include "service/Website.h"

namespace rovane {

constexpr std::size_t longestBody = 4 << 20;

/// That field of a form.
static std::string ReadForm(std::string_view body, std::string_view field) {
    while (!body.empty()) {
        const std::string_view pair = body.substr(0, body.find('&'));
        // The last pair has no '&' behind it; without the minimum this would cut one character
        // more than there is.
        body.remove_prefix(std::min(pair.size() + 1, body.size()));
        // The test for '=' keeps a search for "data" from stopping at "database=1".
        if (!pair.starts_with(field) || pair.substr(field.size(), 1) != "=") continue;
        std::string value(pair.substr(field.size() + 1));
        // Before unescaping, so that an escaped plus (%2B) stays a plus: "x+y%2Bz" becomes "x
        // y+z".
        std::replace(value.begin(), value.end(), '+', ' ');
        return UrlUnescape(value);
    }
    return "";
}

WebServer::WebServer(Website& site, const std::string& address, const std::vector<int>& wanted) : site(site) {
    for (int port : wanted) {
        auto server = std::make_unique<Connections>();
        server->set_payload_max_length(longestBody);
        // The library would let a second service take half of the requests.
        server->set_socket_options([](socket_t socket) {
            const int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
        server->set_tcp_nodelay(true);  // else each answer on an open connection waits 40 ms
        // From here on `port` is the number really bound, or negative when that failed.
        if (port == 0)
            port = server->bind_to_any_port(address);
        else if (!server->bind_to_port(address, port))
            port = -1;
        if (port < 0) {
            for (const auto& other : servers) close(other->GetListener());  // the library would keep them
            // `ports` has one entry for each server already set up, so its size is the index of
            // the port that failed.
            throw std::runtime_error(
                Format("another program listens at {0}:{1}", address, wanted[ports.size()]));
        }
        ::listen(server->GetListener(), SOMAXCONN);  // the library lets only five wait at the door
        const auto serve = [this](const httplib::Request& request, httplib::Response& response) {
            if (!request.ranges.empty()) return void(response.status = 416);
            Serve(request, request.body, response);
        };
        server->Get(".*", serve);
        // With a reader of its own: the library's would refuse forms of more than 8 kB.
        server->Post(".*", [this](const httplib::Request& request, httplib::Response& response,
                                  const httplib::ContentReader& read) {
            if (!request.ranges.empty()) return void(response.status = 416);
            std::string body;
            const bool isWhole = read([&body](const char* data, std::size_t size) {
                body.append(data, size);
                // False ends the reading, so a body without a declared length is held to the limit
                // too. Exactly 4 MiB still pass.
                return body.size() <= longestBody;
            });
            if (!isWhole) return void(response.status = 413);
            Serve(request, body, response);
        });
        ports.push_back(port);
        servers.push_back(std::move(server));
    }
    // Only now, when nothing above can throw any more: a thread that is destroyed before it is
    // joined ends the program.
    for (const auto& server : servers)
        threads.emplace_back([&server = *server] { server.listen_after_bind(); });
    // Callers can connect as soon as the constructor returns, and the destructor finds running
    // servers to stop.
    for (const auto& server : servers)
        while (!server->is_running()) std::this_thread::yield();
}

WebServer::~WebServer() {
    for (const auto& server : servers) server->stop();
    for (std::thread& thread : threads) thread.join();
}

void WebServer::Pause(const std::function<void()>& change) {
    // The mutex is not recursive, so `change` must not call Pause itself.
    const std::lock_guard lock(mutex);
    change();
}

void WebServer::Serve(const httplib::Request& request, const std::string& body, httplib::Response& response) {
    Website::Answer answer;
    {
        const std::lock_guard lock(mutex);
        answer = site.Ask("http://" + request.get_header_value("Host") + request.path, ReadForm(body, "data"),
                          request.get_header_value(HttpHeader::Number),
                          request.get_header_value(HttpHeader::Awaited), request.remote_addr);
    }
    // Outside the lock, so a delayed answer holds up neither other requests nor Pause.
    if (answer.delay > 0) std::this_thread::sleep_for(std::chrono::duration<float>(answer.delay));
    if (answer.state >= 0) response.set_header(HttpHeader::State, std::to_string(answer.state));
    if (answer.status) {
        response.status = answer.status;
        response.body = std::move(answer.bytes);
        response.set_header("Content-Type", answer.type);
    } else {  // hangs up
        // One byte is promised and the provider fails before giving it, so the connection breaks
        // off without a whole answer.
        response.set_content_provider(1, "",
                                      [](std::size_t, std::size_t, httplib::DataSink&) { return false; });
    }
}

}  // namespace rovane
