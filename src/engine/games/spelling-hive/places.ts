import { lerp } from '@/kit/numbers/random';
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { JAR } from './sheet';

type Spot = { x: number; y: number };
export type Places = {
  width: number;
  height: number;
  /** Of a cell, from its middle to a corner. */
  radius: number;
  /** The golden one first, then around it from the top left, with the clock. */
  cells: Spot[];
  jar: Spot & { scale: number };
  /** Where the word is written that is being found. */
  word: Spot & { size: number };
  /** Where jars of other evenings stand: the newest first. */
  shelf: Spot[];
  toolsTop: number;
};

const AROUND = [
  [-0.5, -1],
  [0.5, -1],
  [1, 0],
  [0.5, 1],
  [-0.5, 1],
  [-1, 0],
] as const;

/** Of the jar that is being filled. */
export const SMALL = 0.24;

/** The comb lies where the thumb is, above the tools; the jar stands behind it. */
export function placeHive({ width, height, top: header, bottom }: Room): Places {
  const toolsTop = bottom - TOOLS;
  const radius = Math.min(width / 5.55, (toolsTop - header) / 9.4);
  const [wide, high] = [radius * 1.775, radius * 1.54];
  const middle = { x: width / 2, y: toolsTop - 4 - 2.6 * radius };
  const top = header + 0.42 * radius; // a bee has to get in
  const size = 0.62 * radius;
  const end = middle.y - 2.75 * radius - size;
  const scale = Math.min(1.25, (end - top) / JAR.height);
  const jar = { x: 0.44 * width - (JAR.width / 2) * scale, y: end - (JAR.height - 6) * scale, scale };
  const step = (JAR.width - 20) * SMALL * scale;
  const floor = jar.y + (JAR.floor - 4) * scale;
  const right = jar.x + (JAR.width - 4) * scale;
  const left = jar.x + 4 * scale;
  const besides = (room: number) => Math.max(0, Math.floor(room / step));
  return {
    width,
    height,
    radius,
    cells: [middle, ...AROUND.map(([x, y]) => ({ x: middle.x + x * wide, y: middle.y + y * high }))],
    jar,
    word: { x: width / 2, y: middle.y - 2.72 * radius - 0.42 * size, size },
    shelf: [
      ...Array.from({ length: besides(width - 8 - right) }, (_, n) => ({ x: right + (n + 0.5) * step, y: floor - (n % 2) * 3 })),
      ...Array.from({ length: besides(left - 8) }, (_, n) => ({ x: left - (n + 0.5) * step, y: floor - (n % 2) * 3 })),
    ],
    toolsTop,
  };
}

/** The middle of the jar, and its size: `near` is 1 when it is held up before us. */
export function jarAt({ width, height, jar }: Places, near: number) {
  'worklet';
  const large = Math.min((0.86 * width) / JAR.width, (0.66 * height) / JAR.height);
  return {
    x: lerp(jar.x + JAR.x * jar.scale, width / 2, near),
    y: lerp(jar.y + JAR.y * jar.scale, 0.54 * height, near),
    scale: lerp(jar.scale, large, near),
  };
}

/** The cell under a finger, or -1. On the way from one to the next only their inner parts count. */
export function cellAt({ cells, radius }: Places, x: number, y: number, sweeping = false) {
  'worklet';
  const near = (sweeping ? 0.66 : 0.98) * radius;
  for (let n = 0; n < cells.length; n++) if (Math.hypot(cells[n].x - x, cells[n].y - y) < near) return n;
  return -1;
}
