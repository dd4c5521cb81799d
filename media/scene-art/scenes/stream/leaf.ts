import { type SkCanvas, Skia, type SkPath } from '@shopify/react-native-skia';
import { across, around, channels, fill, inside, line, newPaint, type Point, placed, stroke } from '@/kit/canvas/brush';
import { leafBody } from '@/mini-apps/meditation/leaves-on-stream/leafArt';
import { BLADE } from './shaders';

type Colours = readonly [light: string, middle: string, dark: string];

/** Five pairs, which bend towards the tip and end at the rim. */
function sideVeins() {
  const path = Skia.PathBuilder.Make();
  for (let i = 0; i < 5; i++) {
    const x = -0.7 + 0.32 * i;
    const reach = 0.45 * Math.sqrt(1 - (x + 0.3) ** 2);
    for (const side of [-1, 1]) path.moveTo(x, 0).quadTo(x + 0.12, side * 0.62 * reach, x + 0.34, side * reach);
  }
  return path.detach();
}

/** A vein that is fainter in the middle of the leaf, where words may stand: `clear` there, from 0 to 1. */
function drawVein(canvas: SkCanvas, path: SkPath, width: number, ink: string, opacity: number, clear: number) {
  const shades = [1, 0.9, clear, clear, (1 + clear) / 2, 0.7];
  const places = [0, 0.08, 0.3, 0.7, 0.97, 1];
  const paint = across(
    [-1, 0],
    [1, 0],
    shades.map((part, i) => [places[i], ink, opacity * part]),
  );
  canvas.drawPath(path, stroke(paint, width));
}

/** The stream has wetted it: beads of water that gather light at their lower rim. */
function drawDrop(canvas: SkCanvas, [x, y]: Point, r: number) {
  canvas.drawCircle(x + 0.25 * r, y + 0.45 * r, r, fill('#2A1206', 0.4, 0.4 * r));
  const bead = around([x + 0.35 * r, y + 0.45 * r], 1.5 * r, [
    [0, '#FFFFFF', 0.5],
    [0.5, '#FFFFFF', 0.12],
    [0.8, '#1E0C04', 0.12],
    [1, '#1E0C04', 0.34],
  ]);
  canvas.drawCircle(x, y, r, bead);
  canvas.drawCircle(x - 0.34 * r, y - 0.38 * r, 0.22 * r, fill('#FFFFFF', 0.95, 0.05 * r));
}

/** A leaf along x from -1 to 1. */
export function paintLeaf(canvas: SkCanvas, colours: Colours, seed: number, clear: number) {
  const body = leafBody();
  // The water climbs a little where it touches the leaf.
  canvas.drawPath(body, line('#D7F0EB', 0.06, 0.16, 0.012));
  const stalk = Skia.PathBuilder.Make().moveTo(-1.16, 0.06).quadTo(-1.06, 0.045, -0.94, 0.012).detach();
  canvas.drawPath(stalk, line(colours[2], 0.034));
  canvas.drawPath(stalk, line(colours[0], 0.012));

  const blade = newPaint();
  const inks = colours.flatMap((colour) => channels(colour).map((channel) => channel / 255));
  blade.setShader(BLADE.makeShader([...inks, seed, clear]));
  const side = sideVeins();
  const midrib = Skia.PathBuilder.Make().moveTo(-1, 0.02).quadTo(-0.2, -0.03, 0.95, 0).detach();
  inside(canvas, body, () => {
    canvas.drawPaint(blade);
    placed(canvas, [0.006, 0.01], 0, () => {
      drawVein(canvas, side, 0.012, '#3C1E0A', 0.26, clear);
      drawVein(canvas, midrib, 0.026, '#3C1E0A', 0.34, clear);
    });
    drawVein(canvas, side, 0.009, '#FFF8DC', 0.42, clear);
    drawVein(canvas, midrib, 0.018, '#FFF8DC', 0.6, clear);
    // Its rim is thin: dark below, and light from above shines through it.
    placed(canvas, [-0.003, -0.008], 0, () => canvas.drawPath(body, line('#2E1408', 0.026, 0.42, 0.006)));
    placed(canvas, [0.003, 0.012], 0, () => canvas.drawPath(body, line('#FFF3CF', 0.012, 0.4, 0.003)));
    drawDrop(canvas, [-0.68, 0.12], 0.034);
    drawDrop(canvas, [-0.61, 0.165], 0.017);
    drawDrop(canvas, [0.6, -0.16], 0.026);
  });
}
