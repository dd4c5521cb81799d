/*
 * Draws a mix as a tile, with a picture chosen from its layers, a shade over that, and the name
 * and description on top. It holds no playing state and starts nothing itself: presses go to the
 * callbacks, and the parent's flags decide the border, the icon and the spoken hint.
 */
import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon, radius, T, Tap, themes, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { describeMix, layerIds } from '@/kit/sound/mix';
import type { Mix } from '@/kit/sound/mixer';
import { pictureOf } from './mixPictures';

export type MixTileProps = {
  name: string;
  layers: Mix;
  /** Whether it is the current mix. */
  active: boolean;
  /**
   * Matters only together with `active`; any other tile looks and reads the same either way.
   */
  playing: boolean;
  onPress: () => void;
  /**
   * The hint promises deletion when this is given, so the handler has to offer just that.
   */
  onLongPress?: () => void;
};

function hint({ active, playing, onLongPress }: MixTileProps) {
  if (active) return playing ? 'Pauses this mix' : 'Resumes this mix';
  return onLongPress ? 'Plays this mix. Long press to delete' : 'Plays this mix';
}

/** The paintings are of evenings and nights, on every page. */
const INK = '#FBF6EA';
const QUIET = 'rgba(251,246,234,0.82)';
/**
 * Runs from clear to half dark. With the stops at 0.2 and 0.62, a tile 88 high is untouched down
 * to about 18 and at its darkest from about 55, towards the words at the bottom.
 */
const SHADE = ['rgba(12,12,18,0)', 'rgba(12,12,18,0.5)'] as const;

/** A mix to play with one tap, on a painting of what it sounds like. */
export function MixTile(props: MixTileProps) {
  const { name, layers, active, playing, onPress, onLongPress } = props;
  // Colours the border only. The icon lies on the picture, so it takes the dark theme's accent in
  // both themes.
  const theme = useTheme();
  // Large text gets more lines, which the tile can hold because it has a least height and not a
  // fixed one.
  const large = useLargeText();
  const count = layerIds(layers).length;
  const picture = useMemo(() => pictureOf(layers), [layers]);
  return (
    <Tap
      haptic="light"
      onPress={onPress}
      onLongPress={onLongPress}
      accessibilityRole="button"
      accessibilityState={{ selected: active }}
      accessibilityLabel={`${name}, ${count} ${count === 1 ? 'sound' : 'sounds'}`}
      accessibilityHint={hint(props)}
      style={[styles.tile, { borderColor: active ? theme.accent : theme.line }]}
    >
      <Image accessibilityLabel="" source={picture} contentFit="cover" transition={200} style={StyleSheet.absoluteFill} />
      <LinearGradient colors={SHADE} locations={[0.2, 0.62]} style={StyleSheet.absoluteFill} />
      <View style={styles.top}>{active ? <Icon name={playing ? 'pause' : 'play'} size={16} color={themes.dark.accent} /> : null}</View>
      <T variant="heading" size={15} color={INK} numberOfLines={large ? 2 : 1}>
        {name}
      </T>
      <T variant="caption" color={QUIET} numberOfLines={large ? undefined : 1}>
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
    overflow: 'hidden',
    backgroundColor: '#20242A',
  },
  top: { flex: 1, flexDirection: 'row', justifyContent: 'flex-end' },
});
