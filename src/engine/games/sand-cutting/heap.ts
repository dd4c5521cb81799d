import { clamp } from '@/kit/numbers/random';

/** **Loose sand** on the plate: heights in cells, seen from above. It slips where it is steeper than damp sand can lie. */
export const HEAP = { cell: 8, cols: 44, rows: 44, left: -176, back: -176 };
const { cell, cols, rows } = HEAP;
/** Where the plate ends. */
const RIM = 160;
const OUTSIDE = 176;
/** Neighbours differ by so much at most. */
const STEEP = 0.66 * cell;
const STRAIGHT = [-1, 1, -cols, cols];
const ASLANT = [-cols - 1, 1 - cols, cols - 1, cols + 1];
/** Grains that have rolled to a place cover it so thickly. */
const FILM = 1.6;

export type Heap = {
  heights: number[];
  /** Of the castle's sands, which lies uppermost. */
  tones: number[];
  /** How much has rolled over them since they lie there. */
  film: number[];
  /** Cells on which something firm stands, or where the plate ends. */
  blocked: boolean[];
  /** Cells from which it falls off the plate. */
  brim: boolean[];
  /** Either of them: no sand lies there. */
  bare: boolean[];
  /** What may still slip: from row to row. Empty if all lies still. */
  from: number;
  to: number;
  /** It slips straight and aslant in turns: so heaps get round. */
  aslant: boolean;
};

export function newHeap(): Heap {
  'worklet';
  const beyond = (far: number) =>
    Array.from({ length: cols * rows }, (_, n) => {
      const [x, z] = [HEAP.left + ((n % cols) + 0.5) * cell, HEAP.back + (Math.floor(n / cols) + 0.5) * cell];
      return x * x + z * z > far ** 2;
    });
  const [blocked, brim] = [beyond(OUTSIDE), beyond(RIM)];
  return {
    heights: Array(cols * rows).fill(0),
    tones: Array(cols * rows).fill(0),
    film: Array(cols * rows).fill(0),
    blocked,
    brim,
    bare: [...brim], // which begins further in
    from: rows,
    to: -1,
    aslant: false,
  };
}

const cellAt = (x: number, z: number) => {
  'worklet';
  const column = clamp(Math.floor((x - HEAP.left) / cell), 0, cols - 1);
  return clamp(Math.floor((z - HEAP.back) / cell), 0, rows - 1) * cols + column;
};

export function heapAt({ heights }: Heap, x: number, z: number) {
  'worklet';
  return heights[cellAt(x, z)];
}

/** Colours do not mix, or all would turn grey: what comes to lie thickly enough covers what was there. */
function cover({ tones, film }: Heap, to: number, tone: number, much: number) {
  'worklet';
  film[to] += much;
  if (film[to] < FILM) return;
  film[to] = 0;
  tones[to] = tone;
}

/** Lets so many cubic points of sand fall on a place. */
export function pour(heap: Heap, x: number, z: number, volume: number, tone: number) {
  'worklet';
  const far = Math.sqrt(x * x + z * z);
  const within = far > RIM - 2 * cell ? (RIM - 2 * cell) / far : 1;
  let at = cellAt(x * within, z * within);
  if (heap.blocked[at]) {
    // nothing comes to lie inside what stands: it goes to the nearer side
    let [left, right] = [at, at];
    while (heap.blocked[left] && left % cols > 0) left--;
    while (heap.blocked[right] && right % cols < cols - 1) right++;
    at = left % cols > 0 && (at - left < right - at || right % cols === cols - 1) ? left : right;
  }
  const much = volume / cell / cell;
  heap.heights[at] += much;
  cover(heap, at, tone, much);
  const row = Math.floor(at / cols);
  heap.from = Math.min(heap.from, row - 1);
  heap.to = Math.max(heap.to, row + 1);
}

