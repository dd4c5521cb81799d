/*
 * Sets the props of grouped list rows. Group hands its children back without a wrapper, and Row
 * draws nothing whatever it is given.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { TextVariant } from './T';

export type GroupPosition = { index: number; first: boolean; last: boolean };
export type GroupProps = {
  header?: string;
  footer?: ReactNode;
  inset?: boolean;
  style?: StyleProp<ViewStyle>;
  cardStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

export function Group({ children }: GroupProps) {
  return children;
}

/**
 * The type has callers allow for undefined, so a row must also work without a position in a group.
 */
export const useGroupItem = (): GroupPosition | undefined => undefined;

export type RowProps = {
  title: string;
  subtitle?: string;
  subtitleLines?: number;
  titleVariant?: TextVariant;
  /** An icon's name, or a picture. */
  leading?: ReactNode;
  leadingKind?: 'glyph' | 'art';
  value?: string | number;
  valueVariant?: 'body' | 'mono' | 'caption';
  /**
   * ReactNode takes in every string, so the compiler accepts other words than these three as well.
   */
  trailing?: 'chevron' | 'external' | 'check' | ReactNode;
  onPress?: () => void;
  onLongPress?: () => void;
  disabled?: boolean;
  destructive?: boolean;
  below?: ReactNode;
  separator?: boolean;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
};

export function Row(_props: RowProps) {
  return null;
}
