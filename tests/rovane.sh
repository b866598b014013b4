#!/usr/bin/env bash
# What a script or another program counts on when it starts rovane: end codes, messages, repeatable output.
# Usage: rovane.sh PROGRAM
set -euo pipefail
program=$1
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
fail() { echo "$*"; exit 1; }

# expect CODE PART OPTION...: the end code, and a part of what is said.
expect() {
    local code=0 said
    said=$("$program" "${@:3}" 2>&1) || code=$?
    [ $code = "$1" ] || fail "${*:3} ends with $code, not $1: $said"
    [[ $said == *"$2"* ]] || fail "${*:3} does not say '$2': $said"
}

printf 'wait 1\nexpect text Sold\n' >"$folder/failing.run"
expect 1 "failing.run:2: expect text Sold: on screen: " --headless --run "$folder/failing.run"
[ ! -e "$folder/shots" ] || fail "pictures without --shots"
expect 1 "expect text Sold" --headless --run "$folder/failing.run" --shots "$folder/shots"
[ -s "$folder/shots/failed.png" ] || fail "no picture of the failure"

printf 'wait 1\ntab Ok\n' >"$folder/wrong.run"
expect 1 "wrong.run:2: tab Ok: no step is called 'tab'" --headless --run "$folder/wrong.run"
expect 2 "unknown option --hedless" --hedless
expect 2 "--headless needs --run" --headless
mkdir -m 755 "$folder/rovane"
(unset DISPLAY WAYLAND_DISPLAY; export XDG_DATA_HOME=$folder; expect 3 "no display")
[ "$(stat -c %a "$folder/rovane")" = 700 ] || fail "others can read the names of a player's files: one is his key"
(export ROVANE_SECRETS=/nowhere; expect 1 "cannot read /nowhere" --headless --run "$folder/failing.run")
expect 1 "Nothing can be kept in /proc/mine" --headless --run "$folder/failing.run" --data /proc/mine

mkdir "$folder/player"
exec 5<"$folder/player"
flock 5  # as a game that is open: a second one would sign it out, in the middle of a battle
expect 1 "The game is open already" --headless --run "$folder/failing.run" --data "$folder/player"
exec 5<&-

# Whoever starts the service hears why it does not answer, or that another one keeps his accounts already.
game=$program
program=$(dirname "$program")/rovane_service
port=$((20001 + $$ % 4000 * 3))  # below those that the system gives away, and no neighbour of another test's
expect 1 "'abc' is no number" --port abc
expect 1 "Nothing can be kept in /proc/mine" --port $port --data /proc/mine
(trap '' XFSZ; ulimit -f 16; expect 1 "Make some room" --port $port --data "$folder/full")
exec 3< <(exec "$program" --port $port --data "$folder/first")
first=$!
read -r <&3
expect 3 "another service answers at http://127.0.0.1:$port" --data "$folder/first"
expect 1 "another program listens" --port $((port - 1)) --data "$folder/second"

# Two people on one machine have a service each. One that begins anew is found where an open game looks for it.
echo -n "http://127.0.0.1:$port" >"$folder/second/address"
exec 4< <(exec "$program" --data "$folder/second")
second=$!
read -r own <&4
[[ $own == "the service answers at "* && $own != *":$port" ]] || fail "the second one hears: $own"
kill $first $second
cat <&3; cat <&4  # until both have ended
exec 4< <(exec "$program" --data "$folder/second")
second=$!
read -r again <&4
kill $second
[ "$again" = "$own" ] || fail "it has moved: $own, then $again"

if [ "$(id -u)" = 0 ]; then
    mkdir "$folder/home"; chown 12345 "$folder/home"
    program=timeout
    (export SUDO_UID=12345 HOME=$folder/home; expect 1 "without sudo" 9 ./play)
    mkdir -p "$folder"/{src,content,build/play}; touch -d yesterday "$folder/build/play/ready"
    cp play "$folder"; chmod 755 "$folder"
    expect 1 "root has to start ./play here" 9 setpriv --reuid 12345 "$folder/play"
fi
program=$game

# Boxes by chance, a crowd that gives way: the same to the last digit, on a machine of any speed.
printf 'scene Crowd\nwait 4\nprint CrowdField.GetPlaces\n' >"$folder/crowd.run"
crowd() { "$program" --headless --run "$folder/crowd.run" --seed "$1"; }
first=$(crowd 5)
[ "$first" = "$(crowd 5)" ] || fail "the same seed gives another output"
[ "$first" != "$(crowd 6)" ] || fail "the seed changes nothing"
