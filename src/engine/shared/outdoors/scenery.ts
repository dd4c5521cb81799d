import { type SkCanvas, Skia, type SkPath } from '@shopify/react-native-skia';
import { across, around, channels, fill, type Ink, line, oval, shape } from '@/kit/canvas/brush';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { type Rand, rng } from '@/kit/numbers/random';

/** The hour that it really is outside. */
export type Hour = 'dawn' | 'day' | 'dusk' | 'night';

export function hourOf(date: Date): Hour {
  const hour = date.getHours();
  return hour < 5 ? 'night' : hour < 8 ? 'dawn' : hour < 18 ? 'day' : hour < 21 ? 'dusk' : 'night';
}

type Light = {
  high: Colour;
  low: Colour;
  cloud: Colour;
  sun: Colour;
  /** Where the sun or the moon stands: in shares of the width, in points from the horizon up, and how large it is. */
  at: readonly [x: number, up: number, radius: number];
  /** What all colours turn to, and how far. */
  veil: Colour;
  part: number;
};

export const LIGHT: Record<Hour, Light> = {
  dawn: {
    high: [126, 170, 214],
    low: [255, 214, 190],
    cloud: [255, 232, 222],
    sun: [255, 236, 190],
    at: [0.74, 66, 20],
    veil: [214, 150, 160],
    part: 0.17,
  },
  day: {
    high: [63, 156, 214],
    low: [190, 229, 242],
    cloud: [255, 255, 252],
    sun: [255, 246, 214],
    at: [0.16, 330, 0],
    veil: [0, 0, 0],
    part: 0,
  },
  dusk: {
    high: [83, 84, 150],
    low: [255, 182, 134],
    cloud: [255, 196, 170],
    sun: [255, 222, 160],
    at: [0.3, 52, 21],
    veil: [78, 56, 110],
    part: 0.36,
  },
  night: {
    high: [13, 25, 56],
    low: [50, 80, 122],
    cloud: [66, 88, 128],
    sun: [244, 239, 220],
    at: [0.27, 250, 19],
    veil: [13, 27, 58],
    part: 0.66,
  },
};

/** All views are painted in this measure and stand on its lower edge. */
export const VIEW = { width: 334, height: 560 };

/** What a view is painted with. */
export type Scene = {
  canvas: SkCanvas;
  hour: Hour;
  rand: Rand;
  /** A colour of the day as it looks at this hour. */
  tone: (ink: Ink) => Colour;
  /** Light that burns at dusk and in the night: where, how far it shines, and its colour. */
  lamp: (x: number, y: number, reach: number, ink?: Ink) => void;
};

/** `near` the window, the light of the room takes away some of the night. */
export function newScene(canvas: SkCanvas, hour: Hour, seed: number, near = 1) {
  const { veil, part } = LIGHT[hour];
  const lamps: [number, number, number, Ink][] = [];
  const scene: Scene = {
    canvas,
    hour,
    rand: rng(seed),
    tone: (ink) => mix(channels(ink), veil, part * near),
    lamp: (x, y, reach, ink = '#FFD084') => lamps.push([x, y, reach, ink]),
  };
  const light = () => {
    if (hour === 'day') return;
    const strength = hour === 'dawn' ? 0.35 : hour === 'dusk' ? 0.75 : 1;
    for (const [x, y, reach, ink] of lamps) {
      const glow = around([x, y], reach, [
        [0, mix(channels(ink), WHITE, 0.5), 0.85 * strength],
        [0.2, ink, 0.36 * strength],
        [0.55, ink, 0.1 * strength],
        [1, ink, 0],
      ]);
      canvas.drawCircle(x, y, reach, glow);
    }
  };
  return { scene, light };
}

const SHADE: Colour = [38, 44, 92];

