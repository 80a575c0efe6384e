// What a language still says in English, each with what stands around it.

const path = require('path');
const people = require('../data/people.json');
const { readModes, modes, HOME } = require('./build');
const { readTitles } = require('./season');
const { say, languages, asides } = require('./writer');

const source = 'en'; // the chapters are written in it

// "The café opens" and its levels, in the order of play
function missingTitles(levels, mode, language) {
  const known = readTitles(path.join(HOME, modes[mode]), language);
  const all = new Set(levels.flatMap(({ chapter, title }) => (title ? [chapter, title] : [])));
  return [...all].filter((title) => !known[title]).map((title) => `${modes[mode]}/titles.${language}.json  ${title}`);
}

function missing(language) {
  if (!languages[language]) return [`words/${language}.json  everything`];
  const all = readModes();
  const clues = Object.values(all).flat().flatMap(({ title = '', tries }) => tries.flat().flatMap((board) => board.clues.map((clue) => ({ title, board, clue }))));
  const lines = clues.map(({ title, board, clue }) => {
    if (clue.aside && language !== source && !asides[language][clue.aside]) return `words/asides.${language}.json  ${say(clue, board, 'en')}  (${title})`;
    try {
      return say(clue, board, language) && '';
    } catch (problem) {
      return `words/${language}.json  ${problem.message}`;
    }
  });
  const { people: written } = languages[language];
  const names = Object.values(people).flatMap(({ name }) => (written && !written[name] ? `words/${language}.json  the name ${name}` : []));
  const titles = language === source ? [] : ['story', 'series'].flatMap((mode) => missingTitles(all[mode], mode, language));
  return [...titles, ...names, ...new Set(lines)].filter(Boolean);
}

module.exports = { missing };
