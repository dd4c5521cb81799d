/*
 * Draws the shelf: a header, then the books in pairs, each pair standing on a board with its
 * captions beneath. The header depends on the story opened last: if that one is partly read it
 * becomes a wide book to continue with, otherwise a greeting. Reading progress comes from the
 * saved record, and a tap on any book only passes its story to `onOpen`, so opening is left to the
 * parent. Covers and captions sit in separate rows and line up because both take their width from
 * the same hook.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { DUR, enterUp, fadeIn, Icon, radius, space, stagger, T, Tap, useArea } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { alpha } from '@/kit/numbers/colour';
import { Edges, Plank, Ribbon, Scene, type SceneProps, Spine, UNLIT } from './book';
import { type ShelfStory, STORIES } from './library';
import { type PageTheme, SERIF_TITLE, typeStyles } from './pages';
import { isBegun, minutesLeft, useSaved } from './record';

/**
 * Twelve stories give six rows. Rounding up keeps an odd last story: 13 would give a seventh row
 * with one book. No row is ever empty, which the key `stories[0].id` relies on.
 */
const ROWS = Array.from({ length: Math.ceil(STORIES.length / 2) }, (_, i) => STORIES.slice(2 * i, 2 * i + 2));

type ShelfProps = { page: PageTheme; onOpen: (story: ShelfStory) => void };

/** Twelve books, two on a board. */
export function Shelf({ page, onOpen }: ShelfProps) {
  const [{ last, progress }] = useSaved();
  // Undefined when nothing has been opened yet, or when the saved id is no longer in the library;
  // both lead to the greeting.
  const story = STORIES.find(({ id }) => id === last);
  // A story without saved progress counts as 0. `isBegun` wants more than 0.01 and less than
  // 0.985, so a story barely opened or read to the end brings the greeting as well.
  const share = (story && progress[story.id]) ?? 0;
  return (
    <>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.shelf}>
        {story && isBegun(share) ? <Continue story={story} share={share} page={page} onOpen={onOpen} /> : <Intro page={page} />}
        {ROWS.map((stories, i) => (
          <Animated.View key={stories[0].id} entering={stagger(i, 80)}>
            <View style={styles.row}>
              {stories.map((story) => (
                <Cover key={story.id} story={story} page={page} onOpen={onOpen} />
              ))}
            </View>
            <Plank page={page} />
            <View style={styles.row}>
              {stories.map((story) => (
                <Caption key={story.id} story={story} page={page} />
              ))}
            </View>
          </Animated.View>
        ))}
      </ScrollView>
      <Edges page={page} />
    </>
  );
}

const Intro = ({ page }: Pick<ShelfProps, 'page'>) => (
  <Animated.View entering={fadeIn(DUR.enter)} style={styles.intro}>
    <T color={page.accent} style={typeStyles.smallCaps}>
      Tonight’s shelf
    </T>
    <T color={page.text} accessibilityRole="header" style={styles.once}>
      Once upon a time…
    </T>
    <T color={page.dim}>Choose a story, settle in, and let your eyes grow heavy.</T>
  </Animated.View>
);

/**
 * The picture comes first because it fills the book absolutely, and what follows is painted over
 * it. `wide` also makes Scene look at the height listed for this picture instead of the usual 40%.
 * With 6 minutes and a share of 0.4 the last line says 6 × 0.6 = 3.6, rounded to "4 min left".
 */
const Continue = ({ story, share, page, onOpen }: ShelfProps & { story: ShelfStory; share: number }) => (
  <Animated.View entering={enterUp()}>
    <Tap
      scaleTo={0.98}
      onPress={() => onOpen(story)}
      accessibilityRole="button"
      accessibilityLabel={`Continue ${story.title}`}
      style={[styles.book, styles.wide]}
    >
      <Picture wide scene={story.scene} page={page} />
      <Ribbon color={page.accent} />
      <T color={ON_PICTURE} style={typeStyles.smallCaps}>
        Continue reading
      </T>
      <T color={ON_PICTURE} numberOfLines={2} style={styles.wideTitle}>
        {story.title}
      </T>
      <Bar share={share} page={page} />
      <T variant="label" color={ON_PICTURE}>
        {minutesLeft(story, share)}
      </T>
    </Tap>
  </Animated.View>
);

/**
 * The book's height follows its width: 160 wide gives 189, or 256 with large text, where the title
 * may also run past three lines.
 */
