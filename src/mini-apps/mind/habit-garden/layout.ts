import { clamp } from '@/kit/numbers/random';
import { type PlantKind, plantTop } from './plants';

/** How long a watering takes, when the water reaches the plant, and how long a plant that has grown sparkles. */
export const POUR_MS = 2300;
export const REACHED_MS = 1250;
export const SPARKLE_MS = 1100;

/** Where a plant stands, and how high its stem may grow. */
export type Slot = { x: number; y: number; H: number };

export const gardenHeight = (areaHeight: number) => Math.round(clamp(0.48 * areaHeight, 220, 400));

/** Until so many habits grow, the garden has all the room that their list leaves, most of it sky. */
export const FEW = 3;
/** How high the list is with all but one of them. */
const FEW_ROWS = 300;

export const youngGardenHeight = (width: number, areaHeight: number) =>
  Math.round(clamp(areaHeight - FEW_ROWS, gardenHeight(areaHeight), 1.15 * width));

/** One row of up to three; more plants stand in front of the first three. */
export function plantSlots(count: number, W: number, GH: number): Slot[] {
  if (count <= 3) return Array.from({ length: count }, (_, i) => ({ x: (W * (i + 1)) / (count + 1), y: 0.84 * GH, H: 0.56 * GH }));
  const front = Math.min(count, 6) - 3;
  return Array.from({ length: front + 3 }, (_, i) => {
    if (i < 3) return { x: W * (0.2 + 0.3 * i), y: 0.72 * GH, H: 0.42 * GH };
    const x = (W * (i - 2)) / (front + 1) + (front === 3 ? (i - 4) * 0.02 * W : 0);
    return { x, y: 0.89 * GH, H: 0.48 * GH };
  });
}

/** Where the can's rose hangs, where the water lands, and on which side the can stands: 1 is right of the plant. */
export type PourPlace = { sx: number; sy: number; gx: number; gy: number; dir: number };

export function pourPlace({ x, y, H }: Slot, kind: PlantKind, stage: number, W: number, GH: number): PourPlace {
  const dir = x > W / 2 ? -1 : 1;
  return {
    sx: x + 0.22 * H * dir,
    sy: Math.max(0.12 * GH, y - plantTop(kind, stage, H) - 6),
    gx: x + 0.06 * H * dir,
    gy: y - 0.02 * H,
    dir,
  };
}
