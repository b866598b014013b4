/*
 * Plays sounds through the mixer while it records and checks the tape, either by its written
 * report or by the samples of its sum. The mixer is reached through Single, and Record comes
 * before the sounds, since the tape is what the tests read afterwards. Tests that listen remember
 * how long the sum was, let time pass and look at what was added. The last two check the Limiter
 * by itself and compare the loudness of the game's effects with its music.
 */
#include "engine/audio/SoundTape.h"

#include <algorithm>
#include <cmath>

#include "TestScene.h"
#include "core/Host.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Loudness.h"
#include "engine/audio/Synthesizer.h"
#include "engine/resources/OpenContent.h"
#include "engine/resources/Resources.h"

using namespace rovane;

namespace {

Shared<AudioClip> Clip(const std::string& tone, const std::string& name = "test") {
    return AudioClip::ReadAsset({"sounds/" + name + ".json", R"({"tones": [)" + tone + "]}"});
}

}  // namespace

TEST(SoundTape, tells_what_was_heard_and_what_was_too_much) {
    TestScene scene;
    Resources::OpenSources("content");
    AudioMixer& mixer = Single<AudioMixer>();
    mixer.Record();
    // With a blend of 0 the same clip would be let through once at a time, and the three below
    // could not add up.
    const Ref<AudioSource> source = scene.Add<AudioSource>(R"({"spatialBlend": 0.5})");
    const Shared<AudioClip> loud = Clip(R"({"pitch": 1000, "hold": 0.4, "decay": 0.1, "volume": 0.9})");
    source->PlayOneShot(loud);
    scene.Advance(1);
    EXPECT_NE(mixer.GetTape()->Describe().find("cut off: 0.0 %"), std::string::npos);
    // Three sounds of volume 0.9 at the same moment are too much for the range, where one alone
    // had room.
    for (int i = 0; i < 3; ++i) source->PlayOneShot(loud);
    scene.Advance(1);
    const std::string text = mixer.GetTape()->Describe();
    // The count takes in the first one too: 1 + 3.
    EXPECT_NE(text.find("    4 "), std::string::npos) << text;
    EXPECT_EQ(text.find("cut off: 0.0 %"), std::string::npos) << text;
}

TEST(SoundTape, tells_what_drowned_and_what_found_no_room) {
    TestScene scene;
    Resources::OpenSources("content");
    AudioMixer& mixer = Single<AudioMixer>();
    mixer.Record();
    const Ref<AudioSource> source = scene.Add<AudioSource>();
    source->PlayOneShot(Clip(R"({"pitch": 700, "hold": 1, "volume": 0.9})", "loud"));
    // As high as the loud one and much quieter, so it is lost in it. The next is just as quiet but
    // three octaves up, 5600 against 700, and is still heard.
    source->PlayOneShot(Clip(R"({"pitch": 700, "hold": 0.4, "volume": 0.1})", "drowned"));
    source->PlayOneShot(Clip(R"({"pitch": 5600, "hold": 0.4, "volume": 0.1})", "apart"));
    mixer.NoteRefusal("late");
    scene.Advance(1);
    const std::string text = mixer.GetTape()->Describe();
    // Finds the line that ends with the name and returns its first 21 characters, which are three
    // columns of numbers, 5 + 8 + 8 wide: how often it was played, how often it drowned and how
    // often it was refused.
    const auto row = [&](const std::string& name) {
        const std::size_t end = text.find("  " + name + "\n"), begin = text.rfind('\n', end) + 1;
        return text.substr(begin, 21);
    };
    EXPECT_EQ(row("loud"), "    1       0       0");
    EXPECT_EQ(row("drowned"), "    1       1       0");
    EXPECT_EQ(row("apart"), "    1       0       0");
    // A refused sound gets a row although it was not played once.
    EXPECT_EQ(row("late"), "    0       0       1");
}

TEST(SoundTape, hears_no_effect_when_the_player_wants_none) {
    TestScene scene;
    AudioMixer& mixer = Single<AudioMixer>();
    mixer.Record();
    const Shared<AudioClip> clip = Clip(R"({"pitch": 1000, "hold": 0.4})");
    const Ref<AudioSource> source = scene.Add<AudioSource>(R"({"loop": true})");
    source->clip = clip;
    const auto isHeard = [&] {
        // An index, not an iterator: the sum grows while time passes and may move in memory.
        const std::size_t before = mixer.GetTape()->GetSum().size();
        scene.Advance(0.2f);
        const std::vector<float>& sum = mixer.GetTape()->GetSum();
        return std::any_of(sum.begin() + std::ptrdiff_t(before), sum.end(),
                           [](float each) { return each != 0; });
    };
    source->Play();
    EXPECT_TRUE(isHeard());
    Time::SetScale(0);
    // Gives the sound time to fade out before anybody listens; isHeard reports even one sample
    // that is not 0.
    scene.Advance(0.2f);
    EXPECT_FALSE(isHeard()) << "an engine stands still with the game";
    Time::SetScale(1);

    // Works from the next sample on, with no time to fade. The loop goes on unheard beside the two
    // new sounds, which is why making it music is enough to hear it again.
    mixer.effectsVolume = 0;
    Audio::PlayAt(clip, Vec3(0));
    Audio::PlayOnScreen(clip);
    EXPECT_FALSE(isHeard());
    source->isMusic = true;
    EXPECT_TRUE(isHeard());
}

