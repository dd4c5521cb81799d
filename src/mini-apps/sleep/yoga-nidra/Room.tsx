/*
 * Paints the background once per size: a warm glow at the lower left, then a darkening towards the
 * corners laid over it.
 */
import { Picture } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { around } from '@/kit/canvas/brush';
import { record } from '@/kit/canvas/still';

/** A dark room with one warm light, low in a corner. */
export function Room({ w, h }: { w: number; h: number }) {
  const picture = useMemo(
    () =>
      record((canvas) => {
        // At least 1, because the picture is recorded even for an empty area, and the radii below
        // must stay above zero.
        const size = Math.max(w, h, 1);
        const light = around([0.12 * w, 0.9 * h], 0.75 * size, [
          [0, '#E6A05A', 0.16],
          [0.45, '#C88246', 0.05],
          [1, '#C88246', 0],
        ]);
        const corners = around([0.5 * w, 0.42 * h], 0.8 * size, [
          [0.6, '#000000', 0],
          [1, '#000000', 0.5],
        ]);
        canvas.drawPaint(light);
        canvas.drawPaint(corners);
      }),
    [w, h],
  );
  // Comes after `useMemo`, since hooks have to run in the same order on every render.
  if (w <= 0 || h <= 0) return null;
  return (
    <View style={[styles.room, { width: w, height: h }]}>
      <Backdrop>
        <Picture picture={picture} />
      </Backdrop>
    </View>
  );
}

const styles = StyleSheet.create({ room: { position: 'absolute', zIndex: -1, pointerEvents: 'none' } });
