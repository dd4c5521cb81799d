/*
 * Draws a face with two channels of breath, and fingers that close one nostril or both. A reaction
 * turns the current phase into one small number, and only when that number changes do the fingers,
 * the lights at the nostrils and the point between the brows glide to their new state. Meanwhile
 * start and end, taken straight from the progress of the phase, move a comet along both channels;
 * the glow of each side decides whether it is seen. The right channel is the left one mirrored,
 * and the pictures of the fingers are flipped in the same way.
 */
import { Manrope_700Bold } from '@expo-google-fonts/manrope/700Bold';
import { Group, LinearGradient, Path, Picture, type SkCanvas, Skia, type SkPath, useFont, vec } from '@shopify/react-native-skia';
import { useCallback, useMemo } from 'react';
import { Easing, type SharedValue, useAnimatedReaction, useDerivedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { across, fill, shape, stroke } from '@/kit/canvas/brush';
import { drawDots, makeDots, putDot } from '@/kit/canvas/dots';
import { Glow } from '@/kit/canvas/glow';
import { useParts } from '@/kit/canvas/pictures';
import { usePicture } from '@/kit/canvas/scene';
import { Painted, paintStill, type Still } from '@/kit/canvas/still';
import { alpha } from '@/kit/numbers/colour';
import { fract, lerp } from '@/kit/numbers/random';
import { glide } from '../breath/glide';
import { KIND } from '../breath/plan';
import { useAppearing } from './amounts';
import { partsOf } from './parts';
import type { VizProps } from './props';
import { Word } from './Word';

/** Roughly the outline of the head: enough for a light around it. */
const HEAD =
  'M0 -1.2C0.6 -1.2 0.84 -0.8 0.82 -0.2C0.8 0.3 0.6 0.7 0.34 0.9C0.2 1 -0.2 1 -0.34 0.9C-0.6 0.7 -0.8 0.3 -0.82 -0.2C-0.84 -0.8 -0.6 -1.2 0 -1.2Z';
/** From the left nostril up to the point between the brows. */
const CHANNEL = 'M -0.085 0.28 C -0.2 0.12 -0.3 -0.12 -0.22 -0.36 C -0.16 -0.52 -0.06 -0.58 0 -0.62';

const PARTS = partsOf({ face: 'breath-face', thumb: 'breath-thumb', finger: 'breath-finger' });

/** Which nostril the fingers close, for each of the six phases of a round. */
const LEFT_CLOSED = [0, 1, 1, 1, 1, 0];
/**
 * Read the two lists in columns: in phases 0 and 5 only the left nostril is open, in 2 and 3 only
 * the right, and in 1 and 4 both are closed. Both lists need an entry for each idx of a round.
 */
const RIGHT_CLOSED = [1, 1, 0, 0, 1, 1];

/** A calm face, seen like one's own in a mirror, and the way of the breath through it. */
export function NostrilViz({ layout: { radius }, hero, shown, values: { kind, p, idx, n, fill } }: VizProps) {
  const font = useFont(Manrope_700Bold, 13);
  const parts = useParts(PARTS);
  const opacity = useAppearing(!!parts);
  const { halo, left, right } = useMemo(() => paintHalo(radius), [radius]);
  const padL = useSharedValue(0);
  const padR = useSharedValue(0);
  const glowL = useSharedValue(0);
  const glowR = useSharedValue(0);
  const eye = useSharedValue(0);

  useAnimatedReaction(
    () => {
      // The lists are used only in a round of six phases; in any other pattern both nostrils stay
      // open.
      const round = n.value === 6;
      const flows = kind.value === KIND.in || kind.value === KIND.out;
      const holds = kind.value === KIND.hold || kind.value === KIND.rest;
      // The state is packed into bits: 1 for left closed, 2 for right closed, 4 for flowing and 8
      // for holding. A plain number can be compared with the one before, while a new object would
      // differ every time. An in-breath in phase 3 gives 1 + 0 + 4 = 5, a hold in phase 1 gives 1
      // + 2 + 8 = 11.
      return (round ? LEFT_CLOSED[idx.value] + 2 * RIGHT_CLOSED[idx.value] : 0) + (flows ? 4 : 0) + (holds ? 8 : 0);
    },
    (code, before) => {
      // This runs at every change of the values read above, so without this check the glides could
      // be started again halfway. Two phases with the same code, such as an out-breath in 2 and an
      // in-breath in 3, leave the fingers where they are.
      if (code === before) return;
      const leftClosed = code & 1;
      const rightClosed = (code >> 1) & 1;
      const flows = (code >> 2) & 1;
      const change = glide(650, Easing.inOut(Easing.cubic));
      padL.value = withTiming(leftClosed, change);
      padR.value = withTiming(rightClosed, change);
      // A side glows only while breath flows and its nostril is open. Code 5 gives 1 * (1 - 1) = 0
      // for the left and 1 * (1 - 0) = 1 for the right.
      glowL.value = withTiming(flows * (1 - leftClosed), change);
      glowR.value = withTiming(flows * (1 - rightClosed), change);
      // Holding is the highest bit, so what remains after the shift is 0 or 1 and needs no mask.
      eye.value = withTiming(code >> 3, change);
    },
  );

  // A light with a tail, upwards on the in-breath and down on the out-breath.
  const start = useDerivedValue(() => (kind.value === KIND.out ? 1 - p.value : Math.max(0, p.value - 0.32)));
  // The comet is up to 0.32 of the channel long and grows out of the end where it sets off. At p =
  // 0.5 it covers 0.18 to 0.5 on the in-breath, with its head at end, and 0.5 to 0.82 on the
  // out-breath, with its head at start.
  const end = useDerivedValue(() => (kind.value === KIND.out ? Math.min(1, 1.32 - p.value) : p.value));
  const shine = useDerivedValue(() => 0.2 + 0.25 * fill.value);
  const dotL = useDerivedValue(() => 0.35 + 0.65 * glowL.value);
  const dotR = useDerivedValue(() => 0.35 + 0.65 * glowR.value);
  const brow = useDerivedValue(() => radius * (0.08 + 0.05 * eye.value));
  return (
    <Group transform={hero}>
      <Painted still={halo} opacity={shine} />
      {parts && (
        <Group opacity={opacity}>
          <Group transform={[{ scale: radius / 100 }]}>
            <Painted still={parts.face} />
          </Group>
          <Channel path={left} glow={glowL} start={start} end={end} />
          <Channel path={right} glow={glowR} start={start} end={end} />
          <Glow c={vec(-0.085 * radius, 0.3 * radius)} r={0.035 * radius} color="#C8F7D2" opacity={dotL} blur={0.02 * radius} />
          <Glow c={vec(0.085 * radius, 0.3 * radius)} r={0.035 * radius} color="#C8F7D2" opacity={dotR} blur={0.02 * radius} />
          <Glow c={vec(0, -0.62 * radius)} r={brow} color="#E2F7C8" opacity={0.75} blur={8} />
          <Finger still={parts.finger} side={-1} amt={padL} radius={radius} />
          <Finger still={parts.thumb} side={1} amt={padR} radius={radius} />
        </Group>
      )}
      {font && (
        <>
          <Word font={font} text="L" x={-1.02 * radius} y={0.04 * radius} shown={shown} color={LETTERS} />
          <Word font={font} text="R" x={1.02 * radius} y={0.04 * radius} shown={shown} color={LETTERS} />
          <Word font={font} text="ring finger" x={-0.62 * radius} y={1.2 * radius} shown={shown} color="#FFE3D3" opacity={padL} />
          <Word font={font} text="thumb" x={0.62 * radius} y={1.2 * radius} shown={shown} color="#FFE3D3" opacity={padR} />
        </>
      )}
    </Group>
  );
}

/** On its way up a channel passes behind the closed eye, and is hardly seen there. */
const PLACES = [0, 0.24, 0.36, 0.54, 0.7, 1];
/**
 * One opacity for each entry of PLACES, so the two lists must stay equally long. The colour fades
 * between 0.24 and 0.36, stays faint until 0.54 and is back at 0.7.
 */
const shades = (colour: string) => [1, 1, 0.16, 0.16, 1, 1].map((opacity) => alpha(colour, opacity));

type ChannelProps = { path: SkPath; glow: SharedValue<number>; start: SharedValue<number>; end: SharedValue<number> };

/** The dots that the comet's glow is made of: at every frame, they are drawn much sooner than a blurred line. */
const GLOWS = 8;
const GLOW_R = 10;
const paintGlow = (canvas: SkCanvas) => canvas.drawCircle(0, 0, 7, fill('rgba(143,227,164,0.4)', 1, 9));
/**
 * Stands in for the channel while its light is out, so that there is no line to stroke.
 */
const NOTHING = Skia.Path.Make();

/**
 * Layers one channel: the faint way, the soft glow of the comet and its bright core. The way is a
 * still picture whose opacity alone changes; the glow is drawn again as the comet moves, and the
 * core is the same path cut to start and end.
 */
function Channel({ path, glow, start, end }: ChannelProps) {
  const points = useMemo(() => pointsOf(path), [path]);
  // The path has to begin at the nostril and end at the brows, as its first point is taken for the
  // bottom of the gradient and its last for the top.
  const [{ y: bottom }, { y: top }] = [points[0], points[points.length - 1]];
  const way = useMemo(() => {
    const { x, y, width, height } = path.getBounds();
    const stops = shades('#B6F0C2').map((shade, i) => [PLACES[i], shade] as const);
    const paint = stroke(across([0, y + height], [0, y], stops), 3);
    // The margin of 2 on each side leaves room for half of the stroke's width, 1.5, and its soft
    // edge.
    return paintStill([x - 2, y - 2, width + 4, height + 4], (canvas) => canvas.drawPath(path, paint));
  }, [path]);
  const glows = useMemo(() => makeDots(GLOWS, GLOW_R, 1, paintGlow), []);
  // The three values are joined into one, as the picture is drawn from a single shared value.
  const comet = useDerivedValue(() => ({ start: start.value, end: end.value, glow: glow.value }));
  const drawTail = useCallback(
    (canvas: SkCanvas, { start, end, glow }: { start: number; end: number; glow: number }) => {
      'worklet';
      if (glow === 0) return;
      glows.places.forEach((place, i) => {
        // Spreads the dots evenly from start to end, then turns each share into a position among
        // the 25 points. From 0.18 to 0.5, dot 3 is at 0.317 * 24 = 7.6, so it lies 0.6 of the way
        // from point 7 to point 8. At 1 the position is 24, the last point, so neither index runs
        // past the end.
        const at = lerp(start, end, i / (GLOWS - 1)) * (points.length - 1);
        const from = points[Math.floor(at)];
        const to = points[Math.ceil(at)];
        // A dot behind the eye gets size 0. These limits are shares of the channel's length, while
        // the gradients go by height, so they are not the same numbers as in PLACES.
        const behindEye = at > 0.3 * (points.length - 1) && at < 0.6 * (points.length - 1);
        putDot(place, lerp(from.x, to.x, fract(at)), lerp(from.y, to.y, fract(at)), behindEye ? 0 : GLOW_R, GLOW_R);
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
      <Path path={lit} start={start} end={end} strokeWidth={4} opacity={glow}>
        <LinearGradient start={vec(0, bottom)} end={vec(0, top)} colors={shades('#F4FFF2')} positions={PLACES} />
      </Path>
    </Group>
  );
}

/** Points along a path, equally far from each other. */
function pointsOf(path: SkPath) {
  // Only the first contour is measured, so a channel must be one unbroken line. If there is none,
  // all the points fall on 0, 0.
  const contour = Skia.ContourMeasureIter(path, false, 1).next();
  // 25 points make 24 equal steps, so the last one lies exactly at the end of the path.
  return Array.from({ length: 25 }, (_, i) => {
    const [{ x, y }] = contour?.getPosTan((contour.length() * i) / 24) ?? [vec(0, 0)];
    return { x, y };
  });
}

type FingerProps = { still: Still; side: -1 | 1; amt: SharedValue<number>; radius: number };

/** The finger that closes a nostril. It slides in from the side. */
function Finger({ still, side, amt, radius }: FingerProps) {
  // The last entry works on the picture first: it is flipped, scaled and tilted, and only then
  // moved. With a radius of 100 the finger comes from 51 to the side and 54 down to 21 and 42 as
  // `amt` goes from 0 to 1, fading in on the way.
  const transform = useDerivedValue(() => [
    { translateX: side * radius * (0.21 + 0.3 * (1 - amt.value)) },
    { translateY: radius * (0.42 + 0.12 * (1 - amt.value)) },
    { rotate: -0.38 * side },
    { scale: radius / 100 },
    { scaleX: side },
  ]);
  return (
    <Group opacity={amt} transform={transform}>
      <Painted still={still} />
    </Group>
  );
}

const LETTERS = 'rgba(220,255,240,0.6)';

function paintHalo(radius: number) {
  const glow = fill('#6FC488', 1, 0.2 * radius);
  return {
    halo: paintStill(
      [-1.4 * radius, -1.7 * radius, 2.8 * radius, 3.4 * radius],
      (canvas) => canvas.drawPath(shape(HEAD, radius), glow),
      0.5,
    ),
    left: shape(CHANNEL, radius),
    right: shape(CHANNEL, -radius),
  };
}
