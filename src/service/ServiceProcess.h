#pragma once

#include <string>
#include <string_view>

#include "service/Website.h"

namespace rovane {

/// The web service in a process of its own, found over HTTP as players find it, while its clock and its
/// faults follow the program that started it: scripted runs play against it.
class ServiceProcess {
public:
    /// Throws std::runtime_error when it does not start. Before any thread begins: the process is forked.
    ServiceProcess(const Service::Settings& settings, const Website::Files& files);
    ServiceProcess(const ServiceProcess&) = delete;
    ServiceProcess& operator=(const ServiceProcess&) = delete;
    ~ServiceProcess();

    /// On this machine, for both addresses that the game knows.
    int GetPort(int index) const { return ports[index]; }
    void SetNow(DateTime utc);
    /// See Website::Change.
    std::string Change(std::string_view text);

private:
    [[noreturn]] static void Serve(int line, const Service::Settings& settings, const Website::Files& files);
    std::string Ask(std::string_view order);

    int line = -1;  // orders go out, answers come in, each up to a line's end
    int process = 0;
    int ports[2] = {};
};

}  // namespace rovane
