/*
 * Mixes what a script plays into one growing track of floats, and works out from it which sounds
 * could be heard. Advance opens a stretch of time at the end of the sum and Add fills only that
 * stretch, so Advance comes first in each step. CountBeginning belongs before the first Add of a
 * sound: it measures the loudness at the source that Add builds on, and reads from a place that
 * Add then moves. Save and Describe only read what has gathered.
 */
#include "engine/audio/SoundTape.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "core/Format.h"
#include "core/Host.h"
#include "engine/audio/Limiter.h"
#include "engine/audio/Loudness.h"
#include "engine/audio/Synthesizer.h"
#include "engine/audio/WaveFile.h"
#include "engine/resources/OpenContent.h"

namespace rovane {

void SoundTape::Advance(float seconds) {
    // The size comes from the whole length, so rounding does not pile up: ten steps of 0.0001
    // seconds give 44 pairs, not ten times 4. Doubling after the cast keeps left and right
    // together.
    length += double(seconds);
    now = sum.size();
    sum.resize(std::size_t(length * Synthesizer::Rate) * 2);
}

void SoundTape::CountBeginning(const AudioClip& clip, bool isMusic, const std::vector<std::int16_t>& samples,
                               std::size_t place, Sides sides) {
    // 0.8 seconds: 35280 pairs, 70560 values.
    constexpr std::size_t FirstPart = Synthesizer::Rate * 8 / 10 * 2;
    Beginning beginning{clip.name, now, {}};
    for (std::size_t i = place; i < std::min(place + FirstPart, samples.size()); i += 2)
        beginning.samples.push_back(samples[i] * sides.left + samples[i + 1] * sides.right);
    if (!isMusic) beginnings.push_back(std::move(beginning));

    Heard& entry = heard[clip.name];
    // Each start counts, but the clip itself is measured only at its first.
    if (entry.times++ > 0) return;
    entry.atSource =
        isMusic ? Loudness::OnAverage(clip.GetSamples()) : Loudness::OfLoudestTenth(clip.GetSamples());
}

bool SoundTape::Add(const AudioClip& clip, const std::vector<std::int16_t>& samples, std::size_t& place,
                    bool loops, Sides sides) {
    Heard& entry = heard[clip.name];
    // The floor keeps the logarithm finite; a sound silent on both sides counts as 80 dB below its
    // source.
    const float loudness = std::max({sides.left, sides.right, 0.0001f});
    entry.loudest = std::max(entry.loudest, entry.atSource + 20 * std::log10(loudness));
    for (std::size_t i = now; i < sum.size(); i += 2, place += 2) {
        if (place >= samples.size()) {
            // The rest of the stretch stays as it was. A clip that ends exactly with the stretch
            // still gives true, and false only when more is asked of it.
            if (!loops) return false;
            place = 0;
        }
        sum[i] += samples[place] * sides.left;
        sum[i + 1] += samples[place + 1] * sides.right;
    }
    return true;
}

void SoundTape::Save(const std::string& file) const {
    std::vector<std::int16_t> samples;
    samples.reserve(sum.size());
    Limiter limiter;
    for (std::size_t i = 0; i < sum.size(); i += 2) {
        float left = sum[i], right = sum[i + 1];
        // Only the copy is held down; the sum keeps its peaks for GetWorstMinute.
        limiter.Hold(left, right);
        samples.push_back(std::int16_t(left));
        samples.push_back(std::int16_t(right));
    }
    WriteWaveFile(file, samples);
}

/// Which share of a minute, in tenths of a second, would have been cut off.
double SoundTape::GetWorstMinute() const {
    constexpr std::size_t tenth = Synthesizer::Rate / 10 * 2, minute = 600;
    // Entry i counts the cut tenths among the first i, so the difference of two entries 600 apart
    // is one minute's count.
    std::vector<int> cut = {0};  // so far
    for (std::size_t i = 0; i + tenth <= sum.size(); i += tenth)
        cut.push_back(cut.back() + std::any_of(&sum[i], &sum[i] + tenth,
                                               [](float value) { return std::abs(value) > 32767; }));
    int worst = cut[std::min(minute, cut.size() - 1)];
    for (std::size_t i = minute; i < cut.size(); ++i) worst = std::max(worst, cut[i] - cut[i - minute]);
    // A shorter tape is measured against its own length: 6 cut tenths of 300 give 0.02. An empty
    // one is divided by 1.
    return double(worst) / double(std::clamp(cut.size() - 1, std::size_t(1), minute));
}

std::map<std::string, int> SoundTape::CountDrowned() const {
    std::map<std::string, int> drowned;
    for (const Beginning& beginning : beginnings) {
        std::vector<float> everything;
        // Both sides are added up, as in CountBeginning, and silence fills in where the tape ends
        // before the beginning does.
        for (std::size_t i = beginning.at; everything.size() < beginning.samples.size(); i += 2)
            everything.push_back(i < sum.size() ? sum[i] + sum[i + 1] : 0);
        if (!Loudness::StandsOut(beginning.samples, everything)) ++drowned[beginning.name];
    }
    return drowned;
}

std::string SoundTape::Describe() const {
    std::vector<std::pair<std::string, Heard>> rows(heard.begin(), heard.end());
    std::ranges::sort(rows, [](const auto& a, const auto& b) { return a.second.loudest > b.second.loudest; });
    std::map<std::string, int> drowned = CountDrowned();
    std::string text = "times drowned refused   as heard  at its source, on a phone\n";
    for (const auto& [name, entry] : rows) {
        char numbers[80];
        std::snprintf(numbers, sizeof numbers, "%5d %7d %7d %7.1f dB %7.1f dB  ", entry.times, drowned[name],
                      entry.refused, double(entry.loudest), double(entry.atSource));
        text += numbers + name + "\n";
    }

    text += Format("cut off: {0:F1} % of the worst minute\nnever heard:", 100 * GetWorstMinute());

    const OpenContent& content = Single<OpenContent>();
    std::vector<Shared<Pack>> packs = content.packs;
    packs.push_back(content.builtIn);
    for (const Shared<Pack>& pack : packs)
        for (const std::string_view name : pack->GetPaths(AssetKindOf<AudioClip>()))
            if (const std::string last(name.substr(name.rfind('/') + 1)); !heard.contains(last))
                text += " " + last;
    return text + "\n";
}

}  // namespace rovane
