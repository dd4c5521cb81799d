import { LinearGradient } from 'expo-linear-gradient';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn, Group, layout, Row, radius, space, T, useTheme } from '@/kit';
import type { Updater } from '@/kit/memory/savedState';
import { alpha } from '@/kit/numbers/colour';
import { NameInput } from '@/settings/name';
import { ONBOARDING_GOALS, promise } from './goals';

type AboutYouProps = {
  name: string;
  onName: (name: string) => void;
  goals: string[];
  onGoals: (next: Updater<string[]>) => void;
};

export function AboutYou({ name, onName, goals, onGoals }: AboutYouProps) {
  const theme = useTheme();
  const toggle = (id: string) => onGoals((chosen) => (chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id]));
  return (
    <Animated.View entering={fadeIn()} style={styles.fill}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        <View>
          <T variant="display" accessibilityRole="header">
            Feel a little lighter?
          </T>
          <T dim style={styles.body}>
            If you like, tell Ombri a bit about you. It shapes your daily plan. All optional.
          </T>
        </View>
        <NameInput
          value={name}
          onChangeText={onName}
          placeholder="Your first name (optional)"
          style={[styles.name, { borderColor: theme.line, backgroundColor: theme.surface }]}
        />
        <Group
          inset={false}
          header="What brings you here? Pick any"
          footer={
            <T variant="caption" faint accessibilityLiveRegion="polite">
              {promise(goals)}
            </T>
          }
        >
          {ONBOARDING_GOALS.map(({ id, label, hint }) => (
            <Row
              key={id}
              title={label}
              subtitle={hint}
              trailing={goals.includes(id) && 'check'}
              onPress={() => toggle(id)}
              accessibilityLabel={`${label}. ${hint}`}
            />
          ))}
        </Group>
      </ScrollView>
      <Edge at="top" />
      <Edge at="bottom" />
    </Animated.View>
  );
}

/** The list melts away where the buttons begin, instead of being cut. */
function Edge({ at }: { at: 'top' | 'bottom' }) {
  const { bg } = useTheme();
  const melt = [alpha(bg, 0), bg] as const;
  return <LinearGradient colors={at === 'top' ? [melt[1], melt[0]] : melt} style={[styles.edge, styles[at]]} />;
}

const styles = StyleSheet.create({
  edge: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  top: { top: 0, height: space.sm },
  bottom: { bottom: 0, height: space.xl },
  fill: { flex: 1 },
  page: { paddingHorizontal: layout.gutter, paddingTop: space.sm, paddingBottom: space.xl, gap: space.xl },
  body: { marginTop: space.sm },
  name: { minHeight: 52, paddingHorizontal: layout.rowPadX, borderRadius: radius.md, borderWidth: StyleSheet.hairlineWidth },
});
