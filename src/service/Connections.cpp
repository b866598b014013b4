#include "service/Connections.h"

#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <functional>
#include <string>
#include <system_error>
#include <thread>
#include <utility>

namespace rovane {

using Clock = std::chrono::steady_clock;

constexpr int mostThreads = 400;  // two ports of them leave room among the 1024 files of a usual process
constexpr std::size_t longestHead = 16 << 10, longestRequest = 8 << 20;
constexpr std::chrono::seconds requestTime{30}, replyPause{5};  // the game waits no longer for its answer

// --- one connection

/// Where the other end is; empty: on this machine.
static std::string FindCaller(int line) {
    const auto name = [line](auto get) {
        sockaddr_storage place{};
        socklen_t size = sizeof place;
        char host[NI_MAXHOST] = "";
        if (get(line, reinterpret_cast<sockaddr*>(&place), &size) == 0)
            getnameinfo(reinterpret_cast<sockaddr*>(&place), size, host, sizeof host, nullptr, 0,
                        NI_NUMERICHOST);
        return std::string(host);
    };
    const std::string other = name(getpeername);
    return other == name(getsockname) ? "" : other;
}

/// Nobody waits outside of Line. Each release of the library asks for it in other words, so none says
/// "override".
class ReadyStream : public httplib::Stream {
public:
    bool is_writable() const { return true; }
    bool wait_readable() const { return true; }
    bool wait_writable() const { return true; }
    time_t duration() const { return 0; }
};

/// What is heard and said on a connection.
class Connections::Line final : public ReadyStream {
public:
    Line(Connections& all, int end) : all(all), end(end) {
        const std::lock_guard lock(all.mutex);
        all.lines.push_back(this);
    }
    ~Line() override {
        const std::lock_guard lock(all.mutex);
        all.lines.remove(this);
        ::shutdown(end, SHUT_RDWR);
        close(end);
    }

    /// Hears the first line and the headers of the next request. False: there is none.
    bool HearHead() {
        Begin();
        size = heard.size();
        while (heard.find("\n\r\n") == heard.npos)
            if (heard.size() > longestHead || !Hear()) return false;
        return true;
    }

    ssize_t read(char* target, std::size_t most) override {
        if (heard.empty() && !Hear()) return 0;
        const std::size_t taken = heard.copy(target, most);
        heard.erase(0, taken);
        return ssize_t(taken);
    }
    ssize_t write(const char* bytes, std::size_t count) override {
        // As much as there is room for: whoever takes it slowly is waited for in Await.
        if (!Await(POLLOUT, Clock::now() + replyPause)) return -1;
        return send(end, bytes, count, MSG_NOSIGNAL | MSG_DONTWAIT);
    }
    bool is_readable() const override { return true; }
    void get_remote_ip_and_port(std::string& caller, int&) const override { caller = FindCaller(end); }
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return 0; }  // the library would refuse high ones, for a `select`

    // For whoever holds the mutex.
    Clock::time_point since;  // the present request began
    bool isWaiting = false;   // for the other side
    bool isOver = false;
    void HangUp(int directions) {
        isOver |= directions == SHUT_RDWR;
        ::shutdown(end, directions);
    }

private:
    /// Who has long been idle is not slow: his time counts from the first letter.
    void Begin() {
        const std::lock_guard lock(all.mutex);
        since = Clock::now();
    }
    bool Hear() {
        char piece[4096];
        if (size > longestRequest || !Await(POLLIN, since + requestTime)) return false;
        const ssize_t count = recv(end, piece, sizeof piece, 0);
        if (count <= 0) return false;
        if (size == 0) Begin();
        heard.append(piece, std::size_t(count));
        size += std::size_t(count);
        return true;
    }
    bool Await(short event, Clock::time_point latest) {
        {
            const std::lock_guard lock(all.mutex);
            const bool isIdle = hasAnswered && heard.empty() && event == POLLIN;
            if (isOver || (isIdle && !all.waiting.empty())) return false;
            isWaiting = true;
        }
        hasAnswered = event == POLLOUT;
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(latest - Clock::now());
        pollfd each{end, event, 0};
        const bool isReady = poll(&each, 1, std::max(0, int(left.count()))) > 0;
        const std::lock_guard lock(all.mutex);
        isWaiting = false;
        return isReady && !isOver;
    }

    Connections& all;
    const int end;
    std::string heard;
    std::size_t size = 0;  // of the present request, as far as it was heard
    bool hasAnswered = false;
};

bool Connections::process_and_close_socket(socket_t socket) {
    Line line(*this, socket);
    bool isClosed = false;
    const auto answer = [&](auto& server) {
        if constexpr (requires { server.process_request(line, false, isClosed, nullptr); })
            return server.process_request(line, false, isClosed, nullptr);
        else  // later releases of the library want to be told who asks whom
            return server.process_request(line, FindCaller(socket), 0, "", 0, false, isClosed, nullptr);
    };
    while (!isClosed && line.HearHead())
        if (!answer(*this)) return false;
    return true;
}

// --- all of them

/// How the library hands its connections over.
class Connections::Queue final : public httplib::TaskQueue {
public:
    explicit Queue(Connections& all) : all(all) {}
    /// Later releases of the library ask whether it was taken.
    using Taken = decltype(std::declval<httplib::TaskQueue&>().enqueue({}));
    Taken enqueue(std::function<void()> connection) override {
        all.Open(std::move(connection));
        return Taken(true);
    }
    void shutdown() override { all.HangUp(); }

private:
    Connections& all;
};

Connections::Connections() {
    new_task_queue = [this] { return new Queue(*this); };
}

void Connections::Open(std::function<void()> connection) {
    const std::lock_guard lock(mutex);
    waiting.push_back(std::move(connection));
    if (threads == mostThreads) return MakeRoom();
    try {
        std::thread([this] { Serve(); }).detach();
        ++threads;
    } catch (const std::system_error&) {  // the machine has no more
        MakeRoom();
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

void Connections::MakeRoom() {
    Line* slowest = nullptr;
    for (Line* line : lines)
        if (line->isWaiting && !line->isOver && (!slowest || line->since < slowest->since)) slowest = line;
    if (slowest) slowest->HangUp(SHUT_RDWR);
}

void Connections::HangUp() {
    std::unique_lock lock(mutex);
    // Nothing more is read; what is being said goes out, unless nobody listens to it.
    for (int directions = SHUT_RD; threads > 0; directions = SHUT_RDWR) {
        for (Line* line : lines) line->HangUp(directions);
        ended.wait_for(lock, std::chrono::seconds(1), [this] { return threads == 0; });
    }
}

}  // namespace rovane
