/*
 * Draws a picture of fixed size with a title and an optional caption below, all inside one Tap, so
 * a touch on the picture or on the words does the same. Colours come from the theme, and large
 * text lifts the limits on lines.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { radius, useTheme } from '../look/theme';
import { T, useLargeText } from './T';
import { Tap } from './Tap';

export type ArtTileProps = {
  art: ReactNode;
  /** The size of the picture; the tile is as wide. */
  width: number;
  height: number;
  artRadius?: number;
  title: string;
  titleLines?: number;
  compact?: boolean;
  caption?: string;
  captionColor?: string;
  /**
   * Both handlers are called without arguments, so the touch event never reaches the caller.
   */
  onPress?: () => void;
  onLongPress?: () => void;
  /** What a long press does, for those who cannot guess it. */
  held?: string;
  /**
   * Left out, it is built from the words: title "Rain" and caption "5 min" give "Rain, 5 min".
   */
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
};

/** A picture to tap, with its title. */
export function ArtTile({ art, width, height, artRadius = radius.md, title, titleLines = 1, compact, caption, ...rest }: ArtTileProps) {
  const theme = useTheme();
  const large = useLargeText();
  // The caption's default colour needs the theme, which a default in the parameter list could not
  // reach, so these are unpacked after the hook.
  const { captionColor = theme.textDim, onPress, onLongPress, held, accessibilityLabel, style } = rest;
  return (
    <Tap
      onPress={() => onPress?.()}
      onLongPress={onLongPress && (() => onLongPress())}
      accessibilityActions={held ? [{ name: 'longpress', label: held }] : undefined}
      onAccessibilityAction={() => onLongPress?.()}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel ?? [title, caption].filter(Boolean).join(', ')}
      style={[{ width }, style]}
    >
      <View style={[styles.art, { width, height, borderRadius: artRadius, backgroundColor: theme.surface }]}>{art}</View>
      <View style={styles.words}>
        <T variant="heading" numberOfLines={large ? undefined : titleLines} style={compact && styles.compact}>
          {title}
        </T>
        {caption ? (
          <T variant="caption" color={captionColor} numberOfLines={large ? undefined : 1}>
            {caption}
          </T>
        ) : null}
      </View>
    </Tap>
  );
}

const styles = StyleSheet.create({
  art: { overflow: 'hidden' },
  words: { marginTop: 8, gap: 2 },
  compact: { fontSize: 15, lineHeight: 20 },
});
