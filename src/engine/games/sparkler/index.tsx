import { useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useAnotherDay } from '../../shared/stage/useAnotherDay';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawLake, freeLake, paintLake } from './art';
import { leaveLake, moveLake, sayGoodNight, sendHand, touchLake } from './hands';
import { bringChild, enterEvening, resting, stepLake } from './sim';
import { SPARKLER_SOUNDS, useSparklerSounds } from './sounds';
import { endOf, firstLine, labelFor, lineFor, saidFor } from './words';
import { FIRST, type Kept, newLake, placeSparkler, type SparklerEvent } from './world';

const SPARKLER = {
  sounds: SPARKLER_SOUNDS,
  first: FIRST,
  place: placeSparkler,
  paint: paintLake,
  free: freeLake,
  make: newLake,
  step: stepLake,
  draw: drawLake,
  rehearses: 0.2,
  hands: { down: touchLake, move: moveLake, up: leaveLake, resting },
};

/** Somebody across the lake writes back what is written here with light. Each evening something else comes over the water. */
export default function Sparkler(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [burning, setBurning] = useState(false);

  const onEvent = (event: SparklerEvent) => {
    answer(event);
    if (event.what === 'burns') return;
    const words = lineFor(event, newest.current);
    if (words !== undefined) setLine(words);
    setSays((before) => saidFor(event) ?? before);
    if (event.what === 'catch') {
      setBurning(true);
      keep({ day: dayKey() });
    }
    if (event.what !== 'burnt') return;
    tell.complete();
    tell.count('sparklers burned');
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, SPARKLER, onEvent);
  const answer = useSparklerSounds(game, tell);

  const next = () => {
    const fresh: Kept = { ...newest.current, evening: kept.evening + 1, over: false, day: dayKey(), gave: false };
    keep(fresh);
    setLine(undefined);
    setSays('');
    setBurning(false);
    act(enterEvening, newLake(fresh, place, place.still));
  };

  // A new day is another evening, and he has brought somebody.
  useAnotherDay(kept.day, stage.ready, () => {
    next();
    act(bringChild);
  });

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept, burning)}
        accessibilityActions={kept.over ? [] : burning ? DEEDS : DEEDS.slice(0, 1)}
        onAccessibilityAction={({ nativeEvent }) => act(nativeEvent.actionName === 'night' ? sayGoodNight : sendHand)}
      />
      <Said>{says}</Said>
      {kept.over ? (
        <Onward key={kept.evening} say={endOf(kept)} label="Next evening" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{line ?? (burning ? undefined : firstLine(kept))}</Line>
      )}
    </Stage>
  );
}

const DEEDS = [
  { name: 'activate', label: 'Hold the sparkler to what comes next, or draw a ring' },
  { name: 'night', label: 'Pinch out the candle' },
];
