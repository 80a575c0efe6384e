const test = require('node:test');
const assert = require('node:assert');
const fs = require('fs');
const path = require('path');

const sounds = path.resolve(__dirname, '../../../assets/sounds');
const notes = path.join(__dirname, '../notes');
const filesIn = (folder) => fs.readdirSync(path.join(sounds, folder)).map((name) => name.replace('.ogg', '')).sort();

test('every sound has its notes, and every note its sound', () => {
  const effects = [...fs.readFileSync(path.join(notes, 'effects.txt'), 'utf8').matchAll(/^\[(\w+)\]/gm)].map(([, name]) => name);
  const pieces = fs.readdirSync(notes).map((name) => name.replace('.txt', '')).filter((name) => name !== 'effects');
  assert.deepStrictEqual([filesIn('effects'), filesIn('music')], [effects.sort(), pieces.sort()]);
});
