/*
 * Shows the thinking traps as a deck that is swiped through and flipped, and lets each be marked
 * as learned. The saved record holds the current card and the learned ids, while useDeck holds the
 * motion: one set of shared values for position, entrance and flip. Two cards are mounted and swap
 * roles at every move. A throw first runs to its end, then the index and the roles change, and the
 * change of index sets the motion back for the new top card. What is still hidden gets its new
 * print later, when the deck is at rest.
 */
import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import {
  Button,
  Celebration,
  clamp,
  DUR,
  EASE_IN_OUT,
  EASE_OUT,
  enterUp,
  fadeOut,
  fonts,
  haptics,
  Icon,
  IconButton,
  playSound,
  radius,
  SPRING_SETTLE,
  space,
  T,
  useArea,
  useTheme,
} from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { createGate, HURRIED_MS } from '@/kit/touch/gate';
import { useFontScale } from '@/platform/fontScale';
import { vary } from '../chance';
import { useBriefly } from '../useBriefly';
import { ahead, CardBack, CardFront } from './faces';
import type { TabProps } from './record';
import { DISTORTIONS } from './traps';

const COUNT = DISTORTIONS.length;
/**
 * Brings any whole number into the deck, also a negative one, for which % alone stays negative:
 * with 12 cards, -1 becomes 11 and 12 becomes 0.
 */
const at = (card: number) => ((card % COUNT) + COUNT) % COUNT;

/** 1 is the next card, -1 the one before. */
type Way = 1 | -1;

const swoosh = () => playSound('swoosh', { volume: 0.35, rate: vary() });

/** The twelve traps on cards to flip and to swipe. */
export function Learn({ save, setSave }: TabProps) {
  const index = at(save.card);
  const trap = DISTORTIONS[index];
  const learned = save.learned.includes(trap.id);
  const { w, h, level } = useCardSize();
  const [done, celebrate] = useBriefly<true>(3800);
  const [parties, setParties] = useState(0);
  // The function itself is handed over, so one gate is made at the first render and kept; it must
  // remember earlier taps across renders.
  const [gate] = useState(createGate);
  const large = useLargeText();

  // The step is taken from the latest record, not from the index of this render, so a change made
  // in the meantime is not lost.
  const deck = useDeck(index, w, (way) => setSave((latest) => ({ ...latest, card: at(latest.card + way) })));

  const toggleLearned = () => {
    if (!gate.pass(HURRIED_MS)) return;
    // Used for both directions: when adding, taking the id out first keeps it from standing in the
    // list twice.
    const others = (ids: string[]) => ids.filter((id) => id !== trap.id);
    if (learned) {
      haptics.selection();
      setSave((latest) => ({ ...latest, learned: others(latest.learned) }));
      return;
    }
    playSound('sparkle', { volume: 0.6 });
    haptics.success();
    setSave((latest) => ({ ...latest, learned: [...others(latest.learned), trap.id] }));
    // This record is from before the tap and lacks the current card, so COUNT - 1 others mean that
    // the last one has just been learned.
    if (save.learned.length < COUNT - 1) return;
    playSound('win', { volume: 0.6 });
    celebrate(true);
    setParties((n) => n + 1);
  };

  return (
    <View style={styles.tab}>
      <GestureDetector gesture={deck.gesture} touchAction="pan-y">
        <View style={{ width: w, height: h + 20 }}>
          {[0, 1].map((place) => {
            // The keys stay while the roles alternate: place 0 is on top at even turns, place 1 at
            // odd ones. The card beneath thus becomes the top card without being mounted again.
            const top = deck.turns % 2 === place;
            return <Card key={place} deck={deck} top={top} index={top ? index : at(index + 1)} save={save} level={level} w={w} h={h} />;
          })}
        </View>
      </GestureDetector>
      <Dots index={index} learned={save.learned} />
      <View style={styles.controls}>
        <Chevron icon="chevron-left" label="Previous card" onPress={() => deck.flyOut(-1)} />
        <Button
          icon={large ? undefined : learned ? 'check-circle' : 'check-circle-outline'}
          label={learned ? 'Learned' : 'Mark as learned'}
          variant={learned ? 'soft' : 'primary'}
          onPress={toggleLearned}
        />
        <Chevron icon="chevron-right" label="Next card" onPress={() => deck.flyOut(1)} />
      </View>
      {done && <AllLearned key={done.key} />}
      <Celebration trigger={parties} />
    </View>
  );
}

