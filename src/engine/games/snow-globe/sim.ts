import { approach } from '@/kit/numbers/motion';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { run } from '../../shared/ratchet/ratchet';
import { makeWay, pile, pileBlindly, WHOLE, whirlUp } from './balls';
import { arrives, comesHome, hide, takeNose, type Walker, walkOn } from './folk';
import { type Finger, type Globe, keptOf } from './globe';
import { GLOBE, GROUND, HOUSE, KEY_AT, LEAN } from './looks';
import { DROPS, dropBall, FLAKES, heightAt, heightsOf, lain, letFall, throwUp } from './snow';
import { TUNES } from './tune';
import { AFTERWARDS, CHANGES, type Change, HOUSES, lightsIn, villageOf } from './village';

/** Smoke rises for so long after the last touch, and then lets the picture rest. */
const SMOKES = 40;
/** So long it snows outside. */
export const OUTSIDE = 46;
/** Seconds from one light to the next, late in the evening. */
const DARKENS = 5;

/** All of it goes up: `strength` from 0 to 1, to the left or the right. */
export function shakeGlobe(globe: Globe, strength: number, way: number) {
  'worklet';
  const force = globe.still ? Math.min(strength, 0.25) : strength;
  globe.idle = 0;
  globe.well = Math.min(95, globe.well + 80 * force);
  globe.swirl = clamp(globe.swirl + 1.1 * force * way, -1.8, 1.8);
  if (!globe.still) globe.tilting += 0.75 * force * way;
  if (globe.outside >= 0) globe.gust = Math.min(1, globe.gust + force);
  if (force > 0.2) {
    globe.stirred = true;
    globe.falling = true;
    whirlUp(globe);
  }
  throwUp(globe, force, way, globe.time);
  globe.floating = FLAKES;
  globe.events.push({ what: 'shaken', force, kept: keptOf(globe) });
}

/** Shaken together with the phone. */
export function shakePhone(globe: Globe) {
  'worklet';
  shakeGlobe(globe, 0.9, globe.swirl < 0 ? 1 : -1);
}

/** Half a turn of the key. */
export function windKey(globe: Globe) {
  'worklet';
  globe.idle = 0;
  globe.winding += Math.PI;
}

/** For those who don't drag: the village turns on by an eighth. */
export function lookRound(globe: Globe) {
  'worklet';
  globe.idle = 0;
  if (globe.still) globe.turn += Math.PI / 4;
  else globe.spin += 1.1;
}

export function setLate(globe: Globe, late: boolean) {
  'worklet';
  globe.late = late;
}

function arrive(globe: Globe, walker: Walker, how: ReturnType<typeof walkOn>) {
  'worklet';
  if (how === 'steps') globe.events.push({ what: 'step', who: walker.who });
  const { errand } = walker;
  if (errand && walker.way.length <= errand.left) {
    walker.errand = undefined;
    globe.thief = errand.what === 'takes';
    globe.events.push({ what: globe.thief ? 'stolen' : 'nose', kept: keptOf(globe) });
  }
  if (how !== 'arrives') return;
  if (walker.home < 0) return;
  walker.home = -2;
  globe.waits = -1;
  globe.village = villageOf(globe.changes, globe.out);
  globe.events.push({ what: 'home' });
}

/** How far the village has to be turned so that a change is in sight; as far as it is, if one sees it anyway or shall look for it. */
function turnTo(change: Change | undefined, turn: number) {
  'worklet';
  const house = change && 'house' in change ? HOUSES[change.house] : undefined;
  // A light is seen by whoever stands before the door.
  const door = house && change?.what === 'light' ? (house.turn * Math.PI) / 12 : undefined;
  const place = change && 'x' in change ? change : house;
  if (!place) return turn;
  const [x, z] = door === undefined ? [place.x, place.z] : [Math.sin(door), -Math.cos(door)];
  const by = Math.atan2(x, z) + Math.PI - turn;
  const least = Math.atan2(Math.sin(by), Math.cos(by));
  return Math.abs(least) < 1.1 ? turn : turn + least - 0.5 * Math.sign(least);
}

