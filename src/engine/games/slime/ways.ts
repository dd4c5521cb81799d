import { approach } from '@/kit/numbers/motion';
import { clamp, hash01, rand, smoothstep } from '@/kit/numbers/random';
import { FIELD, LID, MOUTH } from './looks';
import { newLump, splash } from './matter';
import { BUBBLE_SECONDS, type Lump, radiusOf, type Thing, trickOf, type World } from './slime';

/** Seconds without a hand until they set out, until one poured out for nothing goes back, and until nobody has to be fetched any more. */
const SETS_OUT = 2;
const BORED = 25;
const PATIENCE = 20;
/** Until a finger that rests beside them is noticed. */
const NOTICED = 0.12;

/** Nobody runs after the one that strays: a finger has to turn it round. */
function nearest(world: World, lump: Lump) {
  'worklet';
  let best: Lump | null = null;
  let least = Number.POSITIVE_INFINITY;
  for (const other of world.lumps) {
    if (other === lump || other.into || lump.into || other.contrary) continue;
    const far = Math.sqrt((other.x - lump.x) ** 2 + (other.y - lump.y) ** 2) - 1.6 * radiusOf(other.size);
    if (far < least) {
      least = far;
      best = other;
    }
  }
  return best;
}

/** How far a lump is from the mouth of the jar, beyond its own edge. */
function beforeMouth({ x, y, size }: Lump) {
  'worklet';
  return Math.sqrt((x - MOUTH.x - 18) ** 2 + (y - MOUTH.y - 12) ** 2) - 0.75 * radiusOf(size);
}

/** Who strays goes round the others to the other side of the plate. There it stops, and looks back. */
function flee(world: World, lump: Lump) {
  'worklet';
  let big = lump;
  for (const other of world.lumps) if (other !== lump && !other.into && (big === lump || other.size > big.size)) big = other;
  const dx = lump.x - big.x;
  const dy = lump.y - big.y;
  const far = Math.sqrt(dx * dx + dy * dy) || 1;
  if (far > radiusOf(lump.size) + radiusOf(big.size) + 46) return null;
  // the way round is the one with more room
  const side = dx * (-big.y - lump.y) - dy * (-big.x - lump.x) > 0 ? 1 : -1;
  return { x: lump.x + dx - 1.6 * side * dy, y: lump.y + dy + 1.6 * side * dx };
}

/** Under the lid it thinks that nobody sees it, and walks about where the others are not. */
function stroll(world: World, lump: Lump) {
  'worklet';
  const { goal } = world;
  if ((goal.x - lump.x) ** 2 + (goal.y - lump.y) ** 2 > 900 && rand(world) < 0.9) return goal;
  let most = -1;
  for (let n = 0; n < 4; n++) {
    const turn = 2 * Math.PI * rand(world);
    const spot = { x: 0.66 * FIELD.x * Math.cos(turn), y: 0.16 * FIELD.y + 0.5 * FIELD.y * Math.sin(turn) };
    let free = 400;
    for (const other of world.lumps) {
      if (other !== lump) free = Math.min(free, Math.sqrt((other.x - spot.x) ** 2 + (other.y - spot.y) ** 2) - radiusOf(other.size));
    }
    if (free <= most) continue;
    most = free;
    world.goal = spot;
  }
  return world.goal;
}

/** Once there are enough to miss it, one of them has its own way: the outermost strays, or the one that is nearest to the lid hides. */
export function choose(world: World) {
  'worklet';
  const { lumps, strayed, torn, idle, round, home, fingers } = world;
  const alone = idle > 1 || fingers.some(({ on, since }) => on === 'plate' && since > NOTICED);
  if (strayed || !torn || home || !alone || lumps.length < 4) return;
  const hides = trickOf(round) === 'hides';
  let best: Lump | null = null;
  let most = Number.NEGATIVE_INFINITY;
  for (const lump of lumps) {
    if (lump.into || lump.held || lump.size > 0.2 || world.thing?.in === lump) continue;
    const far = hides ? -((lump.x - world.lidX) ** 2) - (lump.y - world.lidY) ** 2 : (lump.x / FIELD.x) ** 2 + (lump.y / FIELD.y) ** 2;
    if (far <= most) continue;
    most = far;
    best = lump;
  }
  if (!best) return;
  world.strayed = true;
  best.wait = 0.2;
  best.hides = hides;
  best.contrary = !hides;
  if (!hides) world.events.push({ what: 'strays' });
}

