import { StyleSheet, View } from 'react-native';
import { IconButton, radius, space, T, useTheme } from '@/kit';

type ReadBarProps = {
  playing: boolean;
  onToggle: () => void;
  /** From 0 to `paces` - 1. */
  pace: number;
  paces: number;
  onPace: (pace: number) => void;
  status: string;
};

/** Lets the page scroll, and says how much of the story is left. */
export function ReadBar({ playing, onToggle, pace, paces, onPace, status }: ReadBarProps) {
  const theme = useTheme();
  return (
    <View style={[styles.bar, { backgroundColor: theme.surface, borderColor: theme.line }]}>
      <IconButton
        size={48}
        icon={playing ? 'pause' : 'play'}
        label={playing ? 'Pause auto-scroll' : 'Start auto-scroll'}
        color={theme.onAccent}
        bg={theme.accent}
        onPress={onToggle}
      />
      <View style={styles.pace}>
        <IconButton size={36} icon="minus" label="Slower" color={theme.textDim} disabled={pace <= 0} onPress={() => onPace(pace - 1)} />
        <Steps pace={pace} paces={paces} />
        <IconButton
          size={36}
          icon="plus"
          label="Faster"
          color={theme.textDim}
          disabled={pace >= paces - 1}
          onPress={() => onPace(pace + 1)}
        />
      </View>
      <T variant="label" dim numberOfLines={1} style={styles.status}>
        {status}
      </T>
    </View>
  );
}

function Steps({ pace, paces }: Pick<ReadBarProps, 'pace' | 'paces'>) {
  const theme = useTheme();
  return (
    <View accessible accessibilityLabel={`Pace ${pace + 1} of ${paces}`} accessibilityLiveRegion="polite" style={styles.steps}>
      {Array.from({ length: paces }, (_, i) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: a step is its index
          key={i}
          style={[styles.step, { height: 6 + 1.6 * i, backgroundColor: i <= pace ? theme.accent : theme.surface3 }]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    padding: space.sm,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  pace: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  steps: { flexDirection: 'row', alignItems: 'flex-end', gap: 3 },
  step: { width: 5, borderRadius: 2 },
  status: { flex: 1, textAlign: 'right', paddingRight: space.md },
});
