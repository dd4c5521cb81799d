import type { Swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { type Pose, spinPose, squarePose, turnPose, turnTo } from '../../shared/solids/turns';
import { REST_POSE } from './places';
import type { CubeWorld } from './sim';
import { newTiles } from './tiles';

/** A whole cube closes its seams and becomes a ball. It stands there to be played with, until another cube comes. */
export type Ending = {
  seconds: number;
  /** A touch meanwhile wants it to go on. */
  hurried: boolean;
  finger: number;
  x: number;
  y: number;
  /** For how long it is on its way to the others; below 0 it is not. */
  rolls: number;
  hop: Swing;
  rests: boolean;
};

export const MELT = { waits: 0.5, seconds: 1.5, rolls: 1.3 };
export const MELTED = MELT.waits + MELT.seconds;
/** So many balls lie in a row. */
export const ROW = 7;
/** A ball's part of its cube's half edge. */
export const ROUND = 0.86;

export const newEnding = (over: boolean): Ending => {
  'worklet';
  const hop = { at: 0, speed: 0 };
  return { seconds: over ? MELTED : 0, hurried: false, finger: -1, x: 0, y: 0, rolls: -1, hop, rests: over };
};

/** Colours of a ball stand in one order. A cube can be whole in any, so it takes the pose in which it looks the same. */
export function inOrder(world: CubeWorld) {
  'worklet';
  const { tiles, pose, count, bug } = world;
  const next: Pose = [...pose];
  /** Which way of before each new one is, and whether it points back. */
  const ways = [0, 1, 2];
  const signs = [1, 1, 1];
  for (const { looks, colour } of tiles) {
    if (colour % 2) continue;
    const home = colour / 2;
    ways[home] = looks[0] ? 0 : looks[1] ? 1 : 2;
    signs[home] = looks[ways[home]];
  }
  const along = (way: readonly number[]) => ways.map((axis, n) => signs[n] * way[axis] + 0);
  for (let n = 0; n < 3; n++) for (let c = 0; c < 3; c++) next[3 * n + c] = signs[n] * pose[3 * ways[n] + c];
  const whole = newTiles(count);
  if (bug) {
    const [at, looks] = [along(tiles[bug.tile].at), along(tiles[bug.tile].looks)];
    bug.tile = whole.findIndex((tile) => tile.at.every((place, n) => place === at[n]) && tile.looks.every((way, n) => way === looks[n]));
    bug.heading = along(bug.heading) as typeof bug.heading;
    bug.to = -1;
  }
  world.pose = next;
  world.tiles = whole;
  world.version++;
}

export function holdBall({ events, still, x, y, size }: CubeWorld, end: Ending, id: number, px: number, py: number) {
  'worklet';
  if (end.rolls >= 0 || end.seconds < MELTED) {
    end.hurried = true;
    return;
  }
  if (Math.hypot(px - x, py - y) > 1.2 * size) return;
  end.finger = id;
  end.x = px;
  end.y = py;
  end.rests = false;
  if (!still) end.hop.speed = 3.4;
  events.push({ what: 'hops' });
}

/** One of the balls in the row hops when it is touched. */
export function nudgeBall(world: CubeWorld, x: number, y: number) {
  'worklet';
  const { row, balls, size, still, sprout, events } = world;
  if (still || balls < 1 || Math.abs(y - row.y) > 0.3 * size) return;
  const slot = Math.round((x - row.x) / row.apart + (ROW - 1) / 2);
  if (slot < 0 || slot > (balls - 1) % ROW || slot === sprout?.slot) return;
  world.nudged = { slot, hop: { at: 0, speed: 2.6 } };
  events.push({ what: 'hops' });
}

export function spinBall({ pose, spin, size }: CubeWorld, end: Ending, id: number, x: number, y: number) {
  'worklet';
  if (end.finger !== id) return;
  const per = 1 / (ROUND * size);
  const [dx, dy] = [(x - end.x) * per, (y - end.y) * per];
  end.x = x;
  end.y = y;
  turnPose(pose, 0, 1, 0, dx);
  turnPose(pose, 1, 0, 0, -dy);
  spin[0] = 0.6 * spin[0] - 0.4 * dy * 60;
  spin[1] = 0.6 * spin[1] + 0.4 * dx * 60;
}

/** How a ball lies that has rolled so much of its way to its place in the row: in every window as in its picture. */
export function rolledPose(slot: number, rolled: number) {
  'worklet';
  const pose: Pose = [...REST_POSE];
  // in half edges of the cube
  const [dx, dy] = [0.52 * (slot - (ROW - 1) / 2), 2.4];
  const way = Math.sqrt(dx * dx + dy * dy);
  turnPose(pose, -dy / way, dx / way, 0, (rolled * way) / 0.45);
  turnPose(pose, 0, 0.6, 0.8, rolled * (1.9 * slot + 0.4));
  return pose;
}

export function rollBall(end: Ending) {
  'worklet';
  end.rolls = 0;
  end.rests = false;
}

/** From 0 to 1, slow at both ends. */
export function rolledWay({ rolls }: Ending) {
  'worklet';
  const way = clamp(rolls / MELT.rolls, 0, 1);
  return way * way * (3 - 2 * way);
}

/** Its weight lies low: however it is turned, it comes back. */
function rightItself({ pose, spin, still }: CubeWorld, dt: number) {
  'worklet';
  const turn = turnTo(pose, REST_POSE);
  let left = 0;
  let cos = -1;
  for (let i = 0; i < 9; i++) cos += pose[i] * REST_POSE[i];
  if (cos < -1.9) turn[2] += 0.2; // on its head it would stay
  for (let i = 0; i < 3; i++) {
    spin[i] += ((cos < 0 ? 40 : 30) * turn[i] - (still ? 11 : 2.6) * spin[i]) * dt;
    left += Math.abs(turn[i]) + 0.1 * Math.abs(spin[i]);
  }
  if (cos > 0 && left < 0.004) {
    for (let i = 0; i < 9; i++) pose[i] = REST_POSE[i];
    for (let i = 0; i < 3; i++) spin[i] = 0;
    return true;
  }
  spinPose(pose, spin[0] * dt, spin[1] * dt, spin[2] * dt);
  squarePose(pose);
  return false;
}

/** A small leap, and a smaller one after it. */
export function stepHop({ hop }: { hop: Swing }, events: CubeWorld['events'], dt: number) {
  'worklet';
  if (hop.at === 0 && hop.speed === 0) return true;
  hop.speed -= 15 * dt;
  hop.at += hop.speed * dt;
  if (hop.at > 0) return false;
  hop.at = 0;
  if (hop.speed < -0.8) events.push({ what: 'clicks', hard: Math.min(0.5, -0.14 * hop.speed) });
  hop.speed = hop.speed < -1.2 ? -0.42 * hop.speed : 0;
  return false;
}

export function stepEnding(world: CubeWorld, end: Ending, dt: number) {
  'worklet';
  const { events, spin, still } = world;
  const quick = end.hurried ? 3 * dt : dt;
  if (end.rolls >= 0) {
    end.rolls += quick;
    world.pose = rolledPose(world.balls % ROW, rolledWay(end));
    return;
  }
  if (end.seconds < MELTED) {
    end.seconds += quick;
    if (end.seconds >= MELTED) {
      if (!still) end.hop.speed = 2.4;
      events.push({ what: 'stands' });
    }
  }
  if (end.finger >= 0) {
    for (let i = 0; i < 3; i++) spin[i] *= Math.exp(-9 * dt);
    return;
  }
  const lies = rightItself(world, dt);
  const lands = stepHop(end, events, dt);
  end.rests = lies && lands && end.seconds >= MELTED;
}
