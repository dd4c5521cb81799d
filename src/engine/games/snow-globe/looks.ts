/** The globe in its own points: 0, 0 is the middle of its ground, up is negative. The maker and the game share these. */

/** The glass: its radius, and how high its middle is above the snow. */
export const GLOBE = { radius: 180, up: 112 };
/** How far the snow reaches. */
export const GROUND = 138;

/** How far one looks down on it: the sine of the angle. */
export const LEAN = 0.28;

/** What the shipped pictures show, and how many pixels each point gets. */
export const STAND = { x: -290, y: -60, width: 580, height: 330, detail: 1.5 };
/** Where the table and the foot of the globe are in it: all around them is empty, and would be drawn for nothing. */
export const TABLE = { x: -290, y: 52, width: 580, height: 218 };
export const FOOT = { x: -168, y: -40, width: 336, height: 220 };
export const GLASS = { x: -184, y: -300, width: 368, height: 368, detail: 1 };
export const KEY = { x: -34, y: -20, width: 68, height: 40, detail: 3 };
/** The middle of the key, below the snow. */
export const KEY_AT = 110;

/** Each house is shown from all sides; one sheet holds its walls, its snow and its windows. */
export const HOUSE = { x: -62, y: -128, width: 124, height: 158, detail: 1.5, turns: 24, inRow: 6 };

/** Things that look alike from all sides, each in a box of its own around the middle of its foot. */
export const THING = { x: -40, y: -122, width: 80, height: 140, detail: 1.5 };
export const THINGS = ['fir', 'small fir', 'lantern', 'post', 'bird', 'well'] as const;
export type Thing = (typeof THINGS)[number];

/** Whoever has a front is shown from so many sides. */
export const FOLK = { x: -26, y: -64, width: 52, height: 76, detail: 1.25, turns: 12 };
export const SHAPES_OF_FOLK = ['snowman', 'robbed', 'sledge', 'hare', 'thief', 'leaping', 'fox', 'curled', 'walker'] as const;
export type Folk = (typeof SHAPES_OF_FOLK)[number];

/** From the village into the picture, for a turn: across, down, and how far behind the middle. */
export function seen(x: number, y: number, z: number, cos: number, sin: number) {
  'worklet';
  const behind = x * sin + z * cos;
  return [x * cos - z * sin, -0.96 * y - LEAN * behind, behind] as const;
}
