/** Shapes of shadows, kept as the distance to their edge: so one melts into the other. In points from the middle of the shelf. */
export const SHAPES = { left: -150, top: -210, width: 300, height: 225, detail: 0.64, columns: 4, reach: 24 };
export const SHADOWS = [
  'things',
  'ship',
  'dragon',
  'hut',
  'whale',
  'swan',
  'castle',
  'elephant',
  'lighthouse',
  'hare',
  'train',
  'owl',
  'balloon',
  'windmill',
  'snail',
  'giraffe',
  'turtle',
  'bear',
  'rooster',
  'mushroom',
  'fox',
  'octopus',
  'cyclist',
  'teapot',
  'umbrella',
  'tree',
  'camel',
  'crab',
  'snowman',
  'rocket',
  'dinosaur',
  'penguin',
  'jellyfish',
  'bridge',
  'cake',
  'pineapple',
  'fish',
  'dachshund',
  'piano',
  'flamingo',
  'snake',
  'cat',
] as const;
/** The things' own shadows are the first; the cat comes last, by moonlight. */
export const CAT = SHADOWS.length - 1;
/** How high each is in its middle, in the order above: there somebody else can stand, or sit. */
export const TOPS: readonly number[] = [
  60, 168, 114, 164, 95, 100, 164, 118, 172, 94, 183, 170, 199, 120, 132, 107, 110, 113, 104, 179, 80, 184, 162, 127, 187, 190, 97, 100,
  206, 190, 128, 167, 197, 97, 149, 154, 140, 74, 88, 120, 26, 128,
];
/** So much of their size the things have in their own picture. */
export const THROWN = 0.82;

/** The shelf with its things, four times below each other: in the evening light, and in that of lamps on its left, above it, and on its right. */
export const SHELF = { left: -178, top: -128, width: 356, height: 160, detail: 2 };
/** A bulb around the middle of its glass: dark and lit, side by side. */
export const BULB = { left: -30, top: -68, width: 60, height: 100, detail: 3, radius: 25 };

/** What the wall has of light when all lamps are out, and the day has gone too. */
export const NIGHT = [0.17, 0.165, 0.26] as const;
