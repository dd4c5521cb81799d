import { StyleSheet, View } from 'react-native';
import { T } from '@/kit/controls/T';
import { Tap } from '@/kit/controls/Tap';
import { radius, space, useTheme } from '@/kit/look/theme';

/** One of several boards in a sheet: its name, what it is like, and what a tap does with it. */
export function Offer({ name, about, state, onPress }: { name: string; about: string; state: string; onPress: () => void }) {
  const theme = useTheme();
  return (
    <Tap
      accessibilityRole="button"
      accessibilityLabel={[`${name}.`, about, state].filter(Boolean).join(' ')}
      onPress={onPress}
      style={[styles.offer, { backgroundColor: theme.surface2 }]}
    >
      <View style={styles.words}>
        <T variant="bodyStrong">{name}</T>
        <T variant="caption" dim>
          {about}
        </T>
      </View>
      <T variant="label" color={theme.accent}>
        {state}
      </T>
    </Tap>
  );
}

const styles = StyleSheet.create({
  offer: { flexDirection: 'row', alignItems: 'center', gap: space.md, padding: space.lg, borderRadius: radius.md, marginBottom: space.sm },
  words: { flex: 1 },
});
