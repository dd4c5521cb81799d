import { clamp, lerp, rand } from '@/kit/numbers/random';
import { LEAN, WATER } from './looks';

export type BowlEvent =
  /** `loud` from 0 to 1. */
  | { what: 'tap'; loud: number }
  /** The mallet jumps on the rim: too fast. */
  | { what: 'rattle' }
  /** One more round has been circled. */
  | { what: 'round' }
  | { what: 'drop'; high: number }
  | { what: 'full' }
  /** The bowl has sung itself silent, and the flower stands open. */
  | { what: 'silent' };

/** Water that leaps: where it is over the water's middle, how high, and how fast. */
export type Drop = { x: number; y: number; up: number; vx: number; vy: number; vup: number; size: number };

export type Bowl = {
  /** Where the mallet is on the rim: 0 is right, a quarter round is towards the eye. */
  angle: number;
  /** A hand circles; how long since it let go. */
  held: boolean;
  /** How far the mallet has come from its place into the hand, and the jug over the bowl. */
  hand: number;
  jug: number;
  rests: number;
  /** Where the hand wants it, and the rounds a second that it makes. */
  to: number;
  pace: number;
  /** Rounds in this visit. */
  rounds: number;
  /** Wood on metal, the first whisper; and the tone. */
  whisper: number;
  tone: number;
  /** What of it was fed by the mallet: a stroke rings by itself. */
  sung: number;
  /** How far the mallet jumps off the rim just now, and what is left of a tap. */
  jump: number;
  struck: number;
  /** The four places where the rim moves most go round with the mallet. */
  nodes: number;
  /** Water in it, from 0 to 1, and whether the jug pours. */
  water: number;
  pours: boolean;
  drops: Drop[];
  rings: { x: number; y: number; age: number }[];
  /** What the lines on the water turn into: from 0 to 1, and its petals, one for each round. */
  flower: number;
  time: number;
  seed: number;
  events: BowlEvent[];
};

/** It feeds on so many rounds a second. */
const SLOW = 0.6;
export const FAST = 1.4;
/** After so many rounds the lines on the water are enough for a flower. */
export const BUD = 4;
const POUR_SECONDS = 2.6;
const DROPS = 36;
const FALLS = 900;

export function newBowl(seed = 1, water = 0): Bowl {
  'worklet';
  return {
    angle: 0.55,
    held: false,
    hand: 0,
    jug: 0,
    rests: 9,
    to: 0.55,
    pace: 0,
    rounds: 0,
    whisper: 0,
    tone: 0,
    sung: 0,
    jump: 0,
    struck: 0,
    nodes: 0.55,
    water,
    pours: false,
    drops: [],
    rings: [],
    flower: 0,
    time: 0,
    seed,
    events: [],
  };
}

/** Which way a place lies on the rim, which looks flat from here. All places are in the bowl's points. */
export function angleAt(x: number, y: number) {
  'worklet';
  return Math.atan2(y / LEAN, x);
}

/** The shortest way from one angle to another. */
function way(from: number, to: number) {
  'worklet';
  const turn = (to - from) / (2 * Math.PI);
  return 2 * Math.PI * (turn - Math.round(turn));
}

export function takeMallet(bowl: Bowl, x: number, y: number) {
  'worklet';
  bowl.held = true;
  bowl.to = angleAt(x, y);
}

export function circle(bowl: Bowl, x: number, y: number) {
  'worklet';
  if (bowl.held) bowl.to = angleAt(x, y);
}

export function leaveMallet(bowl: Bowl) {
  'worklet';
  bowl.held = false;
  bowl.rests = 0;
}

export function tapBowl(bowl: Bowl, x: number, y: number, loud: number) {
  'worklet';
  bowl.tone = Math.max(bowl.tone, 0.5 * loud);
  bowl.nodes = angleAt(x, y);
  bowl.struck = loud;
  bowl.events.push({ what: 'tap', loud });
}

export function pour(bowl: Bowl) {
  'worklet';
  if (bowl.water < 1) bowl.pours = true;
}

/** How far from the water's middle it still is water. */
const EDGE = 0.86 * WATER.r;

