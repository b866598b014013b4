#!/usr/bin/env bash
# clang.sh ROOM: the next machine may have another compiler, so clang takes each file without a warning, too; and
# alone, which shows what it forgot to include.
set -euo pipefail
cd "$(dirname "$0")/.."
headers=$(pkg-config --cflags-only-I sdl2 SDL2_mixer SDL2_image freetype2 harfbuzz bullet | sed 's/-I/-isystem /g')
common=$(mktemp)  # what most files include, read once
trap 'rm -f "$common"' EXIT
flags="-std=c++20 -Wall -Wextra -Werror -Isrc $headers"
clang++ $flags -Wno-pragma-once-outside-header -x c++-header src/engine/scene/Object.h -o "$common"
find "src/$1" -name '*.cpp' -print0 |
    xargs -0 -n 8 -P "$(nproc)" clang++ $flags -fsyntax-only -include-pch "$common"
# A file more shifts what is compiled together, and helpers of one name would clash where nobody has changed anything.
{ grep -rL '^using namespace' --include='*.cpp' "src/$1" || true; } | grep -v /main.cpp | sort |
    sed 's/.*/#include "&"/' | clang++ $flags -w -I. -fsyntax-only -x c++ -
