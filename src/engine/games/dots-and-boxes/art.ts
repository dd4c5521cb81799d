import { ClipOp, type SkCanvas, type SkImage, Skia, type SkPaint, type SkPath } from '@shopify/react-native-skia';
import { across, around, colourShare, fill, line, mottle, newPaint, oval, placed, polygon, shape } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { type Arms, freeArms, loadArms } from '../../shared/arms/arms';
import { drawArm, drawToes } from '../../shared/boards/arm';
import { paintRoom, type RoomColours } from '../../shared/boards/room';
import { type Grid, lay, type Places, screenX, screenY, sizeAt } from '../../shared/boards/table';
import { drawWool, newWool, type WoolArt } from '../../shared/boards/wool';
import { type Animal, spotAt, type Zoo } from './animals';
import { CAT, type Coat, DACHSHUND, paintCats, paintDachshund, paintSnail } from './heads';
import { type Line, restOf, type Sheet } from './lines';
import type { Place } from './sheets';
import type { Dots } from './world';

const ROOM: RoomColours = { wall: [112, 162, 154], felt: [136, 194, 182], edge: [226, 218, 198] };
const PAPER: Colour = [243, 238, 224];
const BLUE: Colour = [58, 112, 172];
const DOT: Colour = [22, 62, 60];
const CORAL: Colour = [232, 104, 92];
/** Yours are yellow, the guest's are blue. */
const SIDES: readonly Colour[] = [
  [242, 200, 98],
  [140, 190, 226],
];
const BOARD = 110;
/** In the evening all that lies there is dimmer and a little warmer. */
const DUSK: Colour = [0.84, 0.79, 0.74];

export const gridOf = (columns: number, rows: number): Grid => ({ columns, rows, frame: 0.42, thick: 0.16, fills: rows > 4 ? 0.79 : 0.86 });

/** A round rope in the light from the upper left: each layer lies a little further up than the one below. */
type Rope = readonly (readonly [off: number, paint: SkPaint])[];
function rope(wide: number, { fur, deep, light }: Coat, layers: number, dark: boolean): Rope {
  const shades = [
    [0.16 * wide + 0.03, line([40, 30, 30], wide, 0.16)],
    [0.1 * wide + 0.015, line([40, 30, 30], wide, 0.3)],
  ] as const;
  const turns = Array.from({ length: layers }, (_, n) => {
    const t = n / (layers - 1);
    const colour = t < 0.5 ? mix(deep, fur, Math.sqrt(2 * t)) : mix(fur, light, 2 * t - 1);
    const paint = line(colour, wide * (1 - 0.88 * t ** 0.8));
    if (dark) paint.setColorFilter(colourShare(...DUSK));
    return [-0.2 * wide * t, paint] as const;
  });
  return [...shades, ...turns];
}

function drawRope(canvas: SkCanvas, path: SkPath, layers: Rope) {
  'worklet';
  let at = 0;
  canvas.save();
  for (const [off, paint] of layers) {
    canvas.translate(0.7 * (off - at), off - at);
    canvas.drawPath(path, paint);
    at = off;
  }
  canvas.restore();
}

export type DotsArt = {
  places: Places;
  room: SkImage;
  matrix: number[];
  dots: Still;
  washes: Still[];
  snail: Still;
  cats: Still[];
  dachshund: Still;
  pencil: Still;
  pencilShade: Still;
  arms: Arms;
  wool: WoolArt;
  /** Two eyes in the dark, and what they look with. */
  peep: Still;
  pupils: Still;
  wax: Rope;
  /** Lines that lie still, across and down: a stroke of many layers frays under a slanted view, and costs more. */
  taut: readonly [Still, Still];
  body: Rope;
  legs: Rope;
  collar: Rope;
  /** Of cats and dachshunds. */
  tails: readonly [Rope, Rope];
  over: SkPaint;
  plain: SkPaint;
  /** All dachshunds that lie still are one path. */
  pack: Pack;
};
type Pack = { key: number; body: SkPath; legs: SkPath; collars: SkPath };

