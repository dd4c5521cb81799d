import type { SkCanvas } from '@shopify/react-native-skia';
import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import Animated, { Easing, type SharedValue, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Button } from '@/kit/controls/Button';
import { useArea } from '@/kit/frame/area';
import { fadeIn } from '@/kit/look/motion';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { Pane } from './Pane';
import { placesIn } from './places';
import { answer, WINDOW_SOUNDS } from './sounds';
import { windowAt } from './windows';
import type { Kept, Task, WindowEvent } from './world';

const NEW: Kept = { task: 'soap', coat: '' };
const FIRST = { number: 0, ...NEW };
/** Milliseconds from one window to the next. */
const WALK_MS = 900;
const NOTICED_MS = 1900;

/** What to do, for those who clean their first window. */
const WORDS: Partial<Record<Task, string>> = {
  soap: 'Rub foam all over the glass.',
  wipe: 'Draw the squeegee down.',
  polish: 'One wipe takes the last lines.',
};

/** Fifteen dirty windows. Behind each it is the hour that it really is, and somebody notices that the glass is clear. */
export default function WindowCleaning(game: OpenGame) {
  const { width, height } = useArea();
  const { paused, complete, ...tell } = useGame(game);
  const [first, keep] = useKept(game, FIRST);
  const [number, setNumber] = useState(first.number);
  const [task, setTask] = useState(first.task);
  /** The last window, while one walks on to the next. */
  const [before, setBefore] = useState<number>();
  const at = useSharedValue(first.number);
  const still = game.host.reduce_motion;
  const [ready, setReady] = useState(false);
  const portrait = useRef<(canvas: SkCanvas) => void>(undefined);
  useSounds(WINDOW_SOUNDS);

  const onEvent = (event: WindowEvent) => {
    answer(event, tell, windowAt(number).visitor);
    if (event.what === 'changed') keep({ number, task: event.task, coat: event.coat });
    if (event.what !== 'task') return;
    setTask(event.task);
    if (event.task === 'clear') complete(`${(number % 15) + 1}`);
  };

  const onReady = useCallback(
    (painted: number, draw: (canvas: SkCanvas) => void) => {
      portrait.current = draw;
      setReady(true);
      const arrive = () => setBefore(undefined);
      at.value = withTiming(painted, { duration: still ? 0 : WALK_MS, easing: Easing.inOut(Easing.cubic) }, () => {
        'worklet';
        scheduleOnRN(arrive);
      });
    },
    [at, still],
  );

  const walkOn = () => {
    tell.play('whoosh', { volume: 0.25 });
    keep({ number: number + 1, ...NEW });
    setBefore(number);
    setNumber(number + 1);
    setTask('soap');
  };

  const { sill, deep } = placesIn({ width, height }, game);
  return (
    <Stage game={game} ready={ready} portrait={(canvas) => portrait.current?.(canvas)}>
      {[before, number].map(
        (one) =>
          one !== undefined && (
            <Beside key={one} number={one} at={at} width={width}>
              <Pane
                game={game}
                number={one}
                kept={one === first.number ? first : NEW}
                paused={paused || one === before}
                onEvent={onEvent}
                onReady={onReady}
              />
            </Beside>
          ),
      )}
      {task === 'clear' && (
        <Onward key={number} onPress={walkOn} style={[styles.next, { top: sill + deep + 6, height: height - sill - deep - 12 }]} />
      )}
      <Line>{number === 0 || (number < 5 && task === 'polish') ? WORDS[task] : undefined}</Line>
    </Stage>
  );
}

/** Comes after the one who has noticed, and not under a finger that still wipes. */
function Onward({ onPress, style }: { onPress: () => void; style: StyleProp<ViewStyle> }) {
  const [here, setHere] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setHere(true), NOTICED_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    here && (
      <Animated.View entering={fadeIn(500)} style={style}>
        <Button label="Next window" iconRight="arrow-right" onPress={onPress} />
      </Animated.View>
    )
  );
}

type BesideProps = { number: number; at: SharedValue<number>; width: number; children: ReactNode };

/** The windows lie side by side, and one walks along them. */
function Beside({ number, at, width, children }: BesideProps) {
  const place = useAnimatedStyle(() => ({ transform: [{ translateX: (number - at.value) * width }] }));
  return <Animated.View style={[StyleSheet.absoluteFill, place]}>{children}</Animated.View>;
}

const styles = StyleSheet.create({
  next: { position: 'absolute', left: 24, justifyContent: 'center' },
});
