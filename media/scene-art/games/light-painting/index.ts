import { AlphaType, type SkCanvas, Skia } from '@shopify/react-native-skia';
import {
  BALLOON,
  BELL,
  CATS,
  DOLPHIN,
  FLOWERS,
  GHOST,
  GONDOLAS,
  LAND,
  ROCKET,
  SHIP,
  SNOWMAN,
  SWAN,
  TRAIN,
} from '@/engine/games/light-painting/looks';
import { fill } from '@/kit/canvas/brush';
import { clamp, hash01, lerp } from '@/kit/numbers/random';
import { imageOf } from '../../pixels';
import { barn } from './barn';
import { bearHill } from './bear';
import { camp } from './camp';
import { castle, ghost } from './castle';
import { coast } from './coast';
import { fair, gondolas } from './fair';
import { field, flowers } from './field';
import { garden } from './garden';
import { harbour, ship } from './harbour';
import { hilltop } from './hilltop';
import { lake, swan } from './lake';
import { launch, rocket } from './launch';
import { type Scene, type Seen, seenAt } from './march';
import { oak } from './oak';
import { bell, pass } from './pass';
import { balloon, pasture } from './pasture';
import { patch } from './patch';
import { polar } from './polar';
import { pond } from './pond';
import { cats, roofs } from './roofs';
import { dolphin, sea } from './sea';
import { snow, snowman } from './snow';
import { square } from './square';
import { street } from './street';
import { train, valley } from './valley';

/** A part of the picture, in its points, and how many pixels each has. Who `melts` has no lower edge. */
type Part = { x: number; y: number; width: number; height: number; detail: number; melts?: number };
const WHOLE: Part = { x: 0, y: 0, ...LAND };
const sizeOf = ({ width, height, detail }: Part) => ({ width: Math.round(width * detail), height: Math.round(height * detail) });

/** Whether two looks are of different things, or of different sides of one. */
function differ(a: Seen | undefined, b: Seen | undefined) {
  if (!a || !b) return a !== b;
  const far = (one: readonly number[], other: readonly number[]) => one.reduce((sum, value, i) => sum + Math.abs(value - other[i]), 0);
  return far(a.colour, b.colour) > 0.14 || far(a.normal, b.normal) > 0.3 || (a.reach === 0) !== (b.reach === 0);
}

/** Each pixel is looked at once, and four times where it has an edge. Both pictures of a place are made of the same looks. */
const looks = new Map<Scene, (Seen | undefined)[][]>();
function allLooks(scene: Scene, part: Part) {
  const known = looks.get(scene);
  if (known) return known;
  const { width, height } = sizeOf(part);
  const look = (x: number, y: number) => seenAt(scene, part.x + x / part.detail, part.y + y / part.detail);
  const first = Array.from({ length: width * height }, (_, n) => look((n % width) + 0.5, Math.floor(n / width) + 0.5));
  const all = first.map((seen, n) => {
    const [x, y] = [n % width, Math.floor(n / width)];
    const edge = [x > 0 ? n - 1 : n, x < width - 1 ? n + 1 : n, y > 0 ? n - width : n, y < height - 1 ? n + width : n];
    if (!edge.some((next) => differ(seen, first[next]))) return [seen, seen, seen, seen];
    return [0, 1, 2, 3].map((i) => look(x + 0.25 + 0.5 * (i % 2), y + 0.25 + 0.5 * (i >> 1)));
  });
  looks.set(scene, all);
  return all;
}

/** Marram grass close to us, in the lower corners: `ink` gives each blade its colour from its chance and its lean. */
function grass(canvas: SkCanvas, ink: (chance: number, lean: number) => string) {
  canvas.save();
  canvas.scale(LAND.detail, LAND.detail);
  const tufts = [
    [-6, 738, 1.4],
    [38, 740, 1.05],
    [92, 740, 0.7],
    [424, 738, 1.45],
    [372, 742, 1.05],
    [318, 742, 0.66],
    [250, 566, 0.3],
    [66, 590, 0.34],
    [392, 560, 0.32],
  ];
  for (const [at, [x, y, size]] of tufts.entries()) {
    for (let i = 0; i < 46; i++) {
      const [a, b, c] = [hash01(97 * at + i), hash01(31 * at + 7 * i + 3), hash01(13 * at + 5 * i + 8)];
      const lean = 2 * (a - 0.5) + 0.25;
      const high = size * lerp(54, 128, b);
      const foot = x + size * 34 * (c - 0.5);
      const [midX, midY] = [foot + 0.28 * high * lean, y - 0.66 * high];
      const [tipX, tipY] = [foot + 0.82 * high * lean, y - high * (1 - 0.3 * Math.abs(lean))];
      const wide = size * lerp(1.3, 2.6, a * b + 0.2);
      const blade = Skia.PathBuilder.Make()
        .moveTo(foot - wide, y)
        .quadTo(midX - wide, midY, tipX, tipY)
        .quadTo(midX + wide, midY + 3, foot + wide, y)
        .close();
      canvas.drawPath(blade.detach(), fill(ink(c, lean)));
    }
  }
  canvas.restore();
}

