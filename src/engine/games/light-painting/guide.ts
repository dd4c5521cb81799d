import { clamp, lerp } from '@/kit/numbers/random';
import { BELL_AT, LONG } from './bell';
import { ghostAt, SEAT } from './company';
import { FIR } from './fir';
import { type PlaceName, STANDS } from './looks';
import { moonIn } from './moon';
import { LANTERN } from './moths';
import type { Night, Place } from './night';
import { HUB, RAILS } from './rides';
import { FUSE } from './rocket';
import { MOUSE } from './shadow';
import { WINDOWS } from './street';

/**
 * Nobody has to read what to do: while the torch lies there, a firefly does it. `points` is its way, x and y again and again, in so
 * many `seconds`; for a share of them it `holds` still at the end. It `hops` from place to place, or `blinks`, or is `quicker` at the end.
 */
export type Guide = {
  points: number[];
  ends: number[];
  seconds: number;
  holds?: number;
  hops?: boolean;
  blinks?: number;
  quicker?: number;
  tail?: number;
};

const around = (x: number, y: number, far: number, turns = 1, from = 0) =>
  Array.from({ length: 24 * turns + 1 }, (_, n) => from + (n / 12) * Math.PI).flatMap((turn) => [
    x + far * Math.cos(turn),
    y + far * Math.sin(turn),
  ]);
const toAndFro = (x: number, y: number, far: number, times: number) =>
  Array.from({ length: 24 * times + 1 }, (_, n) => [x + far * Math.sin((n / 12) * Math.PI), y]).flat();

export function guideTo({ name, high }: Place, stars: readonly (readonly number[])[]): Guide | undefined {
  const moon = moonIn(high);
  const ways: Partial<Record<PlaceName, () => Omit<Guide, 'ends'>>> = {
    coast: () => ({ points: [190, 560, 250, 420, 286, 300, 286, 203], seconds: 4, holds: 0.4 }),
    snow: () => ({ points: [60, 560, ...around(STANDS[0][0], STANDS[0][1] - 80, 52, 1, 3), 170, 470, 40, 380], seconds: 5 }),
    pasture: () => ({ points: [120, 606, 200, 540, 237, 492, 238, 470], seconds: 5, holds: 0.55 }),
    roofs: () => ({ points: [SEAT.x, SEAT.y - 26, 240, 380, 170, 250, moon.x, moon.y], seconds: 4 }),
    harbour: () => ({ points: [206, 596, 207, 596], seconds: 2.6, blinks: 3 }),
    fair: () => ({ points: around(HUB.x, HUB.y, 84, 2), seconds: 4.5 }),
    polar: () => ({
      points: Array.from({ length: 20 }, (_, n) => [20 + 19 * n, moon.y + 130 + 34 * Math.sin(n / 2.4)]).flat(),
      seconds: 3.6,
    }),
    camp: () => ({ points: toAndFro(204, 596, 40, 7), seconds: 2.6 }),
    lake: () => ({ points: [360, 470, 300, 520, 236, 560], seconds: 6, holds: 0.7 }),
    // it keeps by the ghost, wherever that is
    castle: () => ({ points: around(0, 0, 16, 3), seconds: 6 }),
    garden: () => ({ points: [120, 470, 150, 420, 190, 440, 230, 400, LANTERN.x, LANTERN.y], seconds: 6 }),
    valley: () => ({ points: [6, RAILS.y - 4, 406, RAILS.y - 4], seconds: 3.4 }),
    hilltop: () => ({ points: stars.flat(), seconds: 4 }),
    bear: () => ({ points: [330, 600, 272, 500, 200, 410], seconds: 5 }),
    sea: () => ({ points: around(206, 300, 50, 1, 1), seconds: 1.7, tail: 1 }),
    street: () => ({ points: [7, 8, 15, 22].flatMap((n) => [WINDOWS[n].x, WINDOWS[n].y]), seconds: 2.8, hops: true }),
    square: () => ({ points: [40, 590, 70, 560, 110, 490, 160, 420, FIR.x - 4, 400], seconds: 1.1, quicker: 2.2, tail: 0.5 }),
    barn: () => ({ points: [30, 600, 70, 590, 120, 565, MOUSE.x - 18, MOUSE.y + 10], seconds: 4.4, holds: 0.4 }),
    pass: () => ({ points: toAndFro(BELL_AT.x, BELL_AT.y + LONG + 20, 76, 3), seconds: 6 }),
    patch: () => ({ points: [212, 560, 240, 500, 190, 420, 150, 340, 220, 260], seconds: 5 }),
    launch: () => ({ points: FUSE.flat(), seconds: 4 }),
    field: () => ({ points: [150, 440, 170, 390, 200, 330, 240, 280, 290, 240], seconds: 5 }),
  };
  const guide = ways[name]?.();
  if (!guide) return undefined;
  const ends = [0];
  const { points } = guide;
  for (let i = 2; i < points.length; i += 2)
    ends.push(ends[ends.length - 1] + Math.hypot(points[i] - points[i - 2], points[i + 1] - points[i - 1]));
  return { ...guide, ends };
}

