/*
 * Puts the jelly world on a stage and turns what it reports into sounds, words, scores and the
 * finish. JELLY_CUBES gathers the functions that make, step, draw and touch the world, and useToy
 * gets it together with onEvent. Accessibility actions go through act to the same touch functions
 * that JELLY_CUBES names for hands. What is shown or said besides the canvas follows from calm,
 * line and says, which onEvent sets.
 */
import { useEffect, useRef, useState } from 'react';
import { useTimers } from '@/kit/time/timers';
import { onShake } from '@/kit/touch/shake';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { drawJelly, freeJelly, paintJelly } from './art';
import { FIRST, HALVES, type JellyEvent, type Kept, MOST, newWorld, type Place, placeJelly } from './cubes';
import { knock, leaveJelly, moveJelly, touchJelly } from './hands';
import { resting, stepJelly } from './sim';
import { answer, JELLY_SOUNDS } from './sounds';
import { labelFor, lineFor, somersaults } from './words';

const JELLY_CUBES = {
  sounds: JELLY_SOUNDS,
  first: FIRST,
  place: placeJelly,
  paint: paintJelly,
  free: freeJelly,
  make: (kept: Kept, place: Place, still: boolean) => newWorld(kept, place, still, 1 + Math.floor(4e9 * Math.random())),
  step: stepJelly,
  draw: drawJelly,
  hands: { down: touchJelly, move: moveJelly, up: leaveJelly, resting },
};

/** As long as a finger presses that nobody sees. */
const PRESS_MS = 700;

const PRESSES = [
  { name: 'activate', label: 'Press the lowest, and let go' },
  { name: 'aside', label: 'Press it a little off-centre' },
];

/** Soft cubes on a plate. Press the lowest, and those on top fly up, turn over and come down again. */
export default function JellyCubes(game: OpenGame) {
  const { after } = useTimers();
  const [calm, setCalm] = useState(true);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const played = useRef(false);

  // Reads tell and newest, which are declared below it, so it must not run before useToy has
  // returned.
  const onEvent = (event: JellyEvent) => {
    answer(event, tell, after);
    if (event.what === 'landed' && event.turns > event.before) tell.best({ score: event.turns });
    const words = lineFor(event, newest.current);
    // A sling without words still stores a string, so the hint for newcomers, which needs line
    // undefined, does not come back.
    if (words || event.what === 'slung') setLine(words ?? '');
    else if (event.what === 'landed') setSays(`${somersaults(event.turns)}.`);
    if (event.what === 'poke') played.current = true;
    if (event.what === 'poke' || event.what === 'calm') setCalm(event.what === 'calm');
    // Completing takes all seven, a calm, and a poke since the last completion. A knock alone does
    // not count, and resetting the ref keeps a second calm from completing again.
    if (event.what !== 'calm' || !played.current || newest.current.cubes < MOST) return;
    played.current = false;
    tell.complete();
  };
  const { kept, newest, place, act, tell, paused, stage, surface } = useToy(game, JELLY_CUBES, onEvent);
  useEffect(() => (paused ? undefined : onShake(() => act(knock))), [paused, act]);

  /** For those who do not see where to press. */
  const press = (aside: number) => {
    // With 0.5 the finger is 39 units right of the middle, a lean of about 0.5: above the 0.12
    // from which the lean, not chance, picks the side. Id -1 ties the let-go to this press.
    act(touchJelly, -1, place.x + aside * HALVES[0] * place.scale, place.y - HALVES[0] * place.scale);
    after(PRESS_MS, () => act(leaveJelly, -1));
  };
  const isNew = kept.leaps === 0 && kept.cubes === FIRST.cubes;
  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept.cubes, calm)}
        accessibilityActions={PRESSES}
        onAccessibilityAction={({ nativeEvent }) => press(nativeEvent.actionName === 'aside' ? 0.5 : 0)}
      />
      <Line>{line ?? (isNew ? 'Press the big cube right down, then let go.' : undefined)}</Line>
      <Said>{says}</Said>
    </Stage>
  );
}
