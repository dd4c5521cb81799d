import { approach } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { type Bee, blowAt, newBee, stepBee } from './bee';
import { FLAT, FLOWER, type Place, POST, RECORD, UPRIGHT } from './layout';

/** A touch that stays in its groove. */
export type Spark = {
  /** From the middle of the record, in widths. */
  r: number;
  /** Seconds until it comes under the needle. */
  left: number;
  /** How often it has been there. */
  rounds: number;
  /** Which way its note changes from round to round. */
  way: number;
  petal: number;
  /** It came round while a hand held the record, and has been an octave deeper since. */
  low?: boolean;
};

/** What is kept of a piece. Each piece has a record of its own. */
export type Piece = {
  piece: number;
  petals: number;
  touches: number;
  sparks: Spark[];
  /** Whether a bee sleeps in the closed horn. */
  guest: boolean;
  /** Whether a hand has ever held the record. */
  slowed: boolean;
};
export const NEW_PIECE: Piece = { piece: 0, petals: 0, touches: 0, sparks: [], guest: false, slowed: false };

export type Petal = { open: number; speed: number };
/** A small loose petal that a note blows out of the horn, seen from the middle of its mouth. */
export type Mote = { x: number; y: number; vx: number; vy: number; age: number; size: number };

type Finger = {
  id: number;
  x: number;
  y: number;
  groove: number;
  /** How long it has lain still. */
  rests: number;
};

export type BloomEvent =
  /** A note now, or in `after` seconds. */
  | { what: 'note'; groove: number; way: number; round: number; after: number; piece: number; low?: boolean }
  /** The record turns at this share of its speed now, or soon. */
  | { what: 'turns'; speed: number }
  /** A bee is heard, so loudly. */
  | { what: 'hums'; loud: number }
  | { what: 'flower' | 'wood' | 'closed' }
  | { what: 'keep'; kept: Piece };

export type Bloom = Piece & {
  place: Place;
  /** For people who want no motion but the record's. */
  still: boolean;
  /** How far the record has turned, in rounds, and how fast it does, from 0 to 1. */
  turn: number;
  speed: number;
  /** When each spark was last heard, in seconds ago. */
  heard: number[];
  horn: Petal[];
  motes: Mote[];
  /** How strongly the horn sounds now. */
  air: number;
  /** Where the needle waits, from the middle of the record. */
  needle: number;
  /** Seconds since anything was heard or touched. */
  quiet: number;
  /** From the old label to the new, after a piece. */
  fresh: number;
  fingers: Finger[];
  /** Whether a hand slows the record, and how heavy the tone has grown under it, from 0 to 1. */
  held: boolean;
  weight: number;
  bee: Bee;
  events: BloomEvent[];
};

export const ROUND_SECONDS = 8;
export const ROUNDS = 7;
/** What a hand only brushes comes round so often. */
const BRUSHED = 2;
export const GROOVES = 8;
export const MOTE_SECONDS = 4.5;
const MOST_SPARKS = 24;
/** A note is told so many seconds ahead, so that it sounds in time however the frames fall. */
const AHEAD = 0.12;
/** A touch so shortly before the needle is not heard twice. */
const JUST_HEARD = 0.8;
/** The last note rings for so long before the horn folds its petals, one by one. */
const RINGING = 3;
const FOLDING = 0.42;
/** The petals that still wait make way for the mouth, by so much. */
const LOOSENS = 0.42;
/** A finger that stays for so long holds the record. Then it turns so much slower, an octave deeper, within so many seconds. */
const HOLDS = 0.4;
export const HELD = 0.5;
export const BRAKES = 0.35;
/** Points that a finger may tremble, and that one may slip which holds the record. */
const TREMBLES = 5;
const SLIPS = 26;
/** A record that nobody touches comes to rest. */
const PATIENCE = 40;
/** A petal whose note is nearly gone has drawn in by so much. */
const WEARY = 0.26;
/** Petals open in this order, so that the flower is never lopsided. */
const ORDER = [0, 3, 6, 1, 4, 7, 2, 5];

