import { BlendMode, type SkCanvas, type SkImage, Skia, type SkPath, type SkPicture } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, fill, line, newPaint } from '@/kit/canvas/brush';
import { type Dots, dot, drawDots, makeDots, putDot } from '@/kit/canvas/dots';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, record } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { hash01, rng } from '@/kit/numbers/random';
import { drawEye, type EyeArt, newEyeArt } from './eye';
import { blinkAt, dotAt, duskAt, K, type Kind } from './patterns';
import { LAKE, type Stage, stageOf } from './stage';

/** What the eyes are asked to do: the light's path, its seconds for one round, and how long the exercise lasts. */
export type Task = { kind: Kind; period: number; dur: number };

export type StageArt = {
  stage: Stage;
  scenery: { picture: SkPicture; images: SkImage[] };
  stars: Dots;
  eye: EyeArt;
};

/** No star stands lower than the tops of the hills, as a share of the height. */
const HILLTOPS = 0.72;
/** The radii that stars are painted with. */
const STAR = 1.2;
const FAINT = 0.7;

export async function paintStage(area: PlayArea): Promise<StageArt> {
  const stage = stageOf(area);
  const lake = await loadImage(artPictures['eye-lake']);
  return { stage, scenery: sceneryOf(stage, lake), stars: brightStars(stage), eye: newEyeArt() };
}

export function freeStage({ scenery, stars, eye }: StageArt) {
  'worklet';
  scenery.picture.dispose();
  for (const image of [...scenery.images, stars.image, ...eye.stills.map((still) => still.image)]) image.dispose();
}

function brightStars({ width, height }: Stage) {
  const chance = rng(7);
  const places = Array.from({ length: 14 }, () => [chance() * width, chance() * 0.8 * height]).filter(([, y]) => y < HILLTOPS * height);
  const stars = makeDots(places.length, STAR, 1, dot('rgba(230,240,255,0.9)', STAR, 1.4));
  places.forEach(([x, y], i) => {
    putDot(stars.places[i], x, y, STAR, STAR);
  });
  return stars;
}

/** Where the glow of the sky begins: the frame above it has none. */
const FRAME = 90;

function paintSky(canvas: SkCanvas, { width, height }: Stage) {
  const glow = (x: number, y: number, radius: number, colour: string, opacity: number) => {
    const light = around([x, y], radius, [
      [0, colour, opacity],
      [1, colour, 0],
    ]);
    canvas.drawCircle(x, y, radius, light);
  };
  const air = across(
    [0, 0],
    [0, height],
    [
      [0, '#060817'],
      [0.5, '#0D1230'],
      [1, '#171B3F'],
    ],
  );
  canvas.drawRect({ x: 0, y: 0, width, height }, air);
  glow(0.8 * width, 0.12 * height, 0.7 * width, '#5A78C8', 0.14);
  glow(0.1 * width, 0.9 * height, 0.6 * width, '#3C8CA0', 0.12);
  const edge = across(
    [0, 0],
    [0, FRAME],
    [
      [0, '#060818'],
      [0.4, '#060818', 0.55],
      [1, '#060818', 0],
    ],
  );
  canvas.drawRect({ x: 0, y: 0, width, height: FRAME }, edge);
}

/** Of the seventy that stand out, and of the dust behind them. */
function faintStars({ width, height, horizon }: Stage) {
  const chance = rng(42);
  const stars = Array.from({ length: 70 }, (_, i) => ({ x: chance() * width, y: chance() * height, r: 0.5 + 0.45 * hash01(2.7 * i) }));
  for (let i = 0; i < 230; i++) {
    stars.push({ x: hash01(3.1 * i) * width, y: hash01(4.7 * i) ** 1.2 * horizon, r: 0.2 + 0.25 * hash01(1.9 * i) });
  }
  const dots = makeDots(stars.length, FAINT, 0.4, dot('#DCE6FF', FAINT, 0));
  stars.forEach(({ x, y, r }, i) => {
    putDot(dots.places[i], x, y, r, FAINT);
  });
  return dots;
}

