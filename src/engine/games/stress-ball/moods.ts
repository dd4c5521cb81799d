import { approach, swing } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import { BALL, type Dent, type Kept, type Knot, MOST_STARS, moodOf, startOf, type World } from './foam';

/** Of the heat, so much goes with each hiccup that a hand has calmed, and with each knot. */
const HIC = 1 / 8;
const KNOT = 0.34;
/** How far a finger has to rub until a knot is gone. */
const RUBBED = 760;
/** Pressed harder than this, he slips out of the hand when he hiccups. */
const TIGHT = 1.35;
const STARTLED = 4.6;

const KNOTS = [
  [-88, -62, 1],
  [96, -46, 1],
  [-104, 44, 1],
] as const;

/** A fresh set, if he has woken with them; else those that are left. */
export const knotsOf = (round: number, kept: Kept['knots'], heat: number): Knot[] => {
  'worklet';
  if (moodOf(round) !== 'knots') return [];
  const knots = kept.length > 0 || heat < 0.1 ? kept : KNOTS;
  return knots.map(([x, y, size]) => ({ x, y, size, toX: x, toY: y, pressed: 0 }));
};

export const hicsOf = (round: number, heat: number) => {
  'worklet';
  return moodOf(round) === 'hiccups' ? Math.ceil(heat / HIC - 0.01) : 0;
};

/** What was done to him stands in the sky when he sleeps: over the place where it was done. */
function addStar(world: World, x: number, bright: number) {
  'worklet';
  if (world.stars.length >= MOST_STARS || world.sleep > 0) return;
  const across = clamp(0.5 + (0.3 * x) / BALL.x + 0.56 * (rand(world) - 0.5), 0.04, 0.96);
  const fine = (value: number) => Math.round(1000 * value) / 1000;
  world.stars.push([fine(across), fine(rand(world)), fine(clamp(bright, 0.25, 1))]);
}

/** A hiccup lifts him off the plate. A light hand that is there when it comes takes it away; a tight one loses him. */
export function hiccup(world: World, holding: boolean, dt: number) {
  'worklet';
  world.hics = Math.min(world.hics, hicsOf(world.round, world.heat));
  if (world.startled >= 0) {
    // Fright helps. For a moment.
    world.startled += dt;
    if (world.startled < STARTLED) return;
    world.startled = -1;
    world.hic = 0;
  }
  world.hic -= dt;
  if (world.hic > 0) return;
  const held = holding && world.press < TIGHT;
  world.hic = 1.9 + 1.3 * rand(world);
  if (held) {
    const hand = world.dents.find(({ id }) => id >= 0);
    addStar(world, hand?.x ?? 0, 0.7);
    world.hics--;
    world.heat = Math.max(0, Math.min(world.heat, world.hics * HIC));
    world.squash.speed -= 0.5;
  } else {
    for (const dent of world.dents) dent.id = -1;
    if (world.still) world.squash.speed -= 0.8;
    else world.rising = holding ? 620 : 330 + 90 * rand(world);
  }
  world.events.push({ what: 'hic', held, tight: !held && holding, left: world.hics });
}

function steamOff(world: World, x: number, y: number) {
  'worklet';
  for (let n = 0; n < 5; n++)
    world.puffs.push({ x: x + 30 * (rand(world) - 0.5), y: y - 24 - 20 * rand(world), age: -0.12 * n, size: 16 + 14 * rand(world) });
}

export function undo(world: World, knot: Knot) {
  'worklet';
  world.knots = world.knots.filter((one) => one !== knot);
  addStar(world, knot.x, 1);
  addStar(world, knot.x, 0.4);
  world.heat = world.knots.length === 0 ? 0 : Math.max(0.05, world.heat - KNOT);
  steamOff(world, knot.x, knot.y);
  world.events.push({ what: 'loosened', left: world.knots.length });
}

