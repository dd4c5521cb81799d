import type { PlayArea } from '@/kit/frame/area';
import { clamp, fract, lerp, type Rand, smoothstep } from '@/kit/numbers/random';

/** Where things stand in the scene, in points from the top left. */
export type Layout = {
  W: number;
  H: number;
  /** The scale of every drawn size. */
  s: number;
  /** Where the lake meets the mountains. */
  hz: number;
  /** Where the lake meets the snow. */
  shore: number;
};

export function makeLayout(W: number, H: number): Layout {
  'worklet';
  return { W, H, s: clamp(Math.min(W / 390, H / 640), 0.8, 1.3), hz: 0.6 * H, shore: 0.86 * H };
}

/** Red, green and blue from 0 to 1. */
export type Light = readonly [number, number, number];

/** `a` is the lower edge of the lights, and also falls on mountains and snow; `b` is their upper reaches. */
export const PALETTES: { id: string; label: string; a: Light; b: Light }[] = [
  { id: 'classic', label: 'Emerald', a: [0.18, 1, 0.55], b: [0.55, 0.3, 0.95] },
  { id: 'arctic', label: 'Arctic', a: [0.2, 0.85, 0.95], b: [0.35, 0.45, 1] },
  { id: 'violet', label: 'Violet', a: [0.6, 0.38, 1], b: [1, 0.4, 0.72] },
  { id: 'storm', label: 'Solar', a: [0.3, 1, 0.45], b: [1, 0.28, 0.35] },
];

/** What the settings decide. */
export type Mood = { palette: number; evolve: boolean; glow: number; speed: number; snow: boolean; shimmer: boolean };

export type AuroraEvent = { what: 'chime'; column: number } | { what: 'ripple' };

export type Aurora = Mood & {
  /** The scene's own time: it runs at `speed`. */
  t: number;
  /** Seconds since the scene began. */
  seconds: number;
  /** How many times a puff of smoke has risen from the chimney to where it is lost. */
  smoke: number;
  /** The last shooting star: where it began, how fast it flies, and how long ago that was. */
  star: { x: number; y: number; vx: number; vy: number; age: number };
  /** Seconds until the next one. */
  next: number;
  ripple: { x: number; y: number; age: number };
  /** The finger that leads the lights. `far` is how far it has moved in all from where it came down. */
  finger?: { id: number; fromX: number; fromY: number; x: number; y: number; far: number };
  /** Where the lights bend to. */
  bend: { x: number; y: number };
  /** How much they do, from 0 to 1, and how fast they are drawn sideways, from -1 to 1. */
  pull: number;
  drag: number;
  /** What both were when the finger last came or went, and how many seconds ago. */
  since: { pull: number; drag: number; age: number };
  /** The column of the sky that rang last, and when. */
  rang: { column: number; at: number };
  events: AuroraEvent[];
};

const AWAY = -1000;

export const newAurora = (): Aurora => ({
  palette: 0,
  evolve: true,
  glow: 1,
  speed: 1,
  snow: true,
  shimmer: true,
  t: 0,
  seconds: 0,
  smoke: 0,
  star: { x: 0, y: 0, vx: 0, vy: 0, age: 9 },
  next: 8,
  ripple: { x: AWAY, y: AWAY, age: 99 },
  bend: { x: AWAY, y: 0 },
  pull: 0,
  drag: 0,
  since: { pull: 0, drag: 0, age: 9 },
  rang: { column: -1, at: 0 },
  events: [],
});

function between(from: Light, to: Light, t: number): Light {
  'worklet';
  return [lerp(from[0], to[0], t), lerp(from[1], to[1], t), lerp(from[2], to[2], t)];
}

/** How long each palette stays in a night that evolves, with the time it takes to become the next one. */
const STAY = 70;

export function coloursOf({ t, palette, evolve }: Pick<Aurora, 't' | 'palette' | 'evolve'>): { a: Light; b: Light } {
  'worklet';
  if (!evolve) return PALETTES[palette];
  const at = t / STAY + palette;
  const from = PALETTES[Math.floor(at) % PALETTES.length];
  const to = PALETTES[(Math.floor(at) + 1) % PALETTES.length];
  const gone = smoothstep(0.7, 1, fract(at));
  return { a: between(from.a, to.a, gone), b: between(from.b, to.b, gone) };
}

