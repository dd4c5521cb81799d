/*
 * Runs one dig after another. The round picks what is painted and heard, and `useToy` joins
 * simulation, drawing and touches to this component. Events come back through `onEvent`, which
 * plays sounds, marks the thing as complete and changes the words. Once `kept.runs` is set and the
 * stage is ready, a button leads on: the kept state goes back to `FIRST` with the next round, and
 * a new world is laid into the old one.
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
import { drawDig, drawKeptDig, endDig, freeDig, paintDig } from './art';
import { digAt } from './digs';
import { busyOn, layDig, type Place } from './places';
import { helpDig, leaveDig, moveDig, restingDig, stepDig, touchDig } from './sim';
import { DIG_SOUNDS, useDigSounds } from './sounds';
import { deedFor, endOf, labelFor, lineFor, saidFor } from './words';
import { type DigEvent, FIRST, type Kept, newWorld, type World } from './world';

const HANDS = { down: touchDig, move: moveDig, up: leaveDig, resting: restingDig };
const toyOf = (round: number) => ({
  sounds: DIG_SOUNDS,
  first: FIRST,
  place: layDig,
  busy: busyOn,
  // `round` comes last, so it wins over the one in `kept`.
  paint: (place: Place, looks: Looks, kept: Kept) => paintDig(place, looks, { ...kept, round }),
  free: freeDig,
  make: newWorld,
  step: stepDig,
  draw: drawDig,
  drawKept: drawKeptDig,
  end: endDig,
  hands: HANDS,
});

/**
 * The old world is ended first, while it still has its own fields; then the new ones are copied
 * over them. The object stays the same, so whoever holds it finds the new dig there.
 */
function layDown(world: World, next: World) {
  'worklet';
  endDig(world);
  Object.assign(world, next);
}

/** Twelve vessels under sand. Flicked, a clean one turns by one painted figure at a time, and the figures run. */
export default function DustOff(game: OpenGame) {
  const [round, setRound] = useRound(game);
  const toy = useMemo(() => toyOf(round), [round]);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  // This reads `answer`, `tell` and `newest`, which are declared further down. It may only be
  // called once they are set, so not while `useToy` itself is still running.
  const onEvent = (event: DigEvent) => {
    answer(event);
    if (event.what === 'runs') tell.complete(thingOf('dust-off', round));
    // An event without words leaves the earlier line standing, which is why `next` has to clear
    // it.
    setLine((before) => lineFor(event, newest.current) ?? before);
    setSays((before) => saidFor(event, newest.current) ?? before);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = useDigSounds(game, tell, digAt(round).frieze);
  const [before, takeLeave] = useLeaving(stage);

  useEntering(round, () => act(layDown, newWorld(newest.current, place, place.still)));
  const next = () =>
    takeLeave(() => {
      keep({ ...FIRST, round: round + 1 });
      setRound(round + 1);
      setLine(undefined);
      tell.play('sand-slide-1', { volume: 0.35 });
    });

  const { tray, stand } = place;
  const label = `${labelFor(kept)} ${deedFor(kept)}`;
  const help = () => act(helpDig);
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept)}>
        {kept.free ? (
          <Spot label={label} x={stand.x} y={stand.y - 170 * stand.scale} width={260 * stand.scale} onActivate={help} />
        ) : (
          <Spot
            label={label}
            x={tray.x + tray.width / 2}
            y={tray.y + tray.height / 2}
            width={tray.width}
            height={tray.height}
            onActivate={help}
          />
        )}
      </Surface>
      {kept.runs && stage.ready ? (
        <Onward key={round} say={endOf(kept)} label="Next dig" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{line || (round === 0 && !kept.sand && !kept.free ? 'Brush the sand aside.' : undefined)}</Line>
      )}
      <Said>{says}</Said>
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}
