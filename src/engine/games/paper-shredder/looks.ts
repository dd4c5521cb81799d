/** The pictures of the machine, in points around the middle of its slot. */
export const HEAD = { x: 176, y: 34, width: 352, height: 172, detail: 2 };
export const FRAME = { x: 160, y: -60, width: 320, height: 270, detail: 2 };
/** What is left of one sheet, in a few kinds side by side; `ground` is where it lies. */
export const STRIPS_LAYER = { width: 232, height: 56, ground: 52, kinds: 3, detail: 2 };
/** The mouse, her feet at the origin: two steps to the right, her face between strips, and asleep. */
export const MOUSE = { x: 34, y: 40, width: 72, height: 50, detail: 3, kinds: 4 };
