import { Picture } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { hash01 } from '../numbers/random';
import { dot, drawDots, makeDots, putDot } from './dots';
import { record } from './still';

type StarsProps = { width: number; height: number; count?: number; color?: string; top?: number; bottom?: number; seed?: number };

/** Near, far and bright stars. */
const SKY = [
  { opacity: 0.6, shine: 0 },
  { opacity: 0.35, shine: 0 },
  { opacity: 0.7, shine: 1.6 },
];
const STAR = 1.5;

/** A still night sky between two shares of the height. */
export function Stars({ width, height, count = 70, color = '#FFFFFF', top = 0, bottom = 1, seed = 1 }: StarsProps) {
  const sky = useMemo(() => {
    const layers: { x: number; y: number; r: number }[][] = [[], [], []];
    for (let i = 0; i < count; i++) {
      const bright = i % 11 === 0;
      layers[bright ? 2 : i % 2 ? 0 : 1].push({
        x: hash01(3 * i + seed) * width,
        y: (top + hash01(7 * i + 11 * seed) * (bottom - top)) * height,
        r: 0.5 + 1.1 * hash01(13 * i + seed) + (bright ? 0.8 : 0),
      });
    }
    return record((canvas) => {
      for (const [layer, { opacity, shine }] of SKY.entries()) {
        const stars = makeDots(layers[layer].length, STAR, opacity, dot(color, STAR, shine));
        for (const [i, { x, y, r }] of layers[layer].entries()) putDot(stars.places[i], x, y, r, STAR);
        drawDots(canvas, stars);
      }
    });
  }, [width, height, count, color, top, bottom, seed]);
  return <Picture picture={sky} />;
}
