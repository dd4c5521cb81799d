import { type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, around, fill, line, newPaint, polygon } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { drawTints, newTints, putTint, type Tints } from '../../shared/atlas/tints';
import type { Looks } from '../../shared/stage/useToy';
import { KINDS, type Kind, type Places, wantsLight } from './house';
import { PLASTER, SLATED } from './looks';
import { behindAt, type World } from './sim';

/** What is behind the house: the sky at two hours, and the street. */
export type StreetArt = {
  sky: Still;
  /** The same street when all is done: deep in the night, or in the first sun. */
  later: Still;
  /** The moon, or in the morning the sun. */
  moon: Still;
  stars: Tints;
  /** Houses that sleep already, and the light of him who reads. */
  far: Tints;
  plain: SkPaint;
  skyline: number;
};

const STARS = 90;
const SKIES: Record<'evening' | 'night' | 'deep' | 'dawn', readonly Colour[]> = {
  evening: [
    [92, 106, 176],
    [146, 142, 206],
    [244, 190, 176],
  ],
  night: [
    [26, 29, 66],
    [46, 50, 104],
    [78, 74, 138],
  ],
  deep: [
    [12, 14, 36],
    [24, 28, 66],
    [38, 42, 88],
  ],
  dawn: [
    [122, 156, 214],
    [190, 196, 226],
    [255, 206, 158],
  ],
};

/** The street behind: roofs of those who sleep already. */
function drawStreet(canvas: SkCanvas, width: number, foot: number, cell: number, ink: Colour) {
  for (let x = -20, n = 0; x < width + 20; n++) {
    const wide = 34 + 40 * hash01(n + 3);
    const high = 0.5 * cell + 46 * hash01(n + 9);
    const far = mix(ink, WHITE, 0.05 * hash01(n));
    canvas.drawPath(
      polygon([
        [x, foot + 4],
        [x, foot - high],
        [x + wide / 2, foot - high - 0.36 * wide],
        [x + wide, foot - high],
        [x + wide, foot + 4],
      ]),
      fill(far, 1, 0.8),
    );
    x += wide + 5 * hash01(n + 1);
  }
}

function drawGround(canvas: SkCanvas, width: number, height: number, foot: number, near: Colour, far: Colour) {
  canvas.drawRect(
    Skia.XYWHRect(0, foot - 16, width, height - foot + 16),
    across(
      [0, foot - 16],
      [0, height],
      [
        [0, far],
        [1, near],
      ],
    ),
  );
  // paving stones
  const groove = line(BLACK, 1.2, 0.16, 0.5);
  const middle = width / 2;
  for (let n = -9; n <= 9; n++) canvas.drawLine(middle + n * 40, foot - 16, middle + n * 92, height, groove);
  for (let n = 0, y = foot - 16; y < height; n++, y += 8 + 7.5 * n) canvas.drawLine(0, y, width, y, groove);
}

type Hour = keyof typeof SKIES;

export function paintSky({ width, height }: PlayArea, { foot, cell }: Places, hour: Hour) {
  const inks = SKIES[hour];
  const deep = hour === 'deep';
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(
        across(
          [0, 0],
          [0, foot],
          inks.map((ink, n) => [n / 2, ink]),
        ),
      );
      if (hour === 'evening' || hour === 'dawn')
        canvas.drawPaint(
          around([0.1 * width, foot - 30], 0.8 * width, [
            [0, '#FFDFAE', 0.5],
            [1, '#FFDFAE', 0],
          ]),
        );
      drawStreet(canvas, width, foot - 14, cell, mix(inks[1], deep ? BLACK : [70, 70, 140], deep ? 0.35 : 0.42));
      const ground = mix(inks[1], [60, 62, 124], deep ? 0.2 : 0.55);
      drawGround(canvas, width, height, foot, mix(ground, BLACK, 0.25), mix(ground, WHITE, 0.06));
    },
    1.5,
  );
}

/** A house from far away, 1 wide; its foot is at 0, 0. After all kinds comes the window of him who reads. */
function drawFar(canvas: SkCanvas, n: number) {
  if (n === KINDS.length) {
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-0.3, -0.98, 0.6, 0.6), 0.2, 0.2), fill('#FFC06A', 0.5, 0.09));
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-0.1, -0.79, 0.2, 0.2), 0.02, 0.02), fill('#FFE08A'));
    canvas.drawCircle(0.01, -0.7, 0.042, fill('#8E5A30'));
    canvas.drawOval(Skia.XYWHRect(-0.06, -0.67, 0.13, 0.1), fill('#8E5A30'));
    return;
  }
  const kind = KINDS[n];
  const round = kind === 'tower';
  const [half, high] = round ? [0.34, 1.3] : [0.44, 1.12];
  const wall = PLASTER[kind];
  const roof = SLATED.includes(kind) ? (['#7683A6', '#4F5A82'] as const) : (['#C2695F', '#8E4A5C'] as const);
  canvas.drawRect(
    Skia.XYWHRect(-half, -high, 2 * half, high),
    across(
      [-half, 0],
      [half, 0],
      [
        [0, mix(wall, WHITE, 0.16)],
        [round ? 0.4 : 1, wall],
        [1, mix(wall, [70, 66, 130], round ? 0.5 : 0.2)],
      ],
    ),
  );
  canvas.drawPath(
    polygon([
      [-half - 0.09, -high + 0.03],
      [0, -high - (round ? 0.62 : 0.36)],
      [half + 0.09, -high + 0.03],
    ]),
    across(
      [-half, -high - 0.3],
      [half, -high],
      [
        [0, roof[0]],
        [1, roof[1]],
      ],
    ),
  );
  for (let row = 0; row < 4; row++) {
    for (let column = -1; column <= 1; column++) {
      if (round && column) continue;
      const y = -high + 0.13 + 0.29 * row;
      if (y < -0.2) canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(0.27 * column - 0.08, y, 0.16, 0.18), 0.02, 0.02), fill('#35356A'));
    }
  }
}

