#include "service/Connections.h"

#include <arpa/inet.h>
#include <sys/socket.h>

#include <cstdlib>
#include <filesystem>
#include <system_error>

namespace rovane {

void Connections::enqueue(std::function<void()> connection) {
    const std::lock_guard lock(mutex);
    waiting.push_back(std::move(connection));
    if (threads == most) return;
    try {
        std::thread([this] { Serve(); }).detach();
        ++threads;
    } catch (const std::system_error&) {  // the machine has no more: this one waits for another's end
    }
}

void Connections::Serve() {
    std::unique_lock lock(mutex);
    while (!waiting.empty()) {
        const std::function<void()> connection = std::move(waiting.front());
        waiting.pop_front();
        lock.unlock();
        connection();
        lock.lock();
    }
    --threads;
    ended.notify_all();
}

/// Ends one direction or both of all connections that this machine has accepted on that port. The library
/// keeps them to itself.
static void HangUp(int port, int directions) {
    std::error_code ignored;
    for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd", ignored)) {
        const int socket = std::atoi(entry.path().filename().c_str());
        sockaddr_in own{};
        socklen_t size = sizeof own;
        if (getsockname(socket, reinterpret_cast<sockaddr*>(&own), &size) == 0 && ntohs(own.sin_port) == port)
            ::shutdown(socket, directions);
    }
}

void Connections::shutdown() {
    std::unique_lock lock(mutex);
    // Nothing more is read; what is being said goes out, unless nobody listens to it.
    for (int directions = SHUT_RD; threads > 0; directions = SHUT_RDWR) {
        HangUp(port, directions);
        ended.wait_for(lock, std::chrono::seconds(1), [this] { return threads == 0; });
    }
}

}  // namespace rovane
