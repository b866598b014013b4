#pragma once

#include <string>

#include "ui/views/CallAbove.h"

namespace rovane {

class Object;

/// What the application object asks of the room that speaks with the web service.
namespace ServiceLink {
inline CallAbove<void(Object& app)> ReportLife;  // of the program, to its makers
inline CallAbove<std::string()> GetAddress;
inline CallAbove<void(const std::string&)> SetAddress;
inline CallAbove<void()> StartGame;  // its answer is ApplyStartGameResponse
inline CallAbove<void()> SignIn;     // ends in OnUserInfoLoaded
}  // namespace ServiceLink

}  // namespace rovane
