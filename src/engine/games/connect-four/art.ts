import { ClipOp, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { BLACK, type Colour, mix } from '@/kit/numbers/colour';
import { clamp } from '@/kit/numbers/random';
import { type Arms, drawArm, drawFingers, freeArms, loadArms } from '../../shared/arms/arms';
import type { Reach } from '../../shared/arms/bones';
import { DUSK, ROOM } from './colours';
import { lying } from './hail';
import { CLAP } from './paw';
import { columnX, knobAt, type Places, rowY, SLOPE } from './places';
import { RING_SECONDS } from './ring';
import { newRim, paintRoom } from './room';
import { ROWS } from './rules';
import { BOARD, BOARD_PITCH, DISC, DISC_RADIUS, newSheet } from './sheet';
import type { Disc, World } from './world';

export type Art = {
  places: Places;
  room: SkImage;
  rim: readonly [SkPaint, SkPaint];
  table: readonly [SkRect, SkRect];
  board: Still;
  /** Of the discs, by side. */
  faces: readonly Still[];
  edges: readonly Still[];
  knob: Still;
  arms: Arms;
  /** What all these are cut from. */
  shipped: SkImage[];
  shadow: Still;
  halo: Still;
  /** Lies on all discs but the four that won. */
  shade: SkPaint;
  over: SkPaint;
  plain: SkPaint;
};

const COCOA: Colour = [104, 58, 36];
const MILK: Colour = [206, 140, 96];

/** A disc of chocolate, with a heart pressed into it. */
const paintSweet = (radius: number, face: boolean): Still =>
  paintStill([-1.05 * radius, -1.05 * radius, 2.1 * radius, 2.1 * radius], (canvas) => {
    const lit = (r: number, from: Colour, to: Colour) =>
      across(
        [-0.6 * r, -r],
        [0.6 * r, r],
        [
          [0, from],
          [1, to],
        ],
      );
    const dark = mix(COCOA, BLACK, 0.45);
    canvas.drawCircle(0, 0, radius, face ? lit(radius, MILK, dark) : fill(dark));
    if (!face) return;
    canvas.drawCircle(0, 0, 0.84 * radius, lit(radius, COCOA, MILK));
    canvas.drawCircle(0, 0, 0.78 * radius, lit(radius, mix(COCOA, MILK, 0.6), mix(COCOA, BLACK, 0.15)));
    const heart = shape('M0 .46 C-.62 .02 -.46 -.42 -.2 -.4 Q-.04 -.38 0 -.22 Q.04 -.38 .2 -.4 C.46 -.42 .62 .02 0 .46 Z');
    canvas.scale(radius, radius);
    canvas.drawPath(heart, fill(dark, 0.8, 0.03));
    canvas.translate(0.03, 0.04);
    canvas.drawPath(heart, fill(mix(COCOA, MILK, 0.35)));
  });

export async function paintArt(places: Places, dark: boolean): Promise<Art> {
  const { pitch, radius, table } = places;
  const dusk = dark ? colourShare(...DUSK) : undefined;
  const [board, things, arms] = await Promise.all([
    loadImage(artPictures['four-board']),
    loadImage(artPictures['four-things']),
    loadArms(radius, dusk),
  ]);
  const over = newPaint();
  if (dusk) over.setColorFilter(dusk);
  const half = (radius * DISC) / (2 * DISC_RADIUS);
  const sheet = newSheet();
  const [sweet, edge] = [paintSweet(radius, true), paintSweet(radius, false)];
  const rimAt = (lower: number) => Skia.XYWHRect(table.x - table.rx, table.y - table.ry + lower, 2 * table.rx, 2 * table.ry);
  const cut = (place: SkRect) => (whole: SkRect) => ({ image: things, whole, place });
  const disc = cut(Skia.XYWHRect(-half, -half, 2 * half, 2 * half));
  return {
    places,
    room: paintRoom(places, ROOM[dark ? 'dark' : 'light'], dark),
    rim: newRim(places, dark),
    table: [rimAt(2.2), rimAt(0)],
    board: stillOf(board, [places.board.x, places.board.y, (BOARD.width * pitch) / BOARD_PITCH, (BOARD.height * pitch) / BOARD_PITCH]),
    faces: [...sheet.faces.map(disc), sweet],
    edges: [...sheet.sides.map(disc), edge],
    knob: disc(sheet.knob),
    arms,
    shipped: [board, things, sweet.image, edge.image],
    shadow: paintStill(
      [-1.6 * radius, -radius, 3.2 * radius, 2 * radius],
      (canvas) => {
        canvas.scale(1, SLOPE);
        canvas.drawCircle(0, 0, radius, fill([6, 14, 36], 1, 0.16 * radius));
      },
      1,
    ),
    halo: paintStill([-1.5 * radius, -1.5 * radius, 3 * radius, 3 * radius], (canvas) => {
      canvas.drawCircle(0, 0, 0.96 * radius, line([255, 214, 120], 0.4 * radius, 0.5, 0.16 * radius));
      canvas.drawCircle(0, 0, 0.96 * radius, line([255, 240, 190], 0.12 * radius, 1, 0.02 * radius));
    }),
    shade: fill([14, 34, 74]),
    over,
    plain: newPaint(),
  };
}

export function freeArt({ room, shipped, shadow, halo, arms }: Art) {
  'worklet';
  freeArms(arms);
  for (const image of [room, ...shipped, shadow.image, halo.image]) image.dispose();
}

function drawDisc(canvas: SkCanvas, disc: Disc, { places, faces, edges, over }: Art) {
  'worklet';
  const { ground, radius, thick } = places;
  const flat = lying(disc);
  const high = 1 - (1 - SLOPE) * flat;
  const x = disc.x;
  const y = ground + SLOPE * disc.z - disc.h - radius * (1 - flat);
  const side = thick * flat * 0.9;
  for (let n = side > 0.5 ? 2 : 0; n >= 0; n--) {
    canvas.save();
    canvas.translate(x, y - side + (n * side) / 2);
    canvas.scale(1, high);
    canvas.rotate(disc.turn, 0, 0);
    drawStill(canvas, (n ? edges : faces)[disc.side], over);
    canvas.restore();
  }
}

/** Whether a disc has come out from behind the board. */
function isOut({ ground, board, radius }: Places, { how, z, h }: Disc) {
  'worklet';
  if (how === 'lies') return true;
  if (how === 'comes') return z > 0;
  return how === 'loose' && (z > 0 || h + 1.4 * radius < ground - board.y - board.height);
}

/** All of it behind the discs, and then in front the fingers that hold one: only above the board, so that they reach over no other. */
function drawGuest(canvas: SkCanvas, { places, paw, guest }: World, { arms }: Art, front: boolean) {
  'worklet';
  if (paw.up <= 0) return;
  const { table, pitch } = places;
  const side = 1.5 * pitch;
  const behindTable = table.y - table.ry * Math.sqrt(1 - (side / table.rx) ** 2);
  const y = rowY(places, ROWS) + (1 - paw.up) * 7 * pitch - Math.min(1, 4 * paw.offered) * 0.5 * pitch;
  const reach: Reach = { x: paw.x, y, from: { x: table.x + side, y: behindTable + 0.2 * pitch }, long: 7.4 * pitch, pose: 'up' };
  canvas.save();
  canvas.clipRect({ x: 0, y: 0, width: places.width, height: front ? places.board.y : behindTable }, ClipOp.Intersect, false);
  if (front) drawFingers(canvas, arms, guest, reach);
  else drawArm(canvas, arms, guest, reach, 0.5 * pitch, 0.6 * pitch);
  canvas.restore();
}

export function drawFour(canvas: SkCanvas, world: World, _area: unknown, art: Art) {
  'worklet';
  const { places, discs, four, bar, guest, turn } = world;
  const { room, over, plain, shadow, halo } = art;
  plain.setAlphaf(1);
  canvas.drawImageOptions(room, 0, 0, FilterMode.Linear, MipmapMode.None, plain);
  for (let n = 0; n < 2; n++) canvas.drawOval(art.table[n], art.rim[n]);
  if (guest >= 0) drawGuest(canvas, world, art, false);
  const shade = 0.38 * clamp(four.age / (4 * RING_SECONDS), 0, 1);
  for (const disc of discs) {
    if (isOut(places, disc)) continue;
    drawDisc(canvas, disc, art);
    if (!four.cells.length || disc.how !== 'stands' || four.cells.includes(disc.cell)) continue;
    // When the four have rung, the disc with which it began is bright as well.
    const left = disc.cell === four.slip ? Math.max(0, 1 - Math.max(0, four.age / RING_SECONDS - 4)) : 1;
    art.shade.setAlphaf(shade * left);
    canvas.drawCircle(disc.x, places.ground - disc.h - places.radius, places.radius, art.shade);
  }
  if (guest >= 0) drawGuest(canvas, world, art, true);
  drawStill(canvas, art.board, over);

  const knob = knobAt(places, bar.at);
  if (turn.side < 0 && four.age >= 0 && bar.does === 'rest') {
    plain.setAlphaf(0.9);
    drawStamp(canvas, halo, knob.x, knob.y, 0.72, plain); // this is what comes next
  }
  drawStamp(canvas, art.knob, knob.x, knob.y, 0.72, over);

  if (world.heard >= 0) {
    plain.setAlphaf(0.6);
    drawStamp(canvas, halo, columnX(places, Math.floor(world.heard / ROWS)), rowY(places, world.heard % ROWS), 0.94, plain);
  }
  for (let n = 0; n < four.cells.length; n++) {
    const age = four.age - RING_SECONDS * (n + 1);
    if (age < 0) continue;
    const bounce = world.still ? 0 : 0.3 * Math.exp(-7 * age) * Math.cos(16 * age);
    plain.setAlphaf(Math.min(1, 0.72 + Math.exp(-4 * age)));
    const cell = four.cells[n];
    drawStamp(canvas, halo, columnX(places, Math.floor(cell / ROWS)), rowY(places, cell % ROWS), 1 + bounce, plain);
  }

  if (four.slip !== undefined && four.age > 5 * RING_SECONDS) {
    plain.setAlphaf(0.75);
    drawStamp(canvas, halo, columnX(places, Math.floor(four.slip / ROWS)), rowY(places, four.slip % ROWS), 0.78, plain);
  }
  // A hand that is met leaves a ring in the air.
  if (world.paw.clap < CLAP && guest >= 0) {
    plain.setAlphaf(1 - world.paw.clap / CLAP);
    drawStamp(canvas, halo, world.paw.x, rowY(places, ROWS) - 0.5 * places.pitch, 1 + 2.4 * Math.sqrt(world.paw.clap), plain);
  }

  for (const disc of discs) {
    if (!isOut(places, disc) || disc.h > 5 * places.pitch) continue;
    const high = disc.h / places.pitch;
    plain.setAlphaf(disc.how === 'lies' && disc.h > 0 ? 0 : 0.5 / (1 + high));
    drawStamp(
      canvas,
      shadow,
      disc.x + 0.14 * places.radius + 2 * high,
      places.ground + SLOPE * disc.z + 0.08 * places.radius,
      1 + 0.1 * high,
      plain,
    );
  }
  for (const disc of discs) if (isOut(places, disc)) drawDisc(canvas, disc, art);
}
