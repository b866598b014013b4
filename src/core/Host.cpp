/*
 * Makes and ends a Host, and keeps its Singles twice: by place for lookup, and by order of
 * finishing for the teardown. Places are counted once for the whole process, so a type has the
 * same place in every Host. The parts go after the last Single, whose destructor may still need
 * them.
 */
#include "core/Host.h"

#include <random>

#include "core/HostParts.h"

namespace rovane {

HostParts::HostParts() : random((std::uint64_t(std::random_device()()) << 32) ^ std::random_device()()) {}

Host::Host(Log::Listener* listener) : listener(listener), parts(new HostParts) {}

Host::~Host() {
    {
        HostScope scope(*this);
        while (!order.empty()) {  // the end of one may wake another
            // A copy, since destroying may add a Single and so move the entries of `order`.
            const SingleEntry last = order.back();
            order.pop_back();
            // Still found by others while it ends, as its members are.
            last.destroy(last.object);
            singles[std::size_t(last.place)] = nullptr;
        }
    }
    // The scope above may have put back this same Host as the current one.
    if (current == this) current = nullptr;
    delete parts;
}

void Host::ThrowNoHost() {
    throw NoneError("no Host is current: the engine, the service or a test installs one with HostScope");
}

int Host::NewPlace() {
    static int count = 0;
    return count++;
}

void Host::AddSingle(const SingleEntry& entry) {
    // Places come from all Hosts, so gaps stay null: place 5 in an empty Host makes six slots.
    if (entry.place >= int(singles.size())) singles.resize(std::size_t(entry.place) + 1);
    singles[std::size_t(entry.place)] = entry.object;
    order.push_back(entry);
}

Host::Found Host::FindSingle(std::string_view className) const {
    for (const SingleEntry& entry : order)
        if (entry.info && entry.info().Name() == className) return {entry.object, &entry.info()};
    return {};
}

}  // namespace rovane
