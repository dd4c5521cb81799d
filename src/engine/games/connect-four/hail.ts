import { clamp, rand } from '@/kit/numbers/random';
import type { Side } from '../../shared/rival/rules';
import { type Places, SLOPE } from './places';
import type { World } from './world';

/** A disc as a thing: across, towards us, and how high its lowest point is above the table. */
export type Loose = {
  /** Whose it is; 2 is chocolate. */
  side: Side | 2;
  how: 'lies' | 'comes' | 'hovers' | 'falls' | 'stands' | 'rises' | 'loose';
  x: number;
  z: number;
  h: number;
  vx: number;
  vz: number;
  vh: number;
  /** Seconds since it touched the table: it stands on its edge, and topples. Less than nothing is still in the air. */
  age: number;
  /** How far it is turned, in degrees. */
  turn: number;
  spin: number;
  /** Where its flight began, and how much of it is done; less than nothing waits. */
  from: { x: number; z: number; h: number };
  way: number;
};

const GRAVITY = 46;
/** So long a disc rattles before it lies. */
const RATTLES = 0.95;

/** How flat a disc lies, from 0 for upright to 1: it rocks on its edge, faster and faster. */
export function lying({ age }: Loose) {
  'worklet';
  if (age <= 0) return 0;
  if (age >= RATTLES) return 1;
  const left = 1 - age / RATTLES;
  return 1 - left * left * Math.abs(Math.cos(7.2 * age + 6.5 * age * age));
}

/** Lays discs on the table in towers of seven, yours on the left. */
export function stacked(places: Places, discs: readonly Loose[]) {
  const { table, ground, radius, thick } = places;
  const counts = [0, 0, 0];
  for (const disc of discs) {
    const n = counts[disc.side]++;
    const tower = Math.floor(n / 7);
    const out = 1.35 + 2.25 * (tower % 2) + 1.05 * Math.floor(tower / 2);
    disc.how = 'lies';
    disc.x = table.x + (disc.side ? 1 : -1) * out * radius + ((n * 37) % 5) - 2;
    disc.z = (table.y + 0.1 * table.ry - ground) / SLOPE + radius * (tower === 2 ? 1.9 : 0.1);
    disc.h = (n % 7) * thick;
    disc.age = 9;
    disc.turn = (n * 67) % 360;
  }
}

/** Throws a disc forward, out of the board. */
export function scatter(world: World, disc: Loose) {
  'worklet';
  const { pitch, ground, toolsTop } = world.places;
  disc.how = 'loose';
  disc.vx = pitch * 7 * (rand(world) - 0.5);
  disc.vz = pitch * (2 + (2.2 * (toolsTop - ground) * rand(world)) / (SLOPE * pitch)); // as far as the table goes
  disc.spin = 700 * (rand(world) - 0.5);
  disc.age = -1;
}

/** What has fallen stays on the table, and in the picture. */
function keepIn({ table, ground, radius, width }: Places, disc: Loose) {
  'worklet';
  const y = ground + SLOPE * disc.z;
  const [a, b] = [(disc.x - table.x) / (table.rx - radius), (y - table.y) / (table.ry - 1.15 * SLOPE * radius)];
  const out = Math.sqrt(a * a + b * b);
  if (out > 1) {
    disc.x = table.x + (disc.x - table.x) / out;
    disc.z = (table.y + (y - table.y) / out - ground) / SLOPE;
    disc.vx *= -0.3;
    disc.vz *= -0.3;
  }
  const edge = 1.05 * radius;
  if (disc.x < edge || disc.x > width - edge) {
    disc.x = clamp(disc.x, edge, width - edge);
    disc.vx *= -0.5;
  }
  if (disc.z < 0.7 * radius) {
    disc.z = 0.7 * radius;
    disc.vz = Math.abs(disc.vz);
  }
}

