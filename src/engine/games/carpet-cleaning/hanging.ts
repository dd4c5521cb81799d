/*
 * Paints the washed rug on its line and moves it in the wind. newHanging does the slow work once:
 * it paints yard, birds and peg as stills and lays out a grid of texture points and triangles. For
 * each picture drawHanging, a worklet, bends that grid with its inner function at and writes the
 * result into arrays made beforehand. The fringe, the drips and the birds that set off take their
 * starting places from at too, so they keep to the moving cloth. What happens once follows since;
 * the endless waving follows time.
 */
import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkColorFilter,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPoint,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { across, around, colourShare, evenly, fill, line, newPaint, oval, shape } from '@/kit/canvas/brush';
import { joined } from '@/kit/canvas/corners';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { type Fringe, hangFringe } from './fringe';
import { RUG } from './looks';
import { BIRDS } from './sim';
import { BIRD_SIZE, birdKnot, type Weave } from './weave';
import { LULL, type Place, type World } from './world';

/**
 * Cells, not corners: the grid has 15 by 19 corners, 285 in all.
 */
const [ACROSS, DOWN] = [14, 18];
const LINE = -226;

/** The rug on the line, in the wind, with what is woven into it. */
export type Hanging = {
  yard: Still;
  rug: Still;
  /**
   * Drawn with the same texture points as rug, so both images need the same size.
   */
  bare: Still;
  /**
   * The rug comes first, then the bare one; drawHanging picks by that index.
   */
  paints: SkPaint[];
  /** A bird with its wings up, one that sits, and one with its wings down. */
  wings: Still[];
  birds: Weave['birds'];
  rope: SkPaint;
  drip: SkPaint;
  peg: Still;
  texture: SkPoint[];
  /**
   * Overwritten in place at every drawing. Entry i is the same corner here, in shades and in
   * texture.
   */
  points: { x: number; y: number }[];
  shades: SkColor[];
  triangles: number[];
  plain: SkPaint;
};

/** The line holds twelve: this one, and so many before it. */
export const ELDERS = 11;

const YARDS = {
  light: { sky: ['#F3C9B4', '#EFB5A8', '#DC9A9A'], hills: ['#CF9392', '#AF757C'], sun: '#FFF3D2' },
  dark: { sky: ['#2F2440', '#4B3049', '#70424F'], hills: ['#3A2438', '#271828'], sun: '#FFDDB0' },
} as const;

function paintYard({ width, height }: PlayArea, { x: middle, y, scale }: Place, dark: boolean, before: readonly SkImage[]) {
  const { sky, hills, sun } = YARDS[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(across([0, 0], [0, height * 0.9], evenly(sky)));
      canvas.drawPaint(
        around([width * 0.16, height * 0.2], width * 0.9, [
          [0, sun, 0.85],
          [0.12, sun, 0.5],
          [1, sun, 0],
        ]),
      );
      // Here x and y are shares of the area and hide the rug's own y, which is back in force for
      // top further down.
      for (const [x, y, size] of [
        [0.78, 0.2, 1],
        [0.2, 0.46, 0.7],
        [0.9, 0.58, 0.8],
      ]) {
        for (let i = 0; i < 6; i++)
          canvas.drawOval(
            oval(width * x + (i - 2.5) * 24 * size, height * y - 10 * size * Math.sin(0.6 * i + 0.4), 26 * size, 15 * size),
            fill('#FFFFFF', dark ? 0.05 : 0.3, 5),
          );
      }
      canvas.drawOval(
        oval(width * 0.2, height * 1.06, width * 0.9, height * 0.2),
        across([0, height * 0.86], [0, height], evenly([hills[0], hills[1]])),
      );
      canvas.drawOval(
        oval(width * 0.95, height * 1.1, width * 0.8, height * 0.2),
        across([0, height * 0.9], [0, height], evenly([hills[0], hills[1]])),
      );
      if (before.length === 0) return;
      // Further away hang those that were washed before.
      const [step, top] = [Math.min(44, (width - 24) / ELDERS), y + 246 * scale];
      // Centres the row on the rug. In an area 390 wide a step is 366 / 11, about 33, so eleven
      // rugs span ten steps, 333 points, and the width of one.
      const first = middle - (step * (before.length - 1)) / 2;
      // A quadratic curve passes halfway to its control point, so the 14 in the path below is a
      // dip of 7 here. Change both together, or the rugs leave their line.
      const rope = (at: number) => top + 7 * (1 - ((at - middle) / (width / 2)) ** 2);
      canvas.drawPath(shape(`M-4 ${top} Q${middle} ${top + 14} ${width + 4} ${top}`), line(dark ? '#A98A88' : '#94696A', 1.4));
      before.forEach((image, n) => {
        const at = first + n * step;
        const [wide, high] = [0.8 * step, 1.14 * step];
        canvas.save();
        canvas.translate(at, rope(at));
        canvas.rotate(2.4 * Math.sin(3 * n + 1), 0, 0);
        canvas.drawRect(Skia.XYWHRect(1.5 - wide / 2, 3, wide, high), fill('#3A1C22', 0.25, 2));
        const whole = Skia.XYWHRect(0, 0, image.width(), image.height());
        const far = newPaint();
        if (dark) far.setColorFilter(colourShare(0.8, 0.72, 0.78));
        canvas.drawImageRectOptions(image, whole, Skia.XYWHRect(-wide / 2, 0, wide, high), FilterMode.Linear, MipmapMode.Linear, far);
        for (const side of [-0.4, 0.4]) canvas.drawRect(Skia.XYWHRect(side * wide - 1, -2.5, 2, 5), fill('#F3B24E'));
        canvas.restore();
      });
    },
    2,
  );
}

