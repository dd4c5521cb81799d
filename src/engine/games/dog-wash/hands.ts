/*
 * Turns a finger, or a helping hand that moves by itself, into changes of the world. Touches and
 * help only set where the hand should go; `work` then eases it there step by step and passes the
 * stretch it covered to lathering, wiping, drying, combing or rinsing, as the phase asks. Hand,
 * drops and shower are in room coordinates, while tufts, foam and running water are in those of
 * the head, so `headFrame` must come between them. `hand.id` is set only for a real finger, which
 * takes precedence over help.
 */
import { clamp, lerp, rand } from '@/kit/numbers/random';
import { partsOf } from '../../shared/hand/way';
import { HEAD, type Tuft } from './fur';
import { enter, keepDog, often } from './notes';
import type { Lump, World } from './world';

const MOST_LUMPS = 84;
export const MOST_RUNS = 90;

/** From the room to his head, which leans. */
export function headFrame({ head }: World, x: number, y: number) {
  'worklet';
  // Turns the point back by the roll about a pivot 92 below the head's middle. With the head at 0,
  // 0 and a quarter turn of roll, the room's 92, 92 becomes 0, 0.
  const [cos, sin] = [Math.cos(head.roll), Math.sin(head.roll)];
  const dx = x - head.x;
  const dy = y - head.y - 92;
  return { x: dx * cos + dy * sin, y: dy * cos - dx * sin + 92 };
}

/**
 * Expects head coordinates. Besides the widened oval of the head, an upright oval on either side
 * counts, mirrored by `Math.abs`: 120, 12 lies outside the first (120 / 107) but inside the second
 * (20 / 34).
 */
export const onHim = (x: number, y: number) => {
  'worklet';
  return Math.hypot(x / (HEAD.x + 12), y / (HEAD.y + 10)) < 1 || Math.hypot((Math.abs(x) - 100) / 34, (y - 12) / 82) < 1;
};

/** Whether a touch there means the shower on its hook. */
function onShower({ phase, tool }: World, x: number, y: number) {
  'worklet';
  return phase === 'suds' && tool.out > 0.5 && Math.hypot(x - tool.x - 10, y - tool.y + 20) < 64;
}

function take(world: World, x: number, y: number) {
  'worklet';
  // Place and goal are set to the same point, so the first step sees no movement. Otherwise a
  // stroke would run across him from where the hand last was.
  Object.assign(world.hand, { down: true, x, y, toX: x, toY: y, vx: 0, vy: 0, away: 0 });
  // the hat is ready when you say so: take the shower
  if (onShower(world, x, y)) {
    enter(world, 'rinse');
    world.events.push({ what: 'shower' });
  }
  // he hears you before he feels you
  for (const ear of world.ears) ear.perk = 1;
  world.tail.glad = 1;
  world.eye.drowsy = 0;
  world.events.push({ what: 'touch' });
}

export function touchDog(world: World, id: number, px: number, py: number) {
  'worklet';
  const { hand, place } = world;
  // One finger at a time: a second is ignored until the first has left. Help leaves the id
  // undefined, so a finger can take over from it at once.
  if (hand.id !== undefined) return;
  world.helped = undefined;
  hand.id = id;
  take(world, (px - place.x) / place.scale, (py - place.y) / place.scale);
}

export function moveDog({ hand, place }: World, id: number, px: number, py: number) {
  'worklet';
  if (hand.id !== id) return;
  hand.toX = (px - place.x) / place.scale;
  hand.toY = (py - place.y) / place.scale;
}

function letGo(world: World) {
  'worklet';
  // The hand is released before `keepDog` is called, so that it finds no finger in the world.
  Object.assign(world.hand, { id: undefined, down: false, vx: 0, vy: 0 });
  keepDog(world);
}

export function leaveDog(world: World, id: number) {
  'worklet';
  if (world.hand.id === id) letGo(world);
}

/** Where a helping hand is now: in circles for suds and towel, from side to side for water and glass. */
function helpingAt({ helped, phase, view }: World) {
  'worklet';
  const t = helped?.since ?? 0;
  if (phase === 'rinse') return { x: 112 * Math.sin(2.4 * t), y: -74 + 8 * Math.sin(5 * t) };
  if (phase === 'wipe') {
    // Goes from 0 to 1 and back. The bottom is reached when 0.45 * t is pi, at about 7, within the
    // 9 that help lasts in this phase.
    const down = 0.5 - 0.5 * Math.cos(0.45 * t);
    return { x: 0.5 * (view.left + view.right) + 0.5 * (view.right - view.left) * Math.sin(9 * t), y: lerp(view.top, view.bottom, down) };
  }
  if (phase === 'suds') {
    // The two speeds below differ, so the path wanders over the whole patch instead of repeating
    // one loop.
    const [x, y, wide, high] = helped?.beard ? [0, 96, 62, 18] : [0, -74, 66, 26];
    return { x: x + wide * Math.sin(6.1 * t), y: y + high * Math.cos(9.7 * t) };
  }
  return { x: 84 * Math.sin(3.7 * t), y: 8 + 84 * Math.sin(2.3 * t) };
}

