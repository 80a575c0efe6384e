// Icons of what a player owns, wins and joins.

const { box, oval, rounded, star, join, cut, turn, overlap } = require('../pen/shapes');
const { fill, line, group } = require('../pen/paint');
const { ink, red, green, blue, lilac, teal, plum, yellow, coal, cream, sand, gold, silver, bronze, white, part, bar, shine, sparkle } = require('./parts');

// A ticket in a cloth of its own for each little game.
function ticket([base, shade, outline, light], ...sign) {
  const paper =
    'M34 76L222 76C228 76 232 80 232 86L232 108C216 110 216 146 232 148L232 170C232 176 228 180 222 180L34 180' +
    'C28 180 24 176 24 170L24 148C40 146 40 110 24 108L24 86C24 80 28 76 34 76Z';
  const tilted = (shape) => turn(shape, -14, [128, 128]);
  const holes = [60, 196].flatMap((x) => [98, 114, 130, 146, 162].map((y) => fill(tilted(oval(x, y, 4)), light)));
  return group('ticket', part(tilted(paper), [base, shade, outline], { dx: 10, dy: 14 }), holes, part(tilted(oval(128, 128, 44)), cream, { width: 8, dx: 6, dy: 6 }), sign);
}

// Two bands and a disc; `sign` lies on it.
function medal(tones, ...sign) {
  return group('medal',
    part('M62 20L116 20L152 120L102 132Z', red, { dx: 10, dy: 0 }), part('M194 20L140 20L104 120L154 132Z', blue, { dx: 10, dy: 0 }),
    part(oval(128, 158, 78), tones, { dx: 12 }), line(oval(128, 158, 54), tones[3], 8), sign);
}
const digits = {
  1: 'M116 136L132 124L132 192', 2: 'M108 138C112 118 148 120 146 142C144 160 112 174 106 190L150 190', 3: 'M108 132C118 118 148 122 144 140C142 152 132 156 126 156C136 156 150 160 148 174C146 194 116 196 106 182',
};
const place = (digit, tones) => () => medal(tones, line(digits[digit], ink, 17));

// A pennant on a pole: this level is hard.
function pennant(tones, ...sign) {
  return group('pennant',
    bar('M62 28L62 230', sand[0], 16),
    part('M66 40C110 20 150 66 222 44C204 74 204 102 222 134C150 156 110 112 66 134Z', tones, { dx: 8, dy: 13 }), sign);
}
const flame = (x, y, size) => `M${x} ${y - 38 * size}C${x + 8 * size} ${y - 16 * size} ${x + 30 * size} ${y - 8 * size} ${x + 26 * size} ${y + 14 * size}C${x + 22 * size} ${y + 36 * size} ${x - 22 * size} ${y + 36 * size} ${x - 26 * size} ${y + 14 * size}C${x - 28 * size} ${y - 2 * size} ${x - 14 * size} ${y - 8 * size} ${x - 14 * size} ${y - 20 * size}C${x - 6 * size} ${y - 18 * size} ${x} ${y - 26 * size} ${x} ${y - 38 * size}Z`;

