// The name of the game, for the loading screen: upholstered letters, and who sleeps on them.

const { strokesOf } = require('../pen/letters');
const { box } = require('../pen/shapes');
const { line, group } = require('../pen/paint');
const { cat } = require('../scenes/scenery');
const { ink, red, yellow, cream, part } = require('./parts');

const THICK = 46;

function word(id, text, x, y, size, [face, shade, , light], thick = THICK) {
  const at = (dy) => strokesOf(text, x, y + dy, size, 2.6);
  const down = [0, 4, 8, 12, 16];
  return group(id,
    line(down.map(at).join(''), ink, thick + 28), line(down.map(at).join(''), shade, thick), line(at(0), face, thick),
    line(at(-7), light, 7, { opacity: 0.9 }));
}

// A little sofa holds the second word.
const sofa = () => group('sofa',
  [150, 770].map((x) => part(box(x - 15, 600, 30, 48, 10), ['#C9824E', '#A3613B'], { dx: 6, dy: 0 })),
  part(box(96, 372, 728, 200, 66), red, { dx: 14, dy: 12 }),
  part(box(76, 520, 768, 92, 34), red, { dx: 12, dy: 16 }),
  [44, 792].map((x) => part(box(x, 452, 84, 164, 40), red, { dx: 11, dy: 12 })));

module.exports = {
  logo: [920, 660, () => [
    sofa(),
    word('street', 'Street', 460, 556, 94, cream, 30),
    word('seat', 'Seat', 460, 318, 146, yellow),
    group('cat', cat(506, 148, 1.02, ink)),
  ]],
};
