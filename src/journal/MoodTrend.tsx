import { memo, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedProps, useSharedValue, withTiming } from 'react-native-reanimated';
import Svg, { Circle, Line, Path, Text } from 'react-native-svg';
import { MoodFace } from '@/catalog/views';
import { DUR, EASE_OUT, fonts, MOODS, radius, T, useTheme } from '@/kit';
import { trendCurve } from './curve';
import { weekdayLetter } from './dates';
import { moodOf, type TrendPoint } from './moods';

const FACE = 18;

export type MoodTrendProps = { width: number; height?: number; points: readonly TrendPoint[] };

/** The mean mood of each day as a line. */
export const MoodTrend = memo(function MoodTrend({ width, height = 150, points }: MoodTrendProps) {
  const theme = useTheme();
  const { left, yOf, dots, curve, days } = trendCurve(points, width, height);
  const drawn = useDrawnOn(curve?.line);
  const few = points.length <= 7;
  return (
    <View style={{ width, height }}>
      <Svg width={width} height={height} aria-hidden>
        {MOODS.map(({ level }) => (
          <Line
            key={level}
            x1={left}
            x2={width - 4}
            y1={yOf(level)}
            y2={yOf(level)}
            stroke={theme.line}
            strokeWidth={1}
            strokeDasharray={level === 3 ? undefined : [3, 5]}
          />
        ))}
        {curve ? <Curve {...curve} drawn={drawn} /> : null}
        {dots.map(({ key, x, y, avg }) => (
          <Circle
            key={key}
            cx={x}
            cy={y}
            r={points.length > 14 ? 3.5 : 5.5}
            fill={moodOf(avg).color}
            stroke={theme.surface}
            strokeWidth={2}
          />
        ))}
        {days.map(({ key, x, date, today }) => (
          <Text
            key={key}
            x={x}
            y={height - 5}
            fontSize={11}
            fontFamily={fonts.bold}
            textAnchor="middle"
            fill={today ? theme.text : theme.textFaint}
          >
            {few ? weekdayLetter(date.getTime()) : date.getDate()}
          </Text>
        ))}
      </Svg>
      {MOODS.map(({ level }) => (
        <View key={level} style={[styles.face, { top: yOf(level) - FACE / 2 }]}>
          <MoodFace level={level} size={FACE} />
        </View>
      ))}
      {dots.length === 0 ? (
        <View style={[styles.empty, { left }]}>
          <T variant="caption" dim style={[styles.emptyText, { backgroundColor: theme.surface }]}>
            No check-ins in this range yet
          </T>
        </View>
      ) : null}
    </View>
  );
});

/** From 0 to 1 each time the line changes; the first one is there at once. */
function useDrawnOn(line: string | undefined) {
  const drawn = useSharedValue(1);
  const shown = useRef(line);
  useLayoutEffect(() => {
    if (shown.current === line) return;
    shown.current = line;
    drawn.value = 0;
    drawn.value = withTiming(1, { duration: DUR.enter, easing: EASE_OUT });
  }, [drawn, line]);
  return drawn;
}

const AnimatedPath = Animated.createAnimatedComponent(Path);

type CurveProps = { line: string; area: string; length: number; drawn: SharedValue<number> };

function Curve({ line, area, length, drawn }: CurveProps) {
  const theme = useTheme();
  const fading = useAnimatedProps(() => ({ opacity: drawn.value }));
  const growing = useAnimatedProps(() => ({ strokeDashoffset: length * (1 - drawn.value) }), [length]);
  return (
    <>
      <AnimatedPath d={area} fill={theme.accentSoft} animatedProps={fading} />
      <AnimatedPath
        d={line}
        fill="none"
        stroke={theme.accent}
        strokeWidth={2.5}
        strokeLinecap="round"
        strokeDasharray={[length, length]}
        animatedProps={growing}
      />
    </>
  );
}

const styles = StyleSheet.create({
  face: { position: 'absolute', left: 1 },
  empty: { position: 'absolute', top: 0, right: 0, bottom: 0, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  emptyText: { paddingHorizontal: 12, paddingVertical: 4, borderRadius: radius.sm, overflow: 'hidden' },
});
