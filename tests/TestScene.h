#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/TestHost.h"
#include "core/Time.h"
#include "engine/Engine.h"
#include "engine/resources/ObjectFile.h"
#include "engine/scene/Event.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Platform.h"

namespace rovane {

/// The engine without window, sound or files: seed 1, its own clock, time moved by hand. A logged error
/// fails the test. Everything is gone at the end, `Single`s too.
class TestScene {
public:
    /// A component on an object of its own, named like the class; the fields are set before its first hook.
    template <class T>
    Ref<T> Add(std::string_view fields = "{}") {
        const ComponentClass& componentClass = ComponentClassOf<T>();
        const Ref<Object> object = NewTemplate(std::string(componentClass.Name()));
        const Ref<T> component = object->Add<T>();
        SetFields(*component, fields);
        Awaken({object});
        return component;
    }

    /// The objects of a scene text: {"objects": [...]}, or a single one.
    std::vector<Ref<Object>> Load(std::string_view json) {
        const std::vector<Ref<Object>> roots = ReadObjects({"scene text", json});
        Awaken(roots);
        return roots;
    }

    void Frame(float seconds = 1.0f / 30) { engine.Frame(seconds); }
    /// In frames of 1/30 s.
    void Advance(float seconds) {
        for (int left = int(seconds * 30 + 0.5f); left > 0; --left) Frame();
    }

    /// Allows one logged error that contains this text, and demands it.
    void ExpectError(const std::string& part) { host.ExpectError(part); }
    /// For spoilt data that makes no end of errors.
    void AllowErrors() { host.AllowErrors(); }

private:
    TestHost host;

public:
    Engine engine;
    /// What stands behind the platform services; `platform.Serve` answers every HTTP request.
    Platform& platform = Single<Platform>();
};

}  // namespace rovane
