/*
 * Draws a string of ten beads with a larger guru bead and a tassel, and lights the beads as
 * breaths are counted. `malaShape` works out the whole figure from the size of the area, and
 * `Mala` keeps it until that size or the font scale changes. `count` and `beat` come as props and
 * set off the animations inside each `Bead`; `pulse` and `done` are shared values that the caller
 * animates, and they move the glow and the ring without a render.
 */
import { BlurMask, Canvas, Circle, Group, Line, Path, RadialGradient, vec } from '@shopify/react-native-skia';
import { useEffect, useMemo } from 'react';
import { type SharedValue, useDerivedValue, useSharedValue, withSequence, withTiming } from 'react-native-reanimated';
import { EASE_OUT } from '@/kit';
import { useSeconds } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useFontScale } from '@/platform/fontScale';
import { Atmos, type AtmosWorld } from '../viz/scene';

/**
 * The screen counts a round by this number and has one note for each bead, so its list of notes
 * must be as long.
 */
export const BEADS = 10;
/** Where the middle of the mala is, as a share of the height. */
export const MIDDLE = 0.42;

const WORLD: AtmosWorld = {
  glow: '#8FD3B5',
  glowK: 0.24,
  mist: '#C9D6C8',
  mistK: 0.08,
  band: [0.55, 1],
  vig: '#030504',
  vigK: 0.5,
  grain: 0.035,
};

/** The beads go round from just left of the guru bead, at the bottom, over the top to its right. The words below need `room`. */
function malaShape({ width, height }: PlayArea, room: number) {
  const cx = width / 2;
  const cy = MIDDLE * height;
  // Below the middle the figure needs the radius, 1.4 r down to the tassel and 3.2 r for its
  // strands. With r at 0.15 of the radius that makes 1.69 radii. In an area 360 by 400 with a room
  // of 64 the third limit wins: 168 / 1.69 is about 99, and the tassel ends at 336. An area not
  // yet measured would give a negative radius, hence the 0.
  const radius = Math.max(0, Math.min(0.37 * width, 0.34 * height, (0.58 * height - room) / 1.69)); // the tassel ends above the words
  const r = 0.15 * radius;
  const beads = Array.from({ length: BEADS }, (_, i) => {
    // Eleven places for ten beads, about 33° apart; the one at the bottom is left to the guru
    // bead. As y grows downwards, 90° is the bottom: the first bead sits at about 123°, to the
    // left, and the last at about 57°, to the right.
    const angle = Math.PI / 2 + ((i + 1) * 2 * Math.PI) / (BEADS + 1);
    return { x: cx + radius * Math.cos(angle), y: cy + radius * Math.sin(angle) };
  });
  // Just below the guru bead, whose own radius is 1.35 r.
  const top = cy + radius + 1.4 * r;
  // Seven curves that start close together and spread to three times their distance: the outer
  // ones go from 4.5 to 13.5 points off the middle.
  const strands = [-3, -2, -1, 0, 1, 2, 3].map(
    (k) => `M ${cx + 1.5 * k} ${top} Q ${cx + 3 * k} ${top + 2 * r} ${cx + 4.5 * k} ${top + 3.2 * r}`,
  );
  return { cx, cy, radius, r, top, beads, tassel: strands.join(' ') };
}

type MalaProps = PlayArea & {
  /** How far the backdrop goes on under the buttons. */
  below: number;
  /**
   * How many beads are lit, from 0 to `BEADS`. The bead at `count - 1` is the current one.
   */
  count: number;
  /** The number of the last tap. */
  beat: number;
  /** The glow of a breath and the ring of a round, from 0 to 1. */
  pulse: SharedValue<number>;
  done: SharedValue<number>;
};

