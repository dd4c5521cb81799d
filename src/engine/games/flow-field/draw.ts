/*
 * Paints one frame from back to front: the picture of what lay there before, the wall and shadows
 * behind a vase, the clay, then either a bouquet with its company or the things on the sheet, and
 * last the combs. One number from 0 to 1, how far the sheet has rolled up, decides which of these
 * appear. The clay reaches a shader as a small image with one pixel for each cell. Paints are
 * shared through the art, so code that changes one has to put it back before the next drawing.
 */
import {
  AlphaType,
  ClipOp,
  ColorType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  Skia,
  type SkPaint,
  TileMode,
} from '@shopify/react-native-skia';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp, drawStill } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { DIM, type FieldArt } from './art';
import type { Clay } from './clay';
import { COLS, MOST_THINGS, RANGE, ROWS, STEP, STONE, STONES } from './looks';
import { SEED, type Thing } from './things';
import { formAt, vaseIn } from './vase';
import type { World } from './world';

/**
 * One pixel for each cell, so a row of the image takes 4 * COLS bytes. It is opaque, and the
 * fourth byte is left unwritten.
 */
const FORMAT = { width: COLS, height: ROWS, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
const DEGREES = 180 / Math.PI;

/** What the shader reads: the height in two bytes; then below 128 how fresh the combing is, above it how far the paint has come. */
function writeCells({ level, paint, fresh }: Clay, cells: Uint8Array) {
  'worklet';
  for (let n = 0; n < level.length; n++) {
    // Heights from -100 to 100 fill the two bytes, and what lies beyond is cut off. A height of 0
    // gives 32768, stored as 128 and 0.
    const high = clamp(Math.round((level[n] / RANGE + 0.5) * 65535), 0, 65535);
    cells[4 * n] = high >> 8;
    // Paint wins over combing in the shared byte. Paint of 0.5 gives 191.5, kept as 191; a fresh
    // cell without paint gives 127 at the most.
    cells[4 * n + 1] = high & 255;
    cells[4 * n + 2] = paint[n] > 0 ? 128 + 127 * paint[n] : 127 * fresh[n];
  }
}

/** A sheet is drawn in bands of so many rows; what is combed or painted is seen up to so many cells away. */
const BAND = 4;
const NEAR = 3;
/**
 * An empty stretch starts beyond the last column and ends before the first, so Math.min and
 * Math.max can join it to others without a special case.
 */
const NOWHERE: readonly [number, number] = [COLS, -1];

/** From which column to which a row has been combed or painted. */
function markedIn({ paint, fresh }: Clay, row: number) {
  'worklet';
  let [left, right] = NOWHERE;
  for (let i = 0; i < COLS; i++) {
    const n = row * COLS + i;
    if (paint[n] <= 0 && fresh[n] <= 0) continue;
    // Still being COLS means that nothing has been found yet, so left is set once, while right
    // moves on with each marked cell.
    if (left === COLS) left = i;
    right = i;
  }
  return [left, right];
}

/** Draws the threads only where there are any: they cost much more than bare clay. */
function drawMarked(canvas: SkCanvas, clay: Clay, things: readonly Thing[], width: number, skin: SkPaint) {
  'worklet';
  const marked: number[][] = [];
  for (let row = 0; row < ROWS; row++) marked.push(markedIn(clay, row));
  for (let band = 0; band < ROWS; band += BAND) {
    // Row 1 lies at the top edge of the sheet, because row 0 is outside it. Band 4 therefore
    // covers 60 to 140 points.
    const [top, bottom] = [(band - 1) * STEP, (band + BAND - 1) * STEP];
    // Rows to search, the last one excluded: for band 4 these are rows 1 to 10.
    let [first, last] = [band - NEAR, band + BAND + NEAR];
    // threads make way for a thing: there they are seen further away
    const near = things.filter(({ y, radius }) => y + 2 * radius > top && y - 2 * radius < bottom);
    for (const { y, radius } of near) {
      first = Math.min(first, Math.floor((y - 2 * radius) / STEP));
      last = Math.max(last, Math.ceil((y + 2 * radius) / STEP) + 2);
    }
    let [left, right] = NOWHERE;
    // Bands near the edges reach past the grid, so the rows are held within 0 and ROWS.
    for (let row = Math.max(0, first); row < Math.min(ROWS, last); row++) {
      left = Math.min(left, marked[row][0]);
      right = Math.max(right, marked[row][1]);
    }
    if (right < 0) continue;
    // Columns are shifted by one like the rows. Marks in columns 5 to 8 lie at 80 to 140 points
    // and give a stretch from 20 to 200.
    let [from, to] = [(left - 1 - NEAR) * STEP, (right - 1 + NEAR) * STEP];
    // A thing that touches the stretch widens it to twice its radius on both sides, since the
    // threads bend around all of it.
    for (const { x, radius } of near) {
      if (x + 2 * radius < from || x - 2 * radius > to) continue;
      from = Math.min(from, x - 2 * radius);
      to = Math.max(to, x + 2 * radius);
    }
    from = Math.max(0, from);
    // one band lies a little over the next, or their smooth edges would show
    canvas.drawRect({ x: from, y: top, width: Math.min(width, to) - from, height: bottom - top + 1 }, skin);
  }
}

function drawClay(
  canvas: SkCanvas,
  { clay, place, things, turn }: World,
  vase: number,
  { cells, sheet, vase: rolled, skin, clay: bare, dark }: FieldArt,
) {
  'worklet';
  const { ground, high } = place;
  // The cells are one buffer used again for each frame, so they must be filled before the image is
  // made from them.
  writeCells(clay, cells);
  const data = Skia.Data.fromBytes(cells);
  const image = Skia.Image.MakeImage(FORMAT, data, 4 * COLS);
  data.dispose();
  if (!image) return;
  // Nearest keeps the packed bytes whole. Blending would mix their meanings: between a bare cell
  // of 0 and a painted one of 255 lies 127, which stands for fresh combing.
  const field = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Nearest, MipmapMode.None);
  // The uniforms go over as one flat list, so their order and number must match the shader: 2,
  // then 4 for each of the 5 things, then 6, which makes 28.
  const values = [ground.wide, high];
  // things sink into the sheet before it rolls up
  const here = 1 - smoothstep(0, 0.2, vase);
  // All slots are filled even when fewer things lie there, as a shorter list would shift
  // everything after it. An empty slot has radius 0.
  for (let n = 0; n < MOST_THINGS; n++) {
    const thing = things[n];
    if (thing) values.push(thing.x, thing.y, (thing.radius + 1) * here, 0);
    else values.push(0, 0, 0, 0);
  }
  values.push(ground.top, ground.bottom, turn, dark ? DIM : 1, vase, smoothstep(0, 0.2, vase));
  const shader = (vase > 0 ? rolled : sheet).makeShaderWithChildren(values, [field]);
  skin.setShader(shader);
  const whole = { x: 0, y: 0, width: ground.wide, height: high };
  if (vase > 0) canvas.drawRect(whole, skin);
  else {
    // The cheap clay covers the whole sheet first; the costly shader then goes over the marked
    // stretches. A rolling sheet gets its own shader everywhere instead.
    canvas.drawRect(whole, bare);
    drawMarked(canvas, clay, things, ground.wide, skin);
  }
  // The skin outlives this frame, so it lets go of the shader before that is disposed.
  skin.setShader(null);
  // These native objects are made anew in each frame. Disposing them here keeps memory from
  // growing until the garbage collector comes by.
  shader.dispose();
  field.dispose();
  image.dispose();
}

