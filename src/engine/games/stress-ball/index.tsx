import { useEffect, useRef, useState } from 'react';
import { midnight, timeOn } from '@/kit/time/days';
import { useTimers } from '@/kit/time/timers';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawBall, freeBall, paintBall } from './art';
import { type BallEvent, busyOn, FIRST, placeBall } from './foam';
import { helpBall, leaveBall, moveBall, touchBall, wakeBall } from './hands';
import { newBall, resting, stepBall } from './sim';
import { answer, BALL_SOUNDS } from './sounds';
import { deedsFor, labelFor, lineFor, morningOf, saidFor } from './words';

const BALL = {
  sounds: BALL_SOUNDS,
  first: FIRST,
  place: placeBall,
  busy: busyOn,
  paint: paintBall,
  free: freeBall,
  make: newBall,
  step: stepBall,
  draw: drawBall,
  hands: { down: touchBall, move: moveBall, up: leaveBall, resting },
};

/** He is a night light: nobody wants to look at a button until morning. */
const OFFERED_MS = 14_000;

/** Six o'clock, in minutes. */
const MORNING = 360;
const morningAfter = (now: Date) => {
  const today = timeOn(now, MORNING);
  return (today > now ? today : timeOn(midnight(now, 1), MORNING)).getTime();
};

/**
 * Squeezed for long enough, a ball of foam cools down, yawns, and falls asleep: then he is the moon, and each squeeze a star over him.
 * On other mornings something else is the matter.
 */
export default function StressBall(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [offers, setOffers] = useState(0);
  const startled = useRef(false);
  const { after, clear } = useTimers();
  const offer = () => {
    clear();
    setOffers((now) => now || Date.now());
    after(OFFERED_MS, () => setOffers(0));
  };

  const onEvent = (event: BallEvent) => {
    answer(event, newest.current.heat, tell);
    const words = lineFor(event, event.what === 'hic' && startled.current);
    if (words !== undefined) setLine(words);
    const said = saidFor(event);
    if (said) setSays(said);
    if (event.what === 'startled') startled.current = true;
    if (event.what === 'hic') startled.current = false;
    if (event.what === 'wakes') setOffers(0);
    if (event.what === 'mumbles') offer();
    if (event.what !== 'sleeps') return;
    keep({ wakesAt: morningAfter(new Date()) });
    tell.complete();
    offer();
  };
  const { kept, newest, keep, act, tell, stage, surface } = useToy(game, BALL, onEvent);
  const { ready } = stage;
  const wake = () => void act(wakeBall);
  useEffect(() => {
    // He has slept through: who comes in the morning finds him waking.
    if (ready && newest.current.asleep && Date.now() > newest.current.wakesAt) act(wakeBall);
  }, [ready, newest, act]);

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept)}
        accessibilityActions={deedsFor(kept)}
        onAccessibilityAction={() => (kept.asleep ? wake() : act(helpBall))}
      />
      <Said>{says}</Said>
      {kept.asleep ? (
        offers > 0 && (
          <Onward key={offers} say={kept.stars.length > 0 ? 'The stars are your doing.' : undefined} label="Good morning" onPress={wake} />
        )
      ) : (
        <Line>{line ?? (kept.heat > 0.9 * FIRST.heat || kept.round > 0 ? morningOf(kept.round) : undefined)}</Line>
      )}
    </Stage>
  );
}
