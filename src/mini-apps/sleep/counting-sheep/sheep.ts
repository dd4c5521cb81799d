import { FilterMode, MipmapMode, type SkCanvas, type SkImage, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { fill, newPaint, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { clamp } from '@/kit/numbers/random';
import { BODY, HALF_LEG, KIND, LEG, PARTS, type Part, type PartName, placeOf, sourceOf } from './pictures';
import { GOLDEN, KIND_NAMES, LAMB } from './sim';

const forParts = (rect: (part: Part) => SkRect) =>
  Object.fromEntries(Object.entries(PARTS).map(([name, part]) => [name, rect(part)])) as Record<PartName, SkRect>;

/** Where each part belongs on a sheep, and where it lies in the picture, kind by kind. */
const PLACES = forParts(placeOf);
const SOURCES = KIND_NAMES.map((_, kind) =>
  forParts((part) => sourceOf({ ...part, x: part.x + (kind % 2) * KIND.width, y: part.y + Math.floor(kind / 2) * KIND.height })),
);

/** What sheep are drawn with. */
export type Flock = { picture: SkImage; paint: SkPaint; shadow: SkPaint; sparkle: SkPaint };

export function newFlock(picture: SkImage): Flock {
  const shadow = softLight('#050814', [
    [0, '#050814'],
    [0.45, '#050814', 0.75],
    [1, '#050814', 0],
  ]);
  return { picture, paint: newPaint(), shadow, sparkle: fill('#FFEB99') };
}

const degrees = (radians: number) => {
  'worklet';
  return (radians * 180) / Math.PI;
};

function drawPart(canvas: SkCanvas, { picture, paint }: Flock, kind: number, part: PartName) {
  'worklet';
  canvas.drawImageRectOptions(picture, SOURCES[kind][part], PLACES[part], FilterMode.Linear, MipmapMode.Linear, paint);
}

/** Where the legs are, and whether they are the ones behind. */
const LEGS = [
  { x: -0.14 * BODY, front: false, far: true, step: -1 },
  { x: 0.28 * BODY, front: true, far: true, step: -1 },
  { x: -0.26 * BODY, front: false, far: false, step: 1 },
  { x: 0.16 * BODY, front: true, far: false, step: 1 },
];

/** How a sheep stands, walks or flies. */
export type Pose = {
  x: number;
  groundY: number;
  /** How high it is above the ground. */
  lift: number;
  /** The scale of the scene. */
  size: number;
  kind: number;
  /** Where it is in its trot, in radians. */
  phase: number;
  /** The tilt of its leap, above 0 while it rises. */
  air: number;
  /** 1 is at rest; less is pressed down. */
  squash: number;
  /** Its own time in seconds. */
  t: number;
};

function drawLegs(canvas: SkCanvas, flock: Flock, { kind, phase, air, lift, size }: Pose) {
  'worklet';
  const flying = Math.abs(air);
  // At the top of a leap it draws its feet up.
  const tuck = clamp(lift / size / 60 - 0.35, 0, 1) * (1 - flying);
  for (const { x, front, far, step } of LEGS) {
    const ahead = front ? 1 : -1;
    const swing = step * 0.5 * Math.sin(phase) * (1 - flying) * (1 - tuck);
    const angle = swing + ahead * (0.6 * flying + 0.45 * tuck);
    const raised = Math.max(0, step * Math.cos(phase)) * (1 - flying) * (1 - tuck);
    // The knee goes forwards in front and backwards behind, as far as the shortened leg asks for.
    const bend = Math.acos(1 - 0.1 * raised - 0.34 * tuck);
    canvas.save();
    canvas.translate(x + 8 * ahead * flying, 6);
    canvas.rotate(-degrees(angle + ahead * bend), 0, 0);
    canvas.scale(1, 1 - 0.16 * flying);
    drawPart(canvas, flock, kind, far ? 'farThigh' : 'thigh');
    canvas.translate(0, HALF_LEG);
    canvas.rotate(degrees(2 * ahead * bend), 0, 0);
    drawPart(canvas, flock, kind, far ? 'farShin' : 'shin');
    canvas.restore();
  }
}

const STAR = shape('M0-2Q.12-.12 1.5 0Q.12 .12 0 2Q-.12 .12-1.5 0Q-.12-.12 0-2Z');

/** Glints that circle a golden sheep: once those behind it, once those before it. */
function drawSparkles(canvas: SkCanvas, paint: SkPaint, t: number, before: boolean) {
  'worklet';
  paint.setAlphaf(0.5 + 0.4 * Math.sin(6 * t));
  for (let i = 0; i < 4; i++) {
    const angle = 1.5 * t + 1.57 * i;
    if (Math.sin(angle) > 0.35 !== before) continue;
    const size = 2.9 * (0.6 + 0.4 * Math.sin(4 * t + i));
    canvas.save();
    canvas.translate(0.55 * BODY * Math.cos(angle), 0.3 * BODY * Math.sin(angle) - 4);
    canvas.scale(size, size);
    canvas.drawPath(STAR, paint);
    canvas.restore();
  }
}

export function drawSheep(canvas: SkCanvas, flock: Flock, pose: Pose) {
  'worklet';
  const { x, groundY, lift, size, kind, phase, air, squash, t } = pose;
  const k = kind === LAMB ? 0.74 * size : size;
  const near = Math.max(0.25, 1 - lift / (90 * size));

  canvas.save();
  canvas.translate(x, groundY + 1);
  canvas.scale(1, 0.17);
  drawLight(canvas, 0, 0, 0.6 * BODY * k * near, 0.62 * near, flock.shadow);
  canvas.restore();

  canvas.save();
  canvas.translate(x, groundY - lift - (LEG + 13) * k);
  canvas.rotate(-12 * air, 0, 0);
  canvas.scale(k * (1 + 0.5 * (1 - squash)), k * squash);

  if (kind === GOLDEN) drawSparkles(canvas, flock.sparkle, t, false);
  drawLegs(canvas, flock, pose);

  canvas.save();
  canvas.translate(-0.5 * BODY, -0.08 * BODY);
  canvas.rotate(9 * Math.sin(5 * t) * Math.max(0, Math.sin(0.7 * t)) + 26 * air, 0, 0);
  drawPart(canvas, flock, kind, 'tail');
  canvas.restore();

  canvas.save();
  const breath = 0.012 * Math.sin(1.6 * t);
  canvas.scale(1 + 0.5 * breath + 0.05 * Math.abs(air), 1 + breath - 0.03 * Math.abs(air));
  drawPart(canvas, flock, kind, 'body');
  canvas.restore();

  canvas.save();
  canvas.translate(0.48 * BODY, -0.12 * BODY + 1.2 * Math.sin(0.5 * phase));
  canvas.rotate(18 - 14 * air, 0, 0);
  drawPart(canvas, flock, kind, 'head');
  canvas.translate(-6.4, -4.6);
  // An ear hangs, flies up as the sheep comes down, and now and then shakes off a dream.
  const flick = Math.max(0, Math.sin(0.53 * t + kind) - 0.97) * 300 * Math.sin(24 * t);
  canvas.rotate(-38 - 30 * air + flick, 0, 0);
  drawPart(canvas, flock, kind, 'ear');
  canvas.restore();

  if (kind === GOLDEN) drawSparkles(canvas, flock.sparkle, t, true);
  canvas.restore();
}
