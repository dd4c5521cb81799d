import type { SkCanvas } from '@shopify/react-native-skia';

/** A part of a scene, in its own points, and how many pixels each of them gets. */
export type Part = { x?: number; y?: number; width: number; height: number; detail: number };

/** A picture for the maker that is drawn in the scene's own points. */
export const pictureOf = ({ x = 0, y = 0, width, height, detail }: Part, quality: number, draw: (canvas: SkCanvas) => void) => ({
  width: Math.round(width * detail),
  height: Math.round(height * detail),
  quality,
  draw(canvas: SkCanvas) {
    canvas.scale(detail, detail);
    canvas.translate(-x, -y);
    draw(canvas);
  },
});
