#!/usr/bin/env bash
# Lets the tests' monkey play with the sanitizers: as a new, a middling and a rich player in turn.
# Then taps every button that can be reached two to four times, as quick fingers do, in three windows.
# usage: ./monkey [RUNS [TAPS [FIRST_SEED]]]     BUILD=release ./monkey   is quicker and sees less
set -euo pipefail
cd "$(dirname "$0")"
runs=${1:-100} taps=${2:-2000} first=${3:-1}
kind=${BUILD:-sanitize}
tools/build.sh play "$kind" scripted assets
# Without the software renderer's drawing thread, which can spoil memory (see "test").
export LP_NUM_THREADS=0

folder=build/$kind/monkey
rm -rf "$folder"
mkdir -p "$folder"
beginnings=(
    $'wait 240\ntap 240 598\nuntil form teach 900'
    $'player level 18 coins 9000 jewels 40\nuntil form cover 900'
    $'player level 120 coins 5000000 jewels 90000 debris 900 merge-level 12 merge-coins 900000000\nuntil form cover 900'
)
for ((seed = first; seed < first + runs; ++seed)); do
    printf '%s\nmonkey %d %d\n' "${beginnings[seed % 3]}" "$seed" "$taps" >"$folder/$seed.txt"
done
for size in "480 854" "1920 1050" "480 1040"; do
    printf 'size %s\n%s\nmenu\ncalm\nsweep %d %d\n' "$size" "${beginnings[2]}" "$first" $((taps / 4)) \
        >"$folder/sweep-${size/ /x}.txt"
done

play() {
    "build/$1/bin/scripted" --assets "build/$1/assets" --script "$2.txt" --shots "$2" >"$2.log" 2>&1 ||
        echo "failed: $2.log"
}
export -f play
failures=$(ls "$folder" | sort -r | sed 's/\.txt$//' |
    xargs -P "${JOBS:-$(nproc)}" -I{} bash -c "play $kind $folder/{}")

echo "never reached:" $(comm -23 <(find assets/forms -name '*.xml' -printf '%f\n' | sed 's/\.xml$//' | sort) \
    <(sed -n 's/^the monkey saw: //p' "$folder"/*.log | tr ' ' '\n' | sort -u))
echo "${failures:-$((runs * taps)) taps, no failure}"
[ -z "$failures" ]
