import { useCallback, useEffect, useMemo, useState } from 'react';
import { useArt } from '@/kit/canvas/scene';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Said } from '../../shared/words/Said';
import { freeArt, paintArt } from './art';
import { Below } from './Below';
import { INK } from './colours';
import { drawDailyWord } from './draw';
import { isOver, NOTHING } from './game';
import { HANDS } from './hands';
import { ERASE, placesIn, SEND } from './places';
import { newPlay, type Player } from './play';
import { Spots } from './Spots';
import { answer, DAILY_WORD_SOUNDS } from './sounds';
import { viewOf } from './view';
import { type DailyWordEvent, newWorld, show, stepWorld } from './world';

/** Five letters, six tries. Then the tries become a poem, and the almanac keeps it. */
export default function DailyWord(game: OpenGame) {
  const area = useArea();
  const { paused, complete, ...tell } = useGame(game);
  const [kept, keep] = useKept(game, NOTHING);
  const { top, bottom, dark, host } = game;
  const [{ places, player }] = useState(() => ({
    places: placesIn(area, top, bottom), // in a window of another size a game opens anew
    player: newPlay(kept, keep, () => complete()),
  }));
  const now = player.play();
  const view = useMemo(() => viewOf(now), [now]);
  useSounds(DAILY_WORD_SOUNDS);

  /** The poem that can be read: of which word. */
  const [stands, setStands] = useState(() => (isOver(now.round) ? now.round.answer : ''));
  const onEvent = (event: DailyWordEvent) => {
    answer(event, view, tell);
    if (event.what === 'key') strike(player, event.n);
    if (event.what === 'cell') player.choose(event.n);
    if (event.what === 'stands') setStands(now.round.answer);
  };
  const art = useArt(
    useCallback(() => paintArt(places, dark), [places, dark]),
    freeArt,
  );
  const { act, picture, gesture } = useRestingScene(() => newWorld(places, view, host.reduce_motion), stepWorld, drawDailyWord, HANDS, {
    art,
    paused,
    onEvent,
  });
  useEffect(() => {
    act(show, view);
  }, [act, view]);

  return (
    <Stage
      game={game}
      ready={art !== undefined}
      portrait={art && ((canvas) => drawDailyWord(canvas, newWorld(places, viewOf(player.play.getState()), true), undefined, art))}
    >
      <Surface gesture={gesture} picture={picture}>
        {art && <Spots now={now} places={places} onKey={(key) => strike(player, key)} />}
      </Surface>
      {art && (
        <Below game={player} now={now} ink={INK[dark ? 'dark' : 'light']} top={places.toolsTop} stands={stands === now.round.answer} />
      )}
      <Said>{now.says}</Said>
    </Stage>
  );
}

function strike(player: Player, key: number) {
  if (key === SEND) player.send();
  else if (key === ERASE) player.erase();
  else player.type(String.fromCharCode(97 + key));
}