/** Coloured in with a crayon, from the upper left down. */
const wash = (colour: Colour) =>
  paintStill(
    [0, 0, 1, 1],
    (canvas) => {
      canvas.drawRect({ x: 0.02, y: 0.02, width: 0.96, height: 0.96 }, fill(colour, 0.82));
      canvas.clipRect({ x: 0.02, y: 0.02, width: 0.96, height: 0.96 }, ClipOp.Intersect, true);
      for (let n = 0; n < 19; n++) {
        const at = 0.11 * n;
        canvas.drawLine(at + 0.03, -0.02, at - 1.02 + 0.03, 1.02, line(mix(colour, n % 2 ? WHITE : BLACK, n % 2 ? 0.3 : 0.1), 0.05, 0.34));
      }
    },
    130,
  );

function paintBoard({ columns, rows, frame }: Grid) {
  const [width, height] = [columns + 2 * frame, rows + 2 * frame];
  return paintImage(Math.ceil(width * BOARD), Math.ceil(height * BOARD), (canvas) => {
    canvas.scale(BOARD, BOARD);
    const card = Skia.RRectXY(Skia.XYWHRect(0, 0, width, height), 0.2, 0.2);
    canvas.drawRRect(card, fill(PAPER));
    canvas.clipRRect(card, ClipOp.Intersect, true);
    canvas.save();
    canvas.scale(1 / BOARD, 1 / BOARD);
    canvas.drawPaint(mottle([196, 180, 150], [9, 7], 0.1, 4, 3));
    canvas.restore();
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(0.025, 0.025, width, height), 0.2, 0.2), line(WHITE, 0.05, 0.8, 0.012));
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-0.02, -0.02, width, height), 0.2, 0.2), line([150, 130, 100], 0.05, 0.4, 0.015));
  });
}

const paintDots = ({ columns, rows }: Grid) =>
  paintStill(
    [-0.3, -0.3, columns + 0.6, rows + 0.6],
    (canvas) => {
      for (let z = 0; z <= rows; z++) {
        for (let x = 0; x <= columns; x++) {
          canvas.drawOval(oval(x + 0.045, z + 0.06, 0.105, 0.1), fill([50, 44, 40], 0.5, 0.025));
          canvas.drawCircle(
            x,
            z,
            0.098,
            around([x - 0.035, z - 0.04], 0.15, [
              [0, mix(DOT, WHITE, 0.42)],
              [0.4, DOT],
              [1, mix(DOT, BLACK, 0.55)],
            ]),
          );
          canvas.drawOval(oval(x - 0.035, z - 0.045, 0.02, 0.015), fill(WHITE, 0.65, 0.005));
        }
      }
    },
    110,
  );

/** Its tip is at (0, 0), and it leans away to the lower right. */
const TURN = 0.62;
/** Put away, it lies flatter: the words stand below it. */
const FLAT = 0.16;
/** How far from its tip a dachshund holds it. */
const HELD = 1.16;
function pencil(canvas: SkCanvas) {
  placed(canvas, [0, 0], TURN, () => {
    const wood = polygon([
      [0.05, -0.025],
      [0.42, -0.13],
      [0.42, 0.13],
      [0.05, 0.025],
    ]);
    const round = (colour: Colour) =>
      across(
        [0, -0.14],
        [0, 0.14],
        [
          [0, mix(colour, WHITE, 0.3)],
          [0.22, mix(colour, WHITE, 0.5)],
          [0.34, mix(colour, WHITE, 0.12)],
          [0.66, colour],
          [1, mix(colour, [90, 20, 40], 0.5)],
        ],
      );
    canvas.drawPath(wood, round([226, 188, 130]));
    canvas.drawPath(shape('M0 0 L.15 -.054 Q.17 0 .15 .054Z'), round(BLUE));
    canvas.drawPath(
      shape('M.4 -.135 Q.46 -.1 .41 -.045 Q.47 0 .41 .045 Q.46 .1 .4 .135 L1.56 .135 Q1.64 .12 1.64 0 Q1.64 -.12 1.56 -.135Z'),
      round(CORAL),
    );
    canvas.drawOval(oval(1.575, 0, 0.055, 0.125), fill(mix(CORAL, [90, 20, 40], 0.28)));
    canvas.drawOval(oval(1.585, 0, 0.022, 0.045), fill(BLUE));
    canvas.drawLine(0.5, -0.07, 1.45, -0.07, line(WHITE, 0.022, 0.55, 0.006));
  });
}

