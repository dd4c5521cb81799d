import { smoothstep } from '@/kit/numbers/random';
import { evenly, lengthOf } from '../../shared/strokes/line';
import { read, thinned, write } from '../../shared/strokes/text';
import { petal, type Shape, shapeOf } from './bodies';

/** What one touch left: a body of clay, and its copies round the middle. */
export type Mark = { shape: Shape; colour: number; copies: number; points: number[] };

const SHAPES: Shape[] = ['bead', 'petal', 'coil', 'cushion'];
const RANGE = { reach: 1.1, width: 0.13 };

/** A mark as a short text: its shape, its colour and its copies take a letter each. */
export const markText = ({ shape, colour, copies, points }: Mark) =>
  SHAPES.indexOf(shape) + colour.toString(36) + copies.toString(36) + write(points, RANGE);

export function readMark(text: string): Mark {
  const [shape, colour, copies] = [...text.slice(0, 3)].map((letter) => Number.parseInt(letter, 36));
  return { shape: SHAPES[shape] ?? 'coil', colour: colour || 0, copies: copies || 12, points: read(text.slice(3), RANGE) };
}

/** A mark as it is drawn again at any later time: what is kept of it is what is shown at once. */
export function newMark(points: readonly number[], colour: number, copies: number): Mark {
  const shape = shapeOf(points);
  const [x, y, width] = points.slice(-3);
  return readMark(markText({ shape, colour, copies, points: shape === 'bead' ? [x, y, width] : thinned(points, 0.002) }));
}

/** What the needle hears of a mark: beads, the middles of cushions, and of all others the tip that is farther out. */
export function earOf({ shape, points }: Pick<Mark, 'shape' | 'points'>) {
  'worklet';
  const last = points.length - 3;
  let [x, y] = [points[0], points[1]];
  if (shape === 'cushion') {
    [x, y] = [0, 0];
    for (let i = 0; i <= last; i += 3) {
      x += points[i] / (last / 3 + 1);
      y += points[i + 1] / (last / 3 + 1);
    }
  } else if (Math.hypot(points[last], points[last + 1]) > Math.hypot(x, y)) [x, y] = [points[last], points[last + 1]];
  return { far: Math.hypot(x, y), angle: Math.atan2(y, x) };
}

/** Whether a place on the disc lies on a mark or one of its copies. */
export function covers(mark: Mark, x: number, y: number) {
  const { shape, copies, points } = mark;
  const outline = shape === 'cushion' ? outlineOf(points) : [];
  const spine = shape === 'petal' ? petal(points, copies, 1) : points;
  const each = shape === 'petal' ? 6 : 3;
  for (let copy = 0; copy < copies; copy++) {
    const angle = (-copy * 2 * Math.PI) / copies;
    const [px, py] = [x * Math.cos(angle) - y * Math.sin(angle), x * Math.sin(angle) + y * Math.cos(angle)];
    for (let i = 0; i < spine.length; i += each) if (Math.hypot(spine[i] - px, spine[i + 1] - py) < spine[i + 2]) return true;
    let inside = false;
    for (let i = 0, j = outline.length - 3; i < outline.length; j = i, i += 3) {
      const [ax, ay, bx, by] = [outline[i], outline[i + 1], outline[j], outline[j + 1]];
      if (ay > py !== by > py && px < ((bx - ax) * (py - ay)) / (by - ay) + ax) inside = !inside;
    }
    if (inside) return true;
  }
  return false;
}

/** The outline of a cushion, whose hand may have stopped short of the beginning or gone past it. */
export function outlineOf(points: readonly number[]) {
  'worklet';
  const round = evenly(points, lengthOf(points) / 56);
  const count = round.length / 3;
  // The open end is shared out over the last third of the way.
  const [dx, dy] = [round[0] - round[3 * count - 3], round[1] - round[3 * count - 2]];
  for (let n = 0; n < count; n++) {
    const pull = smoothstep(0.6, 1, n / (count - 1));
    round[3 * n] += dx * pull;
    round[3 * n + 1] += dy * pull;
  }
  let outline = round.slice(0, -3);
  const size = outline.length;
  for (let pass = 0; pass < 4; pass++) {
    outline = outline.map((value, i) => (outline[(i + size - 3) % size] + 2 * value + outline[(i + 3) % size]) / 4);
  }
  return outline;
}
