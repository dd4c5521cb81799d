import { useMemo, useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useAnotherDay } from '../../shared/stage/useAnotherDay';
import { Leaving, useEntering, useLeaving, useRound } from '../../shared/stage/useRounds';
import { type Looks, useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawGarden, freeGarden, paintGarden } from './art';
import { sendOne } from './company';
import { touchDown, touchMove, touchUp } from './hands';
import { type Place, placeGarden } from './place';
import { enterGarden, leaveMoon, resting, stepGarden } from './sim';
import { BUBBLE_SOUNDS, useBubbleSounds } from './sounds';
import { endOf, firstLine, labelFor, lineFor, saidFor } from './words';
import { type BubbleEvent, FIRST, type Kept, newGarden } from './world';

const toyOf = (round: number) => ({
  sounds: BUBBLE_SOUNDS,
  first: FIRST,
  place: placeGarden,
  paint: (place: Place, looks: Looks, kept: Kept) => paintGarden(place, looks, { ...kept, round }),
  free: freeGarden,
  make: newGarden,
  step: stepGarden,
  draw: drawGarden,
  rehearses: 0.3,
  hands: HANDS,
});
const HANDS = { down: touchDown, move: touchMove, up: touchUp, resting };

/** A bubble is led through the garden and over the wall, where it becomes the moon. Each visit has another air, wand or skin. */
export default function BubbleBlower(game: OpenGame) {
  const [round, setRound] = useRound(game);
  const toy = useMemo(() => toyOf(round), [round]);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [blown, setBlown] = useState(false);
  const first = useRef(true);
  /** The moon is up, and can be looked at. */
  const [stands, setStands] = useState(false);

  const onEvent = (event: BubbleEvent) => {
    answer(event);
    const { what } = event;
    if (what === 'breath') return;
    const words = lineFor(event, newest.current, first.current);
    if (words) {
      setLine(words);
      if (what === 'born') first.current = false;
    }
    if (what === 'born' && event.size > 0.25) setBlown(true);
    setSays((before) => saidFor(event) ?? before);
    if (what === 'flown' && event.seconds >= 5) tell.best({ score: Math.round(event.seconds) });
    if (what === 'stands') setStands(true);
    if (what !== 'over') return;
    keep({ day: dayKey() });
    tell.complete();
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = useBubbleSounds(game, tell);
  const [wasOver, setWasOver] = useState(kept.over);
  const [before, takeLeave] = useLeaving(stage);

  // yesterday's bubble still stands there, pale
  useAnotherDay(kept.day, stage.ready && !kept.over, () => act(leaveMoon));
  useEntering(round, () => act(enterGarden, newGarden(newest.current, place, place.still)));

  const next = () =>
    takeLeave(() => {
      keep({ round: round + 1, over: false, sock: false });
      setRound(round + 1);
      setLine(undefined);
      setSays('');
      setBlown(false);
      setStands(false);
      setWasOver(false);
    });

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept)}
        accessibilityActions={kept.over ? [] : DEEDS}
        onAccessibilityAction={() => act(sendOne)}
      />
      <Said>{says}</Said>
      {kept.over && stage.ready && (stands || wasOver) ? (
        <Onward key={round} say={endOf(kept)} label="Next visit" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{kept.over ? undefined : (line ?? (blown ? undefined : firstLine(kept)))}</Line>
      )}
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}

const DEEDS = [{ name: 'activate', label: 'Blow a bubble, and lead it over the wall' }];
