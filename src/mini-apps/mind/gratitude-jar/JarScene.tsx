import { LinearGradient, Picture, Rect, type SkCanvas, vec } from '@shopify/react-native-skia';
import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { DUR, fadeIn, fonts, T, Tap, useArea } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { useArt, usePicture, useSeconds } from '@/kit/canvas/scene';
import { counted } from '@/kit/numbers/counted';
import { drawJar, drawLights, freeJar, type JarArt, paintJar } from './art';
import { colourOf } from './data';
import { drawFold } from './fold';
import { foldStages, type JarLayout, placeJar, STRIP_H } from './layout';
import { CAP, type JarSim } from './sim';
import type { JarState } from './useJar';

/** The jar on its table, under a string of lights. */
export function JarScene({ jar }: { jar: JarState }) {
  const { phase, notes, shakeJar } = jar;
  const layout = placeJar(useArea());
  const art = useArt(paintJar, freeJar);
  const writing = phase.at === 'writing';
  return (
    <>
      {art && (
        <Animated.View entering={fadeIn(DUR.calm)} style={StyleSheet.absoluteFill}>
          <Drawing art={art} jar={jar} />
        </Animated.View>
      )}
      {!writing && (
        <Tap
          scaleTo={1}
          haptic={false}
          onPress={shakeJar}
          accessibilityRole="button"
          accessibilityLabel={`Gratitude jar with ${counted(notes.length, 'paper star')}. Tap or shake to read a random note.`}
          style={StyleSheet.absoluteFill}
        >
          {notes.length === 0 && phase.at !== 'folding' && <Waiting {...layout} />}
          {notes.length >= CAP && <Full {...layout} />}
        </Tap>
      )}
      {phase.at === 'folding' && phase.text && (
        <Words {...layout} {...jar}>
          {phase.text}
        </Words>
      )}
    </>
  );
}

function Drawing({ art, jar: { sim, foldP, flyP, notes, phase } }: { art: JarArt; jar: JarState }) {
  const seconds = useSeconds({ paused: phase.at === 'writing' });
  const count = notes.length;
  const colour = phase.at === 'folding' && phase.text ? colourOf(phase.text) : 0;

  // Two canvases: only one of them has to be drawn at every frame.
  const still = usePicture(
    sim,
    useCallback(
      (canvas: SkCanvas, now: JarSim) => {
        'worklet';
        drawJar(canvas, art, now, count);
      },
      [art, count],
    ),
  );
  const moving = usePicture(
    seconds,
    useCallback(
      (canvas: SkCanvas, now: number) => {
        'worklet';
        drawLights(canvas, art, sim.value, now);
        drawFold(canvas, art, foldP.value, flyP.value, colour);
      },
      [art, sim, foldP, flyP, colour],
    ),
  );
  return (
    <>
      <Backdrop>
        <Picture picture={still} />
        <Melting {...art.layout} />
      </Backdrop>
      <Backdrop>
        <Picture picture={moving} />
      </Backdrop>
    </>
  );
}

/** There is no wall behind the header and no table behind the buttons: the room ends softly. The jar does not. */
function Melting({ width, height, tableY, oy, s }: JarLayout) {
  const above = Math.max(24, Math.min(84, oy - 6 * s));
  const below = 0.35 * (height - tableY);
  return (
    <>
      <Rect x={0} y={0} width={width} height={above} blendMode="dstOut">
        <LinearGradient start={vec(0, 0)} end={vec(0, above)} {...MELT} />
      </Rect>
      <Rect x={0} y={height - below} width={width} height={below} blendMode="dstOut">
        <LinearGradient start={vec(0, height)} end={vec(0, height - below)} {...MELT} />
      </Rect>
    </>
  );
}
const MELT = { colors: ['#000', 'rgba(0,0,0,0.45)', 'rgba(0,0,0,0)'], positions: [0, 0.4, 1] };

const Waiting = ({ ox, oy, s }: JarLayout) => (
  <Animated.View entering={fadeIn(DUR.calm, 400)} style={[styles.caption, { top: oy + 70 * s, left: ox, width: 100 * s }]}>
    <T center size={15} color="rgba(255,240,225,0.8)" style={styles.italic}>
      Your jar is waiting for its first star
    </T>
  </Animated.View>
);

const Full = ({ oy }: JarLayout) => (
  <View style={[styles.caption, styles.across, { top: oy - 36 }]}>
    <T variant="label" center color="#FFE9C9">
      Jar full — every note is still kept
    </T>
  </View>
);

type WordsProps = JarLayout & { foldP: SharedValue<number>; flyP: SharedValue<number>; children: string };

/** What is written on the slip, until it is folded over. */
function Words({ foldX, foldY, stripW, foldP, flyP, children }: WordsProps) {
  const folded = useAnimatedStyle(() => {
    const fold = foldP.value;
    const { grown } = foldStages(fold);
    const narrow = Math.min(1, Math.max(0, (fold - 0.36) / 0.26));
    const gone = Math.min(1, Math.max(0, (fold - 0.3) / 0.12));
    return {
      opacity: flyP.value > 0 ? 0 : grown * (1 - gone),
      transform: [{ rotate: `${0.3 * narrow}rad` }, { scaleX: 1 - 0.7 * narrow }, { scale: 0.7 + 0.3 * grown }],
    };
  });
  return (
    <Animated.View style={[styles.slip, { left: foldX - stripW / 2, top: foldY - STRIP_H / 2, width: stripW }, folded]}>
      <T center size={16} numberOfLines={1} color="#3A2A30" style={styles.italic}>
        {children}
      </T>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  caption: { position: 'absolute', pointerEvents: 'none' },
  across: { left: 0, right: 0 },
  slip: { position: 'absolute', height: STRIP_H, paddingHorizontal: 16, justifyContent: 'center', pointerEvents: 'none' },
  italic: { fontFamily: fonts.displayItalic },
});
