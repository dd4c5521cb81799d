import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, SMOOTH, type Still } from '@/kit/canvas/still';
import { lerp, smoothstep } from '@/kit/numbers/random';
import { cellImage, drawGlassBack, drawGlassFront, look, PEARLS } from './glass';
import { BEAD, BEADS } from './grains';
import { type Places, triedAt } from './places';
import { paintRoom } from './room';
import { BITS, BODY_TOP, bitPlaces, GLASS, LOCK, lockPlaces, pinX, socketX } from './sheet';
import { doorOf, hopOf, outOf, type Padlock } from './sim';

export type LockArt = {
  room: SkImage;
  lock: SkImage;
  bits: SkImage;
  parts: ReturnType<typeof lockPlaces>;
  pieces: ReturnType<typeof bitPlaces>;
  /** One for each lock: red, blue, gold. */
  tints: SkPaint[];
  plain: SkPaint;
  shade: SkPaint;
  glow: SkPaint;
  pearls: SkPaint;
  /** Of marbles that a hint only means. */
  ghost: SkPaint;
  glassBack: Still;
  glassFront: Still;
  pool: SkRSXform[];
  dark: boolean;
};

/** The same red clay in another colour; what is white stays white. */
const MIXES = [
  [1, 0, 0, 0, 1, 0, 0, 0, 1],
  [0.2, 0.8, 0, 0.42, 0.58, 0, 0.78, 0, 0.22],
  [1, 0, 0, 0.62, 0.38, 0, 0, 0.3, 0.7],
];

export async function paintLock(places: Places, dark: boolean): Promise<LockArt> {
  const [lock, bits] = await Promise.all([loadImage(artPictures['mastermind-lock']), loadImage(artPictures['mastermind-bits'])]);
  const lamp = dark ? [0.76, 0.71, 0.68] : [1, 1, 1];
  const tints = MIXES.map((mix) => {
    const paint = newPaint();
    const rows = lamp.flatMap((light, n) => [...mix.slice(3 * n, 3 * n + 3).map((part) => part * light), 0, 0]);
    paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 0, 1, 0]));
    return paint;
  });
  const ghost = newPaint();
  ghost.setAlphaf(0.5);
  const box = [-10, -14, GLASS.columns * GLASS.cell + 20, GLASS.rows * GLASS.cell + 28] as const;
  return {
    room: paintRoom(places, dark),
    lock,
    bits,
    parts: lockPlaces(),
    pieces: bitPlaces(),
    tints,
    plain: tints[0],
    shade: softLight(dark ? '#040804' : '#1C2A16'),
    glow: softLight('#FFF2C8'),
    pearls: newPaint(),
    ghost,
    glassBack: paintStill(box, drawGlassBack),
    glassFront: paintStill(box, drawGlassFront),
    pool: Array.from({ length: 200 }, () => Skia.RSXform(1, 0, 0, 0)),
    dark,
  };
}

export function freeLock({ room, lock, bits, glassBack, glassFront }: LockArt) {
  'worklet';
  for (const image of [room, lock, bits, glassBack.image, glassFront.image]) image.dispose();
}

function put(canvas: SkCanvas, image: SkImage, from: SkHostRect, x: number, y: number, width: number, height: number, paint: SkPaint) {
  'worklet';
  canvas.drawImageRectOptions(image, from, { x, y, width, height }, FilterMode.Linear, MipmapMode.Linear, paint);
}

/** Around its middle. */
function drawMarble(canvas: SkCanvas, art: LockArt, colour: number, x: number, y: number, size: number) {
  'worklet';
  put(canvas, art.bits, art.pieces.marbles[colour], x - size / 2, y - size / 2, size, size, art.plain);
}

/** Peppermints of other days wait at the bottom of the last lock, in a heap. */
function drawMints(canvas: SkCanvas, { stage, mints, open }: Padlock, art: LockArt) {
  'worklet';
  if (stage < 2) return;
  // The one of today has been counted already.
  const count = Math.min(11, mints - (open >= 0 ? 1 : 0));
  const { x, y, high } = LOCK.body;
  for (let n = 0; n < count; n++) {
    const row = n < 5 ? 0 : n < 9 ? 1 : 2;
    const inRow = n - [0, 5, 9][row];
    const [px, py] = [x - 78 + 39 * inRow + 19.5 * row, y + high - 42 - 31 * row];
    drawLight(canvas, px + 4, py + 6, 24, 0.5, art.shade);
    canvas.save();
    canvas.rotate(67 * n, px, py);
    put(canvas, art.bits, art.pieces.mint, px - 21, py - 21, 42, 42, art.plain);
    canvas.restore();
  }
}

/** How low the one of today lies: on the others. */
const restOf = (mints: number) => {
  'worklet';
  return LOCK.height - 20 - (mints > 1 ? 28 : 0) - (mints > 6 ? 22 : 0);
};

type Inner = { bow: number; door: number };

