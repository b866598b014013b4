#!/usr/bin/env bash
# The same seed gives the same game, another one another. Usage: same_seed.sh PROGRAM RUN
set -uo pipefail
play() { "$1" --headless --seed "$3" --run "$2" 2>/dev/null; }
first=$(play "$1" "$2" 1) && again=$(play "$1" "$2" 1) || exit 1
diff <(echo "$first") <(echo "$again") | head -n 5
[ "$first" = "$again" ] && [ "$first" != "$(play "$1" "$2" 2)" ]