/**
 * Two rings of the same petals, the inner one smaller and turned 24 degrees further, lie under a
 * small heart. The flattening comes after the move, so a flower is squeezed about its own middle.
 * The ink must be a valid index.
 */
function drawFlower(canvas: SkCanvas, x: number, y: number, size: number, ink: number, turn: number, flat: number, art: FieldArt) {
  'worklet';
  const paint = art.inks[ink];
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(1, flat);
  drawStamp(canvas, art.petals, 0, 0, size, paint, turn);
  drawStamp(canvas, art.petals, 0, 0, 0.66 * size, paint, turn + 24);
  drawStamp(canvas, art.heart, 0, 0, 0.2 * size, art.lit);
  canvas.restore();
}

function drawSnail(canvas: SkCanvas, { x, y, way, open, radius }: Thing, seconds: number, here: number, art: FieldArt) {
  'worklet';
  const { lit, horn, slug, shell } = art;
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(here, here);
  canvas.rotate(way * DEGREES, 0, 0);
  // Nearly closed, it shows nothing but its shell.
  if (open > 0.02) {
    // it pulls itself along in slow waves
    const long = lerp(0.45, 1, open) * (1 + 0.04 * Math.sin(5 * seconds));
    // The stretch holds for the body alone; the feelers are drawn after it ends, so their lines
    // and tips keep their shape.
    canvas.save();
    canvas.scale(long, lerp(0.7, 1, open));
    drawStill(canvas, slug, lit);
    canvas.restore();
    const head = 43 * long;
    for (const side of [-1, 1]) {
      // Adding the side to the phase lets the two feelers sway out of step.
      const feels = side * (6 + 2 * Math.sin(1.7 * seconds + side));
      const reach = head + 13 * open;
      canvas.drawLine(head - 4, side * 3.5, reach, feels, horn);
      canvas.drawCircle(reach, feels, 2.4, horn);
    }
  }
  // Takes back the turn of the body, so that the shell stays almost upright whichever way the
  // snail creeps. What remains is a tilt of 18 degrees at the most, at a quarter turn.
  canvas.rotate(-way * DEGREES + 18 * Math.sin(way), 0, 0);
  drawStamp(canvas, shell, 0, 0, radius, lit);
  canvas.restore();
}

