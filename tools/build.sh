#!/usr/bin/env bash
# Installs what is missing for a purpose, where there is apt, configures and builds.
# usage: tools/build.sh play|test|bench release|sanitize|debug [TARGET...]
set -euo pipefail
cd -P "$(dirname "$0")/.."
purpose=$1
kind=$2
shift 2

installed() {
    # Where nobody tells, something may have come since the last time.
    command -v dpkg-query > /dev/null || { date +%s%N; return; }
    dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u
}

missing=$(comm -13 <(installed) <(sort -u tools/packages/play.txt "tools/packages/$purpose.txt"))
if [ -n "$missing" ] && command -v apt-get > /dev/null; then
    echo "These packages are missing:" $missing >&2
    as_root=$([ "$(id -u)" = 0 ] || echo sudo)
    if [ -n "$as_root" ] && ! command -v sudo > /dev/null; then
        echo "Root has to install them, as there is no sudo." >&2
        exit 1
    fi
    $as_root apt-get update -qq
    # shellcheck disable=SC2086
    $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing
fi

case $kind in
release) options=(-DCMAKE_BUILD_TYPE=Release -DCMAKE_CXX_FLAGS_RELEASE="-O2 -g1") ;;
sanitize) options=(-DCMAKE_BUILD_TYPE=Debug -DCMAKE_CXX_FLAGS_DEBUG="-O1 -g1" -DSANITIZE=ON) ;;
debug) options=(-DCMAKE_BUILD_TYPE=Debug -DCMAKE_CXX_FLAGS_DEBUG="-O0 -g") ;;
*) echo "unknown kind of build: $kind" >&2; exit 2 ;;
esac

# Java's compiler finds nothing below a folder like "Zoë" without a whole locale with UTF-8. Of what
# is missing "locale" complains.
[ "$(locale charmap 2>&1)" = UTF-8 ] || export LC_ALL=C.UTF-8
# Ninja misreads the headers' paths below a folder like "Zoë's games", and would build everything
# every time. So the compiler is given paths from here.
export CCACHE_BASEDIR=$PWD

folder=build/$kind
# What can be built depends on what is installed, so a change of that is another look at it. A folder
# that was copied or renamed begins anew: it would build the sources of the place where it was set up.
origin=$(pwd; installed)
before=$(cat "$folder/origin" 2>/dev/null || true)
if [ "$origin" != "$before" ]; then
    [ "${before%%$'\n'*}" = "$PWD" ] || options+=(--fresh)
    cmake -S . -B "$folder" -G Ninja "${options[@]}" >&2
    echo "$origin" > "$folder/origin"
fi
cmake --build "$folder" ${*:+--target "$@"} >&2
