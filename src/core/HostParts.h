/*
 * Holds the clock, random, time, text and saved-value state of one Host as plain data. The Host
 * makes it in its constructor and deletes it after its Singles, so two Hosts never share any of
 * it.
 */
#pragma once

#include <cstdint>

#include "core/DateTime.h"
#include "core/Dict.h"

namespace rovane {

/// The state behind those functions of core that act on the current Host.
struct HostParts {
    HostParts();

    struct {
        bool isByHand = false;
        DateTime byHand;
        TimeSpan shift;  // of the machine's clock
        std::int64_t serverOffset = 0;
    } clock;

    std::uint64_t random;

    struct {
        float delta = 0, unscaledDelta = 0, scale = 1;
        double now = 0, real = 0, sceneStart = 0;
        int frame = 0;
        bool isHeld = false;
    } time;

    struct {
        Dict<Dict<std::string>> languages;
        std::string current;
        Dict<bool> reported;
    } texts;

    struct SavedValue {
        enum Kind { Int, Float, Text } kind = Int;
        int integer = 0;
        float number = 0;
        std::string text;
        // Compares all members, not just the one that `kind` selects, so the unused ones must stay
        // at their defaults for equal values to match.
        bool operator==(const SavedValue&) const = default;
    };
    struct {
        Dict<SavedValue> values;
        std::string file;
        bool hasChanged = false, hasFailed = false;
    } saved;
};

}  // namespace rovane