/** Everything out there is of the same soft clay, lit from the upper left. */
export function clay({ canvas, tone }: Scene, path: SkPath, ink: Ink, relief = 1) {
  const { x, y, width, height } = path.getBounds();
  const base = channels(ink);
  const paint = across(
    [x, y],
    [x + 0.75 * width, y + height],
    [
      [0, tone(mix(base, WHITE, 0.3 * relief))],
      [0.4, tone(base)],
      [1, tone(mix(base, SHADE, 0.34 * relief))],
    ],
  );
  canvas.drawPath(path, paint);
}

export const block = (x: number, y: number, width: number, height: number, round = 0) =>
  Skia.Path.RRect({ rect: { x, y, width, height }, rx: round, ry: round });

/** A ball of clay: a puff of a cloud, a bush, a fruit. */
export function ball({ canvas, tone }: Scene, x: number, y: number, radius: number, ink: Ink, relief = 1) {
  const base = channels(ink);
  const paint = around([x - 0.35 * radius, y - 0.45 * radius], 1.5 * radius, [
    [0, tone(mix(base, WHITE, 0.34 * relief))],
    [0.45, tone(base)],
    [1, tone(mix(base, SHADE, 0.42 * relief))],
  ]);
  canvas.drawCircle(x, y, radius, paint);
}

/** A soft shadow on the ground. */
export function ground({ canvas, tone }: Scene, x: number, y: number, rx: number, ry = 0.22 * rx) {
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(rx, ry);
  const paint = around([0, 0], 1, [
    [0, tone('#15324A'), 0.42],
    [0.5, tone('#15324A'), 0.24],
    [1, tone('#15324A'), 0],
  ]);
  canvas.drawCircle(0, 0, 1, paint);
  canvas.restore();
}

/** Sky as far as a horizon, with the sun or the moon. */
export function sky({ canvas, hour, rand }: Scene, horizon: number) {
  const { high, low, sun, at } = LIGHT[hour];
  const top = -200; // some windows are taller than the measure
  const deep = across(
    [0, horizon - 430],
    [0, horizon],
    [
      [0, high],
      [0.55, mix(high, low, 0.42)],
      [1, low],
    ],
  );
  canvas.drawRect({ x: 0, y: top, width: VIEW.width, height: horizon - top + 150 }, deep);
  const [x, y, radius] = [at[0] * VIEW.width, horizon - at[1], at[2]];
  if (hour === 'night') {
    for (let n = 0; n < 90; n++) {
      const [far, size] = [rand(), 0.45 + 0.9 * rand() ** 4];
      const star = fill('#FFFFFF', (0.35 + 0.6 * rand()) * Math.min(1, 1.4 * (1 - far)));
      canvas.drawCircle(rand() * VIEW.width, horizon - 430 + 430 * far, size, star);
    }
  }
  const reach = radius > 0 ? 190 : 260;
  const bright = hour === 'day' ? WHITE : sun;
  const glow = around([x, y], reach, [
    [0, bright, hour === 'night' ? 0.34 : hour === 'day' ? 0.4 : 0.62],
    [0.3, bright, hour === 'night' ? 0.1 : hour === 'day' ? 0.18 : 0.26],
    [1, bright, 0],
  ]);
  canvas.drawRect({ x: 0, y: top, width: VIEW.width, height: horizon - top }, glow);
  if (!radius) return;
  canvas.drawCircle(x, y, radius, fill(mix(sun, WHITE, 0.45)));
  if (hour !== 'night') return;
  for (const [dx, dy, r] of [
    [-5, -4, 4.5],
    [6, 3, 3.4],
    [-2, 8, 2.6],
    [5, -9, 2],
  ])
    canvas.drawCircle(x + dx, y + dy, r, fill('#B9B49C', 0.35));
}

