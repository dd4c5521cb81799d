import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { create } from 'zustand';
import { useHeadroom } from '../frame/insets';
import { fadeIn, fadeOut } from '../look/motion';
import { radius, space } from '../look/theme';
import { T } from './T';

/** The most letters of the field that has just been filled. */
const useFull = create<{ most?: number }>(() => ({}));

/** For names, nobody needs another place. */
const SHORTEST_TEXT = 60;
const SHOWN_MS = 7000;

/** Notes how long a text is that has been typed or pasted into a field with room for so much. */
export function noteLength(length: number, most: number) {
  const full = length >= most ? most : undefined;
  if (full !== useFull.getState().most) useFull.setState({ most: full });
}

/** One quiet line below the header, when a text has met its end: the rest of what was pasted is not there. It takes no touch. */
export function Full() {
  const most = useFull((s) => s.most);
  const top = useHeadroom();
  useEffect(() => {
    if (most === undefined) return;
    const timer = setTimeout(() => useFull.setState({ most: undefined }), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [most]);
  return (
    <View accessibilityLiveRegion="polite" style={[styles.line, { top }]}>
      {most !== undefined && (
        <Animated.View entering={fadeIn()} exiting={fadeOut()} style={styles.words}>
          <T variant="caption" center color="#F4F1EA">
            {most < SHORTEST_TEXT ? 'No more fits here.' : 'No more fits here. Your Daily Journal takes it whole.'}
          </T>
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { position: 'absolute', left: space.md, right: space.md, alignItems: 'center', pointerEvents: 'none' },
  words: { paddingHorizontal: space.lg, paddingVertical: 6, borderRadius: radius.pill, backgroundColor: 'rgba(32,34,42,0.88)' }, // also at night
});
