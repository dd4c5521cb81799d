import { hash01 } from '@/kit/numbers/random';
import type { PlantKind } from './plants';

// How the painted pictures are laid out: for the program that paints them, and for the garden that is put together from them.

/** Where a part lies on its picture, and where it belongs, in the garden's own points. */
export type Part = { left: number; top: number; width: number; height: number; y: number };

/** The garden was painted at this size; it is stretched a little for others. */
export const GARDEN = { W: 412, GH: 340, detail: 2.4 };
const { W, GH } = GARDEN;
/** One picture for each time of day: the land, the grass and the plank before it, and three clouds. */
export const LAND: Part = { left: 0, top: 0.26 * GH, width: W, height: 0.74 * GH, y: 0 };
export const FRONT: Part = { left: 0, top: 0.82 * GH, width: W, height: 0.18 * GH, y: 256 };
export const CLOUD: Part = { left: -30, top: -40, width: 110, height: 66, y: 322 };
export const SHEET_HEIGHT = 390;

/** Plants are painted with stems that grow to this height. Around them is room for leaves, in parts of it. */
export const STEM = { H: 200, detail: 2.8 };
export const ROOM = { side: 0.42, above: 0.16, below: 0.05 };

/** A plant in its pot, 1.15 times as high as wide. */
export const POTTED = { width: 64, height: 73.6, detail: 4 };

export type Look = { kind: PlantKind; stage: number; thirsty: boolean };

/** Seeds are all alike, and are never thirsty. */
export const pictureOf = ({ kind, stage, thirsty }: Look) =>
  stage <= 0 ? ('seed' as const) : (`${kind}-${stage as 1 | 2 | 3 | 4 | 5}${thirsty ? '-thirsty' : ''}` as const);

/** A number from -1 to 1 that is always the same for `n`. */
export const wobble = (n: number) => 2 * hash01(n) - 1;

/** Where a small thing lies on its picture, how much larger it was painted there, and where it belongs, seen from its own middle. */
export type Thing = { x: number; y: number; left: number; top: number; width: number; height: number; size: number };

export const WATERING = {
  width: 172,
  height: 78,
  detail: 3,
  can: { x: 0, y: 0, left: -12, top: -44, width: 112, height: 78, size: 1 },
  drop: { x: 114, y: 0, left: -3, top: -6, width: 6, height: 12, size: 2 },
  star: { x: 128, y: 0, left: -2, top: -2, width: 4, height: 4, size: 10 },
} satisfies Record<string, Thing | number>;

/** Soil in the measure of the plants, the dry row above the wet one: a mound, and the crumbs against feet of three breadths. */
const feet = [0.04, 0.07, 0.16].map((reach, i) => ({ reach, x: 100 + 84 * i, left: -40, top: -6, width: 80, height: 20 }));
export type SoilPart = Pick<Thing, 'x' | 'left' | 'top' | 'width' | 'height'>;
export const SOIL = { width: 352, height: 68, mound: { x: 0, left: -48, top: -14, width: 96, height: 30 }, feet };
/** Which of these feet a plant has. */
export const FOOT: Record<PlantKind, number> = { sunflower: 0, tulip: 0, lavender: 1, daisy: 0, rose: 0, cactus: 2 };
