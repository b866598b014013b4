/*
 * Forks a child that runs the service behind a web server, and steers it over a socket pair. The
 * child's first line names its two ports; after that each order gets one line in answer, empty
 * when all went well. Closing the parent's end is the signal to stop: Receive fails in the child,
 * which closes the accounts and exits while the destructor waits for it.
 */
#include "service/ServiceProcess.h"

#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <stdexcept>
#include <utility>

#include "core/Format.h"
#include "service/WebServer.h"

namespace rovane {

constexpr std::string_view nowOrder = "now ";

// A line's end closes a message, so those inside the text become spaces. The loop is needed
// because send may take only a part. Failure is silent here: the next Receive notices that the
// other side is gone.
static void Send(int line, std::string text) {
    std::replace(text.begin(), text.end(), '\n', ' ');
    text += '\n';
    for (std::string_view rest = text; !rest.empty();) {
        const ssize_t sent = send(line, rest.data(), rest.size(), MSG_NOSIGNAL);
        if (sent <= 0) return;
        rest.remove_prefix(std::size_t(sent));
    }
}

/// False: the other side is gone.
static bool Receive(int line, std::string& text) {
    text.clear();
    // Byte by byte, so that nothing behind the line's end is taken from the next message.
    for (char next = 0; read(line, &next, 1) == 1; text += next)
        if (next == '\n') return true;
    return false;
}

/// Passes the log on and keeps the first error for whoever plays.
class ServiceLog final : public Log::Listener {
public:
    void OnLog(Log::Level level, std::string_view message) override {
        Log::Print(level, message);
        // Later errors are dropped until Serve has taken this one out.
        if (level == Log::Level::Error && error.empty()) error = message;
    }
    std::string error;
};

ServiceProcess::ServiceProcess(const Service::Settings& settings, const Website::Files& files) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends))
        throw std::runtime_error("no line to a service");
    std::fflush(nullptr);  // or both would write it
    process = fork();
    if (process == 0) {
        // Each process closes the end it does not use. If the child kept a copy of this one, it
        // would never see the parent hang up.
        close(ends[0]);
        Serve(ends[1], settings, files);
    }
    close(ends[1]);
    line = ends[0];
    std::string answer;
    if (process < 0 || !Receive(line, answer) ||
        std::sscanf(answer.c_str(), "%d %d", &ports[0], &ports[1]) != 2)
        throw std::runtime_error("the service has not started");
}

ServiceProcess::~ServiceProcess() {
    // Must come before the wait: the child leaves its loop only when this end is closed.
    close(line);
    if (process > 0) waitpid(process, nullptr, 0);
}

/// Ends this process; the rest of the program is for the other one to end.
[[noreturn]] static void End(int code) {
    std::fflush(nullptr);
    std::_Exit(code);
}

// Runs in the child and never returns, so the child cannot go on into the code of the program that
// forked it.
void ServiceProcess::Serve(int line, const Service::Settings& settings, const Website::Files& files) {
    try {
        ServiceLog log;
        std::optional<Service> service(std::in_place, settings, &log);
        Website site(*service, files);
        WebServer server(site, "127.0.0.1", {0, 0});
        Send(line, Format("{0} {1}", server.GetPort(0), server.GetPort(1)));
        for (std::string order; Receive(line, order);) {
            std::string answer;
            server.Pause([&] {
                if (order.starts_with(nowOrder))
                    service->SetNow({std::strtoll(order.c_str() + nowOrder.size(), nullptr, 10)});
                else
                    answer = site.Change(order);
                // An error logged since the last order, also one from a player's request, takes
                // the place of the answer. Taking it out makes room for the next.
                if (!log.error.empty()) answer = std::exchange(log.error, "");
            });
            Send(line, answer);
        }
        // The accounts are closed; connections that are still open need no end of their own.
        server.Pause([&] { service.reset(), End(0); });
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
    }
    End(1);
}

std::string ServiceProcess::Ask(std::string_view order) {
    Send(line, std::string(order));
    std::string answer;
    return Receive(line, answer) ? answer : "the service has ended";
}

void ServiceProcess::SetNow(DateTime utc) {
    if (const std::string error = Ask(Format("{0}{1}", nowOrder, utc.ticks)); !error.empty())
        Log::Error(error);
}

std::string ServiceProcess::Change(std::string_view text) {
    return Ask(text);
}

}  // namespace rovane
