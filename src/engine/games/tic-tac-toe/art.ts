import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPath,
  type SkRect,
  StrokeCap,
  StrokeJoin,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, fill, line, type newPaint, onto, oval, polygon, shape, stroke } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { Colour } from '@/kit/numbers/colour';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import type { RoomColours } from '../../shared/boards/room';
import { drawGuest, drawRoom, drawThings, freeScene, paintScene, RISE, type Scene } from '../../shared/boards/scene';
import { cut } from '../../shared/boards/sheets';
import { type Places, screenX, screenY, sizeAt } from '../../shared/boards/table';
import { type Biscuit, type Biscuits, middleOf, type Thing } from './biscuits';
import { KINDS, type Leaves } from './leaves';
import { type Circle, cupOf, INSIDE_SHARE, nearCup } from './places';
import { CUP, FIELD, INSIDE, OPENING, PIECES, POSES, SIPS, WAYS } from './sheet';
import { placeOn, type Tea } from './world';

const ROOM: RoomColours = { wall: [122, 168, 158], felt: [150, 214, 194], edge: [236, 222, 186] };
export type TicArt = Scene & {
  pictures: SkHostRect[];
  tea: SkImage;
  /** The cup on its saucer, and each alone. */
  cups: SkRect[];
  openings: SkRect[];
  inside: SkImage;
  cup: Circle;
  /** What is seen of a thing that sinks into the tea. */
  sinks: SkPath;
  ring: Still;
  /** Sticks and rings throw shadows of their own shape. */
  cast: Still;
  casts: SkHostRect[];
  shades: Batch;
  crumb: Still;
  lump: Still;
  lumps: SkHostRect[];
  cubes: Batch;
  bits: Batch;
  leaf: Still;
  kinds: SkHostRect[];
  scraps: Batch;
  dim: ReturnType<typeof newPaint>;
  order: number[];
};

const LEAF = 26;
const CAST = 60;
/** A lump's pictures: so many pixels a side, and then a square. */
const [LUMP, SUGAR] = [1.6, 110];
/** So high the oldest one stands on its edge, in squares, ready to go. */
const READY = 0.3;

/** A lump of brown sugar that lies a little askew, seen as the table is; behind it its shadow. */
function paintSugar(canvas: SkCanvas) {
  const [half, tall, round] = [0.33, 0.36, 0.3];
  const [c, s] = [Math.cos(round), Math.sin(round)];
  const corner = (x: number, z: number, up: number): [number, number] => [
    half * (c * x - s * z),
    0.84 * half * (s * x + c * z) - tall * up,
  ];
  const [left, near, right, far] = [corner(-1, 1, 0), corner(1, 1, 0), corner(1, -1, 0), corner(-1, -1, 0)];
  const [topLeft, topNear, topRight, topFar] = [corner(-1, 1, 1), corner(1, 1, 1), corner(1, -1, 1), corner(-1, -1, 1)];
  canvas.save();
  canvas.translate(1.5 * LUMP, 0.62 * LUMP);
  canvas.drawPath(polygon([left, near, right, far]), fill([66, 44, 30], 0.9, 0.05));
  canvas.restore();
  canvas.translate(0.5 * LUMP, 0.62 * LUMP);
  const face = (points: [number, number][], from: Colour, to: Colour) => {
    const paint = across(points[0], points[2], [
      [0, from],
      [1, to],
    ]);
    canvas.drawPath(polygon(points), paint);
    const edge = stroke(paint, 0.075);
    edge.setStrokeJoin(StrokeJoin.Round);
    canvas.drawPath(polygon(points), edge);
  };
  face([left, topLeft, topNear, near], [206, 150, 92], [168, 112, 62]);
  face([near, topNear, topRight, right], [160, 106, 60], [126, 80, 44]);
  face([topFar, topRight, topNear, topLeft], [240, 200, 146], [220, 170, 112]);
  for (const [from, to] of [
    [topLeft, topNear],
    [topNear, topRight],
  ])
    canvas.drawLine(...from, ...to, line([255, 232, 196], 0.035, 0.85, 0.012));
  // Its grains glitter on top, and leave little pits in its sides.
  for (let n = 0; n < 70; n++) {
    const [across, along, grain] = [2 * hash01(n) - 1, 2 * hash01(n + 0.5) - 1, hash01(7 * n)];
    const [x, y] = n % 2 ? corner(across, along, 1) : corner(across, 1, 0.5 + 0.5 * along);
    const bright = n % 2 ? grain > 0.5 : grain > 0.75;
    canvas.drawCircle(x, y, 0.007 + 0.01 * grain, fill(bright ? [255, 244, 220] : [112, 68, 36], bright ? 0.95 : 0.4));
  }
}

