import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRuntimeEffect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, evenly, fill, newPaint, polygon } from '@/kit/canvas/brush';
import { showCells } from '@/kit/canvas/cells';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import { drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { shimmerAfter } from '../../shared/rest/shimmer';
import { drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { FIELD, FINDS, type Find, findAt, SHUT } from './finds';
import { GROWTH, PLATE, ROOM_SIDE, SMALL, TOOLS, wallOf } from './looks';
import type { Place } from './place';
import { METAL, mapShader } from './shader';
import { COLS, DRAWER, fallsFrom, GRIP, GROUND, HEARD, KEY, type Kept, LOCK, landsAfter, type Metal, ROWS, WORK, workOf } from './sim';

/** Where the bolt is, and the drawer that it keeps shut. */
const BOLT = { x: 134, y: -4 };

export type MetalArt = {
  wall: Still;
  plate: Still;
  tools: SkImage;
  wool: SkRect;
  cloth: SkRect;
  bolt: Still;
  drawer: Still;
  /** The drawer that the key opens, the peg on which things hang, and their shadow on the wall. */
  locked: Still;
  peg: Still;
  cast: Still;
  keys: [SkRect, SkRect];
  /** Things on the plate keep their colours in the dark. */
  toy: SkPaint;
  map: SkShader;
  growth: SkShader;
  mapSize: readonly [number, number];
  room: SkShader;
  effect: SkRuntimeEffect;
  cells: Uint8Array;
  metal: SkPaint;
  lamp: SkPaint;
  shade: SkPaint;
  glow: SkPaint;
  steam: SkPaint;
  grains: Sprites;
  lit: number;
};

const ROOMS = {
  light: { wall: ['#CEDBF2', '#B4C6E6', '#97ABD2'], pane: '#FFFFFF', shine: 0.32, shade: '#3E4F85', share: [1, 1, 1] },
  dark: { wall: ['#34406A', '#252E50', '#171C36'], pane: '#C9D6FF', shine: 0.06, shade: '#070A1C', share: [0.42, 0.46, 0.6] },
} as const;

function paintWall({ width, height, x, y, scale }: Place, dark: boolean, small: SkImage, found: number) {
  const room = ROOMS[dark ? 'dark' : 'light'];
  const { shade } = room;
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      drawWall(canvas, { width, height }, room, { x: 0.3 * width, y: 0.13 * height, scale: width / 412 });
      canvas.translate(x, y);
      canvas.scale(scale, scale);
      canvas.drawOval(Skia.XYWHRect(-90, GROUND - 40, 420, 120), fill(shade, 0.3, 22));
      // what works again hangs on the wall
      const paint = newPaint();
      if (dark) paint.setColorFilter(colourShare(0.7, 0.7, 0.78));
      const count = Math.min(found, FINDS.length);
      const { rows, row, size, step, ...first } = wallOf(count);
      for (let n = 0; n < count; n++) {
        const from = Skia.XYWHRect(n * SMALL.width * SMALL.detail, 0, SMALL.width * SMALL.detail, SMALL.height * SMALL.detail);
        const left = first.x + Math.floor(n / rows) * step;
        const top = first.y + (n % rows) * row;
        canvas.drawOval(Skia.XYWHRect(left + 14 * size, top + 10 * size, 30 * size, 52 * size), fill(shade, 0.22, 7 * size));
        const to = Skia.XYWHRect(left, top, SMALL.width * size, SMALL.height * size);
        canvas.drawImageRectOptions(small, from, to, FilterMode.Linear, MipmapMode.Linear, paint);
      }
    },
    found ? 2 : 0.5,
  );
}

/** The room, and beside it what dull metal makes of it. */
export function mirrorOf(room: SkImage) {
  const side = ROOM_SIDE;
  const whole = Skia.XYWHRect(0, 0, side, side);
  const half = Skia.XYWHRect(0, 0, side / 2, side / 2);
  const fine = paintImage(side / 2, side / 2, (canvas) =>
    canvas.drawImageRectOptions(room, whole, half, FilterMode.Linear, MipmapMode.Linear),
  );
  const small = paintImage(12, 12, (canvas) =>
    canvas.drawImageRectOptions(room, whole, Skia.XYWHRect(0, 0, 12, 12), FilterMode.Linear, MipmapMode.Linear),
  );
  const image = paintImage(2 * side, side, (canvas) => {
    canvas.drawImageRectCubic(fine, half, whole, 1 / 3, 1 / 3);
    canvas.drawImageRectCubic(small, Skia.XYWHRect(0, 0, 12, 12), Skia.XYWHRect(side, 0, side, side), 1, 0);
  });
  small.dispose();
  fine.dispose();
  const shader = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  image.dispose();
  return shader;
}

