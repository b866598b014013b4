#!/usr/bin/env bash
# Whoever starts the game again goes on where he was: no download, no terms, no name, and the account as he left it.
# Usage: restart.sh PROGRAM
set -euo pipefail
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
play() { "$1" --headless --data "$folder/player" --run "$2"; }

play "$1" tests/runs/loop.run >"$folder/before"
cat >"$folder/again.run" <<'RUN'
wait for BaseMapScreen within 30
wait for text "Ada Hammer"
print ServerApiClient.UserInfo.Gamer.Food
print ServerApiClient.UserInfo.Gamer.Survivor
tap MissionBtn
wait for text "Quiet Street"
print MapScreen.Tell
RUN
play "$1" "$folder/again.run" >"$folder/after"
diff <(tail -n 3 "$folder/before") "$folder/after"
