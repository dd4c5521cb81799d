/*
 * Renders two pressable controls on top of Tap, one with a text label and one with just a glyph.
 * Props and theme settle the colours first, and the content is then painted with them. A control
 * that waits takes quiet colours and cannot be pressed, but Tap is told not to dim it, so the wait
 * shows by colour alone.
 */
import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { DUR } from '../look/motion';
import { fonts, radius, useTheme } from '../look/theme';
import { alpha } from '../numbers/colour';
import { Icon } from './Icon';
import { T, useLargeText } from './T';
import { Tap } from './Tap';

export type ButtonProps = {
  label: string;
  onPress?: () => void;
  /** "soft" and "ghost" are other names of "secondary" and "tertiary". */
  variant?: 'primary' | 'secondary' | 'tertiary' | 'soft' | 'ghost';
  size?: 'sm' | 'md' | 'lg';
  icon?: string;
  iconRight?: string;
  /**
   * Fills a primary button, but colours the words of a tertiary or ghost one. Secondary, soft and
   * waiting buttons ignore it.
   */
  color?: string;
  disabled?: boolean;
  /** For a word or a choice: a quiet surface until it is there. */
  waits?: boolean;
  loading?: boolean;
  full?: boolean;
  /** Off for a button whose action has a feel of its own. */
  haptic?: false;
  style?: StyleProp<ViewStyle>;
};

/**
 * A bare button takes just font and icon from its row; height and padding are for the others.
 * Height is a minimum, so two lines of large text can make the pill grow.
 */
const SIZES = {
  sm: { height: 36, padding: 14, font: 14, icon: 16 },
  md: { height: 46, padding: 22, font: 16, icon: 18 },
  lg: { height: 52, padding: 22, font: 16, icon: 18 },
};

export function Button({
  label,
  onPress,
  variant = 'primary',
  size = 'md',
  icon,
  iconRight,
  color,
  full,
  haptic,
  style,
  waits,
  ...state
}: ButtonProps) {
  const theme = useTheme();
  const large = useLargeText();
  const { height, padding, font, icon: iconSize } = SIZES[size];
  const bare = variant === 'tertiary' || variant === 'ghost';
  // The order decides: waiting beats the variant and a given colour, and what is left at the end
  // is secondary or soft. A ghost button with color "red" gets a transparent fill and red ink.
  const [fill, ink] = waits
    ? [alpha(theme.text, 0.08), theme.textDim]
    : bare
      ? ['transparent', color ?? theme.accent]
      : variant === 'primary'
        ? [color ?? theme.fill, theme.onAccent]
        : [theme.surface2, theme.text];
  // Loading disables too, so a second press cannot start the action again while the spinner stands
  // in for the words.
  const disabled = Boolean(state.disabled || state.loading || waits);
  return (
    <Tap
      haptic={haptic ?? 'light'}
      onPress={() => onPress?.()}
      disabled={disabled}
      dims={!waits}
      hitSlop={bare ? { left: 8, right: 8 } : undefined}
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled, busy: Boolean(state.loading) }}
      style={[
        styles.pill,
        bare ? styles.bare : { minHeight: height, paddingHorizontal: padding },
        { backgroundColor: fill },
        waits !== undefined && styles.colouring,
        full && styles.full,
        style,
      ]}
    >
      {state.loading ? (
        <ActivityIndicator color={ink} />
      ) : (
        <View style={styles.content}>
          {icon ? <Icon name={icon} size={iconSize} color={ink} /> : null}
          <T center numberOfLines={large ? 2 : 1} color={ink} style={[styles.label, { fontSize: font, lineHeight: font + 6 }]}>
            {label}
          </T>
          {iconRight ? <Icon name={iconRight} size={iconSize} color={ink} /> : null}
        </View>
      )}
    </Tap>
  );
}

export type IconButtonProps = {
  icon: string;
  onPress?: () => void;
  size?: number;
  glyph?: number;
  color?: string;
  bg?: string;
  label: string;
  disabled?: boolean;
  /** For a word that is still to be written: a quiet surface until it is there, for a faint colour would look like mud. */
  waits?: boolean;
  style?: StyleProp<ViewStyle>;
};

/**
 * Smaller buttons reach this by hitSlop: size 30 gets (44 - 30) / 2 = 7 on each side, and size 52
 * gets 0 where the sum would give -4.
 */
const MIN_TARGET = 44;

export function IconButton({ icon, onPress, size = 44, glyph, color, bg = 'transparent', label, waits, style, ...state }: IconButtonProps) {
  const { text } = useTheme();
  const disabled = state.disabled || waits;
  return (
    <Tap
      onPress={() => onPress?.()}
      disabled={disabled}
      dims={!waits}
      hitSlop={Math.max(0, Math.ceil((MIN_TARGET - size) / 2))}
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled }}
      style={[styles.pill, { width: size, height: size, backgroundColor: waits ? alpha(text, 0.1) : bg }, style]}
    >
      <Icon name={icon} size={glyph ?? Math.round(size / 2)} color={waits ? alpha(text, 0.55) : color} />
    </Tap>
  );
}

/**
 * The colouring style is on whenever waits is given, even as false, so the transition is still
 * there at the change from waiting to ready.
 */
const styles = StyleSheet.create({
  pill: { borderRadius: radius.pill, alignItems: 'center', justifyContent: 'center' },
  colouring: { transitionProperty: 'backgroundColor', transitionDuration: DUR.enter } as ViewStyle,
  bare: { minHeight: 44, paddingHorizontal: 4 },
  full: { alignSelf: 'stretch' },
  content: { maxWidth: '100%', paddingVertical: 6, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  label: { fontFamily: fonts.semibold, flexShrink: 1 },
});
