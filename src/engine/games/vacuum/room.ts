/*
 * Paints the still parts of the room and prepares two textures for the pile. The floor, the light
 * of the window, the shadows and the edge of the carpet go into one picture, without the pile
 * itself. The trodden pile is no picture to look at but a map: red and green hold the direction in
 * which the hair leans, blue how it is pressed, and middle grey means neither. Chance comes from
 * seeds or hashes, so a day looks the same each time it is painted.
 */
import { AlphaType, ColorType, FilterMode, MipmapMode, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { across, evenly, fill, line, oval } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { paintStill } from '@/kit/canvas/still';
import { drawWindow } from '@/kit/canvas/windowLight';
import type { PlayArea } from '@/kit/frame/area';
import { hash01, rng } from '@/kit/numbers/random';
import { CARD_AT, paintCard } from './card';
import { comb, DETAIL, type Wool } from './carpet';
import { openPile } from './lanes';
import { CARPET } from './looks';
import { GRAINS } from './shader';
import { HALF, type Kept, type Place } from './world';

export const ROOMS = {
  light: { floor: ['#E2D0F0', '#D0B9E4', '#B69CD0'], edge: ['#8D69C9', '#6F4CAB'], pane: '#FFFFFF', shine: 0.3, lit: [1, 1, 1] },
  dark: { floor: ['#463A5A', '#332945', '#201830'], edge: ['#4D3A78', '#32234F'], pane: '#E8D4FF', shine: 0.07, lit: [0.62, 0.58, 0.7] },
} as const;

export function paintRoom({ width, height }: PlayArea, { x, y, scale }: Place, dark: boolean, day: number) {
  const { floor, edge, pane, shine } = ROOMS[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(across([0, 0], [width * 0.9, height], evenly(floor)));
      // boards, wide and painted
      const wide = 74 * scale;
      const seam = line('#4A2B6B', 1.3, dark ? 0.4 : 0.2);
      const shineOf = line('#FFFFFF', 1, dark ? 0.05 : 0.4);
      for (let i = -1; i < width / wide + 1; i++) {
        // One board has its middle under the middle of the carpet. With x 206 and boards 74 wide,
        // i = 2 starts at 169 and ends at 243. The count starts at -1 and runs past the width, so
        // both edges of the screen are covered.
        const at = x + (i - Math.floor(x / wide) - 0.5) * wide;
        canvas.drawRect(Skia.XYWHRect(at, 0, wide, height), fill(i % 2 ? '#FFFFFF' : '#3A1D5C', 0.03 + 0.03 * hash01(i)));
        canvas.drawLine(at, 0, at, height, seam);
        canvas.drawLine(at + 1.3, 0, at + 1.3, height, shineOf);
        // Each board has one joint across it. Adding 30 to the number keeps its place independent
        // of the board's tint.
        const end = height * (0.2 + 0.7 * hash01(i + 30));
        canvas.drawLine(at, end, at + wide, end, seam);
      }
      drawWindow(canvas, { x: 0.22 * width, y: -0.09 * height, scale: width / 390 }, pane, shine);
      // From here on the units are points of the carpet, with its middle at the origin; the floor
      // and the window above needed screen units.
      canvas.translate(x, y);
      canvas.scale(scale, scale);
      const box = (grow: number, down: number, round: number) =>
        Skia.RRectXY(
          Skia.XYWHRect(-HALF.width - grow, -HALF.height - grow + down, CARPET.width + 2 * grow, CARPET.height + 2 * grow),
          round,
          round,
        );
      canvas.drawRRect(box(0, 12, 12), fill('#1C0A33', 0.42, 10));
      canvas.drawRRect(box(1, 6, 12), fill('#1C0A33', 0.5, 2));
      // Grown by 1 and moved down by 4.5, the edge shows 5.5 points below the carpet, and the
      // gradient is laid just there. It is drawn after both shadows so that it covers them.
      canvas.drawRRect(box(1, 4.5, 12), across([0, HALF.height - 4], [0, HALF.height + 6], evenly(edge)));
      paintCard(canvas, CARD_AT.x, CARD_AT.y, day, dark);
    },
    2,
  );
}

