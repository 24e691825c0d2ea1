# Sourced by play, test and bench: installs what is missing, then builds.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
export CCACHE_INODECACHE=1    # else the large precompiled headers are read anew for every file

install_packages() {
    local missing=()
    for package in $(grep -v '^#' tools/packages.txt); do
        dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null | grep -qx installed || missing+=("$package")
    done
    [ ${#missing[@]} = 0 ] && return
    echo "Installing: ${missing[*]}" >&2
    local as_root=()
    [ "$(id -u)" = 0 ] || as_root=(sudo)
    "${as_root[@]}" apt-get update -qq >&2
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >&2
}

# build KIND TARGET...: KIND is release or sanitized. Prints only when something goes wrong or takes time.
build() {
    local kind=$1 folder=build/$1
    shift
    install_packages
    if [ ! -f "$folder/build.ninja" ]; then
        cmake -G Ninja -S . -B "$folder" -DKIND="$kind" >&2
    fi
    ninja -C "$folder" --quiet ${JOBS:+-j"$JOBS"} "$@" 2>&1 | { grep -v 'no work to do' >&2 || true; }
}
