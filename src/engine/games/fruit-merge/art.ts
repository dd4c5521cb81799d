import { ClipOp, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, newPaint, unsmoothed } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, SHARP, type Still } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import type { Looks } from '../../shared/stage/useToy';
import { BOWL, holdAt, landing, NEXT_X, type Place, POTS_X, ROW, SCALES } from './bowl';
import { type Fruit, KINDS } from './fruits';
import { BACK, FRONT, type Part, paintBrim, paintDusk, SCALES_PARTS } from './glass';
import { orderFor } from './jars';
import { drawLadder, drawOrder, newOrder, type OrderArt } from './ladder';
import { DROP, JUICE, PARTS, SHADE } from './parts';
import { POT_BOX, paintPot } from './pot';
import { edgeOf, paintTable, paintWall, ROOMS } from './room';
import { drawPointer, newPointer, type Pointer } from './scales';
import { drawBoiling, drawShelf, paintShelf, type ShelfArt, shelfPictures } from './shelf';
import { FETCH, PLOP, WARM } from './sim';
import type { Plop, World } from './world';

export type BowlArt = {
  fruits: SkImage;
  wall: Still;
  table: Still;
  /** Bowl and scales. */
  glass: SkImage;
  scales: Part;
  brim: Still;
  pot: Still;
  shelf: ShelfArt;
  /** Carries the light of the hour. */
  lit: SkPaint;
  over: SkPaint;
  /** For images that meet without a seam. */
  plain: SkPaint;
  /** For fruit that nobody has grown yet. */
  unknown: SkPaint;
  aim: SkPaint;
  pointer: Pointer;
  order: OrderArt;
};

/** In the evening a lamp lights the fruit, and less of it. */
const EVENING = [0.86, 0, 0, 0, 0, 0, 0.74, 0, 0, 0, 0, 0, 0.77, 0, 0, 0, 0, 0, 1, 0];

const SHAPE = [0, 0, 0, 0, 0.2, 0, 0, 0, 0, 0.08, 0, 0, 0, 0, 0.16, 0, 0, 0, 0.34, 0];

export async function paintBowl(place: Place, { dark, area }: Looks): Promise<BowlArt> {
  const mode = ROOMS[dark ? 'dark' : 'light'];
  const names = ['fruit-bowl-fruits', 'fruit-bowl-glass', 'fruit-bowl-table'] as const;
  const [fruits, glass, boards] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const detail = place.scale * Math.min(SHARP, 2);
  const lit = newPaint();
  if (dark) lit.setColorFilter(Skia.ColorFilter.MakeMatrix(EVENING));
  const unknown = newPaint();
  unknown.setColorFilter(Skia.ColorFilter.MakeMatrix(SHAPE));
  const plain = unsmoothed();
  const edge = edgeOf(place);
  const dusk = (canvas: SkCanvas) => {
    canvas.translate(place.x, place.y);
    canvas.scale(place.scale, place.scale);
    canvas.translate(0, -FOOT);
    paintDusk(canvas);
  };
  const art = {
    fruits,
    wall: paintStill(
      [0, 0, area.width, edge],
      (canvas) => {
        paintWall(canvas, area, place, mode);
        dusk(canvas);
      },
      0.5,
    ),
    table: paintStill(
      [0, edge, area.width, area.height - edge],
      (canvas) => {
        paintTable(canvas, area, place, boards, mode);
        dusk(canvas);
      },
      Math.min(SHARP, 1.25),
    ),
    glass,
    scales: SCALES_PARTS[dark ? 1 : 0],
    brim: paintBrim(),
    pot: paintStill(POT_BOX, paintPot, detail),
    shelf: paintShelf(fruits, 4.5 * place.scale),
    lit,
    over: newPaint(),
    plain,
    unknown,
    aim: fill('#FFFFFF'),
    pointer: newPointer(),
    order: newOrder(),
  };
  boards.dispose();
  return art;
}

export function freeBowl({ fruits, glass, wall, table, brim, pot, shelf }: BowlArt) {
  'worklet';
  fruits.dispose();
  glass.dispose();
  for (const { image } of [wall, table, brim, pot, ...shelfPictures(shelf)]) image.dispose();
}

/** So far the bowl's floor lies above the plate of the scales. */
const FOOT = 9;
const DEGREES = 180 / Math.PI;

/** What was painted as large as it is seen. */
function drawPlain(canvas: SkCanvas, image: SkImage, { whole, place }: Part, { plain }: BowlArt) {
  'worklet';
  canvas.drawImageRectOptions(image, whole, place, FilterMode.Linear, MipmapMode.None, plain);
}

