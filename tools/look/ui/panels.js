// Buttons are cushions with piping, panels are paper on wood. The game stretches all of them
// in nine parts, so whatever is special must stay outside the middle.

const { ink, cloth } = require('../pen/colours');
const { box, oval, curls, join, cut, move, overlap } = require('../pen/shapes');
const { fill, line, rod, form, group } = require('../pen/paint');

const paper = ['#FFF5E6', '#F3DFC2', '#D9B48A', '#F0D4AE']; // face, its lower rim, edge, piping
const plum = ['#95548A', '#7C4176', '#552A57', '#BE86B2'];
const yellow = ['#FFC23D', '#F5A530', '#CC7426', '#FFE294'];
const red = ['#F0604F', '#D84A46', '#A3303C', '#FF9C86'];

// A face with a shaded lower rim, on an edge that stands out below it.
const plate = (whole, face, [colour, shade, edge], rim, ...onFace) => [
  group('edge', fill(whole, edge)),
  group('face', fill(face, colour), fill(cut(face, move(face, 0, -rim)), shade), ...onFace),
];

function button([colour, shade, edge, piping], { shiny = true, clearness = 0.8 } = {}) {
  const whole = box(6, 6, 348, 148, 54);
  const seam = line(box(23, 21, 314, 96, 40), piping, 5, { opacity: clearness });
  return [
    ...plate(whole, box(6, 6, 348, 130, 54), [colour, shade, edge], 11, seam),
    group('outline', line(whole, ink, 8)),
    shiny && group('shine', line('M44 54C48 44 56 38 66 36', '#FFFFFF', 9, { opacity: 0.85 })),
  ];
}

function squareButton(tones, piping) {
  const whole = box(6, 6, 188, 188, 60);
  return [...plate(whole, box(6, 6, 188, 174, 60), tones, 10, piping), group('outline', line(whole, ink, 8))];
}

function popup([colour, shade, , piping]) {
  const whole = box(6, 6, 388, 388, 64);
  const face = box(6, 6, 388, 370, 64);
  const title = overlap(face, 'M0 0L400 0L400 132L0 132Z');
  const seam =
    'M25 88L25 71C25 46 46 25 71 25L329 25C354 25 375 46 375 71L375 88C375 98 368 105 358 105L42 105C32 105 25 98 25 88Z';
  return [
    ...plate(whole, face, paper, 10),
    group('head',
      fill(title, colour),
      fill(overlap(title, 'M0 120L400 120L400 132L0 132Z'), shade),
      line(seam, piping, 5, { opacity: 0.8 }),
      line('M6 132L394 132', ink, 8)),
    group('outline', line(whole, ink, 8)),
  ];
}

function card() {
  const whole = box(5, 5, 190, 190, 40);
  return [...plate(whole, box(5, 5, 190, 180, 40), paper, 7), group('outline', line(whole, ink, 7))];
}

function inset() {
  const hollow = box(2, 2, 196, 196, 36);
  return group('inset', fill(hollow, '#F3DFC2'), fill(cut(hollow, move(hollow, 0, 7)), '#E2C49E'));
}

function pill() {
  const whole = box(4, 4, 152, 72, 36);
  return [group('pill', fill(whole, paper[0]), fill(cut(whole, move(whole, 0, -6)), '#EBCFAE')), group('outline', line(whole, ink, 7))];
}

function checkbox() {
  const whole = box(6, 6, 84, 84, 28);
  return [group('box', fill(whole, '#FFFFFF'), fill(cut(whole, move(whole, 0, 8)), '#F0D4AE')), group('outline', line(whole, ink, 7))];
}

// The groove of a switch, and what slides in it.
function groove([colour, , edge]) {
  const whole = box(5, 5, 146, 78, 39);
  return [group('groove', fill(whole, colour), fill(cut(whole, move(whole, 0, 9)), edge)), group('outline', line(whole, ink, 7))];
}

