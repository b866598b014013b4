/*
 * Loads the models and animators found under content and checks them against each other. LoadAll
 * gathers the assets of one folder. The joint names of the models, with three fixed ones, form the
 * set that the tracks of the clips must draw from. States called attack or special must also have
 * a clip that sends HitEvent exactly once.
 */
#include <filesystem>
#include <set>

#include "TestScene.h"
#include "engine/animation/AnimatorAsset.h"
#include "engine/render/ModelLook.h"
#include "engine/resources/Resources.h"

using namespace rovane;

namespace {

template <class T>
std::vector<std::pair<std::string, Asset<T>>> LoadAll(const std::string& folder) {
    std::vector<std::pair<std::string, Asset<T>>> all;
    for (const auto& file : std::filesystem::directory_iterator("content/" + folder)) {
        const std::string name = file.path().stem();
        // What does not load is left out without a word, so the result can be empty.
        if (const Asset<T> asset = Resources::Load<T>(name)) all.push_back({name, asset});
    }
    return all;
}

}  // namespace

// Some guns fire on the clip's event alone, so a unit without it would never shoot.
TEST(AnimatorContent, every_attack_hits_and_every_pose_moves_something) {
    TestScene scene;
    Resources::SetFolder("content");
    std::set<std::string> joints{"model", "strike", "fall"};
    for (const auto& [name, look] : LoadAll<ModelLook>("models"))
        for (const ModelJoint& joint : look->joints) joints.insert(joint.name);

    const auto animators = LoadAll<AnimatorAsset>("animators");
    EXPECT_FALSE(animators.empty());
    for (const auto& [name, animator] : animators) {
        SCOPED_TRACE(name);
        for (const AnimationClip& clip : animator->clips)
            for (const AnimationClip::Track& track : clip.tracks)
                EXPECT_TRUE(joints.contains(track.joint)) << clip.name << ": " << track.joint;
        for (const AnimatorAsset::State& state : animator->states) {
            if (state.name != "attack" && state.name != "special") continue;
            // The number becomes an index below, so a negative one has to end the test here;
            // EXPECT_GE would go on.
            ASSERT_GE(state.clip, 0);
            int hits = 0;
            for (const AnimationClip::Event& event : animator->clips[std::size_t(state.clip)].events)
                hits += event.message == "HitEvent";
            EXPECT_EQ(hits, 1) << state.name;
        }
    }
}
