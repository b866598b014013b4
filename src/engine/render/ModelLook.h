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
    Vec3 axes[3]{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};  // where its own x, y and z point
    Vec2 top{1};                                    // scales the upper face
    Vec2 lean{0};                                   // moves it
    int color = 0;
    float glow = 0;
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
};

/// A shared list of coloured parts: what a Model shows. Read from a file under content/models:
///
///     { "about": "for people", "ink": 1, "figure": true, "colors": {"body": "#D9482B"}, "seats": [[x, y,
///     z]], "icon": [28, 130, 0], "clothes": [{"body": "#D9482B"}, {"body": "#5CC46A"}],
///       "joints": {"arm_L": {"at": [x, y, z], "on": "body", "rest": [x, y, z], "swing": 30}},
///       "parts": [{"on": "arm_L", "box": [w, h, d], "at": [x, y, z], "color": "body", "mirror": true}] }
///
/// "like": another model whose colours, joints and parts come first. `repeat` copies along a step,
/// {"n": 3, "step": [x, y, z]}, or along two. `mirror` adds the twin at -x; on a joint that ends in "_L" the
/// twin hangs on its "_R", which is made when the file has none.
class ModelLook {
public:
    std::string name;
    std::vector<ModelPart> parts;
    std::vector<ModelJoint> joints;       // parents first
    std::vector<std::string> colorNames;  // what an instance can change
    std::vector<Color> colors;
    std::vector<std::vector<Color>> clothes;  // in their place: a crowd takes turns with them
    std::vector<Vec3> seats;
    float ink = 1;          // strength of the outline; 0: none
    bool isFigure = false;  // people, zombies and what they hold are drawn larger than life
    Vec3 low{0}, high{0};
    /// How sprites show it: seen from so many degrees above, turned, tilted. Zeros: as the theme says.
    Vec3 icon{0};

    int FindJoint(std::string_view name) const;  // "arm" is the right one of a pair; -1: none
    int FindColor(std::string_view name) const;
    std::vector<Vec3> GetCorners() const;  // of all parts, in their rest pose

    static constexpr const char* folders[] = {"models"};
    static Shared<ModelLook> ReadAsset(const AssetFile& file);
};

}  // namespace rovane
