#!/bin/bash
# How far strength and orders lead in the arena: in which ranks the columns that players have at some main maps win.
# They are led as a run leads them, or, for comparison, sent to the end of the road by a single tap.
#
#     tools/arena.sh 6 /tmp/columns/*                      # battles for each number; battles.sh says whence columns come
set -e
[ $# -ge 2 ] || { sed -n '2,5s/^# \{0,1\}//p' "$0"; exit 2; }
battles=$1
shift
export ROVANE=${ROVANE:-build/play/rovane}
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
export folder

write_profile() {  # COLUMN RANK
    vehicles=$(grep -oE '"VehicleName":"[^"]*","Level":[0-9]+' "$1" | sed 's/.*/{&,"HP":100}/; s/VehicleName/Name/' | paste -sd,)
    weapons=$(grep -oE '"WeaponName":"[^"]*","Level":[0-9]+' "$1" | sed 's/.*/{&}/' | paste -sd,)
    sed -E "s/(\"ListVehicle\": ).*/\1[$vehicles],/; s/(\"ListWeapon\": ).*/\1[$weapons],/; s/(\"CurrrentRank\": )[0-9]+/\1$2/; s/(\"Survivor\": )[0-9]+/\118/" tests/runs/arena.json
}

fight() {  # ORDERS MAP RANK SEED COLUMN
    script=$(mktemp --suffix=.run -p "$folder")
    write_profile "$5" "$3" > "$script.json"
    { sed -E "/^(picture|expect)/d; s|profile arena.json|profile $script.json|; s|^include |include $PWD/tests/runs/|; /isGameOver/q" tests/runs/arena.run |
          if [ "$1" = led ]; then cat; else sed -E '/^wait for text/d; /OrderMoveTo \[(9|51|93),/d'; fi
      echo 'print GameManager.battleResult'; } > "$script"
    "$ROVANE" --headless --run "$script" --seed "$4" 2>&1 |
        awk -v name="$1 $2 $3" '/battleResult = 1/ { won = 1 } END { print name, won + 0 }'
    rm "$script" "$script.json"
}
export -f write_profile fight

columns=("$@")
for map in C2L1_0 C2L1_1 C2L1_2 C3L3_2; do
    for orders in led tapped; do
        for rank in 0 1 2 3 4 5 6 7; do
            for ((seed = 1; seed <= battles; ++seed)); do
                echo "$orders $map $rank $seed $(realpath "${columns[seed % $#]}/$map.json")"
            done
        done
    done
done | nice xargs -P4 -L1 bash -c 'fight "$@"' fight > "$folder/results"

echo "| column | orders | rank 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 |"
echo "|---|---|---|---|---|---|---|---|---|---|"
sort "$folder/results" | awk '
    { row = $2 " | " $1; all[row, $3]++; won[row, $3] += $4; rows[row] }
    END {
        for (row in rows) {
            printf "| %s |", row
            for (rank = 0; rank < 8; ++rank) printf " %d/%d |", won[row, rank], all[row, rank]
            print ""
        }
    }' | sort
