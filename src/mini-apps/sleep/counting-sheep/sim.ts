import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01 } from '@/kit/numbers/random';

/** Where things stand in the meadow, in pixels from the top left. */
export type MeadowLayout = {
  /** The scale of every drawn size. */
  s: number;
  /** The line the sheep walk on. */
  ground: number;
  fenceX: number;
  fenceH: number;
  /** A leap begins and ends so far from the fence. */
  reach: number;
  horizon: number;
  moonX: number;
  moonY: number;
  moonR: number;
};

export function makeLayout({ width, height }: PlayArea): MeadowLayout {
  'worklet';
  const s = clamp(Math.min(width / 390, height / 640), 0.85, 1.3);
  return {
    s,
    ground: 0.77 * height,
    fenceX: 0.52 * width,
    fenceH: 54 * s,
    reach: 62 * s,
    horizon: 0.6 * height,
    moonX: 0.78 * width,
    moonY: 0.15 * height,
    moonR: 30 * s,
  };
}

/** How high above the ground line a sheep's feet come in its leap. */
export function leapHeight({ s, fenceH }: Pick<MeadowLayout, 's' | 'fenceH'>) {
  'worklet';
  return fenceH + 44 * s;
}

/** Where the wool of the highest leap begins. */
export const leapTop = (layout: MeadowLayout) => layout.ground - leapHeight(layout) - 56 * layout.s;

export const KIND_NAMES = ['sheep', 'sheep', 'grey sheep', 'black sheep', 'little lamb', 'golden sheep'];
export const BLACK_SHEEP = 3;
export const LAMB = 4;
export const GOLDEN = 5;

/** What kind of sheep comes as number `id` of a night, the first being 0. */
export function kindFor(id: number) {
  'worklet';
  if (id % 50 === 49) return GOLDEN;
  if (id % 13 === 12) return BLACK_SHEEP;
  const chance = hash01(7.31 * id + 2);
  if (chance < 0.55) return 0;
  if (chance < 0.75) return 1;
  return chance < 0.88 ? 2 : LAMB;
}

/** `phase` is where it is in its trot, in radians. */
export type MeadowSheep = { id: number; x: number; kind: number; phase: number; hopped: boolean; counted: boolean };

export type MeadowEvent = { what: 'hop' } | { what: 'count'; kind: number; count: number; night: number };

export type Meadow = {
  /** Which night it is since the screen opened. */
  night: number;
  /** Seconds since the night began. */
  t: number;
  /** The oldest first. */
  sheep: MeadowSheep[];
  /** How many wait to enter. */
  pending: number;
  nextId: number;
  /** How many have crossed the fence. */
  count: number;
  /** It follows the count slowly: so many stars are lit. */
  shown: number;
  /** Seconds left of the shooting star. */
  shoot: number;
  shootX: number;
  shootY: number;
  events: MeadowEvent[];
};

/** One sheep comes as soon as a night begins. */
export function newMeadow(): Meadow {
  'worklet';
  return { night: 0, t: 0, sheep: [], pending: 1, nextId: 0, count: 0, shown: 0, shoot: 0, shootX: 0, shootY: 0, events: [] };
}

export function newNight(meadow: Meadow, night: number) {
  'worklet';
  Object.assign(meadow, newMeadow(), { night });
}

export const SHOOT_SECONDS = 1.4;
const MOST_PENDING = 6;

export function sendSheep(meadow: Meadow) {
  'worklet';
  meadow.pending = Math.min(MOST_PENDING, meadow.pending + 1);
}

/** Sheep that come on their own leave room for those that are sent. */
export function sendQuietly(meadow: Meadow) {
  'worklet';
  if (meadow.pending === 0 && meadow.sheep.length < 3) meadow.pending = 1;
}

function enter(meadow: Meadow, s: number) {
  'worklet';
  const { sheep, pending, nextId } = meadow;
  if (pending === 0 || (sheep.length > 0 && sheep[sheep.length - 1].x <= 120 * s)) return;
  sheep.push({ id: nextId, x: -60 * s, kind: kindFor(nextId), phase: 0, hopped: false, counted: false });
  meadow.nextId++;
  meadow.pending--;
}

function cross(meadow: Meadow, kind: number, { width, height }: PlayArea) {
  'worklet';
  meadow.count++;
  meadow.events.push({ what: 'count', kind, count: meadow.count, night: meadow.night });
  if (meadow.count % 10 > 0) return;
  meadow.shoot = SHOOT_SECONDS;
  meadow.shootX = width * (0.05 + 0.35 * hash01(meadow.t));
  meadow.shootY = height * (0.04 + 0.14 * hash01(meadow.t + 1));
}

/** Moves the meadow on by `dt` seconds, in place. */
export function stepMeadow(meadow: Meadow, dt: number, area: PlayArea) {
  'worklet';
  const { s, fenceX, reach } = makeLayout(area);
  meadow.t += dt;
  meadow.shown += (meadow.count - meadow.shown) * Math.min(1, 1.2 * dt);
  meadow.shoot = Math.max(0, meadow.shoot - dt);
  enter(meadow, s);
  for (let i = meadow.sheep.length - 1; i >= 0; i--) {
    const sheep = meadow.sheep[i];
    const leaping = Math.abs(sheep.x - fenceX) < reach;
    sheep.x += 62 * s * dt * (leaping ? 1.15 : 1);
    if (!leaping) sheep.phase += 7 * dt;
    if (!sheep.hopped && sheep.x > fenceX - reach) {
      sheep.hopped = true;
      meadow.events.push({ what: 'hop' });
    }
    if (!sheep.counted && sheep.x > fenceX) {
      sheep.counted = true;
      cross(meadow, sheep.kind, area);
    }
    if (sheep.x > area.width + 70 * s) meadow.sheep.splice(i, 1);
  }
}
