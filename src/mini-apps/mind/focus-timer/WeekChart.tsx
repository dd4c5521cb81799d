/*
 * Shows daily minutes as bars on a Skia canvas, with a weekday and a count in ordinary text
 * beneath each. The paints are made in React by paintWeek, and the worklet only draws them at the
 * stage of growth held in `grown`, so the animation runs without rendering the component again.
 */
import { Canvas, Picture, type SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { DUR, EASE_OUT, T, useTheme } from '@/kit';
import { usePicture } from '@/kit/canvas/scene';
import { counted } from '@/kit/numbers/counted';
import { CHART_HEIGHT, drawWeek, paintWeek } from './week';

export type Day = { key: string; date: Date; minutes: number };

/** The focus minutes of seven days, today last, as bars that grow in. */
export function WeekChart({ week, width }: { week: readonly Day[]; width: number }) {
  const { surface3 } = useTheme();
  const grown = useSharedValue(0);
  // `grown` stays the same object between renders, so this runs once per mount and later figures
  // appear at full height. ReduceMotion.Never lets the bars grow even where the system asks for
  // less motion.
  useEffect(() => {
    grown.value = withTiming(1, { duration: DUR.sheet, easing: EASE_OUT, reduceMotion: ReduceMotion.Never });
  }, [grown]);

  // A string compares by content: a new `week` array with the same minutes still gives '25,0,50',
  // say, and the memo below keeps its paints.
  const figures = week.map(({ minutes }) => minutes).join();
  const art = useMemo(() => paintWeek(figures.split(',').map(Number), width, surface3), [figures, width, surface3]);
  const picture = usePicture(
    grown,
    useCallback(
      (canvas: SkCanvas, now: number) => {
        'worklet';
        drawWeek(canvas, art, now);
      },
      [art],
    ),
  );
  return (
    <View style={{ width }}>
      <Canvas style={{ width, height: CHART_HEIGHT }}>
        <Picture picture={picture} />
      </Canvas>
      <View style={styles.days}>
        {week.map(({ key, date, minutes }, i) => (
          <View key={key} accessible accessibilityLabel={spoken(date, minutes)} style={styles.day}>
            <T variant="caption" faint={i < week.length - 1}>
              {date.toLocaleDateString(undefined, { weekday: 'narrow' })}
            </T>
            <T variant="caption" faint numberOfLines={1}>
              {minutes > 0 ? `${minutes}m` : '·'}
            </T>
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * Read out in place of both short texts, since narrow weekday letters repeat and a dot says
 * nothing.
 */
const spoken = (date: Date, minutes: number) => `${date.toLocaleDateString(undefined, { weekday: 'long' })}, ${counted(minutes, 'minute')}`;

const styles = StyleSheet.create({
  days: { flexDirection: 'row', marginTop: 6 },
  day: { flex: 1, alignItems: 'center' },
});
