import type { Colour } from '@/kit/numbers/colour';

/** The columns in the picture of the domes: how far the fold has run that turns one inside out. */
export const BUCKLED = [0, 0.4, 0.62, 0.8, 0.92, 1];

/** Half a side of each, in radii of its dome: around it there is room for its lip, which melts into the board. */
export const REACH = 1.34;
export const LIP = 1.06;

/** The silicones, in the order of their numbers. */
export const SILICONE: readonly Colour[] = [
  [246, 146, 152],
  [247, 195, 108],
  [148, 220, 166],
  [136, 176, 236],
  [188, 160, 228],
  [246, 238, 224],
  [74, 82, 118],
];

/** The pictures of the boards, in their order; from behind most look the same. */
export const BOARD_PICTURES = [
  ['pop-square', 'pop-square'],
  ['pop-fish', 'pop-fish-back'],
  ['pop-cloud', 'pop-cloud-back'],
  ['pop-rainbow', 'pop-rainbow'],
  ['pop-flower', 'pop-flower'],
  ['pop-ring', 'pop-ring'],
] as const;

/** What lies side by side in the pictures of the waiting boards and of all shadows: which board, and whether its back. */
export const ROW_LOOKS = BOARD_PICTURES.flatMap(([front, back], n) =>
  back === front
    ? [[n, 0]]
    : [
        [n, 0],
        [n, 1],
      ],
);
export const WAITING_SIDE = 168;
/** How much of its front side one sees of a board, in its widths. */
export const FRONT = 0.018;

/** Shadows are soft: so few pixels across a board are enough. */
export const SHADOW_SIDE = 128;
/** How far a shadow reaches around its board, in the same pixels. */
export const SPREAD = 16;
