import { Pressable, StyleSheet, View } from 'react-native';
import type { MoreActionsProps } from './MoreActions.types';

/** A browser knows no actions of a view: all but the first, which Enter does, are buttons that only keyboards and screen readers find. */
export const MoreActions = ({ accessibilityActions = [], act }: MoreActionsProps) => (
  <View style={styles.unseen}>
    {accessibilityActions.slice(1).map(({ name, label }) => (
      <Pressable key={name} accessibilityRole="button" accessibilityLabel={label} onPress={() => act(name)} style={styles.action} />
    ))}
  </View>
);

const styles = StyleSheet.create({ unseen: { position: 'absolute', pointerEvents: 'none' }, action: { width: 1, height: 1 } });
