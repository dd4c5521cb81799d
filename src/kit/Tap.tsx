import type { ReactNode } from 'react';
import { Pressable, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';
import type { HapticKind } from './haptics';

export type TapProps = Omit<PressableProps, 'style' | 'children'> & {
  /** The scale while held; 1 does not shrink. */
  scaleTo?: number;
  haptic?: HapticKind | false | null;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

export function Tap({ scaleTo: _scaleTo, haptic: _haptic, ...rest }: TapProps) {
  return <Pressable {...rest} />;
}

export type TapHighlightProps = Omit<TapProps, 'scaleTo'> & { highlight?: string };

export function TapHighlight({ highlight: _highlight, haptic: _haptic, ...rest }: TapHighlightProps) {
  return <Pressable {...rest} />;
}
