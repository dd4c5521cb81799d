import { useCallback, useEffect, useRef, useState } from 'react';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import { useTimers } from '@/kit/time/timers';
import type { OpenGame } from '../../open';
import { useHeardAtOnce } from '../../shared/rest/useHeardAtOnce';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { drawKalimba, freeKalimba, paintKalimba } from './art';
import { placeBody } from './layout';
import { Spots } from './Spots';
import {
  burn,
  call,
  type KalimbaEvent,
  leaveKalimba,
  moveKalimba,
  newKalimba,
  playDot,
  pluck,
  resting,
  stepKalimba,
  touchKalimba,
} from './sim';
import { KALIMBA_SOUNDS, useKalimbaSounds } from './sounds';
import { useTunes } from './useTunes';

const HANDS = { down: touchKalimba, move: moveKalimba, up: leaveKalimba, resting };
/** Milliseconds from note to note where no finger sets the pace. */
const PACE = 380;

/** Nine tines that cannot sound wrong together. Old tunes wait, note by note; the last one is burnt into the wood. */
export default function Kalimba(game: OpenGame) {
  const area = useArea();
  const { dark, host } = game;
  const { paused, complete, ...tell } = useGame(game);
  const tunes = useTunes(game, complete);
  const { play, called, soon, title, line } = tunes;
  const answer = useKalimbaSounds(game, tell);
  useSounds(KALIMBA_SOUNDS);

  const [place] = useState(() => placeBody(game, area)); // in a window of another size a game opens anew
  const art = useArt(
    useCallback((size: PlayArea) => paintKalimba(dark, place, size), [dark, place]),
    freeKalimba,
  );

  const onEvent = (event: KalimbaEvent) => {
    answer(event);
    if (event.what === 'burnt') tunes.onBurnt();
    if (event.what !== 'pluck') return;
    if (event.by === 'dot') tunes.onStroke();
    else tunes.onNote(event.at, event.by === 'sweep');
  };
  const make = () => newKalimba(place, host.reduce_motion, play.last);
  const hands = useHeardAtOnce(HANDS, onEvent);
  const { act, picture, gesture } = useRestingScene(make, stepKalimba, drawKalimba, hands, { art, paused, onEvent });

  useEffect(() => {
    act(call, called, soon);
  }, [called, soon, act]);

  const inWood = useRef(play.last);
  useEffect(() => {
    if (inWood.current === play.last) return;
    inWood.current = play.last;
    act(burn, play.last);
  }, [play.last, act]);

  const timers = useTimers();
  const onPluck = useCallback(
    (tine: number) => {
      act(pluck, tine, 0.6);
    },
    [act],
  );
  const onReplay = useCallback(() => {
    timers.clear();
    inWood.current.forEach((_, dot) => {
      timers.after(PACE * dot, () => {
        act(playDot, dot, 0.55);
      });
    });
  }, [timers, act]);

  return (
    <Stage game={game} ready={art !== undefined} portrait={(canvas) => art && drawKalimba(canvas, make(), area, art)}>
      <Surface gesture={gesture} picture={picture}>
        {art && <Spots place={place} called={called} title={title} burnt={play.last.length} onPluck={onPluck} onReplay={onReplay} />}
      </Surface>
      <Line>{line}</Line>
    </Stage>
  );
}
