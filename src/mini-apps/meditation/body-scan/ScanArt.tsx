import { Circle, Group, LinearGradient, RadialGradient, Rect, type Transforms3d, vec } from '@shopify/react-native-skia';
import { memo, useEffect, useState } from 'react';
import { Easing, ReduceMotion, type SharedValue, useDerivedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { clamp } from '@/kit/numbers/random';
import { BodyCanvas } from '../guided/body/BodyCanvas';
import { BODY_H, BODY_W, type BodyFocus, isRegion, REGIONS, useFocus } from '../guided/body/regions';
import { SpotPair } from '../guided/body/Spots';
import type { GuidedArtProps } from '../guided/GuidedApp';
import { useSwing } from '../guided/swing';

/** A focus wider than this is the whole body: it has no line and no warmth. */
const WIDE = 40;

const LOOK = {
  dark: { light: 1, line: '#FFF1DC' },
  light: { light: 0.72, line: '#FFF8EE' },
};

/** A light that travels up the body, and the warmth that it leaves behind. */
export const ScanArt = ({ g, ...look }: GuidedArtProps) => (
  <Scan {...look} live={g.live} paused={g.status === 'paused'} region={(g.live && g.step?.region) || 'whole'} />
);

type ScanProps = Omit<GuidedArtProps, 'g'> & { live: boolean; paused: boolean; region: string };

/** Drawn anew only when it changes, not at each tick of the session. */
const Scan = memo(function Scan({ width, height, dark, accent, live, paused, region }: ScanProps) {
  const focus = useFocus(region);
  const color = dark ? accent : '#E0893F';
  const look = LOOK[dark ? 'dark' : 'light'];
  const pulse = useSwing(4200);
  const level = useWarmth(live, region);

  // By day, as much light on all of the body as on a part of it would look like a sunburn.
  const shade = useDerivedValue(() => (dark ? 1 : 1 - 0.45 * clamp((focus.r.value - WIDE) / WIDE, 0, 1)));
  const inner = useDerivedValue(
    () => shade.value * look.light * (paused ? 0.45 : 1) * (live ? 0.7 + 0.3 * pulse.value : 0.35 + 0.2 * pulse.value),
  );
  const outer = useDerivedValue(() => 0.4 * inner.value);
  // The light around the whole body ends before the canvas does.
  const reach = useDerivedValue(() => Math.min(2.8, 90 / focus.r.value));
  const warmth = useDerivedValue(() => (!live || focus.r.value > WIDE ? 0 : paused ? 0.25 : 0.5));
  const warm = useDerivedValue<Transforms3d>(() => [{ translateY: level.value }]);
  const line = useDerivedValue(() => (focus.r.value > WIDE ? 0 : (0.55 + 0.35 * pulse.value) * (paused ? 0.4 : 1)));

  return (
    <BodyCanvas
      width={width}
      height={height}
      dark={dark}
      aura={color}
      inside={
        <>
          <Group transform={warm} opacity={warmth}>
            <Rect x={0} y={0} width={BODY_W} height={BODY_H}>
              <LinearGradient
                start={vec(0, 0)}
                end={vec(0, BODY_H)}
                colors={[`${color}00`, `${color}55`, `${color}99`]}
                positions={[0, 0.16, 1]}
              />
            </Rect>
          </Group>
          <SpotPair focus={focus} color={color} opacity={inner} scale={1.8} />
          <ScanLine focus={focus} color={look.line} opacity={line} side={1} />
          <ScanLine focus={focus} color={look.line} opacity={line} side={-1} />
        </>
      }
      outside={<SpotPair focus={focus} color={color} opacity={outer} scale={reach} />}
    />
  );
});

const CENTRE = vec(0, 0);

type ScanLineProps = { focus: BodyFocus; color: string; opacity: SharedValue<number>; side: 1 | -1 };

/** A thin light across the region, and not across what lies beside it. */
function ScanLine({ focus: { cy, dx, r }, color, opacity, side }: ScanLineProps) {
  const place = useDerivedValue<Transforms3d>(() => [
    { translateX: 50 + side * dx.value },
    { translateY: cy.value },
    { scaleX: 1.5 * r.value },
    { scaleY: 2 },
  ]);
  const shown = useDerivedValue(() => (side < 0 && dx.value < 0.5 ? 0 : opacity.value));
  return (
    <Group transform={place} opacity={shown}>
      <Circle c={CENTRE} r={1}>
        <RadialGradient c={CENTRE} r={1} colors={[color, `${color}99`, `${color}00`]} positions={[0, 0.5, 1]} />
      </Circle>
    </Group>
  );
}

/** How far up the warmth has come. It only rises, and sinks below the feet when the session is over. */
function useWarmth(live: boolean, region: string) {
  const [reached, setReached] = useState(BODY_H);
  const part = isRegion(region) && region !== 'whole' ? REGIONS[region].y : BODY_H;
  const target = live ? Math.min(reached, part) : BODY_H;
  if (target !== reached) setReached(target);
  const level = useSharedValue(BODY_H);
  useEffect(() => {
    const duration = target === BODY_H ? 900 : 2200;
    level.value = withTiming(target, { duration, easing: Easing.inOut(Easing.cubic), reduceMotion: ReduceMotion.Never });
  }, [level, target]);
  return level;
}