function knob() {
  const whole = oval(46, 46, 41, 41);
  return [...plate(whole, overlap(whole, oval(46, 39, 41, 41)), paper, 6), group('outline', line(whole, ink, 7))];
}

// A level on the path; its number stands at 110, 66.
function stool([colour, shade, edge, piping]) {
  const leg = (shape, tone) => rod(shape, tone, 16, 9);
  const side = 'M14 70C6 96 10 128 34 138C70 150 150 150 186 138C210 128 214 96 206 70Z';
  return [
    group('legs',
      leg('M84 140L80 176', '#A3613B'), leg('M136 140L140 176', '#A3613B'),
      leg('M46 134L34 196', '#C9824E'), leg('M174 134L186 196', '#C9824E')),
    group('side', form(side, [shade, edge], { width: 9, dx: 12, dy: 12 })),
    group('top',
      form(oval(110, 66, 98, 54), [colour, shade], { width: 9, dx: 9, dy: 8 }),
      line(oval(110, 64, 74, 37), piping, 5, { opacity: 0.85 })),
  ];
}

// A rosette for what speaks for an offer; its words stand around 100, 97.
function badge([colour, shade, edge, piping]) {
  const whole = curls(100, 103, 73, 73, 14, 16);
  return [
    ...plate(whole, curls(100, 97, 73, 73, 14, 16), [colour, shade, edge], 8, line(oval(100, 97, 68), piping, 5, { opacity: 0.8 })),
    group('outline', line(join(whole, curls(100, 97, 73, 73, 14, 16)), ink, 8)),
  ];
}

const CUSHION = [72, 64, 72, 80];

// file name: [width, height, how to draw it, where it is cut: left, top, right, bottom]
module.exports = {
  button_green: [360, 160, () => button(['#48A955', '#388F49', '#23693B', '#8CD67F']), CUSHION],
  button_yellow: [360, 160, () => button(yellow), CUSHION],
  button_red: [360, 160, () => button(red), CUSHION],
  button_plum: [360, 160, () => button(plum), CUSHION],
  button_grey: [360, 160, () => button(['#D5C8C4', '#C0B1AF', '#98888A', '#EAE1DC'], { shiny: false, clearness: 0.7 }), CUSHION],
  button_round: [200, 200, () => squareButton([plum[0], plum[1], cloth.plum[2]], line(box(22, 20, 156, 142, 46), plum[3], 5, { opacity: 0.8 })), [80, 80, 80, 90]],
  button_event: [200, 200, () => squareButton(paper, line(box(22, 20, 156, 142, 46), paper[3], 5)), [80, 80, 80, 90]],
  button_event_on: [200, 200, () => squareButton(['#E2F2CB', '#C6E2AC', '#5FA65B', ''], line(box(22, 20, 156, 142, 46), '#48A955', 8)), [80, 80, 80, 90]],
  panel_popup: [400, 400, () => popup(cloth.plum), [80, 150, 80, 90]],
  panel_popup_red: [400, 400, () => popup(cloth.red), [80, 150, 80, 90]],
  panel_popup_coal: [400, 400, () => popup(cloth.coal), [80, 150, 80, 90]],
  panel_card: [200, 200, card, [60, 60, 60, 70]],
  panel_inset: [200, 200, inset, [50, 50, 50, 50]],
  panel_pill: [160, 80, pill, [40, 39, 40, 39]],
  checkbox: [96, 96, checkbox, [40, 40, 40, 40]],
  switch_on: [156, 88, () => groove(['#6DC271', '', '#48A955'])],
  switch_off: [156, 88, () => groove(['#D5C8C4', '', '#B9A9A8'])],
  switch_knob: [92, 92, knob],
  badge_best: [200, 200, () => badge(yellow)],
  badge_popular: [200, 200, () => badge(plum)],
  badge_off: [200, 200, () => badge(red)],
  node_next: [220, 220, () => stool(['#FFF1DC', '#EBCFAE', '#C79F78', '#FFFFFF'])],
  node_current: [220, 220, () => stool(yellow)],
  node_hard: [220, 220, () => stool(red)],
};
