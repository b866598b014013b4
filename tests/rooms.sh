#!/usr/bin/env bash
# rooms.sh ROOM...: each room of the game includes only rooms before it; the first three each other, too.
set -euo pipefail
below="$1|$2|$3"
shift 3
wrong=0
# The service inside the game, for scripts.
below+="|service"
for room in "${below%%|*}" $(tr '|' ' ' <<<"${below#*|}") "$@"; do
    [[ "|$below|" == *"|$room|"* ]] || below+="|$room"
    above=$(grep -rnE '#include "[a-z]+/' "src/$room" | grep -vE "#include \"(core|data|profile|engine|$below)/" || true)
    [ -z "$above" ] || { echo "$room uses a room above it; let net/views or net/views/Popups.h ask for it:"; echo "$above"; wrong=1; }
done
exit $wrong
