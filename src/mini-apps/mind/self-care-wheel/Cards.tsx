import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, enterUp, fadeIn, Icon, radius, space, T, Tap, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { useOnePress } from '../useOnePress';
import { type Cat, catOf, IDEAS } from './ideas';
import type { Landing, SelfCare } from './useSelfCare';

/** What to do, before the wheel has chosen. */
export function InfoCard({ spinning, note, doneToday, tried, onList }: SelfCare & { onList: () => void }) {
  const theme = useTheme();
  const large = useLargeText();
  const count = `${doneToday.length} done today · ${tried}/${IDEAS.length} tried`;
  return (
    <Animated.View key={String(spinning)} entering={fadeIn()} style={styles.info}>
      <T variant="heading" center>
        {spinning ? 'Round and round…' : 'A small kindness, chosen for you'}
      </T>
      <T dim center numberOfLines={large ? 3 : 2} accessibilityLiveRegion="polite">
        {spinning
          ? 'Let it slow down on its own.'
          : (note ?? 'Flick the wheel or tap Spin. Whatever it lands on, try it if it feels right.')}
      </T>
      <Tap
        onPress={onList}
        accessibilityRole="button"
        accessibilityLabel="Today's done list"
        style={[styles.list, { backgroundColor: theme.surface, borderColor: theme.line }]}
      >
        <Icon name="check-circle-outline" size={18} color={theme.sage} />
        <T variant="caption" numberOfLines={1} style={styles.count}>
          {count}
        </T>
        <Icon name="chevron-right" size={18} color={theme.textFaint} />
      </Tap>
    </Animated.View>
  );
}

type ResultCardProps = Pick<SelfCare, 'accept' | 'skip'> & { landing: Landing; compact: boolean };

/** The idea on which the wheel landed. It is answered once. */
export function ResultCard({ landing, compact, accept, skip }: ResultCardProps) {
  const theme = useTheme();
  const once = useOnePress();
  const large = useLargeText(); // then a small phone has room for the words alone
  const { label, text, cat } = IDEAS[landing.idea];
  const { name, color, deep } = catOf(cat) as Cat;
  return (
    <Animated.View
      entering={enterUp()}
      accessibilityLiveRegion="polite"
      style={[styles.result, compact && styles.compact, { backgroundColor: theme.surface, borderColor: deep }]}
    >
      {!(compact && large) && (
        <View style={[styles.kind, { backgroundColor: color, borderColor: deep }]}>
          <T variant="label" color="#2A2420">
            {name}
          </T>
        </View>
      )}
      <T variant="title" center numberOfLines={1} adjustsFontSizeToFit accessibilityRole="header">
        {label}
      </T>
      <T dim center numberOfLines={3}>
        {text}
      </T>
      <View style={styles.answers}>
        <Button label="Skip" icon="swap-horizontal" variant="secondary" onPress={once(() => skip(landing))} style={styles.skip} />
        <Button label="I'll do it" icon="heart-outline" onPress={once(() => accept(landing))} style={styles.accept} />
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  info: { alignItems: 'center', gap: space.sm, paddingHorizontal: space.xl },
  list: {
    minHeight: 44,
    marginTop: space.xs,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  count: { flexShrink: 1 },
  result: {
    alignSelf: 'stretch',
    alignItems: 'center',
    gap: space.sm,
    marginHorizontal: space.lg,
    padding: space.lg,
    borderRadius: radius.lg,
    borderWidth: 1.5,
  },
  compact: { gap: 6, paddingVertical: space.md },
  kind: { paddingHorizontal: space.md, paddingVertical: space.xxs, borderRadius: radius.pill, borderWidth: 1 },
  answers: { alignSelf: 'stretch', flexDirection: 'row', gap: space.sm, marginTop: space.xs },
  skip: { flex: 1, paddingHorizontal: space.sm },
  accept: { flex: 1.4, paddingHorizontal: space.sm },
});
