import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { radius } from '@/kit';

/** The looks of what floats over a dark and over a bright scene. */
export const GLASS = {
  dark: { backgroundColor: 'rgba(12,14,28,0.42)', borderColor: 'rgba(255,255,255,0.14)' },
  light: { backgroundColor: 'rgba(255,255,255,0.62)', borderColor: 'rgba(255,255,255,0.8)' },
};

type GlassProps = { children?: ReactNode; style?: StyleProp<ViewStyle>; light?: boolean };

/** A panel through which the scene can be seen, for short words and counters. */
export const Glass = ({ children, style, light }: GlassProps) => (
  <View style={[styles.glass, light ? GLASS.light : GLASS.dark, style]}>{children}</View>
);

const styles = StyleSheet.create({ glass: { borderRadius: radius.lg, borderWidth: StyleSheet.hairlineWidth } });
