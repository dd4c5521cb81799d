import { useCallback, useState } from 'react';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { waitingTune } from '../../shared/voice/waiting';
import { Line } from '../../shared/words/Line';
import { drawKalimba, freeKalimba, paintKalimba } from './art';
import { busyOn, placeBody } from './layout';
import { Spots } from './Spots';
import { type KalimbaEvent, leaveKalimba, moveKalimba, newKalimba, pluck, replay, resting, stepKalimba, touchKalimba } from './sim';
import { KALIMBA_SOUNDS, useKalimbaSounds } from './sounds';
import { calledTine, NEW_PLAY, newTalk, type Play } from './talk';

const KALIMBA = {
  sounds: KALIMBA_SOUNDS,
  first: NEW_PLAY,
  place: placeBody,
  busy: busyOn,
  paint: paintKalimba,
  free: freeKalimba,
  make: newKalimba,
  step: stepKalimba,
  draw: drawKalimba,
  hands: { down: touchKalimba, move: moveKalimba, up: leaveKalimba, resting },
};

/**
 * Nine tines that cannot sound wrong together, and somebody in the sound hole who plays as well: the next phrase of an old tune, or an
 * answer to whatever one plays. The last tune is burnt into the wood.
 */
export default function Kalimba(game: OpenGame) {
  const onEvent = (event: KalimbaEvent) => {
    answer(event);
    if (event.what === 'calls') setCalled(event.at);
    if (event.what === 'over') tell.complete(event.item);
  };
  const { kept, place, act, tell, stage, surface } = useToy(game, KALIMBA, onEvent);
  const answer = useKalimbaSounds(game, tell);
  const [called, setCalled] = useState(() => calledTine(newTalk(kept)));

  const onPluck = useCallback((tine: number) => void act(pluck, tine, 0.6), [act]);
  const onReplay = useCallback(() => void act(replay), [act]);

  const { title } = waitingTune(kept);
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready && (
          <Spots place={place} called={called} title={title} burnt={kept.last.length} onPluck={onPluck} onReplay={onReplay} />
        )}
      </Surface>
      <Line>{wordsFor(kept, called, title)}</Line>
    </Stage>
  );
}

function wordsFor({ tune, at, last, stroked, strayed }: Play, called: number | undefined, title: string) {
  const first = tune === 0 && last.length === 0;
  if (called === undefined)
    return at + strayed === 0 && last.length > 0 && !stroked ? 'Stroke along the dots, and it plays again.' : undefined;
  if (first && at === 0) return 'Pluck the golden key, or any other.';
  return first && at === waitingTune({ tune, at }).phrases[1] ? 'Now you.' : title;
}
