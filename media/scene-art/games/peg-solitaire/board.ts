import type { SkCanvas } from '@shopify/react-native-skia';
import { BOARD, CUP, DISC, GATE } from '@/engine/games/peg-solitaire/looks';
import { smoothstep } from '@/kit/numbers/random';
import { box, grain, lathe, meltInto, render } from '../../shared/solids/waxen';
import { carve, ink, timber } from '../../shared/solids/wood';

const cut = (body: number, hole: number, soft: number) => -meltInto(-body, hole, soft);

/** The nearest hollow of the cross. */
function nearest(x: number, y: number) {
  let [column, row] = [Math.round(x), Math.round(y)];
  if (Math.abs(column) > 1 && Math.abs(row) > 1) {
    if (Math.abs(x) > Math.abs(y)) row = Math.sign(row);
    else column = Math.sign(column);
  }
  return [Math.min(3, Math.max(-3, column)), Math.min(3, Math.max(-3, row))] as const;
}

function hollow(x: number, y: number, z: number) {
  const [column, row] = nearest(x, y);
  return Math.hypot(x - column, y - row, z - 0.2) - 0.455;
}

const disc = (x: number, y: number, z: number) => {
  const { radius, thick } = BOARD;
  const soft = 0.17;
  const [a, b] = [Math.hypot(x, y) - radius + soft, Math.abs(z + thick / 2) - thick / 2 + soft];
  return Math.min(Math.max(a, b), 0) + Math.hypot(Math.max(a, 0), Math.max(b, 0)) - soft;
};

const groove = (x: number, y: number, z: number) => Math.hypot(Math.hypot(x, y) - BOARD.groove, z - 0.14) - 0.46;
/** From the groove down into the upper hollow. */
const chute = (x: number, y: number, z: number) => Math.hypot(x, z - 0.2, Math.max(0, Math.abs(y + 3.55) - 0.4)) - 0.37;

const board = (hasGate: boolean) => (x: number, y: number, z: number) => {
  let body = cut(disc(x, y, z), groove(x, y, z), 0.07);
  if (hasGate) body = cut(body, chute(x, y, z), 0.05);
  return cut(body, hollow(x, y, z), 0.07);
};

/** Hollows are dark from use, and their upper left sides lie in their own shade. */
function worn(x: number, y: number, z: number) {
  const deep = smoothstep(-0.025, -0.1, z);
  const [column, row] = nearest(x, y);
  const far = Math.hypot(x, y);
  const off = Math.hypot(x - column, y - row);
  if (off < 0.46) return 1 - deep * smoothstep(0.46, 0.4, off) * (0.6 - 0.98 * (0.6 * (x - column) + 0.8 * (y - row)));
  if (Math.abs(far - BOARD.groove) > 0.5) return 1;
  return 1 - deep * (0.2 - 0.5 * (far - BOARD.groove) * ((0.6 * x + 0.8 * y) / far));
}

const cherry = timber(ink('#C07E52'), ink('#6E3A26'), 0.55, 3, 1);

function paint(canvas: SkCanvas, hasGate: boolean, x: number, y: number, width: number, height: number) {
  const image = carve({
    x,
    y,
    width,
    height,
    detail: BOARD.detail,
    top: 0.02,
    bottom: -0.7,
    seen: board(hasGate),
    // a wide plank: its rings are as far apart as those of an old tree
    skin: (a, b, c, up) => {
      // the gate is lined with brass
      if (hasGate && chute(a, b, c) < 0.02 && hollow(a, b, c) > 0.02 && groove(a, b, c) > 0.03) return [0.86, 0.66, 0.32, 1.6];
      const [red, green, blue, shine] = cherry(0.34 * a + 2, 0.34 * b, 0.34 * c, up);
      const tone = worn(a, b, c);
      return [red * tone, green * tone, blue * tone, shine * tone];
    },
  });
  canvas.drawImage(image, 0, 0);
}

/** An old board of cherry wood, its hollows smooth from many thumbs. */
export const paintBoard = (canvas: SkCanvas) => paint(canvas, false, -BOARD.width / 2, -BOARD.width / 2, BOARD.width, BOARD.height);
export const paintGate = (canvas: SkCanvas) => paint(canvas, true, GATE.x, GATE.y, GATE.width, GATE.height);

/** The same plank without hollows, as wide as the disc in its middle. */
export function paintDisc(canvas: SkCanvas) {
  const { radius, detail } = DISC;
  const view = { x: -radius, y: -radius, width: 2 * radius, height: 2 * radius, detail, top: 0.02, bottom: -0.7 };
  canvas.drawImage(carve({ ...view, seen: disc, skin: (a, b, c, up) => cherry(0.34 * a + 2, 0.34 * b, 0.34 * c, up) }), 0, 0);
}

/** Tea, for those who think for long. */
export function paintCup(canvas: SkCanvas) {
  const { width, height, detail } = CUP;
  const [wide, high] = [Math.round(width * detail), Math.round(height * detail)];
  const outer = lathe((y) => 0.5 + 0.14 * Math.sqrt(Math.max(0, y)) - 0.2 * Math.exp(-7 * y), 0.04, 0.78, 0.03);
  const inner = lathe((y) => 0.44 + 0.14 * Math.sqrt(Math.max(0, y)) - 0.2 * Math.exp(-7 * y), 0.12, 1.2, 0.02);
  const saucer = lathe((y) => 0.62 + 2.6 * y, 0, 0.13, 0.02);
  const well = lathe((y) => 0.5 + 2.8 * (y - 0.05), 0.06, 0.4, 0.02);
  const ear = (x: number, y: number, z: number) =>
    Math.max(Math.hypot(Math.hypot(x - 0.7, y - 0.44) - 0.22, z) - 0.06, 0.5 - Math.hypot(x, z));
  const glaze = (x: number, y: number, z: number) => {
    const tone = 0.97 + 0.05 * grain(5 * x, 5 * y, 5 * z);
    const [r, g, b] = Math.hypot(x, z) > 0.86 || (y > 0.7 && y < 0.9) ? [214, 130, 120] : [246, 230, 200];
    return [r * tone, g * tone, b * tone] as const;
  };
  const image = render(
    [
      {
        of: { colour: glaze, gloss: 0.55, deep: 0.25 },
        far: (x, y, z) => 0.7 * Math.min(cut(outer(x, y, z), inner(x, y, z), 0.03), ear(x, y, z)),
      },
      { of: { colour: glaze, gloss: 0.55, deep: 0.25 }, far: (x, y, z) => 0.6 * cut(saucer(x, y, z), well(x, y, z), 0.03) },
      { of: { colour: [168, 92, 40], gloss: 0.8, deep: 0.3 }, far: lathe(() => 0.53, 0.2, 0.62, 0.01) },
      { of: { colour: [246, 230, 200], gloss: 0.4 }, far: box(0, -0.02, 0, 0.4, 0.04, 0.4, 0.03) },
    ],
    {
      width: wide,
      height: high,
      detail,
      x: 0.48 * wide,
      y: 0.6 * high,
      steep: 1,
      low: -0.08,
      high: 0.9,
      floor: -0.06,
      fine: 3,
      ground: [96, 140, 134],
    },
  );
  canvas.drawImage(image, 0, 0);
}
