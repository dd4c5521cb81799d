import { fall, flow, homeOf, join, keepOff, meet, newLump, pull, slacken, stay } from './matter';
import { type Kept, LID_HOME, NOBODY, type Place, type World } from './slime';
import { carryThing, choose, creep, drip, keepLid, pour, tire } from './ways';

/** Seconds. */
const STEP = 1 / 120;
const KEEPS = 1.6;

export function newSlime(kept: Kept, place: Place, still: boolean): World {
  const lumps = kept.lumps.map(([x, y, size], n) => {
    const lump = newLump(x, y, size, (kept.seed % 97) + 3 * n);
    lump.drops.forEach((drop, i) => {
      homeOf(lump, i, drop);
      drop.x += x;
      drop.y += y;
    });
    return lump;
  });
  const odd = lumps[kept.odd];
  if (odd) odd.contrary = true;
  const { seed, round, inside, torn, strayed, home, shut, tears, finds, holds } = kept;
  const ways = { over: 0, tilt: 0, stream: 0, lidUp: 0, shake: 0, hop: 0, peek: 0, since: 0, hum: -1, idle: 0, due: KEEPS };
  const [kind, x, y, on] = kept.thing ?? [-1, 0, 0, -1];
  const sticks = lumps[on] ?? null;
  return {
    ...ways,
    place,
    still,
    seed,
    round,
    lumps,
    threads: [],
    fingers: [],
    drips: [],
    lean: { x: 0, y: 0 },
    inside,
    home,
    torn,
    strayed,
    late: null,
    thing: kind < 0 ? null : { kind, x, y, vx: 0, vy: 0, in: sticks, bare: sticks ? 0 : 1, way: 0 },
    holds,
    finds,
    lid: shut ? 1 : 0,
    lidX: (kept.hides && odd?.x) || LID_HOME.x,
    lidY: (kept.hides && odd && odd.y - 9) || LID_HOME.y,
    under: (kept.hides && odd) || null,
    goal: { x: 0, y: 0 },
    tears: [...tears],
    bubbles: [],
    shut,
    changed: false,
    events: [],
  };
}

/** What has to be known to go on from here. What is on its way into the jar, or a drop that was forgotten, is in there the next time. */
function keptOf(world: World): Kept {
  'worklet';
  const { seed, round, torn, strayed, home, shut, tears, finds, holds, thing, under } = world;
  const lumps = world.lumps.filter(({ into, size }) => !into && size > 0.02);
  const out = home && lumps.length < 2 ? [] : lumps;
  // what flows into another one has arrived the next time
  const sizes = out.map((lump) => world.lumps.reduce((sum, { into, size }) => (into === lump ? sum + size : sum), lump.size));
  const inside = 1 - sizes.reduce((sum, size) => sum + size, 0);
  const fine = (value: number) => Math.round(1000 * value) / 1000;
  return {
    seed,
    round,
    lumps: out.map(({ x, y }, n) => [fine(x), fine(y), fine(sizes[n])] as const),
    odd: out.findIndex(({ contrary }) => contrary),
    hides: under !== null,
    inside: inside < 0.03 ? 0 : fine(inside),
    torn,
    strayed,
    home: home && out.length === 0,
    shut,
    tears: [...tears],
    finds,
    holds,
    thing: thing && ([thing.kind, fine(thing.x), fine(thing.y), thing.in ? out.indexOf(thing.in) : -1] as const),
  };
}

function live(world: World, dt: number) {
  'worklet';
  world.idle = world.fingers.length > 0 ? 0 : world.idle + dt;
  if (world.hum < 0) world.since += dt;
  pour(world, dt);
  if (world.inside <= 0 && world.fingers[0]?.id === NOBODY) world.fingers = [];
  for (const finger of world.fingers) {
    finger.since += dt;
    pull(world, finger, dt);
  }
  slacken(world, dt);
  drip(world, dt);
  meet(world);
  let gone = false;
  for (const lump of world.lumps) {
    const held = world.fingers.some((finger) => finger.lump === lump);
    if (lump.into) join(lump, dt);
    else if (!held) {
      fall(world, lump, dt);
      if (world.tilt < 0.12 || world.inside <= 0) creep(world, lump, dt);
    }
    if (lump.contrary && lump !== world.under) keepOff(world, lump, dt);
    if (!held) {
      const drag = Math.exp(-dt * (lump.step > 0 ? 2 : 7));
      lump.vx *= drag;
      lump.vy *= drag;
      lump.x += dt * lump.vx;
      lump.y += dt * lump.vy;
      stay(lump, dt, world.lean);
    }
    flow(lump, dt);
    if (lump.into && lump.size <= 0.0015) {
      lump.into.size += lump.size;
      gone = true;
    }
  }
  if (gone) world.lumps = world.lumps.filter((lump) => !lump.into || lump.size > 0.0015);
  if (world.late) flow(world.late, dt);
  keepLid(world, dt);
  carryThing(world, dt);
  choose(world);
  tire(world);
}

/** Nobody is there, and nobody is on the way. */
function quiet({ fingers, threads, drips, bubbles, tilt, shake, hop, peek, stream, lid, hum, lidUp, thing, lumps, home }: World) {
  'worklet';
  if (fingers.length + threads.length + drips.length + bubbles.length + lumps.length > 0 || home || hum >= 0) return false;
  return tilt + shake + hop + peek + stream + lidUp === 0 && (lid === 0 || lid === 1) && (!thing || thing.way === 0);
}

export function stepSlime(world: World, dt: number) {
  'worklet';
  const before = world.inside;
  const rested = quiet(world);
  world.over += dt;
  for (; world.over > 0.5 * STEP; world.over -= STEP) live(world, STEP);
  const much = before - world.inside;
  if (much > 1e-5 && !world.home) world.events.push({ what: 'pours', much, pace: much / dt });
  const rests = quiet(world);
  if (!rested || !rests) world.changed = true;
  world.due -= dt;
  if (!world.changed || (world.due > 0 && !rests)) return;
  world.due = KEEPS;
  world.changed = false;
  world.events.push({ what: 'kept', kept: keptOf(world) });
}

export function resting(world: World) {
  'worklet';
  return !world.changed && quiet(world);
}
