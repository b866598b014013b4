#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/scene/Event.h"
#include "engine/scene/Scenes.h"

namespace rovane {

/// The engine without window, sound or files: seed 1, its own clock, time moved by hand. Everything is gone
/// at the end. A logged error fails the test.
class TestScene {
public:
    TestScene();
    ~TestScene();

    /// A component on an object of its own; the fields are set before its first hook.
    template <class T>
    Ref<T> Add(std::string_view fields = "{}") {
        return static_cast<T*>(Add(ComponentClassOf<T>(), fields).Get());
    }
    Ref<Component> Add(const ComponentClass& componentClass, std::string_view fields);

    void Frame(float seconds = 1.0f / 30);
    void Advance(float seconds);  // in frames of 1/30 s

    /// Allows one logged error that contains this text, and fails when it does not come.
    void ExpectError(const std::string& part);

private:
    Engine engine;
};

}  // namespace rovane
