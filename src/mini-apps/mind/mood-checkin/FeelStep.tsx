import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, enterUp, fadeOut, fonts, Icon, MOODS, radius, space, T, Tap, useTheme } from '@/kit';
import { readable } from '@/kit/look/skin';
import type { MoodLevel } from '@/kit/memory/journal';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { FACE_BASE, FACE_DEEP, FACE_INK } from '../faces';
import { MiniFace } from '../MiniFace';
import { BackButton, Page } from './Page';
import type { Checkin } from './useCheckin';
import { EMOTIONS, MOOD_PROMPTS } from './words';

type FeelStepProps = Checkin & { mood: MoodLevel };

/** Which words the mood has. */
export function FeelStep({ mood, emotions, toggle, go }: FeelStepProps) {
  const theme = useTheme();
  const link = readable(theme.accent, theme.bg);
  const unhurried = useUnhurriedPress();
  const [others, setOthers] = useState(emotions.some((word) => !EMOTIONS[mood].includes(word))); // what was chosen stays in sight
  const words = (level: MoodLevel) => <Words level={level} chosen={emotions} onToggle={toggle} />;
  return (
    <Page
      buttons={
        <>
          <BackButton onPress={unhurried(() => go('mood'))} />
          <Button
            label={emotions.length > 0 ? `Next · ${emotions.length}` : 'Skip'}
            size="lg"
            onPress={unhurried(() => go('note'))}
            style={styles.wide}
          />
        </>
      }
    >
      <View style={styles.header}>
        <MiniFace level={mood} size={48} />
        <View style={styles.wide}>
          <T variant="title" accessibilityRole="header">
            {MOOD_PROMPTS[mood].title}
          </T>
          <T dim>Which words fit? Pick as many as you like.</T>
        </View>
      </View>
      {words(mood)}
      <Tap
        onPress={() => setOthers(!others)}
        accessibilityRole="button"
        accessibilityLabel={others ? 'Hide other feelings' : 'Show other feelings'}
        accessibilityState={{ expanded: others }}
        style={styles.others}
      >
        <T color={link} style={styles.semibold}>
          {others ? 'Hide other feelings' : 'Other feelings'}
        </T>
        <Icon name={others ? 'chevron-up' : 'chevron-down'} size={20} color={link} />
      </Tap>
      {others &&
        MOODS.filter(({ level }) => level !== mood).map(({ level, label }) => (
          <Animated.View key={level} entering={enterUp()} exiting={fadeOut()} style={styles.group}>
            <View style={styles.groupHeader}>
              <MiniFace level={level} size={20} />
              <T variant="label" faint>
                {label}
              </T>
            </View>
            {words(level)}
          </Animated.View>
        ))}
    </Page>
  );
}

type WordsProps = { level: MoodLevel; chosen: readonly string[]; onToggle: (word: string) => void };

const Words = ({ level, chosen, onToggle }: WordsProps) => (
  <View style={styles.words}>
    {EMOTIONS[level].map((word) => (
      <EmotionChip key={word} label={word} selected={chosen.includes(word)} level={level} onPress={() => onToggle(word)} />
    ))}
  </View>
);

type EmotionChipProps = { label: string; selected: boolean; level: MoodLevel; onPress: () => void };

function EmotionChip({ label, selected, level, onPress }: EmotionChipProps) {
  const theme = useTheme();
  const colour = FACE_BASE[level - 1];
  return (
    <Tap
      haptic={false}
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected }}
      style={[
        styles.chip,
        selected
          ? { backgroundColor: colour, borderColor: FACE_DEEP[level - 1] }
          : { backgroundColor: theme.surface, borderColor: theme.line },
      ]}
    >
      {selected ? <Icon name="check" size={15} color={FACE_INK} /> : <View style={[styles.dot, { backgroundColor: colour }]} />}
      <T size={14} color={selected ? FACE_INK : theme.text} style={styles.semibold}>
        {label}
      </T>
    </Tap>
  );
}

const styles = StyleSheet.create({
  wide: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  semibold: { fontFamily: fonts.semibold },
  others: { alignSelf: 'center', minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  group: { gap: space.md },
  groupHeader: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  words: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  chip: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    paddingHorizontal: space.lg,
    borderWidth: 1,
    borderRadius: radius.pill,
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
