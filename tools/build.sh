#!/usr/bin/env bash
# Installs what is missing for a purpose, where there is apt, configures and builds.
# usage: tools/build.sh play|test|bench release|sanitize [TARGET...]
set -euo pipefail
cd "$(dirname "$0")/.."
purpose=$1
kind=$2
shift 2

installed() {
    command -v dpkg-query > /dev/null || { echo unknown; return; }
    dpkg-query -W -f '${db:Status-Abbrev} ${Package}\n' | sed -n 's/^ii  *//p' | sort -u
}

missing=$(comm -13 <(installed) <(sort -u tools/packages/play.txt "tools/packages/$purpose.txt"))
if [ -n "$missing" ] && command -v apt-get > /dev/null; then
    as_root=$([ "$(id -u)" = 0 ] || echo sudo)
    if [ -n "$as_root" ] && ! command -v sudo > /dev/null; then
        echo "Packages are missing, which root has to install:" $missing >&2
        exit 1
    fi
    $as_root apt-get update -qq
    # shellcheck disable=SC2086
    DEBIAN_FRONTEND=noninteractive $as_root apt-get install -y -qq --no-install-recommends $missing
fi

case $kind in
release) options=(-DCMAKE_BUILD_TYPE=Release -DCMAKE_CXX_FLAGS_RELEASE="-O2 -g1") ;;
sanitize) options=(-DCMAKE_BUILD_TYPE=Debug -DCMAKE_CXX_FLAGS_DEBUG="-O1 -g1" -DSANITIZE=ON) ;;
*) echo "unknown kind of build: $kind" >&2; exit 2 ;;
esac

folder=build/$kind
# What can be built depends on what was installed when the folder was set up. One that was copied or
# renamed still builds the sources of the place where that was.
origin() { pwd; installed; }
if [ "$(cat "$folder/origin" 2>/dev/null)" != "$(origin)" ]; then
    cmake --fresh -S . -B "$folder" -G Ninja "${options[@]}" >&2
    origin > "$folder/origin"
fi
cmake --build "$folder" ${*:+--target "$@"} >&2
