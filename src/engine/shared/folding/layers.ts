export type Point = { x: number; y: number };

/** Takes the flat cloth's own points to the table's: x' = ax + cy + e, y' = bx + dy + f. */
export type Place = readonly [a: number, b: number, c: number, d: number, e: number, f: number];

/** One thickness of cloth on the table: its outline in the flat cloth's own points (x, y, x, y …), and how it lies. */
export type Layer = { points: readonly number[]; place: Place; back: boolean };

/** A line across the table: what lies further than `far` along its normal is laid over. */
export type Crease = { nx: number; ny: number; far: number };

export const layFlat = (outline: readonly number[]): Layer => {
  'worklet';
  return { points: outline, place: [1, 0, 0, 1, 0, 0], back: false };
};

/** The part of an outline on one side of a line: beyond it for 1, before it for -1. */
function cut(points: readonly number[], { nx, ny, far }: Crease, side: 1 | -1) {
  'worklet';
  const kept: number[] = [];
  for (let i = 0; i < points.length; i += 2) {
    const next = (i + 2) % points.length;
    const here = side * (points[i] * nx + points[i + 1] * ny - far);
    const there = side * (points[next] * nx + points[next + 1] * ny - far);
    if (here >= 0) kept.push(points[i], points[i + 1]);
    if (here >= 0 === there >= 0) continue;
    const t = here / (here - there);
    kept.push(points[i] + (points[next] - points[i]) * t, points[i + 1] + (points[next + 1] - points[i + 1]) * t);
  }
  return kept;
}

export function areaOf(points: readonly number[]) {
  'worklet';
  let twice = 0;
  for (let i = 0; i < points.length; i += 2) {
    const next = (i + 2) % points.length;
    twice += points[i] * points[next + 1] - points[next] * points[i + 1];
  }
  return twice / 2;
}

/** The layers as far as they lie on one side of a crease. */
export function partOf(layers: readonly Layer[], crease: Crease, side: 1 | -1) {
  'worklet';
  const { nx, ny, far } = crease;
  const part: Layer[] = [];
  for (const { points, place, back } of layers) {
    const [a, b, c, d, e, f] = place;
    const own = { nx: a * nx + b * ny, ny: c * nx + d * ny, far: far - e * nx - f * ny };
    const kept = cut(points, own, side);
    if (Math.abs(areaOf(kept)) > 1) part.push({ points: kept, place, back });
  }
  return part;
}

function turnOver({ points, place, back }: Layer, { nx, ny, far }: Crease): Layer {
  'worklet';
  const [a, b, c, d, e, f] = place;
  const [one, two, three] = [2 * (a * nx + b * ny), 2 * (c * nx + d * ny), 2 * (e * nx + f * ny - far)];
  return {
    points,
    place: [a - one * nx, b - one * ny, c - two * nx, d - two * ny, e - three * nx, f - three * ny],
    back: !back,
  };
}

/** How a sheet lies once it is folded: the lowest layer is first. The layers from `rest` on were laid over. */
export function foldOver(layers: readonly Layer[], crease: Crease) {
  'worklet';
  const lying = partOf(layers, crease, -1);
  const over = partOf(layers, crease, 1).map((layer) => turnOver(layer, crease));
  return { layers: [...lying, ...over.reverse()], rest: lying.length };
}

/** Where a point of the table lies after the fold. */
export function mirrored({ x, y }: Point, { nx, ny, far }: Crease): Point {
  'worklet';
  const over = 2 * (x * nx + y * ny - far);
  return { x: x - over * nx, y: y - over * ny };
}

/** The crease that takes one point to another. */
export function creaseBetween(from: Point, to: Point): Crease | undefined {
  'worklet';
  const [dx, dy] = [from.x - to.x, from.y - to.y];
  const long = Math.hypot(dx, dy);
  if (long < 0.5) return undefined;
  const [nx, ny] = [dx / long, dy / long];
  return { nx, ny, far: ((from.x + to.x) * nx + (from.y + to.y) * ny) / 2 };
}

/** How much cloth there is: folding does not change it. */
export function clothIn(layers: readonly Layer[]) {
  'worklet';
  let sum = 0;
  for (const { points } of layers) sum += Math.abs(areaOf(points));
  return sum;
}

/** The outline of a layer as it lies on the table. */
export function lyingPoints({ points, place: [a, b, c, d, e, f] }: Layer) {
  'worklet';
  const lying: Point[] = [];
  for (let i = 0; i < points.length; i += 2) {
    lying.push({ x: a * points[i] + c * points[i + 1] + e, y: b * points[i] + d * points[i + 1] + f });
  }
  return lying;
}

const turn = (o: Point, a: Point, b: Point) => {
  'worklet';
  return (a.x - o.x) * (b.y - o.y) - (a.y - o.y) * (b.x - o.x);
};

/** A band laid tightly around all layers: its corners, one after the other. */
export function bandAround(layers: readonly Layer[]) {
  'worklet';
  const points = layers.flatMap(lyingPoints).sort((a, b) => a.x - b.x || a.y - b.y);
  const half = (row: Point[]) => {
    const band: Point[] = [];
    for (const point of row) {
      while (band.length > 1 && turn(band[band.length - 2], band[band.length - 1], point) <= 0) band.pop();
      band.push(point);
    }
    band.pop();
    return band;
  };
  return [...half(points), ...half(points.reverse())];
}

/** How far points reach along a direction. */
export function reachOf(points: readonly Point[], nx: number, ny: number) {
  'worklet';
  let [least, most] = [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY];
  for (const { x, y } of points) {
    least = Math.min(least, x * nx + y * ny);
    most = Math.max(most, x * nx + y * ny);
  }
  return { least, most };
}

/** A shorter edge is none that another one could meet, in points. */
const SHORTEST = 16;

/** Where straight edges run across a direction: as far along it as each of them lies. */
export function edgesAcross(layers: readonly Layer[], nx: number, ny: number) {
  'worklet';
  const edges: number[] = [];
  for (const layer of layers) {
    const points = lyingPoints(layer);
    for (let i = 0; i < points.length; i++) {
      const [one, two] = [points[i], points[(i + 1) % points.length]];
      const [dx, dy] = [two.x - one.x, two.y - one.y];
      const long = Math.hypot(dx, dy);
      if (long >= SHORTEST && Math.abs(dx * nx + dy * ny) < 0.1 * long) edges.push(((one.x + two.x) * nx + (one.y + two.y) * ny) / 2);
    }
  }
  return edges;
}
