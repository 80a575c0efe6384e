#!/usr/bin/python3
"""Measures the effects and the music, and names what breaks a rule.

  check.py              everything
  check.py win menu     only these

Sound: length, loudness, true peak, clicks at start, end and loop seam, share above 6 kHz.
Notes: effects keep to f g a c d. In the music: notes that rub on a beat, loose melody notes,
hollow parallels with the bass, wide leaps.
"""
import subprocess
import sys
from itertools import combinations

import numpy as np

sys.dont_write_bytecode = True
import make  # noqa: E402

FAULTS = []
LONGEST = {'click': 0.15, 'back': 0.15, 'toggle': 0.15, 'hover_seat': 0.15, 'tick': 0.15, 'win': 2.5}
NOISES = ['snap', 'block'] + [name for name, sound in make.SOUNDS.items() if sound and sound.key]
NAMES = 'C C# D Eb E F F# G Ab A Bb B'.split()


def fault(name, text):
    FAULTS.append(f'{name}: {text}')


def decibels(value):
    return 20 * np.log10(max(value, 1e-5))


# ------------------------------------------------------------------ the files

def read(path):
    raw = subprocess.run(['oggdec', '-Q', '-R', '-o', '-', path], capture_output=True, check=True).stdout
    info = subprocess.run(['ogginfo', path], capture_output=True, text=True, check=True).stdout
    return np.frombuffer(raw, '<i2').reshape(-1, int(info.split('Channels: ')[1].split()[0])) / 32768


def true_peak(samples):
    """The peak between the samples too: four times as many points."""
    size = len(samples) + -len(samples) % 4096
    spectrum = np.fft.rfft(np.pad(samples, ((0, size - len(samples)), (0, 0))), axis=0)
    return abs(np.fft.irfft(spectrum, size * 4, axis=0)).max() * 4


def sharp(samples):
    """Energy above 6 kHz in dB against all energy."""
    power = (abs(np.fft.rfft(samples, axis=0)) ** 2).sum(1)
    pitch = np.fft.rfftfreq(len(samples), 1 / make.RATE)
    return 10 * np.log10(power[pitch > 6000].sum() / power.sum() + 1e-9)


def click(samples, loop):
    """The jump from silence, and in a loop how far its beginning lies from where its end was heading."""
    seam = abs(samples[0] - 2 * samples[-1] + samples[-2]).max() if loop else abs(samples[-1]).max()
    return max(seam, abs(samples[0]).max())


def measure(piece):
    path = make.SOUNDS_FOLDER / ('music' if piece.chords else 'effects') / f'{piece.name}.ogg'
    samples = read(path)
    seconds, peak, edge = len(samples) / make.RATE, decibels(true_peak(samples)), decibels(click(samples, piece.chords))
    loud, high = make.loudness(samples, not piece.chords), sharp(samples)
    print(f'{piece.name:16}{seconds:6.2f} s {loud:6.1f} LUFS, peak {peak:5.1f}, above 6 kHz {high:5.1f}, '
          f'edge {edge:4.0f} dB {path.stat().st_size / 1024:5.0f} KB')
    for wrong, text in ((peak > -1, f'peak {peak:.1f} dB'),
                        (high > -20, f'sharp: {high:.1f} dB above 6 kHz'),
                        (edge > -48, 'a click at the seam' if piece.chords else 'a click at start or end'),
                        (abs(loud - piece.loud) > 1, f'{loud:.1f} LUFS instead of {piece.loud:g}'),
                        (seconds > LONGEST.get(piece.name, 99), 'too long')):
        if wrong:
            fault(piece.name, text)


# ------------------------------------------------------------------ the notes

def check_effect(piece):
    for part, notes in piece.parts:
        keys = {key % 12 for note in notes for key in note.keys} if part.sound not in NOISES else set()
        for key in keys - {5, 7, 9, 0, 2}:
            fault(piece.name, f'{part.sound} plays {NAMES[key]}, which not every piece of music has')


def check_beats(piece):
    """No half tones, near or over an octave, between notes that sound together on a beat."""
    for beat in np.arange(0, piece.beats, 1.0):
        sounding = [(part.name, key, note.start == beat) for part, notes in piece.parts if part.sound not in NOISES
                    for note in notes if note.start <= beat < note.start + note.length for key in note.keys]
        for (one, a, new), (two, b, too) in combinations(sounding, 2):
            if abs(a - b) in (1, 13) and (new or too):
                fault(piece.name, f'bar {int(beat // piece.bar) + 1} beat {int(beat % piece.bar) + 1}: '
                                  f'{NAMES[a % 12]} of {one} rubs against {NAMES[b % 12]} of {two}')


def check_melody(piece, part, notes):
    """A loose note begins a bar, is foreign to the chord and is left by a leap."""
    tops = [(note.start, note.length, max(note.keys)) for note in notes]
    rhythms, steps = {}, []
    for (start, length, key), (_, _, after) in zip(tops, tops[1:] + tops[:1]):
        chord = [chord for chord in piece.chords if chord.start <= start][-1]
        steps.append(abs(after - key))
        rhythms.setdefault(start // piece.bar, []).append((start % piece.bar, length))
        if start % piece.bar == 0 and key % 12 not in [*chord.tones, chord.bass] and steps[-1] > 2:
            fault(piece.name, f'bar {int(start // piece.bar) + 1}: {part.name} has a loose {NAMES[key % 12]} over {chord.name}')
    keys = [key for _, _, key in tops]
    print(f'  {part.name:8}range {max(keys) - min(keys):2} half tones, {np.mean([s <= 2 for s in steps]):4.0%} by step, '
          f'{len({str(rhythm) for rhythm in rhythms.values()})} rhythms in {len(rhythms)} bars')
    if max(steps) > 14:
        fault(piece.name, f'{part.name} leaps {max(steps)} half tones')


def check_parallels(piece, part, notes):
    """No fifths or octaves in parallel with the bass, from one first beat to the next."""
    bass = next(notes for part, notes in piece.parts if part.sound == 'bass')
    at = lambda line, beat: next((max(n.keys) for n in line if n.start <= beat < n.start + n.length), None)
    pairs = [(at(notes, beat), at(bass, beat)) for beat in np.arange(0, piece.beats, piece.bar)]
    for i, ((a, x), (b, y)) in enumerate(zip(pairs, pairs[1:])):
        if None not in (a, b, x, y) and a != b and (a - x) % 12 in (0, 7) and b - a == y - x:
            fault(piece.name, f'bars {i + 1} and {i + 2}: {part.name} and bass in parallel')


def main():
    if set(sys.argv) & {'-h', '--help'}:
        return print(__doc__)
    for piece in make.choose(sys.argv[1:]):
        measure(piece)
        if not piece.chords:
            check_effect(piece)
            continue
        check_beats(piece)
        for part, notes in piece.parts:
            if notes and not part.digits and part.sound not in NOISES:
                check_melody(piece, part, notes)
                check_parallels(piece, part, notes)
    print(f'\n{len(FAULTS)} faults', *FAULTS, sep='\n')
    return len(FAULTS) > 0


if __name__ == '__main__':
    sys.exit(main())