/** A brass bolt in the wall, 56 points from flat to flat. */
function drawBolt(canvas: SkCanvas) {
  const hex = (r: number) =>
    polygon(Array.from({ length: 6 }, (_, i) => [r * Math.cos((i * Math.PI) / 3 + 0.82), r * Math.sin((i * Math.PI) / 3 + 0.82)] as const));
  canvas.drawCircle(4, 6, 47, fill('#2A3766', 0.34, 6));
  canvas.drawCircle(
    0,
    0,
    45,
    across(
      [-30, -30],
      [30, 34],
      [
        [0, '#F2D594'],
        [0.5, '#C9973F'],
        [1, '#7E5522'],
      ],
    ),
  );
  canvas.drawCircle(
    0,
    0,
    42,
    across(
      [-30, -30],
      [30, 34],
      [
        [0, '#B98A3C'],
        [1, '#E6BE6E'],
      ],
    ),
  );
  canvas.drawPath(
    hex(38),
    across(
      [-26, -30],
      [26, 30],
      [
        [0, '#FFF0C0'],
        [0.45, '#E2B04E'],
        [1, '#83561F'],
      ],
    ),
  );
  canvas.drawPath(
    hex(32),
    across(
      [-26, -26],
      [24, 28],
      [
        [0, '#F3CE7C'],
        [0.5, '#DDAA4A'],
        [1, '#B07A30'],
      ],
    ),
  );
  canvas.drawCircle(
    0,
    0,
    17,
    around([-5, -6], 25, [
      [0, '#FFEDB8'],
      [0.5, '#E5B655'],
      [1, '#A8742C'],
    ]),
  );
}

/** Its front is of the same matter as the wall. */
function drawDrawer(canvas: SkCanvas, dark: boolean, { x, y, width, height }: typeof DRAWER) {
  const { wall, shade } = ROOMS[dark ? 'dark' : 'light'];
  const front = Skia.RRectXY(Skia.XYWHRect(x, y, width, height), 22, 22);
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x + 5, y + 11, width, height), 22, 22), fill(shade, 0.5, 8));
  canvas.drawRRect(
    front,
    across(
      [x, y],
      [x + width, y + height],
      [
        [0, '#FFFFFF', dark ? 0.3 : 1],
        [1, shade, 0.7],
      ],
    ),
  );
  canvas.drawRRect(
    Skia.RRectXY(Skia.XYWHRect(x + 2, y + 2, width - 4, height - 4), 20, 20),
    across([x, y], [x + width, y + height], evenly(wall)),
  );
  canvas.drawRRect(
    Skia.RRectXY(Skia.XYWHRect(x + 20, y + 20, width - 40, height - 40), 12, 12),
    across(
      [x, y],
      [x + width, y + height],
      [
        [0, shade, 0.3],
        [1, '#FFFFFF', dark ? 0.14 : 0.6],
      ],
    ),
  );
  canvas.drawRRect(
    Skia.RRectXY(Skia.XYWHRect(x + 22, y + 22, width - 44, height - 44), 11, 11),
    across([x, y], [x + width, y + height], evenly(wall)),
  );
}

const drawGrain = (canvas: SkCanvas, kind: number) => {
  const [lit, deep] = [
    ['#E58750', '#8E3A1C'],
    ['#C96A3A', '#6E2A15'],
    ['#D97845', '#7E3218'],
  ][kind];
  canvas.drawCircle(0.8, 1.4, 4, fill('#3A1A30', 0.28, 0.8));
  canvas.drawCircle(
    0,
    0,
    3.8,
    around([-1.4, -1.6], 5.4, [
      [0, lit],
      [1, deep],
    ]),
  );
};

