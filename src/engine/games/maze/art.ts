import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, channels, fill, line, mottle, newPaint, shape } from '@/kit/canvas/brush';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, record, type Still, spreadLight, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { drawTints, newTints, putTint, type Tints } from '../../shared/atlas/tints';
import { paintTiledRoom } from '../../shared/rooms/tiles';
import type { Looks } from '../../shared/stage/useToy';
import { DOWN, type Garden, RIGHT } from './garden';
import { middleOf, type Place } from './places';
import { DETAIL, FOUNTAIN, HEDGES, HIGH, LEAN, THICK, THINGS, type Thing } from './sheet';
import { type Find, type Hat, RIM, type World } from './sim';

export type MazeArt = {
  /** Room, gravel and hedges: all that stands still. */
  garden: Still;
  /** The same from straight above, when the walk is over. */
  plan: Still;
  sheet: SkImage;
  things: Record<keyof typeof THINGS, { from: SkRect; onto: SkRect }>;
  fountain: { from: SkRect; onto: SkRect };
  hedges: SkRect[];
  /** Footprints, leaves, gravel, drops. */
  small: Tints;
  drops: Tints;
  night: Still;
  shade: Soft;
  glow: Soft;
  rod: SkPaint;
  over: SkPaint;
  dim: SkPaint;
  boots: Tints;
  order: readonly number[];
};

const TILES = { wall: [226, 213, 158] as Colour, night: [58, 56, 42] as Colour };
const SAND: Colour = [240, 231, 206];
const LEAF: Colour = [74, 152, 72];
const DARK: Colour = [46, 40, 24];
const WET: Colour = [96, 180, 228];
const [PRINT, FOLIAGE, STONE, LIT] = [0, 1, 2, 3];
const DROPS = 230;

/** Which arms a piece of hedge has: 1 up, 2 right, 4 down, 8 left. */
export function armsAt({ columns, rows, ways, fountain, entrance, gate = -1 }: Garden, column: number, row: number) {
  'worklet';
  const midX = fountain % columns;
  const midY = Math.floor(fountain / columns);
  // Inside the square round the fountain nothing grows.
  const inSquare = (x: number, y: number) => Math.abs(x - midX) <= 1 && Math.abs(y - midY) <= 1;
  const upright = (x: number, y: number) => {
    if (y < 0 || y >= rows) return false;
    if (x === 0 || x === columns) return true;
    return !(ways[y * columns + x - 1] & RIGHT) && !(inSquare(x - 1, y) && inSquare(x, y));
  };
  const flat = (x: number, y: number) => {
    if (x < 0 || x >= columns) return false;
    if (y === rows) return x !== entrance % columns;
    if (y === 0) return x !== gate;
    return !(ways[(y - 1) * columns + x] & DOWN) && !(inSquare(x, y - 1) && inSquare(x, y));
  };
  return (
    (upright(column, row - 1) ? 1 : 0) + (flat(column, row) ? 2 : 0) + (upright(column, row) ? 4 : 0) + (flat(column - 1, row) ? 8 : 0)
  );
}

/** Half of each arm, as boxes on the ground. */
function eachArm(place: Place, garden: Garden, draw: (x: number, y: number, width: number, height: number) => void) {
  const { x, y, unit } = place;
  const half = (THICK / 2) * unit;
  for (let row = 0; row <= garden.rows; row++) {
    for (let column = 0; column <= garden.columns; column++) {
      const arms = armsAt(garden, column, row);
      const [cx, cy] = [x + column * unit, y + row * unit];
      if (!arms) continue;
      draw(cx - half, cy - half, 2 * half, 2 * half);
      if (arms & 2) draw(cx - half, cy - half, unit + 2 * half, 2 * half);
      if (arms & 4) draw(cx - half, cy - half, 2 * half, unit + 2 * half);
    }
  }
}

