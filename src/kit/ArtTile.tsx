import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export type ArtTileProps = {
  art: ReactNode;
  width: number;
  height: number;
  artRadius?: number;
  title: string;
  titleLines?: number;
  compact?: boolean;
  caption?: string;
  captionColor?: string;
  onPress?: () => void;
  onLongPress?: () => void;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
};

export function ArtTile(_props: ArtTileProps) {
  return null;
}
