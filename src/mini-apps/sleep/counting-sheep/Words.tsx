import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { DUR, enterUp, fadeIn, fadeOut, space, T, useArea } from '@/kit';
import { useFontScale } from '@/platform/fontScale';
import { SLEEPY_LINES } from './data';
import { BLACK_SHEEP, GOLDEN, KIND_NAMES, leapTop, makeLayout } from './sim';
import type { Night } from './useNight';

/** Room for two lines of a quote, and for the badge: the count stays where it is when they change. */
const LINES = 58;
const BADGE = 20;

/**
 * What stands in the sky: the count, a line for the sleepy, and which rare sheep has just come by. On small phones, or in large letters,
 * it moves up: no sheep leaps through the words.
 */
export function Words({ night: { id, count, kind = 0 } }: { night: Night }) {
  const line = Math.floor(Math.max(0, count - 1) / 5);
  const area = useArea();
  const large = useFontScale();
  return (
    <View style={[styles.words, { height: leapTop(makeLayout(area)) }]}>
      <View style={{ height: 0.27 * area.height, flexShrink: 1 }} />
      <Animated.View key={`${id}:${count}`} entering={fadeIn()}>
        <T variant="hero" size={64} color="#FBF6E6" style={styles.overStars}>
          {count}
        </T>
      </Animated.View>
      <View style={[styles.line, { minHeight: LINES * large }]}>
        <Animated.View key={`${id}:${line}:${count > 0}`} entering={fadeIn(DUR.calm)} exiting={fadeOut()} style={styles.lineText}>
          <T variant="quote" center color="rgba(228,232,255,0.82)" style={styles.overStars}>
            {count === 0 ? 'Tap the meadow to send a sheep' : SLEEPY_LINES[line % SLEEPY_LINES.length]}
          </T>
        </Animated.View>
      </View>
      <View style={{ height: BADGE * large }}>
        {kind >= BLACK_SHEEP && (
          <Animated.View key={count} entering={enterUp()} exiting={fadeOut()}>
            <T variant="label" color={kind === GOLDEN ? '#FFE3A3' : '#EFE6D2'}>
              {kind === GOLDEN ? 'A golden sheep!' : `A ${KIND_NAMES[kind]}`}
            </T>
          </Animated.View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  words: { position: 'absolute', top: 0, left: 0, right: 0, alignItems: 'center', paddingHorizontal: space.xl, pointerEvents: 'none' },
  // Late in a night there are stars behind every letter.
  overStars: { textShadowColor: '#0B1434', textShadowRadius: 10, textShadowOffset: { width: 0, height: 0 } },
  line: { alignSelf: 'stretch' },
  lineText: { alignItems: 'center' },
});
