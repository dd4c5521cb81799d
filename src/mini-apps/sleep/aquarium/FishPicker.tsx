import { Image } from 'expo-image';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { artPictures } from '@/generated/pictures';
import { IconButton, playSound, radius, Sheet, space, T, useTheme } from '@/kit';
import { PREVIEW } from './pictures';
import { SPECIES, type SpeciesId } from './species';
import { countsOf, MOST_FISH, useSaved, withFish } from './useSaved';

/** Who lives in the tank. */
export function FishPicker({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const [{ counts }, save] = useSaved();
  const chosen = countsOf(counts);
  const total = chosen.reduce((sum, count) => sum + count, 0);
  const change = (species: number, step: 1 | -1) => {
    if (withFish(counts, species, step) === counts) return;
    playSound(step > 0 ? 'bubble' : 'pop-soft', { volume: 0.4 });
    save((s) => ({ ...s, counts: withFish(s.counts, species, step) }));
  };
  return (
    <Sheet visible={visible} title="Your fish" onClose={onClose}>
      <T variant="caption" dim style={styles.total}>
        {total}/{MOST_FISH} fish in the tank. Shoaling fish are happiest in groups of five or more.
      </T>
      <View style={styles.list}>
        {SPECIES.map(({ id, name, blurb, max }, species) => (
          <SpeciesRow key={id}>
            <FishPreview id={id} />
            <View style={styles.about}>
              <View style={styles.choice}>
                <T variant="bodyStrong" style={styles.name}>
                  {name}
                </T>
                <IconButton
                  icon="minus"
                  label={`Remove a ${name}`}
                  size={36}
                  disabled={chosen[species] === 0}
                  onPress={() => change(species, -1)}
                />
                <T variant="mono" center style={styles.count}>
                  {chosen[species]}
                </T>
                <IconButton
                  icon="plus"
                  label={`Add a ${name}`}
                  size={36}
                  disabled={chosen[species] >= max || total >= MOST_FISH}
                  onPress={() => change(species, 1)}
                />
              </View>
              <T variant="caption" dim>
                {blurb}
              </T>
            </View>
          </SpeciesRow>
        ))}
      </View>
    </Sheet>
  );
}

function SpeciesRow({ children }: { children: ReactNode }) {
  const theme = useTheme();
  return <View style={[styles.row, { backgroundColor: theme.surface2 }]}>{children}</View>;
}

const FishPreview = ({ id }: { id: SpeciesId }) => <Image source={artPictures[`tank-${id}`]} style={styles.preview} />;

const styles = StyleSheet.create({
  total: { marginBottom: space.md },
  list: { gap: space.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, padding: space.sm, borderRadius: radius.md },
  preview: { width: PREVIEW.width, height: PREVIEW.height, borderRadius: radius.sm, backgroundColor: '#14507A' },
  about: { flex: 1 },
  choice: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  name: { flex: 1 },
  count: { minWidth: 22 },
});
