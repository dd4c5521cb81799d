/** Lines that a finger has left in the dust, in the car's own points. */
type Line = readonly (readonly [x: number, y: number])[];

export type CarKind = {
  name: string;
  /** What becomes of the red in its picture: its share of red, green and blue. */
  tint: readonly [number, number, number];
  /** What came to light at its back. Only letters that are the same in a mirror. */
  plate: string;
  /** How much mud has splashed up, from 0 to 1. */
  mud: number;
  written: readonly Line[];
  /** Snow lies on it. */
  snow?: boolean;
  begins: string;
  says: string;
};

/** An arc on the bonnet, which is seen aslant: from one share of a turn to another. */
const arc = (x: number, y: number, rx: number, ry: number, from: number, to: number): Line =>
  Array.from({ length: 13 }, (_, n) => {
    const way = 2 * Math.PI * (from + ((to - from) * n) / 12);
    return [x + rx * Math.cos(way), y + ry * Math.sin(way)] as const;
  });

const heart = (x: number, y: number, size: number): Line =>
  Array.from({ length: 25 }, (_, n) => {
    const way = (n / 24) * 2 * Math.PI;
    const [u, v] = [16 * Math.sin(way) ** 3, 13 * Math.cos(way) - 5 * Math.cos(2 * way) - 2 * Math.cos(3 * way) - Math.cos(4 * way)];
    return [x + (size * u) / 16, y - (0.8 * size * v) / 16] as const;
  });

export const CARS: readonly CarKind[] = [
  {
    name: 'the small red car',
    tint: [1, 0, 0],
    plate: 'TOOT',
    mud: 0.5,
    written: [],
    begins: 'Heap some foam on it.',
    says: 'It said thank you. Cars rarely do.',
  },
  {
    name: 'the taxi from the desert',
    tint: [-0.3, -0.28, -0.2],
    plate: 'OTTO',
    mud: 0.34,
    written: [arc(282, 180, 3, 3, 0, 1), arc(318, 183, 3, 3, 0, 1), arc(299, 190, 28, 16, 0.06, 0.46)],
    begins: 'Somebody has left you a smile.',
    says: 'It goes back into the desert. Of course.',
  },
  {
    name: 'the car from the ski hut',
    tint: [-0.15, 0.42, 1.02],
    plate: 'AHA',
    mud: 0.42,
    written: [],
    snow: true,
    begins: 'The snow goes first. Bare hands will do.',
    says: 'Somewhere it is snowing again.',
  },
  {
    name: 'the honeymoon car',
    tint: [0.1, 0.6, 0.42],
    plate: 'XOX',
    mud: 0.62,
    written: [heart(282, 190, 17), heart(322, 195, 12)],
    begins: 'They took the field path.',
    says: 'They asked which way the sea is.',
  },
];

export const carAt = (round: number) => CARS[round % CARS.length];
