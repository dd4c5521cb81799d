import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { enterUp, fonts, IconButton, layout, space, stagger, T } from '@/kit';
import { TextField } from '@/kit/controls/TextField';
import { PrivacyNote } from '../PrivacyNote';
import { STAR_FILLS, STAR_INKS } from './data';
import { MiniStar } from './MiniStar';
import { INK, Paper } from './Paper';
import { PLACEHOLDERS } from './words';

export type WriteViewProps = {
  draft: readonly string[];
  prompt: string;
  onDraft: (place: number, text: string) => void;
  onShuffle: () => void;
};

/** Three slips of paper for three good things. */
export const WriteView = ({ draft, prompt, onDraft, onShuffle }: WriteViewProps) => (
  <ScrollView keyboardShouldPersistTaps="handled" showsVerticalScrollIndicator={false} contentContainerStyle={styles.column}>
    <Animated.View entering={enterUp()}>
      <T variant="display" accessibilityRole="header">
        Three good things
      </T>
      <T dim>Small counts. A warm drink, a kind message, a quiet minute.</T>
    </Animated.View>
    <Animated.View entering={stagger(1)}>
      <PromptTag prompt={prompt} onShuffle={onShuffle} />
    </Animated.View>
    {draft.map((text, i) => (
      <Animated.View key={PLACEHOLDERS[i]} entering={stagger(2 + i)}>
        <Slip i={i} value={text} onChange={(next) => onDraft(i, next)} />
      </Animated.View>
    ))}
    <PrivacyNote text="Saved to your Journal · stays on this device" />
  </ScrollView>
);

const PromptTag = ({ prompt, onShuffle }: { prompt: string; onShuffle: () => void }) => (
  <View style={styles.tag}>
    <View style={styles.hole} />
    <T color={INK.text} accessibilityLiveRegion="polite" style={styles.prompt}>
      {prompt}
    </T>
    <IconButton icon="shuffle-variant" label="Another idea" size={44} color={INK.dim} onPress={onShuffle} />
  </View>
);

/** The height of an empty slip. */
const LEAST = 74;

function Slip({ i, value, onChange }: { i: number; value: string; onChange: (text: string) => void }) {
  const [focused, setFocused] = useState(false);
  const [written, setWritten] = useState(0); // in a browser a field does not grow by itself
  const accent = (3 * i + 1) % STAR_FILLS.length;
  const ink = STAR_INKS[accent];
  return (
    <Paper style={[styles.slip, { transform: [{ rotate: i % 2 ? '0.6deg' : '-0.5deg' }] }, focused && { borderColor: ink }]}>
      <View style={[styles.edge, { backgroundColor: STAR_FILLS[accent] }]} />
      <MiniStar color={ink} filled={value.trim() !== ''} />
      <TextField
        label={`Good thing ${i + 1}`}
        value={value}
        onChangeText={onChange}
        placeholder={PLACEHOLDERS[i]}
        placeholderTextColor={INK.dim}
        selectionColor={ink}
        multiline
        maxLength={160}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        onContentSizeChange={(event) => setWritten(event.nativeEvent.contentSize.height)}
        style={[styles.writing, { minHeight: Math.max(LEAST, written) }]}
      />
    </Paper>
  );
}

const styles = StyleSheet.create({
  column: { paddingHorizontal: layout.gutter, paddingTop: space.md, paddingBottom: space.lg, gap: space.lg },
  tag: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingLeft: space.lg,
    paddingRight: space.xs,
    minHeight: 56,
    backgroundColor: '#E9D3AE',
    borderRadius: 8,
    borderTopLeftRadius: 20,
    borderBottomLeftRadius: 20,
    boxShadow: '0 4px 10px rgba(10,4,6,0.4)',
  },
  hole: { width: 11, height: 11, borderRadius: 6, backgroundColor: '#33251F', boxShadow: '0 0 0 2.5px rgba(150,106,66,0.8)' },
  prompt: { flex: 1, fontFamily: fonts.medium },
  slip: { flexDirection: 'row', alignItems: 'flex-start', gap: space.sm, paddingLeft: space.lg, paddingTop: 14 },
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 6, borderTopLeftRadius: 5, borderBottomLeftRadius: 5 },
  writing: {
    flex: 1,
    paddingTop: 3,
    paddingRight: space.md,
    paddingBottom: space.md,
    color: INK.text,
    fontSize: 17,
    lineHeight: 23,
  },
});
