import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPoint,
  type SkVertices,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { across, around, colourShare, fill, inside, line, newPaint, onto, type Stop } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { paintImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, SHARP, type Still, spreadLight } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';
import { TOOLS } from '../../shared/cells/layout';
import { drawTable, paintTable, type Table, type TableTones } from '../../shared/rooms/passing';
import type { Room } from '../../shared/stage/room';
import { BALL, PRINT, paintRubbers, SHADED } from './rubber';
import { type Flow, middle, pathOf, type Rope, type Spot, type Tube } from './sim';
import { WALKS } from './walk';

/** A shadow across a tube: soft to both sides. */
const SOFT = [
  [0, 0],
  [0.18, 0.09],
  [0.36, 0.4],
  [0.5, 0.52],
  [0.64, 0.4],
  [0.82, 0.09],
  [1, 0],
] as const;

/** Where the board's corner lies in the window, and how wide a cell is. */
export type Place = { x: number; y: number; cell: number; toolsTop: number };

/** A tube as it is drawn, until it changes. */
type Skin = { turn: number; shade: SkVertices; body: SkVertices; print: SkVertices; end: Spot };

export type FlowArt = {
  place: Place;
  size: number;
  table: Table;
  board: Still;
  balls: SkImage;
  shaded: SkImage;
  rubber: SkPaint;
  print: SkPaint;
  shadow: SkPaint;
  under: SkPaint;
  lit: SkPaint;
  plain: SkPaint;
  shine: SkPaint;
  tubes: (Skin | undefined)[];
  ropes: (Skin | undefined)[];
  evening?: Still;
};

export const TUBE = 0.235;
const BALL_RADIUS = 0.375;
/** The plate around the cells. */
const RIM = 0.16;
const THICK = 0.2;

const DAY: TableTones = {
  pale: '#B3C8E4',
  clay: '#8FACD0',
  deep: '#66859F',
  groove: '#5B7AA0',
  edge: '#CFE0F2',
  light: '#FFF6E0',
  shine: 0.16,
};
const NIGHT: TableTones = {
  pale: '#5B7396',
  clay: '#4A6184',
  deep: '#33486A',
  groove: '#1A2740',
  edge: '#7D94B8',
  light: '#FFE9C4',
  shine: 0.05,
};