/** Room for the tabs above the deck, and for the dots and the buttons below it. */
const AROUND = 44 + 120 + 2 * space.md;

function useCardSize() {
  const { width, height } = useArea();
  const letters = useFontScale();
  const h = clamp(height - AROUND, 200, 560);
  // Larger letters count as a lower card. At h = 560, a scale of 1 leaves 560 and level 2, 1.5
  // leaves 448 and level 1, and 2 leaves about 373 and level 0.
  const room = h / (0.5 + 0.5 * letters); // half of a back is space and lines, which don't grow with its letters
  const level: 0 | 1 | 2 = room < 400 ? 0 : room < 480 ? 1 : 2;
  return { w: clamp(width - 2 * space.xl, 120, 400), h, level };
}

type Deck = ReturnType<typeof useDeck>;

/** How the top card lies, flies and turns. */
function useDeck(index: number, w: number, onMove: (way: Way) => void) {
  const tx = useSharedValue(0);
  const enter = useSharedValue(1);
  const flip = useSharedValue(0);
  const heldAt = useSharedValue(0);
  const [flipped, setFlipped] = useState(false);
  const [turns, setTurns] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each new card comes in anew
  useLayoutEffect(() => {
    // Before the new top card is painted it must lie in the middle, front up, or it would take
    // over the place and the turn of the card that just left.
    flip.value = 0;
    tx.value = 0;
    enter.value = 0;
    enter.value = withTiming(1, { duration: DUR.enter, easing: EASE_OUT });
  }, [index]);

  // Runs after a card has flown out. The move has to change the index, since the effect above is
  // what brings the position back to 0.
  const go = (way: Way) => {
    setFlipped(false);
    setTurns(turns + 1);
    onMove(way);
  };
  const throwOut = (way: Way, duration: number) => {
    'worklet';
    // The next card is reached by a throw to the left, hence the minus: with w = 300, way 1 ends
    // at -420.
    tx.value = withTiming(-way * 1.4 * w, { duration, easing: EASE_OUT }, (finished) => {
      'worklet';
      // A card that is caught in flight ends its animation unfinished, so the deck does not move
      // on.
      if (finished) scheduleOnRN(go, way);
    });
  };
  const flyOut = (way: Way) => {
    // Less than one point counts as still, so the last tremble of a spring does not block the
    // buttons. Two quick presses move the deck by one card.
    if (Math.abs(tx.value) >= 1) return; // in the hand, or on its way
    swoosh();
    throwOut(way, 230);
  };
  const toggleFlip = () => {
    // The state decides what is printed on the back and read aloud; the shared value drives the
    // turning.
    setFlipped(!flipped);
    flip.value = withTiming(flipped ? 0 : 1, { duration: DUR.sheet, easing: EASE_IN_OUT });
    playSound('card-flip', { volume: 0.6, rate: vary() });
    haptics.soft();
  };

  const drag = Gesture.Pan()
    .activeOffsetX([-12, 12])
    .failOffsetY([-24, 24])
    .onStart(() => {
      // The drag goes on from where the card was caught: held at -120 and moved 50 to the right,
      // it lies at -70.
      heldAt.value = tx.value;
      tx.value = heldAt.value; // a card that is caught in flight stops there, and has not left
    })
    .onUpdate((event) => {
      tx.value = heldAt.value + event.translationX;
    })
    .onEnd(({ translationX, velocityX }, released) => {
      // When the gesture is cancelled its speed counts as 0, so only the distance can still throw
      // the card.
      const way = wayOf(translationX, released ? velocityX : 0, w);
      if (way === 0) {
        tx.value = withSpring(0, SPRING_SETTLE);
        return;
      }
      scheduleOnRN(swoosh);
      throwOut(way, 200);
    });
  const tap = Gesture.Tap()
    .maxDuration(400)
    .onEnd(() => scheduleOnRN(toggleFlip));

  // The drag comes first and a tap counts only once the drag has failed, so a swipe never flips
  // the card as well.
  return { tx, enter, flip, flipped, turns, flyOut, toggleFlip, gesture: Gesture.Exclusive(drag, tap) };
}