/** The tray with its gravel, and the shade that falls on it. */
function paintGround(canvas: SkCanvas, place: Place, garden: Garden, gravel: SkImage, dark: boolean, high: number) {
  const { x, y, unit, width, height } = place;
  const half = (THICK / 2) * unit + 5;
  const [wide, tall] = [garden.columns * unit + 2 * half, garden.rows * unit + 2 * half];
  const tray = (grown: number, down = 0) =>
    Skia.RRectXY(Skia.XYWHRect(x - half - grown, y - half - grown + down, wide + 2 * grown, tall + 2 * grown), 9 + grown, 9 + grown);
  spreadLight(canvas, width, height, 0.5, (small) => {
    small.save();
    small.translate(6, 11);
    small.drawRRect(tray(1), fill(DARK, dark ? 0.7 : 0.42, 9));
    small.restore();
  });
  canvas.drawRRect(tray(1, 5), fill(mix(SAND, DARK, 0.42)));
  canvas.drawRRect(tray(1), fill(mix(SAND, WHITE, 0.5)));
  const stones = newPaint();
  const size = Skia.Matrix();
  size.scale(0.38, 0.38);
  stones.setShader(gravel.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, size));
  canvas.drawRRect(tray(-2), stones);
  spreadLight(canvas, width, height, 0.6, (small) => {
    // Hedges throw a long soft shade, and stand in a close dark one.
    for (const [off, blur, strength] of [
      [0.2 * high, 3.2, 0.24],
      [0.1 * high, 2.2, 0.2],
      [0.02, 3, 0.3],
    ]) {
      const paint = fill(DARK, strength, blur);
      small.save();
      small.translate(off * unit, 0.8 * off * unit);
      eachArm(place, garden, (left, top, w, h) => small.drawRect(Skia.XYWHRect(left, top, w, h), paint));
      small.restore();
    }
    small.drawRRect(
      tray(0),
      around([x + 0.2 * wide, y + 0.1 * tall], 1.1 * tall, [
        [0, WHITE, 0.16],
        [0.5, WHITE, 0],
        [0.51, DARK, 0],
        [1, DARK, 0.2],
      ]),
    );
  });
}

const cut = ({ x, y, width, height, midX, midY }: Thing) => ({
  from: Skia.XYWHRect(x, y, width, height),
  onto: Skia.XYWHRect(-midX / DETAIL, -midY / DETAIL, width / DETAIL, height / DETAIL),
});

/** A gnome needs a puddle to fish in. */
function paintPuddles(canvas: SkCanvas, place: Place, garden: Garden) {
  const { unit } = place;
  for (const { kind, cell } of garden.finds) {
    if (kind !== 'gnome') continue;
    const { x, y } = middleOf(place, cell);
    canvas.save();
    canvas.translate(x + 0.2 * unit, y + 0.03 * unit);
    canvas.scale(0.15 * unit, 0.09 * unit);
    canvas.drawCircle(0, 0, 1.16, fill(mix(SAND, DARK, 0.45), 0.8, 0.08));
    canvas.drawCircle(
      0,
      0,
      1,
      across(
        [-1, -1],
        [1, 1],
        [
          [0, mix(WET, DARK, 0.3)],
          [0.5, WET],
          [1, mix(WET, WHITE, 0.5)],
        ],
      ),
    );
    canvas.restore();
  }
}

/** One can see through it here, if one looks. */
function drawThin(canvas: SkCanvas, place: Place, [from, to]: readonly [number, number]) {
  const { unit } = place;
  const [a, b] = [middleOf(place, from), middleOf(place, to)];
  const [x, y] = [(a.x + b.x) / 2, (a.y + b.y) / 2 - LEAN * HIGH * unit * 0.62];
  const upright = a.y === b.y;
  for (let n = 0; n < 15; n++) {
    const [along, aside] = [0.62 * (hash01(n + 2) - 0.5), 0.26 * (hash01(n + 30) - 0.5)];
    const [dx, dy] = upright ? [aside, along] : [along, aside + 0.1];
    const size = unit * (0.034 + 0.04 * hash01(n + 60));
    canvas.drawOval(
      Skia.XYWHRect(x + dx * unit - size, y + dy * unit - 0.8 * size, 2.1 * size, 1.7 * size),
      fill(mix(LEAF, BLACK, 0.5), 0.8),
    );
    canvas.drawOval(Skia.XYWHRect(x + dx * unit - 0.7 * size, y + dy * unit - 0.5 * size, 1.6 * size, 1.2 * size), fill(SAND, 0.92));
  }
}

