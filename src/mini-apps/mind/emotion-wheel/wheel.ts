import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';
import { RINGS } from './enamel';
import { CORES, LEAF_SPAN, NODES, type WheelNode } from './feelings';

export type WheelLayout = {
  width: number;
  /** Of the part of the play area that the wheel has to itself. */
  height: number;
  panel: number;
  /** Whether the panel has room for only the most important words. */
  compact: boolean;
  R: number;
  x: number;
  y: number;
  /** How far each family is zoomed in to. */
  famScale: readonly number[];
};

/** `fontScale` is the phone's text size: the panel gets more room where letters are larger. */
export function layoutOf({ width, height: whole }: PlayArea, fontScale = 1): WheelLayout {
  const usual = Math.round(clamp(0.36 * whole, 200, 270));
  const panel = fontScale > 1 ? Math.round(Math.min(usual * fontScale, Math.max(usual, 0.52 * whole))) : usual;
  const height = whole - panel;
  const R = Math.max(80, Math.min(width, height) / 2 - 12);
  const famScale = CORES.map(({ start, end }) => {
    const half = Math.min((end - start) / 2, Math.PI / 2);
    // As wide as the screen but for a margin, unless the family would be much higher than its place.
    return Math.min((width - 28) / (0.85 * R), (1.25 * 0.96 * height) / (1.6 * R * Math.sin(half)), 3.2);
  });
  return { width, height, panel, compact: usual < 240, R, x: width / 2, y: height / 2, famScale };
}

/** An angle within half a turn of nothing. */
export function wrap(angle: number) {
  'worklet';
  const turn = 2 * Math.PI;
  return ((((angle + Math.PI) % turn) + turn) % turn) - Math.PI;
}

const middles = CORES.map(({ start, end }) => (start + end) / 2);

/** "Happy" stands on top when the wheel is opened. */
export const FIRST_TURN = -Math.PI / 2 - 7 * LEAF_SPAN;

/** The turn nearest to another one at which the family lies to the right. */
export const turnTo = (family: number, from: number) => from + wrap(-middles[family] - from);

/** The family that lies nearest to the right. */
export function familyAt(turn: number) {
  const away = middles.map((middle) => Math.abs(wrap(-middle - turn)));
  return away.indexOf(Math.min(...away));
}

/** How far left of the screen's middle the wheel's centre moves, so that the family fills the screen. */
export const shiftOf = ({ famScale, R }: WheelLayout, family: number) => -0.575 * famScale[family] * R;

export type Turned = { rot: number; scale: number; offX: number };

/** How far from the wheel's middle the names of the core feelings stand, in wheel radii. */
export const PLATES = 0.56;
/** How tall the plate of a name is. */
export const PLATE_HEIGHT = 28;

/** The core feeling whose name lies under a finger, on the whole wheel: it stands over other slices. */
export function plateAt({ R, x, y }: WheelLayout, rot: number, [atX, atY]: readonly [number, number]): WheelNode | undefined {
  return CORES.find(({ name }, family) => {
    const angle = middles[family] + rot;
    const aside = Math.abs(atX - x - Math.cos(angle) * PLATES * R);
    const above = Math.abs(atY - y - Math.sin(angle) * PLATES * R);
    return aside < 12 + 3.6 * name.length && above < PLATE_HEIGHT / 2 + 2;
  });
}

/** What lies under a finger. */
export function hit(
  { R, x, y }: WheelLayout,
  { rot, scale, offX }: Turned,
  [atX, atY]: readonly [number, number],
): WheelNode | 'hub' | undefined {
  const u = (atX - x - offX) / scale;
  const v = (atY - y) / scale;
  const far = Math.hypot(u, v) / R;
  if (far < RINGS[0]) return 'hub';
  if (far > 1.02) return undefined;
  const angle = wrap(Math.atan2(v, u) - rot);
  const from = angle < 0 ? angle + 2 * Math.PI : angle;
  const ring = far < RINGS[1] ? 0 : far < RINGS[2] ? 1 : 2;
  return NODES.find((node) => node.ring === ring && node.start <= from && from < node.end);
}

const COAST_MS = 2400;
/** What is left of the speed after a millisecond. */
const KEPT = 0.9975;
const LEFT = KEPT ** COAST_MS;
const LOST = -1000 * Math.log(KEPT);

/** How a flicked wheel runs out: `way` in radians for a speed in radians a second. */
export const COAST = {
  duration: COAST_MS,
  easing(t: number) {
    'worklet';
    return (1 - KEPT ** (COAST_MS * t)) / (1 - LEFT);
  },
  way(speed: number) {
    'worklet';
    return (speed * (1 - LEFT)) / LOST;
  },
};
