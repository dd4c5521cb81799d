/*
 * Draws what lies over the scene during a session: progress at the top, the coach's word, cue and
 * count, and the controls at the foot. All parts read the same running breath; pausing and
 * resuming go straight to it, while muting and stopping go to the caller. The progress bar and the
 * coach's dimming follow a shared value through animated styles, whereas words and figures change
 * with React renders. Text sizes are limited by the same shares as the room the layout reserves
 * for them.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DUR, fadeIn, fadeOut, fonts, formatTime, IconButton, space, T } from '@/kit';
import { bottomRoom } from '@/kit/frame/insets';
import { alpha } from '@/kit/numbers/colour';
import { useUnhurried } from '@/kit/touch/unhurried';
import { useFontScale } from '@/platform/fontScale';
import { type BreathLength, type BreathStep, DEFAULT_LABEL } from '../breath/plan';
import type { Breath } from '../breath/useBreath';
import { useSteps } from '../breath/values';
import { type CoachLines, coachBottom, coachHeight, coachLines, coachShare } from './layout';

/** The ink of a scene, and whether the scene is light. */
export type SessionLook = { ink: string; light?: boolean };

/** A glow of the scene's own kind behind its texts. */
const shadowOn = ({ light }: SessionLook) => ({
  textShadowColor: light ? 'rgba(255,248,238,0.55)' : 'rgba(0,0,0,0.38)',
  textShadowOffset: { width: 0, height: 1 },
  textShadowRadius: 14,
});

/**
 * A phase's own label wins over the default for its kind.
 */
export const wordOf = ({ kind, label }: BreathStep) => label ?? DEFAULT_LABEL[kind];

type PartProps = { breath: Breath; look: SessionLook };

/** How far the session has come. */
const useCourse = ({ values: { session } }: Breath) => useSteps(session, 1 / 1000);

export function ProgressLine({ breath, look, length }: PartProps & { length: BreathLength }) {
  const { rounds, breaths, elapsed } = breath;
  const course = useCourse(breath);
  // The bar's transform origin is its left end, so scaling fills the track from the left, and no
  // layout is needed as it moves.
  const filled = useAnimatedStyle(() => ({ transform: [{ scaleX: course.value }] }));
  // Rounds count from the one in progress: with 4 rounds, 0 finished shows 1/4, and the cap keeps
  // 4/4 after the last. Time left is worked out in seconds and passed on in milliseconds: 5
  // minutes with 72 seconds elapsed gives 228,000. It stops at 0 if the session runs over.
  return (
    <Animated.View entering={fadeIn(DUR.enter, 120)} exiting={fadeOut()} style={styles.progress}>
      <View style={[styles.track, { backgroundColor: alpha(look.ink, 0.12) }]}>
        <Animated.View style={[styles.bar, { backgroundColor: alpha(look.ink, 0.667) }, filled]} />
      </View>
      <View style={styles.figures}>
        {length.unit === 'rounds' ? (
          <Figure look={look} value={`${Math.min(rounds + 1, length.value)}/${length.value}`} label="ROUND" />
        ) : (
          <Figure look={look} value={formatTime(Math.max(0, length.value * 60 - elapsed) * 1000)} label="LEFT" />
        )}
        <Figure look={look} value={breaths} label={breaths === 1 ? 'BREATH' : 'BREATHS'} />
      </View>
    </Animated.View>
  );
}

function Figure({ look, value, label }: { look: SessionLook; value: string | number; label: string }) {
  return (
    <T color={look.ink} style={[styles.figure, shadowOn(look)]}>
      {value}
      <T color={alpha(look.ink, 0.72)} style={styles.figureLabel}>
        {`  ${label}`}
      </T>
    </T>
  );
}

type CoachProps = PartProps & { big: boolean; dim: boolean; counting: boolean };

/**
 * Stands in for the phase's words while the session is paused.
 */
const PAUSED = { word: 'Paused', cue: 'Take your time. Press play to continue.' };

export function Coach({ breath, look, big, dim, counting }: CoachProps) {
  const { status, phase, seq, count } = breath;
  const { bottom } = useSafeAreaInsets();
  const lines = coachLines(big, useFontScale());
  const course = useCourse(breath);
  // With `dim`, the words fade as the session goes on: opacity 1 at the start, 0.775 halfway and
  // 0.55 at the end.
  const dimmed = useAnimatedStyle(() => ({ opacity: dim ? 1 - 0.45 * course.value : 1 }));
  // Without a step, a pause shows the PAUSED words and hides the count.
  const step = status === 'paused' ? undefined : phase;
  // Rapid phases under one word keep it: it would only flicker.
  const block = step?.quiet ? wordOf(step) : `${seq} ${status}`;
  // `block` is the key of Words: a new one mounts fresh words that fade in while the old ones fade
  // out. It holds the status too, so pausing within a phase also swaps them.
  const words = step ? { word: wordOf(step), cue: step.cue } : PAUSED;
  const text = { look, big, lines };
  // The heights are fixed, so a missing cue or count shifts nothing. Quiet phases turn the live
  // region off, since they may follow each other too fast to be read aloud.
  return (
    <Animated.View
      entering={fadeIn(DUR.enter)}
      exiting={fadeOut()}
      style={[styles.coach, { bottom: coachBottom(bottom), height: coachHeight(lines) }]}
    >
      <Animated.View accessibilityLiveRegion={step?.quiet ? 'none' : 'polite'} style={[styles.spoken, dimmed]}>
        <View style={{ height: lines.word + lines.gap + lines.cue }}>
          <Words key={block} {...words} {...text} />
        </View>
        {counting && <View style={{ height: lines.count }}>{step && !step.quiet && <Count {...text} value={count} />}</View>}
      </Animated.View>
    </Animated.View>
  );
}

