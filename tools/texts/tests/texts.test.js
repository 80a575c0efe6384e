const test = require('node:test');
const assert = require('node:assert');
const { check } = require('../check');

test('every text stands once, and translations have the same parameters', () => {
  assert.deepStrictEqual(check().faults, []);
});
