/*
 * Prepares the pictures of the board game once and draws each frame from them, back to front. The
 * room and table come first, then the guest's arm, the discs behind the board, the toes and the
 * board itself; halos, shadows and the discs that have come out lie on top. isOut decides for each
 * disc on which side of the board it is drawn. The art holds two paints whose opacity changes
 * during a frame, so it has to be set before each use. freeArt ends the life of the images.
 */
import { ClipOp, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { DUSK, ROOM } from './colours';
import { lying } from './hail';
import { columnX, knobAt, type Places, rowY, SLOPE } from './places';
import { RING_SECONDS } from './ring';
import { newRim, paintRoom } from './room';
import { ROWS } from './rules';
import { ARM, BOARD, BOARD_PITCH, DISC, DISC_RADIUS, newSheet, type Sheet } from './sheet';
import type { Disc, World } from './world';

export type Art = {
  places: Places;
  room: SkImage;
  rim: readonly [SkPaint, SkPaint];
  table: readonly [SkRect, SkRect];
  board: SkImage;
  things: SkImage;
  sheet: Sheet;
  /** Of pictures that are drawn whole. */
  whole: SkRect;
  home: SkRect;
  disc: SkRect;
  arm: SkRect;
  toes: SkRect;
  shadow: Still;
  halo: Still;
  /** Lies on all discs but the four that won. */
  shade: SkPaint;
  over: SkPaint;
  plain: SkPaint;
};

export async function paintArt(places: Places, dark: boolean): Promise<Art> {
  const [board, things] = await Promise.all([loadImage(artPictures['four-board']), loadImage(artPictures['four-things'])]);
  const { pitch, radius, table } = places;
  const over = newPaint();
  const [red, green, blue] = DUSK;
  // Scales red, green and blue and leaves alpha as it is, so one set of pictures serves both
  // themes: a factor of 0.8 turns 200 into 160.
  if (dark) over.setColorFilter(Skia.ColorFilter.MakeMatrix([red, 0, 0, 0, 0, 0, green, 0, 0, 0, 0, 0, blue, 0, 0, 0, 0, 0, 1, 0]));
  // Scales the picture so that DISC_RADIUS comes out as the radius on the board, with its margin
  // around it: DISC 120, DISC_RADIUS 50 and a radius of 20 give a half of 24.
  const half = (radius * DISC) / (2 * DISC_RADIUS);
  const arm = pitch / ARM.pitch;
  const sheet = newSheet();
  const rimAt = (lower: number) => Skia.XYWHRect(table.x - table.rx, table.y - table.ry + lower, 2 * table.rx, 2 * table.ry);
  // The origin lies at the point ARM.x, ARM.y of the picture. Stretching multiplies top and height
  // alike, so that point stays where it is and the arm still meets the toes.
  const armHome = (height: number, long = 1) => Skia.XYWHRect(-ARM.x * arm, -ARM.y * arm * long, ARM.width * arm, height * arm * long);
  return {
    places,
    room: paintRoom(places, ROOM[dark ? 'dark' : 'light'], dark),
    rim: newRim(places, dark),
    table: [rimAt(2.2), rimAt(0)],
    board,
    things,
    sheet,
    whole: Skia.XYWHRect(0, 0, BOARD.width, BOARD.height),
    home: Skia.XYWHRect(places.board.x, places.board.y, (BOARD.width * pitch) / BOARD_PITCH, (BOARD.height * pitch) / BOARD_PITCH),
    disc: Skia.XYWHRect(-half, -half, 2 * half, 2 * half),
    arm: armHome(ARM.height, 1.1), // long enough to be held up
    toes: armHome(sheet.toes[0].height),
    shadow: paintStill(
      [-1.6 * radius, -radius, 3.2 * radius, 2 * radius],
      (canvas) => {
        canvas.scale(1, SLOPE);
        canvas.drawCircle(0, 0, radius, fill([6, 14, 36], 1, 0.16 * radius));
      },
      1,
    ),
    halo: paintStill([-1.5 * radius, -1.5 * radius, 3 * radius, 3 * radius], (canvas) => {
      // The wide soft ring goes first and the thin bright one over it. The wide one ends at 1.16
      // radii before its blur, so the still's 1.5 leaves it room.
      for (const [wide, opacity, blur] of [
        [0.5, 0.5, 0.16],
        [0.15, 1, 0.02],
      ]) {
        const ring = fill(wide > 0.3 ? [255, 214, 120] : [255, 240, 190], opacity, blur * radius);
        ring.setStyle(1);
        ring.setStrokeWidth(wide * radius * 0.8);
        canvas.drawCircle(0, 0, 0.96 * radius, ring);
      }
    }),
    shade: fill([14, 34, 74]),
    over,
    plain: newPaint(),
  };
}

export function freeArt({ room, board, things, shadow, halo }: Art) {
  'worklet';
  for (const image of [room, board, things, shadow.image, halo.image]) image.dispose();
}

function drawDisc(canvas: SkCanvas, disc: Disc, { places, things, sheet, disc: home, over }: Art) {
  'worklet';
  const { ground, radius, thick } = places;
  const flat = lying(disc);
  const high = 1 - (1 - SLOPE) * flat;
  const x = disc.x;
  const y = ground + SLOPE * disc.z - disc.h - radius * (1 - flat);
  const side = thick * flat * 0.9;
  // A disc that lies gets its edge from two side pictures below the face. With a side of 9 they
  // are drawn at y and 4.5 higher, and the face last, 9 higher; at 0.5 or less only the face is
  // drawn.
  for (let n = side > 0.5 ? 2 : 0; n >= 0; n--) {
    canvas.save();
    canvas.translate(x, y - side + (n * side) / 2);
    // The flattening must come before the turn in the code: the picture then turns in its own
    // plane and the ellipse stays level.
    canvas.scale(1, high);
    canvas.rotate(disc.turn, 0, 0);
    canvas.drawImageRectOptions(
      things,
      n ? sheet.sides[disc.side] : sheet.faces[disc.side],
      home,
      FilterMode.Linear,
      MipmapMode.Linear,
      over,
    );
    canvas.restore();
  }
}

/** Whether a disc has come out from behind the board. */
function isOut({ ground, board, radius }: Places, { how, z, h }: Disc) {
  'worklet';
  if (how === 'lies') return true;
  if (how === 'comes') return z > 0;
  // A loose disc also counts as out once it has dropped below the board. With 60 between board and
  // ground and a radius of 20, that is at a height under 32.
  return how === 'loose' && (z > 0 || h + 1.4 * radius < ground - board.y - board.height);
}

/** All of it behind the discs, and then in front what holds one: only above the board, so that it reaches over no other. */
function drawArm(canvas: SkCanvas, { places, paw }: World, guest: number, art: Art, front: boolean) {
  'worklet';
  if (paw.up <= 0) return;
  const { table, pitch } = places;
  const across = (paw.x - table.x) / table.rx;
  canvas.save();
  // This is the far edge of the table at the paw's place, from which the arm rises. The paw must
  // stay within the table's width, or the root has no real value.
  const behindTable = table.y - table.ry * Math.sqrt(1 - across * across);
  canvas.clipRect({ x: 0, y: 0, width: places.width, height: front ? places.board.y : behindTable }, ClipOp.Intersect, false);
  canvas.translate(paw.x, rowY(places, ROWS) + (1 - paw.up) * 7 * pitch - Math.min(1, 4 * paw.offered) * 0.38 * pitch);
  const { things, sheet, over } = art;
  if (!front) canvas.drawImageRectOptions(things, sheet.arms[guest], art.arm, FilterMode.Linear, MipmapMode.Linear, over);
  canvas.drawImageRectOptions(things, sheet.toes[guest], art.toes, FilterMode.Linear, MipmapMode.Linear, over);
  canvas.restore();
}

export function drawFour(canvas: SkCanvas, world: World, _area: unknown, art: Art) {
  'worklet';
  const { places, discs, four, bar, guest, turn } = world;
  const { room, board, things, sheet, over, plain, shadow, halo } = art;
  plain.setAlphaf(1);
  canvas.drawImageOptions(room, 0, 0, FilterMode.Linear, MipmapMode.None, plain);
  for (let n = 0; n < 2; n++) canvas.drawOval(art.table[n], art.rim[n]);
  if (guest >= 0) drawArm(canvas, world, guest, art, false);
  // The shade deepens while the four ring: after two rings' time it is 0.19, from the fourth on
  // 0.38.
  const shade = 0.38 * Math.min(1, Math.max(0, four.age / (4 * RING_SECONDS)));
  for (const disc of discs) {
    if (isOut(places, disc)) continue;
    drawDisc(canvas, disc, art);
    if (!four.cells.length || disc.how !== 'stands' || four.cells.includes(disc.cell)) continue;
    // When the four have rung, the disc with which it began is bright as well.
    const left = disc.cell === four.slip ? Math.max(0, 1 - Math.max(0, four.age / RING_SECONDS - 4)) : 1;
    art.shade.setAlphaf(shade * left);
    canvas.drawCircle(disc.x, places.ground - disc.h - places.radius, places.radius, art.shade);
  }
  if (guest >= 0) drawArm(canvas, world, guest, art, true);
  canvas.drawImageRectOptions(board, art.whole, art.home, FilterMode.Linear, MipmapMode.Linear, over);

  const knob = knobAt(places, bar.at);
  if (turn.side < 0 && four.age >= 0 && bar.does === 'rest') {
    plain.setAlphaf(0.9);
    drawStamp(canvas, halo, knob.x, knob.y, 0.72, plain); // this is what comes next
  }
  canvas.save();
  canvas.translate(knob.x, knob.y);
  canvas.scale(0.72, 0.72);
  canvas.drawImageRectOptions(things, sheet.knob, art.disc, FilterMode.Linear, MipmapMode.Linear, over);
  canvas.restore();

  for (let n = 0; n < four.cells.length; n++) {
    // Ring n waits n + 1 times RING_SECONDS. It starts 1.3 times as large at full opacity, then
    // swings to its size and settles at 0.72.
    const age = four.age - RING_SECONDS * (n + 1);
    if (age < 0) continue;
    const bounce = world.still ? 0 : 0.3 * Math.exp(-7 * age) * Math.cos(16 * age);
    plain.setAlphaf(Math.min(1, 0.72 + Math.exp(-4 * age)));
    // Cells are numbered column by column: with six rows, cell 15 is column 2, row 3.
    const cell = four.cells[n];
    drawStamp(canvas, halo, columnX(places, Math.floor(cell / ROWS)), rowY(places, cell % ROWS), 1 + bounce, plain);
  }

  // All shadows come before the discs in front, so no shadow falls across one of them. A shadow
  // grows weaker with height: 0.5 on the ground, 0.25 one pitch up.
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
