import { evenly } from '../../shared/strokes/line';
import { read, thinned, write } from '../../shared/strokes/text';
import { HIGH, WIDE } from './board';
import { REACH } from './fur';
import { GUESTS } from './guests';

export type Tool = 'pen' | 'magnet';

/** What happened on the board. A line is kept in parts; those with `more` belong to the one before, and go back with it. */
export type Mark = { more?: boolean } & (
  | { what: 'pen'; points: number[] }
  | { what: 'magnet'; points: number[]; guest: number /** -1 is nobody. */ }
  | { what: 'wipe'; from: number; to: number }
  | { what: 'guest' | 'warm'; guest: number }
);

/** What is kept of a drawing: its marks as texts. */
export type Work = string[];

const RANGE = { reach: HIGH, width: 12 };
const SIGNS = { pen: 'p', magnet: 'm', wipe: 'w', guest: 'g', warm: 'h' } as const;

export function markText(mark: Mark) {
  const sign = (mark.more ? '+' : '') + SIGNS[mark.what];
  if (mark.what === 'pen') return sign + write(thinned(mark.points, 0.25), RANGE);
  if (mark.what === 'magnet') return `${sign}${mark.guest}:${write(thinned(mark.points, 0.4), RANGE)}`;
  if (mark.what === 'wipe') return `${sign}${Math.round(mark.from * 1000)}:${Math.round(mark.to * 1000)}`;
  return sign + mark.guest;
}

export function readMark(text: string): Mark {
  const more = text[0] === '+';
  const sign = text[more ? 1 : 0];
  const rest = text.slice(more ? 2 : 1);
  const [first, second = ''] = rest.split(':');
  if (sign === 'm') return { more, what: 'magnet', guest: GUESTS[Number(first)] ? Number(first) : -1, points: read(second, RANGE) };
  if (sign === 'w') return { more, what: 'wipe', from: Number(first) / 1000 || 0, to: Number(second) / 1000 || 0 };
  if (sign === 'g' || sign === 'h')
    return { more, what: sign === 'g' ? 'guest' : 'warm', guest: GUESTS[Number(first)] ? Number(first) : 0 };
  return { more, what: 'pen', points: read(rest, RANGE) };
}

const isWholeWipe = (text: string) => /^\+?w0:1000$/.test(text);

/** The marks since the board was last wiped from end to end. */
export const visible = (work: Work) => work.slice(work.findLastIndex(isWholeWipe) + 1);

/** The strokes that can still be seen, each as its tool. Half a line is a line. */
export function standing(work: Work) {
  const marks = visible(work).map(readMark);
  const strokes = new Map<number, Tool>();
  let stroke = 0;
  marks.forEach((mark, n) => {
    if (!mark.more) stroke = n;
    if (mark.what !== 'pen' && mark.what !== 'magnet') return;
    const across = mark.points.filter((_, i) => i % 3 === 0).map((x) => x / WIDE);
    const wiped = marks.slice(n + 1).some((wipe) => wipe.what === 'wipe' && across.every((x) => x > wipe.from && x < wipe.to));
    if (!wiped) strokes.set(stroke, mark.what);
  });
  return [...strokes.values()];
}

/** The drawing that was just wiped can still be brought back; what was there before it is let go. */
export function trimmed(work: Work) {
  const last = work.findLastIndex(isWholeWipe);
  return work.slice(work.slice(0, Math.max(0, last)).findLastIndex(isWholeWipe) + 1);
}

/** A work without its last stroke, wipe or gift. */
export function without(work: Work) {
  let end = work.length - 1;
  while (end > 0 && work[end][0] === '+') end--;
  return work.slice(0, Math.max(0, end));
}

export type Visit = { guest: number; warm: boolean /** How much of what is missing has been given, from 0 to 1. */; given: number };

/** Whoever stands on the board, until the slide goes over them. */
export function visitOn(work: Work): Visit | undefined {
  const marks = visible(work);
  const since = marks.findLastIndex((text) => text.replace('+', '')[0] === SIGNS.guest); // the lines before it need not be read
  if (since < 0) return;
  const [arrival, ...after] = marks.slice(since).map(readMark);
  if (arrival.what !== 'guest') return;
  const { middle, bare } = GUESTS[arrival.guest];
  if (after.some((mark) => mark.what === 'wipe' && mark.from * WIDE < middle[0] && mark.to * WIDE > middle[0])) return;
  const covered = new Set<number>();
  for (const mark of after) {
    if (mark.what !== 'magnet') continue;
    const way = evenly(mark.points, 5);
    bare.forEach(([x, y], n) => {
      for (let i = 0; i < way.length; i += 3) if (Math.hypot(way[i] - x, way[i + 1] - y) < REACH + 3) covered.add(n);
    });
  }
  return { guest: arrival.guest, warm: after.some(({ what }) => what === 'warm'), given: covered.size / bare.length };
}

export const ENOUGH = 0.7;