/** So much heat goes with each ember, after so many seconds under a finger. */
const EMBER = 1 / 15;
const SMOTHERED = 0.9;
/** The first ones wait for the finger; those that come later wander, and it has to follow them. */
const WAIT = 3;
const isPair = (count: number) => {
  'worklet';
  return count > WAIT && count % 3 === 1;
};
/** So near it has to be. */
const ON_EMBER = 54;

const glows = ({ round, heat }: World) => {
  'worklet';
  return moodOf(round) === 'hot' && heat >= 0.12;
};

/** Whether what glows stays as it is. */
export function glowsEvenly(world: World) {
  'worklet';
  const { ember } = world;
  const { twin } = ember;
  if (!glows(world)) return ember.glow === 0 && twin.glow === 0;
  if (ember.left <= 0 && twin.left <= 0) return false;
  return [ember, twin].every(({ left, glow }) => (left <= 0 ? glow === 0 : left === 1 && glow === 1));
}

/** The next place begins to glow: never the same one twice, nor one in his face. Every third time there are two, for two fingers. */
function kindle({ ember }: World) {
  'worklet';
  ember.count++;
  const turn = -Math.PI * (0.08 + 0.84 * ((0.3 + 0.382 * (ember.count - 1)) % 1));
  const pair = isPair(ember.count);
  ember.x = BALL.x * (pair ? 0.62 : 0.66 * Math.cos(turn));
  ember.y = BALL.y * (pair ? -0.2 : 0.6 * Math.sin(turn)) - 12;
  ember.left = 1;
  ember.twin.left = pair ? 1 : 0;
}

/** While he is hot, the heat glows under his skin. Pressed out there, it steams off, and the next place begins to glow. */
export function smoulder(world: World, dt: number) {
  'worklet';
  const { ember, dents, still } = world;
  const { twin } = ember;
  if (!glows(world)) {
    ember.glow = approach(ember.glow, 0, dt, 0.2);
    twin.glow = approach(twin.glow, 0, dt, 0.2);
    return;
  }
  if (ember.left <= 0 && twin.left <= 0) {
    ember.glow = approach(ember.glow, 0, dt, 0.12);
    twin.glow = approach(twin.glow, 0, dt, 0.12);
    ember.due -= dt;
    if (ember.due > 0) return;
    kindle(world);
  }
  let pressed = 0;
  for (const one of [ember, twin]) {
    const x = one === ember ? ember.x : -ember.x;
    if (one.left > 0) {
      const presses = dents.some(({ id, toX, toY }) => id >= 0 && (toX - x) ** 2 + (toY - ember.y) ** 2 < ON_EMBER ** 2);
      one.left = presses ? one.left - dt / SMOTHERED : Math.min(1, one.left + 0.3 * dt);
      if (presses) pressed++;
      if (one.left <= 0) {
        world.heat = Math.max(0.04, world.heat - EMBER);
        addStar(world, x, 0.8);
        steamOff(world, x, ember.y);
        world.events.push({ what: 'cools' });
      }
    }
    one.glow = approach(one.glow, Math.max(0, one.left), dt, 0.16);
  }
  // Two wander only under two fingers: a single one has enough to do with both.
  const pair = isPair(ember.count);
  if (pressed === (pair ? 2 : 1) && ember.count > WAIT && !still) {
    const way = ember.count % 2 ? 1 : -1;
    ember.x = clamp(ember.x + 44 * way * dt, (pair ? 0.4 : -0.7) * BALL.x, 0.7 * BALL.x);
  }
  if (ember.left <= 0 && twin.left <= 0) ember.due = 0.5;
}

