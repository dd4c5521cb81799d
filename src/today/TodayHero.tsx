import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { greeting, localDayKey } from '@/catalog';
import { PictureHeader } from '@/catalog/views';
import { fonts, heroes, heroForNow, layout, radius, T, Tap, useSettings, useStats, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { alpha } from '@/kit/numbers/colour';
import { useFontScale } from '@/platform/fontScale';
import { openApp } from '@/play/open';
import { GoalRing } from './GoalRing';

/** The height of the hero below the status bar, with one line for the greeting. */
export const HERO_BAND = 148;
const ONE_LINE = 51;

const SOS_ID = 'sos-calm';

/** The greeting is large as it is: beyond this it would fill the screen. */
const LARGEST_GREETING = 1.5;
/** A longer name needs the whole width. */
const SHORT_NAME = 12;

/** On a dark page a bright day grows dim towards its foot: it would lie there like a lid. */
const DIMMED = ['rgba(52,34,30,0)', 'rgba(44,32,30,0.16)', 'rgba(24,24,24,0.72)', 'rgba(17,19,17,0.96)'] as const;

export type TodayHeroProps = { scrollY: SharedValue<number>; height: number; now: Date; welcomeBack: boolean };

/** The greeting over a picture of the time of day, and the shortest way to calm. */
export function TodayHero({ scrollY, height, now, welcomeBack }: TodayHeroProps) {
  const name = useSettings((s) => s.name.trim());
  const date = useDate(now);
  const picture = heroForNow(now);
  const dim = useTheme().mode === 'dark' && picture !== heroes.night;
  const hello = welcomeBack ? 'Welcome back' : greeting(now);
  const fontScale = useFontScale();
  const crowded = useLargeText() || name.length > SHORT_NAME;
  const [words, setWords] = useState(ONE_LINE * fontScale);
  const full = height + words - ONE_LINE;
  const top = 1 - words / full;
  return (
    <View>
      {/* Steep where the date stands: it has to be read on every picture, in both themes. */}
      <PictureHeader
        picture={picture}
        height={full}
        scrollY={scrollY}
        melt={[
          [top - 0.28, 0],
          [top, 0.84],
          [1, 1],
        ]}
        appearMs={400}
        shade={dim && <LinearGradient colors={DIMMED} locations={[0, 0.26, 0.54, 0.76]} style={StyleSheet.absoluteFill} />}
      >
        <View style={styles.foot} onLayout={(event) => setWords(event.nativeEvent.layout.height)}>
          <T variant="caption" dim>
            {date}
          </T>
          <View style={styles.line}>
            <T
              variant="display"
              size={26 * Math.min(1, LARGEST_GREETING / fontScale)}
              numberOfLines={3}
              accessibilityRole="header"
              style={styles.hello}
            >
              {name ? `${hello}, ${name}` : hello}
            </T>
            {!crowded && <Actions now={now} />}
          </View>
        </View>
      </PictureHeader>
      {crowded && (
        <View style={styles.below}>
          <Actions now={now} />
        </View>
      )}
    </View>
  );
}

/** An app's first date takes long to be written out, so that it comes after the greeting. */
function useDate(now: Date) {
  const [date, setDate] = useState(' ');
  useEffect(() => {
    const timer = setTimeout(() => setDate(now.toLocaleDateString(undefined, { weekday: 'long', month: 'long', day: 'numeric' })), 50);
    return () => clearTimeout(timer);
  }, [now]);
  return date;
}

function Actions({ now }: { now: Date }) {
  const showRing = useSettings((s) => s.showGoalRing);
  return (
    <View style={styles.actions}>
      {showRing && <MinutesRing now={now} />}
      <CalmNow />
    </View>
  );
}

/** For somebody in distress: it must not look like one more option. */
function CalmNow() {
  const theme = useTheme();
  return (
    <Tap
      haptic="medium"
      onPress={() => openApp(SOS_ID, 'sos')}
      accessibilityRole="button"
      accessibilityLabel="I need calm now. Opens SOS Calm"
      hitSlop={4}
      style={[styles.calm, { backgroundColor: theme.accentSoft, borderColor: alpha(theme.accent, 0.35) }]}
    >
      <T numberOfLines={1} style={styles.calmLabel}>
        Calm now
      </T>
    </Tap>
  );
}

function MinutesRing({ now }: { now: Date }) {
  const theme = useTheme();
  const goal = useSettings((s) => s.dailyGoalMin);
  const today = useStats((s) => s.days[localDayKey(now)]);
  const minutes = (today?.ms ?? 0) / 60_000;
  const color = minutes >= goal ? theme.success : theme.accent;
  return (
    <View accessible accessibilityRole="image" accessibilityLabel={`${Math.floor(minutes)} of ${goal} minutes relaxed today`}>
      <GoalRing progress={minutes / Math.max(1, goal)} size={26} stroke={3} colors={[color, color]} track={theme.line} />
    </View>
  );
}

const styles = StyleSheet.create({
  foot: { position: 'absolute', left: layout.gutter, right: layout.gutter, bottom: 0 },
  line: { flexDirection: 'row', alignItems: 'flex-end', gap: 12 },
  hello: { flex: 1, paddingBottom: 2 }, // a single line is cut at its box, and "g" reaches lower
  below: { flexDirection: 'row', paddingHorizontal: layout.gutter, paddingTop: 12 },
  actions: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  calm: {
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 6,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  calmLabel: { fontFamily: fonts.semibold, fontSize: 15, lineHeight: 22 },
});