const paintMoon = () =>
  paintStill(
    [-1.6, -1.6, 3.2, 3.2],
    (canvas) => {
      canvas.drawCircle(0, 0, 1, fill('#F9EBC2', 0.4, 0.28));
      canvas.drawCircle(
        0,
        0,
        0.8,
        around([-0.3, -0.35], 1.5, [
          [0, '#FFFBEA'],
          [0.6, '#F3DFA8'],
          [1, '#B99E78'],
        ]),
      );
      for (const [x, y, r] of [
        [0.2, -0.2, 0.15],
        [-0.22, 0.24, 0.1],
        [0.3, 0.3, 0.08],
      ])
        canvas.drawCircle(x, y, r, fill('#C9AF82', 0.4, 0.03));
    },
    40,
  );

const paintSun = () =>
  paintStill(
    [-2.6, -2.6, 5.2, 5.2],
    (canvas) => {
      canvas.drawPaint(
        around([0, 0], 2.6, [
          [0, '#FFE9B0', 0.9],
          [0.36, '#FFD08A', 0.55],
          [1, '#FFC27A', 0],
        ]),
      );
      canvas.drawCircle(
        0,
        0,
        0.9,
        around([-0.3, -0.35], 1.6, [
          [0, '#FFFBE6'],
          [0.6, '#FFE29A'],
          [1, '#FFB765'],
        ]),
      );
    },
    40,
  );

export const paintStreet = (places: Places, kind: Kind, { area, dark }: Looks): StreetArt => {
  const morning = wantsLight(kind);
  return {
    sky: paintSky(area, places, morning ? 'deep' : dark ? 'night' : 'evening'),
    later: paintSky(area, places, morning ? 'dawn' : 'deep'),
    moon: morning ? paintSun() : paintMoon(),
    stars: newTints([-1, -1, 2, 2], 1, STARS, 14, (canvas) => {
      canvas.drawCircle(0, 0, 0.62, fill('#BFD0FF', 0.5, 0.22));
      canvas.drawCircle(0, 0, 0.28, fill(WHITE));
    }),
    far: newTints([-0.6, -2.1, 1.2, 2.2], KINDS.length + 1, 8, 110, drawFar),
    plain: newPaint(),
    skyline: places.foot - 0.9 * places.cell,
  };
};

export function freeStreet({ sky, later, moon, stars, far }: StreetArt) {
  'worklet';
  for (const { image } of [sky, later, moon]) image.dispose();
  for (const { dots } of [stars, far]) dots.image.dispose();
}

function putStars({ night, seconds, still, goal }: World, width: number, art: StreetArt) {
  'worklet';
  // they come out one after the other, and fade together
  const late = goal ? 1 : night;
  const left = goal ? smoothstep(0.5, 0, night) : 1;
  for (let n = 0; n < STARS; n++) {
    const out = smoothstep(0, 0.12, late - 0.25 - 0.62 * hash01(n + 400)) * left;
    if (!out) continue;
    const y = art.skyline * hash01(n + 100) ** 1.25;
    const twinkle = late === 1 || still ? 1 : 0.8 + 0.2 * Math.sin(5 * seconds + n);
    const size = (1.6 + 3.4 * hash01(n + 300) ** 4) * (1 + 0.5 * out * (1 - out));
    putTint(art.stars, 0, width * hash01(n + 200), y, size, out * twinkle * (0.55 + 0.45 * hash01(n)));
  }
}

/** The houses of other evenings, darker the later it is. */
function putFar(world: World, art: StreetArt, dark: boolean) {
  'worklet';
  const { street, night, goal, page } = world;
  const bright = goal ? lerp(0.42, 0.95, smoothstep(0.4, 1, night)) : lerp(dark ? 0.55 : 0.88, 0.36, night);
  for (let n = street.length - 1; n >= 0; n--) {
    const at = behindAt(world, n);
    if (!at) continue;
    const kind = KINDS.indexOf(street[street.length - 1 - n]);
    putTint(art.far, kind, at.x, at.y, at.wide, 1, bright, bright, bright * 1.06);
    // a page is turned: for a moment his lamp is behind it
    if (n || (goal && night > 0.62)) continue;
    const turned = page > 0.9 ? 0.35 : page > 0 ? 1 : 0.86;
    putTint(art.far, KINDS.length, at.x, at.y, at.wide, turned);
  }
}

export function drawStreetAndSky(canvas: SkCanvas, world: World, { width }: { width: number }, art: StreetArt, dark: boolean) {
  'worklet';
  const { night, goal, place } = world;
  const { plain } = art;
  plain.setAlphaf(1);
  drawStill(canvas, art.sky, plain);
  if (night > 0) {
    plain.setAlphaf(smoothstep(0, goal ? 1 : 0.7, night));
    drawStill(canvas, art.later, plain);
  }
  if (night > 0 || goal) {
    putStars(world, width, art);
    drawTints(canvas, art.stars);
  }
  if (night > 0) {
    plain.setAlphaf(smoothstep(0.3, 0.9, night));
    canvas.save();
    const rise = smoothstep(0.2, 1, night);
    if (goal) canvas.translate(0.14 * width, lerp(place.foot - 40, 0.26 * place.foot, rise));
    else canvas.translate(0.15 * width, 150 - 26 * rise);
    canvas.scale(goal ? 30 : 21, goal ? 30 : 21);
    drawStill(canvas, art.moon, plain);
    canvas.restore();
  }
  plain.setAlphaf(1);
  if (!world.street.length) return;
  putFar(world, art, dark);
  drawTints(canvas, art.far);
}
