#!/usr/bin/env node
// Which places players reach in the seat race, by the levels that they win a day: drives many races by chance, with the
// curves of the bots and the remote values as they ship. `--write` puts the table into README.md.

const { only, value } = require('./data');
const { chance, restartChance, show } = require('./plays');

const LEVELS_A_DAY = [3, 5, 8, 10, 15];
const MINUTES = 4; // for a won level, with those that are lost and the way between them
const LEVEL = 0.4, HOURS = 1.5; // how much levels differ, and the hours at which somebody plays
const ROUNDS = 5000;

const { RaceBotTypeEasePairs: curves } = only('RaceBotEaseSettings');
const target = value('LevelRaceTargetProgress', 10), hours = value('LevelRaceDurationInSeconds', 7200) / 3600;
const percents = JSON.parse(value('LevelRaceBotTargetPointsJson', '{"winnerMin": 100, "winnerMax": 100, "rRunnerMin": 100, "rRunnerMax": 100, "casualMin": 40, "casualMax": 100, "lBoomerMin": 10, "lBoomerMax": 70}'));
const names = { Winner: 'winner', RewardRunner: 'rRunner', Casual: 'casual', LateBoomer: 'lBoomer' };

const normal = () => Math.sqrt(-2 * Math.log(chance())) * Math.cos(2 * Math.PI * chance());

/// Opponents with the hours at which they have each of their points; between two keys the way is straight enough.
function opponents() {
  return Object.entries(names).map(([type, name]) => {
    const min = percents[`${name}Min`], max = percents[`${name}Max`];
    const { keys } = curves[type], points = Math.round(((min + (max - min) * chance()) / 100) * target);
    return Array.from({ length: points }, (_, i) => {
      const wanted = (i + 0.5) / points, next = keys.findIndex((key) => key.value >= wanted);
      const [a, b] = [keys[next - 1], keys[next]];
      return hours * (a.time + ((wanted - a.value) / (b.value - a.value)) * (b.time - a.time));
    });
  });
}

/// Joined after one of the day's levels, and gone on with on the next days.
function place(levelsADay) {
  const others = opponents(), arrivals = others.map((points) => points[target - 1] ?? Infinity).sort((a, b) => a - b);
  const end = Math.min(hours, arrivals[2]), before = 1 + Math.floor(chance() * levelsADay);
  let won = 0, now = 0;
  for (let day = 0, left = levelsADay - before; won < target && now < end; left = levelsADay) {
    for (; left > 0 && won < target && now < end; left--) {
      now += (MINUTES / 60) * Math.exp(LEVEL * normal() - (LEVEL * LEVEL) / 2);
      if (now < end) won++;
    }
    if (won < target) now = Math.max(now, 24 * ++day - (before * MINUTES) / 60 + HOURS * normal());
  }
  const then = Math.min(now, end);
  return 1 + others.filter((points) => points.filter((hour) => hour < then).length >= Math.min(won + 1, target)).length;
}

/// The share of races that end on each place.
function places(levelsADay) {
  restartChance();
  const ends = Array.from({ length: ROUNDS }, () => place(levelsADay));
  return [1, 2, 3].map((wanted) => ends.filter((one) => one === wanted).length / ROUNDS);
}

function text() {
  const all = LEVELS_A_DAY.map(places);
  return [
    `| place in the seat race, with so many levels a day | ${LEVELS_A_DAY.join(' | ')} |`, `|---|${'---|'.repeat(LEVELS_A_DAY.length)}`,
    ...[1, 2, 3].map((wanted) => `| ${wanted} | ${all.map((shares) => `${Math.round(shares[wanted - 1] * 100)}%`).join(' | ')} |`),
  ].join('\n');
}

module.exports = { place, places };

if (require.main === module) show(text());
