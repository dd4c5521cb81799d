import { StyleSheet, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { greeting, localDayKey } from '@/catalog';
import { PictureHeader } from '@/catalog/views';
import { heroForNow, layout, T, useSettings, useStats, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { openApp } from '@/play/open';
import { GoalRing } from './GoalRing';
import { TextButton } from './TextButton';

/** The height of the hero below the status bar. */
export const HERO_BAND = 148;

const SOS_ID = 'sos-calm';

/** Steep where the date stands: it has to be read on every picture, in both themes. */
const MELT = [
  [0.4, 0],
  [0.68, 0.82],
  [1, 1],
] as const;

export type TodayHeroProps = { scrollY: SharedValue<number>; height: number; now: Date; welcomeBack: boolean };

/** The greeting over a picture of the time of day, and the shortest way to calm. */
export function TodayHero({ scrollY, height, now, welcomeBack }: TodayHeroProps) {
  const name = useSettings((s) => s.name.trim());
  const date = now.toLocaleDateString(undefined, { weekday: 'long', month: 'long', day: 'numeric' });
  const hello = welcomeBack ? 'Welcome back' : greeting(now);
  const crowded = useLargeText();
  const actions = <Actions now={now} />;
  return (
    <PictureHeader picture={heroForNow(now)} height={height} scrollY={scrollY} melt={MELT} appearMs={400}>
      <View style={styles.foot}>
        <View style={styles.line}>
          <T variant="caption" dim style={styles.words}>
            {date}
          </T>
          {crowded && actions}
        </View>
        <View style={styles.line}>
          <T variant="display" numberOfLines={1} adjustsFontSizeToFit accessibilityRole="header" style={[styles.words, styles.hello]}>
            {name ? `${hello}, ${name}` : hello}
          </T>
          {!crowded && actions}
        </View>
      </View>
    </PictureHeader>
  );
}

function Actions({ now }: { now: Date }) {
  const showRing = useSettings((s) => s.showGoalRing);
  return (
    <View style={styles.actions}>
      {showRing && <MinutesRing now={now} />}
      <TextButton
        label="Calm now"
        haptic="medium"
        accessibilityLabel="I need calm now. Opens SOS Calm"
        onPress={() => openApp(SOS_ID, 'sos')}
      />
    </View>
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
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1 },
  hello: { paddingBottom: 2 }, // a single line is cut at its box, and "g" reaches lower
  actions: { flexDirection: 'row', alignItems: 'center', gap: 12 },
});
