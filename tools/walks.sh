#!/usr/bin/env bash
# Strangers tap about in the game: as every player of tests/runs, as new ones, and in every battle. Says who logs an
# error or gets stuck, with his last taps, and how to see it again.
# Usage: walks.sh [STEPS [FIRST_SEED [PROCESSES]]]; 100000 steps in all, seed 1 and 3 processes unless told
set -euo pipefail
cd "$(dirname "$0")/.."
all=${1:-100000} seed=${2:-1}
declare -i steps=2500  # of one walk
folder=build/walks
rm -rf $folder
mkdir -p $folder

write() { printf '%s\nallow "can not move to pos"\nwander %s\n' "$2" "$steps" >"$folder/$1.run"; }
for profile in tests/runs/*.json; do
    write "$(basename "$profile" .json)" "answer service \"profile $profile\"
include $PWD/tests/runs/steps/come_home.run"
done
write new ""
write new_guided 'answer service "tutorial on"'
for scene in $(grep -lE 'GameManager.CAOIXYZSIH|Env/ThreeLanes' content/scenes/*.json); do  # who can win, can go on
    name=$(basename "$scene" .json)
    [[ $name == C1L0* ]] && continue  # they end at home, which needs a player: the guided one
    write "$name" "scene Trial
call TrialStart.Play $name
wait for GameManager.isPlaying = true within 30"
done

walk() {
    said=$(build/play/rovane --headless --seed "$2" --run "$1" 2>&1 >/dev/null) && return
    printf '%s\nSee it: build/play/rovane --headless --seed %s --run %s --shots DIR\n\n' "$(tail -n 13 <<<"$said")" "$2" "$1"
    return 1
}
export -f walk

runs=("$folder"/*.run)
for ((i = 0; i * steps < all; ++i)); do
    echo "${runs[i % ${#runs[@]}]} $((seed + i / ${#runs[@]}))"
done | xargs -P "${3:-3}" -L 1 bash -c 'walk "$@"' walk
