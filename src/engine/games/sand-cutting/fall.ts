import { lerp, rand } from '@/kit/numbers/random';
import { toneAt } from './castles';
import { heapAt, pour } from './heap';
import { blockHeap, type Lump, type Piece, type Sand } from './world';

/** So thin, a slice does not stand by itself for long. */
export const THIN = 50;
const STANDS_SECONDS = 0.5;
/** Its neighbour has just gone: it follows sooner. */
const FOLLOWS_SECONDS = 0.16;
/** A slice needs so much room at its side to lean over. */
const ROOM = 15;
/** Slices that go within so many seconds belong to one row. */
const ROW_SECONDS = 1.1;
const GRAVITY = 900;
const MOST_GRAINS = 90;
/** More than these at once are no longer seen one by one. */
const MANY_LUMPS = 14;
/** So near to the middle of what the castle hides, a cut shows it whole. */
const MIDDLE = 11;

/** A slice breaks along rough lines into lumps that start out just as they stood. */
function breakUp(sand: Sand, piece: Piece) {
  'worklet';
  const { castle, lumps, events, still } = sand;
  const { from, to, aside, way, spin, lean } = piece;
  const pivot = way > 0 ? to : from;
  const few = lumps.length > MANY_LUMPS;
  const parts = few ? 2 : 3 + Math.round(rand(sand));
  let y = 0;
  for (let i = 0; i < parts; i++) {
    const next = i === parts - 1 ? Math.max(castle.high, castle.tower[2]) + 20 : ((i + 0.8 + 0.4 * rand(sand)) * castle.high) / parts;
    const split = (rand(sand) - 0.5) * 0.7 * castle.deep;
    const sides = !few && (i % 2 || to - from > 34) ? [-castle.deep, split, castle.deep] : [-castle.deep, castle.deep];
    for (let k = 1; k < sides.length; k++) {
      const lo: Lump['lo'] = [from, y, sides[k - 1]];
      const hi: Lump['hi'] = [to, next, sides[k]];
      const [mx, my] = [(from + to) / 2 - pivot, (y + next) / 2];
      const turn = -way * lean;
      const [c, s] = [Math.cos(turn), Math.sin(turn)];
      lumps.push({
        lo,
        hi,
        x: pivot + c * mx - s * my - (from + to) / 2 + aside,
        y: s * mx + c * my - my,
        z: 0,
        turn,
        vx: still ? 0 : way * spin * my * (0.34 + 0.2 * rand(sand)), // sand falls into itself, not over like a board
        vy: still ? 0 : -spin * Math.abs(mx) * 0.4,
        vz: still ? 0 : ((sides[k] + sides[k - 1]) / castle.deep) * 14 + 10 * rand(sand),
        spin: still ? 0 : -way * spin * (0.7 + 0.9 * rand(sand)),
        left: 1,
        landed: false,
      });
    }
    y = next;
  }
  sand.pieces = sand.pieces.filter((one) => one !== piece);
  sand.row = sand.since < ROW_SECONDS ? sand.row + 1 : 1;
  sand.since = 0;
  blockHeap(sand);
  events.push({ what: 'cracks', row: sand.row, size: to - from });
  const bared = sand.pieces.some((one) => one.from === to);
  if (bared && Math.abs(to - castle.hides[0]) < MIDDLE) events.push({ what: 'middle' });
}

/** With less of a foot on the ground, not even damp sand stands. */
const FOOT = 14;

/** How much of a piece stands on the ground, and not over a gate. */
function footOf({ from, to }: Piece, [x, half]: readonly [number, number, number]) {
  'worklet';
  return to - from - (half ? Math.max(0, Math.min(to, x + half) - Math.max(from, x - half)) : 0);
}

/** Thin slices hold each other up. One with room at its side stands for a moment, hesitates, and goes. */
export function leanOver(sand: Sand, dt: number) {
  'worklet';
  const { pieces, castle, still, blade } = sand;
  sand.since += dt;
  for (const piece of [...pieces]) {
    const { from, to, aside } = piece;
    if (footOf(piece, castle.gate) < Math.min(FOOT, 0.8 * (to - from))) {
      breakUp(sand, piece); // nothing below it
      continue;
    }
    if (to - from >= THIN) continue;
    const k = pieces.indexOf(piece);
    const [left, right] = [pieces[k - 1], pieces[k + 1]];
    // a leaning neighbour makes room above
    const atLeft = left ? from + aside - left.to - left.aside + (left.way < 0 ? left.lean * castle.high : 0) : 999;
    const atRight = right ? right.from + right.aside - to - aside + (right.way > 0 ? right.lean * castle.high : 0) : 999;
    if (piece.lean === 0) {
      const way = Math.max(atLeft, atRight) < ROOM ? 0 : atLeft === atRight ? (from + to < 0 ? -1 : 1) : atLeft > atRight ? -1 : 1;
      if (way === 0) piece.alone = 0;
      piece.way = way;
    }
    // nothing goes while the blade stands beside it and pushes
    const leant = blade.finger !== undefined && blade.through && Math.abs(blade.x - (piece.way < 0 ? from : to) - aside) < 4;
    if (piece.way === 0 || leant) continue;
    piece.alone += dt;
    if (piece.alone < (sand.since < ROW_SECONDS ? FOLLOWS_SECONDS : STANDS_SECONDS)) continue;
    if (still) {
      breakUp(sand, piece);
      continue;
    }
    // like a broom on a hand: it hesitates, then it goes
    piece.spin += (0.5 + (1.1 * GRAVITY * Math.sin(piece.lean)) / castle.high) * dt;
    piece.lean += piece.spin * dt;
    if (piece.lean > 0.2) breakUp(sand, piece);
  }
}