/** It creeps, stops, hesitates, and creeps on; to a finger on the plate it hurries. */
export function creep(world: World, lump: Lump, dt: number) {
  'worklet';
  const tiny = lump.size < 0.02;
  const own = lump.contrary || lump.hides;
  const called = world.fingers.find(({ on, since }) => on === 'plate' && since > NOTICED);
  const lure = own || lump === world.under ? undefined : called;
  const pace = (world.still ? 0.6 : 1) * (lure ? 1.9 : lump.contrary ? 1.5 : 1);
  if (lump.step > 0) {
    lump.step += dt * pace * (tiny ? 2.4 : 1.15);
    // the body follows in the second half of a step
    const push = smoothstep(0.3, 0.6, lump.step) * smoothstep(1, 0.75, lump.step) * (tiny ? 80 : 26 + 0.36 * radiusOf(lump.size));
    const speed = lump.calls ? 0 : 1.8 * push * pace;
    lump.vx += dt * 9 * (lump.wayX * speed - lump.vx);
    lump.vy += dt * 9 * (lump.wayY * speed - lump.vy);
    if (lump.step >= 1) {
      lump.step = 0;
      const pause = rand(world);
      if (lump === world.under) lump.wait = pause > 0.8 ? 1.6 : 0.08;
      else if (lump.calls) lump.wait = 1.4 + pause;
      else lump.wait = tiny ? 0.06 : pause > 0.7 ? 0.9 + pause : 0.12 + 0.25 * pause;
    }
    return;
  }
  lump.wait = lure ? Math.min(lump.wait - dt, 0.12 + 0.2 * hash01(lump.seed)) : lump.wait - dt;
  if (lump.wait > 0 || (!called && world.idle < (own ? 1 : SETS_OUT))) return;
  const last = world.lumps.length === 1;
  if (lure && (lure.x - lump.x) ** 2 + (lure.y - lump.y) ** 2 < (0.4 * radiusOf(lump.size)) ** 2) return;
  if (!lure && last && (!world.home || beforeMouth(lump) < 22)) return;
  if (world.idle > PATIENCE) lump.contrary = false;
  let target: { x: number; y: number } | null = last ? { x: MOUTH.x + 18, y: MOUTH.y + 12 } : nearest(world, lump);
  lump.calls = false;
  if (lump === world.under) target = stroll(world, lump);
  else if (lump.hides) target = { x: world.lidX, y: world.lidY + 8 };
  else if (lump.contrary) target = flee(world, lump);
  else if (lure) target = lure;
  if (!target) {
    // only the one that strayed is missing: the others call it, and it looks back
    lump.calls = true;
    target = world.lumps.find((other) => other !== lump && !other.into) ?? null;
  }
  if (!target) return;
  const dx = target.x - lump.x;
  const dy = target.y - lump.y;
  const long = Math.sqrt(dx * dx + dy * dy) || 1;
  const stray = (rand(world) - 0.5) * 0.7;
  lump.wayX = dx / long - (stray * dy) / long;
  lump.wayY = dy / long + (stray * dx) / long;
  lump.step = 0.001;
  world.events.push({ what: 'creeps', size: lump.size });
  const { thing } = world;
  if (thing?.in === lump && lump.size < 0.24 && !last) {
    // it creeps off, and what stuck in it stays behind
    thing.in = null;
    world.events.push({ what: 'freed', kind: thing.kind });
  }
}

export function wearLid(world: World, lump: Lump) {
  'worklet';
  world.under = lump;
  world.strayed = true;
  lump.contrary = true;
  lump.wait = 1.2;
  world.events.push({ what: 'hides' });
}

/** Found, it starts, and goes to the others. */
export function comeOut(world: World) {
  'worklet';
  const { under } = world;
  if (!under) return;
  world.under = null;
  under.contrary = false;
  under.wait = 0.5;
  under.step = 0;
  splash(under, 3);
  world.events.push({ what: 'turned' });
}

/** The lid lies beside the jar, in somebody's hand, or on somebody's head. */
export function keepLid(world: World, dt: number) {
  'worklet';
  const { fingers, under } = world;
  const hand = world.lid > 0 ? undefined : fingers.find(({ on }) => on === 'lid');
  let x = LID.x;
  let y = LID.y;
  let up = 0;
  let seconds = 0.16;
  if (hand) {
    x = hand.x;
    y = hand.y - 22;
    up = 1;
    seconds = 0.04;
  } else if (under) {
    if (world.idle > PATIENCE) comeOut(world);
    x = under.x;
    y = under.y - 9 - 5 * Math.sin(Math.PI * under.step);
    seconds = 0.05;
  } else if (Math.abs(world.lidX - x) + Math.abs(world.lidY - y) > 12) up = 0.7;
  world.lidX = approach(world.lidX, x, dt, seconds);
  world.lidY = approach(world.lidY, y, dt, seconds);
  const before = world.lidUp;
  world.lidUp = approach(before, up, dt, 0.07);
  if (before > 0.3 && world.lidUp <= 0.3 && up === 0) world.events.push({ what: 'lid', on: 'down' });
  for (const lump of world.lumps) {
    if (!lump.hides || world.under || hand || (lump.x - LID.x) ** 2 + (lump.y - LID.y - 8) ** 2 > 240) continue;
    lump.hides = false;
    wearLid(world, lump);
  }
}