const channel = (value: number) => Math.round(255 * value);

const sheet = (scene: Scene, channelsOf: (seen: Seen) => readonly number[], { after, part = WHOLE }: More = {}) => ({
  ...sizeOf(part),
  quality: 80,
  draw(canvas: SkCanvas) {
    const { width, height } = sizeOf(part);
    const pixels = new Uint8Array(4 * width * height);
    for (const [n, four] of allLooks(scene, part).entries()) {
      const land = four.filter((one) => one !== undefined);
      if (!land.length) continue;
      for (const one of land) for (const [i, value] of channelsOf(one).entries()) pixels[4 * n + i] += (255 * value) / land.length;
      const foot = part.melts ? clamp((height - n / width) / (part.melts * part.detail), 0, 1) : 1;
      pixels[4 * n + 3] = foot * land.reduce((sum, { clear = 0 }) => sum + (255 * (1 - clear)) / 4, 0);
    }
    canvas.drawImage(imageOf(pixels, width, height, AlphaType.Unpremul), 0, 0);
    after?.(canvas);
  },
});
type More = { after?: (canvas: SkCanvas) => void; part?: Part };

/** The colours of a place by day; and which way everything faces (right, down), and how well a torch reaches it. */
const colours = ({ colour }: Seen) => colour;
const faces = ({ normal: [x, y], reach }: Seen) => [0.5 + 0.5 * x, 0.5 - 0.5 * y, reach];

const green = (chance: number) =>
  `rgb(${channel(lerp(0.42, 0.8, chance))}, ${channel(lerp(0.56, 0.8, chance))}, ${channel(lerp(0.34, 0.46, chance))})`;
const side = (chance: number, lean: number) => `rgb(${channel(0.5 + 0.3 * lean + 0.3 * (chance - 0.5))}, ${channel(0.4)}, 255)`;

/** Each place in two pictures. */
const both = (name: string, scene: Scene, part?: Part) => ({
  [`light-painting-${name}`]: sheet(scene, colours, { part }),
  [`light-painting-${name}-faces`]: sheet(scene, faces, { part }),
});

export const pictures = {
  'light-painting-coast': sheet(coast, colours, { after: (canvas) => grass(canvas, green) }),
  'light-painting-coast-faces': sheet(coast, faces, { after: (canvas) => grass(canvas, side) }),
  ...both('snow', snow),
  ...both('snowman', snowman, { ...SNOWMAN, melts: 14 }),
  ...both('lake', lake),
  ...both('bear', bearHill),
  ...both('pasture', pasture),
  ...both('balloon', balloon, BALLOON),
  ...both('harbour', harbour),
  ...both('garden', garden),
  ...both('hilltop', hilltop),
  ...both('ship', ship, { ...SHIP, melts: 9 }),
  ...both('swan', swan, { ...SWAN, melts: 8 }),
  ...both('roofs', roofs),
  ...both('cats', cats, CATS),
  ...both('camp', camp),
  ...both('oak', oak),
  ...both('fair', fair),
  ...both('gondolas', gondolas, GONDOLAS),
  ...both('valley', valley),
  ...both('castle', castle),
  ...both('ghost', ghost, GHOST),
  ...both('polar', polar),
  ...both('train', train, TRAIN),
  ...both('street', street),
  ...both('barn', barn),
  ...both('sea', sea),
  ...both('dolphin', dolphin, DOLPHIN),
  ...both('square', square),
  ...both('pass', pass),
  ...both('bell', bell, BELL),
  ...both('patch', patch),
  ...both('launch', launch),
  ...both('rocket', rocket, ROCKET),
  ...both('field', field),
  ...both('flowers', flowers, FLOWERS),
  ...both('pond', pond),
};
