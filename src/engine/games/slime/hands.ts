import { clamp } from '@/kit/numbers/random';
import { MOUTH } from './looks';
import { LEAST, newLump, splash } from './matter';
import { bubblePlace, type Finger, KINDS, type Lump, MOST, NOBODY, radiusOf, type Thread, trickOf, type World } from './slime';
import { comeOut, sendThing, wearLid } from './ways';

/** A hand keeps it from going home: it will set out again. */
function wake(world: World) {
  'worklet';
  if (!world.home) return;
  world.home = false;
  world.torn = true;
  if (world.late) world.lumps.push(world.late);
  world.late = null;
}

/** The lid comes off, and a new round begins: after one in which nothing happened, the same again. */
export function openJar(world: World) {
  'worklet';
  if (!world.shut) return;
  if (world.tears.length > 0) world.round++;
  world.shut = false;
  world.torn = false;
  world.strayed = false;
  world.home = false;
  world.tears = [];
  world.since = 0;
  world.shake = 0.7;
  // once all stand behind the plate, it takes one of them back
  if (trickOf(world.round) === 'finds' && !world.thing) world.holds = world.finds < KINDS ? world.finds : world.round % KINDS;
  world.events.push({ what: 'opens', round: world.round });
}

const onJar = (x: number, y: number) => {
  'worklet';
  const along = (x - MOUTH.x) * MOUTH.outX + (y - MOUTH.y) * MOUTH.outY;
  const beside = (y - MOUTH.y) * MOUTH.outX - (x - MOUTH.x) * MOUTH.outY;
  return along < 10 && along > -170 && Math.abs(beside) < 66;
};

function lumpAt(world: World, x: number, y: number) {
  'worklet';
  let found: Lump | null = null;
  let least = 18;
  for (const lump of world.lumps) {
    const far = Math.sqrt((lump.x - x) ** 2 + (lump.y - y) ** 2) - radiusOf(lump.size);
    if (far >= least || lump.into || lump === world.under) continue;
    least = far;
    found = lump;
  }
  return found;
}

/** Draws a small lump out of a big one: between them hangs a thread. */
function grip(world: World, finger: Finger, from: Lump) {
  'worklet';
  const { x, y } = finger;
  const small = newLump(x, y, 0.003, from.seed * 3 + world.lumps.length + 1);
  small.held = true;
  from.size -= small.size;
  const thread: Thread = { from, to: small, thick: 14, long: 0, x, y, vx: 0, vy: 0 };
  world.lumps.push(small);
  world.threads.push(thread);
  finger.lump = small;
  finger.thread = thread;
  const { thing } = world;
  if (thing?.in === from && (thing.x - x) ** 2 + (thing.y - y) ** 2 < 34 ** 2) thing.in = small;
}

/** On the jar a finger lifts it; on slime it takes hold. Small lumps come along whole. Places are those of the window. */
export function touchSlime(world: World, id: number, px: number, py: number) {
  'worklet';
  const { place, thing } = world;
  const x = (px - place.x) / place.scale;
  const y = (py - place.y) / place.scale;
  const finger: Finger = { id, x, y, lump: null, thread: null, on: 'plate', fromY: y, since: 0, pace: 0 };
  world.fingers.push(finger);
  world.changed = true;
  for (const bubble of world.bubbles) {
    const at = bubblePlace(bubble, world.still);
    if ((at.x - x) ** 2 + (at.y - y) ** 2 > (at.radius + 16) ** 2) continue;
    world.bubbles = world.bubbles.filter((one) => one !== bubble);
    world.events.push({ what: 'pops', size: bubble.size });
    return;
  }
  const lid = (world.lidX - x) ** 2 + ((world.lidY - y) / 0.8) ** 2 < 56 ** 2;
  if (world.shut) {
    if (onJar(x, y)) openJar(world);
    return;
  }
  if (thing && !thing.in && thing.bare > 0.3 && (thing.x - x) ** 2 + (thing.y - y) ** 2 < 30 ** 2) {
    sendThing(thing);
    return;
  }
  const from = lumpAt(world, x, y);
  if (lid && !from && world.lid === 0) {
    finger.on = 'lid';
    comeOut(world);
    world.events.push({ what: 'lid', on: 'lifted' });
    return;
  }
  // on an empty plate there is nothing else that a finger could want
  const waits = world.lumps.length === 0 && world.inside > 0 && !world.home;
  if (waits || (onJar(x, y) && (!from || world.inside > 0.02))) {
    finger.on = 'jar';
    world.shake = Math.max(world.shake, 0.5);
    world.peek = 1;
    world.events.push({ what: 'knocks' });
    if (world.lid === 0) wake(world);
    return;
  }
  if (!from) return;
  finger.on = 'slime';
  if (world.lid > 0) {
    // who was forgotten outside can be carried to bed
    if (world.home && from.size < LEAST) finger.lump = from;
    return;
  }
  wake(world);
  if (from.contrary) {
    // turned round, it sets out at once
    from.contrary = false;
    from.wait = 0.3;
    splash(from, 1.2);
    world.events.push({ what: 'turned' });
    return;
  }
  world.events.push({ what: 'grips' });
  if (from.size < LEAST || world.lumps.length >= MOST) finger.lump = from;
  else grip(world, finger, from);
}

