import type { SkCanvas } from '@shopify/react-native-skia';
import { HEART } from '@/mini-apps/meditation/loving-kindness/heartLight';
import { ARM } from '@/mini-apps/meditation/self-compassion/arms';
import { drawArm } from './arm';
import { drawHeart } from './heart';
import { drawVeil } from './veil';

type Box = readonly [x: number, y: number, width: number, height: number];

const VEIL = 128;

const placed = ([x, y, width, height]: Box, detail: number, draw: (canvas: SkCanvas) => void) => ({
  width: Math.round(width * detail),
  height: Math.round(height * detail),
  quality: 92,
  draw(canvas: SkCanvas) {
    canvas.scale(detail, detail);
    canvas.translate(-x, -y);
    draw(canvas);
  },
});

export const pictures = {
  'heart-dark': placed(HEART, 280, (canvas) => drawHeart(canvas, 'dark')),
  'heart-light': placed(HEART, 280, (canvas) => drawHeart(canvas, 'light')),
  'arm-dark': placed(ARM, 48, (canvas) => drawArm(canvas, 'dark')),
  'arm-light': placed(ARM, 48, (canvas) => drawArm(canvas, 'light')),
  'veil-of-light': { width: VEIL, height: VEIL, quality: 90, draw: (canvas: SkCanvas) => drawVeil(canvas, VEIL) },
};
