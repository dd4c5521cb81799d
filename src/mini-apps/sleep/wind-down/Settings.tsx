/*
 * Offers the breathing pattern, the number of breaths and the background sound, each saved to the
 * shared record as soon as it is picked. It has no state of its own: what is selected comes from
 * the record, and unticking the steps is left to the caller.
 */
import { StyleSheet, View } from 'react-native';
import { Button, space, T } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { BACKGROUNDS, CYCLES, PATTERNS, type PatternKey } from './data';
import { useRecord, type WindDownRecord } from './record';

/**
 * Object.keys returns plain strings, hence the cast. JavaScript lists keys that look like whole
 * numbers first, so "478" leads the choices wherever it stands in PATTERNS.
 */
const PATTERN_CHOICES = (Object.keys(PATTERNS) as PatternKey[]).map((value) => ({ value, label: PATTERNS[value].name }));
const CYCLE_CHOICES = CYCLES.map((value) => ({ value, label: String(value) }));

/** `done` is how many steps are ticked tonight. */
export function Settings({ done, onUntick }: { done: number; onUntick: () => void }) {
  const [{ pattern, cycles, bg, nights, streak }, save] = useRecord();
  // Merges into the newest record, so that one choice does not set back another.
  const set = (change: Partial<WindDownRecord>) => save((now) => ({ ...now, ...change }));
  return (
    <View style={styles.settings}>
      <View style={styles.explained}>
        <Choice label="Breathing pattern" options={PATTERN_CHOICES} value={pattern} onChange={(pattern) => set({ pattern })} />
        <T variant="caption" faint>
          {PATTERNS[pattern].desc}
        </T>
      </View>
      <Choice label="Breaths" options={CYCLE_CHOICES} value={cycles} onChange={(cycles) => set({ cycles })} />
      <Choice label="Sound while you get ready" options={BACKGROUNDS} value={bg} onChange={(bg) => set({ bg })} />
      <T variant="caption" faint>
        {`${nights} ${nights === 1 ? 'night' : 'nights'} wound down · current streak ${streak}`}
      </T>
      <Button label="Untick tonight’s steps" icon="restart" variant="soft" disabled={done === 0} onPress={onUntick} />
    </View>
  );
}

const styles = StyleSheet.create({ settings: { gap: space.xl }, explained: { gap: space.sm } });
