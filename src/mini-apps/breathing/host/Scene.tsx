import { Canvas, type Transforms3d } from '@shopify/react-native-skia';
import { memo } from 'react';
import { useDerivedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { lerp, useArea } from '@/kit';
import { useFontScale } from '@/platform/fontScale';
import type { VizSpec } from '../viz';
import { Atmos, Haze } from '../viz/scene';
import { coachLines, sceneLayout } from './layout';
import type { BreathStep } from './plan';
import type { Breath } from './useBreath';

type SceneProps = Pick<Breath, 'b' | 'count'> & {
  look: VizSpec;
  /** Not in the intro. */
  active: boolean;
  /** The first cycle. */
  pattern: BreathStep[];
  big: boolean;
  /** Unknown until it has been laid out. */
  panelHeight?: number;
};

/** The breath as a picture, behind everything else. The screen around it changes every second, which need not stop the picture. */
export const Scene = memo(function Scene({ look, b, count, active, pattern, big, panelHeight }: SceneProps) {
  const area = useArea();
  const { bottom: inset } = useSafeAreaInsets();
  const { width, height } = area;
  const L = sceneLayout({ area, inset, lines: coachLines(big, useFontScale()), panelHeight: Math.round(panelHeight ?? 0.56 * height) });
  const { cyIntro, cyRun, scaleIntro } = L;
  const hero = useDerivedValue<Transforms3d>(() => [
    { translateX: width / 2 },
    { translateY: lerp(cyIntro, cyRun, b.stage.value) },
    { scale: lerp(scaleIntro, 1, b.stage.value) },
  ]);
  const size = { width, height };
  return (
    <Canvas style={{ position: 'absolute', ...size }}>
      <Atmos {...size} L={L} time={b.time} fill={b.fill} stage={b.stage} world={look.world} />
      <look.Component {...size} L={L} hero={hero} b={b} pattern={pattern} count={count} active={active} />
      <Haze {...size} />
    </Canvas>
  );
});
