import { useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawWorld, freeArt, paintArt } from './art';
import { begin, HANDS, shoot } from './hands';
import { busyOn, type Place, placeOf } from './place';
import { stepWorld } from './sim';
import { answer, BRICK_SOUNDS } from './sounds';
import { wallOf } from './walls';
import { beginning, DRAG, describe, hello, KNOCK, result, runLine, yours } from './words';
import { type BrickEvent, bricksOf, FIRST, type Kept, newWorld } from './world';

const BRICK_BREAKER = {
  sounds: BRICK_SOUNDS,
  first: FIRST,
  place: placeOf,
  busy: busyOn,
  paint: paintArt,
  free: freeArt,
  make: (kept: Kept, place: Place) => newWorld(kept, wallOf(kept.wall), place),
  step: stepWorld,
  draw: drawWorld,
  hands: HANDS,
  rehearses: 1,
};

const ACTIONS = [
  { name: 'activate', label: 'Shoot straight up' },
  { name: 'left', label: 'Shoot to the left' },
  { name: 'right', label: 'Shoot to the right' },
];
const SIDES: Record<string, number> = { activate: 0, left: -1, right: 1 };
/** A run from which on it is worth a word. */
const MANY = 8;

/** A ball, a wall of clay with a way in, and a house that is built of what came down. */
export default function BrickBreaker(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  /** The best run of this wall. */
  const best = useRef(0);
  const onEvent = (event: BrickEvent) => {
    answer(event, tell);
    const { most, wall } = newest.current;
    switch (event.what) {
      case 'bat':
        return setLine((now) => (now === DRAG ? undefined : now));
      case 'yours':
        return setSays(yours(leftOf(newest.current)));
      case 'run':
        best.current = Math.max(best.current, event.run);
        if (event.run >= MANY) setLine(runLine(event.run));
        if (event.run <= most) return;
        keep({ most: event.run }, true);
        return tell.best({ score: event.run });
      case 'down':
        setLine(undefined);
        keep({ day: dayKey() }, true);
        return tell.complete();
      case 'stands':
        return setStands(true);
      case 'comes':
        return setLine(beginning(wallOf(wall).kind, wall));
    }
  };
  const { kept, keep, newest, place, act, tell, stage, surface } = useToy(game, BRICK_BREAKER, onEvent);
  const [stands, setStands] = useState(kept.over);
  /** On another day there is still a light on, and the house waits for a knock. */
  const [sleeps, setSleeps] = useState(() => kept.over && kept.day !== dayKey());
  const wall = wallOf(kept.wall);
  const [first] = useState(kept.wall);

  const leftOf = ({ wall: nth, gone }: Kept) => bricksOf(wallOf(nth), place).bricks.length - gone.length;
  const next = () => {
    const nth = newest.current.wall + 1;
    const following = wallOf(nth);
    const { bricks, cords } = bricksOf(following, place);
    keep({ wall: nth, gone: [], over: false });
    best.current = 0;
    setStands(false);
    setSleeps(false);
    act(begin, following.kind, bricks, cords);
  };
  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={describe(kept, leftOf(kept), wall.kind)}
        accessibilityActions={stands ? (sleeps ? [{ name: 'activate', label: 'Knock' }] : []) : ACTIONS}
        onAccessibilityAction={({ nativeEvent }) => {
          if (sleeps) next();
          else if (!stands) act(shoot, SIDES[nativeEvent.actionName] ?? 0);
        }}
        onTouchEnd={sleeps ? next : undefined}
      />
      <Said>{says}</Said>
      {stands && !sleeps ? (
        <Onward say={result(kept, best.current)} label="Next wall" onPress={next} />
      ) : (
        <Line>{sleeps ? KNOCK : (line ?? (kept.wall === first ? hello(wall.kind, kept) : undefined))}</Line>
      )}
    </Stage>
  );
}
