import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPicture,
  type SkRect,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, fill, line, lit, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, record, type Still } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { LETTER, letterPlaces } from '../../shared/clay/letters';
import { aside, KNOTS } from '../../shared/cord/cord';
import type { Looks } from '../../shared/stage/useToy';
import { type Places, type Spot, TABLE } from './places';
import { cutThings, GROUND, SHEET, type Thing } from './sheet';
import { along, isFloor } from './sim';
import { buttonAt, type Connect, cellAt, cellsOf, DOG, type Kept, type Laid, seen } from './world';

type Ribbon = { knots: Spot[]; corners: Spot[]; skin: Spot[] };

export type ConnectArt = {
  disc: SkImage;
  things: SkImage;
  letters: SkImage;
  cut: ReturnType<typeof cutThings>;
  glyphs: SkHostRect[];
  /** What other rings have laid, in cells. */
  before: { picture: SkPicture; x: number; y: number }[];
  tiles: SkPaint;
  boards: SkPaint;
  light: Still;
  /** Lets words fade out towards the disc. */
  fades: SkPaint;
  /** Old words get lost under the title. */
  head: SkPaint;
  bead: Still;
  plain: SkPaint;
  ink: SkPaint;
  white: SkPaint;
  shade: SkPaint;
  edge: SkPaint;
  rim: SkPaint;
  cord: SkPaint;
  under: SkPaint;
  /** Hollows on the floor are as brown as it is, and lit ones glow. */
  brown: SkPaint;
  glow: SkPaint;
  /** Between two buttons, and come loose: lists that are written over. */
  span: Ribbon;
  loose: Ribbon;
  stones: Batch;
  marks: Batch;
};

/** What was laid before is recorded in squares of so many cells: of a crossword of many months one sees but a few. */
const SQUARE = 14;
/** A tile's picture is so much larger than its cell. */
const TILE = 48 / 44.5;
const GLYPH = 1.28;
/** So many tiles of one visit are drawn one by one. */
const MOST = 700;
/** So many parts of a cord between two buttons. */
const SPAN = 12;

const spots = (many: number): Spot[] => Array.from({ length: many }, () => ({ x: 0, y: 0 }));
const newRibbon = (many: number): Ribbon => ({ knots: spots(many), corners: spots(2 * many), skin: spots(2 * many) });

function drawPart(canvas: SkCanvas, image: SkImage, from: SkRect, x: number, y: number, width: number, height: number, paint: SkPaint) {
  'worklet';
  canvas.drawImageRectOptions(image, from, { x, y, width, height }, FilterMode.Linear, MipmapMode.Linear, paint);
}

const fadesOver = ({ disc }: Places) => {
  'worklet';
  return 0.12 * disc.radius;
};

const ground = (image: SkImage, dim: number) => {
  const paint = newPaint();
  paint.setShader(image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.Linear));
  paint.setColorFilter(colourShare(dim, dim * 1.04, dim * 1.12));
  image.dispose();
  return paint;
};

/** Two strands, twisted round each other; it repeats along the cord. */
const strands = () =>
  paintImage(32, 32, (canvas) => {
    canvas.drawPaint(
      across(
        [0, 0],
        [0, 32],
        [
          [0, '#9A3E4C'],
          [0.16, '#DD7780'],
          [0.42, '#F6A9A6'],
          [0.7, '#E07C84'],
          [1, '#8A3142'],
        ],
      ),
    );
    for (let n = -2; n < 4; n++) {
      canvas.drawLine(16 * n - 2, 34, 16 * n + 18, -2, line('#8E3546', 2.6, 0.62, 0.6));
      canvas.drawLine(16 * n + 3, 30, 16 * n + 21, 2, line('#FFD9D0', 2, 0.5, 0.7));
    }
  });

