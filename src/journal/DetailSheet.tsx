import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { MoodFace } from '@/catalog/views';
import { Button, clamp, haptics, Icon, ProgressRing, radius, Sheet, T, useJournal, useTheme } from '@/kit';
import type { JournalEntry, MoodEntry, StressCheckEntry, ThoughtEntry } from '@/kit/memory/journal';
import { timeText } from '@/kit/time/written';
import { confirm } from '@/platform/dialogs';
import { fullDate } from './dates';
import { type JournalItem, KINDS, stressKindLabel, stressLevel } from './items';
import { moodOf } from './moods';

export type DetailSheetProps = { item?: JournalItem; visible: boolean; onClose: () => void };

/** One record of the journal in full, and the place to delete it. */
export function DetailSheet({ item, visible, onClose }: DetailSheetProps) {
  const theme = useTheme();
  if (!item) return null;
  const { label, list } = KINDS[item.kind];
  const remove = async () => {
    const sure = await confirm({
      title: `Delete this ${label.toLowerCase()}?`,
      message: 'It will be removed from this device. This can’t be undone.',
      yes: 'Delete',
      no: 'Keep',
      destructive: true,
    });
    if (!sure) return;
    onClose();
    useJournal.getState().remove(list, item.id);
    haptics.light();
  };
  return (
    <Sheet visible={visible} onClose={onClose} title={label}>
      <T variant="caption" dim>
        {fullDate(item.at)} · {timeText(item.at)}
      </T>
      <View style={styles.body}>
        <Body {...item} />
      </View>
      <View style={styles.buttons}>
        <Button label="Delete" variant="tertiary" color={theme.danger} onPress={remove} />
        <Button label="Done" variant="secondary" onPress={onClose} style={styles.grow} />
      </View>
    </Sheet>
  );
}

function Body({ kind, data }: JournalItem) {
  switch (kind) {
    case 'mood':
      return <Mood {...data} />;
    case 'gratitude':
      return <T variant="quote">{data.text}</T>;
    case 'entry':
      return <Entry {...data} />;
    case 'thought':
      return <Thought {...data} />;
    case 'stress':
      return <Stress {...data} />;
  }
}

function Mood({ mood, emotions, note }: MoodEntry) {
  const { level, label } = moodOf(mood);
  return (
    <>
      <View style={styles.line}>
        <MoodFace level={level} size={56} />
        <View style={styles.grow}>
          <T variant="title">{label}</T>
          <T variant="caption" dim>
            Mood {mood} of 5
          </T>
        </View>
      </View>
      {emotions.length > 0 ? (
        <Field label="Emotions">
          <Tags words={emotions} />
        </Field>
      ) : null}
      <Told label="Note">{note}</Told>
    </>
  );
}

function Entry({ prompt, text }: JournalEntry) {
  return (
    <>
      {prompt ? (
        <Field label="Prompt">
          <T variant="quote" dim>
            {prompt}
          </T>
        </Field>
      ) : null}
      <T style={styles.text}>{text}</T>
    </>
  );
}

function Thought(record: ThoughtEntry) {
  const theme = useTheme();
  return (
    <>
      <Told label="Situation">{record.situation || '—'}</Told>
      <Field label="Automatic thought">
        <T variant="quote">“{record.thought || '…'}”</T>
      </Field>
      <Told label="Emotion" strong>
        {record.emotion}
      </Told>
      <View style={styles.line}>
        <Intensity label="Before" percent={record.intensityBefore} color={theme.peach} />
        <Icon name="arrow-right" size={18} color={theme.textFaint} />
        <Intensity label="After" percent={record.intensityAfter} color={theme.teal} />
      </View>
      {record.distortions.length > 0 ? (
        <Field label="Thinking traps">
          <Tags words={record.distortions} />
        </Field>
      ) : null}
      <Told label="Evidence for">{record.evidenceFor}</Told>
      <Told label="Evidence against">{record.evidenceAgainst}</Told>
      <Told label="Balanced thought" strong>
        {record.balanced}
      </Told>
    </>
  );
}

function Stress(check: StressCheckEntry) {
  const theme = useTheme();
  const { label, tone, ratio } = stressLevel(check);
  return (
    <>
      <View style={styles.line}>
        <ProgressRing progress={ratio} size={88} stroke={8} color={theme[tone]}>
          <T variant="title" style={styles.digits}>
            {check.score}
          </T>
          <T variant="caption" faint>
            of {check.max}
          </T>
        </ProgressRing>
        <View style={styles.grow}>
          <T variant="title">{label}</T>
          <T variant="caption" dim>
            {stressKindLabel(check.kind)}
          </T>
        </View>
      </View>
      <T variant="caption" faint>
        A snapshot, not a diagnosis. Scores shift with sleep, season and circumstance, so be kind to yourself.
      </T>
    </>
  );
}

function Field({ label, children }: { label: string; children: ReactNode }) {
  return (
    <View style={styles.field}>
      <T variant="label" dim>
        {label}
      </T>
      {children}
    </View>
  );
}

/** A field with the user's words; none when there are none. */
function Told({ label, strong, children }: { label: string; strong?: boolean; children?: string }) {
  if (!children) return null;
  return (
    <Field label={label}>
      <T variant={strong ? 'bodyStrong' : 'body'}>{children}</T>
    </Field>
  );
}

function Tags({ words }: { words: readonly string[] }) {
  const theme = useTheme();
  return (
    <View style={styles.tags}>
      {[...new Set(words)].map((word) => (
        <View key={word} style={[styles.tag, { backgroundColor: theme.surface2 }]}>
          <T variant="label">{word}</T>
        </View>
      ))}
    </View>
  );
}

/** How strong a feeling was, as a bar. */
function Intensity({ label, percent, color }: { label: string; percent: number; color: string }) {
  const theme = useTheme();
  const shown = clamp(percent, 0, 100);
  return (
    <View style={styles.intensity}>
      <View style={styles.between}>
        <T variant="caption" dim>
          {label}
        </T>
        <T variant="label" style={styles.digits}>
          {Math.round(shown)}%
        </T>
      </View>
      <View style={[styles.bar, { backgroundColor: theme.surface3 }]}>
        <View style={[styles.bar, { backgroundColor: color, width: `${shown}%` }]} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  body: { gap: 16, marginTop: 16 },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 24 },
  grow: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  between: { flexDirection: 'row', justifyContent: 'space-between' },
  digits: { fontVariant: ['tabular-nums'] },
  text: { lineHeight: 24 },
  field: { gap: 4 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tag: { minHeight: 30, justifyContent: 'center', paddingHorizontal: 10, borderRadius: radius.sm },
  intensity: { flex: 1, gap: 4 },
  bar: { height: 8, borderRadius: 4 },
});
