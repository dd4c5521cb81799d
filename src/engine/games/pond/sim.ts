import { clamp, lerp, type Rand, randRange } from '@/kit/numbers/random';

/** A flower afloat on the water. Places are in pixels from the top left, times in seconds, angles in radians. */
export type Flower = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** Its radius when it is wide open. */
  size: number;
  angle: number;
  spin: number;
  /** How far its petals have opened, from 0 to 1. */
  open: number;
  /** How long it stays open from now on. */
  awake: number;
  /** How much of it has come up to the surface, from 0 to 1. */
  here: number;
  leaving: boolean;
  /** Where it is in its slow drift, so that no two go the same way. */
  phase: number;
  /** Its place in the scale that the flowers ring in, from 0 to 1. */
  pitch: number;
};

export type Ripple = { x: number; y: number; age: number; strength: number };

export type Finger = { id: number; x: number; y: number; held: number; rippleX: number; rippleY: number };

/** Something to be heard and felt. */
export type PondEvent = { what: 'touch' | 'stroke' | 'open' | 'gather'; pitch: number; loud: number };

export type Pond = {
  width: number;
  height: number;
  /** The part of the height where flowers may float: buttons, words and system bars lie over the rest. */
  top: number;
  bottom: number;
  /** For people who want no motion: the flowers open where they are. */
  still: boolean;
  seconds: number;
  flowers: Flower[];
  ripples: Ripple[];
  fingers: Finger[];
  /** What has happened since the last frame. */
  events: PondEvent[];
  /** How long someone has been with the water. */
  stayed: number;
  sinceTouch: number;
  sinceRing: number;
  /** Seconds left in which the flowers stand in a circle. */
  gathering: number;
};

export type PondSize = Pick<Pond, 'width' | 'height' | 'top' | 'bottom'>;

const FIRST_FLOWERS = 6;
const MOST_FLOWERS = 18;
const MOST_RIPPLES = 9;
const RIPPLE_SECONDS = 3.4;
const RIPPLE_REACH = 330;
/** A moving finger starts a new ripple every so many pixels. */
const STROKE_STEP = 44;
const AWAKE_SECONDS = 7;
/** How far a flower is open while it rests. */
const BUD = 0.22;
/** After so long without a touch, nobody is taken to be here. */
const AWAY_SECONDS = 15;
/** When someone has stayed so long, the flowers gather into a circle for a while. */
export const STAY_SECONDS = 60;
const GATHER_SECONDS = 12;
/** The flowers ring one after the other, never in a heap. */
const RING_GAP_SECONDS = 0.11;

/** `chance` is a number from 0 to 1 that makes it a little different from the others. */
function newFlower(x: number, y: number, index: number, chance: number): Flower {
  'worklet';
  return {
    x,
    y,
    vx: 0,
    vy: 0,
    size: lerp(26, 42, chance),
    angle: index + chance * 2,
    spin: (index % 2 ? 0.05 : -0.05) * (0.5 + chance),
    open: BUD,
    awake: 0,
    here: 1,
    leaving: false,
    phase: index * 2.4 + chance,
    pitch: ((index * 3) % 5) / 4,
  };
}

export function newPond(rand: Rand, size: PondSize, still: boolean): Pond {
  const flowers = Array.from({ length: FIRST_FLOWERS }, (_, i) => {
    // One to each band of the water, now left, now right, so that they are spread well whatever the dice say.
    const x = size.width * (0.5 + (i % 2 ? 0.25 : -0.25) + randRange(rand, -0.14, 0.14));
    const y = lerp(size.top, size.bottom, (i + randRange(rand, 0.3, 0.7)) / FIRST_FLOWERS);
    return newFlower(x, y, i, rand());
  });
  return {
    ...size,
    still,
    seconds: 0,
    flowers,
    ripples: [],
    fingers: [],
    events: [],
    stayed: 0,
    sinceTouch: 0,
    sinceRing: 0,
    gathering: 0,
  };
}

function startRipple(pond: Pond, x: number, y: number, strength: number) {
  'worklet';
  if (pond.ripples.length === MOST_RIPPLES) pond.ripples.shift();
  pond.ripples.push({ x, y, age: 0, strength });
}