/** A plate of brass with a hole for a key, around 0, 0. */
function drawLock(canvas: SkCanvas) {
  const brass = across(
    [-14, -16],
    [14, 18],
    [
      [0, '#FFEDB8'],
      [0.5, '#D9A648'],
      [1, '#86591F'],
    ],
  );
  canvas.drawOval(Skia.XYWHRect(-14, -14, 32, 38), fill('#2A3766', 0.35, 3));
  canvas.drawOval(Skia.XYWHRect(-16, -19, 32, 38), brass);
  canvas.drawCircle(0, -4, 5, fill('#2A1A18'));
  canvas.drawRect(Skia.XYWHRect(-2.2, -2, 4.4, 13), fill('#2A1A18'));
}

const SMALL_DRAWER = { x: LOCK.x - 56, y: LOCK.y - 38, width: 112, height: 76 };

const drawPeg = (canvas: SkCanvas) => {
  canvas.drawCircle(3, 6, 9, fill('#2A3766', 0.4, 3));
  canvas.drawCircle(
    0,
    0,
    8.5,
    around([-2.5, -3], 12, [
      [0, '#FFEDB8'],
      [0.5, '#DDAA4A'],
      [1, '#83561F'],
    ]),
  );
};

/** Which way each place of a find looks. */
export function mapOf(find: Find) {
  const { x, y, width, height, detail } = FIELD;
  const paint = newPaint();
  const painter = compile(mapShader(find));
  paint.setShader(painter.makeShader([x, y, detail]));
  const image = paintImage(Math.round(width * detail), Math.round(height * detail), (canvas) => canvas.drawPaint(paint));
  const map = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  const size = [image.width(), image.height()] as const;
  // its shadow on the wall is as soft as it is far away
  const dim = newPaint();
  dim.setColorFilter(Skia.ColorFilter.MakeMatrix([0, 0, 0, 0, 0.13, 0, 0, 0, 0, 0.17, 0, 0, 0, 0, 0.36, 0, 0, 1, 0, 0]));
  dim.setImageFilter(Skia.ImageFilter.MakeBlur(8, 8, TileMode.Decal, null));
  const whole = Skia.XYWHRect(0, 0, size[0], size[1]);
  const cast = paintStill(
    [x - 30, y - 30, width + 60, height + 60],
    (canvas) => canvas.drawImageRectOptions(image, whole, Skia.XYWHRect(x, y, width, height), FilterMode.Linear, MipmapMode.None, dim),
    0.6,
  );
  image.dispose();
  painter.dispose();
  return { map, mapSize: size, cast };
}

export async function paintMetal(place: Place, { dark }: Looks, { round }: Kept): Promise<MetalArt> {
  const [growth, room, tools, plate, small] = await Promise.all(
    (['rust-growth', 'rust-room', 'rust-tools', 'rust-plate', 'rust-finds'] as const).map((name) => loadImage(artPictures[name])),
  );
  const { share, shade } = ROOMS[dark ? 'dark' : 'light'];
  const lamp = newPaint();
  lamp.setColorFilter(colourShare(share[0], share[1], share[2]));
  const toy = newPaint();
  if (dark) toy.setColorFilter(colourShare(0.76, 0.75, 0.82));
  const tool = (n: number) => Skia.XYWHRect(n * TOOLS.side, 0, TOOLS.side, TOOLS.side);
  const art: MetalArt = {
    wall: paintWall(place, dark, small, round),
    plate: stillOf(plate, [PLATE.x, PLATE.y, PLATE.width, PLATE.height]),
    tools,
    wool: tool(0),
    cloth: tool(1),
    keys: [tool(2), tool(3)],
    bolt: paintStill([-70, -70, 140, 140], drawBolt, 2),
    drawer: paintStill(
      [DRAWER.x - 30, DRAWER.y - 30, DRAWER.width + 60, DRAWER.height + 70],
      (canvas) => drawDrawer(canvas, dark, DRAWER),
      1.5,
    ),
    locked: paintStill(
      [SMALL_DRAWER.x - 30, SMALL_DRAWER.y - 30, SMALL_DRAWER.width + 60, SMALL_DRAWER.height + 70],
      (canvas) => {
        drawDrawer(canvas, dark, SMALL_DRAWER);
        canvas.translate(LOCK.x, LOCK.y);
        drawLock(canvas);
      },
      2,
    ),
    peg: paintStill([-20, -20, 40, 44], drawPeg, 3),
    toy,
    ...mapOf(findAt(round)),
    growth: growth.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None),
    room: mirrorOf(room),
    effect: compile(METAL),
    cells: new Uint8Array(4 * COLS * ROWS).fill(255),
    metal: newPaint(),
    lamp,
    shade: softLight(shade),
    glow: softLight('#FFD38A'),
    steam: softLight('#FFFFFF'),
    grains: newSprites(3, square(16), 200, drawGrain),
    lit: dark ? 0.25 : 1,
  };
  for (const image of [growth, room, small]) image.dispose();
  return art;
}

