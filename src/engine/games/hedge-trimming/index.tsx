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
import { drawHedge, drawKeptHedge, freeHedge, paintHedge } from './art';
import { kindOf, shapeOf } from './pots';
import { down, help, move, resting, shelve, step, up } from './sim';
import { answer, HEDGE_SOUNDS } from './sounds';
import { beginsWith, describe, endingOf, lineFor } from './words';
import { FIRST, type HedgeEvent, type Kept, openHedge, type Place, placeHedge, STANDING, wildAmong } from './world';

const HANDS = { down, move, up, resting };

/** Each pot has a string and a shelf of its own to paint. */
const toyOf = (round: number) => ({
  sounds: HEDGE_SOUNDS,
  first: FIRST,
  place: placeHedge,
  busy: ({ y, scale }: Place) => ({ top: y - 400 * scale, bottom: y + 44 * scale }),
  paint: (place: Place, looks: Looks, kept: Kept) => paintHedge(place, looks, kept, round),
  free: freeHedge,
  make: (kept: Kept, place: Place) => openHedge(kept, place, dayKey()),
  step,
  draw: drawHedge,
  drawKept: drawKeptHedge,
  hands: HANDS,
});

/** A bush that hides its shape, shears, and a shelf of trees that sprout overnight. */
export default function HedgeTrimming(game: OpenGame) {
  const [round, setRound] = useRound(game);
  const toy = useMemo(() => toyOf(round), [round]);
  const told = useRef(new Set<string>());
  const onEvent = (event: HedgeEvent) => {
    answer(event, tell);
    const { what } = event;
    const { done, days } = newest.current;
    if (what === 'clean') {
      // whoever leaves now finds it standing there
      keep({ phase: 'done', cut: '' });
      tell.complete();
      setLine(undefined);
    }
    if (what === 'stands') setStands(true);
    if (what === 'shelved') next();
    if (what === 'neat') {
      const nth = Math.max(0, done.length - STANDING) + event.nth;
      keep({ days: done.map((_, n) => (n === nth ? dayKey() : (days[n] ?? ''))) });
      // after the last one, what this pot asks for
      setLine(firstLine(newest.current));
    }
    const words = lineFor(event);
    if (!words || (told.current.has(what) && what !== 'turns')) return;
    told.current.add(what);
    setLine(words);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const firstLine = (now: Kept) => beginsWith(now, wildAmong(now, dayKey()).includes(true));
  const [line, setLine] = useState(() => firstLine(kept));
  const [stands, setStands] = useState(kept.phase === 'done');
  const [before, takeLeave] = useLeaving(stage);

  useEntering(round, () => act(enterRound, openHedge(newest.current, place, dayKey())));
  const next = () =>
    takeLeave(() => {
      const { done, days } = newest.current;
      keep({ ...FIRST, round: round + 1, done: [...done, shapeOf(round)].slice(-24), days: [...days, dayKey()].slice(-24) });
      setRound(round + 1);
      setLine(firstLine(newest.current));
    });
  const leave = () => {
    setStands(false);
    setLine(undefined);
    act(shelve);
  };

  const { x, y, scale } = place;
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={describe(kept)}>
        {kept.phase !== 'done' && (
          <Spot
            label={kindOf(round) === 'young' ? 'Lead a shoot along the string' : 'Cut what is left, from above'}
            x={x}
            y={y - 200 * scale}
            width={260 * scale}
            height={330 * scale}
            onActivate={() => act(help)}
          />
        )}
      </Surface>
      {stands && stage.ready ? (
        <Onward key={round} say={endingOf(kept)} label="Next pot" icon="arrow-right" onPress={leave} />
      ) : (
        <Line>{line}</Line>
      )}
      <Said>{kept.phase === 'done' ? `It is finished. ${endingOf(kept)}` : ''}</Said>
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}
