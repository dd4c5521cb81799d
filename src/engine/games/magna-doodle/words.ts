import { GUESTS } from './guests';
import { standing, visitOn, type Work } from './marks';
import type { Kept } from './play';

const numbered = (count: number, thing: string, things = `${thing}s`) => (count === 1 ? `one ${thing}` : `${count} ${things}`);

/** What stands on the board, for those who cannot see it. */
export function describe(work: Work) {
  const strokes = standing(work);
  const visit = visitOn(work);
  const lines = strokes.filter((tool) => tool === 'pen').length;
  const furs = strokes.filter((tool) => tool === 'magnet').length;
  const things = [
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
    const { name, lacks } = GUESTS[visit.guest];
    const missing = lacks.replace(/^a /, '');
    if (visit.warm) return `The ${name} is content.`;
    return tool === 'pen' ? `The ${name} has no ${missing}. Take the magnet.` : `The ${name} has no ${missing}. Stroke it on.`;
  }
  if (pulls > 0) return;
  if (work.length === 0) return 'Draw something.';
  if (work.length > 3) return 'Pull the slide, and it is gone.';
}
