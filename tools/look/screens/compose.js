// Runs compose.cpp, which is built once for each version of it.

const fs = require('fs');
const os = require('os');
const path = require('path');
const { execFileSync } = require('child_process');

const needs = 'g++ and the packages libsdl2-dev, libsdl2-image-dev, libsdl2-ttf-dev';
const FONT = path.resolve(__dirname, '../../../assets/fonts/Quicksand-Bold.ttf');

function compose(commands) {
  const source = path.join(__dirname, 'compose.cpp');
  const program = path.join(os.tmpdir(), `look-compose-${Math.round(fs.statSync(source).mtimeMs)}`);
  if (!fs.existsSync(program)) {
    try {
      const flags = execFileSync('pkg-config', ['--cflags', '--libs', 'sdl2', 'SDL2_image', 'SDL2_ttf'], { encoding: 'utf8', stdio: 'pipe' });
      execFileSync('g++', ['-std=c++17', '-O2', source, '-o', program, ...flags.trim().split(/\s+/)], { stdio: 'pipe' });
    } catch (problem) {
      throw new Error(`cannot build ${source}; it needs ${needs}\n${problem.stderr || problem.message}`);
    }
  }
  return execFileSync(program, { input: [`font ${FONT}`, ...commands].join('\n') + '\n', encoding: 'utf8' });
}

module.exports = { compose, needs };
