import { useMemo, useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { enterRound, Leaving, useEntering, useLeaving, useRound } from '../../shared/stage/useRounds';
import { type Looks, useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawLawn, freeLawn, paintLawn } from './art';
import { kindOf } from './gardens';
import { LAWN } from './looks';
import { openLawn } from './rows';
import { down, move, mowRow, resting, step, up } from './sim';
import { LAWN_SOUNDS, useLawnSounds } from './sounds';
import { beginsWith, describe, endingOf, lineFor } from './words';
import { copiedFrom, FIRST, type Kept, type LawnEvent, type Place, placeLawn } from './world';

const HANDS = { down, move, up, resting };

/** Each garden has a village of its own around it. */
const toyOf = (round: number) => ({
  sounds: LAWN_SOUNDS,
  first: FIRST,
  place: placeLawn,
  busy: ({ y, scale }: Place) => ({ top: y - (LAWN.height / 2) * scale, bottom: y + (LAWN.height / 2) * scale }),
  paint: (place: Place, looks: Looks, kept: Kept) => paintLawn(place, looks, kept, round),
  free: freeLawn,
  make: openLawn,
  step,
  draw: drawLawn,
  hands: HANDS,
});

/** Tall grass, a red mower, and somebody in the way. From above one sees how it was mown, and what the neighbours made of it. */
export default function LawnMower(game: OpenGame) {
  const [round, setRound] = useRound(game);
  const toy = useMemo(() => toyOf(round), [round]);
  const told = useRef(new Set<string>());
  const onEvent = (event: LawnEvent) => {
    answer(event);
    const { what } = event;
    if (what === 'clean') {
      const today = dayKey();
      // what neighbours see today they copy tomorrow
      keep({ done: true, flown: event.flown, copied: copiedFrom(newest.current, today), pattern: event.kept.path, day: today });
      tell.complete();
      setLine(undefined);
    }
    if (what === 'risen') setStands(true);
    if (what === 'path') setLine((now) => (now === beginsWith(FIRST) ? undefined : now));
    const words = lineFor(event);
    if (!words || told.current.has(what)) return;
    told.current.add(what);
    setLine(words);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = useLawnSounds(game, tell, kindOf(round));
  const [line, setLine] = useState(() => beginsWith(kept));
  const [stands, setStands] = useState(kept.done);
  const [before, takeLeave] = useLeaving(stage);

  useEntering(round, () => act(enterRound, openLawn(newest.current, place)));
  const next = () =>
    takeLeave(() => {
      const { pattern, day, copied } = newest.current;
      keep({ ...FIRST, round: round + 1, pattern, day, copied });
      setRound(round + 1);
      setStands(false);
      setLine(beginsWith(newest.current));
    });

  const copied = copiedFrom(kept, dayKey()).length > 0;
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={describe(kept)}>
        {!kept.done && (
          <Spot
            label="Mow the next rows"
            x={place.x}
            y={place.y}
            width={LAWN.width * place.scale}
            height={LAWN.height * place.scale}
            onActivate={() => act(mowRow)}
          />
        )}
      </Surface>
      {stands && stage.ready ? (
        <Onward key={round} say={endingOf(kept, copied)} label="Next garden" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{line}</Line>
      )}
      <Said>{kept.done ? `The lawn is mown. ${endingOf(kept, copied)}` : ''}</Said>
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}
