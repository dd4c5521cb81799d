import {
  BlendColor,
  Canvas,
  Circle,
  Group,
  Image,
  interpolateColors,
  RadialGradient,
  type Transforms3d,
  vec,
} from '@shopify/react-native-skia';
import { memo, useEffect } from 'react';
import { View } from 'react-native';
import {
  cancelAnimation,
  Easing,
  ReduceMotion,
  type SharedValue,
  useDerivedValue,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { DUR, EASE_BREATH, layout } from '@/kit';
import { useParts } from '@/kit/canvas/pictures';
import { Painted, SMOOTH } from '@/kit/canvas/still';
import { PICTURES } from './pictures';
import { FIG_H, FIG_W, MOODS, POINTS } from './points';

const GLOW = '#F2CF96';
const MOOD_COLOURS = Object.values(MOODS);
const MOOD_PLACES = MOOD_COLOURS.map((_, i) => i);

/** In points, on a tablet. */
const MOST = 560;

const fade = (to: number, duration: number) => withTiming(to, { duration, reduceMotion: ReduceMotion.Never });
const glide = (to: number) => withTiming(to, { duration: 900, easing: Easing.inOut(Easing.cubic), reduceMotion: ReduceMotion.Never });

/** Around the figure, in its units: its light goes beyond the rug. */
const ROOM = 10;

type FigureProps = {
  /** Of the screen. The rug leaves the usual gutter on both sides. */
  width: number;
  /** A part of the body or a feeling, by its key. */
  part?: string;
  dim: boolean;
};

/** A body that lies at rest, its head on the left. Where the attention goes there is light. */
export const Figure = memo(function Figure({ width, part = '', dim }: FigureProps) {
  const scale = Math.min(MOST, width - 2 * layout.gutter) / FIG_H;
  const lying = [{ translateX: (width - scale * FIG_H) / 2 }, { translateY: scale * (FIG_W + ROOM) }, { rotate: -Math.PI / 2 }, { scale }];
  const pictures = useParts(PICTURES);
  const slots = useLights(part);
  const { aura, colour } = useMood(part);
  const { pulse, lit } = useBreath(part === 'breath');

  const opacity = useSharedValue(0);
  const ready = !!pictures;
  useEffect(() => {
    if (ready) opacity.value = fade(dim ? 0.35 : 1, opacity.value === 0 ? DUR.calm : 1500);
  }, [opacity, ready, dim]);

  return (
    <View aria-hidden>
      <Canvas style={{ width, height: scale * (FIG_W + 2 * ROOM), pointerEvents: 'none' }}>
        {pictures && (
          <Group transform={lying} opacity={opacity}>
            <Painted still={pictures.bed} />
            <Image image={pictures.aura.image} rect={pictures.aura.place} fit="fill" sampling={SMOOTH} opacity={aura}>
              <BlendColor color={colour} mode="srcIn" />
            </Image>
            <Painted still={pictures.body} />
            <Breath pulse={pulse} lit={lit} />
            {slots.map((slot, i) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a light is known by its place
              <GlowSlot key={i} {...slot} color={GLOW} />
            ))}
          </Group>
        )}
      </Canvas>
    </View>
  );
});

type Slot = Record<'x' | 'y' | 'r' | 'a', SharedValue<number>>;

const useSlot = (): Slot => ({ x: useSharedValue(50), y: useSharedValue(120), r: useSharedValue(6), a: useSharedValue(0) });

/** The lights go from part to part, as the attention does. */
function useLights(part: string) {
  const slots = [useSlot(), useSlot(), useSlot(), useSlot(), useSlot(), useSlot()];
  // biome-ignore lint/correctness/useExhaustiveDependencies: shared values stay the same
  useEffect(() => {
    const lights = POINTS[part] ?? [];
    for (const [i, { x, y, r, a }] of slots.entries()) {
      const light = lights[i];
      if (light) {
        const move = a.value < 0.05 ? (to: number) => to : glide;
        [x.value, y.value, r.value] = light.map(move);
      }
      a.value = light ? fade(1, 700) : fade(0, 900);
    }
  }, [part]);
  return slots;
}

/** The light behind the body, in the colour of the feeling. */
function useMood(part: string) {
  const mood = Object.keys(MOODS).indexOf(part);
  const aura = useSharedValue(0);
  const moodK = useSharedValue(0);
  useEffect(() => {
    aura.value = fade(mood < 0 ? 0 : 0.55, 1600);
    if (mood >= 0) moodK.value = fade(mood, 1600);
  }, [aura, moodK, mood]);
  return { aura, colour: useDerivedValue(() => interpolateColors(moodK.value, MOOD_PLACES, MOOD_COLOURS)) };
}

function useBreath(breathing: boolean) {
  const pulse = useSharedValue(0);
  const lit = useSharedValue(0);
  useEffect(() => {
    cancelAnimation(pulse);
    const rise = { duration: 3200, easing: EASE_BREATH, reduceMotion: ReduceMotion.Never };
    pulse.value = breathing ? withRepeat(withTiming(1, rise), -1, true, undefined, ReduceMotion.Never) : fade(0, 800);
    lit.value = fade(breathing ? 1 : 0, 800);
  }, [pulse, lit, breathing]);
  return { pulse, lit };
}

const CENTRE = vec(0, 0);

/** A light over the belly that rises and falls. */
function Breath({ pulse, lit }: { pulse: SharedValue<number>; lit: SharedValue<number> }) {
  const place = useDerivedValue<Transforms3d>(() => [{ translateX: 50 }, { translateY: 87 }, { scale: 9 + 9 * pulse.value }]);
  const opacity = useDerivedValue(() => lit.value * (0.25 + 0.5 * pulse.value));
  return (
    <Group transform={place} opacity={opacity}>
      <Circle r={1}>
        <RadialGradient c={CENTRE} r={1} colors={[`${GLOW}B3`, `${GLOW}00`]} />
      </Circle>
    </Group>
  );
}

/** One light on the body. Its gradients are moved and scaled: others would have to be made anew at every frame. */
function GlowSlot({ x, y, r, a, color }: Slot & { color: string }) {
  const place = useDerivedValue<Transforms3d>(() => [{ translateX: x.value }, { translateY: y.value }]);
  const halo = useDerivedValue<Transforms3d>(() => [{ scale: 2.4 * r.value }]);
  const core = useDerivedValue<Transforms3d>(() => [{ scale: 1.8 * Math.max(1.2, 0.35 * r.value) }]);
  return (
    <Group transform={place} opacity={a}>
      <Group transform={halo}>
        <Circle r={1}>
          <RadialGradient c={CENTRE} r={1} colors={[`${color}AA`, `${color}44`, `${color}00`]} positions={[0, 0.45, 1]} />
        </Circle>
      </Group>
      <Group transform={core} opacity={0.8}>
        <Circle r={1}>
          <RadialGradient c={CENTRE} r={1} colors={['#FFF8EA', '#FFF8EA8C', '#FFF8EA00']} positions={[0, 0.42, 1]} />
        </Circle>
      </Group>
    </Group>
  );
}
