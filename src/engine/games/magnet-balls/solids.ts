/** What sixty beads can be. A bead is 1 wide; y goes up; the first lies at the bottom, and the last one, the red one, on top. */
type Spot = readonly [x: number, y: number, z: number];
export type Solid = {
  name: string;
  /** x, y and z of each bead by turns. */
  spots: number[];
  /** For each bead, those that it touches. */
  touching: number[][];
  /** How far the outermost bead's middle is from the middle of all. */
  reach: number;
};

const TURN = 2 * Math.PI;
const range = (count: number) => Array.from({ length: count }, (_, n) => n);

const ring = (count: number, high: number, radius = 0.5 / Math.sin(Math.PI / count), turn = 0): Spot[] =>
  range(count).map((n) => {
    const at = turn + (TURN * n) / count;
    return [radius * Math.cos(at), high, radius * Math.sin(at)];
  });

/** The border of a square of beads. */
const frame = (side: number, high: number): Spot[] => {
  const last = side - 1;
  return range(last).flatMap((n): Spot[] => {
    const [a, b] = [n - last / 2, last / 2];
    return [
      [a, high, -b],
      [b, high, a],
      [-a, high, b],
      [-b, high, -a],
    ];
  });
};

/** Sets beads along a closed line, each touching the next: the line grows until they fit. */
function strung(count: number, line: (t: number) => readonly [number, number]): [number, number][] {
  const fine = 1200;
  const points = range(fine + 1).map((n) => line(n / fine));
  const ways = [0];
  for (let n = 1; n <= fine; n++) ways.push(ways[n - 1] + Math.hypot(points[n][0] - points[n - 1][0], points[n][1] - points[n - 1][1]));
  const scale = (1.03 * count) / ways[fine];
  return range(count).map((n) => {
    const [x, y] = points[ways.findIndex((way) => way >= (ways[fine] * n) / count)];
    return [scale * x, scale * y];
  });
}

/** An outline that stands upright, two beads thick. */
const cut = (line: (t: number) => readonly [number, number]): Spot[] =>
  strung(30, line).flatMap(([x, y]): Spot[] => [
    [x, y, -0.5],
    [x, y, 0.5],
  ]);

function cube(): Spot[] {
  const hidden = ['1,1,1', '2,1,2', '1,2,2', '2,2,1'];
  return range(64)
    .map((n) => [n % 4, Math.floor(n / 16), Math.floor(n / 4) % 4])
    .filter((spot) => !hidden.includes(String(spot)))
    .map(([x, y, z]): Spot => [x, y, z]);
}

/** Twelve fives and twenty sixes, as a football is sewn. */
function ball(): Spot[] {
  const gold = (1 + Math.sqrt(5)) / 2;
  const kinds = [
    [0, 1, 3 * gold],
    [1, 2 + gold, 2 * gold],
    [gold, 2, 2 * gold + 1],
  ];
  const spots = new Map<string, Spot>();
  for (const kind of kinds) {
    for (let signs = 0; signs < 8; signs++) {
      const [a, b, c] = kind.map((part, n) => (signs & (1 << n) ? -part / 2 : part / 2));
      for (const spot of [[a, b, c] as Spot, [b, c, a] as Spot, [c, a, b] as Spot]) {
        spots.set(spot.map((part) => (part + 0).toFixed(2).replace('-0.00', '0.00')).join(), spot);
      }
    }
  }
  return [...spots.values()];
}

const petal = (t: number) => [1.35 + 1.35 * Math.cos(TURN * t), 0.8 * Math.sin(TURN * t)] as const;

/** Six arms around a ring, upright. */
const armed = (arm: readonly (readonly [number, number])[]): Spot[] => [
  ...ring(6, 0).map(([x, , y]): Spot => [x, y, 0]),
  ...range(6).flatMap((n) => {
    const [cos, sin] = [Math.cos((TURN * n) / 6), Math.sin((TURN * n) / 6)];
    return arm.map(([x, y]): Spot => [x * cos - y * sin, x * sin + y * cos, 0]);
  }),
];

const flower = () => armed(strung(9, petal).map(([x, y]) => [x + 1.55, y]));

const SPRIG = [2, 3, 4, 5, 6].map((x) => [x, 0] as const);
const TWIGS = [-1, 1].flatMap((side) => [[3.5, 0.87 * side] as const, [4, 1.73 * side] as const]);
const snowflake = () => armed([...SPRIG, ...TWIGS]);

