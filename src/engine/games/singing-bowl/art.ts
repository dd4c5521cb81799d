import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColorFilter,
  type SkImage,
  type SkPaint,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, colourShare, fill, line, newPaint, oval, shape, unsmoothed } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawRing, freeRings, newRings, type Rings } from '@/kit/canvas/rings';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import { drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { drawHall, drawRings } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { type DragonflyArt, drawDragonfly, paintDragonfly } from './dragonfly';
import { drawFlower, PETAL } from './flower';
import { paintFrog } from './frog';
import { BOWL, JUG, LEAN, MALLET, STEEP, VIEW, WATER } from './looks';
import type { Bowl } from './sim';
import { JUG_HOME, type Lily, MALLET_HOME, type Place, petalsOf, SMALL, type Table } from './table';
import { SINGING } from './water';

const COLOURS = {
  light: {
    near: '#94607C',
    far: '#5E3450',
    ring: '#C99AB4',
    shade: '#2C1026',
    pane: '#FFEFE0',
    shine: 0.26,
    water: [1, 0.96, 0.88],
    bright: 1,
  },
  dark: {
    near: '#4A2840',
    far: '#1B0C1A',
    ring: '#8C5A78',
    shade: '#080208',
    pane: '#B48CC8',
    shine: 0.09,
    water: [0.62, 0.5, 0.56],
    bright: 0.3,
  },
} as const;

const LIGHT = ['singing-bowl-light', 'singing-bowl-mallet', 'singing-bowl-jug'] as const;
const DARK = ['singing-bowl-dark', 'singing-bowl-mallet-dark', 'singing-bowl-jug-dark'] as const;

export type BowlArt = {
  room: Still;
  bowl: Still;
  metal: SkShader;
  mallet: Still;
  jug: Still;
  plain: SkPaint;
  song: SkPaint;
  pane: readonly number[];
  bright: number;
  drops: Sprites;
  petal: SkPaint;
  /** The colour of a lily, by who sang along. */
  tints: SkColorFilter[];
  frog: Still;
  fly: DragonflyArt;
  petals: SkImage;
  stamens: Still;
  stream: SkPaint;
  hum: Rings;
  shade: Soft;
  halo: Soft;
};

function paintRoom(canvas: SkCanvas, { x, y, scale }: Place, area: PlayArea, dark: boolean) {
  const tones = COLOURS[dark ? 'dark' : 'light'];
  const { shade } = tones;
  drawHall(canvas, area, tones);
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  const floor = (px: number, py: number, size: number) => {
    canvas.save();
    canvas.translate(px, py + size * (BOWL.high + 20) * STEEP);
    canvas.scale(size, size * LEAN);
    canvas.drawCircle(34, -10, 192, fill(shade, 0.5, 22));
    canvas.drawCircle(5, 8, 190, fill(shade, 0.6, 8));
    canvas.restore();
  };
  drawRings(canvas, tones, { y: (BOWL.high + 20) * STEEP, first: 205, step: 28, flat: LEAN });
  for (const { x: px, y: py, size } of [...SMALL, { x: 0, y: 0, size: 1 }]) floor(px, py, size);
}

/** Alone; with the left bowl; with the right one; with both. */
const TINTS = [
  [1, 1, 1],
  [1, 0.93, 0.66],
  [0.78, 0.84, 1],
  [0.86, 1, 0.9],
] as const;

const PETAL_SHAPE =
  'M0.5 1 C0.24 0.92 0.03 0.62 0.07 0.36 C0.1 0.18 0.34 0.08 0.5 0 C0.66 0.08 0.9 0.18 0.93 0.36 C0.97 0.62 0.76 0.92 0.5 1 Z';

function paintPetal(canvas: SkCanvas) {
  const outline = shape(PETAL_SHAPE, PETAL.width, PETAL.height);
  const ink = around([0.5 * PETAL.width, 1.06 * PETAL.height], 1.05 * PETAL.height, [
    [0, '#F3D07A'],
    [0.16, '#F7E3C0'],
    [0.42, '#FFF6F1'],
    [0.74, '#FFDDE8'],
    [1, '#F49CC0'],
  ]);
  canvas.drawPath(outline, ink);
  canvas.save();
  canvas.clipPath(outline, ClipOp.Intersect, true);
  for (const side of [-2, -1, 0, 1, 2]) {
    const vein = shape(`M0.5 1 Q${0.5 + 0.2 * side} 0.5 ${0.5 + 0.1 * side} 0.02`, PETAL.width, PETAL.height);
    canvas.drawPath(vein, line('#D987A8', 1.6, 0.2, 0.8));
  }
  // It is hollow like a spoon.
  canvas.drawPath(outline, line('#FFFFFF', 5, 0.6, 2));
  canvas.drawOval(oval(0.58 * PETAL.width, 0.5 * PETAL.height, 0.2 * PETAL.width, 0.34 * PETAL.height), fill('#C9709A', 0.16, 8));
  canvas.restore();
}

function paintStamens(canvas: SkCanvas) {
  for (let n = 0; n < 26; n++) {
    const [a, far] = [2.4 * n, 3.2 * Math.sqrt(n)];
    const [x, y] = [far * Math.cos(a), far * Math.sin(a) * LEAN];
    canvas.drawLine(0.4 * x, 0.4 * y + 8, x, y - 5, line('#C98A2C', 1.6));
    canvas.drawCircle(x, y - 6, 2, fill(n % 3 ? '#FFCF58' : '#FFE9A0'));
  }
}

/** The radius of a ring on the floor; its line gets wider as it runs out. */
const HUM = 280;

export async function paintBowls(place: Place, { dark, area }: Looks): Promise<BowlArt> {
  const [metal, mallet, jug] = await Promise.all((dark ? DARK : LIGHT).map((name) => loadImage(artPictures[name])));
  const { ring, water, bright } = COLOURS[dark ? 'dark' : 'light'];
  const petals = paintStill([0, 0, PETAL.width, PETAL.height], paintPetal, 1).image;
  const petal = newPaint();
  petal.setShader(petals.makeShaderOptions(TileMode.Decal, TileMode.Decal, FilterMode.Linear, MipmapMode.Linear));
  const night = dark ? [0.84, 0.76, 0.86] : [1, 1, 1];
  const box = ({ x, y, width, height }: typeof VIEW) => [x, y, width, height] as const;
  return {
    room: paintStill([0, 0, area.width, area.height], (canvas) => paintRoom(canvas, place, area, dark), 0.5),
    bowl: stillOf(metal, box(VIEW)),
    metal: metal.makeShaderOptions(TileMode.Decal, TileMode.Decal, FilterMode.Linear, MipmapMode.Linear),
    mallet: stillOf(mallet, box(MALLET)),
    jug: stillOf(jug, box(JUG)),
    plain: unsmoothed(),
    song: newPaint(),
    pane: water,
    bright,
    // a drop, its shade on the water, and the ring that it leaves
    drops: newSprites(3, square(64), 90, (canvas, kind) => {
      if (kind === 0) {
        const ball = around([-4, -5], 17, [
          [0, '#FFFFFF', 0.95],
          [0.3, '#F3FBF8', 0.6],
          [0.75, '#8FC2B4', 0.75],
          [1, '#3E6A60', 0.9],
        ]);
        canvas.drawCircle(0, 0, 12, ball);
        canvas.drawCircle(-4, -5, 3.2, fill('#FFFFFF'));
        canvas.drawOval(oval(3, 5, 4, 2.6), fill('#FFF0C8', 0.6, 1));
      } else if (kind === 1) canvas.drawOval(oval(0, 0, 14, 8), fill('#2E1C08', 0.5, 3));
      else {
        canvas.drawOval(oval(0, 0, 26, 26 * LEAN), line('#FFFFFF', 2.2, 0.8, 0.6));
        canvas.drawOval(oval(0, 1.5, 22, 22 * LEAN), line('#3A2408', 2.2, 0.4, 1));
      }
    }),
    petal,
    tints: TINTS.map((tint) => colourShare(tint[0] * night[0], tint[1] * night[1], tint[2] * night[2])),
    frog: paintStill([-26, -24, 52, 46], (canvas) => paintFrog(canvas, dark), 3),
    fly: paintDragonfly(),
    petals,
    stamens: paintStill([-24, -28, 48, 48], paintStamens, 3),
    hum: newRings(ring, [22, 13, 6], HUM, HUM, 0.5),
    stream: line('#D6F2EC', 5, 0.72),
    shade: newSoft('#2A1018', 40),
    halo: newSoft('#FFC46A', 40, BlendMode.Plus),
  };
}

export function freeBowls({ room, drops, petals, stamens, frog, fly, shade, halo, hum }: BowlArt) {
  'worklet';
  freeRings(hum);
  for (const { image } of [room, drops.dots, stamens, frog, fly.wing, fly.body]) image.dispose();
  for (const { spot } of [shade, halo, fly.shade, fly.glint]) spot.image.dispose();
  petals.dispose();
}

/** How deep the water lies, and its radius there: the bowl is wide above. */
function waterOf(level: number) {
  'worklet';
  const deep = lerp(BOWL.high - 10, WATER.deep, Math.sqrt(level));
  return { deep, r: (BOWL.rim - 11) * (1 - ((deep - 6) / (BOWL.high - 6)) ** 2.7) ** (1 / 2.7) };
}

const LARGE = { x: 0, y: 0, size: 1 };

/** It comes from its place by the large bowl, to whichever is circled. */
function drawMallet(canvas: SkCanvas, { angle, hand, jump, whisper, time }: Bowl, still: boolean, art: BowlArt, on: typeof LARGE) {
  'worklet';
  const t = smoothstep(0, 1, hand);
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  const off = still ? 0 : 9 * jump + 0.8 * whisper * Math.sin(70 * time);
  const x = lerp((MALLET_HOME.x - on.x) / on.size, (158 + off) * cos, t);
  const y = lerp((MALLET_HOME.y - on.y) / on.size, (158 + off) * LEAN * sin + 16, t) - 60 * t * (1 - t);
  if (t < 1) {
    canvas.save();
    canvas.translate(x + (96 * (1 - t)) / on.size, y + 12 / on.size);
    canvas.scale(1 / on.size, 0.16 / on.size);
    drawSoft(canvas, 0, 0, 150, 0.62 * (1 - t) ** 2, art.shade);
    canvas.restore();
  }
  // Where wood rubs on metal it is warm.
  drawSoft(canvas, 148 * cos, 148 * LEAN * sin, 34 + 10 * whisper, 0.5 * t * whisper, art.halo);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(lerp(MALLET_HOME.turn, 16 + 17 * cos, t), 0, 0);
  const size = lerp(1 / on.size, 1, t);
  canvas.scale(size, size * lerp(0.98, 0.84, t));
  drawStill(canvas, art.mallet, art.plain);
  canvas.restore();
}

/** One bowl. What is heard is too quick for the eye: this is what one can just see of it. */
function drawSinging(canvas: SkCanvas, bowl: Bowl, still: boolean, art: BowlArt, lily: number) {
  'worklet';
  const { tone, nodes, water, struck } = bowl;
  const time = still ? 0 : bowl.time;
  const { deep, r } = waterOf(water);
  const loud = smoothstep(0.02, 1, tone);
  // Four tones, each a pair a hair apart: it breathes.
  const breath = 0.78 + 0.22 * Math.sin(2.9 * time);
  const swing = still ? 0 : (2.3 * loud * breath + 2.6 * struck) * Math.cos(34 * time);
  const lines = (0.62 * Math.sqrt(loud) * breath + 0.35 * struck) * (0.72 + 0.28 * Math.cos(21 * time));
  // A window that shines out from under a flower looks like a torn petal.
  const [red, green, blue] = art.pane;
  const shines = 1 - 0.8 * lily;
  const uniforms = [
    deep,
    r,
    water,
    art.bright,
    swing,
    lines,
    tone > 0.015 ? 18 + 88 * loud + 30 * struck : 0,
    nodes,
    shines * red,
    shines * green,
    shines * blue,
  ];
  const shader = SINGING.makeShaderWithChildren(uniforms, [art.metal]);
  art.song.setShader(shader);
  canvas.drawRect(VIEW, art.song);
  shader.dispose();
}

function drawWater(canvas: SkCanvas, bowl: Bowl, art: BowlArt) {
  'worklet';
  const { drops, rings, water } = bowl;
  const middle = waterOf(water).deep * STEEP;
  for (const { x, y, age } of rings) putSprite(art.drops, 2, x, middle + y * LEAN, 0.12 + 0.85 * age, 0.5 * (1 - age / 0.7) ** 2);
  for (const { x, y, up, size } of drops) putSprite(art.drops, 1, x + 0.2 * up, middle + y * LEAN, 0.5 * size, 1 - clamp(up / 90, 0, 0.8));
  for (const { x, y, up, size, vup } of drops)
    putSprite(art.drops, 0, x, middle + y * LEAN - up * STEEP, (0.4 + 0.00012 * Math.abs(vup)) * size, 1);
  drawSprites(canvas, art.drops);
}

/** A lily on the water of a bowl. */
function drawLily(canvas: SkCanvas, { petals, joined }: Lily, open: number, art: BowlArt) {
  'worklet';
  canvas.save();
  canvas.translate(0, waterOf(1).deep * STEEP);
  canvas.scale(1.12, 1.12);
  canvas.save();
  canvas.scale(1, LEAN);
  drawSoft(canvas, 8, 10, 86 * Math.min(1, 1.5 * open), 0.55 * Math.min(1, 3 * open), art.shade);
  canvas.restore();
  art.petal.setColorFilter(art.tints[(joined[0] ? 1 : 0) + (joined[1] ? 2 : 0)]);
  drawFlower(canvas, petals, open, art.petal);
  if (open > 0.5) {
    art.plain.setAlphaf(smoothstep(0.5, 0.8, open));
    canvas.translate(0, -8);
    drawStill(canvas, art.stamens, art.plain);
    art.plain.setAlphaf(1);
  }
  canvas.restore();
}

/** In the water up to its chin, or on the flower. */
function drawFrog(canvas: SkCanvas, { frog, bowls: [bowl], time, still }: Table, art: BowlArt) {
  'worklet';
  if (!frog.here || frog.under > 0.98) return;
  const middle = waterOf(1).deep * STEEP;
  const up = smoothstep(0, 1, frog.up);
  const bobs = still ? 0 : 2 * bowl.tone * Math.sin(8 * time);
  const x = lerp(84 * Math.cos(frog.angle), 0, up);
  const y = middle + lerp(84 * LEAN * Math.sin(frog.angle), -34, up) - 60 * up * (1 - up) + bobs;
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(1.15, 1.15);
  if (up < 0.1) {
    // What lies under the water is cut off by it.
    canvas.clipRect({ x: -30, y: -40, width: 60, height: 40 }, ClipOp.Intersect, true);
    canvas.translate(0, 26 * frog.under);
  }
  drawStill(canvas, art.frog, art.plain);
  canvas.restore();
  if (up < 0.1) {
    putSprite(art.drops, 2, x, y, 0.8 + 0.3 * frog.under, 0.6);
    drawSprites(canvas, art.drops);
  }
}

function drawJug(canvas: SkCanvas, { jug, pours, water }: Bowl, shaken: number, art: BowlArt) {
  'worklet';
  const t = smoothstep(0, 1, jug);
  const x = lerp(JUG_HOME.x, 44, t);
  const y = lerp(JUG_HOME.y, -96, t) - 40 * t * (1 - t);
  if (pours && jug === 1) {
    const { deep } = waterOf(water);
    canvas.drawLine(7, -112, -3, deep * STEEP, art.stream);
    putSprite(art.drops, 2, -3, deep * STEEP, 0.55, 0.9);
    putSprite(art.drops, 2, -3, deep * STEEP, 0.95, 0.5);
    drawSprites(canvas, art.drops);
  }
  if (jug < 1) {
    canvas.save();
    canvas.translate(JUG_HOME.x + 12, JUG_HOME.y - 2);
    canvas.scale(1, 0.45);
    drawSoft(canvas, 0, 0, 66, 0.9 * (1 - t), art.shade);
    canvas.restore();
  }
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(-64 * smoothstep(0.4, 1, jug) + 5 * shaken, 0, jug > 0 ? -40 : 20);
  drawStill(canvas, art.jug, art.plain);
  canvas.restore();
}

/** The tone runs out over the floor, the wider the stronger it is. */
function drawHum(canvas: SkCanvas, { tone, time }: Bowl, art: BowlArt) {
  'worklet';
  if (tone < 0.02) return;
  canvas.save();
  canvas.translate(0, (BOWL.high + 20) * STEEP);
  canvas.scale(1, LEAN);
  for (let n = 0; n < 3; n++) {
    const t = (0.34 * time + n / 3) % 1;
    drawRing(canvas, 0, 0, 196 + (60 + 130 * tone) * t, 0.33 * Math.sqrt(tone) * Math.min(1, 5 * t) * (1 - t) ** 1.5, art.hum);
  }
  canvas.restore();
}

function isBehind({ angle, hand }: Bowl) {
  'worklet';
  return Math.sin(angle) < 0 && hand > 0.5;
}

export function drawTable(canvas: SkCanvas, table: Table, _: PlayArea, art: BowlArt) {
  'worklet';
  const { place, bowls, lilies, joined, time, still } = table;
  const [bowl] = bowls;
  art.plain.setAlphaf(1);
  drawStill(canvas, art.room, art.plain);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  for (let n = 0; n < SMALL.length; n++) {
    const small = bowls[n + 1];
    canvas.save();
    canvas.translate(SMALL[n].x, SMALL[n].y);
    canvas.scale(SMALL[n].size, SMALL[n].size);
    if (isBehind(small)) drawMallet(canvas, small, still, art, SMALL[n]);
    if (small.tone > 0.01 || small.water > 0) drawSinging(canvas, small, still, art, lilies[n] ? 1 : 0);
    else drawStill(canvas, art.bowl, art.plain);
    if (lilies[n]) drawLily(canvas, lilies[n], 1, art);
    canvas.restore();
  }
  const shaken = table.shaken * (still ? 0.5 : Math.sin(41 * time));
  if (bowl.jug === 0) drawJug(canvas, bowl, shaken, art);
  const behind = isBehind(bowl);
  // There is one mallet, unless two hands want one each.
  const away = bowl.hand === 0 && bowls.some(({ hand }) => hand > 0);
  if (!still) drawHum(canvas, bowl, art);
  if (behind) drawMallet(canvas, bowl, still, art, LARGE);
  drawSinging(canvas, bowl, still, art, bowl.flower);
  if (!still) drawWater(canvas, bowl, art);
  if (bowl.flower > 0) drawLily(canvas, { petals: petalsOf(bowl), joined }, bowl.flower, art);
  drawFrog(canvas, table, art);
  if (!behind && !away) drawMallet(canvas, bowl, still, art, LARGE);
  for (let n = 0; n < SMALL.length; n++) {
    const small = bowls[n + 1];
    if (small.hand === 0 || isBehind(small)) continue;
    canvas.save();
    canvas.translate(SMALL[n].x, SMALL[n].y);
    canvas.scale(SMALL[n].size, SMALL[n].size);
    drawMallet(canvas, small, still, art, SMALL[n]);
    canvas.restore();
  }
  if (bowl.jug > 0) drawJug(canvas, bowl, 0, art);
  for (let n = 0; n < table.flies.length; n++) drawDragonfly(canvas, table.flies[n], n, still, art.fly);
  canvas.restore();
}
