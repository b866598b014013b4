#!/usr/bin/env bash
# The next machine may have another compiler: clang takes the lower rooms without a warning, too.
set -euo pipefail
cd "$(dirname "$0")/.."
headers=$(pkg-config --cflags-only-I sdl2 SDL2_mixer SDL2_image freetype2 harfbuzz bullet | sed 's/-I/-isystem /g')
common=$(mktemp)  # what most files include, read once
trap 'rm -f "$common"' EXIT
flags="-std=c++20 -Wall -Wextra -Werror -Isrc $headers"
clang++ $flags -Wno-pragma-once-outside-header -x c++-header src/engine/scene/Object.h -o "$common"
find src/core src/data src/profile src/engine -name '*.cpp' -print0 |
    xargs -0 -n 8 -P "$(nproc)" clang++ $flags -fsyntax-only -include-pch "$common"
