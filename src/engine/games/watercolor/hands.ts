import { clamp, hash01, lerp } from '@/kit/numbers/random';
import { growLine, type Line, type Pen, startLine } from '../../shared/strokes/line';
import { type Dab, INKS, type Ink, NO_INK } from './sheet';

export type Tool = 'colour' | 'water' | 'dry' | 'salt';
export const SIZES = ['Fine', 'Round', 'Broad'] as const;

/** A finger on the sheet, in cells. */
export type Hand = {
  id: number;
  tool: Tool;
  colour: number;
  ink: Ink;
  pen: Pen;
  line: Line;
  /** Where the brush was when the sheet last heard of it. */
  x: number;
  y: number;
  /** Dabs so far, and seconds that it has rested. */
  dabs: number;
  rested: number;
  /** The way since the last grain of salt. */
  way: number;
};

const PENS: readonly Pen[] = [
  { gap: 1, slow: 2.4, quick: 1.3, quickSpeed: 160 },
  { gap: 1.2, slow: 5.2, quick: 3.4, quickSpeed: 200 },
  { gap: 1.6, slow: 10.5, quick: 8, quickSpeed: 240 },
];

export function newHand(id: number, tool: Tool, colour: number, size: number, x: number, y: number): Hand {
  'worklet';
  const pen = PENS[size];
  return { id, tool, colour, ink: INKS[colour], pen, line: startLine(x, y, pen), x, y, dabs: 0, rested: 0, way: 0 };
}

export function moveHand({ line, pen }: Hand, x: number, y: number, dt: number, pressure?: number) {
  'worklet';
  growLine(line, x, y, dt, pen, pressure);
  if (line.points.length > 60) line.points.splice(0, 30); // the sheet keeps the rest
}

/** Seconds after which a resting finger makes the paper wet, and until it has wetted all that it will. */
const SOAKS_AFTER = 0.45;
const SOAKED = 3;
const BETWEEN_GRAINS = 9;
/** How much of a full brush is left in its tip. */
const BEAD = 0.45;

/** What the brush does to the sheet within one step; nothing if it rests, or strews no grain here. */
export function dabOf(hand: Hand, dt: number): Dab | undefined {
  'worklet';
  const { line, tool, x, y, ink, pen } = hand;
  const tip = line.points.length - 3;
  const first = hand.dabs === 0;
  const width = line.points[tip + 2];
  const [tx, ty] = first ? [x, y] : [line.points[tip], line.points[tip + 1]];
  const far = Math.hypot(tx - x, ty - y);
  hand.rested = far > 0.4 ? 0 : hand.rested + dt;
  hand.way += far;
  hand.x = tx;
  hand.y = ty;
  hand.dabs++;
  const way = [x, y, tx, ty] as const;
  if (tool === 'salt') {
    if (!first && hand.way < BETWEEN_GRAINS) return;
    hand.way = 0;
    const [angle, off, size] = [hash01(tx + hand.dabs), hash01(ty + 3.1 * hand.dabs), hash01(tx * ty + hand.dabs)];
    const [gx, gy] = [tx + 5 * off * Math.cos(6.28 * angle), ty + 5 * off * Math.sin(6.28 * angle)];
    return { way: [gx, gy, gx, gy], radius: lerp(5, 9, size), water: 0, lifts: 0, salt: 0.9, ink: NO_INK };
  }
  if (tool === 'dry') {
    const share = first ? 0.7 : far / (1.5 * width + far); // however quick the hand is, a place loses as much in all
    return { way, radius: width, water: 0, lifts: clamp(0.9 * share + 0.02, 0, 0.8), salt: 0, ink: NO_INK };
  }
  const soaks = clamp((hand.rested - SOAKS_AFTER) / SOAKED, 0, 1);
  if (soaks > 0) return { way, radius: Math.max(width, pen.slow) * (1 + 0.9 * soaks), water: 0.97, lifts: 0, salt: 0, ink: NO_INK };
  // Clear water pushes colour aside: in a wet wash it leaves a light bloom.
  if (tool === 'water') return { way, radius: width * 1.15, water: 0.8, lifts: 0.1, salt: 0, ink: NO_INK };
  const load = first ? 1.7 : far > 0.02 ? 0.8 : 0;
  return { way, radius: width, water: first ? 0.85 : 0.6, lifts: 0, salt: 0, ink: [ink[0] * load, ink[1] * load, ink[2] * load] };
}

/** Where a brush is lifted it leaves a bead of colour: else the water that it has pushed ahead would stay pale. */
export function beadOf({ line, tool, ink, dabs, rested }: Hand): Dab | undefined {
  'worklet';
  if (tool !== 'colour' || dabs < 2 || rested > SOAKS_AFTER) return;
  const [x, y, radius] = line.points.slice(-3);
  return { way: [x, y, x, y], radius, water: 0.6, lifts: 0, salt: 0, ink: [ink[0] * BEAD, ink[1] * BEAD, ink[2] * BEAD] };
}
