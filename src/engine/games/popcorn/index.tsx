/*
 * Joins the popcorn world to the shared stage and turns its events into words, sounds and results.
 * useToy gets the functions in POPCORN and hands back the kept state, newest and act, through
 * which the screen changes the world. Events arrive in onEvent: many may change the line, 'full'
 * closes the round, and 'bow' marks the film as seen. Then a button replaces the line, and
 * pressing it starts a fresh round.
 */
import { useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useAnotherDay } from '../../shared/stage/useAnotherDay';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawPopcorn, freePopcorn, paintPopcorn } from './art';
import { help, touchDown, touchMove, touchUp } from './hands';
import { COUNTER, type Place, placeKitchen } from './place';
import { enterKitchen, hangPoster, resting, stepPopcorn } from './sim';
import { POPCORN_SOUNDS, usePopcornSounds } from './sounds';
import { endOf, firstLine, labelFor, leftOf, lineFor, saidFor } from './words';
import { FIRST, type Kept, kindOf, newPopcorn, type PopcornEvent } from './world';

const POPCORN = {
  sounds: POPCORN_SOUNDS,
  first: FIRST,
  place: placeKitchen,
  // The bottom reaches past COUNTER + 12, where lost grains lie. With y 500 and scale 0.5 the top
  // is 335.
  busy: ({ y, scale }: Place) => ({ top: y - 330 * scale, bottom: y + (COUNTER + 20) * scale }),
  paint: paintPopcorn,
  free: freePopcorn,
  make: newPopcorn,
  step: stepPopcorn,
  draw: drawPopcorn,
  hands: { down: touchDown, move: touchMove, up: touchUp, resting },
};

/** Kernels in a pot of glass: shaken, heard, poured in time. With a full box the kitchen wall becomes a cinema. */
export default function Popcorn(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [begun, setBegun] = useState(false);
  /** The film has been seen. */
  const [seen, setSeen] = useState(false);

  // Uses constants that are declared further down, so it may only be called once this render has
  // got past them. It reads newest.current because kept belongs to the render that made this
  // function.
  const onEvent = (event: PopcornEvent) => {
    answer(event);
    const { what } = event;
    if (what === 'rattle' || what === 'kernel' || what === 'into-box') setBegun(true);
    if (what === 'rattle' || what === 'pop') return;
    if (what === 'bow') setSeen(true);
    setLine((before) => lineFor(event, newest.current) ?? before);
    setSays((before) => saidFor(event) ?? before);
    if (what !== 'full') return;
    const { round, grains } = newest.current;
    keep({ day: dayKey() });
    setLine(undefined);
    tell.complete();
    // The giant round counts as complete, but gets no score and adds nothing to the kernels
    // popped.
    if (kindOf(round) === 'giant') return;
    const { beside, hard } = leftOf(grains);
    tell.best({ score: beside + hard, lower: true });
    tell.count('kernels popped', [...grains].filter((sign) => '124'.includes(sign)).length);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, POPCORN, onEvent);
  const answer = usePopcornSounds(game, tell);
  // Read at the first render only: a round already finished then offers the next evening at once,
  // while one finished now waits for the bow.
  const [wasDone, setWasDone] = useState(kept.done);

  // a poster says who plays tonight
  useAnotherDay(kept.day, stage.ready && !kept.done, () => act(hangPoster, kept.star));

  const next = () => {
    const fresh: Kept = { ...newest.current, round: kept.round + 1, grains: '', done: false };
    keep(fresh);
    setLine(undefined);
    setSays('');
    setBegun(false);
    setSeen(false);
    setWasDone(false);
    // Made from fresh, since kept here still has the old round.
    act(enterKitchen, newPopcorn(fresh, place, place.still));
  };

  const ends = kept.done && (seen || wasDone);
  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept)}
        accessibilityActions={kept.done ? [] : DEEDS}
        onAccessibilityAction={() => act(help)}
      />
      <Said>{says}</Said>
      {ends ? (
        <Onward key={kept.round} say={endOf(kept)} label="Next evening" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{line ?? (begun ? undefined : firstLine(kept))}</Line>
      )}
    </Stage>
  );
}

const DEEDS = [{ name: 'activate', label: 'Do what comes next: shake, or pour' }];