/** Somebody looks out of a box that is nearly closed. */
function peep(canvas: SkCanvas) {
  canvas.drawOval(oval(0, 0.01, 0.29, 0.17), fill([58, 46, 52], 0.3, 0.04));
  canvas.drawOval(oval(0, 0, 0.26, 0.14), fill([46, 38, 46], 0.92, 0.012));
  for (const side of [-0.1, 0.1]) {
    canvas.drawOval(oval(side, 0, 0.072, 0.084), fill([250, 244, 224]));
    canvas.drawOval(oval(side + 0.012, 0.03, 0.055, 0.045), fill([214, 200, 176], 0.5, 0.015));
  }
}
function pupils(canvas: SkCanvas) {
  for (const side of [-0.1, 0.1]) {
    canvas.drawCircle(side, 0, 0.04, fill([30, 24, 30]));
    canvas.drawCircle(side - 0.013, -0.015, 0.013, fill(WHITE, 0.95));
  }
}

const paintTaut = (wax: Rope, down: 0 | 1) =>
  paintStill(
    [-0.2, -0.2, 1.4 - down, 0.4 + down],
    (canvas) =>
      drawRope(
        canvas,
        Skia.PathBuilder.Make()
          .moveTo(0, 0)
          .lineTo(1 - down, down)
          .detach(),
        wax,
      ),
    180,
  );

export async function paintDotsAndBoxes(places: Places, dark: boolean): Promise<DotsArt> {
  const dusk = dark ? colourShare(...DUSK) : undefined;
  const arms = await loadArms(0.52 * Math.min(places.unit, places.width / 8.6), dusk);
  const board = paintBoard(places);
  const room = paintRoom(places, board, ROOM, dark);
  board.dispose();
  const over = newPaint();
  if (dusk) over.setColorFilter(dusk);
  const wax = rope(0.125, { fur: BLUE, deep: mix(BLUE, BLACK, 0.42), light: mix(BLUE, WHITE, 0.5) }, 5, dark);
  return {
    places,
    room,
    matrix: lay(places),
    dots: paintDots(places),
    washes: SIDES.map(wash),
    snail: paintSnail(),
    cats: paintCats(),
    dachshund: paintDachshund(),
    pencil: paintStill([-0.1, -0.2, 1.7, 1.4], pencil, 200),
    pencilShade: paintStill(
      [-0.2, -0.2, 2.1, 1.7],
      (canvas) =>
        placed(canvas, [0, 0], TURN - 0.1, () =>
          canvas.drawPath(shape('M0 0 L.4 -.1 L1.7 -.14 L1.7 .14 L.4 .1Z'), fill([40, 34, 34], 0.42, 0.05)),
        ),
      60,
    ),
    arms,
    wool: newWool(dark),
    peep: paintStill([-0.4, -0.3, 0.8, 0.6], peep, 160),
    pupils: paintStill([-0.2, -0.1, 0.4, 0.2], pupils, 160),
    wax,
    taut: [paintTaut(wax, 0), paintTaut(wax, 1)],
    body: rope(0.37, DACHSHUND, 10, dark),
    legs: rope(0.15, { ...DACHSHUND, fur: [206, 124, 72] }, 4, dark),
    collar: rope(0.07, { fur: CORAL, deep: mix(CORAL, BLACK, 0.4), light: mix(CORAL, WHITE, 0.5) }, 3, dark),
    tails: [rope(0.1, CAT, 4, dark), rope(0.085, DACHSHUND, 4, dark)],
    over,
    plain: newPaint(),
    pack: {
      key: -1,
      body: Skia.PathBuilder.Make().detach(),
      legs: Skia.PathBuilder.Make().detach(),
      collars: Skia.PathBuilder.Make().detach(),
    },
  };
}

