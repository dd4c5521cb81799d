import { BlurStyle, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, type Point, type Stop } from '@/kit/canvas/brush';
import { pathOf } from '@/mini-apps/meditation/guided/body/fists';

type Gradient = ({ from: Point; to: Point } | { centre: Point; radius: number }) & { stops: readonly Stop[] };

type Layer = {
  /** By the names of their paths. */
  path: string | readonly string[];
  clip?: string;
  /** A colour or the name of a gradient. */
  fill?: string;
  stroke?: string;
  width?: number;
  opacity?: number;
  /** The opacity on a light page. */
  byDay?: number;
  blur?: number;
};

export type FigureData = {
  gradients: Readonly<Record<string, Gradient>>;
  /** On a light page they replace their namesakes. */
  gradientsByDay: Readonly<Record<string, Gradient>>;
  /** From the back to the front. */
  layers: readonly Layer[];
  paths: Readonly<Record<string, string>>;
};

/** Draws a figure in its own units. */
export function drawFigure(canvas: SkCanvas, { gradients, gradientsByDay, layers, paths }: FigureData, day: boolean) {
  const lights = day ? { ...gradients, ...gradientsByDay } : gradients;
  for (const { path, clip, stroke, width = 1, blur, ...layer } of layers) {
    const opacity = (day ? layer.byDay : undefined) ?? layer.opacity;
    const light = lights[layer.fill ?? ''];
    const paint = light ? graded(light, blur) : stroke ? line(stroke, width, opacity, blur) : fill(layer.fill ?? '', opacity, blur);
    const draw = () => {
      for (const name of [path].flat()) canvas.drawPath(pathOf(paths[name]), paint);
    };
    if (clip) inside(canvas, pathOf(paths[clip]), draw);
    else draw();
  }
}

function graded(light: Gradient, blur = 0) {
  const paint = 'from' in light ? across(light.from, light.to, light.stops) : around(light.centre, light.radius, light.stops);
  if (blur) paint.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, blur, true));
  return paint;
}