/** All that never moves, as one thing to draw: to paint it into one image would take a phone too long. */
function sceneryOf(stage: Stage, lake: SkImage) {
  const { width, height } = stage;
  const sky = paintStill([0, 0, width, height], (canvas) => paintSky(canvas, stage), 1);
  const stars = faintStars(stage);
  const top = (LAKE.top / LAKE.stage) * height;
  const whole = { x: 0, y: 0, width: lake.width(), height: lake.height() };
  const picture = record((canvas) => {
    drawStill(canvas, sky, newPaint());
    drawDots(canvas, stars);
    canvas.drawImageRect(lake, whole, { x: 0, y: top, width, height: height - top }, newPaint());
  });
  return { picture, images: [sky.image, stars.image, lake] };
}

const POINTS = 160;

/** The whole way of the light, or how large it gets. */
export function guideOf({ kind, period, dur }: Task, { cx, cy, ax, ay, radius }: Stage): SkPath | undefined {
  const path = Skia.PathBuilder.Make();
  if (kind === K.nearfar) {
    for (const ring of [0.6, 1.4, 2.4, 3.2]) path.addCircle(cx, cy, 1.6 * radius * ring);
    return path.detach();
  }
  if (kind === K.rest || kind > K.nearfar) return;
  const span = kind === K.diag ? 2 * period : kind === K.fig8 ? period / 0.8 : period;
  for (let i = 0; i <= POINTS; i++) {
    const [x, y] = dotAt(kind, (i / POINTS) * span, period, cx, cy, ax, ay, 10 * dur); // so that a circle does not turn back
    if (i) path.lineTo(x, y);
    else path.moveTo(x, y);
  }
  return path.detach();
}

const GUIDE = [
  { paint: line('#ABC7FF', 7), opacity: 0.022 },
  { paint: line('#ABC7FF', 2), opacity: 0.085 },
];

/** White at heart, blue at its edge, and a shine around it. Its radius is the fifth part of the whole. */
const LIGHT = softLight('#A9D8FF', [
  [0, '#F5FAFF'],
  [0.07, '#F2FAFF'],
  [0.13, '#CCE8FF'],
  [0.18, '#A9D8FF', 0.96],
  [0.205, '#99CFFF', 0.62],
  [0.235, '#85C4FF', 0.3],
  [0.32, '#78BEFF', 0.17],
  [0.48, '#78BEFF', 0.085],
  [0.72, '#73B3FF', 0.024],
  [1, '#73B3FF', 0],
]);
const TRAIL_LIGHT = softLight(
  '#96D2FF',
  [
    [0, '#96D2FF', 0.26],
    [0.5, '#8CC7FF', 0.15],
    [1, '#80BDFF', 0],
  ],
  BlendMode.Plus,
);
/** So many soft discs, each so many seconds behind the one before it. */
const TRAIL = 18;
const TRAIL_STEP = 0.025;

const SLIVERS = 13;
const SLIVER = softLight(
  '#9ED6FF',
  [
    [0, '#9ED6FF', 0.6],
    [0.5, '#8CC7FF', 0.32],
    [1, '#80BDFF', 0],
  ],
  BlendMode.Plus,
);

/** Water gives the light back as a long, broken column. */
function drawReflection(canvas: SkCanvas, { horizon, height, radius }: Stage, x: number, y: number, seconds: number, opacity: number) {
  'worklet';
  const deep = height - horizon;
  const strength = opacity * (0.45 + (0.55 * y) / horizon);
  for (let i = 0; i < SLIVERS; i++) {
    const part = (i + 0.5) / SLIVERS;
    const wave = Math.sin(seconds * (0.9 + 0.13 * (i % 4)) + i * 2.4);
    canvas.save();
    canvas.translate(x + (0.5 + 3.5 * part) * Math.sin(seconds * 1.3 + i * 1.7), horizon + deep * (0.03 + 0.78 * part ** 1.25));
    canvas.scale(radius * (0.5 + 0.75 * part) * (1 + 0.4 * wave), 1 + 1.7 * part);
    SLIVER.setAlphaf(Math.min(1, strength * (1 - part) * (0.8 + 0.2 * wave)));
    canvas.drawCircle(0, 0, 1, SLIVER);
    canvas.restore();
  }
}

