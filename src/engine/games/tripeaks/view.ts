import { FilterMode, MipmapMode, type SkCanvas } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { smoothstep } from '@/kit/numbers/random';
import type { Climber } from './climber';
import { drawParts, type Man, putBell, putMan } from './man';

/** From the third top one of the app's scenes is seen, with the man and his bell before it. */
export async function newView(area: PlayArea, scene: number, dark: boolean) {
  const [far, top] = await Promise.all([loadImage(scene), loadImage(artPictures['tripeaks-top'])]);
  const size = Math.max(area.width / far.width(), (area.height * 1.02) / far.height());
  const [wide, high] = [far.width() * size, far.height() * size];
  const unit = Math.min(area.width, area.height * 0.62) / 412;
  const near = newPaint();
  if (dark) near.setColorFilter(colourShare(0.5, 0.52, 0.62));
  return {
    area,
    unit,
    far: stillOf(far, [(area.width - wide) / 2, (area.height - high) / 2, wide, high]),
    top: stillOf(top, [-206, -84, 412, 310]),
    near,
    over: newPaint(),
    /** Under the words at the window's foot. */
    /** And under those at its head. */
    shade: across(
      [0, 0],
      [0, HEAD],
      [
        [0, DUSK, 0.72],
        [0.5, DUSK, 0.46],
        [1, DUSK, 0],
      ],
    ),
    dusk: across(
      [0, area.height - 130],
      [0, area.height],
      [
        [0, DUSK, 0],
        [0.55, DUSK, 0.5],
        [1, DUSK, 0.7],
      ],
    ),
  };
}

export type View = Awaited<ReturnType<typeof newView>>;

const DUSK = [16, 24, 38] as const;
const HEAD = 130;

/** Seconds until the view is open. */
export const OUTLOOK = 2.2;

/** The view, so many seconds after the last bell. The man should sit: `rest`. */
export function drawView(
  canvas: SkCanvas,
  { area, unit, far, top, near, over, dusk, shade }: View,
  climber: Climber,
  man: Man,
  time: number,
) {
  'worklet';
  const comes = smoothstep(0, 1, time);
  const rises = smoothstep(0.2, 1.7, time);
  over.setAlphaf(comes);
  canvas.save();
  // The far land comes a little nearer, as when one takes a breath.
  const zoom = 1.06 - 0.06 * smoothstep(0, OUTLOOK, time);
  canvas.translate(area.width / 2, area.height / 2);
  canvas.scale(zoom, zoom);
  canvas.translate(-area.width / 2, -area.height / 2);
  canvas.drawImageRectOptions(far.image, far.whole, far.place, FilterMode.Linear, MipmapMode.None, over);
  canvas.restore();
  canvas.save();
  canvas.translate(area.width / 2, area.height - 176 * unit + (1 - rises) * 330 * unit);
  canvas.scale(unit, unit);
  drawStill(canvas, top, near);
  putBell(man, climber.bells[2].turn, 52, 12, 1.5);
  putMan(man, climber, -22, 10, 1.32);
  drawParts(canvas, man);
  canvas.restore();
  dusk.setAlphaf(rises);
  shade.setAlphaf(comes);
  canvas.drawRect({ x: 0, y: 0, width: area.width, height: HEAD }, shade);
  canvas.drawRect({ x: 0, y: area.height - 130, width: area.width, height: 130 }, dusk);
}
