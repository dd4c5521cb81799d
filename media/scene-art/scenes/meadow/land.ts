import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, inside, line, oval, placed, polygon, type Stop, shape, stroke } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { clamp, hash01, lerp } from '@/kit/numbers/random';
import { LAND } from '@/mini-apps/sleep/counting-sheep/pictures';
import { cloud, drawHaze, noise } from '../../noise';

const { width: W, height: H, horizon: HORIZON, ground: GROUND, fence: FENCE } = LAND;

type Hill = { base: number; amp: number; freq: number; phase: number };

const crest = ({ base, amp, freq, phase }: Hill, x: number) =>
  base - amp * (0.55 * Math.sin(freq * x + phase) + 0.3 * Math.sin(2.3 * freq * x + 2 * phase) + 0.15 * Math.sin(5.1 * freq * x + phase));

const down = (top: number, bottom: number, stops: readonly Stop[]) => across([0, top], [0, bottom], stops);

function drawHill(canvas: SkCanvas, hill: Hill, high: string, low: string, wood: number, fields = false) {
  const ridge: [number, number][] = [];
  for (let x = 0; x <= W + 8; x += 2) {
    // Here and there a wood stands on the ridge.
    const trees = clamp((noise(x / 46, hill.phase) - 0.5) * 5, 0, 1) * wood * (0.45 + 0.55 * hash01(x + hill.phase));
    ridge.push([x, crest(hill, x) - trees]);
  }
  const outline = polygon([[0, H], ...ridge, [W, H]]);
  const top = hill.base - hill.amp;
  const stops = [
    [0, high],
    [1, low],
  ] as const;
  canvas.drawPath(outline, down(top, hill.base + 80, stops));
  inside(canvas, outline, () => {
    // Slopes that look to the moon are paler, and fields are not all alike.
    drawHaze(canvas, [0, top, W, 95], (u, v) => {
      const x = u * W;
      const slope = clamp((crest(hill, x + 8) - crest(hill, x - 8)) / 5, -1, 1);
      const below = clamp((top + v * 95 - crest(hill, x)) / 60, 0, 1);
      const patch = cloud(x / 55 + hill.phase, v * 3 + x / 160) - 0.5;
      const light = (0.03 + 0.13 * slope) * (1 - below) ** 1.5 + 0.55 * patch - 0.06 * below;
      return light > 0 ? [143, 163, 240, light] : [8, 13, 36, -light];
    });
    if (fields) drawFields(canvas, hill);
    canvas.drawPath(polygon(ridge, false), line('#B0C0FF', 1.3, 0.3, 0.7));
  });
}

/** Fields lie over the far hill, with hedges between them. */
function drawFields(canvas: SkCanvas, hill: Hill) {
  const hedges = [3, 14, 31, 60];
  const depthAt = (row: number, x: number) => hedges[row] + (3 + 5 * row) * (noise(x / 95, 4 * row + 2) - 0.5);
  for (let row = 0; row < hedges.length - 1; row++) {
    let left = -110 * hash01(row + 0.6);
    for (let id = 20 * row; left < W; id++) {
      const right = left + 66 + 117 * hash01(id + 0.2);
      const lean = (14 + 30 * row) * (hash01(id + 0.7) - 0.3);
      const edge = (depth: number, shift: number) =>
        Array.from({ length: 11 }, (_, i) => {
          const x = lerp(left, right, i / 10);
          return [x + shift, crest(hill, x) + depthAt(depth, x)] as const;
        });
      const field = polygon([...edge(row, 0), ...edge(row + 1, lean).reverse()]);
      const tone = hash01(id + 0.4);
      canvas.drawPath(field, tone < 0.5 ? fill([13, 18, 51], 0.36 * (0.5 - tone), 0.6) : fill([153, 173, 250], 0.2 * (tone - 0.5), 0.6));
      canvas.drawPath(field, line('#0E1232', 0.6 + 0.7 * hash01(id), 0.13, 0.8));
      left = right;
    }
  }
}

/** Night air gathers in the valley. */
function drawMist(canvas: SkCanvas, y: number, high: number, much: number) {
  drawHaze(canvas, [0, y, W, high], (u, v) => {
    const bank = Math.sin(Math.PI * v) ** 1.5;
    return [143, 168, 230, much * bank * clamp(cloud((u * W) / 80 + y, 1.6 * v + y) * 1.7 - 0.35, 0, 1)];
  });
}

