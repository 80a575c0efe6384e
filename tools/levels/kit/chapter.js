// Fills a chapter with proposals, for modes that want many boards and no stories. The effort goes up in waves, and
// neighbours never share a scene.

const { propose } = require('./generator');
const { findPlace, placeNames } = require('./places');
const { writeSource } = require('./season');

const WAVE = 5;
const STAGE = 6; // families of clues that every player knows by then
const roomy = (effort) => (effort < 7 ? [4, 7] : effort < 11 ? [6, 9] : [8, 10]);

function findBoard(effort, last, seed) {
  const [least, most] = roomy(effort);
  const places = placeNames.map(findPlace).filter(({ seats, scene }) => seats.length >= least && seats.length <= most && !last.includes(scene));
  for (let turn = 0; turn < 40; turn++) {
    const { name, scene, seats } = places[(seed * 7 + turn * 5) % places.length];
    const sitting = Math.max(1, Math.min(3, seats.length - 3));
    const clues = Math.min(seats.length - sitting, Math.max(2, Math.round(effort / 2.2)) + (turn % 2));
    const [best] = propose({ place: name, sitting, clues, effort: [effort * 0.85, effort * 1.15], stage: STAGE, seed: seed * 41 + turn, seconds: 2, count: 1 });
    if (best && Math.abs(best.proof.effort - effort) <= effort * 0.2) return { source: best.source, scene };
  }
  throw new Error(`found no board with effort ${effort}`);
}

/// `from` and `to`: the effort of the easiest and the hardest; `crest`: the mark of each wave's last level.
function makeChapter({ chapter, prefix, count, from, to, seed = 1, crest }) {
  const levels = [];
  const scenes = [];
  for (let i = 0; i < count; i++) {
    const step = i % WAVE;
    const effort = from + ((to - from) * (step + (i / count))) / WAVE;
    const { source, scene } = findBoard(effort, scenes.slice(-2), seed * 1000 + i);
    scenes.push(scene);
    levels.push({ id: `${prefix}-${String(i + 1).padStart(3, '0')}`, ...(crest && step === WAVE - 1 && { mark: crest }), ...source });
  }
  return `{\n  "chapter": ${JSON.stringify(chapter)},\n  "levels": [\n${levels.map((level) => `    ${writeSource(level, '    ')}`).join(',\n')}\n  ]\n}\n`;
}

module.exports = { makeChapter };
