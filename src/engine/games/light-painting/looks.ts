/** The picture of a place, in points: it stands on the lower edge of the window, and above it is only sky. */
export const LAND = { width: 412, height: 720, detail: 1.25 };

/** Where the moon stands in the sky, as parts of the window. */
export const MOON = { x: 0.2, y: 0.235, radius: 21 };

/** Who does not stay where he is has a picture of his own: the part of the land where he stood for it. */
export const SNOWMAN = { x: 196, y: 400, width: 180, height: 206, detail: 1.5 };
export const BALLOON = { x: 150, y: 320, width: 174, height: 260, detail: 1.5 };
export const SHIP = { x: 56, y: 424, width: 190, height: 140, detail: 1.5 };
export const SWAN = { x: 126, y: 526, width: 152, height: 106, detail: 2 };
/** The cat has three poses beside each other. */
export const CATS = { x: 76, y: 444, width: 260, height: 74, detail: 2 };
/** Of the big wheel, in four colours. */
export const GONDOLAS = { x: 74, y: 466, width: 264, height: 70, detail: 2 };
export const GHOST = { x: 164, y: 466, width: 84, height: 88, detail: 2.5 };
export const TRAIN = { x: 76, y: 462, width: 252, height: 50, detail: 2.5 };
export const DOLPHIN = { x: 118, y: 470, width: 168, height: 86, detail: 2 };
export const BELL = { x: 148, y: 434, width: 116, height: 124, detail: 2 };
export const ROCKET = { x: 160, y: 374, width: 106, height: 196, detail: 1.75 };
/** A sunflower looks down, to the left, and up; a cock sleeps, and crows. */
export const FLOWERS = { x: 26, y: 466, width: 362, height: 86, detail: 2 };

/** Where something in a place is seen, in points of its picture, and how many of them a step has there: right, up, and away from us. */
export function seenFrom(right: number, up: number, away: number) {
  const size = 590 / (away + 1.6);
  return { x: LAND.width / 2 + size * right, y: 435.5 - size * (up - 1.5), size };
}

type Spot = readonly [x: number, y: number, reach: number];

export type Land = {
  /** Lights that only a long exposure finds. */
  lamps: readonly Spot[];
  /** They gleam from the beginning. */
  eyes: readonly (readonly [number, number])[];
  /** What can be found there. The first one is what the place is about. Something `tall` stands so far down from its point. */
  things: readonly (readonly [name: string, x: number, y: number, reach: number, tall?: number])[];
  /** From where the sky is seen a second time. */
  mirror?: number;
};

