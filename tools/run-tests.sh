# Sourced by test: runs test programs side by side, and shows what each failed test printed.

# run_part PROGRAM PART PARTS: runs that part of its tests, and names the file with what it printed, and how long it
# took, in ms. What is behind a test that ends the process runs in another one. The marks are from tests/support/program.cpp.
run_part() {
    local log status begun="" before start=${EPOCHREALTIME/[.,]/}
    log=$(mktemp "$logs/XXXXXX")
    while
        status=0
        {    # the shell has its own word on a crash
            $launcher "$folder/$1" "$2" "$3" "$pattern" "$begun" &>>"$log"
        } 2>/dev/null || status=$?
        printf '\n\036exit %s\n' "$status" >>"$log"
        before=$begun
        begun=$(awk '/^\036suite/ { suite = $2 }
                     /^\036test/ { print $2; suite = "" }
                     /^\036exit/ && suite { print suite; suite = "" }' "$log" | paste -sd:)
        ! grep -q $'^\036end' "$log" && [ "$begun" != "$before" ]
    do :; done
    echo "$1 $log $(((${EPOCHREALTIME/[.,]/} - start) / 1000))"
}

# Reads what run_part tells, prints the failures, and writes down how each test ended.
report() {
    local program log time wipe=""
    [ ! -t 2 ] || wipe=$'\r\e[K'
    while read -r program log time; do
        echo "$program $time" >>"$logs/times"
        printf '%s' "$wipe" >&2
        awk -v program="$program" -v results="$logs/results" '
            function fail(name, how, text) {
                sub(/\n+$/, "", text)
                printf "\nFAILED %s in %s%s%s\n", name, program, how, text
                print "failed", name, program >>results
            }
            !/^\036/ { if (test) within = within "\n" $0; else outside = outside "\n" $0; next }
            { mark = substr($1, 2) }
            mark == "suite" { suite = $2; outside = "" }
            mark == "test" { test = $2; within = "" }
            mark == "failed" { if (test) fail(test, "", within); else fail($2, "", outside) }
            mark == "passed" || mark == "skipped" { print mark, $2, program >>results }
            mark == "passed" || mark == "skipped" || mark == "failed" { test = "" }
            mark == "end" { suite = "(none)"; outside = ""; ended = 1 }
            mark == "exit" {
                how = $2 == 142 ? ": it went on for ever" : ": the program ended with status " $2
                if (test) fail(test, how, within)
                else if (!ended || $2) fail(suite ? suite : "(none)", how, outside)
                test = suite = outside = ended = ""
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

# run_tests FOLDER PATTERN TIMES: those of the programs that it reads, each with the lines of its tests. Long ones run in
# parts, and the longest parts begin first. How long each program took the last time stands in FOLDER/times.
run_tests() {
    local size=150 most=4000    # of a process: the memory in MB, and the time in ms
    export folder=$1 pattern=$2 launcher="" logs TMPDIR
    logs=$(mktemp -d)
    TMPDIR=$logs/tmp    # what an interrupted test leaves goes, too
    trap 'rm -rf "$logs"' EXIT
    mkdir "$TMPDIR"
    touch "$logs/results" "$folder/times"
    export -f run_part
    [ "$folder" = build/release ] || { size=900 most=40000; keep_addresses; }
    awk -v most="$most" -v times="$3" '
        FILENAME != "-" { known[$1] = $2; next }
        {
            time = $1 in known ? known[$1] : $2 * most / 400
            parts = int(time / most) + 1
            for (i = 0; i < times * parts; i++) print time / parts, $1, i % parts, parts
        }' "$folder/times" - |
        sort -rn | cut -d' ' -f2- | xargs -P "$(jobs_of "$size")" -L1 bash -c 'run_part "$@"' - | report
    if [ -z "$pattern" ]; then
        awk -v times="$3" '
            FILENAME ~ /^build/ { time[$1] = $2; next }
            !($1 in new) { time[$1] = 0 }
            { new[$1]; time[$1] += $2 / times }
            END { for (program in time) print program, time[program] }' "$folder/times" "$logs/times" >"$logs/all"
        mv "$logs/all" "$folder/times"
    fi

    [ -s "$logs/results" ] || { echo "No test's name contains $pattern." >&2; return 2; }
    awk '{ count[$1]++ } $1 == "failed" && !named[$2]++ { names = names "\n  " $2 " in " $3 }
         END {
             if (names) print "\nFailed:" names
             printf "%d passed, %d failed%s\n", count["passed"], count["failed"],
                 count["skipped"] ? ", " count["skipped"] " skipped" : ""
             exit count["failed"] > 0
         }' "$logs/results"
}