function layBefore(words: readonly Laid[], art: Pick<ConnectArt, 'things' | 'letters' | 'cut' | 'glyphs' | 'plain' | 'ink'>) {
  const cells = [...new Map(words.flatMap(cellsOf).map((cell) => [`${cell.x} ${cell.y}`, cell])).values()];
  const batch = newBatch(SQUARE * SQUARE);
  const { things, letters, cut, glyphs, plain, ink } = art;
  const squares = new Map<string, typeof cells>();
  for (const cell of cells) {
    const name = `${Math.floor(cell.x / SQUARE)} ${Math.floor(cell.y / SQUARE)}`;
    squares.set(name, [...(squares.get(name) ?? []), cell]);
  }
  const draw = (cells: readonly { x: number; y: number; letter: number }[]) => (canvas: SkCanvas) => {
    for (const { x, y } of cells) put(batch, cut.tile, TILE / cut.tile.width, 0, cut.tile.width / 2, cut.tile.height / 2, x + 0.5, y + 0.5);
    flush(canvas, things, batch, plain);
    const side = LETTER.size * LETTER.detail;
    for (const { x, y, letter } of cells) put(batch, glyphs[letter], GLYPH / side, 0, side / 2, side / 2, x + 0.5, y + 0.49);
    flush(canvas, letters, batch, ink);
  };
  return [...squares].map(([name, cells]) => {
    const [x, y] = name.split(' ').map((at) => Number(at) * SQUARE);
    return { picture: record(draw(cells)), x, y };
  });
}

export async function paintConnect(places: Places, { dark }: Pick<Looks, 'dark'>, { before }: Pick<Kept, 'before'>): Promise<ConnectArt> {
  const names = ['word-connect-disc', 'word-connect-things', 'clay-letters', 'word-connect-tiles', 'word-connect-boards'] as const;
  const [disc, things, letters, tiles, boards] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const plain = newPaint();
  const ink = newPaint();
  ink.setColorFilter(colourShare(0.1, 0.22, 0.28));
  const brown = newPaint();
  brown.setColorFilter(colourShare(dark ? 0.95 : 2.1, dark ? 0.42 : 0.95, dark ? 0.24 : 0.5));
  const fades = across(
    [0, 0],
    [0, fadesOver(places)],
    [
      [0, '#000000', 0],
      [1, '#000000', 1],
    ],
  );
  fades.setBlendMode(BlendMode.DstOut);
  const cord = newPaint();
  const twist = strands();
  cord.setShader(twist.makeShaderOptions(TileMode.Repeat, TileMode.Clamp, FilterMode.Linear, MipmapMode.Linear));
  twist.dispose();
  const some = { things, letters, cut: cutThings(), glyphs: letterPlaces(), plain, ink };
  const { width, height } = places;
  return {
    ...some,
    disc,
    before: layBefore(before, some),
    tiles: ground(tiles, dark ? 0.4 : 0.96),
    boards: ground(boards, dark ? 0.34 : 0.92),
    light: paintStill(
      [0, 0, width, height],
      (canvas) => {
        canvas.drawPaint(
          around([0.1 * width, 0.05 * height], 1.2 * height, [
            [0, '#FFF2D6', dark ? 0.1 : 0.26],
            [0.42, '#FFF2D6', 0],
            [0.43, '#06141E', 0],
            [1, '#06141E', dark ? 0.55 : 0.36],
          ]),
        );
        // Words at the foot can be read on boards, too.
        canvas.drawPaint(
          across(
            [0, places.toolsTop - 70],
            [0, height],
            [
              [0, '#06141E', 0],
              [1, '#06141E', dark ? 0.3 : 0.62],
            ],
          ),
        );
      },
      0.25,
    ),
    fades,
    head: across(
      [0, 0],
      [0, places.top],
      [
        [0.5, dark ? '#0D2531' : '#2B5F77', 0.94],
        [1, dark ? '#0D2531' : '#2B5F77', 0],
      ],
    ),
    bead: paintStill(
      [-1.1, -1.1, 2.2, 2.2],
      (canvas) => canvas.drawCircle(0, 0, 1, lit(0, 0, 1, ['#FFD0CA', '#EE8F92', '#B4505E', '#8A3142'])),
      40,
    ),
    white: newPaint(),
    shade: softLight(dark ? '#01060A' : '#0B2A38'),
    edge: fill(dark ? '#02070B' : '#2A1A0E', 0.5, 0),
    rim: line(dark ? '#24414C' : '#8FBDCB', 0.16),
    cord,
    under: fill('#4A2A10', 0.34),
    brown,
    glow: fill('#FFE3A0'),
    span: newRibbon(SPAN + 1),
    loose: newRibbon(KNOTS),
    stones: newBatch(MOST),
    marks: newBatch(MOST),
  };
}