export function freeDotsAndBoxes({ room, arms, dots, taut, washes, snail, cats, dachshund, pencil, pencilShade, peep, pupils }: DotsArt) {
  'worklet';
  freeArms(arms);
  room.dispose();
  for (const { image } of [dots, ...taut, ...washes, snail, ...cats, dachshund, pencil, pencilShade, peep, pupils]) image.dispose();
}

/** Through the middles between the points, so that it has no corners. */
function smooth(points: readonly Place[]) {
  'worklet';
  const path = Skia.PathBuilder.Make().moveTo(points[0].x, points[0].z);
  const last = points.length - 1;
  for (let n = 1; n < last; n++) {
    const [a, b] = [points[n], points[n + 1]];
    path.quadTo(a.x, a.z, (a.x + b.x) / 2, (a.z + b.z) / 2);
  }
  return path.lineTo(points[last].x, points[last].z).detach();
}

function pathOf({ x, z, down, bend }: Line) {
  'worklet';
  const last = bend.length - 1;
  return smooth(bend.map((off, n) => (down ? { x: x + off, z: z + n / last } : { x: x + n / last, z: z + off })));
}

function drawLines(canvas: SkCanvas, { lines, trail }: Sheet, art: DotsArt) {
  'worklet';
  for (const { x, z, down, taut } of lines) if (taut) drawStamp(canvas, art.taut[down ? 1 : 0], x, z, 1, art.plain);
  for (const line of lines) if (!line.taut) drawRope(canvas, pathOf(line), art.wax);
  if (trail.length < 2) return;
  drawRope(canvas, smooth(trail), art.wax);
}

/** From its tail to its neck, in boxes of its way. */
const neckOf = ({ head }: Animal) => {
  'worklet';
  return head + 0.08;
};
const rumpOf = ({ tail }: Animal) => {
  'worklet';
  return tail - 0.18;
};

/** Beyond the edge of the sheet it walks on the table, a little lower. */
function stepDown({ rows, frame, thick }: Places, z: number) {
  'worklet';
  return z + 0.9 * thick * smoothstep(rows + frame - 0.1, rows + frame + 0.15, z);
}

function bodiesOf(dogs: readonly Animal[], places: Places, key: number): Pack {
  'worklet';
  const [body, legs, collars] = [Skia.PathBuilder.Make(), Skia.PathBuilder.Make(), Skia.PathBuilder.Make()];
  for (const dog of dogs) {
    const [from, to] = [rumpOf(dog), neckOf(dog)];
    const steps = Math.max(3, Math.ceil((to - from) * 10));
    for (let n = 0; n <= steps; n++) {
      const [x, z] = spotAt(dog.way, from + ((to - from) * n) / steps);
      if (n) body.lineTo(x, stepDown(places, z));
      else body.moveTo(x, stepDown(places, z));
    }
    // Four short legs stick out; while it runs, they go to and fro.
    for (let leg = 0; leg < 4; leg++) {
      const side = leg % 2 ? 1 : -1;
      const [x, high, turn] = spotAt(dog.way, leg < 2 ? from + 0.12 : to - 0.52);
      const z = stepDown(places, high);
      const step = 0.12 * clamp(dog.speed, 0, 1) * Math.sin(9 * dog.head + 1.6 * leg) + 0.08;
      const [c, s] = [Math.cos(turn), Math.sin(turn)];
      legs.moveTo(x - 0.1 * side * s, z + 0.1 * side * c).lineTo(x + step * c - 0.25 * side * s, z + step * s + 0.25 * side * c);
    }
    const [x, high, turn] = spotAt(dog.way, to - 0.29);
    const z = stepDown(places, high);
    const [c, s] = [0.165 * Math.cos(turn), 0.165 * Math.sin(turn)];
    collars.moveTo(x - s, z + c).quadTo(x + 0.4 * c, z + 0.4 * s, x + s, z - c);
  }
  return { key, body: body.detach(), legs: legs.detach(), collars: collars.detach() };
}

