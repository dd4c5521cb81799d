/*
 * Lists the planned steps as cards, each with the worry it came from and a button to tick it off.
 * It keeps no state: ticking calls `onDone` with the plan's id, and the card fades out when the
 * caller hands down `plans` without it. With no plans a single card explains the empty page.
 */
import { FlatList, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { enterUp, fadeOut, Icon, IconButton, layout, radius, space, stagger, T, useTheme } from '@/kit';
import { useScreenBottomPad } from '@/kit/frame/insets';
import type { NextStep } from './record';
import { NO_STEPS } from './words';

/** As many as a screen shows. */
const FIRST = 8;

/** The small steps that were planned in reviews, to tick off. */
export function NextSteps({ plans, onDone }: { plans: readonly NextStep[]; onDone: (id: string) => void }) {
  const bottom = useScreenBottomPad();
  // Only the first eight cards come in one after another. Later ones mount while one scrolls, and
  // a delay by index would leave them blank for a while. The keys are ids, so a card isn't mounted
  // anew when those above it go.
  return (
    <FlatList
      data={plans}
      keyExtractor={({ id }) => id}
      renderItem={({ item, index }) => (
        <Animated.View entering={index < FIRST ? stagger(index) : undefined} exiting={fadeOut()}>
          <Step plan={item} onDone={() => onDone(item.id)} />
        </Animated.View>
      )}
      ListEmptyComponent={NoSteps}
      initialNumToRender={FIRST}
      showsVerticalScrollIndicator={false}
      contentContainerStyle={[styles.page, { paddingBottom: bottom }]}
    />
  );
}

/**
 * Handed to the list as a component, so it takes no props and reads the theme itself.
 */
function NoSteps() {
  const theme = useTheme();
  return (
    <Animated.View entering={enterUp()} style={[styles.card, styles.empty, { backgroundColor: theme.surface }]}>
      <Icon name="flag-checkered" size={28} color={theme.accent} />
      <T variant="heading">No next steps yet</T>
      <T dim center>
        {NO_STEPS}
      </T>
    </Animated.View>
  );
}

/**
 * The label carries the step's words, since a screen reader would otherwise announce the same
 * button on every card. The worry is cut at two lines, but the step is shown in full.
 */
function Step({ plan: { step, worry }, onDone }: { plan: NextStep; onDone: () => void }) {
  const theme = useTheme();
  return (
    <View style={[styles.card, styles.step, { backgroundColor: theme.surface }]}>
      <IconButton icon="checkbox-blank-circle-outline" label={`Mark done: ${step}`} color={theme.accent} onPress={onDone} />
      <View style={styles.words}>
        <T variant="bodyStrong">{step}</T>
        <T variant="caption" dim numberOfLines={2}>
          For: {worry}
        </T>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: layout.gutter, paddingTop: space.lg, gap: space.md },
  card: { borderRadius: radius.md, boxShadow: '2px 6px 12px rgba(20,10,0,0.24)' },
  empty: { alignItems: 'center', gap: space.sm, padding: space.xl },
  step: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingVertical: space.md,
    paddingLeft: space.xs,
    paddingRight: space.lg,
  },
  words: { flex: 1, gap: space.xxs },
});
