#!/usr/bin/env bash
# Plays the first level as a stranger does: in a real window, with a mouse, taking people by their faces, quickly, and
# letting them go beside the middle of their seats. Then the display goes, and the game with it.
# first_level.sh GAME; needs Xvfb and xdotool.
set -euo pipefail
command -v Xvfb >/dev/null && command -v xdotool >/dev/null || { echo "Xvfb or xdotool isn't installed"; exit 77; }
cd "$(dirname "${BASH_SOURCE[0]}")/../.."

folder=$(mktemp -d)
started=()
trap 'kill "${started[@]}" 2>/dev/null || true; wait; rm -rf "$folder"' EXIT

read -r -d '' -a places < <("$1" --scenario tests/window/first_level.scenario | grep -E '^[0-9 ]+$') || true
[ ${#places[@]} -eq 8 ] || { echo "The scenario tells no places"; exit 1; }

Xvfb -displayfd 3 -screen 0 540x1170x24 3>"$folder/display" 2>/dev/null &
display=$!
started+=($display)
until [ -s "$folder/display" ]; do
  kill -0 "$display" 2>/dev/null || { echo "Xvfb doesn't start here"; exit 77; }
  sleep 0.1
done
export DISPLAY=:$(<"$folder/display") SDL_AUDIODRIVER=dummy
"$1" --size 540x1170 --data "$folder/data" 2>"$folder/log" &
game=$!
started+=($game)

# drag FROM_X FROM_Y TO_X TO_Y PAUSE
drag() {
  xdotool mousemove "$1" "$2" mousedown 1
  for step in 1 2 3 4 5; do
    sleep "$5"
    xdotool mousemove $(($1 + ($3 - $1) * step / 5)) $(($2 + ($4 - $2) * step / 5))
  done
  sleep "$5"
  xdotool mouseup 1
}
happened() { grep -q "$1" "$folder/data/events.log" 2>/dev/null; }

for _ in $(seq 600); do
  happened progress_type=start && break
  sleep 0.2
done
# Quickly at first; a slow machine may need more time for each frame.
for pause in 0.05 0.05 0.1 0.2 0.4 0.8 1.6; do
  sleep 2
  # Who stands on the left and who on the right is up to chance, and only the right one can be lifted.
  for x in "${places[0]}" $((540 - places[0])); do
    drag "$x" "${places[1]}" $((places[2] + 12)) "${places[3]}" "$pause"
    sleep 1
  done
  drag "${places[4]}" "${places[5]}" $((places[6] + 12)) "${places[7]}" "$pause"
  sleep 1
  happened progress_detail=success && break
done
happened progress_detail=success || { echo "The first level can't be won with a mouse"; cat "$folder/log"; exit 1; }

kill "$display"
for _ in $(seq 300); do
  kill -0 "$game" 2>/dev/null || exit 0
  sleep 0.1
done
echo "The game runs on without a display"
kill -9 "$game"
exit 1
