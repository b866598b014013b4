#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/resources/Asset.h"

namespace rovane {

/// One coloured solid of a model.
struct ModelPart {
    enum class Shape { Box, Cylinder, Ball };
    Shape shape = Shape::Box;
    int joint = -1;  // none: the model itself
    Vec3 size{1};
    Vec3 at{0};
    Quat turn;
    Vec2 top{1};   // scales the upper face
    Vec2 lean{0};  // moves it
    int color = 0;
    float glow = 0;
    bool isMirrored = false;
};

/// A place that moves against its parent.
struct ModelJoint {
    std::string name;
    int parent = -1;
    Vec3 at{0};
    Vec3 rest{0};      // in degrees
    float swing = 0;   // degrees, while walking
    float phase = 0;   // of the stride
    float bob = 0;     // height, while walking
    float spin = 0;    // a wheel's radius
    float strike = 0;  // degrees
    bool steers = false, aims = false;
    bool isMirrored = false;
};

/// A shared list of coloured parts: what a Model shows. Read from a file under content/models.
class ModelLook {
public:
    std::string name;
    std::vector<ModelPart> parts;
    std::vector<ModelJoint> joints;       // parents first
    std::vector<std::string> colorNames;  // what an instance can change
    std::vector<Color> colors;
    std::vector<Vec3> seats;
    float ink = 1;  // strength of the outline
    Vec3 low{0}, high{0};

    int FindJoint(std::string_view name) const;  // -1: none
    int FindColor(std::string_view name) const;

    static constexpr const char* folders[] = {"models"};
    static Shared<ModelLook> ReadAsset(const AssetFile& file);
};

}  // namespace rovane
