import { approach } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import { newPose, turnPose } from '../../shared/solids/turns';
import { FELT, under } from './places';
import { CUP_HOME, type Cup, type Die, type Finger, type Tray } from './tray';

/** Of its mouth; how tall it is, and what it is lifted to be out of the way. */
export const CUP = { mouth: 1.75, top: 1.5, high: 8.3, lifted: 10 };
/** Slower than that it only pushes dice before it. */
const SWEEPS = 9;

const dist = (x: number, z: number) => {
  'worklet';
  return Math.sqrt(x * x + z * z);
};

/** Dice in it, one on the other: each any side up. */
function stack(tray: Tray, cup: Cup) {
  'worklet';
  let n = 0;
  for (const die of tray.dice) {
    if (!die.cupped) continue;
    die.pose = newPose();
    for (const axis of [0, 2, 0])
      turnPose(die.pose, axis === 0 ? 1 : 0, 0, axis === 2 ? 1 : 0, (Math.PI / 2) * Math.floor(4 * rand(tray.kept)));
    turnPose(die.pose, 0, 1, 0, 6.3 * rand(tray.kept));
    const { inner } = die.shape;
    die.at = [cup.x + 0.1 * (rand(tray.kept) - 0.5), -inner * (2 * n + 1), cup.z + 0.1 * (rand(tray.kept) - 0.5)];
    die.speed = [0, 0, 0];
    die.spin = [0, 0, 0];
    die.asleep = true;
    n++;
  }
}

/** The dice that stand on others, from the bottom to the top. */
export const towerOf = ({ dice, cup }: Pick<Tray, 'dice' | 'cup'>) => {
  'worklet';
  return cup
    ? dice
        .map((_, n) => n)
        .filter((n) => dice[n].cupped)
        .sort((a, b) => dice[b].at[1] - dice[a].at[1])
    : [];
};

/** A finger that has hold of it leads it over the felt. In one swing it takes along what it passes. */
export function leadCup(tray: Tray, cup: Cup, finger: Finger, dt: number) {
  'worklet';
  const [hx, hz] = under(tray, finger.x, finger.y, 3);
  const most = Math.min(1, (FELT - 1.6) / (dist(hx, hz) + 0.01));
  const soft = 1 - Math.exp(-dt / 0.03);
  const [x, z] = [cup.x + soft * (hx * most - cup.x), cup.z + soft * (hz * most - cup.z)];
  cup.speed = approach(cup.speed, dist(x - cup.x, z - cup.z) / dt, dt, 0.02);
  cup.x = x;
  cup.z = z;
  cup.high = approach(cup.high, 0.35, dt, 0.06);
  for (const die of tray.dice) {
    if (die.cupped) {
      die.at = [x, -1.2, z];
      continue;
    }
    if (cup.speed < SWEEPS || dist(die.at[0] - x, die.at[2] - z) > CUP.mouth + 0.3) continue;
    die.cupped = true;
    die.asleep = true;
    tray.events.push({ what: 'knock', hard: 9, on: 'cup' });
  }
}

/** What is too slow to be swept up is pushed aside, and what rolls against it comes back. */
export function keepOff({ x, z, speed }: Cup, die: Die) {
  'worklet';
  if (speed >= SWEEPS) return;
  const [dx, dz] = [die.at[0] - x, die.at[2] - z];
  const far = dist(dx, dz) || 0.01;
  const near = CUP.mouth + 1.05 - far;
  if (near <= 0) return;
  die.at[0] += (dx / far) * near;
  die.at[2] += (dz / far) * near;
  const into = (die.speed[0] * dx + die.speed[2] * dz) / far;
  if (into < 0) {
    die.speed[0] -= (1.4 * into * dx) / far;
    die.speed[2] -= (1.4 * into * dz) / far;
  }
  const out = dist(die.at[0], die.at[2]);
  const most = Math.min(1, (FELT - 1) / out);
  die.at[0] *= most;
  die.at[2] *= most;
}

export function setDown(tray: Tray, cup: Cup) {
  'worklet';
  stack(tray, cup);
  cup.speed = 0;
  tray.events.push({ what: 'down', dice: towerOf(tray).length });
}

/** Up it goes, and to a place where nothing lies. */
export function liftCup(tray: Tray, cup: Cup) {
  'worklet';
  cup.rises = true;
  let best = -1;
  for (const [x, z] of CUP_HOME) {
    const free = Math.min(...tray.dice.map(({ at }) => dist(at[0] - x, at[2] - z)));
    if (free <= best) continue;
    best = free;
    cup.toX = x;
    cup.toZ = z;
  }
  tray.events.push({ what: 'lift' });
}

export function stepCup(cup: Cup, held: boolean, dt: number) {
  'worklet';
  if (held) return;
  if (!cup.rises) {
    cup.high = approach(cup.high, 0, dt, 0.05);
    return;
  }
  // straight up first, then aside, and down there
  const away = dist(cup.toX - cup.x, cup.toZ - cup.z);
  if (cup.high < 0.9 * CUP.lifted && away > 0.05) cup.high = approach(cup.high, CUP.lifted, dt, 0.12);
  else if (away > 0.05) {
    const step = clamp((16 * dt) / away, 0, 1);
    cup.x += step * (cup.toX - cup.x);
    cup.z += step * (cup.toZ - cup.z);
  } else {
    cup.x = cup.toX;
    cup.z = cup.toZ;
    cup.high = approach(cup.high, 0, dt, 0.12);
    if (cup.high === 0) cup.rises = false;
  }
}