function drawTails(canvas: SkCanvas, animals: readonly Animal[], art: DotsArt, long: 0 | 1) {
  'worklet';
  const path = Skia.PathBuilder.Make();
  for (const animal of animals) {
    const { way, glad, age } = animal;
    const [x, high, turn] = spotAt(way, long ? rumpOf(animal) : 0.5 * (animal.tail + animal.head) - 0.64);
    const z = stepDown(art.places, high);
    const back = turn + Math.PI;
    const lash = back + (long ? 0.8 * Math.sin(19 * age) * glad : 0.9 + 0.5 * Math.sin(2.3 * age));
    const far = long ? 0.32 : 0.27;
    const [mx, mz] = [x + 0.6 * far * Math.cos(back), z + 0.6 * far * Math.sin(back)];
    path.moveTo(x, z).quadTo(mx, mz, mx + 0.6 * far * Math.cos(lash), mz + 0.6 * far * Math.sin(lash));
  }
  drawRope(canvas, path.detach(), art.tails[long]);
}

function drawDogs(canvas: SkCanvas, dogs: readonly Animal[], art: DotsArt, pack: Pack) {
  'worklet';
  drawRope(canvas, pack.legs, art.legs);
  drawTails(canvas, dogs, art, 1);
  drawRope(canvas, pack.body, art.body);
  drawRope(canvas, pack.collars, art.collar);
  for (const dog of dogs) {
    const { way, head, stick, size, glad, age } = dog;
    const [x, high, turn] = spotAt(way, neckOf(dog));
    const z = stepDown(art.places, high);
    const look = turn + 0.1 * Math.sin(3 * age) * glad;
    if (stick >= 0 && head > stick) {
      // It swings from where it lay into the snout, its long end towards the sheet: on the other side stand words.
      const t = smoothstep(stick, stick + 0.4, head);
      const lay = restOf(art.places.columns, art.places.rows);
      const half = t * (look - Math.PI / 2) + (1 - t) * FLAT;
      const mx = x + 0.3 * Math.cos(look) - HELD * Math.cos(half);
      const mz = z + 0.3 * Math.sin(look) - HELD * Math.sin(half);
      const [px, pz, by] = [lay.x + t * (mx - lay.x), lay.z + t * (mz - lay.z), ((half - TURN) * 180) / Math.PI];
      drawStamp(canvas, art.pencilShade, px + 0.07, pz + 0.08, 1, art.over, by);
      drawStamp(canvas, art.pencil, px, pz, 1, art.over, by);
    }
    drawStamp(canvas, art.dachshund, x, z, 0.4 + 0.6 * size, art.over, (look * 180) / Math.PI);
  }
}

function drawAnimals(canvas: SkCanvas, { animals }: Zoo, art: DotsArt) {
  'worklet';
  const { snail, cats, over, places } = art;
  const lying = animals.filter(({ boxes, leaves }) => boxes > 2 && !leaves);
  const pairs = animals.filter(({ boxes }) => boxes === 2);
  let key = lying.length;
  for (const { head, tail, speed, way } of lying) key += 3.1 * head + 1.7 * tail + 0.13 * Math.round(30 * speed) + 11.3 * way.length;
  if (key !== art.pack.key) art.pack = bodiesOf(lying, places, key);
  for (const { boxes, way, head, size, glad, age } of animals) {
    if (boxes > 1 || size < 0.08) continue;
    const [x, z] = spotAt(way, head);
    drawStamp(canvas, snail, x, z + 0.03 * Math.sin(9 * age) * glad, size * (1 + 0.02 * Math.sin(2.2 * age)), over);
  }
  if (pairs.length) drawTails(canvas, pairs, art, 0);
  for (const { way, head, tail, size, age } of pairs) {
    const [x, z, turn] = spotAt(way, 0.5 * (head + tail));
    const quarter = (Math.round((2 * turn) / Math.PI) + 4) % 4;
    drawStamp(canvas, cats[quarter], x, z, size * (1 + 0.012 * Math.sin(2.6 * age)), over);
  }
  if (lying.length) drawDogs(canvas, lying, art, art.pack);
  const leaving = animals.filter(({ boxes, leaves }) => boxes > 2 && leaves);
  if (leaving.length) drawDogs(canvas, leaving, art, bodiesOf(leaving, places, 0));
}

