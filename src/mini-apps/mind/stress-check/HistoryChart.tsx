/*
 * Places the checks as points once and uses that list for the line, the search for the tapped
 * point, the tooltip and the dates below. The only state is the id of the chosen point. The list
 * must not be empty, as the first point is read without a test; HistorySheet and Intro both look
 * at the length before they show the chart.
 */
import { Canvas, Picture, type SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { clamp, EASE_OUT, fadeIn, haptics, radius, space, T, useTheme } from '@/kit';
import { usePicture } from '@/kit/canvas/scene';
import type { StressCheckEntry } from '@/kit/memory/journal';
import { counted } from '@/kit/numbers/counted';
import { CHART_HEIGHT, type ChartPoint, chartPoints, drawChart, nearest, newChartArt } from './chart';
import { BANDS, bandOf, shortName } from './scale';

const dayOf = (at: number) => new Date(at).toLocaleDateString(undefined, { month: 'short', day: 'numeric' });

/** The newest checks as a line over the bands. `checks` has the newest first. */
export function HistoryChart({ checks, width }: { checks: readonly StressCheckEntry[]; width: number }) {
  const points = useMemo(() => chartPoints(checks, width), [checks, width]);
  const [chosen, setChosen] = useState<string>();
  // Looked up anew on each render, so a chosen check that has been deleted simply loses its
  // tooltip and mark, with no state to tidy.
  const selected = points.find(({ id }) => id === chosen);

  // Any tap chooses the point nearest to it, so nobody has to hit the dot. A tap that finds the
  // point already chosen clears the choice.
  const choose = (x: number) => {
    const { id } = nearest(points, x);
    setChosen(id === chosen ? undefined : id);
    haptics.selection();
  };
  // The gesture ends on the UI thread, while state has to be set on React Native's own, hence the
  // hand-over.
  const tap = Gesture.Tap().onEnd(({ x }) => scheduleOnRN(choose, x));

  // With a single point this is 0 and the right-hand date is left out, or the same day would stand
  // there twice.
  const last = points.length - 1;
  return (
    <View style={{ width }}>
      <GestureDetector gesture={tap} touchAction="pan-y">
        <View accessible accessibilityLabel={`Stress history chart with ${counted(points.length, 'check-in')}`}>
          <Drawing points={points} width={width} selected={selected?.id} />
          {selected && <Tooltip key={selected.id} {...selected} width={width} />}
        </View>
      </GestureDetector>
      <View style={styles.dates}>
        <T variant="caption" faint>
          {dayOf(points[0].at)}
        </T>
        {last > 0 && (
          <T variant="caption" faint>
            {dayOf(points[last].at)}
          </T>
        )}
      </View>
      <View style={styles.legend}>
        {BANDS.map((band) => (
          <View key={band.key} style={styles.band}>
            <View style={[styles.swatch, { backgroundColor: band.color }]} />
            <T variant="caption" faint>
              {shortName(band)}
            </T>
          </View>
        ))}
      </View>
    </View>
  );
}

type DrawingProps = { points: readonly ChartPoint[]; width: number; selected?: string };

/**
 * Keeps the costly part, the art, apart from what changes often. Choosing a point makes a new draw
 * function but leaves the art and the progress alone, so the mark moves without the line being
 * drawn again. A changed number of points, as after a deletion, does replay it over 900 ms.
 */
function Drawing({ points, width, selected }: DrawingProps) {
  const theme = useTheme();
  const art = useMemo(() => newChartArt(width, points, theme), [width, points, theme]);
  const drawn = useSharedValue(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another point draws the line anew
  useEffect(() => {
    drawn.value = 0;
    drawn.value = withTiming(1, { duration: 900, easing: EASE_OUT });
  }, [drawn, points.length]);
  const draw = useCallback(
    (canvas: SkCanvas, part: number) => {
      'worklet';
      drawChart(canvas, art, part, selected);
    },
    [art, selected],
  );
  const picture = usePicture(drawn, draw);
  return (
    <Canvas style={{ width, height: CHART_HEIGHT }}>
      <Picture picture={picture} />
    </Canvas>
  );
}

/**
 * `above` is the distance from the point up to the top edge of the tooltip.
 */
const TIP = { width: 120, above: 52 };

/**
 * The parent gives it the check's id as key, so choosing another point mounts a new tooltip, which
 * fades in at its place instead of jumping there.
 */
function Tooltip({ x, y, score, at, width }: ChartPoint & { width: number }) {
  const theme = useTheme();
  // Centred over the point, but kept inside the chart. At a width of 300, a point at x = 10 would
  // give -50 and gets 0, and one at 290 would give 230 and gets 180. A point higher than 52 puts
  // the tooltip at the top edge.
  const place = { left: clamp(x - TIP.width / 2, 0, width - TIP.width), top: Math.max(0, y - TIP.above) };
  return (
    <Animated.View entering={fadeIn()} style={[styles.tip, place, { backgroundColor: theme.surface3 }]}>
      <T variant="bodyStrong" center numberOfLines={1}>
        {`${score} · ${shortName(bandOf(score))}`}
      </T>
      <T variant="caption" faint center>
        {dayOf(at)}
      </T>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  dates: { flexDirection: 'row', justifyContent: 'space-between' },
  legend: { flexDirection: 'row', justifyContent: 'center', gap: space.lg, marginTop: space.xs },
  band: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  swatch: { width: 10, height: 10, borderRadius: 3 },
  tip: { position: 'absolute', width: TIP.width, paddingVertical: space.xs, borderRadius: radius.sm, pointerEvents: 'none' },
});