export function freeConnect({ disc, things, letters, before, light, bead }: ConnectArt) {
  'worklet';
  for (const image of [disc, things, letters, light.image, bead.image]) image.dispose();
  for (const { picture } of before) picture.dispose();
}

/** The table, and the floor that one sees beyond it. */
function drawGround(canvas: SkCanvas, world: Connect, art: ConnectArt) {
  'worklet';
  const { places, look } = world;
  const cell = look.cell.at;
  const scale = (GROUND.cells * cell) / GROUND.pixels;
  const corner = seen(world, TABLE.left - 0.5, TABLE.top - 0.5);
  const [wide, high] = [TABLE.width * cell, TABLE.height * cell];
  const inside = corner.x < 0 && corner.y < 0 && corner.x + wide > places.width && corner.y + high > places.height;
  const lay = (paint: SkPaint, x: number, y: number, width: number, height: number) => {
    'worklet';
    canvas.save();
    canvas.translate(corner.x, corner.y);
    canvas.scale(scale, scale);
    canvas.drawRect({ x: (x - corner.x) / scale, y: (y - corner.y) / scale, width: width / scale, height: height / scale }, paint);
    canvas.restore();
  };
  if (!inside) {
    lay(art.boards, 0, 0, places.width, places.height);
    for (const [off, grow] of [
      [1.1, 0.5],
      [0.7, 0.25],
      [0.35, 0],
    ]) {
      const box = {
        x: corner.x + (off - grow) * cell,
        y: corner.y + (1.3 * off - grow) * cell,
        width: wide + 2 * grow * cell,
        height: high + 2 * grow * cell,
      };
      art.edge.setAlphaf(0.2);
      canvas.drawRRect({ rect: box, rx: 1.4 * cell, ry: 1.4 * cell }, art.edge);
    }
    canvas.save();
    canvas.clipRRect({ rect: { x: corner.x, y: corner.y, width: wide, height: high }, rx: cell, ry: cell }, ClipOp.Intersect, true);
  }
  lay(art.tiles, Math.max(0, corner.x), Math.max(0, corner.y), places.width, places.height);
  if (!inside) {
    canvas.restore();
    art.rim.setStrokeWidth(0.3 * cell);
    canvas.drawRRect({ rect: { x: corner.x, y: corner.y, width: wide, height: high }, rx: cell, ry: cell }, art.rim);
  }
  drawStill(canvas, art.light, art.plain);
}

/** The cells of a word that is hinted at, and those of its letters that are told. */
function drawHint(canvas: SkCanvas, { hint }: Connect, art: ConnectArt) {
  'worklet';
  if (!hint) return;
  const { marks, glyphs, letters, glow } = art;
  const side = LETTER.size * LETTER.detail;
  hint.cells.forEach(({ x, y, letter }, n) => {
    glow.setAlphaf(0.62 * hint.glow);
    canvas.drawRRect({ rect: { x: x + 0.06, y: y + 0.06, width: 0.88, height: 0.88 }, rx: 0.18, ry: 0.18 }, glow);
    if (n < hint.told) put(marks, glyphs[letter], GLYPH / side, 0, side / 2, side / 2, x + 0.5, y + 0.49);
  });
  flush(canvas, letters, marks, art.ink);
}

