import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '@/kit/controls/Button';
import { T } from '@/kit/controls/T';
import { fadeIn } from '@/kit/look/motion';
import { space } from '@/kit/look/theme';
import { BOWL, type Place, ROW, SCALES } from './bowl';
import { WORDS } from './scales';
import { kilos } from './speak';

type BelowProps = {
  place: Place;
  dark: boolean;
  weight: number;
  /** What is said of a bowl that has been weighed. */
  verdict?: string;
  hint?: string;
  onEmpty: () => void;
};

/** The weight on the scales, and below them what there is to say and to do. */
export function Below({ place: { x, y, scale }, dark, weight, verdict, hint, onEmpty }: BelowProps) {
  const ink = dark ? '#FFE9D2' : '#4A2440';
  return (
    <>
      <View
        style={[
          styles.weight,
          {
            left: x + WORDS.left * scale,
            top: y + WORDS.top * scale,
            width: (WORDS.right - WORDS.left) * scale,
            height: (WORDS.bottom - WORDS.top) * scale,
          },
        ]}
      >
        <T variant="bodyStrong" size={17 * scale} color={ink} numberOfLines={1} maxFontSizeMultiplier={1} style={styles.figures}>
          {kilos(weight)}
        </T>
      </View>
      {hint && (
        <Animated.View key={hint} entering={fadeIn(500)} style={[styles.hint, { top: y + (BOWL.rim + 70) * scale }]}>
          <T
            variant="bodyStrong"
            center
            color="#FFFFFF"
            accessibilityLiveRegion="polite"
            style={[styles.hintWords, weight > 0 && styles.plate]}
          >
            {hint}
          </T>
        </Animated.View>
      )}
      {verdict && (
        <View style={[styles.row, { top: y + (SCALES.height + 8) * scale, height: ROW }]}>
          <Animated.View entering={fadeIn(500)} style={[styles.plate, styles.full]}>
            <T variant="label" color="#FFFFFF" accessibilityLiveRegion="polite" style={styles.words}>
              {verdict}
            </T>
            <Button size="sm" label="New bowl" onPress={onEmpty} />
          </Animated.View>
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  weight: { position: 'absolute', justifyContent: 'center', alignItems: 'center', pointerEvents: 'none' },
  figures: { fontVariant: ['tabular-nums'] },
  row: { position: 'absolute', left: space.md, right: space.md, alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none' },
  /** Below words that may lie on pale fruit. */
  plate: { paddingHorizontal: space.lg, borderRadius: 26, backgroundColor: 'rgba(48,20,52,0.78)' },
  full: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 6 },
  words: { flexShrink: 1 },
  hint: { position: 'absolute', left: 48, right: 48, alignItems: 'center', pointerEvents: 'none' },
  hintWords: { paddingVertical: 10, overflow: 'hidden' },
});