/** One lock in its own points. With an open front it shows what is in it. */
function drawPadlock(canvas: SkCanvas, art: LockArt, paint: SkPaint, { bow, door }: Inner, front: () => void, within: () => void) {
  'worklet';
  const { width, height } = LOCK;
  const high = height - BODY_TOP;
  const { x, y, radius, thick } = LOCK.bow;
  canvas.save();
  // Sprung open it leans back on one leg.
  const lean = Math.max(0, bow - 18);
  canvas.rotate(0.42 * lean, x + radius, y + 80);
  put(canvas, art.lock, art.parts.bow, x - 80, y - radius - thick - 1 - bow, 160, high, art.plain);
  canvas.restore();
  if (door > 0) {
    put(canvas, art.lock, art.parts.inside, 0, BODY_TOP, width, high, paint);
    within();
  }
  if (door < 1) {
    canvas.save();
    // It swings on its left edge, towards us.
    const turn = Math.cos(door * 1.5);
    canvas.translate(7, 0);
    canvas.skew(0, -0.16 * Math.sin(door * 1.5));
    canvas.scale(turn, 1);
    canvas.translate(-7, 0);
    put(canvas, art.lock, art.parts.body, 0, BODY_TOP, width, high, paint);
    front();
    canvas.restore();
  }
}

function drawFront(canvas: SkCanvas, world: Padlock, art: LockArt) {
  'worklet';
  const { sockets, sinks, pins, lit } = world;
  for (let n = 0; n < lit.length; n++) {
    if (sockets[n] >= 0) continue;
    put(canvas, art.bits, art.pieces.marbles[lit[n]], socketX(n) - 21, LOCK.sockets.y - 21, 42, 42, art.ghost);
  }
  for (let n = 0; n < 4; n++) {
    if (sockets[n] < 0) continue;
    const way = sinks[n];
    const size = 45 * (1 + 0.16 * (1 - way) * Math.cos(11 * way));
    drawLight(canvas, socketX(n) + 5, LOCK.sockets.y + 8, 25, 0.5, art.shade);
    drawMarble(canvas, art, sockets[n], socketX(n), LOCK.sockets.y, size);
  }
  if (pins.length === 0) return;
  const { slot, body } = LOCK;
  canvas.save();
  canvas.clipRect({ x: body.x - slot.half, y: slot.y - slot.high + 1, width: 2 * slot.half, height: 2 * slot.high - 3 }, 1, true);
  for (let n = 0; n < pins.length; n++) {
    const { clack, y, falls } = pins[n];
    if (falls > 0) continue;
    put(canvas, art.bits, clack ? art.pieces.clack : art.pieces.tick, pinX(n) - 12, slot.y - 14 + y, 24, 30, art.plain);
  }
  canvas.restore();
}

const nothing = () => {
  'worklet';
};
const CLOSED = { bow: 0, door: 0 };

function drawLocks(canvas: SkCanvas, world: Padlock, art: LockArt) {
  'worklet';
  const { places, stage, bow, jolt, mint } = world;
  const { x, y, scale } = places.lock;
  const door = doorOf(world);
  const out = outOf(world);
  const small = 0.46;
  // The next one hops out, and grows; the shell stays behind and sinks away.
  const size = lerp(small, stage < 2 ? 1 : 0.72, out);
  const inner = () => {
    'worklet';
    canvas.save();
    const { x: cx, y: cy, high } = LOCK.body;
    canvas.translate(cx, lerp(cy + high - 16, stage < 2 ? LOCK.height : restOf(world.mints), out) - 70 * hopOf(out));
    canvas.scale(size, size);
    drawLight(canvas, 16, -20, 150, 0.6, art.shade);
    if (stage < 2) {
      canvas.translate(-LOCK.width / 2, -LOCK.height);
      drawPadlock(canvas, art, art.tints[stage + 1], CLOSED, nothing, nothing);
    } else {
      const rock = mint < 0 ? 0 : 16 * Math.exp(-2.4 * mint) * Math.sin(9 * mint);
      drawLight(canvas, 0, -130, 260 * out, 0.7 * out, art.glow);
      canvas.rotate(rock + 40 * (1 - out), 0, -120);
      put(canvas, art.bits, art.pieces.mint, -118, -238, 236, 236, art.plain);
    }
    canvas.restore();
  };
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  canvas.translate(jolt.x, 0);
  canvas.save();
  const gone = stage < 2 ? smoothstep(0.15, 0.95, out) : 0;
  if (gone > 0) {
    canvas.translate(-330 * gone, 30 * gone);
    canvas.rotate(-24 * gone, 0, LOCK.height);
  }
  const state = { bow: bow.up, door };
  const front = () => {
    'worklet';
    drawFront(canvas, world, art);
  };
  const within = () => {
    'worklet';
    drawMints(canvas, world, art);
    if (out === 0) inner();
  };
  drawPadlock(canvas, art, art.tints[stage], state, front, within);
  canvas.restore();
  if (out > 0) inner();
  canvas.restore();
}