export async function paintMaze(place: Place, { dark }: Looks, garden: Garden): Promise<MazeArt> {
  const [sheet, gravel] = await Promise.all([loadImage(artPictures['maze-garden']), loadImage(artPictures['maze-gravel'])]);
  const { width, height, unit } = place;
  const hedges = Array.from({ length: 16 }, (_, arms) => {
    const { columns, width: wide, height: high } = HEDGES;
    return Skia.XYWHRect((arms % columns) * wide, Math.floor(arms / columns) * high, wide, high);
  });
  const room = paintTiledRoom(width, height, 1.5 * height, TILES, dark);
  const whole = Skia.XYWHRect(0, 0, width, height);
  const ground = (canvas: SkCanvas, high: number) => {
    canvas.drawImageRectOptions(
      room,
      Skia.XYWHRect(0, 0, room.width(), room.height()),
      whole,
      FilterMode.Linear,
      MipmapMode.None,
      newPaint(),
    );
    paintGround(canvas, place, garden, gravel, dark, high);
    paintPuddles(canvas, place, garden);
  };
  const tall = (HEDGES.height / DETAIL) * unit;
  const still = paintStill(
    [0, 0, width, height],
    (canvas) => {
      ground(canvas, 1);
      if (garden.kind === 'bare') return;
      const paint = newPaint();
      for (let row = 0; row <= garden.rows; row++) {
        for (let column = 0; column <= garden.columns; column++) {
          const arms = armsAt(garden, column, row);
          if (!arms) continue;
          const onto = Skia.XYWHRect(
            place.x + (column - 0.5) * unit,
            place.y + (row - 0.5) * unit - (HEDGES.up / DETAIL) * unit,
            unit,
            tall,
          );
          canvas.drawImageRectOptions(sheet, hedges[arms], onto, FilterMode.Linear, MipmapMode.None, paint);
        }
      }
      if (garden.thin) drawThin(canvas, place, garden.thin);
    },
    2,
  );
  const plan = paintStill(
    [0, 0, width, height],
    (canvas) => {
      ground(canvas, 0.5);
      const leaves = (inset: number, paint: SkPaint) =>
        eachArm(place, garden, (x, y, w, h) =>
          canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x + inset, y + inset, w - 2 * inset, h - 2 * inset), 4.5, 4.5), paint),
        );
      leaves(-1, fill(mix(LEAF, BLACK, 0.45)));
      leaves(0.8, fill(LEAF));
      leaves(0.8, mottle(mix(LEAF, BLACK, 0.6), [4, 4], 0.55, 5, 2));
      leaves(1.6, mottle([176, 226, 112], [4.4, 4.4], 0.6, 9, 2));
    },
    2,
  );
  room.dispose();
  gravel.dispose();
  const small = newTints([-10, -10, 20, 20], 4, 980, 3, (canvas, kind) => {
    if (kind === PRINT) {
      // Pressed in: its upper edge is dark, its lower one shines.
      canvas.drawOval(Skia.XYWHRect(-5.4, -1.7, 10.8, 4.6), fill(WHITE, 0.55, 0.5));
      canvas.drawOval(Skia.XYWHRect(-5.2, -2.4, 7, 4.4), fill(DARK, 0.62, 0.5));
      canvas.drawOval(Skia.XYWHRect(1.4, -2, 4, 3.7), fill(DARK, 0.62, 0.5));
    } else if (kind === FOLIAGE) {
      canvas.drawOval(Skia.XYWHRect(-4.4, -2, 8.8, 4), fill([92, 172, 78]));
      canvas.drawLine(-4, 0, 4, 0, line([176, 222, 130], 0.7, 0.8));
    } else if (kind === LIT) {
      canvas.drawOval(Skia.XYWHRect(-8, -5, 16, 10), fill([244, 132, 10], 0.7, 1.6));
      canvas.drawOval(Skia.XYWHRect(-5.4, -2.3, 7.4, 4.6), fill([255, 196, 62]));
      canvas.drawOval(Skia.XYWHRect(1.5, -2, 4, 4), fill([255, 196, 62]));
      canvas.drawOval(Skia.XYWHRect(-4.4, -1.5, 5, 2), fill(WHITE, 0.7, 0.5));
    } else canvas.drawCircle(0, 0, 1.5, fill([206, 192, 160]));
  });
  const drops = newTints([-6, -6, 12, 12], 1, DROPS + 12, 4, (canvas) => {
    canvas.drawCircle(0, 0, 4.4, fill([120, 196, 240], 0.85, 0.5));
    canvas.drawCircle(-1, -1.2, 2, fill(WHITE, 0.95, 0.5));
  });
  const { hat, fig, dial, cat, catAway, gnome, shoe, lantern } = THINGS;
  return {
    garden: still,
    plan,
    sheet,
    things: {
      hat: cut(hat),
      fig: cut(fig),
      dial: cut(dial),
      cat: cut(cat),
      catAway: cut(catAway),
      gnome: cut(gnome),
      shoe: cut(shoe),
      lantern: cut(lantern),
    },
    fountain: cut(FOUNTAIN),
    hedges,
    small,
    drops,
    night: stillOf(
      paintImage(360, 360, (canvas) => {
        canvas.scale(180, 180);
        canvas.translate(1, 1);
        canvas.drawPaint(
          around([0, 0], 1, [
            [0, [30, 22, 40], 0],
            [0.075, [30, 22, 40], 0.06],
            [0.15, [22, 20, 46], 0.62],
            [0.22, [14, 16, 40], 0.88],
            [1, [10, 12, 34], 0.93],
          ]),
        );
      }),
      [-1, -1, 2, 2],
    ),
    shade: newSoft(DARK, 40),
    glow: newSoft([255, 214, 130], 60, BlendMode.Screen),
    rod: line([96, 64, 40], 1.6),
    over: newPaint(),
    dim: fill(DARK, 0.2),
    boots: newTints([-0.6, -0.6, 1.2, 1.2], BOOTS.length, 10, 80, drawBoot),
    order: SHOES,
  };
}

