/*
 * Shows the parked worries as pinned notes in one scrolling list, whose header holds the schedule,
 * the notepad and the box. Its data and actions come from the `WorryTime` object, and its own
 * state is little more than a scroll position. Parking raises `lastParked.n`, which bumps the box
 * and drops a slip of paper with the new words into it. Removing a note goes through `remove` with
 * the worry's id, and the notes that are left glide together.
 */
import { useEffect, useRef, useState } from 'react';
import { type FlatList, Keyboard, StyleSheet, View } from 'react-native';
import Animated, { Easing, LinearTransition, ReduceMotion, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { DUR, EASE_IN_OUT, fadeOut, IconButton, layout, space, stagger, T, useTheme } from '@/kit';
import { useScreenBottomPad } from '@/kit/frame/insets';
import { lerp } from '@/kit/numbers/random';
import { Notepad } from './Notepad';
import { Paper } from './paper';
import type { ParkedWorry } from './record';
import { Schedule } from './Schedule';
import type { WorryTime } from './useWorryTime';
import { WorryBox } from './WorryBox';
import { ago } from './window';

/**
 * `ReduceMotion.Never` keeps this glide even when the system asks for less motion.
 */
const MOVE = LinearTransition.duration(DUR.enter).easing(EASE_IN_OUT).reduceMotion(ReduceMotion.Never);

/** As many as a screen shows. */
const FIRST = 6;

/** The next window, a place to write, and the box with what is in it. */
export function BoxPage(worryTime: WorryTime) {
  const { saved, now, input, setInput, park, remove } = worryTime;
  const bottom = useScreenBottomPad();
  const list = useRef<FlatList<ParkedWorry>>(null);
  // A ref, because a new position needs no new render; it is read when the list next changes its
  // size.
  const notepad = useRef(0);
  /** Above a keyboard the page begins with the notepad: below it one still sees the paper fall into the box. */
  const showWriting = () => {
    // The stored y is counted from the header, which itself lies `space.lg` below the top of the
    // content. Scrolling to y plus `space.sm` therefore leaves the difference of the two spaces
    // above the notepad.
    if (Keyboard.isVisible()) list.current?.scrollToOffset({ offset: notepad.current + space.sm });
  };
  return (
    <Animated.FlatList
      ref={list}
      data={saved.worries}
      keyExtractor={({ id }) => id}
      renderItem={({ item, index }) => (
        <Animated.View entering={index < FIRST ? stagger(index) : undefined} exiting={fadeOut()}>
          <Note worry={item} now={now} i={index} onRemove={() => remove(item.id)} />
        </Animated.View>
      )}
      itemLayoutAnimation={MOVE}
      initialNumToRender={FIRST}
      ListHeaderComponent={
        <View style={styles.top}>
          <Schedule {...worryTime} />
          <View
            onLayout={({ nativeEvent }) => {
              // It moves whenever the schedule above grows or shrinks, so it is measured at each
              // layout.
              notepad.current = nativeEvent.layout.y;
            }}
          >
            <Notepad value={input} onChange={setInput} onPark={park} />
          </View>
          <Box {...worryTime} />
        </View>
      }
      onLayout={showWriting}
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      contentContainerStyle={[styles.page, { paddingBottom: bottom }]}
    />
  );
}

/**
 * The counter is also the slip's key: parking again while a slip still falls mounts a new one,
 * which starts from the beginning. Without the key the old slip would only change its words in
 * mid-air.
 */
function Box({ saved: { worries }, lastParked }: WorryTime) {
  const theme = useTheme();
  const [before] = useState(lastParked.n); // what fell before the page opened doesn't fall again
  const count = worries.length;
  return (
    <View style={styles.box}>
      <WorryBox count={count} bump={lastParked.n} width={200} />
      {lastParked.n > before && <FallingPaper key={lastParked.n} text={lastParked.text} />}
      <T variant="label" color={theme.text} accessibilityLiveRegion="polite">
        {count === 0 ? 'Your worry box is empty' : `${count} ${count === 1 ? 'worry' : 'worries'} parked`}
      </T>
    </View>
  );
}

/**
 * Holding and falling together: about 98 ms (0.15 of it) held up, then about 552 ms of fall.
 */
const FALL_MS = 650;
/** It is held up for a moment before it falls. */
const HELD = 0.15;

/** What has just been written, on its way into the box. */
function FallingPaper({ text }: { text: string }) {
  const time = useSharedValue(0);
  useEffect(() => {
    time.value = withTiming(1, { duration: FALL_MS, easing: Easing.linear });
  }, [time]);
  // `held` runs from 0 to 1 first, and only then does `fallen` start, cubed so that the slip
  // gathers speed. At time 0.575 half of the fall's time is over, but `fallen` is 0.125 and the
  // opacity 0.875. The slip rises from -70 to -80 while it appears, then drops to 50. At the end
  // its opacity is 0, so it can stay mounted unseen.
  const falling = useAnimatedStyle(() => {
    const held = Math.min(1, time.value / HELD);
    const fallen = Math.max(0, (time.value - HELD) / (1 - HELD)) ** 3;
    return {
      opacity: held - fallen,
      transform: [
        { translateY: lerp(-70 - 10 * held, 50, fallen) },
        { scale: lerp(1, 0.35, fallen) },
        { rotate: `${lerp(-4 + held, 10, fallen)}deg` },
      ],
    };
  });
  return (
    <Animated.View aria-hidden style={[styles.falling, falling]}>
      <Paper colors={['#FFF8E2', '#FFF0C8']} style={styles.slip}>
        <T variant="caption" numberOfLines={2}>
          {text}
        </T>
      </Paper>
    </Animated.View>
  );
}

const PINS = ['#C8664A', '#5E8E92', '#C9A465', '#7E9A6A'];

type NoteProps = { worry: ParkedWorry; now: number; i: number; onRemove: () => void };

/**
 * Pin and tilt come from the place in the list: the places 0 to 4 give -2, 0, 2, -1 and 1 degrees,
 * and then it repeats. When a worry is removed, the notes after it take the pin and tilt of their
 * new place.
 */
const Note = ({ worry: { text, at, kept }, now, i, onRemove }: NoteProps) => (
  <Paper pin={PINS[i % PINS.length]} style={[styles.note, { transform: [{ rotate: `${((i * 37) % 5) - 2}deg` }] }]}>
    <View style={styles.words}>
      <T>{text}</T>
      <T variant="caption" dim>
        {ago(at, now) + (kept > 0 ? ` · carried over ×${kept}` : '')}
      </T>
    </View>
    <RemoveButton onPress={onRemove} />
  </Paper>
);

const RemoveButton = ({ onPress }: { onPress: () => void }) => (
  <IconButton icon="close" label="Remove worry" size={36} glyph={18} color={useTheme().textDim} onPress={onPress} style={styles.remove} />
);

/**
 * The negative margins of `remove` let its 36-point touch area reach into the paper's padding
 * without making the note taller.
 */
const styles = StyleSheet.create({
  page: { paddingHorizontal: layout.gutter, paddingTop: space.lg, gap: space.lg },
  top: { gap: space.lg },
  box: { alignItems: 'center', gap: space.sm },
  falling: { position: 'absolute', top: 0, width: 170, pointerEvents: 'none' },
  slip: { padding: space.md },
  note: { flexDirection: 'row', gap: space.sm },
  words: { flex: 1, gap: space.xs },
  remove: { marginTop: -space.sm, marginRight: -space.sm },
});
