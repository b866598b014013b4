#pragma once

#include <array>
#include <cstdint>
#include <glm/mat4x4.hpp>
#include <memory>
#include <span>
#include <vector>

#include "engine/render/ModelLook.h"
#include "engine/render/gl/Gpu.h"

namespace rovane {

class SpriteSheet;

/// One solid as the graphics memory holds it.
struct PartInstance {
    std::array<glm::vec4, 3> rows{};  // from the part's own space to the world
    Vec3 size{1};
    float glow = 0;
    Vec2 top{1};
    Vec2 lean{0};
    std::uint32_t color = ~0u;
    float ink = 1;  // strength of the outline; 0: none
};

/// A flat mark on the ground: road, dash, stain, ring. The same rounded box as on the screen, in metres.
struct MarkInstance {
    Vec2 centre{0};
    Vec2 half{1};
    Vec2 turn{1, 0};  // cosine and sine
    float radius = 0;
    float ring = 0;   // above 0 only a band of this width is filled
    float edge = 0;   // width of the ink line at its borders
    float blur = 0;   // softness of the border
    float glow = 0;   // 1: as bright in the shadow, -1: water
    float rough = 0;  // how far the border crumbles
    std::uint32_t color = ~0u;
    std::uint32_t edgeColor = 0;
};

/// Ground that is covered, as by a road, a yard or water: nothing grows there.
struct CoveredGround {
    Vec2 centre{0};
    Vec2 half{1};
    Vec2 turn{1, 0};  // cosine and sine
    float radius = 0;

    float DistanceTo(Vec2 point) const;  // below 0 inside
};

/// A corner of a translucent or textured triangle.
struct MeshVertex {
    Vec3 at{0};
    Vec2 uv{0};
    std::uint32_t color = ~0u;
};

/// A disc that faces the camera, or lies on the ground.
struct Puff {
    enum class Shape { Soft, Ball, Star, Ring };
    Vec3 at{0};
    float radius = 1;
    float turn = 0;  // in radians
    float shape = 0;
    float isFlat = 0;
    std::uint32_t color = ~0u;
};

/// Shines on ground and things around it.
struct Lamp {
    Vec3 at{0};
    float range = 5;
    Color color;             // linear, with its strength
    std::uint32_t halo = 0;  // around the lamp itself
    bool isFlash = false;    // as bright by day
};

std::uint32_t PackColor(const Color& color);

/// How small a solid may be, in canvas units, that still gets what costs most.
struct Fineness {
    float corners = 32;  // all corners of a ball or cylinder
    float ink = 7;
    float shadow = 9;
};

/// What a picture of the world is seen by, and in which light.
struct WorldView {
    glm::mat4 view{1}, projection{1};
    Vec3 eye{0};
    Vec3 centre{0};                 // on the ground, in the middle of the picture
    float reach = 30;               // half the width of the ground that is seen
    std::array<Vec3, 4> corners{};  // of that ground
    bool isFlat = false;            // without perspective
    float unitsPerMetre = 1e6f;     // on the canvas, for what is a metre away
    Fineness fineness;
    bool isBeside = false;   // what is drawn now stands outside the picture: only its shadow reaches in
    int shadowTaps = 4;      // 0: without shadows, 1: harder ones
    bool isRich = true;      // room for what only pleases the eye
    float groundHeight = 0;  // things are darker near it

    Vec3 toSun{-0.8f, 0.85f, -0.1f};
    Color sun, sky, bounce, fog, ink;  // linear, with their strength
    float fogFrom = 1e6f, fogTo = 2e6f;
    float inkPixels = 1;
    std::array<Color, 3> ground{};
    Vec2 patternFrom{0};    // of the ground
    float wetness = 0;      // puddles on the ground
    float lampPower = 1;    // by day lamps do not show
    float cornerShade = 0;  // how much darker those of a place's picture are
    bool hasGround = false;

    bool Shows(Vec3 point, float radius) const;  // a part of that ball
};

/// Draws the 3D picture: gathers solids, marks, triangles and lights, then sends each kind out in one go.
class WorldPainter {
public:
    WorldPainter();
    /// Gathers for itself, but draws with the same tools: they take a second to make.
    explicit WorldPainter(const WorldPainter& other) : tools(other.tools) {}
    ~WorldPainter();

    void AddPart(ModelPart::Shape shape, const PartInstance& part, bool castsShadow);
    void AddMark(const MarkInstance& mark) { (mark.glow > 0 ? signs : marks).push_back(mark); }
    void AddCover(const CoveredGround& cover) { covers.push_back(cover); }
    const std::vector<CoveredGround>& GetCovers() const { return covers; }
    /// On the ground triangles lie beneath all solids, in the scene's light or as bright as they are.
    enum class Ground { Lit, Bright, Above };
    void AddTriangles(std::span<const MeshVertex> corners, std::span<const int> order, GLuint texture,
                      Ground place);
    /// Only 16 shine on things: those that stay before flashes, and of them those with the widest range.
    void AddLamp(const Lamp& lamp);
    void AddPuff(const Puff& puff, bool isLight) { (isLight ? lights : puffs).push_back(puff); }

    SpriteSheet* sprites = nullptr;

    WorldView* view = nullptr;  // of the picture that is being gathered; its ground and light may change

    /// Draws what was gathered, then forgets it.
    void Paint(const WorldView& view, const gl::Target& target);

private:
    struct Batch {
        GLuint texture;
        int first, count;
        Ground place;
    };
    void SendWorld(const WorldView& view, const gl::Target& target);
    void Forget();
    void PaintShadows();
    void PaintGround(const WorldView& view);
    void PaintMarks(const std::vector<MarkInstance>& all, float height);
    void PaintParts();
    void SendTriangles();
    void PaintTriangles(Ground place);
    void PaintPuffs(const std::vector<Puff>& discs, bool areLights);

    using Parts = std::array<std::vector<PartInstance>, 5>;  // boxes, cylinders, balls, coarse ones of both
    Parts parts, shadows;                                    // what is seen, and what throws a shadow
    std::vector<MarkInstance> marks, signs;  // signs are bright and lie over all else on the ground
    std::vector<CoveredGround> covers;
    std::vector<MeshVertex> vertices;
    std::vector<std::uint32_t> order;
    std::vector<Batch> batches;
    std::vector<Puff> puffs, lights;
    std::vector<Lamp> lamps;

    struct Tools;
    std::shared_ptr<Tools> tools;
};

}  // namespace rovane