export function freeMaze({ garden, plan, sheet, small, drops, night, shade, glow, boots }: MazeArt) {
  'worklet';
  for (const { image } of [garden, plan, night, shade.spot, glow.spot]) image.dispose();
  for (const image of [sheet, small.dots.image, drops.dots.image, boots.dots.image]) image.dispose();
}

function drawThing(
  canvas: SkCanvas,
  art: MazeArt,
  thing: { from: SkRect; onto: SkRect },
  x: number,
  y: number,
  size: number,
  turn = 0,
  high = size,
) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  if (turn) canvas.rotate(turn, 0, 0);
  canvas.scale(size, high);
  canvas.drawImageRectOptions(art.sheet, thing.from, thing.onto, FilterMode.Linear, MipmapMode.None, art.over);
  canvas.restore();
}

/** What waits in a dead end, and what it does when somebody comes. */
function drawFind(canvas: SkCanvas, { place, garden, cat: follower }: World, { kind, cell, age }: Find, art: MazeArt) {
  'worklet';
  const { unit } = place;
  const cat = kind === 'cat' ? follower : undefined;
  const { x, y: middle } = cat ?? middleOf(place, cell);
  // Who is visited from below moves up, so that the hat leaves his face free.
  const y = middle - (!cat && garden.ways[cell] === DOWN ? 0.16 : 0.02) * unit;
  const t = Math.max(0, age);
  // Each starts a little when it is found.
  const start = age < 0 ? 0 : 0.13 * Math.exp(-4 * t) * Math.sin(16 * t);
  const size = 0.86 * unit;
  drawSoft(canvas, x + 0.1 * unit, y + 0.06 * unit, 0.38 * unit, kind === 'fig' && age >= 0 ? 0.5 * Math.exp(-5 * t) : 0.5, art.shade);
  if (kind === 'fig') {
    // It hops into the hat.
    if (t > 0.55) return;
    const up = age < 0 ? 0 : Math.sin((Math.PI * t) / 0.55);
    drawThing(canvas, art, art.things.fig, x, y - 0.7 * unit * up, size * (1 - smoothstep(0.3, 0.55, t)), 260 * t);
    return;
  }
  if (kind === 'cat') {
    // She has seen you. Now she has not.
    const away = cat ? cat.looks : t > 0.5;
    drawThing(canvas, art, away ? art.things.catAway : art.things.cat, x, y + 0.1 * unit, size * (1 - start), 0, size * (1 + start));
    return;
  }
  if (kind === 'dial') {
    drawThing(canvas, art, art.things.dial, x, y + 0.06 * unit, size);
    // Its shadow looks for the time, and comes to rest at another wrong one.
    const hour = 0.9 + (age < 0 ? 0 : 4.4 * smoothstep(0, 1.6, t) + 0.5 * Math.sin(9 * t) * Math.exp(-1.6 * t));
    const [cx, cy] = [x, y - 0.145 * unit];
    art.rod.setAlphaf(0.5);
    canvas.drawLine(cx, cy, cx + 0.2 * unit * Math.cos(hour), cy + 0.15 * unit * Math.sin(hour), art.rod);
    return;
  }
  drawThing(canvas, art, art.things.gnome, x - 0.13 * unit, y + 0.08 * unit, size * (1 - start), 0, size * (1 + start));
  // He pulls, and it is a shoe.
  const pull = age < 0 ? 0 : smoothstep(0.15, 0.5, t);
  const [hx, hy] = [x + 0.02 * unit, y - 0.15 * unit];
  const angle = -0.5 - 0.75 * pull + 0.07 * Math.sin(14 * t) * Math.exp(-2 * t) * pull;
  const [tx, ty] = [hx + 0.34 * unit * Math.cos(angle), hy + 0.34 * unit * Math.sin(angle)];
  art.rod.setAlphaf(1);
  canvas.drawLine(hx, hy, tx, ty, art.rod);
  const [bx, by] = [x + 0.2 * unit, middle + 0.03 * unit - 0.12 * unit * pull];
  art.rod.setAlphaf(0.35);
  canvas.drawLine(tx, ty, pull ? tx : bx, by, art.rod);
  if (pull > 0.1) drawThing(canvas, art, art.things.shoe, tx, by + 0.05 * unit, 1.2 * unit, 20 * Math.sin(7 * t) * Math.exp(-t));
}

