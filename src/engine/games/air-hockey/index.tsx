import { useEffect, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawWorld, freeArt, paintArt } from './art';
import { ask, begin, HANDS, practise, shoot } from './hands';
import { busyOn, placeOf } from './place';
import { tableOf } from './rounds';
import { stepWorld } from './sim';
import { AIR, answer, HOCKEY_SOUNDS } from './sounds';
import { DRAG, describe, hello, meet, offerAlone, offTheRim, practisedLine, result, SOFTLY, watches } from './words';
import { FIRST, GOALS, type HockeyEvent, newWorld } from './world';

const HOCKEY = {
  sounds: HOCKEY_SOUNDS,
  first: FIRST,
  place: placeOf,
  busy: busyOn,
  paint: paintArt,
  free: freeArt,
  make: newWorld,
  step: stepWorld,
  draw: drawWorld,
  hands: HANDS,
  rehearses: 0.6,
};

const ACTIONS = [
  { name: 'activate', label: 'Shoot straight' },
  { name: 'left', label: 'Shoot at the left corner' },
  { name: 'right', label: 'Shoot at the right corner' },
  { name: 'alone', label: 'Play alone, or together again' },
];
const SIDES: Record<string, number> = { activate: 0, left: -1, right: 1 };

/** A puck on air, and five rivals, each with a habit. What the puck drew on its way into the goals are the stars of the evening. */
export default function AirHockey(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const follow = useHandSound(AIR, game);
  const onEvent = (event: HockeyEvent) => {
    answer(event, tell);
    const { score, liked, day, beaten, won, begun, table, practised } = newest.current;
    switch (event.what) {
      case 'glides':
        return follow(0.04 + (0.3 * event.speed) / 1000);
      case 'mallet':
        if (!begun) keep({ begun: true });
        return setLine((now) => (now === DRAG ? undefined : now));
      case 'yours':
        return setSays('The puck is yours.');
      case 'goal': {
        setSays(`${event.mine ? 'Goal for you.' : 'Goal against you.'} ${score[0]} to ${score[1]}.`);
        const x = event.kept.ways?.at(-1)?.at(-1)?.x ?? 0;
        const today = dayKey();
        if (event.mine) {
          const [left, right] = day === today ? liked : [0, 0];
          keep({ day: today, liked: x < 0 ? [left + 1, right] : [left, right + 1] }, true);
          if (event.rims > 1) setLine(offTheRim(event.rims));
        } else if (score[0] === 0 && score[1] === 3) {
          setLine(offerAlone(table));
        }
        return;
      }
      case 'dozes':
        return setLine(SOFTLY);
      case 'sits':
        return setLine(watches(table));
      case 'returns':
        return setLine(undefined);
      case 'over': {
        setLine(undefined);
        tell.complete();
        if (score[0] > score[1]) {
          keep({ beaten: [...new Set([...beaten, ...table.them])], won: won + table.them.length, practised: 0 }, true);
          tell.best({ score: won + table.them.length });
        } else {
          keep({ practised: 0 }, true);
        }
        return;
      }
      case 'stands':
        return setStands(true);
      case 'comes':
        return setLine(practised ? practisedLine(table, practised) : meet(table));
    }
  };
  const { kept, keep, newest, act, tell, stage, surface } = useToy(game, HOCKEY, onEvent);
  const [stands, setStands] = useState(() => Math.max(...kept.score) >= GOALS);
  const [first] = useState(kept.round);

  useEffect(() => {
    if (!stage.ready) return;
    const { day, liked, score, table } = newest.current;
    const [left, right] = liked;
    if (day === '' || day === dayKey() || left + right === 0) return;
    const side = left > right ? -1 : 1;
    keep({ day: dayKey(), liked: [0, 0], practised: side });
    if (Math.max(...score) >= GOALS) return;
    act(practise, side);
    setLine(practisedLine(table, side));
  }, [stage.ready, newest, keep, act]);

  const next = () => {
    const { round, beaten, practised } = newest.current;
    const table = tableOf({ round: round + 1, beaten });
    keep({ round: round + 1, table, score: [0, 0], ways: [] });
    setStands(false);
    act(begin, table, practised);
  };
  const play = (name: string) => {
    if (stands) return;
    if (name === 'alone') act(ask);
    else act(shoot, SIDES[name] ?? 0);
  };
  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={describe(kept, stands)}
        accessibilityActions={stands ? [] : ACTIONS}
        onAccessibilityAction={({ nativeEvent }) => play(nativeEvent.actionName)}
      />
      <Said>{says}</Said>
      {stands ? (
        <Onward say={result(kept)} label="Next match" onPress={next} />
      ) : (
        <Line>{line ?? (kept.round === first ? hello(kept) : undefined)}</Line>
      )}
    </Stage>
  );
}
