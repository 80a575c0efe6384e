// Small pieces of screens: bars, bubbles, badges, the hand that points, signs for languages.

const { box, oval, rounded, star, cut, move, overlap, turn, join } = require('../pen/shapes');
const { fill, line, group } = require('../pen/paint');
const { ink, red, green, blue, plum, yellow, part } = require('./parts');

const paper = ['#FFF5E6', '#F3DFC2', '#D9B48A'];

const groove = () => {
  const whole = box(4, 4, 112, 48, 24);
  return [fill(whole, '#C9A98F'), fill(cut(whole, move(whole, 0, 7)), '#A98470'), line(whole, ink, 7)];
};
const filling = ([colour, shade, , light]) => {
  const whole = box(2, 2, 96, 32, 16);
  return [fill(whole, colour), fill(cut(whole, move(whole, 0, -8)), shade), fill(box(14, 8, 72, 7, 3.5), light)];
};

// The end of one step of a bar, for tiles that are stretched to a step's length.
const dash = (shape) => () => [fill(shape, ink, { opacity: 0.55 })];

// Paper with a lower rim, as the cards; the tip lies over its outline.
const bubble = () => {
  const whole = box(5, 5, 190, 150, 44);
  return [fill(whole, paper[0]), fill(cut(whole, move(whole, 0, -8)), paper[1]), line(whole, ink, 7)];
};
const tip = () => [fill('M8 0L72 0L72 8L46 44C43 48 37 48 34 44L8 8Z', paper[1]), line('M8 4L34 42C37 47 43 47 46 42L72 4', ink, 7)];

const badge = (tones) => () => [part(star(100, 100, 94, 0.84, 0.14, 14), tones, { width: 9, dx: 9, dy: 9 }), line(oval(100, 100, 66), tones[3], 5, { opacity: 0.7 })];

// A ribbon to lie across a corner or a headline.
const ribbon = ([base, shade, edge]) => () => [
  part('M8 34L70 34L70 96L8 96L28 65ZM312 34L250 34L250 96L312 96L292 65Z', [shade, edge], { width: 8, dx: 0, dy: 0 }),
  part(box(40, 12, 240, 70, 10), [base, shade], { width: 8, dx: 0, dy: 9 }),
];

// Its fingertip is at 62, 18.
function hand() {
  const stick = (x, y, width, length, angle) => turn(box(x - width / 2, y - length, width, length, width / 2), angle, [x, y]);
  const finger = stick(92, 138, 42, 122, -14);
  const curled = [stick(124, 146, 40, 58, -4), stick(156, 150, 38, 52, 4), stick(184, 158, 34, 44, 12)];
  const palm = rounded([[72, 116], [192, 122], [198, 190], [176, 226], [92, 226], [66, 188]], 24);
  const thumb = stick(86, 196, 38, 84, -46);
  const whole = [finger, ...curled, thumb].reduce((one, two) => join(one, two), palm);
  return [
    group('hand', part(whole, ['#FFF6E9', '#EFD5BC'], { dx: 12, dy: 8 }), line('M116 124L118 152M143 124L143 152M170 132L168 156', ink, 8)),
    group('cuff', part(rounded([[76, 214], [190, 214], [196, 250], [70, 250]], 12), red, { dx: 6, dy: 9 })),
  ];
}

// Lies under its fingertip while it touches.
const touch = () => [fill(oval(80, 80, 58), '#FFF6E9', { opacity: 0.4 }), line(oval(80, 80, 58), ink, 18), line(oval(80, 80, 58), yellow[3], 8)];

// Turns while the game works: eight cushions, one after the other paler.
const loading = () => [0, 1, 2, 3, 4, 5, 6, 7].map((i) => fill(turn(box(112, 12, 32, 58, 16), i * 45, [128, 128]), plum[0], { opacity: Math.round((0.16 + (i / 7) * 0.84) * 100) / 100 }));

// Its foot is at 20, 152, where it is held.
const raceFlag = () => {
  const cloth = box(20, 10, 92, 72, 12);
  const checks = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11].filter((i) => (i + Math.floor(i / 4)) % 2).map((i) => box(20 + (i % 4) * 23, 10 + Math.floor(i / 4) * 24, 23, 24));
  return [fill(cloth, paper[0]), ...checks.map((check) => fill(overlap(check, cloth), '#56506B')), line(cloth, ink, 9), line('M20 12L20 150', ink, 14)];
};

module.exports = {
  bar_back: [120, 56, groove, [28, 27, 28, 27]],
  bar_green: [100, 36, () => filling(green), [18, 17, 18, 17]],
  bar_yellow: [100, 36, () => filling(yellow), [18, 17, 18, 17]],
  bar_red: [100, 36, () => filling(red), [18, 17, 18, 17]],
  bar_plum: [100, 36, () => filling(plum), [18, 17, 18, 17]],
  bar_blue: [100, 36, () => filling(blue), [18, 17, 18, 17]],
  bar_dash: [100, 40, dash(box(94, 0, 6, 40, 0))],
  panel_bubble: [200, 160, bubble, [60, 50, 60, 60]],
  bubble_tip: [80, 50, tip],
  badge_off: [200, 200, badge(red)], badge_popular: [200, 200, badge(blue)], badge_best: [200, 200, badge(['#FFC447', '#F09C32', '#B9682A', '#FFF0C0'])],
  ribbon_red: [320, 108, ribbon(red)], ribbon_green: [320, 108, ribbon(green)], ribbon_plum: [320, 108, ribbon(plum)],
  dot_new: [64, 64, () => [part(oval(32, 32, 26), red, { width: 7, dx: 5, dy: 5 })], [31, 31, 31, 31]],
  dot_quiet: [64, 64, () => [part(oval(32, 32, 26), paper, { width: 7, dx: 5, dy: 5 })], [31, 31, 31, 31]],
  // As quiet, where nothing is written on it.
  dot_plain: [64, 64, () => [part(oval(32, 32, 26), plum, { width: 7, dx: 5, dy: 5 })], [31, 31, 31, 31]],
  flag_race: [120, 160, raceFlag],
  hand_point: [220, 260, hand],
  mark_tap: [160, 160, touch],
  mark_loading: [256, 256, loading],
};
