// How the painted pictures are laid out: for the program that paints them, and for the scene that is put together from them.

/** The scene whose measures the pictures have, in points. */
export const PAINTED = { width: 412, height: 700 };

/** A picture on a sheet, in pixels. */
export type Cell = { x: number; y: number; width: number; height: number };

/** So that no picture sees its neighbour. */
const GAP = 4;

type Sizes<Name extends string> = Record<Name, readonly [width: number, height: number]>;

/** Puts pictures of one sheet below one another. Their sizes are in points. */
function stack<Name extends string>(sizes: Sizes<Name>, detail: number) {
  let y = 0;
  const cells = {} as Record<Name, Cell>;
  for (const name of Object.keys(sizes) as Name[]) {
    const [width, height] = sizes[name].map((size) => Math.ceil(size * detail));
    cells[name] = { x: 0, y, width, height };
    y += height + GAP;
  }
  return { detail, cells, width: Math.max(...Object.values<Cell>(cells).map(({ width }) => width)), height: y };
}

/**
 * The room in parts that reach as high as the tallest phone needs: `above` the mantel, the `wall` beside the fire, the `inside` of the
 * firebox, the `hearth` and the `mantel`. One sheet has them in the dark, another only the light of a white fire.
 */
export const ROOM_SHEET = stack({ above: [412, 200], wall: [412, 460], inside: [338, 430], hearth: [412, 162], mantel: [396, 28] }, 2);

export const LOG_LOOKS = 4;
/** How much wider and higher than a log its picture is: there is room for its shadow. */
export const LOG_ROOM = { x: 1.08, y: 1.6 };

/** The bed of coals, in points at scale 1, and how much of it lies above the grate. */
export const BED = { width: 264, height: 36, above: 22 };
/** The coals glow in so many groups, each at its own pace. */
export const BED_GLOWS = 4;

/** Heights of the candles on the mantel, in points at scale 1. There is room for the wick above and at the sides. */
export const CANDLES = [44, 30, 38];
export const CANDLE_BOX = { width: 19, above: 8, below: 2 };

/** Where the picture of an andiron lies around its place on the grate, and the height of the bar between two of them. */
export const ANDIRON = { left: -8, top: -32, width: 16, height: 45 };
export const BAR = { top: 2, height: 8 };

const LOG = [168, 44] as const;
const COALS = [BED.width, BED.height] as const;
const SHARP = 3;

/** `log0`, `log1` … */
const each = (name: string, sizes: readonly (readonly [number, number])[]): Sizes<string> =>
  Object.fromEntries(sizes.map((size, i) => [`${name}${i}`, size]));
const looks = Array.from({ length: LOG_LOOKS }, () => LOG);
const candles = CANDLES.map((height) => [CANDLE_BOX.width, height + CANDLE_BOX.above + CANDLE_BOX.below] as const);

/** Logs as they grew and as charcoal, the bed of coals black and under ash, the irons, and candles with the light that shines through them. */
export const THINGS_SHEET = stack<string>(
  {
    ...each('log', looks),
    ...each('charcoal', looks),
    ...{ black: COALS, ash: COALS },
    ...{ andiron: [ANDIRON.width, ANDIRON.height], bar: [240, BAR.height], flame: [18, 20] },
    ...each('candle', candles),
    ...each('shine', candles),
  },
  SHARP,
);

/** What glows on logs and coals. It has no colours: red is dim glow, green is bright and blue the palest. */
export const GLOW_SHEET = stack<string>(
  { ...each('vein', looks), ...each('belly', looks), ...each('bed', Array(BED_GLOWS).fill(COALS)) },
  SHARP,
);

/** Moving air, on a tile that repeats. A place in it is counted in cells. */
export const SMOKE = { pixels: 256, cells: 16 };
