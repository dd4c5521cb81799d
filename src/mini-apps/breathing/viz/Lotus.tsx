import { Group, Oval, Picture, type SkCanvas, type SkImage, Skia, type SkRect } from '@shopify/react-native-skia';
import { useCallback, useMemo } from 'react';
import { useDerivedValue } from 'react-native-reanimated';
import { across, around, evenly, fill, inside, line, type Point, placed, polygon } from '@/kit/canvas/brush';
import { Glow } from '@/kit/canvas/glow';
import { usePicture } from '@/kit/canvas/scene';
import { Painted, paintStill, record, SMOOTH } from '@/kit/canvas/still';
import { lerp } from '@/kit/numbers/random';
import type { VizProps } from './props';

type Layer = { n: number; len: number; w: number; closed: number; open: number; colors: [string, string] };

/**
 * The rings of petals, the outer one first. Length and half the width are in scene radii; `closed` and `open` say how far the
 * outermost petals lean to the side, in radians. Colours go from the foot to the tip.
 */
const LAYERS: Layer[] = [
  { n: 7, len: 0.92, w: 0.3, closed: 0.16, open: 1.32, colors: ['#E9B3A0', '#FFF3EA'] },
  { n: 5, len: 0.86, w: 0.32, closed: 0.1, open: 0.92, colors: ['#E3A08B', '#FFE8DC'] },
  { n: 3, len: 0.8, w: 0.34, closed: 0.06, open: 0.5, colors: ['#DA8B78', '#FFDDCF'] },
];

/** A lotus on a pond that opens with the breath. */
export function LotusViz({ width, height, layout: { radius }, hero, values: { fill } }: VizProps) {
  const wide = 3 * Math.max(width, height);
  const pond = useMemo(() => record((canvas) => paintPond(canvas, radius, wide)), [radius, wide]);
  const pads = useMemo(() => record((canvas) => paintPads(canvas, radius)), [radius]);
  const mirror = useMemo(() => paintMirror(radius), [radius]);
  const reflection = useDerivedValue(() => 0.12 + 0.22 * fill.value);
  const halo = useDerivedValue(() => radius * (0.55 + 0.55 * fill.value));
  const shine = useDerivedValue(() => 0.35 + 0.45 * fill.value);
  const petals = useMemo(() => LAYERS.flatMap((layer) => petalsOf(layer, radius)), [radius]);
  const drawPetals = useCallback(
    (canvas: SkCanvas, open: number) => {
      'worklet';
      for (const petal of petals) drawPetal(canvas, petal, open);
    },
    [petals],
  );
  const flower = usePicture(fill, drawPetals);
  return (
    <Group transform={hero}>
      <Group transform={[{ translateY: 0.45 * radius }]}>
        <Picture picture={pond} />
        <Painted still={mirror} opacity={reflection} />
      </Group>
      <Glow r={halo} color="#FFD2B8" opacity={shine} blur={0.35 * radius} />
      <Group transform={[{ translateY: 0.45 * radius }]}>
        <Picture picture={pads} />
        <Picture picture={flower} />
        <Oval x={-0.12 * radius} y={-0.1 * radius} width={0.24 * radius} height={0.12 * radius} color="#FFD36E" />
      </Group>
    </Group>
  );
}

/** The water from the water line down, which is a little below the origin. */
function paintPond(canvas: SkCanvas, radius: number, wide: number) {
  const depths = ['rgba(186,212,202,0.8)', 'rgba(164,200,189,0.88)', 'rgba(150,188,177,0.92)'];
  const water = across([0, 0], [0, 1.6 * radius], evenly(depths));
  canvas.drawRect(Skia.XYWHRect(-wide / 2, 0.02 * radius, wide, wide), water);
  canvas.drawRect(Skia.XYWHRect(-wide / 2, 0.02 * radius, wide, 1), fill('rgba(255,255,255,0.45)'));
}

/** The flower's light on the water. */
function paintMirror(radius: number) {
  const light = fill('#F6C9B6', 1, 0.18 * radius);
  return paintStill(
    [-1.2 * radius, -0.5 * radius, 2.4 * radius, 2.1 * radius],
    (canvas) => canvas.drawOval(Skia.XYWHRect(-0.6 * radius, 0.1 * radius, 1.2 * radius, 0.9 * radius), light),
    0.5,
  );
}

/** Two lily pads, and the flower's shadow. */
function paintPads(canvas: SkCanvas, radius: number) {
  const oval = (x: number, y: number, width: number, height: number) =>
    Skia.XYWHRect(x * radius, y * radius, width * radius, height * radius);
  paintPad(canvas, oval(-1.15, -0.05, 0.9, 0.26), '#7FA98A', 2.72);
  paintPad(canvas, oval(0.3, 0, 0.85, 0.24), '#6F9C7E', 0.5);
  canvas.drawOval(oval(-0.6, 0.06, 1.2, 0.2), fill('rgba(60,96,90,0.18)'));
}

