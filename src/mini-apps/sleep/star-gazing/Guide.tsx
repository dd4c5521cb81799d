import { StyleSheet, View } from 'react-native';
import { Icon, Sheet, space, T, Tap, useTheme } from '@/kit';
import { CONSTELLATIONS } from './constellations';

type GuideProps = {
  visible: boolean;
  /** The names of the stars found so far. */
  found: readonly string[];
  /** Gets a constellation's place in the list. */
  onFly: (constellation: number) => void;
  onClose: () => void;
};

/** All constellations, and how many of their stars have been found. */
export function Guide({ visible, found, onFly, onClose }: GuideProps) {
  const theme = useTheme();
  return (
    <Sheet visible={visible} title="Constellations" onClose={onClose}>
      {CONSTELLATIONS.map(({ id, name, meaning, stars }, constellation) => {
        const known = stars.filter(([star]) => found.includes(star)).length;
        const whole = known === stars.length;
        return (
          <Tap
            key={id}
            accessibilityRole="button"
            accessibilityLabel={`Fly to ${name}`}
            onPress={() => onFly(constellation)}
            style={styles.row}
          >
            <View style={styles.words}>
              <T variant="bodyStrong">{name}</T>
              <T variant="caption" dim>
                {meaning}
              </T>
            </View>
            <T variant="mono" dim>
              {known}/{stars.length}
            </T>
            <Icon name={whole ? 'check-circle' : 'telescope'} size={20} color={whole ? theme.accent : theme.textFaint} />
          </Tap>
        );
      })}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: space.sm },
  words: { flex: 1 },
});
