import { useEffect, useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import type { Room } from '../../shared/stage/room';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { drawSyrup, freeSyrup, paintSyrup } from './art';
import { FIGURES } from './figures';
import { holdIt, leaveSyrup, moveSyrup, stirIt, touchSyrup } from './hands';
import { resting, stepSyrup } from './sim';
import { answer, SWIRL_SOUNDS } from './sounds';
import { FIRST, type Kept, middleOf, newSyrup, SOMEBODY, type SwirlEvent } from './syrup';
import { BEGIN, ending, FORGOTTEN, HOLD, labelFor, SOMEONE } from './words';

const FLUID_SWIRL = {
  sounds: SWIRL_SOUNDS,
  first: FIRST,
  paint: paintSyrup,
  free: freeSyrup,
  make: (kept: Kept, room: Room) => newSyrup(kept, room, dayKey()),
  step: stepSyrup,
  draw: drawSyrup,
  hands: { down: touchSyrup, move: moveSyrup, up: leaveSyrup, resting },
};

/** The current that is as loud as can be. */
const LOUD = 22_000;
const SPOONS = ['Stir to the right', 'Stir to the left', 'Stir with two fingers'];

/** Three inks in syrup. Stir, then hold still, and time runs back; but what was stirred beyond recognition comes back as something else. */
export default function FluidSwirl(game: OpenGame) {
  const hum = useHandSound('syrup-turn', game);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const onEvent = (event: SwirlEvent) => {
    answer(event, tell);
    if (event.what === 'stirred') hum(Math.min(0.7, event.speed / LOUD));
    if (event.what === 'kept' && kept.returns === 0) setLine(HOLD);
    if (event.what === 'forgets' && kept.found.length < 2) setLine(FORGOTTEN);
    if (event.what === 'turns') setLine(undefined);
    if (event.what !== 'whole') return;
    tell.complete();
    const { current } = before;
    setLine(ending(event.figure, current, current.found.includes(event.figure)));
    setSays(`It has run back: ${FIGURES[event.figure].name}.`);
    before.current = { ...current, ...event.kept };
  };
  const { kept, keep, place, act, tell, stage, surface } = useToy(game, FLUID_SWIRL, onEvent);
  const before = useRef(kept);

  const [somebody] = useState(() => kept.day !== '' && kept.day !== dayKey() && !kept.strokes.length && !place.still);
  useEffect(() => {
    if (stage.ready) keep({ day: dayKey(), ...(somebody && { strokes: [SOMEBODY] }) });
  }, [somebody, keep, stage.ready]);

  const { x, y, unit } = middleOf(place);
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept)}>
        {SPOONS.map((label, way) => (
          <Spot key={label} label={label} x={x + (way - 1) * 0.7 * unit} y={y} width={0.6 * unit} onActivate={() => act(stirIt, way)} />
        ))}
        <Spot label="Hold still" x={x} y={y + 0.9 * unit} width={0.6 * unit} onActivate={() => act(holdIt)} />
      </Surface>
      <Line>{line ?? (somebody ? SOMEONE : kept.returns === 0 && !kept.strokes.length ? BEGIN : undefined)}</Line>
      <Said>{says}</Said>
    </Stage>
  );
}
