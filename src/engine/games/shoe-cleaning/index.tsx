import { useMemo, useState } from 'react';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving, useEntering, useLeaving } from '../../shared/stage/useRounds';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawShoe, freeShoe, paintShoe } from './art';
import {
  busyOn,
  FIRST,
  helpShoe,
  leaveShoe,
  moveShoe,
  newWorld,
  placeShoe,
  resting,
  type ShoeEvent,
  stepShoe,
  touchShoe,
  type World,
} from './sim';
import { SHOE_SOUNDS, useShoeSounds } from './sounds';
import { deedFor, endOf, labelFor, lineFor, saidFor } from './words';

const HANDS = { down: touchShoe, move: moveShoe, up: leaveShoe, resting };
const toyOf = () => ({
  sounds: SHOE_SOUNDS,
  first: FIRST,
  place: placeShoe,
  busy: busyOn,
  paint: paintShoe,
  free: freeShoe,
  make: newWorld,
  step: stepShoe,
  draw: drawShoe,
  hands: HANDS,
});

function putOn(world: World, next: World) {
  'worklet';
  Object.assign(world, next);
}

/** Muddy sneakers, whose dirt tells where they have been. White, the pair goes into its box, and the box onto the shelf. */
export default function ShoeCleaning(game: OpenGame) {
  const [round, setRound] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each pair has been somewhere else, and its mud is painted anew
  const toy = useMemo(toyOf, [round]);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const onEvent = (event: ShoeEvent) => {
    answer(event);
    setLine((before) => lineFor(event, newest.current) ?? before);
    setSays((before) => saidFor(event) ?? before);
    if (event.what === 'next') {
      keep({ shoe: newest.current.shoe + 1, coat: '', mud: [] });
      act(putOn, newWorld(newest.current, place, place.still));
    }
    if (event.what !== 'lid') return;
    tell.complete();
    setLidded(true);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = useShoeSounds(game, tell);
  const [lidded, setLidded] = useState(kept.shoe === 3);
  const [before, takeLeave] = useLeaving(stage);

  useEntering(round, () => act(putOn, newWorld(newest.current, place, place.still)));
  const next = () =>
    takeLeave(() => {
      keep({ ...FIRST, pair: kept.pair + 1 });
      setRound(round + 1);
      setLidded(false);
      setLine(undefined);
      tell.play('cloth-lift', { volume: 0.35 });
    });

  const { x, y, scale } = place;
  const untouched = kept.pair === 0 && kept.shoe === 0 && kept.coat === '';
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept)}>
        <Spot
          label={kept.shoe < 3 ? `${labelFor(kept)} ${deedFor(kept)}` : labelFor(kept)}
          x={x}
          y={y}
          width={340 * scale}
          height={200 * scale}
          disabled={kept.shoe === 3}
          onActivate={() => act(helpShoe)}
        />
      </Surface>
      {kept.shoe === 3 && stage.ready && lidded ? (
        <Onward key={round} say={endOf(kept)} label="Next pair" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{line || (untouched ? 'Scrub in small circles.' : undefined)}</Line>
      )}
      <Said>{says}</Said>
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}