/** For somebody who can't see where to put a hand: one does for them what is to be done now. */
export function helpDog(world: World, beard: boolean) {
  'worklet';
  if (world.hand.id !== undefined || world.phase === 'shake') return;
  world.helped = { since: 0, beard };
  const { x, y } = helpingAt(world);
  take(world, x, y);
}

export function takeShower(world: World) {
  'worklet';
  if (world.hand.id !== undefined) return;
  // The phase must change first: `helpDog` picks its path from it.
  enter(world, 'rinse');
  world.events.push({ what: 'shower' });
  helpDog(world, false);
}

const HELPS_FOR = { suds: 7, rinse: 12, shake: 0, wipe: 9, towel: 14, fluffy: 2.5 } as const;

export function help(world: World, dt: number) {
  'worklet';
  const { helped, hand } = world;
  if (!helped) return;
  const { phase, since } = world;
  helped.since += dt;
  // what was asked for is done, or the next thing is not what was asked for
  if (helped.since > HELPS_FOR[phase] || (since < 0.1 && helped.since > 0.3)) {
    // The 0.3 spares help that began together with the phase, as from `takeShower`: by the time it
    // has run so long, the phase is older than 0.1.
    world.helped = undefined;
    letGo(world);
    return;
  }
  const { x, y } = helpingAt(world);
  hand.toX = x;
  hand.toY = y;
}

/** Hair bends under a hand, and springs back. */
function comb({ tufts }: World, x: number, y: number, dx: number, dy: number) {
  'worklet';
  for (const tuft of tufts) {
    const far = (tuft.sx - x) ** 2 + (tuft.sy - y) ** 2;
    if (far > 1600) continue;
    // Compared as squares to spare a root: 1600 is 40 points. A tuft 20 away gets 0.75 * 0.07, so
    // a stroke of 10 bends it by 0.525.
    const near = (1 - far / 1600) * 0.07;
    tuft.bentX = clamp(tuft.bentX + dx * near, -0.9, 0.9);
    tuft.bentY = clamp(tuft.bentY + dy * near, -0.9, 0.9);
  }
}

/** How dirty he is there. */
export function mudAt({ tufts }: World, x: number, y: number) {
  'worklet';
  let mud = 0;
  // The nearest tuft within 30 points decides; with none so close the answer is 0.
  let closest = 900;
  for (const tuft of tufts) {
    const far = (tuft.sx - x) ** 2 + (tuft.sy - y) ** 2;
    if (far >= closest) continue;
    closest = far;
    mud = tuft.mud;
  }
  return mud;
}

/** Shampoo foams up where it is rubbed; foam that is there already goes along with the hand. */
function lather(world: World, x: number, y: number, dx: number, dy: number) {
  'worklet';
  const { lumps } = world;
  const moved = Math.hypot(dx, dy);
  let nearest: Lump | undefined;
  let least = 15;
  for (const lump of lumps) {
    if (lump.falling) continue;
    const far = Math.hypot(lump.x - x, lump.y - y);
    if (far < least) {
      least = far;
      nearest = lump;
    }
    if (far > 40) continue;
    const near = 1 - (far / 40) ** 2;
    // Foam right under the hand follows 62 percent of the way, and less towards 40 points. At 20
    // points a stroke of 10 moves it by 4.65.
    lump.x += dx * 0.62 * near;
    lump.y += dy * 0.62 * near;
    lump.r = Math.min(lump.r + 0.03 * moved * near, 13 + 10 * lump.own);
  }
  // This comes after the loop so that a full list can still be pushed about and grow. Bare skin
  // gets foam at once; with a lump within 15 points, a stroke of 10 adds another in 30 of 100
  // cases.
  if (!onHim(x, y) || lumps.length >= MOST_LUMPS || (nearest && rand(world) > 0.03 * moved)) return;
  lumps.push({
    x: x + 36 * (rand(world) - 0.5),
    y: y + 36 * (rand(world) - 0.5),
    r: 9,
    vx: 0,
    vy: 0,
    own: rand(world),
    mud: 0.4 * mudAt(world, x, y),
    falling: false,
  });
}

function wipe({ drops, events }: World, x: number, y: number) {
  'worklet';
  // Backwards, because `splice` moves up the drops behind the one removed.
  for (let i = drops.length - 1; i >= 0; i--) {
    const drop = drops[i];
    if (Math.hypot(drop.x - x, drop.y - y) > 40 + drop.r) continue;
    drops.splice(i, 1);
    events.push({ what: 'wiped', size: drop.r });
  }
}

function dry({ tufts }: World, x: number, y: number, moved: number) {
  'worklet';
  for (const tuft of tufts) {
    const far = (tuft.sx - x) ** 2 + (tuft.sy - y) ** 2;
    if (far > 3600) continue;
    const rubbed = (1 - far / 3600) * moved * 0.011;
    // Hair must be nearly dry before it fluffs. Rubbed right on the spot in strokes of 10, wetness
    // drops by 0.154 each time, so from 1 the fourth stroke is the first to raise `fluff`.
    if (tuft.wet > 0) tuft.wet = Math.max(0, tuft.wet - 1.4 * rubbed);
    if (tuft.wet < 0.4) tuft.fluff = Math.min(1, tuft.fluff + rubbed);
  }
}

