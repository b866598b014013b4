/*
 * Collects the parts, marks, triangles, puffs and lamps of one picture and draws them with OpenGL.
 * The caller sets view, adds things and calls Paint. That sends the numbers the programs share,
 * fills the shadow map, lays down the ground and the flat things in order, then draws solids with
 * their ink, and last what is see-through. Forget empties the lists at the end, so the next
 * picture starts from nothing. Programs and buffers sit in a shared Tools, which copies of a
 * painter have in common.
 */
#include "engine/render/gl/WorldPainter.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <glm/gtc/matrix_transform.hpp>

#include "core/Maths.h"
#include "core/Time.h"
#include "engine/render/gl/Noise.h"
#include "engine/render/gl/SolidBatch.h"
#include "engine/render/gl/WorldShaders.h"

namespace rovane {

using namespace shaders;

namespace {

constexpr int ShadowSize = 2048;
constexpr std::size_t MaxLamps = 16;  // as many as the shaders know

/// Numbers as std140 lays them out.
struct WorldBlock {
    // Has to match the shaders' block member for member. With nothing but vec4 and mat4, C++ and
    // std140 agree on the offsets; a lone vec3 or float could shift what follows.
    glm::mat4 toClip, toShadow;
    glm::vec4 toSun, sun, sky, bounce, fog, fogPlace, ink, eye, right, up;
    glm::vec4 ground[3];
    glm::vec4 lampPlace[MaxLamps], lampColor[MaxLamps], weather, frame;
};

bool IsBall(std::size_t solid) {
    // The fine and the coarse ball in Tools::solids. A change of order there has to be made here
    // and in AddPart too.
    return solid == 2 || solid == 4;
}

glm::vec4 Four(const Color& color) {
    return {color.r, color.g, color.b, color.a};
}

}  // namespace

std::uint32_t PackColor(const Color& color) {
    // Red takes the lowest byte and alpha the highest, where SolidBatch::Send looks for it. Shares
    // are clamped and rounded: 0.5 gives 128.
    const auto byte = [](float share) { return std::uint32_t(std::clamp(share, 0.f, 1.f) * 255 + 0.5f); };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

float CoveredGround::DistanceTo(Vec2 point) const {
    // Signed distance to a turned rectangle with rounded corners, negative inside; turn has to be
    // of length 1. With half (2, 1) and radius 0.5, a point 3 along the first axis has q = (1.5,
    // -0.5), and 1.5 + 0 - 0.5 leaves 1.
    const Vec2 way = point - centre;
    const Vec2 q(std::abs(way.x * turn.x + way.y * turn.y) - half.x + radius,
                 std::abs(way.y * turn.x - way.x * turn.y) - half.y + radius);
    return std::hypot(std::max(q.x, 0.f), std::max(q.y, 0.f)) + std::min(std::max(q.x, q.y), 0.f) - radius;
}

// Tests a ball against the four sides of the picture, not against its near and far ends. The hypot
// is the length of a border plane's normal, which brings the radius to the scale of seen.
bool WorldView::Shows(Vec3 point, float radius) const {
    const glm::vec4 seen = projection * (view * glm::vec4(point, 1));
    const float slant = projection[2][3];  // of the picture's borders: none without perspective
    return std::abs(seen.x) <= seen.w + radius * std::hypot(projection[0][0], slant) &&
           std::abs(seen.y) <= seen.w + radius * std::hypot(projection[1][1], slant);
}

/// One for solids that are all opaque, and one for the others.
struct PartProgram {
    PartProgram(const char* name, const std::string& common, const char* vertex, const char* fragment)
        : opaque(name, common, vertex, fragment), others(name, "#define GAPS\n" + common, vertex, fragment) {}
    // Goes by what the last Send found, so the batch has to be sent first.
    void UseFor(const SolidBatch& batch) const { (batch.IsOpaque() ? opaque : others).Use(); }

    gl::Program opaque, others;
};

struct WorldPainter::Tools {
    // Has to stay ahead of the programs: they are built from it, and members are initialised in
    // the order they are declared.
    const std::string part = std::string(WorldText) + PartText;
    PartProgram boxes{"box", "#define FLAT\n" + part, PartVertex, PartFragment};
    PartProgram cylinders{"cylinder", part, PartVertex, PartFragment};
    PartProgram balls{"ball", "#define BALL\n" + part, PartVertex, PartFragment};
    PartProgram ink{"ink", part, InkVertex, InkFragment};
    PartProgram ballInk{"ball ink", "#define BALL\n" + part, InkVertex, InkFragment};
    gl::Program shadow{"shadow", part, ShadowVertex, ShadowFragment};
    gl::Program ballShadow{"ball shadow", "#define BALL\n" + part, ShadowVertex, ShadowFragment};
    gl::Program ground{"ground", std::string(WorldText) + GroundText, GroundVertex, GroundFragment};
    gl::Program mark{"mark", std::string(WorldText) + GroundText, MarkVertex, MarkFragment};
    gl::Program mesh{"mesh", std::string(WorldText) + GroundText, MeshVertexText, MeshFragmentText};
    gl::Program puff{"puff", WorldText, PuffVertex, PuffFragment};

    std::array<SolidBatch, 5> solids;
    GLuint world = 0, shadowMap = 0, shadowFrame = 0, noise = 0;
    GLuint quadArray = 0, quad = 0, markArray = 0, marks = 0, meshArray = 0, meshes = 0, meshOrder = 0,
           puffArray = 0, puffs = 0;

    Tools();
    ~Tools();
};

WorldPainter::Tools::Tools() {
    // AddPart counts on these places: box, fine cylinder, fine ball, and then the coarse two, each
    // 2 after its fine one.
    solids[0].MakeBox();
    solids[1].MakeCylinder(16);
    solids[2].MakeBall(16, 9);
    solids[3].MakeCylinder(8);
    solids[4].MakeBall(8, 5);

    glGenBuffers(1, &world);
    std::vector<const gl::Program*> all{&shadow, &ballShadow, &ground, &mark, &mesh, &puff};
    for (const PartProgram* each : {&boxes, &cylinders, &balls, &ink, &ballInk})
        all.insert(all.end(), {&each->opaque, &each->others});
    for (const gl::Program* each : all) {
        // Uniforms go to the program in use, hence Use first. Units 1 and 2 and block 0 are set
        // once here, and Paint and SendWorld have to bind to the same numbers.
        each->Use();
        each->BindBlock("World", 0);
        glUniform1i(each->Find("shadows"), 1);
        glUniform1i(each->Find("noise"), 2);
    }

    shadowMap =
        gl::MakeTexture(GL_DEPTH_COMPONENT24, ShadowSize, ShadowSize, nullptr, GL_LINEAR, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    glGenFramebuffers(1, &shadowFrame);
    glBindFramebuffer(GL_FRAMEBUFFER, shadowFrame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadowMap, 0);

    constexpr int NoiseSize = 256;
    noise =
        gl::MakeTexture(GL_RGBA16F, NoiseSize, NoiseSize, MakeNoise(NoiseSize).data(), GL_LINEAR, GL_REPEAT);

    const auto makeArray = [](GLuint& array, GLuint& buffer) {
        glGenVertexArrays(1, &array);
        glBindVertexArray(array);
        glGenBuffers(1, &buffer);
        glBindBuffer(GL_ARRAY_BUFFER, buffer);
    };
    makeArray(quadArray, quad);
    const float corners[] = {-0.5f, 0, -0.5f, 0.5f, 0, -0.5f, -0.5f, 0, 0.5f, 0.5f, 0, 0.5f};
    glBufferData(GL_ARRAY_BUFFER, sizeof corners, corners, GL_STATIC_DRAW);
    gl::SetAttributes(0, sizeof(Vec3), {{3, GL_FLOAT, 0}}, false);

    makeArray(markArray, marks);
    gl::SetAttributes(1, sizeof(MarkInstance),
                      {{4, GL_FLOAT, offsetof(MarkInstance, centre)},
                       {4, GL_FLOAT, offsetof(MarkInstance, turn)},
                       {4, GL_FLOAT, offsetof(MarkInstance, edge)},
                       {4, GL_UNSIGNED_BYTE, offsetof(MarkInstance, color), true},
                       {4, GL_UNSIGNED_BYTE, offsetof(MarkInstance, edgeColor), true}},
                      true);
    // An attribute takes the buffer that is bound when it is set. Attributes 1 to 5 keep reading
    // from marks, while 0 comes from the shared square.
    glBindBuffer(GL_ARRAY_BUFFER, quad);
    gl::SetAttributes(0, sizeof(Vec3), {{3, GL_FLOAT, 0}}, false);

    makeArray(puffArray, puffs);
    gl::SetAttributes(1, sizeof(Puff),
                      {{4, GL_FLOAT, offsetof(Puff, at)},
                       {3, GL_FLOAT, offsetof(Puff, turn)},
                       {4, GL_UNSIGNED_BYTE, offsetof(Puff, color), true}},
                      true);
    glBindBuffer(GL_ARRAY_BUFFER, quad);
    gl::SetAttributes(0, sizeof(Vec3), {{3, GL_FLOAT, 0}}, false);

    makeArray(meshArray, meshes);
    glGenBuffers(1, &meshOrder);
    gl::SetAttributes(0, sizeof(MeshVertex),
                      {{3, GL_FLOAT, offsetof(MeshVertex, at)},
                       {2, GL_FLOAT, offsetof(MeshVertex, uv)},
                       {4, GL_UNSIGNED_BYTE, offsetof(MeshVertex, color), true}},
                      false);
}

// Ends with the program, when the context takes all of it along.
WorldPainter::Tools::~Tools() = default;

WorldPainter::WorldPainter() {
    gl::EnsureContext();
    tools = std::make_shared<Tools>();
}

WorldPainter::~WorldPainter() = default;

void WorldPainter::AddPart(ModelPart::Shape shape, const PartInstance& part, bool castsShadow) {
    const Vec3 at(part.rows[0].w, part.rows[1].w, part.rows[2].w);
    // The length of the first row stands for the scale of the whole part, so scaling has to be
    // even in all directions. Half a metre at a distance of 10, with 1000 units to the metre,
    // comes to 50 units.
    const float length = std::max({part.size.x, part.size.y, part.size.z}) * glm::length(Vec3(part.rows[0]));
    const float distance = view->isFlat ? 1 : std::max(glm::distance(view->eye, at), 1.f);
    const float units = length * view->unitsPerMetre / distance;
    constexpr float Dot = 7;  // nobody sees what shape it has
    const bool isCoarse = units < view->fineness.corners;
    // Shape serves as a number here: 1 has to be the cylinder and 2 the ball, with 2 more for the
    // coarse ones. Below 7 units a box stands in for either.
    const std::size_t solid =
        shape == ModelPart::Shape::Box || units < Dot ? 0 : std::size_t(shape) + (isCoarse ? 2 : 0);
    // Comes before the test for isBeside, as a part beside the picture can still throw its shadow
    // into it.
    if (castsShadow && units >= view->fineness.shadow) shadows[solid].push_back(part);
    if (view->isBeside) return;
    parts[solid].push_back(part);
    if (units < view->fineness.ink) parts[solid].back().ink = 0;
}

void WorldPainter::AddTriangles(std::span<const MeshVertex> corners, std::span<const int> triangles,
                                GLuint texture, Ground place) {
    // Joins just the last batch, not an earlier one that would match, so that things are painted
    // in the order they came.
    if (batches.empty() || batches.back().texture != texture || batches.back().place != place)
        batches.push_back({texture, int(order.size()), 0, place});
    batches.back().count += int(triangles.size());
    // Read before the corners are added: with 4 vertices in the list, a triangle 0, 1, 2 becomes
    // 4, 5, 6.
    const std::uint32_t first = std::uint32_t(vertices.size());
    for (const int corner : triangles) order.push_back(first + std::uint32_t(corner));
    vertices.insert(vertices.end(), corners.begin(), corners.end());
}

/// From the world to the shadow map, each axis 0 to 1: just what the picture shows of the ground and of what
/// stands on it. It grows in steps and moves by whole texels, or edges would crawl.
static glm::mat4 ShadowMatrix(const WorldView& view) {
    const Vec3 forward = -glm::normalize(view.toSun);
    const Vec3 right = glm::normalize(glm::cross(Vec3(0, 0, 1), forward)), up = glm::cross(forward, right);
    const float depth = view.reach + 30;
    glm::mat4 matrix(1);
    const auto setRow = [&](int row, Vec3 axis, float from, float length) {
        for (int i = 0; i < 3; ++i) matrix[i][row] = axis[i] / length;
        matrix[3][row] = -from / length;
    };
    for (const auto& [row, axis] : {std::pair(0, right), std::pair(1, up)}) {
        float low = 1e9f, high = -1e9f;
        for (const Vec3& corner : view.corners) {
            for (const float height : {0.f, 4.f}) {
                low = std::min(low, glm::dot(axis, corner + Vec3(0, height, 0)));
                high = std::max(high, glm::dot(axis, corner + Vec3(0, height, 0)));
            }
        }
        // Rounds up to a quarter power of 2: a span of 30 becomes 31.2 and then 32, whose texel is
        // 1/64. The 4 percent leave room for the shift by a texel and for the border that
        // PaintShadows keeps free.
        const float length = std::exp2(std::ceil(std::log2(std::max(high - low, 4.f) * 1.04f) * 4) / 4);
        const float texel = length / float(ShadowSize);
        setRow(row, axis, std::floor(((low + high) * 0.5f - length * 0.5f) / texel) * texel, length);
    }
    setRow(2, forward, glm::dot(view.centre, forward) - depth, 2 * depth);
    return matrix;
}

/// From the world to the picture. The far end of what is seen lies just below the ground, so that nobody has
/// to ask for each pixel whether the ground covers it.
static glm::mat4 ClipMatrix(const WorldView& view) {
    glm::mat4 matrix = view.projection * view.view;
    const float end = view.groundHeight - 0.05f, above = view.eye.y - end;
    if (!view.hasGround || above <= 0) return matrix;
    // The near distance, got back from a perspective matrix. With near n and far f its two terms
    // are -2fn / (f - n) and (f + n) / (f - n), and the quotient leaves n.
    const float nearest = view.isFlat ? 1 : view.projection[3][2] / (-1 - view.projection[2][2]);
    // The depth of a point: its distance, less the more it lies above the ground. It still grows along each
    // line from the eye, and as fast as it did.
    for (int i = 0; i < 4; ++i) matrix[i][2] = matrix[i][3];
    // Depth is now w - 2 * nearest * (y - end) / above. With nearest 1 and the eye 10 above end, a
    // point 5 above end at distance 20 gets 19 / 20 = 0.95. At end itself it is 1, and lower
    // points are clipped.
    matrix[1][2] -= 2 * nearest / above;
    matrix[3][2] += 2 * nearest / above * end;
    return matrix;
}

/// A fire's puffs shine as one: by themselves they would take each other's places, and it would flicker.
void WorldPainter::AddLamp(const Lamp& lamp) {
    constexpr float Apart = 1;  // metres
    const auto same = std::ranges::find_if(lamps, [&](const Lamp& other) {
        return lamp.isFlash && other.isFlash && Distance(lamp.at, other.at) < Apart;
    });
    if (same == lamps.end()) return lamps.push_back(lamp);
    // Colours add up, while the range moves by the newcomer's share of red: red 3 with range 4 and
    // red 1 with range 8 give a range of 5. The place stays that of the first flash.
    const float both = same->color.r + lamp.color.r, share = both > 0 ? lamp.color.r / both : 0;
    same->range = Lerp(same->range, lamp.range, share);
    same->color = {both, same->color.g + lamp.color.g, same->color.b + lamp.color.b, 1};
}

/// What all programs know of the picture.
void WorldPainter::SendWorld(const WorldView& view, const gl::Target& target) {
    const int pictureHeight = target.GetHeight();
    const glm::mat4 toClip = ClipMatrix(view);
    const Vec3 right(view.view[0][0], view.view[1][0], view.view[2][0]);
    const Vec3 up(view.view[0][1], view.view[1][1], view.view[2][1]);
    // A place has the light of its hour across the whole picture; a single thing in a widget has not.
    const float slope = view.hasGround ? 0.2f : 0, shade = view.hasGround ? view.cornerShade : 0;
    const Vec3 toSun = glm::normalize(view.toSun);
    WorldBlock block{toClip,
                     ShadowMatrix(view),
                     glm::vec4(toSun, view.shadowTaps),
                     Four(view.sun),
                     Four(view.sky),
                     Four(view.bounce),
                     Four(view.fog),
                     {view.centre.x, view.centre.z, view.fogFrom, view.fogTo},
                     Four(view.ink),
                     glm::vec4(view.eye, view.hasGround ? view.groundHeight : -1000),
                     glm::vec4(right, std::fmod(Time::Now(), 1000.f)),
                     glm::vec4(up, shade),
                     {Four(view.ground[0]), Four(view.ground[1]), Four(view.ground[2])},
                     {},
                     {},
                     {},
                     {2 / float(target.GetWidth()), 2 / float(pictureHeight), slope * glm::dot(toSun, right),
                      slope * glm::dot(toSun, up)}};
    // What shines beside the picture must take no place from a lamp in it.
    std::erase_if(lamps, [&](const Lamp& lamp) { return !view.Shows(lamp.at, lamp.range); });
    // Nor may a flash: a lamp would go out and on again with each of them.
    std::ranges::stable_sort(lamps, {},
                             [](const Lamp& lamp) { return std::pair(lamp.isFlash, -lamp.range); });
    // By now steady lamps come first, the widest ahead, then flashes, and equals keep their order,
    // so the choice of sixteen does not jump about. Lamps past that number still get their halo
    // below.
    const std::size_t shining = std::min(lamps.size(), MaxLamps);
    for (std::size_t i = 0; i < shining; ++i) {
        block.lampPlace[i] = glm::vec4(lamps[i].at, 1 / (lamps[i].range * lamps[i].range));
        block.lampColor[i] = Four(lamps[i].color) * (lamps[i].isFlash ? 1.f : view.lampPower);
    }
    for (const Lamp& lamp : lamps)
        if (lamp.halo && view.lampPower > 0.5f)
            AddPuff({.at = lamp.at, .radius = lamp.range * 0.14f, .color = lamp.halo}, true);
    block.weather = {float(shining), view.wetness, view.patternFrom.x, view.patternFrom.y};
    // A pixel's height at a distance of 1; without perspective every vertex has the distance 1.
    block.ink.w = view.inkPixels * 2 / (view.projection[1][1] * float(pictureHeight));

    glBindBuffer(GL_UNIFORM_BUFFER, tools->world);
    glBufferData(GL_UNIFORM_BUFFER, sizeof block, &block, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, tools->world);
}

void WorldPainter::Paint(const WorldView& view, const gl::Target& target) {
    SendWorld(view, target);
    // Other code may have left its own state. glClear heeds the scissor and the depth mask, so
    // both have to be right before the shadow map and the target are cleared.
    glDisable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);
    glDepthMask(GL_TRUE);
    glEnable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glActiveTexture(GL_TEXTURE1);
    // The shadow map must not be bound for reading while it is drawn to. It comes back to the same
    // unit below.
    glBindTexture(GL_TEXTURE_2D, 0);
    if (view.shadowTaps > 0) PaintShadows();
    // The shadows went through the same solids and their buffers, so the parts can be sent only
    // after those are drawn.
    for (std::size_t i = 0; i < parts.size(); ++i) tools->solids[i].Send(parts[i]);
    glBindTexture(GL_TEXTURE_2D, tools->shadowMap);
    glActiveTexture(GL_TEXTURE2);
    glBindTexture(GL_TEXTURE_2D, tools->noise);
    glActiveTexture(GL_TEXTURE0);

    target.Bind();
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    // Without the depth test nothing is written to the depth buffer either. Ground, marks and
    // signs cover each other in the order of painting, and solids drawn later cover them all.
    glDisable(GL_DEPTH_TEST);
    if (view.hasGround) PaintGround(view);

    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    SendTriangles();
    PaintTriangles(Ground::Lit);
    PaintMarks(marks, view.groundHeight);
    PaintTriangles(Ground::Bright);
    PaintMarks(signs, view.groundHeight);
    glDisable(GL_BLEND);

    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);  // z points away from the eye
    PaintParts();

    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // See-through things are tested against depth but leave none, or a near puff would cut away
    // those painted after it.
    glDepthMask(GL_FALSE);
    PaintTriangles(Ground::Above);
    PaintPuffs(puffs, false);
    glBlendFunc(GL_ONE, GL_ONE);
    PaintPuffs(lights, true);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
    Forget();
}

void WorldPainter::Forget() {
    for (Parts* all : {&parts, &shadows})
        for (std::vector<PartInstance>& each : *all) each.clear();
    marks.clear();
    signs.clear();
    covers.clear();
    vertices.clear();
    order.clear();
    batches.clear();
    puffs.clear();
    lights.clear();
    lamps.clear();
}

void WorldPainter::PaintShadows() {
    glBindFramebuffer(GL_FRAMEBUFFER, tools->shadowFrame);
    glViewport(0, 0, ShadowSize, ShadowSize);
    // Has to come before the scissor is on, so that the border is cleared to the far depth as
    // well.
    glClear(GL_DEPTH_BUFFER_BIT);
    // Whatever lies beyond the map is lit like its border: no shadow may reach that.
    glEnable(GL_SCISSOR_TEST);
    glScissor(2, 2, ShadowSize - 4, ShadowSize - 4);
    for (std::size_t i = 0; i < shadows.size(); ++i) {
        tools->solids[i].Send(shadows[i]);
        (IsBall(i) ? tools->ballShadow : tools->shadow).Use();
        tools->solids[i].Draw();
    }
    glDisable(GL_SCISSOR_TEST);
}

void WorldPainter::PaintParts() {
    glDepthRangef(0, 0.5f);
    for (std::size_t i = 0; i < parts.size(); ++i) {
        (i == 0 ? tools->boxes : IsBall(i) ? tools->balls : tools->cylinders).UseFor(tools->solids[i]);
        tools->solids[i].Draw();
    }
    // Now just the faces turned away from the eye are drawn. The solids already hold the nearer
    // depth, so ink is left where it stands out round their edges.
    glCullFace(GL_FRONT);
    for (std::size_t i = 0; i < parts.size(); ++i) {
        (IsBall(i) ? tools->ballInk : tools->ink).UseFor(tools->solids[i]);
        tools->solids[i].DrawOutlined();
    }
    glCullFace(GL_BACK);
    glDepthRangef(0, 1);
}

void WorldPainter::PaintGround(const WorldView& view) {
    tools->ground.Use();
    glUniform4f(tools->ground.Find("area"), view.centre.x, view.centre.z, view.reach * 8, view.groundHeight);
    glBindVertexArray(tools->quadArray);
    gl::DrawSquares(1);
}

void WorldPainter::PaintMarks(const std::vector<MarkInstance>& all, float height) {
    if (all.empty()) return;
    glBindBuffer(GL_ARRAY_BUFFER, tools->marks);
    // Runs twice for a picture through one buffer: glBufferData gives it new contents, and what
    // was drawn before keeps the old.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(all.size() * sizeof all[0]), all.data(), GL_STREAM_DRAW);
    tools->mark.Use();
    glUniform1f(tools->mark.Find("height"), height);
    glBindVertexArray(tools->markArray);
    gl::DrawSquares(int(all.size()));
}

void WorldPainter::SendTriangles() {
    if (order.empty()) return;
    // The binding of the index buffer belongs to the vertex array, which therefore has to be bound
    // first. One upload serves the three calls of PaintTriangles.
    glBindVertexArray(tools->meshArray);
    glBindBuffer(GL_ARRAY_BUFFER, tools->meshes);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof vertices[0]), vertices.data(),
                 GL_STREAM_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, tools->meshOrder);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(order.size() * sizeof order[0]), order.data(),
                 GL_STREAM_DRAW);
}

void WorldPainter::PaintTriangles(Ground place) {
    for (const Batch& batch : batches) {
        if (batch.place != place) continue;
        tools->mesh.Use();
        glBindVertexArray(tools->meshArray);
        glBindTexture(GL_TEXTURE_2D, batch.texture);
        glUniform1f(tools->mesh.Find("hasImage"), batch.texture != 0);
        glUniform1f(tools->mesh.Find("isLit"), batch.place == Ground::Lit);
        // The start is given in bytes: index 6 lies at 24.
        gl::DrawSolids(batch.count, GL_UNSIGNED_INT, std::size_t(batch.first) * sizeof order[0]);
    }
}

void WorldPainter::PaintPuffs(const std::vector<Puff>& discs, bool areLights) {
    if (discs.empty()) return;
    glBindBuffer(GL_ARRAY_BUFFER, tools->puffs);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(discs.size() * sizeof discs[0]), discs.data(), GL_STREAM_DRAW);
    tools->puff.Use();
    glUniform1f(tools->puff.Find("isLight"), areLights);
    glBindVertexArray(tools->puffArray);
    gl::DrawSquares(int(discs.size()));
}

}  // namespace rovane
