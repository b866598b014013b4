/*
 * Checks that of two engine voices only the first is heard, that it fades to a lower volume, and
 * that the second takes over at that volume once the first is switched off.
 */
#include "battle/vehicles/EngineVoice.h"

#include "TestScene.h"
#include "engine/audio/AudioSource.h"

namespace rovane {
namespace {

TEST(EngineVoice, of_a_column_is_one_and_grows_softer) {
    TestScene scene;
    const std::vector<Ref<Object>> column = scene.Load(R"({"objects": [
        {"id": "first", "components": [{"is": "AudioSource", "set": {"volume": 0.8}}, {"is": "EngineVoice"}]},
        {"id": "second", "components": [{"is": "AudioSource", "set": {"volume": 0.8}}, {"is": "EngineVoice"}]}]})");
    const Ref<AudioSource> first = column[0]->Get<AudioSource>(), second = column[1]->Get<AudioSource>();
    scene.Frame();
    EXPECT_GT(first->volume, 0.7f);
    EXPECT_EQ(second->volume, 0);
    scene.Advance(5);
    // 0.4 of the volume it was given: 0.8 * 0.4 = 0.32.
    EXPECT_NEAR(first->volume, 0.32f, 0.01f);
    column[0]->SetActive(false);
    scene.Frame();
    EXPECT_NEAR(second->volume, 0.32f, 0.01f) << "it takes over as softly";
}

}  // namespace
}  // namespace rovane