export function Mala({ width, height, below, count, beat, pulse, done }: MalaProps) {
  const time = useSeconds();
  // The words grow with the phone's text, so the room kept for them does too: 64 points at a scale
  // of 1, 96 at 1.5.
  const room = 64 * useFontScale();
  const { cx, cy, radius, r, top, beads, tassel } = useMemo(() => malaShape({ width, height }, room), [width, height, room]);
  const glowR = useDerivedValue(() => radius * (0.45 + 0.25 * pulse.value));
  const glowOpacity = useDerivedValue(() => 0.18 + 0.3 * pulse.value);
  // The ring closes in on the string as `done` rises, from 1.18 radii to 1, and gets brighter on
  // the way. At 0 it cannot be seen.
  const ringR = useDerivedValue(() => radius * (1 + 0.18 * (1 - done.value)));
  const ringOpacity = useDerivedValue(() => 0.8 * done.value);
  const layout = { radius, runY: cy };
  return (
    <Canvas style={{ width, height: height + below }}>
      <Atmos width={width} height={height + below} layout={layout} time={time} fill={pulse} world={WORLD} />
      <Circle cx={cx} cy={cy} r={glowR} color="#8FD3B5" opacity={glowOpacity}>
        <BlurMask blur={0.35 * radius} style="normal" />
      </Circle>
      <Circle cx={cx} cy={cy} r={radius} style="stroke" strokeWidth={2} color="rgba(230,210,170,0.45)" />
      <Circle cx={cx} cy={cy} r={ringR} style="stroke" strokeWidth={6} color="#FFE3A3" opacity={ringOpacity}>
        <BlurMask blur={8} style="normal" />
      </Circle>
      <Line p1={vec(cx, cy + radius)} p2={vec(cx, top)} strokeWidth={2} color="rgba(230,210,170,0.6)" />
      <Path path={tassel} style="stroke" strokeWidth={1.6} strokeCap="round" color="#D9A35F" />
      <Circle cx={cx} cy={cy + radius} r={1.35 * r}>
        <RadialGradient c={vec(cx, cy + radius - 0.45 * r)} r={1.9 * r} colors={GURU} />
      </Circle>
      {beads.map(({ x, y }, i) => (
        <Bead key={x} x={x} y={y} r={r} lit={i < count} current={i === count - 1} beat={i === count - 1 ? beat : 0} />
      ))}
    </Canvas>
  );
}

/**
 * From the bright middle outwards. `WOOD` is drawn under each counting bead, and `LIT` fades in
 * above it.
 */
const GURU = ['#8FCDBB', '#3E8E7E', '#1F4D45'];
const WOOD = ['#C9AB82', '#94704A', '#5E4027'];
const LIT = ['#FFE2A6', '#F4BE62', '#C9822E'];

/**
 * `beat` is 0 for all but the current bead, so a tap does not run the effect of beads whose state
 * stays the same.
 */
type BeadProps = { x: number; y: number; r: number; lit: boolean; current: boolean; beat: number };

function Bead({ x, y, r, lit, current, beat }: BeadProps) {
  const on = useSharedValue(0);
  const pop = useSharedValue(1);
  // Starts at its end, where the ripple has no opacity. From 0 a ripple would show on each bead
  // before the first tap.
  const wave = useSharedValue(1);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another beat on the same bead pops it again
  useEffect(() => {
    // Lights up quickly and goes out slowly, as when a new round puts out nine beads at once.
    on.value = withTiming(lit ? 1 : 0, { duration: lit ? 260 : 700, easing: EASE_OUT });
    if (!lit || !current) return;
    pop.value = withSequence(withTiming(1.12, { duration: 120, easing: EASE_OUT }), withTiming(1, { duration: 260, easing: EASE_OUT }));
    // Back to the start first: the last ripple has left it at 1, and going from 1 to 1 would show
    // nothing.
    wave.value = 0;
    wave.value = withTiming(1, { duration: 600, easing: EASE_OUT });
  }, [lit, current, beat, on, pop, wave]);

  // Moved first and then scaled, so the bead grows around its own middle. The other way round, the
  // pop would also push it away from the string.
  const placed = useDerivedValue(() => [{ translateX: x }, { translateY: y }, { scale: pop.value }]);
  const rippleR = useDerivedValue(() => r * (1.1 + 1.1 * wave.value));
  const rippleOpacity = useDerivedValue(() => 0.5 * (1 - wave.value));
  const glow = useDerivedValue(() => on.value * (current ? 0.85 : 0.5));
  return (
    <Group transform={placed}>
      <Circle r={rippleR} style="stroke" strokeWidth={2} color="#FFE3A3" opacity={rippleOpacity} />
      <Circle r={2 * r} color="#FFD27A" opacity={glow}>
        <BlurMask blur={0.9 * r} style="normal" />
      </Circle>
      <Circle cx={0.12 * r} cy={0.2 * r} r={r} color="rgba(0,0,0,0.35)">
        <BlurMask blur={3} style="normal" />
      </Circle>
      <Circle r={r}>
        <RadialGradient c={vec(0, -0.35 * r)} r={1.45 * r} colors={WOOD} />
      </Circle>
      <Circle r={r} opacity={on}>
        <RadialGradient c={vec(0, -0.35 * r)} r={1.45 * r} colors={LIT} />
      </Circle>
    </Group>
  );
}