export async function paintTicTacToe(places: Places, dark: boolean): Promise<TicArt> {
  const scene = await paintScene(places, { board: 'tic-tac-toe-board', set: 'tic-tac-toe-pieces' }, ROOM, dark, 90);
  const [tea, inside] = await Promise.all([loadImage(artPictures['tic-tac-toe-cup']), loadImage(artPictures['tic-tac-toe-inside'])]);
  const cup = cupOf(places);
  const mouth = cup.y - 0.5 * cup.r;
  const sinks = Skia.PathBuilder.Make()
    .addRect(Skia.XYWHRect(cup.x - 3 * cup.r, 0, 6 * cup.r, mouth))
    .addOval(oval(cup.x, mouth, 0.93 * cup.r, 0.76 * cup.r))
    .detach();
  return {
    ...scene,
    pictures: cut(PIECES),
    tea,
    cups: [0, 1, 2].map((n) => Skia.XYWHRect(n * CUP.width, 0, CUP.width, CUP.height)),
    openings: Array.from({ length: SIPS }, (_, n) => Skia.XYWHRect(n * OPENING.width, CUP.height, OPENING.width, OPENING.height)),
    inside,
    cup,
    sinks,
    ring: paintStill([-1.1, -1.1, 2.2, 2.2], (canvas) => canvas.drawCircle(0, 0, 1, line([255, 226, 190], 0.07, 0.9, 0.02)), 60),
    cast: paintStill(
      [0, 0, 3.2, 1.6],
      (canvas) => {
        canvas.translate(0.8, 0.8);
        canvas.scale(1, 0.86);
        const sticks = line([66, 36, 20], 0.25, 0.8, 0.045);
        sticks.setStrokeCap(StrokeCap.Round);
        canvas.drawLine(-0.42, -0.42, 0.42, 0.42, sticks);
        canvas.drawLine(-0.42, 0.42, 0.42, -0.42, sticks);
        canvas.drawCircle(1.6, 0, 0.37, line([66, 36, 20], 0.33, 0.8, 0.05));
      },
      CAST,
    ),
    casts: [0, 1].map((n) => Skia.XYWHRect(1.6 * CAST * n, 0, 1.6 * CAST, 1.6 * CAST)),
    shades: newBatch(8),
    crumb: paintStill(
      [-8, -8, 16, 16],
      (canvas) => {
        canvas.drawOval(oval(1.4, 1.8, 5, 4), fill([90, 50, 24], 0.45, 1));
        canvas.drawPath(shape('M-5 0L-2 -4L3 -3.4L5 1L1.4 4L-3.4 3Z'), fill([206, 146, 82]));
        canvas.drawPath(shape('M-4 -0.6L-1.6 -3.2L2.6 -2.6L1 0Z'), fill([246, 204, 146]));
      },
      2,
    ),
    bits: newBatch(80),
    lump: paintStill([0, 0, 2 * LUMP, LUMP], paintSugar, SUGAR),
    lumps: [0, 1].map((n) => Skia.XYWHRect(n * LUMP * SUGAR, 0, LUMP * SUGAR, LUMP * SUGAR)),
    cubes: newBatch(8),
    // Each is a rolled leaf that has opened in its own way.
    leaf: paintStill(
      [0, 0, LEAF * KINDS, LEAF],
      (canvas) => {
        for (let n = 0; n < KINDS; n++) {
          canvas.save();
          canvas.translate(LEAF * (n + 0.5), LEAF / 2);
          const [long, wide, bend] = [8 + (n % 3) * 1.3, 2.3 + ((n * 7) % 4) * 0.55, ((n % 4) - 1.5) * 1.7];
          const leaf = shape(`M${-long} 0Q${-0.3 * long} ${-wide + bend} ${long} ${0.4 * bend}Q${0.2 * long} ${wide + bend} ${-long} 0Z`);
          canvas.translate(0.9, 1.3);
          canvas.drawPath(leaf, fill([70, 30, 8], 0.45, 0.9));
          canvas.translate(-0.9, -1.3);
          canvas.drawPath(
            leaf,
            fill(
              [
                [62, 38, 22],
                [82, 48, 24],
                [50, 40, 24],
              ][n % 3] as [number, number, number],
            ),
          );
          canvas.drawPath(shape(`M${-0.8 * long} -0.2Q0 ${bend - 0.7} ${0.8 * long} ${0.4 * bend}`), line([168, 112, 62], 0.7, 0.7));
          canvas.restore();
        }
      },
      3,
    ),
    kinds: Array.from({ length: KINDS }, (_, n) => Skia.XYWHRect(3 * LEAF * n, 0, 3 * LEAF, 3 * LEAF)),
    scraps: newBatch(140),
    dim: onto(fill([16, 30, 30]), BlendMode.SrcOver),
    order: [0, 1, 2, 3, 4, 5],
  };
}

