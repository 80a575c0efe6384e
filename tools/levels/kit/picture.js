// Draws a level as on the phone, with all its clues, to judge it by eye. It takes the drawings and
// the renderer of tools/look, and SDL2 with its image and ttf parts.

const fs = require('fs');
const path = require('path');
const { compose } = require('../../look/screens/compose');
const { exportBoard } = require('./export');
const { write } = require('./writer');
const { EMPTY } = require('./rules');

const PICTURES = path.resolve(__dirname, '../../../assets/pictures');
const INK = '#4A2540', NAME = '#C8403A';
const LETTERS = 46; // fit in a line
const PANEL = '200 200 60 60 60 70', INSET = '200 200 50 50 50 50', PILL = '160 80 40 39 40 39';

const sizeOf = (name) => fs.readFileSync(path.join(PICTURES, `${name}.svg`), 'utf8').match(/width="(\d+)" height="(\d+)"/).slice(1).map(Number);
const show = (name, x, y, scale) =>
  `picture ${PICTURES}/${name}.svg ${[x, y, ...sizeOf(name).map((length) => length * scale)].map(Math.round).join(' ')}`;
const stretch = (name, cuts, ...box) => `stretch ${PICTURES}/${name}.svg 0.8 ${box.join(' ')} ${cuts}`;
const label = (words, x, y, size) => `text ${Math.round(x)} ${y} ${size} ${INK} centre - 0 ${words}`;

// The board from what the game loads, in the game's own order.
function drawBoard({ levelExport, levelAddressableData: { props, characters } }, solved) {
  const put = (name, { x, y, scaleFactorWidth: scale }) => {
    const [width, height] = sizeOf(name);
    return show(name, x * 1080 - (width * scale) / 2, (1 - y) * 1160 - (height * scale) / 2, scale);
  };
  const things = [levelExport.props, levelExport.seats, levelExport.propsOnSeat].flat();
  const people = levelExport.characters.filter(({ isPinnedLocation }) => isPinnedLocation || solved).reverse();
  return [
    ...things.map((item) => put(props[item.propId], item)),
    ...people.map((item) => put(`char_${characters[item.characterId].split('-').pop()}`, item)),
  ];
}

// "{0} sits beside …" → one or two lines with the names in brackets
function wrap({ text, people }, cast) {
  const words = text.replace(/\{(\d)\}/g, (_, i) => `[${cast[people[i]].name}]`).split(' ');
  const lines = [''];
  for (const word of words) {
    if (`${lines[lines.length - 1]} ${word}`.replace(/[[\]]/g, '').length > LETTERS) lines.push('');
    lines[lines.length - 1] += (lines[lines.length - 1] && ' ') + word;
  }
  return lines;
}

function drawScreen(level, board, file, { language = 'en', solved } = {}) {
  const { cast, clues } = board;
  const waiting = cast.filter(({ sits, id }) => !sits && id !== EMPTY).sort((a, b) => a.number - b.number);
  const texts = clues.map((clue) => wrap(write(clue, board, language), cast));
  let y = 1150;
  const rows = texts.flatMap((lines) => {
    const top = y;
    y += 44 + lines.length * 46;
    const box = stretch('checkbox', '96 96 40 40 40 40', 44, top + 10, 69, 69);
    return [box, ...lines.map((line, i) => `clue 136 ${top + 44 + i * 46} 38 ${INK} ${NAME} ${line}`)];
  });
  const column = (i) => (1032 / waiting.length) * (i + 0.5) + 24;
  const size = Math.min(0.46, 2.2 / waiting.length);
  const commands = [
    `canvas 1080 ${y + 330} #FFF5E6`, ...drawBoard(exportBoard(board), solved),
    stretch('panel_pill', PILL, 340, 36, 400, 80), label(`Level ${level.number}`, 540, 75, 42),
    stretch('panel_card', PANEL, -12, 1124, 1104, y - 900), ...rows,
    stretch('panel_inset', INSET, 24, y + 60, 1032, 240),
    ...waiting.map(({ id }, i) => show(`char_${id}`, column(i) - 200 * size, y + 250 - 520 * size, size)),
    ...waiting.map(({ name }, i) => label(name, column(i), y + 272, 30)),
    `save ${path.resolve(file)}`,
  ];
  compose(commands);
}

module.exports = { drawScreen, drawBoard };
