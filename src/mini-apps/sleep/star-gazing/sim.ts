import type { PlayArea } from '@/kit/frame/area';
import { clamp, type Rand } from '@/kit/numbers/random';
import { makeBasis, project } from './projection';
import { HOUR, STARS } from './sky';

type Glide = {
  /** From where, and how far it goes. */
  ra: readonly [from: number, by: number];
  dec: readonly [from: number, by: number];
  zoom: readonly [from: number, by: number];
  seconds: number;
  /** From 0 to 1. */
  done: number;
};

/** The shooting star: where it began, its speed in points a second, for how long it has flown and how long it lives. */
export type ShootingStar = { sx: number; sy: number; vx: number; vy: number; age: number; life: number };

export type SkyEvent = { what: 'wish' } | { what: 'star'; i: number } | { what: 'nothing' };

export type Sky = ShootingStar & {
  /** Where the eye looks, in radians. `ra` goes on over whole turns. */
  ra: number;
  dec: number;
  zoom: number;
  /** How far the sky has turned since the screen opened, and how fast it does, in radians and a second. */
  drift: number;
  speed: number;
  /** Seconds since the screen opened. */
  t: number;
  /** Seconds until the next shooting star. */
  next: number;
  /** The drag's own record: how far the finger has gone, and how wide the hours lay where it began. */
  dragX: number;
  dragY: number;
  spread: number;
  /** What is left of a drag's speed, in points a second. */
  flingX: number;
  flingY: number;
  /** The pinch's own record: the zoom at its beginning. */
  pinched: number;
  glide?: Glide;
  /** The chosen star's place in `STARS`, or -1. */
  sel: number;
  lines: boolean;
  names: boolean;
  milky: boolean;
  events: SkyEvent[];
};

const J2000 = Date.UTC(2000, 0, 1, 12);
const DAY = 86_400_000;

/** The right ascension overhead, in radians, at a moment and in a time zone: so many minutes east of Greenwich. */
export function tonightRa(now = Date.now(), eastMinutes = -new Date(now).getTimezoneOffset()) {
  const days = (now - J2000) / DAY;
  const hours = (18.697374558 + 24.06570982441908 * days + eastMinutes / 60) % 24;
  return ((hours + 24) % 24) * HOUR;
}

/** Only the time zone says where on Earth one is: the view opens straight up from 45° north. */
export function newSky(ra = tonightRa()): Sky {
  return {
    ...{ ra, dec: Math.PI / 4, zoom: 1, drift: 0, speed: 0, t: 0 },
    ...{ sx: 0, sy: 0, vx: 0, vy: 0, age: 9, life: 1, next: 6 },
    ...{ dragX: 0, dragY: 0, spread: 1, flingX: 0, flingY: 0, pinched: 1 },
    ...{ sel: -1, lines: true, names: true, milky: true, events: [] },
  };
}

/** Half the height of the screen is so much of the projection: about 50°. */
const HALF_VIEW = 0.93;

/** Points for one unit of the projection. */
function scaleOf({ zoom }: Pick<Sky, 'zoom'>, { height }: PlayArea) {
  'worklet';
  return (zoom * 0.5 * height) / HALF_VIEW;
}

/** The middle of the view, as a share of the height. */
const MIDDLE = 0.46;
/** What a star's card takes at the bottom, in points. */
const CARD = 260;

export function basisOf(sky: Pick<Sky, 'ra' | 'drift' | 'dec' | 'zoom'>, area: PlayArea) {
  'worklet';
  return makeBasis(sky.ra + sky.drift, sky.dec, scaleOf(sky, area), area.width / 2, MIDDLE * area.height);
}

// Looking around

const HIGHEST = 1.45;
const HIGHEST_GLIDE = 1.4;

/** Moves the sky along with a finger. */
function slide(sky: Sky, dx: number, dy: number, area: PlayArea) {
  'worklet';
  const scale = scaleOf(sky, area);
  sky.ra += dx / (scale * sky.spread);
  sky.dec = clamp(sky.dec + dy / scale, -HIGHEST, HIGHEST);
}

/** A finger on the glass holds what still coasts. */
export function hold(sky: Sky) {
  'worklet';
  sky.flingX = 0;
  sky.flingY = 0;
}

/** Near the poles the hours lie close together: a finger turns the sky faster there. */
function spreadAt(dec: number) {
  'worklet';
  return Math.max(0.3, Math.cos(dec));
}

/** A finger has gone so far already when it is known to drag. */
export function startDrag(sky: Sky, x: number, y: number) {
  'worklet';
  hold(sky);
  sky.glide = undefined;
  sky.spread = spreadAt(sky.dec);
  sky.dragX = x;
  sky.dragY = y;
}

/** Takes how far the finger has gone in all, and moves by what is new: a zoom on the way shifts nothing. */
export function drag(sky: Sky, x: number, y: number, area: PlayArea) {
  'worklet';
  slide(sky, x - sky.dragX, y - sky.dragY, area);
  sky.dragX = x;
  sky.dragY = y;
}

export function endDrag(sky: Sky, velocityX: number, velocityY: number) {
  'worklet';
  sky.spread = spreadAt(sky.dec);
  sky.flingX = velocityX;
  sky.flingY = velocityY;
}

export function startPinch(sky: Sky) {
  'worklet';
  sky.glide = undefined;
  sky.pinched = sky.zoom;
}

export function pinch(sky: Sky, factor: number) {
  'worklet';
  sky.zoom = clamp(sky.pinched * factor, 0.6, 3.2);
}

const TURN = 2 * Math.PI;

