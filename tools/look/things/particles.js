// Small things that fly about. The white ones get their colour in the game.

const { cloth } = require('../pen/colours');
const { oval, cut, move } = require('../pen/shapes');
const { fill, line, form } = require('../pen/paint');

const { blue, green } = cloth;
const white = '#FFFFFF';
const shade = '#D9CFD6';
const shine = (shape, width) => line(shape, white, width, { opacity: 0.85 });

// file name: [width, height, how to draw it]
module.exports = {
  confetti: [48, 64, () => {
    const paper = 'M8 9C18 4 29 13 40 7L42 54C31 60 20 51 9 57Z';
    return [fill(paper, white), fill(cut(paper, move(paper, 0, -16)), shade)];
  }],

  sparkle: [96, 96, () => [
    fill(oval(48, 48, 30), white, { opacity: 0.18 }),
    fill(oval(48, 48, 20), white, { opacity: 0.25 }),
    fill('M48 2C51 34 62 45 94 48C62 51 51 62 48 94C45 62 34 51 2 48C34 45 45 34 48 2Z', white),
  ]],

  // of dust or smoke
  puff: [112, 112, () => {
    const cloud = 'M38 18C50 2 76 4 82 22C100 22 112 40 104 56C114 74 102 94 84 92C74 108 50 110 40 96C20 100 4 84 10 66C0 50 8 28 28 28C30 24 33 21 38 18Z';
    return [fill(cloud, white), fill(cut(cloud, move(cloud, -12, -14)), shade, { opacity: 0.7 })];
  }],

  tear: [64, 88, () => [
    form('M32 6C40 24 58 40 58 58C58 73 46 82 32 82C18 82 6 73 6 58C6 40 24 24 32 6Z', [blue[3], blue[0]], { dx: 9, dy: 7, width: 5 }),
    shine('M17 58C17 50 21 44 26 38', 6),
  ]],

  bubble: [72, 72, () => [
    form(oval(36, 36, 31), [green[3], green[0]], { dx: 8, dy: 7, width: 5, outline: green[2] }),
    shine('M17 34C18 25 24 18 32 16', 6),
  ]],

  glow: [256, 256, () =>
    '<radialGradient id="light" gradientUnits="userSpaceOnUse" cx="128" cy="128" r="128">' +
    '<stop offset="0" stop-color="#FFFFFF" stop-opacity="0.9"/><stop offset="0.4" stop-color="#FFFFFF" stop-opacity="0.4"/>' +
    '<stop offset="1" stop-color="#FFFFFF" stop-opacity="0"/></radialGradient>' +
    fill(oval(128, 128, 128), 'url(#light)')],
};
