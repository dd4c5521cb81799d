/*
 * Shows the saved entries in a sheet: a line of totals, then a card for each entry up to a limit.
 * The entries come from the parent, already sorted, while a card deletes straight from the journal
 * store, and the shorter list then comes back through the parent. Which card is unfolded is kept
 * here, one at a time.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { dayKey, fonts, Icon, radius, Sheet, space, T, Tap, useJournal, useTheme } from '@/kit';
import type { JournalEntry } from '@/kit/memory/journal';
import { counted } from '@/kit/numbers/counted';
import { DeleteButton } from '../DeleteButton';
import { countWords } from './prompts';

/**
 * Limits the cards, not the totals: with 75 entries the summary counts 75, and the last 15 of the
 * list get no card. As the slice takes the front of the list, the parent must pass the newest
 * first.
 */
const SHOWN = 60;
/**
 * Leaves out the year; the card's accessibility label has it, through `toDateString`.
 */
const DAY = { weekday: 'short', month: 'short', day: 'numeric' } as const;

export type PastEntriesProps = { visible: boolean; onClose: () => void; entries: readonly JournalEntry[]; streak: number; today: Date };

/** The saved pages, newest first. */
export function PastEntries({ visible, onClose, entries, streak, today }: PastEntriesProps) {
  // The id of the unfolded entry. Holding one id means that opening a card folds the one before,
  // and pressing the open card clears it. The parent keeps this component mounted while the sheet
  // is hidden, so the choice outlasts closing it.
  const [open, setOpen] = useState<string>();
  return (
    <Sheet visible={visible} onClose={onClose} title="Your journal">
      <View style={styles.list}>
        {entries.length === 0 ? <T dim>Saved entries will appear here.</T> : <Summary {...{ entries, streak }} />}
        {entries.slice(0, SHOWN).map((entry) => (
          <EntryCard
            key={entry.id}
            entry={entry}
            ofToday={dayKey(new Date(entry.at)) === dayKey(today)}
            open={entry.id === open}
            onPress={() => setOpen(entry.id === open ? undefined : entry.id)}
          />
        ))}
      </View>
    </Sheet>
  );
}

/**
 * A streak is mentioned from two days on, since one day is not yet a row.
 */
function Summary({ entries, streak }: Pick<PastEntriesProps, 'entries' | 'streak'>) {
  const words = entries.reduce((sum, { text }) => sum + countWords(text), 0);
  return (
    <T variant="caption" faint>
      {counted(entries.length, 'entry', 'entries')} · {counted(words, 'word')}
      {streak > 1 && ` · ${streak} days in a row`}
    </T>
  );
}

type EntryCardProps = { entry: JournalEntry; ofToday: boolean; open: boolean; onPress: () => void };

/**
 * Folded, a card cuts its text at three lines; unfolded, it shows everything and adds the word
 * count and the delete button. That foot lies outside the `Tap`, so that a press on Delete doesn't
 * fold the card as well. An entry written on a free page has no prompt, and that line is left out.
 */
function EntryCard({ entry: { id, at, prompt, text }, ofToday, open, onPress }: EntryCardProps) {
  const theme = useTheme();
  const remove = useJournal((s) => s.remove);
  const date = new Date(at);
  return (
    <View style={[styles.card, { borderColor: theme.lineStrong }]}>
      <Tap
        onPress={onPress}
        scaleTo={1}
        accessibilityRole="button"
        accessibilityLabel={`Entry from ${date.toDateString()}`}
        accessibilityState={{ expanded: open }}
        style={styles.entry}
      >
        <View style={styles.row}>
          <T variant="label" faint>
            {date.toLocaleDateString(undefined, DAY)}
            {ofToday && ' · today'}
          </T>
          <Icon name={open ? 'chevron-up' : 'chevron-down'} size={18} color={theme.textFaint} />
        </View>
        {prompt && (
          <T variant="caption" dim style={styles.prompt}>
            {prompt}
          </T>
        )}
        <T numberOfLines={open ? undefined : 3}>{text}</T>
      </Tap>
      {open && (
        <View style={[styles.row, styles.foot]}>
          <T variant="caption" faint>
            {counted(countWords(text), 'word')}
          </T>
          <DeleteButton key={id} size="sm" label="Delete" sure="Tap again to delete" onDelete={() => remove('entries', id)} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.md },
  card: { borderWidth: 1, borderRadius: radius.md },
  entry: { padding: space.md, gap: space.xs },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.md },
  foot: { marginTop: space.sm, paddingHorizontal: space.md, paddingBottom: space.xs },
  prompt: { fontFamily: fonts.displayItalic },
});
