import { lerp } from '@/kit/numbers/random';
import { partsOf } from '../../shared/hand/way';
import { seenFrom } from './looks';
import type { Night } from './night';

/** Where the windows of the tall house are, in steps of the place, and half the size of each. */
export const COLUMNS = [-1.55, -0.93, -0.31, 0.31, 0.93, 1.55] as const;
export const ROWS = [1.44, 2.26, 3.08, 3.9] as const;
export const WINDOW = { wide: 0.19, high: 0.27 };

/** The same in points, from the lowest row up. */
export const WINDOWS = ROWS.flatMap((up) =>
  COLUMNS.map((right) => {
    const { x, y, size } = seenFrom(right, up, 6);
    return { x, y, wide: WINDOW.wide * size, high: WINDOW.high * size };
  }),
);
const REACH = { x: 24, y: 31 };

export const windowAt = (x: number, y: number) => {
  'worklet';
  return WINDOWS.findIndex((one) => Math.abs(one.x - x) < REACH.x && Math.abs(one.y - y) < REACH.y);
};

/** Where in the list of those who are awake a window is. */
export const awakeAt = (own: readonly number[], { x, y }: { x: number; y: number }) => {
  'worklet';
  for (let i = 0; i < own.length; i += 3) if (Math.hypot(own[i] - x, own[i + 1] - y) < 5) return i;
  return -1;
};

/** The house plays what is lit as soon as it is left alone: one column after another, the higher the window the higher its note. */
const [WAITS, EACH, TIMES] = [1, 0.3, 3];
const LEAST = 4;

function wake(night: Night, n: number, turnsOff: boolean) {
  'worklet';
  const { own, glows, events } = night;
  const at = awakeAt(own, WINDOWS[n]);
  if (at >= 0 && !turnsOff) return;
  if (at >= 0) own.splice(at, 3);
  else {
    own.push(WINDOWS[n].x, WINDOWS[n].y, 0);
    glows[n] = 1;
  }
  night.played = -1;
  night.unkept ||= 0.1;
  events.push({ what: at >= 0 ? 'sleeps' : 'plays', high: Math.floor(n / COLUMNS.length), tone: n % COLUMNS.length });
}

/** A light wakes whoever lives behind a window; who is touched alone goes back to sleep. Says when the house has played its song. */
export function stepStreet(night: Night, fromX: number, fromY: number, dt: number) {
  'worklet';
  const { torch, own, glows, quiet } = night;
  for (let n = 0; n < glows.length; n++) glows[n] = Math.max(0, glows[n] - 2.4 * dt);
  if (torch.id >= 0) {
    const begins = night.touched === -2;
    const parts = begins ? 1 : partsOf(torch.x - fromX, torch.y - fromY, 12);
    for (let part = 1; part <= parts; part++) {
      const n = windowAt(lerp(fromX, torch.x, part / parts), lerp(fromY, torch.y, part / parts));
      if (n === night.touched) continue;
      if (n >= 0) wake(night, n, begins);
      night.touched = n;
    }
    return false;
  }
  night.touched = -2;
  if (own.length < 3 * LEAST || quiet < WAITS) return false;
  const beat = Math.floor((quiet - WAITS) / EACH);
  if (beat === night.played || beat >= TIMES * COLUMNS.length + 1) return false;
  night.played = beat;
  if (beat === COLUMNS.length && night.gone < 1) {
    night.gone = 1;
    night.comes = 1;
    return true;
  }
  for (let row = 0; row < ROWS.length; row++) {
    const n = row * COLUMNS.length + (beat % COLUMNS.length);
    if (awakeAt(own, WINDOWS[n]) < 0) continue;
    glows[n] = 1;
    night.events.push({ what: 'plays', high: row, tone: beat % COLUMNS.length, again: true });
  }
  return false;
}

export const isPlaying = ({ own, quiet }: Night) => {
  'worklet';
  return own.length >= 3 * LEAST && quiet < WAITS + EACH * (TIMES * COLUMNS.length + 2);
};
