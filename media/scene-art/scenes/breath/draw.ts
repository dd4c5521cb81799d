import { BlurStyle, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, fill, inside, type Point, type Stop, shape, stroke } from '@/kit/canvas/brush';

type Gradient = ({ from: Point; to: Point } | { centre: Point; radius: number }) & { stops: readonly Stop[] };

export type Layer = {
  /** By the names of their paths. */
  path: string | readonly string[];
  clip?: string;
  /** A colour or the name of a gradient, for an area or for a line. */
  fill?: string;
  stroke?: string;
  width?: number;
  opacity?: number;
  blur?: number;
  offset?: Point;
};

export type FigureData = {
  gradients: Readonly<Record<string, Gradient>>;
  /** From the back to the front. */
  layers: readonly Layer[];
  paths: Readonly<Record<string, string>>;
};

/** Draws a figure in its own units. */
export function drawFigure(canvas: SkCanvas, { gradients, layers, paths }: FigureData) {
  for (const layer of layers) {
    const draw = () => {
      for (const name of [layer.path].flat()) canvas.drawPath(shape(paths[name]), paintOf(layer, gradients));
    };
    canvas.save();
    canvas.translate(...(layer.offset ?? [0, 0]));
    if (layer.clip) inside(canvas, shape(paths[layer.clip]), draw);
    else draw();
    canvas.restore();
  }
}

function paintOf({ fill: area, stroke: edge, width = 1, opacity = 1, blur }: Layer, gradients: FigureData['gradients']) {
  const colour = area ?? edge ?? '';
  const light = gradients[colour];
  const paint = !light
    ? fill(colour, opacity)
    : 'from' in light
      ? across(light.from, light.to, light.stops)
      : around(light.centre, light.radius, light.stops);
  if (light) paint.setAlphaf(opacity);
  if (edge) stroke(paint, width);
  if (blur) paint.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, blur, true));
  return paint;
}
