import { useMemo, useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import type { Room } from '../../shared/stage/room';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { enterRound, Leaving, useEntering, useLeaving, useRound } from '../../shared/stage/useRounds';
import { type Looks, useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawKeptYard, drawYard, freeYard, paintYard } from './art';
import { kindOf } from './houses';
import { type Place, placeYard, SILL } from './place';
import { help, leaveYard, moveYard, resting, stepYard, touchYard } from './sim';
import { SNOW_SOUNDS, useSnowSounds } from './sounds';
import { beginsWith, describe, endingOf, lineFor, saidOf } from './words';
import { FIRST, type Kept, makeYard, type SnowEvent } from './yard';

const HANDS = { down: touchYard, move: moveYard, up: leaveYard, resting };
/** Only the cat knows a path that winds so much. */
const WINDS = 96;

/** The path of this house in the same window. */
const pathOf = (place: Place, round: number): Place => ({ ...place, bend: kindOf(round) === 'tracks' ? WINDS : place.bend });

/** Each house has a path and walls of its own. */
const toyOf = (round: number) => ({
  sounds: SNOW_SOUNDS,
  first: FIRST,
  place: (room: Room) => placeYard(room),
  busy: ({ gate, scale }: Place) => ({ top: SILL * scale, bottom: gate * scale }),
  paint: (place: Place, looks: Looks) => paintYard(pathOf(place, round), looks, round),
  free: freeYard,
  make: (kept: Kept, place: Place) => makeYard(kept, pathOf(place, round), dayKey()),
  step: stepYard,
  draw: drawYard,
  drawKept: drawKeptYard,
  hands: HANDS,
});

/** A gate, a door, and all that snow between them; behind the door somebody puts the kettle on. */
export default function SnowShovel(game: OpenGame) {
  const [round, setRound] = useRound(game);
  const toy = useMemo(() => toyOf(round), [round]);
  const told = useRef(new Set<string>());
  const onEvent = (event: SnowEvent) => {
    answer(event);
    const { what } = event;
    if (what === 'opens') {
      keep({ done: true, lane: event.lane, man: event.man, day: dayKey() });
      tell.complete();
      setLine(undefined);
    }
    if (what === 'stands') setStands(true);
    if (what === 'metres') setSays(saidOf(event.share));
    const words = lineFor(event);
    if (!words || told.current.has(what)) return;
    told.current.add(what);
    setLine(words);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = useSnowSounds(game, tell);
  const firstLine = (now: Kept) => beginsWith(now, now.day !== '' && now.day !== dayKey());
  const [line, setLine] = useState(() => firstLine(kept));
  const [says, setSays] = useState('');
  const [stands, setStands] = useState(kept.done);
  const [before, takeLeave] = useLeaving(stage);

  useEntering(round, () => act(enterRound, makeYard(newest.current, pathOf(place, round), dayKey())));
  const next = () =>
    takeLeave(() => {
      const { lane, man, day } = newest.current;
      keep({ ...FIRST, round: round + 1, lane, man, day });
      setRound(round + 1);
      setStands(false);
      setSays('');
      setLine(firstLine(newest.current));
    });

  const { width, scale, gate } = place;
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={describe(kept)}>
        {!kept.done && (
          <Spot
            label={kindOf(round) === 'wet' ? 'Roll a ball of snow' : 'Clear the next metres of the path'}
            x={width / 2}
            y={((SILL + gate) / 2) * scale}
            width={width - 40}
            height={(gate - SILL - 30) * scale}
            onActivate={() => act(help)}
          />
        )}
      </Surface>
      {stands && stage.ready ? (
        <Onward key={round} say={endingOf(kept)} label="Next house" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{line}</Line>
      )}
      <Said>{kept.done ? `The door opens. ${endingOf(kept)}` : says}</Said>
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}
