#include <cstdio>
#include <exception>

#include "core/Host.h"
#include "engine/Engine.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/Loudness.h"
#include "engine/audio/WaveFile.h"
#include "engine/resources/Resources.h"

// Writes sounds as WAV files, to listen to while making them, and says how loud a phone plays them:
//
//     render_sound FOLDER NAME...

using namespace rovane;

int main(int count, char** values) try {
    if (count < 3) {
        std::fputs("render_sound FOLDER NAME...\n", stderr);
        return 2;
    }
    Host host;
    HostScope scope(host);
    Engine engine;
    Resources::OpenSources("content");
    bool isGood = true;
    for (int i = 2; i < count; ++i) {
        const Asset<AudioClip> clip = AssetFile().Load<AudioClip>(values[i]);  // from any pack
        isGood &= bool(clip);
        if (!clip) continue;
        WriteWaveFile(std::string(values[1]) + "/" + clip->name + ".wav", clip->GetSamples());
        std::printf("%7.1f dB  %s\n", double(Loudness::OfLoudestTenth(clip->GetSamples())),
                    clip->name.c_str());
    }
    return isGood ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