function drawCrossword(canvas: SkCanvas, world: Connect, art: ConnectArt) {
  'worklet';
  const { look, cells, tiles } = world;
  const { cut, stones, marks, things, letters, glyphs } = art;
  const cell = look.cell.at;
  const zero = seen(world, -0.5, -0.5);
  canvas.save();
  canvas.translate(zero.x, zero.y);
  canvas.scale(cell, cell);
  for (const floor of [false, true]) {
    for (const at of cells)
      if (isFloor(at) === floor)
        put(stones, cut.hollow, TILE / cut.hollow.width, 0, cut.hollow.width / 2, cut.hollow.height / 2, at.x + 0.5, at.y + 0.5);
    flush(canvas, things, stones, floor ? art.brown : art.plain);
  }
  const side = LETTER.size * LETTER.detail;
  drawHint(canvas, world, art);
  const [wide, high] = [world.places.width / cell, world.places.height / cell];
  const [left, top] = [-zero.x / cell, -zero.y / cell];
  for (const { picture, x, y } of art.before)
    if (x < left + wide + 1 && x + SQUARE > left - 1 && y < top + high + 1 && y + SQUARE > top - 1) canvas.drawPicture(picture);
  for (const { x, y, letter, hop } of tiles) {
    const up = 1 + 0.16 * clamp(hop.at, -0.6, 1.6);
    const high = 0.12 * hop.at;
    put(stones, cut.tile, (up * TILE) / cut.tile.width, 0.05 * hop.at, cut.tile.width / 2, cut.tile.height / 2, x + 0.5, y + 0.5 - high);
    put(marks, glyphs[letter], (up * GLYPH) / side, 0.05 * hop.at, side / 2, side / 2, x + 0.5, y + 0.49 - high);
  }
  flush(canvas, things, stones, art.plain);
  flush(canvas, letters, marks, art.ink);
  canvas.restore();
}

function drawLimb(canvas: SkCanvas, art: ConnectArt, thing: Thing, x: number, y: number, turn: number, ax: number, ay: number) {
  'worklet';
  const { width, height } = art.cut[thing];
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(turn, 0, 0);
  drawPart(canvas, art.things, art.cut[thing], -ax, -ay, width / SHEET.detail, height / SHEET.detail, art.plain);
  canvas.restore();
}

/** He lies on his side, and runs a little when somebody strokes him. */
function drawDog(canvas: SkCanvas, world: Connect, art: ConnectArt) {
  'worklet';
  const { dog, look } = world;
  const at = seen(world, dog.x - 0.5, dog.y - 0.5);
  const scale = (DOG.long * look.cell.at) / 196;
  const phase = 7 * dog.x;
  const step = 26 * Math.min(1, 2 * dog.runs);
  canvas.save();
  canvas.translate(at.x, at.y);
  canvas.rotate(6 + 1.6 * Math.sin(phase) * dog.runs, 0, 0);
  canvas.scale(scale, scale * (1 + 0.03 * dog.fur));
  canvas.translate(-100, -62);
  canvas.save();
  canvas.scale(1, 0.52);
  drawLight(canvas, 118, 152, 118, 0.75, art.shade);
  canvas.restore();
  drawLimb(canvas, art, 'tail', 178, 50, 62 + 34 * dog.tail.at, 8, 22);
  drawLimb(canvas, art, 'hind', 160, 76, 128 - step * Math.sin(phase), 12, 12);
  drawLimb(canvas, art, 'fore', 92, 74, 166 + step * Math.sin(phase + 1), 12, 12);
  drawPart(canvas, art.things, art.cut.body, 0, 0, 200, 112, art.plain);
  drawLimb(canvas, art, 'hind', 148, 70, 150 + step * Math.sin(phase), 12, 12);
  drawLimb(canvas, art, 'fore', 88, 76, 148 - step * Math.sin(phase + 1), 12, 12);
  drawLimb(canvas, art, 'ear', 55, 40, 18 + 26 * dog.ear.at, 20, 6);
  canvas.restore();
}