type TextProps = { look: SessionLook; big: boolean; lines: CoachLines };

function Words({ word, cue, look, big, lines }: TextProps & { word: string; cue?: string }) {
  const text = big ? bigText : normalText;
  // The system multiplies font sizes by its font scale, and the share takes back what goes beyond
  // the limit. At a scale of 2 the word's share is 1.3 / 2 = 0.65, so size 34 becomes 22.1 and is
  // shown at 44.2, which is 1.3 times 34.
  const share = coachShare(useFontScale());
  return (
    <Animated.View entering={fadeIn(DUR.calm)} exiting={fadeOut()} style={styles.words}>
      <View style={{ height: lines.word + lines.gap }}>
        <T center numberOfLines={1} adjustsFontSizeToFit color={look.ink} style={[scaled(text.word, share.word), shadowOn(look)]}>
          {word}
        </T>
      </View>
      {!!cue && (
        <T center numberOfLines={3} color={look.ink} style={[scaled(text.cue, share.cue), shadowOn(look)]}>
          {cue}
        </T>
      )}
    </Animated.View>
  );
}

/** Out of the screen reader's way: it would talk over every breath. */
function Count({ value, look, big }: TextProps & { value: number }) {
  const share = coachShare(useFontScale());
  // The value is the key, so every new number mounts anew and fades in.
  return (
    <Animated.View key={value} entering={fadeIn()} aria-hidden importantForAccessibility="no-hide-descendants">
      <T center color={look.ink} style={[scaled((big ? bigText : normalText).count, share.word), shadowOn(look)]}>
        {value}
      </T>
    </Animated.View>
  );
}

/**
 * Size and line height shrink together, or the lines would no longer fit the room reserved for
 * them; the other styles pass through unchanged.
 */
const scaled = ({ fontSize, lineHeight, ...style }: { fontSize: number; lineHeight: number }, share: number) => ({
  ...style,
  fontSize: share * fontSize,
  lineHeight: share * lineHeight,
});

type ControlsProps = PartProps & { muted: boolean; onMute: () => void; onStop: () => void };

export function Controls({ breath, look: { ink }, muted, onMute, onStop }: ControlsProps) {
  const { bottom } = useSafeAreaInsets();
  const pointerEvents = useUnhurried();
  // Both outer buttons share one look, and the larger main one stands out by its size and
  // background.
  const side = { size: 52, color: alpha(ink, 0.7) };
  const main = { size: 72, color: ink, bg: alpha(ink, 0.14) };
  // Any status but `paused` offers Pause. The mute button's icon shows the present state, while
  // its label names what a press will do.
  return (
    <Animated.View
      entering={fadeIn(DUR.enter, 60)}
      exiting={fadeOut()}
      style={[styles.controls, { bottom: bottomRoom(bottom) + 8, pointerEvents }]}
    >
      <IconButton icon="stop" label="End session" onPress={onStop} {...side} />
      {breath.status === 'paused' ? (
        <IconButton icon="play" label="Resume" onPress={breath.resume} {...main} />
      ) : (
        <IconButton icon="pause" label="Pause" onPress={breath.pause} {...main} />
      )}
      <IconButton
        icon={muted ? 'volume-off' : 'volume-high'}
        label={muted ? 'Unmute cue sounds' : 'Mute cue sounds'}
        onPress={onMute}
        {...side}
      />
    </Animated.View>
  );
}

/**
 * Progress and coach take no touches, so whatever lies beneath them can still be pressed.
 */
const styles = StyleSheet.create({
  progress: { position: 'absolute', top: 8, left: 24, right: 24, gap: 8, pointerEvents: 'none' },
  track: { height: 3, borderRadius: 1.5, overflow: 'hidden' },
  bar: { height: 3, borderRadius: 1.5, transformOrigin: 'left' },
  figures: { flexDirection: 'row', justifyContent: 'space-between' },
  figure: { fontFamily: fonts.heavy, fontSize: 13, lineHeight: 18, fontVariant: ['tabular-nums'] },
  figureLabel: { fontFamily: fonts.semibold, fontSize: 11, lineHeight: 18, letterSpacing: 1.4 },
  coach: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  spoken: { flex: 1, justifyContent: 'center' },
  words: { ...StyleSheet.absoluteFill, paddingHorizontal: space.xl }, // the words before, which still fade, push nothing aside
  controls: { position: 'absolute', left: 0, right: 0, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 24 },
});

/**
 * The line heights 40, 22 and 46 are also the numbers from which coachLines reserves room, so
 * change them in both places.
 */
const normalText = StyleSheet.create({
  word: { fontFamily: fonts.display, fontSize: 34, lineHeight: 40, letterSpacing: -0.8 },
  cue: { fontFamily: fonts.body, fontSize: 16, lineHeight: 22, letterSpacing: 0.1, opacity: 0.82 },
  count: { fontFamily: fonts.displayMedium, fontSize: 40, lineHeight: 46, letterSpacing: -1, opacity: 0.92, fontVariant: ['tabular-nums'] },
});

/**
 * The same holds here for 52, 26 and 66, the large set in coachLines.
 */
const bigText = StyleSheet.create({
  word: { fontFamily: fonts.display, fontSize: 46, lineHeight: 52, letterSpacing: -1.2 },
  cue: { fontFamily: fonts.body, fontSize: 19, lineHeight: 26, letterSpacing: 0.1, opacity: 0.85 },
  count: {
    fontFamily: fonts.displayMedium,
    fontSize: 60,
    lineHeight: 66,
    letterSpacing: -1.6,
    opacity: 0.92,
    fontVariant: ['tabular-nums'],
  },
});