/** What the shader has to know besides its pictures. */
export const uniformsOf = (mapSize: readonly number[], tilt: { x: number; y: number }, turn: number, lit: number, glint: number) => {
  'worklet';
  const sizes = [FIELD.width, FIELD.height, ...mapSize, GROWTH.width, GROWTH.height, COLS, ROWS, ROOM_SIDE];
  return [...sizes, tilt.x, tilt.y, Math.cos(turn), Math.sin(turn), lit, glint];
};

function drawFind(canvas: SkCanvas, metal: Metal, art: MetalArt, turn: number) {
  'worklet';
  const { cells } = art;
  const { rust, shine, wet, tilt, done, find, open } = metal;
  if (metal.stale || !metal.coat) {
    metal.stale = false;
    for (let n = 0; n < rust.length; n++) {
      cells[4 * n] = 255 * rust[n];
      cells[4 * n + 1] = 255 * shine[n];
      // breath shows on bare metal, oil only under rust
      cells[4 * n + 2] = 255 * wet[n] * (find.deed === 'mirrors' ? 1 : Math.min(1, 4 * rust[n]));
    }
    metal.coat?.dispose();
    metal.coat = showCells(cells, COLS, ROWS);
  }
  if (!metal.coat) return;
  // a hollow shows everything upside down
  const hollow = find.deed === 'mirrors' && done > WORK.begins ? Math.PI * smoothstep(0, 2.2, done - WORK.begins) : 0;
  const uniforms = uniformsOf(art.mapSize, tilt, turn + hollow, art.lit, done < 0 ? 0 : Math.min(1, done / 0.9));
  const shader = art.effect.makeShaderWithChildren(uniforms, [art.map, art.growth, metal.coat, art.room]);
  art.metal.setShader(shader);
  canvas.save();
  canvas.translate(FIELD.x, FIELD.y);
  if (find.deed === 'opens' && open > 0) {
    // One leg of the shackle stays in the lock, and is seen longer; the other comes out.
    const [middle, bow, seam] = [54 - FIELD.x, 62 - FIELD.y, SHUT - FIELD.y];
    const up = 30 * open * (1 + 0.7 * Math.sin(Math.PI * open));
    canvas.drawRect({ x: 0, y: seam, width: FIELD.width, height: FIELD.height - seam }, art.metal);
    canvas.save();
    canvas.translate(0, seam);
    canvas.scale(1, 1 + up / (seam - bow));
    canvas.translate(0, -seam);
    canvas.drawRect({ x: 0, y: bow, width: middle, height: seam - bow }, art.metal);
    canvas.restore();
    canvas.translate(0, -up);
    canvas.drawRect({ x: 0, y: 0, width: FIELD.width, height: bow }, art.metal);
    canvas.drawRect({ x: middle, y: bow, width: FIELD.width - middle, height: seam - bow }, art.metal);
  } else canvas.drawRect({ x: 0, y: 0, width: FIELD.width, height: FIELD.height }, art.metal);
  canvas.restore();
  art.metal.setShader(null);
  shader.dispose();
}

function drawTool(canvas: SkCanvas, { tools, toy }: MetalArt, from: SkRect, size: number, opacity = 1) {
  'worklet';
  toy.setAlphaf(opacity);
  canvas.drawImageRectOptions(
    tools,
    from,
    { x: -size / 2, y: -size / 2, width: size, height: size },
    FilterMode.Linear,
    MipmapMode.Linear,
    toy,
  );
  toy.setAlphaf(1);
}

