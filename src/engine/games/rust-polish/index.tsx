import { useCallback, useMemo, useState } from 'react';
import { thingOf } from '../../finished';
import type { OpenGame } from '../../open';
import { useLean } from '../../shared/hand/useLean';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving, useEntering, useLeaving, useRound } from '../../shared/stage/useRounds';
import { type Looks, useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { drawMetal, endMetal, freeMetal, paintMetal } from './art';
import { busyOn, type Place, placeMetal } from './place';
import {
  FIRST,
  helpMetal,
  KEY,
  type Kept,
  leaveMetal,
  type Metal,
  type MetalEvent,
  moveMetal,
  newMetal,
  playMetal,
  restingMetal,
  stepMetal,
  touchMetal,
} from './sim';
import { METAL_SOUNDS, useMetalSounds } from './sounds';
import { againFor, deedFor, labelFor, lineFor, saidFor } from './words';

const HANDS = { down: touchMetal, move: moveMetal, up: leaveMetal, resting: restingMetal };
const toyOf = (round: number) => ({
  sounds: METAL_SOUNDS,
  first: FIRST,
  place: placeMetal,
  busy: busyOn,
  paint: (place: Place, looks: Looks, kept: Kept) => paintMetal(place, looks, { ...kept, round }),
  free: freeMetal,
  make: newMetal,
  step: stepMetal,
  draw: drawMetal,
  end: endMetal,
  hands: HANDS,
});

function hangUp(metal: Metal, next: Metal) {
  'worklet';
  endMetal(metal);
  Object.assign(metal, next);
}

/** What is mirrored moves as the phone leans. */
function lean(metal: Metal, x: number, y: number) {
  'worklet';
  metal.aim = { x, y };
}

/** Rusty things out of a chest. Bright, each works again, and a key falls from it that opens the next drawer. */
export default function RustPolish(game: OpenGame) {
  const [round, setRound] = useRound(game);
  const toy = useMemo(() => toyOf(round), [round]);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const onEvent = (event: MetalEvent) => {
    answer(event);
    if (event.what === 'works') tell.complete(thingOf('rust-polish', round));
    setLine((before) => lineFor(event, newest.current) ?? before);
    setSays((before) => saidFor(event, newest.current) ?? before);
    if (event.what === 'next') next();
  };
  const { kept, newest, keep, place, act, tell, paused, stage, surface } = useToy(game, toy, onEvent);
  const answer = useMetalSounds(game, tell);
  const [before, takeLeave] = useLeaving(stage);
  useLean(
    !paused && stage.ready,
    useCallback((x: number, y: number) => act(lean, x, y), [act]),
  );

  useEntering(round, () => act(hangUp, newMetal(newest.current, place, place.still)));
  const next = () => {
    // the picture that is left shows the key in its lock
    newest.current = { ...newest.current, opened: true };
    takeLeave(() => {
      keep({ ...FIRST, round: round + 1 });
      setRound(round + 1);
      setLine(undefined);
    });
  };

  const { x, y, scale } = place;
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept)}>
        <Spot
          label={kept.done ? againFor(kept) : `${labelFor(kept)} ${deedFor(kept)}`}
          x={x + 54 * scale}
          y={y + 110 * scale}
          width={300 * scale}
          height={380 * scale}
          onActivate={() => act(kept.done ? playMetal : helpMetal)}
        />
        {kept.done && (
          <Spot label="Rub the key" x={x + KEY.x * scale} y={y + KEY.y * scale} width={100 * scale} onActivate={() => act(helpMetal)} />
        )}
      </Surface>
      <Line>{line || (round === 0 && !kept.coat && !kept.done ? 'Rub the rust off.' : undefined)}</Line>
      <Said>{says}</Said>
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}
