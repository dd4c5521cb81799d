import { clamp, rand, type Seeded } from '@/kit/numbers/random';
import type { Way } from '../../shared/wiping/coat';
import { type Shape, steepAt } from './shape';

/** A lump of foam. It grows, lies, slides, falls, and melts away. */
export type Lump = {
  x: number;
  y: number;
  r: number;
  full: number;
  vx: number;
  vy: number;
  /** How brown it is. */
  dirt: number;
  /** How many lie around it. */
  heap: number;
  /** Below 0 others stand between it and the light. */
  lean: number;
  place: 'car' | 'air' | 'floor';
};

export type Suds = Seeded & { lumps: Lump[]; owed: number; popped: number; heads: Int16Array; next: Int16Array };

const MOST = 380;
/** The lumps are sorted into cells of this size, so that each looks only at its neighbours. */
const CELL = 28;
const [COLS, ROWS] = [18, 16];

export const newSuds = (seed = 11): Suds => ({
  seed,
  lumps: [],
  owed: 0,
  popped: 0,
  heads: new Int16Array(COLS * ROWS),
  next: new Int16Array(MOST),
});

/** Snow lies on what is flat. */
export function snowOn(suds: Suds, shape: Shape) {
  for (let n = 0; n < 900 && suds.lumps.length < 150; n++) {
    const [x, y] = [rand(suds) * shape.cols * shape.cell, rand(suds) * shape.rows * shape.cell];
    if (steepAt(shape, x, y) > 60) continue;
    const r = 12 + 8 * rand(suds);
    suds.lumps.push({ x, y, r, full: r, vx: 0, vy: 0, dirt: 0, heap: 0, lean: 0, place: 'car' });
  }
}

const cellOf = (x: number, y: number) => {
  'worklet';
  return clamp(Math.floor(y / CELL) + 1, 0, ROWS - 1) * COLS + clamp(Math.floor(x / CELL) + 1, 0, COLS - 1);
};

/** Foam comes out at a place. Where there is much already, it grows higher instead of lying beside. */
export function lather(suds: Suds, shape: Shape, x: number, y: number, dt: number) {
  'worklet';
  const { lumps } = suds;
  suds.owed = Math.min(8, suds.owed + 95 * dt);
  for (; suds.owed >= 1; suds.owed--) {
    const [way, far] = [6.283 * rand(suds), 21 * Math.sqrt(rand(suds))];
    const [lx, ly] = [x + far * Math.cos(way), y + 0.8 * far * Math.sin(way)];
    if (steepAt(shape, lx, ly) === 255 && steepAt(shape, lx, ly + 16) === 255) continue;
    const near = lumps.find((lump) => lump.place === 'car' && lump.full < 23 && (lump.x - lx) ** 2 + (lump.y - ly) ** 2 < 50);
    if (near) near.full += 1.6;
    else if (lumps.length < MOST)
      lumps.push({ x: lx, y: ly, r: 2, full: 8 + 8 * rand(suds) ** 2, vx: 0, vy: 0, dirt: 0, heap: 0, lean: 0, place: 'car' });
  }
}

/** A sponge pushes foam along and aside; `takes` is how much dirt it has rubbed into it. */
export function push({ lumps }: Suds, { x1, y1, x2, y2 }: Way, radius: number, takes: number) {
  'worklet';
  const [dx, dy] = [x2 - x1, y2 - y1];
  for (const lump of lumps) {
    if (lump.place !== 'car') continue;
    const [x, y] = [lump.x - x2, lump.y - y2];
    const far = Math.hypot(x, y) || 1;
    // Its own breadth must leave the way, or no line would be seen.
    const reach = radius + 0.92 * lump.r;
    if (far > reach) continue;
    const out = (reach - far) * 0.6;
    lump.x += (x / far) * out + 0.45 * dx;
    lump.y += (y / far) * out + 0.45 * dy;
    lump.dirt = Math.min(0.85, lump.dirt + takes);
    if (lump.full > 10) lump.full += (10 - lump.full) * 0.16;
  }
}

/** Water tears foam down, and it melts. */
export function rinse({ lumps }: Suds, x: number, y: number, half: number, dt: number) {
  'worklet';
  for (const lump of lumps) {
    const [dx, dy] = [lump.x - x, lump.y - y];
    // What runs down takes along what lies below.
    const below = dy > 0 ? 0.45 : 1;
    const far = Math.hypot(dx, dy * below);
    const reach = half + lump.r + 6;
    if (far > reach) continue;
    const force = 1 - far / reach;
    lump.x += (dx / (far || 1)) * 130 * force * dt;
    lump.y += (60 + 190 * force) * dt;
    lump.full *= Math.exp(-(1.2 + 7 * force) * dt);
  }
}

