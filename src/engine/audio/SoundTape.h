#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"

namespace rovane {

/// What a device would have played, for whoever makes sounds: a script's battle as a file, and what it was
/// made of. Mixes as fast as the script plays.
class SoundTape {
public:
    /// How loud a sound is on each side, 0 to 1.
    struct Sides {
        float left = 1, right = 1;
    };

    void Advance(float seconds);  // what is added from now on sounds in these seconds
    /// Takes the next samples from `place` on; false when the sound has ended.
    bool Add(const AudioClip& clip, const std::vector<std::int16_t>& samples, std::size_t& place, bool loops,
             Sides sides);
    void CountBeginning(const AudioClip& clip, bool isMusic, const std::vector<std::int16_t>& samples,
                        std::size_t place, Sides sides);
    void CountRefusal(const std::string& clip) { ++heard[clip].refused; }

    const std::vector<float>& GetSum() const { return sum; }  // left and right in turn, not yet held down
    void Save(const std::string& file) const;                 // as WAV; throws std::runtime_error
    /// A line for each sound, the loudest first: what stands below the music drowns in it, and some drowned
    /// in all the others or found no room in their group. Then how much of the sum was cut off, and what
    /// nobody heard.
    std::string Describe() const;

private:
    double GetWorstMinute() const;
    std::map<std::string, int> CountDrowned() const;

    struct Heard {
        int times = 0, refused = 0;
        float loudest = -100;  // as it was heard, above what a phone can say
        float atSource = 0;    // of the clip itself
    };
    std::map<std::string, Heard> heard;
    /// A sound's first moments, to be compared with all that came with them.
    struct Beginning {
        std::string name;
        std::size_t at;              // in `sum`
        std::vector<float> samples;  // one track
    };
    std::vector<Beginning> beginnings;
    std::vector<float> sum;  // left and right in turn
    std::size_t now = 0;     // in `sum`
    double length = 0;       // seconds
};

}  // namespace rovane
