import type { StyleProp, ViewStyle } from 'react-native';
import { T } from './T';
import { Tap } from './Tap';

export type ButtonProps = {
  label: string;
  onPress?: () => void;
  variant?: 'primary' | 'secondary' | 'tertiary' | 'soft' | 'ghost';
  size?: 'sm' | 'md' | 'lg';
  icon?: string;
  iconRight?: string;
  color?: string;
  disabled?: boolean;
  loading?: boolean;
  full?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function Button({ label, onPress }: ButtonProps) {
  return (
    <Tap onPress={onPress} accessibilityRole="button" accessibilityLabel={label}>
      <T>{label}</T>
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
  style?: StyleProp<ViewStyle>;
};

export function IconButton({ label, onPress }: IconButtonProps) {
  return <Tap onPress={onPress} accessibilityRole="button" accessibilityLabel={label} />;
}
