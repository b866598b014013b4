#pragma once

#include <httplib.h>

#include <condition_variable>
#include <deque>
#include <functional>
#include <list>
#include <mutex>

namespace rovane {

/// The library's server, made so that no connection can fill or block the service. Each has a thread of its
/// own. The first line and the headers of a request are short, and all of it arrives in time. When no thread
/// is left for a newcomer, whoever has kept one waiting longest is hung up on.
class Connections final : public httplib::Server {
public:
    Connections();
    int GetListener() const { return svr_sock_; }

private:
    class Line;
    class Queue;

    bool process_and_close_socket(socket_t socket) override;
    void Open(std::function<void()> connection);
    void Serve();
    void MakeRoom();
    void HangUp();  // answers what has been asked

    std::mutex mutex;
    std::condition_variable ended;
    std::deque<std::function<void()>> waiting;
    std::list<Line*> lines;
    int threads = 0;
};

}  // namespace rovane
