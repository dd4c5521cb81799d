import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

export type StatItem = { label: string; value: string | number };
export type HeaderAction = { icon: string; label: string; onPress: () => void };

export type ShellProps = {
  children?: ReactNode;
  title?: string;
  subtitle?: string;
  stats?: StatItem[];
  actions?: HeaderAction[];
  onRestart?: () => void;
  help?: ReactNode;
  settings?: ReactNode;
  background?: string | readonly string[];
  tone?: 'light' | 'dark';
  scroll?: boolean;
  footer?: ReactNode;
  keyboard?: boolean;
  hideTitle?: boolean;
  contentStyle?: StyleProp<ViewStyle>;
  underlay?: ReactNode;
};

/** The frame around every mini-app. */
export function Shell({ children }: ShellProps) {
  return <View style={{ flex: 1 }}>{children}</View>;
}