function shootStar(aurora: Aurora, { W, hz }: Layout, chance: Rand) {
  'worklet';
  aurora.next = 14 + 20 * chance();
  const x = W * (0.15 + 0.7 * chance());
  const y = hz * (0.05 + 0.3 * chance());
  const way = (chance() < 0.5 ? 0.5 : Math.PI - 0.5) + 0.4 * (chance() - 0.5);
  aurora.star = { x, y, vx: 0.5 * W * Math.cos(way), vy: 0.5 * W * Math.sin(way), age: 0 };
}

/** Seconds in which the lights come to a finger, and in which they forget it. */
const COME = 0.5;
const FORGET = 2.6;
/** Points a second at which a finger drags the lights as far as they go. */
const FAST = 1400;

function easeInOut(t: number) {
  'worklet';
  return t < 0.5 ? 2 * t * t : 1 - 2 * (1 - t) ** 2;
}

/** The lights follow the finger softly: they are far away, and large. */
function follow(aurora: Aurora, dt: number) {
  'worklet';
  const { finger, since, bend } = aurora;
  since.age += dt;
  if (!finger) {
    const left = 1 - easeInOut(Math.min(1, since.age / FORGET));
    aurora.pull = since.pull * left;
    aurora.drag = since.drag * left;
    return;
  }
  const come = Math.min(1, since.age / COME);
  aurora.pull = lerp(since.pull, 1, 1 - (1 - come) ** 2);
  const near = Math.min(1, 9 * dt);
  const before = bend.x;
  bend.x = lerp(bend.x, finger.x, near);
  bend.y = lerp(bend.y, finger.y, near);
  aurora.drag = lerp(aurora.drag, clamp((bend.x - before) / dt / FAST, -1, 1), Math.min(1, 4 * dt));
}

/** Moves the night on by `dt` seconds, in place. */
export function stepAurora(aurora: Aurora, dt: number, { width, height }: PlayArea, chance: Rand = Math.random) {
  'worklet';
  aurora.t += dt * aurora.speed;
  aurora.seconds += dt;
  aurora.smoke += 0.08 * dt;
  aurora.star.age += dt;
  aurora.ripple.age += dt;
  aurora.next -= dt;
  if (aurora.next <= 0) shootStar(aurora, makeLayout(width, height), chance);
  follow(aurora, dt);
}

function turnTo(aurora: Aurora, finger: Aurora['finger']) {
  'worklet';
  aurora.finger = finger;
  aurora.since = { pull: aurora.pull, drag: aurora.drag, age: 0 };
}

/** A finger comes down. Only the first one leads. */
export function touch(aurora: Aurora, id: number, x: number, y: number) {
  'worklet';
  if (aurora.finger) return;
  turnTo(aurora, { id, fromX: x, fromY: y, x, y, far: 0 });
  if (aurora.pull < 0.05) aurora.bend = { x, y };
}

const COLUMNS = 8;
/** Seconds between two chimes. */
const PAUSE = 0.18;

export function slide(aurora: Aurora, id: number, x: number, y: number, { width, height }: PlayArea) {
  'worklet';
  const { finger, rang, seconds } = aurora;
  if (finger?.id !== id) return;
  const { hz } = makeLayout(width, height);
  finger.x = x;
  finger.y = Math.min(y, hz - 10);
  finger.far = Math.max(finger.far, Math.abs(x - finger.fromX) + Math.abs(y - finger.fromY));
  if (!aurora.shimmer || y >= hz) return;
  const column = clamp(Math.floor((COLUMNS * x) / width), 0, COLUMNS - 1);
  if (column === rang.column || seconds - rang.at <= PAUSE) return;
  aurora.rang = { column, at: seconds };
  aurora.events.push({ what: 'chime', column });
}

/** What moves farther than this, in points, is no tap. */
const STILL = 12;

/** The finger goes; `taken` if the system took it away. */
export function letGo(aurora: Aurora, id: number, { width, height }: PlayArea, taken = false) {
  'worklet';
  const { finger } = aurora;
  if (finger?.id !== id) return;
  turnTo(aurora, undefined);
  const { hz, shore } = makeLayout(width, height);
  if (taken || finger.far > STILL || finger.fromY <= hz || finger.fromY >= shore) return;
  aurora.ripple = { x: finger.fromX, y: finger.fromY, age: 0 };
  aurora.events.push({ what: 'ripple' });
}