function drawCottage(canvas: SkCanvas) {
  placed(canvas, [FENCE - 125, HORIZON - 14], 0, () => {
    // Smoke from a fire that burns low.
    for (let i = 0; i < 26; i++) {
      const up = i / 25;
      const x = 14.4 + 5 * up * Math.sin(5.2 * up + 0.4) + 7 * up ** 2;
      canvas.drawCircle(x, -11 - 40 * up, 1.2 + 4.4 * up, fill([173, 184, 224], 0.085 * (1 - up) ** 1.3, 1 + 2.6 * up));
    }
    canvas.drawRect(Skia.XYWHRect(13, -9.5, 2.8, 7), fill('#12162F'));
    canvas.drawRect(Skia.XYWHRect(0, 0, 18, 11), fill('#151A3C'));
    canvas.drawPath(shape('M-3 .4L9-9L21 .4Z'), fill('#11152F'));
    canvas.drawLine(9, -9, 20.6, 0, line('#BECCFF', 0.7, 0.45));
    canvas.drawCircle(7, 5, 15, fill('#FFB460', 0.14, 6));
    canvas.drawCircle(7, 5, 7, fill('#FFBE6E', 0.42, 4));
    canvas.drawRect(Skia.XYWHRect(5, 3, 4, 4), fill('#FFC878'));
    canvas.drawRect(Skia.XYWHRect(12, 3.6, 2.6, 3), fill('#FFBC70', 0.6));
    canvas.drawPath(shape('M7 3V7M5 5H9'), line('#8A5A34', 0.5));
  });
}

function drawPine(canvas: SkCanvas, x: number, foot: number, h: number, seed: number) {
  const boughs = 7;
  const bough = (i: number, side: number) => {
    const y = foot - h + (h * (i + 0.9)) / boughs;
    const reach = 0.32 * h * ((i + 1) / boughs) ** 0.85 * (0.82 + 0.36 * hash01(seed + i + 9 * side));
    return [x + side * reach, y + 0.03 * h] as const;
  };
  const side = (way: number) =>
    Array.from({ length: boughs }, (_, i) => {
      const [bx, by] = bough(i, way);
      return [[bx, by] as const, [x + (bx - x) * 0.46, by - 0.035 * h] as const];
    }).flat();
  const tree = polygon([[x, foot - h], ...side(1), ...side(-1).reverse()]);
  canvas.drawPath(tree, fill('#101A2E'));
  inside(canvas, tree, () => {
    const lit = line('#B4C4FF', 0.035 * h, 0.26);
    for (let i = 0; i < boughs; i++) {
      const [bx, by] = bough(i, 1);
      canvas.drawLine(x + (bx - x) * 0.25, by - 0.1 * h, bx, by, lit);
    }
  });
}

/** How much moonlight lies on the grass: most around the fence. */
const moonlight = (x: number, y: number) => Math.exp(-(((x - FENCE - 31) / 195) ** 2 + ((y - GROUND) / 117) ** 2));

/** Blades whose feet are lost in the dark and whose tips find the moon. */
const bladeInk = (foot: number, size: number, tip: string, width: number, opacity: number) => {
  const stops = [
    [0.1, [8, 18, 26], 0.5 * opacity],
    [0.95, tip, opacity],
  ] as const;
  return stroke(down(foot + 0.2 * size, foot - size, stops), width);
};

/** Where the meadow ends against the hills: it rises and falls, as land does. */
const edge = (x: number) => HORIZON + 35 - 6 * Math.sin(x / 74 + 0.6) - 3 * Math.sin(x / 31 + 2);

const GRASS = ['#14272F', '#23414A', '#3A6068', '#6C959C'];

function drawGrass(canvas: SkCanvas) {
  const rows = 64;
  for (let row = 0; row < rows; row++) {
    const near = ((row + 0.5) / rows) ** 1.5;
    const size = lerp(2.2, 19, near);
    const blades = GRASS.map(() => Skia.PathBuilder.Make());
    const count = Math.round(W / lerp(1.15, 2.3, near));
    for (let i = 0; i < count; i++) {
      const id = 1.7 * i + 31.3 * row;
      const x = ((i + hash01(id)) / count) * W;
      const foot = lerp(edge(x) + 1, H + 12, near) + (hash01(id + 0.4) - 0.5) * size * 0.5;
      // Where the sheep walk, the grass is short.
      const trodden = 1 - 0.7 * Math.exp(-(((foot - GROUND - 2) / 7) ** 2));
      const tuft = noise(x / 13, foot / 8);
      const height = size * (0.35 + 0.45 * hash01(id + 0.8) + 0.5 * tuft) * trodden;
      const lean = height * (0.55 * (hash01(id + 0.2) - 0.5) + 1.5 * (noise(x / 26, foot / 16) - 0.5));
      const patch = noise(x / 75 + 8, foot / 24);
      const light = 0.06 + 0.6 * moonlight(x, foot) + 0.35 * (tuft - 0.5) + 0.5 * (patch - 0.4) + 0.4 * (hash01(id + 0.6) - 0.5);
      blades[clamp(Math.floor(light * GRASS.length), 0, GRASS.length - 1)]
        .moveTo(x, foot)
        .quadTo(x + 0.15 * lean, foot - 0.65 * height, x + lean, foot - height);
    }
    for (const [i, tip] of GRASS.entries()) {
      canvas.drawPath(
        blades[i].detach(),
        bladeInk(lerp(HORIZON + 36, H + 12, near), size, tip, lerp(0.6, 1.5, near), lerp(0.5, 0.8, near)),
      );
    }
  }
}

