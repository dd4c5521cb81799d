/*
 * Puts the game on the stage: one block per round, its words, its sounds and the way on to the
 * next. `useToy` gets the functions that paint, step and draw the ice, and hands back what is kept
 * and the running state. Events from the ice come to `onEvent`, which plays sounds, reports what
 * was freed and changes the words. When the thing is free, `next` keeps a fresh block and raises
 * the round, which brings a new toy and new ice.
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
import { drawIce, drawKeptIce, endIce, freeIce, paintIce } from './art';
import { blockOf, freedOf, numberOf } from './blocks';
import { FIRST, type Ice, type IceEvent, type Kept } from './ice';
import { busyOn, type Place, placeIce } from './place';
import { helpIce, liftIce, moveIce, newIce, restingIce, stepIce, touchIce } from './sim';
import { ICE_SOUNDS, useIceSounds } from './sounds';
import { deedFor, endOf, labelFor, lineFor, saidFor, startOf } from './words';

const HANDS = { down: touchIce, move: moveIce, up: liftIce, resting: restingIce };
const toyOf = (round: number) => ({
  sounds: ICE_SOUNDS,
  first: FIRST,
  place: placeIce,
  busy: busyOn,
  // The round on the screen wins over the one in `kept`, so the picture belongs to the toy it is
  // painted for.
  paint: (place: Place, looks: Looks, kept: Kept) => paintIce(place, looks, { ...kept, round }),
  free: freeIce,
  make: newIce,
  step: stepIce,
  draw: drawIce,
  drawKept: drawKeptIce,
  end: endIce,
  hands: HANDS,
});

/**
 * Refills the same object instead of replacing it, so whoever holds it sees the new block.
 * `endIce` has to come first, while the old fields are still there.
 */
function setDown(ice: Ice, next: Ice) {
  'worklet';
  endIce(ice);
  Object.assign(ice, next);
}

/** Warm hands on a block of ice. What was in it floats on what they have melted, and does what it was made for. */
export default function IceMelt(game: OpenGame) {
  const [round, setRound] = useRound(game);
  // A new toy only with a new round; any other render gets the same one.
  const toy = useMemo(() => toyOf(round), [round]);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const onEvent = (event: IceEvent) => {
    // `answer`, `tell` and `newest` are declared further down, so this may run only after the
    // render has got past them, never during it.
    answer(event);
    if (event.what === 'does') tell.complete(thingOf('ice-melt', numberOf(newest.current)));
    // Most events have no words of their own; then the last ones stay.
    setLine((before) => lineFor(event, newest.current) ?? before);
    setSays((before) => saidFor(event, newest.current) ?? before);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = useIceSounds(game, tell, blockOf(kept));
  const [before, takeLeave] = useLeaving(stage);

  useEntering(round, () => act(setDown, newIce(newest.current, place, place.still)));
  const next = () =>
    takeLeave(() => {
      // The set keeps a block from counting twice. Without a list, round 2 gives 0 and 1 from
      // `freedOf` and 2 from `numberOf`, and from here on there is a list.
      const freed = [...new Set([...freedOf(kept), numberOf(kept)])];
      // `FIRST` clears the ice, cracks and marks of the old block; only the round and the list go
      // on.
      keep({ ...FIRST, round: round + 1, freed });
      setRound(round + 1);
      setLine(undefined);
      tell.play('ice-knock-0', { rate: 0.8, volume: 0.4 });
    });

  const { x, y, scale } = place;
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept)}>
        <Spot
          label={`${labelFor(kept)} ${deedFor(kept)}`}
          x={x}
          y={y - (kept.free ? 20 : 90) * scale}
          width={270 * scale}
          height={(kept.free ? 180 : 290) * scale}
          onActivate={() => act(helpIce)}
        />
      </Surface>
      {kept.free && stage.ready ? (
        <Onward key={round} say={endOf(kept)} label="Next block" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{line || startOf(kept)}</Line>
      )}
      <Said>{says}</Said>
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}
