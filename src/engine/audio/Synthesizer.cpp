/*
 * Turns a score into 16 bit samples, left and right in turn. Read lays out tones and patterns as
 * notes with times; Render makes a Mix of that length, lets AddNote and AddVoice sound each note
 * into it, adds the echo and presses the peaks. Notes point into the score, so it must outlive its
 * Piece. Chance comes from seeded Noise, so the same score gives the same samples as long as notes
 * and voices keep their order. Bend works on finished samples, apart from all this.
 */
#include "engine/audio/Synthesizer.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "core/Json.h"
#include "core/Maths.h"

namespace rovane::Synthesizer {

namespace {

constexpr float Circle = 6.2831853f;
constexpr int Control = 16;  // samples between two looks at what slides

/// Sum of all notes, left and right.
struct Mix {
    std::vector<float> left, right;
    bool loops;
    // Seeds the noise of each voice, so the order in which voices are added changes how they hiss.
    std::uint32_t voices = 0;  // so far

    explicit Mix(std::size_t length, bool loops) : left(length), right(length), loops(loops) {}
    void Add(std::size_t place, float toLeft, float toRight) {
        if (place >= left.size()) {
            if (!loops) return;
            // The tail of a loop folds back to its beginning, however many rounds it lasts: place
            // 2300 in a mix of 1000 lands at 300.
            place %= left.size();
        }
        left[place] += toLeft;
        right[place] += toRight;
    }
};

/// The same hiss every time for the same seed.
class Noise {
public:
    explicit Noise(std::uint32_t seed = 0) : state(22222 + seed * 2654435761u) {}
    float Next() {
        state = state * 1664525u + 1013904223u;
        // Read as a signed number, the state covers -1 to 1. The arithmetic before it is unsigned
        // because it has to wrap.
        return float(std::int32_t(state)) / 2147483648.0f;
    }

private:
    std::uint32_t state;
};

/// Lets low or high pitches pass; its edge can ring.
class Filter {
public:
    // Changes only the factors and leaves the memory in `first` and `second` alone, so the edge
    // can slide while a sound runs. The upper limit keeps the tangent's angle at 1.28, short of
    // the quarter turn where it would run to infinity. A peak of 1 still leaves a damping of 0.1,
    // so the ringing dies away.
    void Set(float pitch, float peak) {
        const float edge = std::tan(Circle / 2 * std::clamp(pitch, 10.0f, 18000.0f) / Rate);
        damping = 2 - 1.9f * peak;
        a1 = 1 / (1 + edge * (edge + damping));
        a2 = edge * a1;
        a3 = edge * a2;
    }
    float Low(float in) {
        Step(in);
        return low;
    }
    float High(float in) {
        Step(in);
        return in - damping * band - low;
    }

private:
    // Moves the filter on by one sample. Low and High both call it, so one Filter can serve only
    // one of them for the same sound.
    void Step(float in) {
        const float rest = in - second;
        band = a1 * first + a2 * rest;
        low = second + a2 * first + a3 * rest;
        first = 2 * band - first;
        second = 2 * low - second;
    }
    float a1 = 0, a2 = 0, a3 = 0, damping = 2;
    float first = 0, second = 0, band = 0, low = 0;
};

/// Rounds off the jump of a saw or square wave, which would whistle.
float Rounding(float phase, float step) {
    // `step` is the share of a wave that one sample covers, so only the samples right beside the
    // jump are changed. At phase 0 this gives -1, which lifts a saw from -1 to 0, the middle of
    // its jump.
    if (phase < step) {
        const float t = phase / step;
        return t + t - t * t - 1;
    }
    if (phase > 1 - step) {
        const float t = (phase - 1) / step;
        return t * t + t + t + 1;
    }
    return 0;
}

float WaveAt(Wave wave, float phase, float step, Noise& noise) {
    switch (wave) {
        case Wave::Sine: return std::sin(Circle * phase);
        case Wave::Triangle: return 4 * std::abs(phase - 0.5f) - 1;
        case Wave::Saw: return 2 * phase - 1 - Rounding(phase, step);
        case Wave::Square: {
            // A square jumps a second time at half its wave, downwards, hence the same rounding
            // half a wave away with the opposite sign.
            const float other = phase < 0.5f ? phase + 0.5f : phase - 0.5f;
            return (phase < 0.5f ? 1.0f : -1.0f) + Rounding(phase, step) - Rounding(other, step);
        }
        case Wave::Noise:
        // AddVoice takes its strings from PluckedString and does not come here for them.
        case Wave::String: return noise.Next();
    }
    return 0;
}

/// A plucked string: a short noise that runs round and round, duller each time.
class PluckedString {
public:
    PluckedString(float pitch, float decay) {
        // At 440 Hertz a wave is 100.23 samples long, which leaves 99.73 for the line: a length of
        // 99 and a share of 0.73.
        const float period = Rate / pitch - 0.5f;  // the averaging below takes half a sample
        const std::size_t length = std::max(std::size_t(period), std::size_t(2));
        share = period - float(length);
        // The string goes round `pitch` times a second, and this loss brings it to a thousandth
        // after `decay` seconds. 440 Hertz and 0.5 seconds make 220 rounds, each keeping about
        // 0.969.
        loss = std::pow(0.001f, 1 / (pitch * std::max(decay, 0.05f)));
        Noise noise;
        float last = 0;
        // One value more than `length`, because Next reads between two neighbours. Averaging with
        // the value before takes the edge off the noise.
        for (std::size_t i = 0; i < length + 1; ++i) line.push_back(last = (last + noise.Next()) * 0.5f);
        float mean = 0;
        for (const float value : line) mean += value / float(line.size());
        // Averaging in Next does not wear down a constant offset, so it would linger and push the
        // whole tone off centre.
        for (float& value : line) value -= mean;
    }
    float Next() {
        const std::size_t next = place + 1 < line.size() ? place + 1 : 0;
        const float out = line[place] * share + line[next] * (1 - share);
        // The oldest value has been read and makes room for the new one. Averaging two outputs
        // weakens high pitches more, which dulls the string from round to round.
        line[place] = loss * (out + last) * 0.5f;
        last = out;
        place = next;
        return out * 2;
    }

private:
    std::vector<float> line;
    std::size_t place = 0;
    float share = 0, loss = 1, last = 0;
};

float ToFactor(float semitones) {
    return std::exp2(semitones / 12);
}

/// From a to b in even steps of the ear.
float Slide(float from, float to, float share) {
    // Equal shares multiply by equal factors: halfway from 440 to 880 is 622, not 660. `from` must
    // be above 0.
    return to > 0 ? from * std::pow(to / from, share) : from;
}

// Sounds one voice sample by sample: wave, filters, distortion, then loudness. Pitch, low filter
// and envelope are worked out anew only every `Control` samples.
void AddVoice(Mix& mix, const Piece::Note& note, float at, float detune, float pan, float volume) {
    mix.voices += 1;
    const Tone& tone = *note.tone;
    // A written length includes the attack, so the decay begins where the note ends: 0.15 seconds
    // held with an attack of 0.002 leave 0.148. A note shorter than its attack still gets all of
    // the attack.
    const float held = note.held > 0 ? std::max(note.held - tone.attack, 0.f) : tone.hold;
    const float length = tone.attack + held + tone.decay;
    const float factor = ToFactor(note.semitones + detune);
    const std::size_t start = std::size_t(std::max(at, 0.f) * Rate), count = std::size_t(length * Rate);
    // Spreads pan over a quarter turn, which keeps the power equal everywhere. In the middle both
    // sides get about 1; at -1 the left gets 1.414 and the right nothing.
    const float side = (pan + 1) * Circle / 8;
    const float left = std::cos(side) * 1.414f * volume, right = std::sin(side) * 1.414f * volume;

    Noise noise(mix.voices);  // two that hiss alike would whistle together
    Filter low, high;
    // The pitch of a string is fixed here, so neither `pitchTo` nor vibrato reaches it. The floor
    // of 20 Hertz limits the line to about 2200 values.
    PluckedString string(std::max(tone.pitch * factor, 20.f), tone.wave == Wave::String ? length : 0.1f);
    if (tone.high > 0) high.Set(tone.high, 0);
    float phase = 0, step = 0, loudness = 0, loudnessStep = 0;
    for (std::size_t i = 0; i < count; ++i) {
        if (i % Control == 0) {
            const float now = float(i) / Rate, share = now / length;
            const float wave =
                tone.vibrato == 0 ? 1 : ToFactor(tone.vibrato * std::sin(Circle * tone.vibratoRate * now));
            // Below half a wave a sample, the two zones of Rounding cannot overlap, and taking off
            // 1 once is enough to bring the phase back.
            step = std::min(Slide(tone.pitch, tone.pitchTo, share) * factor * wave / Rate, 0.45f);
            if (tone.low > 0) low.Set(Slide(tone.low, tone.lowTo, share), tone.peak);
            const auto envelope = [&](float time) {
                if (time < tone.attack) return time / tone.attack;
                const float fading = (time - tone.attack - held) / std::max(tone.decay, 0.001f);
                // Falls with the third power: halfway through the decay an eighth is left.
                return fading <= 0 ? 1 : fading >= 1 ? 0 : (1 - fading) * (1 - fading) * (1 - fading);
            };
            loudness = envelope(now);
            // Loudness walks in a straight line to its next value, so that the envelope makes no
            // audible stairs.
            loudnessStep = (envelope(now + float(Control) / Rate) - loudness) / Control;
        }
        float value = tone.wave == Wave::String ? string.Next() : WaveAt(tone.wave, phase, step, noise);
        phase += step;
        if (phase >= 1) phase -= 1;
        if (tone.low > 0) value = low.Low(value);
        if (tone.high > 0) value = high.High(value);
        // Comes before the envelope, so a fading tone stays as distorted as it began.
        if (tone.drive > 0) value = std::tanh(value * (1 + 8 * tone.drive)) * (1 - 0.4f * tone.drive);
        value *= loudness;
        loudness += loudnessStep;
        mix.Add(start + i, value * left, value * right);
    }
}

void AddNote(Mix& mix, const Piece::Note& note) {
    const Tone& tone = *note.tone;
    float volume = tone.volume * note.volume;
    // Tones with the same `times` in notes at the same time get the same seed, and so scatter
    // alike. Each repeat draws three numbers in a fixed order; one draw more would change all that
    // follow.
    Noise dice(std::uint32_t(tone.times) + std::uint32_t(note.at * 100));  // layers of a blow stay together
    for (int i = 0; i < tone.times; ++i) {
        const float late = tone.loose * dice.Next() * tone.gap * 0.8f, bend = tone.loose * dice.Next() * 4;
        // The first comes on time; later ones stray by at most 0.8 of a gap either way.
        const float at = note.at + tone.at + float(i) * tone.gap + (i > 0 ? late : 0);
        const float loud = volume * (1 - tone.loose * std::abs(dice.Next()) * 0.7f);
        // Two voices half of `wide` below and above, one to each side and the second 4
        // milliseconds later. At 0.7 each they have about the power of one.
        if (tone.wide > 0) {
            AddVoice(mix, note, at, bend - tone.wide / 2, std::clamp(tone.pan - 0.7f, -1.f, 1.f),
                     loud * 0.7f);
            AddVoice(mix, note, at + 0.004f, bend + tone.wide / 2, std::clamp(tone.pan + 0.7f, -1.f, 1.f),
                     loud * 0.7f);
        } else {
            AddVoice(mix, note, at, bend, tone.pan, loud);
        }
        volume *= tone.fade;
    }
}

/// Echoes of a small hall on one side.
class Hall {
public:
    // `spread` lengthens each line by a few samples, so that left and right do not echo alike.
    explicit Hall(int spread) {
        for (const int length : {1557, 1617, 1491, 1422})
            combs.push_back({std::vector<float>(std::size_t(length + spread))});
        for (const int length : {225, 556})
            smears.push_back({std::vector<float>(std::size_t(length + spread))});
    }
    float Next(float in) {
        float out = 0;
        for (Line& comb : combs) {
            float& echo = comb.Now();
            comb.dull = echo * 0.75f + comb.dull * 0.25f;
            out += echo;
            // The old echo must be read before it is overwritten. Only 0.8 of it goes round again,
            // so the hall falls silent in the end, high pitches first.
            echo = in + comb.dull * 0.8f;
            comb.Step();
        }
        for (Line& smear : smears) {
            float& echo = smear.Now();
            const float before = echo;
            // These lines run one after the other, unlike the combs, and blur the separate echoes
            // into each other.
            echo = out + before * 0.5f;
            out = before - out;
            smear.Step();
        }
        return out;
    }

private:
    struct Line {
        std::vector<float> samples;
        std::size_t place = 0;
        float dull = 0;
        float& Now() { return samples[place]; }
        void Step() { place = place + 1 < samples.size() ? place + 1 : 0; }
    };
    std::vector<Line> combs, smears;
};

void AddRoom(std::vector<float>& side, float room, int spread, bool loops) {
    Hall hall(spread);
    // The end of a loop is still heard at its beginning.
    if (loops)
        for (const float value : side) hall.Next(value * 0.03f);
    // The sound itself keeps its full strength; `room` sets only how much echo is added to it.
    for (float& value : side) value += hall.Next(value * 0.03f) * room * 4;
}

// --- reading notes

/// Semitones from A4, 440 Hertz.
float ReadPitch(std::string_view text) {
    constexpr int steps[] = {0, 2, -9, -7, -5, -4, -2};  // A to G, in the octave that begins with C
    if (text.size() < 2 || text[0] < 'A' || text[0] > 'G')
        throw Json::Error("'" + std::string(text) + "' is no note");
    // Octaves count from C, so A and B stand above the C of the same number. "E2" is -5 - 24 = -29
    // semitones, about 82.4 Hertz.
    int semitones = steps[text[0] - 'A'];
    std::size_t i = 1;
    if (text[i] == '#') ++semitones, ++i;
    if (text[i] == 'b') --semitones, ++i;
    if (i + 1 != text.size() || text[i] < '0' || text[i] > '8')
        throw Json::Error("'" + std::string(text) + "' is no note");
    return float(semitones + 12 * (text[i] - '4'));
}

template <class F>
void ForWords(std::string_view text, char between, F call) {
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(between), text.size());
        // Empty words are skipped, so several blanks in a row do no harm and readWord may look at
        // the last letter.
        if (end > 0) call(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

void ReadTrack(const Score& score, const Track& track, Piece& piece) {
    // A sixteenth is a quarter of 60 / tempo: 0.15 seconds at tempo 100.
    const float step = 15 / score.tempo;
    float now = 0;
    std::size_t sounding = piece.notes.size();  // from here on: what "-" holds
    const auto readWord = [&](std::string_view word) {
        // Leaves before `now` moves, so a bar line takes no time.
        if (word == "|") return;
        const float at = now;
        now += step;
        if (word == "-") {
            for (std::size_t i = sounding; i < piece.notes.size(); ++i) piece.notes[i].held += step;
            return;
        }
        // Set before the check for silence, so that "-" after "." has nothing to hold.
        sounding = piece.notes.size();
        if (word == ".") return;
        float volume = track.volume, strum = 0;
        if (word.back() == '!' || word.back() == '?') {
            volume *= word.back() == '!' ? 1.4f : 0.6f;
            word.remove_suffix(1);
        }
        ForWords(word, '+', [&](std::string_view pitch) {
            for (const Tone& tone : track.tones) {
                Piece::Note note{&tone, at + strum, 0, 0, volume};
                if (pitch != "x") {
                    note.held = step;
                    // Measured from the tone's own pitch, so that it sounds at the written note: a
                    // tone of 220 Hertz goes up 12 semitones for "A4".
                    note.semitones = ReadPitch(pitch) - 12 * std::log2(tone.pitch / 440);
                }
                piece.notes.push_back(note);
            }
            // Tones of one pitch start together; each further pitch of the chord comes later.
            strum += track.strum;
        });
    };
    ForWords(track.play, ' ', [&](std::string_view name) {
        const int index = track.patterns.IndexOf(std::string(name));
        if (index < 0) throw Json::Error("there is no pattern '" + std::string(name) + "'");
        // `now` and `sounding` live on between patterns, so a "-" that opens a pattern holds the
        // last notes of the one before.
        ForWords(track.patterns.At(index).value, ' ', readWord);
    });
    piece.length = std::max(piece.length, now);
}

float GetEnd(const Piece::Note& note) {
    const Tone& tone = *note.tone;
    // `loose` allows for the last repeat coming late. With 3 times, a gap of 0.1 and loose 0.5 it
    // reckons with 0.25 seconds, while AddNote reaches at most 0.24.
    return note.at + tone.at + (float(tone.times - 1) + tone.loose) * tone.gap + tone.attack +
           std::max(note.held, tone.hold) + tone.decay;
}

}  // namespace

Piece Read(const Score& score) {
    Piece piece;
    for (const Tone& tone : score.tones) piece.notes.push_back({&tone});
    for (const Track& track : score.tracks) ReadTrack(score, track, piece);
    // A loop lasts as long as its longest track; Mix folds what still sounds back to the
    // beginning.
    if (score.loops) return piece;
    for (const Piece::Note& note : piece.notes) piece.length = std::max(piece.length, GetEnd(note));
    if (score.room > 0) piece.length += 0.5f + score.room;
    return piece;
}

std::vector<std::int16_t> Render(const Score& score) {
    const Piece piece = Read(score);
    Mix mix(std::size_t(piece.length * Rate), score.loops);
    for (const Piece::Note& note : piece.notes) AddNote(mix, note);
    if (score.room > 0) {
        AddRoom(mix.left, score.room, 0, score.loops);
        AddRoom(mix.right, score.room, 23, score.loops);
    }
    std::vector<std::int16_t> samples;
    samples.reserve(mix.left.size() * 2);
    const auto add = [&](float value) {
        value *= score.volume;
        // Loud moments are pressed together, not cut off.
        const float over = std::abs(value) - 0.7f;
        // Up to 0.7 nothing changes, and beyond it the curve goes on without a kink towards 0.99,
        // so the cast below cannot overflow. A value of 1 becomes about 0.925.
        if (over > 0) value = std::copysign(0.7f + 0.29f * std::tanh(over / 0.29f), value);
        samples.push_back(std::int16_t(value * 32767));
    };
    for (std::size_t i = 0; i < mix.left.size(); ++i) add(mix.left[i]), add(mix.right[i]);
    return samples;
}

std::vector<std::int16_t> Bend(const std::vector<std::int16_t>& samples, float semitones) {
    const double step = ToFactor(semitones);
    const std::size_t pairs = samples.size() / 2;
    std::vector<std::int16_t> bent;
    bent.reserve(std::size_t(double(samples.size()) / step) + 2);
    // Stops before the last pair, since each result also needs the pair behind it. At 12 semitones
    // the step is 2 and half as many pairs remain.
    for (double at = 0; at + 1 < double(pairs); at += step) {
        const std::size_t i = std::size_t(at) * 2;
        const float share = float(at - std::floor(at));
        for (const std::size_t side : {i, i + 1})
            bent.push_back(std::int16_t(Lerp(float(samples[side]), float(samples[side + 2]), share)));
    }
    return bent;
}

}  // namespace rovane::Synthesizer

namespace rovane {

void Tone::Describe(Class<Tone>& c) {
    FIELD(wave);
    // Must stay above 0: Slide divides by the pitch and ReadTrack takes its logarithm.
    FIELD(pitch).Range(10, 20'000);
    FIELD(pitchTo).Range(0, 20'000);
    FIELD(at).Range(0, 60);
    FIELD(attack).Range(0.0005, 10);
    FIELD(hold).Range(0, 60);
    FIELD(decay).Range(0.001, 20);
    FIELD(volume).Range(0, 4);
    FIELD(low).Range(0, 20'000);
    FIELD(lowTo).Range(0, 20'000);
    // Filter relies on this limit, since its damping would reach 0 soon after 1.
    FIELD(peak).Range(0, 1);
    FIELD(high).Range(0, 20'000);
    FIELD(vibrato);
    FIELD(vibratoRate);
    FIELD(drive).Range(0, 1);
    FIELD(pan).Range(-1, 1);
    FIELD(wide).Range(0, 12);
    FIELD(times).Range(1, 100);
    FIELD(gap).Range(0, 10);
    FIELD(fade).Range(0, 1);
    FIELD(loose).Range(0, 1);
}

void Track::Describe(Class<Track>& c) {
    FIELD(tones).Needed();
    FIELD(patterns);
    FIELD(play);
    FIELD(volume).Range(0, 4);
    FIELD(strum).Range(0, 0.2);
}

void Score::Describe(Class<Score>& c) {
    FIELD(about);
    FIELD(group);
    FIELD(tones);
    // ReadTrack divides by the tempo; this range gives sixteenths of 0.75 to 0.05 seconds.
    FIELD(tempo).Range(20, 300);
    FIELD(tracks);
    FIELD(room).Range(0, 1);
    FIELD(volume).Range(0, 4);
    FIELD(vary).Range(0, 6);
    FIELD(carries).Range(0, 1);
    FIELD(loops);
}

}  // namespace rovane
