import { Text, type TextProps } from 'react-native';
import { useTheme } from './theme';

export type TextVariant = 'hero' | 'display' | 'title' | 'heading' | 'body' | 'bodyStrong' | 'caption' | 'label' | 'mono' | 'quote';

export type TProps = TextProps & { variant?: TextVariant; color?: string; faint?: boolean; dim?: boolean; center?: boolean; size?: number };

export function T({ variant: _variant, color, faint: _faint, dim: _dim, center: _center, size: _size, style, ...rest }: TProps) {
  const theme = useTheme();
  return <Text style={[{ color: color ?? theme.text }, style]} {...rest} />;
}
