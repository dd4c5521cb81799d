/*
 * Joins the balloon world to the stage, its sounds, its words and what is kept between visits.
 * toyOf hands the painting, stepping and touching to useToy, which reports back through onEvent;
 * there each event may sound, change the line or the spoken text, or be kept. A 'full' wall is
 * kept as done, which brings up the button for the next one, and `next` then raises the round and
 * clears the old wall.
 */
import { useMemo, useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useAnotherDay } from '../../shared/stage/useAnotherDay';
import { Leaving, useEntering, useLeaving, useRound } from '../../shared/stage/useRounds';
import { type Looks, useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { hang } from './album';
import { drawKeptWall, drawWall, endWall, enterWall, freeWall, paintWall } from './art';
import { burstNext, sighNext, touchDown, touchMove, touchUp } from './hands';
import { type Place, placeWall } from './place';
import { resting, stepWall } from './sim';
import { answer, BALLOON_SOUNDS } from './sounds';
import { askOf, drawnOn, endOf, firstLine, labelFor, lineFor, saidFor } from './words';
import { type BalloonEvent, FIRST, type Kept, kindOf, leaveOld, newWall } from './world';

/**
 * Made anew for each round, because `paint` closes over it. The round comes last in the spread, so
 * it wins over the one in `kept`.
 */
const toyOf = (round: number) => ({
  sounds: BALLOON_SOUNDS,
  first: FIRST,
  place: placeWall,
  busy: ({ top, floor }: Place) => ({ top, bottom: floor }),
  paint: (place: Place, looks: Looks, kept: Kept) => paintWall(place, looks, { ...kept, round }),
  free: freeWall,
  make: newWall,
  step: stepWall,
  draw: drawWall,
  drawKept: drawKeptWall,
  end: endWall,
  hands: HANDS,
});
const IN_VAIN = 3;
const HANDS = { down: touchDown, move: touchMove, up: touchUp, resting };

/** Powder from burst balloons colours a wall, and a drawing in wax comes out of it. Each wall has another kind of balloon. */
export default function BalloonPop(game: OpenGame) {
  const [round, setRound] = useRound(game);
  const toy = useMemo(() => toyOf(round), [round]);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [burst, setBurst] = useState(false);
  const popped = useRef(0);
  /** Touches that did nothing; after a few it is said again what the hand does here. */
  const shied = useRef(0);
  // Serves as the key of the line: raising it mounts the line afresh, even when the words are the
  // same as before.
  const [times, setTimes] = useState(0);
  const breath = useHandSound('paint-runs', game);

  // Uses `keep`, `tell` and `newest`, which exist only once useToy below has returned, so it must
  // not be called with such an event during that call.
  const onEvent = (event: BalloonEvent) => {
    // Leaves before anything else is asked about the event. A size of 0.6 gives the breath 0.6.
    if (event.what === 'blows') return breath(0.3 + 0.5 * event.size);
    answer(event, tell);
    if (event.what === 'burst') {
      popped.current++;
      setBurst(true);
    }
    if (event.what === 'changed') keep({ day: dayKey() }, true);
    // The count goes up only for 'shied', as the right side is not reached otherwise; the 3rd, 6th
    // and 9th touch in vain repeat the request.
    if (event.what === 'shied' && ++shied.current % IN_VAIN === 0) {
      setLine(askOf(newest.current.round));
      setTimes((before) => before + 1);
    }
    // An event without words of its own gives nothing here, and the line before it stays.
    setLine((before) => lineFor(event) ?? before);
    setSays((before) => saidFor(event) ?? before);
    if (event.what !== 'full') return;
    const { current } = newest;
    const painted = kindOf(current.round) !== 'ceiling';
    // A ceiling adds no picture to the album: `painted` is then false, and spreading false adds no
    // field.
    keep({ done: true, day: dayKey(), ...(painted && { album: hang(current) }) });
    tell.complete(painted ? drawnOn(current.round) : undefined);
    tell.count('balloons popped', popped.current);
    popped.current = 0;
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const [before, takeLeave] = useLeaving(stage);

  // one of yesterday's has stayed
  useAnotherDay(kept.day, stage.ready && !kept.done, () => act(leaveOld));
  // The new wall is built from the newest kept state, so the round raised in `next` has to be kept
  // by then.
  useEntering(round, () => act(enterWall, newWall(newest.current, place, place.still)));

  const next = () =>
    takeLeave(() => {
      // Kept and state are raised together, or the wall that is painted and the one that is played
      // would differ. Clearing the line and `burst` lets the first line show again.
      keep({ round: round + 1, marks: [], dogs: [], done: false });
      setRound(round + 1);
      setLine(undefined);
      setBurst(false);
    });

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept, place)}
        accessibilityActions={kept.done ? [] : DEEDS}
        onAccessibilityAction={({ nativeEvent }) => act(nativeEvent.actionName === 'sigh' ? sighNext : burstNext)}
      />
      <Said>{says}</Said>
      {kept.done && stage.ready ? (
        <Onward key={round} say={endOf(kept)} label="Next wall" icon="arrow-right" onPress={next} />
      ) : (
        <Line key={times}>{line ?? (burst ? undefined : firstLine(kept))}</Line>
      )}
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}

/**
 * Only the name 'sigh' is asked for above; any other name bursts the next one.
 */
const DEEDS = [
  { name: 'activate', label: 'Burst a balloon' },
  { name: 'sigh', label: 'Let the air out of one, without a bang' },
];
