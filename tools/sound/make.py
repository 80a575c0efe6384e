#!/usr/bin/python3
"""Makes the effects and the music of the game anew from the notes in notes/.

  make.py                    everything: assets/sounds/effects/*.ogg and assets/sounds/music/*.ogg
  make.py win coin_1 menu    only these
  make.py --midi FOLDER      writes MIDI files there instead, to open in a notation program
  make.py --list             names what there is

notes/effects.txt holds the effects, each other file in notes/ one piece of music. How notes are
written stands at the head of notes/effects.txt and notes/menu.txt. check.py measures the result.

Needs these Debian packages:
  apt-get install fluidsynth fluid-soundfont-gm vorbis-tools python3-numpy
"""
import argparse
import os
import random
import re
import struct
import subprocess
import tempfile
from collections import namedtuple
from concurrent.futures import ThreadPoolExecutor
from contextlib import contextmanager
from functools import lru_cache
from itertools import combinations
from pathlib import Path

import numpy as np

HERE = Path(__file__).resolve().parent
SOUNDS_FOLDER = HERE.parents[1] / 'assets/sounds'
FONT = '/usr/share/sounds/sf2/FluidR3_GM.sf2'
RATE = 44100
TICKS = 960          # MIDI ticks a quarter note
LEAD_IN = 0.1        # seconds of silence before the first beat, for notes played a hair early
TAIL = 2.5           # seconds for the last notes and the room to fade

# program: number in the sound font; dark: cents of filter below the font's own sound;
# felt: softness of the mallet, 0 to 8000; ring: seconds that a note sounds at least;
# fade: how gently it is let go, 0 to 4800; key: for drums, where the sound lies in the drum kit
Sound = namedtuple('Sound', 'program dark felt ring fade key', defaults=[0, 0, 0, 0, None])
SOUNDS = {
    'marimba':  Sound(12, 0, 3000, ring=1.2),
    'kalimba':  Sound(108, 1600, 1500, ring=1.2),
    'vibes':    Sound(11, 0, 4500, fade=1800),
    'pizz':     Sound(45, ring=0.6),
    'bass':     Sound(32, fade=3600),
    'celesta':  Sound(8, 1000, 2500, ring=0.8),
    'glock':    Sound(9, 2000, 2500, ring=1.5),
    'harp':     Sound(46, ring=1.2, fade=1800),
    'block':    Sound(115, 2500, ring=0.3),
    'breath':   Sound(121, 2500, 6000),
    'applause': Sound(126, fade=3600),
    'cushion':  Sound(40, 2500, ring=0.4, key=39),     # soft brush on a drum
    'rub':      Sound(40, 1500, key=40, fade=1800),    # brush on cloth
    'thump':    Sound(0, 2000, ring=0.4, key=64),
    'tap':      Sound(0, 3000, ring=0.2, key=76),
    'tock':     Sound(0, 3000, ring=0.2, key=77),
    'clack':    Sound(0, 3500, ring=0.2, key=85),
    'creak':    Sound(0, 4000, ring=0.3, key=73),
    'clap':     Sound(0, 2500, ring=0.3, key=39),
    'snap':     None,    # finger snaps, which the font lacks: see snap()
}
DYNAMICS = {'pp': 50, 'p': 58, 'mp': 66, 'mf': 75, 'f': 86}
CHORDS = {          # half tones over the root: third, fifth, then what gives the chord its colour
    '': (0, 4, 7), 'm': (0, 3, 7), '6': (0, 4, 7, 9), 'm6': (0, 3, 7, 9), '7': (0, 4, 7, 10),
    'maj7': (0, 4, 7, 11), 'm7': (0, 3, 7, 10), 'add9': (0, 4, 7, 2), '9': (0, 4, 7, 10, 2),
    'maj9': (0, 4, 7, 11, 2), 'm9': (0, 3, 7, 10, 2), '69': (0, 4, 7, 9, 2), '13': (0, 4, 7, 10, 9),
    'sus': (0, 5, 7), '7sus': (0, 5, 7, 10), '9sus': (0, 5, 7, 10, 2), 'dim': (0, 3, 6),
    'dim7': (0, 3, 6, 9), 'm7b5': (0, 3, 6, 10), '7b9': (0, 4, 7, 10, 1), 'aug': (0, 4, 8),
}

