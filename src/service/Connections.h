#pragma once

#include <httplib.h>

#include <condition_variable>
#include <deque>
#include <mutex>

namespace rovane {

/// A thread for each connection, so that slow and idle ones hold up nobody.
class Connections final : public httplib::TaskQueue {
public:
    explicit Connections(int port) : port(port) {}

    void enqueue(std::function<void()> connection) override;
    void shutdown() override;  // answers what has been asked, and hangs up on all others

private:
    static constexpr int most = 500;
    void Serve();

    const int port;
    std::mutex mutex;
    std::condition_variable ended;
    std::deque<std::function<void()>> waiting;
    int threads = 0;
};

}  // namespace rovane
