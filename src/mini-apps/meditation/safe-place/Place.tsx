/*
 * Shows a visit to a safe place in three layers: the moving painting, the current line of
 * guidance, and the controls. The painting follows the shared value `seconds`, while the words and
 * the progress bar follow `elapsed` through React. A tap on the painting toggles the controls,
 * which stay mounted a little longer than they are wanted so that they can fade out. Whether there
 * is guidance, and the particles, come from `useSafePlace`.
 */
import { Picture, type SkCanvas } from '@shopify/react-native-skia';
import { LinearGradient } from 'expo-linear-gradient';
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button, DUR, fadeIn, fadeOut, space, T, Tap } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { useArt, usePicture } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { BehindHeader } from '@/kit/frame/BehindHeader';
import { Unhurried } from '../guided/Unhurried';
import { Grain } from '../landscapes/Grain';
import { drawPlace, freePlace, paintPlace } from './art';
import { moodFor } from './moods';
import { type SafePlaceVisit, useSafePlace, type Visiting } from './useVisit';
import { type Guidance, promptAt } from './visit';

type PlaceProps = { visiting: Visiting; visit: SafePlaceVisit; seconds: SharedValue<number> };

/** The painted place itself, with what is said there and the controls that come and go. */
export function Place({ visiting, visit: { scene, ms }, seconds }: PlaceProps) {
  const [{ guidance }] = useSafePlace();
  const { elapsed, toggleControls } = visiting;
  const said = guidance ? promptAt(elapsed, ms, moodFor(scene).line) : undefined;
  return (
    <>
      <Tap
        scaleTo={1}
        haptic={false}
        onPress={toggleControls}
        accessibilityRole="button"
        accessibilityLabel="Tap to show or hide controls"
        style={styles.place}
      >
        <BehindHeader>
          <Painting scene={scene} seconds={seconds} />
        </BehindHeader>
      </Tap>
      <Said line={said} />
      <Controls {...visiting} />
    </>
  );
}

function Painting({ scene, seconds }: { scene: string; seconds: SharedValue<number> }) {
  const [{ particles }] = useSafePlace();
  // Stays the same function until the scene changes. The place renders again as time passes, and a
  // fresh function each time would hand `useArt` a new painter.
  const paint = useCallback((area: PlayArea) => paintPlace(area, scene), [scene]);
  const art = useArt(paint, freePlace);
  // A worklet works with the values it captured, so `art` and `particles` must be dependencies, or
  // it would go on drawing with the old ones.
  const draw = useCallback(
    (canvas: SkCanvas, now: number, area: PlayArea) => {
      'worklet';
      if (art) drawPlace(canvas, now, area, art, particles);
    },
    [art, particles],
  );
  const picture = usePicture(seconds, draw);
  // Comes after the hooks, whose order must not change between renders. Until the art is ready
  // only the dark background of `styles.place` shows; then the view mounts and fades in.
  if (!art) return null;
  return (
    <Animated.View entering={fadeIn(DUR.calm)} style={StyleSheet.absoluteFill}>
      <Backdrop>
        <Picture picture={picture} />
        <Grain amount={0.03} />
      </Backdrop>
    </Animated.View>
  );
}

const INK = '#FBF7F0';
/** Words must be read over snow and over flowers. */
const SHADE = [0, 0.08, 0.24, 0.38, 0.42, 0.38, 0.24, 0.08, 0].map((opacity) => `rgba(10,11,10,${opacity})`) as [string, string];

/**
 * A line with a new `key` mounts a new view, so it fades in while the old one fades out in half
 * the time.
 */
const Said = ({ line }: { line?: Guidance }) => (
  // Always there: a screen reader speaks only what changes in it.
  <View accessibilityLiveRegion="polite" style={styles.said}>
    {line && (
      <Animated.View key={line.key} entering={fadeIn(2 * DUR.calm)} exiting={fadeOut(DUR.calm)} style={styles.line}>
        <LinearGradient colors={SHADE} style={styles.shade} />
        <T variant="quote" center color={INK} textBreakStrategy="balanced" style={styles.words}>
          {line.text}
        </T>
      </Animated.View>
    )}
  </View>
);

/** They answer for as long as they can be seen: a finger may be on its way to them while they fade. */
function Controls({ visit, controls, elapsed, running, pause, resume, leave }: Visiting) {
  const { bottom } = useSafeAreaInsets();
  const [there, setThere] = useState(controls);
  // Set during render, so the controls are there in the same pass rather than after an effect.
  if (controls && !there) setThere(true);
  useEffect(() => {
    if (controls) return;
    // Unmounts only after the fade, which takes the same `DUR.sheet`. If the controls are wanted
    // again before that, the cleanup stops the timer, or they would vanish while in use.
    const timer = setTimeout(() => setThere(false), DUR.sheet);
    return () => clearTimeout(timer);
  }, [controls]);
  if (!there) return null;
  // The outer view fades in on mounting and the inner one follows `controls`, so the two
  // animations do not both set the opacity of one view. With 90000 of 360000 ms gone, the bar is
  // 25% wide.
  return (
    <Animated.View entering={fadeIn(DUR.enter)} style={[styles.controls, { bottom: bottom + space.xl }]}>
      <Animated.View style={[styles.parts, fading, { opacity: controls ? 1 : 0 }]}>
        <View style={styles.track}>
          <View style={[styles.gone, { width: `${visit ? (100 * elapsed) / visit.ms : 0}%` }]} />
        </View>
        <Unhurried style={styles.buttons}>
          {running ? (
            <Button variant="secondary" icon="pause" label="Pause" onPress={pause} style={styles.wide} />
          ) : (
            <Button variant="secondary" icon="play" label="Resume" onPress={resume} style={styles.wide} />
          )}
          <Button variant="secondary" icon="exit-to-app" label="Leave" onPress={leave} />
        </Unhurried>
      </Animated.View>
    </Animated.View>
  );
}

const fading = { transitionProperty: 'opacity', transitionDuration: DUR.sheet } as const;

/**
 * `said` has no height and its lines hang on its bottom edge, so longer text grows upwards. It
 * takes no touches, which leaves the painting behind it free to be tapped.
 */
const styles = StyleSheet.create({
  place: { ...StyleSheet.absoluteFill, backgroundColor: '#1D2333' },
  said: { position: 'absolute', left: space.xl, right: space.xl, bottom: '22%', height: 0, pointerEvents: 'none' },
  // One over the other while they change.
  line: { position: 'absolute', left: 0, right: 0, bottom: 0, alignItems: 'center' },
  shade: { position: 'absolute', top: -64, bottom: -64, left: -space.xl, right: -space.xl },
  words: { maxWidth: 360, textShadowColor: 'rgba(0,0,0,0.55)', textShadowRadius: 10, textShadowOffset: { width: 0, height: 1 } },
  controls: { position: 'absolute', left: space.xl, right: space.xl },
  parts: { gap: space.md },
  track: { height: 3, borderRadius: 2, backgroundColor: 'rgba(255,255,255,0.18)', overflow: 'hidden' },
  gone: { height: 3, backgroundColor: 'rgba(255,255,255,0.75)' },
  buttons: { flexDirection: 'row', gap: space.sm },
  wide: { flex: 1 },
});