/** Drops rise in rings from the bowls and fall back; where each is follows from the time alone. */
function drawJets(canvas: SkCanvas, { place, garden, jet, seconds, still }: World, art: MazeArt) {
  'worklet';
  if (jet < 0.01) return;
  const { unit } = place;
  const { x, y } = middleOf(place, garden.fountain);
  const flows = still ? 0.4 : seconds;
  for (let n = 0; n < DROPS; n++) {
    // A plume in the middle, ten arcs out of the upper bowl, twelve from the rim inwards.
    const ring = n % 5 < 1 ? 0 : n % 5 < 3 ? 1 : 2;
    const t = (1.1 * flows + hash01(n)) % 1;
    const arcs = [0, 10, 12][ring];
    const angle = ring ? (6.2832 * (Math.floor(hash01(n + 0.7) * arcs) + 0.5 * ring)) / arcs : 2.399 * n;
    const spread = 0.05 * (hash01(n + 0.5) - 0.5);
    const far = unit * ([0.1 * t, 0.3 + 0.32 * t, 0.66 - 0.44 * t][ring] + spread);
    const from = [0.8, 0.55 * (1 - t * t), 0.14 + 0.1 * t][ring];
    const high = unit * (from + jet * [4.6, 1.5, 2.3][ring] * t * (1 - t) * (0.92 + 0.16 * hash01(n + 0.3)));
    const size = (0.42 + 0.4 * hash01(n + 0.9)) * (0.5 + 0.5 * Math.min(1, jet)) * (unit / 52);
    const fades = Math.min(1, 3 * jet) * smoothstep(0, 0.06, t) * smoothstep(1, 0.93, t);
    putTint(art.drops, 0, x + far * Math.cos(angle), y + 0.92 * far * Math.sin(angle) - 0.6 * high, size, fades);
  }
  drawTints(canvas, art.drops);
}

function drawHat(
  canvas: SkCanvas,
  { x, y, vx, vy, hop, askew, steps, gone }: Hat,
  unit: number,
  dusk: boolean,
  sits: boolean,
  art: MazeArt,
) {
  'worklet';
  const speed = Math.hypot(vx, vy) / unit;
  const stride = speed > 0.1 ? (gone / (0.3 * unit)) * (steps % 2 ? 1 : -1) : 0;
  const high = HIGH * LEAN * unit * (sits ? 0.3 : 0.72) + Math.max(-2, 0.34 * unit * hop.at);
  drawSoft(canvas, x + 0.12 * unit + 0.3 * high, y + 0.1 * unit, 0.42 * unit, 0.62, art.shade);
  const turn = speed > 0.1 ? Math.atan2(vy, vx) : Math.PI / 2;
  const [ahead, aside] = [0.12 * unit, 0.075 * unit];
  for (const side of [-1, 1]) {
    const step = ahead * stride * side;
    const sx = x + step * Math.cos(turn) - side * aside * Math.sin(turn);
    const sy = y + 0.05 * unit + step * Math.sin(turn) + side * aside * Math.cos(turn) - 0.4 * Math.max(0, hop.at) * unit * 0.3;
    drawThing(canvas, art, art.things.shoe, sx, sy, 0.95 * unit, (turn * 180) / Math.PI + 90);
  }
  if (dusk) drawThing(canvas, art, art.things.lantern, x + 0.3 * unit, y + 0.12 * unit - 0.3 * high, 0.62 * unit, 8 * askew.at);
  drawThing(canvas, art, art.things.hat, x + 0.06 * unit * askew.at, y - high, 0.78 * unit, 16 * askew.at);
}

