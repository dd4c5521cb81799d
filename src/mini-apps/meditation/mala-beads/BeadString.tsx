import { Picture, type SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedReaction, useDerivedValue, useSharedValue, withSpring } from 'react-native-reanimated';
import { DUR, fadeIn, useArea } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { useArt, usePicture } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { drawMala, freeMala, type MalaArt, type MalaMoment, paintMala } from './art';
import { malaGeometry } from './beads';
import { type Mala, useRecord } from './useMala';

const ACTIONS = [
  { name: 'increment', label: 'Next bead' },
  { name: 'activate', label: 'Next bead' },
];

/** The string on its cloth. It is pulled, flicked or tapped anywhere. */
export function BeadString({ mala }: { mala: Mala }) {
  const [{ count, size }] = useRecord();
  const art = useArt(paintMala, freeMala);
  return (
    <GestureDetector gesture={useHand(mala)}>
      <View
        accessible
        accessibilityRole="adjustable"
        accessibilityLabel={`Mala, bead ${count} of ${size}. Tap or pull down to move one bead.`}
        accessibilityValue={{ min: 0, max: size, now: count }}
        accessibilityActions={ACTIONS}
        onAccessibilityAction={mala.advance}
        style={StyleSheet.absoluteFill}
      >
        {art && <Strung mala={mala} art={art} />}
      </View>
    </GestureDetector>
  );
}

/** A pull that begins after 6 points, or else a tap. */
function useHand(mala: Mala) {
  const { width, height } = useArea();
  const newest = useRef(mala);
  // The handler's own distance begins where it has recognised a pull.
  const down = useRef(0);
  useEffect(() => {
    newest.current = mala;
  });
  return useMemo(() => {
    const { spacing } = malaGeometry(width, height);
    const pull = Gesture.Pan()
      .runOnJS(true)
      .activeOffsetY([-6, 6])
      .onBegin(({ absoluteY }) => {
        down.current = absoluteY;
      })
      .onStart(() => newest.current.begin())
      .onUpdate(({ absoluteY }) => newest.current.drag(absoluteY - down.current, spacing))
      .onEnd(({ velocityY }) => newest.current.release(velocityY));
    const tap = Gesture.Tap()
      .runOnJS(true)
      .onEnd(() => newest.current.advance());
    return Gesture.Exclusive(pull, tap);
  }, [width, height]);
}

/** Silk is light, but it is held up by the cloth. */
const SILK = { damping: 9, stiffness: 70, mass: 1 };

function Strung({ mala: { pos, pulse, opacity }, art }: { mala: Mala; art: MalaArt }) {
  const [{ stone, size }] = useRecord();
  const trail = useSharedValue(pos.value);
  useAnimatedReaction(
    () => pos.value,
    (now, before) => {
      // After a jump there is nothing to trail.
      trail.value = before === null || Math.abs(now - before) > 3 ? now : withSpring(now, SILK);
    },
  );
  const moment = useDerivedValue(() => ({ pos: pos.value, trail: trail.value, pulse: pulse.value, opacity: opacity.value }));
  const draw = useCallback(
    (canvas: SkCanvas, now: MalaMoment, area: PlayArea) => {
      'worklet';
      drawMala(canvas, now, area, stone, size, art);
    },
    [art, stone, size],
  );
  const picture = usePicture(moment, draw);
  return (
    <Animated.View entering={fadeIn(DUR.calm)} style={StyleSheet.absoluteFill}>
      <Backdrop>
        <Picture picture={picture} />
      </Backdrop>
    </Animated.View>
  );
}
