import { Canvas, Path, type SkPathBuilder, usePathValue } from '@shopify/react-native-skia';
import { useCallback, useEffect, useState } from 'react';
import { Easing, type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { useFrames } from '@/kit/canvas/scene';

const STEPS = 44;
const SWELL = { duration: 1600, easing: Easing.inOut(Easing.cubic) };
/** Milliseconds until the waves have come to rest after a pause. */
const SETTLE = 1700;

export type WavesProps = {
  width: number;
  height: number;
  playing: boolean;
  /** One for each wave, the first also for the water under them. */
  colors: string[];
  bg: string;
  /** For waves without a colour of their own. */
  ink: string;
  /** No motion. */
  still: boolean;
};

/** Three waves over soft water, which swell and travel while the mix plays. */
export default function Waves({ width, height, playing, colors, bg, ink, still }: WavesProps) {
  const energy = useSharedValue(playing ? 1 : 0);
  const time = useSharedValue(0);

  useEffect(() => {
    energy.value = withTiming(playing ? 1 : 0, SWELL);
  }, [playing, energy]);

  const travel = useCallback(
    (dt: number) => {
      'worklet';
      time.value += dt * (0.22 + 0.78 * energy.value);
    },
    [time, energy],
  );
  const moving = useMoving(playing);
  useFrames(travel, { paused: still || !moving });

  const water = usePathValue((path) => {
    'worklet';
    wavePath(path, time.value + 1.3, 0.8 * energy.value, width, height, 0.4, true);
  });
  return (
    <Canvas style={{ width, height, backgroundColor: bg }}>
      <Path path={water} color={colors[0] ?? ink} opacity={0.12} />
      {[0, 1, 2].map((k) => (
        <Wave key={k} time={time} energy={energy} k={k} w={width} h={height} color={colors[k] ?? ink} />
      ))}
    </Canvas>
  );
}

type WaveProps = { time: SharedValue<number>; energy: SharedValue<number>; k: number; w: number; h: number; color: string };

function Wave({ time, energy, k, w, h, color }: WaveProps) {
  const path = usePathValue((path) => {
    'worklet';
    wavePath(path, time.value, energy.value, w, h, k, false);
  });
  return <Path path={path} color={color} opacity={0.75 - 0.18 * k} style="stroke" strokeWidth={2 - 0.4 * k} strokeCap="round" />;
}

/** Draws wave `k` at time `t`: from a ripple at energy `e` = 0 to a swell at 1. `fill` closes it along the bottom. */
export function wavePath(path: SkPathBuilder, t: number, e: number, w: number, h: number, k: number, fill: boolean) {
  'worklet';
  const middle = h * (0.62 + 0.07 * k);
  const amplitude = (3 + 15 * e) * (1 - 0.2 * k);
  const frequency = 1.2 + 0.55 * k;
  const speed = 0.8 + 0.3 * k;
  for (let j = 0; j <= STEPS; j++) {
    const u = j / STEPS;
    const envelope = 0.5 + 0.5 * Math.sin(Math.PI * u);
    const wave = Math.sin(2 * Math.PI * frequency * u + t * speed + 1.7 * k) * envelope;
    const ripple = Math.sin(5.3 * Math.PI * u - 1.4 * t * speed + k) * 0.28;
    const y = middle + amplitude * (wave + ripple);
    if (j === 0) path.moveTo(0, y);
    else path.lineTo(u * w, y);
  }
  if (fill) path.lineTo(w, h).lineTo(0, h).close();
}

/** Stays true after a pause until the waves have come to rest. */
function useMoving(playing: boolean) {
  const [moving, setMoving] = useState(playing);
  if (playing && !moving) setMoving(true);
  useEffect(() => {
    if (playing) return;
    const timer = setTimeout(() => setMoving(false), SETTLE);
    return () => clearTimeout(timer);
  }, [playing]);
  return moving;
}
