#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/Class.h"

namespace rovane {

/// A value of the running game, found by the names that classes describe: "GameManager.units[0].HP",
/// "gate/BoxTrigger.count", "ServerApiClient.UserInfo.Gamer.Food". The first name is the class of a component
/// or of a Single object. Valid until the next frame.
class Property {
public:
    /// Throws RunError: what is not there, and what looks like it.
    static Property Find(std::string_view path);
    /// Calls the described method at the end of the path.
    static void Call(std::string_view path, std::span<const std::string> arguments);

    std::string ToText() const;  // as JSON; an object or component by its name
    /// `comparison` is "=", "!=", "<" or ">". Names of enumeration members and bare texts serve as values.
    bool Is(std::string_view comparison, const std::string& value) const;

private:
    Property() = default;
    explicit Property(Value value) { Hold(std::move(value)); }

    /// What members are asked from: an object, component, record or Single.
    struct Owner {
        void* object;
        const ClassInfo* info;
    };
    static Owner FindOwner(std::string_view name);
    Owner AsOwner(std::string_view path) const;
    void GoTo(Owner owner, std::string_view member);
    void GoToEntry(std::string_view key);
    void Hold(Value value);

    const Type* type = nullptr;
    void* data = nullptr;
    std::vector<Value> held;  // results of methods on the way
};

}  // namespace rovane
