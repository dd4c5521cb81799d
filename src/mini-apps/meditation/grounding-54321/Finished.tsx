/*
 * Shows the end of a run: the flower, a panel for each sense with what was noticed, and the
 * buttons to save or to start again. The run is only read here. The one thing remembered is
 * whether save was pressed; clearing the draft and restarting are left to the caller through
 * onSave and onAgain.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, DUR, fadeIn, haptics, Icon, layout, playSound, radius, space, stagger, T, useArea, useJournal, useTheme } from '@/kit';
import { useScreenBottomPad } from '@/kit/frame/insets';
import { useStored } from '@/kit/memory/jsonStorage';
import { Flower } from './Flower';
import { fillsOf, type Run } from './run';
import { journalText, SENSES } from './senses';

/** All that was noticed in a run. It can be kept in the journal, once. */
export function Finished({ run, dark, onSave, onAgain }: { run: Run; dark: boolean; onSave: () => void; onAgain: () => void }) {
  // Sizes the flower: a width of 360 gives 198, and from 400 on it stays at 220.
  const { width } = useArea();
  const { line } = useTheme();
  const bottom = useScreenBottomPad();
  // Nothing sets it back while this is mounted, so the button stays disabled after the first
  // press.
  const [saved, setSaved] = useState(false);
  // Pressed and stored are told apart: the check mark needs both, and in between the button reads
  // 'Not saved yet'.
  const stored = useStored(saved);
  const addEntry = useJournal((s) => s.addEntry);
  const save = () => {
    // The entry is added before onSave, because the caller drops its draft there. If adding
    // throws, the draft still has the list.
    addEntry({ prompt: '5-4-3-2-1 Grounding', text: journalText(run.lists), source: 'grounding-54321' });
    setSaved(true);
    onSave();
    playSound('chime-high', { volume: 0.5 });
    haptics.success();
  };
  // Shared by the panels of all senses. run.lists needs an array at every index of SENSES; an
  // empty one joins to an empty string, and the words for a skipped sense stand in its place.
  const panel = [styles.panel, { borderColor: line, backgroundColor: dark ? 'rgba(10,16,10,0.5)' : 'rgba(255,253,246,0.78)' }];
  return (
    <Animated.View entering={fadeIn(DUR.enter)} style={styles.screen}>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={[styles.page, { paddingBottom: bottom }]}>
        <Flower size={Math.min(0.55 * width, 220)} fills={fillsOf(run)} dark={dark} glow />
        <View style={styles.words}>
          <T variant="display" center accessibilityRole="header">
            You’re here.
          </T>
          <T dim center>
            Feet on the ground, senses awake, this moment and nothing else. Come back to this whenever your mind races ahead.
          </T>
        </View>
        {SENSES.map(({ verb, icon, color, deep }, sense) => (
          <Animated.View key={verb} entering={stagger(sense, 160)} style={panel}>
            <View style={styles.heading}>
              <Icon name={icon} size={18} color={dark ? color : deep} />
              <T variant="label" color={dark ? color : deep}>{`What I could ${verb}`}</T>
            </View>
            <T>{run.lists[sense].join(' · ') || 'Skipped — and that’s fine.'}</T>
          </Animated.View>
        ))}
        <View style={styles.buttons}>
          <Button
            label={!saved ? 'Save to Journal' : stored ? 'Saved to Journal' : 'Not saved yet'}
            icon={saved && stored ? 'check' : 'notebook-plus-outline'}
            size="lg"
            full
            disabled={saved}
            onPress={save}
          />
          <Button label="Ground again" icon="restart" variant="secondary" size="lg" full onPress={onAgain} />
        </View>
      </ScrollView>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  page: { padding: space.xl, gap: space.lg, alignItems: 'center' },
  words: { gap: space.xs },
  panel: { alignSelf: 'stretch', padding: layout.cardPad, gap: space.xs, borderRadius: radius.lg, borderWidth: StyleSheet.hairlineWidth },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  buttons: { alignSelf: 'stretch', gap: space.sm },
});
