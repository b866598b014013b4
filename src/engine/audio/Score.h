#pragma once

#include "core/Class.h"

namespace rovane {

ENUM(Wave, Sine, Triangle, Square, Saw, Noise, String)

/// One tone: how it starts, bends and fades. Times in seconds, pitches and filters in Hertz.
struct Tone {
    Wave wave = Wave::Sine;  // String: plucked, `decay` long
    float pitch = 440;
    float pitchTo = 0;  // slides there; 0: stays
    float at = 0;
    float attack = 0.002f, hold = 0, decay = 0.2f;
    float volume = 0.5f;
    float low = 0;                       // lets pass what is lower; 0: everything
    float lowTo = 0;                     // slides there
    float peak = 0;                      // 0 to 1: how much the edge of that filter rings
    float high = 0;                      // lets pass what is higher
    float vibrato = 0, vibratoRate = 6;  // semitones, times a second
    float drive = 0;                     // 0 to 1: distortion
    float pan = 0;                       // -1 left, 1 right
    float wide = 0;                      // semitones between two voices of the tone, one on each side
    int times = 1;                       // it comes ...
    float gap = 0.1f;                    // ... after so long again ...
    float fade = 1;                      // ... so much as loud
    float loose = 0;                     // 0 to 1: how much its repeats differ in time, pitch and loudness

    static void Describe(Class<Tone>& c);
};

/// An instrument and what it plays.
struct Track {
    List<Tone> tones;  // their `pitch` is that of "x"; other notes move it
    Dict<std::string> patterns;
    std::string play;  // names of patterns
    float volume = 1;
    float strum = 0;  // between the notes of a chord

    static void Describe(Class<Track>& c);
};

/// What a sound file holds. Either `tones` for an effect, or music: `tracks` at a `tempo`.
///
/// A pattern is a row of sixteenths with blanks between them: "E2" a note, "E2+B2" a chord, "x" the tones as
/// they are, "-" goes on, "." is silence; "!" behind a note makes it loud, "?" quiet. "|" separates bars for
/// the eye.
struct Score {
    std::string about;
    std::string group;  // a battle plays only so many of one group at once
    List<Tone> tones;
    float tempo = 100;  // quarters a minute
    List<Track> tracks;
    float room = 0;  // 0 to 1: how much it echoes
    float volume = 1;
    float vary = 0;      // semitones: each time it is heard a little higher or lower
    float carries = 0;   // 0 to 1: how much of it distance leaves, for what must be heard from afar
    bool loops = false;  // the end rings into the beginning

    static void Describe(Class<Score>& c);
};

}  // namespace rovane
