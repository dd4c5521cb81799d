/** Where each thing lies in the picture of them all, in pixels, where its own 0, 0 is, and how many pixels a unit of it has. */
export const THINGS = {
  bell: { x: 0, y: 0, width: 212, height: 212, middle: [106, 168], unit: 112 },
  clapper: { x: 212, y: 0, width: 64, height: 110, middle: [32, 78], unit: 112 },
  drop: { x: 280, y: 0, width: 132, height: 212, middle: [66, 140], unit: 62 },
  spire: { x: 412, y: 0, width: 120, height: 212, middle: [60, 204], unit: 61 },
  duck: { x: 532, y: 0, width: 236, height: 212, middle: [124, 150], unit: 74 },
} as const;
export const THINGS_SIZE = { width: 768, height: 212 };
