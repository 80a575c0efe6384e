// What all icons are made of.

const { ink, cloth } = require('../pen/colours');
const { form, line, rod } = require('../pen/paint');

const gold = ['#FFC73F', '#F29E2E', '#B9682A', '#FFE083'];
const silver = ['#E3E3EE', '#BDBDD2', '#7F7C9C', '#FFFFFF'];
const bronze = ['#E39A63', '#C4733F', '#8A4A2B', '#F6BE90'];
const white = '#FFFFFF';

const part = (shape, tones, options) => form(shape, tones, { width: 11, dx: 14, dy: 12, ...options });
const bar = (shape, colour, width) => rod(shape, colour, width, 11);
const shine = (shape, width = 12) => line(shape, white, width, { opacity: 0.8 });

function sparkle(x, y, r) {
  const [near, far] = [r * 0.16, r * 0.3];
  return (
    `M${x} ${y - r}C${x + near} ${y - far} ${x + far} ${y - near} ${x + r} ${y}C${x + far} ${y + near} ${x + near} ${y + far} ${x} ${y + r}` +
    `C${x - near} ${y + far} ${x - far} ${y + near} ${x - r} ${y}C${x - far} ${y - near} ${x - near} ${y - far} ${x} ${y - r}Z`
  );
}

module.exports = { ink, ...cloth, gold, silver, bronze, white, part, bar, shine, sparkle };
