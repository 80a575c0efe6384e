// Proves what ships: looks only at the files under assets, as the game does.

const fs = require('fs');
const path = require('path');
const { filesOf, readModes, modes, HOME, ASSETS } = require('./build');
const { report } = require('./report');
const { languages } = require('./writer');

const isNumber = (text) => /^[1-9]\d*$/.test(text);
const twice = (list) => list.filter((one, i) => list.indexOf(one) !== i);
const hasPicture = (folder, name) => fs.existsSync(path.join(folder, `pictures/${name}.svg`));

// What is wrong with a level, or nothing. `findPerson` gives the data asset behind a name.
function faultsOf(name, level, folder, findPerson) {
  const { characters, seats, props, propsOnSeat, environments, id, width, height } = level.levelExport;
  const { props: pictures, characters: people, levelLocalizedQuestions: texts } = level.levelAddressableData;
  const ids = characters.map(({ characterId }) => characterId);
  const waiting = characters.filter(({ isPinnedLocation }) => !isPinnedLocation).map(({ characterId }) => Number(characterId));
  const names = ids.map((one) => (findPerson(people[one]) || {}).customName);
  const items = [...seats, ...props, ...propsOnSeat].map(({ propId }) => propId).concat(environments.map(({ environmentId }) => environmentId));
  const seated = seats.map(({ relatedCharacterId }) => relatedCharacterId).filter(Boolean);

  const faultsOfClue = ({ questionIndex, relatedCharacterIds, correctCharacterIds }) => [
    !correctCharacterIds.length && 'places nobody',
    correctCharacterIds.some((one) => !waiting.includes(one)) && 'places somebody who does not wait',
    relatedCharacterIds.some((one) => !ids.includes(String(one))) && 'names somebody who is not there',
    ...Object.keys(languages).map((language) => {
      const text = (texts.localizedLevelGroup[questionIndex] || {})[language] || '';
      const holes = [...new Set(text.match(/\{\d+\}/g))].sort().join();
      return (!text || holes !== relatedCharacterIds.map((_, i) => `{${i}}`).join()) && `has no right text in "${language}"`;
    }),
  ].filter(Boolean).map((fault) => `clue ${questionIndex} ${fault}`);

  return [
    (level.id !== name || id !== name || texts.levelId !== name || /[_(),]/.test(name)) && `its id is ${level.id}`,
    !(width > 0 && height > 0) && 'the board has no size',
    !level.endingConditions.some(({ condition }) => condition === 1) && 'it has no lives',
    level.endingConditions.some(({ condition }) => ![1, 2].includes(condition)) && 'an unknown ending condition',
    !waiting.length && 'nobody waits',
    !level.questions.length && 'it has no clues',
    ...[...ids, ...seats.map(({ seatId }) => seatId)].filter((one) => !isNumber(one)).map((one) => `"${one}" is no id`),
    ...twice(ids).map((one) => `person ${one} is there twice`),
    ...twice(names).map((one) => `two are called ${one}`),
    ...twice(seats.map(({ seatId }) => seatId)).map((one) => `seat ${one} is there twice`),
    ...twice(seated).map((one) => `person ${one} has two seats`),
    ...ids.filter((one) => !seated.includes(one)).map((one) => `person ${one} has no seat`),
    ...seated.filter((one) => !ids.includes(one)).map((one) => `a seat waits for ${one}, who is not there`),
    ...ids.filter((one) => (findPerson(people[one]) || {}).characterID !== Number(one)).map((one) => `nothing is known of person ${one}`),
    ...items.filter((one) => !hasPicture(folder, pictures[one])).map((one) => `no picture for ${one}`),
    ...[...characters, ...seats, ...props, ...propsOnSeat].filter(({ x, y }) => !(x >= 0 && x <= 1 && y >= 0 && y <= 1)).map(({ x, y }) => `something stands at ${x}, ${y}`),
    ...level.questions.flatMap(faultsOfClue),
  ].filter(Boolean);
}

// Every level id that a mode may ask for.
function playedIds(read) {
  const queued = ['story_queue', 'league_queue'].flatMap((file) => JSON.parse(read(`data/${file}.json`).defaultsQueueJson).queue)
    .flatMap((entry) => entry.split('_').flatMap((one) => one.replace(/^.*\(|\)$/g, '').split(',')));
  const { landingLevelOrderJson, levelOrderQueueJson } = read('data/daily_challenge.json');
  const daily = [JSON.parse(landingLevelOrderJson), ...JSON.parse(levelOrderQueueJson)].flat().map(({ levelId }) => levelId);
  const episodes = read('data/series.json').serieConfigs.flatMap(({ episodes: list }) => list.map(({ id }) => id));
  return [...queued, ...daily, ...episodes];
}

/// → everything that is wrong with the levels that ship
function check(folder = ASSETS) {
  const read = (name) => JSON.parse(fs.readFileSync(path.join(folder, name), 'utf8'));
  const findPerson = (name) => (name && fs.existsSync(path.join(folder, `data/${name}.json`)) ? read(`data/${name}.json`) : undefined);
  const files = filesOf();
  const stale = files.filter(([name, text]) => !fs.existsSync(path.join(folder, name)) || fs.readFileSync(path.join(folder, name), 'utf8') !== text);
  const levels = fs.readdirSync(path.join(folder, 'levels')).filter((name) => name.endsWith('.json')).map((name) => name.slice(0, -5));
  const played = playedIds(read);
  return [
    ...stale.map(([name]) => `${name}: not what the sources say; run "levels.js build"`),
    ...levels.filter((name) => !files.some(([file]) => file === `levels/${name}.json`)).map((name) => `${name}: has no source`),
    ...levels.flatMap((name) => faultsOf(name, read(`levels/${name}.json`), folder, findPerson).map((fault) => `${name}: ${fault}`)),
    ...played.filter((name) => !levels.includes(name)).map((name) => `${name}: played, but not there`),
    ...twice(played).map((name) => `${name}: played in two places`),
    ...Object.entries(readModes()).flatMap(([mode, all]) =>
      report(all, [], path.join(HOME, modes[mode])).lines.filter((line) => line.includes(' ! ')).map((line) => `${mode}: ${line.trim()}`)),
  ];
}

module.exports = { check, faultsOf };
