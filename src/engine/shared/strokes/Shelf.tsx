import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { Button } from '@/kit/controls/Button';
import { Sheet } from '@/kit/controls/Sheet';
import { T } from '@/kit/controls/T';
import { Tap } from '@/kit/controls/Tap';
import { radius, space, useTheme } from '@/kit/look/theme';
import { isShelfFull, PLACES, type Shelf as Works } from './works';

type ShelfProps<Work> = {
  visible: boolean;
  shelf: Works<Work>;
  /** What a work is called, such as "disc". */
  thing: string;
  /** The width of a work for each point of its height. */
  shape?: number;
  /** A small picture of a work, as the address of an image. */
  picture: (work: Work) => string;
  onTake: (work: number) => void;
  onBegin: () => void;
  onRemove: () => void;
  onShare: () => void;
  onClose: () => void;
};

/** All works: each can be taken down and worked on. The one on the table can be shared or thrown away. */
export function Shelf<Work extends object>({
  shelf,
  thing,
  shape = 1,
  picture,
  onTake,
  onBegin,
  onRemove,
  onShare,
  ...sheet
}: ShelfProps<Work>) {
  const theme = useTheme();
  const [removing, setRemoving] = useState(false);
  const pictures = usePictures(shelf.works, picture, sheet.visible);
  const full = isShelfFull(shelf);
  const closing = (act: () => void) => () => {
    setRemoving(false);
    sheet.onClose();
    act();
  };
  return (
    <Sheet {...sheet} title={`Your ${thing}s`}>
      {removing ? (
        <View style={styles.row}>
          <Button variant="secondary" label="Keep it" onPress={() => setRemoving(false)} />
          <Button color={theme.danger} label="Throw it away" onPress={closing(onRemove)} />
        </View>
      ) : (
        <View style={styles.row}>
          <Button label={`New ${thing}`} disabled={full} onPress={closing(onBegin)} />
          <Button variant="secondary" label="Share" onPress={closing(onShare)} />
          <Button variant="ghost" label="Throw away" onPress={() => setRemoving(true)} />
        </View>
      )}
      {full && (
        <T variant="caption" dim center style={styles.full}>
          All {PLACES} places are taken. Throw one away to begin another.
        </T>
      )}
      <View style={styles.works}>
        {shelf.works.map((work, i) => (
          <Tap
            // biome-ignore lint/suspicious/noArrayIndexKey: a work is its place on the shelf
            key={i}
            accessibilityRole="button"
            accessibilityLabel={`${thing} ${i + 1}${i === shelf.open ? ', on the table' : ''}`}
            accessibilityState={{ selected: i === shelf.open }}
            onPress={closing(() => onTake(i))}
            style={[styles.work, { aspectRatio: shape, borderColor: i === shelf.open ? theme.accent : 'transparent' }]}
          >
            <Image source={{ uri: pictures.get(work) }} style={styles.picture} />
          </Tap>
        ))}
      </View>
    </Sheet>
  );
}

/** Painted one after another, so that the shelf opens at once. */
function usePictures<Work extends object>(works: readonly Work[], picture: (work: Work) => string, wanted: boolean) {
  const [pictures, setPictures] = useState<ReadonlyMap<Work, string>>(new Map());
  useEffect(() => {
    const next = wanted && works.find((work) => !pictures.has(work));
    if (!next) return;
    const timer = setTimeout(() => setPictures(new Map(pictures).set(next, picture(next))), 20);
    return () => clearTimeout(timer);
  }, [works, picture, pictures, wanted]);
  return pictures;
}

const styles = StyleSheet.create({
  works: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm, marginTop: space.lg },
  work: { width: '30%', flexGrow: 1, maxWidth: 132, borderWidth: 2, borderRadius: radius.md, padding: space.xs },
  picture: { flex: 1 },
  full: { marginTop: space.md },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
});