/** A knot wants to be rubbed. Who only presses it finds it somewhere else. */
export function loosen(world: World, dt: number) {
  'worklet';
  for (const knot of world.knots) {
    let near = false;
    for (const dent of world.dents) {
      if (dent.id < 0) continue;
      const far = Math.sqrt((dent.toX - knot.x) ** 2 + (dent.toY - knot.y) ** 2);
      if (far > 66) continue;
      near = true;
      knot.size -= dent.rubbed / RUBBED;
      if (dent.rubbed > 0.4) knot.pressed = 0;
    }
    knot.pressed = near ? knot.pressed + dt : 0;
    if (knot.pressed > 0.85) {
      knot.pressed = -1.5;
      const turn = Math.atan2(knot.y / BALL.y, knot.x / BALL.x) + (rand(world) > 0.5 ? 0.9 : -0.9);
      // not into his face
      const low = Math.sin(turn) > 0 && Math.abs(Math.cos(turn)) < 0.6;
      knot.toX = 0.7 * BALL.x * Math.cos(low ? turn + Math.PI : turn);
      knot.toY = 0.62 * BALL.y * Math.sin(low ? turn + Math.PI : turn);
      world.events.push({ what: 'slips' });
    }
    const slides = 1 - Math.exp(-7 * dt);
    knot.x += (knot.toX - knot.x) * slides;
    knot.y += (knot.toY - knot.y) * slides;
  }
  for (const dent of world.dents) dent.rubbed = 0;
  const gone = world.knots.find(({ size }) => size <= 0.12);
  if (gone) undo(world, gone);
}

/** How many times he has to be rocked, how far at least, and for how many seconds each: faster, it is a dance. */
const ROCKED = 14;
const FAR = 26;
const SLOWLY = 0.5;

/** Some of his wakefulness goes, and a star comes. */
export function lull(world: World, times: number, x: number) {
  'worklet';
  const heat = world.heat - (times * startOf(3)) / ROCKED;
  world.heat = heat < 0.01 ? 0 : heat;
  addStar(world, x, 0.35 + 0.5 * rand(world));
  world.events.push({ what: 'rocks', slow: true });
}

/** Wide awake, he wants to be rocked: he leans after the hand, and each time that it turns round counts. */
export function rock(world: World, dt: number) {
  'worklet';
  const { rocked, sway } = world;
  const hand = moodOf(world.round) === 'awake' && world.sleep < 1 ? world.dents.find(({ id }) => id >= 0) : undefined;
  swing(sway, hand ? 0.3 * clamp((hand.toX - hand.x) / BALL.x, -1, 1) : 0, dt, hand ? 12 : 6, hand ? 0.8 : 0.3);
  if (!hand) {
    rocked.id = -1;
    return;
  }
  const x = hand.toX;
  if (rocked.id !== hand.id) world.rocked = { id: hand.id, way: 0, most: x, seconds: 0 };
  else {
    rocked.seconds += dt;
    if (rocked.way * (x - rocked.most) > 0) rocked.most = x;
    if (Math.abs(x - rocked.most) < FAR) return;
    const slow = rocked.seconds > SLOWLY;
    if (rocked.way !== 0 && slow && world.heat > 0) lull(world, 1, rocked.most);
    else if (rocked.way !== 0 && world.heat > 0) world.events.push({ what: 'rocks', slow: false });
    world.rocked = { id: hand.id, way: Math.sign(x - rocked.most), most: x, seconds: 0 };
  }
}

/** A finger leaves him, and with the last one the squeeze is over. */
export function letGo(world: World, id: number) {
  'worklet';
  let left = 0;
  let last: Dent | undefined;
  for (const dent of world.dents) {
    if (dent.id === id) {
      dent.id = -1;
      last = dent;
    }
    if (dent.id >= 0) left++;
  }
  if (!last || left > 0 || world.held === 0 || world.sleep >= 1) return;
  const { held, press } = world;
  // one of the fingers that were in him
  const one = world.dents[Math.floor(world.dents.length * rand(world))];
  if (held > 0.7) addStar(world, one.x, held / 5);
  world.events.push({ what: 'squeezed', long: held, deep: press });
  if (press > 0.3) world.events.push({ what: 'sighs', deep: Math.min(1, press) });
}