Note = namedtuple('Note', 'start length keys velocity glide roll')   # times in quarter notes
Part = namedtuple('Part', 'name sound level pan digits')
Piece = namedtuple('Piece', 'name loud end parts tempo bar beats swing breath upbeat chords skip',
                   defaults=[60, 1, 0, 0, 0, 0, None, 0])


# ------------------------------------------------------------------ reading notes

TOKEN = re.compile(r'([a-g][#b]?\d(?:,[a-g][#b]?\d)*|\d+|x|\.)(?:>([a-g][#b]?\d))?(~?)(?:\*([\d.]+))?')


def key_of(name):
    """The MIDI number of a note: a4 is 69."""
    return 'c d ef g a b'.index(name[0]) + name.count('#') - name[1:].count('b') + 12 * int(name[-1]) + 12


class Line:
    """What one part plays, word by word."""

    def __init__(self):
        self.time, self.velocity, self.notes = 0, DYNAMICS['mp'], []

    def read(self, words, unit, shift=0):
        for word in words.split():
            if word in DYNAMICS:
                self.velocity = DYNAMICS[word]
                continue
            match = TOKEN.fullmatch(word)
            if not match:
                raise ValueError(f'"{word}" is no note')
            what, glide, roll, long = match.groups()
            length = unit * float(long or 1)
            if what != '.':
                keys = what if what.isdigit() else [60] if what == 'x' else [key_of(n) + shift for n in what.split(',')]
                self.notes.append(Note(self.time, length, keys, self.velocity, glide and key_of(glide), roll))
            self.time += length
        return self


def lines_of(path):
    """The lines of a file without comments, each with its place for error messages."""
    for number, line in enumerate(path.read_text().splitlines(), 1):
        line = re.sub(r'(^|\s)#(\s.*|$)', '', line).rstrip()
        if line:
            yield f'{path.name}:{number}', line


@contextmanager
def reading(place):
    """Names the line of a file that holds a mistake."""
    try:
        yield
    except (ValueError, KeyError, IndexError, AttributeError) as error:
        raise SystemExit(f'{place}: {error}')


def part_of(name, sound, level, pan=0, digits=None):
    if sound not in SOUNDS:
        raise ValueError(f'there is no sound "{sound}", but {", ".join(SOUNDS)}')
    return Part(name, sound, float(level), float(pan), digits)


def read_effects(path):
    """All effects; the head of their file says how they are written."""
    found = []
    for place, line in lines_of(path):
        with reading(place):
            if line[0] == '[':
                name, *numbers = line[1:].replace(']', ' ').split()
                loud, end, skip = [*map(float, numbers), 0][:3]
                found.append(Piece(name, loud, end, [], skip=skip))
            else:
                sound, level, step, words = line.split(None, 3)
                part = part_of(f'{sound}{len(found[-1].parts)}', sound, level)
                found[-1].parts.append((part, Line().read(words, float(step) / 1000).notes))
    return found


def read_sections(path):
    """A piece as it is written: settings, parts, and sections with a text for each part."""
    setting, parts, sections = {'swing': 0, 'breath': 0, 'upbeat': 0}, [], {}
    for place, line in lines_of(path):
        word, _, rest = line.partition(' ')
        rest = rest.strip()
        with reading(place):
            if line[0] == '[':
                section = sections[line.strip('[]')] = {}
            elif sections:
                section[word] = place, *copied(rest, word, section, sections)
            elif word == 'part':
                parts.append(part_of(*rest.split()))
            else:
                setting[word] = rest if word == 'order' else float(rest)
    return setting, parts, sections


def copied(text, part, section, sections):
    """The text of a line and its shift; "= A" is this part in section A, "= tune 12" a part an octave up."""
    if text[0] != '=':
        return text, 0
    name, shift = (text[1:].split() + ['0'])[:2]
    _, text, before = section[name] if name in section else sections[name][part]
    return text, before + int(shift)


