import { PaintStyle, type SkCanvas, Skia, StrokeCap } from '@shopify/react-native-skia';
import { newPaint, tint } from '@/kit/canvas/brush';
import { type Colour, mix } from '@/kit/numbers/colour';
import { clamp, lerp, type Rand, rng } from '@/kit/numbers/random';

/** The colours of a fleece, and of the skin that looks out of it. */
export type Wool = { base: Colour; shade: Colour; hi: Colour; face: Colour };

/** In the order of the kinds of sheep. */
export const WOOL: Wool[] = [
  { base: [245, 242, 235], shade: [158, 163, 194], hi: [255, 255, 255], face: [43, 41, 51] },
  { base: [240, 224, 196], shade: [158, 143, 153], hi: [255, 250, 235], face: [61, 48, 46] },
  { base: [189, 186, 204], shade: [107, 107, 140], hi: [235, 235, 247], face: [38, 36, 46] },
  { base: [69, 66, 79], shade: [31, 31, 43], hi: [117, 115, 133], face: [23, 20, 28] },
  { base: [252, 247, 242], shade: [178, 168, 204], hi: [255, 255, 255], face: [92, 71, 76] },
  { base: [255, 214, 117], shade: [191, 128, 82], hi: [255, 247, 199], face: [76, 51, 36] },
];

/** A round part of a fleece. */
export type Puff = readonly [x: number, y: number, r: number];

/** Where the moon stands, seen from a sheep: to the right, above, and a little in front. */
const MOON = [0.4, -0.76, 0.51] as const;

/** From deep between the curls (0) to where the moon shines on the tips (1). */
function woolColour({ shade, base, hi }: Wool, light: number): Colour {
  const deep: Colour = [shade[0] * 0.56, shade[1] * 0.57, shade[2] * 0.7];
  if (light < 0.35) return mix(deep, shade, light / 0.35);
  if (light < 0.72) return mix(shade, base, (light - 0.35) / 0.37);
  return mix(base, hi, Math.min(1, (light - 0.72) / 0.28));
}

const SOFT = 3.4;

/** How high the fleece stands at a place, as if its puffs had grown into one; less than 0 outside. */
function height(puffs: readonly Puff[], x: number, y: number) {
  let top = -99;
  for (const [px, py, r] of puffs) {
    const here = r - ((x - px) ** 2 + (y - py) ** 2) / r;
    const share = clamp(0.5 + (0.5 * (here - top)) / SOFT, 0, 1);
    top = lerp(top, here, share) + SOFT * share * (1 - share);
  }
  return top;
}

function lightAt(puffs: readonly Puff[], x: number, y: number) {
  const z = (dx: number, dy: number) => Math.sqrt(Math.max(0.4, height(puffs, x + dx, y + dy)) * 17);
  const [nx, ny] = [z(-1, 0) - z(1, 0), z(0, -1) - z(0, 1)];
  const length = Math.hypot(nx, ny, 2);
  const facing = (nx * MOON[0] + ny * MOON[1] + 2 * MOON[2]) / length;
  // The sheep as a whole is round as well, whatever its curls do.
  const middle = puffs[puffs.length - 1];
  const round = (MOON[0] * (x - middle[0]) + MOON[1] * (y - middle[1])) / (puffs.length > 5 ? 26 : 60);
  return clamp(0.4 + 0.42 * facing + 0.2 * round, 0, 1);
}

/** A lock that curls in on itself, within a circle of radius 1. */
function spiral(turns: number, mirrored: boolean) {
  const lock = Skia.PathBuilder.Make();
  for (let i = 0; i <= 14; i++) {
    const angle = (i / 14) * turns * 6.28;
    const r = lerp(0.95, 0.14, (i / 14) ** 0.9);
    const [x, y] = [Math.cos(angle) * r * (mirrored ? -1 : 1), Math.sin(angle) * r];
    if (i) lock.lineTo(x, y);
    else lock.moveTo(x, y);
  }
  return lock.detach();
}

const LOCKS = [spiral(1.25, false), spiral(1.5, true), spiral(1.05, false), spiral(1.3, true)];

type Fleece = { puffs: readonly Puff[]; wool: Wool; curl: number };

function roots({ puffs, curl }: Fleece, gap: number, inset: number, rand: Rand) {
  const left = Math.min(...puffs.map(([x, , r]) => x - r));
  const right = Math.max(...puffs.map(([x, , r]) => x + r));
  const top = Math.min(...puffs.map(([, y, r]) => y - r));
  const bottom = Math.max(...puffs.map(([, y, r]) => y + r));
  const places: { x: number; y: number }[] = [];
  let odd = 0;
  for (let y = top; y < bottom; y += gap * 0.86) {
    odd = gap / 2 - odd;
    for (let x = left + odd; x < right; x += gap) {
      const place = { x: x + (rand() - 0.5) * curl * 0.9, y: y + (rand() - 0.5) * curl * 0.9 };
      if (height(puffs, place.x, place.y) > inset) places.push(place);
    }
  }
  return places.sort((a, b) => a.y - b.y);
}

/** Paints a fleece curl by curl. */
export function paintWool(canvas: SkCanvas, fleece: Fleece) {
  const { puffs, wool, curl } = fleece;
  const rand = rng(7); // every sheep of a kind is the same sheep
  const dab = newPaint();
  const line = newPaint();
  line.setStyle(PaintStyle.Stroke);
  line.setStrokeCap(StrokeCap.Round);

  // A soft ground, so that nothing shines through.
  for (const { x, y } of roots(fleece, curl * 0.8, curl * 0.7, rand)) {
    dab.setColor(tint(woolColour(wool, lightAt(puffs, x, y) * 0.8)));
    canvas.drawCircle(x, y, curl * 0.95, dab);
  }
  for (const { x, y } of roots(fleece, curl * 1.12, curl * 0.25, rand)) {
    const light = lightAt(puffs, x, y) + (rand() - 0.5) * 0.12;
    const size = curl * (0.75 + 0.4 * rand());
    canvas.save();
    canvas.translate(x, y);
    // The shadow below a curl, its body, and what the moon finds of it.
    dab.setColor(tint(woolColour(wool, light * 0.62), 0.5));
    if (height(puffs, x, y) > curl) canvas.drawCircle(-size * 0.12, size * 0.2, size * 1.04, dab);
    dab.setColor(tint(woolColour(wool, light * 0.92), 0.9));
    canvas.drawCircle(0, 0, size * 0.94, dab);
    dab.setColor(tint(woolColour(wool, light * 1.08), 0.55));
    canvas.drawCircle(size * 0.16, -size * 0.22, size * 0.6, dab);
    canvas.rotate(rand() * 360, 0, 0);
    canvas.scale(size, size);
    const lock = LOCKS[Math.floor(rand() * LOCKS.length)];
    line.setStrokeWidth(0.3);
    line.setColor(tint(woolColour(wool, light * 0.66), 0.5));
    canvas.drawPath(lock, line);
    line.setStrokeWidth(0.17);
    line.setColor(tint(woolColour(wool, Math.min(1, light * 1.12 + 0.05)), 0.75));
    canvas.translate(0.08, -0.06);
    canvas.drawPath(lock, line);
    canvas.restore();
  }
}
