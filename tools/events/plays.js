// What the tools that play by chance share: the same luck every time, and a table for people.

const fs = require('fs');
const path = require('path');

let state = 1;
const chance = () => ((state = (state * 16807) % 2147483647) - 1) / 2147483646;
const restartChance = () => { state = 1; };

/// Prints a table; with `--write` it takes the place of the one in README.md that has the same heading.
function show(table) {
  if (!process.argv.includes('--write')) return console.log(table);
  const file = path.join(__dirname, 'README.md'), page = fs.readFileSync(file, 'utf8');
  const begin = page.indexOf(table.slice(0, table.indexOf('|', 1)));
  if (begin < 0) throw new Error('README.md has no such table');
  fs.writeFileSync(file, page.slice(0, begin) + table + page.slice(begin + page.slice(begin).search(/\n(?!\|)/)));
}

module.exports = { chance, restartChance, show };