def bars_of(text, count=0):
    """The bars of a line; % repeats the bar before, and a short line starts again."""
    bars = []
    for bar in text.split('|'):
        bars.append(bars[-1] if bar.strip() == '%' else bar.strip())
    return [bars[i % len(bars)] for i in range(count or len(bars))]


def read_music(path):
    """A piece with its sections in the order that they are played."""
    setting, parts, sections = read_sections(path)
    lines, chords, start, beats = {part: Line() for part in parts}, [], 0, setting['bar']
    for section in map(sections.get, setting['order'].split()):
        place, text, _ = section['chords']
        with reading(place):
            bars = bars_of(text)
            chords += [chord for i, bar in enumerate(bars) for chord in chords_of(bar, start + i * beats, beats)]
        for part, line in lines.items():
            place, text, shift = section.get(part.name, ('', f'.*{beats * 2:g}', 0))
            for i, bar in enumerate(bars_of(text, len(bars)), 1):
                with reading(place):
                    line.read(bar, 0.5, shift)
                    if abs(line.time - start - i * beats) > 1e-6:
                        raise ValueError(f'bar {i} has {2 * (line.time - start - (i - 1) * beats):g} eighths')
        start += len(bars) * beats
    piece = Piece(path.stem, setting['loud'], None, [(part, line.notes) for part, line in lines.items()],
                  setting['tempo'], beats, start, setting['swing'], setting['breath'], setting['upbeat'], chords)
    return piece._replace(parts=harmonise(piece))


# ------------------------------------------------------------------ harmony

Chord = namedtuple('Chord', 'name start length tones bass')


def chords_of(bar, start, beats):
    """The chords of a bar; several share it evenly unless they say how many eighths they last."""
    words = [word.partition('*') for word in bar.split()]
    for name, _, long in words:
        length = float(long) / 2 if long else beats / len(words)
        root, quality, _, bass = re.fullmatch(r'([A-G][#b]?)([^/]*)(/([A-G][#b]?))?', name).groups()
        root = key_of(root.lower() + '0') % 12
        tones = [(root + tone) % 12 for tone in CHORDS[quality]]
        yield Chord(name, start, length, tones, key_of(bass.lower() + '0') % 12 if bass else root)
        start += length


def voicings(chord, low, high):
    """All ways to lay three tones of the chord between low and high, without clusters or holes."""
    must = chord.tones[1:4:2] if len(chord.tones) > 3 else chord.tones
    keys = [key for key in range(low, high + 1) if key % 12 in chord.tones]
    for voices in combinations(keys, 3):
        gaps = voices[1] - voices[0], voices[2] - voices[1]
        if min(gaps) > 1 and max(gaps) < 10 and set(must) <= {key % 12 for key in voices}:
            yield voices


def strain(voices, others):
    """How much the voices rub against notes that sound with them."""
    return sum(8 for key in voices for other in others if abs(key - other) in (1, 13) or key == other)


def motion(one, two):
    """How far the voices move, with a price for two that move in parallel fifths or octaves."""
    parallel = sum(6 for a, b in combinations(range(3), 2) if one[a] != two[a]
                   and one[b] - one[a] == two[b] - two[a] and (one[b] - one[a]) % 12 in (0, 7))
    return parallel + sum(abs(a - b) ** 1.3 for a, b in zip(one, two))


def lead_voices(chords, melody, low, high):
    """The smoothest way through all voicings, round and round as the music loops."""
    ends = {None: (0, [])}
    for chord in chords * 2:
        others = [key for note in melody for key in note.keys
                  if note.start < chord.start + chord.length and note.start + note.length > chord.start]
        step = {}
        for voices in voicings(chord, low, high):
            own = strain(voices, others) + abs(sum(voices) / 3 - (low + high) / 2) * 0.5
            own += 3 * (chord.tones[-1] not in [key % 12 for key in voices])
            cost, path = min(((cost + (motion(last, voices) if last else 0), path)
                              for last, (cost, path) in ends.items()), key=lambda end: end[0])
            step[voices] = cost + own, path + [voices]
        ends = step
    return min(ends.values(), key=lambda end: end[0])[1][len(chords):]


