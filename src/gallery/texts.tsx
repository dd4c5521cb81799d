import { StyleSheet, View } from 'react-native';
import { T, type TextVariant } from '@/kit/controls/T';
import { layout, radius, type Theme, useTheme } from '@/kit/look/theme';

const VARIANTS: TextVariant[] = ['hero', 'display', 'title', 'heading', 'body', 'bodyStrong', 'caption', 'label', 'mono', 'quote'];

export function Texts() {
  return (
    <View style={styles.section}>
      {VARIANTS.map((variant) => (
        <T key={variant} variant={variant}>
          {variant} 0:41 Let it go, gently
        </T>
      ))}
      <T dim>Dim text stands behind what matters.</T>
      <T faint>Faint text is there for whoever looks for it.</T>
      <T size={28} center>
        Twenty-eight, centred
      </T>
    </View>
  );
}

const FILLS = ['surface', 'surface2', 'surface3', 'accentSoft', 'accent', 'scrim'] as const satisfies (keyof Theme)[];
const HUES = ['teal', 'peach', 'butter', 'rose', 'sky', 'sage', 'success', 'warning', 'danger'] as const satisfies (keyof Theme)[];

export function Colours() {
  const theme = useTheme();
  return (
    <View style={[styles.section, styles.swatches]}>
      {FILLS.map((name) => (
        <View key={name} style={[styles.fill, { backgroundColor: theme[name], borderColor: theme.lineStrong }]}>
          <T variant="label" color={name === 'accent' ? theme.onAccent : theme.text}>
            {name}
          </T>
          <T variant="caption" color={name === 'accent' ? theme.onAccent : theme.textDim}>
            dim
          </T>
        </View>
      ))}
      {HUES.map((name) => (
        <T key={name} variant="label" color={theme[name]}>
          {name}
        </T>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { paddingHorizontal: layout.gutter, gap: 8 },
  swatches: { flexDirection: 'row', flexWrap: 'wrap' },
  fill: { width: 100, padding: 12, borderRadius: radius.sm, borderWidth: 1 },
});