/** A ribbon with the twisted strands on it. Pulled tight, it gets thinner, and its twist longer. */
function drawRibbon(canvas: SkCanvas, { knots, corners, skin }: Ribbon, thick: number, stretch: number, { under, cord }: ConnectArt) {
  'worklet';
  const last = knots.length - 1;
  let way = 0;
  for (let n = 0; n <= last; n++) {
    const { x, y } = knots[n];
    const [a, b] = [knots[Math.max(0, n - 1)], knots[Math.min(last, n + 1)]];
    const long = Math.max(0.001, Math.hypot(b.x - a.x, b.y - a.y));
    if (n > 0) way += Math.hypot(x - a.x, y - a.y);
    const [nx, ny] = [((b.y - a.y) / long) * thick, ((a.x - b.x) / long) * thick];
    corners[2 * n].x = x + nx;
    corners[2 * n].y = y + ny;
    corners[2 * n + 1].x = x - nx;
    corners[2 * n + 1].y = y - ny;
    // The upper left side is the lit one.
    const lit = nx + ny < 0;
    skin[2 * n].x = skin[2 * n + 1].x = (15 * way) / thick / stretch;
    skin[2 * n].y = lit ? 0.5 : 31.5;
    skin[2 * n + 1].y = lit ? 31.5 : 0.5;
  }
  const ribbon = Skia.MakeVertices(VertexMode.TriangleStrip, corners, skin);
  canvas.save();
  canvas.translate(0.5 * thick, 0.95 * thick);
  canvas.drawVertices(ribbon, BlendMode.Src, under);
  canvas.restore();
  canvas.drawVertices(ribbon, BlendMode.Src, cord);
  ribbon.dispose();
}

/** A cord that goes round a button, so far in radians. It ends where the finger is. */
function drawCoil(canvas: SkCanvas, world: Connect, n: number, far: number, art: ConnectArt) {
  'worklet';
  const { x, y } = buttonAt(world, n);
  const { button } = world.places;
  const { finger } = world;
  const end = finger ? Math.atan2(finger.y - y, finger.x - x) : 0;
  for (let k = 0; k < KNOTS; k++) {
    const way = end - far * (1 - k / (KNOTS - 1));
    art.loose.knots[k].x = x + 1.06 * button * Math.cos(way);
    art.loose.knots[k].y = y + 1.06 * button * Math.sin(way);
  }
  drawRibbon(canvas, art.loose, 0.17 * button, 1.1, art);
}

function drawCord(canvas: SkCanvas, world: Connect, art: ConnectArt) {
  'worklet';
  const { path, spans, finger, places, paid, loose } = world;
  const thick = 0.17 * places.button;
  if (loose) {
    for (let n = 0; n < KNOTS; n++) {
      art.loose.knots[n].x = loose.knots[n].x;
      art.loose.knots[n].y = loose.knots[n].y;
    }
    drawRibbon(canvas, art.loose, 1.05 * thick, 1, art);
  }
  for (let n = 0; n < path.length; n++) {
    const last = n === path.length - 1;
    const twice = n > 0 && path[n - 1] === path[n];
    if (twice || (last && finger && Math.abs(world.wound) > 0.9)) drawCoil(canvas, world, path[n], twice ? 2 * Math.PI : world.wound, art);
  }
  const { knots } = art.span;
  for (let n = 0; n < path.length; n++) {
    const a = buttonAt(world, path[n]);
    const last = n === path.length - 1;
    const b = last ? finger : buttonAt(world, path[n + 1]);
    if (!b) continue;
    const long = Math.hypot(b.x - a.x, b.y - a.y);
    if (long < 2) continue;
    const [nx, ny] = [(b.y - a.y) / long, (a.x - b.x) / long];
    // What has been pulled out too far hangs in a bow.
    const bow = last ? 0.55 * Math.sqrt(Math.max(0, paid * paid - long * long)) : 0;
    for (let k = 0; k <= SPAN; k++) {
      const t = k / SPAN;
      const off = last ? bow * Math.sin(Math.PI * t) * (0.8 + 0.2 * Math.cos(2 * Math.PI * t)) : aside(spans[n], t);
      knots[k].x = lerp(a.x, b.x, t) + nx * off;
      knots[k].y = lerp(a.y, b.y, t) + ny * off;
    }
    const tight = last ? clamp(1 + (0.35 * (long - bow)) / places.disc.radius, 1, 1.7) : 1.18;
    drawRibbon(canvas, art.span, thick / Math.sqrt(tight), tight, art);
  }
}

