# Sourced by play, test and bench: installs what is missing, then builds.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
export CCACHE_INODECACHE=1    # else the large precompiled headers are read anew for every file

install_packages() {    # and those that are named
    local missing=()
    for package in $(grep -v '^#' tools/packages.txt) "$@"; do
        dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null | grep -qx installed || missing+=("$package")
    done
    [ ${#missing[@]} = 0 ] && return
    echo "Installing: ${missing[*]}" >&2
    local as_root=()
    [ "$(id -u)" = 0 ] || as_root=(sudo)
    "${as_root[@]}" apt-get update -qq >&2
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >&2
}

# Turns ninja's line for each step into one line of progress, and lets the compiler's messages through. A log, where
# a line can't be written over, gets one every half minute.
show_progress() {
    local line wipe="" next=$((SECONDS + 2))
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
        fi
    done >&2
    printf '%s' "$wipe" >&2
}

# build KIND TARGET...: KIND is release or sanitized. Prints only when something goes wrong or takes time. A warning
# stops it in CI alone: a compiler that is newer than the code may have others.
build() {
    local kind=$1 folder=build/$1
    shift
    install_packages
    [ -f "$folder/build.ninja" ] ||
        cmake -G Ninja -S . -B "$folder" -DKIND="$kind" -DCMAKE_COMPILE_WARNING_AS_ERROR="${CI:+ON}" >/dev/null
    NINJA_STATUS='@%f/%t@' ninja -C "$folder" -j"${JOBS:-$(nproc)}" "$@" 2>&1 | show_progress
}