function drawThing(canvas: SkCanvas, thing: Thing, seconds: number, here: number, art: FieldArt) {
  'worklet';
  const { kind, look, x, y, radius, open, way } = thing;
  const { lit, shade } = art;
  drawSoft(canvas, x + 0.16 * radius, y + 0.22 * radius, 1.62 * radius * here, 0.85 * here, shade);
  if (kind === 'stone') {
    const size = STONE.size * STONE.detail;
    // The picture is larger than the stone in it, so it is scaled by the ratio of the radii: a
    // stone of radius 50 with look 0 gets half a width of 74 points.
    const half = (STONE.size / 2) * (radius / STONES[look].radius) * here;
    // The pictures stand side by side, 296 pixels each, so look 1 begins at 296.
    const from = { x: look * size, y: 0, width: size, height: size };
    const to = { x: x - half, y: y - half, width: 2 * half, height: 2 * half };
    canvas.drawImageRectOptions(art.stones, from, to, FilterMode.Linear, MipmapMode.Linear, lit);
  } else if (kind === 'snail') {
    drawSnail(canvas, thing, seconds, here, art);
  } else if (kind === 'marble') {
    // The marble turns as it rolls, but its gleam is stamped without a turn, because the light
    // stays where it is.
    drawStamp(canvas, art.marble, x, y, radius * here, lit, way * DEGREES);
    drawStamp(canvas, art.gleam, x, y, radius * here, lit);
  } else {
    // The seed shrinks while the flower grows: at 0.4 it is down to 0.36 of its size and is left
    // out from there on. A look below 0 has no flower.
    if (open < 0.4) drawStamp(canvas, art.seed, x, y, SEED * here * (1 - 1.6 * open), lit);
    if (look >= 0) drawFlower(canvas, x, y, radius * here * smoothstep(0, 0.5, open), look, 40 * open + 70 * look, 1, art);
  }
}

/**
 * The picture stands on its foot, centred on x; size is the number of points for each of its
 * pixels.
 */
function drawPresent(canvas: SkCanvas, image: NonNullable<World['present']>, x: number, foot: number, size: number, { lit }: FieldArt) {
  'worklet';
  const [width, height] = [image.width(), image.height()];
  const whole = { x: 0, y: 0, width, height };
  const place = { x: x - (size * width) / 2, y: foot - size * height, width: size * width, height: size * height };
  canvas.drawImageRectOptions(image, whole, place, FilterMode.Linear, MipmapMode.Linear, lit);
}

/** What the sheet has grown, or what somebody has brought, fans out of the vase. */
function drawBouquet(canvas: SkCanvas, { things, present, place, stood }: World, art: FieldArt) {
  'worklet';
  const area = { width: place.ground.wide, height: place.high };
  const { x, top, wide } = vaseIn(area);
  canvas.save();
  // The clip has to be set before anything is put in, as stems and present start below the rim.
  canvas.clipPath(art.mouth, ClipOp.Intersect, true);
  if (present) {
    // Whatever its pixels, a present comes out one and a half times as wide as the measure of the
    // vase.
    const size = (1.5 * wide) / present.width();
    drawPresent(canvas, present, x, top + 0.5 * wide, size, art);
  }
  let count = 0;
  // The flowers are counted first, because the lean of each depends on how many there are.
  for (const { kind, look } of things) if (kind === 'seed' && look >= 0) count++;
  let n = 0;
  for (const { kind, look, size } of things) {
    if (kind !== 'seed' || look < 0) continue;
    // Each flower starts 0.25 after the one before it: the third grows while stood goes from 0.5
    // to 1.7.
    const grown = smoothstep(0.25 * n, 0.25 * n + 1.2, stood);
    // Three flowers lean by -0.625, 0 and 0.625 radians. A single one gets a fixed lean, which
    // also avoids dividing by 0.
    const lean = count > 1 ? (n / (count - 1) - 0.5) * 1.25 : 0.1;
    const long = wide * (n % 2 ? 0.72 : 1.02) * grown;
    const [headX, headY] = [x + long * Math.sin(lean), top - long * Math.cos(lean)];
    if (grown > 0) {
      canvas.drawLine(x + 0.1 * wide * lean, top + 0.3 * wide, headX, headY, art.stem);
      drawFlower(canvas, headX, headY, 0.0085 * size * wide * grown, look, 70 * look, 0.8, art);
    }
    n++;
  }
  canvas.restore();
}

/** On the vase, where it keeps its own measure. */
const SNAIL = { x: 0, y: 0, way: -1.2, radius: 30 } as Thing;