/** A bird of knots that has left its rug: sitting, or with its wings up or down. */
function paintBird(wools: Weave['wools'], wing: -1 | 0 | 1) {
  const { across: wide, down: high } = BIRD_SIZE;
  const { knot } = RUG;
  const knots = new Map<string, number>();
  // A flying bird lacks the two lowest rows. birdKnot gives the number of a wool, and 0 leaves the
  // place empty.
  for (let y = 0; y < (wing ? high - 2 : high); y++)
    for (let x = 0; x < wide; x++) if (birdKnot(x, y)) knots.set(`${x},${y}`, birdKnot(x, y));
  // The wing goes up from row 5 for -1 and down from it for 1; 0 skips the loop. It narrows and
  // slants on its way: row 0 fills columns 5 to 9, row 6 only columns 2 and 3.
  for (let row = 0; wing && row < 7; row++) {
    const y = wing < 0 ? 5 - row : 5 + row;
    for (let x = 0; x < 5 - Math.floor(row / 2); x++)
      knots.set(`${5 + x - Math.floor(row / 2)},${y}`, row === 6 || x === 0 ? 2 : row > 3 ? 3 : 1);
  }
  // A copy, taken before the edge is added. A Map also visits keys set during its loop, so walking
  // knots itself would edge the edge without end.
  const inner = [...knots.keys()].map((key) => key.split(',').map(Number));
  for (const [x, y] of inner) {
    for (const [dx, dy] of [
      [1, 0],
      [-1, 0],
      [0, 1],
      [0, -1],
    ]) {
      const key = `${x + dx},${y + dy}`;
      if (!knots.has(key)) knots.set(key, 4);
    }
  }
  // The box reckons four points to a knot, whatever RUG.knot is, so the two belong together. Its
  // origin is the bird's middle, round which drawHanging mirrors it.
  return paintStill(
    [-wide * 2 - 8, -high * 2 - 20, wide * 4 + 16, high * 4 + 40],
    (canvas) => {
      for (const [key, wool] of knots) {
        const [x, y] = key.split(',').map(Number);
        const [red, green, blue] = wools[wool];
        const [left, top] = [(x - wide / 2) * knot, (y - high / 2) * knot];
        canvas.drawRRect(
          Skia.RRectXY(Skia.XYWHRect(left - 0.3, top - 0.3, knot + 0.6, knot + 0.6), 1.2, 1.2),
          fill([red * 0.82, green * 0.8, blue * 0.8]),
        );
        canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(left, top, knot - 0.8, knot - 0.8), 1.4, 1.4), fill([red, green, blue]));
      }
    },
    2.5,
  );
}

