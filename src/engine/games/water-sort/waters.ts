import type { Colour } from '@/kit/numbers/colour';

/** Portions that a glass holds. */
export const ROOM = 4;

/** Twelve waters. What floats in each is drawn by its place in this list, so that it is known without its colour too. */
export const WATERS: readonly { name: string; mark: string; colour: Colour }[] = [
  { name: 'Red', mark: 'dots', colour: [229, 107, 120] },
  { name: 'Yellow', mark: 'rings', colour: [234, 176, 68] },
  { name: 'Teal', mark: 'upright waves', colour: [79, 174, 184] },
  { name: 'Green', mark: 'leaves', colour: [120, 174, 106] },
  { name: 'Violet', mark: 'diamonds', colour: [140, 111, 192] },
  { name: 'Blue', mark: 'level waves', colour: [78, 120, 196] },
  { name: 'Orange', mark: 'crosses', colour: [238, 141, 82] },
  { name: 'Cream', mark: 'triangles', colour: [239, 227, 208] },
  { name: 'Lime', mark: 'slanting lines', colour: [184, 204, 87] },
  { name: 'Brown', mark: 'specks', colour: [138, 90, 72] },
  { name: 'Pink', mark: 'twin dots', colour: [231, 156, 196] },
  { name: 'Navy', mark: 'squares', colour: [61, 85, 104] },
];
