const assert = require('assert');
const test = require('node:test');
const { wanted } = require('../kill');

test('every known deed still stands in its scenario', () => {
  assert.ok(wanted([]).every(({ first }) => first > 0));
});
