# Sourced by test: runs test programs side by side, and shows what each failed test printed.

# run_part PROGRAM PART PARTS: runs that part of its tests in one process, and tells how it ended and where its output is.
run_part() {
    local log status=0
    log=$(mktemp "$logs/XXXXXX")
    {    # the shell has its own word on a crash
        GTEST_SHARD_INDEX=$2 GTEST_TOTAL_SHARDS=$3 $launcher "$folder/$1" --gtest_filter="$filter" &>"$log"
    } 2>/dev/null || status=$?
    echo "$1 $status $log"
}

# Reads what run_part tells, prints the failures, and writes down how each test ended.
report() {
    local program status log wipe=""
    [ ! -t 2 ] || wipe=$'\r\e[K'
    while read -r program status log; do
        printf '%s' "$wipe" >&2
        awk -v program="$program" -v status="$status" -v results="$logs/results" -v broken="$logs/broken" '
            function end(result) { print result, program, test >>results; test = output = "" }
            function fail(how) { printf "\nFAILED %s in %s%s\n%s", test, program, how, output; end("failed"); failures = 1 }
            test == "" && /^\[ RUN      \] / { test = $4; output = ""; next }
            test != "" && index($0, "[       OK ] " test) { end("passed"); next }
            test != "" && index($0, "[  SKIPPED ] " test) { end("skipped"); next }
            test != "" && index($0, "[  FAILED  ] " test) { fail(""); next }
            { output = output $0 "\n" }
            END {
                if (test != "") {
                    fail(status == 142 ? ": it went on for ever" : ": it ended the program with status " status)
                    print program >>broken
                } else if (status > failures) {
                    test = "(none)"
                    fail(": outside of its tests it ended with status " status)
                }
            }' "$log"
        rm "$log"
        [ -z "$wipe" ] || printf 'Testing: %s done' "$(wc -l <"$logs/results")" >&2
    done
    printf '%s' "$wipe" >&2
}

# Where the kernel scatters addresses over 32 bits, many a program with Debian 12's sanitizers fails to start, for ever.
keep_addresses() {
    if setarch -R true 2>/dev/null; then
        launcher='setarch -R'
    elif [ "$(cat /proc/sys/vm/mmap_rnd_bits 2>/dev/null)" -gt 28 ] 2>/dev/null; then
        echo 'The sanitizers need this first, as root of the machine: sysctl vm.mmap_rnd_bits=28' >&2
        exit 1
    fi
}

# run_tests FOLDER FILTER TIMES: those of the programs that it reads, each with its size, as "test_table 2000". Large
# ones run in parts, and the largest parts begin first.
run_tests() {
    local program ended size=150    # of the largest, in MB
    export folder=$1 filter=$2 launcher="" logs
    logs=$(mktemp -d)
    touch "$logs/results"
    trap 'rm -rf "$logs"' EXIT
    export -f run_part
    [ "$folder" = build/release ] || { size=900; keep_addresses; }
    awk -v times="$3" '{
        parts = int($2 / 400) + 1
        for (time = 0; time < times; time++) for (part = 0; part < parts; part++) print $2 / parts, $1, part, parts
    }' | sort -rn | cut -d' ' -f2- | xargs -P "$(jobs_of "$size")" -L1 bash -c 'run_part "$@"' - | report

    # Those behind a test that ended its process.
    while [ -f "$logs/broken" ]; do
        mv "$logs/broken" "$logs/programs"
        for program in $(sort -u "$logs/programs"); do
            ended=$(awk -v program="$program" '$2 == program { print $3 }' "$logs/results")
            filter=$($launcher "$folder/$program" --gtest_list_tests --gtest_filter="$2" |
                awk '/^[^ ]/ { suite = $1 } /^ / { print suite $1 }' | grep -vxF "$ended" | paste -sd:) || true
            [ -z "$filter" ] || run_part "$program" 0 1
        done | report
    done

    [ -s "$logs/results" ] || { echo "No test is called $2." >&2; return 2; }
    awk '{ count[$1]++ } $1 == "failed" && !named[$3]++ { names = names "\n  " $3 " in " $2 }
         END {
             if (names) print "\nFailed:" names
             printf "%d passed, %d failed%s\n", count["passed"], count["failed"],
                 count["skipped"] ? ", " count["skipped"] " skipped" : ""
             exit count["failed"] > 0
         }' "$logs/results"
}
