/*
 * Turns small scores into samples or notes and checks pitch, timing, length and loops. WithPattern
 * wraps a pattern in a score with one track, and PitchOf measures what was rendered without
 * knowing the note. Samples come in pairs, left and right, so sizes are twice the rate for each
 * second. The AudioClip tests go through JSON instead and check the takes, the error texts and the
 * rendering beside the game.
 */
#include "engine/audio/Synthesizer.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "TestScene.h"
#include "core/Json.h"
#include "engine/audio/AudioClip.h"

using namespace rovane;

namespace {

Score WithPattern(const std::string& pattern, Wave wave = Wave::Sine) {
    Score score;
    score.tempo = 60;  // a sixteenth is a quarter of a second
    Tone tone;
    tone.wave = wave;
    tone.decay = 0.5f;
    Track track;
    track.tones = {tone};
    track.patterns.Set("a", pattern);
    track.play = "a";
    score.tracks = {track};
    return score;
}

/// Of the left side, from how well it fits itself one period later.
float PitchOf(const std::vector<std::int16_t>& samples) {
    constexpr int from = 4000, window = 6000;
    std::vector<double> differences;
    for (int lag = 20; lag < 700; ++lag) {
        double sum = 0;
        for (int i = from; i < from + window; ++i)
            sum += std::abs(double(samples[std::size_t(i) * 2]) - samples[std::size_t(i + lag) * 2]);
        differences.push_back(sum);
    }
    // The differences start low, because a wave hardly changes within a few samples, and dip again
    // at each multiple of the period. So the search climbs past half the range, goes down to the
    // first deep dip and then to its bottom. Taking the least of all could give two periods, an
    // octave too low.
    const double least = *std::min_element(differences.begin(), differences.end());
    const double most = *std::max_element(differences.begin(), differences.end());
    std::size_t best = 0;  // the first period: neither the beginning nor the second
    while (differences[best] < least + (most - least) * 0.5) ++best;
    while (differences[best] > least + (most - least) * 0.12) ++best;
    while (best + 1 < differences.size() && differences[best + 1] < differences[best]) ++best;
    // The list starts at a lag of 20: index 80 is a period of 100 samples.
    return Synthesizer::Rate / float(best + 20);
}

}  // namespace

TEST(Synthesizer, notes_have_their_pitch) {
    for (const Wave wave : {Wave::Sine, Wave::Saw, Wave::String}) {
        const struct {
            const char* note;
            float pitch;
        } cases[] = {{"A4", 440}, {"E2", 82.41f}, {"Bb3", 233.1f}, {"F#5", 739.99f}};
        // Lags are whole samples, so high notes are measured less finely: for a period of 60
        // samples, half a sample is 0.8 %. The tolerance of 1.2 % is still far less than a
        // semitone, which is about 6 %.
        for (const auto& each : cases)
            EXPECT_NEAR(PitchOf(Synthesizer::Render(WithPattern(each.note, wave))), each.pitch,
                        each.pitch * 0.012f)
                << each.note << " " << NameOf(wave);
    }
}

TEST(Synthesizer, a_pattern_says_when_and_how_long) {
    // Each sign is a quarter of a second and the bar line takes no time. A4 is held over one dash,
    // 0.5 s. After the rest the chord comes as the fourth sign, at 0.75 s, and its two dashes make
    // it 0.75 s long. It counts as two notes, the second being E5, 7 semitones above A4 and louder
    // for its "!".
    const Synthesizer::Piece piece = Synthesizer::Read(WithPattern("A4 - | . C5+E5! -  -"));
    ASSERT_EQ(piece.notes.size(), 3u);
    EXPECT_FLOAT_EQ(piece.notes[0].held, 0.5f);
    EXPECT_FLOAT_EQ(piece.notes[1].at, 0.75f);
    EXPECT_FLOAT_EQ(piece.notes[2].held, 0.75f);
    EXPECT_FLOAT_EQ(piece.notes[2].semitones, 7);
    EXPECT_GT(piece.notes[2].volume, piece.notes[0].volume);
}

