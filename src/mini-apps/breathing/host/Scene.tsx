/*
 * Paints the breathing figure on one full-size canvas, between the atmosphere behind it and the
 * haze in front. Place and scale are derived from shared values, so the figure follows both the
 * growing panel and the change from intro to session without a React render.
 */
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
import type { PanelRoom } from './IntroPanel';
import { coachLines, introPlace, sceneLayout } from './layout';

type SceneProps = Pick<Breath, 'values' | 'count'> & {
  look: VizSpec;
  /** Not in the intro. */
  active: boolean;
  /** The first cycle. */
  pattern: BreathStep[];
  big: boolean;
  /** What the intro's panel takes. */
  panel: PanelRoom;
};

/** The breath as a picture, behind everything else. The screen around it changes every second, which need not stop the picture. */
export const Scene = memo(function Scene({ look, values, count, active, pattern, big, panel }: SceneProps) {
  const area = useArea();
  const { bottom: inset } = useSafeAreaInsets();
  const { width, height } = area;
  const { radius, runY, wordsTop } = sceneLayout({ area, inset, lines: coachLines(big, useFontScale()) });
  // With a radius of 140 and a height of 800, a panel of 168 gives y 322 at full scale; one of 592
  // leaves 208 above it, so y is 110 and the scale 184 / 350, about 0.53.
  const intro = useDerivedValue(() => introPlace(radius, height, lerp(panel.rest.value, panel.full.value, panel.grown.value)));
  const layout = { radius, runY, wordsTop, intro };
  // Stage 0 is the intro's place and scale, stage 1 the session's, where the scale is 1.
  const shown = useDerivedValue(() => lerp(intro.value.scale, 1, values.stage.value));
  // The moves come before the scale, so the offsets themselves are not scaled.
  const hero = useDerivedValue<Transforms3d>(() => [
    { translateX: width / 2 },
    { translateY: lerp(intro.value.y, runY, values.stage.value) },
    { scale: shown.value },
  ]);
  const size = { width, height };
  return (
    <Canvas style={{ position: 'absolute', ...size }}>
      <Atmos {...size} layout={layout} time={values.time} fill={values.fill} stage={values.stage} world={look.world} />
      <look.Component {...size} layout={layout} hero={hero} shown={shown} values={values} pattern={pattern} count={count} active={active} />
      <Haze {...size} />
    </Canvas>
  );
});
