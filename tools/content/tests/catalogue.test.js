const { execFileSync } = require('child_process');
const path = require('path');
const test = require('node:test');

test('the catalogue knows all content as it is', () => {
  execFileSync('node', [path.join(__dirname, '../catalogue.js'), '--check']);
});
