import { useMemo, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawTank, freeTank, paintTank } from './art';
import { busyAt, type Place, placeTank } from './looks';
import { helpTank, leaveTank, moveTank, resting, stepTank, touchTank } from './sim';
import { TANK_SOUNDS, useTankSounds } from './sounds';
import { beginsWith, labelFor, lineFor, saidFor, sayAfter } from './words';
import { asOfToday, FIRST, greenAgain, type Kept, newWorld, type TankEvent, type World } from './world';

const HANDS = { down: touchTank, move: moveTank, up: leaveTank, resting };
/** Days that go by at once for those who would like to go on. */
const LATER = 4;

const toyOn = (today: string) => ({
  sounds: TANK_SOUNDS,
  first: FIRST,
  place: placeTank,
  busy: busyAt,
  paint: paintTank,
  free: freeTank,
  make: (kept: Kept, place: Place, still: boolean) => newWorld(kept, place, still, today),
  step: stepTank,
  draw: drawTank,
  hands: HANDS,
});

/** Days go by: it grows green around those who live there. */
function letGrow(world: World, next: World) {
  'worklet';
  const { life, time } = world;
  Object.assign(world, next, { life, time, murk: 0, days: 0 });
}

/** A green bowl and a goldfish. What comes off the glass is its supper, and each time the glass is clear, somebody moves in. */
export default function FishTankClean(game: OpenGame) {
  const [today] = useState(() => dayKey());
  const toy = useMemo(() => toyOn(today), [today]);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [stands, setStands] = useState(false);
  const onEvent = (event: TankEvent) => {
    answer(event);
    if (event.what === 'clear') tell.complete();
    if (event.what === 'stands') setStands(true);
    setLine((before) => lineFor(event) ?? before);
    setSays((before) => saidFor(event) ?? before);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = useTankSounds(game, tell);
  const now = asOfToday(kept, today);
  const [opened] = useState(now.clear);

  const later = () => {
    const next = greenAgain(newest.current, LATER);
    keep(next);
    setStands(false);
    setLine(undefined);
    act(letGrow, newWorld(next, place, place.still, today));
    tell.play('whoosh', { rate: 0.6, volume: 0.2 });
  };

  const { x, y, scale } = place;
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(now)}>
        <Spot
          label={now.clear ? labelFor(now) : 'Clean where it is greenest'}
          x={x}
          y={y}
          width={300 * scale}
          height={260 * scale}
          disabled={now.clear}
          onActivate={() => act(helpTank)}
        />
      </Surface>
      {now.clear && stage.ready && (stands || opened) ? (
        <Onward key={now.cleaned} say={sayAfter(now.cleaned)} label="Next week" icon="arrow-right" onPress={later} />
      ) : (
        <Line>{line || beginsWith(now)}</Line>
      )}
      <Said>{says}</Said>
    </Stage>
  );
}