/** How much foam stands on a tuft, and how far along its hair. */
function foamOver({ lumps }: World, { sx, sy, fx, fy }: Tuft) {
  'worklet';
  let high = 0;
  // Four points along the hair, each counted once however many lumps cover it. The root adds 0.01
  // and the others 0.33 each, so full cover gives 1, and foam at the first two gives 0.34.
  for (const out of [4, 34, 62, 90]) {
    for (const { x, y, r, falling } of lumps) {
      if (falling || Math.hypot(x - sx - out * fx, y - sy - out * fy) > r + 2) continue;
      high += out > 20 ? 0.33 : 0.01;
      break;
    }
  }
  return high;
}

/** The shower hangs a hand's breadth above the finger, and wets all that is below it. */
function rinse(world: World, x: number, y: number, dt: number) {
  'worklet';
  const { tufts, lumps, runs } = world;
  let mud = 0;
  for (const tuft of tufts) {
    const dx = Math.abs(tuft.sx - x);
    const dy = tuft.sy - y;
    if (dx > 44 || dy < -80) continue;
    const flow = (1 - dx / 44) * (dy > 40 ? 0.75 : 1) * dt;
    // Has to happen while the tuft is still dry and before the loop below shrinks the foam: this
    // is the moment the hat becomes his hairdo.
    if (tuft.wet === 0) tuft.style = foamOver(world, tuft);
    tuft.wet = Math.min(1, tuft.wet + 6 * flow);
    if (tuft.mud === 0) continue;
    // Taken before washing: the dirtiest tuft under the water colours all runs of this step.
    mud = Math.max(mud, tuft.mud);
    tuft.mud = Math.max(0, tuft.mud - 1.5 * flow);
    world.murk = Math.min(0.8, world.murk + 0.01 * flow);
  }
  for (const lump of lumps) {
    const dx = Math.abs(lump.x - x);
    if (dx > 46 || lump.y < y - 116) continue;
    const flow = (1 - dx / 46) * dt;
    // Only speed and size change here; the lump is neither moved nor removed.
    lump.vy += 520 * flow;
    lump.r -= 16 * flow;
  }
  for (let n = often(world, 120, dt); n > 0 && runs.length < MOST_RUNS; n--) {
    const side = rand(world) - 0.5;
    runs.push({
      x: x + 40 * side,
      y: y + 8 * rand(world),
      vx: 70 * side,
      vy: 60 + 60 * rand(world),
      r: 2.5 + 3.5 * rand(world),
      mud,
      left: 1.6,
      flies: !onHim(x, y),
    });
    // Half of the runs bring a clear splash, thrown up and out to the same side.
    if (rand(world) < 0.5)
      runs.push({ x, y, vx: 260 * side, vy: -130 * rand(world), r: 1.2 + 1.6 * rand(world), mud: 0, left: 0.5, flies: true });
  }
}

/** What the hand does on its way since the last step. */
export function work(world: World, dt: number) {
  'worklet';
  const { hand, phase, own } = world;
  if (!hand.down) return;
  const [fromX, fromY] = [hand.x, hand.y];
  // Easing by `exp` makes the pace independent of the step: one of 1/30 goes as far as two of
  // 1/60, about 80 percent. `dt` must be above 0, as the speeds below are divided by it.
  const near = 1 - Math.exp(-48 * dt);
  hand.x = lerp(fromX, hand.toX, near);
  hand.y = lerp(fromY, hand.toY, near);
  const [dx, dy] = [hand.x - fromX, hand.y - fromY];
  const felt = 1 - Math.exp(-40 * dt);
  hand.vx = lerp(hand.vx, dx / dt, felt);
  hand.vy = lerp(hand.vy, dy / dt, felt);
  const towelled = phase === 'towel' && !own.busy;
  const parts = partsOf(dx, dy, 14);
  const moved = Math.hypot(dx, dy) / parts;
  if (moved > 0.02)
    for (let n = 1; n <= parts; n++) {
      // Starts at 1, since the previous step already worked on the starting point. Splitting keeps
      // a quick stroke from jumping over hair and drops.
      const [x, y] = [lerp(fromX, hand.x, n / parts), lerp(fromY, hand.y, n / parts)];
      const at = headFrame(world, x, y);
      if (phase === 'suds') lather(world, at.x, at.y, dx / parts, dy / parts);
      if (phase !== 'rinse') wipe(world, x, y);
      if (towelled) dry(world, at.x, at.y, moved);
      comb(world, at.x, at.y, dx / parts, dy / parts);
    }
  const at = headFrame(world, hand.x, hand.y);
  // Outside the loop, because water runs even while the hand is still.
  if (phase === 'rinse') rinse(world, at.x, at.y, dt);
  hand.told += dt;
  // Time is added up so that the event comes at most once per 0.09, not with each step.
  if (hand.told < 0.09) return;
  hand.told = 0;
  world.events.push({ what: 'hand', phase, pace: Math.hypot(hand.vx, hand.vy), on: onHim(at.x, at.y) });
}