/** It waits so many seconds before it comes, and between two visits; then it has other things to do. */
const [WAITS, BREAK, VISITS] = [3.4, 3, 3];

export function isShown({ guide, stage, quiet, comes, place, woken, found, stands }: Night) {
  'worklet';
  if (!guide || stage === 'photograph' || stage === 'black' || quiet > WAITS + VISITS * (guide.seconds + BREAK)) return false;
  if (place.name === 'coast') return !woken;
  if (place.name === 'snow') return stands < 2;
  return place.name === 'bear' ? !found[0] : comes < 1;
}

/** Whether it has come to the end of its way in this frame. */
export function hasShown(night: Night, dt: number) {
  'worklet';
  const { guide, quiet } = night;
  if (!guide || quiet < WAITS || !isShown(night)) return false;
  const time = (quiet - WAITS) % (guide.seconds + BREAK);
  return time >= guide.seconds && time - dt < guide.seconds;
}

/** Where the firefly is, and how much it shines; `ago`: a share of its way earlier. */
export function guideAt(night: Night, ago = 0) {
  'worklet';
  const { guide, quiet } = night;
  if (!guide || quiet < WAITS) return undefined;
  const { points, ends, seconds, holds = 0, hops, blinks, quicker = 1 } = guide;
  const time = ((quiet - WAITS) % (seconds + BREAK)) / seconds;
  if (time > 1) return undefined;
  let much = clamp(8 * Math.min(time, 1 - time), 0, 1);
  const share = clamp(time / (1 - holds), 0, 1) ** quicker - ago;
  if (share < 0) return undefined;
  if (blinks) much *= (time * blinks) % 1 < 0.5 ? 1 : 0;
  if (hops) {
    const n = Math.min(points.length / 2 - 1, Math.floor((share * points.length) / 2));
    return { x: points[2 * n], y: points[2 * n + 1], much };
  }
  const left = share * ends[ends.length - 1];
  let n = 1;
  while (n < ends.length - 1 && ends[n] < left) n++;
  const at = clamp((left - ends[n - 1]) / (ends[n] - ends[n - 1] || 1), 0, 1);
  const i = 2 * n;
  const [x, y] = [lerp(points[i - 2], points[i], at), lerp(points[i - 1], points[i + 1], at)];
  if (night.place.name !== 'castle') return { x, y, much };
  const ghost = ghostAt(night);
  return { x: ghost.x + x, y: ghost.y - 28 + y, much };
}

/** What flowers turn to, and what throws shadows: the torch, or the firefly while nobody holds it. */
export function lightIn(night: Night) {
  'worklet';
  const at = night.torch.id < 0 && isShown(night) ? guideAt(night) : undefined;
  return at ? { x: at.x, y: at.y, light: at.much } : night.torch;
}
