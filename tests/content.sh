#!/usr/bin/env bash
# Opens all content. Usage: content.sh PROGRAM
# Tables name templates and scenes before somebody makes them, so these may be missing; all else is a fault.
set -uo pipefail
said=$("$1" --check 2>&1)
code=$?
faults=$(grep '^error' <<<"$said" | grep -v "there is no \(template\|scene\) '")
[ $code -le 1 ] && [ -z "$faults" ] && exit 0
echo "ends with $code"
echo "${faults:-$said}"
exit 1
