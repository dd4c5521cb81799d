import { artPictures } from '@/generated/pictures';
import { loadImage } from '@/kit/canvas/paint';
import type { Still } from '@/kit/canvas/still';
import { asStill } from '../lights/veil';
import { SENSES } from './senses';

/** Where the pictures stand, left, top, width and height: a petal is one unit long with its base at (0, 0), the heart has a radius of one. */
export const PETAL = [-0.36, -1.08, 0.72, 1.16] as const;
export const HEART = [-1.3, -1.3, 2.6, 2.6] as const;

export type FlowerArt = { petals: Still[]; empty: Still; heart: Still };

async function loadFlower(mode: 'dark' | 'light'): Promise<FlowerArt> {
  const [empty, heart, ...petals] = await Promise.all([
    loadImage(artPictures[`petal-empty-${mode}`]),
    loadImage(artPictures['petal-heart']),
    ...SENSES.map(({ verb }) => loadImage(artPictures[`petal-${verb}`])),
  ]);
  return { petals: petals.map((petal) => asStill(petal, ...PETAL)), empty: asStill(empty, ...PETAL), heart: asStill(heart, ...HEART) };
}

export const loadDark = () => loadFlower('dark');
export const loadLight = () => loadFlower('light');

export function freeFlower({ petals, empty, heart }: FlowerArt) {
  'worklet';
  for (const { image } of [...petals, empty, heart]) image.dispose();
}