/** Who was on the sheet stays with the vase. */
function drawCompany(canvas: SkCanvas, { things, place, turn, stood, seconds }: World, art: FieldArt) {
  'worklet';
  const { x, top, wide, high } = vaseIn({ width: place.ground.wide, height: place.high });
  for (const { kind, radius } of things) {
    if (kind === 'marble') {
      // Squaring what is left makes the marble roll in fast and slow down gently.
      const rolled = 1 - (1 - smoothstep(0, 2.2, stood)) ** 2;
      const at = lerp(-1.5, 0.86, rolled) * wide;
      const [left, foot] = [x + at, top + 1.03 * high];
      drawSoft(canvas, left + 4, foot + 0.8 * radius, 1.3 * radius, 0.8, art.shade);
      // Way divided by radius is the angle of rolling without slipping: 86 points with a radius of
      // 20 make 4.3 radians, about 246 degrees.
      drawStamp(canvas, art.marble, left, foot, radius, art.lit, (at / radius) * DEGREES);
      drawStamp(canvas, art.gleam, left, foot, radius, art.lit);
    } else if (kind === 'snail') {
      const angle = 0.55 - turn;
      const side = Math.cos(angle);
      // Around the side or at the back of the vase it can't be seen.
      if (side <= 0.05) continue;
      const down = 0.36;
      // The sine of the angle, times the width of the vase at that height, puts the snail on the
      // round wall; the cosine narrows it below as it nears the edge.
      const at = x + wide * formAt(down) * Math.sin(angle);
      canvas.save();
      canvas.translate(at, top + down * high);
      canvas.scale(0.62 * side, 0.62);
      const snail = { ...SNAIL, open: smoothstep(0.5, 2.5, stood) };
      drawSnail(canvas, snail, seconds, 1, art);
      canvas.restore();
    }
  }
}

export function drawField(canvas: SkCanvas, world: World, _area: unknown, art: FieldArt) {
  'worklet';
  const { place, things, hands, seconds } = world;
  const { ground, high, scale, still } = place;
  canvas.save();
  // The old picture is drawn before any shift or scale, so it stays put while the new sheet rises
  // over it. Halfway, an eighth of the height is still to go.
  if (world.before) {
    canvas.drawPicture(world.before);
    canvas.translate(0, still ? 0 : place.height * (1 - world.comes) ** 3);
  }
  canvas.scale(scale, scale);
  // without motion the sheet fades, and a vase stands there
  const vase = still ? (world.vase < 0.5 ? 0 : 1) : world.vase;
  const there = smoothstep(0.2, 1, vase);
  if (there > 0) {
    drawStill(canvas, art.wall, art.over);
    const { x, top, wide, high: tall } = vaseIn({ width: ground.wide, height: high });
    const foot = top + tall + 0.05 * wide;
    canvas.save();
    canvas.translate(x, foot);
    // Flattens the round shadows so that they lie on the ground around the foot.
    canvas.scale(1, 0.24);
    drawSoft(canvas, 0.32 * wide, 0.36 * wide, 1.57 * wide, 0.7 * there * there, art.shade);
    drawSoft(canvas, 0.04 * wide, 0, 0.86 * wide, there * there, art.shade);
    canvas.restore();
  }
  drawClay(canvas, world, vase, art);
  if (vase === 1) {
    drawBouquet(canvas, world, art);
    drawCompany(canvas, world, art);
  }
  const here = 1 - smoothstep(0, 0.2, vase);
  if (here > 0) for (const thing of things) drawThing(canvas, thing, seconds, here, art);
  for (const { x, y, turn, moved, rested, thing } of hands) {
    // it is lifted when the finger stays, and the paint comes
    const down = smoothstep(4, 30, moved) * smoothstep(0.32, 0.2, rested);
    if (thing || vase > 0 || down <= 0) continue;
    // The paint is shared, so it is made opaque again right after the stamp; otherwise all later
    // drawing with it would stay faint.
    art.lit.setAlphaf(down);
    drawStamp(canvas, art.comb, x, y, 1.25 - 0.25 * down, art.lit, turn * DEGREES + 90);
    art.lit.setAlphaf(1);
  }
  if (still && world.vase > 0 && world.vase < 1) {
    // The wall covers everything completely at 0.5, just where the sheet gives way to the vase,
    // and is half clear at 0.25 and 0.75.
    art.over.setAlphaf(1 - Math.abs(2 * world.vase - 1));
    drawStill(canvas, art.wall, art.over);
    art.over.setAlphaf(1);
  }
  // until somebody has taken it, the comb lies there
  if (world.strokes.length === 0 && world.full === 0 && hands.length === 0 && vase === 0) {
    drawStamp(canvas, art.comb, 0.52 * ground.wide, lerp(ground.top, ground.bottom, 0.64), 1, art.lit, -24);
  }
  canvas.restore();
}
