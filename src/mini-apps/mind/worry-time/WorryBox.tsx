/*
 * Draws the box from stacked pictures and plays the drop when `bump` changes. Lid, back, slips and
 * front are drawn in that order, so the slips stand behind the front wall. `useBump` runs the lid,
 * the squash and the sound, while a newly mounted `Slip` fades in after its own delay. Only the
 * timing constants keep the two in step, so they have to be changed together.
 */
import { Image } from 'expo-image';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { artPictures } from '@/generated/pictures';
import { fadeOut, playSound } from '@/kit';
import { useTimers } from '@/kit/time/timers';
import { vary } from '../chance';
import { BACK, BOX, FRONT, LID, type Part, SLIP_FOOT, SLIP_LAYOUT, slipPart } from './pictures';

type WorryBoxProps = {
  /** How many slips of paper are in it. */
  count: number;
  /** Changes whenever one is put in. */
  bump: number;
  width?: number;
};

const DROP_MS = 430;
/**
 * Picture `i` belongs to layout `i`, so a new layout entry needs a picture of that number too; the
 * cast only satisfies the type of the computed key. The seven entries also cap the slips shown,
 * however high `count` goes.
 */
const SLIPS = SLIP_LAYOUT.map((_, i) => artPictures[`worry-slip-${i}` as 'worry-slip-0']);

/** A cardboard box for worries. Its lid lifts when one is put in, and it gives a little under the weight. */
export function WorryBox({ count, bump, width = BOX.width }: WorryBoxProps) {
  const scale = width / BOX.width;
  const { squash, lid } = useBump(bump);
  // The bump at mounting. Until it changes, slips are simply there; those mounted afterwards fall
  // in.
  const [first] = useState(bump);
  // The box widens by what it loses in height: at 0.93 high it is 1.07 wide.
  const pressed = useAnimatedStyle(() => ({ transform: [{ scaleX: 2 - squash.value }, { scaleY: squash.value }] }));
  // Leaning back it looks short; lifted, it stands up.
  const lifted = useAnimatedStyle(() => ({ transform: [{ scaleY: 0.5 + 0.45 * lid.value }] }));

  return (
    <Animated.View aria-hidden style={[styles.box, { width, height: scale * BOX.height }, pressed]}>
      <Animated.View style={[styles.box, placed(LID, scale), lifted]}>
        <Image source={artPictures['worry-lid']} style={styles.picture} />
      </Animated.View>
      <Image source={artPictures['worry-back']} style={placed(BACK, scale)} />
      {SLIPS.slice(0, count).map((picture, i) => (
        <Slip key={picture} index={i} picture={picture} scale={scale} falls={bump !== first} />
      ))}
      <Image source={artPictures['worry-front']} style={placed(FRONT, scale)} />
    </Animated.View>
  );
}

const placed = ({ left, top, width, height }: Part, scale: number) =>
  ({ position: 'absolute', left: left * scale, top: top * scale, width: width * scale, height: height * scale }) as const;

function useBump(bump: number) {
  const squash = useSharedValue(1);
  const lid = useSharedValue(0);
  const timers = useTimers();
  const last = useRef(bump);
  useEffect(() => {
    // The effect also runs on mounting, when both are equal, so a box that has just appeared stays
    // still.
    if (bump === last.current) return;
    last.current = bump;
    // Counted from the new bump: the lid is up at 180 ms, the sound comes at 430, the squash
    // begins at 450 and is deepest at 560, and the lid starts to fall at 600.
    lid.value = withSequence(withTiming(1, { duration: 180 }), withDelay(420, withSpring(0, { damping: 20, stiffness: 180, mass: 1 })));
    squash.value = withDelay(
      450,
      withSequence(withTiming(0.93, { duration: 110 }), withSpring(1, { damping: 18, stiffness: 300, mass: 1 })),
    );
    return timers.after(DROP_MS, () => playSound('drop', { volume: 0.35, rate: vary() }));
  }, [bump, squash, lid, timers]);
  return { squash, lid };
}

type SlipProps = { index: number; picture: number; scale: number; falls: boolean };

/** The paper that falls from above turns into a slip in the box: where and when that comes into view. */
const FALL = 22;
const SEEN_MS = 530;

function Slip({ index, picture, scale, falls }: SlipProps) {
  const { x, r } = SLIP_LAYOUT[index];
  const part = slipPart(SLIP_LAYOUT[index]);
  // `falls` counts only at mounting: 1 is raised and unseen, 0 is in place. A slip that starts at
  // 0 is animated from 0 to 0, which shows nothing.
  const left = useSharedValue(falls ? 1 : 0);
  useEffect(() => {
    left.value = withDelay(SEEN_MS, withTiming(0, { duration: 200, easing: Easing.out(Easing.quad) }));
  }, [left]);
  const falling = useAnimatedStyle(() => ({
    opacity: 1 - left.value,
    transform: [{ translateY: -FALL * scale * left.value }, { rotate: `${r}deg` }],
  }));
  // The foot inside the slip's own frame, so that the tilt turns about the line it stands on. For
  // x 52 and h 58 the part starts at 46 and 32, which gives 20 and 64 before scaling.
  const foot = [(x + 14 - part.left) * scale, (SLIP_FOOT - part.top) * scale, 0];
  return (
    <Animated.View exiting={fadeOut()} style={[placed(part, scale), { transformOrigin: foot }, falling]}>
      <Image source={picture} style={styles.picture} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  box: { transformOrigin: 'bottom' },
  picture: { width: '100%', height: '100%' },
});
