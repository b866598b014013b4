/*
 * Checks how a model's look is read from JSON and how its joints move while it walks or strikes a
 * pose. Read hands text to ModelLook without a file on disk, and the tests then look at the joints
 * and parts, or put the look on a Model and ask where its joints are. Walker is the figure they
 * share; its numbers are the basis of the expected values.
 */
#include "engine/render/Model.h"

#include <cmath>

#include "TestScene.h"
#include "core/Json.h"

using namespace rovane;

namespace {

Shared<ModelLook> Read(std::string_view text) {
    AssetFile file;
    file.path = "models/test.json";
    file.bytes = text;
    return ModelLook::ReadAsset(file);
}

// Gives the message of the error, or an empty string if the text was read without one. Exceptions
// of other types pass through and fail the test.
std::string ErrorOf(std::string_view text) {
    try {
        Read(text);
    } catch (const Json::Error& error) {
        return error.what();
    }
    return "";
}

/// Two legs that swing, an arm with a hand.
const char* const Walker = R"({
    "colors": {"skin": "#ff8040"}, "seats": [[0, 1, -1]],
    "joints": {"hand": {"at": [0, -0.5, 0], "on": "arm_R"}, "arm_L": {"at": [-0.4, 1.2, 0], "strike": -90},
               "leg_L": {"at": [-0.2, 0.7, 0], "swing": 30}},
    "parts": [{"on": "leg_L", "box": [0.2, 0.7, 0.2], "at": [0, -0.35, 0], "color": "skin", "mirror": true},
              {"on": "arm_L", "box": [0.2, 0.5, 0.2], "at": [0.1, -0.25, 0], "color": "skin", "mirror": true}]})";

}  // namespace

TEST(ModelLook, a_mirrored_part_hangs_on_the_other_joint_half_a_stride_later) {
    const Shared<ModelLook> look = Read(Walker);
    ASSERT_EQ(look->parts.size(), 4u);
    const int left = look->FindJoint("leg_L"), right = look->FindJoint("leg_R");
    ASSERT_GE(right, 0);
    // Walker describes only the left side. Mirroring makes the right joints and flips the sign of
    // x: the leg goes from -0.2 to 0.2, and the arm's part from 0.1 to -0.1.
    EXPECT_FLOAT_EQ(look->joints[std::size_t(right)].at.x, 0.2f);
    EXPECT_FLOAT_EQ(look->joints[std::size_t(right)].phase, look->joints[std::size_t(left)].phase + 0.5f);
    EXPECT_EQ(look->FindJoint("arm"), look->FindJoint("arm_R"));
    EXPECT_FLOAT_EQ(look->parts[3].at.x, -0.1f);
    // The file names the hand first, but a joint needs its parent's place.
    EXPECT_LT(look->FindJoint("arm_R"), look->FindJoint("hand"));
}

TEST(ModelLook, errors_name_the_place) {
    const struct {
        const char* text;
        const char* error;
    } cases[] = {
        {R"({"colors": {"a": "red"}})", "colors.a: no colour"},
        {R"({"colors": {"a": "#ffffff"}, "parts": [{"box": [1, 1, 1], "color": "b"}]})",
         "parts[0]: unknown colour 'b'"},
        {R"({"colors": {"a": "#ffffff"}, "parts": [{"bax": [1, 1, 1], "color": "a"}]})",
         "parts[0]: unknown 'bax'"},
        {R"({"colors": {"a": "#ffffff"}, "parts": [{"box": [1, 1], "color": "a"}]})",
         "parts[0]: no three numbers"},
        {R"({"joints": {"a": {"on": "b"}}})", "joints.b: unknown joint"},
        {R"({"joints": {"a": {"on": "b"}, "b": {"on": "a"}}})", "joints.b: unknown joint"},
    };
    // The message names the joint that is asked for, not the one asking. Two joints that hang on
    // each other give the same message as a parent that does not exist.
    for (const auto& each : cases) EXPECT_EQ(ErrorOf(each.text), each.error) << each.text;
}

TEST(Model, strides_by_the_way_walked_and_stands_still_afterwards) {
    TestScene scene;
    const Ref<Model> model = scene.Add<Model>();
    model->look = Read(Walker);
    // The leg is 0.7 long and hangs down from its joint, so this is the sole.
    const auto footOf = [&](const char* leg) {
        return model->GetJointPosition(leg) + model->GetJointRotation(leg) * Vec3(0, -0.7f, 0);
    };
    const auto walk = [&](float metres) {
        // The small allowance keeps rounding from adding a step: 0.4 m takes exactly four frames.
        for (float way = 0; way < metres - 0.001f; way += 0.1f) {
            model->GetObject().SetPosition(model->GetObject().GetPosition() + Vec3(0, 0, 0.1f));
            scene.Frame();
        }
    };
    walk(0.4f);  // a quarter of 1.6 m
    // At a swing of 30 degrees each foot is 0.7 * sin(30) = 0.35 from the middle, one ahead and
    // one behind, so they are up to 0.7 apart.
    const float apart = footOf("leg_L").z - footOf("leg_R").z;
    EXPECT_GT(std::abs(apart), 0.6f);
    walk(0.8f);  // the other foot is in front now
    EXPECT_NEAR(footOf("leg_L").z - footOf("leg_R").z, -apart, 0.05f);
    scene.Advance(0.5f);
    EXPECT_NEAR(footOf("leg_L").z, footOf("leg_R").z, 0.001f);

    model->GetObject().SetPosition({0, 0, 50});  // put elsewhere, as pools do: no step
    scene.Frame();
    EXPECT_NEAR(footOf("leg_L").z, footOf("leg_R").z, 0.001f);
}

TEST(Model, poses_move_the_hand_and_end_with_the_clip) {
    TestScene scene;
    const Ref<Model> model = scene.Add<Model>();
    model->look = Read(Walker);
    const Vec3 rest = model->GetJointPosition("hand");
    // The shoulder is at 1.2 and the hand hangs 0.5 below it.
    EXPECT_NEAR(rest.y, 0.7f, 0.001f);
    // The pose is multiplied by the joint's own strike of -90, which the right arm has from the
    // left one by mirroring. The hand, 0.5 below the shoulder, thus comes to lie 0.5 in front of
    // it. The pose "arm" further down takes the degrees directly, and the clearing in between
    // keeps the two from mixing.
    model->SetPose("strike", Vec3(1, 0, 0));
    EXPECT_NEAR(model->GetJointPosition("hand").z, 0.5f, 0.001f);  // stretched forward
    model->ClearPoses();
    model->SetPose("arm", Vec3(-90, 0, 0));
    EXPECT_NEAR(model->GetJointPosition("hand").z, 0.5f, 0.001f);
    model->SetPose("tail", Vec3(90, 0, 0));  // has none
    model->ClearPoses();
    EXPECT_LT(Distance(model->GetJointPosition("hand"), rest), 0.001f);
    EXPECT_LT(Distance(model->GetSeat(0), Vec3(0, 1, -1)), 0.001f);
}
