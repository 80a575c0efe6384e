#!/usr/bin/env node
// Kills the game at every single write to the disk that a deed makes. Afterwards the deed must be there whole or not
// at all, and once it is there it must stay. README.md says how to use it.
const { execFile } = require('child_process');
const fs = require('fs');
const os = require('os');
const path = require('path');

const root = path.join(__dirname, '../..');
const scenarios = path.join(root, 'tests/scenarios');
const game = process.env.GAME || ['quick', 'play', 'test'].map((b) => path.join(root, 'build', b, 'game')).find(fs.existsSync);
const atOnce = Number(process.env.JOBS) || 2;

/// The scenario up to the deed, the deed with its kill, and a new start that takes whatever waits.
function play(deed, write, folder) {
  const lines = fs.readFileSync(deed.file, 'utf8').split('\n').map((line) => (/^(shot|print)\b/.test(line) ? '' : line));
  const always = path.join(scenarios, 'always.txt');
  const text = [fs.existsSync(always) ? fs.readFileSync(always, 'utf8') : '', ...lines.slice(0, deed.first - 1),
    write ? `kill ${write}` : '', ...lines.slice(deed.first - 1, deed.last),
    'run 2', 'kill', 'restart', 'run 8', 'collect', 'run 1', 'print owned',
    ...(deed.also || []).map((name) => `print ${name}`)].join('\n');
  const file = path.join(folder, `${deed.name}-${write}.scenario`);
  fs.writeFileSync(file, text);
  return new Promise((resolve) =>
    execFile(game, ['--scenario', file], { cwd: root, maxBuffer: 1 << 26, timeout: 300000 }, (error, out, complaints) => {
      const owned = out.match(/^owned: (.*)$/m);
      const also = (deed.also || []).map((name) => ` ${name}=${out.match(new RegExp(`^${name}: (.*)$`, 'm'))?.[1]}`).join('');
      resolve({ killed: /^killed$/m.test(out), has: owned ? amounts(deed, owned[1]) + also : `broken: ${complaints.trim().split('\n').slice(-2).join(' ')}` });
    }));
}

/// Lives come back with the time, so they count only where the deed is about them; what is shared with a random number
/// of others counts by hundreds.
function amounts(deed, owned) {
  return owned.trim().split(' ').filter((word) => !word.startsWith('Health=') || deed.counts?.includes('Health')).map((word) => {
    const [what, amount] = word.split('=');
    return deed.shared?.includes(what) ? `${what}~${Math.floor(amount / 100)}00` : word;
  }).join(' ');
}

/// Some plays write a few pages more than others before the deed is there. What was really lost is lost each time.
async function comesAgain(deed, write, folder, has) {
  for (let i = 0; i < 4; ++i) if ((await play(deed, write, folder)).has !== has) return false;
  return true;
}

async function test(deed, folder) {
  const whole = (await play(deed, 0, folder)).has;
  const nothing = (await play(deed, 1, folder)).has;
  const faults = [];
  let kills = 1, isThere = false;
  if (/^broken/.test(whole + nothing)) faults.push(whole, nothing);
  for (let ended = faults.length > 0, next = 2; !ended; next += atOnce) {
    const outcomes = await Promise.all(Array.from({ length: atOnce }, (_, i) => play(deed, next + i, folder)));
    for (const [i, { killed, has }] of outcomes.entries()) {
      ended = ended || !killed;
      if (!killed) continue;
      ++kills;
      const isLost = isThere && has === nothing && (await comesAgain(deed, next + i, folder, has));
      if (isLost || (has !== whole && has !== nothing)) faults.push(`killed before write ${next + i}: ${has}`);
      isThere = isThere || (has === whole && whole !== nothing);
    }
  }
  console.log(`${deed.name}: ${kills} kills${whole === nothing ? ', and a new start leads to the same with and without it' : ''}\n    without it: ${nothing}\n    with it:    ${whole}`);
  for (const fault of faults) console.log(`    FAULT ${fault}`);
  return { kills, faults: faults.length };
}

/// Where a known deed stands in its scenario.
function find({ scenario, deed, which = 1, ...rest }) {
  const file = path.join(scenarios, `${scenario}.scenario`);
  const places = fs.readFileSync(file, 'utf8').split('\n').flatMap((line, i) => (line.startsWith(deed) ? [i + 1] : []));
  if (!places[which - 1]) throw new Error(`${scenario}.scenario has no "${deed}" number ${which}`);
  return { ...rest, file, first: places[which - 1], last: places[which - 1] };
}

function wanted(words) {
  if (words.length > 1) return [{ name: path.parse(words[0]).name, file: words[0], first: Number(words[1]), last: Number(words[2] || words[1]) }];
  const known = JSON.parse(fs.readFileSync(path.join(__dirname, 'deeds.json'), 'utf8'));
  return known.filter(({ name }) => !words.length || words[0].split(',').includes(name)).map(find);
}

async function main() {
  if (!game) {
    console.error('There is no game yet: ./play builds it.');
    process.exitCode = 1;
    return;
  }
  const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'game-kill-'));
  let kills = 0, faults = 0;
  for (const deed of wanted(process.argv.slice(2))) {
    const result = await test(deed, folder);
    kills += result.kills;
    faults += result.faults;
  }
  fs.rmSync(folder, { recursive: true });
  console.log(`${kills} kills, ${faults} faults`);
  process.exitCode = faults ? 1 : 0;
}

module.exports = { find, wanted };
if (require.main === module) main();
