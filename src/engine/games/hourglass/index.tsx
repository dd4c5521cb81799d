import { useCallback, useEffect, useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import { useInterval } from '@/kit/time/timers';
import { onShake } from '@/kit/touch/shake';
import { onMotion } from '@/platform/motion';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { drawGlass, freeGlass, paintGlass } from './art';
import { FIRST, type GlassEvent, type Hourglass, type Kept, newHourglass, type Place, placeGlass } from './glass';
import { knock, leaveGlass, moveGlass, tip, touchGlass, turnDial } from './hands';
import { FRAME, TABLE } from './looks';
import { catchUp, holdPhone, keepTime, resting, showSteps, stepHourglass } from './sim';
import { answer, GLASS_SOUNDS, RUNNING } from './sounds';
import { endOf, labelFor, lineFor } from './words';

const HOURGLASS = {
  sounds: GLASS_SOUNDS,
  first: FIRST,
  place: placeGlass,
  busy: ({ y, table, scale }: Place) => ({ top: y - FRAME.high * scale, bottom: table + (TABLE.ry + 30) * scale }),
  paint: paintGlass,
  free: freeGlass,
  make(kept: Kept, place: Place, still: boolean): Hourglass {
    const glass = newHourglass(kept, place, still);
    // it has run on while nobody looked
    if (kept.at) catchUp(glass, (Date.now() - kept.at) / 1000);
    return glass;
  },
  step: stepHourglass,
  draw: drawGlass,
  hands: { down: touchGlass, move: moveGlass, up: leaveGlass, resting },
};

const CLOCK_MS = 1000;
const HISS_MS = 250;
/** So often the phone tells how it is held: in hands it never stays on its head for long by chance. */
const HELD_MS = 80;
const HELD = 5;

const ACTIONS = [
  { name: 'activate', label: 'Turn it over' },
  { name: 'longer', label: 'A minute more' },
  { name: 'shorter', label: 'A minute less' },
  { name: 'knock', label: 'Knock on the glass' },
];

/** Sand that keeps time. It comes to lie in stripes, and when the last grain is down it is morning in the glass. */
export default function HourglassToy(game: OpenGame) {
  const [line, setLine] = useState<string>();
  /** What was said is said anew. */
  const [times, setTimes] = useState(0);
  /** Whether a hand has done what this evening offers. */
  const joined = useRef(false);
  const [alone, setAlone] = useState(false);
  const [ended, setEnded] = useState(false);
  const ends = useRef(0);
  /** Nothing runs while the neck is closed. */
  const stuck = useRef(false);
  const [rest, setRest] = useState(0);
  const onEvent = (event: GlassEvent) => {
    answer(event, tell);
    if ('rest' in event) {
      ends.current = event.rest > 0 ? Date.now() + 1000 * event.rest : 0;
      setRest(event.rest);
      if (event.what !== 'tick') keep({ at: event.rest > 0 ? Date.now() : 0 }, true);
    }
    if (event.what === 'stuck' || event.what === 'freed' || event.what === 'stands') stuck.current = event.what === 'stuck';
    if (event.what === 'lifted') setEnded(false);
    if (event.what === 'stuck' || (event.what === 'chink' && !ends.current)) setTimes((before) => before + 1);
    if (event.what === 'strewn' || event.what === 'leans') joined.current = true;
    if (event.what === 'done') {
      ends.current = 0;
      setRest(0);
      setLine(undefined);
      setEnded(true);
      setAlone(!joined.current);
      joined.current = false;
      keep({ day: dayKey() });
      tell.complete();
    }
    const next = lineFor(event, newest.current);
    if (next) setLine(next);
  };
  const { kept, keep, newest, act, tell, paused, stage, surface } = useToy(game, HOURGLASS, onEvent);

  const running = rest > 0 || kept.at > 0;
  const runs = useHandSound(RUNNING, game);
  const keepsTime = useCallback(() => {
    act(keepTime, Date.now());
    if (ends.current) setRest(Math.max(1, Math.round((ends.current - Date.now()) / 10_000) * 10));
  }, [act]);
  useInterval(keepsTime, running && stage.ready && !paused ? CLOCK_MS : null);
  useInterval(() => runs(stuck.current ? 0 : 0.1), running && stage.ready && !paused && !ended ? HISS_MS : null);
  useEffect(() => {
    if (!paused && stage.ready && running) keepsTime();
  }, [paused, stage.ready, running, keepsTime]);

  useEffect(() => (paused ? undefined : onShake(() => act(knock, Math.random() < 0.5 ? -1 : 1))), [paused, act]);
  // a phone that stands on its head
  useEffect(() => {
    if (paused || !stage.ready) return;
    let [head, times] = [false, 0];
    return onMotion(({ y }) => {
      times = (head ? y > 0.4 : y < -0.7) ? times + 1 : 0;
      if (times < HELD) return;
      head = !head;
      times = 0;
      act(holdPhone, head);
    }, HELD_MS);
  }, [paused, stage.ready, act]);

  const [visited] = useState(() => kept.day !== '' && kept.day !== dayKey() && !kept.at);
  useEffect(() => {
    if (!visited || !stage.ready) return;
    act(showSteps);
    setLine('Somebody has walked up the hill. And not down again.');
  }, [visited, stage.ready, act]);

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept, rest)}
        accessibilityActions={ACTIONS}
        onAccessibilityAction={({ nativeEvent: { actionName } }) => {
          if (actionName === 'knock') act(knock, 1);
          else if (actionName === 'activate') act(tip);
          else act(turnDial, actionName === 'longer' ? 1 : -1);
        }}
      />
      {ended ? (
        <Onward say={endOf(kept, alone)} label="Turn it over" onPress={() => act(tip)} />
      ) : (
        <Line key={times}>{line ?? (running ? undefined : 'Turn the glass over.')}</Line>
      )}
    </Stage>
  );
}
