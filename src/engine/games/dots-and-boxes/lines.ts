import { clamp } from '@/kit/numbers/random';
import type { DotsEvent } from './events';
import type { Place, Stretch } from './sheets';

/** All measures are in boxes, counted from the far left dot. */
export type Line = Stretch & {
  /** How far each part is still off the straight line: it swings until it is taut. */
  bend: number[];
  speed: number[];
  taut: boolean;
};

export type Sheet = {
  columns: number;
  rows: number;
  lines: Line[];
  /** The pencil's tip; `h` is how high it hangs over the paper. */
  tip: Place & { h: number; lean: number };
  hand?: Place;
  /** Who has the pencil: the dog, the cat or the owl opposite, or -1, which is you. His paw comes with it, and goes without. */
  guest: number;
  paw: Place & {
    guest: number;
    /** How far the pencil has turned to him. */
    holds: number;
  };
  /** What is being drawn, from its dot on. */
  trail: Place[];
  still: boolean;
  events: DotsEvent[];
};

const PARTS = 12;
const REACH = 0.27;
/** So far off its line a hand may stray. */
const ASLANT = 0.5;

/** Your side of the table, and the guest's, where his paw is out of sight. */
export const restOf = (columns: number, rows: number): Place => {
  'worklet';
  return { x: columns * 0.36, z: rows + 0.78 };
};
const awayOf = (columns: number, rows: number): Place => {
  'worklet';
  return { x: columns * 0.5, z: -1.1 * rows };
};
/** Where his pencil hangs while he thinks. */
const waitsAt = (columns: number): Place => {
  'worklet';
  return { x: columns * 0.5, z: -0.3 };
};

export const newSheet = (columns: number, rows: number): Sheet => ({
  columns,
  rows,
  lines: [],
  tip: { ...restOf(columns, rows), h: 0, lean: 0 },
  guest: -1,
  paw: { ...awayOf(columns, rows), guest: 0, holds: 0 },
  trail: [],
  still: false,
  events: [],
});

const straight = () => {
  'worklet';
  return new Array<number>(PARTS + 1).fill(0);
};

export function newLine(x: number, z: number, down: boolean): Line {
  'worklet';
  return { x, z, down, bend: straight(), speed: straight(), taut: true };
}

export function hasLine({ lines }: Sheet, x: number, z: number, down: boolean) {
  'worklet';
  return lines.some((line) => line.x === x && line.z === z && line.down === down);
}

/** The next dot in the direction of the hand, if a line may still be drawn there. */
function aimOf(sheet: Sheet, from: Place, hand: Place) {
  'worklet';
  const [dx, dz] = [hand.x - from.x, hand.z - from.z];
  const down = Math.abs(dz) > Math.abs(dx);
  // Aslant to another dot is no line: it is not for the pencil to guess which one was meant.
  if (Math.min(Math.abs(dx), Math.abs(dz)) > ASLANT) return undefined;
  const way = Math.sign(down ? dz : dx) || 1;
  const to = { x: from.x + (down ? 0 : way), z: from.z + (down ? way : 0) };
  if (to.x < 0 || to.z < 0 || to.x > sheet.columns || to.z > sheet.rows) return undefined;
  const [x, z] = [Math.min(from.x, to.x), Math.min(from.z, to.z)];
  return hasLine(sheet, x, z, down) ? undefined : { to, x, z, down, far: Math.abs(down ? dz : dx) };
}

/** Sets the pencil down on the dot under the finger. */
export function setDown(sheet: Sheet, x: number, z: number) {
  'worklet';
  const dot = { x: clamp(Math.round(x), 0, sheet.columns), z: clamp(Math.round(z), 0, sheet.rows) };
  if (Math.hypot(dot.x - x, dot.z - z) > 0.48) return false;
  sheet.hand = { x, z };
  sheet.trail = [dot];
  return true;
}

/** The line comes out as it was drawn, and then pulls itself straight. */
function finish(sheet: Sheet, aim: { x: number; z: number; down: boolean }) {
  'worklet';
  const { trail, still } = sheet;
  const line = newLine(aim.x, aim.z, aim.down);
  if (!still) {
    const begins = aim.down ? trail[0].z - aim.z : trail[0].x - aim.x;
    let before = { along: begins, off: 0 };
    for (const spot of trail) {
      const [along, off] = aim.down ? [spot.z - aim.z, spot.x - aim.x] : [spot.x - aim.x, spot.z - aim.z];
      const [from, to] = along < before.along ? [{ along, off }, before] : [before, { along, off }];
      for (let n = Math.max(1, Math.ceil(from.along * PARTS)); n < PARTS && n <= to.along * PARTS; n++) {
        const part = (n / PARTS - from.along) / Math.max(1e-4, to.along - from.along);
        line.bend[n] = clamp(from.off + part * (to.off - from.off), -0.42, 0.42);
      }
      before = { along, off };
    }
    const { bend } = line;
    for (let round = 0; round < 4; round++) for (let n = 1; n < PARTS; n++) bend[n] = (bend[n - 1] + 2 * bend[n] + bend[n + 1]) / 4;
    line.taut = false;
  }
  sheet.lines.push(line);
  sheet.trail = [];
  return line;
}