/** A cloud as in a picture book: flat below, round above. */
export function cloud(scene: Scene, x: number, y: number, size: number) {
  const { canvas, hour } = scene;
  const { cloud: white, high, low } = LIGHT[hour];
  const puffs = [
    [-0.62, -0.17, 0.25],
    [-0.27, -0.36, 0.36],
    [0.18, -0.5, 0.45],
    [0.62, -0.24, 0.31],
  ] as const;
  const outline = puffs.map(([dx, dy, r]) => ({ x: x + dx * size, y: y + dy * size, r: r * size }));
  const body = block(x - 0.87 * size, y - 0.34 * size, 1.8 * size, 0.34 * size, 0.17 * size);
  const shade = mix(mix(high, low, 0.5), white, 0.42);
  // Below it is all one; each puff has its own light.
  canvas.drawPath(body, fill(shade));
  for (const { x: px, y: py, r } of outline) {
    const paint = around([px - 0.3 * r, py - 0.5 * r], 1.75 * r, [
      [0, white],
      [0.5, mix(shade, white, 0.84)],
      [1, shade],
    ]);
    canvas.drawCircle(px, py, r, paint);
  }
  canvas.drawPath(
    body,
    across(
      [0, y - 0.34 * size],
      [0, y],
      [
        [0, mix(shade, white, 0.7), 0],
        [0.55, mix(shade, white, 0.55), 0.85],
        [1, shade],
      ],
    ),
  );
}

/** Numbers, taken two or three at a time. */
export const pairs = (...numbers: number[]) => Array.from({ length: numbers.length / 2 }, (_, n) => numbers.slice(2 * n, 2 * n + 2));
export const threes = (...numbers: number[]) => Array.from({ length: numbers.length / 3 }, (_, n) => numbers.slice(3 * n, 3 * n + 3));

/** A rolling line of hills. `swell` has three numbers for each wave in it: its height, its length, and where it begins. */
export function hills(scene: Scene, y: number, swell: readonly number[], ink: Ink, deep: Ink) {
  const { canvas, tone } = scene;
  const waves = threes(...swell);
  const crest = (x: number) => y - waves.reduce((sum, [high, long, shift]) => sum + high * Math.sin(x / long + shift), 0);
  let [text, edge] = [`M-4 ${VIEW.height}`, ''];
  for (let x = -4; x <= VIEW.width + 4; x += 6) {
    text += ` L${x} ${crest(x).toFixed(1)}`;
    edge += `${edge ? ' L' : 'M'}${x} ${(crest(x) + 1).toFixed(1)}`;
  }
  const top = y - waves.reduce((sum, [high]) => sum + Math.abs(high), 0);
  const path = shape(`${text} L${VIEW.width + 4} ${VIEW.height}Z`);
  const paint = across(
    [0, top],
    [60, Math.min(VIEW.height, top + 190)],
    [
      [0, tone(ink)],
      [1, tone(deep)],
    ],
  );
  canvas.drawPath(path, paint);
  canvas.drawPath(shape(edge), line(tone(mix(channels(ink), WHITE, 0.45)), 1.6, 0.55));
  return crest;
}

/** Water from one height to another, with the light's way on it. */
export function water({ canvas, hour, rand, tone }: Scene, from: number, to: number, ink: Ink = '#3D93B4', far: Ink = '#8CCBDC') {
  const { sun, at, low } = LIGHT[hour];
  canvas.drawRect(
    { x: 0, y: from, width: VIEW.width, height: to - from },
    across(
      [0, from],
      [0, to],
      [
        [0, mix(tone(far), low, 0.35)],
        [0.25, tone(far)],
        [1, tone(ink)],
      ],
    ),
  );
  const middle = at[0] * VIEW.width;
  const high = to - from;
  for (let n = 0; n < 110; n++) {
    const deep = rand() ** 1.4;
    const way = rand() < 0.5 && at[2] > 0;
    const x = way ? middle + (rand() - 0.5) * (26 + 60 * deep) : rand() * VIEW.width;
    const long = (5 + 26 * deep) * (0.6 + 0.8 * rand());
    const y = from + 2 + deep * (high - 4);
    const light = way ? sun : mix(tone(far), WHITE, hour === 'night' ? 0.1 : 0.4);
    canvas.drawOval(oval(x, y, long / 2, 0.5 + 1.1 * deep), fill(light, way ? 0.6 : 0.34));
  }
}
