/*
 * Shows the items of the current sense as cards on a stone, or a few words for a breath while the
 * run is in its interlude. The stone and the pile get their height from the number the sense asks
 * for, and the whole is scaled to the room that onLayout reports. Each card drops into place by
 * its own shared value, which cardPose turns into a pose. Only the last card of an open run offers
 * to be taken back.
 */
import { Image } from 'expo-image';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { ReduceMotion, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { artPictures } from '@/generated/pictures';
import { DUR, EASE_OUT, enterUp, fadeIn, fadeOut, Icon, radius, space, T, useArea, useTheme } from '@/kit';
import { IconButton } from '@/kit/controls/Button';
import { CARD_HEIGHT, cardPose, pileHeight, pileScale, SHADOW, WIDEST } from './pileGeometry';
import { isOpen, itemsNow, type Run } from './run';
import { SENSES } from './senses';

/** How far the stone reaches out from under the cards. */
const STONE = { above: 16, beside: 24, below: 26 };

type PileProps = { run: Run; dark: boolean; onUndo: () => void };

/** What was noticed with the current sense, as cards on a pile; after it, time for a breath. */
export function Pile({ run, dark, onUndo }: PileProps) {
  const { width } = useArea();
  // 0 until the first layout. The scale made from it is a transform, which leaves layout alone, so
  // storing the height does not set off another measurement.
  const [room, setRoom] = useState(0);
  const { n, verb, icon, color, deep } = SENSES[run.index];
  // The texts are the React keys of the cards, so the list must not hold the same text twice. A
  // card that stays in the list keeps its component and does not drop again when another one is
  // added.
  const items = itemsNow(run);
  // Uses n, the full number, and not the number of cards lying there, so the pile keeps its scale
  // while it fills.
  const scale = pileScale(n, room);
  return (
    <View onLayout={(event) => setRoom(event.nativeEvent.layout.height)} style={styles.room}>
      {run.phase === 'interlude' ? (
        <Interlude icon={icon} color={dark ? color : deep} />
      ) : (
        <View style={[styles.lying, { transform: [{ scale }] }]}>
          <Animated.View
            key={verb}
            entering={enterUp()}
            exiting={fadeOut()}
            style={{ width: Math.min(width - 2 * space.xl, WIDEST), height: pileHeight(n) }}
          >
            <Image
              accessibilityLabel=""
              source={artPictures[`flat-stone-${dark ? 'dark' : 'light'}`]}
              contentFit="fill"
              transition={260}
              style={styles.stone}
            />
            {items.length === 0 && <Placeholder icon={icon} />}
            {items.map((text, i) => (
              <Card
                key={text}
                text={text}
                i={i}
                sense={run.index}
                dark={dark}
                top={isOpen(run) && i === items.length - 1}
                onUndo={onUndo}
              />
            ))}
          </Animated.View>
        </View>
      )}
    </View>
  );
}

/**
 * The polite live region lets a screen reader on Android announce the pause without breaking into
 * what it is saying.
 */
const Interlude = ({ icon, color }: { icon: string; color: string }) => (
  <Animated.View entering={fadeIn(DUR.enter)} exiting={fadeOut()} accessibilityLiveRegion="polite" style={styles.interlude}>
    <Icon name={icon} size={30} color={color} />
    <T variant="title" center>
      Lovely.
    </T>
    <T dim center>
      Take one slow breath before the next sense…
    </T>
  </Animated.View>
);

/**
 * As high as a card and at the top of the pile, where the cards are positioned too, so the first
 * one takes its place.
 */
function Placeholder({ icon }: { icon: string }) {
  const theme = useTheme();
  return (
    <View style={[styles.placeholder, { borderColor: theme.lineStrong }]}>
      <Icon name={icon} size={20} color={theme.textFaint} />
      <T faint>Your first one lands here</T>
    </View>
  );
}

type CardProps = {
  text: string;
  /**
   * Place in the pile, counted from 0. It shapes the pose, and the card shows it as i + 1 when it
   * has no undo button.
   */
  i: number;
  sense: number;
  dark: boolean;
  /** Whether it can be taken back. */
  top: boolean;
  onUndo: () => void;
};

/**
 * The drop also plays when the system asks for less motion.
 */
const DROP = { duration: DUR.sheet, easing: EASE_OUT, reduceMotion: ReduceMotion.Never };

function Card({ text, i, sense, dark, top, onUndo }: CardProps) {
  const theme = useTheme();
  const { verb, icon, color, deep } = SENSES[sense];
  // Goes from 0 to 1 once, on mount. The shared value stays the same object over renders, so the
  // effect does not run again.
  const way = useSharedValue(0);
  useEffect(() => {
    way.value = withTiming(1, DROP);
  }, [way]);
  // Runs on the UI thread for every frame of the drop, so cardPose has to be a worklet.
  const pose = useAnimatedStyle(() => {
    // The order of the transforms matters: with the shift first, the card falls straight down and
    // not along its own tilt.
    const { opacity, down, turn, scale } = cardPose(i, way.value);
    return { opacity, transform: [{ translateY: down }, { rotate: `${turn}deg` }, { scale }] };
  });
  return (
    <Animated.View style={[styles.card, pose]}>
      <Image source={artPictures[`card-${verb}-${dark ? 'dark' : 'light'}`]} contentFit="fill" style={styles.paper} />
      <Icon name={icon} size={18} color={dark ? color : deep} />
      <T variant="bodyStrong" numberOfLines={1} style={styles.text}>
        {text}
      </T>
      {top ? (
        <IconButton icon="undo-variant" label={`Remove ${text}`} color={theme.textFaint} onPress={onUndo} />
      ) : (
        <T variant="mono" faint style={styles.number}>
          {i + 1}
        </T>
      )}
    </Animated.View>
  );
}

/**
 * The stone and the paper reach beyond their parents by negative insets, so hiding the overflow
 * there would cut them off. The pile is pushed down by its auto margin and scaled from its bottom
 * edge, which keeps it on the ground when it shrinks.
 */
const styles = StyleSheet.create({
  room: { flex: 1, minHeight: 60, alignItems: 'center', justifyContent: 'center' },
  // Where the meadow begins: there the stone has ground under it.
  lying: { marginTop: 'auto', marginBottom: STONE.below - 4, transformOrigin: 'bottom' },
  stone: { position: 'absolute', top: -STONE.above, left: -STONE.beside, right: -STONE.beside, bottom: -STONE.below },
  interlude: { alignItems: 'center', gap: space.sm, paddingHorizontal: space.xl },
  placeholder: {
    height: CARD_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    borderRadius: radius.md,
    borderWidth: 1.5,
    borderStyle: 'dashed',
  },
  card: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: CARD_HEIGHT,
    paddingLeft: 20,
    paddingRight: space.sm,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
  },
  paper: { position: 'absolute', top: -SHADOW, right: -SHADOW, bottom: -SHADOW, left: -SHADOW },
  text: { flex: 1 },
  number: { width: 28, textAlign: 'center' },
});
