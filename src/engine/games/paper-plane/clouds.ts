/** The shipped picture of the clouds, one below the other, in pixels. */
export const CLOUD = { width: 400, height: 240, detail: 56 };

/** Clouds of clay balls: where each is, and how large. */
export const CLOUDS: readonly (readonly (readonly [x: number, y: number, z: number, r: number])[])[] = [
  [
    [-2.1, -0.35, 0, 0.85],
    [-0.75, 0.35, 0, 1.22],
    [0.75, 0.1, 0.2, 1],
    [0.1, -0.75, 0.35, 0.82],
    [2.2, -0.42, 0, 0.72],
    [1.5, -0.2, 0, 0.62],
  ],
  [
    [-2.2, -0.3, 0, 0.62],
    [-1.1, 0.05, 0.1, 0.98],
    [0.5, 0.55, 0, 1.1],
    [1.5, -0.2, 0.3, 0.92],
    [0.1, -0.55, 0.4, 0.8],
    [2.6, -0.5, 0, 0.5],
  ],
  [
    [-1.5, -0.1, 0, 0.7],
    [-0.2, 0.15, 0.2, 0.95],
    [1.2, -0.15, 0, 0.72],
    [2, -0.3, 0, 0.42],
  ],
];
