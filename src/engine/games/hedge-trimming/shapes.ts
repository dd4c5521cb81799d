import { LEAN } from './looks';

/** A body of a bush: its middle in points from the foot of the pot (right, down, towards us), and its half axes. */
export type Blob = readonly [x: number, y: number, z: number, rx: number, ry: number, rz: number];

export const SHAPES = {
  balls: [
    [0, -160, 0, 86, 84, 86],
    [0, -286, 0, 52, 52, 52],
  ],
  hare: [
    [10, -154, 0, 78, 80, 68],
    [-26, -256, 8, 48, 46, 44],
    [-44, -322, 2, 16, 44, 15],
    [-50, -350, 2, 12, 24, 13],
    [-4, -322, -8, 16, 44, 15],
    [8, -346, -8, 13, 24, 13],
    [88, -130, 0, 24, 24, 24],
    [-44, -102, 26, 26, 20, 26],
  ],
  teapot: [
    [0, -158, 0, 90, 78, 84],
    [0, -236, 0, 50, 18, 48],
    [0, -268, 0, 19, 19, 19],
    [-96, -164, 0, 24, 20, 20],
    [-118, -192, 0, 18, 24, 17],
    [-134, -222, 0, 15, 20, 14],
    [94, -208, 0, 24, 14, 14],
    [118, -178, 0, 14, 28, 14],
    [98, -140, 0, 24, 14, 14],
  ],
  /** For a pot that turns by itself. */
  tower: [
    [0, -120, 0, 86, 34, 86],
    [0, -178, 0, 70, 31, 70],
    [0, -230, 0, 55, 28, 55],
    [0, -276, 0, 41, 24, 41],
    [0, -316, 0, 27, 21, 27],
    [0, -346, 0, 15, 15, 15],
  ],
  heart: [
    [-40, -256, 0, 54, 50, 42],
    [40, -256, 0, 54, 50, 42],
    [0, -214, 0, 66, 52, 44],
    [0, -166, 0, 44, 42, 38],
    [0, -124, 0, 24, 34, 26],
  ],
  duck: [
    [10, -146, 0, 92, 62, 66],
    [96, -190, 0, 28, 30, 24],
    [-44, -212, 0, 32, 40, 32],
    [-50, -258, 0, 42, 40, 40],
    [-100, -248, 0, 24, 12, 20],
  ],
  mushroom: [
    [0, -130, 0, 48, 52, 48],
    [0, -186, 0, 40, 40, 40],
    [0, -234, 0, 106, 34, 98],
    [0, -264, 0, 78, 36, 74],
  ],
  cat: [
    [0, -148, 0, 66, 72, 58],
    [0, -250, 6, 52, 46, 46],
    [-32, -298, 4, 15, 28, 13],
    [32, -298, 4, 15, 28, 13],
    [78, -128, 0, 20, 34, 18],
    [90, -182, 0, 15, 36, 15],
  ],
} satisfies Record<string, readonly Blob[]>;
export type Name = keyof typeof SHAPES;

export const isName = (name: unknown): name is Name => typeof name === 'string' && name in SHAPES;

/** Places along the outline of a shape, as it is seen from the front, from the pot upwards. */
export function rimOf(shape: readonly Blob[], grow: number, apart: number) {
  const ovals = shape.map(([x, y, z, rx, ry, rz]) => ({ x, y: y + LEAN * z, rx: rx + grow, ry: Math.hypot(ry, LEAN * rz) + grow }));
  return ovals.flatMap((own) => {
    const count = Math.round((2 * Math.PI * Math.hypot(own.rx, own.ry)) / Math.SQRT2 / apart);
    return Array.from({ length: count }, (_, i) => {
      const turn = (2 * Math.PI * i) / count + Math.PI / 2;
      return { x: own.x + own.rx * Math.cos(turn), y: own.y + own.ry * Math.sin(turn) };
    }).filter(
      ({ x, y }) =>
        y < -92 && !ovals.some((other) => other !== own && ((x - other.x) / other.rx) ** 2 + ((y - other.y) / other.ry) ** 2 < 0.97),
    );
  });
}

export type Spot = { x: number; y: number; z: number; nx: number; ny: number; nz: number };

/** Places all over the outside of a shape, so far from each other, with the way out at each. */
export function cover(shape: readonly Blob[], apart: number): Spot[] {
  const spots: Spot[] = [];
  for (const blob of shape) {
    const [cx, cy, cz, rx, ry, rz] = blob;
    const [a, b, c] = [rx * ry, rx * rz, ry * rz].map((one) => one ** 1.6);
    const count = Math.max(6, Math.round((4 * Math.PI * ((a + b + c) / 3) ** (1 / 1.6)) / (0.87 * apart * apart)));
    for (let i = 0; i < count; i++) {
      const high = 1 - (2 * (i + 0.5)) / count;
      const turn = i * 2.39996;
      const wide = Math.sqrt(1 - high * high);
      const [ux, uy, uz] = [wide * Math.cos(turn), high, wide * Math.sin(turn)];
      const [x, y, z] = [cx + rx * ux, cy + ry * uy, cz + rz * uz];
      const covered = shape.some(
        (other) =>
          other !== blob && ((x - other[0]) / other[3]) ** 2 + ((y - other[1]) / other[4]) ** 2 + ((z - other[2]) / other[5]) ** 2 < 0.9,
      );
      if (covered || (y > -88 && Math.hypot(x, z) < 50)) continue;
      const [nx, ny, nz] = [ux / rx, uy / ry, uz / rz];
      const long = Math.hypot(nx, ny, nz);
      spots.push({ x, y, z, nx: nx / long, ny: ny / long, nz: nz / long });
    }
  }
  return spots;
}
