import { turnBetween } from '@/kit/numbers/motion';
import { clamp, lerp, rand } from '@/kit/numbers/random';
import { partsOf } from '../../shared/hand/way';
import { type Garden, GONE, isReadyNow, MOST, petalOf, restOf, toFlower } from './garden';
import { heartOf, type Spot } from './places';
import { wayOf } from './sheet';

const GRAINS = 130;
/** Where a grain goes that is shaken off. */
export const FALLS = -2;
/** So far a petal has to be pulled out, in the flower's own measure, until it comes off. */
const PLUCKS = 46;
/** After so many tugs a root lets go that holds on. */
export const TUGS = 3;

/** The petal under a place, or -1. While a finger sweeps, only what is round its letter counts. */
function petalAt({ lettered }: Garden, at: Spot, sweeps: boolean) {
  'worklet';
  const far = Math.hypot(at.x, at.y);
  if (far < (sweeps ? 36 : 27) || far > (sweeps ? 92 : 106)) return -1;
  for (let n = 0; n < lettered.length; n++) {
    if (lettered[n].off) continue;
    if (Math.abs(turnBetween(wayOf(2 * n), Math.atan2(at.y, at.x))) < (sweeps ? 0.42 : 0.62)) return n;
  }
  return -1;
}

function dust(world: Garden, x: number, y: number, wet = false) {
  'worklet';
  if (world.grains.length >= GRAINS) return;
  const [a, b] = [rand(world), rand(world)];
  world.grains.push({ x: x + 7 * (a - 0.5), y: y + 7 * (b - 0.5), vx: 0, vy: 0, to: -1, age: 0, size: 0.6 + 0.7 * rand(world), wet });
}

function choose(world: Garden, petal: number) {
  'worklet';
  const { path, lettered, events } = world;
  if (petal < 0 || petal === path[path.length - 1] || lettered[petal].closed) return;
  if (petal === path[path.length - 2]) {
    path.pop();
    events.push({ what: 'back' });
    return;
  }
  if (path.includes(petal)) return;
  path.push(petal);
  events.push({ what: 'letter', petal, place: path.length - 1 });
  const way = wayOf(2 * petal);
  for (let n = 0; n < 6; n++) dust(world, 62 * Math.cos(way) + 26 * (rand(world) - 0.5), 62 * Math.sin(way) + 26 * (rand(world) - 0.5));
}

/** What lies on the flower goes to the root of a petal, or is shaken off. */
function release(world: Garden, to: number) {
  'worklet';
  for (const grain of world.grains) {
    if (grain.to !== -1) continue;
    grain.to = grain.wet ? FALLS : to;
    grain.age = -0.35 * rand(world);
    const speed = 60 + 130 * rand(world);
    const way = Math.atan2(grain.y, grain.x);
    grain.vx = speed * Math.cos(way);
    grain.vy = speed * Math.sin(way) - 40;
  }
  world.path.length = 0;
  world.tapped = false;
  world.lent = '';
}

function shakeHead(world: Garden) {
  'worklet';
  world.turn.speed += 6;
  for (const petal of world.lettered) petal.bend.speed -= 3;
  for (const petal of world.worded) petal.bend.speed -= 3.6;
  world.events.push({ what: 'shaken' });
}

/** A word that runs over wet petals shakes them dry. */
function shakeDry(world: Garden) {
  'worklet';
  const { path, lettered, events } = world;
  if (!path.some((n) => lettered[n].wet)) return;
  for (const n of path) {
    if (!lettered[n].wet) continue;
    lettered[n].wet = false;
    lettered[n].curl.speed -= 16;
    const way = wayOf(2 * n);
    for (let k = 0; k < 12; k++)
      dust(world, 70 * Math.cos(way) + 50 * (rand(world) - 0.5), 70 * Math.sin(way) + 50 * (rand(world) - 0.5), true);
  }
  const wet = lettered.map((_, n) => n).filter((n) => lettered[n].wet);
  events.push({ what: 'dry', kept: { wet } });
}

export function finish(world: Garden) {
  'worklet';
  const { path, letters, known, worded, events } = world;
  let word = '';
  for (const n of path) word += letters[n];
  const there = worded.findIndex((petal) => petal.word === word);
  if (there >= 0) {
    // It is there already, and says so.
    worded[there].bend.speed += 5;
    worded[there].curl.speed -= 6;
    events.push({ what: 'known' });
    shakeDry(world);
    release(world, FALLS);
  } else if (word.length > 2 && known.includes(word) && worded.length < MOST) {
    worded.push(petalOf(word, worded.length));
    events.push({ what: 'grown', word, kept: { words: worded.map((petal) => petal.word) } });
    if (word.length === letters.length) events.push({ what: 'wide' });
    shakeDry(world);
    release(world, worded.length - 1);
  } else if (word.length > 0) {
    if (word.length > 1) shakeHead(world);
    release(world, FALLS);
  }
}

/** A petal comes off, if those that stay still make a word. */
export function pluck(world: Garden, n: number) {
  'worklet';
  const { letters, lettered, known, worded, events } = world;
  const word = restOf(letters, n, known);
  if (isReadyNow(world)) return;
  if (!word) {
    lettered[n].curl.speed += 14;
    lettered[n].bend.speed += 9;
    events.push({ what: 'holds' });
    return;
  }
  world.letters = letters.slice(0, n) + GONE + letters.slice(n + 1);
  lettered[n].off = 0.001;
  worded.push(petalOf(word, worded.length));
  events.push({ what: 'plucked', word, kept: { letters: world.letters, words: worded.map((petal) => petal.word) } });
}