export function freeTicTacToe(art: TicArt) {
  'worklet';
  freeScene(art, [art.ring, art.cast, art.crumb, art.lump, art.leaf]);
  art.tea.dispose();
  art.inside.dispose();
}

function putBiscuit(art: TicArt, world: Biscuits, n: number) {
  'worklet';
  const { places, things, pictures, cup } = art;
  const one = world.all[n];
  const { side, x, z, h, lean, way, how } = one;
  const size = places.unit * sizeAt(places, z);
  let scale = (size / PIECES.detail) * (1 + 0.08 * h);
  let [left, top] = [screenX(places, x, z), screenY(places, z) - (RISE * h + 0.4 * lean) * size];
  const level = n === world.trembles ? 2 : lean < 0.035 ? 0 : lean < 0.13 ? 1 : 2;
  const round = ((Math.round((way * WAYS) / (2 * Math.PI)) % WAYS) + WAYS) % WAYS;
  let turn = 0;
  if (how === 'hops' || how === 'sinks') {
    // The cup is a little narrower than a field.
    const t = how === 'sinks' ? 1 : clamp(one.t / 0.62, 0, 1);
    const small = (0.66 * cup.r) / (0.55 * PIECES.detail);
    scale += (small - scale) * t * t;
    if (how === 'sinks')
      [left, top] = [cup.x, cup.y - 0.6 * cup.r + 0.05 * cup.r * Math.sin(16 * one.t) + 9 * cup.r * Math.max(0, one.t - 0.3) ** 2];
    turn = 0.5 * t;
  } else if (n === world.trembles) {
    // It trembles, and then stands on its edge, ready to go.
    const shiver = Math.min(1, 2 * world.shivers);
    turn = 0.1 + 0.045 * shiver * Math.sin(38 * world.age);
    left += 0.012 * size * shiver * Math.sin(53 * world.age);
    top -= 0.02 * size * (7 + shiver * Math.abs(Math.sin(26 * world.age)));
  }
  put(things, pictures[side * POSES + (level ? 1 + (level - 1) * WAYS + round : 0)], scale, turn, PIECES.x, PIECES.y, left, top);
}

/** Lumps of sugar: those that lie, or those on their way into the tea; `shade` draws their shadows. */
function drawSugar(canvas: SkCanvas, art: TicArt, { sugar }: Biscuits, hows: readonly Thing['how'][], shade = false) {
  'worklet';
  const { places, lump, lumps, cubes, cup, over, plain } = art;
  for (const { how, x, z, h, t, way } of sugar) {
    if (!hows.includes(how)) continue;
    const size = places.unit * sizeAt(places, z);
    let [left, top, turn] = [screenX(places, x, z), screenY(places, z), how === 'hops' ? 0.4 * way : 0];
    // The cup is narrower than a field.
    let scale = (size / SUGAR) * (how === 'hops' ? 1 - 0.3 * clamp(t / 0.62, 0, 1) : 1);
    if (shade) {
      left += 0.24 * (0.3 + Math.min(h, 1.3)) * size;
      top += 0.12 * (0.3 + Math.min(h, 1.3)) * size;
    } else top -= RISE * h * size;
    if (how === 'sinks') {
      [left, top, turn] = [cup.x, cup.y - 0.5 * cup.r + 9 * cup.r * Math.max(0, t - 0.2) ** 2, 0.3];
      scale *= 0.7;
    }
    put(cubes, lumps[shade ? 1 : 0], scale, turn, 0.5 * LUMP * SUGAR, 0.62 * LUMP * SUGAR, left, top);
  }
  plain.setAlphaf(0.8);
  flush(canvas, lump.image, cubes, shade ? plain : over);
}

