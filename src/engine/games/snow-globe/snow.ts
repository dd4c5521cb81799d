import { hash01, smoothstep } from '@/kit/numbers/random';
import { GLOBE } from './looks';
import { CHANGES, HOUSES } from './village';

export const FLAKES = 300;
/** A flake sinks so fast, in points a second: from the top it takes forty. */
const SINK = 6.4;
/** Seconds until a flake moves as the water around it does. */
const LAG = 0.55;
const CELL = 6;
const CELLS = 48;

export type Flakes = {
  /** Across, up and behind, and how each of them moves: six numbers a flake. */
  flakes: number[];
  /** Seconds since each came to rest; -1 while it floats. */
  lying: number[];
  /** How many float. */
  floating: number;
  /** How high things are, so that snow stays on them: a grid over the ground. */
  heights: number[];
  /** How the water turns against the village, and how strongly it wells up in the middle. */
  swirl: number;
  well: number;
  /** Where a finger gathers snow, and from how far it comes: what floats, and what lies. */
  ball?: { x: number; y: number; z: number; reach: number; takes: number };
};

/** How large a ball of snow gets. */
const BALL = 24;
/** What is let go drops so fast. */
export const DROPS = 420;

/** How much lies on roofs and branches when so many flakes float. */
export function lain(floating: number) {
  'worklet';
  return smoothstep(0.98, 0.1, floating / FLAKES);
}

/** What lies under the falling snow: roofs, firs and the ground. */
export function heightsOf(changes: number) {
  'worklet';
  const heights: number[] = new Array(CELLS * CELLS).fill(0);
  /** Raises the cells around a place; `high` gives the height so far across and behind it. */
  const raise = (x: number, z: number, reach: number, high: (dx: number, dz: number) => number) => {
    const from = (at: number) => Math.max(0, Math.floor((at - reach) / CELL + CELLS / 2));
    const to = (at: number) => Math.min(CELLS - 1, Math.ceil((at + reach) / CELL + CELLS / 2));
    for (let row = from(z); row <= to(z); row++) {
      for (let column = from(x); column <= to(x); column++) {
        const at = row * CELLS + column;
        heights[at] = Math.max(heights[at], high((column - CELLS / 2 + 0.5) * CELL - x, (row - CELLS / 2 + 0.5) * CELL - z));
      }
    }
  };
  for (let i = 0; i < changes; i++) {
    const change = CHANGES[i];
    if (change.what === 'house') {
      const { x, z, turn, size } = HOUSES[change.house];
      const [cos, sin] = [Math.cos((turn * Math.PI) / 12), Math.sin((turn * Math.PI) / 12)];
      raise(x, z, 60 * size, (dx, dz) => {
        const across = Math.abs(dx * cos + dz * sin) / size;
        return across < 42 && Math.abs(dz * cos - dx * sin) < 37 * size ? (96 - 1.2 * across) * size : 0;
      });
    } else if (change.what === 'fir' || change.what === 'small fir') {
      const size = (change.size ?? 1) * (change.what === 'fir' ? 1 : 0.62);
      raise(change.x, change.z, 36 * size, (dx, dz) => Math.max(0, 108 - 2.9 * (Math.sqrt(dx * dx + dz * dz) / size)) * size);
    }
  }
  return heights;
}

export function heightAt(heights: readonly number[], x: number, z: number) {
  'worklet';
  return heights[Math.floor(z / CELL + CELLS / 2) * CELLS + Math.floor(x / CELL + CELLS / 2)] ?? 0;
}

/** Throws up what lies, `force` from 0 to 1, to the left or the right. */
export function throwUp({ flakes, lying }: Flakes, force: number, way: number, time: number) {
  'worklet';
  for (let i = 0; i < FLAKES; i++) {
    // What lies longest clings most.
    if (lying[i] >= 0 && hash01(i + 41) > 1.25 * force) continue;
    const at = 6 * i;
    // What floats already is only whirled about.
    const lift = lying[i] >= 0 ? 90 + 330 * hash01(i + 13) : 240 * (hash01(i + 13 + time) - 0.5);
    lying[i] = -1;
    flakes[at + 3] += 110 * force * (hash01(i + 7) - 0.5 + 0.12 * way);
    flakes[at + 4] += force * lift;
    flakes[at + 5] += 110 * force * (hash01(i + 19) - 0.5);
  }
}

/** Lets some of the lying snow slip off a thing whose top is so high. */
export function slipOff({ flakes, lying }: Flakes, x: number, high: number, z: number, reach: number, count: number, time: number) {
  'worklet';
  let left = count;
  for (let i = 0; i < FLAKES && left > 0; i++) {
    const from = Math.floor(time * 97 + i * 7) % FLAKES;
    if (lying[from] < 4) continue;
    left--;
    const turn = 6.283 * hash01(from + time);
    const far = reach * (0.35 + 0.65 * hash01(from + 3));
    const at = 6 * from;
    lying[from] = -1;
    flakes[at] = x + far * Math.cos(turn);
    flakes[at + 1] = high * (0.45 + 0.5 * hash01(from + 9));
    flakes[at + 2] = z + far * Math.sin(turn);
    flakes[at + 3] = 34 * Math.cos(turn);
    flakes[at + 4] = -50 - 60 * hash01(from + 21);
    flakes[at + 5] = 34 * Math.sin(turn);
  }
}

