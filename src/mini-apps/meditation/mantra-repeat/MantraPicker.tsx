import { StyleSheet, View } from 'react-native';
import { Button, radius, space, T, Tap, useTheme } from '@/kit';
import { TextField } from '@/kit/controls/TextField';
import { counted } from '@/kit/numbers/counted';
import { CUSTOM, MANTRAS, type MantraSpec } from './mantras';

type MantraPickerProps = {
  draft: string;
  setDraft: (text: string) => void;
  /** The id of the chosen mantra. */
  current: string;
  totals: Record<string, number>;
  onCustom: () => void;
  choose: (id: string) => void;
};

export function MantraPicker({ draft, setDraft, current, totals, onCustom, choose }: MantraPickerProps) {
  const frame = useFrame();
  return (
    <View style={styles.list}>
      <View style={[styles.card, frame(current === CUSTOM)]}>
        <T variant="label" dim>
          Your own
        </T>
        <View style={styles.own}>
          <TextField
            label="Write your own mantra"
            placeholder="e.g. Let / go"
            maxLength={48}
            returnKeyType="done"
            value={draft}
            onChangeText={setDraft}
            style={styles.field}
          />
          <Button size="sm" icon="check" label="Use my mantra" waits={!draft.trim()} onPress={onCustom} />
        </View>
      </View>
      {MANTRAS.map((mantra) => (
        <Card
          key={mantra.id}
          mantra={mantra}
          selected={mantra.id === current}
          total={totals[mantra.id] ?? 0}
          onPress={() => choose(mantra.id)}
        />
      ))}
    </View>
  );
}

function useFrame() {
  const theme = useTheme();
  return (selected: boolean) => ({ backgroundColor: theme.surface2, borderColor: selected ? theme.accent : theme.line });
}

type CardProps = { mantra: MantraSpec; selected: boolean; total: number; onPress: () => void };

function Card({ mantra: { parts, origin, meaning }, selected, total, onPress }: CardProps) {
  const frame = useFrame();
  return (
    <Tap onPress={onPress} accessibilityRole="button" accessibilityState={{ selected }} style={[styles.card, frame(selected)]}>
      <View style={styles.head}>
        <T variant="title" style={styles.parts}>
          {parts.join(' · ')}
        </T>
        <T variant="label" faint>
          {origin}
        </T>
      </View>
      <T variant="caption" dim>
        {meaning}
      </T>
      {total > 0 && (
        <T variant="caption" faint>
          {counted(total, 'repetition')} so far
        </T>
      )}
    </Tap>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.md },
  card: { padding: space.lg, gap: space.xs, borderRadius: radius.md, borderWidth: 1.5 },
  own: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  field: { flexGrow: 1, flexBasis: 140, minHeight: 44 },
  head: { flexDirection: 'row', alignItems: 'baseline', gap: space.md },
  parts: { flex: 1 },
});
