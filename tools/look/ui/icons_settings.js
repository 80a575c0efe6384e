// Icons of settings and signs: sound, arrows, a pencil.

const { box, oval, rounded, star, join, turn, mirror } = require('../pen/shapes');
const { fill, line, group } = require('../pen/paint');
const { ink, red, green, blue, plum, teal, cream, sand, gold, white, part, bar, shine } = require('./parts');

const grey = ['#D5C8C4', '#C0B1AF', '#98888A', '#EAE1DC'];

const sound = (tones) => group('sound',
  part(rounded([[30, 98], [74, 98], [130, 50], [130, 206], [74, 158], [30, 158]], 16), tones),
  bar('M164 100C178 116 178 140 164 156M194 72C222 102 222 154 194 184', tones[0], 15));

const music = (tones) => group('music',
  bar('M98 186L98 62L204 44L204 166', tones[0], 16),
  part('M90 54L212 34L212 78L90 98Z', tones, { width: 11, dx: 0, dy: 12 }),
  part(oval(72, 192, 36, 29, -16), tones), part(oval(178, 172, 36, 29, -16), tones));

const vibration = (tones) => {
  const phone = (shape) => turn(shape, -10, [128, 128]);
  return group('vibration',
    bar('M34 92C22 112 28 132 22 156M222 100C234 122 228 142 234 164', tones[0], 13),
    part(phone(box(76, 34, 104, 188, 24)), tones),
    part(phone(box(94, 60, 68, 118, 10)), ['#DDF3F4', '#B4DDE4'], { width: 8, dx: 8, dy: 8 }),
    fill(phone(oval(128, 200, 8)), ink));
};

const bell = (tones) => group('bell',
  part(oval(128, 208, 28), tones),
  part('M36 192C60 172 60 146 64 112C68 66 96 44 128 44C160 44 188 66 192 112C196 146 196 172 220 192C224 206 210 208 204 208L52 208C46 208 32 206 36 192Z', tones, { dx: 18, dy: 10 }),
  part(oval(128, 40, 16), tones, { dx: 6, dy: 6 }),
  shine('M92 122C94 96 104 82 118 76', 12));

const right = rounded([[46, 104], [126, 104], [126, 48], [222, 128], [126, 208], [126, 152], [46, 152]], 15);
const arrow = (angle) => () => group('arrow', part(turn(right, angle, [128, 128]), cream, { dx: 10, dy: 10 }));

const round = (tones, ...sign) => group('sign', part(oval(128, 128, 108), tones, { dx: 13 }), sign);
const info = (tones) => round(tones, line('M128 122L128 180', white, 30), fill(oval(128, 78, 18), white));

module.exports = {
  sound: () => sound(teal),
  music: () => music(plum),
  vibration: () => vibration(blue),
  bell: () => bell(gold),

  arrow_right: arrow(0), arrow_down: arrow(90), arrow_left: arrow(180),

  info: () => info(blue),
  info_locked: () => info(['#9C8AA0', '#7F6C84']),
  info_done: () => info(['#6DB04A', '#4F8F35']),

  question: () => round(plum, line('M94 98C96 68 160 64 162 100C164 126 130 124 128 152', white, 26), fill(oval(128, 190, 16), white)),

  pencil: () => {
    const leaning = (shape) => turn(shape, 45, [128, 128]);
    return group('pencil',
      part(leaning(rounded([[94, 176], [162, 176], [128, 240]], 8)), cream, { dx: 6, dy: 8 }),
      part(leaning(box(94, 60, 68, 120, 6)), gold, { dx: 10, dy: 8 }),
      part(leaning(box(94, 18, 68, 46, 18)), red, { dx: 8, dy: 8 }),
      fill(leaning(oval(128, 222, 9)), ink));
  },

  replay: () => {
    const head = rounded([[168, 30], [228, 76], [166, 118]], 10);
    return group('replay', bar('M188 76C160 50 110 46 78 74C40 108 40 164 76 196C112 226 168 222 198 184', cream[0], 26), part(head, cream, { dx: 6, dy: 6 }));
  },

  profile: () => group('profile',
    part('M30 226C30 172 70 150 128 150C186 150 226 172 226 226Z', teal), part(oval(128, 88, 56), ['#FACDA6', '#E8A77C'], { dx: 12 })),

  share: () => group('share',
    bar('M82 128L178 70M82 128L178 186', cream[0], 14), [[72, 128], [184, 66], [184, 190]].map(([x, y]) => part(oval(x, y, 34), green, { dx: 8, dy: 8 }))),

  star_off: () => group('star', part(star(128, 136, 126, 0.52, 0.2), grey)),

  heart_off: () => group('heart',
    part('M128 226C84 196 22 152 22 92C22 54 50 30 82 30C102 30 118 40 128 56C138 40 154 30 174 30C206 30 234 54 234 92C234 152 172 196 128 226Z', grey, { dx: 18, dy: 14 })),

  clock: () => group('clock',
    part(oval(128, 128, 106), red), part(oval(128, 128, 78), cream, { width: 9, dx: 9, dy: 9 }), line('M128 78L128 130L160 150', ink, 15), fill(oval(128, 130, 11), ink)),

  hourglass: () => {
    const half = 'M66 48L190 48C190 92 150 108 140 128L116 128C106 108 66 92 66 48Z';
    const glass = join(half, mirror(turn(half, 180, [128, 128]), 128));
    return group('hourglass',
      part(glass, ['#DDF3F4', '#B4DDE4'], { dx: 10, dy: 0 }),
      fill('M84 84L172 84C164 102 142 112 134 126L122 126C114 112 92 102 84 84Z', gold[0]), fill('M82 206C86 184 112 178 128 166C144 178 170 184 174 206Z', gold[0]), line('M128 126L128 176', gold[1], 7),
      line(glass, ink, 11), [40, 216].map((y) => part(box(46, y - 16, 164, 32, 14), sand, { dx: 8, dy: 9 })));
  },
};
