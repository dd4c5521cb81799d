/*
 * Draws a sea whose level follows the breath, under a low sun and a few stars. A shader paints the
 * swells, the water in front and a line of foam, and a layer of bubbles is drawn over its edge.
 * Both read the same derived values for time, level and foam, so they stay together from frame to
 * frame. The foam comes up on the out-breath and dies away after it.
 */
import { Circle, Picture, Rect, Shader, type SkCanvas, vec } from '@shopify/react-native-skia';
import { useCallback, useMemo } from 'react';
import { useDerivedValue } from 'react-native-reanimated';
import { dot, drawDots, makeDots, putDot } from '@/kit/canvas/dots';
import { Glow } from '@/kit/canvas/glow';
import { usePicture } from '@/kit/canvas/scene';
import { compile, EDGES, rgb } from '@/kit/canvas/shader';
import { Stars } from '@/kit/canvas/stars';
import { fract, lerp } from '@/kit/numbers/random';
import { KIND } from '../breath/plan';
import { useKindAmount } from './amounts';
import type { VizProps } from './props';

/**
 * The distance between the bubbles before each is shifted a little: a width of 390 needs 44 of
 * them to reach the right edge.
 */
const BUBBLE_GAP = 9;
const BUBBLE = 3;
/** No wave is higher above the water's level. */
const HIGHEST = 48;
/** Nor is a trough deeper below it, with its foam. */
const LOWEST = 20;

/** A tide that rises with the breath in the evening sun, and rolls back in foam. */
export function OceanViz({ width, height, layout: { radius, intro, wordsTop }, values: { fill, kind, time, stage } }: VizProps) {
  const out = useKindAmount(kind, [KIND.out], 900);
  // y grows downwards, so high is the smaller number. As stage goes from 0 to 1, the tide passes
  // from a range around the scene's middle to one across the screen. At stage 1, with a height of
  // 800 and wordsTop at 620, it runs from 600 with empty lungs to 160 with full ones.
  const level = useDerivedValue(() => {
    const { y, scale } = intro.value;
    const room = radius * scale;
    const high = lerp(y - 0.85 * room, 0.2 * height, stage.value);
    const low = lerp(y + 0.95 * room, wordsTop - LOWEST, stage.value); // so that the surf never runs through the words
    return lerp(low, high, fill.value);
  });
  // The water's rectangle begins just above the tallest wave, so no pixels of open sky are shaded.
  // The farthest swell reaches 30 + 10 + 5 = 45 above the level, which fits under 48; taller waves
  // would be cut off flat unless HIGHEST grows too.
  const top = useDerivedValue(() => level.value - HIGHEST);
  // The keys must be the names of the shader's uniforms. The bubbles are drawn from the same
  // object.
  const water = useDerivedValue(() => ({ res: [width, height], t: time.value, level: level.value, foam: out.value }));
  const bubbles = useMemo(() => makeDots(Math.ceil(width / BUBBLE_GAP), BUBBLE, 0.9, dot('#F6FEFF', BUBBLE, 1)), [width]);
  const drawFoam = useCallback(
    (canvas: SkCanvas, { t, level, foam }: { t: number; level: number; foam: number }) => {
      'worklet';
      if (foam < 0.02) return;
      bubbles.places.forEach((place, i) => {
        // A scattered number that depends on the index alone, so each bubble keeps its place and
        // size from frame to frame instead of flickering. It shifts the bubble sideways, sinks it
        // below the edge and makes it larger.
        const j = fract(Math.sin(91.7 * i) * 437.5);
        const x = BUBBLE_GAP * i + 6 * j;
        // Multiplying the size by foam makes the bubbles shrink away; below 0.02 nothing is drawn
        // at all.
        putDot(place, x, crest(x, t, level) + 3 + 14 * j + 2 * Math.sin(2 * t + i), (1 + 3.2 * j) * foam, BUBBLE);
      });
      drawDots(canvas, bubbles);
    },
    [bubbles],
  );
  const foam = usePicture(water, drawFoam);
  const sun = vec(0.5 * width, 0.11 * height);
  return (
    <>
      <Stars width={width} height={height} count={34} color="#FFF3E2" bottom={0.4} seed={51} />
      <Glow c={sun} r={0.5 * radius} color="#FFD7A8" opacity={0.5} blur={0.35 * radius} />
      <Circle c={sun} r={0.2 * radius} color="#FFF1DA" />
      <Rect x={0} y={top} width={width} height={height + HIGHEST}>
        <Shader source={SEA} uniforms={water} />
      </Rect>
      <Picture picture={foam} />
    </>
  );
}

/** The edge of the water in front, where the foam is. The shader below has it too. */
function crest(x: number, t: number, level: number) {
  'worklet';
  // Must stay equal, number for number, to `front` in the shader. If one is changed alone, the
  // bubbles drift off the line of foam.
  return level + 8 * Math.sin(0.014 * x + 0.8 * t + 2) + 3.5 * Math.sin(0.05 * x - 1.3 * t);
}

/** Two swells, the water in front of them with the gleam of the sun, and the foam on its edge. */
const SEA = compile(`
uniform float2 res;
uniform float t;
uniform float level;
uniform float foam;
${EDGES}

half4 main(float2 xy) {
  float x = xy.x;
  float y = xy.y;
  float far = level - 30.0 + 10.0 * sin(0.012 * x + 0.6 * t) + 5.0 * sin(0.031 * x - 0.9 * t);
  float middle = level - 12.0 + 12.0 * sin(0.01 * x - 0.5 * t + 1.0) + 4.0 * sin(0.04 * x + 1.1 * t);
  float front = level + 8.0 * sin(0.014 * x + 0.8 * t + 2.0) + 3.5 * sin(0.05 * x - 1.3 * t);
  float v = y / res.y;
  float deep = clamp((v - 0.2) / 0.8, 0.0, 1.0);

  half4 colour = half4(0.0);
  if (y < front + 1.0) {
    half4 swell = half4(mix(${rgb('#9AD6E6')}, ${rgb('#4E9CC0')}, half(deep)), 1.0);
    colour = swell * 0.55 * inside(y - far);
    swell = half4(mix(${rgb('#5AAED0')}, ${rgb('#21628E')}, half(deep)), 1.0);
    colour = mix(colour, swell, 0.8 * inside(y - middle));
  }
  if (y > front - 1.0) {
    half down = half(clamp((v - 0.25) / 0.375, 0.0, 2.0));
    half3 water = down < 1.0 ? mix(${rgb('#3C93BD')}, ${rgb('#1A5A86')}, down) : mix(${rgb('#1A5A86')}, ${rgb('#0B2E4D')}, down - 1.0);
    float gleam = band(x - 0.5 * res.x, 34.0, 14.0) * edge(y - level, 14.0) * (1.0 - deep);
    water = mix(water, ${rgb('#FFE3B8')}, half(0.35 * gleam));
    colour = mix(colour, half4(water, 1.0), inside(y - front));
  }
  float off = abs(y - front);
  if (off < 16.0) {
    colour = mix(colour, half4(${rgb('#F4FDFF')}, 1.0), half((0.25 + 0.7 * foam) * band(off, 3.5, 4.0)));
    colour = mix(colour, half4(1.0), 0.8 * inside(0.8 - off));
  }
  return colour;
}`);
