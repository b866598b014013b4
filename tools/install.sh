#!/usr/bin/env bash
# Installs what packages.txt names and this machine lacks.
set -euo pipefail
cd "$(dirname "$0")/.."
wanted=$(sed -E 's/#.*//; s/ .*//' packages.txt | grep .)
missing=$(for name in $wanted; do
    dpkg-query -W -f='${Status}' "$name" 2>/dev/null | grep -q 'ok installed' || echo "$name"
done)
# Later releases have only others, which lay out otherwise: ./check does without it there.
leave_out_unknown() {
    apt-cache show clang-format-19 &>/dev/null || missing=${missing/clang-format-19/}
}
[ "$missing" != clang-format-19 ] || leave_out_unknown
[ -n "$missing" ] || exit 0
echo "Installing what is missing:" $missing
root=
if [ "$(id -u)" != 0 ]; then
    root=sudo
    command -v sudo >/dev/null && sudo true || {
        leave_out_unknown
        echo "Only root can install them: apt-get install" $missing
        exit 1
    }
fi

# Shows apt's last words, and waits while another one is at work: automatic updates come after each start.
apt() {
    local said
    until said=$($root env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -qq "$@" 2>&1 >/dev/null | tail -n 3); do
        [[ $said == *"Could not get lock"* ]] || {
            echo "$said"
            echo "They could not be installed. Put right what apt says (\"Failed to fetch\": is this machine online?), and start again."
            exit 1
        }
        echo "Another apt is at work: this one waits for it."
        sleep 10
    done
    [ -z "$said" ] || echo "$said"
}
apt update
leave_out_unknown
size=$(LC_ALL=C apt-get install --print-uris --no-install-recommends $missing 2>/dev/null | grep -e ^Need -e ^After || true)
echo "This takes some minutes. ${size//$'\n'/ }"
apt install -y --no-install-recommends $missing
