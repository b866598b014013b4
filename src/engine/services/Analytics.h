#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

/// What the makers learn about how the game is played.
namespace rovane::Analytics {

struct Parameter {
    using Value = std::variant<std::string, std::int64_t, double>;
    Parameter(std::string name, std::string text) : name(std::move(name)), value(std::move(text)) {}
    Parameter(std::string name, const char* text) : name(std::move(name)), value(std::string(text)) {}
    Parameter(std::string name, int number) : name(std::move(name)), value(std::int64_t(number)) {}
    Parameter(std::string name, std::int64_t number) : name(std::move(name)), value(number) {}
    Parameter(std::string name, double number) : name(std::move(name)), value(number) {}

    std::string name;
    Value value;
};

/// `Event("TUTORIAL_STEP", {{"StepID", id}, {"StepDes", text}})`: the order is kept.
void Event(const std::string& name, const std::vector<Parameter>& parameters = {});
void SetUserProperty(const std::string& name, const std::string& value);
void SetUserId(const std::string& id);

}  // namespace rovane::Analytics