export function newHanging(
  dark: boolean,
  area: PlayArea,
  place: Place,
  before: readonly SkImage[],
  { wools, birds }: Weave,
  rug: Still,
  bare: Still,
  dim: SkColorFilter | null,
): Hanging {
  const paints = [rug, bare].map(({ image }) => {
    const paint = newPaint();
    paint.setShader(image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None));
    paint.setColorFilter(dim);
    return paint;
  });
  const plain = newPaint();
  plain.setColorFilter(dim);
  const texture: SkPoint[] = [];
  const triangles: number[] = [];
  for (let row = 0; row <= DOWN; row++) {
    for (let column = 0; column <= ACROSS; column++) {
      texture.push({ x: (column / ACROSS) * rug.whole.width, y: (row / DOWN) * rug.whole.height });
      const at = row * (ACROSS + 1) + column;
      // Two triangles to a cell; the last row and column begin none. The first cell takes corners
      // 0, 1, 15 and 1, 16, 15.
      if (row < DOWN && column < ACROSS) triangles.push(at, at + 1, at + ACROSS + 1, at + 1, at + ACROSS + 2, at + ACROSS + 1);
    }
  }
  return {
    yard: paintYard(area, place, dark, before),
    rug,
    bare,
    paints,
    wings: [paintBird(wools, -1), paintBird(wools, 0), paintBird(wools, 1)],
    birds,
    rope: line(dark ? '#C9A9A0' : '#8A5F5C', 2.6),
    drip: fill(dark ? '#B9C6DC' : '#F4FBFF', 0.8),
    peg: paintStill(
      [-8, -14, 16, 32],
      (canvas) => {
        canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-3, -10, 8, 25), 3, 3), fill('#3A1C22', 0.35, 2));
        canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-4, -12, 8, 25), 3, 3), across([-4, 0], [4, 0], evenly(['#FFD27A', '#E79C3A'])));
      },
      2,
    ),
    texture,
    points: texture.map(() => ({ x: 0, y: 0 })),
    shades: texture.map(() => Float32Array.of(1, 1, 1, 1)),
    triangles,
    plain,
  };
}

/** How far the line hangs down. */
function sag(x: number) {
  'worklet';
  // Beyond 230 the bracket turns negative, and the line climbs above LINE.
  return LINE + 16 * (1 - (x / 230) ** 2);
}

/**
 * The yard is drawn in the area's points, all after it in the rug's, with the origin at place.
 * What comes later lies on top: line, fringe, rug, pegs, drops, birds.
 */
