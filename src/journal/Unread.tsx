import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon, layout, T, Tap, useJournal, usePersistentState, useTheme } from '@/kit';
import { copiesOf } from '@/kit/memory/copies';
import { hiddenIn, putBack } from '@/kit/memory/journal';
import { jsonStorage } from '@/kit/memory/jsonStorage';
import { useLoaded } from '@/kit/memory/persisted';
import { storage } from '@/platform/storage';

const KEY = 'ombri.journal';

/** The copies of the journal that have been looked through, and whether somebody should know that a part can't be read. */
const NOTHING_LOST = { v: 1, seen: [] as string[], told: true };
const USABLE = { seen: '' };

/** Takes back what was set aside as unreadable, and says so in one line if something is missing for good. */
export function Unread() {
  const theme = useTheme();
  const [{ seen, told }, save, ready] = usePersistentState('journal:unread', NOTHING_LOST, USABLE);
  const loaded = useLoaded(useJournal) && ready;
  // biome-ignore lint/correctness/useExhaustiveDependencies: copies are made when the journal is read
  useEffect(() => {
    if (loaded)
      lookThrough(seen)
        .then((found) => found && save((s) => ({ ...s, ...found, told: s.told && found.told })))
        .catch(() => {});
  }, [loaded]);

  return (
    <View accessibilityLiveRegion="polite">
      {!told && (
        <Tap
          onPress={() => save((s) => ({ ...s, told: true }))}
          accessibilityRole="button"
          accessibilityHint="Puts this note away"
          style={styles.note}
        >
          <T variant="caption" dim style={styles.words}>
            A part of your journal could not be read. Everything else is here.
          </T>
          <Icon name="close" size={18} color={theme.textFaint} />
        </Tap>
      )}
    </View>
  );
}

async function lookThrough(seen: readonly string[]) {
  await jsonStorage.allWritten(); // a copy may be on its way
  const copies = (await copiesOf(KEY)).filter((copy) => !seen.includes(copy));
  if (copies.length === 0) return;
  let told = true;
  for (const copy of copies) {
    const { hidden, whole } = hiddenIn((await storage.getItem(copy)) ?? '');
    putBack(hidden);
    told &&= whole;
  }
  return { seen: [...seen, ...copies], told };
}

const styles = StyleSheet.create({
  note: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: layout.gutter, marginBottom: 12 },
  words: { flex: 1 },
});