/** A lost thing swims in its lump, lies where that left it, or goes to the others behind the plate. */
export function carryThing(world: World, dt: number) {
  'worklet';
  const { thing } = world;
  if (!thing) return;
  if (thing.way > 0) {
    thing.way = Math.min(1, thing.way + dt / 0.75);
    if (thing.way < 1) return;
    world.events.push({ what: 'stands', kind: thing.kind });
    if (thing.kind === world.finds) world.finds++;
    world.thing = null;
    return;
  }
  thing.bare = approach(thing.bare, thing.in ? 0 : 1, dt, 0.2);
  if (thing.in) {
    const { x, y, lift, size } = thing.in;
    thing.vx = 0;
    thing.vy = 0;
    const near = smoothstep(0.1, 0.5, size);
    thing.x = approach(thing.x, x + 22 * near, dt, 0.12);
    thing.y = approach(thing.y, y + 16 * near - 0.75 * lift, dt, 0.12);
    return;
  }
  thing.x += dt * thing.vx;
  thing.y += dt * thing.vy;
  const drag = Math.exp(-4.5 * dt);
  thing.vx *= drag;
  thing.vy *= drag;
}

/** It goes to the others, whoever sent it. */
export function sendThing(thing: Thing) {
  'worklet';
  if (!thing.in && thing.way === 0) thing.way = 0.001;
}

/** It pours itself into the jar, an arm comes out and pulls the lid on; and then somebody knocks. */
function goHome(world: World, dt: number) {
  'worklet';
  const last = world.lumps[0];
  const { thing } = world;
  if (!last) {
    if (world.lid >= 1) return;
    if (thing) sendThing(thing);
    const before = world.lid;
    world.lid = Math.min(1, before + dt * (before < 0.4 ? 0.34 : 0.5));
    if (before === 0) world.events.push({ what: 'lid', on: 'lifted' });
    if (world.lid < 1) return;
    world.shake = 1;
    world.events.push({ what: 'lid', on: 'jar' });
    if (world.late) {
      world.late.wait = 1.1;
      world.lumps.push(world.late);
      world.late = null;
      world.events.push({ what: 'late' });
    } else {
      world.hum = 0;
      world.since = -0.5;
    }
    return;
  }
  if (beforeMouth(last) > 24) return;
  world.stream = Math.min(1, world.stream + 5 * dt);
  if (world.torn && !world.late && last.size > 0.2 && trickOf(world.round) === 'strays') {
    world.torn = false;
    world.late = newLump(last.x + 66, last.y + 96, 0.013, last.seed + 5);
    last.size -= world.late.size;
  }
  if (world.lid > 0.8) {
    // they heard it, and open once more
    world.lid -= 0.5 * dt;
    return;
  }
  last.x += (MOUTH.x + 22 - last.x) * Math.min(1, 2.2 * dt);
  last.y += (MOUTH.y + 14 - last.y) * Math.min(1, 2.2 * dt);
  const part = Math.min(last.size, dt * ((world.lid > 0 ? 0.02 : 0.1) + 0.45 * last.size));
  last.size -= part;
  world.inside += part;
  world.shake = Math.min(1, world.shake + 2 * dt);
  if (thing?.in === last && last.size < 0.3) {
    // nobody took it out, and it doesn't fit
    thing.in = null;
    thing.x = MOUTH.x + 20;
    thing.y = MOUTH.y + 12;
    thing.vx = 520;
    thing.vy = 430;
    world.shake = 1;
    world.events.push({ what: 'spat', kind: thing.kind });
  }
  if (last.size < 0.003) {
    world.inside = 1 - (world.late ? world.late.size : 0);
    world.lumps = [];
  }
}

function floatUp(world: World, dt: number) {
  'worklet';
  if (world.bubbles.length === 0) return;
  for (const bubble of world.bubbles) bubble.age += dt;
  if (world.bubbles[0].age > BUBBLE_SECONDS) world.bubbles.shift();
}

