/*
 * Turns an effect file into a list of sources and draws their particles from the clock alone.
 * ReadAsset checks the sources once. Play then fixes a start time and a seed, and Draw works out
 * in each frame which particles are in the air, so no particle is stored. DrawOne gets a number
 * and an age, and finds place, colour and size by hashing that number. The same number must
 * therefore go with the same particle in every frame. The time of the last wide flash is shared by
 * all effects.
 */
#include "engine/render/Particles.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "core/Host.h"
#include "core/Json.h"
#include "core/Time.h"
#include "engine/render/gl/WorldLight.h"
#include "engine/render/gl/WorldPainter.h"

namespace rovane {

using Source = ParticleEffect::Source;

namespace {

/// A number from 0 to 1 that belongs to one particle: where it flies needs no memory.
float ShareOf(int particle, int salt) {
    // The same particle and salt give the same share in each frame, which keeps a flight steady.
    // Whoever needs two independent properties must use two salts.
    std::uint32_t h = std::uint32_t(particle) * 2654435761u + std::uint32_t(salt) * 40503u;
    h = (h ^ h >> 15) * 2246822519u;
    return float((h ^ h >> 13) & 0xffff) / 65535;
}

// Spreads the colours evenly over the life. With three of them, a share of 0.75 is place 1.5,
// halfway between the second and the third. At share 1 both indices stop at the last colour, so
// nothing is read past the end.
Color At(const std::vector<Color>& colors, float share) {
    if (colors.empty()) return {};
    const float place = Clamp01(share) * float(colors.size() - 1);
    const std::size_t first = std::min(std::size_t(place), colors.size() - 1);
    return Lerp(colors[first], colors[std::min(first + 1, colors.size() - 1)], place - float(first));
}

/// Members of one type, by their keys.
template <class T>
struct Member {
    std::string_view key;
    T Source::* place;
};
// The keys are those of the files and may differ from the member, as "light" does for isLight. A
// further member of a listed type needs just a row in its table.
constexpr Member<float> numbers[] = {{"delay", &Source::delay},   {"spread", &Source::spread},
                                     {"around", &Source::around}, {"gravity", &Source::gravity},
                                     {"drag", &Source::drag},     {"length", &Source::length}};
constexpr Member<Vec2> ranges[] = {
    {"life", &Source::life}, {"speed", &Source::speed}, {"size", &Source::size}};
constexpr Member<Vec3> points[] = {{"toward", &Source::toward}, {"at", &Source::at}};
constexpr Member<bool> switches[] = {
    {"light", &Source::isLight}, {"flat", &Source::isFlat}, {"staysBehind", &Source::staysBehind}};

// Gives a pointer into the source itself, so ReadMember can write through it; null means that the
// key belongs to another table.
template <class T, std::size_t count>
T* Find(const Member<T> (&members)[count], Source& source, std::string_view key) {
    for (const Member<T>& member : members)
        if (member.key == key) return &(source.*member.place);
    return nullptr;
}

// The index becomes the enum value, so the names must stay in the order of Source::Shape.
Source::Shape ReadShape(std::string_view name) {
    constexpr std::string_view names[] = {"soft", "ball", "star", "ring", "streak", "arc"};
    const auto found = std::find(std::begin(names), std::end(names), name);
    if (found == std::end(names)) throw Json::Error("unknown shape '" + std::string(name) + "'");
    return Source::Shape(found - std::begin(names));
}

std::vector<Color> ReadColors(Json::Node list) {
    std::vector<Color> colors;
    for (int i = 0; i < list.Count(); ++i) {
        const std::optional<Color> color = ParseHexColor(list[i].Text());
        if (!color) throw Json::Error("no colour '" + std::string(list[i].Text()) + "'");
        colors.push_back(*color);
    }
    return colors;
}

// Tries the tables first, then the keys that need a conversion or a limit. An unknown key throws,
// so a misspelt one does not pass unnoticed.
void ReadMember(Source& source, std::string_view key, Json::Node value) {
    if (float* const number = Find(numbers, source, key))
        *number = float(value.Number());
    else if (Vec2* const range = Find(ranges, source, key))
        *range = value.IsArray() ? Vec2(value[0].Number(), value[1].Number()) : Vec2(float(value.Number()));
    else if (Vec3* const point = Find(points, source, key))
        *point = Vec3(value[0].Number(), value[1].Number(), value[2].Number());
    else if (bool* const isOn = Find(switches, source, key))
        *isOn = value.Bool();
    else if (key == "shape")
        source.shape = ReadShape(value.Text());
    else if (key == "burst")
        source.burst = int(std::clamp<std::int64_t>(value.Integer(), 0, 500));
    else if (key == "rate")
        source.rate = std::clamp(float(value.Number()), 0.f, 200.f);
    else if (key == "colors")
        source.colors = ReadColors(value);
    else
        throw Json::Error("unknown '" + std::string(key) + "'");
}

Source ReadSource(Json::Node node) {
    if (!node.IsObject()) throw Json::Error("no object");
    Source source;
    for (int i = 0; i < node.Count(); ++i) ReadMember(source, node.KeyAt(i), node.ValueAt(i));
    // DrawOne divides by a life drawn from this range, so it must begin above 0. GetLength takes
    // the second value as the longest life, so that one may not be smaller.
    if (source.life.x <= 0 || source.life.y < source.life.x)
        throw Json::Error("life: from above 0 to no less");
    return source;
}

}  // namespace

// Counts from the start, without regard to rate; IsPlaying adds it to the stop time for sources
// that go on. A life of up to 1 after a delay of 0.5 outlasts one of up to 1.2 without delay: 1.5.
float ParticleEffect::GetLength() const {
    float length = 0;
    for (const Source& source : sources) length = std::max(length, source.delay + source.life.y);
    return length;
}

Shared<ParticleEffect> ParticleEffect::ReadAsset(const AssetFile& file) {
    const Shared<ParticleEffect> effect = New<ParticleEffect>();
    const Json::Document document(file.bytes);
    for (int i = 0; i < document.Root().Count(); ++i) {
        try {
            effect->sources.push_back(ReadSource(document.Root()[i]));
        } catch (const Json::Error& error) {
            // The error is thrown again with the index of the source in front, so that its place
            // in the list can be found.
            throw Json::Error("[" + std::to_string(i) + "]: " + error.what());
        }
    }
    if (effect->sources.empty()) throw Json::Error("no list of sources");
    return effect;
}

/// When an explosion has lit up the place last.
struct LastFlash {
    // Long ago, so that the first explosion may flash.
    float time = -1e9f;
};

/// More than three flashes in a second can give people fits. Of explosions that follow each other faster only
/// some light up the place; those of one moment are one flash.
static bool MayFlash(const ParticleEffect& effect) {
    constexpr float Wide = 4, Moment = 0.07f, Pause = 0.8f;  // metres, seconds
    const auto isWide = [](const Source& source) {
        return source.isLight && source.burst > 0 && source.size.y > Wide;
    };
    // Effects without a wide light pass freely and leave the shared time alone, so they do not use
    // up a flash.
    if (std::ranges::none_of(effect.sources, isWide)) return true;
    float& last = Single<LastFlash>().time;
    const float since = Time::Now() - last;
    // A refused flash does not move the time. With explosions at 0, 0.05, 0.5 and 0.8 seconds, the
    // first two flash as one, the third does not, and the fourth does.
    if (since >= Pause) last = Time::Now();
    return since >= Pause || since < Moment;
}

void Particles::Play() {
    static int plays = 0;
    // A new number for each run, so that the same effect does not look alike twice.
    seed = ++plays;
    // Asked once for a run and kept, since MayFlash changes the shared time when it grants a
    // flash.
    flashes = !effect || MayFlash(*effect);
    startTime = Time::Now();
    stopTime = 1e9f;
}

void Particles::Stop() {
    // The earlier time wins, so a second Stop does not prolong the stream. Bursts do not look at
    // it.
    stopTime = std::min(stopTime, Time::Now());
}

bool Particles::IsPlaying() const {
    if (!effect || startTime < 0) return false;
    // With a steady source the end counts from Stop, and until then stopTime lies far ahead.
    // Bursts alone count from the start.
    const bool goesOn = std::any_of(effect->sources.begin(), effect->sources.end(),
                                    [](const Source& source) { return source.rate > 0; });
    const float end = goesOn ? stopTime : startTime;
    return Time::Now() < end + effect->GetLength();
}

void Particles::OnEnable() {
    Renderer::OnEnable();
    lastPosition = GetObject().GetPosition();
    velocity = Vec3(0);
    // Forgets an earlier run. This must come before Play, which sets both times.
    startTime = stopTime = -1e9f;
    if (playsOnEnable) Play();
}

void Particles::OnMoved() {
    const Vec3 position = GetObject().GetPosition();
    // At least one frame, so that a second move within the same frame does not divide by a tiny
    // time.
    const float passed = std::max(Time::Now() - lastMove, Time::Delta());
    if (passed > 0) velocity = (position - lastPosition) / passed;
    // A jump of 2 metres in 0.05 seconds would be 40 a second; dust must not be strewn along it.
    if (Length(velocity) > 30) velocity = Vec3(0);  // it was put there
    lastPosition = position;
    lastMove = Time::Now();
}

Bounds Particles::GetBounds() const {
    // An estimate that ignores the sources. With both scales at 1 it is 8 along each axis; a small
    // sizeScale does not shrink it.
    return {GetObject().GetPosition(), Vec3(6 + 2 * lengthScale) * std::max(sizeScale, 1.f)};
}

void Particles::Draw(WorldPainter& painter) {
    if (!effect) return;
    const float now = Time::Now() - startTime, end = stopTime - startTime;
    for (std::size_t k = 0; k < effect->sources.size(); ++k) {
        const Source& source = effect->sources[k];
        // Sets runs and sources apart, so that particle i of one does not fly like particle i of
        // the next.
        const int salt = seed * 997 + int(k) * 7919;
        for (int i = 0; i < source.burst; ++i) DrawOne(painter, source, salt + i, now - source.delay);
        if (source.rate <= 0) continue;
        // Only those that may still be in the air.
        const float since = now - source.delay;
        // At rate 10, a life of up to 1 and 3.05 seconds gone, this starts at 21 and the loop ends
        // at 30. Number i was born at i / rate, and none is born after the stop.
        const int first = std::max(int(std::ceil((since - source.life.y) * source.rate)), 0);
        for (int i = first; float(i) / source.rate <= std::min(since, end - source.delay); ++i)
            DrawOne(painter, source, salt + i, since - float(i) / source.rate);
    }
}

/// The trail of a blow: its head runs ahead, and what lies behind grows thin.
static void DrawArc(WorldPainter& painter, const Source& source, Vec3 at, Quat turn, float radius,
                    float share, const Color& color) {
    constexpr int Steps = 8;
    // The head arrives at share 0.4, while the tail sets off at 0.375 and arrives at 1. With a
    // spread of 60, the trail at share 0.2 reaches from 60 to 0 degrees.
    const float head = Clamp01(share * 2.5f), tail = Clamp01(share * 1.6f - 0.6f);
    std::array<MeshVertex, 2 * (Steps + 1)> corners;
    std::array<int, 6 * Steps> order;
    int next = 0;
    const std::uint32_t paint = PackColor(color);
    for (int i = 0; i <= Steps; ++i) {
        const float along = float(i) / Steps;
        const float angle = glm::radians(Lerp(source.spread, -source.spread, Lerp(tail, head, along)));
        const Vec3 out(std::sin(angle), 0, std::cos(angle));
        // Corners go in pairs, outer then inner. The inner one meets the outer at the tail and is
        // a full length away at the head.
        corners[std::size_t(2 * i)] = {at + turn * (out * radius), {along, 0}, paint};
        corners[std::size_t(2 * i + 1)] = {
            at + turn * (out * (radius - source.length * along)), {along, 0}, paint};
    }
    for (int i = 0; i < Steps; ++i)
        for (const int corner : {0, 1, 2, 2, 1, 3}) order[std::size_t(next++)] = 2 * i + corner;
    painter.AddTriangles(corners, order, 0, WorldPainter::Ground::Above);
}

void Particles::DrawOne(WorldPainter& painter, const Source& source, int number, float age) const {
    const auto chance = [&](int salt) { return ShareOf(number, salt); };
    const float life = source.life.x + (source.life.y - source.life.x) * chance(1);
    if (age < 0 || age >= life) return;
    const Object& object = GetObject();
    const float share = age / life, scale = object.GetScale().y * sizeScale;

    // A way somewhere inside the cone, and where that leads in this time.
    const float turn = chance(2) * 360, off = std::sqrt(chance(3)) * source.spread;
    // Read from the right: forward is tilted by off, rolled by turn, faced along toward and then
    // turned with the object.
    const Vec3 way =
        object.GetRotation() * (Facing(source.toward) * Euler(0, 0, turn) * Euler(off, 0, 0) * Vec3(0, 0, 1));
    const float speed = source.speed.x + (source.speed.y - source.speed.x) * chance(4);
    // Seconds of full speed that the way is worth. With drag 2, one second counts as about 0.43,
    // and it never exceeds 0.5. No drag needs its own case, as it would divide by zero.
    const float travelled = source.drag > 0 ? (1 - std::exp(-source.drag * age)) / source.drag : age;
    const float angle = chance(5) * 6.2831853f, out = std::sqrt(chance(6)) * source.around;
    Vec3 at = object.ToWorld(source.at + Vec3(std::cos(angle), 0, std::sin(angle)) * out * sizeScale);
    at += way * (speed * travelled * scale);
    at.y -= 0.5f * source.gravity * age * age * scale;
    // The start was taken from where the object is now, so the object's way since then is taken
    // off again: at 5 metres a second, 2 metres for an age of 0.4. Velocity keeps its last value
    // at rest, hence the look at lastMove.
    if (source.staysBehind && Time::Now() - lastMove < 0.1f) at -= velocity * age;

    Color color = At(source.colors, share);
    color = {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
    float size = Lerp(source.size.x, source.size.y, share) * scale;
    if (source.shape == Source::Shape::Ball) {  // solid things shrink away: their outlines would show through
        // Fading becomes shrinking: an alpha of 0.25 gives half the radius, drawn opaque.
        size *= std::sqrt(color.a);
        color.a = 1;
    }
    // A refused flash also skips the lamp below, so it does not light its surroundings.
    if (source.isLight && !flashes)
        size *= 0.4f;  // it shines on its own fire alone
    else if (source.isLight && source.shape == Source::Shape::Soft && size > 0.6f)  // lights what is near
        painter.AddLamp({.at = at + Vec3(0, 0.8f, 0),
                         .range = size * 3,
                         .color = Linear(color, color.a * 1.6f),
                         .isFlash = true});
    // Here size is the radius of the sweep, and the random way only moves its centre.
    if (source.shape == Source::Shape::Arc)
        return DrawArc(painter, source, at, object.GetRotation() * Facing(source.toward), size, share, color);
    if (source.shape != Source::Shape::Streak) {
        painter.AddPuff({at, size, angle, float(source.shape), source.isFlat ? 1.f : 0.f, PackColor(color)},
                        source.isLight);
        return;
    }
    const Vec3 end = at + way * (source.length * lengthScale * object.GetScale().z);
    // Square to both the streak and the view, so that the flat strip turns its face to the eye. It
    // starts at 0.3 of the width that it has at its far end.
    const Vec3 side = Normalized(Cross(end - at, painter.view->eye - at)) * size;
    const std::uint32_t paint = PackColor(color);
    const MeshVertex corners[] = {{at - side * 0.3f, {0, 0}, paint},
                                  {at + side * 0.3f, {0, 0}, paint},
                                  {end - side, {1, 0}, paint},
                                  {end + side, {1, 0}, paint}};
    const int order[] = {0, 1, 2, 2, 1, 3};
    painter.AddTriangles(corners, order, 0, WorldPainter::Ground::Above);
}

void Particles::Describe(Class<Particles>& c) {
    c.Base<Renderer>();
    FIELD(effect);
    FIELD(playsOnEnable);
    FIELD(lengthScale);
    FIELD(sizeScale);
    FIELD(tint);
    METHOD(Play);
    METHOD(Stop);
}
COMPONENT(Particles);

}  // namespace rovane
