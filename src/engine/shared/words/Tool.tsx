import { StyleSheet } from 'react-native';
import { Icon } from '@/kit/controls/Icon';
import { T } from '@/kit/controls/T';
import { Tap } from '@/kit/controls/Tap';
import { space } from '@/kit/look/theme';

type ToolProps = {
  icon: string;
  label: string;
  /** Of the words on the game's own ground. */
  ink: string;
  disabled?: boolean;
  onPress: () => void;
};

/** What one can do besides playing, such as "Undo": a sign and a word, written on the game itself. Three of them fit side by side. */
export function Tool({ icon, label, ink, disabled, onPress }: ToolProps) {
  return (
    <Tap accessibilityRole="button" accessibilityLabel={label} disabled={disabled} onPress={onPress} style={styles.tool}>
      <Icon name={icon} size={20} color={ink} />
      <T variant="label" color={ink} maxFontSizeMultiplier={1.3}>
        {label}
      </T>
    </Tap>
  );
}

const styles = StyleSheet.create({
  tool: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 48,
    minWidth: 92,
    paddingHorizontal: space.md,
  },
});
