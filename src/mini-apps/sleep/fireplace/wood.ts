import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { hash01 } from '@/kit/numbers/random';
import { ANDIRON, BAR, BED, BED_GLOWS, type Cell, GLOW_SHEET, LOG_LOOKS, LOG_ROOM, THINGS_SHEET } from './pictures';
import { BOTTOM_SLOTS, type FireLayout, type FireLog, type FireState, SLOTS } from './sim';

/** Sheets of pictures: things as they look by themselves, and what glows on them. */
export type Sheets = { things: SkImage; glow: SkImage };

const source = ({ x, y, width, height }: Cell) => Skia.XYWHRect(x, y, width, height);
export const thing = (name: string) => source(THINGS_SHEET.cells[name]);
const glowing = (name: string) => source(GLOW_SHEET.cells[name]);
const count = (n: number) => Array.from({ length: n }, (_, i) => i);

const LOGS = count(LOG_LOOKS).map((look) => ({
  fresh: thing(`log${look}`),
  charcoal: thing(`charcoal${look}`),
  vein: glowing(`vein${look}`),
  belly: glowing(`belly${look}`),
}));
const [BLACK, ASH, POST, RAIL] = ['black', 'ash', 'andiron', 'bar'].map(thing);
const BED_LIGHTS = count(BED_GLOWS).map((group) => glowing(`bed${group}`));

/** Glow as it is in a hot fire, and in a dying one. */
type Glows = { embers: SkPaint; dying: SkPaint };

export const PLAIN = newPaint();

export function drawPiece(canvas: SkCanvas, sheet: SkImage, piece: SkRect, place: SkRect, opacity: number, paint: SkPaint) {
  'worklet';
  if (opacity < 0.02) return;
  paint.setAlphaf(Math.min(1, opacity));
  canvas.drawImageRectOptions(sheet, piece, place, FilterMode.Linear, MipmapMode.Linear, paint);
}

/** The coals lie still; only their glow breathes. */
export function drawEmbers(canvas: SkCanvas, f: FireState, { fbX, fbW, grate, s }: FireLayout, { things, glow }: Sheets, lights: Glows) {
  'worklet';
  const width = 0.72 * fbW;
  const place = Skia.XYWHRect(fbX + (fbW - width) / 2, grate - BED.above * s, width, BED.height * s);
  const heat = Math.min(1, f.embers + 0.6 * f.heat);
  drawPiece(canvas, things, BLACK, place, 1, PLAIN);
  drawPiece(canvas, things, ASH, place, 0.4 - 0.25 * heat, PLAIN);
  for (let group = 0; group < BED_GLOWS; group++) {
    const pulse = 0.7 + 0.2 * Math.sin(f.t * (0.8 + 0.37 * group) + 2 * group) + 0.1 * Math.sin(f.t * (2.3 - 0.3 * group));
    drawPiece(canvas, glow, BED_LIGHTS[group], place, heat * heat * pulse, lights.embers);
    drawPiece(canvas, glow, BED_LIGHTS[group], place, 1.3 * heat * (1 - heat) * pulse, lights.dying);
  }
}

/** The lowest logs would look like one if the middle one did not lie nearer to the eye: so many points lower on the picture. */
const NEARER = [-5, -5, 4, 0, 0, 0];

function drawLog(canvas: SkCanvas, log: FireLog, f: FireState, L: FireLayout, { things, glow }: Sheets, light: SkPaint) {
  'worklet';
  const { slot, seed, burn, ignite } = log;
  const [x, , angle] = SLOTS[slot];
  const length = L.logLen * (0.82 + 0.25 * hash01(seed)) * (0.75 + 0.25 * burn) * LOG_ROOM.x;
  const thickness = L.logD * (0.85 + 0.3 * hash01(seed + 1)) * (0.6 + 0.4 * burn) * LOG_ROOM.y;
  const char = 1 - burn;
  const { fresh, charcoal, vein, belly } = LOGS[Math.floor(seed) % LOG_LOOKS];
  const place = Skia.XYWHRect(-length / 2, -thickness / 2, length, thickness);

  canvas.save();
  canvas.translate(L.fbX + x * L.fbW + Math.sin(40 * f.t) * log.jig * 2, log.y + NEARER[slot] * L.s);
  canvas.rotate(angle, 0, 0);
  if (Math.floor(seed) % 2) canvas.scale(-1, 1); // its sawn end looks to the left
  drawPiece(canvas, things, fresh, place, 1, PLAIN);
  drawPiece(canvas, things, charcoal, place, 1.6 * char - 0.06, PLAIN);
  const hot = ignite * Math.min(1, 1.2 * f.heat + 0.2) * (0.35 + 0.9 * char);
  if (hot > 0.03) {
    const pulse = 0.65 + 0.35 * Math.sin(f.t * (1.6 + hash01(seed + 9)) + seed);
    const other = 0.6 + 0.4 * Math.sin(f.t * (0.9 + 0.6 * hash01(seed + 4)) + 2 * seed);
    drawPiece(canvas, glow, vein, place, 1.3 * hot * pulse, light);
    drawPiece(canvas, glow, belly, place, 1.1 * hot * other, light);
  }
  canvas.restore();
}

/** The logs, upper ones over lower ones, and the irons before them. */
export function drawLogs(canvas: SkCanvas, f: FireState, L: FireLayout, sheets: Sheets, light: SkPaint) {
  'worklet';
  for (const log of f.logs) if (log.slot < BOTTOM_SLOTS) drawLog(canvas, log, f, L, sheets, light);
  for (const log of f.logs) if (log.slot >= BOTTOM_SLOTS) drawLog(canvas, log, f, L, sheets, light);
  const { fbX, fbW, grate, s } = L;
  drawPiece(canvas, sheets.things, RAIL, Skia.XYWHRect(fbX + 0.14 * fbW, grate + BAR.top * s, 0.72 * fbW, BAR.height * s), 1, PLAIN);
  for (const part of [0.18, 0.82]) {
    const { left, top, width, height } = ANDIRON;
    const place = Skia.XYWHRect(fbX + part * fbW + left * s, grate + top * s, width * s, height * s);
    drawPiece(canvas, sheets.things, POST, place, 1, PLAIN);
  }
}
