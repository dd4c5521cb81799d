import { type SkCanvas, Skia, type SkPath } from '@shopify/react-native-skia';
import { across, channels, inside, line, newPaint, placed, stroke } from '@/kit/canvas/brush';
import { leafBody } from '@/mini-apps/meditation/leaves-on-stream/leafArt';
import { BLADE } from './shaders';

type Colours = readonly [light: string, middle: string, dark: string];

function sideVeins() {
  const path = Skia.PathBuilder.Make();
  for (let i = 0; i < 5; i++) {
    const x = -0.6 + 0.32 * i;
    const reach = 0.38 * (1 - Math.abs(i - 1.6) / 4.5);
    for (const side of [-1, 1]) path.moveTo(x, 0).quadTo(x + 0.12, side * 0.6 * reach, x + 0.28, side * reach);
  }
  return path.detach();
}

/** A vein that is fainter in the middle of the leaf, where words may stand: `clear` there, from 0 to 1. */
function drawVein(canvas: SkCanvas, path: SkPath, width: number, ink: string, opacity: number, clear: number) {
  const shades = [1, 0.9, clear, clear, (1 + clear) / 2, 0.7];
  const places = [0, 0.08, 0.34, 0.68, 0.97, 1];
  const paint = across(
    [-1, 0],
    [1, 0],
    shades.map((part, i) => [places[i], ink, opacity * part]),
  );
  canvas.drawPath(path, stroke(paint, width));
}

/** A leaf along x from -1 to 1. */
export function paintLeaf(canvas: SkCanvas, colours: Colours, seed: number, clear: number) {
  const body = leafBody();
  // The water climbs a little where it touches the leaf.
  canvas.drawPath(body, line('#D7F0EB', 0.05, 0.1));
  canvas.drawPath(body, line('#E1F5F0', 0.028, 0.22));
  const stalk = Skia.PathBuilder.Make().moveTo(-1.16, 0.06).quadTo(-1.06, 0.045, -0.94, 0.012).detach();
  canvas.drawPath(stalk, line(colours[2], 0.036));
  canvas.drawPath(stalk, line(colours[0], 0.014));

  const blade = newPaint();
  blade.setShader(BLADE.makeShader([...colours.flatMap((colour) => channels(colour).map((channel) => channel / 255)), seed]));
  const side = sideVeins();
  const midrib = Skia.PathBuilder.Make().moveTo(-1, 0.02).quadTo(-0.2, -0.03, 0.95, 0).detach();
  inside(canvas, body, () => {
    canvas.drawPaint(blade);
    placed(canvas, [0.006, 0.008], 0, () => {
      drawVein(canvas, side, 0.013, '#3C1E0A', 0.22, clear);
      drawVein(canvas, midrib, 0.026, '#3C1E0A', 0.3, clear);
    });
    drawVein(canvas, side, 0.012, '#FFF8DC', 0.38, clear);
    drawVein(canvas, midrib, 0.022, '#FFF8DC', 0.55, clear);
    // Its rim is thin and curls up: a dark line, and light just inside of it.
    canvas.drawPath(body, line('#FFF8DC', 0.034, 0.16));
    canvas.drawPath(body, line('#3C1E0A', 0.014, 0.5));
  });
}
