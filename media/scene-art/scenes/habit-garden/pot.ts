import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, fill, oval, polygon, stroke } from '@/kit/canvas/brush';
import { wobble } from '@/mini-apps/mind/habit-garden/pictures';
import { type PlantKind, plantTop } from '@/mini-apps/mind/habit-garden/plants';
import { paintPlant } from './plant';

/** A plant in a clay pot, `size` wide and 1.15 times as tall. */
export function paintPottedPlant(canvas: SkCanvas, kind: PlantKind, stage: number, size: number, thirsty = false) {
  const s = size;
  const H = 0.7 * s;
  const w = 0.52 * s;
  const x0 = (s - w) / 2;
  canvas.save();
  canvas.translate(s / 2, 1.115 * s);
  canvas.scale(1, 0.11);
  canvas.drawCircle(
    0,
    0,
    0.32 * s,
    around([0, 0], 0.32 * s, [
      [0, '#281810', 0.5],
      [0.6, '#281810', 0.25],
      [1, '#281810', 0],
    ]),
  );
  canvas.restore();

  // The far side of the rim, and the soil in it.
  canvas.drawOval(oval(s / 2, 0.85 * s, w / 2 + 0.02 * s, 0.028 * s), fill('#8E4728'));
  canvas.drawOval(oval(s / 2, 0.853 * s, w / 2 - 0.004 * s, 0.021 * s), fill('#4A2F1E'));
  for (let i = 0; i < 26; i++)
    canvas.drawCircle(
      s / 2 + 0.44 * w * wobble(i),
      0.852 * s + 0.013 * s * wobble(i + 0.5),
      0.007 * s,
      fill(i % 2 ? '#6A4A30' : '#2F1D12', 0.8),
    );

  const petals = kind === 'sunflower' && stage === 5 ? 0.14 * H : 0; // they reach above the measured top
  // A seed would vanish behind the rim.
  const fit = stage <= 0 ? 2.6 : Math.min(1, (0.98 * 0.86 * s) / Math.max(1, plantTop(kind, stage, H) + petals));
  canvas.saveLayer(); // its lights and shadows fall on itself only
  canvas.translate(s / 2, (stage <= 0 ? 0.852 : 0.862) * s);
  canvas.scale(fit, fit);
  paintPlant(canvas, kind, stage, H, thirsty);
  canvas.restore();

  const body = Skia.PathBuilder.Make()
    .moveTo(x0, 0.88 * s)
    .lineTo(x0 + w, 0.88 * s)
    .lineTo(x0 + 0.87 * w, 1.1 * s)
    .quadTo(x0 + 0.86 * w, 1.12 * s, x0 + 0.8 * w, 1.122 * s)
    .quadTo(s / 2, 1.134 * s, x0 + 0.2 * w, 1.122 * s)
    .quadTo(x0 + 0.14 * w, 1.12 * s, x0 + 0.13 * w, 1.1 * s)
    .close()
    .build();
  canvas.drawPath(
    body,
    across(
      [x0, 0],
      [x0 + w, 0],
      [
        [0, '#B8643C'],
        [0.2, '#E09A70'],
        [0.36, '#D98C5F'],
        [0.66, '#B8643C'],
        [1, '#7E3D22'],
      ],
    ),
  );
  canvas.drawPath(
    body,
    across(
      [0, 0.92 * s],
      [0, 1.0 * s],
      [
        [0, '#3A160A', 0.5],
        [1, '#3A160A', 0],
      ],
    ),
  );
  canvas.save();
  canvas.clipPath(body, ClipOp.Intersect, true);
  // Lime and years.
  for (let i = 0; i < 16; i++)
    canvas.drawOval(
      oval(x0 + w * (0.5 + 0.5 * wobble(i)), s * (1.04 + 0.07 * wobble(i + 0.4)), 0.035 * s, 0.008 * s),
      fill(i % 2 ? '#F7DCC4' : '#6A2F18', 0.14, 0.008 * s),
    );
  canvas.restore();
  // The near side of the rim bows towards us.
  const [left, right] = [x0 - 0.03 * s, x0 + w + 0.03 * s];
  const rim = Skia.PathBuilder.Make()
    .moveTo(left, 0.852 * s)
    .quadTo(s / 2, 0.893 * s, right, 0.852 * s)
    .lineTo(right - 0.008 * s, 0.925 * s)
    .quadTo(s / 2, 0.968 * s, left + 0.008 * s, 0.925 * s)
    .close()
    .build();
  canvas.drawPath(
    rim,
    across(
      [left, 0],
      [right, 0],
      [
        [0, '#C4754A'],
        [0.22, '#F0B48C'],
        [0.4, '#E8A276'],
        [0.72, '#C0683F'],
        [1, '#8A4526'],
      ],
    ),
  );
  canvas.drawPath(
    rim,
    across(
      [0, 0.86 * s],
      [0, 0.95 * s],
      [
        [0, '#FFE2C8', 0.25],
        [1, '#5A2410', 0.3],
      ],
    ),
  );
  const lip = Array.from({ length: 20 }, (_, i) => {
    const t = i / 19;
    return [left + (right - left) * t, 0.852 * s + 0.082 * s * t * (1 - t)] as const;
  });
  canvas.drawPath(polygon(lip, false), stroke(fill('#FFF0E0', 0.55), Math.max(0.5, 0.008 * s)));
}
