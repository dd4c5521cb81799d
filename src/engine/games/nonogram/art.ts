import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  type SkPaint,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, type Still, stillOf } from '@/kit/canvas/still';
import { loadTypeface } from '@/kit/canvas/typeface';
import { lerp, smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { EMPTY, PIN } from './clues';
import { FINDS, HOUSE, SNAIL } from './finds';
import { type Enamel, freeEnamel, pour, pourEnamel } from './melt';
import { CLUE, type Places, reachOf } from './places';
import { paintDigits, paintLedge, paintRoom, paintSky, paintWaves } from './room';
import { CROWD, cutFinds, cutSquares, FRIEZE, SQUARE, SUN, WAVE } from './sheet';
import { closerOf, endOf, HOP, HOURS, lookOf, SMALL, underFinger, viewOf, type World } from './sim';
import { DECK, GROWN } from './village';

export type BoardArt = {
  places: Places;
  room: Still;
  digits: Still;
  squares: SkImage;
  cuts: ReturnType<typeof cutSquares>;
  batch: Batch;
  frieze: Still;
  waves: Still[];
  things: SkPaint;
  paint: SkPaint;
  pale: SkPaint;
  shade: SkPaint;
  foam: SkPaint;
  glow: SkPaint;
  moon: SkPaint;
  moonlight: SkPaint;
  /** Words lie on calm water. */
  calm: SkPaint;
  smoke: SkPaint;
  smokeShade: SkPaint;
  ledge: Still;
  sky: Still;
  /** All finds, and where each lies in their picture. */
  crowd: SkImage;
  people: SkHostRect[];
  /** On which row of squares each stands, how many there are, and what shines in the evening. */
  feet: readonly number[];
  sides: readonly number[];
  lights: readonly (readonly (readonly [number, number, number])[])[];
  /** What is looked for, as it will melt. */
  enamel: Enamel;
  foot: number;
  lamp: SkPaint;
  /** The rim of the glass above a finger, and where the count stands in it. */
  rim: SkPaint;
  label: SkPaint;
  dark: boolean;
  pixels: number;
};

const FEET = FINDS.map(({ rows }) => rows.reduce((low, row, n) => (/[abc]/.test(row) ? n + 1 : low), 0));
const SIDES = FINDS.map(({ rows }) => rows.length);
const LIGHTS = FINDS.map(({ lights }) => lights ?? []);

export async function paintBoard(places: Places, find: number, dark: boolean, pixels: number): Promise<BoardArt> {
  const side = SIDES[find];
  const [squares, frieze, crowd, typeface] = await Promise.all([
    loadImage(artPictures['nonogram-squares']),
    loadImage(artPictures['nonogram-frieze']),
    loadImage(artPictures['nonogram-finds']),
    loadTypeface('Manrope_800ExtraBold'),
  ]);
  const things = newPaint();
  if (dark) things.setColorFilter(colourShare(0.56, 0.58, 0.74));
  return {
    places,
    room: paintRoom(places, side, dark),
    digits: paintDigits(places.cell, side, typeface, dark),
    squares,
    cuts: cutSquares(),
    batch: newBatch(side * side + 8),
    frieze: stillOf(frieze, [0, 0, FRIEZE.width, FRIEZE.height]),
    waves: paintWaves(Math.ceil(places.width / places.frieze.scale)),
    things,
    paint: newPaint(),
    pale: newPaint(),
    shade: softLight('#2A1408'),
    foam: softLight('#FFFFFF'),
    glow: softLight('#FF9E40', undefined, BlendMode.Plus),
    moon: fill('#F6EBCB'),
    moonlight: softLight('#CFE0FF'),
    calm: across(
      [0, places.toolsTop - CALM],
      [0, places.toolsTop + CALM],
      [
        [0, dark ? '#1D4069' : '#2F6C92', 0],
        [1, dark ? '#1D4069' : '#2F6C92', 0.94],
      ],
    ),
    smoke: fill(dark ? '#8F8FAE' : '#FFF8EA'),
    smokeShade: fill(dark ? '#4C5578' : '#C9B59C'),
    ledge: paintLedge(places, dark),
    sky: paintSky(places, dark),
    crowd,
    people: cutFinds(FINDS.length),
    feet: FEET,
    sides: SIDES,
    lights: LIGHTS,
    enamel: pourEnamel(FINDS[find]),
    foot: FEET[find],
    lamp: fill(dark ? '#FFC46A' : '#F2A93B'),
    rim: line(dark ? '#C8BBD0' : '#FFFDF6', 3),
    label: fill(dark ? '#4A4460' : '#FFF3DC'),
    dark,
    pixels,
  };
}

export function freeBoard({ room, ledge, sky, digits, squares, crowd, frieze, waves, enamel }: BoardArt) {
  'worklet';
  for (const { image } of [room, ledge, sky, digits, frieze, ...waves]) image.dispose();
  squares.dispose();
  crowd.dispose();
  freeEnamel(enamel);
}

/** A find as it stands in the long picture, on its feet. */
function drawLodger(canvas: SkCanvas, { crowd, people, feet, sides, things }: BoardArt, find: number, x: number, y: number, wide: number) {
  'worklet';
  const size = wide / sides[find];
  const whole = (sides[find] + 2 * CROWD.room) * size;
  const place = { x: x - whole / 2, y: y - (feet[find] + CROWD.room) * size, width: whole, height: whole };
  canvas.drawImageRectOptions(crowd, people[find], place, FilterMode.Linear, MipmapMode.Linear, things);
}

/** The new find on its way, its feet at a place. */
function drawFound(
  canvas: SkCanvas,
  { enamel, foot, pixels, dark }: BoardArt,
  side: number,
  x: number,
  y: number,
  size: number,
  turn: number,
  seen: number,
) {
  'worklet';
  const look = pour(enamel, 1, 1 / (size * seen * pixels), dark);
  enamel.paint.setShader(look);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(turn, 0, 0);
  canvas.scale(size, size);
  canvas.translate(-side / 2, -foot);
  canvas.drawRect({ x: -0.9, y: -0.9, width: side + 1.8, height: side + 1.8 }, enamel.paint);
  canvas.restore();
  look.dispose();
}

/** Waves lie down so far above and below the upper edge of the tools. */
const CALM = 16;
const PUFFS = 7;
/** Where the chimney ends, from the feet of the house. */
const CHIMNEY = { x: 15, y: -62 };

/** Somebody is at home: puffs of clay rise, and dwindle where they are high. */
function drawSmoke(canvas: SkCanvas, { smoke, smokeShade }: BoardArt, x: number, y: number, time: number) {
  'worklet';
  for (let n = 0; n < PUFFS; n++) {
    const age = (0.05 * time + n / PUFFS) % 1;
    const r = (2.6 + 11 * age) * smoothstep(0, 0.06, age) * (1 - smoothstep(0.62, 1, age));
    const px = x + CHIMNEY.x + 52 * age * age + 7 * Math.sin(5 * age + 0.4 * time) * age;
    const py = y + CHIMNEY.y - 165 * age ** 0.85;
    canvas.drawCircle(px + 0.12 * r, py + 0.2 * r, r, smokeShade);
    canvas.drawCircle(px, py, r, smoke);
    canvas.drawCircle(px + 0.85 * r, py + 0.3 * r, 0.62 * r, smoke);
  }
}

/** How far the long picture rises in the end, as a part of the screen's height. */
const RISE = 0.2;

const ROWS = [
  { y: -2, drift: 5, from: 0 },
  { y: 14, drift: -7, from: 40 },
  { y: 31, drift: 9, from: 17 },
] as const;

function drawWaves(canvas: SkCanvas, { waves, things, places }: BoardArt, row: number, time: number) {
  'worklet';
  const { y, drift, from } = ROWS[row];
  const crest = WAVE.width / 2;
  const shift = (((from + drift * time + 5 * Math.sin(0.8 * time + row)) % crest) + crest) % crest;
  canvas.save();
  canvas.translate(-shift, FRIEZE.water + y + 1.6 * Math.sin(1.3 * time + 2 * row));
  const { image, whole } = waves[row];
  canvas.drawImageRectOptions(
    image,
    whole,
    { x: 0, y: 0, width: places.width / places.frieze.scale + WAVE.width, height: WAVE.height },
    FilterMode.Linear,
    MipmapMode.None,
    things,
  );
  canvas.restore();
}

/** Where a find comes down, as a part of the screen's width. */
const ARRIVE = 0.62;

/** How high somebody is in the air. */
const hopOf = (age: number) => {
  'worklet';
  return age <= 0 || age >= HOP ? 0 : 17 * Math.sin((Math.PI * age) / HOP);
};

/** The long picture. In the end it grows to the whole room: sky above, water below. */
function drawTown(canvas: SkCanvas, world: World, art: BoardArt) {
  'worklet';
  const { places, things, shade, dark, sky } = art;
  const { frieze, width, height } = places;
  const { side, time, done, lodgers, home, hops } = world;
  const { sail } = endOf(world);
  const { scale } = frieze;
  const grown = GROWN / side;
  const reach = reachOf(places);
  const left = viewOf(world);
  canvas.save();
  canvas.translate(0, frieze.y - RISE * height * sail);
  if (sail > 0)
    canvas.drawImageRectOptions(
      sky.image,
      sky.whole,
      { x: 0, y: -frieze.y, width, height: frieze.y + 1 },
      FilterMode.Linear,
      MipmapMode.None,
      things,
    );
  const { larger: nearer, around } = closerOf(world);
  canvas.translate(around, 0);
  canvas.scale(nearer, nearer);
  canvas.translate(-around, 0);
  canvas.scale(scale, scale);
  const { image, whole } = art.frieze;
  const part = { x: left * FRIEZE.detail, y: 0, width: reach * FRIEZE.detail, height: whole.height };
  canvas.drawImageRectOptions(image, part, { x: 0, y: 0, width: reach, height: FRIEZE.height }, FilterMode.Linear, MipmapMode.None, things);
  // At night the sun is the moon.
  if (dark) {
    drawLight(canvas, SUN.x - left, SUN.y, 4 * SUN.r, 0.5, art.moonlight);
    canvas.drawCircle(SUN.x - left, SUN.y, SUN.r + 0.6, art.moon);
  }
  for (let n = 0; n < lodgers.length; n++) {
    const { find, x, swims, aboard } = lodgers[n];
    const at = x - left;
    if (swims || aboard !== undefined || at < -70 || at > reach + 70) continue;
    canvas.save();
    canvas.translate(at + 5, FRIEZE.ground + 10);
    canvas.scale(1, 0.16);
    drawLight(canvas, 0, 0, 0.64 * GROWN, 0.62, shade);
    canvas.restore();
    if (find === HOUSE) drawSmoke(canvas, art, at, FRIEZE.ground + 9, time);
    drawLodger(canvas, art, find, at, FRIEZE.ground + 9 - hopOf(hops[n]), GROWN);
    if (!dark) continue;
    const size = GROWN / art.sides[find];
    for (const [lx, ly, far] of art.lights[find])
      drawLight(canvas, at + lx * size, FRIEZE.ground + 9 + ly * size, far * size, 0.62, art.glow);
  }
  drawWaves(canvas, art, 0, time);
  for (let n = 0; n < lodgers.length; n++) {
    const { find, x, swims, aboard } = lodgers[n];
    if (!swims && aboard === undefined) continue;
    if (x - left < -90 || x - left > reach + 90) continue;
    canvas.save();
    canvas.translate(x - left, FRIEZE.water + 22 + 2.2 * Math.sin(1.5 * time + x) - 0.6 * hopOf(hops[n]));
    canvas.rotate(2.4 * Math.sin(1.1 * time + x), 0, 0);
    if (aboard === undefined) drawLodger(canvas, art, find, 0, 0, GROWN);
    else drawLodger(canvas, art, find, -0.27 * GROWN, -DECK * GROWN, 0.44 * GROWN);
    canvas.restore();
  }
  // The new one splashes, and sails to its place. Who cannot swim hops along the quay.
  const landed = done >= HOURS.land - 0.15;
  const after = done - HOURS.land;
  const at = lerp(world.view + ARRIVE * reach, home.x, sail) - left;
  if (landed && home.swims) {
    const dip = 9 * Math.exp(-2.4 * Math.max(0, after)) * Math.cos(7 * after) + 2.2 * Math.sin(1.5 * time);
    drawFound(
      canvas,
      art,
      side,
      at,
      FRIEZE.water + 22 + dip,
      grown,
      -5 * Math.sin(Math.PI * sail) - 3 * Math.sin(1.3 * time),
      scale * nearer,
    );
  } else if (landed) {
    const hop = Math.sin(9 * Math.PI * sail) * (1 - sail);
    drawFound(canvas, art, side, at, FRIEZE.ground + 9 - 14 * Math.abs(hop), grown, 5 * hop, scale * nearer);
  }
  drawWaves(canvas, art, 1, time);
  if (landed && home.swims) {
    for (let n = 0; n < 9; n++) {
      const way = (n - 4) / 4;
      const t = (after + 0.15) * 1.5 - 0.03 * n;
      if (t <= 0 || t >= 1) continue;
      const high = 170 * t * (1 - t) * (1.1 - 0.5 * Math.abs(way));
      drawLight(canvas, ARRIVE * reach + 58 * way * (0.4 + t), FRIEZE.water + 22 - high, 15 * (1 - 0.5 * t), 1.2 * (1 - t), art.foam);
    }
    for (let n = 0; n < 4; n++) {
      drawLight(
        canvas,
        at + 26 + 17 * n,
        FRIEZE.water + 25 + 2 * Math.sin(5 * time + n),
        8 + 3 * n,
        0.5 * Math.sin(Math.PI * sail) * (1 - n / 5),
        art.foam,
      );
    }
  }
  drawWaves(canvas, art, 2, time);
  // Nearer waves are larger.
  const low = (places.height - frieze.y + RISE * height * sail) / scale - FRIEZE.height;
  for (let n = 0; 21 * n < low; n++) {
    canvas.save();
    canvas.translate(0, FRIEZE.water + 52 + 21 * n + 2.5 * n * n);
    canvas.scale(1.12 + 0.16 * n, 1.12 + 0.16 * n);
    canvas.translate(0, -FRIEZE.water - ROWS[2].y);
    drawWaves(canvas, art, 2, (n % 2 ? -1 : 1) * time + 7 * n);
    canvas.restore();
  }
  canvas.restore();
}

/** A line that is meant glows, and so does what a finger's stroke keeps to. */
function drawLit(canvas: SkCanvas, { lit, glow, side, hand, done, still }: World, { places: { x, y, cell, board }, lamp }: BoardArt) {
  'worklet';
  if (done >= 0) return;
  const band = (line: number, strength: number) => {
    'worklet';
    lamp.setAlphaf(strength);
    const across = line < side;
    const at = across ? y + line * cell : x + (line - side) * cell;
    const from = (across ? board.x : board.y) + 4;
    const long = (across ? x : y) + side * cell - from;
    canvas.drawRect(across ? { x: from, y: at, width: long, height: cell } : { x: at, y: from, width: cell, height: long }, lamp);
  };
  if (lit >= 0) band(lit, still ? 0.3 : 0.3 * Math.min(1, 3 * glow) * (0.72 + 0.28 * Math.cos(2.6 * glow)));
  if (!hand || hand.pulls) return;
  // Where squares are small, one sees by this what the finger hides.
  if (!hand.locked || hand.across) band(hand.row, 0.16);
  if (!hand.locked || !hand.across) band(side + hand.column, 0.16);
}

/** Asleep on the numbers. Once their line is right, a snail has somewhere to be. */
function drawSnails(canvas: SkCanvas, { snails, crept, side, clues, done, time, still }: World, art: BoardArt) {
  'worklet';
  const { x, y, cell } = art.places;
  if (done >= HOURS.run) return;
  for (let n = 0; n < snails.length; n++) {
    const line = snails[n];
    const gone = crept[n];
    if (gone >= 1) continue;
    const across = line < side;
    const far = 0.26 + (CLUE * clues[line].length) / 2;
    const breath = still ? 1 : 1 + 0.03 * Math.sin(1.7 * time + 2 * n);
    const wide = (across ? 1.35 : 1.12) * cell * breath;
    const px = across ? x - far * cell : x + (line - side + 0.5) * cell;
    const py = across ? y + (line + 1.05) * cell : y - (far - 0.45) * cell;
    // They pull themselves along, in small pushes.
    const way = gone + 0.02 * Math.sin(40 * gone);
    art.things.setAlphaf(Math.min(1, 4 * (1 - gone)));
    drawLodger(canvas, art, SNAIL, px + 1.6 * cell * way * (across ? -1 : 1), py - (across ? 0 : 0.4 * cell * way), wide);
    art.things.setAlphaf(1);
  }
}

/** The board with its clues and squares. */
function drawSlab(canvas: SkCanvas, world: World, art: BoardArt) {
  'worklet';
  const { places, pale, things, batch, cuts, digits } = art;
  const { cell, x, y } = places;
  const { side, squares, done, clues, fresh, snails, crept } = world;
  const { melt } = endOf(world);
  drawLit(canvas, world, art);
  const wide = digits.whole.width / (side + 1);
  const high = digits.whole.height;
  const small = 0.98 * cell;
  for (let line = 0; line < 2 * side; line++) {
    const across = line < side;
    const numbers = clues[line];
    const snail = snails.indexOf(line);
    if (snail >= 0 && crept[snail] < 0.4) continue;
    // Clues go pale when they are met.
    pale.setAlphaf(0.26 + 0.74 * fresh[line] * (1 - 0.8 * melt));
    for (let n = 0; n < numbers.length; n++) {
      const back = (numbers.length - n) * CLUE * cell + 0.26 * cell;
      const place = {
        x: across ? x - back : x + (line - side) * cell,
        y: across ? y + line * cell : y - back,
        width: small,
        height: small,
      };
      canvas.drawImageRectOptions(
        digits.image,
        { x: numbers[n] * wide, y: 0, width: wide, height: high },
        place,
        FilterMode.Linear,
        MipmapMode.None,
        pale,
      );
    }
  }
  drawSnails(canvas, world, art);
  if (done >= HOURS.melt) return;
  things.setAlphaf(done < 0 ? 1 : 1 - smoothstep(0, HOURS.melt, done));
  for (const inAir of [false, true]) {
    for (let n = 0; n < squares.length; n++) {
      const square = squares[n];
      const up = square.height;
      if (square.is === EMPTY || up > 0.02 !== inAir) continue;
      const px = x + ((n % side) + 0.5 + square.x) * cell;
      const py = y + (Math.floor(n / side) + 0.5 + square.y - 0.5 * up) * cell;
      put(
        batch,
        cuts[square.is === PIN ? 2 : lookOf(n)],
        (cell / SQUARE.detail) * (0.97 + 0.42 * up),
        square.turn,
        SQUARE.x,
        SQUARE.y,
        px,
        py,
      );
    }
  }
  flush(canvas, art.squares, batch, things);
  things.setAlphaf(1);
}

/** What the squares have become: it melts where it lies, and comes down in an arc. */
function drawMolten(canvas: SkCanvas, world: World, art: BoardArt) {
  'worklet';
  const { places, enamel, shade, dark, pixels, foot } = art;
  const { cell, x, y, frieze } = places;
  const { side, done } = world;
  const { swims } = world.home;
  if (done < 0 || done >= HOURS.land - 0.15) return;
  const { melt, lift } = endOf(world);
  if (lift > 0) {
    const goal = swims ? FRIEZE.water + 22 : FRIEZE.ground + 9;
    const arc = Math.sin(Math.PI * lift);
    const size = lerp(cell, (GROWN / side) * frieze.scale, lift);
    const px = lerp(x + (side / 2) * cell, ARRIVE * places.width, lift);
    const py = lerp(y + foot * cell, frieze.y + goal * frieze.scale, lift ** 1.7);
    drawLight(
      canvas,
      px + 14 - 10 * lift,
      py + 16 * arc + 6 - 0.42 * side * size,
      0.75 * side * size,
      0.5 * (1 - lift) * smoothstep(0, 0.1, lift),
      shade,
    );
    drawFound(canvas, art, side, px, py - 34 * arc, size * (1 + 0.1 * arc), -9 * arc, 1);
    return;
  }
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(cell, cell);
  const look = pour(enamel, melt, 1 / (cell * pixels), dark);
  enamel.paint.setShader(look);
  enamel.paint.setAlphaf(Math.min(1, 1.6 * smoothstep(0, HOURS.melt, done)));
  canvas.drawRect({ x: -0.9, y: -0.9, width: side + 1.8, height: side + 1.8 }, enamel.paint);
  enamel.paint.setAlphaf(1);
  canvas.restore();
  look.dispose();
}

/** The glass above a finger: so wide, so high, so many times larger, and so far above. */
const GLASS = { wide: 116, high: 74, larger: 1.9, above: 84 };

/** What a finger hides where squares are small, and how many lie together there. */
function drawGlass(canvas: SkCanvas, world: World, art: BoardArt) {
  'worklet';
  const { places, room, paint, digits, pale, rim, label, shade } = art;
  const { x, y, cell, width, top } = places;
  const { hand, side, done } = world;
  const under = underFinger(world);
  if (cell >= SMALL || done >= 0 || !hand || !under) return;
  const [fx, fy] = [x + hand.x * cell, y + hand.y * cell];
  const { wide, high, larger, above } = GLASS;
  // Under the header there is no room: then it stands beside the finger.
  const beside = fy - above - high / 2 < top + 2;
  const across = beside ? fx + (fx > width / 2 ? -1 : 1) * (wide / 2 + 34) : fx;
  const left = Math.max(8, Math.min(width - wide - 8, across - wide / 2));
  const up = beside ? Math.max(top + 4, fy - 0.75 * high) : fy - above - high / 2;
  const [mx, my] = [x + (under.column + 0.5) * cell, y + (under.row + 0.5) * cell];
  const glass = { rect: { x: left, y: up, width: wide, height: high }, rx: 18, ry: 18 };
  drawLight(canvas, left + wide / 2 + 3, up + high / 2 + 10, 0.72 * wide, 0.6, shade);
  canvas.save();
  canvas.clipRRect(glass, ClipOp.Intersect, true);
  canvas.translate(left + wide / 2, up + high / 2);
  canvas.scale(larger, larger);
  canvas.translate(-mx, -my);
  drawStill(canvas, room, paint);
  drawSlab(canvas, world, art);
  canvas.restore();
  canvas.drawRRect(glass, rim);
  if (!under.together) return;
  const [px, py] = [left + wide - 10, up + 8];
  canvas.drawCircle(px, py, 15, label);
  const one = digits.whole.width / (side + 1);
  pale.setAlphaf(1);
  canvas.drawImageRectOptions(
    digits.image,
    { x: under.together * one, y: 0, width: one, height: digits.whole.height },
    { x: px - 13, y: py - 13, width: 26, height: 26 },
    FilterMode.Linear,
    MipmapMode.None,
    pale,
  );
}

export function drawBoard(canvas: SkCanvas, world: World, _area: unknown, art: BoardArt) {
  'worklet';
  const { room, paint, ledge, places } = art;
  const { sail } = endOf(world);
  drawTown(canvas, world, art);
  canvas.drawRect({ x: 0, y: places.toolsTop - CALM, width: places.width, height: places.height }, art.calm);
  if (sail < 1) {
    canvas.save();
    canvas.translate(0, -(places.frieze.y + 30) * sail);
    drawStill(canvas, room, paint);
    drawStill(canvas, ledge, paint);
    drawSlab(canvas, world, art);
    canvas.restore();
  }
  drawMolten(canvas, world, art);
  drawGlass(canvas, world, art);
}
