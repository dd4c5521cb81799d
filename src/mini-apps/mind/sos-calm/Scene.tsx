import { memo, useEffect, useRef } from 'react';
import { type LayoutChangeEvent, ScrollView, StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle, useDerivedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { DUR, enterUp, layout, space, T, Tap, useArea, useScreenBottomPad } from '@/kit';
import { useSeconds } from '@/kit/canvas/scene';
import type { StepSequence } from '@/kit/time/sequence';
import { useFontScale } from '@/platform/fontScale';
import { Orb } from './art';
import { breathAt, breathCurve, swing } from './breath';
import { FeelCheck, Ridden } from './FeelCheck';
import { Controls, Step, Way } from './guide';
import { OtherWays } from './OtherWays';
import { FIRST, type SectionId, STEPS } from './script';
import type { Calm } from './useCalm';

/** How large the orb is in a section, if it is to be seen. */
const ORB: Partial<Record<SectionId, number>> = { arrive: 1, breathe: 1, kind: 0.7 };

/**
 * One column with one orb for all stages: at the tap that begins the three minutes it stays where it is, and only the
 * words around it change. A new canvas would leave its place dark for a moment.
 */
export function Scene({ stage, sequence, saved, start, stop, answer }: Calm) {
  const { section } = STEPS[sequence.i];
  const running = stage.at === 'run';
  const breathing = running && section === 'breathe';
  const orbShown = !running || section in ORB;
  const breath = useBreathLevel(sequence, breathing, orbShown);
  const { height, paddingBottom, full, above, below } = useRoom();
  const orb = stage.at === 'end' ? Math.min(0.6 * full, 200) : full * ((running && ORB[section]) || 1);

  const scroll = useRef<ScrollView>(null);
  const showCard = ({ nativeEvent: { layout: card } }: LayoutChangeEvent) => {
    if (card.height > 0) scroll.current?.scrollTo({ y: card.y + card.height + space.lg - height });
  };

  return (
    <ScrollView
      ref={scroll}
      showsVerticalScrollIndicator={false}
      contentContainerStyle={[styles.column, stage.at === 'end' && styles.end, { minHeight: height, paddingBottom }]}
    >
      {stage.at !== 'end' && (
        <View style={[styles.above, orbShown && { minHeight: above + (full - orb) / 2 }]}>
          {running ? <Way sequence={sequence} /> : <Welcome />}
        </View>
      )}
      <OrbButton
        size={orb}
        breath={breath}
        count={breathing ? breathAt(sequence.elapsed, sequence.dur).count : undefined}
        shown={orbShown}
        onPress={stage.at === 'start' ? start : undefined}
      />
      {stage.at === 'start' && (
        <>
          <View style={styles.first}>
            {FIRST.map((sentence) => (
              <T key={sentence} dim center size={14}>
                {sentence}
              </T>
            ))}
          </View>
          <OtherWays />
        </>
      )}
      {/* Always there: a screen reader speaks only what changes in it. */}
      <View accessibilityLiveRegion="polite" style={[styles.said, running && (orbShown ? { minHeight: below } : styles.middle)]}>
        {running && <Step sequence={sequence} kindWords={stage.kindWords} haptic={saved.breathHaptics} />}
        {stage.at === 'end' && <Ridden />}
      </View>
      {running && <Controls sequence={sequence} onStop={stop} />}
      {stage.at === 'end' && <FeelCheck answer={stage.answer} onAnswer={answer} onAgain={start} onBack={stop} onCard={showCard} />}
    </ScrollView>
  );
}

const GAP = space.sm;
const WAY = 40;
const CONTROLS = 64;
const SMALLEST = 96;

/** The largest orb, and the room above and below it, the same at the start as in the run. */
function useRoom() {
  const { width, height } = useArea();
  const paddingBottom = useScreenBottomPad();
  const below = 56 * useFontScale() ** 2; // larger letters are higher, and need more lines
  const free = height - below - CONTROLS - paddingBottom - 3 * GAP;
  const full = Math.max(SMALLEST, Math.min(0.82 * width, 0.46 * height, 360, free - WAY));
  return { height, paddingBottom, full, above: Math.min((height - full) / 2 - space.xxl, free - full), below };
}

const BREATHING_SECS = STEPS.find(({ section }) => section === 'breathe')?.secs ?? 0;

/** What the orb follows: the breath while it is guided, otherwise a slow swing. */
function useBreathLevel({ progress }: StepSequence, breathing: boolean, shown: boolean) {
  const seconds = useSeconds({ paused: !shown });
  return useDerivedValue(
    () => (breathing ? breathCurve(progress.value * BREATHING_SECS) : 0.25 + 0.35 * swing(seconds.value / 4)),
    [breathing, progress, seconds],
  );
}

function Welcome() {
  return (
    <Animated.View entering={enterUp()} style={styles.welcome}>
      <T variant="display" center accessibilityRole="header">
        It’s okay.
      </T>
      <T dim center>
        Three minutes, one step at a time.
      </T>
    </Animated.View>
  );
}

const ORB_INK = '#123038';

type OrbButtonProps = { size: number; breath: SharedValue<number>; count?: number; shown: boolean; onPress?: () => void };

/** The screen around it changes five times a second; that must not stop what is drawn at each frame. */
const OrbButton = memo(function OrbButton({ size, breath, count, shown, onPress }: OrbButtonProps) {
  const fontScale = useFontScale();
  const opacity = useSharedValue(1);
  useEffect(() => {
    opacity.value = shown ? withTiming(1, { duration: DUR.calm }) : 0;
  }, [opacity, shown]);
  const appearing = useAnimatedStyle(() => ({ opacity: opacity.value }));
  return (
    <Tap
      haptic={false}
      onPress={onPress}
      // Also when there is nothing to start: as anything else, a browser would make it anew.
      accessibilityRole="button"
      accessibilityLabel="Start the calm sequence"
      aria-hidden={!onPress}
      focusable={!!onPress}
      style={{ pointerEvents: onPress ? 'auto' : 'none', position: shown ? 'relative' : 'absolute' }}
    >
      <Animated.View style={appearing}>
        <Orb size={size} breath={breath} />
      </Animated.View>
      {(count || onPress) && (
        <View style={styles.inOrb}>
          {count ? (
            <T variant="hero" color={ORB_INK}>
              {count}
            </T>
          ) : (
            <T variant="heading" center color={ORB_INK} size={Math.min(18, (0.09 * size) / fontScale)} style={{ maxWidth: 0.32 * size }}>
              Tap to begin
            </T>
          )}
        </View>
      )}
    </Tap>
  );
});

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: GAP, paddingHorizontal: layout.gutter },
  end: { justifyContent: 'center', gap: space.lg },
  above: { alignSelf: 'stretch' },
  welcome: { marginTop: 'auto', paddingTop: space.sm, gap: space.sm },
  first: { gap: space.xs, marginBottom: space.md },
  inOrb: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  said: { alignSelf: 'stretch', gap: space.sm },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