/** How far a petal gives to whoever pulls at it, from 0 to 1. */
export function pullAt(world: Garden, n: number) {
  'worklet';
  const { finger } = world;
  if (finger?.does !== 'plucks' || finger.petal !== n) return 0;
  const [from, to] = [toFlower(world, finger.fromX, finger.fromY), toFlower(world, finger.x, finger.y)];
  return clamp((Math.hypot(to.x, to.y) - Math.hypot(from.x, from.y)) / PLUCKS, 0, 1);
}

export function touchGarden(world: Garden, id: number, x: number, y: number) {
  'worklet';
  if (world.finger || (world.planted > 0 && world.planted < 1)) return;
  const at = toFlower(world, x, y);
  // In the bed it is only looked at, and so are the others.
  const far = world.planted ? 999 : Math.hypot(at.x, at.y);
  const finger = { id, x, y, fromX: x, fromY: y, lastX: x, lastY: y, speed: 0, petal: -1 };
  if (far < 27 && world.path.length === 0 && isReadyNow(world)) {
    world.finger = { ...finger, does: 'pulls' };
    return;
  }
  if (far > 108) {
    // A flower in the bed comes up to be read, as long as a finger is on it.
    let nearest = 40;
    for (let n = 0; n < world.bed; n++) {
      const heart = heartOf(world.places, n);
      const away = Math.hypot(heart.x - x, heart.y - y);
      if (away < nearest) [nearest, world.reads] = [away, n];
    }
    world.finger = { ...finger, does: 'reads' };
    if (nearest === 40) return;
    world.events.push({ what: 'reads', flower: world.reads });
    world.near = Math.max(world.near, 0.02);
    return;
  }
  // With a word that was tapped together, the heart is its full stop.
  if (far < 27 && world.tapped) return finish(world);
  const petal = petalAt(world, at, false);
  if (world.rule === 'fading') {
    world.finger = { ...finger, does: 'plucks', petal };
    return;
  }
  // A hand that opens petals spells nothing by the way.
  const opens = world.lettered.some(({ closed }) => closed) && (petal < 0 || world.lettered[petal].closed);
  world.finger = { ...finger, does: opens ? 'opens' : 'spells' };
  if (opens) return;
  // Whoever has another word in mind gives the lent letters back.
  if (world.lent && petal >= 0 && !world.path.includes(petal) && world.letters[petal] !== world.lent[world.path.length])
    release(world, FALLS);
  choose(world, petal);
}

export function moveGarden(world: Garden, id: number, x: number, y: number) {
  'worklet';
  const { finger } = world;
  if (finger?.id !== id) return;
  const parts = partsOf(x - finger.x, y - finger.y, 9);
  const [fromX, fromY] = [finger.x, finger.y];
  finger.x = x;
  finger.y = y;
  if (finger.does === 'plucks' && finger.petal >= 0) {
    if (pullAt(world, finger.petal) < 1) return;
    pluck(world, finger.petal);
    finger.petal = -1;
  }
  if (finger.does !== 'spells') return;
  for (let n = 1; n <= parts; n++) {
    const at = toFlower(world, lerp(fromX, x, n / parts), lerp(fromY, y, n / parts));
    if (world.path.length && Math.hypot(at.x, at.y) < 104) dust(world, at.x, at.y);
    choose(world, petalAt(world, at, true));
  }
}

export function leaveGarden(world: Garden, id: number) {
  'worklet';
  const { finger, path } = world;
  if (finger?.id !== id) return;
  world.finger = undefined;
  if (finger.does !== 'spells') return;
  const tap = Math.hypot(finger.x - finger.fromX, finger.y - finger.fromY) < 14;
  if (tap && (path.length === 1 || world.tapped)) world.tapped = true;
  else finish(world);
}

/** The finished flower goes into the bed, also without a hand. */
export function plantFlower(world: Garden) {
  'worklet';
  if (!isReadyNow(world) || world.planted > 0) return;
  world.planted = 0.001;
  world.moves = true;
  world.events.push({ what: 'pulled' });
}

/** One pull at the heart. Some roots hold on, until the others help. */
export function tug(world: Garden) {
  'worklet';
  world.finger = undefined;
  world.tugs++;
  if (world.rule !== 'carrot' || world.tugs >= TUGS) return plantFlower(world);
  world.y.speed += 90;
  world.lean.speed += 3;
  world.moves = true;
  world.events.push({ what: 'holds' });
}

/** A petal that a hint means moves by itself. */
export function stir(world: Garden, petal: number) {
  'worklet';
  if (petal < 0) return;
  world.lettered[petal].bend.speed += 8;
  world.lettered[petal].curl.speed -= 9;
  world.moves = true;
}

/** For whoever plays without a finger: one letter more. */
export function typeLetter(world: Garden, petal: number) {
  'worklet';
  const one = world.lettered[petal];
  world.moves = true;
  if (world.rule === 'fading') return pluck(world, petal);
  if (one.closed) {
    one.closed = false;
    world.events.push({ what: 'opened', kept: { shut: world.lettered.map((_, n) => n).filter((n) => world.lettered[n].closed) } });
    return;
  }
  choose(world, petal);
  world.tapped = true;
}

/** A hint lends the first letters of a word: they are golden, and one goes on from there. With all of them the word grows. */
export function lend(world: Garden, word: string, many: number) {
  'worklet';
  release(world, FALLS);
  for (const letter of word.slice(0, many)) {
    const petal = world.lettered.findIndex((_, n) => world.letters[n] === letter && !world.path.includes(n));
    world.lettered[petal].closed = false;
    choose(world, petal);
  }
  world.tapped = true;
  world.lent = word;
  world.moves = true;
  if (many >= word.length) finish(world);
}
