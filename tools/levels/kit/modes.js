// The order of the levels in each mode of the game, as the data assets say it.

const { prove } = require('./prover');

// "s1-010_s1-010b": the second for another try; "s1-019(s1-019-1,s1-019-2)": one after the other
const entryOf = ({ id, tries }) => tries.map((boards, attempt) => {
  const name = attempt ? `${id}b` : id;
  return boards.length > 1 ? `${name}(${boards.map((board) => board.id).join(',')})` : name;
}).join('_');

// The game goes on with the last step of a list of marks by itself, up to the last level.
function markList(levels, mark, last) {
  const numbers = levels.filter((level) => level.mark === mark).map(({ number }) => number);
  const [one, two] = numbers.slice(-2);
  if (two + (two - one) <= last) throw new Error(`after ${one} and ${two}, level ${two + two - one} would be ${mark}, too; move one of them`);
  return numbers.join(',');
}

const queueOf = (id, levels, last) => ({
  class: 'LevelDefaultsSO',
  defaultsQueueJson: JSON.stringify({ id, queue: levels.map(entryOf) }),
  hardTagsList: markList(levels, 'hard', last),
  veryHardTagsList: markList(levels, 'very hard', last),
});

const [GOLD, HINT, ERASER, AUTO_SEAT, BONUS_LIFE] = [0, 2, 3, 6, 7];
const item = (itemType, amount) => ({ rewardType: 0, itemType, amount, countType: 0 });
const [BRONZE, SILVER, GOLDEN] = [2001, 2002, 2003];

// Seconds for a board: to read, to think, to drag.
const timeFor = ([[board]]) => Math.round((90 + 12 * prove(board).effort) / 30) * 30;

function dailyOf(levels) {
  const chapters = [...new Set(levels.map(({ chapter }) => chapter))];
  const [first, ...months] = chapters.map((chapter) =>
    levels.filter((level) => level.chapter === chapter).map(({ id, tries }) => ({ levelId: id, levelTime: timeFor(tries) })));
  const chest = (targetLevel, chestType, ...chestRewardData) => ({ targetLevel, chestRewardData, chestType });
  const texts = {
    landingLevelOrderJson: first,
    levelOrderQueueJson: months,
    playOnConfigsJson: [{ cost: 90, hint: 0, erase: 0 }, { cost: 120, hint: 1, erase: 0 }, { cost: 150, hint: 1, erase: 1 }],
    rewardsJson: [
      chest(3, BRONZE, item(GOLD, 20), item(HINT, 1)),
      chest(7, BRONZE, item(GOLD, 50), item(HINT, 1)),
      chest(14, SILVER, item(GOLD, 100), item(ERASER, 1), item(AUTO_SEAT, 1)),
      chest(31, GOLDEN, item(GOLD, 250), item(HINT, 2), item(ERASER, 2), item(BONUS_LIFE, 2)),
    ],
    firstSpecialRewardJson: [chest(7, BRONZE, item(ERASER, 1))],
  };
  const written = Object.fromEntries(Object.entries(texts).map(([name, value]) => [name, JSON.stringify(value)]));
  return { class: 'DailyChallengeDataSO', ...written, queueOrderArrStr: '0,1' };
}

// Each chapter is a serie; "sea-2" is an episode of "sea" that opens after "sea-1".
function seriesOf(levels) {
  const ids = [...new Set(levels.map(({ id }) => id.split('-')[0]))];
  const unlockCondition = { or: [{ and: [{ type: 0, count: 11 }] }] };
  return {
    class: 'MultipleSeriesConfigDefaultsSO',
    multipleSeriesConfig: { isActive: true, unlockCondition, seriesOrder: ids, discountPercentage: 0 },
    serieConfigs: ids.map((id) => {
      const episodes = levels.filter((level) => level.id.startsWith(`${id}-`)).map((level) => level.id);
      return {
        id, purchaseAmount: 350, unlockCondition,
        episodes: episodes.map((episode, i) => ({ id: episode, blockingEpisodeIds: episodes.slice(Math.max(0, i - 1), i) })),
        rewards: [item(GOLD, 50), item(HINT, 1), item(ERASER, 1)],
      };
    }),
  };
}

module.exports = { queueOf, dailyOf, seriesOf };