def harmonise(piece):
    """Turns digits into notes: voices of the chord from below, or steps over its root."""
    melody = [note for part, notes in piece.parts for note in notes
              if SOUNDS[part.sound] and not part.digits]
    parts = []
    for part, notes in piece.parts:
        if part.digits:
            low, _, high = part.digits.partition('-')
            paths = lead_voices(piece.chords, melody, key_of(low), key_of(high)) if high else []
            notes = [note._replace(keys=pick(note, piece.chords, paths, key_of(low)))
                     if isinstance(note.keys, str) else note for note in notes]
        parts.append((part, notes))
    return parts


def pick(note, chords, paths, low):
    index = max(i for i, chord in enumerate(chords) if chord.start <= note.start + 1e-6)
    if paths:
        return [paths[index][int(digit) - 1] for digit in note.keys]
    chord = chords[index]
    root = low + (chord.bass - low) % 12
    above = [(tone - chord.bass) % 12 for tone in chord.tones]
    step = {'1': 0, '8': 12, '3': next((tone for tone in above if tone in (3, 4, 5)), 4),
            '5': next((tone for tone in above if tone in (6, 7, 8)), 7)}
    return [root + step[digit] - 12 * (digit in '35' and root + step[digit] > low + 13) for digit in note.keys]


# ------------------------------------------------------------------ playing

def swung(beat, swing):
    """Where a beat falls when the second eighth comes late by so many per cent."""
    whole, part = divmod(beat, 1)
    half = 0.5 + swing / 200
    return whole + (part / 0.5 * half if part < 0.5 else half + (part - 0.5) / 0.5 * (1 - half))


def breath(beat, piece):
    """The delay with which the music slows into each eighth bar and then goes on."""
    away = beat / piece.bar % 8
    return piece.breath * max(0, 1 - min(away, 8 - away))


def perform(piece, part, notes):
    """(seconds, length, key, velocity, glide) as a person would play it: chords spread a little,
    first beats, high notes and the middle of a phrase a little louder, nothing quite exact."""
    chance = random.Random(piece.name + part.name)
    beat, phrase = 60 / piece.tempo, piece.bar * 4
    middle = np.mean([key for note in notes for key in note.keys]) if notes else 0
    for note in notes:
        start = swung(note.start, piece.swing) * beat
        length = swung(note.start + note.length, piece.swing) * beat - start
        accent = 0
        if piece.chords:
            start += breath(note.start, piece)
            accent = 5 if note.start % piece.bar == 0 else 1 if note.start % 1 == 0 else -4
            accent += 6 * np.sin(np.pi * (note.start / phrase % 1)) - 3
        strokes = max(2, round(length / 0.085)) if note.roll else 1
        for stroke in range(strokes):
            for i, key in enumerate(note.keys):
                velocity = note.velocity + accent + 0.5 * (key - middle) + chance.gauss(0, 2.5 if piece.chords else 0)
                if strokes > 1:
                    velocity -= 22 - 12 * stroke / strokes
                time = LEAD_IN + start + (stroke + i / len(note.keys) * (strokes > 1)) * length / strokes
                time += 0.011 * i * (strokes == 1) + (chance.gauss(0, 0.004) if piece.chords else 0)
                yield time, length / strokes, key, int(min(120, max(12, velocity))), note.glide


def number(value):
    """A MIDI variable-length number."""
    out = [value & 127]
    while value > 127:
        value >>= 7
        out.insert(0, value & 127 | 128)
    return bytes(out)


def track(events, tempo):
    """A MIDI track of (seconds, message) pairs."""
    out, last = b'\0\xff\x51\x03' + round(60e6 / tempo).to_bytes(3, 'big'), 0
    for seconds, message in sorted(events, key=lambda event: event[0]):
        tick = round(seconds * tempo / 60 * TICKS)
        out += number(tick - last) + bytes(message)
        last = tick
    return b'MTrk' + struct.pack('>I', len(out) + 4) + out + b'\0\xff\x2f\0'