TEST(SoundTape, what_is_stopped_fades_and_does_not_click) {
    TestScene scene;
    AudioMixer& mixer = Single<AudioMixer>();
    mixer.Record();
    const Ref<AudioSource> source = scene.Add<AudioSource>(R"({"loop": true})");
    source->clip = Clip(R"({"pitch": 1000, "hold": 2})");
    source->Play();
    // The highest sample of the time that passes. It has to be long enough to add samples, as
    // there is no highest one in an empty range.
    const auto hearNext = [&](float seconds) {
        const std::size_t before = mixer.GetTape()->GetSum().size();
        scene.Advance(seconds);
        const std::vector<float>& sum = mixer.GetTape()->GetSum();
        return *std::max_element(sum.begin() + std::ptrdiff_t(before), sum.end());
    };
    const float loudness = hearNext(0.5f);
    source->GetObject().SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
    // The source no longer counts as playing, but its sound must not break off: within the first
    // 0.02 s it is still more than half as loud, and a little later it is gone.
    const float afterwards = hearNext(0.02f);
    EXPECT_GT(afterwards, loudness * 0.5f);
    EXPECT_LT(afterwards, loudness);
    scene.Advance(0.2f);
    EXPECT_EQ(hearNext(0.1f), 0);
}

TEST(SoundTape, music_goes_on_where_it_stopped) {
    TestScene scene;
    AudioMixer& mixer = Single<AudioMixer>();
    mixer.Record();
    const Ref<AudioSource> source = scene.Add<AudioSource>(R"({"loop": true})");
    source->isMusic = true;
    source->clip = Clip(R"({"at": 1, "hold": 1})");  // begins with a silent second
    const auto isHeard = [&](float seconds) {
        const std::size_t before = mixer.GetTape()->GetSum().size();
        scene.Advance(seconds);
        const std::vector<float>& sum = mixer.GetTape()->GetSum();
        return std::any_of(sum.begin() + std::ptrdiff_t(before), sum.end(),
                           [](float each) { return each != 0; });
    };
    // The first round hears the clip from 0 to 0.6 s, which is silent. The second goes on from
    // there to 1.2 s and meets the tone at 1 s. Had Stop taken it back to the beginning, both
    // rounds would be silent.
    for (const bool isLater : {false, true}) {
        source->Play();
        EXPECT_EQ(isHeard(0.6f), isLater);
        source->Stop();
    }
}

TEST(Limiter, holds_a_sum_down_without_cutting_it_off) {
    Limiter limiter;
    float highest = 0, last = 0;
    for (int i = 0; i < Synthesizer::Rate; ++i) {
        // Half a second far above the 32,767 that a 16-bit sample can hold, then half a second
        // well below it.
        const bool isLoud = i < Synthesizer::Rate / 2;
        float left = (isLoud ? 90'000.f : 9'000.f) * std::sin(float(i) * 0.1f), right = left / 2;
        limiter.Hold(left, right);
        // Both sides have to be turned down by the same share, or the sound would wander to one
        // side.
        EXPECT_NEAR(right, left / 2, 1);
        highest = std::max(highest, left);
        // The last 1000 samples hold about 16 waves of some 63 samples each, so their highest is
        // the true height of the wave.
        if (i > Synthesizer::Rate - 1000) last = std::max(last, left);
    }
    EXPECT_LE(highest, 32'767);
    EXPECT_NEAR(last, 9'000, 300) << "what follows has its own loudness again";
}

/// A zombie that nobody hears over the music does not warn anybody.
TEST(Sounds, of_what_happens_are_louder_than_the_music_on_a_phone) {
    TestScene scene;
    Resources::OpenSources("content");
    const auto find = [](const std::string& name) { return AssetFile().Load<AudioClip>(name); };
    constexpr float lostOnTheWay = 3;  // from the middle of the picture
    const float music = Loudness::OnAverage(find("Music/Battle")->GetSamples());
    for (const Shared<Pack>& pack : Single<OpenContent>().packs)
        for (const std::string_view name : pack->GetPaths(AssetKindOf<AudioClip>())) {
            // Sounds that go on without end lie under the others and need not stand out from the
            // music.
            const bool neverStops = name.ends_with("Engine_Run") || name.ends_with("Rain");
            if (!name.starts_with("SFX") || name.ends_with("Knife") || neverStops) continue;
            // An effect is measured by its loudest tenth, so that a long, quiet end does not count
            // against it; the music is measured by its average.
            EXPECT_GT(Loudness::OfLoudestTenth(find(std::string(name))->GetSamples()), music + lostOnTheWay)
                << name;
        }
}
