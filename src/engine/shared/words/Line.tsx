import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { T } from '@/kit/controls/T';
import { fadeIn, fadeOut } from '@/kit/look/motion';
import { radius, space } from '@/kit/look/theme';
import type { OpenGame } from '../../open';
import { useWordsPlace } from './place';

/** So long it stays. */
export const READING_MS = 7000;

type LineProps = {
  /** For a line that lies above something else than the system's bar: shares of the window's height. */
  game?: Pick<OpenGame, 'bottom'>;
  children?: string;
};

/**
 * One short line of words over a game, outside the stage's busy area. It is read aloud, lets every touch through, and leaves by itself
 * once there was time to read it.
 */
export function Line({ game, children }: LineProps) {
  const { stands, style: around } = useWordsPlace();
  const style = game ? { bottom: `${100 * game.bottom}%` as const } : around;
  const words = (stands && children) || undefined;
  const [read, setRead] = useState<string>();
  useEffect(() => {
    if (!words) return setRead(undefined);
    const timer = setTimeout(() => setRead(words), READING_MS);
    return () => clearTimeout(timer);
  }, [words]);

  return (
    <View style={[styles.place, 'top' in style ? styles.atTop : styles.below, style]} accessibilityLiveRegion="polite">
      {words && read !== words && (
        <Animated.View key={words} entering={fadeIn(500, 300)} exiting={fadeOut(300)} style={styles.line}>
          <T variant="caption" center color="#FFFFFF">
            {words}
          </T>
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // It keeps its height without words: else those that leave would sink.
  place: {
    position: 'absolute',
    left: space.lg,
    right: space.lg,
    minHeight: 120,
    paddingVertical: space.lg,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  atTop: { justifyContent: 'flex-start' },
  below: { justifyContent: 'flex-end' },
  line: { backgroundColor: 'rgba(12,22,44,0.72)', borderRadius: radius.pill, paddingHorizontal: space.lg, paddingVertical: space.sm },
});
