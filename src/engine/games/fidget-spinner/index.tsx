import { useState } from 'react';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { freeSpinners, paintSpinners } from './art';
import { drawSpinners } from './draw';
import { flickAll, HANDS, stopAll } from './hands';
import { beginAnew, setNext, stepSpinners } from './sim';
import { SPINNER_SOUNDS, useSpinnerSounds } from './sounds';
import { busyOn, FIRST, newWorld, placeSpinner, SIZES, type SpinnerEvent, WAITING } from './spinners';
import { beginningOf, heardFor, labelFor, lineFor } from './words';

const FIDGET_SPINNER = {
  sounds: SPINNER_SOUNDS,
  first: FIRST,
  place: placeSpinner,
  busy: busyOn,
  paint: paintSpinners,
  free: freeSpinners,
  make: newWorld,
  step: stepSpinners,
  draw: drawSpinners,
  hands: HANDS,
};

/** Up to five spinners on one axle. When all have come to rest, their arms are the petals of a flower, and somebody comes to sit in it. */
export default function FidgetSpinner(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [heard, setHeard] = useState('');
  const [flowers, setFlowers] = useState(false);
  const onEvent = (event: SpinnerEvent) => {
    answer(event);
    if (event.what === 'rest' && event.seconds >= 3) tell.best({ score: Math.round(event.seconds) });
    if (event.what === 'all') tell.complete();
    if (event.what === 'flower' || event.what === 'touched') setFlowers(event.what === 'flower');
    setLine((before) => lineFor(event, newest.current) ?? before);
    setHeard((before) => heardFor(event) ?? before);
  };
  const { kept, newest, place, act, tell, paused, stage, surface } = useToy(game, FIDGET_SPINNER, onEvent);
  const answer = useSpinnerSounds(game, tell, paused);

  const { x, y, scale } = place;
  const at = (right: number, down: number, width: number) => ({ x: x + right * scale, y: y + down * scale, width: width * scale });
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        <Spot label={`${labelFor(kept)}. Flick`} {...at(0, -110, 340)} height={170 * scale} onActivate={() => act(flickAll)} />
        <Spot label="Let them come to rest" {...at(0, 30, 110)} onActivate={() => act(stopAll)} />
        {kept.speeds.length < SIZES.length && (
          <Spot label="Set the next one on top" {...at(WAITING.x, WAITING.y, 112)} onActivate={() => act(setNext)} />
        )}
      </Surface>
      {flowers ? (
        <Onward
          label="Five other spinners"
          onPress={() => {
            setFlowers(false);
            setLine(undefined);
            act(beginAnew);
          }}
        />
      ) : (
        <Line>{line ?? beginningOf(kept)}</Line>
      )}
      <Said>{heard}</Said>
    </Stage>
  );
}
