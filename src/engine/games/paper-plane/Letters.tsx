/*
 * Leafs through a run of letters inside a sheet, one page at a time. The outer component hands
 * visibility and closing to the sheet and passes the rest to an inner one, which keeps the page
 * number as its own state and looks the letter up by it. Turning a page gives the drawing a new
 * key, so it mounts afresh and its outline is traced again from the start.
 */
import { Canvas, Path } from '@shopify/react-native-skia';
import { useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Easing, useSharedValue, withTiming } from 'react-native-reanimated';
import { shape } from '@/kit/canvas/brush';
import { IconButton } from '@/kit/controls/Button';
import { Sheet } from '@/kit/controls/Sheet';
import { T } from '@/kit/controls/T';
import { radius, space } from '@/kit/look/theme';
import { LETTERS } from './letters';

type LettersProps = {
  /**
   * Pages run from 0 to count - 1, so keep it within the length of LETTERS: a page without a
   * letter renders nothing, not even the buttons.
   */
  count: number;
  /** The first one that has not been read. */
  first: number;
  still: boolean;
  visible: boolean;
  onClose: () => void;
};

/** The answers from behind the windows, to leaf through. */
export function Letters({ visible, onClose, ...pages }: LettersProps) {
  return (
    <Sheet visible={visible} onClose={onClose} title="On your sill">
      <Pages {...pages} />
    </Sheet>
  );
}

function Pages({ count, first, still }: Pick<LettersProps, 'count' | 'first' | 'still'>) {
  // `first` counts only when this mounts. Once everything is read it may equal the count, and the
  // minimum falls back to the last page: 5 of 5 opens page 4, shown as "5 of 5".
  const [page, setPage] = useState(Math.min(first, count - 1));
  const letter = LETTERS[page];
  // A count of 0 gives page -1, which has no letter.
  if (!letter) return null;
  return (
    <View>
      <View style={styles.paper} accessible accessibilityLiveRegion="polite" accessibilityLabel={`${letter.text} ${letter.from}`}>
        <Drawing key={page} path={letter.drawing} still={still} />
        <T size={21} color="#2C3E4A" center style={styles.text}>
          {letter.text}
        </T>
        <T variant="caption" color="#5B7382" center>
          {letter.from}
        </T>
      </View>
      <View style={styles.leaf}>
        <IconButton icon="chevron-left" label="Earlier answer" disabled={page === 0} onPress={() => setPage(page - 1)} />
        <T variant="label" dim>{`${page + 1} of ${count}`}</T>
        <IconButton icon="chevron-right" label="Later answer" disabled={page >= count - 1} onPress={() => setPage(page + 1)} />
      </View>
    </View>
  );
}

const SIZE = 2;

/** It is drawn while one looks. */
function Drawing({ path, still }: { path: string; still: boolean }) {
  const outline = useMemo(() => shape(path, SIZE, SIZE), [path]);
  // With `still` it begins at its end value, so the timing below has no way to go and the outline
  // stands complete at once.
  const drawn = useSharedValue(still ? 1 : 0);
  useEffect(() => {
    drawn.value = withTiming(1, { duration: 1600, easing: Easing.inOut(Easing.quad) });
  }, [drawn]);
  return (
    <Canvas style={{ width: 100 * SIZE, height: 68 * SIZE }}>
      <Path path={outline} style="stroke" strokeWidth={3} strokeCap="round" strokeJoin="round" color="#2F6E8D" end={drawn} />
    </Canvas>
  );
}

const styles = StyleSheet.create({
  paper: {
    backgroundColor: '#FAF6EC',
    borderRadius: radius.sm,
    paddingHorizontal: space.lg,
    paddingVertical: space.xl,
    alignItems: 'center',
    gap: space.md,
  },
  text: { fontFamily: 'Fraunces_500Medium', lineHeight: 29 },
  leaf: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginVertical: space.sm },
});