/** Hedges that somebody is planting, with their shade. */
function drawPlanted(canvas: SkCanvas, world: World, art: MazeArt) {
  'worklet';
  const { garden, place } = world;
  if (world.drawn?.ways !== garden.ways) {
    world.drawn?.picture.dispose();
    const { x, y, unit } = place;
    const tall = (HEDGES.height / DETAIL) * unit;
    const picture = record((on) => {
      for (const shade of [true, false]) {
        for (let row = 0; row <= garden.rows; row++) {
          for (let column = 0; column <= garden.columns; column++) {
            const arms = armsAt(garden, column, row);
            if (!arms) continue;
            const [left, top] = [x + column * unit, y + row * unit];
            if (shade) {
              const half = (THICK / 2) * unit;
              const off = 0.11 * unit;
              if (arms & 2) on.drawRect({ x: left + off - half, y: top + off - half, width: unit, height: 2 * half }, art.dim);
              if (arms & 4) on.drawRect({ x: left + off - half, y: top + off - half, width: 2 * half, height: unit }, art.dim);
              continue;
            }
            const onto = { x: left - 0.5 * unit, y: top - 0.5 * unit - (HEDGES.up / DETAIL) * unit, width: unit, height: tall };
            on.drawImageRectOptions(art.sheet, art.hedges[arms], onto, FilterMode.Linear, MipmapMode.None, art.over);
          }
        }
      }
    });
    world.drawn = { ways: garden.ways, picture };
  }
  canvas.drawPicture(world.drawn.picture);
}

/** In which order they stand: the sixth belongs to the second. */
const SHOES = [0, 1, 5, 2, 3, 4];
const BOOTS = ['#A4623A', '#4F7FA8', '#6E9A58', '#C4574A', '#D9A441', '#4F7FA8'];

/** A boot from the side, 1 high. */
function drawBoot(canvas: SkCanvas, kind: number) {
  const ink = BOOTS[kind];
  if (kind === 5) canvas.scale(-1, 1);
  canvas.drawOval(Skia.XYWHRect(-0.36, 0.36, 0.95, 0.18), fill(DARK, 0.4, 0.05));
  const boot = shape('M-0.3 -0.46 Q-0.12 -0.52 0.06 -0.46 L0.08 -0.06 Q0.44 0.0 0.47 0.24 L0.47 0.36 L-0.31 0.36 Q-0.35 0 -0.3 -0.46Z');
  canvas.drawPath(
    boot,
    across(
      [-0.35, -0.4],
      [0.4, 0.4],
      [
        [0, mix(channels(ink), WHITE, 0.35)],
        [0.45, ink],
        [1, mix(channels(ink), BLACK, 0.4)],
      ],
    ),
  );
  canvas.drawOval(Skia.XYWHRect(-0.29, -0.51, 0.35, 0.1), fill(mix(channels(ink), BLACK, 0.6)));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-0.33, 0.3, 0.82, 0.1), 0.04, 0.04), fill('#3E2C20'));
  for (const y of [-0.28, -0.14, 0]) canvas.drawLine(-0.04, y, 0.09, y - 0.03, line('#F3E6CC', 0.035, 0.9));
}

/** What the gnome has fished out dries at the gate. One morning two of them are a pair. */
function drawShoes(canvas: SkCanvas, { shoes, place, garden }: World, art: MazeArt) {
  'worklet';
  if (!shoes) return;
  const { unit, x, y } = place;
  let at = x + ((garden.entrance % garden.columns) + 1.25) * unit;
  for (const n of art.order) {
    if (n >= shoes) continue;
    putTint(art.boots, n, at, y + (garden.rows + 0.5) * unit, 0.46 * unit, 1);
    at += (n === 1 && shoes > 5 ? 0.4 : 0.5) * unit;
  }
  drawTints(canvas, art.boots);
}

