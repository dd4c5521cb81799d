import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Button, DUR, fadeIn, fonts, MOODS, radius, SPRING_SETTLE, space, T, Tap, useArea, useTheme } from '@/kit';
import type { MoodLevel } from '@/kit/memory/journal';
import { alpha } from '@/kit/numbers/colour';
import { clamp } from '@/kit/numbers/random';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { FACE_BASE } from '../faces';
import { MiniFace } from '../MiniFace';
import { BigFace } from './BigFace';
import { Page } from './Page';
import { type Checkin, MIDDLE } from './useCheckin';
import { WeekStrip } from './WeekStrip';

/** Which mood it is, from the big face or the small ones. */
export function MoodStep(checkin: Checkin) {
  const { mood, now, choose, go } = checkin;
  const unhurried = useUnhurriedPress();
  return (
    <Page entering={fadeIn(DUR.enter)} airy>
      <View style={styles.words}>
        <T variant="display" center accessibilityRole="header">
          How are you, really?
        </T>
        <T dim center>
          {mood ? MOODS[mood - 1].label : 'Tap a face, or drag across the big one'}
        </T>
      </View>
      <FaceScrub {...checkin} />
      <View style={styles.faces}>
        {MOODS.map(({ level, label }) => (
          <FaceButton key={level} level={level} label={label} mood={mood} onPress={() => choose(level)} />
        ))}
      </View>
      <Button label="Next" iconRight="arrow-right" size="lg" full waits={!mood} onPress={unhurried(() => go('feel'))} />
      <WeekStrip now={now} />
    </Page>
  );
}

/** A finger that goes so far up or down before it goes sideways wants to scroll the page. */
const SLOP = 8;
/** How far the finger goes from one level to the next, in face sizes. */
const STRIDE = 0.38;

function FaceScrub({ mood, face, level, choose, pass, settle }: Checkin) {
  const { width, height } = useArea();
  const size = Math.min(0.62 * width, 0.36 * height, 300);
  const shown = mood ?? MIDDLE;
  const from = useSharedValue(MIDDLE);

  const scrub = Gesture.Pan()
    .activeOffsetX([-SLOP, SLOP])
    .failOffsetY([-SLOP, SLOP])
    .onBegin(() => {
      from.value = face.value;
    })
    .onUpdate(({ translationX }) => {
      face.value = clamp(from.value + translationX / (STRIDE * size), 1, 5);
      const passed = Math.round(face.value);
      if (passed === level.value) return;
      level.value = passed;
      scheduleOnRN(pass, passed as MoodLevel);
    })
    .onEnd(() => {
      const nearest = Math.round(face.value);
      face.value = withSpring(nearest, SPRING_SETTLE);
      level.value = nearest;
      scheduleOnRN(settle, nearest as MoodLevel);
    });

  const step = (by: number) => choose(clamp(shown + by, 1, MOODS.length) as MoodLevel);
  return (
    <GestureDetector gesture={scrub} touchAction="pan-y">
      <View
        accessible
        accessibilityRole="adjustable"
        accessibilityLabel="Mood face"
        aria-valuemin={1}
        aria-valuemax={MOODS.length}
        aria-valuenow={shown}
        aria-valuetext={MOODS[shown - 1].label}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={(event) => step(event.nativeEvent.actionName === 'increment' ? 1 : -1)}
        style={[styles.face, { width: size, height: size }]}
      >
        <BigFace m={face} size={size} />
      </View>
    </GestureDetector>
  );
}

type FaceButtonProps = { level: MoodLevel; label: string; mood?: MoodLevel; onPress: () => void };

function FaceButton({ level, label, mood, onPress }: FaceButtonProps) {
  const theme = useTheme();
  const selected = level === mood;
  const colour = FACE_BASE[level - 1];
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected }}
      style={[styles.choice, selected && { backgroundColor: alpha(colour, 0.27), borderColor: colour }]}
    >
      <MiniFace level={level} size={40} dim={!!mood && !selected} />
      <T variant="caption" numberOfLines={1} adjustsFontSizeToFit color={selected ? theme.text : theme.textFaint} style={styles.label}>
        {label}
      </T>
    </Tap>
  );
}

const styles = StyleSheet.create({
  words: { gap: space.xs },
  face: { alignSelf: 'center' },
  faces: { flexDirection: 'row', justifyContent: 'center', gap: 2 },
  choice: {
    flex: 1,
    maxWidth: 72,
    alignItems: 'center',
    gap: space.xs,
    paddingVertical: space.sm,
    borderWidth: 1.5,
    borderColor: 'transparent',
    borderRadius: radius.md,
  },
  label: { fontFamily: fonts.semibold },
});
