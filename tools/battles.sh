#!/bin/sh
# How often a map is won with weapons of one level against zombies of another, and whom that costs. The orders
# are those that a run gives on this map for the first time; every battle has another seed.
#
#     tools/battles.sh tests/runs/twin_landings.run C2L1 ZOMBIES WEAPONS [BATTLES]
#
# WEAPONS is a level, for the column that stands in the scene, or a file with one that players have by then:
# play_weeks writes them. Zombies a level higher are as good as weapons a level lower.
set -e
[ $# -ge 4 ] || { sed -n '2,8s/^# \{0,1\}//p' "$0"; exit 2; }
run=$1 map=$2 zombies=$3 weapons=$4 battles=${5:-10}
program=${ROVANE:-build/play/rovane}
script=$(mktemp --suffix=.run)
trap 'rm -f "$script"' EXIT
{
    echo "scene Trial"
    if [ -f "$weapons" ]; then
        echo "call TrialStart.PlayWith $map $zombies $(realpath "$weapons")"
    else
        echo "call TrialStart.PlayAt $map $zombies $weapons"
    fi
    awk -v map="$map" '
        isOn && /^wait for GameManager.isGameOver/ { print; exit }
        isOn && !/^(picture|expect)/
        $0 == "call TrialStart.Play " map { isOn = 1 }' "$run"
    echo "wait 2"
    echo "print GameManager.battleResult"
    echo "print BaseManager.lastCasualties"
} > "$script"
# A script that waits for words which only victors hear ends early: that is a defeat, too.
seq "$battles" | xargs -P3 -I{} sh -c "$program --headless --run $script --seed {} 2>&1 | grep -E ' = [0-9-]+\$' | tr '\n' ' '; echo" |
    awk -v weapons="$weapons" '
        /battleResult = 1/ { won++; fallen += $NF }
        END { printf "weapons %s: %d of %d won, %.1f people lost in each\n", weapons, won, NR, won ? fallen / won : 0 }'
