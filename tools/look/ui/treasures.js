// Chests, closed and open (300 × 280), and what the shop sells (320 × 260).

const { box, oval, rounded, overlap, join } = require('../pen/shapes');
const { fill, line, group, placing } = require('../pen/paint');
const { ink, red, green, blue, lilac, teal, plum, cream, sand, gold, silver, bronze, white, part, shine, sparkle } = require('./parts');
const icons = require('./icons');

const glint = (x, y, size) => part(sparkle(x, y, size), [white, '#FFE7B0'], { width: 7, dx: 4, dy: 4 });

// Coins on one another, seen from above.
function stack(x, foot, count, size = 1) {
  const [rx, ry, thick] = [44 * size, 19 * size, 18 * size];
  const top = foot + 4 * size - count * thick;
  const rim = (y) => `M${x - rx} ${y}C${x - rx} ${y + ry * 1.33} ${x + rx} ${y + ry * 1.33} ${x + rx} ${y}`;
  return [
    part(join(oval(x, top + count * thick, rx, ry), box(x - rx, top, rx * 2, count * thick), oval(x, top, rx, ry)), [gold[1], '#D9802A'], { width: 9, dx: 12 * size, dy: 0 }),
    ...Array.from({ length: count - 1 }, (_, i) => line(rim(top + (i + 1) * thick), gold[2], 5)),
    part(oval(x, top, rx, ry), gold, { width: 8, dx: 5, dy: 4 }),
  ].join('');
}
const flat = (x, y, size) => stack(x, y, 1, size);

// A coin standing up, with its armchair.
const upright = (x, y, size) => `<g transform="translate(${x - 128 * size} ${y - 128 * size}) scale(${size})">\n${icons.coin()}</g>\n`;

// A chest is a sofa that opens: cloth, a frame of metal, feet.
function chest(cloth, metal, isOpen) {
  const body = box(34, 132, 232, 116, 22);
  const bands = [70, 206].map((x) => part(box(x, 132, 24, 116, 4), metal, { width: 8, dx: 6, dy: 0 }));
  const lock = [part(rounded([[126, 122], [174, 122], [174, 164], [150, 180], [126, 164]], 10), metal, { width: 9, dx: 7, dy: 7 }), fill(oval(150, 146, 7), ink), line('M150 148L150 160', ink, 7)];
  const feet = [58, 242].map((x) => part(box(x - 16, 238, 32, 28, 10), sand, { dx: 6, dy: 6 }));
  const base = [group('feet', feet), group('body', part(body, cloth, { dx: 14 }), bands, line(body, ink, 11))];
  if (!isOpen) {
    const lid = 'M26 136L26 98C26 58 60 34 100 34L200 34C240 34 274 58 274 98L274 136Z';
    return [base, group('lid', part(lid, cloth, { dx: 14, dy: 12 }), [66, 202].map((x) => part(overlap(box(x, 20, 28, 130), lid), metal, { width: 8, dx: 6, dy: 0 })), line(lid, ink, 11), shine('M52 98C54 78 68 64 84 60', 11)), group('lock', lock)];
  }
  const lid = 'M40 96L26 58C22 30 46 14 74 14L226 14C254 14 278 30 274 58L260 96Z';
  const inside = box(30, 88, 240, 62, 20);
  return [
    group('lid', part(lid, [cloth[1], cloth[2]], { dx: 0, dy: 14 })),
    group('inside', part(inside, [cloth[2], plum[2]], { dx: 0, dy: 0 })),
    group('treasure', [[92, 104], [208, 106], [150, 92], [120, 118], [182, 118]].map(([x, y]) => flat(x, y, 0.9)), glint(76, 60, 20), glint(222, 52, 25)),
    base, group('lock', part(box(130, 128, 40, 30, 9), metal, { width: 9, dx: 6, dy: 6 })),
  ];
}

