/*
 * Draws a practice that has begun, whether it plays, is paused or is done. State and actions come
 * from `usePractice` through the parent, and nothing here keeps time. A tap on the bare screen
 * calls `poke`, and the player buttons call it after their own act, so both wake the controls. At
 * the end a closing text replaces the line, and Summary and Finish replace the player buttons.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { ReduceMotion, useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button, fadeIn, fadeOut, formatTime, IconButton, layout, radius, space, T, Tap, useArea } from '@/kit';
import { bottomRoom } from '@/kit/frame/insets';
import { useFontScale } from '@/platform/fontScale';
import type { useSinking } from '../idle/useSinking';
import { Figure } from './Figure';
import { amber, INK, NIGHT, PALE_AMBER } from './look';
import { usePrefs } from './record';
import { STAGES } from './script';
import type { PracticeState } from './usePractice';

/**
 * The place that `buildScript` gives to the lines from `words.pictures`, counted from 0. The
 * figure dims there, so a stage put in before it has to move this number.
 */
const VISUALISATION = 5;

type PracticeProps = {
  practice: PracticeState;
  /**
   * The parent hands the same controls to the header, so that both sink and rise together.
   */
  controls: ReturnType<typeof useSinking>;
  onSummary: () => void;
  onFinish: () => void;
};

/** One line at a time, above nothing but a body at rest. The buttons sink into the dark by themselves. */
export function Practice({ practice, controls: { up, poke, sunk }, onSummary, onFinish }: PracticeProps) {
  const { phase, cue } = practice;
  const { prefs } = usePrefs();
  const { width, height } = useArea();
  const { bottom } = useSafeAreaInsets();
  const fontScale = useFontScale();
  const done = phase === 'done';
  // The words are positioned absolutely and give their box no height, so it is worked out here. At
  // a height of 700 and font scale 1, 0.24 × 700 = 168 holds for normal text, while large text
  // takes its minimum of 180. From 875 up the share stays at 210.
  const cueHeight = fontScale * Math.max(prefs.large ? 180 : 136, Math.min(0.24 * height, 210));
  const resting = done && prefs.ending === 'sleep';
  const ink = resting ? INK.dim : INK.main; // the end must not light up the room
  const bright = up && !resting;
  // Darkens the header while the controls are down, and all through a sleep ending even if a tap
  // raises them. The 350 and 2500 ms match what the parent gives to `useSinking`.
  // `ReduceMotion.Never` keeps the fade gradual when the system asks for less motion.
  const shade = useAnimatedStyle(() => ({
    opacity: withTiming(bright ? 0 : 0.75, { duration: bright ? 350 : 2500, reduceMotion: ReduceMotion.Never }),
  }));
  // Sunken buttons take no touches: a tap in the dark falls through to the `Tap` around them and
  // raises the controls, instead of pausing or skipping unseen.
  const fading = [sunk, { pointerEvents: up ? ('auto' as const) : ('none' as const) }];
  return (
    <Animated.View entering={fadeIn(1200)} style={styles.fill}>
      <Animated.View style={[styles.shade, shade]} />
      <Tap
        accessible={false}
        focusable={false}
        haptic={false}
        scaleTo={1}
        onPress={poke}
        style={[styles.practice, { paddingBottom: bottomRoom(bottom) }]}
      >
        <Animated.View style={[styles.wide, ...fading]}>
          <Way practice={practice} resting={resting} />
        </Animated.View>
        <Figure width={width} part={done ? 'body' : cue.part} dim={phase !== 'playing' || cue.stage === VISUALISATION} />
        <View accessibilityLiveRegion="polite" style={[styles.wide, { height: cueHeight }]}>
          {done ? (
            <End large={prefs.large} ending={prefs.ending} faded={practice.faded} />
          ) : (
            <Cue practice={practice} large={prefs.large} />
          )}
        </View>
        <Animated.View style={[styles.controls, ...fading]}>
          {done ? (
            <>
              <Button variant="ghost" icon="chart-arc" label="Summary" color={ink} onPress={onSummary} />
              <Button variant="ghost" icon="check" label="Finish" color={ink} onPress={onFinish} />
            </>
          ) : (
            <Controls practice={practice} poke={poke} />
          )}
        </Animated.View>
      </Tap>
    </Animated.View>
  );
}