/** Turn the car quickly, and its foam flies off, so much of it. `pace` is in radians a second. */
export function fling(suds: Suds, pace: number, share: number) {
  'worklet';
  for (const lump of suds.lumps) {
    if (lump.place !== 'car' || rand(suds) > share) continue;
    lump.place = 'air';
    lump.vx = pace * (30 + 70 * rand(suds));
    lump.vy = -60 - 160 * rand(suds);
  }
}

/** Beside each other they make room, on steep paint they slide, below the car they fall. `floor` is where they come to lie. */
export function stepSuds(suds: Suds, shape: Shape, floor: number, dt: number) {
  'worklet';
  const { lumps, heads, next } = suds;
  heads.fill(-1);
  for (let n = 0; n < lumps.length; n++) {
    const cell = cellOf(lumps[n].x, lumps[n].y);
    next[n] = heads[cell];
    heads[cell] = n;
    lumps[n].heap *= 0.86;
    lumps[n].lean *= 0.86;
  }
  for (let cell = 0; cell < heads.length; cell++) {
    for (let a = heads[cell]; a >= 0; a = next[a]) {
      const one = lumps[a];
      // Each pair once: the rest of this cell, then the cells to the right and below.
      for (let side = 0; side < 5; side++) {
        const other = side === 0 ? cell : side === 1 ? cell + 1 : cell + COLS - 3 + side;
        if (other >= heads.length) continue;
        for (let b = side === 0 ? next[a] : heads[other]; b >= 0; b = next[b]) {
          const two = lumps[b];
          const [dx, dy] = [two.x - one.x, two.y - one.y];
          const room = 0.58 * (one.r + two.r);
          const square = dx * dx + dy * dy;
          if (square > room * room) continue;
          const far = Math.sqrt(square) || 1;
          const apart = Math.min(1.2, (room - far) * 2.2 * dt);
          one.x -= (dx / far) * apart;
          one.y -= (dy / far) * apart;
          two.x += (dx / far) * apart;
          two.y += (dy / far) * apart;
          one.heap += 0.14;
          two.heap += 0.14;
          const light = (0.1 * (0.6 * dx + dy)) / far;
          one.lean += light;
          two.lean -= light;
        }
      }
    }
  }
  let kept = 0;
  for (const lump of lumps) {
    lump.r += (lump.full - lump.r) * Math.min(1, 9 * dt);
    const steep = steepAt(shape, lump.x, lump.y);
    if (lump.place === 'car') {
      if (steep === 255 && steepAt(shape, lump.x, lump.y + 0.9 * lump.r + 4) === 255) {
        lump.place = 'air';
        lump.vy = 20;
      } else if (steep !== 255) {
        const slides = Math.max(0, steep / 200 - 0.42) * (1 + 0.4 * lump.r);
        lump.y += slides * dt;
        lump.full -= 0.035 * slides * dt;
      }
      lump.full -= 0.05 * dt;
    } else if (lump.place === 'air') {
      lump.vy += 620 * dt;
      lump.x += lump.vx * dt;
      lump.y += lump.vy * dt;
      if (lump.y >= floor) {
        lump.place = 'floor';
        lump.y = floor + 10 * rand(suds);
      }
    } else lump.full -= 1.5 * dt;
    // What is small does not linger.
    if (lump.full < 6.5) lump.full -= 3.4 * dt;
    if (lump.full > 2.6) lumps[kept++] = lump;
    else suds.popped++;
  }
  lumps.length = kept;
}

const DIGITS = 36;

/** What lies on the car, as a text: five letters for each lump. */
export function packSuds({ lumps }: Suds) {
  'worklet';
  let text = '';
  for (const { x, y, r, place } of lumps) {
    if (place !== 'car') continue;
    for (const place of [x + 40, y + 40]) {
      const whole = Math.min(1295, Math.max(0, Math.round(place)));
      text += Math.floor(whole / DIGITS).toString(DIGITS) + (whole % DIGITS).toString(DIGITS);
    }
    text += Math.min(35, Math.round(r)).toString(DIGITS);
  }
  return text;
}

export function unpackSuds(suds: Suds, text: string) {
  for (const [, x, y, size] of text.matchAll(/([0-9a-z]{2})([0-9a-z]{2})([0-9a-z])/g)) {
    if (suds.lumps.length >= MOST) return;
    const r = Number.parseInt(size, DIGITS);
    const [atX, atY] = [x, y].map((one) => Number.parseInt(one, DIGITS) - 40);
    suds.lumps.push({ x: atX, y: atY, r, full: r, vx: 0, vy: 0, dirt: 0, heap: 0, lean: 0, place: 'car' });
  }
}
