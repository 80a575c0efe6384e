#!/usr/bin/env node
// Writes assets/catalogue.json: the content that the game finds by its keys. `--check` only says whether it is right.
// A server that offers the folder `assets` offers the same content to games that don't have it yet.
const crypto = require('crypto');
const fs = require('fs');
const path = require('path');

const assets = path.join(__dirname, '../../assets');
const labels = { s: 'story', l: 'league', d: 'daily', sea: 'series', stage: 'story' };

const entries = {};
for (const file of fs.readdirSync(path.join(assets, 'levels')).filter((name) => name.endsWith('.json')).sort()) {
  const key = path.basename(file, '.json');
  const content = fs.readFileSync(path.join(assets, 'levels', file));
  const sha256 = crypto.createHash('sha256').update(content).digest('hex');
  entries[key] = {
    type: 'level',
    labels: [labels[key.match(/^[a-z]+/)[0]]],
    files: [{ path: `levels/${file}`, sha256, size: content.length }],
  };
}

const lines = Object.entries(entries).map(([key, entry]) => `    ${JSON.stringify(key)}: ${JSON.stringify(entry)}`);
const text = `{\n  "entries": {\n${lines.join(',\n')}\n  }\n}\n`;
const target = path.join(assets, 'catalogue.json');
if (!process.argv.includes('--check')) {
  fs.writeFileSync(target, text);
} else if (!fs.existsSync(target) || fs.readFileSync(target, 'utf8') !== text) {
  console.error('assets/catalogue.json is old: node tools/content/catalogue.js');
  process.exit(1);
}