function drawDisc(canvas: SkCanvas, world: Connect, art: ConnectArt) {
  'worklet';
  const { places, buttons, letters, away, finger, path } = world;
  const { disc, button } = places;
  const side = (disc.radius * 320) / 148;
  const gone = away * away * (disc.radius * 2.9 + places.height - disc.y);
  if (away >= 1) return;
  canvas.save();
  canvas.translate(0, gone);
  canvas.rotate(-40 * away * away, disc.x, disc.y);
  drawLight(canvas, disc.x + 0.12 * disc.radius, disc.y + 0.2 * disc.radius, 1.42 * disc.radius, 0.85, art.shade);
  drawPart(
    canvas,
    art.disc,
    { x: 0, y: 0, width: art.disc.width(), height: art.disc.height() },
    disc.x - side / 2,
    disc.y - side / 2,
    side,
    side,
    art.plain,
  );
  for (let n = 0; n < buttons.length; n++) {
    const { x, y } = buttonAt(world, n);
    const high = 1 - 0.7 * buttons[n].press;
    drawLight(canvas, x + 0.14 * button * high + 1, y + 0.26 * button * high + 2, 1.36 * button, 0.8, art.shade);
  }
  drawCord(canvas, world, art);
  for (let n = 0; n < buttons.length; n++) {
    const { x, y } = buttonAt(world, n);
    const { press } = buttons[n];
    const size = ((button * 84) / 37) * (1 - 0.05 * press);
    const low = 0.05 * button * press;
    drawPart(canvas, art.things, art.cut.button, x - size / 2, y - size / 2 + low, size, size, art.plain);
    // A letter that is still on its way is not on its button yet.
    if (letters[n] === '?' || (world.pulled?.stays === false && n === buttons.length - 1)) continue;
    const glyph = 1.98 * button * (1 - 0.05 * press);
    drawPart(canvas, art.letters, art.glyphs[letters.charCodeAt(n) - 97], x - glyph / 2, y - glyph / 2 + low, glyph, glyph, art.ink);
  }
  // The cord ends in a bead, which the finger holds.
  if (finger && path.length) {
    drawLight(canvas, finger.x + 3, finger.y + 6, 0.42 * button, 0.7, art.shade);
    drawStamp(canvas, art.bead, finger.x, finger.y, 0.27 * button, art.white);
  }
  canvas.restore();
}