/** How far the practice is. */
function Way({ practice: { phase, cue, left, progress }, resting }: { practice: PracticeState; resting: boolean }) {
  // With 20 of 1215 s played, 1195 s are left, passed on in milliseconds, and the bar fills to
  // about 1.6 %.
  const done = phase === 'done';
  return (
    <View style={styles.way}>
      <View style={styles.names}>
        <T variant="label" color={INK.dim}>
          {done ? 'Complete' : STAGES[cue.stage]}
        </T>
        <T variant="caption" color={INK.dim} style={styles.figures}>
          {done ? '' : `${formatTime(1000 * left)} left`}
        </T>
      </View>
      <View style={styles.track}>
        <View style={[styles.filled, { width: `${100 * progress}%` }, resting && { backgroundColor: amber(0.25) }]} />
      </View>
    </View>
  );
}

const words = (large: boolean) => (large ? { fontSize: 26, lineHeight: 36 } : { fontSize: 21, lineHeight: 31 });

/**
 * The index as key mounts a new view for each line, even when the script repeats a text. The old
 * line fades out while the new one fades in, and neither pushes the other, as both are absolute.
 */
function Cue({ practice: { index, cue }, large }: { practice: PracticeState; large: boolean }) {
  return (
    <Animated.View key={index} entering={fadeIn(1800)} exiting={fadeOut(1100)} style={styles.words}>
      <T variant="quote" center color={INK.main} style={words(large)}>
        {cue.text}
      </T>
    </Animated.View>
  );
}

type EndProps = { large: boolean; ending: 'sleep' | 'wake'; faded: boolean };

/**
 * `faded` matters only to the sleep ending: `usePractice` sets it 540 + 60 s after such an end,
 * and not at all after a wake ending.
 */
function End({ large, ending, faded }: EndProps) {
  const sound = faded ? 'The sound has faded.' : 'The sound will fade away by itself.';
  return (
    <Animated.View entering={fadeIn(2500)} style={styles.words}>
      <T variant="quote" center color={ending === 'sleep' ? INK.dim : INK.main} style={words(large)}>
        {ending === 'sleep' ? 'Rest now.' : 'Your practice is complete.'}
      </T>
      <T variant="caption" center color={INK.dim}>
        {ending === 'sleep' ? sound : 'Take your time getting up.'}
      </T>
    </Animated.View>
  );
}

/**
 * Previous and Next also work in a pause and leave the practice paused, except that Next on the
 * last line ends it.
 */
function Controls({ practice, poke }: { practice: PracticeState; poke: () => void }) {
  const paused = practice.phase === 'paused';
  const then = (act: () => void) => () => {
    act();
    poke();
  };
  return (
    <>
      <IconButton icon="skip-previous" label="Previous" size={52} color={INK.main} onPress={then(() => practice.skipCue(-1))} />
      <IconButton
        icon={paused ? 'play' : 'pause'}
        label={paused ? 'Resume' : 'Pause'}
        size={68}
        color={PALE_AMBER}
        bg={amber(0.18)}
        onPress={then(paused ? practice.resumePractice : practice.pausePractice)}
      />
      <IconButton icon="skip-next" label="Next" size={52} color={INK.main} onPress={then(() => practice.skipCue(1))} />
    </>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // Over the frame's own buttons, which would shine all night.
  shade: { position: 'absolute', bottom: '100%', left: 0, right: 0, height: 120, backgroundColor: NIGHT, pointerEvents: 'none' },
  practice: { flex: 1, alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: layout.gutter, paddingTop: space.md },
  wide: { alignSelf: 'stretch' },
  way: { gap: space.sm },
  names: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'baseline' },
  figures: { fontVariant: ['tabular-nums'] },
  track: { height: 3, borderRadius: radius.pill, backgroundColor: 'rgba(255,255,255,0.07)', overflow: 'hidden' },
  filled: { height: 3, borderRadius: radius.pill, backgroundColor: '#B98A52' },
  // Each line begins at one height, so that a glance finds it.
  words: { position: 'absolute', top: 0, left: 0, right: 0, alignItems: 'center', gap: space.sm },
  controls: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.xl, minHeight: 68 },
});
