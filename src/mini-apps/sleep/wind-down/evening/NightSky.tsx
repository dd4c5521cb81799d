/*
 * Paints the town by night for the size of the screen, records it as one picture and fades that in
 * behind everything else. The area goes through `paint` into the art, and the art into the
 * picture, which is recorded again only when the art changes. Until there is art, nothing is
 * shown.
 */
import { Picture } from '@shopify/react-native-skia';
import { useCallback, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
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
  // A change of this room makes a new `paint`, as it moves both the words and the town.
  const buttons = useRoomAbove();
  const paint = useCallback(
    (area: PlayArea) => {
      // The town keeps the height it has in the evening and stands at the bottom: `above` is what
      // remains over it, so `above` and `height` together make up the area and the room for the
      // buttons. The place for the words is centred, with 0.12 of the width free on either side.
      const height = skyHeight(area);
      const words = { x: 0.12 * area.width, y: buttons + 50, width: 0.76 * area.width, height: 140 };
      return paintNight({ width: area.width, height, above: buttons + area.height - height, words });
    },
    [buttons],
  );
  const art = useArt(paint, freeNight);
  const picture = useMemo(
    () =>
      art &&
      record((canvas) => {
        // Has to come before drawing, as it shifts only what is drawn after it.
        canvas.translate(0, art.above);
        drawNight(canvas, art);
      }),
    [art],
  );
  return (
    picture && (
      <Animated.View entering={fadeIn(2000)} style={StyleSheet.absoluteFill}>
        <View style={styles.dim}>
          <Backdrop>
            <Picture picture={picture} />
          </Backdrop>
        </View>
      </Animated.View>
    )
  );
}

/**
 * On a view of its own, so that it does not get in the way of the outer one's fading in.
 */
const styles = StyleSheet.create({ dim: { flex: 1, opacity: 0.85 } });
