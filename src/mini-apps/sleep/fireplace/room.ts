import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPath } from '@shopify/react-native-skia';
import { across, inside, line, newPaint } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import { ROOM_SHEET } from './pictures';
import type { FireLayout, FireState } from './sim';

/** The opening, with round shoulders. */
export function fireboxPath({ fbX, fbW, fbTop, fbBot }: FireLayout): SkPath {
  const r = 0.16 * fbW;
  const right = fbX + fbW;
  return Skia.PathBuilder.Make()
    .moveTo(fbX, fbBot)
    .lineTo(fbX, fbTop + r)
    .cubicTo(fbX, fbTop + 0.2 * r, fbX + 0.4 * r, fbTop, fbX + 1.4 * r, fbTop)
    .lineTo(right - 1.4 * r, fbTop)
    .cubicTo(right - 0.4 * r, fbTop, right, fbTop + 0.2 * r, right, fbTop + r)
    .lineTo(right, fbBot)
    .close()
    .detach();
}

const PLAIN = newPaint();

type Part = keyof typeof ROOM_SHEET.cells;
type Box = readonly [x: number, y: number, width: number, height: number];

/** Puts a part where it belongs. Stones keep their shape: what is too high is cut off above. */
function layPart(canvas: SkCanvas, sheet: SkImage, part: Part, [x, y, width, height]: Box, fit: 'cut' | 'stretch') {
  const cell = ROOM_SHEET.cells[part];
  const rows = fit === 'cut' ? Math.min(cell.height, (height / width) * cell.width) : cell.height;
  const from = Skia.XYWHRect(cell.x, cell.y + cell.height - rows, cell.width, rows);
  canvas.drawImageRectOptions(sheet, from, Skia.XYWHRect(x, y, width, height), FilterMode.Linear, MipmapMode.None, PLAIN);
}

/** The room without a fire, or the light that a white fire adds to it. */
export function paintRoom(L: FireLayout, sheet: SkImage, light: boolean, detail: number): Still {
  const { W, H, s, fbX, fbW, fbTop, fbBot, beamTop, beamH } = L;
  const opening = fireboxPath(L);
  return paintStill(
    [0, 0, W, H],
    (canvas) => {
      layPart(canvas, sheet, 'above', [0, 0, W, beamTop], 'cut');
      layPart(canvas, sheet, 'wall', [0, beamTop, W, fbBot - beamTop], 'cut');
      canvas.drawPath(opening, line('#000000', 26 * s, 0.55, 9 * s)); // years of smoke
      inside(canvas, opening, () => layPart(canvas, sheet, 'inside', [fbX, fbTop, fbW, fbBot - fbTop], 'cut'));
      // An iron band, whose inner lip catches the fire.
      canvas.drawPath(opening, line(light ? '#000000' : '#140C0A', 6 * s, 0.85));
      if (light) inside(canvas, opening, () => canvas.drawPath(opening, line('#FFFFFF', 2.4 * s, 0.3)));
      layPart(canvas, sheet, 'hearth', [0, fbBot, W, H - fbBot], 'stretch');
      if (!light) drawShadow(canvas, [0.03 * W, beamTop + beamH, 0.94 * W, 22 * s]);
      layPart(canvas, sheet, 'mantel', [0.02 * W, beamTop, 0.96 * W, beamH], 'stretch');
    },
    detail,
  );
}

function drawShadow(canvas: SkCanvas, [x, y, width, height]: Box) {
  const shade = across(
    [0, y],
    [0, y + height],
    [
      [0, '#000000', 0.75],
      [1, '#000000', 0],
    ],
  );
  canvas.drawRect(Skia.XYWHRect(x, y, width, height), shade);
}

/** How bright the fire makes the room, from 0 to 0.9. */
export function roomGlow({ heat, embers, flare, t }: FireState) {
  'worklet';
  const flicker = 0.85 + 0.1 * Math.sin(7.3 * t) + 0.05 * Math.sin(17.1 * t);
  return Math.min(0.9, (0.55 * heat + 0.12 * embers + 0.25 * flare) * flicker);
}
