/*
 * Shows one pool at a time and leads on to the next. The round number picks the layout and the toy
 * handed to useToy, which gives back the saved state, the stage and act for changing the world.
 * Events from the pool return through onEvent and become sounds, words, scores and the sign that
 * the way onward may appear. On a change of round the save is replaced first, and an effect then
 * fills the running world anew.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { counted } from '@/kit/numbers/counted';
import { thingOf } from '../../finished';
import type { OpenGame } from '../../open';
import type { Room } from '../../shared/stage/room';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving, useLeaving, useRound } from '../../shared/stage/useRounds';
import { type Looks, useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawPool, freePool, paintPool } from './art';
import { busyAt, layPool } from './places';
import { poolAt } from './pools';
import { helpPool, leavePool, movePool, openPool, resting, stepPool, touchPool } from './sim';
import { POOL_SOUNDS, usePoolSounds } from './sounds';
import { leftOf, lineFor, saidFor, sayOf } from './words';
import { FIRST, type Kept, type PoolEvent, type World } from './world';

const HANDS = { down: touchPool, move: movePool, up: leavePool, resting };

/**
 * Binds the round into the functions that need a layout. The place handed on is the bare room, so
 * each of them lays out the pool itself with the same round.
 */
const toyOf = (round: number) => ({
  sounds: POOL_SOUNDS,
  first: FIRST,
  place: (room: Room) => room,
  busy: (room: Room) => busyAt(layPool(room, round)),
  paint: (room: Room, looks: Looks) => paintPool(layPool(room, round), looks, round),
  free: freePool,
  make: (kept: Kept, room: Room) => openPool(kept, layPool(room, round)),
  step: stepPool,
  draw: drawPool,
  hands: HANDS,
});

/**
 * Overwrites the fields of the world in place, so whoever holds this object sees the new pool.
 */
function enter(world: World, next: World) {
  'worklet';
  Object.assign(world, next);
}

/** Twelve pools in autumn. A slow net gets the leaves, and who swims in the clear water bends its light. */
export default function PoolSkimming(game: OpenGame) {
  const [round, setRound] = useRound(game);
  const toy = useMemo(() => toyOf(round), [round]);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [stands, setStands] = useState(false);
  // Uses answer, tell and newest, which are declared further down, so it must not be called before
  // this render has passed them.
  const onEvent = (event: PoolEvent) => {
    answer(event);
    if (event.what === 'lift' && event.count > 0) tell.best({ score: event.count });
    if (event.what === 'clear') tell.complete(thingOf('pool-skimming', round));
    if (event.what === 'stands') setStands(true);
    // An event without words of its own leaves the last line standing.
    setLine((before) => lineFor(event) ?? before);
    setSays((before) => saidFor(event, newest.current) ?? before);
  };
  const { kept, newest, keep, place: room, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = usePoolSounds(game, tell);
  // Holds the value from the first render: whether the pool was already clear on opening. Then the
  // way onward need not wait for the 'stands' event.
  const [opened] = useState(kept.clear);
  const [before, takeLeave] = useLeaving(stage);
  const place = useMemo(() => layPool(room, round), [room, round]);
  const pool = poolAt(round);

  const entered = useRef(round);
  useEffect(() => {
    // Skips the first run, and also a mere change of the room's size, which gives a new place but
    // must not open the pool afresh.
    if (entered.current === round) return;
    entered.current = round;
    act(enter, openPool(newest.current, place));
  }, [round, place, act, newest]);
  const next = () =>
    takeLeave(() => {
      // Only the most so far is carried over; everything else starts from FIRST, with the round
      // one higher.
      keep({ ...FIRST, most: kept.most, round: round + 1 });
      setRound(round + 1);
      setStands(false);
      setLine(undefined);
      tell.play('whoosh', { volume: 0.25 });
    });

  // With no leaves saved yet, the pool's own number is used.
  const left = kept.lies.length ? leftOf(kept) : pool.leaves;
  const label = kept.clear ? 'A pool with clear water' : `A pool with ${counted(left, 'leaf', 'leaves')}`;
  const { x, y, width, height } = place.pool;
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={label}>
        <Spot
          label={kept.clear ? label : 'Lead the net to where most leaves are, and lift it'}
          x={x + width / 2}
          y={y + height / 2}
          width={width}
          height={height}
          disabled={kept.clear}
          onActivate={() => act(helpPool)}
        />
      </Surface>
      {kept.clear && stage.ready && (stands || (opened && round === entered.current)) ? (
        <Onward key={round} say={sayOf(pool)} label="Next pool" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{line || (kept.lies.length || kept.clear ? undefined : pool.begins)}</Line>
      )}
      <Said>{says}</Said>
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}