/** Chance in three colours, for hairs and tufts. */
export function grainsOf() {
  // All bytes start at 255 and the loop writes only three of each four, so alpha stays full, as
  // the opaque format demands.
  const pixels = new Uint8Array(4 * GRAINS * GRAINS).fill(255);
  const draw = rng(7);
  for (let at = 0; at < pixels.length; at += 4) for (let i = 0; i < 3; i++) pixels[at + i] = 255 * draw();
  const format = { width: GRAINS, height: GRAINS, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  const image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * GRAINS);
  if (!image) throw new Error('There is no image of the wool');
  return image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);
}

/** Feet have gone over it in all directions. */
function tread(canvas: SkCanvas, day: number, steps: number) {
  const draw = rng(day + 100);
  for (let i = 0; i < steps; i++) {
    // people mostly walk from the door into the room, and back
    const way = (draw() < 0.5 ? 0.5 : 3.6) + 2.4 * (draw() - 0.5);
    // The power makes light steps more frequent than firm ones: a draw of 0.25 gives 0.175, while
    // the most is 0.7.
    const firm = 0.1 + 0.6 * draw() ** 1.5;
    const paint = fill('#808080', 1, 3 + 5 * draw());
    // The sine goes to red and the cosine to green, both around 0.5. A quarter turn with firm 0.6
    // gives red 0.8 and green 0.5.
    paint.setColor(Float32Array.of(0.5 + 0.5 * firm * Math.sin(way), 0.5 - 0.5 * firm * Math.cos(way), 0.5, 0.8));
    canvas.save();
    // Moved first and turned afterwards, so each footprint turns about its own middle. The origin
    // here is the corner of the carpet.
    canvas.translate(CARPET.width * draw(), CARPET.height * draw());
    canvas.rotate((way * 180) / Math.PI, 0, 0);
    canvas.drawOval(oval(0, 0, 7 + 7 * draw(), 14 + 16 * draw()), paint);
    canvas.restore();
  }
}

/** How the pile lies in the morning: yesterday's lanes, as far as feet have left them, and the hollow in which she has slept. */
export const paintTrodden = ({ day, before, bed }: Kept, wool: Pick<Wool, 'ink' | 'colour'>) =>
  paintImage(Math.ceil(CARPET.width * DETAIL), Math.ceil(CARPET.height * DETAIL), (canvas) => {
    // Middle grey is pile without any direction, the ground on which lanes and feet leave theirs.
    canvas.drawColor(Float32Array.of(0.5, 0.5, 0.5, 1));
    canvas.scale(DETAIL, DETAIL);
    for (const mark of openPile(before).marks) comb(canvas, wool as Wool, mark);
    // A veil of grey draws yesterday's lanes towards neutral: a red of 0.8 becomes about 0.71. It
    // must lie under the new footprints, or they would fade too.
    if (before.length) canvas.drawPaint(fill('#808080', 0.3));
    tread(canvas, day, before.length ? 190 : 420);
    if (bed.length < 2) return;
    for (let ring = 0; ring < 6; ring++) {
      const deep = fill('#808080', 1, 4);
      // Red and green stay neutral and only blue sinks, from 0.47 to 0.43. The rings shrink and
      // lie half clear over each other, so the hollow is deepest in its middle.
      deep.setColor(Float32Array.of(0.5, 0.5, 0.47 - 0.008 * ring, 0.5));
      // bed counts from the middle of the carpet and this canvas from its corner, hence the added
      // halves.
      canvas.drawOval(oval(bed[0] + HALF.width, bed[1] + HALF.height - 16, 56 - 7 * ring, 40 - 5 * ring), deep);
    }
  });
