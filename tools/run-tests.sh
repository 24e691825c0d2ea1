# Sourced by test: runs test programs side by side, and shows what each failed test printed.

# run_part NUMBER PROGRAM PART PARTS: runs that part of its tests, which print into $logs/NUMBER, and tells the number
# and how long it took, in ms. When a test ends the process, those after it run in another. The marks are from
# tests/support/program.cpp.
run_part() {
    local log=$logs/$1 status begun="" before start=${EPOCHREALTIME/./}
    trap exit INT    # or it would go on after a program that ends by itself on Ctrl-C
    while
        status=0
        {    # hides what the shell prints of a crash
            $launcher "$folder/$2" "$3" "$4" "$pattern" "$begun" &>>"$log"
        } 2>/dev/null || status=$?
        # A subshell, as this one would print later what a full disk refuses.
        (printf '\n\036exit %s\n' "$status" >>"$log")
        ! grep -q $'^\036end' "$log"
    do
        before=$begun
        begun=$(awk '/^\036suite/ { suite = $2 }
                     /^\036test/ { print $2; suite = "" }
                     /^\036exit/ && suite { print suite; suite = "" }' "$log" | paste -sd:)
        [ "$begun" != "$before" ] || break
    done
    echo "$1 $(((${EPOCHREALTIME/./} - start) / 1000))"
}

# results_of PROGRAM: reads its log. Prints a line for each test, and the failures to standard error. What isn't known
# to have passed has failed.
results_of() {
    awk -v program="$1" '
        function fail(how,    name, i) {
            name = (test ? test " in " : suite ? suite " in " : "") program
            while (lines[test] && text[test, lines[test]] == "") lines[test]--
            printf "\nFAILED %s%s\n", name, how >"/dev/stderr"
            for (i = 1; i <= lines[test]; i++) print text[test, i] >"/dev/stderr"
            print "failed", name
        }
        !/^\036/ { text[test, ++lines[test]] = $0; next }    # outside of tests, `test` is ""
        { mark = substr($1, 2) }
        mark == "suite" { suite = $2; lines[""] = 0 }
        mark == "test" { test = $2 }
        mark == "failed" { fail() }
        mark ~ /^(passed|skipped)$/ { print mark }
        mark ~ /^(passed|skipped|failed)$/ { known += test != ""; test = "" }
        mark == "end" { ended = known == $2; suite = ""; lines[""] = 0 }
        mark == "exit" {
            if (test || !ended || $2 != 0)
                fail($2 == 142 ? ": it went on for ever" : ": the program ended with status " $2)
            test = suite = ""
            ended = known = 0
        }
        END { if (mark != "exit") fail(": its log has no end") }'
}

# Reads what run_part tells of each part of the plan, shows how all ended, and writes down how long each program took.
report() {
    local number program time wipe="" results=()
    local -A took=()
    [ ! -t 2 ] || wipe=$'\r\e[K'
    while read -r number time; do
        program=${plan[number]%% *}
        unset "plan[number]"
        took[$program]=$((${took[$program]:-0} + time))
        printf '%s' "$wipe" >&2
        # A last word tells that all came; awk may have had no memory. `wait $!` now and then fails without a reason.
        mapfile -t -O ${#results[@]} results < <(results_of "$program" <"$logs/$number" 2>&3 && echo complete)
        if [ "${results[*]: -1}" = complete ]; then unset 'results[-1]'
        else results+=("failed $program, whose results were lost"); fi
        rm "$logs/$number"
        [ -z "$wipe" ] || printf 'Testing: %s done' ${#results[@]} >&2
    done 3>&1
    printf '%s' "$wipe" >&2
    [ -n "$pattern" ] ||
        for program in "${!took[@]}"; do echo "$program $((took[$program] / times))"; done |
        sort -su -k1,1 -o "$folder/times" - "$folder/times" || true

    for program in "${plan[@]%% *}"; do results+=("failed $program, which was not run to its end"); done
    [ ${#results[@]} != 0 ] || { echo "No test's name contains $pattern." >&2; return 2; }
    printf '%s\n' "${results[@]}" | awk '
        { count[$1]++ }
        $1 == "failed" && !named[$0]++ { names = names "\n  " substr($0, 8) }
        END {
            if (names) print "\nFailed:" names
            printf "%d passed, %d failed%s\n", count["passed"], count["failed"],
                count["skipped"] ? ", " count["skipped"] " skipped" : ""
            exit count["failed"] > 0
        }'
}

# Where the kernel randomises 32 bits of addresses, many a program with Debian 12's sanitizers fails to start, for ever.
keep_addresses() {
    if setarch -R true 2>/dev/null; then
        launcher='setarch -R'
    elif [ "$(cat /proc/sys/vm/mmap_rnd_bits 2>/dev/null)" -gt 28 ] 2>/dev/null; then
        echo 'The sanitizers need this first, as root of the machine: sysctl vm.mmap_rnd_bits=28' >&2
        exit 1
    fi
}

# Ends what the tests have left running, as after Ctrl-C: it would go on writing while its files are removed.
clean_up() {
    local left
    trap '' HUP INT TERM    # a second Ctrl-C would end this, too
    export -n logs    # grep finds the others by it, and must not find itself
    while left=$(grep -lszxF "logs=$logs" /proc/[0-9]*/environ | cut -d/ -f3); [ -n "$left" ]; do
        kill -KILL $left 2>/dev/null || true
    done
    rm -rf "$logs"
}

# run_tests FOLDER PATTERN TIMES: those of the programs that it reads, each with the lines of its tests. Long ones run
# in parts, and the longest parts begin first. How long each program took the last time stands in FOLDER/times.
run_tests() {
    local size=150 most=4000 times=$3 number plan    # of a process: the memory in MB, and the time in ms
    export folder=$1 pattern=$2 launcher="" logs TMPDIR
    # Tests make, flush and remove thousands of files, and a busy disk can take seconds for each: they go into memory,
    # where that has room for them and runs programs.
    local room options
    read -r room options < <(findmnt -nb -o AVAIL,OPTIONS /dev/shm | tail -n1) || true
    if [[ -z ${TMPDIR:-} && ${room:-0} -gt 1000000000 && $options != *noexec* && -w /dev/shm ]]; then
        TMPDIR=/dev/shm
    fi
    logs=$(mktemp -d)
    trap clean_up EXIT
    TMPDIR=$logs/tmp
    mkdir "$TMPDIR"
    touch "$folder/times"
    export -f run_part
    [ "$folder" = build/release ] || { size=900 most=40000; keep_addresses; }
    mapfile -t plan < <(awk -v most="$most" -v times="$times" '
        FILENAME != "-" { known[$1] = $2; next }
        {
            time = $1 in known ? known[$1] : $2 * most / 400
            parts = int(time / most) + 1    # the clock may have been set meanwhile, or the machine have slept
            parts = parts < 1 ? 1 : parts > 100 ? 100 : parts
            for (i = 0; i < times * parts; i++) print time / parts, $1, i % parts, parts
        }' "$folder/times" - | sort -rn | cut -d' ' -f2- && echo complete)
    [ "${plan[*]: -1}" = complete ] || { echo 'The list of the tests to run was lost.' >&2; exit 1; }
    unset 'plan[-1]'
    for number in "${!plan[@]}"; do echo "$number ${plan[number]}"; done |
        xargs -P "$(jobs_of "$size")" -L1 bash -c 'run_part "$@"' - | report
}