function drawCup(canvas: SkCanvas, art: TicArt, { lift, sips, plop }: Biscuits, away: boolean) {
  'worklet';
  const { cup, tea, cups, openings, shadow, plain, over, ring } = art;
  const part = (from: SkRect, to: SkRect, x: number, y: number, scale: number) => {
    const place = { x: x + (to.x - CUP.x) * scale, y: y + (to.y - CUP.y) * scale, width: to.width * scale, height: to.height * scale };
    canvas.drawImageRectOptions(tea, from, place, FilterMode.Linear, MipmapMode.Linear, over);
  };
  const shade = (x: number, y: number, wide: number, opacity: number) => {
    plain.setAlphaf(opacity);
    const place = { x: x - 0.5 * wide, y: y - 0.43 * wide, width: wide, height: 0.86 * wide };
    canvas.drawImageRectOptions(shadow.image, shadow.whole, place, FilterMode.Linear, MipmapMode.None, plain);
  };
  const whole = { x: 0, y: 0, width: CUP.width, height: CUP.height };
  const still = cup.r / CUP.detail;
  const lifted = away || lift > 0.004;
  shade(cup.x + 0.35 * cup.r, cup.y + 0.34 * cup.r, 4.7 * cup.r, 0.85);
  part(cups[lifted ? 2 : 0], whole, cup.x, cup.y, still);
  if (away) return;
  // It comes towards you, and past the edge of what you see.
  const [x, y] = [cup.x + (art.places.x - cup.x) * lift, cup.y + 3.6 * cup.r * lift ** 3 - 1.1 * cup.r * Math.sin(Math.PI * lift)];
  if (lifted) shade(cup.x + (0.3 + lift) * cup.r, cup.y + (0.2 + 0.9 * lift) * cup.r, 2.7 * cup.r, 0.6 - 0.5 * lift);
  const scale = still * (1 + 0.6 * lift);
  if (lifted) part(cups[1], whole, x, y, scale);
  if (sips) part(openings[sips - 1], OPENING, x, y, scale);
  if (plop > 0.9 || lift > 0.1) return;
  for (const late of [0, 0.16]) {
    const t = (plop - late) / 0.7;
    if (t <= 0 || t >= 1) continue;
    plain.setAlphaf(0.7 * (1 - t));
    const r = (0.2 + 0.62 * t) * cup.r;
    const place = { x: cup.x - 1.1 * r, y: cup.y - 0.5 * cup.r - 0.92 * r, width: 2.2 * r, height: 1.84 * r };
    canvas.drawImageRectOptions(ring.image, ring.whole, place, FilterMode.Linear, MipmapMode.None, plain);
  }
}

/** The empty cup comes up to your eyes; `near` goes from 0 to 1. */
function comesNear({ places, cup }: TicArt, near: number): Circle {
  'worklet';
  const t = smoothstep(0, 1, near);
  const to = nearCup(places);
  return { x: lerp(cup.x, to.x, t), y: lerp(cup.y, to.y, t), r: lerp(cup.r, to.r, t) };
}

function drawOmen(canvas: SkCanvas, leaves: Leaves, art: TicArt, near: number) {
  'worklet';
  const { inside, over, plain, dim, leaf, kinds, scraps, shadow } = art;
  const { x, y, r } = comesNear(art, near);
  dim.setAlphaf(0.5 * near);
  canvas.drawPaint(dim);
  plain.setAlphaf(near);
  const wide = 3.3 * r;
  const under = { x: x - 0.44 * wide, y: y - 0.42 * wide, width: wide, height: wide };
  canvas.drawImageRectOptions(shadow.image, shadow.whole, under, FilterMode.Linear, MipmapMode.None, plain);
  const scale = r / INSIDE.detail;
  const whole = { x: 0, y: 0, width: INSIDE.width, height: INSIDE.height };
  const place = { x: x - INSIDE.x * scale, y: y - INSIDE.y * scale, width: INSIDE.width * scale, height: INSIDE.height * scale };
  canvas.drawImageRectOptions(inside, whole, place, FilterMode.Linear, MipmapMode.Linear, over);
  const floor = INSIDE_SHARE * r;
  for (const one of leaves.all) {
    put(scraps, kinds[one.kind], floor / 275, one.turn, 1.5 * LEAF, 1.5 * LEAF, x + floor * one.x, y + floor * one.y);
  }
  flush(canvas, leaf.image, scraps, over);
}