const bag = (x, foot, size) => placing({ scale: size, around: [160, 250], by: [x - 160, foot - 250] }, () => [
  part('M122 96C60 130 44 190 66 226C78 246 242 246 254 226C276 190 260 130 198 96Z', sand, { dx: 16 }),
  part('M112 66C124 40 146 62 160 52C174 62 196 40 208 66L196 98L124 98Z', sand, { dx: 8, dy: 8 }),
  part(box(112, 88, 96, 22, 11), red, { width: 9, dx: 5, dy: 5 }),
  part(oval(160, 172, 40), gold, { width: 9, dx: 7, dy: 7 }), line('M144 176L144 162C144 150 176 150 176 162L176 176M138 180L182 180', gold[2], 9),
].join(''));

const small = (name, x, y, size) => `<g transform="translate(${x} ${y}) scale(${size})">\n${[icons[name]()].flat(9).filter(Boolean).join('')}</g>\n`;

module.exports = {
  chest_bronze: [300, 280, () => chest(teal, bronze)], chest_bronze_open: [300, 280, () => chest(teal, bronze, true)],
  chest_silver: [300, 280, () => chest(blue, silver)], chest_silver_open: [300, 280, () => chest(blue, silver, true)],
  chest_gold: [300, 280, () => chest(red, gold)], chest_gold_open: [300, 280, () => chest(red, gold, true)],

  coins_1: [320, 260, () => group('coins', stack(120, 214, 2), stack(206, 226, 1), upright(150, 130, 0.5))],
  coins_2: [320, 260, () => group('coins', stack(96, 208, 4), stack(222, 208, 3), stack(160, 226, 2), upright(166, 108, 0.56))],
  coins_3: [320, 260, () => group('coins', stack(72, 204, 5), stack(248, 204, 6), stack(160, 198, 8), stack(114, 226, 3), stack(208, 228, 2))],
  coins_4: [320, 260, () => group('coins', bag(160, 236, 0.98), stack(52, 226, 2, 0.9), stack(268, 228, 3, 0.9))],
  coins_5: [320, 260, () => group('coins', bag(106, 222, 0.86), bag(218, 226, 0.94), stack(160, 232, 2), stack(278, 236, 1, 0.8), glint(44, 60, 22))],
  coins_6: [320, 260, () => [`<g transform="translate(28 0) scale(0.88)">\n${group('chest', chest(plum, gold, true))}</g>\n`, group('coins', stack(46, 226, 3, 0.9), stack(276, 228, 4, 0.9), stack(160, 238, 1))]],

  bundle_small: [320, 260, () => group('bundle', stack(90, 214, 3), small('hint', 130, 40, 0.62), small('heart', 30, 40, 0.46), stack(222, 224, 2))],
  bundle_medium: [320, 260, () => group('bundle', bag(106, 230, 0.84), small('hint', 176, 16, 0.54), small('eraser', 186, 122, 0.5), stack(60, 236, 1, 0.9))],
  bundle_large: [320, 260, () => [small('hint', 14, 8, 0.46), small('auto_seat', 188, 4, 0.48), `<g transform="translate(50 48) scale(0.74)">\n${group('chest', chest(green, gold, true))}</g>\n`, group('extras', small('bonus_life', 0, 140, 0.44), small('eraser', 206, 142, 0.44))]],
  bundle_starter: [320, 260, () => [group('bow', part(box(60, 92, 200, 150, 24), lilac), part(box(46, 66, 228, 54, 18), lilac, { dx: 10, dy: 12 }), part(box(138, 66, 44, 176, 4), gold, { width: 9, dx: 8, dy: 0 }), part('M160 66C120 70 92 60 96 28C102 0 150 8 160 66ZM160 66C200 70 228 60 224 28C218 0 170 8 160 66Z', gold, { dx: 7, dy: 7 })), group('extras', stack(52, 232, 2, 0.9), small('heart', 216, 150, 0.42))]],
};
