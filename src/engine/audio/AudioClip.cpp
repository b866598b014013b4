#include "engine/audio/AudioClip.h"

#include "engine/audio/Synthesizer.h"
#include "engine/resources/CheckContent.h"
#include "engine/resources/FieldReader.h"

namespace rovane {

constexpr float LongestClip = 180;

Shared<AudioClip> AudioClip::ReadAsset(const AssetFile& file) {
    const Shared<AudioClip> clip = New<AudioClip>();
    clip->score = New<Score>();
    const Json::Document document(file.bytes);
    const References none;
    FieldReader(file, none).Read(TypeFor<Score>::Get(), clip->score.Get(), document.Root());
    clip->length = Synthesizer::Read(*clip->score).length;
    if (!(clip->length > 0 && clip->length <= LongestClip)) throw Json::Error("silent, or without end");
    return clip;
}

const std::vector<std::int16_t>& AudioClip::GetSamples() const {
    if (samples.empty()) samples = Synthesizer::Render(*score);
    return samples;
}

static const ContentCheck::Rule clips(CheckEach<AudioClip>);

}  // namespace rovane