export function drawHanging(canvas: SkCanvas, { since, time, place }: World, hanging: Hanging, fringe: Fringe, seen: number) {
  'worklet';
  const { yard, paints, wings, birds, rope, drip, peg, texture, points, shades, triangles, plain } = hanging;
  plain.setAlphaf(seen);
  canvas.drawImageRectOptions(yard.image, yard.whole, yard.place, FilterMode.Linear, MipmapMode.None, plain);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  rope.setAlphaf(seen);
  // The area's left edge lies at -place.x / place.scale here. With x 195 and scale 0.75 that is
  // 260, so the line has to run on past 230.
  const end = Math.max(230, place.x / place.scale);
  const piece = end / 10;
  for (let n = -10; n < 10; n++) canvas.drawLine(n * piece, sag(n * piece), (n + 1) * piece, sag((n + 1) * piece), rope);

  const size = 0.86;
  // The rug comes down from 460 points above. Squaring lets it land softly: at since 0.65 drop is
  // 0.5, and 115 points remain.
  const drop = place.still ? 0 : 1 - smoothstep(0.2, 1.1, since);
  // The wind comes in gusts, and leaves in the end.
  const blows = place.still ? 0 : 1 - smoothstep(LULL - 9, LULL, since);
  const wind = blows * (0.35 + 0.65 * smoothstep(0.6, 1, Math.sin(0.9 * since - 1.2)));
  // Takes u from left to right and v from top to bottom, both 0 to 1. Each swaying term carries v
  // and wind, so the cloth stays on the line at v 0, and hangs straight without wind.
  const at = (u: number, v: number) => {
    'worklet';
    // it hangs straight at the line, and swings the more the lower; folds run down, and wander
    const fold = Math.sin(9 * u + 1.1 * Math.sin(1.4 * time) - 2.6 * v - 2.2 * time);
    const x = (u - 0.5) * RUG.width * size * (1 - 0.03 * v * wind) + 9 * wind * v * v * Math.sin(1.7 * time - 2 * v) + 3 * fold * v * wind;
    const y = v * RUG.height * size * (1 - 0.035 * wind * v) + sag((u - 0.5) * RUG.width * size) + 4 * fold * v * wind;
    return { x, y: y - 460 * drop * drop, fold };
  };
  // Undoes the order in which newHanging laid the corners: i 16 is column 1 of row 1, so u is 1/14
  // and v 1/18.
  points.forEach((point, i) => {
    const u = (i % (ACROSS + 1)) / ACROSS;
    const v = Math.floor(i / (ACROSS + 1)) / DOWN;
    const { x, y, fold } = at(u, v);
    point.x = x;
    point.y = y;
    // Multiplies the image's colour, so 1 leaves it as it is. At the lower left corner in full
    // wind a fold of 1 gives 0.68, and one of -1 gives 1.08, which clamp cuts to 1. Without wind
    // three tenths of the folds' shade stay.
    const light = 0.88 - 0.2 * fold * Math.min(1, 2.4 * v) * (0.3 + 0.7 * wind) - 0.1 * smoothstep(0.06, 0, v) - 0.06 * u;
    for (let k = 0; k < 3; k++) shades[i][k] = clamp(light, 0, 1);
  });
  const [before, after] = [at(0.5, 0.98), at(0.5, 1)];
  // Drawn before the rug, and from just above the hem, so that the cloth covers where it starts.
  hangFringe(
    canvas,
    fringe,
    size,
    (u) => {
      'worklet';
      return at(u, 0.995);
    },
    (after.x - before.x) * 0.08,
  );
  // The bare rug replaces the woven one at the moment the birds are drawn apart. Each waits in its
  // woven place for its turn, so none goes missing or shows twice.
  const left = since > BIRDS;
  const mesh = Skia.MakeVertices(VertexMode.Triangles, points, texture, joined(shades), triangles);
  paints[left ? 1 : 0].setAlphaf(seen);
  canvas.drawVertices(mesh, BlendMode.Modulate, paints[left ? 1 : 0]);
  // The mesh is native memory, made anew for each picture; without this it would pile up.
  mesh.dispose();
  for (const side of [-0.46, -0.16, 0.16, 0.46])
    drawStamp(canvas, peg, side * RUG.width * size, sag(side * RUG.width * size) - 460 * drop * drop, 1, plain);

  // it drips for a while
  for (let i = 0; i < 7; i++) {
    const t = (0.55 * since + 0.37 * i) % 1;
    const from = at(0.08 + 0.14 * i, 1);
    // Drops wait until the rug is down, at 1.1, and dry up from the right: the last stops at 8,
    // the first at 14. Squaring t makes them fall faster and faster.
    if (since < 14 - i && since > 1.2 && !place.still) canvas.drawCircle(from.x, from.y + 24 + 330 * t * t, 2.6 * (1 - 0.4 * t), drip);
  }

  // they leave the rug, and sit on the line
  if (left) {
    birds.forEach((bird, i) => {
      const t = place.still ? 1 : clamp((since - BIRDS - 0.22 * i) / 1.9, 0, 1);
      const from = at((bird.x + 0.5) / RUG.across, (bird.y + 0.5) / RUG.down);
      // Three birds head for -128, 0 and 128, each shifted by a little that is fixed for its
      // index. A lone bird takes the middle, which also avoids dividing by 0.
      const toX = lerp(-128, 128, birds.length > 1 ? i / (birds.length - 1) : 0.5) + 10 * (hash01(i) - 0.5);
      const e = smoothstep(0, 1, t);
      const x = lerp(from.x, toX, e) + 40 * Math.sin(Math.PI * t) * (i % 2 ? 1 : -1);
      const y = lerp(from.y, sag(toX) - 16, e) - 46 * Math.sin(Math.PI * t);
      const flaps = t > 0 && t < 1;
      const wing = flaps ? (Math.sin(26 * since + i) > 0 ? 0 : 2) : 1;
      const hop = flaps || place.still ? 0 : Math.max(0, Math.sin(9 * time + i)) * 3 * smoothstep(0.97, 1, Math.sin(0.8 * time + 2.1 * i));
      canvas.save();
      canvas.translate(x, y - hop);
      // A negative width mirrors the bird. In flight it looks where it is going, at rest the way
      // it was woven.
      canvas.scale(size * (flaps ? (toX > from.x ? 1 : -1) : bird.facing), size);
      drawStill(canvas, wings[wing], plain);
      canvas.restore();
    });
  }
  canvas.restore();
}
