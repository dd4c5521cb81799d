import { useEffect, useState } from 'react';
import { onShake } from '@/kit/touch/shake';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { drawBowl, freeBowl, paintBowl } from './art';
import { Below } from './Below';
import { BOWL, busyAround, NEXT_X, placeBowl, SCALES } from './bowl';
import { dropAt, emptyOut, leaveBowl, moveOver, shake, swap, touchBowl } from './hands';
import { resting, stepBowl } from './sim';
import { answer, FRUIT_SOUNDS } from './sounds';
import { hintFor, kilosIn, nameOf, SPOTS, saidOf, under, verdictOn } from './speak';
import { EMPTY, type FruitEvent, newWorld } from './world';

const FRUIT_MERGE = {
  sounds: FRUIT_SOUNDS,
  first: { ...EMPTY, seed: 1 + Math.floor(4e9 * Math.random()) },
  place: placeBowl,
  busy: busyAround,
  paint: paintBowl,
  free: freeBowl,
  make: newWorld,
  step: stepBowl,
  draw: drawBowl,
  hands: { down: touchBowl, move: moveOver, up: leaveBowl, resting },
};

/** Fruit falls into a glass bowl, and two alike become the next larger one. A full bowl is weighed, and boiled down to jam. */
export default function FruitMerge(game: OpenGame) {
  const [says, setSays] = useState('');
  const [room, setRoom] = useState(false);

  const onEvent = (event: FruitEvent) => {
    answer(event, tell);
    if (event.what === 'weighed') {
      tell.complete();
      tell.best({ score: Math.round(10 * event.kilos) / 10 });
    }
    if (event.what === 'weight') setWeight(event.kilos);
    if (event.what === 'room' || event.what === 'drop') setRoom(event.what === 'room');
    setSays((now) => saidOf(event) ?? now);
  };
  const { kept, place, act, tell, paused, stage, surface } = useToy(game, FRUIT_MERGE, onEvent);
  const [weight, setWeight] = useState(() => kilosIn(kept));
  useEffect(() => (paused ? undefined : onShake(() => act(shake))), [paused, act]);

  const { x, y, scale } = place;
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready && !kept.full && (
          <>
            {SPOTS.map((spot) => (
              <Spot
                key={spot.name}
                label={`${spot.name}: drop the ${nameOf(kept.hand)} ${under(kept, spot.x)}`}
                x={x + spot.x * scale}
                y={y + (BOWL.rim / 2) * scale}
                width={66 * scale}
                height={-BOWL.rim * scale}
                onActivate={() => act(dropAt, spot.x)}
              />
            ))}
            <Spot
              label={`Take the ${nameOf(kept.next)} instead of the ${nameOf(kept.hand)}`}
              x={x + NEXT_X * scale}
              y={y + (SCALES.height / 2) * scale}
              width={64 * scale}
              onActivate={() => act(swap)}
            />
            <Spot
              label="Shake the bowl"
              x={x}
              y={y + (SCALES.height / 2) * scale}
              width={100 * scale}
              height={40 * scale}
              onActivate={() => act(shake)}
            />
          </>
        )}
      </Surface>
      {stage.ready && (
        <Below
          place={place}
          dark={game.dark}
          weight={weight}
          verdict={kept.full ? verdictOn(weight, kept) : undefined}
          onEmpty={() => act(emptyOut)}
        />
      )}
      <Line>{room ? 'There is room again.' : hintFor(kept)}</Line>
      <Said>{says}</Said>
    </Stage>
  );
}
