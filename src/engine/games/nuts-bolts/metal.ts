/*
 * Makes the paints and pictures that the machines share, and draws their common parts. newMetal
 * gathers them once, and the draw functions take them from there at each frame. Posts and mounts
 * get their colours from the dark flag instead, and are not worklets. Wheels come from a sheet
 * with a row for each kind and a column for each phase of turning.
 */
import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColorFilter,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
} from '@shopify/react-native-skia';
import { around, evenly, fill, line } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import { WHEEL } from './looks';

/** What all machines are made of. */
export type Metal = {
  wheels: SkImage;
  phases: SkHostRect[][];
  rods: [SkPaint, SkPaint, SkPaint];
  belt: [SkPaint, SkPaint];
  /** A joint, and the hammer's head. */
  knobs: [Still, Still];
  over: SkPaint;
};

/**
 * The knob has a radius of one, with room at the right and below for its shadow, so whoever stamps
 * it gives the radius as the size.
 */
export const paintKnob = (inks: [string, string, string]) =>
  paintStill(
    [-1.4, -1.4, 3, 3],
    (canvas) => {
      canvas.drawCircle(0.2, 0.35, 1, fill('#16203A', 0.4, 0.14));
      canvas.drawCircle(0, 0, 1, around([-0.35, -0.4], 1.5, evenly(inks)));
    },
    32,
  );

/** The same for what else is drawn with a line: darker in the evening. */
export const dimmed = (paint: SkPaint, dim: SkColorFilter | null) => {
  // This changes the paint it was given and hands the same one back; null takes a filter away.
  paint.setColorFilter(dim);
  return paint;
};

export const newMetal = (wheels: SkImage, over: SkPaint, dim: SkColorFilter | null): Metal => ({
  wheels,
  phases: [0, 1].map((row) =>
    Array.from({ length: WHEEL.phases }, (_, n) => Skia.XYWHRect(n * WHEEL.size, row * WHEEL.size, WHEEL.size, WHEEL.size)),
  ),
  rods: [dimmed(line('#4E5B78', 8), dim), dimmed(line('#B9C4D8', 5.4), dim), dimmed(line('#F6F9FF', 1.5, 0.85), dim)],
  belt: [dimmed(line('#5B3A2E', 6), dim), dimmed(line('#9A6A50', 2.2, 0.8), dim)],
  knobs: [paintKnob(['#FFFFFF', '#C2CCDD', '#66748F']), paintKnob(['#FFC0B4', '#DF6A5C', '#8E372F'])],
  over,
});

/** What holds a part up: it never moves. */
export function paintPost(canvas: SkCanvas, dark: boolean, x: number, from: number, to: number, wide: number) {
  canvas.drawLine(x + 7, from + 9, x + 7, to, line(dark ? '#05080F' : '#1D2C48', wide, 0.22, 5));
  canvas.drawLine(x, from, x, to, line(dark ? '#3B4560' : '#6D7FA3', wide));
  // The shine lies left of the middle: on a post 10 wide it reaches from 3 to 1 left of it.
  canvas.drawLine(x - 0.2 * wide, from, x - 0.2 * wide, to, line('#FFFFFF', 0.2 * wide, dark ? 0.14 : 0.32));
}

/** Where something hangs from the wall. */
export function paintMount(canvas: SkCanvas, dark: boolean, x: number, wide: number) {
  canvas.drawCircle(x + 4, 20, wide, fill(dark ? '#05080F' : '#1D2C48', 0.3, 4));
  canvas.drawCircle(x, 14, wide, fill(dark ? '#4B566F' : '#8496B8'));
  canvas.drawCircle(x - 1.5, 12.5, 0.7 * wide, fill('#FFFFFF', dark ? 0.1 : 0.25));
}

export function drawRod(canvas: SkCanvas, x: number, y: number, toX: number, toY: number, { rods }: Metal) {
  'worklet';
  canvas.drawLine(x, y, toX, toY, rods[0]);
  canvas.drawLine(x, y, toX, toY, rods[1]);
  canvas.drawLine(x - 0.9, y - 0.9, toX - 0.9, toY - 0.9, rods[2]);
}

export function drawWheel(
  canvas: SkCanvas,
  row: number,
  turn: number,
  x: number,
  y: number,
  radius: number,
  { wheels, phases, over }: Metal,
) {
  'worklet';
  const sixth = Math.PI / 3;
  // A wheel looks the same after a sixth of a turn, so one sixth is enough. The second remainder
  // brings a negative turn into range: -30 degrees becomes 30, which is a part of 0.5.
  const part = (((turn % sixth) + sixth) % sixth) / sixth;
  const from = phases[row][Math.floor(part * WHEEL.phases) % WHEEL.phases];
  // between two of its pictures it turns as a whole, by a few degrees
  const rest = ((part * WHEEL.phases) % 1) * (60 / WHEEL.phases);
  const side = (radius * WHEEL.size) / WHEEL.radius;
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(rest, 0, 0);
  canvas.drawImageRectOptions(
    wheels,
    from,
    { x: -side / 2, y: -side / 2, width: side, height: side },
    FilterMode.Linear,
    MipmapMode.Linear,
    over,
  );
  canvas.restore();
}

type Pulley = { x: number; y: number; hub: number };

/** A belt hangs until its bolt is tight. */
export function drawBelt(canvas: SkCanvas, first: Pulley, second: Pulley, tight: number, { belt: paints }: Metal) {
  'worklet';
  const slack = 1 - tight;
  const [dx, dy] = [second.x - first.x, second.y - first.y];
  // The two centres must not coincide, or the division below has no direction to give.
  const far = Math.hypot(dx, dy);
  const [nx, ny] = [-dy / far, dx / far];
  // Whole circles stand for the belt around the hubs, and the two strands below join them.
  const belt = Skia.PathBuilder.Make().addCircle(first.x, first.y, first.hub).addCircle(second.x, second.y, second.hub);
  for (const side of [-1, 1]) {
    const [x, y] = [first.x + nx * first.hub * side, first.y + ny * first.hub * side];
    const [toX, toY] = [second.x + nx * second.hub * side, second.y + ny * second.hub * side];
    belt.moveTo(x, y).quadTo((x + toX) / 2 - 8 * slack * side, (y + toY) / 2 + (side < 0 ? 30 : 88) * slack, toX, toY);
  }
  const path = belt.detach();
  for (const paint of paints) canvas.drawPath(path, paint);
  // The path is made anew at each call, so its native memory is given back here and not left to
  // the garbage collector.
  path.dispose();
}