/** The board lies high; below it is room for what is pulled off. */
export function layFlow({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>, size: number): Place {
  const toolsTop = bottom - TOOLS;
  const cell = Math.min((width - 20) / (size + 2 * RIM), (toolsTop - top - 90) / (size + 2 * RIM));
  const wide = size * cell;
  return { x: (width - wide) / 2, y: Math.round(top + 8 + RIM * cell + 0.27 * (toolsTop - top - wide - 40)), cell, toolsTop };
}

/** A porcelain plate with a shallow bowl for each cell. */
function paintBoard({ cell }: Place, size: number, holes: readonly number[], dark: boolean): Still {
  const rim = RIM * cell;
  const thick = THICK * Math.min(cell, 60);
  const wide = size * cell + 2 * rim;
  const plate = Skia.RRectXY(Skia.XYWHRect(-rim, -rim, wide, wide), 12, 12);
  const [pale, deep, side] = ['#FBF3F4', '#E3D3DA', '#BCA6B4'];
  return paintStill(
    [-rim - 20, -rim - 20, wide + 60, wide + 64],
    (canvas) => {
      const shade = dark ? '#05070F' : '#2B405F';
      canvas.save();
      canvas.translate(-rim - 20, -rim - 20);
      spreadLight(canvas, wide + 60, wide + 64, 0.4, (small) => {
        small.translate(rim + 20, rim + 20);
        for (const [off, opacity, blur] of [
          [14, 0.34, 9],
          [6, 0.4, 4],
        ]) {
          const shadow = Skia.RRectXY(Skia.XYWHRect(-rim + off, -rim + off + 0.6 * thick, wide - 2, wide - 2), 12, 12);
          small.drawRRect(shadow, fill(shade, opacity, blur));
        }
      });
      canvas.restore();
      for (let off = Math.round(thick); off > 0; off--) {
        canvas.save();
        canvas.translate(0, off);
        canvas.drawRRect(plate, fill(off > thick - 2 ? '#9C8798' : side));
        canvas.restore();
      }
      canvas.drawRRect(
        plate,
        across(
          [-rim, -rim],
          [wide, wide],
          [
            [0, pale],
            [0.6, '#F3E8EB'],
            [1, deep],
          ],
        ),
      );
      inside(canvas, Skia.PathBuilder.Make().addRRect(plate).detach(), () => {
        canvas.save();
        canvas.translate(1.6, 1.8);
        canvas.drawRRect(plate, line('#FFFFFF', 3, 0.95, 0.9));
        canvas.restore();
        canvas.save();
        canvas.translate(-1.6, -1.8);
        canvas.drawRRect(plate, line('#A98FA0', 3, 0.55, 1.1));
        canvas.restore();
      });
      // Each bowl is dark towards the light, and bright where it looks back at it.
      const radius = 0.36 * cell;
      const bowl = across(
        [-0.75 * radius, -0.8 * radius],
        [0.75 * radius, 0.8 * radius],
        [
          [0, '#B79FB0', 0.62],
          [0.45, '#D9C6D0', 0.3],
          [1, '#FFFFFF', 0.75],
        ],
      );
      const lip = line('#FFFFFF', 1, 0.8, 0.4);
      for (let n = 0; n < size * size; n++) {
        const { x, y } = middle(size, n);
        canvas.save();
        canvas.translate(x * cell, y * cell);
        if (holes.includes(n)) {
          // one sees the table through it, and the plate's thickness at its far side
          const hole = 0.4 * cell;
          canvas.drawCircle(0, 0, hole, fill(side));
          const path = Skia.PathBuilder.Make().addCircle(0, 0, hole).detach();
          inside(canvas, path, () => {
            canvas.drawCircle(0, 0.7 * thick, hole, fill(dark ? '#26334C' : '#54719A'));
            canvas.drawCircle(-0.1 * hole, -0.2 * hole, hole, line(shade, 0.5 * hole, 0.45, 0.12 * hole));
          });
          canvas.drawCircle(0, 0, hole, line('#FFFFFF', 1.6, 0.8, 0.4));
          canvas.restore();
          continue;
        }
        canvas.drawCircle(0, 0, radius, bowl);
        canvas.drawArc(Skia.XYWHRect(-radius, -radius, 2 * radius, 2 * radius), 10, 80, false, lip);
        canvas.restore();
      }
    },
    Math.min(SHARP, 2.5),
  );
}

export function paintFlow(area: PlayArea, place: Place, size: number, holes: readonly number[], dark: boolean): FlowArt {
  const { prints, shaded, balls } = paintRubbers();
  const dim = dark ? colourShare(0.92, 0.87, 0.87) : null;
  const look = (image: SkImage, mode: TileMode) => {
    const paint = newPaint();
    paint.setShader(image.makeShaderOptions(mode, TileMode.Clamp, FilterMode.Linear, MipmapMode.None));
    if (dim) paint.setColorFilter(dim);
    return paint;
  };
  const soft = paintImage(16, 64, (canvas) => {
    canvas.drawPaint(
      across(
        [0, 0],
        [0, 64],
        SOFT.map(([at, opacity]): Stop => [at, '#4C2B45', opacity]),
      ),
    );
    // It runs out softly at its ends too.
    const ends = across(
      [1, 0],
      [13, 0],
      [
        [0, '#000000', 0],
        [1, '#000000', 1],
      ],
    );
    canvas.drawPaint(onto(ends, BlendMode.DstIn));
  });
  const lit = newPaint();
  lit.setColorFilter(dim);
  const { width, height } = area;
  const middleOf = [place.x + 0.34 * size * place.cell, place.y + 0.3 * size * place.cell] as const;
  return {
    place,
    size,
    table: paintTable(area, dark ? NIGHT : DAY, width / 2.6, [0.2 * width, place.y - 0.12 * width]),
    board: paintBoard(place, size, holes, dark),
    balls,
    shaded,
    rubber: look(shaded, TileMode.Clamp),
    print: look(prints, TileMode.Repeat),
    shadow: look(soft, TileMode.Clamp),
    under: softLight('#3E2138'),
    lit,
    plain: newPaint(),
    shine: softLight('#FFFFFF'),
    tubes: [],
    ropes: [],
    evening: dark
      ? paintStill(
          [0, 0, width, height],
          (canvas) =>
            canvas.drawPaint(
              around(middleOf, 1.6 * width, [
                [0, '#0B0D22', 0.05],
                [0.22, '#0B0D22', 0.15],
                [0.5, '#0A0C20', 0.42],
                [0.78, '#080A1A', 0.64],
                [1, '#070815', 0.74],
              ]),
            ),
          0.25,
        )
      : undefined,
  };
}

function freeSkin(skin: Skin | undefined) {
  'worklet';
  skin?.shade.dispose();
  skin?.body.dispose();
  skin?.print.dispose();
}

export function freeFlow({ table, board, balls, shaded, evening, tubes, ropes }: FlowArt) {
  'worklet';
  for (const skin of [...tubes, ...ropes]) freeSkin(skin);
  for (const still of [table.base, table.groove, board]) still.image.dispose();
  for (const image of [balls, shaded]) image.dispose();
  evening?.image.dispose();
}

/**
 * A tube along some places. Its surface looks the way a ball's does that is drawn out: across the tube, each point takes the ball's
 * colour where it faces the same way. So two points for each cut through the tube are enough.
 */
function dressTube(
  spots: Spot[],
  colour: number,
  thick: (at: number) => number,
  high: (at: number) => number,
  from: number,
): Omit<Skin, 'turn'> {
  'worklet';
  const count = spots.length;
  const body: SkPoint[] = [];
  const look: SkPoint[] = [];
  const print: SkPoint[] = [];
  const shade: SkPoint[] = [];
  const soft: SkPoint[] = [];
  const order: number[] = [];
  const edge = SHADED.room / SHADED.radius;
  const middleX = (2 * colour + 1) * SHADED.room;
  let long = from;
  let [nx, ny] = [0, 1];
  let room = 9;
  for (let n = 0; n < count; n++) {
    const [a, b] = [spots[Math.max(0, n - 1)], spots[Math.min(count - 1, n + 1)]];
    const { x, y } = spots[n];
    if (n) long += Math.hypot(x - spots[n - 1].x, y - spots[n - 1].y);
    const size = Math.hypot(b.x - a.x, b.y - a.y);
    const way = Math.hypot(b.x - x, b.y - y) + Math.hypot(x - a.x, y - a.y);
    // Where it turns back on itself, it keeps to the side it had.
    const [ox, oy] = [nx, ny];
    if (size > 0.3 * way) [nx, ny] = [(a.y - b.y) / size, (b.x - a.x) / size];
    // In a tight bend the shadow is no wider than the bend, or it would fold over itself.
    const bend = n ? Math.abs(ox * ny - oy * nx) + (ox * nx + oy * ny < 0 ? 1 : 0) : 0;
    const fits = bend > 0.01 ? (0.42 * way) / bend : 9;
    room = Math.min(fits, room + 0.05);
    const wide = TUBE * thick(n) * edge;
    const z = high(n);
    const up = y - 0.42 * z;
    const reach = Math.min(TUBE * (1.6 + 0.5 * z), Math.max(0.12, room));
    const [sx, sy] = [x + 0.1 + 0.62 * z, y + 0.13 + 0.42 * z];
    for (const side of [-1, 1]) {
      body.push({ x: x + side * wide * nx, y: up + side * wide * ny });
      look.push({ x: middleX + side * SHADED.room * nx, y: SHADED.room + side * SHADED.room * ny });
      print.push({ x: long * PRINT.long, y: (colour + 0.5 + 0.54 * side) * PRINT.high });
    }
    if (n) order.push(2 * n - 2, 2 * n - 1, 2 * n, 2 * n - 1, 2 * n + 1, 2 * n);
    for (let step = n ? 0 : -1; step <= (n === count - 1 ? 1 : 0); step++) {
      const [mx, my] = [sx + 0.22 * step * ny, sy - 0.22 * step * nx];
      for (const side of [-1, 1]) {
        shade.push({ x: mx + side * reach * nx, y: my + side * reach * ny });
        soft.push({ x: step ? 1 : 14, y: 32 + 32 * side });
      }
    }
  }
  const shades = order.concat([0, 1].flatMap((n) => [0, 1, 2, 1, 3, 2].map((corner) => corner + 2 * (count + n - 1))));
  return {
    shade: Skia.MakeVertices(VertexMode.Triangles, shade, soft, undefined, shades),
    body: Skia.MakeVertices(VertexMode.Triangles, body, look, undefined, order),
    print: Skia.MakeVertices(VertexMode.Triangles, body, print, undefined, order),
    end: spots[count - 1],
  };
}

/** Points for half a cell: bends want many, but nobody counts them while a tube moves. */
const finenessOf = (tube: Tube) => {
  'worklet';
  return tube.tremble || tube.gulp >= 0 ? 4 : 8;
};

/** What is seen of a tube: as much of its way as has come out, with its trembling. */
function spotsOf({ size }: Flow, tube: Tube): Spot[] {
  'worklet';
  const cells = tube.loose.length ? tube.cells.concat(tube.loose) : tube.cells;
  const fine = finenessOf(tube);
  const spots = pathOf(size, cells, fine);
  const shown = Math.min(tube.shown, cells.length - 1) * 2 * fine;
  const whole = Math.floor(shown);
  const seen = spots.slice(0, whole + 1);
  const next = spots[whole + 1];
  if (next) {
    const t = shown - whole;
    const last = spots[whole];
    seen.push({ x: last.x + (next.x - last.x) * t, y: last.y + (next.y - last.y) * t });
  }
  if (tube.head && !tube.loose.length) {
    const last = seen[seen.length - 1];
    const far = Math.hypot(tube.head.x - last.x, tube.head.y - last.y);
    if (far > 0.08)
      for (const t of [0.35, 0.7, 1]) seen.push({ x: last.x + (tube.head.x - last.x) * t, y: last.y + (tube.head.y - last.y) * t });
  }
  // What is straight and quiet needs no points but its ends.
  if (!tube.tremble && tube.gulp < 0) {
    return seen.filter(({ x, y }, n) => {
      const [a, b] = [seen[n - 1], seen[n + 1]];
      return !a || !b || Math.abs((x - a.x) * (b.y - y) - (y - a.y) * (b.x - x)) > 1e-7;
    });
  }
  if (tube.tremble) {
    const strength = tube.tremble * Math.exp(-5.5 * tube.age);
    const count = seen.length - 1;
    const plain = seen.map(({ x, y }) => ({ x, y }));
    for (let n = 1; n < count; n++) {
      const [a, b] = [plain[n - 1], plain[n + 1]];
      const long = Math.hypot(b.x - a.x, b.y - a.y) || 1;
      const side = strength * Math.sin((n / count) * Math.PI) * Math.sin(0.69 * n - 46 * tube.age);
      seen[n].x += (side * (a.y - b.y)) / long;
      seen[n].y += (side * (b.x - a.x)) / long;
    }
  }
  return seen;
}

const flat = () => {
  'worklet';
  return 0;
};

function drawSkin(canvas: SkCanvas, skin: Skin, art: FlowArt) {
  'worklet';
  canvas.drawVertices(skin.body, BlendMode.DstIn, art.rubber);
  canvas.drawVertices(skin.print, BlendMode.DstIn, art.print);
}

/** Half a ball closes the end of a tube. */
function drawEnd(canvas: SkCanvas, { x, y }: Spot, colour: number, thick: number, art: FlowArt) {
  'worklet';
  const radius = (TUBE * thick * SHADED.room) / SHADED.radius;
  const from = { x: 2 * colour * SHADED.room, y: 0, width: 2 * SHADED.room, height: 2 * SHADED.room };
  const place = { x: x - radius, y: y - radius, width: 2 * radius, height: 2 * radius };
  canvas.drawImageRectOptions(art.shaded, from, place, FilterMode.Linear, MipmapMode.None, art.lit);
}

/** `flat` makes a ball wide and low, as when something plugs in. */
function drawBall(canvas: SkCanvas, x: number, y: number, colour: number, flatter: number, art: FlowArt, large = 1, high = 0) {
  'worklet';
  const radius = large * BALL_RADIUS;
  canvas.save();
  canvas.translate(x + 0.12 + 0.6 * high, y + 0.15 + 0.42 * high);
  canvas.scale(1.15, 1.02);
  drawLight(canvas, 0, 0, radius * (1.5 + 0.5 * high), 0.7 / (1 + high), art.under);
  canvas.restore();
  const reach = (radius * BALL.room) / BALL.radius;
  const [wide, deep] = [reach * (1 + 0.55 * flatter), reach * (1 - 0.4 * flatter)];
  const from = { x: 2 * colour * BALL.room, y: 0, width: 2 * BALL.room, height: 2 * BALL.room };
  const place = { x: x - wide, y: y - 0.42 * high - deep - 0.05, width: 2 * wide, height: 2 * deep };
  canvas.drawImageRectOptions(art.balls, from, place, FilterMode.Linear, MipmapMode.Linear, art.lit);
}

function between(list: number[], at: number) {
  'worklet';
  const n = Math.floor(at);
  const next = list[Math.min(list.length - 1, n + 1)];
  return list[n] + (next - list[n]) * (at - n);
}

/** A soft line through a chain of points, with so many parts between two. */
function smooth(x: number[], y: number[], parts: number): Spot[] {
  'worklet';
  const last = x.length - 1;
  const spots: Spot[] = [];
  for (let n = 0; n < last; n++) {
    const [a, d] = [Math.max(0, n - 1), Math.min(last, n + 2)];
    for (let part = 0; part < parts; part++) {
      const t = part / parts;
      const [u, v, w, z] = [-t * (1 - t) ** 2, 2 - 5 * t * t + 3 * t ** 3, t + 4 * t * t - 3 * t ** 3, -t * t * (1 - t)];
      spots.push({ x: (u * x[a] + v * x[n] + w * x[n + 1] + z * x[d]) / 2, y: (u * y[a] + v * y[n] + w * y[n + 1] + z * y[d]) / 2 });
    }
  }
  spots.push({ x: x[last], y: y[last] });
  return spots;
}

function dressRope(rope: Rope, skin: Skin | undefined): Skin {
  'worklet';
  if (skin?.turn === rope.turn) return skin;
  freeSkin(skin);
  const { x, y, z, rest, thick, colour, free } = rope;
  const parts = x.length < 14 ? 4 : 2;
  const spots = smooth(x, y, parts);
  // What is stretched gets thin.
  const thin = (at: number) => {
    const n = Math.round(at / parts);
    const far = n && n < free ? Math.hypot(x[n] - x[n - 1], y[n] - y[n - 1]) : rest;
    return thick * clamp(Math.sqrt(rest / Math.max(0.02, far)), 0.62, 1.12);
  };
  return { turn: rope.turn, ...dressTube(spots, colour, thin, (at) => between(z, at / parts), 0) };
}

const EYE = fill('#FFFDF8');
const PUPIL = fill('#2A2230');
const LID = line('#2A2230', 0.035, 0.8);

/** What is off the board has a face. It looks where it goes, and wide awake when somebody holds it. */
function drawFace(canvas: SkCanvas, { x, y, z, turned, held, colour }: Rope, awake: boolean, walk: number) {
  'worklet';
  const [head, next] = turned ? [x.length - 1, x.length - 2] : [0, 1];
  const [dx, dy] = [x[head] - x[next], y[head] - y[next]];
  const far = Math.hypot(dx, dy) || 1;
  const [ax, ay] = [dx / far, dy / far];
  // one looks down at it a little from the front
  const [midX, midY] = [x[head] + 0.11 * ax, y[head] - 0.42 * z[head] - 0.08 + 0.09 * ay];
  const blinks = walk > 0 && (walk + 0.7 * colour) % 2.6 < 0.12;
  const size = held ? 0.125 : 0.105;
  for (const side of [-1, 1]) {
    const ex = midX + 0.125 * side;
    if (!awake || blinks) {
      canvas.drawArc({ x: ex - 0.075, y: midY - 0.06, width: 0.15, height: 0.12 }, 15, 150, false, LID);
      continue;
    }
    canvas.drawCircle(ex, midY, size, EYE);
    canvas.drawCircle(ex + 0.045 * ax, midY + 0.045 * ay, held ? 0.045 : 0.058, PUPIL);
  }
}

export function drawFlow(canvas: SkCanvas, world: Flow, _area: PlayArea, art: FlowArt) {
  'worklet';
  const { place } = art;
  drawTable(canvas, art.table, 0, art.plain);
  canvas.save();
  canvas.translate(place.x, place.y);
  drawStill(canvas, art.board, art.lit);
  canvas.scale(place.cell, place.cell);

  for (const tube of world.tubes) {
    const old = art.tubes[tube.colour];
    const key = tube.turn + 1e6 * tube.cells.length + 1e8 * tube.cells[0];
    if (old?.turn !== key) {
      freeSkin(old);
      const spots = spotsOf(world, tube);
      const fine = finenessOf(tube);
      const thick = (at: number) => {
        const gulp = tube.gulp < 0 ? 0 : 0.34 * Math.exp(-(((at / (2 * fine) - tube.gulp) / 0.5) ** 2));
        return 1 + gulp;
      };
      art.tubes[tube.colour] = { turn: key, ...dressTube(spots, tube.colour, thick, flat, 0) };
    }
  }
  for (const { colour } of world.tubes) {
    const skin = art.tubes[colour];
    if (skin) canvas.drawVertices(skin.shade, BlendMode.DstIn, art.shadow);
  }
  for (const tube of world.tubes) {
    const skin = art.tubes[tube.colour];
    if (!skin) continue;
    if (!tube.joined) drawEnd(canvas, skin.end, tube.colour, 1, art);
    drawSkin(canvas, skin, art);
  }
  world.balls.forEach((pair, colour) => {
    if (world.ropes.some((rope) => rope.colour === colour)) return;
    pair.forEach((cell, n) => {
      const { x, y } = middle(world.size, cell);
      drawBall(canvas, x, y, colour, clamp(world.plops[2 * colour + n].at, -0.5, 0.5), art);
    });
  });
  for (const rope of world.ropes) {
    const skin = dressRope(rope, art.ropes[rope.colour]);
    art.ropes[rope.colour] = skin;
    canvas.drawVertices(skin.shade, BlendMode.DstIn, art.shadow);
    const last = rope.x.length - 1;
    const far = () => drawBall(canvas, rope.x[last], rope.y[last], rope.colour, 0, art, 1, rope.z[last]);
    if (rope.free <= last) far();
    drawSkin(canvas, skin, art);
    if (rope.free > last) far();
    drawBall(canvas, rope.x[0], rope.y[0], rope.colour, 0, art, rope.held ? 1.08 : 1, rope.z[0]);
    if (rope.free > last)
      drawFace(canvas, rope, rope.held !== undefined || !rope.asleep || (world.walk >= 0 && world.walk < WALKS - 1), world.walk);
  }
  canvas.restore();
  if (art.evening) drawStill(canvas, art.evening, art.plain);
}