/** Where a tap was heard that waits: its biscuit's shadow is there already. */
function putWaiting({ places, shades, casts }: TicArt, world: Tea) {
  'worklet';
  const { waiting, turn } = world;
  if (!waiting) return;
  const { x, z } = placeOn(world, waiting.x, waiting.y);
  const [column, row] = [Math.floor(x / FIELD), Math.floor(z / FIELD)];
  if (column < 0 || column > 2 || row < 0 || row > 2) return;
  const middle = middleOf(3 * row + column);
  const size = places.unit * sizeAt(places, middle.z);
  const side = turn.theirs ? 0 : turn.side;
  put(shades, casts[side], size / CAST, 0, 0.8 * CAST, 0.8 * CAST, screenX(places, middle.x, middle.z), screenY(places, middle.z));
}

export function drawTicTacToe(canvas: SkCanvas, world: Tea, _area: unknown, art: TicArt) {
  'worklet';
  const { places, order, bits, crumb, over, shades, casts, cast } = art;
  const { all, held, paw, near } = world;
  drawRoom(canvas, art);
  // The higher a thing is, the wider and paler its shadow.
  for (const high of [false, true]) {
    for (let n = 0; n < all.length; n++) {
      const { how, side, x, z, lean } = all[n];
      const h = n === world.trembles ? Math.max(READY, all[n].h) : all[n].h;
      if (how === 'eaten' || how === 'sinks' || h > 0.12 !== high) continue;
      const size = places.unit * sizeAt(places, z);
      const off = 0.24 * Math.min(h, 1.3);
      const [left, top] = [screenX(places, x, z) + (0.05 + off + 0.2 * lean) * size, screenY(places, z) + (0.01 + off) * size];
      put(shades, casts[side], (size / CAST) * (1 + 0.16 * h), 0, 0.8 * CAST, 0.8 * CAST, left, top);
    }
    if (high) putWaiting(art, world);
    art.plain.setAlphaf(high ? 0.42 : 0.85);
    flush(canvas, cast.image, shades, art.plain);
  }
  for (const { x, z, h, size } of world.crumbs) {
    const unit = places.unit * sizeAt(places, z);
    put(
      bits,
      crumb.whole as SkHostRect,
      (size * unit) / 300,
      9 * size,
      16,
      16,
      screenX(places, x, z),
      screenY(places, z) - RISE * h * unit,
    );
  }
  flush(canvas, crumb.image, bits, over);
  for (let n = 1; n < order.length; n++) {
    for (let m = n; m > 0 && all[order[m - 1]].z > all[order[m]].z; m--) [order[m - 1], order[m]] = [order[m], order[m - 1]];
  }
  drawSugar(canvas, art, world, ['lies', 'falls', 'hops'], true);
  drawSugar(canvas, art, world, ['lies']);
  for (const n of order) if (all[n].how === 'lies') putBiscuit(art, world, n);
  drawThings(canvas, art);
  drawCup(canvas, art, world, near > 0);
  canvas.save();
  canvas.clipPath(art.sinks, 1, true);
  for (const n of order) if (all[n].how === 'sinks') putBiscuit(art, world, n);
  drawThings(canvas, art);
  drawSugar(canvas, art, world, ['sinks']);
  canvas.restore();
  drawSugar(canvas, art, world, ['falls', 'hops']);
  const high = held >= 0 ? all[held].h : 0;
  drawGuest(canvas, art, paw, high, 'arm');
  const flies = ({ how }: Biscuit) => how === 'held' || how === 'goes' || how === 'falls' || how === 'hops';
  for (const n of order) if (flies(all[n])) putBiscuit(art, world, n);
  drawThings(canvas, art);
  drawGuest(canvas, art, paw, high, 'toes');
  if (near > 0) drawOmen(canvas, world.leaves, art, near);
}
