import { useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawBubbles, freeBubbles, paintBubbles } from './art';
import { busyOn, type Place, placeOf } from './ceiling';
import { hungBefore, roundOf } from './chandeliers';
import { begin, down, move, playBest, resting, stepWorld, swapBalls, up } from './sim';
import { answer, BUBBLE_SOUNDS } from './sounds';
import { AIM, beginning, DUSTY, describe, fellLine, MINE, result } from './words';
import { type BubbleEvent, FIRST, hungFrom, type Kept, newWorld } from './world';

/** On another day the first ball is grey with dust. */
const isDusty = ({ day, over, kind }: Kept) => day !== '' && day !== dayKey() && !over && kind !== 'soap';
/** What hangs, for somebody new as well. */
function roundIn({ nth, kind, hanging, queue, more }: Kept) {
  const all = roundOf(nth);
  return hanging.length ? [{ kind, hanging, queue }, ...all.slice(all.length - more)] : all;
}

const BUBBLE_BURST = {
  sounds: BUBBLE_SOUNDS,
  first: FIRST,
  place: placeOf,
  busy: busyOn,
  paint: paintBubbles,
  free: freeBubbles,
  make: (kept: Kept, place: Place) => newWorld(roundIn(kept), kept, isDusty(kept) ? 1 : 0, place),
  step: stepWorld,
  draw: drawBubbles,
  hands: { down, move, up, resting },
  rehearses: 1,
};

const ACTIONS = [
  { name: 'activate', label: 'Shoot where most comes down' },
  { name: 'swap', label: 'Change the ball' },
];
const BLOWS = [{ name: 'activate', label: 'Blow a soap bubble' }];
/** So many at once are worth a word. */
const MANY = 8;

/** Chandeliers of glass that hang by a thread. Whatever came down hangs as light in the end. */
export default function BubbleBurst(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  /** The most that one ball brought down of this chandelier. */
  const best = useRef(0);
  const onEvent = (event: BubbleEvent) => {
    answer(event, tell);
    const { most, hanging } = newest.current;
    switch (event.what) {
      case 'shot':
        keep({ day: dayKey() }, true);
        return setDusty(false);
      case 'rests':
        return setSays(describe(newest.current.kind, newest.current));
      case 'clean':
        return setDusty(false);
      case 'fell':
        best.current = Math.max(best.current, event.count);
        if (event.count >= MANY) setLine(fellLine(event.count));
        if (event.count <= most) return;
        keep({ most: event.count }, true);
        return tell.best({ score: event.count });
      case 'bare':
        setLine(undefined);
        keep(newest.current.kind === 'hang' ? { over: true, mine: hanging } : { over: true, hanging: hanging.map(() => -1) });
        return tell.complete();
      case 'comes':
        // Whoever has only nibbled at the last one hears what it hangs by.
        if (best.current > 0 && best.current < MANY) setLine(beginning('glass'));
        return;
      case 'stands':
        return setStands(true);
    }
  };
  const { kept, keep, newest, act, tell, stage, surface } = useToy(game, BUBBLE_BURST, onEvent);
  const [stands, setStands] = useState(kept.over && kept.kind === 'hang');
  const [dusty, setDusty] = useState(() => isDusty(kept));
  const [first] = useState(kept.nth);
  const [now] = roundIn(kept);

  const next = () => {
    const { nth, mine } = newest.current;
    const round = mine.length ? [hungBefore(mine)] : roundOf(nth + 1);
    const [{ kind, hanging, queue }] = round;
    // One's own comes in between, and takes nobody's place.
    keep({ nth: mine.length ? nth : nth + 1, kind, hanging, queue, more: round.length - 1, fallen: [], over: false, mine: [] });
    best.current = 0;
    setStands(false);
    setLine(mine.length ? MINE : beginning(kind));
    act(
      begin,
      kind,
      round.map((one) => ({ hung: hungFrom(one.hanging), queue: [...one.queue] })),
    );
  };
  // Whoever comes back to soap, or to soft glass, has to hear again what is different about it.
  const rule = now.kind !== 'glass' && kept.nth === first && !kept.over ? beginning(now.kind) : undefined;
  const hello = dusty ? DUSTY : kept.nth || kept.hanging.length ? rule : AIM;
  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={describe(now.kind, { over: kept.over, hanging: now.hanging, queue: now.queue })}
        accessibilityActions={kept.over ? [] : now.kind === 'soap' ? BLOWS : ACTIONS}
        onAccessibilityAction={({ nativeEvent }) => {
          if (kept.over) return;
          act(nativeEvent.actionName === 'swap' ? swapBalls : playBest);
        }}
      />
      <Said>{says}</Said>
      {stands ? (
        <Onward say={result(kept.kind, best.current)} label={kept.kind === 'hang' ? 'Bring it down' : 'Next chandelier'} onPress={next} />
      ) : (
        <Line>{line ?? hello}</Line>
      )}
    </Stage>
  );
}
