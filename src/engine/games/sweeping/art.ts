import {
  AlphaType,
  ColorType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRSXform,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, channels, colourShare, evenly, fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01, rng, smoothstep } from '@/kit/numbers/random';
import { shimmerAfter } from '../../shared/rest/shimmer';
import type { Looks } from '../../shared/stage/useToy';
import { type Film, newFilm, refreshFilm } from '../../shared/wiping/film';
import { FLOORS, type Floor, paintBit, paintFloor } from './floors';
import { paintGifts } from './gifts';
import { BIN, BROOM, FLOOR, MOUSE, PAN } from './looks';
import { lineOf, mouseAt, swellOf } from './sim';
import {
  ALL,
  almostDone,
  BIN_AT,
  bitsLeft,
  HALF,
  IN_PAN,
  IN_STRAW,
  type Kept,
  ON_FLOOR,
  type Place,
  SILL,
  VEIL,
  type World,
} from './world';

export type SweepingArt = {
  room: Still;
  shine: Still;
  veil: Film;
  grains: Dots;
  /** One for each grain, then one for the shadow of each, and one for what the mouse holds. */
  places: Dots['places'];
  /** Where each grain was drawn last: x, y, height and turn. What lies still keeps its place. */
  drawn: Float32Array;
  /** Whether they shimmered then, so that all have to be placed again. */
  called: boolean;
  kinds: SkHostRect[];
  straws: Dots;
  broom: { image: SkImage; frames: SkRect[]; place: SkRect };
  pan: Still;
  bin: Still;
  mouse: { image: SkImage; frames: SkRect[]; place: SkRect };
  plain: SkPaint;
  ground: SkPaint;
  day: SkPaint;
  eye: SkPaint;
  gifts: Still[];
  /** A dark cellar, with a hole where the lantern is. */
  night?: Still;
  glint: Soft;
  fresh: boolean;
};

const VEIL_SHADER = compile(`
uniform shader coat; uniform shader chance;
uniform float4 dust;
half4 main(float2 p) {
  float much = float(coat.eval(p / ${VEIL.cell.toFixed(1)}).r);
  float fine = float(chance.eval(p * 2.1).r) + 0.7 * float(chance.eval(p * 0.23).g) + 0.6 * float(chance.eval(p * 0.06 + 9.0).b);
  float cover = dust.a * much * smoothstep(0.35, 1.9, fine + 0.5 * much - 0.25);
  return half4(half3(dust.rgb * cover), half(cover));
}`);

const BIT = 16;
const SHARPER = 4;
const VARIANTS = 4;
const STRAWS = 54;

function paintRoom({ width, height }: PlayArea, { x, y, scale }: Place, floor: Floor) {
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.translate(x, y);
      canvas.scale(scale, scale);
      const wide = width / 2 / scale + 2;
      const [top, bottom] = [-HALF.height, HALF.height + 2];
      const over = -y / scale;
      paintFloor(canvas, floor, wide, top, bottom);
      // light falls from the left, and is gone in the far corner
      canvas.drawRect(
        Skia.XYWHRect(-wide, top, 2 * wide, bottom - top),
        across(
          [-wide, top],
          [wide, bottom],
          [
            [0, '#FFFFFF', 0.16],
            [0.45, '#FFFFFF', 0],
            [1, '#101A40', 0.24],
          ],
        ),
      );
      canvas.drawRect(
        Skia.XYWHRect(-wide, top, 2 * wide, 26),
        across(
          [0, top],
          [0, top + 26],
          [
            [0, '#101A40', 0.42],
            [1, '#101A40', 0],
          ],
        ),
      );
      // the sill at which one stands
      canvas.drawRect(Skia.XYWHRect(-wide, SILL + 5, 2 * wide, bottom - SILL), fill('#101A40', 0.2));
      canvas.drawRect(Skia.XYWHRect(-wide, SILL + 12, 2 * wide, 7), fill('#101A40', 0.35, 3));
      canvas.drawRect(
        Skia.XYWHRect(-wide, SILL + 5, 2 * wide, 9),
        across([0, SILL + 5], [0, SILL + 14], evenly(['#F4E3C4', '#D9B98A', '#A98455'])),
      );
      canvas.drawLine(-wide, SILL + 6, wide, SILL + 6, line('#FFFFFF', 1, 0.7));
      // the wall, and its skirting
      canvas.drawRect(Skia.XYWHRect(-wide, over, 2 * wide, top - over), across([-wide, over], [wide, top], evenly(floor.wall)));
      const high = 30;
      canvas.drawRect(Skia.XYWHRect(-wide, top - high - 5, 2 * wide, 8), fill('#101A40', 0.22, 3));
      canvas.drawRect(
        Skia.XYWHRect(-wide, top - high, 2 * wide, high),
        across([0, top - high], [0, top], evenly(['#F6F8FF', '#DCE3F5', '#B3BFDE'])),
      );
      canvas.drawLine(-wide, top - high + 7, wide, top - high + 7, line('#8C9AC2', 1.2, 0.7));
      canvas.drawLine(-wide, top - high + 8.3, wide, top - high + 8.3, line('#FFFFFF', 1.1, 0.9));
      // somebody lives here
      const hole = Skia.Path.MakeFromSVGString(`M-128 ${top} L-128 ${top - 11} A9 9 0 0 1 -110 ${top - 11} L-110 ${top} Z`);
      if (hole) {
        canvas.drawPath(hole, line('#8C9AC2', 2.4, 0.7));
        canvas.drawPath(hole, fill('#141A33'));
      }
    },
    2,
  );
}

