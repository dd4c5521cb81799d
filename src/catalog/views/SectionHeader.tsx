import type { StyleProp, ViewStyle } from 'react-native';
import { SectionHead } from '@/kit';

export type SectionHeaderProps = {
  title: string;
  subtitle?: string;
  onSeeAll?: () => void;
  seeAllLabel?: string;
  style?: StyleProp<ViewStyle>;
};

/** A section's heading, with the way to everything that the section only begins. */
export function SectionHeader({ onSeeAll, seeAllLabel = 'See all', ...rest }: SectionHeaderProps) {
  return <SectionHead {...rest} action={onSeeAll && { label: seeAllLabel, onPress: onSeeAll, chevron: true }} />;
}