function drawGuidedLight(
  canvas: SkCanvas,
  stage: Stage,
  { kind, period, dur }: Task,
  guide: SkPath | undefined,
  seconds: number,
  fade: number,
) {
  'worklet';
  const { cx, cy, ax, ay, radius } = stage;
  if (guide) {
    for (const { paint, opacity } of GUIDE) {
      paint.setAlphaf(opacity * fade);
      canvas.drawPath(guide, paint);
    }
  }
  const [x, y, scale] = dotAt(kind, seconds, period, cx, cy, ax, ay, dur);
  drawReflection(canvas, stage, x, y, seconds, fade * Math.min(1.4, 0.6 + 0.4 * scale));
  if (kind !== K.nearfar && kind !== K.rest) {
    for (let i = Math.min(TRAIL, Math.floor(seconds / TRAIL_STEP)); i > 0; i--) {
      const [tailX, tailY] = dotAt(kind, seconds - TRAIL_STEP * i, period, cx, cy, ax, ay, dur);
      drawLight(canvas, tailX, tailY, 1.25 * radius * (1 - i / (TRAIL + 2)), fade * (1 - i / (TRAIL + 3)), TRAIL_LIGHT);
    }
  }
  drawLight(canvas, x, y, 5 * radius * scale, fade, LIGHT);
}

const DARK = fill('#000000');
/** The frame above stays as it is. */
const DUSK = across(
  [0, 0],
  [0, FRAME],
  [
    [0, '#000000', 0],
    [1, '#000000'],
  ],
);

function darken(canvas: SkCanvas, { width, height }: Stage, opacity: number) {
  'worklet';
  if (opacity <= 0) return;
  DUSK.setAlphaf(opacity);
  canvas.drawRect({ x: 0, y: 0, width, height: FRAME }, DUSK);
  DARK.setAlphaf(opacity);
  canvas.drawRect({ x: 0, y: FRAME, width, height: height - FRAME }, DARK);
}

/** The dark behind warm hands is not black. */
const WARMTH = softLight(
  '#FFB46E',
  [
    [0, '#FFBD7A', 0.36],
    [0.25, '#FFB06B', 0.27],
    [0.5, '#FFA35C', 0.14],
    [0.72, '#FF9957', 0.05],
    [0.87, '#FF9957', 0.012],
    [1, '#FF9957', 0],
  ],
  BlendMode.Plus,
);

function drawWarmth(canvas: SkCanvas, { width, height, cx, cy }: Stage, seconds: number, fade: number) {
  'worklet';
  const breath = Math.sin((2 * Math.PI * seconds) / 10);
  const radius = Math.min(width, height) * (0.26 + 0.05 * breath);
  drawLight(canvas, cx, cy, 1.55 * radius, fade * (0.85 + 0.15 * breath), WARMTH);
  // A smaller light wanders in it, as one sees it behind closed lids.
  const [x, y] = [cx + 0.22 * radius * Math.sin(0.23 * seconds), cy + 0.16 * radius * Math.cos(0.31 * seconds)];
  drawLight(canvas, x, y, 0.8 * radius, 0.5 * fade, WARMTH);
}

/** The seconds since a task began, how far it has faded in, and how dark the one before it was: that must not end with a flash. */
export type Moment = { seconds: number; fade: number; dusk: number };

export function drawStage(canvas: SkCanvas, art: StageArt, task: Task, guide: SkPath | undefined, { seconds, fade, dusk }: Moment) {
  'worklet';
  const { stage, scenery, stars, eye } = art;
  const { kind } = task;
  canvas.drawPicture(scenery.picture);
  stars.paint.setAlphaf(0.45 + 0.35 * Math.sin(0.9 * seconds));
  drawDots(canvas, stars);

  if (kind === K.none) return;
  darken(canvas, stage, Math.max(dusk * (1 - fade), kind === K.palm ? fade * duskAt(seconds) : 0));
  if (kind === K.palm) {
    drawWarmth(canvas, stage, seconds, fade);
  } else if (kind === K.blink) {
    drawEye(canvas, stage, eye, blinkAt(seconds), Math.sin(0.5 * seconds), fade);
  } else {
    drawGuidedLight(canvas, stage, task, guide, seconds, fade);
  }
}