function drawGlass(canvas: SkCanvas, world: Padlock, art: LockArt) {
  'worklet';
  const { places, grains, turned, few } = world;
  const { x, y, scale } = places.glass;
  const [wide, high] = [GLASS.columns * GLASS.cell, GLASS.rows * GLASS.cell];
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  if (turned < 1) {
    const way = turned * turned * (3 - 2 * turned);
    canvas.translate(0, -30 * Math.sin(Math.PI * way));
    canvas.rotate(180 * way - 180, wide / 2, high / 2);
  }
  drawStill(canvas, art.glassBack, art.plain);
  if (world.shown !== grains.moves) {
    world.shown = grains.moves;
    world.sugar?.dispose();
    world.sugar = cellImage(grains.cells, world.pixels) ?? undefined;
  }
  if (world.sugar) {
    const cells = world.sugar.makeShaderOptions(look.tile, look.tile, look.filter, look.mipmap);
    const shader = PEARLS.makeShaderWithChildren([art.dark ? 1 : 0, few], [cells]);
    art.pearls.setShader(shader);
    canvas.drawRect({ x: 0, y: 0, width: wide, height: high }, art.pearls);
    shader.dispose();
    cells.dispose();
  }
  // The last ones swell, so that one can count them.
  const bead = BEAD * (0.3 + 0.7 * few * (1 + 0.5 * Math.sin(Math.PI * few)));
  if (few > 0) {
    for (let n = 0; n < Math.min(grains.above, BEADS.length); n++)
      put(canvas, art.bits, art.pieces.pearl, BEADS[n].x - bead / 2, BEADS[n].y - bead / 2, bead, bead, art.plain);
  }
  drawStill(canvas, art.glassFront, art.plain);
  canvas.restore();
}

/** What was tried, small, with its pins beside it: all in one call. */
function drawTries(canvas: SkCanvas, { places, tries }: Padlock, art: LockArt) {
  'worklet';
  const { pieces, pool } = art;
  const sprites: SkHostRect[] = [];
  const forms: SkRSXform[] = [];
  for (let n = Math.max(0, tries.length - 16); n < tries.length; n++) {
    const { marbles, clacks, ticks, since } = tries[n];
    if (since <= 0) continue;
    const { x, y, size, inRow } = triedAt(places, n, tries.length);
    // Four shades, four marbles, and up to four pins.
    for (let k = 0; k < 8 + clacks + ticks && forms.length < pool.length; k++) {
      const at = k % 4;
      const pin = k - 8;
      const starts = k < 8 ? 0.07 * at : 0.3 + 0.06 * pin;
      const come = smoothstep(starts, starts + (k < 8 ? 0.26 : 0.15), since);
      if (come === 0) continue;
      let from = pieces.shade;
      let [px, py, scale] = [x + (at + 0.66) * 1.04 * size, y + 0.2 * size, (come * size) / 44];
      if (k >= 8) {
        from = pin < clacks ? pieces.clack : pieces.tick;
        [px, py, scale] = inRow
          ? [x + (4.68 + 0.52 * pin) * size, y, (1.15 * come * size) / 34]
          : [x + (4.6 + 0.5 * (pin % 2)) * size, y + (pin < 2 ? -0.24 : 0.24) * size, (0.74 * come * size) / 34];
      } else if (k >= 4) {
        from = pieces.marbles[marbles[at]];
        [px, py, scale] = [x + (at + 0.5) * 1.04 * size, y - 0.5 * size * hopOf(come), ((0.3 + 0.7 * come) * size) / 44];
      }
      const form = pool[forms.length];
      scale /= BITS.detail;
      form.set(scale, 0, px - (from.width * scale) / 2, py - (from.height * scale) / 2);
      forms.push(form);
      sprites.push(from);
    }
  }
  if (forms.length) canvas.drawAtlas(art.bits, sprites, forms, art.plain, undefined, undefined, SMOOTH);
}

/** The picture of the grains goes with its world. */
export function freeSugar({ sugar }: Padlock) {
  'worklet';
  sugar?.dispose();
}

export function drawCodeBreaker(canvas: SkCanvas, world: Padlock, _area: unknown, art: LockArt) {
  'worklet';
  const { places, held, flights } = world;
  const { width, height, tray, marble } = places;
  canvas.drawImageRectOptions(
    art.room,
    { x: 0, y: 0, width: art.room.width(), height: art.room.height() },
    { x: 0, y: 0, width, height },
    FilterMode.Linear,
    MipmapMode.None,
  );
  drawTries(canvas, world, art);
  for (let n = 0; n < 6; n++) drawMarble(canvas, art, n, tray[n].x, tray[n].y, marble);
  drawGlass(canvas, world, art);
  drawLocks(canvas, world, art);
  for (const { colour, x, y, toX, toY, socket, way } of flights) {
    const on = Math.max(0, way);
    const ease = on * on * (3 - 2 * on);
    const end = socket < 0 ? marble : 45 * places.lock.scale;
    drawMarble(canvas, art, colour, lerp(x, toX, ease), lerp(y, toY, ease) - 26 * hopOf(ease), lerp(1.1 * marble, end, ease));
  }
  if (!held) return;
  drawLight(canvas, held.x + 12, held.y + 6, 0.75 * marble, 0.5, art.shade);
  drawMarble(canvas, art, held.colour, held.x, held.y - 30, 1.16 * marble);
}
