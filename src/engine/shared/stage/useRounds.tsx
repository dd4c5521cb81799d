import type { SkCanvas } from '@shopify/react-native-skia';
import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { paintImage } from '@/kit/canvas/paint';
import { useArea } from '@/kit/frame/area';
import { fadeOut } from '@/kit/look/motion';
import { readSave } from '../../inbox';
import type { OpenGame } from '../../open';
import { toAddress } from '../strokes/address';

/** Pixels for each point: it is in motion. */
const DETAIL = 1.25;
/** The room stays where it is, and only what lies in it changes: nothing that moves would show an edge. */
const FADES_MS = 550;
/** By then the picture has been drawn, and nobody sees how the next round is painted below it. */
const COVERED_MS = 120;
/** What is ready is drawn a frame or two later. */
const DRAWN_MS = 60;

/** The round that a game is in, before its toy is made: for games that paint other art for each. It is kept as `round`. */
export const useRound = ({ inbox, name }: OpenGame) =>
  useState(() => {
    const { round } = { round: 0, ...readSave(inbox, name) };
    return Number.isInteger(round) && round >= 0 ? round : 0;
  });

/**
 * What stood there stays in sight until the next round is painted, and then fades away:
 *
 *     const [before, takeLeave] = useLeaving(stage);
 *     const next = () => takeLeave(() => { setRound(round + 1); … });
 *     return <Stage {...stage}>…{before && <Leaving image={before} still={still} />}</Stage>;
 */
export function useLeaving({ ready, portrait }: { ready: boolean; portrait?: (canvas: SkCanvas) => void }) {
  const area = useArea();
  const [before, setBefore] = useState<string>();
  // The next one is not ready in the render in which it is asked for, but in a later one.
  const [gone, setGone] = useState(false);
  useEffect(() => {
    if (before && !ready) setGone(true);
    if (!before || !ready || !gone) return;
    const drawn = setTimeout(() => {
      setGone(false);
      setBefore(undefined);
    }, DRAWN_MS);
    return () => clearTimeout(drawn);
  }, [before, ready, gone]);
  const takeLeave = (next?: () => void) => {
    if (!portrait) return next?.();
    const [width, height] = [Math.ceil(area.width * DETAIL), Math.ceil(area.height * DETAIL)];
    const paint = (canvas: SkCanvas) => {
      canvas.scale(DETAIL, DETAIL);
      portrait(canvas);
    };
    setBefore(toAddress(paintImage(width, height, paint), 90));
    if (next) setTimeout(next, COVERED_MS);
  };
  return [before, takeLeave] as const;
}

/** Turns the world of one round into that of the next. */
export function enterRound<World extends object>(world: World, next: World) {
  'worklet';
  Object.assign(world, next);
}

/** Lets the next round's world in, once the game has the art for it. */
export function useEntering<Round>(round: Round, enter: () => void) {
  const entered = useRef(round);
  const latest = useRef(enter);
  latest.current = enter;
  useEffect(() => {
    if (entered.current === round) return;
    entered.current = round;
    latest.current();
  }, [round]);
}

/** A browser lets a copy leave, and copies of a canvas are empty: so it is an image. */
export function Leaving({ image, still }: { image: string; still: boolean }) {
  return (
    <Animated.View exiting={fadeOut(still ? 300 : FADES_MS)} style={[StyleSheet.absoluteFill, styles.over]}>
      <Image source={{ uri: image }} fadeDuration={0} style={StyleSheet.absoluteFill} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({ over: { pointerEvents: 'none' } });