module.exports = {
  // stands in for a video: on with the game
  ziri_za: () => {
    const next = (x) => part(rounded([[x, 82], [x + 58, 128], [x, 174]], 10), gold, { width: 10, dx: 7, dy: 7 });
    return group('token',
      part(oval(128, 128, 110), plum, { dx: 13 }), line(oval(128, 126, 86), plum[3], 7, { opacity: 0.8 }),
      next(80), next(134), part(box(188, 88, 16, 80, 7), gold, { width: 9, dx: 5, dy: 0 }), shine('M44 112C48 80 68 58 94 48', 11));
  },

  multiplier: () => group('multiplier',
    part(star(128, 128, 124, 0.76, 0.16, 12), red, { dx: 12 }),
    line('M64 110C66 76 116 78 112 112C110 138 70 152 62 176L116 176M146 118L196 174M196 118L146 174', ink, 38),
    line('M64 110C66 76 116 78 112 112C110 138 70 152 62 176L116 176M146 118L196 174M196 118L146 174', white, 18)),

  key: () => {
    const tilted = (shape) => turn(shape, -38, [128, 128]);
    const whole = cut(join(oval(72, 128, 52), box(110, 112, 130, 32, 10), box(190, 130, 24, 46, 8), box(150, 130, 22, 36, 8)), oval(66, 128, 20));
    return group('key', part(tilted(whole), gold, { dx: 8, dy: 10 }), shine(tilted('M40 108C46 98 56 92 66 90'), 11));
  },

  crown: () => group('crown',
    part(rounded([[28, 74, 12], [80, 116, 6], [128, 42, 12], [176, 116, 6], [228, 74, 12], [206, 206, 14], [50, 206, 14]], 10), gold, { dx: 14, dy: 12 }),
    part(box(46, 182, 164, 36, 14), gold, { dx: 8, dy: 9 }),
    [[28, 70], [128, 38], [228, 70]].map(([x, y]) => part(oval(x, y, 15), red, { width: 9, dx: 4, dy: 4 })),
    [[88, 200, teal], [128, 200, red], [168, 200, teal]].map(([x, y, tones]) => fill(oval(x, y, 9), tones[0])), shine('M66 118L72 158', 11)),

  hat: () => group('hat',
    part('M60 168C52 84 78 46 128 46C178 46 204 84 196 168Z', coal, { dx: 18 }),
    fill(overlap('M40 128L220 128L220 162L40 162Z', 'M60 168C52 84 78 46 128 46C178 46 204 84 196 168Z'), red[0]),
    line('M60 168C52 84 78 46 128 46C178 46 204 84 196 168', ink, 11),
    part('M18 168C40 156 216 156 238 168C246 186 224 206 128 206C32 206 10 186 18 168Z', coal, { dx: 8, dy: 12 }), shine('M88 108C90 88 98 76 110 70', 12)),

  medal: () => medal(gold, part(star(128, 160, 40, 0.52, 0.25), cream, { width: 8, dx: 5, dy: 5 })),
  rank_1: place(1, gold), rank_2: place(2, silver), rank_3: place(3, bronze),

  hard: () => pennant(red, part(flame(146, 90, 1), gold, { width: 8, dx: 6, dy: 6 })),
  very_hard: () => pennant(plum, part(flame(118, 90, 0.86), gold, { width: 8, dx: 6, dy: 6 }), part(flame(172, 92, 0.86), gold, { width: 8, dx: 6, dy: 6 })),

  video: () => group('video',
    part(box(26, 52, 204, 152, 30), plum, { dx: 12 }), part(rounded([[104, 88], [172, 128], [104, 168]], 12), cream, { width: 9, dx: 8, dy: 8 }), shine('M50 96C50 82 58 76 70 76', 11)),

  no_ads: () => group('no_ads',
    part(box(34, 60, 188, 136, 28), cream, { dx: 12 }), part(rounded([[106, 94], [162, 128], [106, 162]], 10), plum, { width: 9, dx: 7, dy: 7 }),
    bar(oval(128, 128, 104), red[0], 14), bar('M56 200L200 56', red[0], 14)),

  ticket_cauldron: () => ticket(green, [[116, 140, 15], [140, 126, 12], [120, 112, 9]].map(([x, y, r]) => part(oval(x, y, r), green, { width: 7, dx: 4, dy: 4 }))),
  ticket_clue: () => ticket(blue, bar('M138 138L152 154', sand[0], 9), part(oval(122, 120, 19), ['#DDF3F4', '#B4DDE4'], { width: 8, dx: 4, dy: 4 })),
  ticket_brick: () => ticket(red, [[102, 108], [130, 108], [88, 126], [116, 126], [144, 126], [102, 144], [130, 144]].map(([x, y]) => fill(box(x, y, 24, 14, 3), red[0]))),
  ticket_recipe: () => ticket(yellow, part('M108 108C96 106 96 88 112 88C118 76 138 76 144 88C160 88 160 106 148 108L146 128L110 128Z', cream, { width: 7, dx: 5, dy: 4 }), part(box(108, 126, 40, 16, 5), red, { width: 7, dx: 4, dy: 4 })),
  ticket_carnival: () => ticket(lilac, line('M128 96L128 118M128 118L106 134L114 154M128 118L150 134L142 154', ink, 11), fill(oval(128, 118, 9), ink)),

  bricks: () => group('bricks',
    [[26, 146, 96, red], [134, 146, 96, yellow], [26, 96, 60, teal], [98, 96, 72, red], [182, 96, 48, lilac]].map(([x, y, width, tones]) => part(box(x, y, width, 42, 9), tones, { width: 9, dx: 8, dy: 8 })),
    part(oval(128, 52, 28), cream, { dx: 8, dy: 8 }), line('M62 214L194 214', ink, 40), line('M62 214L194 214', plum[0], 18)),

  recipe: () => group('recipe',
    part('M60 40L196 40C210 40 214 52 214 62L214 196C214 216 200 222 190 222L66 222C50 222 42 214 42 200L42 62C42 48 48 40 60 40Z', cream, { dx: 12 }),
    part('M92 82C76 80 76 56 98 56C106 40 134 40 142 56C164 56 164 80 148 82L146 110L94 110Z', [white, '#EBCFAE'], { width: 9, dx: 6, dy: 5 }),
    line('M78 142L178 142M78 168L178 168M78 194L142 194', sand[0], 11)),

  claw: () => group('claw',
    bar('M128 18L128 70', silver[0], 14),
    part(star(128, 176, 62, 0.56, 0.3), gold, { dx: 8, dy: 8 }),
    bar('M100 100C44 118 40 170 74 196M156 100C212 118 216 170 182 196', silver[0], 15),
    part(box(84, 62, 88, 48, 20), red, { dx: 9, dy: 10 })),

  pass: () => {
    const chair = join('M92 142L92 112C92 88 106 78 128 78C150 78 164 88 164 112L164 142Z', box(72, 122, 28, 52, 13), box(156, 122, 28, 52, 13), box(82, 146, 92, 34, 10), box(88, 170, 12, 20, 5), box(156, 170, 12, 20, 5));
    return group('pass', part(box(42, 20, 172, 216, 26), teal, { dx: 12 }), part(box(62, 50, 132, 156, 16), cream, { width: 9, dx: 7, dy: 7 }), fill(chair, plum[0]), line('M88 148L168 148', plum[3], 6), fill(box(106, 28, 44, 12, 6), ink));
  },

  mission: () => group('mission',
    part(box(42, 40, 172, 194, 22), sand, { dx: 12 }), part(box(60, 66, 136, 150, 10), cream, { width: 9, dx: 7, dy: 7 }), part(box(92, 22, 72, 42, 14), coal, { dx: 7, dy: 8 }),
    [104, 146, 188].map((y) => line(`M124 ${y}L176 ${y}`, sand[0], 11)), [104, 146].map((y) => line(`M78 ${y}L88 ${y + 10}L104 ${y - 10}`, green[0], 11)), line('M80 188L102 188', sand[0], 11)),

  series: () => {
    const top = (shape) => turn(shape, -10, [40, 96]);
    const strips = [0, 1, 2].map((i) => `M${72 + i * 60} 54L${102 + i * 60} 54L${84 + i * 60} 96L${54 + i * 60} 96Z`);
    return group('series',
      part(box(30, 96, 196, 130, 18), coal, { dx: 12 }), part(rounded([[104, 132], [162, 162], [104, 192]], 9), cream, { width: 9, dx: 6, dy: 6 }),
      part(top(box(30, 54, 196, 42, 10)), cream, { dx: 0, dy: 0, on: strips.map((strip) => [top(strip), coal[0]]) }));
  },

  league: () => group('league',
    part(box(24, 148, 70, 80, 10), silver, { dx: 9, dy: 9 }), part(box(162, 170, 70, 58, 10), bronze, { dx: 9, dy: 9 }), part(box(90, 112, 76, 116, 10), gold, { dx: 9, dy: 9 }),
    part(rounded([[84, 36, 8], [108, 58, 4], [128, 22, 8], [148, 58, 4], [172, 36, 8], [162, 94, 8], [94, 94, 8]], 6), gold, { width: 10, dx: 8, dy: 7 }), line('M120 150L130 142L130 188', ink, 13)),

  gift_open: () => group('gift',
    part(turn(box(38, 34, 176, 44, 16), -16, [128, 56]), lilac, { dx: 10, dy: 12 }), part(turn(box(108, 34, 38, 44, 4), -16, [128, 56]), gold, { width: 8, dx: 7, dy: 6 }),
    part(box(40, 122, 176, 108, 20), lilac), part('M110 122L146 122L146 230L110 230Z', gold, { width: 8, dx: 8, dy: 0 }), part(box(30, 108, 196, 34, 15), [plum[1], plum[2]], { dx: 0, dy: 8 }),
    [[78, 98, 18], [178, 92, 22]].map(([x, y, r]) => part(sparkle(x, y, r), [white, '#FFE7B0'], { width: 7, dx: 4, dy: 4 }))),
};