const star = (t: number) => {
  const point = 10 * t;
  const [from, part] = [Math.floor(point), point % 1];
  const corner = (n: number) => {
    const far = n % 2 ? 0.5 : 1;
    return [far * Math.sin((TURN * n) / 10), far * Math.cos((TURN * n) / 10)];
  };
  const [a, b] = [corner(from), corner(from + 1)];
  return [a[0] + part * (b[0] - a[0]), a[1] + part * (b[1] - a[1])] as const;
};

const heart = (t: number) => {
  const a = TURN * t;
  return [16 * Math.sin(a) ** 3, 13 * Math.cos(a) - 5 * Math.cos(2 * a) - 2 * Math.cos(3 * a) - Math.cos(4 * a)] as const;
};

/** A thread of beads that winds up to a tip. */
function shell(): Spot[] {
  let [turn, radius, high] = [0, 3.42, 0];
  return range(60).map((): Spot => {
    const spot: Spot = [radius * Math.cos(turn), high, radius * Math.sin(turn)];
    const by = 1 / Math.max(0.5, radius);
    turn += by;
    radius = Math.max(0, radius - (0.6 * by) / TURN);
    high += (0.82 * by) / TURN;
    return spot;
  });
}

/** Three threads that are twisted into a ring. */
const wreath = (): Spot[] =>
  range(20).flatMap((n) =>
    range(3).map((k): Spot => {
      const [around, over] = [(TURN * n) / 20, TURN * (k / 3 + n / 10)];
      const out = 3.5 + 0.6 * Math.cos(over);
      return [out * Math.cos(around), 0.6 * Math.sin(over), out * Math.sin(around)];
    }),
  );

const SHAPES: Record<string, () => Spot[]> = {
  cube,
  pyramid: () => [6, 5, 4, 3, 2].flatMap((side, n) => frame(side, 0.71 * n)),
  ball,
  flower,
  tower: () => range(10).flatMap((n) => ring(6, 0.87 * n, 1, (n * TURN) / 12)),
  star: () => cut(star),
  wreath,
  heart: () => cut(heart),
  crown: () => [
    ...ring(15, 0),
    ...ring(15, 0.87, undefined, TURN / 30),
    ...range(3).flatMap((n) => ring(10, 1.75 + 0.9 * n, 2.42 + 0.22 * n)),
  ],
  snowflake,
  mushroom: () => [
    ...range(4).flatMap((n) => ring(6, 0.87 * n, 1, 0.52 * n)),
    ...ring(16, 3.2),
    ...ring(12, 3.95),
    ...ring(7, 4.55),
    [0, 5, 0],
  ],
  shell,
};
export const SOLIDS = Object.keys(SHAPES);

/** Layer by layer, and in each one around: so a thread is wound up. */
const woundUp = (spots: readonly Spot[]) =>
  [...spots].sort(([ax, ay, az], [bx, by, bz]) => Math.round(1.6 * ay) - Math.round(1.6 * by) || Math.atan2(az, ax) - Math.atan2(bz, bx));

export function solidAt(n: number): Solid {
  const name = SOLIDS[n % SOLIDS.length];
  const made = SHAPES[name]();
  const spots = name === 'shell' ? made : woundUp(made);
  const middle = [0, 1, 2].map((c) => spots.reduce((sum, spot) => sum + spot[c], 0) / spots.length);
  const centred = spots.map((spot) => spot.map((part, c) => part - middle[c]));
  const away = (a: number[], b: number[]) => Math.hypot(a[0] - b[0], a[1] - b[1], a[2] - b[2]);
  return {
    name,
    spots: centred.flat(),
    touching: centred.map((spot, n) => range(centred.length).filter((m) => m !== n && away(spot, centred[m]) < 1.12)),
    reach: Math.max(...centred.map((spot) => Math.hypot(...spot))),
  };
}

/** As it lies flat on the ground, from the front or from above, where one sees more of it: one bead for each place, x and y by turns. */
export function shadowOf({ spots }: Solid) {
  const [front, above] = [1, 2].map((up) => {
    const places: number[][] = [];
    for (let n = 0; n < spots.length; n += 3) {
      const [x, y] = [spots[n], spots[n + up]];
      if (places.every(([a, b]) => Math.hypot(a - x, b - y) > 0.95)) places.push([x, y]);
    }
    return places.slice(0, 44).flat();
  });
  return above.length > front.length ? above : front;
}
