import { Canvas, Picture, type SkCanvas, useFont } from '@shopify/react-native-skia';
import { memo, useCallback, useMemo } from 'react';
import type { SharedValue } from 'react-native-reanimated';
import { useArt, usePicture } from '@/kit/canvas/scene';
import { FONTS } from '@/kit/look/fonts';
import { choiceOf, drawWheel, FONT_SIZE, freeEnamel, freeWords, paintEnamel, paintWords, type WheelArt, type WheelPose } from './art';
import type { WheelNode } from './feelings';
import type { WheelLayout } from './wheel';

export type WheelProps = { layout: WheelLayout; pose: SharedValue<WheelPose>; selected?: WheelNode; dark: boolean };

/** The wheel of feelings. While it turns nothing renders: the picture follows the pose by itself. */
export const Wheel = memo(function Wheel({ layout, pose, selected, dark }: WheelProps) {
  const { R, width, height, famScale } = layout;
  const font = useFont(FONTS.Manrope_700Bold, FONT_SIZE);
  const enamel = useArt(paintEnamel, freeEnamel);
  const words = useArt(
    useCallback(() => paintWords(R, famScale, font), [R, famScale, font]),
    freeWords,
  );
  const choice = useMemo(() => selected && choiceOf(selected, famScale), [selected, famScale]);

  const draw = useCallback(
    (canvas: SkCanvas, now: WheelPose) => {
      'worklet';
      if (!enamel) return;
      const art: WheelArt = { R, width, height, dark, enamel, words, choice };
      drawWheel(canvas, art, now);
    },
    [R, width, height, dark, enamel, words, choice],
  );
  const picture = usePicture(pose, draw);
  return (
    <Canvas style={{ width, height }}>
      <Picture picture={picture} />
    </Canvas>
  );
});