/** What a fall has changed. Whoever lives outside has moved on, too. */
export function changeVillage(globe: Globe) {
  'worklet';
  globe.stirred = false;
  globe.found = 0;
  globe.falls++;
  const { falls } = globe;
  const change = CHANGES[globe.changes];
  const turn = turnTo(change, globe.turn);
  if (globe.still) globe.turn = turn;
  else if (turn !== globe.turn) globe.shows = turn;
  if (change) {
    globe.changes++;
    globe.since = 0;
    globe.newest = change.what === 'house' ? 'house' : 'x' in change ? 'thing' : 'light';
  }
  const comes = change?.what === 'light' && globe.out === 0;
  globe.waits = comes ? change.house : -1;
  globe.village = villageOf(globe.changes - (comes ? 1 : 0), globe.out);
  globe.heights = heightsOf(globe.changes);
  makeWay(globe);
  const { village, walkers } = globe;
  for (const [n, walker] of walkers.entries()) hide(walker, village, turn, 5 * falls + n);
  if (comes) walkers.push(comesHome(change.house));
  else if (change?.what === 'hare' || change?.what === 'fox') walkers.push(arrives(change.what, village, turn, 5 * falls + walkers.length));
  // Now and then the hare takes the nose again.
  const steals =
    change?.what === 'theft' || (!globe.thief && falls % 5 === 4 && CHANGES.findIndex(({ what }) => what === 'theft') < globe.changes);
  if (steals) {
    const hare = walkers.find(({ who }) => who === 'hare');
    if (hare) takeNose(hare, village, turn, 5 * falls);
  }
  if (globe.still) for (const walker of walkers) while (walker.way.length) arrive(globe, walker, walkOn(walker, 0.2, globe.prints));
  const say = steals && !change ? 'He had a nose a moment ago.' : (change?.say ?? AFTERWARDS[falls % AFTERWARDS.length]);
  globe.events.push({ what: 'changed', say, kept: keptOf(globe) });
}

function letGo(globe: Globe, { speedX, speedY }: Finger) {
  'worklet';
  globe.finger = undefined;
  globe.spin = clamp(speedX, -2.4, 2.4);
  const force = smoothstep(1.1, 4.6, Math.sqrt(speedX * speedX + speedY * speedY));
  if (force > 0.04) shakeGlobe(globe, force, speedX < 0 ? -1 : 1);
}

/** A finger that rests on the glass for so long, within so many points, gathers snow. */
const GATHERS = { seconds: 0.45, points: 9 };
/** From so far away snow that lies comes, too. */
const TAKES = 44;
/** So far in front of the middle. */
const BEFORE = -30;

function tellPiled(globe: Globe, balls: number) {
  'worklet';
  if (balls) globe.events.push({ what: 'piled', balls, kept: keptOf(globe) });
}

/** For those who don't see where to let it drop. */
export function dropBlindly(globe: Globe) {
  'worklet';
  globe.idle = 0;
  tellPiled(globe, pileBlindly(globe));
}

/** Flakes come to the finger from ever further away, and go with it; let go, they drop, and somebody may look who it was. */
function gatherSnow(globe: Globe, { x, y, seconds, left }: Finger) {
  'worklet';
  const { turn, heights, village, awake } = globe;
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  const within = Math.min(1, (GLOBE.radius - 50) / Math.sqrt(x * x + (y + GLOBE.up) ** 2));
  const [across, down] = [x * within, (y + GLOBE.up) * within - GLOBE.up];
  const [bx, bz] = [across * cos + BEFORE * sin, BEFORE * cos - across * sin];
  const high = Math.max(heightAt(heights, bx, bz) + 24, (-down - LEAN * BEFORE) / 0.96);
  const reach = 60 + 170 * (seconds - GATHERS.seconds);
  // With little snow in the air, or a snowman that wants a head, more and more of what lies comes up again.
  const lifts = globe.floating < 0.3 * FLAKES || globe.heaps.some(({ balls }) => balls < WHOLE);
  globe.ball = { x: bx, y: high, z: bz, reach, takes: lifts ? reach : TAKES };
  if (!left) return;
  globe.finger = undefined;
  const many = dropBall(globe);
  globe.events.push({ what: 'drops', many });
  tellPiled(globe, pile(globe, bx, bz, many, (high - heightAt(heights, bx, bz)) / DROPS));
  for (const [i, { at }] of village.houses.entries()) if ((at.x - bx) ** 2 + (at.z - bz) ** 2 < (56 * at.size) ** 2) awake[i] = 4;
}

