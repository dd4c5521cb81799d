/*
 * Lets the user choose paper, lettering and text size, all of them fields of the same stored page
 * as the draft. Each control passes its one field to `set`, which merges it into the page.
 */
import { StyleSheet, View } from 'react-native';
import { Slider, space, T } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import type { DailyJournalState } from './draft';

/**
 * The values have to match the `paper` type and the list in `USABLE` in draft.ts; a new paper also
 * needs its entry in `PAPERS`.
 */
const PAPER_CHOICES = [
  { value: 'cream', label: 'Cream' },
  { value: 'night', label: 'Night' },
  { value: 'linen', label: 'Linen' },
] as const;
const FONT_CHOICES = [
  { value: 'serif', label: 'Serif' },
  { value: 'sans', label: 'Sans' },
] as const;

type SettingsProps = { page: DailyJournalState; change: (next: (page: DailyJournalState) => DailyJournalState) => void };

/** The paper and how it is written on. */
export function Settings({ page: { paper, font, size }, change }: SettingsProps) {
  // Hands over a function, not a finished page, so that the merge starts from the page as it is
  // when the change is made. Spreading the rendered page instead could put back an older draft.
  const set = (fields: Partial<DailyJournalState>) => change((page) => ({ ...page, ...fields }));
  return (
    <View style={styles.settings}>
      <Choice label="Paper" options={PAPER_CHOICES} value={paper} onChange={(paper) => set({ paper })} />
      <Choice label="Lettering" options={FONT_CHOICES} value={font} onChange={(font) => set({ font })} />
      <View>
        <View style={styles.size}>
          <T variant="label" dim style={styles.grow}>
            Text size
          </T>
          <T variant="mono">{String(size)}</T>
        </View>
        <Slider label="Text size" min={15} max={22} step={1} value={size} onChange={(next) => next !== size && set({ size: next })} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  settings: { gap: space.lg },
  size: { flexDirection: 'row', alignItems: 'center' },
  grow: { flex: 1 },
});
