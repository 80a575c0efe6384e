#!/usr/bin/env node
const fs = require('fs');
const path = require('path');
const { compose, needs } = require('./screens/compose');

const usage = `Draws the game's pictures as SVG files.

  node draw.js people PEOPLE.json OUT_DIR [ID …] [--mood MOOD]
                                        the people of a list, or some of them, maybe in a mood
  node draw.js moods PEOPLE.json OUT_DIR [ID …]
                                        only what each mood changes: small files to put into the people
  node draw.js seats|marks|props|scenes|icons|panels|particles|pieces|treasures|logo OUT_DIR [NAME …]
  node draw.js all OUT_DIR              all of this, and where the seats of each scene stand

To look at them:

  node draw.js sheet DIR SHEET.svg [START]
                                        a contact sheet of the drawings in DIR (whose names begin with START)
  node draw.js parts SHEET.svg          every hair, hat, top … that a person can have, with its name
  node draw.js png FILE.svg FILE.png [WIDTH]
                                        a drawing as the game's renderer shows it
  node draw.js screens DIR OUT_DIR      whole screens made of the drawings in DIR, as PNG
  node draw.js trial DIR SCENE FILE.png [PERSON …]
                                        one level screen with these people in it; - leaves a seat empty
  node draw.js compare OLD_DIR NEW_DIR
                                        which drawings have changed to the eye

The last four need ${needs}.`;

const { picture } = require('./pen/paint');
const { widen } = require('./pen/margins');

// Seats reach 120 above and below the people who share their coordinates, so that both have the same middle.
const seatPicture = (width, parts) => picture(width, 760, parts, [0, -120, width, 760]);

// Scenes come with margins for windows of other shapes.
const scenePicture = ({ view = [-400, -100, 1880, 1360], draw, ...size }) => widen(picture(view[2], view[3], draw(), view), size);

const sized = ([width, height, draw]) => picture(width, height, draw());

const named = (table, prefix, names, draw) => {
  const unknown = names.find((name) => !(name in table));
  if (unknown) throw new Error(`there is no ${prefix}${unknown}; there are ${Object.keys(table).join(', ')}`);
  return Object.entries(table).filter(([name]) => !names.length || names.includes(name)).map(([name, how]) => [prefix + name, draw(how)]);
};

// kind: names → [[file name, svg text], …]
const kinds = {
  seats: (names) => named(require('./things/seats').seats, 'seat_', names, ([width, draw]) => seatPicture(width, draw())),
  props: (names) => named(require('./things/props'), 'prop_', names, ([width, height, draw]) => picture(width, height, draw())),
  marks: (names) => named(require('./things/marks'), 'mark_', names, (draw) => seatPicture(400, draw())),
  icons: (names) => named(require('./ui/icons'), 'icon_', names, (draw) => picture(256, 256, draw())),
  particles: (names) => named(require('./things/particles'), 'particle_', names, sized),
  panels: (names) => named(require('./ui/panels'), '', names, sized),
  pieces: (names) => named(require('./ui/pieces'), '', names, sized),
  treasures: (names) => named(require('./ui/treasures'), '', names, sized),
  logo: (names) => named(require('./ui/logo'), '', names, sized),
  scenes: (names) => named(require('./scenes').scenes, 'scene_', names, scenePicture),
};

// Where the game cuts what it stretches: left, top, right and bottom, in drawing units.
function slicesText() {
  const cut = Object.entries({ ...require('./ui/panels'), ...require('./ui/pieces') }).filter(([, [, , , cuts]]) => cuts);
  return `{\n${cut.map(([name, [, , , cuts]]) => `  "${name}": [${cuts.join(', ')}]`).join(',\n')}\n}\n`;
}

function readPeople(file, ids) {
  const nearby = fs.existsSync(file) ? file : path.join(__dirname, file);
  const people = JSON.parse(fs.readFileSync(nearby, 'utf8'));
  const unknown = ids.find((id) => !people.some((person) => person.id === id));
  if (unknown) throw new Error(`there is no ${unknown} in ${file}`);
  return people.filter(({ id }) => !ids.length || ids.includes(id));
}

