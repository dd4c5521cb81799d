import { Canvas, Picture, type SkCanvas, type SkFont, useFont } from '@shopify/react-native-skia';
import { memo, useCallback, useEffect, useMemo, useState } from 'react';
import Animated, { type SharedValue } from 'react-native-reanimated';
import { scheduleOnUI } from 'react-native-worklets';
import { DUR, fadeIn } from '@/kit';
import { useArt, usePicture } from '@/kit/canvas/scene';
import { paintStill, type Still } from '@/kit/canvas/still';
import { FONTS } from '@/kit/look/fonts';
import { drawWheel, freeParts, type Parts, paintParts, type WheelPose } from './art';
import { FONT_SIZE, paintFace } from './face';
import type { WheelSize } from './layout';
import { segOf } from './spin';
import { sector } from './stand';

type WheelProps = {
  wheel: WheelSize;
  /** Their places in `IDEAS`, clockwise. */
  ideas: readonly number[];
  pose: SharedValue<WheelPose>;
  /** The wedge on which it rests. */
  landed?: number;
};

/** A wooden prize wheel. While it turns nothing renders: the picture follows the pose by itself. */
export const Wheel = memo(function Wheel({ wheel, ideas, pose, landed }: WheelProps) {
  const font = useFont(FONTS.Manrope_800ExtraBold, FONT_SIZE);
  const parts = useArt(
    useCallback(() => paintParts(wheel), [wheel]),
    freeParts,
  );
  const face = useFace(wheel, ideas, font, parts);
  const wedges = ideas.length;
  const board = useMemo(() => {
    const [seg, top] = [segOf(wedges), Math.PI / 2];
    return landed === undefined ? undefined : sector(landed * seg - top, (landed + 1) * seg - top, wheel.hub + 1, wheel.radius - 1);
  }, [landed, wedges, wheel]);

  const picture = usePicture(
    pose,
    useCallback(
      (canvas: SkCanvas, now: WheelPose) => {
        'worklet';
        if (parts && face) drawWheel(canvas, { wheel, parts, face, wedges, board }, now);
      },
      [wheel, parts, face, wedges, board],
    ),
  );
  if (!parts || !face) return null;
  return (
    <Animated.View entering={fadeIn(DUR.enter)}>
      <Canvas style={{ width: wheel.size, height: wheel.height }}>
        <Picture picture={picture} />
      </Canvas>
    </Animated.View>
  );
});

/** The old face stays until the new one is painted: a wheel never stands empty. */
function useFace(wheel: WheelSize, ideas: readonly number[], font: SkFont | null, parts?: Parts) {
  const [face, setFace] = useState<Still>();
  useEffect(() => {
    if (!font || !parts) return;
    font.setSubpixel(true); // or letters stand on whole points, too near and too far
    const reach = wheel.radius + 1;
    const paint = () =>
      setFace(paintStill([-reach, -reach, 2 * reach, 2 * reach], (canvas) => paintFace(canvas, wheel, ideas, font, parts.wood)));
    const afterFrame = requestAnimationFrame(paint);
    return () => cancelAnimationFrame(afterFrame);
  }, [wheel, ideas, font, parts]);
  useEffect(() => face && (() => scheduleOnUI(freeFace, face)), [face]);
  return face;
}

function freeFace({ image }: Still) {
  'worklet';
  image.dispose();
}
