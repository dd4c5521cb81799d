/*
 * Types the props for a choice among labelled options, whose value type carries through to
 * onChange, and for a single selectable label; both components take them and render null.
 */
import type { StyleProp, ViewStyle } from 'react-native';

export type SegmentedProps<Value> = {
  options: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
  size?: 'md' | 'sm';
  style?: StyleProp<ViewStyle>;
};

export function Segmented<Value extends string | number | boolean | null>(_props: SegmentedProps<Value>) {
  return null;
}

export type ChipProps = { label: string; selected?: boolean; onPress?: () => void; color?: string; style?: StyleProp<ViewStyle> };

export function Chip(_props: ChipProps) {
  return null;
}
