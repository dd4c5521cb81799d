import { COLOURS } from '../../shared/strokes/colours';
import { type Kept, marksOf, type Work } from './play';

/** What lies on the disc, with the newest first. */
export function describe(work: Work) {
  const marks = marksOf(work)
    .reverse()
    .map(({ mark: { shape, colour, copies } }) => `${copies} ${COLOURS[colour].name} ${shape}s`);
  return marks.length ? `Disc with ${marks.join(', ')}` : 'Empty disc';
}

/**
 * One thing to try at a time. Whoever has slipped off a bead hears until the work has so many steps how it is moved; `turning` is a disc
 * that is heard for the first time.
 */
export function hintFor({ works, open, half, heard, tinted, colour }: Kept, { slipped, turning }: { slipped: number; turning: boolean }) {
  const work = works[open];
  if (work.length === 0) return half ? undefined : 'Draw one line, from the middle outwards.';
  if (work.length < slipped) return 'Hold a bead, and it comes along.';
  const marks = marksOf(work).map(({ mark }) => mark);
  if (!tinted && work.length > 2 && marks.every((mark) => mark.colour !== colour)) return 'Hold a ring, and it takes this colour.';
  if (work.length > 3 && !heard) return 'Push the disc at its rim, and listen.';
  if (turning && marks.some(({ shape }) => shape === 'bead')) return 'Move a bead, and the tune changes.';
}
