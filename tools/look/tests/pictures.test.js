const test = require('node:test');
const assert = require('node:assert');
const fs = require('fs');
const os = require('os');
const path = require('path');
const { execFileSync } = require('child_process');

const folder = path.resolve(__dirname, '../../../assets/pictures');
const names = fs.readdirSync(folder, { recursive: true }).filter((name) => name.endsWith('.svg')).map((name) => name.slice(0, -4));
const read = (name) => fs.readFileSync(path.join(folder, name), 'utf8');
const pictures = names.map((name) => [name, read(`${name}.svg`)]);

test('the renderer of the game can draw every picture', () => {
  const known = ['svg', 'g', 'path', 'rect', 'defs', 'linearGradient', 'radialGradient', 'stop'];
  const faults = pictures.flatMap(([name, svg]) => [
    ...new Set([...svg.matchAll(/<(\w+)/g)].map(([, tag]) => tag).filter((tag) => !known.includes(tag))),
    ...(/<g[^>]* opacity|stroke-dasharray|clip-path|mask=|filter=|NaN|undefined/.exec(svg) || []),
    ...(/^<svg [^>]*width="(\d+)" height="(\d+)" viewBox="-?\d+ -?\d+ \d+ \d+">/.test(svg) ? [] : ['no size']),
  ].map((fault) => `${name}: ${fault}`));
  assert.deepStrictEqual(faults, []);
});

test('whatever the data beside the pictures speaks of is there', () => {
  const places = Object.entries(JSON.parse(read('places.json'))).filter(([name]) => name.startsWith('scene_'));
  const needed = [...Object.keys(JSON.parse(read('slices.json'))), ...places.flatMap(([scene, things]) => [scene, ...things.map(({ draw }) => draw)])];
  const moods = names.filter((name) => name.startsWith('char_')).flatMap((name) => ['happy', 'love', 'angry', 'sad', 'sick'].map((mood) => `moods/${name.slice(5)}_${mood}`));
  assert.deepStrictEqual([...needed, ...moods].filter((name) => !names.includes(name)), []);
});

// Only where the kit's package is installed; playing and testing need none.
const hasKit = fs.existsSync(path.join(__dirname, '../node_modules/paper'));
test('the pictures are what the kit draws', { skip: !hasKit }, () => {
  const fresh = fs.mkdtempSync(path.join(os.tmpdir(), 'pictures-'));
  execFileSync('node', [path.join(__dirname, '../draw.js'), 'all', fresh]);
  const drawn = fs.readdirSync(fresh, { recursive: true }).filter((name) => name.endsWith('.svg') || name.endsWith('.json'));
  const stale = drawn.filter((name) => !fs.existsSync(path.join(folder, name)) || fs.readFileSync(path.join(fresh, name), 'utf8') !== read(name));
  const orphans = names.filter((name) => !drawn.includes(`${name}.svg`));
  fs.rmSync(fresh, { recursive: true });
  assert.deepStrictEqual({ stale, orphans }, { stale: [], orphans: [] });
});
