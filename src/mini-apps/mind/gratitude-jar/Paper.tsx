import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

/** The ink that is read on cream paper. */
export const INK = { text: '#3A2A22', dim: '#7A6150' };

/** A card of cream paper. */
export const Paper = ({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) => (
  <View style={[styles.paper, style]}>{children}</View>
);

const styles = StyleSheet.create({
  paper: {
    backgroundColor: '#FBF2DF',
    borderRadius: 6,
    borderWidth: 1,
    borderColor: 'rgba(120,90,60,0.18)',
    boxShadow: '0 6px 14px rgba(10,4,6,0.45)',
  },
});
