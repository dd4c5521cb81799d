/*
 * Shows the steps to tick before bed and lets the evening close in as they get done. One shared
 * value, eased towards the progress it is given, drives the sky, the dark layer over it and the
 * fading of the list, without rendering again for each frame. The caller has to give the same
 * value to the sky and to the routine, or the two would darken apart. Ticks are not kept here: a
 * tap calls toggle, and the changed record comes back through the props.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, { Easing, ReduceMotion, type SharedValue, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { Button, DUR, EASE_OUT, Icon, layout, radius, space, stagger, T, Tap, useArea } from '@/kit';
import { useFontScale } from '@/platform/fontScale';
import { SkyHeader, skyHeight } from './evening/SkyHeader';
import { checkedTonight, countDone, isFinished, type RoutineStep } from './record';
import type { useRoutine } from './useRoutine';

/** How much darker the screen gets by night. */
const DIM = 0.42;

/** How far the evening has gone: it takes its time after each step. */
export function useEvening(progress: number) {
  // Starts at 0 whatever the progress is, so when the screen opens with steps already ticked, the
  // evening runs up to them instead of standing there at once.
  const evening = useSharedValue(0);
  useEffect(() => {
    // A step ticked before the 2400 ms are over starts a new run from the value reached so far, so
    // the sky changes its goal without a jump.
    evening.value = withTiming(progress, { duration: 2400, easing: Easing.inOut(Easing.cubic), reduceMotion: ReduceMotion.Never });
  }, [evening, progress]);
  return evening;
}

/** Fills the frame behind the routine. */
export function EveningSky({ evening }: { evening: SharedValue<number> }) {
  // At half of the evening the layer has an opacity of 0.21, at its end 0.42.
  const dark = useAnimatedStyle(() => ({ opacity: DIM * evening.value }));
  return (
    <>
      <SkyHeader progress={evening} />
      <Animated.View style={[styles.dark, dark]} />
    </>
  );
}

/**
 * Taken from what the hook returns, so that a change of its types shows up here when compiling.
 */
type RoutineProps = Pick<ReturnType<typeof useRoutine>, 'record' | 'night' | 'toggle'> & {
  evening: SharedValue<number>;
  time: string;
  onEdit: () => void;
};

/** What there is to do before bed, under the evening sky. */
export function Routine({ evening, time, record, night, toggle, onEdit }: RoutineProps) {
  const area = useArea();
  const { steps, streak } = record;
  const checked = checkedTonight(record, night);
  // The list fades by as much as the layer behind it darkens, and ends at 1 - 0.42 = 0.58, still
  // readable.
  const dimmed = useAnimatedStyle(() => ({ opacity: 1 - DIM * evening.value }));
  return (
    <Animated.View style={[styles.routine, dimmed]}>
      <View style={[styles.overSky, { height: skyHeight(area) }]}>
        <View>
          <Clock time={time} />
          <T variant="label" color="#FFFFFF" style={styles.shadow}>
            {isFinished(record, night) ? 'All done — time to rest' : `${countDone(record, night)} of ${steps.length} done`}
          </T>
        </View>
        {streak > 0 && (
          <View style={styles.streak}>
            <Icon name="moon-waning-crescent" size={16} color="#F0C88C" />
            <T variant="label" color="#FFFFFF" style={styles.shadow}>
              {`${streak} ${streak === 1 ? 'night' : 'nights'}`}
            </T>
          </View>
        )}
      </View>
      {steps.length > 0 ? (
        <ScrollView contentContainerStyle={styles.list} showsVerticalScrollIndicator={false}>
          {steps.map((step, index) => (
            <CheckRow key={step.id} step={step} index={index} done={checked.includes(step.id)} onToggle={() => toggle(step.id)} />
          ))}
        </ScrollView>
      ) : (
        <View style={styles.empty}>
          <T dim center>
            Your routine is empty.
          </T>
          <Button label="Add steps" icon="pencil-outline" variant="secondary" onPress={onEdit} />
        </View>
      )}
    </Animated.View>
  );
}

/** It is large enough without the phone's text size, and the moon passes close by. */
function Clock({ time }: { time: string }) {
  // Dividing by the scale takes back what the phone's text size adds: at a scale of 1.6 the
  // figures are asked for at 20 and come out at 32.
  const scale = useFontScale();
  // Needs a time with one space in it: "10:45 PM" gives large figures and a smaller "PM".
  const [figures, half] = time.split(' ');
  return (
    <T variant="hero" size={32 / scale} color="#FFFFFF" style={styles.shadow}>
      {figures}
      <T variant="title" size={20 / scale} color="#FFFFFF">{` ${half}`}</T>
    </T>
  );
}

