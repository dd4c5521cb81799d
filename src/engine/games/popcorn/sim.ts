import { approach, towards } from '@/kit/numbers/motion';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { maybeShimmers } from '../../shared/rest/shimmer';
import { stepGiant } from './giant';
import { FLAKE, GRAIN, type Grain, IN, stepPile, tearThreads } from './grains';
import { inKitchen, leadHelper } from './hands';
import { AWAY, POT, POUR } from './place';
import { COUNT, kindOf, signOf, type World } from './world';

/** With fewer than these open, it does not leave its flame. */
const RAW = 0.35 * COUNT;

/** Over the flame the pot slides; pulled up, it comes along, and tips where the box is. */
function movePot(world: World, dt: number) {
  'worklet';
  const { pot, holds, lid, round, bare } = world;
  const { x, y } = inKitchen(world, world.fingerX, world.fingerY);
  if (holds !== 'pot') {
    // Let go in the air, it goes back to its flame, and its lid onto what is left.
    pot.toX = approach(pot.toX, 0, dt, 0.3);
    // No faster than what is in it falls.
    pot.toY = towards(pot.toY, 0, 330 * dt);
    pot.toLean = 0;
    if (!world.lifted || world.inPot < 3) return;
    world.lifted = false;
    world.events.push({ what: 'back' });
    lid.on = true;
    lid.y = -POT.high - 46;
    lid.speed = 0;
    return;
  }
  const up = y + world.offY;
  if (!world.lifted) {
    pot.toX = clamp(x + world.offX, -84, 84);
    pot.toY = clamp(0.25 * up, -14, 0);
    if (up > -64 || world.popped < RAW || (kindOf(round) === 'cob' && bare === 0)) return;
    world.lifted = true;
    world.pressed = false;
    lid.on = false;
    world.events.push({ what: 'lifted' });
  }
  pot.toX = towards(pot.toX, clamp(x + world.offX, -40, POUR.x + 6), 420 * dt);
  // It tips no sooner than it is there, and no faster than one pours.
  const near = smoothstep(POUR.x - 150, POUR.x - 60, pot.toX);
  pot.toY = towards(pot.toY, clamp(up, POUR.y - 12, -40) * (1 - near) + POUR.y * near, 250 * dt);
  const there = smoothstep(40, 8, Math.abs(pot.y - POUR.y)) * smoothstep(0.9, 0.99, world.view);
  const lean = 1.86 * smoothstep(POUR.x - 56, POUR.x - 4, pot.toX) * there;
  pot.toLean = towards(pot.toLean, lean, 0.95 * dt);
}

/** Whoever is lifted out of a closed pot takes the lid along on their head, until it slips off. */
function pushLid({ pot, lid }: World, { x, y }: Grain) {
  'worklet';
  const head = y - pot.y - 18;
  if (!lid.on || Math.abs(x - pot.x) > POT.half || head > lid.y || head < lid.y - 60) return;
  if (head < -POT.high - 70) {
    lid.hit = 2;
    return;
  }
  lid.y = head;
  lid.speed = 0;
}

function moveHand(world: World, dt: number) {
  'worklet';
  const { box, flake, holds } = world;
  movePot(world, dt);
  if (holds === 'box') {
    box.toX = towards(box.toX, clamp(inKitchen(world, world.fingerX, 0).x + world.offX, -150, 150), 900 * dt);
  }
  if (kindOf(world.round) === 'catch' && world.showing > 0) box.toX = towards(box.toX, 0, 160 * dt);
  if (flake) {
    const to = inKitchen(world, world.fingerX, world.fingerY - 34);
    flake.x = approach(flake.x, to.x, dt, 0.04);
    flake.y = approach(flake.y, to.y, dt, 0.04);
    flake.turn = approach(flake.turn, 0, dt, 0.12);
    pushLid(world, flake);
  }
  world.view = approach(world.view, world.lifted ? 1 : 0, dt, world.still ? 0.001 : 0.28);
}

