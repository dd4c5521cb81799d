import { ClipOp, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { channels, fill, newPaint, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, SHARP, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { mix } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';
import { BOWL, HAND_Y, landing, NEXT_X, type Place, POTS_X, ROW, SCALES } from './bowl';
import { type Fruit, KINDS } from './fruits';
import { GLASS_BOX, paintBack, paintBrim, paintFront } from './glass';
import { drawLadder, LADDER_BOX, paintLadder } from './ladder';
import { PARTS } from './parts';
import { POT_BOX, paintPot } from './pot';
import { paintTable, paintWall, ROOMS } from './room';
import { drawPointer, newPointer, type Pointer, paintScales, SCALES_BOX } from './scales';
import { FETCH, PLOP } from './sim';
import type { Plop, World } from './world';

export type BowlArt = {
  fruits: SkImage;
  wall: Still;
  table: Still;
  scales: Still;
  back: Still;
  front: Still;
  brim: Still;
  pot: Still;
  ladder: Still;
  /** Carries the light of the hour. */
  lit: SkPaint;
  over: SkPaint;
  /** For fruit that nobody has grown yet. */
  unknown: SkPaint;
  shadow: SkPaint;
  /** Each with its dark edge. */
  juice: { edge: SkPaint; wet: SkPaint }[];
  gleam: SkPaint;
  aim: SkPaint;
  pointer: Pointer;
};

/** In the evening a lamp lights the fruit, and less of it. */
const EVENING = [0.86, 0, 0, 0, 0, 0, 0.74, 0, 0, 0, 0, 0, 0.77, 0, 0, 0, 0, 0, 1, 0];

const SHAPE = [0, 0, 0, 0, 0.2, 0, 0, 0, 0, 0.08, 0, 0, 0, 0, 0.16, 0, 0, 0, 0.34, 0];

export async function paintBowl(dark: boolean, place: Place, area: PlayArea): Promise<BowlArt> {
  const mode = ROOMS[dark ? 'dark' : 'light'];
  const [fruits, boards] = await Promise.all([loadImage(artPictures['fruit-bowl-fruits']), loadImage(artPictures['fruit-bowl-table'])]);
  const detail = place.scale * Math.min(SHARP, 2);
  const lit = newPaint();
  if (dark) lit.setColorFilter(Skia.ColorFilter.MakeMatrix(EVENING));
  const unknown = newPaint();
  unknown.setColorFilter(Skia.ColorFilter.MakeMatrix(SHAPE));
  const tableTop = place.y - 64 * place.scale;
  const art = {
    fruits,
    wall: paintStill([0, 0, area.width, area.height], (canvas) => paintWall(canvas, area, mode), 0.5),
    table: paintStill(
      [0, tableTop, area.width, area.height - tableTop],
      (canvas) => paintTable(canvas, area, place, boards, mode),
      Math.min(SHARP, 1.25),
    ),
    scales: paintStill(SCALES_BOX, (canvas) => paintScales(canvas, mode.night), detail),
    back: paintStill(GLASS_BOX, paintBack, detail / 2),
    front: paintStill(GLASS_BOX, paintFront, detail),
    brim: paintStill([GLASS_BOX[0], BOWL.rim - 22, GLASS_BOX[2], 44], paintBrim, 1),
    pot: paintStill(POT_BOX, paintPot, detail),
    ladder: paintStill(LADDER_BOX, (canvas) => paintLadder(canvas, fruits, lit), detail),
    lit,
    over: newPaint(),
    unknown,
    shadow: softLight('#260E22', [
      [0, '#260E22', 0.62],
      [0.66, '#260E22', 0.6],
      [0.8, '#260E22', 0.34],
      [0.92, '#260E22', 0.1],
      [1, '#260E22', 0],
    ]),
    juice: KINDS.map(({ juice }) => ({ edge: fill(mix(channels(juice), channels('#7A1A22'), 0.26)), wet: fill(juice) })),
    gleam: fill('#FFFFFF', 0.75),
    aim: fill('#FFFFFF'),
    pointer: newPointer(),
  };
  boards.dispose();
  return art;
}

export function freeBowl({ fruits, wall, table, scales, back, front, brim, pot, ladder }: BowlArt) {
  'worklet';
  fruits.dispose();
  for (const { image } of [wall, table, scales, back, front, brim, pot, ladder]) image.dispose();
}

const DEGREES = 180 / Math.PI;

/** One fruit, with the shadow that it throws on what lies to its lower right. The skin turns, the light on it stays. */
function drawFruit(canvas: SkCanvas, art: BowlArt, kind: number, x: number, y: number, turn: number, size: number, squash: number) {
  'worklet';
  const { skin, light, place, crown, top } = PARTS[kind];
  const { radius } = KINDS[kind];
  const { fruits, lit, shadow } = art;
  canvas.save();
  canvas.translate(x, y + radius * size * squash);
  canvas.scale(size * (1 + 0.6 * squash), size * (1 - squash));
  drawLight(canvas, 0.1 * radius, 0.15 * radius, 1.24 * radius, 1, shadow);
  canvas.save();
  canvas.rotate(turn * DEGREES, 0, 0);
  canvas.drawImageRectOptions(fruits, skin, place, FilterMode.Linear, MipmapMode.None, lit);
  canvas.restore();
  canvas.drawImageRectOptions(fruits, light, place, FilterMode.Linear, MipmapMode.None, lit);
  canvas.rotate(turn * DEGREES, 0, 0);
  canvas.drawImageRectOptions(fruits, crown, top, FilterMode.Linear, MipmapMode.None, lit);
  canvas.restore();
}

/** How far from the middle something so large may be drawn, or the glass would cut it off. */
function reachAt(y: number, radius: number) {
  'worklet';
  return y < BOWL.rim ? 2 * BOWL.half : BOWL.half - radius;
}

/** From the lower right to the upper left, so that every shadow falls on what is already there. */
function drawHeap(canvas: SkCanvas, art: BowlArt, fruits: readonly Fruit[], still: boolean) {
  'worklet';
  const order = [...fruits].sort((a, b) => {
    'worklet';
    return b.x + b.y - a.x - a.y;
  });
  for (const { kind, x, y, turn, radius, squash, age, from } of order) {
    // What has just grown swells a little too far.
    const swell = from < KINDS[kind].radius && !still ? 1 + 0.16 * Math.exp(-9 * age) * Math.sin(22 * age) : 1;
    const reach = reachAt(y, swell * radius);
    drawFruit(canvas, art, kind, Math.max(-reach, Math.min(reach, x)), y, turn, (swell * radius) / KINDS[kind].radius, squash);
  }
}

const DROPS = 13;
/** A drop that flies to the right, with a tail. */
const DROP = shape('M1 0C1 0.56 0.56 1 0 1C-0.7 1 -0.9 0.24 -1.7 0C-0.9 -0.24 -0.7 -1 0 -1C0.56 -1 1 -0.56 1 0Z');

/** Juice flies from where two became one. */
function drawJuice(canvas: SkCanvas, { juice, gleam }: BowlArt, { kind, x, y, age }: Plop) {
  'worklet';
  const t = age / PLOP;
  if (t >= 1) return;
  const { radius } = KINDS[kind];
  for (let drop = 0; drop < DROPS; drop++) {
    const turn = 2.4 * drop + 0.7 * kind;
    const speed = 0.3 + 1.2 * hash01(drop + 20 * kind);
    const way = radius * (1.25 + 1.4 * speed * (1 - (1 - t) * (1 - t)));
    const dropX = x + way * Math.cos(turn);
    const dropY = y + way * Math.sin(turn) * 0.9 + 1.3 * radius * t * t;
    const full = (1.6 + 0.095 * radius) * (0.35 + hash01(drop + 20 * kind + 0.5) ** 1.4) * Math.min(1, 2.4 * (1 - t));
    const size = Math.min(full, 0.7 * (reachAt(dropY, 0) - Math.abs(dropX))); // on the glass it runs out
    if (size < 0.3) continue;
    canvas.save();
    canvas.translate(dropX, dropY);
    canvas.rotate((turn + (drop % 2 ? 1.2 : 0.7) * t * Math.cos(turn)) * DEGREES, 0, 0);
    canvas.scale(size * (1.3 - 0.3 * t), size * (0.85 + 0.15 * t));
    canvas.drawPath(DROP, juice[kind].edge);
    canvas.scale(0.8, 0.78);
    canvas.drawPath(DROP, juice[kind].wet);
    canvas.restore();
    canvas.drawCircle(dropX - 0.35 * size, dropY - 0.4 * size, 0.2 * size, gleam);
  }
}

const MEETING = 0.1;

/** For a moment the two are still seen, on their way into each other. */
function drawMeeting(canvas: SkCanvas, art: BowlArt, { kind, x, y, ax, ay, bx, by, age }: Plop) {
  'worklet';
  if (age >= MEETING || (ax === bx && ay === by)) return;
  const t = age / MEETING;
  drawFruit(canvas, art, kind, ax + (x - ax) * t, ay + (y - ay) * t, 0, 1 - 0.35 * t, 0);
  drawFruit(canvas, art, kind, bx + (x - bx) * t, by + (y - by) * t, 0, 1 - 0.35 * t, 0);
}

/** A dotted line to where the fruit would lie down. */
function drawAim(canvas: SkCanvas, { hand, heap }: World, { aim }: BowlArt) {
  'worklet';
  const { radius } = KINDS[hand.kind];
  const foot = landing(heap.balls, hand.kind, hand.x);
  aim.setAlphaf(0.55);
  for (let y = HAND_Y + radius + 12; y < foot + radius - 4; y += 13) canvas.drawCircle(hand.x, y, 1.7, aim);
  aim.setAlphaf(0.13);
  canvas.drawCircle(hand.x, foot, radius, aim);
}

/** The next fruit hops from its saucer into the hand, and another one rolls up. */
function drawHand(canvas: SkCanvas, world: World, art: BowlArt) {
  'worklet';
  const { hand, next, still, does } = world;
  if (does !== 'plays') return;
  const saucer = SCALES.height - 6;
  const came = still ? 1 : Math.min(1, next.since / FETCH);
  const { radius } = KINDS[next.kind];
  const fit = Math.min(1, 27 / radius);
  const away = (1 - came) * (1 - came);
  drawFruit(canvas, art, next.kind, NEXT_X + 60 * away, saucer - radius * fit, 2.5 * away, fit, 0);
  if (hand.finger !== undefined && hand.since > FETCH) drawAim(canvas, world, art);
  const t = still ? 1 : Math.min(1, hand.since / FETCH);
  const up = t * (2 - t);
  const from = saucer - KINDS[hand.kind].radius;
  drawFruit(
    canvas,
    art,
    hand.kind,
    NEXT_X + (hand.x - NEXT_X) * t * t * (3 - 2 * t),
    from + (HAND_Y - from) * up,
    0.005 * (hand.to - hand.x),
    1,
    0,
  );
}

/** Two beside each other, the next ones on top. */
function drawPots(canvas: SkCanvas, { pots, potAge, still }: World, { pot, lit }: BowlArt) {
  'worklet';
  for (let n = 0; n < Math.min(pots, 10); n++) {
    const fresh = n === pots - 1 && !still ? Math.min(1, potAge / 0.5) : 1;
    canvas.save();
    canvas.translate(POTS_X + (n % 2 ? 15 : -13), SCALES.height + (n % 2 ? 4 : 0) - 36 * Math.floor(n / 2) - 60 * (1 - fresh) ** 2);
    canvas.scale(fresh, fresh);
    drawStill(canvas, pot, lit);
    canvas.restore();
  }
}

/** Above the rim there is room on both sides. Boxes cost nothing to clip to; a path would be painted anew at each frame. */
const AROUND = { x: -2 * BOWL.half, y: 4 * BOWL.rim, width: 4 * BOWL.half, height: -4 * BOWL.rim };
const BESIDE = [-2 * BOWL.half, BOWL.half].map((x) => ({ x, y: BOWL.rim, width: BOWL.half, height: -BOWL.rim }));

export function drawBowl(canvas: SkCanvas, world: World, _: PlayArea, art: BowlArt) {
  'worklet';
  const { place, heap, plops, sway, lift, brim, shown, span, best, seconds } = world;
  const { over } = art;
  over.setAlphaf(1);
  drawStill(canvas, art.wall, over);
  drawStill(canvas, art.table, over);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  drawStill(canvas, art.scales, over);
  drawPointer(canvas, shown, span, best, art.pointer);
  drawPots(canvas, world, art);
  if (world.does === 'plays' || world.does === 'weighs') {
    canvas.save();
    canvas.translate(0, SCALES.height + 8 + ROW / 2 / place.scale);
    drawLadder(canvas, art.ladder, world.grown, world.still ? 1 : Math.min(1, world.grownFor / 0.9), over, art.unknown);
    canvas.restore();
  }

  canvas.save();
  canvas.translate(sway.x, -lift - 9);
  drawStill(canvas, art.back, over);
  canvas.save();
  canvas.clipRect(AROUND, ClipOp.Intersect, true);
  for (const side of BESIDE) canvas.clipRect(side, ClipOp.Difference, true); // stalks do not reach through glass
  for (const plop of plops) drawMeeting(canvas, art, plop);
  drawHeap(canvas, art, heap.balls, world.still);
  for (const plop of plops) drawJuice(canvas, art, plop);
  canvas.restore();
  drawStill(canvas, art.front, over);
  if (brim > 0) {
    over.setAlphaf((0.5 + 0.5 * brim) * (world.still ? 0.8 : 0.75 + 0.25 * Math.sin(5 * seconds)));
    drawStill(canvas, art.brim, over);
    over.setAlphaf(1);
  }
  canvas.restore();
  drawHand(canvas, world, art);
  canvas.restore();
}
