#!/usr/bin/env node
// How far players get in the ticket games before the four days are over: plays many of them by chance, with the data
// and the remote values as they ship. `--write` puts the table into README.md.

const { readData } = require('../content/assets');
const { value } = require('./data');
const { chance, restartChance, show } = require('./plays');
const { careful } = require('../clues/kit/level');
const { course } = require('../clues/kit/propose');
const queues = require('../clues/kit/queues');
const { setNames, readSet } = require('../bricks/kit/stages');
const { stagesOf, board } = require('../cooking/kit/recipe');
const recipes = require('../cooking/recipe/recipes.json');
const prizes = require('../carnival/kit/prizes').normal;

const DAYS = 4, LEVELS_A_DAY = [3, 5, 10, 15, 20];
const WON = 0.85, ROW = 5; // levels that are won; after so many in a row they pay double
const ROUNDS = 1000;

const numbers = (name, own) => value(name, own).split(',').map(Number);

const pick = (list) => list[Math.floor(chance() * list.length)];
const shuffled = (list) => list.map((one) => [chance(), one]).sort(([a], [b]) => a - b).map(([, one]) => one);

// --- tickets

const story = readData('story_queue.json');
const share = (tags) => story[tags].split(',').length / JSON.parse(story.defaultsQueueJson).queue.length;
const veryHard = share('veryHardTagsList'), hard = share('hardTagsList');

function earned(game, levels) {
  const pays = (difficulty, own) => value(`${game}${difficulty}TicketMultiplier`, own);
  let tickets = 0;
  for (let won = 0, row = 0; won < levels;) {
    if (chance() > WON) { row = 0; continue; }
    const kind = chance();
    const times = row >= ROW ? 2 : 1;
    tickets += times * (kind < veryHard ? pays('VeryHard', 3) : kind < veryHard + hard ? pays('Hard', 2) : pays('Normal', 1));
    won++; row++;
  }
  return tickets;
}

// --- what the stages of a cycle cost

// Tries each ingredient on a cushion where it hasn't been, and pays for each that is placed.
function cauldronPage(count) {
  const tried = Array.from({ length: count }, () => new Set());
  let open = tried.map((_, i) => i), tickets = 0;
  while (open.length) {
    let guess;
    for (let tries = 0; tries < 200 && !guess?.every((one, i) => !tried[open[i]].has(one)); tries++) guess = shuffled(open);
    tickets += open.length;
    guess.forEach((one, i) => tried[open[i]].add(one));
    open = open.filter((slot, i) => guess[i] !== slot);
  }
  return tickets;
}

const kitchens = recipes.map((set) => stagesOf([set]).map((stage) => board(stage).measure().taps));
const hunts = queues.queueNames().map((name) => queues.readQueue(name).map((level, i) => careful(level) * course[i].cost));
const beaches = setNames().map((name) => readSet(name).map(({ throws }) => throws));
const pages = JSON.parse(value('CauldronItemCountJson', '[3, 3, 3, 4, 4, 4, 5, 5, 5, 6, 6, 6, 7, 7, 7]'));

// --- the funfair

const FREE = 0, SUPER = 1, GOLD = 6, SILVER = 7;
const USUAL = [10, 10, 30, 20, 10, 10, 10], BESIDE = [0, 0, 25, 25, 25, 25];
const PARTNER = 0.95; // what the partner brings of the player's points before the time is over

function draw(weights) {
  let left = chance() * weights.reduce((a, b) => a + b, 0);
  return weights.findIndex((weight) => (left -= weight) < 0);
}

const points = [0, 0, ...numbers('CarnivalCatchToyPoints', '5,10,20,30,100,200')];
const thresholds = numbers('CarnivalCatchPointThresholds', '5000,10000,20000');
const ticketsIn = (rewards) => rewards.filter(({ itemType }) => itemType === 16).reduce((sum, { amount }) => sum + amount, 0);
const given = [...prizes.sr.map(({ r }) => ticketsIn(r)), ticketsIn(prizes.cr.slots)];

// Fills one piggy after the other, a ticket at a time; gives the prizes that were reached.
function funfair(tickets) {
  let reached = 0, free = 0, isSuper = false, green = 0, gold = 0, silver = 0;
  for (let piggy = 0; piggy < 4; piggy++) {
    for (let sum = 0, prize = 0; prize < thresholds.length;) {
      if (!isSuper && !free && tickets < 1) return reached;
      let caught = 0;
      if (isSuper) {
        isSuper = false;
        const isCertain = silver + 1 === value('CarnivalCatchPlatinumMaxLimit', 2);
        const great = isCertain ? SILVER : GOLD + draw(numbers('CarnivalCatchToyPossibilityBonusSpin', '4,1'));
        silver = great === SILVER ? 0 : silver + 1;
        caught = points[great] + points[draw(BESIDE)] + points[draw(BESIDE)];
      } else {
        const weights = [...USUAL];
        if (green + 1 === value('CarnivalCatchGreenMaxLimit', 2)) weights[2] = weights[3] = 0;
        if (free) weights[FREE] = free < 3 ? 2 : 0;
        const isCertain = !free && gold + 1 === numbers('CarnivalCatchGoldMaxLimit', '10,11,12,13,14')[0];
        const egg = isCertain ? GOLD : draw(weights);
        green = egg === 2 || egg === 3 ? green + 1 : 0;
        if (free) free--; else { tickets--; gold = egg === GOLD ? 0 : gold + 1; }
        if (egg === FREE) free += value('CarnivalCatchFreeExtraSpins', 3);
        isSuper = egg === SUPER;
        caught = points[egg];
      }
      for (sum += caught * (1 + PARTNER); sum >= thresholds[prize]; reached++) tickets += given[prize++];
    }
  }
  return reached;
}

// --- how far they get

const along = (costs) => (tickets) => costs.filter((cost) => (tickets -= cost) >= 0).length;

// The name before its remote values, how many stages or prizes there are, and how many of them so many tickets reach.
const games = {
  "Rosa's cauldron": ['Cauldron', pages.length, (tickets) => along(pages.map(cauldronPage))(tickets)],
  'clue hunt': ['ClueHunt', hunts[0].length, (tickets) => along(pick(hunts))(tickets)],
  'secret recipe': ['SecretRecipe', kitchens[0].length, (tickets) => along(pick(kitchens))(tickets)],
  'beach cannon': ['BrickBreaker', beaches[0].length, (tickets) => along(pick(beaches))(tickets)],
  funfair: ['CarnivalCatch', 4 * thresholds.length, funfair],
};

/// For each game the share of its stages that is reached by who wins so many levels a day.
function reached(levelsADay) {
  restartChance();
  return Object.fromEntries(Object.entries(games).map(([name, [remote, stages, play]]) => {
    const all = Array.from({ length: ROUNDS }, () => play(earned(remote, levelsADay * DAYS)));
    return [name, { share: all.reduce((a, b) => a + b, 0) / ROUNDS / stages, ends: all.filter((one) => one === stages).length / ROUNDS }];
  }));
}

function text() {
  const percent = (share) => `${Math.round(share * 100)}%`;
  const columns = LEVELS_A_DAY.map(reached);
  return [
    `| reached in four days, with so many levels a day | ${LEVELS_A_DAY.join(' | ')} |`, `|---|${'---|'.repeat(LEVELS_A_DAY.length)}`,
    ...Object.keys(games).map((name) => `| ${name} | ${columns.map((column) => percent(column[name].share)).join(' | ')} |`),
  ].join('\n');
}

module.exports = { reached };

if (require.main === module) show(text());
