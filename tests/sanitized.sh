#!/usr/bin/env bash
# sanitized.sh COMMAND...: a test with sanitizers. On a busy machine the search for leaks itself breaks down now and
# then, after all tests have passed ("LeakSanitizer has encountered a fatal error"): then all is done once more.
# What the drawing libraries of the machine keep is no leak of ours.
log=$(mktemp)
foreign=$(mktemp)
trap 'rm -f "$log" "$foreign"' EXIT
echo "leak:libgallium" >"$foreign"
export LSAN_OPTIONS="suppressions=$foreign:print_suppressions=0"
"$@" 2>&1 | tee "$log"
end=${PIPESTATUS[0]}
if [ "$end" != 0 ] && grep -q "LeakSanitizer has encountered a fatal error" "$log"; then
    "$@"
    end=$?
fi
exit "$end"