function burst(world: World, grain: Grain) {
  'worklet';
  const { round, pot, popped, puffs, events } = world;
  const own = hash01(popped + 31 * grain.bursts);
  grain.open = 0;
  const leaps = kindOf(round) === 'catch' && grain.at === IN.pot;
  grain.vy -= leaps ? 860 + 70 * own : 360 + 380 * own;
  // Without a lid they leap out, some to this side and then some to the other, so that the box can be there.
  const side = Math.floor(popped / 6) % 2 ? -1 : 1;
  grain.vx += leaps ? (side * (116 + 30 * own) - grain.x) / 1.3 : 260 * (own - 0.5);
  grain.spin = 16 * (own - 0.5);
  if (leaps) grain.at = IN.air;
  world.popped++;
  world.hail += 1;
  if (puffs.length > 10) puffs.shift();
  // Steam finds its way out under the lid.
  puffs.push({ x: pot.x + (grain.x > pot.x ? 0.9 : -0.9) * POT.half, y: pot.y - POT.high - 8, age: 0 });
  events.push({ what: 'pop', x: (grain.x - pot.x) / POT.half, hard: own });
}

/** It is hottest in the middle, and only near the floor: whoever does not shake leaves some at the edge, hard. */
function warm(world: World, dt: number) {
  'worklet';
  const { pot, grains, lifted, lid, round } = world;
  const open = kindOf(round) === 'catch';
  // Nothing bursts, and nothing burns, while nobody is there.
  const flame = lifted || pot.y < -30 || world.idle > 4 || !(lid.on || open) ? 0 : 1;
  for (const grain of grains) {
    if (grain.at === IN.cob) continue;
    if (grain.open >= 0) {
      grain.open += dt;
      // It bursts within a twentieth of a second, and then settles a little.
      if (grain.open < 0.3) grain.radius = GRAIN + (FLAKE - GRAIN) * Math.min(1, grain.open / 0.07);
      continue;
    }
    // Whoever was about to burst still does, also in the box: too early is too early.
    if (grain.at === IN.box && grain.heat > 0.8 * grain.bursts) grain.heat += 0.5 * dt;
    const near = grain.at === IN.pot ? flame * clamp(1.3 + (grain.y - pot.y) / 84, 0, 1) : 0;
    const off = grain.x / 92;
    grain.heat += dt * (open ? flame : near * Math.exp(-off * off) * 1.1 - 0.04);
    if (grain.heat > grain.bursts) burst(world, grain);
  }
  const before = world.hail;
  world.hail *= Math.exp(-1.4 * dt);
  if (world.rare || world.showing > 0 || world.popped < 0.8 * COUNT || before < 0.7 || world.hail >= 0.7) return;
  world.rare = true;
  world.events.push({ what: 'rare' });
}

/** The bare cob swings up and away, and the lid comes down. */
function clearCob(world: World, dt: number) {
  'worklet';
  const { grains, lid } = world;
  if (world.bare === 0 && grains.some(({ at }) => at === IN.cob || at === IN.air)) return;
  if (world.bare === 0) {
    lid.on = true;
    lid.y = -POT.high - 46;
    lid.speed = 0;
  }
  world.bare = world.still ? 1 : approach(world.bare, 1, dt, 0.5);
}

/** Hard ones are found in the dark, one bite after the other. */
function bite(world: World, dt: number) {
  'worklet';
  world.startled = approach(world.startled, 0, dt, 0.35);
  if (world.showing > 5.4 + 2.1 * world.crunched && world.crunched < Math.min(3, world.hard)) {
    world.crunched++;
    world.startled = 1;
    world.events.push({ what: 'crunch' });
  }
}

const HOPS = 74;

/** What has fallen beside the box is not lost on everybody. */
function feedBird(world: World, dt: number) {
  'worklet';
  const { bird, grains, showing, still } = world;
  if (showing < 3) return;
  const crumb = grains.find(({ at, open }) => at === IN.counter && open >= 0);
  const door = AWAY * world.view + 250;
  if (crumb && !bird.here) {
    bird.here = true;
    bird.x = door;
  }
  if (!bird.here) return;
  const to = crumb ? crumb.x + 13 : door;
  bird.x = still ? to : towards(bird.x, to, HOPS * dt);
  bird.hop = bird.x === to ? 0 : bird.hop + dt;
  if (bird.x !== to) return;
  if (!crumb) {
    bird.here = false;
    return;
  }
  bird.pecks += dt;
  if (bird.pecks < 0.9) return;
  bird.pecks = 0;
  crumb.at = IN.gone;
  world.events.push({ what: 'peck' });
}

function begin(world: World) {
  'worklet';
  world.holds = 'nothing';
  world.finger = -1;
  world.events.push({ what: 'full', kept: { done: true, grains: world.grains.map(signOf).join(''), star: world.star } });
}

