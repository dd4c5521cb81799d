import { StyleSheet } from 'react-native';
import { fonts, T, Tap, useTheme } from '@/kit';
import type { TapProps } from '@/kit/controls/Tap';

export type TextButtonProps = Pick<TapProps, 'haptic' | 'accessibilityLabel' | 'onPress'> & { label: string };

/** A word to tap beside a heading. */
export function TextButton({ label, ...press }: TextButtonProps) {
  const theme = useTheme();
  return (
    <Tap {...press} accessibilityRole="button" hitSlop={{ top: 11, bottom: 11, left: 8, right: 8 }}>
      <T color={theme.accent} numberOfLines={1} style={styles.label}>
        {label}
      </T>
    </Tap>
  );
}

const styles = StyleSheet.create({ label: { fontFamily: fonts.semibold, fontSize: 15, lineHeight: 22 } });