/** How far a petal stands open. It tires with its note, so one sees how much is left to hear. */
function openness(petal: number, { petals, sparks }: Pick<Piece, 'petals' | 'sparks'>) {
  'worklet';
  if (ORDER.indexOf(petal) >= petals) return LOOSENS * Math.sqrt(petals / ORDER.length);
  let rounds = ROUNDS;
  for (const spark of sparks) if (spark.petal === petal) rounds = Math.min(rounds, spark.rounds);
  return 1 - WEARY * (rounds / ROUNDS);
}

export const newBloom = ({ piece, petals, touches, sparks, guest, slowed }: Piece, place: Place, still: boolean): Bloom => ({
  piece,
  petals,
  touches,
  guest,
  slowed,
  sparks: sparks.map((spark) => ({ ...spark })),
  place,
  still,
  turn: 0.1,
  speed: 1,
  heard: sparks.map(() => 9),
  horn: ORDER.map((_, at) => ({ open: openness(at, { petals, sparks }), speed: 0 })),
  motes: [],
  air: 0,
  needle: 0.3,
  quiet: 0,
  fresh: 1,
  fingers: [],
  held: false,
  weight: 0,
  bee: newBee(guest),
  events: [],
});

/** The lowest groove lies at the rim. */
export function grooveAt(r: number) {
  'worklet';
  return clamp(Math.floor(((RECORD.outer - r) / (RECORD.outer - RECORD.inner)) * GROOVES), 0, GROOVES - 1);
}

export const middleOf = (groove: number) => {
  'worklet';
  return RECORD.outer - ((groove + 0.5) / GROOVES) * (RECORD.outer - RECORD.inner);
};

function keep(bloom: Bloom) {
  'worklet';
  const { piece, petals, touches, sparks, guest, slowed } = bloom;
  const kept = { piece, petals, touches, sparks: sparks.map((spark) => ({ ...spark })), guest, slowed };
  bloom.events.push({ what: 'keep', kept });
}

/** A note leaves the horn: its petal is stirred, and something flies off. */
function blow(bloom: Bloom, petal: number, strength: number) {
  'worklet';
  bloom.air = Math.min(1, bloom.air + 0.7 * strength);
  bloom.quiet = 0;
  if (bloom.still) return;
  blowAt(bloom.bee, strength);
  bloom.horn[petal].speed += 1.5 * strength;
  const chance = (bloom.turn * 7.31 + petal * 0.37) % 1;
  bloom.motes.push({
    x: 0.05 * (chance - 0.5),
    y: 0.02,
    vx: -0.05 + 0.13 * (chance - 0.5),
    vy: (bloom.held ? 0.1 : -0.05) - 0.05 * ((chance * 5) % 1), // a deep tone drops them
    age: 0,
    size: 0.5 + 0.5 * strength,
  });
  if (bloom.motes.length > 20) bloom.motes.shift();
}

/** Sets a spark into the record, so many radians clockwise from the needle's line; one that lives there begins anew. */
function touchRecord(bloom: Bloom, r: number, pastNeedle: number, rounds = 0) {
  'worklet';
  const { sparks } = bloom;
  const way = bloom.touches++;
  const round = 1 - pastNeedle / (2 * Math.PI);
  const ahead = (((round % 1) + 1) % 1) * ROUND_SECONDS;
  const left = ahead < JUST_HEARD ? ahead + ROUND_SECONDS : ahead;
  const near = sparks.findIndex((spark) => {
    const apart = Math.abs(spark.left - left) % ROUND_SECONDS;
    return Math.abs(spark.r - r) < 0.03 && Math.min(apart, ROUND_SECONDS - apart) < 0.2;
  });
  const worn = near < 0 ? rounds : Math.min(rounds, sparks[near].rounds);
  if (near >= 0) {
    sparks.splice(near, 1);
    bloom.heard.splice(near, 1);
  } else if (sparks.length >= MOST_SPARKS) {
    sparks.shift(); // the first to come has been heard most
    bloom.heard.shift();
  }
  const petal = ORDER[way % ORDER.length];
  sparks.push({ r, left, rounds: worn, way, petal });
  bloom.heard.push(0);
  bloom.petals = Math.min(ORDER.length, bloom.petals + 1);
  bloom.events.push({ what: 'note', groove: grooveAt(r), way, round: 0, after: 0, piece: bloom.piece });
  blow(bloom, petal, 0.8);
  keep(bloom);
}