/** A new flower comes up; when the pond is full, the oldest sinks. */
function raiseFlower(pond: Pond, x: number, y: number) {
  'worklet';
  const index = Math.floor(pond.seconds * 7) + pond.flowers.length;
  const flower = newFlower(x, y, index, (x * 0.37 + y * 0.73) % 1);
  flower.here = 0;
  flower.open = 0;
  flower.awake = AWAKE_SECONDS;
  pond.flowers.push(flower);
  const staying = pond.flowers.filter((one) => !one.leaving);
  if (staying.length > MOST_FLOWERS) staying[0].leaving = true;
}

/** Higher up sounds higher. */
function pitchAt(pond: Pond, y: number) {
  'worklet';
  return clamp((pond.bottom - y) / (pond.bottom - pond.top), 0, 1);
}

/** A finger comes down: a ripple starts, and a flower comes up where there is room for one. */
export function touchPond(pond: Pond, id: number, x: number, y: number) {
  'worklet';
  pond.fingers.push({ id, x, y, held: 0, rippleX: x, rippleY: y });
  pond.sinceTouch = 0;
  startRipple(pond, x, y, 1);
  const room = pond.flowers.every((flower) => Math.hypot(flower.x - x, flower.y - y) > 40);
  if (room && pond.gathering === 0) raiseFlower(pond, x, y);
  pond.events.push({ what: 'touch', pitch: pitchAt(pond, y), loud: 1 });
}

export function movePond(pond: Pond, id: number, x: number, y: number) {
  'worklet';
  const finger = pond.fingers.find((one) => one.id === id);
  if (!finger) return;
  finger.x = x;
  finger.y = y;
  if (Math.hypot(x - finger.rippleX, y - finger.rippleY) < STROKE_STEP) return;
  finger.rippleX = x;
  finger.rippleY = y;
  startRipple(pond, x, y, 0.4);
  pond.events.push({ what: 'stroke', pitch: pitchAt(pond, y), loud: 0.5 });
}

/** A finger leaves. One that has rested on the water sends the flowers around it off. */
export function leavePond(pond: Pond, id: number) {
  'worklet';
  const finger = pond.fingers.find((one) => one.id === id);
  if (!finger) return;
  pond.fingers = pond.fingers.filter((one) => one !== finger);
  if (finger.held > 0.6) startRipple(pond, finger.x, finger.y, Math.min(1.2, 0.5 + finger.held * 0.3));
}

export function rippleRadius(age: number, still: boolean) {
  'worklet';
  return still ? 70 : 14 + RIPPLE_REACH * (1 - Math.exp(-1.05 * age));
}

/** How much of a ripple is left, from 1 to 0. */
export function rippleFade(age: number) {
  'worklet';
  return clamp(1 - age / RIPPLE_SECONDS, 0, 1) ** 1.6;
}

function stay(pond: Pond, dt: number) {
  'worklet';
  if (pond.gathering > 0) {
    pond.gathering = Math.max(0, pond.gathering - dt);
    if (pond.gathering === 0) startRipple(pond, pond.width / 2, (pond.top + pond.bottom) / 2, 1.2);
    return;
  }
  if (pond.sinceTouch > AWAY_SECONDS) return;
  const times = Math.floor(pond.stayed / STAY_SECONDS);
  pond.stayed += dt;
  if (Math.floor(pond.stayed / STAY_SECONDS) === times) return;
  pond.gathering = GATHER_SECONDS;
  for (const flower of pond.flowers) flower.awake = GATHER_SECONDS + 2;
  pond.events.push({ what: 'gather', pitch: 0.5, loud: 1 });
}

