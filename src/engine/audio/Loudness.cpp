/*
 * Measures how loud rendered sound is, and whether one sound can be heard among others. The two
 * levels filter out the depths, sum the energy and turn its mean into decibels below full scale.
 * The comparison works band by band and moment by moment instead.
 */
#include "engine/audio/Loudness.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/Synthesizer.h"

namespace rovane {

namespace {

/// Lets pass what is higher than a phone's lowest pitch: 12 decibels an octave.
class HighPass {
public:
    double Next(double in) {
        // The weights 1, -2, 1 cancel out, so a constant input fades to nothing.
        const double out = (in - 2 * in1 + in2) * share - back1 * out1 - back2 * out2;
        in2 = in1, in1 = in, out2 = out1, out1 = out;
        return out;
    }

private:
    // Each of these constants needs those above it, and members are initialised in the order of
    // their declaration: keep it.
    const double edge = std::tan(3.14159265 * 300 / Synthesizer::Rate), peak = std::sqrt(2.0) * edge;
    const double share = 1 / (1 + peak + edge * edge);
    const double back1 = 2 * (edge * edge - 1) * share, back2 = (1 - peak + edge * edge) * share;
    double in1 = 0, in2 = 0, out1 = 0, out2 = 0;
};

/// Lets pass what lies about this pitch.
class Band {
public:
    explicit Band(double pitch) {
        constexpr double Width = 1.4;  // the higher, the narrower
        // A band is about pitch / `Width` wide: 500 Hz at 700. Dividing by 1 + `slope` below
        // leaves the pitch itself at its full strength.
        const double turn = 2 * 3.14159265 * pitch / Synthesizer::Rate, slope = std::sin(turn) / (2 * Width);
        share = slope / (1 + slope);
        back1 = -2 * std::cos(turn) / (1 + slope);
        back2 = (1 - slope) / (1 + slope);
    }
    double Next(double in) {
        const double out = (in - in2) * share - back1 * out1 - back2 * out2;
        in2 = in1, in1 = in, out2 = out1, out1 = out;
        return out;
    }

private:
    double share, back1, back2;
    double in1 = 0, in2 = 0, out1 = 0, out2 = 0;
};

/// What has sounded up to each pair of samples, so that any stretch is a difference.
std::vector<double> SumEnergy(const std::vector<std::int16_t>& samples) {
    HighPass left, right;
    // The leading zero makes `sums[b] - sums[a]` the energy of pairs a to b - 1, and gives empty
    // input a last element.
    std::vector<double> sums = {0};
    sums.reserve(samples.size() / 2 + 1);
    for (std::size_t i = 0; i + 1 < samples.size(); i += 2) {
        const double l = left.Next(samples[i] / 32768.0), r = right.Next(samples[i + 1] / 32768.0);
        sums.push_back(sums.back() + (l * l + r * r) / 2);
    }
    return sums;
}

float ToDecibels(double energy) {
    // The floor keeps silence from becoming minus infinity: it reads -100.
    return float(10 * std::log10(std::max(energy, 1e-10)));
}

}  // namespace

float Loudness::OfLoudestTenth(const std::vector<std::int16_t>& samples) {
    constexpr std::size_t tenth = Synthesizer::Rate / 10;
    const std::vector<double> sums = SumEnergy(samples);
    // A clip shorter than a tenth counts whole but is still divided by a full tenth, so one of
    // half that length reads 3 decibels lower.
    double loudest = sums[std::min(tenth, sums.size() - 1)];
    for (std::size_t i = tenth; i < sums.size(); ++i) loudest = std::max(loudest, sums[i] - sums[i - tenth]);
    return ToDecibels(loudest / tenth);
}

float Loudness::OnAverage(const std::vector<std::int16_t>& samples) {
    // At least 1, or an empty clip would divide by zero.
    return ToDecibels(SumEnergy(samples).back() / double(std::max<std::size_t>(samples.size() / 2, 1)));
}

bool Loudness::StandsOut(const std::vector<float>& own, const std::vector<float>& everything) {
    constexpr std::size_t Moment = Synthesizer::Rate / 20;
    constexpr double Enough = 0.5, Silence = 1e4;  // of the others' energy; of 16-bit samples, squared
    for (const double pitch : {350, 700, 1400, 2800, 5600}) {
        Band ofOwn(pitch), ofOthers(pitch);
        // The first round runs even if `own` is shorter than a moment; later ones need a full
        // moment, so a remainder is skipped: of 5000 samples at 2205 a moment, the last 590.
        for (std::size_t i = 0; i == 0 || i + Moment <= own.size(); i += Moment) {
            double ownEnergy = 0, othersEnergy = 0;
            for (std::size_t k = i; k < std::min(i + Moment, own.size()); ++k) {
                const double mine = ofOwn.Next(double(own[k]));
                // What is left without `own` is the others, so `everything` must contain it,
                // sample for sample, and be at least as long.
                const double others = ofOthers.Next(double(everything[k] - own[k]));
                ownEnergy += mine * mine;
                othersEnergy += others * others;
            }
            // One band in one moment is enough. `own` must exceed a mean square of 1e4, an
            // amplitude of about 100 in 32768, and half the others' energy, so it may lie up to 3
            // decibels below them.
            if (ownEnergy > Silence * Moment && ownEnergy > othersEnergy * Enough) return true;
        }
    }
    return false;
}

}  // namespace rovane
