import { hash01 } from '@/kit/numbers/random';
import { THICK } from './places';
import { type Broken, comesAlongU, FULL, type Slab } from './rules';

/** How high a slab is, in metres. */
const SLAB_METRES = 0.5;
/** Slabs that something falls in the first second, and four times as many in two. */
const FALL = 9.81 / 2 / SLAB_METRES;

/** Something that fell from the tower: it drifts from `from` to where it comes to lie, `ground` slabs above the lawn. */
export type Piece = Slab & {
  number: number;
  from: Slab & { height: number };
  /** Narrow ones tip over in the air, and lie on their side. */
  thick: number;
  ground: number;
  /** Seconds that it has been falling, and those that it takes. */
  age: number;
  takes: number;
  /** In degrees, as it lies. */
  lean: number;
  /** In front of the tower, or hidden behind it. */
  front: boolean;
  /** Whether it was heard. */
  down: boolean;
};

/** The true time: as long as a stone would take from there. */
export function fallTime(slabs: number) {
  'worklet';
  return Math.sqrt(Math.max(0, slabs) / FALL);
}

/** How high above the lawn a falling piece is. */
export function heightOf({ from, ground, age, takes }: Piece) {
  'worklet';
  return age >= takes ? ground : Math.max(ground, from.height - FALL * age * age);
}

function meet(a: Slab, b: Slab) {
  'worklet';
  return Math.abs(a.u - b.u) < 0.45 * (a.wide + b.wide) && Math.abs(a.v - b.v) < 0.45 * (a.deep + b.deep);
}

/** How many pieces may lie on each other before the next one slides off. */
const HEAP = 2;

/** Lets a piece go. Where it will lie follows from its number and from what fell before it, so a heap can be built again. */
export function letGo({ piece, side, number }: Broken, before: readonly Piece[]): Piece {
  'worklet';
  const alongU = comesAlongU(number);
  const size = alongU ? piece.wide : piece.deep;
  const lying = { ...piece };
  const drift = 0.5 * Math.max(size, THICK) + 0.5 * FULL + 10 + Math.min(60, 9 * fallTime(number) + 26 * hash01(number));
  const aside = 70 * (hash01(7 * number + 3) - 0.5);
  lying.u = alongU ? side * drift : piece.u * 0.5 + aside;
  lying.v = alongU ? piece.v * 0.5 + aside : side * drift;
  const tips = size < THICK;
  if (tips && alongU) lying.wide = THICK;
  if (tips && !alongU) lying.deep = THICK;
  let ground = 0;
  for (let tries = 0; tries < 9; tries++) {
    ground = 0;
    for (const other of before) if (meet(lying, other)) ground = Math.max(ground, other.ground + other.thick / THICK);
    if (ground < HEAP) break;
    if (alongU) {
      lying.u += side * 9;
      lying.v += aside < 0 ? -14 : 14;
    } else {
      lying.v += side * 9;
      lying.u += aside < 0 ? -14 : 14;
    }
  }
  return {
    ...lying,
    number,
    from: { ...piece, height: number },
    thick: tips ? Math.max(6, size) : THICK,
    ground,
    age: 0,
    takes: fallTime(number - ground),
    lean: 9 * (hash01(3 * number + 1) - 0.5),
    front: side > 0,
    down: false,
  };
}

/** What lies around a tower that was built before. */
export function heapOf(broken: readonly Broken[]) {
  const heap: Piece[] = [];
  for (const each of broken) {
    const piece = letGo(each, heap);
    heap.push({ ...piece, age: piece.takes, down: true });
  }
  return heap;
}