/** Daisies close at night; a few pale heads still catch the moon. */
function drawFlowers(canvas: SkCanvas, top: number) {
  for (let i = 0; i < 74; i++) {
    const near = hash01(i + 0.37) ** 0.8;
    const y = lerp(top + 16, H - 8, near);
    if (Math.abs(y - GROUND) < 9) continue;
    const x = (hash01(i * 1.9) * 0.5 + 0.5 * noise(i * 0.9, 4)) * 1.3 * W - 0.15 * W;
    const r = lerp(0.6, 2.3, near) * (0.75 + 0.4 * hash01(i + 0.11));
    const light = 0.3 + 0.6 * moonlight(x, y);
    canvas.drawLine(x, y, x + r * 0.5, y + 4.5 * r, line('#1E3A3E', 0.4 * r, 0.9));
    canvas.drawCircle(x, y, 2.6 * r, fill([191, 209, 255], 0.1 * light, 1.4 * r));
    for (const petal of [-1, 0, 1]) {
      placed(canvas, [x, y], 0.38 * petal + 0.52 * (hash01(i) - 0.5), () => {
        canvas.drawOval(oval(0, -0.55 * r, 0.42 * r, 0.95 * r), fill(i % 4 ? [219, 227, 255] : [189, 179, 250], light));
      });
    }
  }
}

function drawMeadow(canvas: SkCanvas) {
  const top = HORIZON + 26;
  const far = Array.from({ length: W / 4 + 1 }, (_, i) => [4 * i, edge(4 * i)] as const);
  const field = polygon([...far, [W, H], [0, H]]);
  const stops = [
    [0, '#26404A'],
    [0.4, '#1B3038'],
    [1, '#0E1A22'],
  ] as const;
  canvas.drawPath(field, down(top, H, stops));
  const pool = softLight('#BEC8FF', [
    [0, '#BEC8FF', 0.17],
    [0.5, '#BEC8FF', 0.07],
    [1, '#BEC8FF', 0],
  ]);
  inside(canvas, field, () => {
    drawLight(canvas, FENCE, GROUND, 234, 1, pool);
    // The ground rises and falls a little.
    drawHaze(canvas, [0, top, W, H - top], (u, v) => {
      const swell = cloud((u * W) / 150 + 3, (v * (H - top)) / 34 + 0.6 * u) - 0.5;
      return swell > 0 ? [128, 173, 194, 0.5 * swell] : [5, 13, 23, -1.1 * swell];
    });
  });
  drawGrass(canvas);
  canvas.drawOval(oval(W / 2, GROUND + 1.5, 0.6 * W, 5.5), fill('#0A141A', 0.3, 5));
  drawFlowers(canvas, top);
}

/** The hills and the meadow, under an open sky. */
export function paintLand(canvas: SkCanvas) {
  // Mountains so far away that they are almost sky.
  drawHill(canvas, { base: HORIZON - 30, amp: 22, freq: 0.013, phase: 3.4 }, '#323F6C', '#3A4874', 0);
  drawMist(canvas, HORIZON - 52, 50, 0.22);
  drawHill(canvas, { base: HORIZON - 10, amp: 26, freq: 0.009, phase: 1.3 }, '#2A3263', '#1C2350', 4.2, true);
  drawCottage(canvas);
  drawMist(canvas, HORIZON - 10, 46, 0.3);
  const near = { base: HORIZON + 22, amp: 20, freq: 0.006, phase: 4.1 };
  drawHill(canvas, near, '#1E2E4E', '#142238', 2.4);
  for (let i = 0; i < 13; i++) {
    const x = FENCE + 12 + (W - FENCE - 12) * hash01(i + 40);
    drawPine(canvas, x, crest(near, x) + 4, 16 + 18 * hash01(i + 50), i);
  }
  drawMist(canvas, HORIZON + 8, 44, 0.3);
  drawMeadow(canvas);
  drawMist(canvas, HORIZON + 20, 36, 0.22);
}
