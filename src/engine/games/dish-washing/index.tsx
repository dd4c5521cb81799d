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
import { drawDish, freeDish, paintDish } from './art';
import { busyOn, placeDish } from './place';
import { type DishEvent, FIRST, helpDish, leaveDish, moveDish, newWorld, resting, stepDish, touchDish, type World } from './sim';
import { DISH_SOUNDS, useDishSounds } from './sounds';
import { deedFor, foundFor, labelFor, lineFor, saidFor, wantsFor } from './words';

const HANDS = { down: touchDish, move: moveDish, up: leaveDish, resting };
const toyOf = () => ({
  sounds: DISH_SOUNDS,
  first: FIRST,
  place: placeDish,
  busy: busyOn,
  paint: paintDish,
  free: freeDish,
  make: newWorld,
  step: stepDish,
  draw: drawDish,
  hands: HANDS,
});

function fill(world: World, next: World) {
  'worklet';
  Object.assign(world, next);
}

/** A stack of painted plates and a burnt pan. Clean, they are a row of pictures, and each has its note; then the plug is pulled. */
export default function DishWashing(game: OpenGame) {
  const [stack, setStack] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each stack has china of its own, which is painted anew
  const toy = useMemo(toyOf, [stack]);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [stands, setStands] = useState(false);
  const onEvent = (event: DishEvent) => {
    answer(event);
    if (event.what === 'empty') {
      tell.complete();
      setStands(true);
    }
    setLine((before) => lineFor(event, newest.current) ?? before);
    setSays((before) => saidFor(event) ?? before);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = useDishSounds(game, tell);
  const [before, takeLeave] = useLeaving(stage);

  useEntering(stack, () => act(fill, newWorld(newest.current, place, place.still)));
  const next = () =>
    takeLeave(() => {
      keep({ ...FIRST, stack: kept.stack + 1 });
      setStack(stack + 1);
      setStands(false);
      setLine(undefined);
      tell.play('china-knock', { rate: 0.8, volume: 0.4 });
    });

  const { x, y, scale } = place;
  const [opened] = useState(kept.empty);
  const untouched = kept.stack === 0 && kept.at === 0 && kept.soil === '';
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept)}>
        <Spot
          label={`${labelFor(kept)} ${kept.empty ? '' : deedFor(kept)}`.trim()}
          x={x}
          y={y}
          width={280 * scale}
          height={230 * scale}
          disabled={kept.empty}
          onActivate={() => act(helpDish)}
        />
      </Surface>
      {kept.empty && stage.ready && (stands || opened) ? (
        <Onward key={stack} say={foundFor(kept)} label="Next stack" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{(line ?? (untouched ? 'Rub the plate.' : wantsFor(kept))) || undefined}</Line>
      )}
      <Said>{says}</Said>
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}
