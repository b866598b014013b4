#!/usr/bin/env bash
# Two classes of one name, linked into one program, are taken for one, and whichever function the linker meets
# first serves both. Neither compiler nor linker says so.
set -euo pipefail
cd "$(dirname "$0")/.."
find src tests bench tools -name '*.h' -o -name '*.cpp' | sort | xargs awk '
    FNR == 1 { depth = 0 }
    /^namespace( [a-zA-Z:]+)? \{$/ { space[++depth] = $2 == "{" ? "only in " FILENAME : $2 }
    /^\}  \/\/ namespace/ { --depth }
    /^(struct|class|enum class|enum) [A-Za-z_0-9]+( .*\{| ?: .*| \{)/ {
        name = $1 " " $2 == "enum class" ? $3 : $2
        key = depth ? space[depth] " " name : name
        if (key in first) { print "Two are called " name ": " first[key] " and " FILENAME ":" FNR; twice = 1 }
        else first[key] = FILENAME ":" FNR
    }
    END { exit twice }'
