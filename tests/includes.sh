#!/usr/bin/env bash
# Standard headers include each other, but not the same ones on every machine: what compiles here for another header's
# sake fails on the next. So each file asks for what it uses, or one of our headers that it includes does.
set -euo pipefail
cd "$(dirname "$0")/.."

# Any of these headers will do for the names after them, which are patterns. Whatever is not here has a header of its
# own name.
export table='
algorithm: .*_(bound|copy|element|heap|if|of|n) clamp copy count equal fill find for_each generate is_sorted merge
algorithm: minmax partition ranges replace reverse rotate search set_.* shuffle .*sort transform unique
algorithm string vector: begin end erase erase_if forward initializer_list max min move pair rbegin size swap
any: any_cast
bit: bit_.* countr_zero
cctype: isalnum isalpha isdigit islower isspace toupper
charconv: chars_format from_chars to_chars
charconv filesystem system_error: errc error_code
cmath: abs acos asin atan atan2 ceil copysign cos exp exp2 floor fmod hypot isfinite isnan log log10 log2 lround
cmath: nearbyint pow remainder round sin sqrt tan tanh
concepts: convertible_to same_as
coroutine: coroutine_.* suspend_.*
cstddef: byte
cstdint: u?int.*_t INT.*
cstdio: fflush fprintf fputs perror printf remove rename snprintf sscanf
cstdlib: _Exit abs atoi atoll getenv strto.*
cstring: memcpy strcmp
ctime: clock clock_t time time_t tm
exception: current_exception exception_ptr rethrow_exception
exception stdexcept: exception
fstream: ifstream ofstream
fstream sstream: getline ios streamsize
functional: cref equal_to function greater less
functional memory optional string string_view: hash
future: async future_status launch
iterator: back_inserter istream_iterator istreambuf_iterator
limits: numeric_limits
map: multimap
memory: make_shared make_unique shared_ptr unique_ptr weak_ptr
memory_resource: pmr
mutex: lock_guard unique_lock
new: align_val_t bad_alloc
numeric: accumulate gcd iota lcm
optional: nullopt
optional utility: forward move pair swap
random: minstd_rand mt19937.* random_device uniform_.*
regex: regex_.*
set: multiset
sstream: istringstream ostringstream
stdexcept: invalid_argument logic_error runtime_error
string: sto[a-z]+ to_string u16string
string string_view: string_view
system_error: generic_category
thread: this_thread
type_traits: decay_t is_.*_v remove_.*_t type_identity_t
utility: declval exchange in_place index_sequence.*
variant: visit
'
find src tests bench tools -name '*.h' -o -name '*.cpp' | sort | xargs awk '
    BEGIN {
        rows = split(ENVIRON["table"], row, "\n")
        for (i = 1; i <= rows; ++i) {
            split(row[i], half, ": ")
            count = split(half[2], names, " ")
            for (j = 1; j <= count; ++j) { pattern[++patterns] = "^" names[j] "$"; headers[patterns] = half[1] }
        }
    }
    function HeadersOf(name,    i, all) {
        for (i = 1; i <= patterns; ++i) if (name ~ pattern[i]) all = all " " headers[i]
        return all ? all : " " name
    }
    function Asks(file, header,    i, names) {
        if ((file, header) in asks) return asks[file, header]
        asks[file, header] = 0
        split(ours[file], names, " ")
        for (i in names) if (Asks(names[i], header)) asks[file, header] = 1
        return asks[file, header]
    }
    FNR == 1 { folder = FILENAME; sub(/[^\/]*$/, "", folder) }
    /^#include/ {
        name = substr($2, 2, length($2) - 2)
        if ($2 ~ /^</) asks[FILENAME, name] = 1
        else ours[FILENAME] = ours[FILENAME] " src/" name " tests/" name " " folder name
    }
    {
        sub(/\/\/.*/, "")
        while (match($0, /std::[a-zA-Z_0-9]+|INT[0-9]+_M[AXIN]+/)) {
            name = substr($0, RSTART, RLENGTH)
            $0 = substr($0, RSTART + RLENGTH)
            if (!((FILENAME, name) in line)) { line[FILENAME, name] = FNR; used[++uses] = FILENAME SUBSEP name }
        }
    }
    END {
        for (i = 1; i <= uses; ++i) {
            split(used[i], part, SUBSEP)
            name = part[2]
            sub(/std::/, "", name)
            if (name ~ /^(size_t|ptrdiff_t|nullptr_t)$/) continue  # every header has them
            count = split(HeadersOf(name), any, " ")
            for (j = 1; j <= count; ++j) if (Asks(part[1], any[j])) break
            if (j <= count) continue
            where = part[1] ":" line[used[i]] ": " part[2]
            if (system("echo \"#include <" any[1] ">\" | c++ -E -x c++ - >/dev/null 2>&1"))
                print where " is new here: write it beside its header into the table of tests/includes.sh"
            else
                print where " lacks its #include, any of:" HeadersOf(name)
            wrong = 1
        }
        exit wrong
    }'
