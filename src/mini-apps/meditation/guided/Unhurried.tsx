import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useUnhurried } from '@/kit/touch/unhurried';

/** For buttons that appear where others stood: the second tap of a hurried finger was meant for those. */
export const Unhurried = ({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) => {
  const pointerEvents = useUnhurried();
  return <View style={[style, { pointerEvents }]}>{children}</View>;
};
