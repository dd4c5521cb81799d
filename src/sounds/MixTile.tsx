import { StyleSheet, View } from 'react-native';
import { Icon, radius, T, Tap, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { describeMix, layerIds, mixColors } from '@/kit/sound/mix';
import type { Mix } from '@/kit/sound/mixer';

export type MixTileProps = {
  name: string;
  layers: Mix;
  /** Whether it is the current mix. */
  active: boolean;
  playing: boolean;
  onPress: () => void;
  onLongPress?: () => void;
};

function hint({ active, playing, onLongPress }: MixTileProps) {
  if (active) return playing ? 'Pauses this mix' : 'Resumes this mix';
  return onLongPress ? 'Plays this mix. Long press to delete' : 'Plays this mix';
}

/** A mix to play with one tap. */
export function MixTile(props: MixTileProps) {
  const { name, layers, active, playing, onPress, onLongPress } = props;
  const theme = useTheme();
  const large = useLargeText();
  const count = layerIds(layers).length;
  return (
    <Tap
      haptic="light"
      onPress={onPress}
      onLongPress={onLongPress}
      accessibilityRole="button"
      accessibilityState={{ selected: active }}
      accessibilityLabel={`${name}, ${count} ${count === 1 ? 'sound' : 'sounds'}`}
      accessibilityHint={hint(props)}
      style={[styles.tile, { backgroundColor: theme.surface, borderColor: active ? theme.accent : theme.line }]}
    >
      <View style={styles.top}>
        {mixColors(layers).map((color) => (
          <View key={color} style={[styles.dot, { backgroundColor: color }]} />
        ))}
        {active ? <Icon name={playing ? 'pause' : 'play'} size={16} color={theme.accent} style={styles.state} /> : null}
      </View>
      <T variant="heading" size={15} numberOfLines={large ? 2 : 1}>
        {name}
      </T>
      <T variant="caption" dim numberOfLines={large ? 2 : 1}>
        {describeMix(layers)}
      </T>
    </Tap>
  );
}

const styles = StyleSheet.create({
  tile: {
    width: 148,
    minHeight: 88,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
    padding: 12,
    justifyContent: 'flex-end',
  },
  top: { flex: 1, flexDirection: 'row', gap: 4 },
  dot: { width: 8, height: 8, marginTop: 4, borderRadius: 4 },
  state: { marginLeft: 'auto' },
});
