// What languages do with words: endings, cases, little words that melt together. Everything else that is said stands in
// writer.js, and the words themselves in words/*.json.
//
// While a sentence is made, a person is held in it as \u00011\u0002, or as \u00011:gen\u0002 in a form that it asks for: so nothing here
// takes a name for a word. The game gets {1} or {1:Золой} in the end.

// "{who} sits {1:dat}": each value is a function that gets the form behind the colon
const fill = (text, values) => text.replace(/\{([^}:]+)(?::(\w+))?\}/g, (whole, name, form) => {
  const value = name in values ? values[name](form) : whole;
  if (value === undefined) throw new Error(`no words for the "${name}" in "${text}"`);
  return value;
});

const hold = (person) => `\u0001${person}\u0002`;
const release = (text, nameOf) => text.replace(/\u0001(\d+)(?::(\w+))?\u0002/g, (whole, person, form) =>
  (form && nameOf(person, form) !== nameOf(person) ? `{${person}:${nameOf(person, form)}}` : `{${person}}`));

const capital = (text, language) => text[0].toLocaleUpperCase(language) + text.slice(1);

// "people": { "forms": "gen ins", "Zola": "Зола Золы Золой" }: the name, and its forms in that order
function nameIn(words, name, form) {
  const { forms = '', [name]: own = name } = words.people || {};
  const [plain, ...others] = own.split(' ');
  return others[forms.split(' ').indexOf(form)] || plain;
}

const ask = (text, form) => (form ? text.replace(/\u0001(\d+)\u0002/g, `\u0001$1:${form}\u0002`) : text);

// "der Mann mit Bart" → "dem Mann mit Bart": the beginning changes with the case; what stands behind "…" is an end, as in
// "şapkalı adam" → "şapkalı adamın". Names have forms of their own.
function inflect(words, text, form) {
  const rules = Object.entries((words.cases || {})[form] || {});
  const [from, to] = rules.find(([start]) => text === start || text.startsWith(`${start} `)) || ['', ''];
  const begun = to + text.slice(from.length);
  const [end, ending] = rules.find(([rule]) => rule[0] === '…' && begun.endsWith(rule.slice(1))) || ['…', ''];
  const { forms = '' } = words.people || {};
  return ask(begun.slice(0, begun.length - end.length + 1) + ending, forms.split(' ').includes(form) && form);
}

// "de Ada" → "d'Ada", "y Ingrid" → "e Ingrid": "de AEIOU" says before which letters a little word changes
function liaise(words, text, nameOf) {
  return Object.entries(words.liaisons || {}).reduce((sum, [rule, instead]) => {
    const [word, letters] = rule.split(' ');
    const pattern = new RegExp(`(?<!\\S)${word} (?=\u0001(\\d)|(.))`, 'g');
    return sum.replace(pattern, (whole, link, next) => (letters.includes((link ? nameOf(link)[0] : next).toUpperCase()) ? instead : whole));
  }, text);
}

// "de el" → "del"; also mends what came together wrong, as "с никем" → "ни с кем"
const contract = (words, text) =>
  Object.entries(words.contractions || {}).reduce((sum, [long, short]) => `${sum} `.replaceAll(`${long} `, `${short} `).trimEnd(), text);

module.exports = { fill, hold, release, capital, nameIn, ask, inflect, liaise, contract };