/** The window, mirrored in a clean floor. */
const paintShine = (dark: boolean) =>
  paintStill(
    [-HALF.width - 40, -HALF.height, FLOOR.width + 80, FLOOR.height],
    (canvas) => {
      canvas.translate(-120, -HALF.height + 70);
      canvas.skew(-0.32, 0);
      for (const column of [0, 1, 2])
        for (const row of [0, 1])
          canvas.drawRRect(
            Skia.RRectXY(Skia.XYWHRect(column * 92, row * 208, 80, 194), 5, 5),
            (() => {
              const pane = across(
                [0, row * 208],
                [0, row * 208 + 194],
                [
                  [0, dark ? '#BFD0FF' : '#FFFFFF', dark ? 0.2 : 0.62],
                  [1, dark ? '#BFD0FF' : '#FFFFFF', dark ? 0.05 : 0.12],
                ],
              );
              pane.setMaskFilter(Skia.MaskFilter.MakeBlur(0, 4.5, true));
              return pane;
            })(),
          );
    },
    0.75,
  );

function chanceOf() {
  const size = 96;
  const pixels = new Uint8Array(4 * size * size).fill(255);
  const draw = rng(11);
  for (let at = 0; at < pixels.length; at += 4) for (let i = 0; i < 3; i++) pixels[at + i] = 255 * draw();
  const format = { width: size, height: size, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  const image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * size);
  if (!image) throw new Error('There is no image of the dust');
  return image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);
}

/** Four of each kind, and in the last row their shadows. */
const paintBits = (floor: Floor) =>
  paintStill(
    [0, 0, BIT * VARIANTS, BIT * 5],
    (canvas) => {
      for (let kind = 0; kind < 5; kind++)
        for (let variant = 0; variant < VARIANTS; variant++) {
          canvas.save();
          canvas.translate(BIT * (variant + 0.5), BIT * (kind + 0.5));
          if (kind < 4) paintBit(canvas, floor, kind, variant);
          else
            canvas.drawOval(
              oval(0, 0, [4.2, 2.6, 5.4, 1.2][variant], [2.4, 2.2, 4.2, 1][variant]),
              fill('#101A40', variant === 2 ? 0.3 : 0.55, 0.9),
            );
          canvas.restore();
        }
    },
    SHARPER,
  ).image;

const paintStraws = () =>
  paintStill(
    [0, 0, 32, 20],
    (canvas) => {
      for (let i = 0; i < 4; i++) {
        const stalk = Skia.Path.MakeFromSVGString(`M${i * 8 + 1.6} 0 L${i * 8 + 6.4} 0 L${i * 8 + 4.9} 18.6 L${i * 8 + 3.1} 18.6 Z`);
        const tones = [
          ['#F9D27C', '#E0AE54'],
          ['#FFE09A', '#E8B75C'],
          ['#EDBF63', '#C99440'],
          ['#F6CB72', '#D9A24A'],
        ][i];
        if (stalk) canvas.drawPath(stalk, across([i * 8, 0], [i * 8 + 8, 18], evenly(tones)));
        canvas.drawLine(i * 8 + 4, 1, i * 8 + 4, 17, line('#A8762E', 0.5, 0.6));
      }
    },
    SHARPER,
  ).image;

const paintNight = () =>
  paintStill(
    [-800, -1300, 1600, 2600],
    (canvas) =>
      canvas.drawPaint(
        around([0, 0], 250, [
          [0, '#0B0A1C', 0],
          [0.25, '#0B0A1C', 0.03],
          [0.45, '#0B0A1C', 0.2],
          [0.65, '#0B0A1C', 0.52],
          [0.84, '#0B0A1C', 0.8],
          [1, '#0B0A1C', 0.88],
        ]),
      ),
    0.2,
  );

