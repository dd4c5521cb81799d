import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { APP_BY_ID, IN_DANGER } from '@/catalog';
import { AppArt } from '@/catalog/views';
import { Button, DUR, enterUp, fadeIn, Icon, MOODS, radius, space, stagger, T, Tap, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { leave } from '@/kit/frame/leave';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { openApp } from '@/play/open';
import { MiniFace } from '../MiniFace';
import { Page } from './Page';
import type { Suggestion } from './suggest';
import type { Checkin } from './useCheckin';
import { WeekStrip } from './WeekStrip';
import { MOOD_PROMPTS } from './words';

/** Thanks, and what may help now. */
export function DoneStep({ saved: { mood, picks, danger }, now, startAgain }: Checkin & { saved: NonNullable<Checkin['saved']> }) {
  const theme = useTheme();
  const unhurried = useUnhurriedPress();
  return (
    <Page entering={fadeIn(DUR.enter)}>
      <Animated.View entering={enterUp()} style={styles.face}>
        <MiniFace level={mood} size={84} />
        <View style={[styles.badge, { backgroundColor: theme.success, borderColor: theme.bg }]}>
          <Icon name="check" size={16} color="#FFFFFF" />
        </View>
      </Animated.View>
      <View accessibilityLiveRegion="polite" style={styles.words}>
        <T variant="title" center accessibilityRole="header">
          Checked in · {MOODS[mood - 1].label}
        </T>
        <T dim center>
          {MOOD_PROMPTS[mood].done}
        </T>
        {danger && (
          <T center style={styles.inDanger}>
            {IN_DANGER}
          </T>
        )}
      </View>
      {picks.length > 0 && (
        <View style={styles.picks}>
          <T variant="label" dim>
            You might like
          </T>
          {picks.map((pick, i) => (
            <SuggestionCard key={pick.id} s={pick} index={i} />
          ))}
        </View>
      )}
      <WeekStrip now={now} />
      <View style={[styles.buttons, useLargeText() && styles.stacked]}>
        <Button label="New check-in" variant="secondary" icon="plus" onPress={unhurried(startAgain)} style={styles.grow} />
        <Button label="Done" onPress={unhurried(leave)} style={styles.grow} />
      </View>
    </Page>
  );
}

function SuggestionCard({ s: { id, reason }, index }: { s: Suggestion; index: number }) {
  const theme = useTheme();
  const unhurried = useUnhurriedPress();
  const app = APP_BY_ID[id];
  if (!app) return null;
  return (
    <Animated.View entering={stagger(index, 150)}>
      <Tap
        onPress={unhurried(() => openApp(id, 'link'))}
        accessibilityRole="button"
        accessibilityLabel={`Open ${app.title}. ${reason}`}
        style={[styles.card, { backgroundColor: theme.surface, borderColor: theme.line }]}
      >
        <AppArt {...app} width={56} iconScale={0.5} />
        <View style={styles.wide}>
          <T variant="heading" numberOfLines={1}>
            {app.title}
          </T>
          <T variant="caption" dim numberOfLines={2}>
            {reason}
          </T>
        </View>
        <Icon name="chevron-right" size={22} color={theme.textFaint} />
      </Tap>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  wide: { flex: 1 },
  face: { alignSelf: 'center', marginTop: space.sm },
  badge: {
    position: 'absolute',
    right: -4,
    bottom: -4,
    width: 28,
    height: 28,
    borderRadius: 14,
    borderWidth: 3,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { gap: space.xs },
  inDanger: { marginTop: space.sm },
  picks: { gap: space.sm },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.lg,
  },
  buttons: { flexDirection: 'row', gap: space.md },
  stacked: { flexDirection: 'column-reverse', gap: space.sm },
  grow: { flexGrow: 1, flexBasis: 'auto' },
});