def messages(sound, notes, channel=0, soften=0):
    """The MIDI messages of notes on one channel, softer by so many dB."""
    channel = 9 if sound.key else channel
    yield 0, (0xC0 | channel, sound.program)
    yield 0, (0xB0 | channel, 7, round(127 * 10 ** (-soften / 40)))
    for generator, value in ((8, -sound.dark), (34, sound.felt), (38, sound.fade)):    # filter, attack, release
        value = 8192 + value // 2
        for control, data in ((99, 120), (98, generator), (38, value & 127), (6, value >> 7)):
            yield 0.001, (0xB0 | channel, control, data)
    for control, data in ((101, 0), (100, 0), (6, 24), (38, 0)):       # bends reach two octaves
        yield 0.002, (0xB0 | channel, control, data)
    for start, length, key, velocity, glide in notes:
        key = sound.key or key
        for i in range(21 if glide else 1):
            bend = 8192 + round(((glide or key) - key) / 24 * 8191 * (i / 20) ** 0.8)
            yield start + length * i / 20, (0xE0 | channel, bend & 127, bend >> 7)
        yield start, (0x90 | channel, key, velocity)
        yield start + max(length, sound.ring) - 0.002, (0x80 | channel, key, 0)


def snap(chance):
    """One finger snap: a click in the hollow of the hand, with a breath of friction before."""
    time = np.arange(int(0.09 * RATE)) / RATE
    noise = np.random.default_rng(chance.randrange(1 << 30)).standard_normal(len(time))
    spectrum, pitch = np.fft.rfft(noise), np.fft.rfftfreq(len(time), 1 / RATE) + 1
    out = 0
    for centre, width, fade, level in ((1150, 0.22, 0.016, 0.5), (2150, 0.3, 0.008, 1), (3600, 0.3, 0.004, 0.35)):
        centre *= chance.uniform(0.96, 1.04)
        band = np.fft.irfft(spectrum * np.exp(-(np.log(pitch / centre) / width) ** 2), len(time))
        out = out + level * band / band.std() * np.exp(-time / fade) * np.minimum(1, time / 0.0006)
    return out[:, None] * 0.2


def snaps(notes, seconds):
    out, chance = np.zeros((int(seconds * RATE), 2)), random.Random(7)
    for start, _, _, velocity, _ in notes:
        at, hit = int(start * RATE), snap(chance) * (velocity / 90) ** 2
        out[at:at + len(hit)] += hit[:len(out) - at]
    return out


def render(events, seconds):
    """What the sound font makes of MIDI messages, as stereo samples."""
    with tempfile.TemporaryDirectory() as folder:
        midi, raw = os.path.join(folder, 'a.mid'), os.path.join(folder, 'a.raw')
        events = [*events, (seconds, (0xB0, 123, 0))]
        Path(midi).write_bytes(struct.pack('>4sIHHH', b'MThd', 6, 0, 1, TICKS) + track(events, 120))
        subprocess.run(['fluidsynth', '-niq', '-R0', '-C0', '-g0.6', f'-r{RATE}', '-Traw', '-Ofloat', '-Elittle',
                        '-F', raw, FONT, midi], check=True, stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)
        out = np.fromfile(raw, '<f4').reshape(-1, 2).astype(float)
    return np.pad(out, ((0, max(0, int(seconds * RATE) - len(out))), (0, 0)))[:int(seconds * RATE)]


@lru_cache(None)
def patches(sound):
    """The loudness of each key. Some differ from their neighbours by 8 dB, which would tear a melody."""
    keys = range(33, 105)
    scale = [(i + 0.05, 0.5, key, 70, None) for i, key in enumerate(keys)]
    samples = render(messages(sound._replace(ring=0.5), scale), len(keys))
    return {key: loudness(samples[i * RATE:(i + 1) * RATE], True) for i, key in enumerate(keys)}


def play(sound, notes, seconds):
    """The sound of one part: keys of equal loudness share a channel, whose volume evens them out."""
    if not sound:
        return snaps(notes, seconds)
    if sound.key or sound is SOUNDS['applause']:
        return render(messages(sound, notes), seconds)
    level = patches(sound)
    softest = min(level[note[2]] for note in notes)
    groups = {}
    for note in notes:
        groups.setdefault(min(14, round(level[note[2]] - softest)), []).append(note)
    channels = [channel for channel in range(16) if channel != 9]
    return render([message for channel, (soften, group) in zip(channels, groups.items())
                   for message in messages(sound, group, channel, soften)], seconds)


