/*
 * Checks when an AudioSource says that it is playing, which goes by the length of its clips and
 * needs no listener. The clips are made from a line of JSON: a decay of 0.998 gives a sound of
 * about a second, 0.498 one of half a second. Play uses the source's clip, and PlayOneShot the one
 * handed to it.
 */
#include "engine/audio/AudioSource.h"

#include "TestScene.h"

using namespace rovane;

namespace {

struct AudioSourceTest : testing::Test {
    TestScene scene;
    Ref<AudioSource> source = scene.Add<AudioSource>();
    Shared<AudioClip> second = Clip("0.998"), half = Clip("0.498");

    static Shared<AudioClip> Clip(const std::string& decay) {
        return AudioClip::ReadAsset({"sounds/test.json", R"({"tones": [{"decay": )" + decay + "}]}"});
    }
};

}  // namespace

TEST_F(AudioSourceTest, sounds_take_their_time_though_nobody_hears_them) {
    source->clip = second;
    source->Play();
    source->PlayOneShot(half);
    // The half second is over by now and the full one is not, so the source counts as playing
    // until its last sound ends.
    scene.Advance(0.8f);
    EXPECT_TRUE(source->IsPlaying());
    Time::SetScale(0);  // a paused game does not pause its music
    scene.Advance(0.3f);
    EXPECT_FALSE(source->IsPlaying());

    source->loop = true;
    source->Play();
    scene.Advance(5);
    EXPECT_TRUE(source->IsPlaying());
    source->Stop();
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioSourceTest, a_hidden_object_is_silent) {
    source->clip = second;
    source->Play();
    source->GetObject().SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
    // Sounds begun on a hidden object are dropped, not saved up for later.
    source->PlayOneShot(second);
    EXPECT_FALSE(source->IsPlaying());
    source->playsOnEnable = true;
    source->GetObject().SetActive(true);
    EXPECT_TRUE(source->IsPlaying());
}

TEST_F(AudioSourceTest, the_same_sound_comes_once_at_a_time_on_the_screen) {
    const Ref<AudioSource> other = scene.Add<AudioSource>();
    source->PlayOneShot(second);
    other->PlayOneShot(second);
    // The first source began the same clip at the same moment.
    EXPECT_FALSE(other->IsPlaying());
    other->spatialBlend = 1;  // elsewhere in the world it is another one
    other->PlayOneShot(second);
    EXPECT_TRUE(other->IsPlaying());
    // Without this the sound in the world would still be playing and the last check would prove
    // nothing.
    other->Stop();
    // The first source still has most of its second to go, so a short distance in time is enough,
    // not the end of the sound.
    scene.Advance(0.1f);
    other->spatialBlend = 0;
    other->PlayOneShot(second);
    EXPECT_TRUE(other->IsPlaying());
}

TEST_F(AudioSourceTest, a_clip_that_is_missing_is_silent) {
    source->Play();
    source->PlayOneShot(nullptr);
    EXPECT_FALSE(source->IsPlaying());
}