export function moveSlime(world: World, id: number, px: number, py: number) {
  'worklet';
  const { place } = world;
  for (const finger of world.fingers) {
    if (finger.id !== id) continue;
    finger.x = (px - place.x) / place.scale;
    finger.y = (py - place.y) / place.scale;
  }
}

/** Who lets go of the lid over a small one has given it a hat. */
export function leaveSlime(world: World, id: number) {
  'worklet';
  const finger = world.fingers.find((one) => one.id === id);
  if (!finger) return;
  world.fingers = world.fingers.filter((one) => one !== finger);
  if (finger.on !== 'lid' || world.lid > 0 || world.under) return;
  for (const lump of world.lumps) {
    if (lump.size > 0.2 || lump.into || lump.held || (lump.x - finger.x) ** 2 + (lump.y - finger.y + 12) ** 2 > 34 ** 2) continue;
    wearLid(world, lump);
    return;
  }
}

/** The phone is tilted, from -1 to 1 to the right and from 0 to 1 towards us. */
export function leanSlime(world: World, x: number, y: number) {
  'worklet';
  world.lean = { x: clamp(x, -1, 1), y: clamp(y, 0, 1) };
  if (world.lumps.length > 0) world.changed = true;
}

// --- What one can do without seeing it -------------------------------------------------------------------------------------------

/** The jar is lifted until it is empty. */
export function pourOut(world: World) {
  'worklet';
  if (world.inside <= 0 || world.home || world.lid > 0 || world.fingers.length > 0) return;
  world.fingers.push({ id: NOBODY, x: MOUTH.x, y: MOUTH.y - 90, lump: null, thread: null, on: 'jar', fromY: MOUTH.y, since: 0, pace: 0 });
  world.changed = true;
}

/** Tears a lump off the largest one. */
export function tearOff(world: World) {
  'worklet';
  const from = world.lumps.reduce<Lump | null>((best, one) => (!one.into && (!best || one.size > best.size) ? one : best), null);
  if (!from || from.size < LEAST || world.lumps.length >= MOST || world.lid > 0) return;
  wake(world);
  const turn = 2.4 * world.lumps.length + 0.6;
  const far = radiusOf(from.size) + 46;
  const lump = newLump(
    from.x + far * Math.cos(turn),
    from.y + 0.8 * far * Math.sin(turn),
    Math.min(0.14, 0.4 * from.size),
    world.seed + turn,
  );
  from.size -= lump.size;
  world.lumps.push(lump);
  if (world.thing?.in === from) world.thing.in = lump;
  if (world.tears.length < MOST) world.tears.push([world.tears.length === 0 ? 0 : world.since, lump.size]);
  world.since = 0;
  world.idle = 0;
  world.torn = true;
  splash(lump, 2);
  world.events.push({ what: 'parted', pace: 200, size: lump.size, lumps: world.lumps.length });
}

/** Fetches whoever has gone astray, or hides. */
export function fetchStray(world: World) {
  'worklet';
  comeOut(world);
  for (const lump of world.lumps) {
    if (!lump.contrary) continue;
    lump.contrary = false;
    lump.wait = 0.3;
    world.events.push({ what: 'turned' });
  }
}

/** Puts the thing that lies on the plate to the others. */
export function takeThing(world: World) {
  'worklet';
  if (world.thing) sendThing(world.thing);
  world.changed = true;
}