# ------------------------------------------------------------------ mixing

def weigh(samples):
    """The samples as the ear weighs them (ITU-R BS.1770, by its two filters' gains)."""
    size = 1 << int(len(samples)).bit_length()
    z = np.exp(-2j * np.pi * np.fft.rfftfreq(size))
    shelf = (1.53512486 - 2.69169619 * z + 1.19839281 * z**2) / (1 - 1.69065929 * z + 0.73248077 * z**2)
    cut = (1 - 2 * z + z**2) / (1 - 1.99004745 * z + 0.99007225 * z**2)
    return np.fft.irfft(np.fft.rfft(samples, size, axis=0) * abs(shelf * cut)[:, None], size, axis=0)[:len(samples)]


def loudness(samples, momentary=False):
    """Integrated loudness in LUFS, or that of the loudest 0.4 s."""
    power = np.pad((weigh(samples) ** 2).sum(1), int(0.4 * RATE))
    total = np.concatenate([[0], np.cumsum(power)])
    blocks = (total[int(0.4 * RATE):] - total[:-int(0.4 * RATE)])[::int(0.1 * RATE) if not momentary else 441]
    level = -0.691 + 10 * np.log10(blocks / (0.4 * RATE) + 1e-12)
    if momentary:
        return level.max()
    level = level[level > -70]
    mean = lambda part: 10 * np.log10(np.mean(10 ** (part / 10)))
    return mean(level[level > mean(level) - 10])


def room(seconds):
    """Echo of a small wooden room: high notes fade first."""
    noise = np.random.default_rng(5).standard_normal((int(seconds * 1.5 * RATE), 2))
    time = np.arange(len(noise))[:, None] / RATE
    spectrum, pitch = np.fft.rfft(noise, axis=0), np.fft.rfftfreq(len(noise), 1 / RATE)[:, None] + 1
    out = 0
    for centre, fade in ((400, 1), (900, 0.9), (2000, 0.65), (4500, 0.35)):
        band = np.fft.irfft(spectrum * np.exp(-(np.log(pitch / centre) / 0.55) ** 2), len(noise), axis=0)
        out = out + band * np.exp(-6.9 * time / (seconds * fade)) * (400 / centre) ** 0.3
    out = np.pad(out * np.minimum(1, time / 0.01), ((int(0.012 * RATE), 0), (0, 0)))
    return out / np.sqrt((out ** 2).sum(0))


def colour(samples, floor, wet, echo):
    """Adds the room, and takes away rumble and what is sharp above 5 kHz."""
    size = 1 << (len(samples) + len(echo)).bit_length()
    pitch = np.fft.rfftfreq(size, 1 / RATE)[:, None]
    tone = 1 / np.sqrt(1 + (pitch / 6500) ** 4) / np.sqrt(1 + (floor / (pitch + 1)) ** 6)
    spectrum = np.fft.rfft(samples, size, axis=0) * tone
    spectrum = spectrum + spectrum * np.fft.rfft(echo, size, axis=0) * wet
    return np.fft.irfft(spectrum, size, axis=0)[:len(samples) + len(echo)]


def mix(piece):
    """All parts of a piece, balanced by ear-weighted loudness, in one room."""
    seconds = LEAD_IN + TAIL + max([piece.beats * 60 / piece.tempo] +
                                   [note.start + note.length for _, notes in piece.parts for note in notes if not piece.chords])
    total = 0
    for part, notes in piece.parts:
        if not notes:
            continue
        samples = play(SOUNDS[part.sound], list(perform(piece, part, notes)), seconds)
        middle, side = samples.mean(1), (samples[:, 0] - samples[:, 1]) * 0.3
        pan = part.pan / 100
        samples = np.stack([middle * (1 - max(0, pan)) ** 0.5 + side, middle * (1 + min(0, pan)) ** 0.5 - side], 1)
        total = total + samples * 10 ** ((part.level - loudness(samples, not piece.chords)) / 20)
    return colour(total, *((50, 0.22, room(1.1)) if piece.chords else (130, 0.15, room(0.5))))


