import { Canvas, type Transforms3d } from '@shopify/react-native-skia';
import { memo } from 'react';
import { useDerivedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { lerp, useArea } from '@/kit';
import { useFontScale } from '@/platform/fontScale';
import type { BreathStep } from '../breath/plan';
import type { Breath } from '../breath/useBreath';
import type { VizSpec } from '../viz';
import { Atmos, Haze } from '../viz/scene';
import { coachLines, sceneLayout } from './layout';

type SceneProps = Pick<Breath, 'values' | 'count'> & {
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
export const Scene = memo(function Scene({ look, values, count, active, pattern, big, panelHeight }: SceneProps) {
  const area = useArea();
  const { bottom: inset } = useSafeAreaInsets();
  const { width, height } = area;
  const layout = sceneLayout({
    area,
    inset,
    lines: coachLines(big, useFontScale()),
    panelHeight: Math.round(panelHeight ?? 0.56 * height),
  });
  const { introY, runY, introScale } = layout;
  const hero = useDerivedValue<Transforms3d>(() => [
    { translateX: width / 2 },
    { translateY: lerp(introY, runY, values.stage.value) },
    { scale: lerp(introScale, 1, values.stage.value) },
  ]);
  const size = { width, height };
  return (
    <Canvas style={{ position: 'absolute', ...size }}>
      <Atmos {...size} layout={layout} time={values.time} fill={values.fill} stage={values.stage} world={look.world} />
      <look.Component {...size} layout={layout} hero={hero} values={values} pattern={pattern} count={count} active={active} />
      <Haze {...size} />
    </Canvas>
  );
});
