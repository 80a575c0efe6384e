#!/usr/bin/env node
// Compares the texts in assets/texts with the English ones, and prints what is wrong or still to translate.

const fs = require('fs');
const path = require('path');

const FOLDER = path.resolve(__dirname, '../../assets/texts');
const languages = () => fs.readdirSync(FOLDER, { withFileTypes: true }).filter((one) => one.isDirectory()).map(({ name }) => name);
const holesIn = (text) => [...new Set(text.match(/\{\[\w+\]\}|\{\d+\}/g))].sort().join(' ');

// → { term: text } of all files of a language; a term in two files is a fault
function read(language, faults) {
  const terms = {};
  for (const file of fs.readdirSync(path.join(FOLDER, language)).sort()) {
    for (const [term, text] of Object.entries(JSON.parse(fs.readFileSync(path.join(FOLDER, language, file), 'utf8')))) {
      if (term in terms) faults.push(`${language}/${file}: ${term} stands in another file, too`);
      terms[term] = text;
    }
  }
  return terms;
}

// → { faults, missing }, each a list of lines
function check() {
  const faults = [];
  const missing = [];
  const english = read('en', faults);
  for (const language of languages().filter((one) => one !== 'en')) {
    const own = read(language, faults);
    for (const [term, text] of Object.entries(english)) {
      if (!(term in own)) missing.push(`${language}: ${term}  "${text}"`);
      else if (holesIn(own[term]) !== holesIn(text)) faults.push(`${language}: ${term} needs ${holesIn(text) || 'no parameters'}`);
    }
    for (const term of Object.keys(own)) if (!(term in english)) faults.push(`${language}: ${term} has no English text`);
  }
  return { faults, missing };
}

module.exports = { check };

if (require.main === module) {
  const { faults, missing } = check();
  console.log([...faults, ...missing.map((line) => `to translate  ${line}`)].join('\n') || 'all is well');
  process.exitCode = faults.length ? 1 : 0;
}