function Cover({ story, page, onOpen }: ShelfProps & { story: ShelfStory }) {
  const [{ progress, done }] = useSaved();
  const width = useCoverWidth();
  const share = progress[story.id] ?? 0;
  // Independent of the share: `noted` adds to `done` and takes nothing out, so a finished story
  // that is being read again shows both the badge and a bar.
  const read = done.includes(story.id);
  const large = useLargeText();
  return (
    <Tap
      onPress={() => onOpen(story)}
      accessibilityRole="button"
      accessibilityLabel={`${story.title}, ${story.minutes} minutes${read ? ', read' : ''}`}
      style={[styles.book, { width, height: Math.round(width * (large ? 1.6 : 1.18)) }]}
    >
      <Picture scene={story.scene} page={page} />
      <T color={ON_PICTURE} numberOfLines={large ? undefined : 3} style={styles.title}>
        {story.title}
      </T>
      {isBegun(share) && <Bar share={share} page={page} />}
      {read && (
        <View style={[styles.badge, { backgroundColor: page.accent }]}>
          <Icon name="check" size={14} color={page.light ? '#FFFFFF' : page.bottom} />
        </View>
      )}
    </Tap>
  );
}

/**
 * Half of what is left after the shelf's two side paddings and the one gap between the books. It
 * repeats `space.xl` from `styles.shelf` and `space.lg` from `styles.row`; change them together,
 * or the pair no longer fits its board. The minimum of 1 keeps the width positive while the area
 * is narrower than those margins, 0 for instance.
 */
const useCoverWidth = () => Math.max(1, (useArea().width - 2 * space.xl - space.lg) / 2);

/**
 * Darkens the picture towards the bottom, where the words stand: clear down to a quarter of the
 * height, nearly opaque at the foot. A wide book is darker in the middle too, since its lines
 * reach higher.
 */
const Picture = (scene: SceneProps) => (
  <>
    <Scene {...scene} />
    <LinearGradient
      colors={[alpha(UNLIT, 0), alpha(UNLIT, scene.wide ? 0.6 : 0.3), alpha(UNLIT, 0.9)]}
      locations={[0.25, 0.6, 1]}
      style={StyleSheet.absoluteFill}
    />
    <Spine />
  </>
);

/**
 * The share becomes a whole percentage, 0.424 giving 42%. Both callers draw it for begun stories
 * only, so it runs from 1% to 98%.
 */
const Bar = ({ share, page }: { share: number; page: PageTheme }) => (
  <View style={styles.track}>
    <View style={[styles.fill, { width: `${Math.round(share * 100)}%`, backgroundColor: page.accent }]} />
  </View>
);

const Caption = ({ story, page }: { story: ShelfStory; page: PageTheme }) => (
  <View style={{ width: useCoverWidth() }}>
    <T variant="caption" color={page.dim} style={styles.teaser}>
      {story.teaser}
    </T>
    <T color={page.dim} style={[typeStyles.smallCaps, styles.minutes]}>
      {story.minutes} min read
    </T>
  </View>
);

/**
 * The same on all pages, the light one included, because these words lie on the darkened picture
 * and not on the page.
 */
const ON_PICTURE = '#FBF3E4';

/**
 * `book` needs `overflow: 'hidden'` to clip the absolutely placed picture to its rounded corners.
 * Its UNLIT background shows until the picture is there, and also through it on dark pages, where
 * Scene draws at less than full opacity.
 */
const styles = StyleSheet.create({
  shelf: { paddingHorizontal: space.xl, paddingTop: space.md, paddingBottom: space.xxxl, gap: space.xl },
  intro: { gap: space.sm, paddingVertical: space.lg },
  once: { fontFamily: SERIF_TITLE, fontSize: 32, lineHeight: 40 },
  row: { flexDirection: 'row', gap: space.lg },
  book: {
    justifyContent: 'flex-end',
    padding: space.md,
    paddingLeft: space.lg,
    gap: space.xs,
    overflow: 'hidden',
    backgroundColor: UNLIT,
    borderRadius: radius.sm,
    borderTopLeftRadius: 3,
    borderBottomLeftRadius: 3,
  },
  wide: { height: 196 },
  wideTitle: { fontFamily: SERIF_TITLE, fontSize: 24, lineHeight: 29 },
  title: { fontFamily: SERIF_TITLE, fontSize: 15, lineHeight: 19 },
  track: { height: 3, borderRadius: 2, overflow: 'hidden', backgroundColor: 'rgba(255,255,255,0.25)' },
  fill: { height: 3 },
  badge: {
    position: 'absolute',
    top: space.sm,
    right: space.sm,
    width: 22,
    height: 22,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
  },
  teaser: { flexGrow: 1 }, // so that the minutes beside each other stand on one line
  minutes: { fontSize: 10, marginTop: space.xs },
});
