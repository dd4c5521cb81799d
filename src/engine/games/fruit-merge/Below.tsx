import { StyleSheet, View } from 'react-native';
import { T } from '@/kit/controls/T';
import { space } from '@/kit/look/theme';
import { Onward } from '../../shared/words/Onward';
import { type Place, ROW, SCALES } from './bowl';
import { WORDS } from './scales';
import { kilos } from './speak';

type BelowProps = {
  place: Place;
  dark: boolean;
  weight: number;
  /** What is said of a bowl that has been weighed. */
  verdict?: string;
  onEmpty: () => void;
};

/** The weight on the scales, and below them the way on once they have said it. */
export function Below({ place: { x, y, scale }, dark, weight, verdict, onEmpty }: BelowProps) {
  const { left, top, right, bottom } = WORDS;
  const words = { left: x + left * scale, top: y + top * scale, width: (right - left) * scale, height: (bottom - top) * scale };
  return (
    <>
      <View style={[styles.weight, words]}>
        <T
          variant="bodyStrong"
          size={17 * scale}
          color={dark ? '#FFE9D2' : '#4A2440'}
          numberOfLines={1}
          maxFontSizeMultiplier={1}
          style={styles.figures}
        >
          {kilos(weight)}
        </T>
      </View>
      {verdict && (
        <Onward
          say={verdict}
          label="Make jam"
          onPress={onEmpty}
          style={[styles.row, { top: y + (SCALES.height + 8) * scale, height: ROW }]}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  weight: { position: 'absolute', justifyContent: 'center', alignItems: 'center', pointerEvents: 'none' },
  figures: { fontVariant: ['tabular-nums'] },
  row: {
    position: 'absolute',
    left: space.md,
    right: space.md,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    pointerEvents: 'box-none',
  },
});