function drawFlights(canvas: SkCanvas, world: Connect, art: ConnectArt) {
  'worklet';
  const { flights, look, places, crumbs, dog, tiles } = world;
  for (const flight of flights) {
    const { x, y, high, way } = along(world, flight);
    const size = lerp(1.3 * places.button, look.cell.at, way) * (1 + 0.25 * high);
    drawLight(canvas, x + 26 * high + 3, y + 40 * high + 4, 0.8 * size, 0.6 * (1 - 0.5 * high), art.shade);
    const side = size * TILE;
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate(-16 * high, 0, 0);
    drawPart(canvas, art.things, art.cut.tile, -side / 2, -side / 2, side, side, art.plain);
    const glyph = size * GLYPH;
    drawPart(canvas, art.letters, art.glyphs[flight.letter], -glyph / 2, -glyph / 2, glyph, glyph, art.ink);
    canvas.restore();
  }
  const { pulled, buttons } = world;
  if (pulled) {
    const from = seen(world, pulled.x, pulled.y);
    const to = buttonAt(world, buttons.length - 1);
    const s = pulled.stays ? 0 : smoothstep(0, 1, pulled.t);
    const high = Math.sin(Math.PI * pulled.t);
    const shakes = pulled.stays ? 0.16 * look.cell.at * Math.sin(22 * pulled.t) * high : 0;
    const glyph = GLYPH * lerp(look.cell.at, 1.54 * places.button, s) * (1 + 0.3 * high);
    const [px, py] = [lerp(from.x, to.x, s) + 30 * high * s + shakes, lerp(from.y, to.y, s) - 12 * high];
    drawLight(canvas, px + 16 * high + 2, py + 26 * high + 3, 0.5 * glyph, 0.5, art.shade);
    drawPart(canvas, art.letters, art.glyphs[pulled.letter], px - glyph / 2, py - glyph / 2, glyph, glyph, art.ink);
  }
  const nose = seen(world, dog.x - 0.5 - 0.52 * DOG.long, dog.y - 0.2);
  for (const { x, y, fromX, fromY, t } of crumbs) {
    if (t <= 0) continue;
    const s = smoothstep(0, 1, t);
    const high = Math.sin(Math.PI * s);
    const [px, py] = [lerp(fromX, nose.x - 16 * x, s), lerp(fromY, nose.y + 14 * y, s) - 60 * high];
    // On a letter it would only be dirt.
    const under = cellAt(world, px, py);
    if (t === 1 && tiles.some((tile) => tile.x === under.x && tile.y === under.y)) continue;
    const size = 0.34 * look.cell.at * (1 + high);
    drawPart(canvas, art.things, art.cut.crumb, px - size / 2, py - size / 2, size, size, art.plain);
  }
}

/** Words and the dog, as far down as the disc leaves room for them. When it goes, the others come out. */
function drawLaid(canvas: SkCanvas, world: Connect, art: ConnectArt) {
  'worklet';
  const { places, away, box } = world;
  const { width, height, view } = places;
  const end = lerp(view.y + view.high + 2, height, smoothstep(0, 0.6, away));
  const fade = fadesOver(places);
  canvas.save();
  canvas.clipRect({ x: 0, y: 0, width, height: end }, ClipOp.Intersect, false);
  drawCrossword(canvas, world, art);
  drawDog(canvas, world, art);
  canvas.restore();
  if (end >= height || seen(world, 0, box.end).y < end) return;
  canvas.save();
  canvas.clipRect({ x: 0, y: end, width, height: fade }, ClipOp.Intersect, false);
  canvas.saveLayer();
  drawCrossword(canvas, world, art);
  drawDog(canvas, world, art);
  canvas.translate(0, end);
  canvas.drawRect({ x: 0, y: 0, width, height: fade }, art.fades);
  canvas.restore();
  canvas.restore();
}

export function drawConnect(canvas: SkCanvas, world: Connect, _area: unknown, art: ConnectArt) {
  'worklet';
  const { places, path, letters } = world;
  drawGround(canvas, world, art);
  drawLaid(canvas, world, art);
  canvas.drawRect({ x: 0, y: 0, width: places.width, height: places.top }, art.head);
  drawDisc(canvas, world, art);
  drawFlights(canvas, world, art);
  const { x, y, size } = places.word;
  for (let n = 0; n < path.length; n++) {
    const side = 1.5 * size;
    const left = x + (n - (path.length - 1) / 2) * 0.86 * size - side / 2;
    drawPart(canvas, art.letters, art.glyphs[letters.charCodeAt(path[n]) - 97], left, y - side / 2, side, side, art.white);
  }
}