const room = (count: number) => Array.from({ length: count }, () => Skia.RSXform(1, 0, 0, 0));

const NAMES = ['sweeping-broom', 'sweeping-pan', 'sweeping-bin', 'sweeping-mouse'] as const;

export async function paintSweeping(place: Place, { dark, area }: Looks, kept: Kept): Promise<SweepingArt> {
  const [broom, pan, bin, mouse] = await Promise.all(NAMES.map((name) => loadImage(artPictures[name])));
  const floor = FLOORS[kept.floor % FLOORS.length];
  const dim = dark ? colourShare(0.5, 0.53, 0.68) : null;
  const glow = dark ? colourShare(0.72, 0.74, 0.86) : null;
  const paint = (filter = glow) => {
    const one = newPaint();
    one.setColorFilter(filter);
    return one;
  };
  const veil = newFilm(VEIL_SHADER, [...channels(floor.dust).map((channel) => channel / 255), 0.86], [chanceOf()]);
  veil.paint.setColorFilter(dim);
  const { x, y, width, height, detail } = BROOM;
  const [w, h] = [width * detail, height * detail];
  return {
    room: paintRoom(area, place, floor),
    shine: paintShine(dark),
    veil,
    grains: { image: paintBits(floor), sprites: [], places: [], paint: paint() },
    places: room(2 * ALL + 1),
    drawn: new Float32Array(4 * ALL).fill(Number.NaN),
    called: false,
    kinds: Array.from({ length: 5 * VARIANTS }, (_, i) =>
      Skia.XYWHRect((i % VARIANTS) * BIT * SHARPER, Math.floor(i / VARIANTS) * BIT * SHARPER, BIT * SHARPER, BIT * SHARPER),
    ),
    straws: {
      image: paintStraws(),
      sprites: Array.from({ length: STRAWS }, (_, i) => Skia.XYWHRect(((i * 7) % 4) * 8 * SHARPER, 0, 8 * SHARPER, 19 * SHARPER)),
      places: room(STRAWS),
      paint: paint(),
    },
    broom: {
      image: broom,
      frames: Array.from({ length: BROOM.turns }, (_, i) => Skia.XYWHRect((i % BROOM.across) * w, Math.floor(i / BROOM.across) * h, w, h)),
      place: Skia.XYWHRect(x, y, width, height),
    },
    pan: stillOf(pan, [PAN.x, PAN.y, PAN.width, PAN.height]),
    bin: stillOf(bin, [BIN.x, BIN.y, BIN.width, BIN.height]),
    mouse: {
      image: mouse,
      frames: [0, 1].map((i) => Skia.XYWHRect(i * MOUSE.width * MOUSE.detail, 0, MOUSE.width * MOUSE.detail, MOUSE.height * MOUSE.detail)),
      place: Skia.XYWHRect(MOUSE.x, MOUSE.y, MOUSE.width, MOUSE.height),
    },
    plain: paint(),
    ground: paint(dim),
    day: newPaint(),
    eye: fill('#FFE9B0'),
    gifts: paintGifts(kept.floor + 1),
    night: floor.name === 'cellar' ? paintNight() : undefined,
    glint: newSoft('#FFF2C4', 40),
    fresh: true,
  };
}

function lay(place: SkRSXform, x: number, y: number, size: number, turn: number) {
  'worklet';
  const [cos, sin] = [(size * Math.cos(turn)) / SHARPER, (size * Math.sin(turn)) / SHARPER];
  const half = (BIT * SHARPER) / 2;
  place.set(cos, sin, x - cos * half + sin * half, y - sin * half - cos * half);
}

