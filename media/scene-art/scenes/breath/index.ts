import type { SkCanvas } from '@shopify/react-native-skia';
import { BOX } from '@/mini-apps/breathing/viz/parts';
import { drawBeat, drawBee, drawWings } from './bee';
import { drawFigure } from './draw';
import { FACE } from './face';
import { RING_FINGER, THUMB } from './fingers';
import { drawHeart, drawPetals, INNER, OUTER } from './flower';
import { EMPTY, FULL } from './lungs';

const DRAWINGS: Record<keyof typeof BOX, (canvas: SkCanvas) => void> = {
  'breath-face': (canvas) => drawFigure(canvas, FACE),
  'breath-thumb': (canvas) => drawFigure(canvas, THUMB),
  'breath-finger': (canvas) => drawFigure(canvas, RING_FINGER),
  'breath-lungs': (canvas) => drawFigure(canvas, EMPTY),
  'breath-lungs-full': (canvas) => drawFigure(canvas, FULL),
  'daisy-outer': (canvas) => drawPetals(canvas, OUTER),
  'daisy-inner': (canvas) => drawPetals(canvas, INNER),
  'daisy-heart': drawHeart,
  bee: drawBee,
  'bee-wings': drawWings,
  'bee-wings-beating': drawBeat,
};

const placed = ([name, draw]: [string, (canvas: SkCanvas) => void]) => {
  const { x, y, width, height, detail } = BOX[name as keyof typeof BOX];
  const picture = {
    width: width * detail,
    height: height * detail,
    quality: 90,
    draw(canvas: SkCanvas) {
      canvas.scale(detail, detail);
      canvas.translate(-x, -y);
      draw(canvas);
    },
  };
  return [name, picture] as const;
};

export const pictures = Object.fromEntries(Object.entries(DRAWINGS).map(placed));
