import { BlendMode, type SkCanvas, type SkHostRect, type SkImage, Skia } from '@shopify/react-native-skia';
import { fill, placed, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { paintImage } from '@/kit/canvas/paint';
import type { Colour } from '@/kit/numbers/colour';
import { mix, WHITE } from '@/kit/numbers/colour';
import { STAR_RGB } from './sky';

/** How a star looks: a point, a point with a shine, or one so bright that the eye gives it rays. */
const SHINES = ['point', 'halo', 'rays'] as const;
export type Shine = (typeof SHINES)[number];

/** In pixels of the sheet: where the row of a shine begins, how large its cells are, and how large a star of radius 1 is there. */
export const SHEET = {
  point: { top: 0, cell: 32, radius: 5 },
  halo: { top: 32, cell: 128, radius: 6 },
  rays: { top: 160, cell: 128, radius: 6 },
};
const HEIGHT = 288;

/** All kinds of stars in one picture, so that a whole sky is a single call. */
export type StarSheet = { image: SkImage; at: (shine: Shine, cls: number) => SkHostRect };

function drawPoint(canvas: SkCanvas, ink: Colour) {
  const body = softLight(ink, [
    [0, mix(ink, WHITE, 0.5)],
    [0.2, ink, 0.86],
    [0.42, ink, 0.3],
    [0.7, ink, 0.06],
    [1, ink, 0],
  ]);
  drawLight(canvas, 0, 0, 13, 1, body);
}

function drawHalo(canvas: SkCanvas, ink: Colour, strength: number) {
  const halo = softLight(ink, [
    [0, ink, 0.62 * strength],
    [0.09, ink, 0.42 * strength],
    [0.2, ink, 0.17 * strength],
    [0.36, ink, 0.07 * strength],
    [0.6, ink, 0.022 * strength],
    [1, ink, 0],
  ]);
  const body = softLight(
    ink,
    [
      [0, WHITE],
      [0.22, mix(ink, WHITE, 0.6), 0.92],
      [0.42, ink, 0.5],
      [0.66, ink, 0.14],
      [1, ink, 0],
    ],
    BlendMode.Plus,
  );
  drawLight(canvas, 0, 0, 62, 1, halo);
  drawLight(canvas, 0, 0, 11, 1, body);
}

const RAY = shape('M0-.7Q12-.3 60 0Q12 .3 0 .7Z');
/** Degrees and lengths. As an eye sees them in the dark: thin, of unequal length, gone before they end. */
const RAYS = [
  [4, 0.74],
  [94, 0.92],
  [184, 0.7],
  [274, 0.98],
  [49, 0.24],
  [139, 0.28],
  [229, 0.22],
  [319, 0.27],
];

function drawRays(canvas: SkCanvas, ink: Colour) {
  const light = fill(ink, 0.3, 0.5);
  light.setBlendMode(BlendMode.Plus);
  for (const [degrees, length] of RAYS) {
    placed(canvas, [0, 0], (degrees * Math.PI) / 180, () => {
      canvas.scale(length, 1);
      canvas.drawPath(RAY, light);
    });
  }
}

export function paintStars(): StarSheet {
  const at = (shine: Shine, cls: number) => {
    const { top, cell } = SHEET[shine];
    return Skia.XYWHRect(cls * cell, top, cell, cell);
  };
  const image = paintImage(SHEET.rays.cell * STAR_RGB.length, HEIGHT, (canvas) => {
    for (const shine of SHINES) {
      for (const [cls, [r, g, b]] of STAR_RGB.entries()) {
        const ink: Colour = [255 * r, 255 * g, 255 * b];
        const { top, cell } = SHEET[shine];
        placed(canvas, [(cls + 0.5) * cell, top + cell / 2], 0, () => {
          if (shine === 'point') drawPoint(canvas, ink);
          else drawHalo(canvas, ink, shine === 'halo' ? 0.8 : 1);
          if (shine === 'rays') drawRays(canvas, ink);
        });
      }
    }
  });
  return { image, at };
}
