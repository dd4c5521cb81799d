import { StyleSheet, View } from 'react-native';
import { fonts, Icon, radius, space, T, Tap } from '@/kit';

export type PillButtonProps = {
  label: string;
  icon?: string;
  onPress?: () => void;
  color?: string;
  /** As wide as what it stands in. */
  full?: boolean;
  /** Of the label and the icon. */
  ink?: string;
};

/** The tall, round button of the quieter mind tools. */
export function PillButton({ label, icon, onPress, color, full, ink = '#10142E' }: PillButtonProps) {
  return (
    <Tap
      haptic="light"
      onPress={() => onPress?.()}
      accessibilityRole="button"
      accessibilityLabel={label}
      style={[styles.pill, { backgroundColor: color }, full && styles.full]}
    >
      <View style={styles.content}>
        {icon && <Icon name={icon} size={19} color={ink} />}
        <T size={16} color={ink} style={styles.label}>
          {label}
        </T>
      </View>
    </Tap>
  );
}

const styles = StyleSheet.create({
  pill: { minHeight: 52, paddingHorizontal: space.xl, borderRadius: radius.pill, justifyContent: 'center' },
  full: { alignSelf: 'stretch' },
  content: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.sm },
  label: { fontFamily: fonts.bold, flexShrink: 1 },
});