/** One fruit, with the shadow that it throws on what lies to its lower right. The skin turns, the light on it stays. */
function drawFruit(canvas: SkCanvas, art: BowlArt, kind: number, x: number, y: number, turn: number, size: number, squash: number) {
  'worklet';
  const { skin, light, place, crown, top } = PARTS[kind];
  const { radius } = KINDS[kind];
  const { fruits, lit } = art;
  canvas.save();
  canvas.translate(x, y + radius * size * squash);
  canvas.scale(size * (1 + 0.6 * squash), size * (1 - squash));
  const shade = { x: -1.14 * radius, y: -1.09 * radius, width: 2.48 * radius, height: 2.48 * radius };
  canvas.drawImageRectOptions(fruits, SHADE, shade, FilterMode.Linear, MipmapMode.None, lit);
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
function drawHeap(canvas: SkCanvas, art: BowlArt, fruits: readonly Fruit[], still: boolean, above: boolean) {
  'worklet';
  const order = [...fruits].sort((a, b) => {
    'worklet';
    return b.x + b.y - a.x - a.y;
  });
  for (const { kind, x, y, turn, radius, squash, age, from } of order) {
    if (y < BOWL.rim !== above) continue;
    // What has just grown swells a little too far.
    const swell = from < KINDS[kind].radius && !still ? 1 + 0.16 * Math.exp(-9 * age) * Math.sin(22 * age) : 1;
    const reach = reachAt(y, swell * radius);
    drawFruit(canvas, art, kind, Math.max(-reach, Math.min(reach, x)), y, turn, (swell * radius) / KINDS[kind].radius, squash);
  }
}

const DROPS = 13;

/** Juice flies from where two became one. */
function drawJuice(canvas: SkCanvas, { fruits, lit }: BowlArt, { kind, x, y, age }: Plop) {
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
    canvas.drawImageRectOptions(fruits, JUICE[kind], DROP.place, FilterMode.Linear, MipmapMode.None, lit);
    canvas.restore();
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
  for (let y = holdAt(hand.kind) + radius + 12; y < foot + radius - 4; y += 13) canvas.drawCircle(hand.x, y, 1.7, aim);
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
    from + (holdAt(hand.kind) - from) * up,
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

// Boxes on whole pixels cost nothing to clip to, and leave the heap one thing to draw.
/** Stalks do not reach through the glass. */
const INSIDE = { x: -BOWL.half, y: 4 * BOWL.rim, width: 2 * BOWL.half, height: -4 * BOWL.rim };
/** Above the rim there is room on both sides. */
const AROUND = { ...INSIDE, x: 2 * INSIDE.x, width: 2 * INSIDE.width };

/**
 * What a phone draws for the first time holds it up for a moment. So all that comes later is drawn once as soon as the game stands, behind
 * the wall, where nobody sees it and nothing falls yet.
 */
function rehearse(canvas: SkCanvas, world: World, art: BowlArt) {
  'worklet';
  const { place } = world;
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  for (const age of [0.05, 0.3]) {
    const plop = { kind: 2, x: 0, y: -200, ax: -20, ay: -200, bx: 20, by: -190, age };
    drawMeeting(canvas, art, plop);
    drawJuice(canvas, art, plop);
  }
  drawFruit(canvas, art, 3, 0, -100, 1, 0.9, 0.05);
  drawAim(canvas, world, art);
  art.over.setAlphaf(0.5);
  drawStill(canvas, art.brim, art.over);
  canvas.restore();
}

export function drawBowl(canvas: SkCanvas, world: World, _: unknown, art: BowlArt) {
  'worklet';
  const { place, heap, plops, sway, lift, brim, shown, span, best, seconds } = world;
  const { over } = art;
  if (seconds > 0.12 && seconds < WARM) rehearse(canvas, world, art);
  over.setAlphaf(1);
  drawPlain(canvas, art.wall.image, art.wall, art);
  drawPlain(canvas, art.table.image, art.table, art);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  if (world.jars.length > 0) {
    canvas.save();
    canvas.translate(0, place.shelf);
    const waits = world.does === 'empties' || world.does === 'boils';
    drawShelf(canvas, waits ? world.jars.slice(0, -1) : world.jars, art.shelf, art.lit);
    canvas.restore();
  }
  drawPlain(canvas, art.glass, art.scales, art);
  drawPointer(canvas, shown, span, best, art.pointer);
  drawPots(canvas, world, art);
  if (world.does === 'plays' || world.does === 'weighs') {
    canvas.save();
    canvas.translate(0, SCALES.height + 8 + ROW / 2 / place.scale);
    drawLadder(canvas, art.fruits, world.grown, world.still ? 1 : Math.min(1, world.grownFor / 0.9), art.lit, art.unknown);
    const order = orderFor(world.bowls);
    if (order) drawOrder(canvas, order, world.made, world.still ? 9 : world.madeFor, art.order);
    canvas.restore();
  }

  canvas.save();
  canvas.translate(sway.x, -lift - FOOT);
  for (const band of BACK) drawPlain(canvas, art.glass, band, art);
  canvas.save();
  canvas.clipRect(INSIDE, ClipOp.Intersect, false);
  for (const plop of plops) drawMeeting(canvas, art, plop);
  drawHeap(canvas, art, heap.balls, world.still, false);
  canvas.restore();
  canvas.save();
  canvas.clipRect(AROUND, ClipOp.Intersect, false);
  drawHeap(canvas, art, heap.balls, world.still, true);
  for (const plop of plops) drawJuice(canvas, art, plop);
  canvas.restore();
  for (const band of FRONT) drawPlain(canvas, art.glass, band, art);
  if (brim > 0) {
    over.setAlphaf((0.5 + 0.5 * brim) * (world.still ? 0.8 : 0.75 + 0.25 * Math.sin(5 * seconds)));
    drawStill(canvas, art.brim, over);
    over.setAlphaf(1);
  }
  canvas.restore();
  if (world.does === 'boils') drawBoiling(canvas, world.jars, place.shelf, world.since, art.shelf, art.lit);
  drawHand(canvas, world, art);
  canvas.restore();
}