/** For screen readers and keyboards: a touch on the left of the record. */
export function touchGroove(bloom: Bloom, groove: number) {
  'worklet';
  touchRecord(bloom, middleOf(groove), 1.25 * Math.PI);
}

export function touchFlower(bloom: Bloom) {
  'worklet';
  bloom.events.push({ what: 'flower' });
  if (!bloom.still) for (const petal of bloom.horn) petal.speed += 0.5 + 0.8 * petal.open * petal.open;
  blow(bloom, 0, 0.5);
}

/** The arm is lifted: the sparks go out, and the horn folds its petals. A piece that is hushed was not heard to its end. */
export function liftArm(bloom: Bloom) {
  'worklet';
  bloom.events.push({ what: 'wood' });
  bloom.quiet = 0;
  bloom.sparks.forEach((spark, at) => {
    if (spark.rounds < ROUNDS) bloom.touches = 0;
    spark.rounds = ROUNDS;
    bloom.heard[at] = 0;
  });
  keep(bloom);
}

/** A finger on the record, or one that comes to another groove. */
function press(bloom: Bloom, id: number, pointX: number, pointY: number, first: boolean) {
  'worklet';
  const { place } = bloom;
  const x = (pointX - place.x) / place.width;
  const y = (pointY - place.y) / place.width;
  const finger = bloom.fingers.find((one) => one.id === id);
  const r = Math.hypot(x, y / FLAT);
  if (first && Math.hypot(x - POST.x, y - POST.y) < POST.reach) return liftArm(bloom);
  if (r < RECORD.r + 0.03) {
    const groove = grooveAt(r);
    if (finger) {
      if (finger.groove === groove) return;
      finger.groove = groove;
    }
    touchRecord(bloom, clamp(r, RECORD.inner, RECORD.outer - 0.01), Math.atan2(y / FLAT, x) + Math.PI / 4, first ? 0 : ROUNDS - BRUSHED);
  } else if (first && Math.hypot(x - FLOWER.x, y - FLOWER.y) < FLOWER.reach) {
    touchFlower(bloom);
  } else if (first && Math.abs(x) < 0.47 && y > -0.31 && y < 0.31 + 0.2 * UPRIGHT) bloom.events.push({ what: 'wood' });
}

export function touchBloom(bloom: Bloom, id: number, x: number, y: number) {
  'worklet';
  bloom.fingers.push({ id, x, y, groove: -1, rests: 0 });
  press(bloom, id, x, y, true);
}

export function moveBloom(bloom: Bloom, id: number, x: number, y: number) {
  'worklet';
  const finger = bloom.fingers.find((one) => one.id === id);
  if (!finger || Math.hypot(x - finger.x, y - finger.y) < (finger.rests > HOLDS ? SLIPS : TREMBLES)) return;
  finger.x = x;
  finger.y = y;
  finger.rests = 0;
  press(bloom, id, x, y, false);
}

export function leaveBloom(bloom: Bloom, id: number) {
  'worklet';
  bloom.fingers = bloom.fingers.filter((finger) => finger.id !== id);
}

/** No real finger has this number. */
const LAID = -1;

/** For screen readers and keyboards: a hand is laid on the record, or taken away again. */
export function layHand(bloom: Bloom) {
  'worklet';
  const { fingers } = bloom;
  bloom.fingers = fingers.filter(({ id }) => id !== LAID);
  if (bloom.fingers.length === fingers.length) bloom.fingers.push({ id: LAID, x: 0, y: 0, groove: 0, rests: HOLDS });
}

