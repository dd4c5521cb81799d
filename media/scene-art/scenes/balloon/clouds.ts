import type { SkCanvas } from '@shopify/react-native-skia';
import { CLOUD as CELL, HAZE, SCREEN } from '@/mini-apps/mind/balloon/pictures';
import { clouds } from '@/mini-apps/mind/balloon/skies';
import { baked, CLOUD, VEIL } from './shaders';

export function paintCloud(canvas: SkCanvas, layer: number, index: number) {
  const { x, y, s, puffs } = clouds(SCREEN.width, SCREEN.height, layer)[index];
  const { left, top, width, height, detail } = CELL;
  const heap = Array.from({ length: 5 }, (_, i) => (puffs[i] ? [(puffs[i].x - x) / s, (puffs[i].y - y) / s, puffs[i].r / s] : [0, -6, 20]));
  const uniforms = [left, top, 1 / detail, 3.7 * (9 * layer + index), ...heap.flat(), Math.min(1, 0.3 + 0.6 * s)];
  canvas.drawRect({ x: 0, y: 0, width: width * detail, height: height * detail }, baked(CLOUD, uniforms));
}

export function paintHaze(canvas: SkCanvas, night: boolean) {
  const { width, height } = HAZE;
  canvas.drawRect({ x: 0, y: 0, width, height }, baked(VEIL, [width, height, night ? 1 : 0]));
}
