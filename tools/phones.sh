#!/usr/bin/env bash
# Takes all pictures of the scripted runs as players see them on a small and a long phone, on a tablet and on a PC, in
# both languages: build/phones/SCREEN/RUN/PICTURE.png. small.txt beside them names what is too small to read or to hit,
# cramped, or half covered.
# Usage: phones.sh [--list] [RUN...]; all of tests/runs unless told. --list looks without drawing, in a tenth of the time
set -euo pipefail
cd "$(dirname "$0")/.."
folder=build/phones
export draws=yes
[ "${1:-}" != --list ] || { draws=; shift; }
[ $# -gt 0 ] || { set -- tests/runs/*.run; rm -rf $folder; }

take() {
    screen=$1 run=$2 shots=$3/$1/$(basename "$2" .run)
    rm -rf "$shots"
    mkdir -p "$shots"
    read -r size notch language <<<"${screen//-/ }"
    said=$(build/play/rovane --headless --size "$size" --notch "$notch" --language "$language" --run "$run" \
        --small "$shots/small.txt" ${draws:+--shots "$shots"} 2>&1 >/dev/null) ||
        printf '%s: %s\n' "$screen" "$(tail -n 1 <<<"$said")"
}
export -f take

for language in English Vietnamese; do
    for screen in 1280x720-0 2340x1080-90 1024x768-0 800x480-0; do
        for run; do echo "$screen-$language $run $folder"; done
    done
done | xargs -P 4 -L 1 bash -c 'take "$@"' take
sort -u $folder/*/*/small.txt >$folder/small.txt
echo "$(find $folder -name '*.png' | wc -l) pictures in $folder, $(wc -l <$folder/small.txt) things too small or cramped"