/** One round of slipping. Rows that lie still are not looked at again. */
export function settle(heap: Heap) {
  'worklet';
  const { heights, tones, blocked, brim, bare } = heap;
  const [from, to] = [Math.max(1, heap.from), Math.min(rows - 2, heap.to)];
  heap.from = rows;
  heap.to = -1;
  heap.aslant = !heap.aslant;
  const ways = heap.aslant ? ASLANT : STRAIGHT;
  const steep = heap.aslant ? 1.4 * STEEP : STEEP;
  const least = 0.84 * steep + 0.12;
  for (let row = from; row <= to; row++) {
    let moved = false;
    for (let column = 1; column < cols - 1; column++) {
      const at = row * cols + column;
      // most cells lie still: that is found out first, and cheaply
      let high = heights[at];
      if (high < least || bare[at]) continue;
      for (let way = 0; way < 4; way++) {
        const next = at + ways[way];
        const drop = high - heights[next];
        if (drop < least || blocked[next]) continue;
        // not everywhere alike, or heaps would get the edges of a pyramid
        const over = drop - steep * (0.84 + 0.08 * ((7 * at + 3 * next) % 5));
        if (over < 0.12) continue;
        const much = 0.27 * over;
        high -= much;
        heights[at] = high;
        heights[next] = brim[next] ? 0 : heights[next] + much; // over the edge
        cover(heap, next, tones[at], much);
        moved = true;
      }
    }
    if (!moved) continue;
    heap.from = Math.min(heap.from, row - 1);
    heap.to = Math.max(heap.to, row + 1);
  }
}

/** What stands keeps sand out. */
export function block(heap: Heap, stands: readonly { from: number; to: number }[], deep: number) {
  'worklet';
  for (let n = 0; n < cols * rows; n++) {
    const x = HEAP.left + ((n % cols) + 0.5) * cell;
    const z = HEAP.back + (Math.floor(n / cols) + 0.5) * cell;
    let firm = x * x + z * z > OUTSIDE ** 2;
    // nor does any get behind it, where nobody would see it
    for (const { from, to } of stands) if (x > from && x < to && z < deep) firm = true;
    heap.blocked[n] = firm;
    heap.bare[n] = firm || heap.brim[n];
  }
  heap.from = 0;
  heap.to = rows;
}

/** The highest place in front of the middle: somebody may want to stand there. */
export function peakOf({ heights }: Heap) {
  'worklet';
  let peak = 0;
  for (let n = 0; n < cols * rows; n++) if (heights[n] > heights[peak]) peak = n;
  return { x: HEAP.left + ((peak % cols) + 0.5) * cell, z: HEAP.back + (Math.floor(peak / cols) + 0.5) * cell };
}

/** Kept for each two by two cells: a sign for the height and one for the sand. */
const HALF = cols / 2;
const LOWEST = 48;
const FINE = 1.5;

export function keepHeap({ heights, tones }: Heap) {
  'worklet';
  let kept = '';
  for (let row = 0; row < rows; row += 2)
    for (let column = 0; column < cols; column += 2) {
      const at = row * cols + column;
      const high = (heights[at] + heights[at + 1] + heights[at + cols] + heights[at + cols + 1]) / 4;
      kept += String.fromCharCode(LOWEST + Math.min(78, Math.round(high / FINE)), LOWEST + tones[at]);
    }
  return kept;
}

export function heapFrom(kept: string): Heap {
  'worklet';
  const heap = newHeap();
  if (kept.length !== 2 * HALF * HALF) return heap;
  for (let n = 0; n < cols * rows; n++) {
    const at = 2 * (Math.floor(n / cols / 2) * HALF + Math.floor((n % cols) / 2));
    heap.heights[n] = heap.bare[n] ? 0 : FINE * clamp(kept.charCodeAt(at) - LOWEST, 0, 78);
    heap.tones[n] = clamp(kept.charCodeAt(at + 1) - LOWEST, 0, 4);
  }
  return heap;
}