/** It falls from what has worked, bounces once, and lies there. Rubbed, it flies to its lock and turns. */
function drawKey(canvas: SkCanvas, { key, find, hand, still, idle }: Metal, art: MetalArt) {
  'worklet';
  if (key.fell < 0) return;
  const { shade, glow } = art;
  const from = fallsFrom(find);
  const first = landsAfter(find);
  const again = key.fell - first;
  const high = still ? 0 : again < 0 ? KEY.y - from - 750 * key.fell * key.fell : Math.max(0, 190 * again - 750 * again * again);
  const flat = still ? 1 : smoothstep(0, 0.26, again);
  const fly = key.fits < 0 ? 0 : smoothstep(0.1, 0.75, key.fits);
  const turn = key.fits < 0 ? 0 : smoothstep(0.8, 1.1, key.fits);
  const rubbed = hand.id !== undefined && hand.on === 'key' && fly === 0;
  const side = find.deed === 'turns' ? 186 : find.mouth[0];
  const x = side + (KEY.x - side) * smoothstep(0, first + 0.2, key.fell);
  canvas.save();
  canvas.translate(x + (LOCK.x - x) * fly, KEY.y + (LOCK.y - 4 - KEY.y) * fly);
  drawLight(canvas, 6, 8, 46, 0.6 * flat * (1 - fly), shade);
  drawLight(canvas, 0, 0, 74, key.rubs < 3 ? 0.7 * shimmerAfter(idle + 1.6, still) : 0.5 * (1 - fly), glow);
  canvas.translate(rubbed ? clamp((hand.x - KEY.x) * 0.1, -5, 5) : 0, -high);
  canvas.scale(1 - 0.35 * fly, (1 - 0.4 * flat * (1 - fly)) * (1 - 0.35 * fly));
  canvas.rotate(-20 - 96 * Math.min(1, 1.9 * key.fell) * (1 - fly) + 110 * fly + 90 * turn, 0, 0);
  const bright = Math.min(1, key.rubs / 3);
  drawTool(canvas, art, art.keys[0], 112);
  if (bright > 0) drawTool(canvas, art, art.keys[1], 112, bright);
  canvas.restore();
}

/** From the spout, in puffs that grow and thin out. */
function drawSteam(canvas: SkCanvas, { find, steam, time }: Metal, { steam: white }: MetalArt) {
  'worklet';
  if (steam < 0.02) return;
  for (let n = 0; n < 9; n++) {
    const age = (0.55 * time + n / 9) % 1;
    const [x, y] = [find.mouth[0] + 10 + 34 * age + 9 * Math.sin(5 * age + 2 * n), find.mouth[1] - 8 - 190 * age * (0.5 + 0.5 * steam)];
    drawLight(canvas, x, y, 16 + 62 * age, 0.75 * steam * Math.sin(Math.PI * Math.min(1, 1.15 * age + 0.05)) * (1 - age), white);
  }
}

