/*
 * Lists the feelings logged from the emotion wheel in a sheet, or a hint on how to log one if
 * there are none. Entries come from the shared journal, and each becomes a row with a coloured
 * dot, the word, an optional note and the day.
 */
import { StyleSheet, View } from 'react-native';
import { radius, Sheet, space, T, useJournal, useTheme } from '@/kit';
import type { MoodEntry } from '@/kit/memory/journal';
import { FAMILIES } from './feelings';

const MOST = 40;

/** The words that the wheel has written into the journal. */
export function HistorySheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const moods = useJournal((s) => s.moods);
  // Filtering comes before cutting, so entries from other sources don't use up the 40 places. The
  // order is the journal's own.
  const logged = moods.filter(({ source }) => source === 'emotion-wheel').slice(0, MOST);
  return (
    <Sheet visible={visible} onClose={onClose} title="Logged feelings">
      {logged.length === 0 ? (
        <T dim>Nothing logged yet. When a word fits, tap “This is how I feel”.</T>
      ) : (
        <View style={styles.list}>
          {logged.map((entry) => (
            <Feeling key={entry.id} {...entry} />
          ))}
        </View>
      )}
    </Sheet>
  );
}

function Feeling({ emotions, note, at }: MoodEntry) {
  const theme = useTheme();
  // The last emotion is looked up as the family and gives the dot its colour, while the first is
  // the word shown. Without a matching family the dot takes the theme's accent.
  const family = FAMILIES.find(({ name }) => name === emotions.at(-1));
  return (
    <View style={[styles.row, { backgroundColor: theme.surface2 }]}>
      <View style={[styles.dot, { backgroundColor: family?.color ?? theme.accent }]} />
      <View style={styles.words}>
        <T variant="bodyStrong">{emotions[0]}</T>
        {!!note && (
          <T variant="caption" dim numberOfLines={2}>
            {note}
          </T>
        )}
      </View>
      <T variant="caption" faint>
        {new Date(at).toLocaleDateString(undefined, { month: 'short', day: 'numeric' })}
      </T>
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, padding: space.md, borderRadius: radius.md },
  dot: { width: 12, height: 12, borderRadius: 6 },
  words: { flex: 1 },
});
