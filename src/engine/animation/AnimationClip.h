#pragma once

#include "core/Type.h"

namespace rovane {

/// One movement: how joints turn over its time, and what it tells the animator's object at which moment.
struct AnimationClip {
    struct Key {
        float time = 0;
        Vec3 angles{0}, offset{0};
        Vec3 angleSlope{0}, offsetSlope{0};  // for a smooth way through the keys
    };
    struct Track {
        std::string joint;
        std::vector<Key> keys;  // in ascending time

        Key At(float time) const;
    };
    struct Event {
        float time = 0;
        std::string message;
        std::vector<Value> arguments;
    };

    std::string name;
    float length = 1;
    std::vector<Track> tracks;
    std::vector<Event> events;  // in ascending time
};

}  // namespace rovane
