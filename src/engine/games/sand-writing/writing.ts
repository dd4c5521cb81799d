import { clamp, rand } from '@/kit/numbers/random';
import { type Beach, edgeAt, keptOf, type Thing, wetAt } from './beach';
import { shyTurtle } from './turtles';
import { callWave } from './waves';

const SPACING = 2.4;
/** From one trace to the next. */
const TRACE = 12;
const MOST_TRACES = 500;
const BESIDE = 17;
/** So near a finger takes up what lies there. */
const NEAR = 27;

function dent(beach: Beach, x: number, y: number, size: number, deep: number) {
  'worklet';
  beach.dents.push({ x: x + rand(beach) - 0.5, y: y + rand(beach) - 0.5, size, turn: 6.28 * rand(beach), deep });
}

function trace({ traces }: Beach, stroke: number, x: number, y: number) {
  'worklet';
  const last = traces[traces.length - 1];
  if (last?.stroke === stroke && (last.x - x) ** 2 + (last.y - y) ** 2 < TRACE ** 2) return;
  traces.push({ x, y, stroke });
  if (traces.length > MOST_TRACES) traces.splice(0, 60);
}

function write(beach: Beach) {
  'worklet';
  if (!beach.written) beach.waves = 0;
  beach.written = true;
  beach.called = 0; // they were meant for what stood there before
}

function begin(beach: Beach, id: number, x: number, y: number) {
  'worklet';
  const finger = { id, x, y, along: 0, went: 0, speed: 0, rested: 0, stroke: ++beach.strokes };
  beach.fingers.push(finger);
  if (shyTurtle(beach, x, y)) {
    finger.along = -BESIDE; // nobody presses it into the sand; the way begins beside it
    return;
  }
  dent(beach, x, y, 1, 1);
  trace(beach, finger.stroke, x, y);
  write(beach);
  beach.events.push({ what: 'crunch', speed: 90, wet: wetAt(beach, x, y) });
}

/** On the sand it writes, in the water it calls a wave, and what lies there can be moved. */
export function touchBeach(beach: Beach, id: number, x: number, y: number) {
  'worklet';
  const { things, events } = beach;
  beach.quiet = 0;
  const found = things.findLast((thing) => thing.finger === undefined && Math.hypot(thing.x - x, thing.y - y) < NEAR);
  if (found) {
    found.finger = id;
    events.push({ what: 'lifts' });
  } else if (y < edgeAt(beach.edge, x) - 4) {
    beach.rings.push({ x, y, age: 0 });
    events.push({ what: 'splash' });
    callWave(beach);
  } else begin(beach, id, x, y);
}

function carry({ width, top, bottom }: Beach, thing: Thing, x: number, y: number) {
  'worklet';
  thing.turn += 0.25 * (x - thing.x);
  thing.x = clamp(x, 20, width - 20);
  thing.y = clamp(y, top + 20, bottom - 24);
}

export function moveBeach(beach: Beach, id: number, x: number, y: number) {
  'worklet';
  beach.quiet = 0;
  const thing = beach.things.find(({ finger }) => finger === id);
  if (thing) return carry(beach, thing, x, y);
  const finger = beach.fingers.find((one) => one.id === id);
  if (!finger) return;
  const [dx, dy] = [x - finger.x, y - finger.y];
  const far = Math.sqrt(dx * dx + dy * dy);
  let at = SPACING - finger.along;
  for (; at <= far; at += SPACING) {
    const [px, py] = [finger.x + (dx * at) / far, finger.y + (dy * at) / far];
    // a slow finger sinks in deeper; sand never gives way evenly
    const deep = clamp(1.06 - finger.speed / 2600, 0.62, 1) * (0.97 + 0.03 * rand(beach));
    if (py < edgeAt(beach.edge, px)) continue;
    write(beach);
    dent(beach, px, py, 0.94 + 0.12 * rand(beach), deep);
    trace(beach, finger.stroke, px, py);
  }
  finger.along = far - (at - SPACING);
  finger.x = x;
  finger.y = y;
  finger.went += far;
  if (far > 0.5) finger.rested = 0;
}

export function leaveBeach(beach: Beach, id: number) {
  'worklet';
  beach.fingers = beach.fingers.filter((finger) => finger.id !== id);
  const thing = beach.things.find(({ finger }) => finger === id);
  if (!thing) return;
  thing.finger = undefined;
  beach.events.push({ what: 'lies' }, { what: 'moved', kept: keptOf(beach) });
}

/** What fingers do from one step to the next: they are heard as fast as they go, and one that rests sinks in. */
export function stepFingers(beach: Beach, dt: number) {
  'worklet';
  for (const finger of beach.fingers) {
    finger.speed += (finger.went / dt - finger.speed) * (1 - Math.exp(-dt / 0.05));
    finger.went = 0;
    const before = finger.rested;
    finger.rested += dt;
    const { x, y } = finger;
    if (y < edgeAt(beach.edge, x)) continue;
    if (finger.speed > 12) beach.events.push({ what: 'crunch', speed: finger.speed, wet: wetAt(beach, x, y) });
    if (finger.along < 0 || finger.rested < 0.3 || finger.rested > 2.3 || Math.floor(9 * before) === Math.floor(9 * finger.rested))
      continue;
    dent(beach, x, y, 1 + 0.32 * finger.rested, 1);
    beach.events.push({ what: 'crunch', speed: 50, wet: wetAt(beach, x, y) });
  }
}

/** For people who can't see it: a heart, as large as the beach allows. */
export function writeHeart(beach: Beach) {
  'worklet';
  const { width, height } = beach;
  const size = Math.min(0.3 * width, 0.13 * height);
  const place = (turn: number) => {
    'worklet';
    const x = Math.sin(turn) ** 3;
    const y = (13 * Math.cos(turn) - 5 * Math.cos(2 * turn) - 2 * Math.cos(3 * turn) - Math.cos(4 * turn)) / 16;
    return [0.5 * width + size * x, 0.52 * height - size * y] as const;
  };
  const from = place(0);
  begin(beach, -1, from[0], from[1]);
  for (let k = 1; k <= 60; k++) {
    const [x, y] = place((2 * Math.PI * k) / 60);
    moveBeach(beach, -1, x, y);
  }
  leaveBeach(beach, -1);
}
