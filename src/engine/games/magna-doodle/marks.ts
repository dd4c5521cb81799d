import { evenly } from '../../shared/strokes/line';
import { read, thinned, write } from '../../shared/strokes/text';
import { HIGH, WIDE } from './board';
import { REACH } from './fur';
import { GUESTS, type Guest } from './guests';

export type Tool = 'pen' | 'magnet';

/** What happened on the board. A line is kept in parts; those with `more` belong to the one before, and go back with it. */
export type Mark = { more?: boolean } & (
  | { what: 'pen'; points: number[] }
  | { what: 'magnet'; points: number[]; guest: number /** -1 is nobody. */ }
  | { what: 'wipe'; from: number; to: number }
  | { what: 'guest' | 'warm'; guest: number }
  /** Those who have gone with what they got, each as a board of their own. */
  | { what: 'photo'; friends: Work[] }
);

/** What is kept of a drawing: its marks as texts. */
export type Work = string[];

const RANGE = { reach: HIGH, width: 12 };
const SIGNS = { pen: 'p', magnet: 'm', wipe: 'w', guest: 'g', warm: 'h', photo: 'f' } as const;

export function markText(mark: Mark) {
  const sign = (mark.more ? '+' : '') + SIGNS[mark.what];
  if (mark.what === 'pen') return sign + write(thinned(mark.points, 0.25), RANGE);
  if (mark.what === 'magnet') return `${sign}${mark.guest}:${write(thinned(mark.points, 0.4), RANGE)}`;
  if (mark.what === 'wipe') return `${sign}${Math.round(mark.from * 1000)}:${Math.round(mark.to * 1000)}`;
  if (mark.what === 'photo') return sign + mark.friends.map((friend) => friend.join('|')).join('/');
  return sign + mark.guest;
}

export function readMark(text: string): Mark {
  const more = text[0] === '+';
  const sign = text[more ? 1 : 0];
  const rest = text.slice(more ? 2 : 1);
  if (sign === 'f') return { more, what: 'photo', friends: rest.split('/').map((friend) => friend.split('|')) };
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

/** Between two places of a line that are looked at, and how near a pen has to come to where its line is wanted. */
const STEP = 5;
const NEAR = 34;

export type Visit = {
  guest: number;
  warm: boolean;
  /** How much of what is missing has been given, from 0 to 1. */
  given: number;
};

/** Whoever stands on the board, until the slide goes over them. */
export function visitOn(work: Work): Visit | undefined {
  const marks = visible(work);
  const since = marks.findLastIndex((text) => text.replace('+', '')[0] === SIGNS.guest); // the lines before it need not be read
  if (since < 0) return;
  const [arrival, ...after] = marks.slice(since).map(readMark);
  if (arrival.what !== 'guest') return;
  const { middle } = GUESTS[arrival.guest];
  if (after.some((mark) => mark.what === 'wipe' && mark.from * WIDE < middle[0] && mark.to * WIDE > middle[0])) return;
  return { guest: arrival.guest, warm: after.some(({ what }) => what === 'warm'), given: givenTo(GUESTS[arrival.guest], after) };
}

/** How much of what somebody lacks stands on the board. */
function givenTo({ wish, bare }: Guest, marks: readonly Mark[]) {
  const tool = wish ? 'pen' : 'magnet';
  const covered = new Set<number>();
  const strokes = new Set<number>();
  let [stroke, way] = [0, 0];
  marks.forEach((mark, n) => {
    if (!mark.more) stroke = n;
    if (mark.what !== tool) return;
    const line = evenly(mark.points, STEP);
    for (let i = 0; i < line.length; i += 3) {
      bare.forEach(([x, y], place) => {
        if (Math.hypot(line[i] - x, line[i + 1] - y) < (wish ? NEAR : REACH + 3)) covered.add(place);
      });
      if (!wish || Math.hypot(line[i] - wish.within[0], line[i + 1] - wish.within[1]) > wish.within[2]) continue;
      strokes.add(stroke);
      if (i > 0) way += STEP;
    }
  });
  const there = bare.length ? covered.size / bare.length : 1;
  return wish ? Math.min(there, strokes.size / wish.strokes, wish.way ? way / wish.way : 1, 1) : there;
}

export const ENOUGH = 0.7;
