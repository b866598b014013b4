/*
 * Draws a ModelLook in the place and pose of the moment. OnMoved adds up the way travelled;
 * strides, flashes and tosses are kept as start times and worked out from Time::Now() when
 * somebody asks. GetPlace and GetPose serve both Draw and the joint queries, so a weapon held by a
 * JointFollower agrees with the drawn hand.
 */
#include "engine/render/Model.h"

#include <algorithm>

#include "core/Time.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/render/Theme.h"
#include "engine/render/gl/PlaceModel.h"
#include "engine/render/gl/WorldPainter.h"

namespace rovane {

namespace {
constexpr float HaltTime = 0.15f;   // until the legs stand
constexpr float FirstStep = 0.3f;   // metres until the stride is full
constexpr float LongestStride = 2;  // in one move; beyond it the object was put somewhere else
constexpr float FlashLength = 0.16f, TossLength = 0.45f;
constexpr float RollHeight = 0.7f;  // metres in the air that a whole turn takes
}  // namespace

void Model::OnCreate() {
    static int created = 0;
    number = created++;
}

void Model::OnEnable() {
    Renderer::OnEnable();
    // Starts afresh, so a move made while disabled doesn't count as a step.
    lastPosition = GetObject().GetPosition();
    walking = 0;
}

void Model::OnMoved() {
    const Vec3 position = GetObject().GetPosition();
    const Vec3 way{position.x - lastPosition.x, 0, position.z - lastPosition.z};
    // Stored before the early return, or a jump to another place would be measured again at the
    // next move. Height is left out below: lifts and falls move no legs.
    lastPosition = position;
    const float length = Length(way);
    if (!strides || length == 0 || length > LongestStride) return;
    // Builds on what has faded since the last move. From a stand, moves of 0.1 m need three to
    // reach the full stride.
    walking = std::min(GetWalking() + length / FirstStep, 1.f);
    lastMove = Time::Now();
    // Walking backwards runs the legs in reverse; a step straight to the side counts as forward.
    distance += Dot(way, GetObject().GetForward()) < 0 ? -length : length;
}

float Model::GetWalking() const {
    // Moves come once a frame, so the first moments after one are part of the walk.
    return std::max(walking - std::max(Time::Now() - lastMove - 0.05f, 0.f) / HaltTime, 0.f);
}

void Model::Flash(const Color& flash) {
    flashColor = flash;
    flashTime = Time::Now();
}

// The object itself stays where it is: GetPlace only shows it elsewhere until the time is over.
void Model::Toss(float height, Vec3 way) {
    tossHeight = height;
    tossWay = way;
    tossTime = Time::Now();
}

void Model::SetPose(std::string_view joint, Vec3 angles, Vec3 offset) {
    if (joint == "strike") {
        strike = angles.x;
    } else if (joint == "fall") {
        fall = angles.x;
    } else if (const int index = look ? look->FindJoint(joint) : -1; index >= 0 || joint == "model") {
        // Each joint has one entry, and a new pose replaces the old one. Unknown names are
        // dropped, while "model" is kept under -1.
        for (Turn& turn : turns) {
            if (turn.joint != index) continue;
            turn = {index, angles, offset};
            return;
        }
        turns.push_back({index, angles, offset});
    }
}

void Model::ClearPoses() {
    turns.clear();
    strike = fall = 0;
}

ModelPose Model::GetPose() const {
    // Must come first: the player sets the poses that are read below.
    if (player) player->PoseModel();
    ModelPose pose;
    pose.distance = distance;
    pose.walking = GetWalking();
    pose.strike = strike;
    pose.fall = fall;
    pose.steer = steer;
    pose.aim = aim;
    for (const Turn& turn : turns) pose.turns.push_back({turn.joint, turn.angles, turn.offset});
    return pose;
}

Place3D Model::GetPlace() const {
    const Object& object = GetObject();
    const Vec3 scale =
        object.GetScale() * (look && look->isFigure ? Theme::GetNumber("world.figureScale") : 1);
    const float toss = Clamp01((Time::Now() - tossTime) / TossLength);
    const bool isInAir = toss < 1;
    const Quat rotation = object.GetRotation();
    const bool rolls = isInAir && tossHeight > RollHeight;
    // One whole turn backwards during the flight, so it lands as upright as it started.
    glm::mat3 turn = ToMatrix(rolls ? rotation * Euler(-360 * toss, 0, 0) : rotation);
    for (int i = 0; i < 3; ++i) turn[i] *= scale[i];
    if (!isInAir) return {turn, object.GetPosition()};
    const Vec3 middle(0, look ? look->high.y / 2 : 0, 0);  // it turns about this
    // A parabola: 0 at both ends and the full `tossHeight` halfway, as 4 * 0.5 * 0.5 is 1.
    const float height = tossHeight * 4 * toss * (1 - toss);
    const Vec3 place = object.GetPosition() - tossWay * (1 - toss) + Vec3(0, height, 0);
    // Shifts the place so that the middle stays on the curve while the rest turns about it. `turn`
    // already holds the scale, so `middle` goes in unscaled there.
    return {turn, rolls ? place + middle * scale.y - turn * middle : place};
}

Place3D Model::GetJoint(std::string_view name) const {
    const int index = look ? look->FindJoint(name) : -1;
    if (index < 0) return GetPlace();
    std::vector<Place3D> joints;
    // Each call places all joints anew, so asking for many of them costs as much as drawing poses
    // many times.
    PlaceJoints(*look, GetPlace(), GetPose(), joints);
    return joints[std::size_t(index)];
}

Vec3 Model::GetJointPosition(std::string_view joint) const {
    return GetJoint(joint).at;
}

Quat Model::GetJointRotation(std::string_view joint) const {
    const Place3D place = GetJoint(joint);
    return Facing(place.turn[2], place.turn[1]);
}

Vec3 Model::GetSeat(int index) const {
    const bool isKnown = look && index >= 0 && index < int(look->seats.size());
    return isKnown ? GetPlace() * look->seats[std::size_t(index)] : GetObject().GetPosition();
}

Bounds Model::GetBounds() const {
    if (!look) return {GetObject().GetPosition(), Vec3(0)};
    return BoundsAround(look->low, look->high);
}

void Model::Draw(WorldPainter& painter) {
    if (!look) return;
    static std::vector<std::uint32_t> palette;  // kept for its memory
    palette.clear();
    const float flash = Clamp01(1 - (Time::Now() - flashTime) / FlashLength);
    // Models take the sets of clothes in turn as they are created: with three sets, number 4 wears
    // set 1. Each set has the length and order of `colors`, so `colorNames[i]` fits both.
    const std::vector<Color>& paints =
        look->clothes.empty() ? look->colors : look->clothes[std::size_t(number) % look->clothes.size()];
    for (std::size_t i = 0; i < paints.size(); ++i) {
        const int own = colors ? colors.IndexOf(look->colorNames[i]) : -1;
        // Even a fresh flash leaves a fifth of the paint visible, and it fades evenly to nothing
        // within 0.16 s.
        const Color paint =
            Lerp(own < 0 ? paints[i] : colors.At(own).value, flashColor, 0.8f * flashColor.a * flash);
        palette.push_back(PackColor({paint.r * tint.r, paint.g * tint.g, paint.b * tint.b, tint.a}));
    }
    PlaceModel(painter, *look, GetPlace(), GetPose(),
               {.colors = palette.data(),
                .ink = 1,
                .glow = std::max(glow, 0.5f * flash),
                .castsShadow = castsShadow});
}

void Model::Describe(Class<Model>& c) {
    c.Base<Renderer>();
    FIELD(look).Needed();
    FIELD(colors);
    FIELD(tint);
    FIELD(glow).Range(0, 1);
    FIELD(castsShadow);
    FIELD(strides);
    FIELD(strike).Range(0, 1);
    FIELD(fall).Range(0, 1);
    FIELD(steer);
    FIELD(aim);
}
COMPONENT(Model);

}  // namespace rovane
