import { rand } from '@/kit/numbers/random';
import { toRoom, type Vec } from '../../shared/solids/turns';
import { type Kept, worth } from './boxes';
import { FELT, FLAP, FLAPS, flapTurn, LOOK, RIM } from './places';
import type { Die } from './tray';

/** A dot that has got up. It climbs off its die, crosses the felt, and goes out over a flap. */
export type Beetle = {
  x: number;
  y: number;
  z: number;
  way: number[];
  next: number;
  waits: number;
  heading: number;
  steps: number;
  /** How its dot lay: turned so far, and seen so flat. */
  lay: number;
  flat: number;
  size: number;
  gone: boolean;
  /** It stays where its way ends: on a flap, or as a dot on its die. */
  stays: 'no' | 'sits' | 'home';
  /** Whose dot it was. */
  die: number;
};

/** The places of a way, the last one first. */
function backwards(way: readonly number[]) {
  'worklet';
  const back: number[] = [];
  for (let n = way.length - 3; n >= 0; n -= 3) back.push(way[n], way[n + 1], way[n + 2]);
  return back;
}

/** Where the dots of a face are, from -1 to 1. */
function dotsOf(value: number) {
  'worklet';
  const q = 0.5;
  const dots: number[][] = [];
  if (value % 2) dots.push([0, 0]);
  if (value > 1) dots.push([-q, q], [q, -q]);
  if (value > 3) dots.push([q, q], [-q, -q]);
  if (value > 5) dots.push([-q, 0], [q, 0]);
  return dots;
}

/**
 * The dots that we see get up. If all flaps lie, they leave over them as over bridges. Else they sit down on those that still stand. Or
 * they come `home` from there.
 */
export function newBeetles(dice: readonly Die[], kept: Kept, home = false) {
  'worklet';
  const chance = { seed: kept.seed };
  const stand = kept.flat.flatMap((flat, n) => (flat ? [] : [n]));
  const sits = !home && stand.length > 0;
  const beetles: Beetle[] = [];
  for (let die = 0; die < dice.length; die++) {
    const { shape, pose, at, sides } = dice[die];
    if (shape.faces.length !== 6) continue;
    for (let face = 0; face < 6; face++) {
      const look = toRoom(pose, shape.faces[face]);
      // only what we see
      if (look[2] * LOOK.flat - look[1] * LOOK.down < 0.1) continue;
      const across = look[2] * LOOK.down + look[1] * LOOK.flat;
      const lay = Math.atan2(across, look[0]);
      const flat = look[2] * LOOK.flat - look[1] * LOOK.down;
      const axis = shape.faces[face].findIndex((way) => Math.abs(way) > 0.5);
      for (const [a, b] of dotsOf(worth(kept, die, sides, face))) {
        const spot: Vec = [0, 0, 0];
        spot[axis] = 0.98 * shape.faces[face][axis];
        spot[(axis + 1) % 3] = a;
        spot[(axis + 2) % 3] = b;
        const [x, y, z] = toRoom(pose, spot);
        // on each that stands there is room for three
        const seat = beetles.length;
        const flap = sits ? stand[seat % stand.length] : Math.floor(FLAPS * rand(chance));
        const aside = (Math.floor(seat / Math.max(1, stand.length)) % 3) - 1;
        const turn = flapTurn(flap) + (sits ? 0.062 * aside : 0.06 * (rand(chance) - 0.5));
        const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
        const off = 1.7 + 0.5 * rand(chance);
        const down = Math.atan2(z, x);
        const out = RIM.middle + FLAP.high;
        const way = [
          at[0] + off * Math.cos(down),
          0,
          at[2] + off * Math.sin(down),
          (FELT - 0.5) * cos,
          0,
          (FELT - 0.5) * sin,
          RIM.middle * cos,
          -0.75,
          RIM.middle * sin,
          out * cos,
          -0.7,
          out * sin,
          (out + 1) * cos + 3 * (rand(chance) - 0.5),
          0,
          (out + 1) * sin - 0.5,
          16 * (rand(chance) - 0.5),
          0,
          -19,
        ];
        const top = [RIM.middle * cos, -0.85 - FLAP.high, RIM.middle * sin];
        const spotted = [at[0] + x, at[1] + y, at[2] + z];
        const goes = sits ? [...way.slice(0, 9), ...top] : home ? [...backwards(way), ...spotted] : way;
        const [fromX, fromY, fromZ] = home ? way.slice(-3) : spotted;
        beetles.push({
          x: fromX,
          y: fromY,
          z: fromZ,
          way: goes,
          next: 0,
          waits: 0.3 + 2.2 * rand(chance),
          heading: -1.5,
          steps: 0,
          lay,
          flat,
          size: 0.9 + 0.2 * rand(chance),
          gone: false,
          stays: sits ? 'sits' : home ? 'home' : 'no',
          die,
        });
      }
    }
  }
  return beetles;
}

export function stepBeetle(beetle: Beetle, all: readonly Beetle[], dt: number) {
  'worklet';
  if (beetle.gone || beetle.next >= beetle.way.length) return;
  beetle.waits -= dt;
  if (beetle.waits > 0) return;
  const { way, next } = beetle;
  const [dx, dy, dz] = [way[next] - beetle.x, way[next + 1] - beetle.y, way[next + 2] - beetle.z];
  const far = Math.sqrt(dx * dx + dy * dy + dz * dz);
  const quick = (next === 0 ? 2.4 : 4.2 + Math.sin(3 * beetle.steps)) * beetle.size * dt;
  beetle.steps += dt;
  if (far < quick + 0.05) {
    beetle.next += 3;
    if (beetle.next < way.length) return;
    if (beetle.stays === 'no') beetle.gone = true;
    // a dot again
    if (beetle.stays === 'home') beetle.waits = 9;
    if (beetle.stays === 'sits') beetle.heading = 1.57;
    return;
  }
  beetle.x += (dx / far) * quick;
  beetle.y += (dy / far) * quick;
  beetle.z += (dz / far) * quick;
  const turn = Math.atan2(dz * LOOK.down + dy * LOOK.flat, dx);
  beetle.heading += Math.atan2(Math.sin(turn - beetle.heading), Math.cos(turn - beetle.heading)) * Math.min(1, 9 * dt);
  // they make room for each other
  for (const other of all) {
    if (other === beetle || other.gone || other.waits > 0 || beetle.stays !== 'no') continue;
    const [ax, az] = [beetle.x - other.x, beetle.z - other.z];
    const near = ax * ax + az * az;
    if (near > 0.2 || near === 0) continue;
    beetle.x += ax * 1.5 * dt;
    beetle.z += az * 1.5 * dt;
  }
}
