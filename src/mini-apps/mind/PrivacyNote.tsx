import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon, space, T } from '@/kit';

export type PrivacyNoteProps = { text?: string; color?: string; style?: StyleProp<ViewStyle> };

/** Says under a field that its words stay on the phone. */
export function PrivacyNote({ text = 'Private — stays on this device', color, style }: PrivacyNoteProps) {
  return (
    <View accessible accessibilityLabel={text} style={[styles.note, style]}>
      <Icon name="lock-outline" size={14} color={color} />
      <T variant="caption" dim color={color} style={styles.text}>
        {text}
      </T>
    </View>
  );
}

const styles = StyleSheet.create({
  note: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.xs },
  text: { flexShrink: 1 },
});
