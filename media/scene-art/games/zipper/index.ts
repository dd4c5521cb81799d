import { type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import {
  CLOTH_DETAIL,
  CLOTH_TALL,
  CLOTH_WIDE,
  CLOTHS,
  clothLeft,
  METALS,
  PART_DETAIL,
  PART_WIDE,
  PARTS,
  PARTS_TALL,
  SLEEPER,
  SLEEPERS,
} from '@/engine/games/zipper/sheet';
import { newPaint } from '@/kit/canvas/brush';
import { type Body, imageOfSolid, render, type Solid } from '../../shared/solids/bodies';
import { clothImage } from './cloths';
import { METAL, sliderBody, sliderTab, tooth } from './metal';
import { drawSleepers } from './sleepers';

const BODIES: Record<keyof typeof PARTS, Body> = { body: sliderBody, tab: sliderTab, tooth };
const BLUR = { body: 0.075, tab: 0.04, tooth: 0.05 };

/** Metal in a bright room. */
function polished(solid: Solid) {
  for (let n = 0; n < solid.colours.length; n++) if (n % 4 < 3) solid.colours[n] = Math.min(1, 1.24 * solid.colours[n] ** 0.92);
  return imageOfSolid(solid);
}

/** A part with the soft shadow that it throws on the cloth. */
function drawShaded(canvas: SkCanvas, image: SkImage, x: number, y: number, blur: number) {
  const shade = newPaint();
  const soft = blur * PART_DETAIL;
  shade.setImageFilter(
    Skia.ImageFilter.MakeDropShadowOnly(0.8 * soft, 1.3 * soft, 0.8 * soft, 0.8 * soft, Skia.Color('rgba(20, 14, 44, 0.62)'), null),
  );
  canvas.drawImage(image, x, y, shade);
  canvas.drawImage(image, x, y);
}

export const pictures = {
  'zipper-cloth': {
    width: Math.round(CLOTH_DETAIL * clothLeft(CLOTHS.length)),
    height: Math.round(CLOTH_DETAIL * CLOTH_TALL),
    quality: 56,
    draw(canvas: SkCanvas) {
      CLOTH_WIDE.forEach((_, n) => {
        canvas.drawImage(clothImage(n), Math.round(CLOTH_DETAIL * clothLeft(n)), 0);
      });
    },
  },
  'zipper-sleepers': {
    width: SLEEPER.row * Math.round(SLEEPER.width * SLEEPER.detail),
    height: Math.ceil((SLEEPERS.length + 1) / SLEEPER.row) * Math.round(SLEEPER.height * SLEEPER.detail),
    quality: 56,
    draw: drawSleepers,
  },
  'zipper-metal': {
    width: Math.round(METALS.length * PART_WIDE * PART_DETAIL),
    height: Math.round(PARTS_TALL * PART_DETAIL),
    quality: 84,
    draw(canvas: SkCanvas) {
      METAL.forEach((metal, n) => {
        for (const [name, { y, width, height, midX, midY }] of Object.entries(PARTS)) {
          const view = {
            width,
            height,
            detail: PART_DETAIL,
            samples: 3,
            x: width / 2 - midX,
            y: midY - height / 2,
            pitch: 0.25,
            eye: 60,
            deep: 2,
            sun: [1.7, 1.5, 1.3],
            sky: [1, 1, 1.05],
          } as const;
          canvas.save();
          canvas.clipRect(Skia.XYWHRect(n * PART_WIDE * PART_DETAIL, y * PART_DETAIL, width * PART_DETAIL, height * PART_DETAIL), 1, false);
          drawShaded(
            canvas,
            polished(render(view, BODIES[name as keyof typeof PARTS], [metal])),
            n * PART_WIDE * PART_DETAIL,
            y * PART_DETAIL,
            BLUR[name as keyof typeof PARTS],
          );
          canvas.restore();
        }
      });
    },
  },
};
