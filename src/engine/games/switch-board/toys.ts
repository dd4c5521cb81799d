/** What stands in the window of the big plate, in a picture of its own: how wide and high each toy is, in units. */
const TOYS = {
  /** Runs on its rails from left to right. */
  engine: { width: 60, height: 42 },
  apples: { width: 46, height: 36 },
  fir: { width: 46, height: 46 },
  snail: { width: 46, height: 40 },
  house: { width: 40, height: 46 },
  /** A fan on its foot, what turns in it, and the wires before that. */
  stand: { width: 40, height: 40 },
  rotor: { width: 60, height: 60 },
  cage: { width: 72, height: 72 },
  stone: { width: 26, height: 18 },
  shade: { width: 70, height: 40 },
} as const;

export type Toy = keyof typeof TOYS;
export const TOY_NAMES = Object.keys(TOYS) as Toy[];

/** Pixels for each unit. */
export const TOY_DETAIL = 3;
const SHEET_WIDTH = 620;
const MARGIN = 4;

/** Where each toy stands in the picture, in pixels. */
export function placeToys() {
  let [x, y, row] = [0, 0, 0];
  const places = {} as Record<Toy, { x: number; y: number; width: number; height: number }>;
  for (const name of TOY_NAMES) {
    const [width, height] = [TOYS[name].width * TOY_DETAIL, TOYS[name].height * TOY_DETAIL];
    if (x + width > SHEET_WIDTH) [x, y, row] = [0, y + row + MARGIN, 0];
    places[name] = { x, y, width, height };
    x += width + MARGIN;
    row = Math.max(row, height);
  }
  return { places, width: SHEET_WIDTH, height: y + row };
}
