#!/usr/bin/env node
// Which places players reach in the seat race, by their pace: drives many races by chance, with the curves of the bots
// as they are. `--write` puts the table into README.md.

const { only } = require('./data');
const { chance, restartChance, show } = require('./plays');

const PACES = [2, 3, 3.5, 5, 8]; // minutes for a won level, with those that are lost and the way between them
const TARGET = 10, MINUTES = 120, ROUNDS = 5000;
const LEVEL = 0.4, DAY = 0.25; // how much levels differ, and days: some are hard, on some the telephone rings

const { RaceBotTypeEasePairs: curves } = only('RaceBotEaseSettings');
const ends = { Winner: [100, 100], RewardRunner: [100, 100], Casual: [40, 100], LateBoomer: [10, 70] };

const normal = () => Math.sqrt(-2 * Math.log(chance())) * Math.cos(2 * Math.PI * chance());

/// When a bot has its last point; between two keys the way is straight enough.
function arrival(type) {
  const [min, max] = ends[type], points = Math.round(((min + (max - min) * chance()) / 100) * TARGET);
  if (points < TARGET) return Infinity;
  const { keys } = curves[type], wanted = (TARGET - 0.5) / TARGET, next = keys.findIndex(({ value }) => value >= wanted);
  const [a, b] = [keys[next - 1], keys[next]];
  return MINUTES * (a.time + ((wanted - a.value) / (b.value - a.value)) * (b.time - a.time));
}

function place(pace) {
  let mine = 0;
  const day = Math.exp(DAY * normal());
  for (let i = 0; i < TARGET; i++) mine += pace * day * Math.exp(LEVEL * normal() - (LEVEL * LEVEL) / 2);
  return 1 + Object.keys(ends).filter((type) => arrival(type) < mine).length;
}

function text() {
  const share = (pace, wanted) => {
    restartChance();
    return `${Math.round((Array.from({ length: ROUNDS }, () => place(pace)).filter((one) => one === wanted).length / ROUNDS) * 100)}%`;
  };
  return [
    `| place in the seat race, at so many minutes a level | ${PACES.join(' | ')} |`, `|---|${'---|'.repeat(PACES.length)}`,
    ...[1, 2, 3].map((wanted) => `| ${wanted} | ${PACES.map((pace) => share(pace, wanted)).join(' | ')} |`),
  ].join('\n');
}

show(text());
