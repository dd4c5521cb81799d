import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
  type SkShader,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, line, newPaint, shape, unsmoothed } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { fitTo, loadImage } from '@/kit/canvas/paint';
import { drawSprites, type Sprites } from '@/kit/canvas/sprites';
import { drawStamp, drawStill, paintStill, SHARP, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { birdAt, tracksOf } from './bird';
import { drawIce, paintIce } from './ice';
import { type Places, placeOf } from './places';
import { type Light, lightRoom, paintLights, paintRoom, placed } from './room';
import { BACK, BIRD, CUSHIONS, cellsOf, FACE, PRINT, RIM, SHADE, SNOW, TILE } from './sheet';
import { isCovered, isPeeped, pairAt, type Table } from './sim';
import { addSnow, newFalling, paintSnow, putFalling } from './snow';

export type MahjongArt = {
  room: Still;
  shader: SkShader;
  /** The room in the light that it is painted for, and what that leaves of all colours. */
  sunny: SkPaint;
  now: { light: number; over: SkColor };
  over: SkPaint;
  /** What the time of day leaves of the colours of tiles. */
  tone: readonly [red: number, green: number, blue: number];
  tiles: SkImage;
  /** Pixels of the tiles' picture for each that was painted: no more than this phone shows. */
  fine: number;
  cells: SkHostRect[];
  /** The same without their empty edges. */
  pieces: Piece[];
  /** What can be seen of the shadow below a tile that lies, and below one that lies on others. */
  low: Piece[];
  high: Piece[];
  pool: SkRSXform[];
  /** How bright a tile is: what lies deep or is held by others lies in the shade. */
  shades: SkColor[];
  lights: Light[];
  snow: Still;
  falling: Sprites;
  bird: Still;
  track: Still;
  lit: SkPaint;
  solo: SkPaint;
  plain: SkPaint;
  sun: SkPaint;
  print: SkPaint;
  /** Around a frozen tile, and what it is drawn with. */
  ice: Still;
  cold: SkPaint;
  /** Round tiles at which a hint points. */
  ring: SkPaint;
  spark: SkPaint;
  shade: SkPaint;
};

/** A part of the tiles' picture, and where in it the middle of a tile's face is: half of all pixels would be drawn below others. */
type Piece = { from: SkHostRect; x: number; y: number };

const SHADES = 5;
/** A tile that is taken up is so much larger. */
const NEAR = 1.25;
const PLAIN = { filter: FilterMode.Linear, mipmap: MipmapMode.None };

/** Three toes before, one behind, and that twice. */
const paintTrack = () =>
  paintStill([-12, -8, 24, 16], (canvas) => {
    const foot = shape('M6 -3 H-4 M1 -3 L-4 -6 M1 -3 L-4 -.4 M7 3.4 H-3 M2 3.4 L-3 .8 M2 3.4 L-3 6');
    canvas.translate(0.5, 0.8);
    canvas.drawPath(foot, line('#FFFFFF', 1.4, 0.9));
    canvas.translate(-0.5, -0.8);
    canvas.drawPath(foot, line('#5B7396', 1.3, 0.85));
  });

export async function paintMahjong({ area, unit }: Places, count: number, dark: boolean, snowy: boolean): Promise<MahjongArt> {
  const [sheet, bird] = await Promise.all([loadImage(artPictures['mahjong-tiles']), loadImage(artPictures['mahjong-bird'])]);
  const cells = cellsOf();
  const [lit, solo, print, cold] = [newPaint(), newPaint(), newPaint(), newPaint()];
  const tone: MahjongArt['tone'] = dark ? [0.68, 0.7, 0.76] : [1, 1, 1];
  if (dark) for (const paint of [lit, cold]) paint.setColorFilter(colourShare(...tone));
  // What lay under a tile is green still.
  const [r, g, b] = dark ? [0.12, 0.27, 0.22] : [0.24, 0.48, 0.38];
  print.setColorFilter(Skia.ColorFilter.MakeMatrix([0, 0, 0, 0, r, 0, 0, 0, 0, g, 0, 0, 0, 0, b, 0, 0, 0, 1, 0]));
  const room = stillOf(paintRoom(area, dark), [0, 0, area.width, area.height]);
  const tiles = fitTo(snowy ? addSnow(sheet, cells) : sheet, (NEAR * unit * SHARP) / TILE.detail);
  const cut = (cell: number, x: number, y: number, width: number, height: number): Piece => {
    const [left, top] = [cells[cell].x + x, cells[cell].y + y];
    const from = [left, top, width, height].map((length) => length * tiles.detail);
    return { from: Skia.XYWHRect(from[0], from[1], from[2], from[3]), x: TILE.x - x, y: TILE.y - y };
  };
  /** The right and the lower edge of a shadow. */
  const edge = (x: number, y: number) => [cut(SHADE, x, 36, TILE.width - x, TILE.height - 36), cut(SHADE, 6, y, x - 6, TILE.height - y)];
  return {
    room,
    sunny: unsmoothed(),
    shader: placed(room),
    now: { light: -1, over: Float32Array.of(1, 1, 1, 1) },
    over: newPaint(BlendMode.Multiply),
    tone,
    tiles: tiles.image,
    fine: tiles.detail,
    bird: stillOf(bird, [-BIRD.x, -BIRD.y, BIRD.width, BIRD.height]),
    track: paintTrack(),
    cells: cells.map((_, cell) => cut(cell, 0, 0, TILE.width, TILE.height).from),
    pieces: cells.map((_, cell) =>
      cell === SHADE || cell >= SNOW
        ? cut(cell, 0, 0, TILE.width, TILE.height)
        : cell === RIM
          ? cut(cell, 0, 0, 152, 182)
          : cut(cell, 14, 18, 128, 172),
    ),
    low: edge(128, 178),
    high: edge(112, 160),
    pool: Array.from({ length: 8 * count + 8 }, () => Skia.RSXform(1, 0, 0, 0)),
    shades: Array.from({ length: SHADES }, () => Float32Array.of(1, 1, 1, 1)),
    lights: paintLights(area, dark),
    snow: paintSnow(area, dark),
    falling: newFalling(),
    lit,
    solo,
    plain: newPaint(),
    sun: newPaint(BlendMode.SoftLight),
    print,
    ice: paintIce(),
    cold,
    ring: line('#FFD45E', 4, 0.95),
    shade: softLight('#1E3350'),
    spark: softLight('#FFF4D0', undefined, BlendMode.Plus),
  };
}

export function freeMahjong({ room, tiles, lights, snow, falling, bird, track, ice }: MahjongArt) {
  'worklet';
  for (const image of [room.image, tiles, snow.image, bird.image, track.image, ice.image, falling.dots.image]) image.dispose();
  for (const { panes } of lights) panes.image.dispose();
}

/** So that the middle of a tile's face comes to a place. */
function put({ fine }: MahjongArt, form: SkRSXform, x: number, y: number, size: number, lean: number, piece?: Pick<Piece, 'x' | 'y'>) {
  'worklet';
  const from = piece ?? TILE;
  const [c, s] = [size * Math.cos(lean), size * Math.sin(lean)];
  form.set(c / fine, s / fine, x - c * from.x + s * from.y, y - s * from.x - c * from.y);
  return form;
}

function drawTiles(canvas: SkCanvas, table: Table, art: MahjongArt) {
  'worklet';
  const { tiles, places } = table;
  const size = places.unit / TILE.detail;
  const sprites: SkHostRect[] = [];
  const forms: SkRSXform[] = [];
  const shades: SkColor[] = [];
  const { pieces, low, high } = art;
  const whole = [pieces[SHADE]];
  const add = (piece: Piece, x: number, y: number, scale: number, lean: number, bright = SHADES - 1) => {
    forms.push(put(art, art.pool[forms.length], x, y, scale, lean, piece));
    sprites.push(piece.from);
    shades.push(art.shades[bright]);
  };
  for (const tile of tiles) {
    if (tile.how === 'goes' || tile.how === 'gone' || tile.waits > 0) continue;
    const place = placeOf(places, tile.spot);
    const [x, y] = [place.x + tile.dx * places.unit, place.y - tile.lift * places.unit];
    // The higher a floor, the further its shadow falls.
    const flat = tile.lift < 0.04 && Math.abs(tile.lean) < 0.03;
    const [far, near] = flat ? [high, low] : [whole, whole];
    if (tile.spot[2]) for (const part of far) add(part, x + 0.1 * places.unit, place.y + 0.1 * places.unit, 1.04 * size, 0);
    for (const part of near) add(part, x + 0.3 * tile.lift * places.unit, place.y + 0.5 * tile.lift * places.unit, size, 0);
    add(
      pieces[tile.hidden && !isPeeped(table, tile) ? BACK : tile.kind],
      x,
      y,
      size * (1 + 0.22 * tile.lift),
      tile.lean,
      tile.free || tile.hidden ? SHADES - 1 : Math.min(SHADES - 2, tile.spot[2] + 1),
    );
    if (tile.free) add(pieces[RIM], x, y, size * (1 + 0.22 * tile.lift), tile.lean);
    if (!tile.snow) continue;
    const gone = Math.max(0, 1 - tile.snow);
    const flies = 1.3 * places.unit * Math.sqrt(gone);
    const fall = 0.5 * places.unit * gone * gone;
    add(
      pieces[SNOW + (tile.id % CUSHIONS)],
      x + flies * tile.sweptX,
      y + flies * tile.sweptY + fall,
      size * (tile.snow > 1 ? smoothstep(2, 1.1, tile.snow) : smoothstep(0, 0.8, tile.snow)),
      tile.lean,
    );
  }
  if (forms.length) canvas.drawAtlas(art.tiles, sprites, forms, art.plain, BlendMode.Modulate, shades, PLAIN);
  for (const tile of tiles) {
    const points = table.points.includes(tile.id);
    if ((!tile.iced && !tile.melts && !points) || tile.how === 'goes' || tile.how === 'gone' || tile.waits > 0) continue;
    const place = placeOf(places, tile.spot);
    const y = place.y - tile.lift * places.unit;
    // What others lie on needs no ice: they hold it as well.
    if ((tile.iced || tile.melts > 0) && !isCovered(table, tile)) drawIce(canvas, art.ice, place.x, y, places.unit, tile.melts, art.cold);
    if (!points) continue;
    const high = FACE.high * places.unit;
    const rect = { x: place.x + (tile.dx - 0.48) * places.unit, y: y - 0.48 * high, width: 0.96 * places.unit, height: 0.96 * high };
    canvas.drawRRect({ rect, rx: 6, ry: 6 }, art.ring);
  }
}

function drawPrints(canvas: SkCanvas, { prints, places, snow }: Table, art: MahjongArt) {
  'worklet';
  const size = places.unit / TILE.detail;
  for (const { x, y, since } of prints) {
    const clear = smoothstep(60, 12, since) * smoothstep(0, 0.3, snow);
    if (clear <= 0) continue;
    art.print.setAlphaf(0.85 * clear);
    canvas.drawAtlas(art.tiles, [art.cells[PRINT]], [put(art, art.pool[0], x, y, size, 0)], art.print, undefined, undefined, PLAIN);
  }
}

/** One season, or two while one goes and the next comes. */
function seasonsOf(light: number) {
  'worklet';
  const from = clamp(Math.floor(light), 0, 3);
  const part = light - from;
  return part > 0
    ? [
        [from, 1 - part],
        [from + 1, part],
      ]
    : [[from, 1]];
}

/** The sun lies on the table, and more lightly on the tiles, whose signs must be read. */
function drawSun(canvas: SkCanvas, { light }: Table, art: MahjongArt, strength: number) {
  'worklet';
  for (const [season, share] of seasonsOf(light)) {
    art.sun.setAlphaf(share * strength);
    drawStill(canvas, art.lights[season].panes, art.sun);
  }
}

/** All that lies on the table takes the colour of the season, and the room its light. */
function turnLight(art: MahjongArt, light: number) {
  'worklet';
  const { lights, now, shades } = art;
  if (now.light === light) return;
  now.light = light;
  const [[season, share], [next, later] = [season, 0]] = seasonsOf(light);
  const [first, second] = [lights[season], lights[next]];
  for (let n = 0; n < 3; n++) now.over[n] = (1 - share * (1 - first.over[n] / 255)) * (1 - later * (1 - second.over[n] / 255));
  const [red, green, blue] = now.over;
  for (let n = 0; n < SHADES; n++) {
    const deep = 1 - n / (SHADES - 1);
    shades[n][0] = art.tone[0] * red * (1 - 0.3 * deep);
    shades[n][1] = art.tone[1] * green * (1 - 0.28 * deep);
    shades[n][2] = art.tone[2] * blue * (1 - 0.24 * deep);
  }
  lightRoom(art.sunny, [art.shader, first.shader, second.shader], [share, later], [red, green, blue]);
  art.over.setColor(now.over);
}

function drawBird(canvas: SkCanvas, places: Places, since: number, bird: number, art: MahjongArt) {
  'worklet';
  const { x, y, lift, lean, puff } = birdAt(places, since, bird);
  drawLight(canvas, x + 6, y + 3, 30 - 0.4 * lift, 0.34, art.shade);
  canvas.save();
  canvas.translate(x, y - lift);
  if (bird % 2) canvas.scale(-1, 1);
  drawStamp(canvas, art.bird, 0, 0, (1.5 - 0.12 * bird) * puff, art.lit, (lean * 180) / Math.PI);
  canvas.restore();
}

export function drawMahjong(canvas: SkCanvas, table: Table, _area: unknown, art: MahjongArt) {
  'worklet';
  const { places, light, age, snow } = table;
  const { area, unit } = places;
  const all = Skia.XYWHRect(0, 0, area.width, area.height);
  turnLight(art, light);
  if (snow === 0) canvas.drawRect(all, art.sunny);
  else {
    canvas.drawImageRectOptions(art.room.image, art.room.whole, all, FilterMode.Linear, MipmapMode.None, art.plain);
    art.plain.setAlphaf(smoothstep(0, 1, snow));
    drawStill(canvas, art.snow, art.plain);
    art.plain.setAlphaf(1);
    drawPrints(canvas, table, art);
    drawSun(canvas, table, art, 1);
    canvas.drawRect(all, art.over);
  }
  drawTiles(canvas, table, art);
  drawSun(canvas, table, art, 0.4);

  for (const pair of table.pairs) {
    const { a, b, lean, size, clear, spark } = pairAt(table, pair);
    const scale = (size * unit) / TILE.detail;
    art.solo.setAlphaf(clear);
    const shade = 0.55 * unit;
    const forms = [
      put(art, art.pool[0], a.x + 0.3 * shade, a.y + shade, scale, 0),
      put(art, art.pool[1], b.x + 0.3 * shade, b.y + shade, scale, 0),
      put(art, art.pool[2], a.x, a.y, scale, lean),
      put(art, art.pool[3], b.x, b.y, scale, -lean),
    ];
    const sprites = [art.cells[SHADE], art.cells[SHADE], art.cells[pair.a.kind], art.cells[pair.b.kind]];
    const bright = art.shades[SHADES - 1];
    canvas.drawAtlas(art.tiles, sprites, forms, art.solo, BlendMode.Modulate, [bright, bright, bright, bright], PLAIN);
    drawLight(canvas, (a.x + b.x) / 2, a.y, 1.4 * unit, 0.55 * spark, art.spark);
  }
  if (table.bare >= 0) {
    for (let bird = 0; bird < table.birds; bird++) {
      for (const track of tracksOf(places, table.bare, bird)) drawStamp(canvas, art.track, track.x, track.y, 1, art.plain);
    }
    for (let bird = 0; bird < table.birds; bird++) drawBird(canvas, places, table.bare, bird, art);
  } else if (table.stuck > 0 && !table.still) drawBird(canvas, places, table.stuck, 0, art);
  const kind = light < 0.5 ? 0 : light > 1.5 && light < 2.5 ? 1 : snow > 0 ? 2 : -1;
  if (kind < 0) return;
  const strength = table.life * (kind === 2 ? smoothstep(0, 0.2, snow) : 1);
  putFalling(art.falling, kind, age, area, strength);
  drawSprites(canvas, art.falling);
}

/** As it lies when all tiles have come down: what covers the next opening. */
export function drawDealt(canvas: SkCanvas, table: Table, area: unknown, art: MahjongArt) {
  'worklet';
  for (const tile of table.tiles) {
    tile.waits = 0;
    tile.lift = 0;
  }
  drawMahjong(canvas, table, area, art);
}
