import { Manrope_700Bold } from '@expo-google-fonts/manrope/700Bold';
import { Group, Oval, Path, Picture, type SkCanvas, type SkFont, Skia, type SkPath, Text, useFont, vec } from '@shopify/react-native-skia';
import { useCallback, useMemo } from 'react';
import { Easing, type SharedValue, useAnimatedReaction, useDerivedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { drawDots, makeDots, putDot } from '@/kit/canvas/dots';
import { Glow } from '@/kit/canvas/glow';
import { usePicture } from '@/kit/canvas/scene';
import { gradient, ink, Painted, paintStill, shape } from '@/kit/canvas/still';
import { textWidth } from '@/kit/canvas/textWidth';
import { fract, lerp } from '@/kit/numbers/random';
import { KIND } from '../host/plan';
import { glide, type VizProps } from './common';

const FACE =
  'M 0 -1.05 C 0.52 -1.05 0.78 -0.7 0.78 -0.2 C 0.78 0.25 0.62 0.62 0.38 0.86 C 0.24 1.0 0.1 1.04 0 1.04 C -0.1 1.04 -0.24 1.0 -0.38 0.86 C -0.62 0.62 -0.78 0.25 -0.78 -0.2 C -0.78 -0.7 -0.52 -1.05 0 -1.05 Z';
const FEATURES =
  'M -0.44 -0.2 Q -0.31 -0.1 -0.18 -0.2 M 0.18 -0.2 Q 0.31 -0.1 0.44 -0.2 M -0.46 -0.36 Q -0.32 -0.44 -0.17 -0.37 M 0.17 -0.37 Q 0.32 -0.44 0.46 -0.36 M -0.05 -0.3 Q -0.07 0.0 -0.12 0.18 Q -0.2 0.3 -0.1 0.34 Q 0 0.38 0.1 0.34 Q 0.2 0.3 0.12 0.18 M -0.17 0.56 Q 0 0.64 0.17 0.56';
/** From the left nostril up to the point between the brows. */
const CHANNEL = 'M -0.085 0.28 C -0.2 0.12 -0.3 -0.12 -0.22 -0.36 C -0.16 -0.52 -0.06 -0.58 0 -0.62';

/** Which nostril the fingers close, for each of the six phases of a round. */
const LEFT_CLOSED = [0, 1, 1, 1, 1, 0];
const RIGHT_CLOSED = [1, 1, 0, 0, 1, 1];

/** A calm face, seen like one's own in a mirror, and the way of the breath through it. */
export function NostrilViz({ L: { R }, hero, b: { kind, p, idx, n, fill } }: VizProps) {
  const font = useFont(Manrope_700Bold, 13);
  const { halo, left, right } = useMemo(() => paintHalo(R), [R]);
  const face = useMemo(() => paintFace(R, font), [R, font]);
  const padL = useSharedValue(0);
  const padR = useSharedValue(0);
  const glowL = useSharedValue(0);
  const glowR = useSharedValue(0);
  const eye = useSharedValue(0);

  useAnimatedReaction(
    () => {
      const round = n.value === 6;
      const flows = kind.value === KIND.in || kind.value === KIND.out;
      const holds = kind.value === KIND.hold || kind.value === KIND.rest;
      return (round ? LEFT_CLOSED[idx.value] + 2 * RIGHT_CLOSED[idx.value] : 0) + (flows ? 4 : 0) + (holds ? 8 : 0);
    },
    (code, before) => {
      if (code === before) return;
      const leftClosed = code & 1;
      const rightClosed = (code >> 1) & 1;
      const flows = (code >> 2) & 1;
      const change = glide(650, Easing.inOut(Easing.cubic));
      padL.value = withTiming(leftClosed, change);
      padR.value = withTiming(rightClosed, change);
      glowL.value = withTiming(flows * (1 - leftClosed), change);
      glowR.value = withTiming(flows * (1 - rightClosed), change);
      eye.value = withTiming(code >> 3, change);
    },
  );

  // A light with a tail, upwards on the in-breath and down on the out-breath.
  const start = useDerivedValue(() => (kind.value === KIND.out ? 1 - p.value : Math.max(0, p.value - 0.32)));
  const end = useDerivedValue(() => (kind.value === KIND.out ? Math.min(1, 1.32 - p.value) : p.value));
  const shine = useDerivedValue(() => 0.2 + 0.25 * fill.value);
  const dotL = useDerivedValue(() => 0.35 + 0.65 * glowL.value);
  const dotR = useDerivedValue(() => 0.35 + 0.65 * glowR.value);
  const brow = useDerivedValue(() => R * (0.08 + 0.05 * eye.value));
  return (
    <Group transform={hero}>
      <Painted still={halo} opacity={shine} />
      <Painted still={face} />
      <Channel path={left} glow={glowL} start={start} end={end} />
      <Channel path={right} glow={glowR} start={start} end={end} />
      <Oval x={-0.13 * R} y={0.275 * R} width={0.09 * R} height={0.05 * R} color="#B6F0C2" opacity={dotL} />
      <Oval x={0.04 * R} y={0.275 * R} width={0.09 * R} height={0.05 * R} color="#B6F0C2" opacity={dotR} />
      <Glow c={vec(0, -0.62 * R)} r={brow} color="#E2F7C8" opacity={0.75} blur={8} />
      <Pad side={-1} amt={padL} R={R} font={font} label="ring finger" />
      <Pad side={1} amt={padR} R={R} font={font} label="thumb" />
    </Group>
  );
}

type ChannelProps = { path: SkPath; glow: SharedValue<number>; start: SharedValue<number>; end: SharedValue<number> };

/** The dots that the comet's glow is made of: at every frame, they are drawn much sooner than a blurred line. */
const GLOWS = 8;
const GLOW_R = 10;
const paintGlow = (canvas: SkCanvas) => canvas.drawCircle(0, 0, 7, ink('rgba(143,227,164,0.4)', { blur: 9 }));
const NOTHING = Skia.Path.Make();

function Channel({ path, glow, start, end }: ChannelProps) {
  const points = useMemo(() => pointsOf(path), [path]);
  const way = useMemo(() => {
    const { x, y, width, height } = path.getBounds();
    return paintStill([x - 2, y - 2, width + 4, height + 4], (canvas) => canvas.drawPath(path, ink('#B6F0C2', { stroke: 3 })));
  }, [path]);
  const glows = useMemo(() => makeDots(GLOWS, GLOW_R, 1, paintGlow), []);
  const comet = useDerivedValue(() => ({ start: start.value, end: end.value, glow: glow.value }));
  const drawTail = useCallback(
    (canvas: SkCanvas, { start, end, glow }: { start: number; end: number; glow: number }) => {
      'worklet';
      if (glow === 0) return;
      glows.places.forEach((place, i) => {
        const at = lerp(start, end, i / (GLOWS - 1)) * (points.length - 1);
        const from = points[Math.floor(at)];
        const to = points[Math.ceil(at)];
        putDot(place, lerp(from.x, to.x, fract(at)), lerp(from.y, to.y, fract(at)), GLOW_R, GLOW_R);
      });
      // While the comet is short its dots lie on each other.
      glows.paint.setAlphaf(glow * (0.2 + 2.5 * (end - start)));
      drawDots(canvas, glows);
    },
    [glows, points],
  );
  const tail = usePicture(comet, drawTail);
  const opacity = useDerivedValue(() => 0.18 + 0.35 * glow.value);
  const lit = useDerivedValue(() => (glow.value > 0 ? path : NOTHING));
  return (
    <Group style="stroke" strokeCap="round">
      <Painted still={way} opacity={opacity} />
      <Picture picture={tail} />
      <Path path={lit} start={start} end={end} strokeWidth={4} color="#F4FFF2" opacity={glow} />
    </Group>
  );
}

/** Points along a path, equally far from each other. */
function pointsOf(path: SkPath) {
  const contour = Skia.ContourMeasureIter(path, false, 1).next();
  return Array.from({ length: 25 }, (_, i) => {
    const [{ x, y }] = contour?.getPosTan((contour.length() * i) / 24) ?? [vec(0, 0)];
    return { x, y };
  });
}

type PadProps = { side: -1 | 1; amt: SharedValue<number>; R: number; font: SkFont | null; label: string };

/** The finger that closes a nostril. It slides in from the side. */
function Pad({ side, amt, R, font, label }: PadProps) {
  const pad = useMemo(() => paintPad((side > 0 ? 0.17 : 0.14) * R, 0.44 * R), [side, R]);
  const transform = useDerivedValue(() => [
    { translateX: side * R * (0.21 + 0.3 * (1 - amt.value)) },
    { translateY: 0.42 * R },
    { rotate: -0.38 * side },
  ]);
  return (
    <Group opacity={amt}>
      <Group transform={transform}>
        <Painted still={pad} />
      </Group>
      {font && <Text font={font} text={label} x={side * 0.55 * R - textWidth(font, label) / 2} y={1.2 * R} color="#FFE3D3" />}
    </Group>
  );
}

function paintPad(width: number, height: number) {
  const pad = (dx: number, dy: number) =>
    Skia.RRectXY(Skia.XYWHRect(dx - width / 2, dy - 0.25 * height, width, height), width / 2, width / 2);
  const skin = gradient({ from: vec(-width / 2, 0), to: vec(width / 2, 0) }, ['#F9C9AE', '#FFDCC6', '#E9A98C']);
  return paintStill([-width / 2 - 20, -0.25 * height - 20, width + 45, height + 45], (canvas) => {
    canvas.drawRRect(pad(3, 5), ink('rgba(0,0,0,0.25)', { blur: 6 }));
    canvas.drawRRect(pad(0, 0), ink('#FFDCC6', { shader: skin }));
  });
}

function paintHalo(R: number) {
  const glow = ink('#6FC488', { blur: 0.2 * R });
  return {
    halo: paintStill([-1.4 * R, -1.7 * R, 2.8 * R, 3.4 * R], (canvas) => canvas.drawPath(shape(FACE, R), glow), 0.5),
    left: shape(CHANNEL, R),
    right: shape(CHANNEL, -R),
  };
}

function paintFace(R: number, font: SkFont | null) {
  const face = shape(FACE, R);
  const skin = gradient({ centre: vec(-0.2 * R, -0.4 * R), reach: 1.5 * R }, ['#3F6E4C', '#244630', '#152C1D']);
  return paintStill([-1.1 * R, -1.1 * R, 2.2 * R, 2.2 * R], (canvas) => {
    for (const x of [-0.86, 0.72]) canvas.drawOval(Skia.XYWHRect(x * R, -0.24 * R, 0.14 * R, 0.34 * R), ink('#24442E'));
    canvas.drawPath(face, ink('#244630', { shader: skin }));
    canvas.drawPath(face, ink('rgba(200,245,205,0.35)', { stroke: 2 }));
    canvas.drawPath(shape(FEATURES, R), ink('rgba(225,248,225,0.55)', { stroke: 2.4 }));
    if (!font) return;
    canvas.drawText('L', -1.02 * R, 0.04 * R, ink('rgba(220,255,240,0.6)'), font);
    canvas.drawText('R', 0.95 * R, 0.04 * R, ink('rgba(220,255,240,0.6)'), font);
  });
}
