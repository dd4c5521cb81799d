import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { paintCatShadow } from '@/kit/canvas/cat';
import { type Coarse, newCoarse } from '@/kit/canvas/coarse';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { Looks } from '../../shared/stage/useToy';
import { BULB, NIGHT, SHELF } from './looks';
import { BULBS, type Place } from './sim';
import { WALL } from './wall';

const ROOMS = {
  light: { paper: [0.74, 0.555, 0.51], dusk: [0.66, 0.61, 0.68] },
  dark: { paper: [0.62, 0.44, 0.44], dusk: NIGHT },
} as const;

export type LampsArt = {
  wall: Coarse;
  shapes: SkShader;
  shadows: SkImage;
  shelf: SkImage;
  layers: SkRect[];
  /** Where the shelf stands, and what is painted of a bulb, in their own measures. */
  board: SkRect;
  bulb: SkImage;
  sides: SkRect[];
  glass: SkRect;
  whole: SkRect;
  knob: Still;
  /** Shadows that are no picture: dark, with soft edges. */
  swallow: { body: Still; wing: Still };
  moth: { wing: Still; shadow: Still };
  rabbit: { head: Still; ear: Still; jaw: Still };
  /** Only on days when it has come in. */
  cat?: SkImage;
  catShade: Still;
  halo: Soft;
  ember: Soft;
  paint: SkPaint;
  /** For shadows that are put together: they lie on the wall as one. */
  layer: SkPaint;
  adds: SkPaint;
  cable: SkPaint;
  string: SkPaint;
  thread: SkPaint;
  wire: SkPath;
  ink: Float32Array;
  dusk: readonly number[];
  /** What the wall is told each frame. */
  told: number[];
};

/** A drop of turned wood. */
function paintKnob() {
  return paintStill(
    [-7, -4, 14, 26],
    (canvas) => {
      const drop = shape('M0 -2 C3 3 6 8 6 13 A6 6.4 0 0 1 -6 13 C-6 8 -3 3 0 -2Z');
      const wood = around([-2.4, 9], 13, [
        [0, '#F3BE85'],
        [0.45, '#D99255'],
        [1, '#8E5028'],
      ]);
      canvas.drawPath(drop, wood);
      canvas.save();
      canvas.clipPath(drop, ClipOp.Intersect, true);
      for (const x of [-3.4, -1, 1.6, 4]) canvas.drawPath(shape(`M${x * 0.2} -2 Q${1.3 * x} 9 ${x * 0.7} 21`), line('#7A4320', 0.5, 0.28));
      canvas.restore();
      canvas.drawPath(shape('M-3.4 8 Q-4 12 -2.6 14'), line('#FFF0DA', 1.3, 0.7));
    },
    4,
  );
}

/** A shape with the soft edge of a shadow that falls from near the lamp. */
const shade = (place: readonly [number, number, number, number], path: string, soft: number, sharp = 1) =>
  paintStill(place, (canvas) => canvas.drawPath(shape(path), fill('#1C0E10', 1, soft)), sharp);