def close_loop(samples, length, upbeat):
    """Lets the end fade into the beginning, and cuts where it is calm, just before the first note."""
    loop = np.zeros((length, 2))
    for start in range(0, len(samples), length):
        piece = samples[start:start + length]
        loop[:len(piece)] += piece
    loop = np.roll(loop, int((0.15 - LEAD_IN + upbeat) * RATE), 0)
    near = abs(loop[:int(0.14 * RATE)]).max(1)
    return np.roll(loop, -int((4 * near + np.convolve(near, np.ones(400) / 400, 'same')).argmin()), 0)


def trim(samples, skip, end):
    """Cuts the silence before an effect, or some seconds, and fades it out."""
    level = abs(samples).max(1)
    start = int((LEAD_IN + skip) * RATE) if skip else max(0, int(np.argmax(level > level.max() * 0.01)) - 180)
    samples = samples[start:start + int(end * RATE)].copy()
    samples[:180] *= np.linspace(0, 1, 180)[:, None] ** 2
    fade = int(len(samples) * 0.4)
    samples[-fade:] *= (0.5 + 0.5 * np.cos(np.linspace(0, np.pi, fade)))[:, None]
    return samples


def make(piece):
    samples = mix(piece)
    if piece.chords:
        beat = 60 / piece.tempo
        samples = close_loop(samples, round(piece.beats * beat * RATE), piece.upbeat * beat)
    else:
        samples = trim(samples.mean(1, keepdims=True), piece.skip, piece.end)
    samples *= 10 ** ((piece.loud - loudness(samples, not piece.chords)) / 20)
    peak = abs(samples).max()
    if peak > 0.8:
        print(f'{piece.name}: peak {20 * np.log10(peak):.1f} dBFS, made softer')
        samples *= 0.8 / peak
    folder = SOUNDS_FOLDER / ('music' if piece.chords else 'effects')
    folder.mkdir(exist_ok=True)
    subprocess.run(['oggenc', '-Q', '-r', '-B16', f'-C{samples.shape[1]}', f'-R{RATE}', '-s1',
                    '-q4', '-o', folder / f'{piece.name}.ogg', '-'],
                   input=(samples * 32767).round().astype('<i2').tobytes(), check=True)


def write_midi(piece, folder):
    """A MIDI file with a track for each part, exactly as written."""
    beat, tracks = 60 / piece.tempo, []
    for part, notes in piece.parts:
        if SOUNDS[part.sound]:
            plain = [(note.start * beat, note.length * beat, key, note.velocity, note.glide)
                     for note in notes for key in note.keys]
            channel = len(tracks) + (len(tracks) > 8)
            tracks.append(track(messages(SOUNDS[part.sound], plain, channel, -part.level), piece.tempo))
    head = struct.pack('>4sIHHH', b'MThd', 6, 1, len(tracks), TICKS)
    (Path(folder) / f'{piece.name}.mid').write_bytes(head + b''.join(tracks))


def load():
    """All effects, then all music."""
    music = [path for path in sorted((HERE / 'notes').glob('*.txt')) if path.stem != 'effects']
    return read_effects(HERE / 'notes/effects.txt') + [read_music(path) for path in music]


def choose(names):
    """The effects and pieces with these names, or all."""
    pieces = load()
    unknown = set(names) - {piece.name for piece in pieces}
    if unknown:
        raise SystemExit(f'There is no {", ".join(sorted(unknown))}; make.py --list names what there is.')
    return [piece for piece in pieces if piece.name in names or not names]


def main():
    options = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    options.add_argument('names', nargs='*', help='effects or pieces; all if none is named')
    options.add_argument('--midi', metavar='FOLDER', help='write MIDI files instead of sound')
    options.add_argument('--list', action='store_true', help='name all effects and pieces')
    options = options.parse_args()
    chosen = choose(options.names)
    if options.list:
        return print(*(piece.name for piece in chosen))
    with ThreadPoolExecutor() as workers:
        list(workers.map(lambda piece: write_midi(piece, options.midi) if options.midi else make(piece), chosen))


if __name__ == '__main__':
    main()