/** Grains that lie in one place: their shadows, then the low ones, then what lies on top. */
function drawGrains(canvas: SkCanvas, world: World, art: SweepingArt, place: number) {
  'worklet';
  const { x, y, z, kind, where, spin, stuck, hand } = world;
  const { grains, places, kinds, drawn } = art;
  const waits = place === ON_FLOOR && world.phase === 'sweeping' ? shimmerAfter(hand.idle, world.place.still) : 0;
  const bits = waits > 0 ? bitsLeft(world) : 0;
  const call = almostDone(bits) ? waits : 0;
  // first what rolls, and only then the dust
  if (call > 0)
    for (let i = 0; i < ALL; i++)
      if (where[i] === place && (bits ? kind[i] < 3 : i % 8 === 0 || world.left < 12))
        drawSoft(canvas, x[i], y[i], bits ? 24 : 16, (bits ? 0.9 : 0.6) * call, art.glint);
  const all = call > 0 || (art.called && place === ON_FLOOR);
  if (place === ON_FLOOR) art.called = call > 0;
  let high = 0;
  for (let i = 0; i < ALL; i++) {
    if (where[i] !== place) continue;
    const up = z[i];
    if (up > high) high = up;
    const at = 4 * i;
    if (all || drawn[at] !== x[i] || drawn[at + 1] !== y[i] || drawn[at + 2] !== up || drawn[at + 3] !== spin[i]) {
      drawn[at] = x[i];
      drawn[at + 1] = y[i];
      drawn[at + 2] = up;
      drawn[at + 3] = spin[i];
      const bit = kind[i] < 3;
      // the light on a bead stays where it is
      const turn = world.rule === 'glides' && kind[i] === 0 ? 0 : spin[i];
      const size = (bit ? 1.22 : stuck[i] ? 1.3 : 0.95) + 0.004 * up + (bit ? 0.5 : bits ? 0 : 1) * call;
      lay(places[i], x[i], y[i] - 0.62 * up, size, turn);
      if (bit) lay(places[ALL + i], x[i] + 1 + 0.35 * up, y[i] + 1.9 + 0.25 * up, 1.2, kind[i] ? 0 : spin[i]);
    }
    if (kind[i] === 3 || (place !== ON_FLOOR && i % 4)) continue;
    grains.sprites.push(kinds[4 * VARIANTS + kind[i]]);
    grains.places.push(places[ALL + i]);
  }
  const layers = high < 4 ? 1 : high < 10 ? 2 : 3;
  for (let layer = 0; layer < layers; layer++) {
    for (let i = 0; i < ALL; i++) {
      // in the pan dust sinks to the ground
      if (where[i] !== place || (place === IN_PAN && kind[i] === 3) || (z[i] < 4 ? 0 : z[i] < 10 ? 1 : 2) !== layer) continue;
      grains.sprites.push(kinds[kind[i] * VARIANTS + (i % VARIANTS)]);
      grains.places.push(places[i]);
    }
  }
  drawDots(canvas, grains);
  grains.sprites.length = 0;
  grains.places.length = 0;
}

function drawBroom(canvas: SkCanvas, { broom, time }: World, art: SweepingArt) {
  'worklet';
  const { straws, plain } = art;
  const { x, y, turn, lift, lagX, lagY, fromX, fromY } = broom;
  const up = 16 * lift;
  const line = lineOf(turn);
  const { frames, image, place } = art.broom;
  const step = Math.PI / frames.length;
  const frame = ((Math.round(turn / step) % frames.length) + frames.length) % frames.length;
  canvas.save();
  canvas.translate(x + fromX * lift, y + fromY * lift - up);
  canvas.save();
  // the handle leads, the straw follows
  canvas.skew(clamp(0.012 * lagX, -0.16, 0.16), 0);
  canvas.drawImageRectOptions(image, frames[frame], place, FilterMode.Linear, MipmapMode.Linear, plain);
  canvas.restore();
  // the last of the straw: each for itself, and it trails
  for (let i = 0; i < STRAWS; i++) {
    // every other one behind those before it
    const at = (2 * ((i * 2) % (STRAWS - 1))) / (STRAWS - 1) - 1;
    const loose = 0.7 + 0.6 * hash01(i + 3);
    const [fromX, fromY] = [0.72 * at * line.x, 0.72 * at * line.y - 15 - 2 * (i % 2)];
    const sway = 0.5 * Math.sin(time * 30 + i) * Math.min(1, Math.abs(lagX + lagY) * 0.1);
    const [toX, toY] = [at * line.x + lagX * loose + sway, at * line.y + lagY * loose + 2.4 * (hash01(i + 40) - 0.3)];
    const [dx, dy] = [toX - fromX, toY - fromY];
    // down its picture, from its root to its tip
    const [cos, sin] = [dy / 18.6 / SHARPER, -dx / 18.6 / SHARPER];
    straws.places[i].set(cos, sin, fromX - cos * 4 * SHARPER, fromY - sin * 4 * SHARPER);
  }
  drawDots(canvas, straws);
  canvas.restore();
}

