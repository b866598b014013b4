#!/usr/bin/env bash
# Installs what packages.txt names and this machine lacks.
set -euo pipefail
cd "$(dirname "$0")/.."
wanted=$(sed -E 's/#.*//; s/ .*//' packages.txt | grep .)
missing=$(for name in $wanted; do
    dpkg-query -W -f='${Status}' "$name" 2>/dev/null | grep -q 'ok installed' || echo "$name"
done)
[ -n "$missing" ] || exit 0
echo "Installing: $(echo $missing)"
root=; [ "$(id -u)" = 0 ] || root=sudo
$root apt-get update -qq
$root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null
