import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '@/kit/controls/Button';
import { T } from '@/kit/controls/T';
import { fadeIn } from '@/kit/look/motion';
import { radius, space } from '@/kit/look/theme';
import { useWordsPlace } from './place';
import { useNoticed } from './useNoticed';

/** So long an ending stands alone before it offers more. */
const NOTICED_MS = 1900;

type OnwardProps = {
  /** What just happened, in one dry line. */
  say?: string;
  label: string;
  icon?: string;
  onPress: () => void;
  /** For a button with a place of its own. */
  style?: StyleProp<ViewStyle>;
};

/** The one way on, from an ending that begins, stands, and only then offers more. Render it when the ending stands. */
export function Onward({ say, label, icon, onPress, style }: OnwardProps) {
  const place = useWordsPlace();
  const here = useNoticed(NOTICED_MS);
  return (
    here && (
      <Animated.View entering={fadeIn(500)} style={style ?? [styles.place, place.style]}>
        {say && (
          <T variant="caption" center color="#FFFFFF" accessibilityLiveRegion="polite" style={styles.say}>
            {say}
          </T>
        )}
        <Button label={label} iconRight={icon} onPress={onPress} />
      </Animated.View>
    )
  );
}

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    left: space.lg,
    right: space.lg,
    paddingVertical: space.lg,
    gap: space.sm,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  say: {
    flexShrink: 1,
    backgroundColor: 'rgba(12,22,44,0.72)',
    borderRadius: radius.pill,
    overflow: 'hidden',
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
  },
});
