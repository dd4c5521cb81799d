import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { HeaderAction } from './Shell';

export type ScreenTitleProps = {
  title: string;
  subtitle?: string;
  action?: HeaderAction;
  trailing?: ReactNode;
  inset?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function ScreenTitle(_props: ScreenTitleProps) {
  return null;
}

export type SectionAction = { label: string; onPress: () => void; accessibilityLabel?: string; chevron?: boolean };

export type SectionHeadProps = {
  title: string;
  subtitle?: string;
  action?: SectionAction;
  trailing?: ReactNode;
  inset?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function SectionHead(_props: SectionHeadProps) {
  return null;
}

export type EmptyStateProps = {
  title: string;
  body?: string;
  action?: ReactNode | { label: string; onPress?: () => void };
  inset?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function EmptyState(_props: EmptyStateProps) {
  return null;
}