type CheckRowProps = { step: RoutineStep; done: boolean; index: number; onToggle: () => void };

function CheckRow({ step: { label, icon }, done, index, onToggle }: CheckRowProps) {
  // Begins at its goal, so steps ticked earlier are shown ticked at once; only a change of `done`
  // is animated. The disc, the fading and the strike all follow this one value.
  const k = useSharedValue(done ? 1 : 0);
  useEffect(() => {
    k.value = withTiming(done ? 1 : 0, { duration: DUR.swap, easing: EASE_OUT, reduceMotion: ReduceMotion.Never });
  }, [done, k]);
  // The disc grows while it appears: from 0.6 of its size over 0.8 at half way to its full size.
  const disc = useAnimatedStyle(() => ({ opacity: k.value, transform: [{ scale: 0.6 + 0.4 * k.value }] }));
  const faded = useAnimatedStyle(() => ({ opacity: 1 - 0.5 * k.value }));
  return (
    <Animated.View entering={stagger(index, 80)}>
      <Tap
        haptic={false}
        scaleTo={0.98}
        onPress={onToggle}
        accessibilityRole="checkbox"
        accessibilityLabel={label}
        accessibilityState={{ checked: done }}
        style={styles.row}
      >
        <View style={[styles.ring, { borderColor: done ? AMBER : 'rgba(255,255,255,0.36)' }]}>
          <Animated.View style={[styles.disc, disc]}>
            <Icon name="check-bold" size={16} color="#1F1608" />
          </Animated.View>
        </View>
        <Animated.View style={[styles.what, faded]}>
          <Icon name={icon} size={20} />
          <Struck k={k} done={done}>
            {label}
          </Struck>
        </Animated.View>
      </Tap>
    </Animated.View>
  );
}

/**
 * The height of one line of a label before the phone's text size comes in. Struck tells one line
 * from two by it, so it has to fit the text variant used there.
 */
const LINE_HEIGHT = 22;

/** A text that is struck through from the left. A phone draws the lines of a longer one itself, for it knows how wide each is. */
function Struck({ k, done, children }: { k: SharedValue<number>; done: boolean; children: string }) {
  // It is 0 until the first layout, so a label counts as short at first.
  const [height, setHeight] = useState(0);
  // The limit lies between one line and two: at a scale of 1 it is 33, with one line at 22 and two
  // at 44. A long text gets the line of the text itself, which appears at once instead of being
  // drawn from the left.
  const long = height > 1.5 * LINE_HEIGHT * useFontScale();
  const drawn = useAnimatedStyle(() => ({ transform: [{ scaleX: k.value }] }));
  return (
    <View style={styles.label} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
      <T variant="bodyStrong" style={long && done && styles.struck}>
        {children}
      </T>
      {!long && <Animated.View style={[styles.strike, drawn]} />}
    </View>
  );
}

/**
 * Has to stand above the styles, which read it while the module loads. CheckRow can use it from
 * further up, since it runs later.
 */
const AMBER = '#F0C88C';

/**
 * An absolute child is placed inside the border, so the disc needs its margin of -2 to cover the
 * ring as well. The strike grows from the left only because of its transformOrigin; scaleX would
 * otherwise stretch it from the middle.
 */
const styles = StyleSheet.create({
  dark: { ...StyleSheet.absoluteFill, backgroundColor: '#05060A', pointerEvents: 'none' },
  routine: { flex: 1 },
  overSky: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: layout.gutter, paddingTop: space.sm },
  shadow: { textShadowColor: 'rgba(10,14,34,0.55)', textShadowRadius: 8, textShadowOffset: { width: 0, height: 1 } },
  streak: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: space.xs, marginTop: -space.sm }, // above the moon
  list: { paddingHorizontal: layout.gutter, paddingVertical: space.sm, gap: space.xs },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.lg },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: space.lg, paddingVertical: space.sm },
  ring: { width: 28, height: 28, borderRadius: radius.pill, borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
  disc: {
    ...StyleSheet.absoluteFill,
    margin: -2,
    borderRadius: radius.pill,
    backgroundColor: AMBER,
    alignItems: 'center',
    justifyContent: 'center',
  },
  what: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.md },
  label: { flexShrink: 1 },
  struck: { textDecorationLine: 'line-through' },
  strike: { position: 'absolute', top: '52%', left: 0, right: 0, height: 1.5, backgroundColor: '#FFFFFF', transformOrigin: 'left' },
});
