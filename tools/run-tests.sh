# Sourced by test: runs test programs side by side, and shows what each failed test printed.

# run_part PROGRAM PART PARTS: runs that part of its tests in one process, and tells how it ended and where its output is.
run_part() {
    local log status=0
    log=$(mktemp "$logs/XXXXXX")
    GTEST_SHARD_INDEX=$2 GTEST_TOTAL_SHARDS=$3 "$folder/$1" --gtest_filter="$filter" &>"$log" || status=$?
    echo "$1 $status $log"
}

# report PARTS: reads what run_part tells, prints the failures, and writes down how each test ended.
report() {
    local program status log part=0 wipe=""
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
                if (test != "") { fail(", which it ended with status " status); print program >>broken }
                else if (status > failures) { test = "-"; fail(" outside of its tests, with status " status) }
            }' "$log"
        rm "$log"
        [ -z "$wipe" ] || printf 'Testing: part %s of %s' $((++part)) "$1" >&2
    done
    printf '%s' "$wipe" >&2
}

# run_tests FOLDER FILTER TIMES: those of the programs that it reads, each with its size, as "test_table 2000". Large
# ones run in parts, and the largest parts begin first.
run_tests() {
    local parts program ended
    export folder=$1 filter=$2 logs
    logs=$(mktemp -d)
    trap 'rm -rf "$logs"' EXIT
    export -f run_part
    parts=$(awk -v times="$3" '{
        parts = int($2 / 400) + 1
        for (time = 0; time < times; time++) for (part = 0; part < parts; part++) print $2 / parts, $1, part, parts
    }' | sort -rn | cut -d' ' -f2-)
    xargs -P "$(jobs_of 500)" -L1 bash -c 'run_part "$@"' - <<<"$parts" | report "$(wc -l <<<"$parts")"

    # Those behind a test that ended its process.
    while [ -f "$logs/broken" ]; do
        mv "$logs/broken" "$logs/programs"
        for program in $(sort -u "$logs/programs"); do
            ended=$(awk -v program="$program" '$2 == program { print $3 }' "$logs/results")
            filter=$("$folder/$program" --gtest_list_tests --gtest_filter="$2" |
                awk '/^[^ ]/ { suite = $1 } /^ / { print suite $1 }' | grep -vxF "$ended" | paste -sd:)
            [ -z "$filter" ] || run_part "$program" 0 1
        done | report
    done

    awk '{ count[$1]++ } $1 == "failed" { names = names "\n  " $3 " in " $2 }
         END {
             if (names) print "\nFailed:" names
             printf "%d passed, %d failed%s\n", count["passed"], count["failed"],
                 count["skipped"] ? ", " count["skipped"] " skipped" : ""
             exit count["failed"] > 0 || !count["passed"]
         }' "$logs/results"
}