/** In bed, they hum what was done to them today: each tear a note, three times as fast. */
function hum(world: World, dt: number) {
  'worklet';
  if (world.hum < 0) return;
  world.since += dt;
  const next = world.tears[world.hum];
  if (world.since < (next ? clamp(next[0] / 3, 0.17, 0.75) : 0.8)) return;
  if (next) {
    world.events.push({ what: 'hums', size: next[1] });
    world.hop = 1;
    world.bubbles.push({
      x: 16 * (rand(world) - 0.5) + (world.still ? 15 * (world.hum - 0.5 * world.tears.length) : 0),
      size: next[1],
      age: 0,
    });
    world.hum++;
    world.since = 0;
    return;
  }
  world.hum = -1;
  world.inside = 1;
  world.shut = true;
  world.home = false;
  world.events.push({ what: 'shut' });
}

/** Out of the jar while that is lifted, and at the end back into it. */
export function pour(world: World, dt: number) {
  'worklet';
  const { fingers, lumps } = world;
  const held = world.inside > 0 ? fingers.find(({ on }) => on === 'jar') : undefined;
  // whoever only rests a finger there has it poured slowly
  const wanted = held ? Math.max(0.7 * smoothstep(0.1, 0.9, held.since), clamp((held.fromY - held.y) / 110, 0, 1)) : 0;
  world.tilt = approach(world.tilt, wanted, dt, held ? 0.11 : 0.2);
  world.shake = approach(world.shake, 0, dt, 0.2);
  world.hop = approach(world.hop, 0, dt, 0.07);
  world.peek = approach(world.peek, 0, dt, 0.5);
  world.stream = approach(world.stream, 0, dt, 0.33);
  hum(world, dt);
  floatUp(world, dt);
  if (world.home) {
    goHome(world, dt);
    return;
  }
  if (world.lid > 0 && !world.shut) world.lid = Math.max(0, world.lid - 1.4 * dt);
  if (world.lid > 0.3 || world.tilt < 0.12 || world.inside <= 0) return;
  if (lumps.length === 0) lumps.push(newLump(MOUTH.x + 8, MOUTH.y + 6, 0.01, world.seed % 97));
  const first = lumps[0];
  world.stream = Math.min(1, world.stream + 6 * dt);
  const part = Math.min(world.inside, dt * (0.08 + 0.62 * world.tilt * world.tilt) * (0.35 + world.inside));
  world.inside -= part;
  if (world.inside < 0.012) {
    first.size += world.inside;
    world.inside = 0;
  }
  first.size += part;
  if (world.holds >= 0 && world.inside < 0.6) {
    world.thing = { kind: world.holds, x: MOUTH.x + 12, y: MOUTH.y + 8, vx: 0, vy: 0, in: first, bare: 0, way: 0 };
    world.holds = -1;
  }
  // it runs on down to the middle of the plate
  const way = smoothstep(0, 1, first.size);
  const toX = MOUTH.x + 26 + 62 * way;
  const toY = MOUTH.y + 16 + 104 * way;
  first.vx += dt * (26 * (toX - first.x) - 9 * first.vx);
  first.vy += dt * (26 * (toY - first.y) - 9 * first.vy);
}

/** It runs to the lower rim, and hangs there in drops that grow longer and longer. */
export function drip(world: World, dt: number) {
  'worklet';
  const { lumps, drips, lean } = world;
  const slanted = Math.sqrt(lean.x * lean.x + lean.y * lean.y) > 0.2;
  if (!slanted && drips.length === 0) return;
  if (slanted && !world.home) {
    world.idle = 0;
    for (const lump of lumps) {
      if (lump.into || lump.held) continue;
      lump.vx += dt * 420 * lean.x;
      lump.vy += dt * 420 * lean.y;
      const radius = radiusOf(lump.size);
      const rim = (FIELD.y + 20) * Math.sqrt(Math.max(0, 1 - (lump.x / (FIELD.x + 22)) ** 2));
      if (lean.y < 0.2 || lump.y + radius < rim || drips.length > 5) continue;
      const mine = drips.filter(({ from }) => from === lump).length;
      if (mine > Math.min(2, radius / 26 - 1)) continue;
      drips.push({ from: lump, aside: radius * [-0.06, 0.46, -0.5][mine], long: 0, most: 40 + 70 * rand(world) });
    }
  }
  for (const one of drips) {
    if (lean.y > 0.2 && !one.from.into) one.long += dt * lean.y * (16 + 0.5 * one.long) * Math.max(0, 1 - one.long / one.most);
    else one.long -= dt * (20 + 2.4 * one.long);
  }
  world.drips = drips.filter(({ from, long }) => long >= 0 && lumps.includes(from));
}

/** All together and left alone, it goes to bed. What was only poured out waits longer for a hand. */
export function tire(world: World) {
  'worklet';
  const { lumps, home, torn, idle, lid, inside } = world;
  if (home || lumps.length !== 1 || lid > 0 || inside > 0.3 || idle < (torn ? SETS_OUT : BORED)) return;
  world.home = true;
  lumps[0].wait = 0.8;
  world.events.push({ what: 'home' });
}