function stepDrops(bowl: Bowl, dt: number) {
  'worklet';
  const strong = clamp((bowl.tone - 0.6) / 0.35, 0, 1) * clamp((bowl.water - 0.8) * 5, 0, 1);
  // At four places on the rim, and nowhere else.
  if (bowl.drops.length < DROPS * strong && rand(bowl) < 34 * strong * dt) {
    const place = bowl.nodes + (Math.PI / 2) * Math.floor(4 * rand(bowl)) + 0.5 * (rand(bowl) - 0.5);
    const far = EDGE * (0.72 + 0.28 * rand(bowl));
    const vup = lerp(110, 330, strong) * (0.55 + 0.45 * rand(bowl));
    bowl.drops.push({
      x: far * Math.cos(place),
      y: far * Math.sin(place),
      up: 1,
      vx: -26 * Math.cos(place) * rand(bowl),
      vy: -26 * Math.sin(place) * rand(bowl),
      vup,
      size: 0.55 + 0.6 * rand(bowl) ** 2,
    });
  }
  for (const drop of bowl.drops) {
    drop.x += drop.vx * dt;
    drop.y += drop.vy * dt;
    drop.up += drop.vup * dt;
    drop.vup -= FALLS * dt;
    if (drop.up > 0) continue;
    bowl.rings.push({ x: drop.x, y: drop.y, age: 0 });
    bowl.events.push({ what: 'drop', high: drop.size });
    // As long as the tone is strong it throws them up again.
    if (rand(bowl) < 0.75 * strong) {
      drop.up = 0.5;
      drop.vup = lerp(110, 300, strong) * (0.5 + 0.5 * rand(bowl));
    } else drop.size = 0;
  }
  bowl.drops = bowl.drops.filter(({ size }) => size > 0);
  for (const ring of bowl.rings) ring.age += dt;
  bowl.rings = bowl.rings.filter(({ age }) => age < 0.7).slice(-14);
}

/** Nobody circles any more, and the lines on the water turn into a flower. */
export function isOpening({ water, rounds, held, rests, flower }: Bowl) {
  'worklet';
  return water === 1 && rounds >= BUD && !held && rests > 3 && flower < 1;
}

export function stepBowl(bowl: Bowl, dt: number) {
  'worklet';
  bowl.time += dt;
  bowl.jump = Math.max(0, bowl.jump - 6 * dt);
  bowl.struck *= Math.exp(-2.4 * dt);
  // It stays on the rim for a moment: hands come back.
  bowl.hand = clamp(bowl.hand + (bowl.held ? 6 * dt : bowl.rests > 0.8 ? -2 * dt : 0), 0, 1);
  bowl.jug = clamp(bowl.jug + (bowl.pours ? 2.2 : -1.6) * dt, 0, 1);
  if (bowl.held) {
    // The mallet drags a little behind the hand.
    const step = way(bowl.angle, bowl.to) * (1 - Math.exp(-16 * dt));
    bowl.angle += step;
    const pace = Math.abs(step) / (2 * Math.PI * dt);
    bowl.pace += (pace - bowl.pace) * (1 - Math.exp(-3.5 * dt));
    const round = Math.floor(bowl.rounds);
    bowl.rounds += Math.abs(step) / (2 * Math.PI);
    if (Math.floor(bowl.rounds) > round) bowl.events.push({ what: 'round' });
    bowl.whisper += (clamp(bowl.pace / SLOW, 0, 1) - bowl.whisper) * 3 * dt;
    bowl.nodes += way(bowl.nodes, bowl.angle) * (1 - Math.exp(-5 * dt));
  } else {
    bowl.rests += dt;
    bowl.pace *= Math.exp(-4 * dt);
    bowl.whisper *= Math.exp(-5 * dt);
  }
  const even = bowl.held && bowl.pace > SLOW && bowl.pace < FAST;
  if (bowl.held && bowl.pace >= FAST) {
    bowl.tone *= Math.exp(-0.6 * dt);
    if (bowl.jump === 0) {
      bowl.jump = 0.5 + 0.5 * rand(bowl);
      bowl.events.push({ what: 'rattle' });
    }
  } else if (even && bowl.rounds > 1.4) bowl.tone += (1 - bowl.tone) * (0.09 + 0.24 * bowl.tone) * dt;
  else bowl.tone *= Math.exp(-(0.09 + 0.05 * (1 - bowl.tone)) * dt);
  bowl.sung = even ? bowl.sung + (bowl.tone - bowl.sung) * 3 * dt : Math.min(bowl.sung, bowl.tone);

  if (bowl.pours && bowl.jug === 1) {
    bowl.water = Math.min(1, bowl.water + dt / POUR_SECONDS);
    if (bowl.water === 1) {
      bowl.pours = false;
      bowl.events.push({ what: 'full' });
    }
  }
  stepDrops(bowl, dt);

  // The fainter the tone, the further the flower has opened.
  if (bowl.flower === 1) return;
  const open = isOpening(bowl) ? clamp((0.6 - bowl.tone) / 0.52, 0, 1) : 0;
  bowl.flower += clamp(open - bowl.flower, -0.7 * dt, 0.09 * dt);
  if (bowl.flower >= 0.999) {
    bowl.flower = 1;
    bowl.events.push({ what: 'silent' });
  }
}
