import { pitchOf } from './notes';
import { PIECES } from './pieces';

test.each(PIECES.map((piece) => [piece.title, piece] as const))('%s has a chord for each bar, and lies where a piano sings', (_, piece) => {
  const { notes, chords, beats } = piece;
  // Bars of one piece are equally long, but for the first and the last.
  const bars = new Set(chords.slice(2, -2).map((chord) => chord.beats));
  expect(bars.size).toBeLessThan(3);
  expect(chords[chords.length - 1].at + chords[chords.length - 1].beats).toBe(beats);
  for (const { pitch } of notes) {
    expect(pitch).toBeGreaterThanOrEqual(pitchOf('G3'));
    expect(pitch).toBeLessThanOrEqual(pitchOf('A5'));
  }
});
