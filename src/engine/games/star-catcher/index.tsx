import { useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { useLine } from '../../shared/words/useLine';
import { drawStars, freeStars, paintStars } from './art';
import { beginNight, callStar, HANDS, tipOut } from './hands';
import { busyOf, placeOf } from './place';
import { stepWorld } from './sim';
import { STAR_SOUNDS, useStarSounds } from './sounds';
import { beginning, heard, labelFor, lineFor } from './words';
import { FIRST, type Kept, newWorld, type StarEvent } from './world';

const STAR_CATCHER = {
  sounds: STAR_SOUNDS,
  first: FIRST,
  place: placeOf,
  busy: busyOf,
  paint: paintStars,
  free: freeStars,
  make: newWorld,
  step: stepWorld,
  draw: drawStars,
  hands: HANDS,
};

/** Slide a basket under falling stars. The night gets slower and slower; then they all float back up, as the tune that was caught. */
export default function StarCatcher(game: OpenGame) {
  const [line, say, times] = useLine();
  const [says, setSays] = useState('');
  const onEvent = (event: StarEvent) => {
    const { what, row } = event;
    answer(event);
    if ((what === 'missed' || what === 'last') && row > 2) tell.best({ score: row });
    if (what === 'last') tell.complete();
    if (what === 'sky') keep({ day: dayKey() });
    if (what === 'tune') setSings(true);
    const words = lineFor(event, newest.current);
    if (words) say(words);
    setSays((before) => heard(event) ?? before);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, STAR_CATCHER, onEvent);
  const answer = useStarSounds(tell);
  /** Whether the stars stand in the sky: only then there is a way on. */
  const [sings, setSings] = useState(kept.phase === 'sky');

  const next = () => {
    const { seed, night, row, day, notes } = kept;
    // a tune of another day still hangs there
    const tune = day !== dayKey() ? notes.slice(0, 12) : [];
    const fresh: Kept = { ...FIRST, seed, night: night + 1, row, day, tune };
    keep(fresh);
    say(undefined);
    setSings(false);
    act(beginNight, newWorld(fresh, place));
  };
  const { phase } = kept;
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept)}>
        {phase !== 'sky' && (
          <Spot
            label={phase === 'full' ? 'Tip the basket' : 'Catch the next star'}
            x={place.width / 2}
            y={place.ground - place.radius}
            width={2 * place.radius}
            onActivate={() => act(phase === 'full' ? tipOut : callStar)}
          />
        )}
      </Surface>
      {phase === 'sky' && sings ? (
        <Onward key={kept.night} label="Next night" onPress={next} />
      ) : (
        <Line key={times}>{line ?? beginning(kept)}</Line>
      )}
      <Said>{says}</Said>
    </Stage>
  );
}