/** Flowers that a ripple reaches open, ring, and are carried a little way. */
function spreadRipples(pond: Pond, dt: number) {
  'worklet';
  for (const wave of pond.ripples) {
    const before = wave.age === 0 ? 0 : rippleRadius(wave.age, pond.still);
    wave.age += dt;
    const radius = rippleRadius(wave.age, pond.still);
    const force = wave.strength * rippleFade(wave.age);
    for (const flower of pond.flowers) {
      const dx = flower.x - wave.x;
      const dy = flower.y - wave.y;
      const far = Math.hypot(dx, dy);
      if (far < before || far >= radius || force < 0.08) continue;
      if (far > 1 && !pond.still) {
        flower.vx += (dx / far) * 36 * force;
        flower.vy += (dy / far) * 36 * force;
      }
      if (flower.awake <= 0 && pond.sinceRing > RING_GAP_SECONDS) {
        pond.sinceRing = 0;
        pond.events.push({ what: 'open', pitch: flower.pitch, loud: Math.min(1, force) });
      }
      flower.awake = Math.max(flower.awake, AWAKE_SECONDS * (0.5 + 0.5 * force));
    }
  }
  if (pond.ripples.length > 0 && pond.ripples[0].age > RIPPLE_SECONDS) pond.ripples.shift();
}

/** Petals open in a breath and close over several. */
function breatheFlower(flower: Flower, dt: number) {
  'worklet';
  flower.awake = Math.max(0, flower.awake - dt);
  const [open, seconds] = flower.awake > 0 ? [1, 0.7] : [BUD, 2.6];
  flower.open += (open - flower.open) * (1 - Math.exp(-dt / seconds));
  flower.here = clamp(flower.here + (flower.leaving ? -dt / 3 : dt / 1.2), 0, 1);
}

function moveFlower(pond: Pond, index: number, dt: number) {
  'worklet';
  const flower = pond.flowers[index];
  let ax = Math.sin(pond.seconds * 0.23 + flower.phase) * 5;
  let ay = Math.cos(pond.seconds * 0.19 + flower.phase * 1.7) * 4;
  let drag = 0.9;

  if (pond.gathering > 0) {
    const angle = (index / pond.flowers.length) * Math.PI * 2 + pond.seconds * 0.16;
    const radius = Math.min(pond.width, pond.bottom - pond.top) * 0.35;
    ax += (pond.width / 2 + Math.cos(angle) * radius - flower.x) * 2.2;
    ay += ((pond.top + pond.bottom) / 2 + Math.sin(angle) * radius - flower.y) * 2.2;
    drag = 2.6;
  } else {
    for (const other of pond.flowers) {
      const dx = flower.x - other.x;
      const dy = flower.y - other.y;
      const far = Math.hypot(dx, dy);
      const near = flower.size + other.size + 8;
      if (far < 1 || far > near) continue;
      ax += (dx / far) * (near - far) * 0.8;
      ay += (dy / far) * (near - far) * 0.8;
    }
    for (const finger of pond.fingers) {
      const dx = finger.x - flower.x;
      const dy = finger.y - flower.y;
      const far = Math.hypot(dx, dy);
      if (finger.held < 0.35 || far < 1 || far > 210) continue;
      // They come near, and circle around the finger without hiding beneath it.
      const pull = (far - 84) * 1.5;
      ax += (dx / far) * pull - (dy / far) * 34;
      ay += (dy / far) * pull + (dx / far) * 34;
      drag = 1.8;
      flower.awake = Math.max(flower.awake, 1.5);
    }
  }

  const margin = flower.size;
  ax += 6 * (Math.max(0, margin - flower.x) - Math.max(0, flower.x - pond.width + margin));
  ay += 6 * (Math.max(0, pond.top + margin - flower.y) - Math.max(0, flower.y - pond.bottom + margin));

  flower.vx += (ax - flower.vx * drag) * dt;
  flower.vy += (ay - flower.vy * drag) * dt;
  flower.x += flower.vx * dt;
  flower.y += flower.vy * dt;
  flower.angle += (flower.spin + flower.vx * 0.004) * dt;
}

/** Moves the water on by `dt` seconds, in place. */
export function stepPond(pond: Pond, dt: number) {
  'worklet';
  pond.seconds += dt;
  pond.sinceRing += dt;
  pond.sinceTouch = pond.fingers.length > 0 ? 0 : pond.sinceTouch + dt;
  for (const finger of pond.fingers) finger.held += dt;
  stay(pond, dt);
  spreadRipples(pond, dt);
  for (const flower of pond.flowers) breatheFlower(flower, dt);
  for (let i = 0; i < pond.flowers.length && !pond.still; i++) moveFlower(pond, i, dt);
  if (pond.flowers[0]?.leaving && pond.flowers[0].here === 0) pond.flowers.shift();
}
