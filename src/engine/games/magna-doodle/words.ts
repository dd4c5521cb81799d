/*
 * Puts a work into English words: `describe` lists what stands on it, and `hintFor` picks at most
 * one hint. Both find a visitor through `visitOn` and take its wording from `GUESTS`.
 */
import { GUESTS } from './guests';
import { readMark, standing, visible, visitOn, type Work } from './marks';
import type { Kept } from './play';

const numbered = (count: number, thing: string, things = `${thing}s`) => (count === 1 ? `one ${thing}` : `${count} ${things}`);

const isPhoto = (work: Work) => visible(work).some((text) => readMark(text).what === 'photo');

/** What stands on the board, for those who cannot see it. */
export function describe(work: Work) {
  const strokes = standing(work);
  const visit = visitOn(work);
  const lines = strokes.filter((tool) => tool === 'pen').length;
  const furs = strokes.filter((tool) => tool === 'magnet').length;
  // Absent things are falsy here, a count of 0 too, and the filter drops them. Two pen strokes and
  // one of the magnet give "Board with 2 lines, one patch of fur".
  const things = [
    isPhoto(work) && 'a photograph of four friends',
    visit && `a ${GUESTS[visit.guest].name} ${visit.warm ? 'with' : 'without'} ${GUESTS[visit.guest].lacks}`,
    lines && numbered(lines, 'line'),
    furs && numbered(furs, 'patch of fur', 'patches of fur'),
  ].filter(Boolean);
  return things.length ? `Board with ${things.join(', ')}` : 'Empty board';
}

/** One thing to try at a time, as long as the board asks for it. */
export function hintFor({ works, open, pulls, tool }: Kept) {
  const work = works[open];
  const visit = visitOn(work);
  if (visit) {
    const { lacks, wish } = GUESTS[visit.guest];
    if (visit.warm) return 'Pull the slide, and it goes home.';
    const wanted = wish ? 'pen' : 'magnet';
    // The leading article goes, so that "a tail" would read "It has no tail."
    return `It has no ${lacks.replace(/^a /, '')}. ${tool === wanted ? (wish?.how ?? 'Stroke it on.') : `Take the ${wanted}.`}`;
  }
  if (isPhoto(work)) return 'They all came back for a photograph.';
  // After the first pull only visits and photographs still bring a hint.
  if (pulls > 0) return;
  if (work.length === 0) return 'Draw something.';
  // One to three entries get no hint.
  if (work.length > 3) return 'Pull the slide, and it is gone.';
}