/** The village follows the finger; the water comes after it. */
function followFinger(globe: Globe, finger: Finger, dt: number) {
  'worklet';
  const { x, y, lastX, lastY, on } = finger;
  finger.seconds += dt;
  finger.lastX = x;
  finger.lastY = y;
  globe.shows = undefined;
  if (on === 'key') {
    // Either way round it is wound: only what goes on counts.
    const from = Math.atan2(lastY - KEY_AT, lastX);
    const by = Math.atan2(y - KEY_AT, x) - from;
    globe.winding += Math.min(0.9, Math.abs(Math.atan2(Math.sin(by), Math.cos(by))));
    if (finger.left) globe.finger = undefined;
    return;
  }
  const rests = (x - finger.fromX) ** 2 + (y - finger.fromY) ** 2 < GATHERS.points ** 2 && x * x + (y + GLOBE.up) ** 2 < GLOBE.radius ** 2;
  if (!finger.gathers && !finger.left && rests && finger.seconds > GATHERS.seconds) {
    finger.gathers = true;
    globe.gathered = true;
    globe.events.push({ what: 'gathers' });
  }
  if (finger.gathers) return gatherSnow(globe, finger);
  const [byX, byY] = [(x - lastX) / GROUND, (y - lastY) / GROUND];
  // Rubbed to and fro, it is shaken.
  if (byX * finger.speedX + byY * finger.speedY < 0) {
    if (finger.fastest > 2.2) shakeGlobe(globe, Math.min(0.7, 0.1 * finger.fastest), byX < 0 ? -1 : 1);
    finger.fastest = 0;
  }
  if (!finger.left || byX || byY) {
    const give = 1 - Math.exp(-dt / 0.028);
    finger.speedX += (byX / dt - finger.speedX) * give;
    finger.speedY += (byY / dt - finger.speedY) * give;
  }
  finger.fastest = Math.max(finger.fastest, Math.sqrt(finger.speedX ** 2 + finger.speedY ** 2));
  globe.turn += byX;
  globe.swirl = clamp(globe.swirl - 0.5 * byX, -1.8, 1.8);
  if (finger.left) letGo(globe, finger);
}

/** The spring turns the village and plucks the comb, slower and slower. Each turn of the key goes a little harder. */
function playTune(globe: Globe, dt: number) {
  'worklet';
  const { ratchet, events } = globe;
  const by = Math.min(globe.winding, 8 * dt);
  globe.winding -= by;
  if (by > 0) {
    const teeth = run(ratchet, 2.4 * by, dt);
    if (globe.wound < 0.985) {
      globe.key += by;
      globe.wound = Math.min(1, globe.wound + (by / 15) * (1.2 - globe.wound));
      if (teeth) events.push({ what: 'teeth', pace: ratchet.pace });
      if (globe.wound >= 0.985) events.push({ what: 'wound-up' });
    }
    return;
  }
  if (globe.wound <= 0) return;
  globe.wound = Math.max(0, globe.wound - dt * (0.008 + 0.024 * globe.wound));
  globe.key -= 2.6 * globe.wound * dt;
  const tune = TUNES[globe.tune % TUNES.length];
  const before = globe.beat;
  globe.beat += dt * tune.pace * (0.34 + 0.66 * Math.sqrt(globe.wound));
  for (const [at, pitch, loud] of tune.tones) if (at >= before && at < globe.beat) events.push({ what: 'note', pitch, loud });
  if (globe.beat >= tune.beats) {
    globe.beat = 0;
    globe.tune++;
  }
  if (globe.wound === 0) events.push({ what: 'run-down', kept: keptOf(globe) });
}

function turnVillage(globe: Globe, dt: number) {
  'worklet';
  const music = globe.winding > 0 ? 0 : 0.28 * Math.sqrt(globe.wound);
  const before = globe.spin;
  const left = (globe.shows ?? globe.turn) - globe.turn;
  if (Math.abs(left) < 0.05) globe.shows = undefined;
  globe.spin = approach(
    before,
    globe.shows === undefined ? music : clamp(0.9 * left, -0.6, 0.6),
    dt,
    globe.shows === undefined ? 0.9 : 0.35,
  );
  globe.swirl -= (globe.spin - before) * 0.8;
  globe.turn += globe.spin * dt;
  if (music > 0 || globe.shows !== undefined || Math.abs(globe.spin) > 0.06) return;
  // It comes to rest in one of the views that the houses have.
  const step = (2 * Math.PI) / HOUSE.turns;
  globe.turn = approach(globe.turn, Math.round(globe.turn / step) * step, dt, 0.4);
}