export function scatter(sand: Sand, x: number, y: number, z: number, tone: number, wild: number) {
  'worklet';
  if (sand.still || sand.grains.length >= MOST_GRAINS) return;
  const turn = 2 * Math.PI * rand(sand);
  const speed = wild * (0.3 + rand(sand));
  sand.grains.push({ x, y, z, vx: Math.cos(turn) * speed, vz: Math.sin(turn) * speed, vy: 0.8 * wild * rand(sand), tone });
}

/** Falls, lands with a thud, stands for a blink as a lump, and runs apart into grains. */
function fall(sand: Sand, lump: Lump, dt: number) {
  'worklet';
  const { castle, heap, events } = sand;
  const { lo, hi } = lump;
  const mx = (lo[0] + hi[0]) / 2 + lump.x;
  const mz = (lo[2] + hi[2]) / 2 + lump.z;
  const [wide, high] = [hi[0] - lo[0], Math.min(hi[1], castle.high + 10) - lo[1]];
  const half = 0.5 * (Math.abs(Math.cos(lump.turn)) * high + Math.abs(Math.sin(lump.turn)) * wide);
  const ground = heapAt(heap, mx, mz);
  const low = (lo[1] + hi[1]) / 2 + lump.y - half * lump.left;
  lump.vy -= GRAVITY * dt;
  if (low <= ground + 1 && lump.vy < 0) {
    if (!lump.landed) {
      lump.landed = true;
      events.push({ what: 'thud', size: wide * high, row: sand.row });
      for (let i = 0; i < 9; i++)
        scatter(sand, mx + wide * (rand(sand) - 0.5), ground + 3, mz + 50 * (rand(sand) - 0.5), toneAt(castle, mx, lo[1] + i, mz), 90);
    }
    lump.y += Math.min(3, (ground - low) * 0.3);
    lump.vy *= -0.05;
    lump.vx *= Math.exp(-7 * dt);
    lump.vz *= Math.exp(-7 * dt);
    lump.spin *= Math.exp(-9 * dt);
  }
  if (Math.abs(mx) > 128 && mx * lump.vx > 0) lump.vx *= Math.exp(-14 * dt);
  lump.x += lump.vx * dt;
  lump.y += lump.vy * dt;
  lump.z += lump.vz * dt;
  lump.turn += lump.spin * dt;
  if (!lump.landed) return;
  const was = lump.left;
  lump.left = Math.max(0, was - dt * lerp(0.9, 3.4, 1 - was));
  const volume = wide * high * (hi[2] - lo[2]) * 0.82 * (was - lump.left);
  for (let i = 0; i < 3; i++) {
    const [u, v, w] = [rand(sand) - 0.5, rand(sand) - 0.5, rand(sand)];
    const z = mz + v * (hi[2] - lo[2]) * 0.95;
    const tone = toneAt(castle, (lo[0] + hi[0]) / 2, lerp(lo[1], hi[1], w), (lo[2] + hi[2]) / 2 + v * 20);
    pour(heap, mx + u * (wide + 14), z, volume / 3, tone);
    if (rand(sand) < 0.25) scatter(sand, mx + u * wide, ground + half, z, tone, 46);
  }
}

function stepGrains(sand: Sand, dt: number) {
  'worklet';
  for (const grain of sand.grains) {
    grain.vy -= GRAVITY * dt;
    grain.x += grain.vx * dt;
    grain.y += grain.vy * dt;
    grain.z += grain.vz * dt;
  }
  if (sand.grains.some(({ x, y, z }) => y < heapAt(sand.heap, x, z)))
    sand.grains = sand.grains.filter(({ x, y, z }) => y >= heapAt(sand.heap, x, z));
}

export function fallApart(sand: Sand, dt: number) {
  'worklet';
  for (const lump of sand.lumps) fall(sand, lump, dt);
  stepGrains(sand, dt);
  if (!sand.lumps.some(({ left }) => left === 0)) return;
  sand.lumps = sand.lumps.filter(({ left }) => left > 0);
  if (sand.lumps.length) return;
  sand.fresh = true;
  if (!sand.pieces.length) sand.events.push({ what: 'heap' });
}
