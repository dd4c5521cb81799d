import { useCallback, useEffect, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import { useInterval } from '@/kit/time/timers';
import { onShake } from '@/kit/touch/shake';
import type { OpenGame } from '../../open';
import { useLean } from '../../shared/hand/useLean';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { freeBouncy, paintBouncy } from './art';
import { drawBouncy } from './draw';
import { leaveBouncy, moveBouncy, tipOut, tossSome, touchBouncy } from './hands';
import { reachIn } from './paw';
import { type BouncyEvent, boxOf, busyOn, FIRST, newBouncy, ROOMS } from './room';
import { leanBouncy, openCrack, resting, stepBouncy } from './sim';
import { answer, BOUNCY_SOUNDS, hint } from './sounds';
import { beginningOf, labelFor, lineFor } from './words';

const BOUNCY_BALLS = {
  sounds: BOUNCY_SOUNDS,
  first: FIRST,
  place: boxOf,
  busy: busyOn,
  paint: paintBouncy,
  free: freeBouncy,
  make: newBouncy,
  step: stepBouncy,
  draw: drawBouncy,
  hands: { down: touchBouncy, move: moveBouncy, up: leaveBouncy, resting },
};

/** So long an open way waits for a hand that finds it. */
const FOUND_MS = 9000;
/** And so long until somebody on the other side has found it. */
const REACHES_MS = 5200;
const HINT_MS = 2600;

const ACTIONS = [
  { name: 'activate', label: 'Throw all of them up' },
  { name: 'on', label: 'Next room' },
];

/** Rubber balls in a box. When the last one has stopped pattering there is a way out, and each room behind it has another floor. */
export default function BouncyBalls(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [waits, setWaits] = useState(false);
  const onEvent = (event: BouncyEvent) => {
    answer(event, tell);
    const { what } = event;
    if (what === 'still' && newest.current.open) tell.complete();
    if (what === 'room') keep({ day: dayKey() });
    if (what === 'grasp' || what === 'pull' || what === 'room') {
      setWaits(false);
      setPeeks(false);
    }
    const next = lineFor(event, newest.current);
    if (next) setLine(next);
  };
  const { kept, keep, newest, act, tell, paused, stage, surface } = useToy(game, BOUNCY_BALLS, onEvent);
  useLean(
    !paused && stage.ready,
    useCallback((x: number) => act(leanBouncy, 0.5 * x), [act]),
  );
  useEffect(() => (paused ? undefined : onShake(() => act(tossSome))), [paused, act]);

  // who comes back another day hears the next room already
  const [peeks, setPeeks] = useState(() => kept.day !== '' && kept.day !== dayKey());
  useEffect(() => {
    if (peeks && stage.ready) act(openCrack);
  }, [peeks, stage.ready, act]);
  useInterval(() => hint(kept.round + 1, tell), peeks && stage.ready && !paused ? HINT_MS : null);

  useEffect(() => {
    if (!kept.open) return setWaits(false);
    const timers = [setTimeout(() => act(reachIn), REACHES_MS), setTimeout(() => setWaits(true), FOUND_MS)];
    return () => timers.forEach(clearTimeout);
  }, [kept.open, act]);

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept)}
        accessibilityActions={kept.open ? ACTIONS : ACTIONS.slice(0, 1)}
        onAccessibilityAction={({ nativeEvent }) => act(nativeEvent.actionName === 'on' ? tipOut : tossSome)}
      />
      {waits && kept.open ? (
        <Onward
          label={ROOMS[kept.round % ROOMS.length] === 'bath' ? 'Pull the plug' : 'Next room'}
          onPress={() => {
            setWaits(false);
            act(tipOut);
          }}
        />
      ) : (
        <Line>{line ?? beginningOf(kept)}</Line>
      )}
    </Stage>
  );
}
