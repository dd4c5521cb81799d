/*
 * Draws a bar chart of daily minutes as SVG, with a dashed line at the goal. The geometry comes
 * from chartBars and is used for bars, goal line and texts alike, so they stay aligned. One shared
 * value runs from 0 to 1 and drives the height of the bars on the UI thread, without rendering
 * React again for each frame.
 */
import { useEffect } from 'react';
import Animated, { type SharedValue, useAnimatedProps, useSharedValue, withTiming } from 'react-native-reanimated';
import Svg, { Line, Rect, Text } from 'react-native-svg';
import { DUR, EASE_OUT, fonts, useSettings, useTheme } from '@/kit';
import { type ChartDay, chartBars, goalDashes, minutesText, VALUE_GAP } from './week';

export type WeekChartProps = {
  /** Oldest first. */
  data: readonly ChartDay[];
  /** Minutes a day. */
  goal: number;
  width: number;
  height?: number;
};

/** The minutes of each day, with a line at the daily goal. */
export function WeekChart({ data, goal, width, height = 170 }: WeekChartProps) {
  const theme = useTheme();
  const grown = useGrowth();
  const chart = chartBars(data, goal, width, height);
  const { base, goalY, bars } = chart;
  const label = { fontSize: 12, fontFamily: fonts.semibold, textAnchor: 'middle' } as const;
  // Later elements cover earlier ones in SVG, so bars lie over the goal line and texts over the
  // bars. The baseline is centred half a unit below `base`, so its one-unit stroke begins exactly
  // where the bars end.
  return (
    <Svg width={width} height={height}>
      <Line x1={0} x2={width} y1={base + 0.5} y2={base + 0.5} stroke={theme.line} strokeWidth={1} />
      {goalDashes(chart, width).map(([from, to]) => (
        <Line key={from} x1={from} x2={to} y1={goalY} y2={goalY} stroke={theme.textFaint} strokeWidth={1} strokeDasharray={[4, 5]} />
      ))}
      {bars.map(({ day, x, width, full }) => (
        <Bar
          key={`bar${x}`}
          x={x}
          width={width}
          base={base}
          full={full}
          grown={grown}
          fill={day.minutes <= 0 ? theme.lineStrong : day.today ? theme.accent : `${theme.accent}66`}
        />
      ))}
      {bars.map(({ day, x, middle }) => (
        <Text key={`day${x}`} {...label} x={middle} y={height - 8} fill={day.today ? theme.text : theme.textDim}>
          {day.label}
        </Text>
      ))}
      {bars.map(({ day, x, middle, full }) =>
        day.minutes > 0 ? (
          <Text key={`value${x}`} {...label} x={middle} y={base - full - VALUE_GAP} fill={theme.textDim}>
            {minutesText(day)}
          </Text>
        ) : null,
      )}
    </Svg>
  );
}

/** From 0 to 1 while the chart appears; all bars rise together. */
function useGrowth() {
  // The setting is read once, without subscribing. With reduced motion the value starts at 1, so
  // the effect below has nothing to animate and the bars stand at full height at once.
  const grown = useSharedValue(useSettings.getState().reduceMotion ? 1 : 0);
  useEffect(() => {
    if (grown.value < 1) grown.value = withTiming(1, { duration: DUR.enter, easing: EASE_OUT });
  }, [grown]);
  return grown;
}

/**
 * Made once at module level; creating it during a render would give a new component type and
 * remount the bars.
 */
const AnimatedRect = Animated.createAnimatedComponent(Rect);

type BarProps = { x: number; width: number; base: number; full: number; grown: SharedValue<number>; fill: string };

function Bar({ x, width, base, full, grown, fill }: BarProps) {
  const rising = useAnimatedProps(() => {
    // A bar with minutes is at least 4 high: with full = 20 it is 4 at 0.1 and 10 at 0.5. A day
    // without minutes grows to a stub of 3.
    const height = full > 0 ? Math.max(4, full * grown.value) : Math.max(0, 3 * grown.value); // a late first frame lies before the start
    // SVG counts y downwards, so the top has to move up as the height grows to keep the foot on
    // the baseline. The radius is held to half of either side: a height of 4 gets 2.
    return { y: base - height, height, rx: Math.min(8, width / 2, height / 2) };
  }, [base, full, width]);
  return <AnimatedRect x={x} width={width} fill={fill} animatedProps={rising} />;
}