/** The lights go out one by one, once the snow thins. */
function goToBed(globe: Globe, dt: number) {
  'worklet';
  if (!globe.late || globe.cover < 0.5 || globe.falls === 0) return;
  if (lightsIn(globe.village) === 0) return;
  globe.nextOut -= dt;
  if (globe.nextOut > 0) return;
  globe.nextOut = DARKENS;
  globe.out++;
  globe.village = villageOf(globe.changes, globe.out);
  globe.events.push({ what: lightsIn(globe.village) ? 'falls' : 'asleep', kept: keptOf(globe) });
}

export function resting({
  finger,
  floating,
  wound,
  winding,
  spin,
  turn,
  tilting,
  outside,
  idle,
  village,
  walkers,
  startled,
  awake,
  late,
  cover,
  since,
  heaps,
}: Globe) {
  'worklet';
  const step = (2 * Math.PI) / HOUSE.turns;
  return (
    !finger &&
    floating === 0 &&
    cover === 1 &&
    wound === 0 &&
    winding === 0 &&
    spin === 0 &&
    tilting === 0 &&
    outside < 0 &&
    startled === 0 &&
    since > 5 &&
    Math.abs(turn / step - Math.round(turn / step)) < 0.01 &&
    (idle > SMOKES || !village.houses.some(({ smokes }) => smokes)) &&
    !(late && lightsIn(village) > 0 && idle < 60) &&
    walkers.every(({ way, awake }) => way.length === 0 && awake === 0) &&
    awake.every((seconds) => !seconds) &&
    heaps.every(({ since }) => since > 1)
  );
}

export function stepGlobe(globe: Globe, dt: number) {
  'worklet';
  const { finger, events, walkers } = globe;
  globe.time += dt;
  globe.since += dt;
  globe.idle = finger ? 0 : globe.idle + dt;
  if (finger) followFinger(globe, finger, dt);
  else turnVillage(globe, dt);
  playTune(globe, dt);
  globe.swirl = approach(globe.swirl, 0, dt, 6);
  globe.well = approach(globe.well, 0, dt, 3.4);
  globe.startled = approach(globe.startled, 0, dt, 1.6);
  globe.gust = approach(globe.gust, 0, dt, 2.2);
  const before = globe.tilt;
  globe.tilting += (-90 * globe.tilt - 5.5 * globe.tilting) * dt;
  globe.tilt += globe.tilting * dt;
  if (before * globe.tilt < 0 && Math.abs(globe.tilting) > 0.05) events.push({ what: 'foot', speed: Math.abs(globe.tilting) });
  if (Math.abs(globe.tilt) < 2e-4 && Math.abs(globe.tilting) < 2e-3) globe.tilt = globe.tilting = 0;

  letFall(globe, dt, globe.time);
  const lies = lain(globe.floating);
  globe.cover = approach(globe.cover, lies, dt, lies < globe.cover ? 0.5 : 5);
  if (globe.cover < 0.2 && globe.stirred) {
    // Under new snow the old prints are gone, and what was bare is white again.
    globe.prints.length = 0;
    globe.roofs.length = 0;
    globe.bare.length = 0;
  }
  for (const heap of globe.heaps) heap.since += dt;
  for (let i = 0; i < globe.awake.length; i++) globe.awake[i] = Math.max(0, (globe.awake[i] ?? 0) - dt);
  for (const walker of walkers) arrive(globe, walker, walkOn(walker, dt, globe.prints));
  if (walkers.some(({ home }) => home === -2)) globe.walkers = walkers.filter(({ home }) => home !== -2);

  if (globe.outside >= 0) globe.outside += dt;
  if (globe.outside > OUTSIDE) globe.outside = -1;
  // When the snow thins, something small has changed, and it begins to snow outside.
  if (globe.stirred && globe.floating < 0.45 * FLAKES && globe.well < 7) {
    changeVillage(globe);
    if (globe.outside < 0) globe.outside = 0;
  }
  goToBed(globe, dt);
  if (globe.floating > 0 && globe.time > globe.keptAt + 3) {
    globe.keptAt = globe.time;
    events.push({ what: globe.gathered ? 'falls' : 'waits', kept: keptOf(globe) });
  }
  if (globe.falling && globe.floating === 0) {
    globe.falling = false;
    events.push({ what: 'settled', kept: keptOf(globe) });
  }
  if (resting(globe)) events.push({ what: 'stopped', kept: keptOf(globe) });
}

/** How strongly the chimneys smoke. */
export function smokeOf({ idle }: Globe) {
  'worklet';
  return smoothstep(SMOKES, SMOKES - 9, idle);
}
