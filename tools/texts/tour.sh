#!/usr/bin/env bash
# Pictures of many screens in one language: tour.sh CODE FOLDER [WIDTH HEIGHT]
set -euo pipefail
home=$(cd "$(dirname "$0")/../.." && pwd)
language=$1
folder=$(mkdir -p "$2" && cd "$2" && pwd)
width=${3:-1080} height=${4:-2340}

quiet=(WeeklyLeaderboardEventAvailable DailyChainRewardAvailable WinStreakEventAvailable RateUsAvailable WelcomeBackEnabled
  PreLevelPopupIsActive)
popups=(SettingsPopup StorePopup PoliciesPopup CopyrightNoticePopup ProfileCreatePopup MoreHealthPopup NoAdsPopup
  MediumPackIAPOfferPopup SeatPassPopup SeatPassJoinPopup SeatPassIAPOfferPopup WinStreakJoinablePopup RaceJoinablePopup
  BadgeRaceJoinPopup BalloonRiseJoinPopup MissionEventPopup ExtraLifePopup SkipItInfoPopup MultipleSeriesPopup
  DailyChainRewardPopup SeatLeagueJoinPopup)
games=(05:ClueHunt:clue_hunt 02:Cauldron:cauldron 15:BrickBreaker:brick_breaker 10:SecretRecipe:secret_recipe
  20:CarnivalCatch:carnival_catch)  # with a day of March on which it is open

{
  cat "$home/tests/scenarios/always.txt"
  printf 'remote %s false\n' "${quiet[@]}"
  cat <<END
window $width $height
clock 2026-03-12T09:30 Europe/Berlin
start
language $language
run 4
shot first_level.png
seat all
run 4
shot won.png
set level 39
skip_introductions
close
restart
run 7
shot menu.png
END
  for popup in "${popups[@]}"; do printf 'open %s\nrun 2\nshot %s.png\nrestart\nrun 5\n' "$popup" "$popup"; done
  for game in "${games[@]}"; do
    IFS=: read -r day remote name <<< "$game"
    printf 'close\nfresh\nclock 2026-03-%sT09:30 Europe/Berlin\nremote Is%sEventAvailable true\n' "$day" "$remote"
    printf 'start\nlanguage %s\nrun 4\nset level 52\nskip_introductions\nclose\nrestart\nrun 7\n' "$language"
    printf 'mini_game play %s\nrun 2\nshot %s.png\ntap Join\nrun 4\nshot %s_begins.png\n' "$name" "$name" "$name"
    printf 'close\nremote Is%sEventAvailable false\n' "$remote"
  done
  printf 'restart\n'
  for level in 39 84 175; do
    printf 'set level %s\nskip_introductions\nclose\nrestart\nrun 5\ntap HomePanel/PlayButton\nrun 7\nshot level_%s.png\n' $level $level
    printf 'win\nrun 6\ntap ContinueButton\nrun 6\n'
  done
  printf 'tap HomePanel/PlayButton\nrun 7\nseat wrong\nrun 2\nseat wrong\nrun 4\nshot lost.png\n'
} > "$folder/tour.scenario"
cd "$folder"
GAME_ASSETS=$home/assets "${GAME:-$home/build/play/game}" --scenario tour.scenario
