import { memo, type ReactNode, useCallback, useLayoutEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { DUR, dayKey, EASE_OUT, fonts, haptics, IconButton, MOODS, T, Tap, themes, useTheme } from '@/kit';
import { monthGrid, monthNote, type Step, swipeStep } from './calendar';
import { longDate, monthAndYear } from './dates';
import { type DayMood, type MoodByDay, moodOf } from './moods';

export type MoodCalendarProps = {
  width: number;
  now: number;
  byDay: MoodByDay;
  /** The days on which anything was written. */
  activeDays: ReadonlySet<string>;
  selected?: string;
  onSelect: (day: string | undefined) => void;
};

const MONTHS_BACK = 36;
const SLIDE = 24;
/** Each day says its weekday and its mood by itself. */
const UNHEARD = { 'aria-hidden': true, importantForAccessibility: 'no-hide-descendants' } as const;
const WEEKDAYS = ['M', 'T', 'W', 'T', 'F', 'S', 'S'];

/** The moods of a month, day by day. A day with entries can be chosen. */
export const MoodCalendar = memo(function MoodCalendar({ width, now, ...days }: MoodCalendarProps) {
  const { offset, turn, comingIn } = usePages();
  const today = new Date(now);
  const month = new Date(today.getFullYear(), today.getMonth() + offset, 1);
  const cell = Math.floor(width / 7);
  return (
    <View>
      <Head month={month} byDay={days.byDay} offset={offset} onTurn={turn} />
      <View {...UNHEARD} style={[styles.week, { width: 7 * cell }]}>
        {WEEKDAYS.map((letter, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two days begin with the same letter, and none ever moves
          <T key={i} variant="label" faint center style={{ width: cell }}>
            {letter}
          </T>
        ))}
      </View>
      <Swipe onTurn={turn}>
        <Animated.View style={[styles.grid, { width: 7 * cell }, comingIn]}>
          <Days month={month} today={dayKey(today)} cell={cell} {...days} />
        </Animated.View>
      </Swipe>
      <Legend />
    </View>
  );
});

/** The month shown, in months from this one, and how it comes in: a later one from the right, an earlier one from the left. */
function usePages() {
  const [page, setPage] = useState<{ offset: number; direction: Step }>({ offset: 0, direction: 1 });
  const { offset, direction } = page;
  const here = useSharedValue(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new page comes in
  useLayoutEffect(() => {
    here.value = withTiming(1, { duration: DUR.swap, easing: EASE_OUT });
  }, [page]);
  const comingIn = useAnimatedStyle(
    () => ({ opacity: here.value, transform: [{ translateX: SLIDE * direction * (1 - here.value) }] }),
    [direction],
  );
  const turn = useCallback(
    (step: Step) => {
      const target = offset + step;
      if (target > 0 || target < -MONTHS_BACK) {
        haptics.light();
        return;
      }
      here.value = 0;
      setPage({ offset: target, direction: step });
      haptics.selection();
    },
    [here, offset],
  );
  return { offset, turn, comingIn };
}

type HeadProps = { month: Date; byDay: MoodByDay; offset: number; onTurn: (step: Step) => void };

function Head({ month, byDay, offset, onTurn }: HeadProps) {
  const theme = useTheme();
  const button = { glyph: 22, color: theme.textDim };
  return (
    <View style={styles.head}>
      <View style={styles.title}>
        <T variant="heading">{monthAndYear(month.getTime())}</T>
        <T variant="caption" dim>
          {monthNote(month, byDay)}
        </T>
      </View>
      <IconButton {...button} icon="chevron-left" label="Previous month" disabled={offset === -MONTHS_BACK} onPress={() => onTurn(-1)} />
      <IconButton {...button} icon="chevron-right" label="Next month" disabled={offset === 0} onPress={() => onTurn(1)} />
    </View>
  );
}

function Swipe({ onTurn, children }: { onTurn: (step: Step) => void; children: ReactNode }) {
  const pan = useMemo(
    () =>
      Gesture.Pan()
        .runOnJS(true)
        .activeOffsetX([-22, 22])
        .failOffsetY([-14, 14])
        .onEnd(({ translationX, velocityX }, finished) => {
          const step = finished && swipeStep(translationX, velocityX);
          if (step) onTurn(step);
        }),
    [onTurn],
  );
  return (
    <GestureDetector gesture={pan} touchAction="pan-y">
      <View collapsable={false}>{children}</View>
    </GestureDetector>
  );
}

type DaysProps = Omit<MoodCalendarProps, 'width' | 'now'> & { month: Date; today: string; cell: number };

function Days({ month, today, cell, byDay, activeDays, selected, onSelect }: DaysProps) {
  // The places stay when the month changes: thirty new ones would take longer than a frame.
  return monthGrid(month.getFullYear(), month.getMonth()).map((date, place) => {
    // biome-ignore lint/suspicious/noArrayIndexKey: see above
    if (!date) return <View key={place} style={{ width: cell, height: cell }} />;
    const key = dayKey(date);
    return (
      <Day
        // biome-ignore lint/suspicious/noArrayIndexKey: see above
        key={place}
        day={key}
        number={date.getDate()}
        spoken={longDate(date.getTime())}
        size={cell}
        mood={byDay.get(key)}
        time={key === today ? 'today' : key > today ? 'future' : 'past'}
        active={activeDays.has(key)}
        selected={key === selected}
        onSelect={onSelect}
      />
    );
  });
}

type DayProps = {
  day: string;
  number: number;
  spoken: string;
  size: number;
  mood?: DayMood;
  time: 'past' | 'today' | 'future';
  active: boolean;
  selected: boolean;
  onSelect: MoodCalendarProps['onSelect'];
};

const Day = memo(function Day({ day, number, spoken, size, mood, time, active, selected, onSelect }: DayProps) {
  const theme = useTheme();
  const face = mood && moodOf(mood.avg);
  const ring = selected
    ? { borderWidth: 2.5, borderColor: theme.text, transform: [{ scale: 1.08 }] }
    : time === 'today' && { borderWidth: 2, borderColor: theme.accent };
  const ink = face ? themes.light.text : time === 'future' ? theme.textFaint : active ? theme.text : theme.textDim;
  const mark = face ? mood.count > 1 && face.color : active && theme.accent;
  const dot = Math.min(size - 8, 38);
  return (
    <Tap
      {...(time === 'future' && UNHEARD)}
      disabled={time === 'future' || undefined} // phones would let `false` win over the state below
      haptic={active && 'selection'}
      scaleTo={active ? 0.88 : 1}
      onPress={() => active && onSelect(selected ? undefined : day)}
      accessibilityRole="button"
      accessibilityLabel={spoken + (face ? `, mood ${face.label}` : active ? ', has entries' : '')}
      accessibilityState={{ selected, disabled: time === 'future' || !active }}
      style={[styles.cell, { width: size, height: size }]}
    >
      <View style={[styles.dot, { width: dot, height: dot, borderRadius: dot / 2, backgroundColor: face?.color }, ring]}>
        <T color={ink} size={13} style={{ fontFamily: face || time === 'today' ? fonts.heavy : fonts.semibold }}>
          {number}
        </T>
      </View>
      {mark ? <View style={[styles.mark, { backgroundColor: mark }]} /> : null}
    </Tap>
  );
});

const Legend = memo(function Legend() {
  return (
    <View {...UNHEARD} style={styles.legend}>
      {MOODS.map(({ level, label, color }) => (
        <View key={level} style={styles.mood}>
          <View style={[styles.moodDot, { backgroundColor: color }]} />
          <T variant="caption" faint>
            {label}
          </T>
        </View>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', marginRight: -11, marginBottom: 8 },
  title: { flex: 1 },
  week: { flexDirection: 'row', alignSelf: 'center' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', alignSelf: 'center' },
  cell: { alignItems: 'center', justifyContent: 'center' },
  dot: { alignItems: 'center', justifyContent: 'center' },
  mark: { position: 'absolute', bottom: 1, width: 4, height: 4, borderRadius: 2 },
  legend: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 12, rowGap: 4, marginTop: 12 },
  mood: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  moodDot: { width: 10, height: 10, borderRadius: 5 },
});
