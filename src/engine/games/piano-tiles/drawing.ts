type Points = readonly (readonly [x: number, y: number])[];

const turn = (count: number, at: (t: number) => readonly [number, number], from = 0, to = 2 * Math.PI): Points =>
  Array.from({ length: count + 1 }, (_, n) => at(from + ((to - from) * n) / count));

/** What a ribbon can draw in one line. All begin to the right, so that it can come in from beside the screen. */
const LINES = {
  clef: [
    [-1.42, 2.95], [-0.98, 3.75], [-0.2, 4.12], [0.55, 3.78], [0.74, 2.95], [0.5, 1.9], [0.22, 0.4], [-0.08, -1.1],
    [-0.35, -2.4], [-0.36, -3.45], [-0.02, -4.15], [0.56, -4.22], [0.96, -3.6], [0.78, -2.7], [0.06, -1.85], [-0.85, -1.15], [-1.55, -0.2], [-1.7, 0.85], [-1.05, 1.8],
    [0.05, 2.1], [1.15, 1.7], [1.55, 0.75], [1.1, -0.15], [0.2, -0.35], [-0.55, 0.1], [-0.62, 0.8],
  ],
  star: turn(50, (t) => {
    const out = 1.5 * (1 + 0.26 * Math.cos(5 * t) + 0.05 * Math.cos(10 * t));
    return [out * Math.sin(t), -out * Math.cos(t)];
  }),
  heart: turn(26, (t) => [0.115 * 16 * Math.sin(t) ** 3, -0.125 * (13 * Math.cos(t) - 5 * Math.cos(2 * t) - 2 * Math.cos(3 * t) - Math.cos(4 * t))], Math.PI, 3 * Math.PI),
  flower: turn(64, (t) => {
    const out = 1.05 + 0.72 * Math.cos(5 * t);
    return [out * Math.sin(t), out * Math.cos(t)];
  }),
  bell: [
    [-1.75, 1.5], [-0.7, 1.5], [0.2, 1.62], [0.56, 2.05], [0.38, 2.5], [0, 2.64], [-0.38, 2.5], [-0.56, 2.05], [-0.2, 1.62], [0.7, 1.5], [1.45, 1.5], [1.82, 1.26], [1.66, 0.82],
    [1.36, 0.1], [1.2, -0.9], [0.75, -1.75], [0, -2.08], [-0.75, -1.75], [-1.2, -0.9], [-1.36, 0.1], [-1.62, 0.72], [-1.86, 1.14],
  ],
  boat: [
    [-1.9, 1.2], [-1.35, 2], [0, 2.25], [1.35, 2], [1.9, 1.2], [1, 1.16], [0.1, 1.1], [0.02, 0], [0, -1.4], [0.06, -2.7], [0.72, -1.7], [1.3, -0.5], [1.5, 0.5], [0.7, 0.72],
    [-0.2, 0.72], [-1.3, 0.62], [-0.95, -0.4], [-0.35, -1.3],
  ],
} satisfies Record<string, Points>; // biome-ignore format: drawings

export type Drawing = keyof typeof LINES;

/** So many keys has the longest drawing. */
export const SLATS = 96;
/** How far apart they lie at the least, in units of the drawing. */
const GAP = 0.2;
export type Bend = { x: number; y: number; dx: number; dy: number };
/** Evenly spaced places on the line, four for each key. What stays are the last of them, from `first` on. */
export type Bent = { bends: Bend[]; gap: number; first: number; slats: number };

type Sheet = { x: number; width: number; top: number; bottom: number };

function bend({ x, width, top, bottom }: Sheet, line: Points): Bent {
  const lead = [5, 3.4, 2, 0.9].map((left, n): [number, number] => [line[0][0] - left, line[0][1] - 0.14 * (3 - n)]);
  const points = [...lead, ...line];
  const tall = Math.max(...line.map(([, y]) => Math.abs(y)));
  const unit = Math.min(width / 4.5, (bottom - top) / (2 * tall + 0.8));
  const middle = (top + bottom) / 2;
  const fine: [number, number][] = [];
  let start = 0;
  for (let n = 0; n < points.length - 1; n++) {
    const [a, b, c, d] = [points[Math.max(0, n - 1)], points[n], points[n + 1], points[Math.min(points.length - 1, n + 2)]];
    if (n === lead.length) start = fine.length;
    for (let k = 0; k < 12; k++) {
      const t = k / 12;
      const at = (i: 0 | 1) =>
        0.5 *
        (2 * b[i] + (c[i] - a[i]) * t + (2 * a[i] - 5 * b[i] + 4 * c[i] - d[i]) * t * t + (3 * b[i] - a[i] - 3 * c[i] + d[i]) * t ** 3);
      fine.push([x + unit * at(0), middle + unit * at(1)]);
    }
  }
  const long = [0];
  for (let n = 1; n < fine.length; n++) long.push(long[n - 1] + Math.hypot(fine[n][0] - fine[n - 1][0], fine[n][1] - fine[n - 1][1]));
  const total = long[long.length - 1];
  const slats = Math.min(SLATS, Math.round((total - long[start]) / (GAP * unit)));
  const gap = (total - long[start]) / slats;
  const bends: Bend[] = [];
  let at = 1;
  for (let way = total % (gap / 4); way <= total; way += gap / 4) {
    while (at < fine.length - 1 && long[at] < way) at++;
    const t = (way - long[at - 1]) / (long[at] - long[at - 1]);
    const [dx, dy] = [fine[at][0] - fine[at - 1][0], fine[at][1] - fine[at - 1][1]];
    const far = Math.hypot(dx, dy);
    bends.push({ x: fine[at - 1][0] + t * dx, y: fine[at - 1][1] + t * dy, dx: dx / far, dy: dy / far });
  }
  return { bends, gap, first: bends.length - 4 * slats, slats };
}

export const bendAll = (sheet: Sheet) =>
  Object.fromEntries(Object.entries(LINES).map(([name, line]) => [name, bend(sheet, line)])) as Record<Drawing, Bent>;
