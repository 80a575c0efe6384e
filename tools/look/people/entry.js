// Reads a person's entry in people.json.
//
//   id, name, gender         gender is the word for clues: woman, man, girl, boy
//   age                      child, adult or old; also sets what the entry leaves out
//   skin, head, build, brows, eyes, nose, mouth, marks, beard
//   hair, hat, glasses, earrings, scarf, top, pattern, legs, item, extras
//                            the part and its colours in one text: "jumper red cream"
//   arms                     one pose for both, or the viewer's left and right: "lap wave"
//   seat                     "wheelchair" for those who bring their own
//   clues                    what a clue can name: the part, and how it says "… with …"
//
// Whatever is misspelt is answered with the choices. `node draw.js parts` shows them all.

const { cloth, gold, hair: hairColours, skin } = require('../pen/colours');
const { heads } = require('./heads');
const { brows, noses, mouths, marks } = require('./faces');
const { styles, ofCloth } = require('./hair');
const { beards } = require('./beards');
const { hats } = require('./hats');
const { glasses } = require('./glasses');
const { earrings, scarves, extras } = require('./worn');
const { tops, patterns } = require('./tops');
const { poses, bothArms } = require('./arms');
const { builds, legs } = require('./bodies');
const { items } = require('./items');

const clothColours = { ...cloth, gold };

const ages = {
  child: { eyes: 'big', brows: 'short', nose: 'button', build: 'slim' },
  adult: { eyes: '', brows: 'arched', nose: 'soft', build: 'medium' },
  old: { eyes: 'small', brows: 'arched', nose: 'wide', build: 'medium' },
};

function read(entry) {
  const wrong = (what, choices) => {
    throw new Error(`${entry.id}: ${what}${choices ? `; there are ${Object.keys(choices).join(', ')}` : ''}`);
  };
  const choose = (choices, name, what) => (name in choices ? name : wrong(`no ${what} "${name}"`, choices));

  // "beanie red cream" → { kind: 'beanie', tones: red, trim: cream }
  const part = (text, choices, what) => {
    if (!text) return null;
    const [kind, ...names] = text.split(' ');
    const [tones, trim] = names.map((name) => clothColours[choose(clothColours, name, 'colour')]);
    return { kind: choose(choices, kind, what), tones, trim };
  };

  const age = ages[choose(ages, entry.age || 'adult', 'age')];
  const [style, hairColour = 'brown'] = entry.hair.split(' ');
  const covered = ofCloth.includes(style);
  const hairTones = covered ? clothColours : hairColours;
  const item = part(entry.item, items, 'item');
  const hold = () => (item ? items[item.kind](item.tones, item.trim) : {});
  const arms = (entry.arms || hold().arms || (entry.seat ? 'side' : 'lap')).split(' ');

  for (const named of Object.keys(entry.clues || {})) {
    if (!entry[named]) wrong(`a clue names "${named}", which is not in the entry`);
  }

  return {
    age: entry.age || 'adult',
    seat: entry.seat,
    skin: choose(skin, entry.skin, 'skin'),
    head: choose(heads, entry.head || 'round', 'head'),
    build: choose(builds, entry.build || age.build, 'build'),
    hair: { style: choose(styles, style, 'hair'), tones: hairTones[choose(hairTones, hairColour, 'hair colour')] },
    browColour: choose(hairColours, entry.brow_colour || (covered ? 'brown' : hairColour), 'hair colour'),
    brows: choose(brows, entry.brows || age.brows, 'brows'),
    eyes: entry.eyes ?? age.eyes,
    nose: choose(noses, entry.nose || age.nose, 'nose'),
    mouth: choose(mouths, entry.mouth || 'smile', 'mouth'),
    marks: (entry.marks || '').split(' ').filter(Boolean).map((name) => choose(marks, name, 'mark')),
    beard: entry.beard && choose(beards, entry.beard, 'beard'),
    hat: part(entry.hat, hats, 'hat'),
    glasses: part(entry.glasses, glasses, 'glasses'),
    earrings: part(entry.earrings, earrings, 'earrings'),
    scarf: part(entry.scarf, scarves, 'scarf'),
    extras: (entry.extras || []).map((text) => part(text, extras, 'extra')),
    top: part(entry.top, tops, 'top'),
    pattern: part(entry.pattern, patterns, 'pattern'),
    legs: part(entry.legs || 'trousers denim', legs, 'legs'),
    arms: (arms.length === 1 ? bothArms(arms[0]) : arms).map((name) => choose(poses, name, 'arm pose')),
    item: item && item.kind,
    hold,
  };
}

// Pairs of people who differ by colour alone; there must be none.
function twins(people) {
  const seen = {};
  const pairs = [];
  for (const entry of people) {
    const shapes = ['hair', 'hat', 'glasses', 'beard', 'item', 'scarf', 'top', 'pattern', 'extras', 'seat', 'age'];
    const key = shapes.map((name) => String(entry[name] || '').split(' ')[0]).join();
    if (seen[key]) pairs.push([seen[key], entry.id]);
    seen[key] = entry.id;
  }
  return pairs;
}

module.exports = { read, twins };
