import type { SkCanvas } from '@shopify/react-native-skia';
import { type ReactNode, useCallback, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { Easing, type SharedValue, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import { thingOf } from '../../finished';
import type { OpenGame } from '../../open';
import { useKept } from '../../shared/stage/kept';
import { roomOf } from '../../shared/stage/room';
import { Stage } from '../../shared/stage/Stage';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Pane } from './Pane';
import { busyAt, placesIn } from './places';
import { answer, WINDOW_SOUNDS } from './sounds';
import { windowAt } from './windows';
import type { Kept, Task, WindowEvent } from './world';

const NEW: Kept = { task: 'soap', coat: '', bare: false };
const FIRST = { number: 0, ...NEW };
/** Milliseconds from one window to the next. */
const WALK_MS = 900;

/** What to do, for those who clean their first window. */
const WORDS: Partial<Record<Task, string>> = {
  soap: 'Rub foam all over the glass.',
  wipe: 'Draw the squeegee down.',
  polish: 'One wipe takes the last lines.',
};
/** For those who have stopped just before the end. */
const LEFT: Partial<Record<Task, string>> = {
  soap: 'There is still some dirt, where it glints.',
  wipe: 'There is still some foam, where it glints.',
};

/** Fifteen dirty windows. Behind each it is the hour that it really is, and somebody notices that the glass is clear. */
export default function WindowCleaning(game: OpenGame) {
  const area = useArea();
  const { paused, complete, ...tell } = useGame(game);
  const [first, keep] = useKept(game, FIRST);
  const [number, setNumber] = useState(first.number);
  const [task, setTask] = useState(first.task);
  /** The last window, while one walks on to the next. */
  const [before, setBefore] = useState<number>();
  const [left, setLeft] = useState<string>();
  const at = useSharedValue(first.number);
  const still = game.host.reduce_motion;
  const [ready, setReady] = useState(false);
  const portrait = useRef<(canvas: SkCanvas) => void>(undefined);
  useSounds(WINDOW_SOUNDS);
  const look = windowAt(number);

  const onEvent = (event: WindowEvent) => {
    answer(event, tell, look.visitor);
    if (event.what === 'changed') keep({ number, task: event.task, coat: event.coat, bare: event.bare });
    if (event.what === 'left') setLeft(event.note ? 'The note comes off, too.' : LEFT[event.task]);
    if (event.what === 'take' || event.what === 'peel') setLeft(undefined);
    if (event.what !== 'task') return;
    setTask(event.task);
    if (event.task === 'clear') complete(thingOf('window-cleaning', number));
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

  const places = placesIn(roomOf(game, area));
  const below = { top: places.sill + places.deep, height: area.height - places.sill - places.deep };
  return (
    <Stage game={game} ready={ready} busy={busyAt(places)} portrait={(canvas) => portrait.current?.(canvas)}>
      {[before, number].map(
        (one) =>
          one !== undefined && (
            <Beside key={one} number={one} at={at} width={area.width}>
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
        <Onward
          key={number}
          say={look.says}
          label="Next window"
          icon="arrow-right"
          onPress={walkOn}
          style={[styles.next, below, below.height < ROOMY && styles.beside]}
        />
      )}
      <Line>{left ?? (number === 0 || (number < 5 && task === 'polish') ? WORDS[task] : undefined)}</Line>
    </Stage>
  );
}

type BesideProps = { number: number; at: SharedValue<number>; width: number; children: ReactNode };

/** The windows lie side by side, and one walks along them. */
function Beside({ number, at, width, children }: BesideProps) {
  const place = useAnimatedStyle(() => ({ transform: [{ translateX: (number - at.value) * width }] }));
  return <Animated.View style={[StyleSheet.absoluteFill, place]}>{children}</Animated.View>;
}

/** So high, in points, words and button fit one below the other. */
const ROOMY = 120;

const styles = StyleSheet.create({
  next: {
    position: 'absolute',
    left: 12,
    right: 12,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    pointerEvents: 'box-none',
  },
  beside: { flexDirection: 'row' },
});
