#!/bin/bash
# How often each main map is won by the columns that players have when they first go there: with weapons of the
# level that its card names, and of a level less. Every battle has another seed; the orders are those that a run
# gives on that map for the first time.
#
#     for seed in {1..12}; do play_weeks careful 30 $seed /tmp/columns/$seed; done
#     tools/battles.sh 12 /tmp/columns/*                   # battles for each number, columns that take turns
#     MAPS="C2L1 C3L3" LEVELS="1 0 -1 -2" tools/battles.sh 30 /tmp/columns/*
set -e
[ $# -ge 2 ] || { sed -n '2,9s/^# \{0,1\}//p' "$0"; exit 2; }
battles=$1
shift
export ROVANE=${ROVANE:-build/play/rovane}
levels=${LEVELS:-0 -1}
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

# The road to the first victory that a run has on that map.
write_orders() {
    awk -v map="$1" '
        FNR == 1 { isOn = 0 }
        /^expect GameManager.battleResult = 1/ && isOn && isOver { printf "%s", orders; exit }
        isOn && /^include / { file = "tests/runs/" $2; while ((getline line < file) > 0) add(line); close(file); next }
        isOn { add($0) }
        $0 == "call TrialStart.Play " map { isOn = 1; isOver = 0; orders = "" }
        function add(line) {
            if (!isOver && line !~ /^(picture|expect)/) orders = orders line "\n"
            if (line ~ /^wait for GameManager.isGameOver/) isOver = 1
        }' tests/runs/*.run
}

# A script that waits for words which only victors hear ends early: that is a defeat, too.
fight() {  # MAP DIFFICULTY LEVELS SEED COLUMN
    script=$(mktemp --suffix=.run -p "$folder")
    { echo "scene Trial"
      echo "call TrialStart.PlayWith $1 $2 $5 $3"
      cat "$folder/$1"
      printf 'wait 2\nprint GameManager.battleResult\nprint BaseManager.lastCasualties\n'; } > "$script"
    "$ROVANE" --headless --run "$script" --seed "$4" 2>&1 |
        awk -v name="$1 $2 $3" '/battleResult = 1/ { won = 1 } / = [0-9-]+$/ { lost = $NF } END { print name, won + 0, won ? lost : 0 }'
    rm "$script"
}
export -f fight
export folder

for map in ${MAPS:-C1L1 C1L2 C1L3 C1L4 C1L5 C2L1 C2L2 C2L3 C3L1 C3L2 C3L3}; do
    write_orders "$map" > "$folder/$map"
    for difficulty in 0 1 2; do
        columns=()
        for each in "$@"; do [ ! -f "$each/${map}_$difficulty.json" ] || columns+=("$(realpath "$each/${map}_$difficulty.json")"); done
        [ ${#columns[@]} -gt 0 ] || continue
        for level in $levels; do
            for ((seed = 1; seed <= battles; ++seed)); do
                echo "$map $difficulty $level $seed ${columns[seed % ${#columns[@]}]}"
            done
        done
    done
done | nice xargs -P4 -L1 bash -c 'fight "$@"' fight > "$folder/results"

awk -v levels="$levels" '
    { key = $1 " " $2; if (!(key in seen)) { seen[key] = 1; order[++rows] = key }
      all[key, $3]++; won[key, $3] += $4; lost[key, $3] += $5 }
    END {
        split(levels, level)
        printf "| map | difficulty |"; for (i = 1; i in level; ++i) printf " level %+d |", level[i]; print ""
        printf "|---|---|"; for (i = 1; i in level; ++i) printf "---|"; print ""
        split("normal hard insane", names)
        for (r = 1; r <= rows; ++r) {
            split(order[r], row)
            printf "| %s | %s |", row[1], names[row[2] + 1]
            for (i = 1; i in level; ++i) {
                k = order[r] SUBSEP level[i]
                printf " %d/%d, %.0f lost |", won[k], all[k], won[k] ? lost[k] / won[k] : 0
            }
            print ""
        }
    }' <(sort "$folder/results")