function drawMouse(canvas: SkCanvas, { since, place: { still } }: World, art: SweepingArt) {
  'worklet';
  const { seen, there, x, y, way, step, holds } = mouseAt(since, still);
  if (!seen) return;
  const { image, frames, place } = art.mouse;
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(way, 1);
  art.plain.setAlphaf(there);
  canvas.drawImageRectOptions(image, frames[step], place, FilterMode.Linear, MipmapMode.Linear, art.plain);
  art.plain.setAlphaf(1);
  if (holds) {
    const held = art.places[2 * ALL];
    lay(held, 18, -5, 1.1, 1.2);
    art.grains.sprites.push(art.kinds[0]);
    art.grains.places.push(held);
    drawDots(canvas, art.grains);
    art.grains.sprites.length = 0;
    art.grains.places.length = 0;
  }
  canvas.restore();
}

export function drawSweeping(canvas: SkCanvas, world: World, _area: unknown, art: SweepingArt) {
  'worklet';
  const { place } = world;
  const { room: still, shine, veil, plain, pan, bin, day, eye } = art;
  plain.setAlphaf(1);
  canvas.drawImageRectOptions(still.image, still.whole, still.place, FilterMode.Linear, MipmapMode.None, art.ground);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  const { phase, since } = world;
  const clean = phase === 'sweeping' ? 0 : phase === 'full' ? smoothstep(0, 1.5, since) : 1;
  day.setAlphaf(0.62 + 0.38 * clean);
  // on a boat the light goes to and fro
  drawStamp(canvas, shine, -0.4 * swellOf(world), 0, 1, day);
  if (clean < 1) {
    if (world.stirred || art.fresh) refreshFilm(veil, { ...VEIL, cells: world.veil, sums: [] });
    world.stirred = false;
    art.fresh = false;
    veil.paint.setAlphaf(1 - clean);
    canvas.save();
    canvas.translate(-HALF.width, -HALF.height);
    // on a wide window the floor goes on beside it
    const beside = Math.max(0, place.x / place.scale - HALF.width);
    canvas.drawRect({ x: -beside, y: 0, width: FLOOR.width + 2 * beside, height: FLOOR.height }, veil.paint);
    canvas.restore();
  }
  // two eyes in the hole, now and then
  const out = phase === 'done' && mouseAt(since).seen;
  const open = !out && (Math.sin(world.time * 0.7) > 0.1 || phase === 'done') ? (world.time % 3.1 < 0.12 ? 0.15 : 1) : 0;
  if (open > 0)
    for (const side of [-1, 1])
      canvas.drawOval({ x: -119 + side * 3.6 - 1.3, y: -HALF.height - 8 - 1.6 * open, width: 2.6, height: 3.2 * open }, eye);
  // what she has fetched so far stands around her door
  const gifts = Math.min(art.gifts.length, world.floor + (phase === 'done' && since > 5.3 ? 1 : 0));
  for (let i = 0; i < gifts; i++) drawStamp(canvas, art.gifts[i], -119, -HALF.height, 1, plain);
  drawGrains(canvas, world, art, ON_FLOOR);
  const { x, y, lift, tilt } = world.pan;
  drawStamp(canvas, bin, BIN_AT.x, BIN_AT.y, 1, plain);
  if (phase === 'done') drawMouse(canvas, world, art);
  canvas.save();
  canvas.translate(x, y - 12 * lift);
  canvas.scale(1 + 0.05 * lift, (1 + 0.05 * lift) * (1 - 0.18 * tilt));
  drawStamp(canvas, pan, 0, 0, 1, plain);
  canvas.translate(-x, -y);
  drawGrains(canvas, world, art, IN_PAN);
  canvas.restore();
  if (art.night && clean < 1) {
    const { broom, hand } = world;
    const lost = almostDone(bitsLeft(world)) ? shimmerAfter(hand.idle, place.still) : 0;
    day.setAlphaf((1 - clean) * (1 - 0.6 * lost));
    drawStamp(canvas, art.night, broom.x + broom.fromX * broom.lift, broom.y + broom.fromY * broom.lift - 20, 1, day);
    drawSoft(canvas, broom.x, broom.y - 14, 150, 0.3 * (1 - clean), art.glint);
  }
  drawBroom(canvas, world, art);
  if (world.broom.hangs) drawGrains(canvas, world, art, IN_STRAW);
  canvas.restore();
}

export function freeSweeping({ room: still, shine, veil, grains, straws, broom, pan, bin, mouse, gifts, glint, night }: SweepingArt) {
  'worklet';
  night?.image.dispose();
  for (const { image } of [still, shine, grains, straws, broom, pan, bin, mouse, glint.spot, ...gifts]) image.dispose();
  veil.paint.dispose();
  for (const one of veil.textures) one.dispose();
}
