import {
  BlendMode,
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
import { colourShare, newPaint, tint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { paintStill, SHARP, SMOOTH } from '@/kit/canvas/still';
import { lerp, smoothstep } from '@/kit/numbers/random';
import { type Places, perchOf, placeOf } from './places';
import { paintRoom } from './room';
import { BACK, BUD, CARD, cellsOf, DEEP_SLICE, FLOWER, PALE_SLICE, RING, SHADE } from './sheet';
import { type Card, type Flutter, type Memory, wingsOf } from './sim';
import { layOn, seen, turned } from './solid';

/** The pictures of all cards. */
type Sheet = { cards: SkImage; cells: SkHostRect[]; lit: SkPaint };
export type MemoryArt = Sheet & {
  room: SkImage;
  /** Each card as it lies on its face, in one piece. */
  shut: { image: SkImage; cells: SkHostRect[]; places: SkHostRect[] };
  pool: SkRSXform[];
  /** The more a card is turned away from the light, the later in this list. */
  dims: SkPaint[];
  plain: SkPaint;
  shade: SkPaint;
  ring: SkPaint;
};

/** From one to the next. */
const DIM = 0.02;
const DIMS = 22;

/** The next game may have more cards, and is drawn with this art until its own is painted. */
const MOST = 20;

export async function paintMemory(places: Places, count: number, dark: boolean): Promise<MemoryArt> {
  const lit = newPaint();
  const night = dark ? colourShare(0.7, 0.7, 0.8) : undefined;
  if (night) lit.setColorFilter(night);
  const dims = Array.from({ length: DIMS }, (_, n) => {
    const paint = newPaint();
    const dim = Skia.ColorFilter.MakeBlend(tint('#14122E', n * DIM), BlendMode.SrcATop);
    paint.setColorFilter(night ? Skia.ColorFilter.MakeCompose(dim, night) : dim);
    return paint;
  });
  const sheet = { cards: await loadImage(artPictures['memory-cards']), cells: cellsOf(), lit };
  return {
    ...sheet,
    room: paintRoom(places, count / 2, dark),
    shut: paintShut(places, count, sheet),
    pool: Array.from({ length: 6 * MOST }, () => Skia.RSXform(1, 0, 0, 0)),
    dims,
    plain: newPaint(),
    shade: softLight(dark ? '#05061A' : '#232650'),
    ring: newPaint(),
  };
}

/** Of a card that lies: its shadow, its thickness, and its face. */
const PILE = 5;

/** As many pixels as are in a length, so that what is painted once looks as if it were drawn. */
const whole = (length: number) => Math.floor(length * SHARP) / SHARP;

/** Most cards lie on their faces: what each is made of need not be put together at every frame. */
function paintShut(places: Places, count: number, sheet: Sheet): MemoryArt['shut'] {
  const side = whole((CARD.size / CARD.detail) * places.size + 12);
  const pool = Array.from({ length: PILE }, () => Skia.RSXform(1, 0, 0, 0));
  const cards = Array.from({ length: count }, (_, n) => ({ kind: 0, angle: 0, hum: 0, ...placeOf(places, n) }));
  const corners = cards.map(({ x, y }) => [whole(x - side / 2 + 4), whole(y - side / 2 + 4)]);
  const { image } = paintStill([0, 0, side, count * side], (canvas) => {
    for (const [n, [x, y]] of corners.entries()) {
      canvas.save();
      canvas.translate(-x, n * side - y);
      drawPiles(canvas, [cards[n]], places.size, 0, sheet, pool);
      canvas.restore();
    }
  });
  return {
    image,
    cells: corners.map((_, n) => Skia.XYWHRect(0, n * side * SHARP, side * SHARP, side * SHARP)),
    places: corners.map(([x, y]) => Skia.XYWHRect(x, y, side, side)),
  };
}

export function freeMemory({ room, cards, shut }: MemoryArt) {
  'worklet';
  for (const image of [room, cards, shut.image]) image.dispose();
}

const UNIT = Skia.XYWHRect(0, 0, 1, 1);
const THICK = 0.085;
const SLICES = 4;

const moves = ({ angle, va }: Card) => {
  'worklet';
  return va !== 0 || (angle > 0.001 && angle < Math.PI - 0.001);
};

type Lying = Pick<Card, 'kind' | 'angle' | 'hum' | 'x' | 'y' | 'lean'>;

/** Cards that lie, all at once. */
function drawPiles(canvas: SkCanvas, cards: readonly Lying[], size: number, age: number, sheet: Sheet, pool: SkRSXform[]) {
  'worklet';
  const scale = size / CARD.detail;
  const sprites: SkHostRect[] = [];
  const forms: SkRSXform[] = [];
  const add = (cell: number, x: number, y: number, lean: number) => {
    const [c, s] = [scale * Math.cos(lean), scale * Math.sin(lean)];
    const half = CARD.size / 2;
    const form = pool[forms.length];
    form.set(c, s, x - c * half + s * half, y - s * half - c * half);
    forms.push(form);
    sprites.push(sheet.cells[cell]);
  };
  for (const card of cards) {
    const front = card.angle > 1;
    const shiver = 1.5 * card.hum * Math.sin(74 * age + card.x);
    const [x, y, lean] = [card.x + shiver, card.y - 1.6 * card.hum, card.lean + 0.012 * card.hum * Math.sin(61 * age + card.y)];
    const high = 0.3 * THICK * size * 2.2;
    add(SHADE, card.x + 4, card.y + 7, card.lean);
    add(front ? DEEP_SLICE : PALE_SLICE, x, y + high, lean);
    add(front ? DEEP_SLICE : PALE_SLICE, x, y + 0.66 * high, lean);
    add(front ? PALE_SLICE : DEEP_SLICE, x, y + 0.33 * high, lean);
    add(front ? card.kind : BACK, x, y, lean);
  }
  if (forms.length) canvas.drawAtlas(sheet.cards, sprites, forms, sheet.lit, undefined, undefined, SMOOTH);
}

function drawLying(canvas: SkCanvas, { cards, places, age }: Memory, art: MemoryArt) {
  'worklet';
  const { image, cells, places: spots } = art.shut;
  const others: Card[] = [];
  cards.forEach((card, n) => {
    if (card.how === 'flies' || moves(card)) return;
    if (card.angle > 1 || card.hum > 0.02 || !cells[n]) others.push(card);
    else canvas.drawImageRectOptions(image, cells[n], spots[n], FilterMode.Linear, MipmapMode.None);
  });
  drawPiles(canvas, others, places.size, age, art, art.pool);
}

function drawCell(canvas: SkCanvas, cell: number, matrix: number[], art: MemoryArt, dim = 0, clear = 1) {
  'worklet';
  const paint = art.dims[Math.min(DIMS - 1, Math.round(dim / DIM))];
  paint.setAlphaf(clear);
  canvas.save();
  canvas.concat(matrix);
  canvas.drawImageRectOptions(art.cards, art.cells[cell], UNIT, FilterMode.Linear, MipmapMode.Linear, paint);
  canvas.restore();
}

const CORNERS = [
  [-0.5, -0.5],
  [0.5, -0.5],
  [0.5, 0.5],
  [-0.5, 0.5],
] as const;

/** A card on its way over: slices, from the far side to the near one. */
function drawTurning(canvas: SkCanvas, card: Card, size: number, art: MemoryArt) {
  'worklet';
  const { x, y, lean, angle, ax, ay } = card;
  const whole = (size * CARD.size) / CARD.detail;
  const [c, s] = [Math.cos(lean), Math.sin(lean)];
  const rise = 0.52 * size * Math.sin(angle) + 0.5 * THICK * size;
  // Which way its back looks.
  const normal = [-ay * Math.sin(angle), ax * Math.sin(angle), Math.cos(angle)];
  // The eye stands above the table, and a little in front of it.
  const back = normal[2] + 0.3 * normal[1] > 0;
  drawLight(
    canvas,
    x + 5 + 0.25 * rise,
    y + 8 + 0.4 * rise,
    size * (0.78 - 0.12 * Math.sin(angle)),
    0.62 - 0.2 * Math.sin(angle),
    art.shade,
  );
  const far = 6 * size;
  for (let slice = 0; slice <= SLICES; slice++) {
    const off = (back ? 1 : -1) * THICK * size * (slice / SLICES - 0.5);
    const corners = CORNERS.map(([u, v]) => {
      let [px, py] = [(u * c - v * s) * whole, (u * s + v * c) * whole];
      if (!back) {
        // So that its face is upright when it has come over.
        const along = 2 * (px * ax + py * ay);
        [px, py] = [along * ax - px, along * ay - py];
      }
      const [tx, ty, tz] = turned(px, py, ax, ay, angle);
      return seen(x + tx + off * normal[0], y + ty + off * normal[1], rise + tz + off * normal[2], x, y, far);
    });
    const top = slice === SLICES;
    const deep = back === slice > SLICES / 2;
    const cell = top ? (back ? BACK : card.kind) : deep ? DEEP_SLICE : PALE_SLICE;
    drawCell(canvas, cell, layOn(corners[0], corners[1], corners[2], corners[3]), art, top ? 0.42 * (1 - Math.abs(normal[2])) : 0.12);
  }
}

/** Two cards that come together, and are wings. */
function drawFlutter(canvas: SkCanvas, flutter: Flutter, art: MemoryArt) {
  'worklet';
  const { a, b, x, y, high, heading, size } = flutter;
  const { joined, up } = wingsOf(flutter);
  const [fx, fy] = [Math.cos(heading), Math.sin(heading)];
  const grow = CARD.size / CARD.detail;
  const [c, s] = [Math.cos(up), Math.sin(up)];
  const spread = size * (0.5 + 0.5 * Math.abs(c));
  drawLight(canvas, x + 0.3 * high + 3, y + 0.9 * high + 5, 0.95 * spread * (0.6 + 0.4 * joined), 0.5 * joined - 0.003 * high, art.shade);
  for (const [card, side] of [
    [a, -1],
    [b, 1],
  ] as const) {
    const [lc, ls] = [Math.cos(card.lean), Math.sin(card.lean)];
    const corners = CORNERS.map(([u, v]) => {
      // As a wing: u runs from the body outwards, v against the flight.
      const out = side * (0.5 + side * u * grow) * size;
      const along = -v * grow * size;
      const wx = x - fy * out * c + fx * along;
      const wy = y + fx * out * c + fy * along;
      const wz = high + Math.abs(out) * s;
      // As the card it was.
      const px = card.x + (u * lc - v * ls) * grow * size;
      const py = card.y + (u * ls + v * lc) * grow * size;
      return seen(lerp(px, wx, joined), lerp(py, wy, joined), lerp(0, wz, joined), x, y, 7 * size);
    });
    const light = side < 0 ? 0.3 * Math.max(0, s) : 0.08 * Math.max(0, s);
    const low = corners.map(([px, py]) => [px + 0.01 * size, py + 0.05 * size]);
    drawCell(canvas, DEEP_SLICE, layOn(low[0], low[1], low[2], low[3]), art);
    const face = layOn(corners[0], corners[1], corners[2], corners[3]);
    if (card.wing === card.kind) {
      drawCell(canvas, card.kind, face, art, light);
      continue;
    }
    if (joined < 1) drawCell(canvas, card.kind, face, art, light);
    drawCell(canvas, card.wing, face, art, light, joined);
  }
}

function drawVine(canvas: SkCanvas, { blooms, places }: Memory, art: MemoryArt) {
  'worklet';
  const size = Math.min(46, (0.98 * places.area.width) / blooms.length) / 100;
  const sprites = blooms.map((bloom) => art.cells[bloom > 0 ? FLOWER : BUD]);
  const forms = blooms.map((bloom, n) => {
    const { x, y } = perchOf(places, n, blooms.length);
    // It opens past its size, and comes back.
    const open = bloom > 0 ? 0.3 + 0.7 * (smoothstep(0, 0.7, bloom) + 0.12 * Math.sin(Math.PI * smoothstep(0.4, 1, bloom))) : 1;
    const [c, s] = [size * open * Math.cos(1.3 * open + n), size * open * Math.sin(1.3 * open + n)];
    const half = CARD.size / 2;
    art.pool[n].set(c, s, x - c * half + s * half, y - s * half - c * half);
    return art.pool[n];
  });
  canvas.drawAtlas(art.cards, sprites, forms, art.lit, undefined, undefined, SMOOTH);
}

export function drawMemory(canvas: SkCanvas, world: Memory, _area: unknown, art: MemoryArt) {
  'worklet';
  const { places, cards, flutters, rings } = world;
  const { width, height } = places.area;
  const whole = Skia.XYWHRect(0, 0, art.room.width(), art.room.height());
  canvas.drawImageRectOptions(art.room, whole, Skia.XYWHRect(0, 0, width, height), FilterMode.Linear, MipmapMode.None, art.plain);
  drawVine(canvas, world, art);
  drawLying(canvas, world, art);
  for (const { x, y, since, strength } of rings) {
    const size = places.size * (1.25 + 1.5 * since);
    art.ring.setAlphaf(0.75 * strength * smoothstep(1.1, 0, since));
    const place = Skia.XYWHRect(x - size / 2, y - size / 2, size, size);
    canvas.drawImageRectOptions(art.cards, art.cells[RING], place, FilterMode.Linear, MipmapMode.Linear, art.ring);
  }
  for (const card of cards) if (card.how === 'lies' && moves(card)) drawTurning(canvas, card, places.size, art);
  for (const flutter of flutters) drawFlutter(canvas, flutter, art);
}
