#pragma once

#include "engine/audio/Score.h"

/// Turns scores into samples.
namespace rovane::Synthesizer {

constexpr int Rate = 44100;  // pairs of samples a second

/// What a score sounds, and when.
struct Piece {
    struct Note {
        const Tone* tone;  // of the score
        float at = 0;
        float held = 0;       // seconds; 0: as the tone says
        float semitones = 0;  // above the tone's own pitch
        float volume = 1;
    };
    std::vector<Note> notes;
    float length = 0;  // seconds
};

/// Throws Json::Error for notes and patterns that it cannot read.
Piece Read(const Score& score);

/// Left and right in turn.
std::vector<std::int16_t> Render(const Score& score);

/// The same higher and shorter, or lower and longer.
std::vector<std::int16_t> Bend(const std::vector<std::int16_t>& samples, float semitones);

}  // namespace rovane::Synthesizer
