import { Picture } from '@shopify/react-native-skia';
import { useCallback, useMemo } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { useArt } from '@/kit/canvas/scene';
import { record } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { drawNight, freeNight, paintNight } from './art';
import { skyHeight, useRoomAbove } from './SkyHeader';

/** The same town by night, under the whole sky. */
export function NightSky() {
  const buttons = useRoomAbove();
  const paint = useCallback(
    (area: PlayArea) => {
      const height = skyHeight(area);
      return paintNight({ width: area.width, height, above: buttons + area.height - height });
    },
    [buttons],
  );
  const art = useArt(paint, freeNight);
  const picture = useMemo(
    () =>
      art &&
      record((canvas) => {
        canvas.translate(0, art.above);
        drawNight(canvas, art);
      }),
    [art],
  );
  return (
    picture && (
      <Animated.View entering={fadeIn(2000)} style={StyleSheet.absoluteFill}>
        <Backdrop>
          <Picture picture={picture} />
        </Backdrop>
      </Animated.View>
    )
  );
}