export function drawMetal(canvas: SkCanvas, metal: Metal, _area: PlayArea, art: MetalArt) {
  'worklet';
  const { wall, plate, lamp, shade, glow, grains, bolt, toy } = art;
  const { hand, done, find, place, sway, key, hint, idle, still } = metal;
  canvas.drawImageRectOptions(wall.image, wall.whole, wall.place, FilterMode.Linear, MipmapMode.None, null);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  const { near, lean, turn, open } = workOf(metal);
  const { x: heardX, y: heardY, since } = metal.heard;
  if (since < HEARD) drawLight(canvas, heardX, heardY, 44 + 40 * since, 0.95 * (1 - since / HEARD), glow);
  lamp.setAlphaf(1);
  canvas.save();
  canvas.translate(60, GROUND);
  drawStill(canvas, plate, lamp);
  canvas.restore();
  for (const { x, y, size, state, red } of metal.grains) if (state === 'lies') putSprite(grains, Math.floor(red * 2.99), x, y, size);
  drawSprites(canvas, grains);

  // the drawer with the lock comes when its key has turned
  const opens = key.fits < 0 ? 0 : smoothstep(1.15, 1.8, key.fits);
  canvas.save();
  canvas.translate(LOCK.x, LOCK.y);
  drawLight(canvas, 0, 6, 150, opens, glow);
  canvas.scale(1 + 0.1 * opens, 1 + 0.1 * opens);
  canvas.translate(-LOCK.x, -LOCK.y);
  drawStill(canvas, art.locked, toy);
  canvas.restore();

  if (find.deed === 'turns') {
    // the drawer behind it: shut, until the bolt is out
    canvas.save();
    canvas.translate(BOLT.x, BOLT.y);
    drawLight(canvas, 0, 10, 250, open, glow);
    canvas.scale(1 + 0.07 * open, 1 + 0.07 * open);
    canvas.translate(-BOLT.x, -BOLT.y);
    drawStill(canvas, art.drawer, toy);
    canvas.translate(BOLT.x, BOLT.y);
    canvas.rotate(((GRIP + turn) * 180) / Math.PI, 0, 0);
    drawStill(canvas, bolt, toy);
    canvas.restore();
  }

  canvas.save();
  canvas.translate(find.hook ? 64 : find.deed === 'turns' ? 152 : 50, GROUND + 4);
  canvas.scale(1, 0.32);
  drawLight(canvas, 0, 0, find.deed === 'turns' ? 88 : 150, (find.hook ? 0.3 : 0.6) * (1 - 0.5 * near), shade);
  canvas.restore();
  canvas.save();
  const { hook } = find;
  if (hook) {
    const swung = (sway.at * 180) / Math.PI;
    canvas.save();
    canvas.translate(16, 22);
    canvas.rotate(swung, hook[0], hook[1]);
    toy.setAlphaf(0.34);
    drawStill(canvas, art.cast, toy);
    toy.setAlphaf(1);
    canvas.restore();
    canvas.save();
    canvas.translate(hook[0], hook[1] + 8);
    drawStill(canvas, art.peg, toy);
    canvas.restore();
    canvas.rotate(swung, hook[0], hook[1]);
  } else if (done >= 0 && near > 0) {
    const away = Math.sin(Math.PI * smoothstep(0.3, WORK.begins, done));
    const [jx, jy] = find.mouth;
    canvas.translate((BOLT.x - jx) * near + 26 * away, (BOLT.y - jy) * near + 40 * away);
    canvas.rotate(((lean + turn) * 180) / Math.PI, jx, jy);
    // it holds on to the bolt when that comes with its drawer
    canvas.translate(jx, jy);
    canvas.scale(1 + 0.07 * open, 1 + 0.07 * open);
    canvas.translate(-jx, -jy);
  }
  drawFind(canvas, metal, art, lean + turn + sway.at);
  if (hint) drawLight(canvas, hint.x, hint.y, 46, 0.9 * shimmerAfter(idle, still), glow);
  canvas.restore();
  drawSteam(canvas, metal, art);

  for (const { x, y, size, state, red } of metal.grains) if (state !== 'lies') putSprite(grains, Math.floor(red * 2.99), x, y, size);
  drawSprites(canvas, grains);
  drawKey(canvas, metal, art);

  // what is not in the hand lies on the plate
  if (done < 0) {
    for (const tool of ['wool', 'cloth'] as const) {
      const mine = hand.tool === tool ? hand.squeeze : 0;
      const home = tool === 'wool' ? [-72, GROUND + 12] : [14, GROUND + 38];
      const [x, y] = [home[0] + (hand.besideX - home[0]) * mine, home[1] + (hand.besideY - home[1]) * mine];
      const size = TOOLS.size * (0.8 + 0.1 * mine);
      canvas.save();
      canvas.translate(x, y);
      drawLight(canvas, 7, 12 - 4 * mine, 0.62 * size, 0.62, shade);
      canvas.rotate(mine * hand.turn * 1.6, 0, 0);
      canvas.scale(1, 0.68 + 0.32 * mine);
      drawTool(canvas, art, art[tool], size);
      canvas.restore();
    }
  }
  canvas.restore();
}

export function freeMetal(art: MetalArt) {
  'worklet';
  for (const { image } of [art.wall, art.plate, art.bolt, art.drawer, art.locked, art.peg, art.cast]) image.dispose();
  for (const part of [art.tools, art.map, art.growth, art.room, art.effect, art.grains.dots.image]) part.dispose();
}

/** What drawing left in the world. */
export function endMetal(metal: Metal) {
  'worklet';
  metal.coat?.dispose();
  metal.coat = undefined;
}
