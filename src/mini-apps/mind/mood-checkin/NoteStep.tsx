import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, fonts, radius, space, T, useTheme } from '@/kit';
import { TextField } from '@/kit/controls/TextField';
import type { MoodLevel } from '@/kit/memory/journal';
import { alpha } from '@/kit/numbers/colour';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { useFontScale } from '@/platform/fontScale';
import { FACE_BASE, FACE_DEEP } from '../faces';
import { PrivacyNote } from '../PrivacyNote';
import { useOnePress } from '../useOnePress';
import { BackButton, Page } from './Page';
import type { Checkin } from './useCheckin';
import { MOOD_PROMPTS } from './words';

/** What else there is to say. */
export function NoteStep({ mood, emotions, note, setNote, go, save }: Checkin & { mood: MoodLevel }) {
  const unhurried = useUnhurriedPress();
  const once = useOnePress();
  return (
    <Page
      buttons={
        <>
          <BackButton onPress={unhurried(() => go('feel'))} />
          <Button label="Save check-in" icon="check" size="lg" onPress={once(save)} style={styles.wide} />
        </>
      }
    >
      <View>
        <T variant="title" accessibilityRole="header">
          Anything to add?
        </T>
        <T dim>{MOOD_PROMPTS[mood].note}</T>
      </View>
      {emotions.length > 0 && (
        <View style={styles.tags}>
          {emotions.map((word) => (
            <View key={word} style={[styles.tag, { backgroundColor: alpha(FACE_BASE[mood - 1], 0.25) }]}>
              <T variant="caption" style={styles.semibold}>
                {word}
              </T>
            </View>
          ))}
        </View>
      )}
      <Paper level={mood} text={note} onChange={setNote} />
      <PrivacyNote />
    </Page>
  );
}

const LINE = 23;
const PADDING = 16;
const LEAST = 170;

/** A sheet of ruled paper, as long as what is written on it. */
function Paper({ level, text, onChange }: { level: MoodLevel; text: string; onChange: (text: string) => void }) {
  const theme = useTheme();
  const line = LINE * useFontScale();
  const [height, setHeight] = useState(LEAST);
  const [written, setWritten] = useState(0);
  const rules = Math.floor((height - PADDING - 14) / line);
  return (
    <View
      onLayout={(event) => setHeight(event.nativeEvent.layout.height)}
      style={[
        styles.paper,
        {
          backgroundColor: theme.surface,
          borderColor: theme.line,
          boxShadow: `0 6px 12px rgba(0,0,0,${theme.mode === 'light' ? 0.12 : 0.4})`,
        },
      ]}
    >
      {Array.from({ length: rules }, (_, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place
        <View key={i} style={[styles.rule, { top: PADDING + 2 + (i + 1) * line, backgroundColor: theme.line }]} />
      ))}
      <View style={[styles.margin, { backgroundColor: alpha(FACE_BASE[level - 1], 2 / 3) }]} />
      <TextField
        label="Optional note"
        value={text}
        onChangeText={onChange}
        placeholder="Optional — a few words is plenty"
        selectionColor={FACE_DEEP[level - 1]}
        multiline
        maxLength={600}
        onContentSizeChange={(event) => setWritten(event.nativeEvent.contentSize.height)}
        style={[styles.field, { minHeight: Math.max(LEAST, written) }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  wide: { flex: 1 },
  semibold: { fontFamily: fonts.semibold },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  tag: { paddingHorizontal: 10, paddingVertical: space.xs, borderRadius: radius.pill },
  paper: { borderWidth: StyleSheet.hairlineWidth, borderRadius: radius.md },
  rule: { position: 'absolute', left: PADDING, right: PADDING, height: StyleSheet.hairlineWidth },
  margin: { position: 'absolute', left: 34, top: 0, bottom: 0, width: 1 },
  field: { padding: PADDING, paddingTop: PADDING + 4, paddingLeft: 46, fontSize: 16, lineHeight: LINE },
});
