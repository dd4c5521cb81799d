/*
 * Puts the washing game on the stage and connects it to React. `useToy` receives the functions
 * that make, step, draw and touch the world; what comes back is `kept`, a saved state from which
 * labels, buttons and the hairdo are worked out. Events from the world go through `onEvent` to
 * sounds, lines and spoken words. The spots on the surface start the same deeds as a finger, by
 * way of `act`. When he is fluffy, `next` stores his hairdo and begins another round.
 */
import { useMemo, useState } from 'react';
import { thingOf } from '../../finished';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving, useEntering, useLeaving, useRound } from '../../shared/stage/useRounds';
import { type Looks, useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawDog, freeDog, paintDog } from './art';
import { helpDog, leaveDog, moveDog, takeShower, touchDog } from './hands';
import { writeDo } from './keep';
import { DOGS } from './looks';
import { ENOUGH, resting, stepDog } from './sim';
import { DOG_SOUNDS, useDogSounds } from './sounds';
import { deedFor, endOf, labelFor, lineFor, saidFor } from './words';
import { busyOn, type DogEvent, FIRST, HOOK, type Kept, newWorld, type Place, placeDog, type World } from './world';

/**
 * Only `paint` depends on the round; the rest is the same for each dog.
 */
const toyOf = (round: number) => ({
  sounds: DOG_SOUNDS,
  first: FIRST,
  place: placeDog,
  busy: busyOn,
  paint: (place: Place, looks: Looks, kept: Kept) => paintDog(round, place, looks, kept),
  free: freeDog,
  make: newWorld,
  step: stepDog,
  draw: drawDog,
  rehearses: 0.2,
  hands: HANDS,
});
/**
 * `toyOf` may name this earlier in the text, because it is read only when the component calls it.
 */
const HANDS = { down: touchDog, move: moveDog, up: leaveDog, resting };

/** The next dog sits in the tub. */
function enterTub(world: World, next: World) {
  'worklet';
  // Copies into the existing object, so whoever holds the world goes on with the same one.
  Object.assign(world, next);
}

/** Eight dogs in a tub. Foam is rubbed into a hat, and when he is dry, the hat has turned into his hair. */
export default function DogWash(game: OpenGame) {
  const [round, setRound] = useRound(game);
  // Memoized so that the toy stays the same object between renders and changes only with the
  // round.
  const toy = useMemo(() => toyOf(round), [round]);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const onEvent = (event: DogEvent) => {
    answer(event);
    // The round counts as complete from this event on, not only when he is fluffy.
    if (event.what === 'wet') tell.complete(thingOf('dog-wash', round));
    // An event without a line of its own leaves the last one standing.
    setLine((before) => lineFor(event, round) ?? before);
    setSays((before) => saidFor(event, round) ?? before);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = useDogSounds(game, tell);
  const [before, takeLeave] = useLeaving(stage);

  useEntering(round, () => act(enterTub, newWorld(newest.current, place, place.still)));

  // Rebuilt from what was kept, and only at the end; until then it is empty. `writeDo` gives one
  // digit from 0 to 5 for each tuft of head, muzzle and ears.
  const hairdo = useMemo(() => (kept.phase === 'fluffy' ? writeDo(newWorld(kept, place, true).tufts) : ''), [kept, place]);
  const next = () =>
    takeLeave(() => {
      // One entry per dog. Rounds go on past the last dog, so with eight of them round 9 replaces
      // the photo at index 1 and carries over the others.
      const photos = DOGS.map((_, n) => (n === round % DOGS.length ? hairdo : (kept.photos[n] ?? '')));
      // Spreading `FIRST` resets everything but the photos and the round.
      keep({ ...FIRST, photos, round: round + 1 });
      setRound(round + 1);
      setLine(undefined);
      tell.play('card-place', { volume: 0.4 });
    });

  // Foam is kept as four numbers per lump, so 40 numbers are 10 lumps.
  const hatted = kept.phase === 'suds' && kept.foam.length / 4 > ENOUGH;
  const untouched = kept.phase === 'suds' && kept.foam.length === 0;
  const { x, y, scale } = place;
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept)}>
        <Spot
          label={`${labelFor(kept)} ${deedFor(kept)}`}
          x={x}
          y={y}
          width={190 * scale}
          disabled={kept.phase === 'shake'}
          onActivate={() => act(helpDog, false)}
        />
        {kept.phase === 'suds' && (
          <Spot
            label="Rub foam into a beard"
            x={x}
            y={y + 118 * scale}
            width={150 * scale}
            height={44 * scale}
            onActivate={() => act(helpDog, true)}
          />
        )}
        {hatted && (
          <Spot
            label="Pick up the shower head"
            x={x + HOOK.x * scale}
            y={y + HOOK.y * scale}
            width={84 * scale}
            onActivate={() => act(takeShower)}
          />
        )}
      </Surface>
      {kept.phase === 'fluffy' && stage.ready ? (
        <Onward key={round} say={endOf(highOf(hairdo))} label="Next dog" icon="arrow-right" onPress={next} />
      ) : (
        <Line>
          {line ||
            (untouched && round === 0 ? 'Rub him.' : hatted && round < 2 ? 'Happy with his hat? Pick up the shower head.' : undefined)}
        </Line>
      )}
      <Said>{says}</Said>
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}

/** How high his hair stands on average, from 0 to 1. */
const highOf = (hairdo: string) => [...hairdo].reduce((sum, digit) => sum + Number(digit), 0) / (5 * Math.max(1, hairdo.length));