export function drawMaze(canvas: SkCanvas, world: World, _area: PlayArea, art: MazeArt) {
  'worklet';
  const { place, garden, prints, finds, bits, shaken, shakenAt, leapt, dusk, sight } = world;
  const { over, small } = art;
  const { unit } = place;
  const above = leapt < 0 ? 0 : smoothstep(2.2, 3.8, leapt);
  over.setAlphaf(1);
  drawStill(canvas, art.garden, over);
  const bare = garden.kind === 'bare';
  if (above && !bare) {
    // Rising, one sees less and less of the hedges' fronts: their tops move down to where they stand.
    over.setAlphaf(smoothstep(0, 0.7, above));
    canvas.save();
    canvas.translate(0, -LEAN * HIGH * unit * (1 - above));
    drawStill(canvas, art.plan, over);
    canvas.restore();
    over.setAlphaf(1);
  }
  // The walk lights up from the gate to the fountain.
  const lit = above ? smoothstep(3, 6.4, leapt) * (prints.length + 12) : 0;
  const size = unit / 52;
  for (let n = 0; n < prints.length; n++) {
    const { x, y, turn, deep } = prints[n];
    putTint(small, PRINT, x, y, 0.86 * size, deep, 1, 1, 1, turn);
    const glow = clamp((lit - n) / 6, 0, 1);
    // Where the light runs just now, they are larger.
    if (glow) putTint(small, LIT, x, y, size * (1.05 + 0.8 * clamp(1 - Math.abs(lit - n - 4) / 8, 0, 1)), glow, 1, 1, 1, turn);
  }
  drawTints(canvas, small);
  if (bare) drawPlanted(canvas, world, art);
  drawShoes(canvas, world, art);
  if (shaken.speed && shakenAt >= 0 && !above) {
    const [column, row] = [shakenAt % (garden.columns + 1), Math.floor(shakenAt / (garden.columns + 1))];
    const arms = armsAt(garden, column, row);
    canvas.save();
    canvas.translate(
      place.x + (column - 0.5) * unit + 1.1 * shaken.at,
      place.y + (row - 0.5) * unit - (HEDGES.up / DETAIL) * unit - 0.4 * Math.abs(shaken.at),
    );
    canvas.scale(unit / DETAIL, unit / DETAIL);
    canvas.drawImageRectOptions(
      art.sheet,
      art.hedges[arms],
      Skia.XYWHRect(0, 0, HEDGES.width, HEDGES.height),
      FilterMode.Linear,
      MipmapMode.None,
      over,
    );
    canvas.restore();
  }
  for (const find of finds) drawFind(canvas, world, find, art);
  const middle = middleOf(place, garden.fountain);
  drawSoft(canvas, middle.x + 0.24 * unit, middle.y + 0.24 * unit, 1.25 * RIM * unit, 0.7, art.shade);
  const behind = world.y < middle.y;
  const { other } = world;
  if (other && other.y < middle.y) drawHat(canvas, other, unit, dusk, other.sits, art);
  if (behind) drawHat(canvas, world, unit, dusk, false, art);
  over.setAlphaf(1);
  drawThing(canvas, art, art.fountain, middle.x, middle.y, 0.76 * unit);
  drawJets(canvas, world, art);
  if (other && other.y >= middle.y) drawHat(canvas, other, unit, dusk, other.sits, art);
  if (!behind) drawHat(canvas, world, unit, dusk, false, art);
  for (const { leaf, x, y, z, turn, age } of bits) {
    putTint(
      small,
      leaf ? FOLIAGE : STONE,
      x,
      y - LEAN * z,
      leaf ? 0.85 : 0.8,
      clamp((leaf ? 2.6 - age : 0.8 - age) * 3, 0, 1),
      1,
      1,
      1,
      turn,
    );
  }
  drawTints(canvas, small);
  if (dusk) {
    drawSoft(canvas, world.x + 0.24 * unit, world.y, 2.4 * unit * sight, 0.5, art.glow);
    over.setAlphaf(leapt < 0 ? 1 : 1 - smoothstep(1.5, 3.4, leapt));
    drawStamp(canvas, art.night, world.x + 0.15 * unit, world.y, 21 * unit * (0.45 + 0.55 * Math.min(1.4, sight)), over);
    over.setAlphaf(1);
  }
}