/** Where a card goes that was let go: 0 is back to its place. */
export function wayOf(moved: number, speed: number, width: number): Way | 0 {
  'worklet';
  // A quarter of the width is far enough, 75 for a card of 300; the lower bound keeps the
  // threshold above 0 when the width is 0.
  const far = 0.25 * Math.max(1, width);
  // Left is tested first, so a card moved 80 to the right but flung left at -1000 still gives 1. A
  // short move of 40 with a speed of 950 gives -1.
  if (moved < -far || speed < -900) return 1;
  return moved > far || speed > 900 ? -1 : 0;
}

type Size = { w: number; h: number };
type CardProps = Size & { deck: Deck; top: boolean; index: number; level: 0 | 1 | 2; save: TabProps['save'] };

/**
 * One of two cards that take turns: while one lies on top, the other gets the next print beneath it, and rises into the light as the
 * top card leaves.
 */
function Card({ deck, top, index, level, save, w, h }: CardProps) {
  const { tx, enter, flip, flipped, toggleFlip } = deck;
  const printed = useWhenStill(index);
  const printedBack = useWhenStill(printed);
  // The top card shows its index at once, because after a step back the card that comes up had
  // another print while it lay beneath.
  const front = top ? index : printed;
  // A quick flip may come before the delayed print of the back, so a flipped top card does not
  // wait for it.
  const back = top && flipped ? index : printedBack;
  const trap = DISTORTIONS[front];

  // How far the top card has left, from 0 to 1, as the card beneath sees it: with w = 300, a drag
  // to either side by 150 gives 0.5.
  const gone = useDerivedValue(() => (top ? 1 : Math.min(1, Math.abs(tx.value) / w)));
  const lying = useAnimatedStyle(() => {
    // The top card grows from 0.95 to 1 as it enters, and by 0.05 more halfway through a flip. The
    // one beneath grows from 0.9 to 0.96; its shift down includes half of the height lost by
    // scaling, so its lower edge keeps showing, 16 points below at first and 4 at the end.
    const scale = top ? 0.95 + 0.05 * enter.value + LIFT * Math.sin(Math.PI * flip.value) : 0.9 + 0.06 * gone.value;
    return {
      transform: [
        { translateX: top ? tx.value : 0 },
        { translateY: top ? 0 : 16 - 12 * gone.value + (1 - scale) * 0.5 * h },
        { rotate: top ? `${(tx.value / w) * 10}deg` : '0deg' },
        { scale },
      ],
    };
  });
  const shaded = useAnimatedStyle(() => ({ opacity: 0.3 * (1 - gone.value) }));

  return (
    <Animated.View
      accessible={top}
      aria-hidden={!top}
      accessibilityRole="button"
      accessibilityLabel={`${trap.name}. ${flipped ? trap.what : trap.short}. Tap to flip.`}
      accessibilityActions={[{ name: 'activate' }]}
      onAccessibilityAction={toggleFlip}
      style={[styles.card, MOVED, { width: w, height: h, zIndex: top ? 1 : 0 }, lying]}
    >
      <Face flip={flip} from={0} turns={top}>
        <CardFront d={trap} index={front} learned={save.learned.includes(trap.id)} w={w} h={h} />
      </Face>
      <Face flip={flip} from={1} turns={top}>
        <CardBack d={DISTORTIONS[back]} level={level} acc={save.acc[DISTORTIONS[back].id]} w={w} h={h} />
      </Face>
      <Animated.View style={[styles.shade, shaded]} />
    </Animated.View>
  );
}

/** What nobody sees yet is painted once the card on top lies still, so that it moves without a halt. */
function useWhenStill(index: number) {
  const [late, setLate] = useState(index);
  useEffect(() => {
    // Each new index starts the wait again, so quick swipes cause one late print and not one for
    // each card. The back waits for the front's print and so comes a whole wait later.
    const timer = setTimeout(() => setLate(index), DUR.enter + 40);
    return () => clearTimeout(timer);
  }, [index]);
  return late;
}

