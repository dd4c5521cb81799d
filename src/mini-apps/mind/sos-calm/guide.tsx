/*
 * Shows the guided run: the progress at the top, what the current step says, and the buttons to
 * stop, pause or skip. All of it follows from `sequence`: its index picks an entry of `STEPS`, and
 * its elapsed time picks the sentence, breath phase or tip within that step. Nothing here keeps
 * time. Steps with a sense call `sequence.next` when their count is complete; the others leave
 * moving on to the sequence.
 */
import { memo, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { DUR, enterUp, fadeIn, fadeOut, haptics, Icon, IconButton, playSound, radius, space, T, useArea } from '@/kit';
import type { TextVariant } from '@/kit/controls/T';
import type { StepSequence } from '@/kit/time/sequence';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { useFontScale } from '@/platform/fontScale';
import { CrossFade, ProgressBar, turnOf } from '../guidance';
import { breathAt } from './breath';
import { ACCENT, DIM, INK, LINE, SURFACE, tint, useRoomForPictures } from './look';
import { Noticing } from './Noticing';
import { ARRIVE, BODY_TIPS, SECTIONS, STEPS } from './script';

type GuideProps = { sequence: StepSequence };

/** Five words have to stand side by side. */
const LARGEST_LABEL = 1.3;

/** Where in the three minutes the user is. */
export function Way({ sequence: { i, totalElapsed, total } }: GuideProps) {
  // Shrinks as the system's letters grow past 1.3: a font scale of 1 gives 12, and a scale of 2
  // gives 7.8.
  const size = 12 * Math.min(1, LARGEST_LABEL / useFontScale());
  // The section of each step has to be in `SECTIONS`; at -1 the label below could not be read.
  const current = SECTIONS.findIndex(({ id }) => id === STEPS[i].section);
  return (
    <ProgressBar
      label={SECTIONS[current].label}
      progress={totalElapsed / total}
      color={ACCENT}
      track="rgba(255,255,255,0.1)"
      thickness={3}
      style={styles.way}
    >
      <View style={styles.sections}>
        {SECTIONS.map(({ id, label }, k) => (
          <T key={id} variant="caption" size={size} dim={k !== current} style={k !== current && { opacity: k < current ? 0.75 : 0.45 }}>
            {label}
          </T>
        ))}
      </View>
    </ProgressBar>
  );
}

/**
 * Rendered again just when the step or the running state changes, as `sameButTime` decides.
 */
export const Controls = memo(function Controls({ sequence, onStop }: GuideProps & { onStop: () => void }) {
  const unhurried = useUnhurriedPress();
  // The middle button shows what a tap will do, not the present state.
  const [icon, label] = sequence.running ? ['pause', 'Pause'] : ['play', 'Resume'];
  return (
    <View style={styles.controls}>
      <IconButton icon="close" label="Stop" size={48} color={DIM} onPress={onStop} />
      <IconButton icon={icon} label={label} size={64} bg={tint(0.18)} color={INK} onPress={unhurried(sequence.toggle)} />
      <IconButton icon="skip-next" label="Skip ahead" size={48} color={DIM} onPress={sequence.next} />
    </View>
  );
}, sameButTime);

/** The time of a run changes five times a second, and most of its screen does not. */
function sameButTime({ sequence: before }: GuideProps, { sequence: now }: GuideProps) {
  // `onStop` and the sequence's functions are not compared, so the buttons may hold those of an
  // earlier render. They have to keep working until the step or the running state changes.
  return before.i === now.i && before.running === now.running;
}

type StepProps = GuideProps & {
  /** The kind sentences of this run. */
  kindWords: readonly string[];
  /**
   * Reaches the breathing step alone; `Noticing` gives its haptics regardless.
   */
  haptic: boolean;
};

/** What the current step says, shows and asks. */
export function Step({ sequence, kindWords, haptic }: StepProps) {
  // A sense decides first, whatever the section; after that the section picks the view, and what
  // remains gets the arriving sentences.
  const { section, sense } = STEPS[sequence.i];
  // The key gives each step a fresh count. Without it, two senses in a row would share one, and
  // the second would begin with circles already filled.
  if (sense) return <Noticing key={sequence.i} sense={sense} onDone={sequence.next} />;
  if (section === 'breathe') return <Breathing sequence={sequence} haptic={haptic} />;
  if (section === 'body') return <BodyTip sequence={sequence} />;
  // The sentences share the step evenly: four in 20 seconds would have 5 seconds each. The
  // arriving ones below have a fixed time instead.
  if (section === 'kind') return <Lines sequence={sequence} lines={kindWords} eachMs={sequence.dur / kindWords.length} variant="quote" />;
  return <Lines sequence={sequence} lines={ARRIVE} eachMs={3400} variant="title" />;
}

type LinesProps = GuideProps & { lines: readonly string[]; eachMs: number; variant: TextVariant };

/** Sentences that follow one another, softly. */
function Lines({ sequence, lines, eachMs, variant }: LinesProps) {
  // Picked from the elapsed time at each render, so a pause holds the sentence and no timer is
  // needed.
  const line = lines[turnOf(lines.length, sequence.elapsed, eachMs)];
  return (
    <CrossFade line={line} inMs={DUR.calm}>
      <T variant={variant} center>
        {line}
      </T>
    </CrossFade>
  );
}

/**
 * The keys are the phases that `breathAt` returns.
 */
const BREATHS = {
  in: { sound: 'breath-in', word: 'Breathe in…', how: 'In through your nose, filling your belly.' },
  out: { sound: 'breath-out', word: 'Breathe out, slowly…', how: 'Long and soft, like blowing through a straw.' },
};

function Breathing({ sequence: { elapsed, dur, running }, haptic }: GuideProps & { haptic: boolean }) {
  // `key` also counts the breaths, as in "0 in", "0 out", "1 in", so it changes at every turn of
  // the breath and at no other time.
  const { phase, key } = breathAt(elapsed, dur);
  const { sound, word, how } = BREATHS[phase];
  // biome-ignore lint/correctness/useExhaustiveDependencies: one cue for each phase, and none when a pause ends
  useEffect(() => {
    // Reached while paused if the user skips to this step during a pause: it then opens without a
    // cue.
    if (!running) return;
    playSound(sound, { volume: 0.22 });
    if (haptic) haptics.soft();
  }, [key]);
  return (
    <>
      <Animated.View key={phase} entering={fadeIn(DUR.enter)}>
        <T variant="title" center>
          {word}
        </T>
      </Animated.View>
      <T variant="caption" dim center>
        {how}
      </T>
    </>
  );
}

function BodyTip({ sequence: { elapsed, dur } }: GuideProps) {
  const { width } = useArea();
  const pictures = useRoomForPictures();
  // The tips share the step's length evenly. The index is also the card's key, so a new tip enters
  // as a new card while the old one fades out.
  const k = turnOf(BODY_TIPS.length, elapsed, dur / BODY_TIPS.length);
  const { icon, title, text } = BODY_TIPS[k];
  // Leaves 24 at either side on a narrow screen: a width of 390 gives 342, and from 468 on the
  // card stays at 420.
  return (
    <Animated.View key={k} entering={enterUp()} exiting={fadeOut()} style={[styles.card, { width: Math.min(width - 48, 420) }]}>
      {pictures && (
        <View style={styles.well}>
          <Icon name={icon} size={34} color={ACCENT} />
        </View>
      )}
      <T variant="label" dim>{`${k + 1} of ${BODY_TIPS.length}`}</T>
      <T variant="title" center>
        {title}
      </T>
      <T dim center>
        {text}
      </T>
    </Animated.View>
  );
}

/**
 * The automatic margin above the controls takes up the free height of the column, which keeps them
 * at its foot whatever the step shows.
 */
const styles = StyleSheet.create({
  way: { gap: space.sm, paddingTop: space.sm },
  sections: { flexDirection: 'row', justifyContent: 'space-between' },
  controls: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.xl, marginTop: 'auto' },
  card: {
    alignItems: 'center',
    gap: space.md,
    padding: space.xl,
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: LINE,
    backgroundColor: SURFACE,
  },
  well: { width: 76, height: 76, borderRadius: 38, backgroundColor: tint(0.12), alignItems: 'center', justifyContent: 'center' },
});