/** Discs on the table push each other aside. Gives how fast the hardest of them met. */
function part(world: World) {
  'worklet';
  const { discs, places } = world;
  const near = 1.94 * places.radius;
  let hardest = 0;
  for (let i = 0; i < discs.length; i++) {
    const one = discs[i];
    if (one.age < 0 || one.cell >= 0 || (one.how !== 'loose' && one.how !== 'lies')) continue;
    for (let j = i + 1; j < discs.length; j++) {
      const two = discs[j];
      if (two.age < 0 || two.cell >= 0 || (two.how !== 'loose' && two.how !== 'lies')) continue;
      if (one.how === 'lies' && two.how === 'lies') continue;
      const [x, z] = [two.x - one.x, two.z - one.z];
      if (Math.abs(x) > near || Math.abs(z) > near || Math.abs(one.h - two.h) > 0.9 * places.thick) continue;
      const far = Math.sqrt(x * x + z * z) || 1;
      if (far >= near) continue;
      const [nx, nz] = [x / far, z / far];
      const push = 0.25 * (near - far);
      one.x -= nx * push;
      one.z -= nz * push;
      two.x += nx * push;
      two.z += nz * push;
      const speed = (one.vx - two.vx) * nx + (one.vz - two.vz) * nz;
      if (push > 0.5) one.how = two.how = 'loose';
      if (speed <= 0) continue;
      one.vx -= 0.75 * speed * nx;
      one.vz -= 0.75 * speed * nz;
      two.vx += 0.75 * speed * nx;
      two.vz += 0.75 * speed * nz;
      if (speed > hardest) hardest = speed;
    }
  }
  return hardest;
}

/** Whether something is right below a disc that lies on others. */
function held({ discs, places }: World, disc: Loose) {
  'worklet';
  for (const other of discs) {
    if (other === disc || other.how !== 'lies' || other.h > disc.h - 0.5 * places.thick || other.h < disc.h - 1.5 * places.thick) continue;
    if (Math.abs(other.x - disc.x) < places.radius && Math.abs(other.z - disc.z) < places.radius) return true;
  }
  return false;
}

/** Moves on all that has left the board, until it lies. */
export function clatter(world: World, dt: number) {
  'worklet';
  const { discs, places, events, still } = world;
  const { pitch, radius, board, ground } = places;
  let loose = false;
  for (const disc of discs) if (disc.how === 'loose') loose = true;
  if (!loose) return;
  const exit = ground - board.y - board.height;
  for (const disc of discs) {
    if (disc.how === 'lies' && disc.h > 0 && !held(world, disc)) {
      disc.how = 'loose';
      disc.vh = 0;
    }
    if (disc.how !== 'loose') continue;
    disc.vh -= GRAVITY * pitch * dt;
    disc.h += disc.vh * dt;
    if (disc.z === 0 && disc.vz === 0) {
      if (disc.h + 1.4 * radius > exit) continue; // still between the walls of the board
      const { vh } = disc;
      scatter(world, disc);
      disc.vh = 0.75 * vh;
    }
    disc.x += disc.vx * dt;
    disc.z += disc.vz * dt;
    disc.turn += disc.spin * dt;
    if (disc.h <= 0) {
      const speed = -disc.vh / pitch;
      disc.h = 0;
      disc.vh = speed > 3 ? -0.36 * disc.vh : 0;
      if (speed > 3 && events.length < 3) events.push({ what: 'clatter', speed }); // more at once nobody can tell apart
      if (disc.age < 0) disc.age = 0.001;
      const slow = Math.exp(-(speed > 3 ? 0 : 4.2) * dt);
      disc.vx *= slow;
      disc.vz *= slow;
      disc.spin *= slow;
    }
    if (disc.age >= 0) disc.age += dt;
    keepIn(places, disc);
  }
  if (part(world) > 2.5 * pitch) events.push({ what: 'click' });
  for (const disc of discs) {
    if (disc.how !== 'loose' || disc.h > 0) continue;
    const quick = Math.abs(disc.vx) + Math.abs(disc.vz);
    if (still || (disc.age > RATTLES && (quick < 0.25 * pitch || world.hail > 5))) {
      disc.how = 'lies';
      disc.vx = disc.vz = disc.spin = 0;
      disc.age = 9;
    }
  }
}