/** Leads the pencil on. Returns the line as soon as it has reached the next dot. */
export function drawOn(sheet: Sheet, x: number, z: number) {
  'worklet';
  const { trail, hand } = sheet;
  if (!hand) return undefined;
  const last = trail[trail.length - 1];
  sheet.hand = { x, z };
  if (!last) return undefined;
  const way = Math.hypot(x - last.x, z - last.z);
  if (way < 0.04) return undefined;
  sheet.events.push({ what: 'scratch', speed: way });
  const aim = aimOf(sheet, trail[0], { x, z });
  if (aim && (aim.far > 1 || Math.hypot(x - aim.to.x, z - aim.to.z) < REACH)) {
    trail.push({ x, z });
    return finish(sheet, aim);
  }
  if (trail.length < 60) trail.push({ x, z });
  return undefined;
}

/** Past the middle the line runs on by itself; before, it is rubbed out. */
export function liftUp(sheet: Sheet) {
  'worklet';
  const { trail, hand } = sheet;
  sheet.hand = undefined;
  if (!hand || !trail.length) return undefined;
  const aim = aimOf(sheet, trail[0], hand);
  if (aim && aim.far > 0.5) return finish(sheet, aim);
  sheet.events.push({ what: 'rubbed' });
  return undefined;
}

export function stepSheet(sheet: Sheet, dt: number) {
  'worklet';
  const { tip, hand, trail, lines, guest, paw, columns, rows } = sheet;
  const time = Math.min(dt, 0.05);
  const to = hand ?? (guest < 0 ? restOf(columns, rows) : waitsAt(columns));
  const follow = Math.min(1, (hand ? (guest < 0 ? 60 : 16) : 7) * time);
  const before = tip.x;
  tip.x += (to.x - tip.x) * follow;
  tip.z += (to.z - tip.z) * follow;
  if (guest >= 0) paw.guest = guest;
  const reach = guest < 0 ? awayOf(columns, rows) : tip;
  const pull = Math.min(1, (guest < 0 ? 5 : 18 + 50 * paw.holds) * time);
  paw.x += (reach.x - paw.x) * pull;
  paw.z += (reach.z - paw.z) * pull;
  paw.holds += ((guest < 0 ? 0 : 1) - paw.holds) * Math.min(1, 9 * time);
  const far = Math.hypot(to.x - tip.x, to.z - tip.z);
  tip.h += ((hand ? (trail.length ? 0 : 0.16) : Math.min(0.5, far)) - tip.h) * Math.min(1, 18 * time);
  tip.lean += (clamp((tip.x - before) / Math.max(time, 0.001) / 16, -0.3, 0.3) - tip.lean) * Math.min(1, 12 * time);
  if (!hand && trail.length) trail.splice(-Math.ceil(60 * time));
  const steps = Math.max(1, Math.round(time * 240));
  const part = time / steps;
  for (const line of lines) {
    if (line.taut) continue;
    const { bend, speed } = line;
    let most = 0;
    for (let step = 0; step < steps; step++) {
      for (let n = 1; n < PARTS; n++) {
        const pull = 5200 * ((bend[n - 1] + bend[n + 1]) / 2 - bend[n]) - 260 * bend[n];
        speed[n] += (pull - 13 * speed[n]) * part;
      }
      for (let n = 1; n < PARTS; n++) bend[n] += speed[n] * part;
    }
    for (let n = 1; n < PARTS; n++) most = Math.max(most, Math.abs(bend[n]) + 0.02 * Math.abs(speed[n]));
    if (most > 0.006) continue;
    line.taut = true;
    bend.fill(0);
    sheet.events.push({ what: 'taut' });
  }
}

/** Whether all lines lie still, and the pencil where it belongs. */
export function isSheetCalm({ lines, trail, tip, paw, guest, columns, rows }: Sheet) {
  'worklet';
  if (trail.length) return false;
  for (const { taut } of lines) if (!taut) return false;
  const rest = guest < 0 ? restOf(columns, rows) : waitsAt(columns);
  const at = guest < 0 ? awayOf(columns, rows) : tip;
  const far = Math.abs(tip.x - rest.x) + Math.abs(tip.z - rest.z) + Math.abs(paw.x - at.x) + Math.abs(paw.z - at.z);
  return far < 0.02 && tip.h < 0.01;
}
