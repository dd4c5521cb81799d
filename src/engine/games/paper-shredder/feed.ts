import { clamp } from '@/kit/numbers/random';
import { LIFTED, SHEET, STANDS, trickOf, type World } from './world';

/** So far the rollers do not know of the sheet. */
const GRIP = 16;
/** Where they choke, as a part of the sheet; and how often one can push until that helps, too. */
const CHOKES = 0.4;
const STUBBORN = 3;
/** Where they draw a sheet in askew, and where they spit one out. */
const ASKEW = 0.12;
const SPITS = 0.26;
/** Left alone for so many seconds, the machine gets over it by itself. */
const PATIENCE = 5;
/** Leaning less than this it is straight, and has to be so for so many seconds. */
const STRAIGHT = { lean: 0.035, seconds: 0.3 };

function grip(world: World) {
  'worklet';
  const dark = trickOf(world) === 'dark';
  world.gripped = true;
  world.motor = dark ? 0 : 190; // the jerk
  world.strain = 1;
  world.events.push({ what: 'grip' });
  if (dark) world.events.push({ what: 'dark' });
  if (trickOf(world) === 'tight') world.events.push({ what: 'tight' });
}

/** Below the rollers there is nothing to hold on to. */
function goThrough(world: World) {
  'worklet';
  world.down = SHEET.high;
  world.gripped = false;
  world.alone = false;
  world.bow = 0;
  world.hand = undefined;
  world.loose = 0;
  world.events.push({ what: 'through' });
}

/** Stands still with a mouthful. Pulled up a little, or pushed at long enough, it goes on. */
function choke(world: World, push: number, dt: number) {
  'worklet';
  const { hand } = world;
  world.motor *= Math.exp(-9 * dt);
  world.strain = 1;
  world.bow += ((hand ? clamp(push, 0, 50) : 0) - world.bow) * Math.min(1, 14 * dt);
  if (push < -8) world.down = Math.max(world.cut - 16, world.down - 60 * dt);
  if (hand && push > 34) {
    world.pushes++;
    hand.fromY = hand.y;
  }
  if (world.alone || world.idle > PATIENCE) world.pushes += 2 * dt;
  const freed = world.down < world.cut - 12 || world.pushes >= STUBBORN;
  if (!freed) return;
  world.choked = 'over';
  world.motor = 170;
  if (hand) hand.fromY = hand.y;
  world.events.push({ what: 'coughs' });
}

/** It does not want that worry either: out with it, to be pushed in once more. */
function spit(world: World, dt: number) {
  'worklet';
  world.motor += (-520 - world.motor) * Math.min(1, 14 * dt);
  world.strain = 0.6;
  world.bow = 0;
  world.down += world.motor * dt;
  if (world.down > LIFTED) return;
  world.choked = 'over';
  world.gripped = false;
  world.motor = 0;
  world.leanPace = 2.4;
  world.hand = undefined;
  world.events.push({ what: 'free' });
}

/** One roller pulls more than the other, until a hand has drawn the sheet straight. */
function steer(world: World, dt: number) {
  'worklet';
  world.leanPace += 70 * dt;
  world.straight = Math.abs(world.lean) < STRAIGHT.lean || world.idle > PATIENCE ? world.straight + dt : 0;
  if (world.straight < STRAIGHT.seconds) return;
  world.choked = 'over';
  world.motor = 190;
  world.events.push({ what: 'coughs' });
}

/** The sheet between hand and rollers. */
export function feed(world: World, dt: number) {
  'worklet';
  const { hand, gripped } = world;
  const held = hand?.on === 'sheet' ? hand : undefined;
  const push = held ? held.y - held.fromY : world.alone ? 26 : 0;
  const trick = trickOf(world);
  const askew = gripped && trick === 'askew' && world.choked === 'yes';
  if (held) world.leanPace += (clamp((held.x - held.fromX) * 0.0035, -0.22, 0.22) - world.lean) * (askew ? 600 : 260) * dt;
  if (askew) steer(world, dt);
  // it stands stiffly, and swings a little
  world.leanPace += -world.lean * (gripped ? 420 : 150) * dt;
  world.leanPace *= Math.exp(-(gripped ? 16 : 7) * dt);
  world.lean += world.leanPace * dt;

  if (!gripped) {
    const snatches = trick === 'snatches' && held !== undefined && held.far > 3;
    if (held || world.alone) {
      const far = held ? clamp(push, -60, 60) : 130 * dt;
      world.down = clamp(world.down + far, -70, GRIP);
      if (held) held.fromY = held.y;
      if (world.down >= GRIP || snatches) grip(world);
    } else {
      const stands = world.writing ? LIFTED : STANDS;
      world.down += (stands - world.down) * Math.min(1, 9 * dt);
      if (Math.abs(stands - world.down) < 0.05) world.down = stands;
    }
    return;
  }
  if (world.choked === 'yes' && trick === 'chokes') return choke(world, push, dt);
  if (world.choked === 'yes' && trick === 'spits') return spit(world, dt);
  const half = world.cut < SHEET.high / 2;
  const back = held && half ? clamp(-push - 14, 0, 90) : 0;
  if (trick === 'dark') {
    // without current only the hand turns the rollers, until it is back
    const wanted = world.alone || (!held && world.idle > PATIENCE) ? 70 : push > 0 ? Math.min(420, push / dt) : -2.6 * back;
    world.motor += (wanted - world.motor) * Math.min(1, 16 * dt);
    world.strain = 0;
  } else if (back === 0 && (askew || (trick === 'tight' && push < 14 && world.idle < PATIENCE))) {
    world.motor += ((askew ? 38 : 12) - world.motor) * Math.min(1, 7 * dt);
    world.strain += (1 - world.strain) * Math.min(1, 5 * dt);
  } else {
    const wanted = (back > 0 ? 46 - 2.6 * back : 62 + clamp(1.6 * push, 0, 90)) * (trick === 'snatches' && back === 0 ? 2.2 : 1);
    world.motor += (wanted - world.motor) * Math.min(1, 7 * dt);
    world.strain += ((back > 0 ? 1 : 0.35 + 0.3 * clamp(push / 60, 0, 1)) - world.strain) * Math.min(1, 5 * dt);
  }
  const bow = held ? clamp(push, 0, 70) : 0;
  world.bow += (bow - world.bow) * Math.min(1, 14 * dt);
  const step = world.motor * dt;
  world.down += step;
  // the finger goes along with the sheet, or holds it back by staying; one that steers only lies on it
  if (held && !askew) held.fromY += step;
  world.cut = Math.max(world.cut, world.down);
  if (world.down < 9) {
    // pulled out again: it is still whole enough to be read
    world.gripped = false;
    world.motor = 0;
    world.hand = undefined;
    world.events.push({ what: 'free' });
  }
  const from = trick === 'chokes' ? CHOKES : trick === 'askew' ? ASKEW : trick === 'spits' ? SPITS : 2;
  if (world.choked === 'no' && world.cut > from * SHEET.high) {
    world.choked = 'yes';
    world.pushes = 0;
    world.straight = 0;
    world.events.push({ what: trick as 'chokes' | 'askew' | 'spits' });
  }
  if (world.down >= SHEET.high) goThrough(world);
}
