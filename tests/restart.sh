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

# What he has looked at in the shop is no longer new, neither on this evening nor on the next.
cat >"$folder/shop.run" <<'RUN'
wait for BaseMapScreen within 30
tap ShopBtn
wait for ShopScreen
wait 1
expect newDaily
tap SpecialToggle
wait 1
tap BackBtn
wait for BaseMapScreen
wait 1
expect not shopBadge
RUN
cat >"$folder/shop_again.run" <<'RUN'
wait for BaseMapScreen within 30
wait for text "Ada Hammer"
wait 2
expect not shopBadge
tap ShopBtn
wait for ShopScreen
wait 1
expect not newDaily
expect not newSpecial
RUN
play "$1" "$folder/shop.run" >/dev/null
play "$1" "$folder/shop_again.run" >/dev/null

# In the middle of the tutorial, too: it leads him back to where he was.
cat >"$folder/seats.run" <<'RUN'
answer service "profile guided_seats.json"
wait for "OKPopup(Clone)" within 60
tap OkBtn
wait for TOSPopup within 60
tap AgreeToggle
tap AcceptBtn
wait for text "open the map" within 30
tap tipHandle
wait 1
tap tipHandle
wait 1
RUN
cat >"$folder/seats_again.run" <<'RUN'
wait for text "open the map" within 30
tap tipHandle
wait 1
tap tipHandle
wait 1
tap tipHandle
wait for text "Drag a weapon"
wait 0.5
drag dragItem to holderItem
expect ServerApiClient.UserInfo.Gamer.CurTut = Tutorial_7
RUN
rm -r "$folder/player"
play "$1" "$folder/seats.run" >/dev/null
play "$1" "$folder/seats_again.run"
