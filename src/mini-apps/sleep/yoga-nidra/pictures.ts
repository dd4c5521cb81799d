import { artPictures } from '@/generated/pictures';
import type { Part } from '@/kit/canvas/pictures';

/** Where the pictures of the figure stand, in its units, and how many pixels they have for each. */
export const BOXES = {
  'resting-bed': { x: -10, y: -12, width: 120, height: 264, detail: 4.5 },
  'resting-aura': { x: -10, y: -18, width: 120, height: 274, detail: 1.5 },
  'resting-body': { x: 0, y: 0, width: 100, height: 240, detail: 4.5 },
};

const part = (name: keyof typeof BOXES): Part => ({ ...BOXES[name], picture: artPictures[name] });

/** From the back to the front. */
export const PICTURES = { bed: part('resting-bed'), aura: part('resting-aura'), body: part('resting-body') };
