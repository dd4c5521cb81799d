import type { StyleProp, ViewStyle } from 'react-native';

export type SliderProps = {
  value: number;
  onChange?: (value: number) => void;
  onEnd?: (value: number) => void;
  min?: number;
  max?: number;
  step?: number;
  color?: string;
  height?: number;
  style?: StyleProp<ViewStyle>;
  label: string;
};

export function Slider(_props: SliderProps) {
  return null;
}