/** Moves a flake towards its own place in the ball. Gives whether the ball is near enough. */
function gather({ flakes, lying, ball }: Flakes, i: number, give: number) {
  'worklet';
  if (!ball) return false;
  const at = 6 * i;
  // three shares that have nothing to do with each other, or the ball would be a string
  const high = 2 * ((i * 0.8192) % 1) - 1;
  const turn = 6.283 * ((i * 0.671) % 1);
  const wide = BALL * Math.sqrt(1 - high * high) * Math.sqrt((i * 0.5497) % 1);
  const dx = ball.x + wide * Math.cos(turn) - flakes[at];
  const dy = ball.y + BALL * high - flakes[at + 1];
  const dz = ball.z + wide * Math.sin(turn) - flakes[at + 2];
  const far = Math.sqrt(dx * dx + dy * dy + dz * dz);
  if (far > (lying[i] < 0 ? ball.reach : ball.takes)) return false;
  lying[i] = -1;
  const pace = Math.min(5, 190 / (far + 1));
  flakes[at + 3] += (dx * pace - flakes[at + 3]) * give;
  flakes[at + 4] += (dy * pace - flakes[at + 4]) * give;
  flakes[at + 5] += (dz * pace - flakes[at + 5]) * give;
  return true;
}

/** Lets the ball drop. Gives how many flakes it had. */
export function dropBall(snow: Flakes) {
  'worklet';
  const { flakes, lying, ball } = snow;
  snow.ball = undefined;
  let many = 0;
  for (let i = 0; i < FLAKES && ball; i++) {
    const at = 6 * i;
    const far = (flakes[at] - ball.x) ** 2 + (flakes[at + 1] - ball.y) ** 2 + (flakes[at + 2] - ball.z) ** 2;
    if (lying[i] >= 0 || far > (2 * BALL) ** 2) continue;
    many++;
    flakes[at + 4] = -DROPS * (0.8 + 0.4 * hash01(i));
  }
  return many;
}

/** Lets the flakes float on, and counts them. */
export function letFall(snow: Flakes, dt: number, time: number) {
  'worklet';
  const { flakes, lying, heights, swirl, well, ball } = snow;
  const [reach, up] = [GLOBE.radius - 9, GLOBE.up];
  const give = 1 - Math.exp(-dt / LAG);
  // Water that turns presses inwards. Without this, flakes are slung out, and hang as a ring along the widest part of the glass.
  const inwards = LAG * swirl * swirl;
  let floating = 0;
  for (let i = 0; i < FLAKES; i++) {
    const gathers = ball !== undefined && gather(snow, i, Math.min(1, 5 * give));
    if (lying[i] >= 0) {
      lying[i] += dt;
      continue;
    }
    floating++;
    const at = 6 * i;
    let x = flakes[at];
    let y = flakes[at + 1];
    let z = flakes[at + 2];
    const out = Math.sqrt(x * x + z * z) / reach;
    const high = (y - up) / reach;
    // Water wells up in the middle, turns over under the top, and sinks along the glass.
    const aside = (0.5 * well * high * (1 - out) - 9 * out * out * out * out) / reach;
    const sway = (4.5 + 0.6 * well) * Math.sin(0.9 * time + 1.7 * i);
    const drift = 0.6 * well * Math.sin(0.7 * time + 2.9 * i);
    // and no two flakes go the same way in it
    const whirl = 0.5 * well * Math.sin(1.1 * time + 2.4 * i);
    // nor as high: each is lifted to a height of its own, so that the snow fills its glass however hard it is shaken
    const lifted = 1.15 * ((i * 0.382) % 1) - 0.25 - high;
    const sink = SINK * (0.72 + 0.56 * ((i * 0.618) % 1));
    if (!gathers) {
      flakes[at + 3] += (x * (aside - inwards) - z * swirl + sway - flakes[at + 3]) * give;
      flakes[at + 4] += (well * (lifted - 0.2 * out * out) + whirl - sink - flakes[at + 4]) * give;
      flakes[at + 5] += (z * (aside - inwards) + x * swirl + drift - flakes[at + 5]) * give;
    }
    x += flakes[at + 3] * dt;
    y += flakes[at + 4] * dt;
    z += flakes[at + 5] * dt;
    const dy = y - up;
    const far = Math.sqrt(x * x + dy * dy + z * z);
    if (far > reach) {
      const back = reach / far;
      x *= back;
      y = up + dy * back;
      z *= back;
    }
    const ground = heightAt(heights, x, z);
    if (y <= ground && flakes[at + 4] < 0 && !gathers) {
      // It stays where it comes down; what is blown into a wall slips down along it.
      if (ground - y < 14 || y <= 0) {
        y = ground - y < 14 ? ground : 0;
        lying[i] = 0;
      } else {
        flakes[at + 3] *= -0.3;
        flakes[at + 5] *= -0.3;
        x = flakes[at];
        z = flakes[at + 2];
      }
    }
    flakes[at] = x;
    flakes[at + 1] = y;
    flakes[at + 2] = z;
  }
  snow.floating = floating;
}
