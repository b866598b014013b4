#include <cstdio>
#include <cstring>
#include <fstream>

#include "core/Host.h"
#include "engine/Engine.h"
#include "engine/audio/AudioClip.h"
#include "engine/resources/Resources.h"

// Writes sounds as WAV files, to listen to while making them:
//
//     render_sound FOLDER NAME...

using namespace rovane;

namespace {

bool Write(const std::string& path, const std::vector<std::int16_t>& samples) {
    const std::uint32_t size = std::uint32_t(samples.size() * 2), rate = 44100;
    char head[44];
    const auto put = [&](int place, std::uint32_t value, std::size_t bytes) {
        std::memcpy(head + place, &value, bytes);
    };
    std::memcpy(head, "RIFF....WAVEfmt ", 16);
    put(4, size + 36, 4);
    put(16, 16, 4);
    put(20, 1, 2);  // plain samples
    put(22, 2, 2);  // left and right
    put(24, rate, 4);
    put(28, rate * 4, 4);
    put(32, 4, 2);
    put(34, 16, 2);
    std::memcpy(head + 36, "data", 4);
    put(40, size, 4);
    std::ofstream file(path, std::ios::binary);
    file.write(head, sizeof head).write(reinterpret_cast<const char*>(samples.data()), size);
    return bool(file);
}

}  // namespace

int main(int count, char** values) {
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
        const std::string name(values[i]);
        const Asset<AudioClip> clip = AssetFile().Load<AudioClip>(name);  // from any pack
        isGood &=
            clip && Write(values[1] + ("/" + name.substr(name.rfind('/') + 1)) + ".wav", clip->GetSamples());
    }
    return isGood ? 0 : 1;
}
