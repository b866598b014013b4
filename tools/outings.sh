#!/usr/bin/env bash
# Columns are sent about at random, on the road and off it, stunned, locked and robbed of crews; then each must stand
# ready. Says which do not, with their orders.
# Usage: outings.sh [HOW_MANY [FIRST [PROCESSES]]]; 1000 from the first on, and 3 processes unless told
set -euo pipefail
cd "$(dirname "$0")/.."
cmake --build --preset play --target test_game
declare -i all=${1:-1000} first=${2:-1} each=25
for ((i = first; i < first + all; i += each)); do echo "$i"; done |
    OUTINGS=$each xargs -P "${3:-3}" -I{} bash -c \
        'FIRST_OUTING={} build/play/test_game --gtest_filter=Column.stands_ready* 2>&1 | grep -E "^  |outing|Actual|Which" || true'