function drawPencil(canvas: SkCanvas, { tip, paw, guest }: Sheet, { places, pencil, pencilShade, arms, over }: DotsArt) {
  'worklet';
  const { x, z, h, lean } = tip;
  const size = places.unit * sizeAt(places, z);
  const [left, top] = [screenX(places, x, z), screenY(places, z)];
  const rest = restOf(places.columns, places.rows);
  const away = 1 - clamp(Math.hypot(x - rest.x, z - rest.z), 0, 1);
  const flat = ((FLAT - TURN) * 180 * away) / Math.PI;
  // The guest holds it by its end, and it stands steeper.
  const palm = places.unit * sizeAt(places, paw.z);
  const [px, py] = [screenX(places, paw.x, paw.z) + 0.46 * palm, screenY(places, paw.z) - 1.16 * palm];
  drawArm(canvas, arms, paw.guest, px, py, places.table);
  drawStamp(canvas, pencilShade, left + 0.35 * h * size, top + 0.3 * h * size, size, over, flat - 60 * paw.holds);
  drawStamp(canvas, pencil, left, top - 0.7 * h * size, size, over, flat + (lean * 90) / Math.PI - 103 * paw.holds);
  if (guest >= 0) drawToes(canvas, arms, paw.guest, px, py, places.table);
}

/** Their eyes follow the pencil. */
function drawPeeps(canvas: SkCanvas, { peeps, tip }: Dots, { peep, pupils, over }: DotsArt) {
  'worklet';
  for (const { x, z, open } of peeps) {
    if (open < 0.05) continue;
    const [dx, dz] = [tip.x - x - 0.5, tip.z - z - 0.5];
    const far = Math.hypot(dx, dz) || 1;
    canvas.save();
    canvas.translate(x + 0.5, z + 0.52);
    canvas.scale(1, open);
    drawStill(canvas, peep, over);
    canvas.translate((0.03 * dx) / far, (0.036 * dz) / far);
    drawStill(canvas, pupils, over);
    canvas.restore();
  }
}

export function drawDotsAndBoxes(canvas: SkCanvas, world: Dots, _area: unknown, art: DotsArt) {
  'worklet';
  const { places, over, plain } = art;
  canvas.drawImageRect(
    art.room,
    { x: 0, y: 0, width: art.room.width(), height: art.room.height() },
    { x: 0, y: 0, width: places.width, height: places.height },
    plain,
  );
  drawWool(canvas, places, world.turn.wool, art.wool);
  canvas.save();
  canvas.concat(art.matrix);
  for (const { x, z, side, full } of world.boxes) {
    canvas.save();
    canvas.translate(x, z);
    if (full < 1) canvas.clipRect({ x: 0, y: 0, width: 1, height: full }, ClipOp.Intersect, false);
    drawStill(canvas, art.washes[side], over);
    canvas.restore();
  }
  drawPeeps(canvas, world, art);
  drawLines(canvas, world, art);
  drawStill(canvas, art.dots, over);
  const fetched = world.turn.gone || world.animals.some(({ stick, head }) => stick >= 0 && head > stick);
  drawAnimals(canvas, world, art);
  canvas.restore();
  if (!fetched) drawPencil(canvas, world, art);
}
