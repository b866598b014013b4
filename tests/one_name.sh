#!/usr/bin/env bash
# Two classes of one name, linked into one program, are taken for one, and whichever function the linker meets
# first serves both. Neither compiler nor linker says so. Nor may content mean two components by one name.
set -euo pipefail
cd "$(dirname "$0")/.."
find src tests bench tools -name '*.h' -o -name '*.cpp' | sort | xargs awk '
    FNR == 1 { depth = 0 }
    /^namespace( [a-zA-Z:]+)? \{$/ { space[++depth] = $2 == "{" ? "only in " FILENAME : $2 }
    /^\}  \/\/ namespace/ { --depth }
    /^COMPONENT\(/ {
        if ($0 in first) { print "Content knows two of " $0 " " first[$0] " and " FILENAME ":" FNR; twice = 1 }
        first[$0] = FILENAME ":" FNR
    }
    /^(struct|class|enum class|enum) [A-Za-z_0-9]+( .*\{| ?: .*| \{)/ {
        name = $1 " " $2 == "enum class" ? $3 : $2
        key = depth ? space[depth] " " name : name
        if (key in first) { print "Two are called " name ": " first[key] " and " FILENAME ":" FNR; twice = 1 }
        else first[key] = FILENAME ":" FNR
    }
    END { exit twice }'
