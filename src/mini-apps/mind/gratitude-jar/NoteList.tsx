import { useDeferredValue, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, haptics, IconButton, radius, space, T, useTheme } from '@/kit';
import type { GratitudeEntry } from '@/kit/memory/journal';
import { screenChanges } from '@/kit/touch/secondTap';
import { relTime } from '../days';
import { colourOf, STAR_FILLS, STAR_INKS } from './data';
import { MiniStar } from './MiniStar';

type NoteListProps = { list: readonly GratitudeEntry[]; now: number; onRemove: (id: string) => void };

/** More than a screen of them, so that the sheet opens at once. */
const FIRST = 12;
/** A jar may hold thousands of notes: older ones come when they are asked for. */
const AT_ONCE = 60;

export function NoteList({ list, now, onRemove }: NoteListProps) {
  const [most, setMost] = useState(AT_ONCE);
  const notes = useMemo(() => list.slice(0, most), [list, most]);
  const shown = useDeferredValue(notes, list.slice(0, FIRST));
  if (list.length === 0) return <T dim>Nothing here yet. Every note you write is kept here and in your jar.</T>;
  return (
    <View style={styles.list}>
      {shown.map((note) => (
        <Row key={note.id} note={note} now={now} onRemove={onRemove} />
      ))}
      {list.length > most && <Button label="Show older notes" variant="secondary" onPress={() => setMost(most + AT_ONCE)} />}
    </View>
  );
}

function Row({ note: { id, text, at }, now, onRemove }: Omit<NoteListProps, 'list'> & { note: GratitudeEntry }) {
  const theme = useTheme();
  const colour = colourOf(text);
  const remove = () => {
    haptics.light();
    screenChanges(); // the next note comes up under the finger
    onRemove(id);
  };
  return (
    <View style={[styles.row, { backgroundColor: theme.surface2 }]}>
      <View style={[styles.edge, { backgroundColor: STAR_FILLS[colour] }]} />
      <MiniStar color={STAR_INKS[colour]} filled />
      <View style={styles.words}>
        <T>{text}</T>
        <T variant="caption" faint>
          {relTime(at, now)}
        </T>
      </View>
      <IconButton icon="trash-can-outline" label="Remove note" size={44} color={theme.textDim} onPress={remove} />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingLeft: space.lg,
    paddingVertical: space.sm,
    borderRadius: radius.sm,
    overflow: 'hidden',
  },
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 5 },
  words: { flex: 1, gap: space.xxs },
});
