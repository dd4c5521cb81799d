import { approach } from '@/kit/numbers/motion';
import { clamp, lerp } from '@/kit/numbers/random';
import { LIFTED, lyingOf, type Magnets } from './beads';
import { sortByDepth } from './chain';
import { LEAN } from './looks';

const UP = Math.sqrt(1 - LEAN * LEAN);
/** Seconds from one bead that is wound up to the next, and how long each is on its way. */
const EACH = 0.034;
const FLIGHT = 0.42;
/** Radians a second that it turns when it is done, and how long it turns on. */
const SPIN = 1.9;
const FADING = 0.7;

/** Turns the solid about the screen's own two ways, in radians. */
export function turnSolid(turn: number[], right: number, down: number) {
  'worklet';
  const [cy, sy, cx, sx] = [Math.cos(right), Math.sin(right), Math.cos(down), Math.sin(down)];
  for (let n = 0; n < 3; n++) {
    const x = turn[n];
    const y = turn[n + 3];
    const z = turn[n + 6];
    const x1 = cy * x + sy * z;
    const z1 = cy * z - sy * x;
    turn[n] = x1;
    turn[n + 3] = cx * y - sx * z1;
    turn[n + 6] = sx * y + cx * z1;
  }
}

/** Turns it about its own upright. */
function turnAbout(turn: number[], by: number) {
  'worklet';
  const [cos, sin] = [Math.cos(by), Math.sin(by)];
  for (let n = 0; n < 9; n += 3) {
    const x = turn[n];
    const z = turn[n + 2];
    turn[n] = cos * x - sin * z;
    turn[n + 2] = sin * x + cos * z;
  }
}

/** How high the middle of the solid is: it always stands on its lowest bead. */
function heightOf({ turn, solid, tray }: Magnets, size: number) {
  'worklet';
  const spots = solid.spots;
  // the way up on the tray, as the solid sees it
  const [a, b, c] = [0, 1, 2].map((n) => UP * turn[3 + n] + LEAN * turn[6 + n]);
  let low = 0;
  for (let n = 0; n < spots.length; n += 3) low = Math.min(low, a * spots[n] + b * spots[n + 1] + c * spots[n + 2]);
  return tray.radius * size * (1 - 2 * low);
}

/** Where a bead of the solid is on the tray. */
function spotOf({ turn, solid, tray }: Magnets, n: number, size: number, high: number, out: number[]) {
  'worklet';
  const spots = solid.spots;
  const far = 2 * tray.radius * size;
  const x = far * spots[3 * n];
  const y = far * spots[3 * n + 1];
  const z = far * spots[3 * n + 2];
  const across = turn[0] * x + turn[1] * y + turn[2] * z;
  const up = turn[3] * x + turn[4] * y + turn[5] * z;
  const near = turn[6] * x + turn[7] * y + turn[8] * z;
  out[0] = (tray.left + tray.right) / 2 + across;
  out[1] = (tray.far + tray.near) / 2 - LEAN * up + UP * near + 0.5 * high * UP;
  out[2] = high + UP * up + LEAN * near;
}

function sizeNow({ solid, tray }: Magnets) {
  'worklet';
  return Math.min(LIFTED, (0.46 * tray.width) / (2 * tray.radius * (solid.reach + 0.5)));
}

/** Where a bead is in the ring; between two places it is on its way along it. */
export function inRing({ tray, way, shift }: Magnets, n: number, out: number[]) {
  'worklet';
  const { ring } = tray;
  const count = ring.length / 2;
  const low = Math.floor(n);
  const a = (((shift + way * low) % count) + count) % count;
  const b = (((shift + way * (low + 1)) % count) + count) % count;
  out[0] = lerp(ring[2 * a], ring[2 * b], n - low);
  out[1] = lerp(ring[2 * a + 1], ring[2 * b + 1], n - low);
}

/** The ring runs to where its tail was, and from there each bead flies to its place: a thread that winds itself up. */
export function windUp(world: Magnets, dt: number) {
  'worklet';
  const { chain, tray, since, events, turn, beads } = world;
  const { radius } = tray;
  if (since - dt <= 0) {
    // it stands upright, and is seen a little from its side
    for (let n = 0; n < 9; n++) turn[n] = n % 4 === 0 ? 1 : 0;
    turnSolid(turn, 0.45 - SPIN * (chain.length * EACH + FLIGHT + FADING), 0);
    turnSolid(turn, 0, 0.55);
  }
  turnAbout(turn, SPIN * dt);
  const size = sizeNow(world);
  const high = heightOf(world, size);
  const out = [0, 0, 0];
  const last = chain.length - 1;
  for (let n = 0; n <= last; n++) {
    const bead = chain[n];
    const due = (last - n) * EACH;
    const way = clamp((since - due) / FLIGHT, 0, 1);
    // the place in the ring moves on with the thread
    inRing(world, Math.min(last, n + since / EACH), out);
    const [x, y] = out;
    if (way <= 0) {
      bead.x = x;
      bead.y = y;
      bead.z = radius;
      continue;
    }
    const eased = way * way * (3 - 2 * way);
    spotOf(world, last - n, size, high, out);
    const before = (since - dt - due) / FLIGHT;
    if (way >= 1 && before < 1) events.push({ what: 'winds', count: last - n + 1 });
    bead.x = lerp(x, out[0], eased);
    bead.y = lerp(y, out[1], eased);
    bead.z = lerp(radius, out[2], eased) + 70 * tray.scale * eased * (1 - way) * 2;
    bead.size = lerp(1, size, eased);
  }
  sortByDepth(beads);
  if (since < last * EACH + FLIGHT) return;
  world.now = 'standing';
  world.since = 0;
  world.spin.x = SPIN;
  world.spin.y = 0;
  world.made++;
  events.push({
    what: 'stands',
    solid: world.solid.name,
    kept: { made: world.made, stands: true, count: chain.length, lying: lyingOf(world) },
  });
}

/** It turns on as it was pushed, and comes to rest. */
export function stepSolid(world: Magnets, dt: number) {
  'worklet';
  const { chain, hand, spin, turn, beads } = world;
  if (!hand) {
    if (world.since < 4 && spin.y === 0) turnAbout(turn, spin.x * dt);
    else turnSolid(turn, spin.x * dt, spin.y * dt);
    spin.x = approach(spin.x, 0, dt, FADING);
    spin.y = approach(spin.y, 0, dt, FADING);
  }
  const size = sizeNow(world);
  const high = heightOf(world, size);
  const out = [0, 0, 0];
  const last = chain.length - 1;
  for (let n = 0; n <= last; n++) {
    const bead = chain[n];
    spotOf(world, last - n, size, high, out);
    bead.x = out[0];
    bead.y = out[1];
    bead.z = out[2];
    bead.size = size;
  }
  sortByDepth(beads);
}