/** Flies to a place in the sky, the shorter way around. */
export function glideTo(sky: Sky, ra: number, dec: number, zoom: number, seconds: number) {
  'worklet';
  const way = ra - sky.drift - sky.ra + Math.PI;
  const by = way - TURN * Math.floor(way / TURN) - Math.PI;
  hold(sky);
  sky.glide = {
    ra: [sky.ra, by],
    dec: [sky.dec, clamp(dec, -HIGHEST_GLIDE, HIGHEST_GLIDE) - sky.dec],
    zoom: [sky.zoom, zoom - sky.zoom],
    seconds,
    done: 0,
  };
}

/** Flies to where a place stands in the middle above the card, so that its whole figure can be seen. */
export function showAboveCard(sky: Sky, ra: number, dec: number, zoom: number, seconds: number, area: PlayArea) {
  'worklet';
  const middle = Math.max(0.25 * area.height, (area.height - CARD) / 2);
  const up = (MIDDLE * area.height - middle) / scaleOf({ zoom }, area);
  glideTo(sky, ra, dec - 2 * Math.atan(up / 2), zoom, seconds);
}

function easeInOut(t: number) {
  'worklet';
  return t < 0.5 ? 4 * t ** 3 : 1 - 4 * (1 - t) ** 3;
}

function stepGlide(sky: Sky, glide: Glide, dt: number) {
  'worklet';
  glide.done = Math.min(1, glide.done + dt / glide.seconds);
  const part = easeInOut(glide.done);
  sky.ra = glide.ra[0] + part * glide.ra[1];
  sky.dec = glide.dec[0] + part * glide.dec[1];
  sky.zoom = glide.zoom[0] + part * glide.zoom[1];
  if (glide.done === 1) sky.glide = undefined;
}

/** What is left of a fling's speed after a millisecond. */
const COAST = 0.994;
/** In points a second: slower than this nobody sees it move. */
const STILL = 3;

function stepFling(sky: Sky, dt: number, area: PlayArea) {
  'worklet';
  const speed = Math.hypot(sky.flingX, sky.flingY);
  if (speed === 0) return;
  // The whole way of this frame, not its first speed: on slow phones it goes as far as on fast ones.
  const left = COAST ** (1000 * dt);
  const seconds = (left - 1) / (1000 * Math.log(COAST));
  slide(sky, sky.flingX * seconds, sky.flingY * seconds, area);
  sky.flingX = speed * left > STILL ? sky.flingX * left : 0;
  sky.flingY = speed * left > STILL ? sky.flingY * left : 0;
}

// What happens by itself

function shoot(sky: Sky, { width, height }: PlayArea, chance: Rand) {
  'worklet';
  sky.next = 7 + 12 * chance();
  sky.age = 0;
  sky.life = 0.9 + 0.6 * chance();
  sky.sx = width * (0.1 + 0.8 * chance());
  sky.sy = height * (0.05 + 0.4 * chance());
  const heading = (chance() < 0.5 ? 0.35 : Math.PI - 0.35) + 0.5 * (chance() - 0.5);
  const speed = Math.max(width, height) * (0.45 + 0.3 * chance());
  sky.vx = speed * Math.cos(heading);
  sky.vy = speed * Math.sin(heading);
}

/** Moves the sky on by `dt` seconds, in place. */
export function stepSky(sky: Sky, dt: number, area: PlayArea, chance: Rand = Math.random) {
  'worklet';
  sky.t += dt;
  sky.drift += sky.speed * dt;
  if (sky.glide) stepGlide(sky, sky.glide, dt);
  else stepFling(sky, dt, area);
  sky.age += dt;
  sky.next -= dt;
  if (sky.next <= 0) shoot(sky, area, chance);
}

// A tap

/** Below it there are trees and ground, as a share of the height. */
const GROUND = 0.88;
const WISH_REACH = 56;
const STAR_REACH = 34;

function meetsShootingStar({ sx, sy, vx, vy, age, life }: ShootingStar, x: number, y: number) {
  'worklet';
  return age < life && Math.hypot(sx + vx * age - x, sy + vy * age - y) < WISH_REACH;
}

/** The star that a finger means, as its place in `STARS`, or -1. Bright ones reach further. */
export function starAt(sky: Sky, x: number, y: number, area: PlayArea) {
  'worklet';
  const basis = basisOf(sky, area);
  const at = [0, 0, 0];
  let best = STAR_REACH;
  let found = -1;
  for (let i = 0; i < STARS.length; i++) {
    const star = STARS[i];
    if (!project(basis, star.x, star.y, star.z, at) || at[2] < -0.2) continue;
    const score = Math.hypot(at[0] - x, at[1] - y) - 3 * Math.max(0, 3 - star.mag);
    if (score >= best) continue;
    best = score;
    found = i;
  }
  return found;
}

/** Below it a card hides a star or half its figure, as a share of the height. */
const COVERED = 0.4;

/** Answers a tap. A star that its card would cover comes up above it. */
export function tapSky(sky: Sky, x: number, y: number, area: PlayArea) {
  'worklet';
  if (y > GROUND * area.height) return;
  if (meetsShootingStar(sky, x, y)) {
    sky.events.push({ what: 'wish' });
    return;
  }
  const i = starAt(sky, x, y, area);
  sky.events.push(i < 0 ? { what: 'nothing' } : { what: 'star', i });
  if (i < 0) return;
  const star = STARS[i];
  const at = [0, 0, 0];
  project(basisOf(sky, area), star.x, star.y, star.z, at);
  if (at[1] > COVERED * area.height) showAboveCard(sky, star.ra, star.dec, sky.zoom, 0.9, area);
}