function write(folder, files) {
  fs.mkdirSync(folder, { recursive: true });
  for (const [name, text] of files) fs.writeFileSync(path.join(folder, `${name}.svg`), text);
  console.log(`${files.length} drawings in ${folder}`);
}

const svgFiles = (folder, start = '') =>
  fs.readdirSync(folder).filter((name) => name.endsWith('.svg') && name.startsWith(start)).sort();

const sizeOf = (file) => fs.readFileSync(file, 'utf8').match(/width="(\d+)" height="(\d+)"/).slice(1).map(Number);

const commands = {
  people(file, folder, ...ids) {
    const { drawPerson } = require('./people/person');
    for (const pair of require('./people/entry').twins(readPeople(file, []))) console.warn(`${pair.join(' and ')} differ by colour alone`);
    write(folder, readPeople(file, ids).map((person) => [`char_${person.id}${mood ? `_${mood}` : ''}`, drawPerson(person, mood)]));
  },

  moods(file, folder, ...ids) {
    const { moods, drawMood } = require('./people/person');
    const others = Object.keys(moods).filter((name) => name !== 'neutral');
    write(folder, readPeople(file, ids).flatMap((person) => others.map((name) => [`${person.id}_${name}`, drawMood(person, name)])));
  },

  all(folder) {
    const { drawAvatar } = require('./people/person');
    commands.people('people.json', folder);
    write(folder, readPeople('people.json', []).map((person) => [`avatar_${person.id}`, drawAvatar(person)]));
    commands.moods('people.json', path.join(folder, 'moods'));
    for (const kind of Object.keys(kinds)) write(folder, kinds[kind]([]));
    fs.writeFileSync(path.join(folder, 'places.json'), require('./scenes').placesText());
    fs.writeFileSync(path.join(folder, 'slices.json'), slicesText());
  },

  sheet(folder, file, start) {
    const { sheet } = require('./sheet');
    const drawings = svgFiles(folder, start).filter((name) => path.resolve(folder, name) !== path.resolve(file));
    fs.writeFileSync(file, sheet(drawings.map((name) => [name.slice((start || '').length, -4), fs.readFileSync(path.join(folder, name), 'utf8')])));
  },

  parts(file) {
    const { sheet } = require('./sheet');
    fs.writeFileSync(file, sheet(require('./people/catalogue').drawParts(), 12));
  },

  png(from, to, wanted) {
    const [width, height] = sizeOf(from);
    const size = [wanted || width, Math.round((height * (wanted || width)) / width)].join(' ');
    compose([`canvas ${size} #00000000`, `picture ${from} 0 0 ${size}`, `save ${to}`]);
  },

  screens(folder, target) {
    const { screens } = require('./screens/screens');
    for (const [name, draw] of Object.entries(screens)) {
      compose([...draw().map((command) => command.replace('FOLDER', folder)), `save ${path.join(target, name)}.png`]);
      console.log(path.join(target, `${name}.png`));
    }
  },

  trial(folder, scene, file, ...people) {
    const { trial } = require('./screens/screens');
    compose([...trial(scene, people).map((command) => command.replace('FOLDER', folder)), `save ${file}`]);
  },

  compare(old, fresh) {
    const both = svgFiles(old).filter((name) => fs.existsSync(path.join(fresh, name)));
    const answers = compose(both.map((name) => `differ ${path.join(old, name)} ${path.join(fresh, name)} ${sizeOf(path.join(old, name)).join(' ')}`));
    const changed = answers.trim().split('\n').filter((answer) => !answer.startsWith('0 '));
    console.log(changed.length ? `pixels that changed:\n${changed.join('\n')}` : `${both.length} drawings, all as before`);
  },
};
for (const kind of Object.keys(kinds)) commands[kind] = (folder, ...names) => write(folder, kinds[kind](names));

const words = process.argv.slice(2);
const flag = words.indexOf('--mood');
const mood = flag < 0 ? undefined : words.splice(flag, 2)[1];
const [command, ...rest] = words;
if (!commands[command] || rest.length < Math.min(commands[command].length, 2)) {
  console.log(usage);
  process.exit(command ? 1 : 0);
}
try {
  commands[command](...rest);
} catch (problem) {
  console.error(problem.message);
  process.exit(1);
}
