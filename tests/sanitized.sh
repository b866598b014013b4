#!/usr/bin/env bash
# sanitized.sh COMMAND...: a test or a tool with sanitizers.
foreign=$(mktemp)
trap 'rm -f "$foreign"' EXIT
# What the drawing libraries of the machine keep is no leak of ours.
printf 'leak:%s\n' libgallium libEGL_mesa >"$foreign"
export LSAN_OPTIONS="suppressions=$foreign:print_suppressions=0"
# Where a library keeps data of each thread is guessed. One guess in some hundred is wrong, by where the data happens to
# lie, and then the search for leaks breaks down.
export ASAN_OPTIONS=intercept_tls_get_addr=0
"$@"
