import { Canvas, Picture } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo } from 'react';
import { View } from 'react-native';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { scheduleOnUI } from 'react-native-worklets';
import { usePicture } from '@/kit/canvas/scene';
import { drawOrb, newOrb } from './orb';
import { freeStars } from './stars';

type BreathOrbProps = {
  size: number;
  /** From 0, breathed out, to 1, full. */
  scale: SharedValue<number>;
  /** 0 for a breath that is held, 1 while it is drawn in, 2 while it is let out. */
  hue: SharedValue<number>;
};

type Breath = { scale: number; hue: number };

/** An orb that breathes, over a sprinkle of stars. */
export function BreathOrb({ size, scale, hue }: BreathOrbProps) {
  const art = useMemo(() => newOrb(size), [size]);
  useEffect(() => () => scheduleOnUI(freeStars, art.dust), [art]);
  const breath = useDerivedValue<Breath>(() => ({ scale: scale.value, hue: hue.value }));
  const draw = useCallback<Parameters<typeof usePicture<Breath>>[1]>(
    (canvas, now) => {
      'worklet';
      drawOrb(canvas, art, now.scale, now.hue);
    },
    [art],
  );
  const picture = usePicture(breath, draw);
  return (
    <View aria-hidden>
      <Canvas style={{ width: size, height: size }}>
        <Picture picture={picture} />
      </Canvas>
    </View>
  );
}
