#!/usr/bin/env bash
# rooms.sh ROOM...: each room of the game includes only those before it.
set -euo pipefail
wrong=0
below="core|data|profile|engine|service"  # the last one inside the game, for scripts
for room; do
    below+="|$room"
    above=$(grep -rnE '#include "[a-z]+/' "src/$room" | grep -vE "#include \"($below)/" || true)
    [ -z "$above" ] || { echo "$room uses a room above it; let ui/views or ui/views/Popups.h ask for it:"; echo "$above"; wrong=1; }
done
exit $wrong