function paintGuests() {
  return {
    swallow: {
      body: shade(
        [-70, -110, 140, 230],
        'M0 -92 Q17 -74 15 -30 Q14 10 8 34 L34 104 L4 58 L0 66 L-4 58 L-34 104 L-8 34 Q-14 10 -15 -30 Q-17 -74 0 -92Z',
        2.4,
      ),
      wing: shade([-12, -70, 200, 120], 'M4 -44 Q46 -62 96 -34 Q144 -8 176 34 Q126 4 84 2 Q40 2 6 -4Z', 2.4),
    },
    moth: {
      wing: paintStill(
        [-2, -16, 22, 32],
        (canvas) => {
          canvas.drawPath(shape('M0 -3 Q8 -15 17 -12 Q19 -4 10 1 Q15 6 10 13 Q4 13 0 3Z'), fill('#E9D2B4'));
          canvas.drawPath(shape('M4 -6 Q10 -11 14 -9 Q14 -4 7 -2Z'), fill('#B98E6C', 0.8));
          canvas.drawCircle(10, -7, 1.6, fill('#5A3A30'));
        },
        4,
      ),
      shadow: shade([-4, -22, 30, 44], 'M0 -3 Q8 -15 17 -12 Q19 -4 10 1 Q15 6 10 13 Q4 13 0 3Z', 0.9, 3),
    },
    rabbit: {
      head: paintStill([-60, -56, 130, 440], (canvas) => {
        const hand =
          'M-40 -4 Q-40 -40 0 -42 Q38 -42 52 -14 Q59 2 48 9 Q36 13 22 10 Q16 22 12 40 Q16 200 28 380 H-40 Q-32 200 -24 40 Q-40 24 -40 -4Z';
        canvas.drawPath(shape(hand), fill('#1C0E10', 1, 1.8));
        // light falls through between two fingers
        const gap = fill('#000000', 1, 0.8);
        gap.setBlendMode(BlendMode.DstOut);
        canvas.drawCircle(27, -11, 4, gap);
      }),
      ear: shade([-24, -116, 48, 132], 'M-14 12 Q-22 -56 0 -106 Q22 -56 14 12Z', 1.6),
      jaw: shade([-10, -10, 52, 34], 'M-8 -2 Q12 -5 23 2 Q20 13 -4 17Z', 1.6),
    },
  };
}

export async function paintLamps(place: Place, { dark, area }: Looks, withCat: boolean): Promise<LampsArt> {
  const names = ['light-bulbs-shadows', 'light-bulbs-shelf', 'light-bulbs-bulb'] as const;
  const [shadows, shelf, bulb] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const cat = withCat ? await loadImage(artPictures['window-grey']) : undefined;
  const { paper, dusk } = ROOMS[dark ? 'dark' : 'light'];
  const high = SHELF.height * SHELF.detail;
  const wide = BULB.width * BULB.detail;
  const room = Skia.XYWHRect(0, 0, area.width, area.height);
  return {
    wall: newCoarse(compile(WALL), 1.25),
    shapes: shadows.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None),
    shadows,
    shelf,
    layers: [0, 1, 2, 3].map((n) => Skia.XYWHRect(0, n * high + 1, SHELF.width * SHELF.detail, high - 2)),
    board: Skia.XYWHRect(SHELF.left, SHELF.top, SHELF.width, SHELF.height),
    bulb,
    sides: [0, 1].map((n) => Skia.XYWHRect(n * wide, 0, wide, BULB.height * BULB.detail)),
    glass: Skia.XYWHRect(BULB.left, BULB.top, BULB.width, BULB.height),
    whole: room,
    knob: paintKnob(),
    ...paintGuests(),
    cat,
    catShade: paintCatShadow(),
    halo: newSoft('#FFC46A', 60, BlendMode.Screen),
    ember: newSoft('#FF4A14', 30),
    paint: newPaint(),
    layer: newPaint(),
    adds: newPaint(BlendMode.Plus),
    cable: line('#2B1A1E', 2.6 * place.bulb),
    string: line('#C3A494', 1.6 * place.bulb),
    thread: line('#FF5A20', 0.9),
    // the coil between its two holders
    wire: shape('M-3.4 -30 L-8 -4 l1.6 -3 l1.6 3.4 l1.6 -3.4 l1.6 3.4 l1.6 -3.4 l1.6 3.4 l1.6 -3.4 l1.6 3.4 l1.6 -3.4 l1.6 3 L3.4 -30'),
    ink: Float32Array.of(1, 1, 1, 1),
    dusk,
    told: [...Array(4 * BULBS + 20).fill(0), ...paper, ...dusk],
  };
}

export function freeLamps({ shadows, shelf, bulb, knob, halo, ember, swallow, moth, rabbit, cat, catShade }: LampsArt) {
  'worklet';
  for (const image of [shadows, shelf, bulb, cat, halo.spot.image, ember.spot.image]) image?.dispose();
  for (const { image } of [knob, swallow.body, swallow.wing, moth.wing, moth.shadow, rabbit.head, rabbit.ear, rabbit.jaw, catShade])
    image.dispose();
}
