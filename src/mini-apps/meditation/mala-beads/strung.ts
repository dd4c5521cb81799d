import { BlendMode, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkShader } from '@shopify/react-native-skia';
import { around, channels, newPaint, type Point, type Stop, tint } from '@/kit/canvas/brush';
import { drawStamp, paintStill, SHARP } from '@/kit/canvas/still';
import { smoothstep } from '@/kit/numbers/random';
import { GURU, type MalaGeometry, placeOf, ringed, STONE_IDS, STONES, type Stone } from './beads';
import { KNOT, SKIN, TASSEL } from './pictures';
import { STRING } from './shaders';

const rgb = (colour: string) => channels(colour).map((channel) => channel / 255);

/** What the shader of the string knows of each stone. */
const LOOKS = Object.fromEntries(
  STONE_IDS.map((id) => {
    const { clear, cord, body, vein } = STONES[id];
    return [id, [clear, SKIN, ...rgb(cord), ...body.flatMap(rgb), ...rgb(vein)]];
  }),
) as Record<Stone, number[]>;
const TASSEL_OF = Object.fromEntries(STONE_IDS.map((id, i) => [id, i])) as Record<Stone, number>;

const STRUNG = newPaint();
const SILK = newPaint();
/** What the lamp leaves of a colour, from nothing to all: silk has no shader that could work it out. */
const LAMPS = Array.from({ length: 25 }, (_, i) => Skia.ColorFilter.MakeBlend(tint([10.6 * i, 10.6 * i, 10.6 * i]), BlendMode.Modulate));

/** It hangs on the guru bead, and its silk follows a little later. */
export function drawTassel(
  canvas: SkCanvas,
  { r, spacing, R, cx, cy }: MalaGeometry,
  pos: number,
  trail: number,
  size: number,
  opacity: number,
  stone: Stone,
  tassels: SkImage,
) {
  'worklet';
  const guru = Math.round(pos / (size + 1)) * (size + 1);
  const along = (pos - guru) * spacing;
  if (Math.abs(along) > cy + 4 * r) return;
  const b = r * GURU;
  const angle = along / R;
  const away = along / cy;
  const lamp = Math.min(1, 0.2 + 0.92 * Math.exp(-2.1 * away * away));
  const rows = tassels.height() / 3;
  canvas.save();
  canvas.translate(cx + R * Math.cos(angle), cy + R * Math.sin(angle));
  canvas.rotate((angle * 180) / Math.PI, 0, 0);
  canvas.scale(b, b);
  canvas.translate(KNOT, 0);
  canvas.rotate(Math.max(-26, Math.min(26, 16 * (trail - pos))), 0, 0);
  canvas.translate(-KNOT, 0);
  SILK.setColorFilter(LAMPS[Math.round(24 * lamp)]);
  SILK.setAlphaf(opacity);
  const from = Skia.XYWHRect(0, TASSEL_OF[stone] * rows, tassels.width(), rows);
  const to = Skia.XYWHRect(TASSEL.left, -TASSEL.height / 2, TASSEL.width, TASSEL.height);
  canvas.drawImageRectOptions(tassels, from, to, FilterMode.Linear, MipmapMode.Linear, SILK);
  canvas.restore();
}

/** What a bead of radius 1 takes of the lamp: wide and soft, and dark where it touches the cloth. */
const SHADOW = paintStill(
  [-1.6, -1.6, 4, 4],
  (canvas) => {
    const dark = (at: Point, from: number, to: number, strength: number) =>
      canvas.drawPaint(
        around(
          at,
          to,
          Array.from({ length: 13 }, (_, i): Stop => [i / 12, '#000000', strength * (1 - smoothstep(from, to, (i / 12) * to))]),
        ),
      );
    dark([0.26, 0.42], 0.62, 1.62, 0.55);
    dark([0.07, 0.1], 0.7, 1.22, 0.42);
  },
  24,
);
const SHADE = newPaint();

/** Draws the string with bead `pos` at the focus point. */
export function drawString(
  canvas: SkCanvas,
  { r, spacing, R, cx, cy }: MalaGeometry,
  pos: number,
  size: number,
  opacity: number,
  stone: Stone,
  skin: SkShader,
) {
  'worklet';
  const reach = (cy + 2 * r) / spacing;
  const [first, last] = [Math.ceil(pos - reach), Math.floor(pos + reach)];
  const angleOf = (bead: number) => ((pos - bead) * spacing) / R;

  SHADE.setAlphaf(opacity);
  for (let j = first; j <= last; j++) {
    const angle = angleOf(j);
    drawStamp(canvas, SHADOW, cx + R * Math.cos(angle), cy + R * Math.sin(angle), placeOf(j, size) === 0 ? r * GURU : r, SHADE);
  }

  const shader = STRING.makeShaderWithChildren([cx, cy, R, r, spacing, GURU, pos, size + 1, SHARP, cy, ...LOOKS[stone]], [skin]);
  STRUNG.setShader(shader);
  STRUNG.setAlphaf(opacity);
  for (let j = first; j <= last; j++) {
    const angle = angleOf(j + 0.5);
    canvas.drawRect(Skia.XYWHRect(cx + R * Math.cos(angle) - 4, cy + R * Math.sin(angle) - 4, 8, 8), STRUNG);
  }
  // The guru bead comes last: it lies over its neighbours.
  for (const gurus of [false, true]) {
    for (let j = first; j <= last; j++) {
      const place = placeOf(j, size);
      if ((place === 0) !== gurus) continue;
      const angle = angleOf(j);
      canvas.drawCircle(cx + R * Math.cos(angle), cy + R * Math.sin(angle), r * (gurus ? GURU : ringed(place, size) ? 1.07 : 1), STRUNG);
    }
  }
  shader.dispose();
}
