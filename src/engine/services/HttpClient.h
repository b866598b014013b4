#pragma once

#include <memory>
#include <vector>

#include "engine/services/Http.h"

namespace rovane {

/// Carries out the requests of one engine, all on the main thread: frames push them on.
class HttpClient {
public:
    using Server = std::function<HttpAnswer(const HttpRequest&)>;

    HttpClient();
    ~HttpClient();

    /// From now on this function answers every request, and nothing goes to the net.
    void Serve(Server server);
    /// From now on the machine `address` ("127.0.0.1:8420") is found at another one, under its old name.
    void Reroute(const std::string& address, const std::string& to) { routes.push_back(address + ':' + to); }
    /// With simulated time a frame waits until every request under way has its answer, and answers come in
    /// the order in which they were asked for: the machine's speed never shows.
    void HoldFrames(bool holds) { holdsFrames = holds; }

    void Start(Shared<HttpRequest> request);
    void Cancel(const HttpRequest& request);
    /// Hands out what has come. Part of the first step of a frame.
    void Update();

private:
    class Transfer;
    void Ask(Transfer& transfer);
    void Receive();
    void HandOut(Transfer& transfer);

    void* multi = nullptr;  // made for the first request that goes to the net
    Server server;
    std::vector<std::string> routes;
    bool holdsFrames = false;
    int count = 0;                                     // sent so far
    std::vector<std::unique_ptr<Transfer>> transfers;  // in the order in which they were sent
};

}  // namespace rovane
