#include "engine/audio/AudioClip.h"

#include <chrono>
#include <filesystem>
#include <future>
#include <utility>

#include "engine/audio/Synthesizer.h"
#include "engine/resources/CheckContent.h"
#include "engine/resources/FieldReader.h"

namespace rovane {

constexpr float LongestClip = 180;
constexpr float LongestEffect = 5;  // what is longer would make the game halt

struct AudioClip::Rendering {
    std::future<std::vector<std::int16_t>> samples;  // waits for its thread at the end
};

Shared<AudioClip> AudioClip::ReadAsset(const AssetFile& file) {
    const Shared<AudioClip> clip = New<AudioClip>();
    clip->name = std::filesystem::path(file.path).stem().string();
    clip->score = New<Score>();
    const Json::Document document(file.bytes);
    const References none;
    FieldReader(file, none).Read(TypeFor<Score>::Get(), clip->score.Get(), document.Root());
    clip->length = Synthesizer::Read(*clip->score).length;
    clip->carries = clip->score->carries;
    if (!(clip->length > 0 && clip->length <= LongestClip)) throw Json::Error("silent, or without end");
    return clip;
}

bool AudioClip::IsReady() const {
    if (length <= LongestEffect || !samples.empty()) return true;
    if (!rendering) {
        rendering = New<Rendering>();
        // In a thread of its own, which may only read the score. Whoever copies a Shared, List or Dict there
        // miscounts its holders, and what a Host holds (Singles, log, clock) is for one thread as well.
        rendering->samples = std::async(std::launch::async, &Synthesizer::Render, std::cref(*score));
    }
    return rendering->samples.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

const std::vector<std::int16_t>& AudioClip::GetSamples() const {
    if (samples.empty()) samples = rendering ? rendering->samples.get() : Synthesizer::Render(*score);
    rendering = nullptr;
    return samples;
}

const std::vector<std::int16_t>& AudioClip::GetNextTake() const {
    constexpr std::array steps = {0.f, 0.8f, -0.6f, 0.4f, -1.f};
    const std::size_t next = std::exchange(turn, (turn + 1 + chance() % (takes.size() - 1)) % takes.size());
    if (score->vary == 0 || steps[next] == 0) return GetSamples();
    if (takes[next].empty()) takes[next] = Synthesizer::Bend(GetSamples(), steps[next] * score->vary);
    return takes[next];
}

static const ContentCheck::Rule clips(CheckEach<AudioClip>);

}  // namespace rovane