TEST(Synthesizer, the_end_of_a_loop_rings_into_its_beginning) {
    // Four signs make a loop of one second. The note starts at 0.75 s and rings on past the end;
    // that rest has to be added to the beginning, which would be silent otherwise, and must not
    // make the loop longer.
    Score score = WithPattern(". . . A4");
    score.loops = true;
    const std::vector<std::int16_t> loop = Synthesizer::Render(score);
    EXPECT_EQ(loop.size(), std::size_t(Synthesizer::Rate) * 2);
    EXPECT_GT(*std::max_element(loop.begin(), loop.begin() + 2000), 1000);
}

TEST(Synthesizer, loose_repeats_are_heard_to_their_end) {
    Score score;
    Tone tone;
    tone.times = 20;
    tone.loose = 1;
    tone.decay = 0.02f;
    score.tones = {tone};
    const std::vector<std::int16_t> samples = Synthesizer::Render(score);
    // If the length left no room for repeats that come late, the last one would be cut off in the
    // middle of its sound.
    EXPECT_LT(std::abs(samples.back()), 40);
}

TEST(AudioClip, varies_from_one_hearing_to_the_next) {
    TestScene scene;
    const Shared<AudioClip> clip =
        AudioClip::ReadAsset({"sounds/test.json", R"({"vary": 2, "tones": [{}]})"});
    std::set<std::size_t> lengths;  // higher ones are shorter
    // Takes are told apart by their address, so the clip has to keep them where they are while it
    // is in use.
    std::vector<const void*> order;
    for (int i = 0; i < 40; ++i) {
        const std::vector<std::int16_t>& take = clip->GetNextTake();
        EXPECT_TRUE(order.empty() || order.back() != &take) << "the same twice in a row";
        order.push_back(&take);
        lengths.insert(take.size());
    }
    EXPECT_EQ(lengths.size(), 5);
    // If the five takes came in a fixed round, the order would be the same five places on.
    EXPECT_FALSE(std::equal(order.begin(), order.begin() + 20, order.begin() + 5)) << "they go round";
}

TEST(AudioClip, errors_name_the_place) {
    const struct {
        const char* text;
        const char* error;
    } cases[] = {
        {R"({"tones": [{"pich": 3}]})", "tones[0]: Tone has no field 'pich'; nearest is 'pitch'"},
        {R"({"tracks": [{"tones": [{}], "play": "a"}]})", "there is no pattern 'a'"},
        {R"({"tracks": [{"tones": [{}], "play": "a", "patterns": {"a": "H4"}}]})", "'H4' is no note"},
        {R"({"about": "nothing"})", "silent, or without end"},
    };
    TestScene scene;
    for (const auto& each : cases) {
        try {
            AudioClip::ReadAsset({"sounds/test.json", each.text});
            // Reached only if nothing was thrown: a mistake has to show when the clip is read, not
            // when it is first played.
            ADD_FAILURE() << each.text;
        } catch (const Json::Error& error) {
            EXPECT_STREQ(error.what(), each.error);
        }
    }
}

TEST(AudioClip, music_is_rendered_beside_the_game) {
    TestScene scene;
    const Shared<AudioClip> clip =
        AudioClip::ReadAsset({"sounds/test.json", R"({"tones": [{"hold": 6, "decay": 0.998}]})"});
    // The answer does not matter here, as rendering may still be under way. GetSamples has to
    // return the whole piece nevertheless, and afterwards the clip is ready.
    clip->IsReady();
    // 6 s of hold and about 1 s of decay, for two sides.
    EXPECT_EQ(clip->GetSamples().size(), std::size_t(7 * Synthesizer::Rate) * 2);
    EXPECT_TRUE(clip->IsReady());
}