/** A card that is turned comes up from the table a little, and the side that leaves the lamp darkens. */
const LIFT = 0.05;
const SHADE = 0.22;

type FaceProps = { flip: SharedValue<number>; from: 0 | 1; turns: boolean; children: ReactNode };

/** One side of the card: the front at 0, the back at 1. */
function Face({ flip, from, turns, children }: FaceProps) {
  // Both cards share one flip value, so the card beneath has to ignore it and lie front up.
  const turn = useDerivedValue(() => (turns ? flip.value : 0));
  // The sides stand 180 degrees apart: at 0.25 the front is at 45 and the back at -135. They
  // change places at 0.5, where both are seen edge-on and the switch does not show.
  const turned = useAnimatedStyle(() => ({
    opacity: turn.value >= 0.5 === (from === 1) ? 1 : 0,
    transform: [{ perspective: 1200 }, { rotateY: `${180 * (turn.value - from)}deg` }],
  }));
  // Darkest halfway, at 0.22, and without shade when either side lies flat.
  const shaded = useAnimatedStyle(() => ({ opacity: SHADE * Math.sin(Math.PI * turn.value) }));
  return (
    <Animated.View style={[styles.side, styles.shadow, MOVED, turned]}>
      {children}
      <Animated.View style={[styles.shade, shaded]} />
    </Animated.View>
  );
}

function Dots({ index, learned }: { index: number; learned: readonly string[] }) {
  const theme = useTheme();
  return (
    <View aria-hidden style={styles.dots}>
      {DISTORTIONS.map(({ id }, i) => {
        // The learned colour wins over that of the current card, which can still be told by its
        // width of 18.
        const color = learned.includes(id) ? theme.accent : i === index ? theme.textDim : ahead(theme);
        return <View key={id} style={[styles.dot, { width: i === index ? 18 : 7, backgroundColor: color }]} />;
      })}
    </View>
  );
}

function Chevron(props: { icon: string; label: string; onPress: () => void }) {
  const { textDim } = useTheme();
  return <IconButton size={48} color={textDim} {...props} />;
}

function AllLearned() {
  const theme = useTheme();
  return (
    <Animated.View
      entering={enterUp()}
      exiting={fadeOut()}
      accessibilityLiveRegion="polite"
      style={[styles.banner, { backgroundColor: theme.surface }]}
    >
      <View style={[styles.bannerLine, { backgroundColor: theme.accentSoft }]}>
        <Icon name="check-all" size={18} color={theme.accent} />
        <T variant="caption" color={theme.accent} style={styles.bannerText}>
          All 12 traps learned. Try the quiz to practise spotting them.
        </T>
      </View>
    </Animated.View>
  );
}

/** Browsers otherwise paint a card anew at every frame while it turns. */
const MOVED = { willChange: 'transform' } as ViewStyle;

/**
 * Both cards lie on the same spot in a box 20 points higher than they are, which leaves room for
 * the edge of the lower one. The shades and the banner let touches through to the deck.
 */
const styles = StyleSheet.create({
  tab: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: space.sm },
  card: { position: 'absolute', top: 0, left: 0 },
  shadow: { borderRadius: radius.xl, boxShadow: '0 8px 20px rgba(40,22,6,0.28)' },
  side: { ...StyleSheet.absoluteFill, backfaceVisibility: 'hidden' },
  shade: { ...StyleSheet.absoluteFill, borderRadius: radius.xl, backgroundColor: '#1E1006', pointerEvents: 'none' },
  dots: { flexDirection: 'row', gap: 5, marginTop: space.md },
  dot: { height: 7, borderRadius: radius.pill },
  controls: { flexDirection: 'row', alignItems: 'center', gap: space.md, marginTop: space.md },
  banner: { position: 'absolute', top: space.lg, left: space.xl, right: space.xl, borderRadius: radius.lg, pointerEvents: 'none' },
  bannerLine: { flexDirection: 'row', alignItems: 'center', gap: space.sm, padding: space.md, borderRadius: radius.lg },
  bannerText: { flex: 1, fontFamily: fonts.semibold },
});
