/*
 * Draws two pickers whose choice is kept by the caller: a track of options with a thumb that
 * slides under the chosen one, and a single pill. Neither changes its own look when pressed: the
 * press goes out through a callback, and the new look comes back with the props. The track first
 * has to be measured. Its width then yields one share per option, and these shares set the
 * options' flex as well as the thumb's width and offset, so the thumb and the labels stay in line.
 */
import { useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useFontScale } from '@/platform/fontScale';
import { DUR, EASE_OUT } from '../look/motion';
import { readable } from '../look/skin';
import { fonts, radius, useTheme } from '../look/theme';
import { T } from './T';
import { Tap } from './Tap';

export type SegmentedProps<Value> = {
  /**
   * The values become React keys through `String`, so 1 and '1' cannot stand in one list.
   */
  options: readonly { value: Value; label: string }[];
  value: Value;
  /**
   * Also called when the chosen option is pressed again.
   */
  onChange: (value: Value) => void;
  size?: 'md' | 'sm';
  style?: StyleProp<ViewStyle>;
};

const LETTER = 8; // the width of one in a label, or a little more
/**
 * Used in the label's style and, twice per option, in `sharesOf`.
 */
const LABEL_MARGIN = 4;
const NARROWEST = 44;

/** The width of each option: all the same, unless enlarged letters need more in one than in another. */
function sharesOf(options: SegmentedProps<unknown>['options'], width: number, fontScale: number) {
  const equal = width / Math.max(1, options.length);
  // With letters at twice their size, "Underwater" needs 10 × 8 × 2 + 8 = 168, "Rain" 72 and "Off"
  // 56.
  const needs = options.map(({ label }) => Math.max(NARROWEST, label.length * LETTER * fontScale + 2 * LABEL_MARGIN));
  if (fontScale <= 1.15 || Math.max(...needs) <= equal) return options.map(() => equal);
  const total = needs.reduce((sum, need) => sum + need, 0);
  // Either way the shares add up to `width`. For needs of 168, 72 and 56 in 360, the 64 left over
  // are split evenly, about 21 each; in 240 all three shrink in proportion, and may fall below
  // `NARROWEST`.
  return needs.map((need) => (total > width ? (need * width) / total : need + (width - total) / options.length));
}

/**
 * Inside the padding an option is at least 36 or 26 high; with the reach below, both come to 44.
 */
const TRACKS = { md: { minHeight: 44, padding: 4 }, sm: { minHeight: 32, padding: 3 } };
/** Above and below an option: so much more can be touched. */
const REACH = { md: 4, sm: 9 };

/** One choice of a few, side by side. */
export function Segmented<Value extends string | number | boolean | null>({
  options,
  value,
  onChange,
  size = 'md',
  style,
}: SegmentedProps<Value>) {
  const theme = useTheme();
  const track = TRACKS[size];
  const [trackWidth, setTrackWidth] = useState(0);
  // Zero until the first layout: then no thumb is drawn, and the options share the track by a flex
  // of 1.
  const width = Math.max(0, trackWidth - 2 * track.padding);
  const shares = sharesOf(options, width, useFontScale());
  // A value that is not among the options gives -1, which would break the sum and the lookup
  // below; the thumb then stands at the first option.
  const selected = Math.max(
    0,
    options.findIndex((option) => option.value === value),
  );

  const place = shares.slice(0, selected).reduce((sum, share) => sum + share, 0);
  const offset = useSharedValue(0);
  // Runs after a new choice, but also when the track is measured or its shares change.
  useEffect(() => {
    offset.value = withTiming(place, { duration: DUR.swap, easing: EASE_OUT });
  }, [offset, place]);
  const slide = useAnimatedStyle(() => ({ transform: [{ translateX: offset.value }] }));

  return (
    <View
      accessibilityRole="tablist"
      onLayout={(event) => setTrackWidth(event.nativeEvent.layout.width)}
      style={[styles.track, track, { backgroundColor: theme.surface2 }, style]}
    >
      {width > 0 ? (
        <Animated.View
          style={[
            styles.thumb,
            { top: track.padding, bottom: track.padding, left: track.padding, width: shares[selected] ?? width, borderColor: theme.accent },
            { backgroundColor: theme.mode === 'light' ? theme.surface : theme.surface3 },
            slide,
          ]}
        />
      ) : null}
      {options.map((option, i) => (
        <Tap
          key={String(option.value)}
          scaleTo={1}
          hitSlop={{ top: REACH[size], bottom: REACH[size] }}
          onPress={() => onChange(option.value)}
          accessibilityRole="tab"
          accessibilityLabel={option.label}
          accessibilityState={{ selected: option.value === value }}
          style={[styles.option, { flex: shares[i] || 1 }]}
        >
          <T
            variant="label"
            center
            color={option.value === value ? theme.text : readable(theme.textDim, theme.surface2)}
            numberOfLines={1}
            adjustsFontSizeToFit
            style={styles.optionLabel}
          >
            {option.label}
          </T>
        </Tap>
      ))}
    </View>
  );
}

/**
 * `color` tints the label only while the chip is selected.
 */
export type ChipProps = { label: string; selected?: boolean; onPress?: () => void; color?: string; style?: StyleProp<ViewStyle> };

/** A pill that is chosen or not. */
export function Chip({ label, selected = false, onPress, color, style }: ChipProps) {
  const theme = useTheme();
  const look = selected
    ? { backgroundColor: theme.surface3, borderColor: theme.accent }
    : { backgroundColor: 'transparent', borderColor: theme.line };
  // The press event is held back from `onPress`. With the hit slop, 34 + 2 × 5 makes 44 to touch.
  return (
    <Tap
      onPress={() => onPress?.()}
      hitSlop={{ top: 5, bottom: 5 }}
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected }}
      style={[styles.chip, look, style]}
    >
      <T color={selected ? readable(color ?? theme.accent, theme.surface3) : theme.textDim} style={styles.chipLabel}>
        {label}
      </T>
    </Tap>
  );
}

const styles = StyleSheet.create({
  track: { flexDirection: 'row', borderRadius: radius.pill },
  thumb: { position: 'absolute', borderRadius: radius.pill, borderWidth: 1.5 },
  option: { borderRadius: radius.pill, justifyContent: 'center' },
  optionLabel: { marginHorizontal: LABEL_MARGIN },
  chip: {
    minHeight: 34,
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    alignItems: 'center',
    justifyContent: 'center',
  },
  chipLabel: { fontFamily: fonts.semibold, fontSize: 13 },
});