const NOTCH = 0.13;
const VEINS = 13;

/** A leaf that floats, with its notch towards `notch`. On the pad's plane it is a disc of radius 1. */
function paintPad(canvas: SkCanvas, pad: SkRect, green: string, notch: number) {
  const { x, y, width, height } = pad;
  const to = (angle: number, far: number): Point => [far * Math.cos(angle), far * Math.sin(angle)];
  canvas.drawOval({ x, y: y + 0.07 * height, width, height }, fill('rgba(40,74,66,0.3)')); // it is as thick as a finger
  canvas.drawOval(pad, fill(green));
  placed(canvas, [x + width / 2, y + height / 2], 0, () => {
    canvas.scale(width / 2, height / 2);
    const leaf = Skia.Path.Circle(0, 0, 1);
    inside(canvas, leaf, () => {
      canvas.drawPaint(
        around([-0.4, -0.75], 1.7, [
          [0, '#F2FFE4', 0.4],
          [0.55, '#F2FFE4', 0],
          [1, '#1F4A3C', 0.34],
        ]),
      );
      const vein = line('#E6F6DA', 0.022, 0.42);
      for (let i = 0; i < VEINS; i++) {
        const angle = notch + 2 * NOTCH + ((i + 0.5) / VEINS) * (2 * Math.PI - 4 * NOTCH);
        const [fork, side] = [to(angle, 0.58), 0.11];
        canvas.drawLine(0, 0, ...fork, vein);
        for (const way of [-side, side]) canvas.drawLine(...fork, ...to(angle + way, 0.95), vein);
      }
      // The water shows in the notch, and the leaf's far edge throws a little shade on it.
      canvas.drawPath(
        polygon([[0.06 * Math.cos(notch), 0.06 * Math.sin(notch)], to(notch - NOTCH, 1.2), to(notch + NOTCH, 1.2)]),
        fill('#A9CCC0'),
      );
      canvas.drawLine(0, 0, ...to(notch - NOTCH, 1), line('#2E5C4C', 0.03, 0.5));
      canvas.drawLine(0, 0, ...to(notch + NOTCH, 1), line('#F4FFE9', 0.024, 0.6));
    });
    const rim = { x: -0.98, y: -0.98, width: 1.96, height: 1.96 };
    const [from, sweep] = [180, 150];
    canvas.drawArc(rim, from, sweep, false, line('#F6FFE8', 0.035, 0.75));
  });
}

/** One petal with its foot at the origin. `closed` and `open` are how far it leans, in degrees. */
type Petal = { image: SkImage; from: SkRect; to: SkRect; closed: number; open: number };

function petalsOf(layer: Layer, radius: number): Petal[] {
  const { image, whole: from, place: to } = paintPetal(layer, radius);
  return Array.from({ length: layer.n }, (_, i) => {
    const lean = ((2 * i) / (layer.n - 1) - 1) * (180 / Math.PI); // from the left to the right
    return { image, from, to, closed: lean * layer.closed, open: lean * layer.open };
  });
}

const PAINT = Skia.Paint();

function drawPetal(canvas: SkCanvas, { image, from, to, closed, open }: Petal, opened: number) {
  'worklet';
  canvas.save();
  canvas.rotate(lerp(closed, open, opened), 0, 0);
  canvas.scale(1, 0.9 + 0.1 * opened);
  canvas.drawImageRectOptions(image, from, to, SMOOTH.filter, SMOOTH.mipmap, PAINT);
  canvas.restore();
}

function paintPetal({ len, w, colors }: Layer, radius: number) {
  const l = len * radius;
  const half = w * radius;
  const petal = Skia.PathBuilder.Make()
    .cubicTo(0.95 * half, -0.22 * l, 0.72 * half, -0.8 * l, 0, -l)
    .cubicTo(-0.72 * half, -0.8 * l, -0.95 * half, -0.22 * l, 0, 0)
    .close()
    .detach();
  const vein = Skia.PathBuilder.Make()
    .moveTo(0, -0.08 * l)
    .quadTo(0.02 * l, -0.5 * l, 0, -0.86 * l)
    .detach();
  return paintStill([-half, -l - 2, 2 * half, l + 4], (canvas) => {
    canvas.drawPath(petal, across([0, 0], [0, -l], evenly(colors)));
    canvas.drawPath(petal, line('rgba(160,84,62,0.3)', 1));
    canvas.drawPath(vein, line('rgba(255,255,255,0.35)', 1));
  });
}