/** Seconds until the film ends, and who played bows. */
const BOWS = 9.4;

/** When all is in the box, the wall becomes a cinema. */
function watchBox(world: World, dt: number) {
  'worklet';
  const { grains, holds, events, round, giant } = world;
  const kind = kindOf(round);
  let [inPot, inBox, lost, hard, moving] = [0, 0, 0, 0, 0];
  for (const { at, open, vx, vy } of grains) {
    if (at === IN.pot) inPot++;
    else if (at === IN.box) inBox++;
    else if (at === IN.counter || at === IN.gone) lost++;
    if (at === IN.box && open < 0) hard++;
    if (at < IN.counter && Math.abs(vx) + Math.abs(vy) > 90) moving++;
  }
  if (inBox > world.inBox) events.push({ what: 'into-box', count: inBox - world.inBox });
  if (lost > world.lost) events.push({ what: 'lost', count: lost - world.lost });
  world.inPot = inPot;
  world.inBox = inBox;
  world.lost = lost;
  world.hard = hard;
  // None is on the cob or in the air any more.
  const all = kind === 'catch' ? world.popped === COUNT : inPot < 3 && inPot + inBox + lost === COUNT;
  const over = kind === 'giant' ? giant.landed : all && moving < 4 && holds !== 'flake';
  if (over && world.showing === 0) begin(world);
  const before = world.showing;
  if (over || before > 0) world.showing += world.hurries && before < BOWS ? 3 * dt : dt;
  if (before < BOWS && world.showing >= BOWS) events.push({ what: 'bow' });
  world.show = world.still && world.showing > 0 ? 1 : smoothstep(0.5, 2.2, world.showing);
}

/** Once a second it is noted how things stand, if they stand otherwise. */
function note(world: World, dt: number) {
  'worklet';
  const { seconds, showing, grains, events } = world;
  if (showing > 0 || Math.floor(seconds) === Math.floor(seconds - dt)) return;
  const signs = grains.map(signOf).join('');
  if (signs === world.signs) return;
  if (world.signs) events.push({ what: 'changed', kept: { grains: signs } });
  world.signs = signs;
}

export function stepPopcorn(world: World, dt: number) {
  'worklet';
  world.seconds += dt;
  world.idle = world.holds === 'nothing' ? world.idle + dt : 0;
  leadHelper(world, dt);
  moveHand(world, dt);
  warm(world, dt);
  stepPile(world, dt);
  const { lid, pot, events, puffs, round, sticky } = world;
  const kind = kindOf(round);
  if (kind === 'cob') clearCob(world, dt);
  if (kind === 'giant') stepGiant(world, dt);
  if (sticky) {
    const torn = tearThreads(world);
    if (torn > 0) events.push({ what: 'thread', count: torn });
  }
  if (lid.hit > 1.2) events.push({ what: 'knock', hard: Math.min(1, lid.hit / 5) });
  lid.hit = 0;
  const beat = Math.floor(8 * world.seconds) !== Math.floor(8 * (world.seconds - dt));
  if (beat && Math.abs(pot.vx) > 60 && kind !== 'giant') events.push({ what: 'rattle', speed: Math.abs(pot.vx) });
  for (const puff of puffs) puff.age += dt;
  if (puffs.length && puffs[0].age > 1.4) puffs.shift();
  world.duck = approach(world.duck, Math.min(1, Math.abs(pot.vx) / 900), dt, 0.12);
  world.crumpling += (-500 * world.crumple - 13 * world.crumpling) * dt;
  world.crumple += world.crumpling * dt;
  world.off = approach(world.off, lid.on ? 0 : 1, dt, 0.16);
  watchBox(world, dt);
  bite(world, dt);
  feedBird(world, dt);
  note(world, dt);
}

/** Left alone, the flame burns low and steadily, and all lies still. */
export function resting({ idle, showing, grains, bird, helps }: World) {
  'worklet';
  return (
    !maybeShimmers(idle) && helps === 'nothing' && !bird.here && (showing === 0 || showing > 16) && !grains.some(({ at }) => at === IN.air)
  );
}

/** Who was lifted out last plays tonight. */
export function hangPoster(world: World, star: number) {
  'worklet';
  world.poster = star;
}

/** Another evening. */
export function enterKitchen(world: World, next: World) {
  'worklet';
  const { poster, view } = world;
  Object.assign(world, next, { poster, view });
}
