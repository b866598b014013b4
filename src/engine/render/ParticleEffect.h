#pragma once

#include <string>
#include <vector>

#include "engine/resources/Asset.h"

namespace rovane {

/// How an effect looks, from a file under content/effects: a list of sources that throw out small pictures.
///
///     [{"shape": "ball", "burst": 8, "life": [0.4, 0.9], "speed": [1, 3], "spread": 180, "size": [0.2, 0.7],
///       "colors": ["#FFB45A", "#4A464200"]}, ...]
class ParticleEffect {
public:
    struct Source {
        enum class Shape { Soft, Ball, Star, Ring, Streak, Arc };
        Shape shape = Shape::Soft;
        int burst = 0;         // at once
        float rate = 0;        // a second, for as long as the effect plays
        float delay = 0;       // seconds
        Vec2 life{0.5f, 1};    // seconds, from ... to
        Vec2 speed{0, 0};      // metres a second
        Vec3 toward{0, 1, 0};  // in the object's space
        float spread = 0;      // degrees off that way, at most; an arc sweeps from there to the other side
        Vec3 at{0};
        float around = 0;           // radius of the place where they begin
        float gravity = 0;          // downwards; smoke has less than 0
        float drag = 0;             // share of the speed that is lost in a second, about
        Vec2 size{0.3f, 0.3f};      // radius at the beginning and at the end; a streak's half width
        float length = 0;           // of streaks, in metres, times the length scale; an arc's width
        std::vector<Color> colors;  // over the life
        bool isLight = false;
        bool isFlat = false;       // on the ground
        bool staysBehind = false;  // does not follow a moving object: dust, exhaust
    };
    std::vector<Source> sources;

    /// When the last picture of a single run is gone.
    float GetLength() const;

    static constexpr const char* folders[] = {"effects"};
    static Shared<ParticleEffect> ReadAsset(const AssetFile& file);
};

}  // namespace rovane
