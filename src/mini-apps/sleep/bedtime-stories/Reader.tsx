import { LinearGradient } from 'expo-linear-gradient';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { Button, enterUp, fonts, radius, space, T, useArea, useSettings } from '@/kit';
import { alpha } from '@/kit/numbers/colour';
import { Edges, Ornament, Scene, UNLIT } from './book';
import type { ShelfStory } from './library';
import { type PageTheme, SERIF_ITALIC, SERIF_TITLE, typeOf, typeStyles } from './pages';
import { measure, type Place } from './place';
import { type BedtimeStoriesState, PACE_SPEEDS } from './record';
import { useAutoScroll } from './useAutoScroll';

type Type = Pick<BedtimeStoriesState, 'size' | 'serif' | 'spacing'>;
type StoryProps = Type & { story: ShelfStory; page: PageTheme };

type ReaderProps = StoryProps & {
  place: Place;
  pace: number;
  scrolling: boolean;
  onScrolledToEnd: () => void;
  onNext: () => void;
  onShelf: () => void;
};

/** The page of a story. Each opening mounts a new one. */
export function Reader({ place, pace, scrolling, onScrolledToEnd, onNext, onShelf, ...text }: ReaderProps) {
  const { scroller, hold, ...scrolls } = useAutoScroll(place, { running: scrolling, speed: PACE_SPEEDS[pace], onEnd: onScrolledToEnd });
  const take = (heights: Parameters<typeof measure>[1]) => {
    const y = measure(place, heights);
    if (y > 0) scroller.current?.scrollTo({ y, animated: false });
  };
  return (
    <>
      <Animated.ScrollView
        ref={scroller}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.scrolled}
        onLayout={({ nativeEvent }) => take({ window: nativeEvent.layout.height })}
        onContentSizeChange={(_, height) => take({ text: height })}
        onTouchStart={hold}
        onTouchMove={hold}
        scrollEventThrottle={16}
        {...scrolls}
      >
        <Animated.View entering={enterUp()} style={styles.column}>
          <Plate scene={text.story.scene} place={place} page={text.page} />
          <Heading {...text} />
          <Paragraphs {...text} />
          <Closing page={text.page} onNext={onNext} onShelf={onShelf} />
        </Animated.View>
      </Animated.ScrollView>
      <Edges page={text.page} foot />
      <ProgressLine place={place} page={text.page} />
    </>
  );
}

const PLATE = 188;

/** The picture over a story. It drifts more slowly than the page. */
function Plate({ scene, place: { offset }, page }: Pick<ReaderProps, 'place' | 'page'> & { scene: ShelfStory['scene'] }) {
  const still = useSettings((s) => s.reduceMotion);
  const drift = useAnimatedStyle(() => {
    const y = still ? 0 : Math.min(Math.max(0, offset.value ?? 0), 2 * PLATE); // by then it is out of sight
    return { transform: [{ translateY: 0.3 * y }, { scale: 1.08 }] };
  }, [still]);
  return (
    <View aria-hidden style={[styles.plate, { borderColor: alpha(page.faint, 0.4) }]}>
      <Animated.View style={[StyleSheet.absoluteFill, drift]}>
        <Scene wide scene={scene} page={page} />
      </Animated.View>
      <LinearGradient
        colors={['rgba(255,226,184,0.12)', 'rgba(255,226,184,0)', 'rgba(0,0,0,0.2)']}
        locations={[0, 0.4, 1]}
        style={StyleSheet.absoluteFill}
      />
    </View>
  );
}

const Heading = ({ story, page }: StoryProps) => (
  <>
    <T center color={page.accent} style={[typeStyles.smallCaps, styles.kind]}>
      A story for sleep · {story.minutes} minutes
    </T>
    <T center color={page.text} accessibilityRole="header" style={styles.title}>
      {story.title}
    </T>
    <Ornament page={page} icon="star-four-points-outline" />
  </>
);

/** Up to three words that begin a story in capitals, if something is left for the line after them. */
export function leadIn(paragraph: string) {
  const words = paragraph.split(/\s+/);
  const count = Math.min(3, words.length - 1);
  return [words.slice(0, count).join(' '), words.slice(count).join(' ')] as const;
}

const Paragraphs = memo(function Paragraphs({ story, page, ...type }: StoryProps) {
  const body = typeOf(type);
  const [first, ...rest] = story.paras;
  const [lead, start] = leadIn(first);
  const capitals = { fontSize: Math.round(type.size * 0.82), lineHeight: body.lineHeight };
  return (
    <View style={{ gap: Math.round(type.size * 0.9) }}>
      <T color={page.text} style={body}>
        {!!lead && (
          <T color={page.accent} style={[styles.lead, capitals]}>
            {lead}
          </T>
        )}
        {lead ? ` ${start}` : start}
      </T>
      {rest.map((paragraph) => (
        <T key={paragraph} color={page.text} style={body}>
          {paragraph}
        </T>
      ))}
    </View>
  );
});

/** The last page. It is so tall that the last line has been read when the end is reached. */
const Closing = ({ page, onNext, onShelf }: Pick<ReaderProps, 'page' | 'onNext' | 'onShelf'>) => (
  <View style={[styles.closing, { minHeight: 0.6 * useArea().height }]}>
    <Ornament page={page} icon="moon-waning-crescent" />
    <T center color={page.dim} style={styles.end}>
      The end. Sleep well.
    </T>
    <View style={styles.ways}>
      <Button full label="Next story" icon="book-open-page-variant-outline" color={page.light ? undefined : page.accent} onPress={onNext} />
      <Button full variant="ghost" label="Back to the shelf" onPress={onShelf} />
    </View>
  </View>
);

function ProgressLine({ place: { offset, range }, page }: Pick<ReaderProps, 'place' | 'page'>) {
  const fill = useAnimatedStyle(() => {
    const share = range.value > 0 ? (offset.value ?? 0) / range.value : 0;
    return { transform: [{ scaleX: Math.min(1, Math.max(0.001, share)) }] };
  });
  return (
    <View aria-hidden style={[styles.progress, { backgroundColor: alpha(page.faint, 0.2) }]}>
      <Animated.View style={[styles.fill, { backgroundColor: page.accent }, fill]} />
    </View>
  );
}

const styles = StyleSheet.create({
  scrolled: { alignItems: 'center', paddingHorizontal: space.xl, paddingTop: space.md, paddingBottom: space.xxxl },
  column: { width: '100%', maxWidth: 620 },
  plate: { height: PLATE, borderRadius: radius.lg, borderWidth: StyleSheet.hairlineWidth, overflow: 'hidden', backgroundColor: UNLIT },
  kind: { marginTop: space.xl },
  title: { fontFamily: SERIF_TITLE, fontSize: 30, lineHeight: 36, marginTop: space.sm, marginBottom: space.xs },
  lead: { fontFamily: fonts.semibold, letterSpacing: 1.4, textTransform: 'uppercase' },
  closing: { justifyContent: 'space-between', gap: space.md, marginTop: space.xl },
  ways: { gap: space.md },
  end: { fontFamily: SERIF_ITALIC, fontSize: 19, lineHeight: 26 },
  progress: { position: 'absolute', top: 0, left: 0, right: 0, height: 2, pointerEvents: 'none' },
  fill: { height: 2, transformOrigin: 'left' },
});
