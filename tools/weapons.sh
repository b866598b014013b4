#!/bin/bash
# What each weapon is worth beside others: 2 is as good as two average soldiers of the columns that play_weeks has
# written (see battles.sh). Every other soldier gets it, at his own level, and they fight some maps with weapons from
# three levels below the card to three above. A level is 15 %, so the victories say by how much they are stronger.
#
#     tools/weapons.sh 4 /tmp/columns/*                       # battles for each weapon, map and level
#     WEAPONS="SWORD_EPIC1 NAILER_LEGEND1" tools/weapons.sh 12 /tmp/columns/*
set -e
[ $# -ge 2 ] || { sed -n '2,7s/^# \{0,1\}//p' "$0"; exit 2; }
battles=$1
shift
weapons=${WEAPONS:-$(grep -oE '^ *"[A-Z]+(_[A-Z]+)*[0-9]"' content/tables/Weapon.json | tr -d ' "')}
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

arm() {  # WEAPON; none: as they are
    awk -v weapon="$1" '
        BEGIN { RS = ORS = "\"WeaponName\":\"" }
        weapon && NR % 2 == 0 { sub(/^[A-Z0-9_]+/, weapon) }
        { printf "%s%s", (NR > 1 ? ORS : ""), $0 }'
}

for weapon in "" $weapons; do
    for map in ${MAPS:-C2L1_0 C2L2_1 C3L1_1 C3L3_0}; do
        for column in "$@"; do
            to=$folder/columns/$(basename "$column")
            mkdir -p "$to"
            arm "$weapon" < "$column/$map.json" > "$to/$map.json"
        done
    done
    MAPS= LEVELS="-3 -2 -1 0 1 2 3" tools/battles.sh "$battles" "$folder"/columns/* |
        awk -v weapon="${weapon:-as they are}" -F'|' '
            NR > 2 { for (i = 4; i < NF; ++i) { split($i, cell, /[\/,]/); won += cell[1]; all += cell[2] } }
            END { print weapon "|" won "|" all }'
done > "$folder/results"

awk -F'|' '
    NR == 1 { usual = $2 / $3; print "| weapon | victories | worth |\n|---|---|---|" }
    { printf "| %s | %d/%d | %.2f |\n", $1, $2, $3, 2 * 1.15 ^ (7 * ($2 / $3 - usual)) - 1 }' "$folder/results"
