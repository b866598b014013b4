#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace httplib {
struct Request;
struct Response;
}  // namespace httplib

namespace rovane {

class Connections;
class Website;

/// Brings requests from the net to a Website, one at a time. The same is found on every port, so that the
/// game has a second address when the first is busy or closed.
class WebServer {
public:
    /// `address`: of this machine, where it listens. Throws std::runtime_error when a port is taken; port 0
    /// is any free one.
    WebServer(Website& site, const std::string& address, const std::vector<int>& ports);
    WebServer(const WebServer&) = delete;
    WebServer& operator=(const WebServer&) = delete;
    ~WebServer();  // answers what is under way

    /// Nobody is answered while this runs.
    void Pause(const std::function<void()>& change);

    int GetPort(int index) const { return ports[std::size_t(index)]; }

private:
    void Serve(const httplib::Request& request, const std::string& body, httplib::Response& response);

    Website& site;
    std::mutex mutex;
    std::vector<int> ports;
    std::vector<std::unique_ptr<Connections>> servers;
    std::vector<std::thread> threads;
};

}  // namespace rovane