function turnSparks(bloom: Bloom, dt: number) {
  'worklet';
  const { sparks, heard } = bloom;
  let soonest = ROUND_SECONDS + 1;
  let target = 0.3;
  for (let at = sparks.length - 1; at >= 0; at--) {
    const spark = sparks[at];
    const before = spark.left;
    spark.left -= dt * bloom.speed;
    heard[at] += dt;
    if (before > AHEAD && spark.left <= AHEAD && spark.rounds < ROUNDS) {
      const { way, rounds, low } = spark;
      const after = Math.max(0, spark.left);
      bloom.events.push({ what: 'note', groove: grooveAt(spark.r), way, round: rounds + 1, after, piece: bloom.piece, low });
    }
    if (spark.left <= 0) {
      spark.left += ROUND_SECONDS;
      if (spark.rounds < ROUNDS) {
        spark.rounds++;
        if (bloom.held) spark.low = !spark.low;
        heard[at] = 0;
        blow(bloom, spark.petal, 0.75 * 0.85 ** spark.rounds);
        keep(bloom);
      }
    }
    if (spark.rounds < ROUNDS) {
      if (spark.left < soonest) target = spark.r;
      soonest = Math.min(soonest, spark.left);
    } else if (heard[at] > 1) {
      sparks.splice(at, 1);
      heard.splice(at, 1);
      keep(bloom);
    }
  }
  bloom.needle += (target - bloom.needle) * (1 - Math.exp(-dt / 0.16));
}

/** When the last spark is out, the petals close one by one. */
function fold(bloom: Bloom, dt: number) {
  'worklet';
  const before = bloom.quiet;
  bloom.quiet += dt;
  if (bloom.sparks.length > 0 || bloom.petals === 0 || bloom.fingers.length > 0) return;
  const step = (seconds: number) => Math.floor((seconds - RINGING) / FOLDING);
  if (bloom.quiet < RINGING || step(bloom.quiet) === step(before)) return;
  bloom.petals--;
  if (bloom.petals > 0) return;
  if (bloom.touches > 0) bloom.events.push({ what: 'closed' });
  bloom.piece++;
  bloom.touches = 0;
  bloom.fresh = 0;
  bloom.quiet = PATIENCE / 2;
  keep(bloom);
}

/** A finger that rests on the record holds it back. */
function hold(bloom: Bloom, dt: number) {
  'worklet';
  let held = false;
  if (bloom.sparks.length === 0) bloom.fingers = bloom.fingers.filter(({ id }) => id !== LAID);
  for (const finger of bloom.fingers) {
    finger.rests += dt;
    if (finger.groove >= 0 && finger.rests > HOLDS) held = true;
  }
  if (held === bloom.held) return;
  bloom.held = held;
  bloom.events.push({ what: 'turns', speed: held ? HELD : 1 });
  if (bloom.slowed) return;
  bloom.slowed = true;
  keep(bloom);
}

export function stepBloom(bloom: Bloom, dt: number) {
  'worklet';
  hold(bloom, dt);
  const tired = bloom.sparks.length === 0 && bloom.fingers.length === 0 && bloom.quiet > PATIENCE;
  bloom.speed = approach(bloom.speed, tired ? 0 : bloom.held ? HELD : 1, dt, tired ? 1.2 : BRAKES);
  bloom.weight = approach(bloom.weight, bloom.held ? 1 : 0, dt, BRAKES);
  bloom.turn = (bloom.turn + (dt * bloom.speed) / ROUND_SECONDS) % 1;
  turnSparks(bloom, dt);
  fold(bloom, dt);
  for (let at = 0; at < ORDER.length; at++) {
    const petal = bloom.horn[at];
    const target = openness(at, bloom);
    petal.speed += ((target - petal.open) * 26 - petal.speed * 6.5) * dt;
    petal.open = clamp(petal.open + petal.speed * dt, -0.05, 1.12);
  }
  bloom.air *= Math.exp(-dt / 0.9);
  bloom.fresh = Math.min(1, bloom.fresh + dt / 1.5);
  for (const mote of bloom.motes) {
    mote.age += dt;
    mote.x += (mote.vx + 0.02 * Math.sin(1.7 * mote.age + 9 * mote.size)) * dt;
    mote.y += mote.vy * dt;
  }
  if (bloom.motes.length > 0 && bloom.motes[0].age > MOTE_SECONDS) bloom.motes.shift();
  if (stepBee(bloom, dt)) keep(bloom);
}

export function resting({ sparks, fingers, motes, speed, petals, weight, bee }: Bloom) {
  'worklet';
  return sparks.length + fingers.length + motes.length + petals + speed + weight === 0 && (bee.does === 'away' || bee.does === 'sleeps');
}
