# Sourced by the other scripts: enters the checkout. For play, test and bench it installs what is missing, then builds.
set -euo pipefail
cd "$(dirname "$(realpath "${BASH_SOURCE[0]}")")/.."
unset "${!LC_@}" LANGUAGE BASH_ENV    # scripts read what tools print: in English, and nothing else
export LANG=C.UTF-8
export CCACHE_INODECACHE=1    # else the large precompiled headers are read anew for every file

# Ends where there is no sudo, or it refuses this user, and says what to type as root instead.
require_sudo() {
    command -v sudo >/dev/null && sudo true && return
    printf 'This needs root, and sudo is missing or refuses. Type "su -", and then:\n%s\n' "$1" >&2
    exit 1
}

install_packages() {    # those of packages.txt, and those that are named. On other systems CMake says what is missing.
    local missing=() as_root=() command package known
    command -v dpkg-query >/dev/null || return 0
    known=$(dpkg-query -W -f ' ${Package} ${db:Status-Status} ')
    for package in $(grep -v '^#' tools/packages.txt) "$@"; do
        [[ $known == *" $package installed "* ]] || missing+=("$package")
    done
    [ ${#missing[@]} = 0 ] && return
    echo "Installing: ${missing[*]}" >&2
    # The update fails when any source of packages does, though the others may have all that is missing.
    command="apt-get update -qq"
    command+="; apt-get install -qq -y --no-install-recommends -o DPkg::Lock::Timeout=600 ${missing[*]}"
    # apt takes a proxy from the environment. `sudo` writes what it is told to set into its log, passwords as well.
    [ "$(id -u)" = 0 ] || { require_sudo "$command"; as_root=(sudo ${http_proxy:+-E}); }
    (
        lock /var/lib    # as apt's update ends when another one runs, whatever the timeout
        "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive sh -c "$command" >&2
    )
}

# jobs_of MEGABYTES: how many processes of that size may run side by side: as many as the processors, the memory, and
# the limits of the control groups around us allow, such as a container's. JOBS has the last word.
jobs_of() {
    [ -z "${JOBS:-}" ] || { echo "$JOBS"; return; }
    local IFS=, controllers group folder memory=() cpu=()
    while IFS=: read -r _ controllers group; do    # version 1 has a tree for each controller; version 2 one, unnamed
        for folder in ${controllers:-.}; do
            folder=/sys/fs/cgroup/$folder$group
            while [ "$folder" != /sys/fs/cgroup ]; do
                memory+=("$folder"/memory.{max,limit_in_bytes})
                cpu+=("$folder"/cpu.{max,cfs_quota_us,cfs_period_us})    # a quota and its period, in either version
                folder=${folder%/*}
            done
        done
    done </proc/self/cgroup
    {
        set +e +o pipefail    # most of these files do not exist
        nproc
        awk -v size="$1" '/^MemAvailable:/ { print $2 / 1024 / size }' /proc/meminfo
        cat "${memory[@]}" | awk -v size="$1" '$1 != "max" { print $1 / 1024 / 1024 / size }'
        cat "${cpu[@]}" | xargs -n2 | awk '$1 != "max" && $1 > 0 { print $1 / $2 }'
    } 2>/dev/null | sort -g | awk 'NR == 1 { print $1 < 1 ? 1 : int($1) }'
}

# lock FOLDER: one command at a time works there, unless the file system has no locks. The lock ends with the shell that
# took it.
lock() {
    local folder
    exec {folder}<"$1"
    flock --nonblock "$folder" 2>/dev/null || [ $? != 1 ] ||    # 1: another has it
        { echo "Waiting for another command that works in $1" >&2; flock "$folder"; }
}

# Turns ninja's line for each step into one line of progress, and lets the compiler's messages through. A log, where
# a line can't be written over, gets one every half minute.
show_progress() {
    local line wipe="" advice="" next=$((SECONDS + 2))
    while IFS= read -r line; do
        if [[ $line =~ ^@([0-9]+)/([0-9]+)@ ]]; then
            ((SECONDS >= next)) || continue
            line="Building: step ${BASH_REMATCH[1]} of ${BASH_REMATCH[2]}"
            if [ -t 2 ]; then
                wipe=$'\r\e[K'
                printf '%s%s' "$wipe" "$line"
            else
                echo "$line"
                next=$((SECONDS + 30))
            fi
        elif ! [[ $line =~ ^(--\ |ninja:\ (no\ work|Entering)) ]]; then
            printf '%s%s\n' "$wipe" "$line"
            [[ $line != ninja:\ error* ]] || advice=$'It may help to delete the folder build.\n'
        fi
    done >&2
    printf '%s%s' "$wipe" "$advice" >&2
}

# configure KIND FOLDER: anew, unless the folder was made in this place and by this compiler. Also when it was made in
# the future, as by a wrong clock: what is edited now would look older than what was built.
configure() {
    local made="$PWD, $(c++ --version | sed 1q)"
    find CMakeLists.txt tools src standin tests -newermt now -exec touch {} +    # or each run builds them again
    grep -qsxF "MADE:STRING=$made" "$2/CMakeCache.txt" && [ -f "$2/build.ninja" ] &&
        [ -z "$(find "$2" -maxdepth 1 -newermt 'now + 1 minute')" ] && return
    find "$2" -mindepth 1 -delete
    CXX=c++ cmake -G Ninja -S . -B "$2" -DKIND="$1" -DCMAKE_COMPILE_WARNING_AS_ERROR="${CI:+ON}" \
        -DMADE:STRING="$made" --no-warn-unused-cli >/dev/null
}

# build KIND TARGET...: KIND is release or sanitized. Prints only when something goes wrong or takes time. A warning
# stops it in CI alone: a compiler that is newer than the code may have others.
build() {
    local kind=$1 folder=build/$1 size=1200 cache    # the memory of the largest compiler process, in MB
    [ "$kind" = release ] || size=1500
    shift
    [[ $PWD != *[]\$\;\"\\[]* ]] ||
        { echo "CMake can't build in $PWD: no folder's name may have one of \$;\"\\[] in it." >&2; exit 1; }
    mkdir -p "$folder" 2>/dev/null && [ -w "$folder" ] ||
        { echo "This user can't write to $PWD/$folder: copy the checkout to a folder of yours." >&2; exit 1; }
    install_packages
    cache=$(ccache -k cache_dir 2>/dev/null) && mkdir -p "$cache/tmp" 2>/dev/null && [ -w "$cache/tmp" ] ||
        export CCACHE_DISABLE=1    # else ccache would fail every time
    (
        lock "$folder"
        configure "$kind" "$folder"
        # Editors with clangd look for the compiler's flags here. An IDE that builds in this folder has left its own.
        [ -e build/compile_commands.json ] || ln -sf "$kind/compile_commands.json" build || true
        NINJA_STATUS='@%f/%t@' ninja -C "$folder" -j"$(jobs_of "$size")" "$@" 2>&1 | show_progress
    )
}
