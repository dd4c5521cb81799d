import { useCallback, useRef, useState } from 'react';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { useHeardAtOnce } from '../../shared/voice/useHeardAtOnce';
import { Line } from '../../shared/words/Line';
import { freeToy, paintToy } from './art';
import { drawToy } from './draw';
import { leaveToy, moveToy, touchToy, turnOver } from './hands';
import { layOut } from './places';
import { Spots } from './Spots';
import { NEW_BOARD, NEW_KEPT, newToy, type PopEvent, push, resting, stepToy, swap } from './sim';
import { POP_SOUNDS, usePopSounds } from './sounds';

const HANDS = { down: touchToy, move: moveToy, up: leaveToy, resting };
/** `turns` is how many full boards have been turned over so far. */
const FIRST = { ...NEW_KEPT, turns: 0 };

/** Domes of silicone, each with its note. Turned over, the board plays what was pushed, twice as fast. */
export default function PopIt(game: OpenGame) {
  const area = useArea();
  const { dark, host } = game;
  const { paused, complete, ...tell } = useGame(game);
  const [first, keep] = useKept(game, FIRST);
  const [kept, setKept] = useState(first);
  const [firstTune, setFirstTune] = useState(false);
  const newest = useRef(first);
  useSounds(POP_SOUNDS);
  const answer = usePopSounds(game, tell);

  const [places] = useState(() => layOut(game, area)); // in a window of another size a game opens anew
  const art = useArt(
    useCallback((size: PlayArea) => paintToy(dark, places, size), [dark, places]),
    freeToy,
  );

  const store = (change: Partial<typeof first>) => {
    newest.current = { ...newest.current, ...change };
    setKept(newest.current);
    keep(newest.current);
  };
  const onEvent = (event: PopEvent) => {
    answer(event);
    if (event.what === 'changed') store(event.kept);
    if (event.what === 'push' || event.what === 'swap') setFirstTune(false);
    if (event.what !== 'tip' || !event.full) return;
    complete();
    setFirstTune(newest.current.turns === 0);
    store({ turns: newest.current.turns + 1 });
  };
  const make = () => newToy(newest.current, places, host.reduce_motion);
  const hands = useHeardAtOnce(HANDS, onEvent);
  const { act, picture, gesture } = useRestingScene(make, stepToy, drawToy, hands, { art, paused, onEvent, longestStep: 0.1 });

  const onPush = useCallback(
    (dome: number) => {
      act(push, dome);
    },
    [act],
  );
  const onTurn = useCallback(() => {
    act(turnOver);
  }, [act]);
  const onTake = useCallback(
    (at: number) => {
      act(swap, at);
    },
    [act],
  );

  const board = kept.boards[kept.at] ?? NEW_BOARD;
  const full = board.pushes.length === places.boards[kept.at][0].domes.length;
  const above = { ...game, bottom: game.bottom + (places.row.height + 4) / area.height };
  return (
    <Stage game={game} ready={art !== undefined} portrait={(canvas) => art && drawToy(canvas, make(), area, art)}>
      <Surface gesture={gesture} picture={picture}>
        {art && <Spots places={places} at={kept.at} board={board} onPush={onPush} onTurn={onTurn} onTake={onTake} />}
      </Surface>
      <Line game={above}>{full ? 'All in. Turn it over.' : firstTune ? 'They jump out as you pushed them in.' : undefined}</Line>
    </Stage>
  );
}