/** For a new place a maker paints its two pictures, and here it gets a line. All in points of the picture of the land. */
export const PLACES = {
  coast: {
    lamps: [
      [286, 199, 92],
      [156, 460, 34],
    ],
    eyes: [
      [84.5, 474],
      [94.5, 474],
    ],
    things: [
      ['a lighthouse', 286, 199, 46, 240],
      ['a cat', 90, 478, 44],
      ['a hut', 156, 460, 50],
      ['a fence', 250, 520, 60],
    ],
  },
  snow: {
    lamps: [
      [138, 497, 44],
      [110, 497, 30],
    ],
    eyes: [[129, 614]],
    things: [
      ['a snowman', 286, 530, 70],
      ['a hare', 132, 612, 46],
      ['a hut', 124, 492, 50],
      ['firs', 350, 360, 80],
    ],
  },
  lake: {
    lamps: [[266, 482, 40]],
    eyes: [
      [372, 640],
      [381, 640],
    ],
    things: [
      ['a heron', 340, 520, 60],
      ['a jetty', 90, 590, 70],
      ['a boat', 230, 500, 50],
      ['an island', 290, 430, 56],
    ],
    mirror: 435,
  },
  bear: {
    lamps: [[70, 556, 54]],
    eyes: [
      [70, 318],
      [78, 318],
    ],
    things: [
      ['a nose', 272, 496, 60],
      ['a tent', 72, 550, 60],
      ['an ear', 200, 406, 50],
      ['mushrooms', 300, 620, 60],
    ],
  },
  pasture: {
    lamps: [[105, 440, 36]],
    eyes: [[127, 580]],
    things: [
      ['a balloon', 237, 400, 64, 150],
      ['a windmill', 105, 400, 56],
      ['a sheep', 92, 590, 50],
      ['a tree', 345, 400, 60],
    ],
  },
  harbour: {
    lamps: [[308, 418, 44]],
    eyes: [[304, 507]],
    things: [
      ['a ship', 110, 446, 44],
      ['a gull', 320, 515, 44],
      ['a rope', 248, 590, 50],
      ['a lifebelt', 135, 575, 50],
    ],
  },
  garden: {
    lamps: [],
    eyes: [[192, 612]],
    things: [
      ['a lantern', 277, 372, 50, 40],
      ['a bench', 122, 505, 60],
      ['a hedgehog', 226, 612, 46],
      ['tulips', 332, 590, 56],
    ],
  },
  roofs: {
    lamps: [
      [98, 382, 44],
      [66, 606, 56],
      [235, 436, 24],
    ],
    eyes: [],
    things: [
      ['a cat', 225, 482, 46],
      ['a clock', 98, 386, 56],
      ['a chimney', 329, 430, 56],
      ['an attic', 66, 600, 54],
    ],
  },
  camp: {
    lamps: [[74, 470, 46]],
    eyes: [
      [330, 434],
      [338, 434],
    ],
    things: [
      ['cold wood', 204, 596, 56],
      ['a caravan', 106, 490, 64],
      ['a cactus', 333, 440, 50],
      ['a guitar', 332, 580, 44],
    ],
  },
  fair: {
    lamps: [
      [372, 483, 44],
      [104, 505, 30],
    ],
    eyes: [],
    things: [
      ['a big wheel', 237, 300, 70, 120],
      ['a tent', 96, 450, 60],
      ['popcorn', 111, 520, 50],
      ['balloons', 298, 460, 46],
    ],
  },
  valley: {
    lamps: [[60, 392, 60]],
    eyes: [[201, 573]],
    things: [
      ['a viaduct', 206, 470, 80],
      ['a dog', 212, 598, 44],
      ['a signal', 362, 400, 50],
      ['a suitcase', 142, 608, 40],
    ],
  },
  castle: {
    lamps: [[315, 405, 34]],
    eyes: [[104, 508]],
    things: [
      ['a castle', 110, 400, 70],
      ['a well', 308, 560, 56],
      ['a raven', 122, 512, 44],
      ['a gate', 226, 455, 40],
    ],
  },
  polar: {
    lamps: [[176, 536, 40]],
    eyes: [[250, 531]],
    things: [
      ['an igloo', 106, 520, 60],
      ['penguins', 272, 565, 56],
      ['a fishing rod', 124, 610, 44],
      ['ice', 265, 463, 44],
    ],
  },
  oak: {
    lamps: [[284, 535, 26]],
    eyes: [],
    things: [
      ['an oak', 286, 420, 64],
      ['a swing', 181, 515, 44],
      ['a fox', 126, 606, 46],
      ['a little door', 287, 552, 44],
    ],
  },
  hilltop: {
    lamps: [[125, 503, 36]],
    eyes: [
      [68, 502],
      [80, 502],
    ],
    things: [
      ['a telescope', 290, 450, 50, 70],
      ['an observatory', 108, 470, 64],
      ['an owl', 74, 515, 44],
      ['a deck chair', 186, 535, 50],
    ],
  },
  sea: {
    lamps: [[359, 461, 34]],
    eyes: [],
    things: [
      ['a dolphin', 216, 500, 60],
      ['a seal', 104, 532, 50],
      ['a buoy', 350, 505, 50],
      ['a sailing boat', 142, 400, 46],
    ],
  },
  street: {
    lamps: [
      [41, 398, 44],
      [104, 511, 40],
    ],
    eyes: [],
    things: [
      ['a tall house', 206, 300, 60, 130],
      ['a bicycle', 266, 552, 50],
      ['a letter box', 362, 542, 40],
      ['a little tree', 171, 505, 36],
    ],
  },
  square: {
    lamps: [[353, 382, 50]],
    eyes: [],
    things: [
      ['a fir', 224, 330, 70, 150],
      ['a dog', 178, 565, 44],
      ['a bench', 83, 543, 50],
      ['a sledge', 343, 578, 46],
    ],
  },
  barn: {
    lamps: [],
    eyes: [],
    things: [
      ['a mouse', 177, 530, 40],
      ['a barn', 206, 380, 70],
      ['hay', 332, 515, 46],
      ['a milk can', 77, 544, 40],
    ],
  },
  pass: {
    lamps: [[306, 498, 34]],
    eyes: [],
    things: [
      ['a bell', 175, 410, 56],
      ['a cow', 346, 548, 56],
      ['a chapel', 305, 490, 36],
      ['mountains', 372, 350, 60],
    ],
  },
  patch: {
    lamps: [[64, 468, 40]],
    eyes: [],
    things: [
      ['a bean in a pot', 212, 575, 46],
      ['a scarecrow', 338, 463, 60],
      ['pumpkins', 84, 570, 54],
      ['a shed', 52, 467, 50],
    ],
  },
  launch: {
    lamps: [[69, 500, 44]],
    eyes: [],
    things: [
      ['a rocket', 265, 430, 56, 90],
      ['a bear in a helmet', 166, 545, 46],
      ['a tent', 69, 490, 56],
      ['a box of tools', 356, 572, 40],
    ],
  },
  field: {
    lamps: [[92, 508, 34]],
    eyes: [],
    things: [
      ['sunflowers', 290, 455, 70],
      ['a hen house', 92, 471, 54],
      ['a hen', 189, 578, 44],
      ['a cock', 98, 392, 34],
    ],
  },
  pond: {
    lamps: [],
    eyes: [],
    things: [
      ['frogs', 106, 560, 56],
      ['a water lily', 186, 527, 40],
      ['a duck', 324, 500, 40],
      ['a willow', 80, 415, 60],
    ],
  },
} as const satisfies Record<string, Land>;

