#!/usr/bin/env bash
# Installs what packages.txt names and this machine lacks.
set -euo pipefail
cd "$(dirname "$0")/.."
wanted=$(sed -E 's/#.*//; s/ .*//' packages.txt | grep .)
missing=$(for name in $wanted; do
    dpkg-query -W -f='${Status}' "$name" 2>/dev/null | grep -q 'ok installed' || echo "$name"
done)
[ -n "$missing" ] || exit 0
echo "Installing what is missing:" $missing
root=
if [ "$(id -u)" != 0 ]; then
    root=sudo
    command -v sudo >/dev/null && sudo true || {
        echo "Only root can install them: apt-get install" $missing
        exit 1
    }
fi
$root apt-get update -qq
size=$(LC_ALL=C $root apt-get install --assume-no --no-install-recommends $missing | grep -E '^(Need to get|After)' || true)
echo "This takes some minutes. ${size//$'\n'/ }"
$root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing 2>&1 >/dev/null | tail -n 3 || {
    echo "They could not be installed. Is this machine online?"
    exit 1
}
