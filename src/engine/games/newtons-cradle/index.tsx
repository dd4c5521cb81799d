import { useEffect, useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import { useTimers } from '@/kit/time/timers';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { freeCradles, paintCradles } from './art';
import { busyOn, type CradleEvent, FIRST, freshOf, type Kept, kindOf, newCradles, type Place, placeOf } from './cradle';
import { drawCradles } from './draw';
import { leaveCradles, letFall, moveCradles, pullAnother, touchCradles } from './hands';
import { bring, comeHome, resting, stepCradles } from './sim';
import { answer, CRADLE_SOUNDS } from './sounds';
import { beginningOf, endOf, labelFor, lineFor } from './words';

const NEWTONS_CRADLE = {
  sounds: CRADLE_SOUNDS,
  first: FIRST,
  place: placeOf,
  busy: busyOn,
  paint: paintCradles,
  free: freeCradles,
  // they swing on while nobody looks
  make: (kept: Kept, place: Place) => newCradles(kept, place, kept.swings ? (Date.now() - kept.went) / 1000 : -1),
  step: stepCradles,
  draw: drawCradles,
  hands: { down: touchCradles, move: moveCradles, up: leaveCradles, resting },
};

/** Draws up a ball by itself, when somebody has had time to look. */
const HOME_MS = 1400;
/** Then it is time for what the hand can do. */
const SAYS_MS = 5000;

const ACTIONS = [
  { name: 'activate', label: 'Let one ball go' },
  { name: 'two', label: 'Let two go' },
  { name: 'three', label: 'Let three go' },
  { name: 'softly', label: 'Let one go softly' },
];
const ANOTHER = { name: 'another', label: 'Pull up another cradle' };

/** Steel on strings. Six cradles, each with an answer of its own to the same clack. */
export default function NewtonsCradle(game: OpenGame) {
  const { after } = useTimers();
  const [line, setLine] = useState<string>();
  const [home, setHome] = useState<{ sent: number; back: number }>();
  const clacks = useRef(0);
  const onEvent = (event: CradleEvent) => {
    answer(event, tell);
    if (event.what === 'clack' && event.row === 0) clacks.current++;
    if (event.what === 'go') {
      clacks.current = 0;
      keep({ went: Date.now(), day: dayKey() }, true);
    }
    if (event.what === 'home') setHome(event);
    if (event.kept?.done && !ended.current) tell.complete();
    ended.current = newest.current.done;
    const next = lineFor(event, newest.current, clacks.current);
    if (next) setLine(next);
  };
  const { kept, keep, newest, act, tell, stage, surface } = useToy(game, NEWTONS_CRADLE, onEvent);
  const ended = useRef(kept.done);

  const [yesterday] = useState(() => kept.day !== '' && kept.day !== dayKey() && !kept.swings);
  useEffect(() => {
    if (!yesterday || !stage.ready) return;
    const comes = after(HOME_MS, () => {
      setLine('Yesterday’s last clack has come home.');
      act(comeHome);
    });
    const said = after(HOME_MS + SAYS_MS, () => setLine(undefined));
    return () => {
      comes();
      said();
    };
  }, [yesterday, stage.ready, act, after]);

  const next = () => {
    const round = kept.round + 1;
    const chicks = Math.min(3, kept.chicks + (kindOf(kept.round) === 'egg' ? 1 : 0));
    const fresh = freshOf({ ...kept, chicks });
    keep({ ...fresh, round, done: false, swings: null });
    ended.current = false;
    setLine(undefined);
    act(bring, round, fresh);
  };
  const several = kindOf(kept.round) === 'rows' && kept.rows < 7;
  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept)}
        accessibilityActions={several ? [...ACTIONS, ANOTHER] : ACTIONS}
        onAccessibilityAction={({ nativeEvent: { actionName } }) => {
          if (actionName === ANOTHER.name) return act(pullAnother);
          const balls = { two: 2, three: 3 }[actionName] ?? 1;
          act(letFall, balls, actionName === 'softly' ? 0.2 : 0.42);
        }}
      />
      {kept.done ? <Onward say={endOf(kept, home)} label="Next cradle" onPress={next} /> : <Line>{line ?? beginningOf(kept)}</Line>}
    </Stage>
  );
}