export type PlaceName = keyof typeof PLACES;
/** In the order of the nights. */
export const NIGHTS: readonly PlaceName[] = [
  'coast',
  'snow',
  'sea',
  'pasture',
  'street',
  'roofs',
  'harbour',
  'square',
  'fair',
  'barn',
  'polar',
  'camp',
  'patch',
  'lake',
  'castle',
  'pass',
  'garden',
  'valley',
  'launch',
  'oak',
  'pond',
  'hilltop',
  'field',
  'bear',
];
/** Those that there were when films did not know yet how far somebody had come, and later, until they knew how many places there are. */
export const FIRST_NIGHTS: readonly PlaceName[] = ['coast', 'snow', 'lake', 'bear'];
export const EIGHT_NIGHTS: readonly PlaceName[] = ['coast', 'snow', 'pasture', 'lake', 'harbour', 'garden', 'hilltop', 'bear'];
export const FIFTEEN_NIGHTS: readonly PlaceName[] = [
  'coast',
  'snow',
  'pasture',
  'roofs',
  'harbour',
  'fair',
  'polar',
  'camp',
  'lake',
  'castle',
  'garden',
  'valley',
  'oak',
  'hilltop',
  'bear',
];

/** Where the snowman stands, one after another: how far from his first place, and how large. */
export const STANDS: readonly (readonly [x: number, y: number, size: number])[] = [
  [286, 604, 1],
  [228, 508, 0.5],
  [66, 680, 1.36],
];
