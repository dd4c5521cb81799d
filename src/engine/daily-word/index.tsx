/*
 * Joins the daily word's play, its painted scene and the controls around it. Touches reach the
 * scene, which reports events; these change the player's state, and the new state is shown to the
 * scene again. Screen reader buttons take the same way through strike. The scene rests between
 * changes, so a new state must also wake it.
 */
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useArea } from '@/kit';
import { useArt } from '@/kit/canvas/scene';
import { T } from '@/kit/controls/T';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '..';
import { useRestingScene } from '../rest/useRestingScene';
import { useKept } from '../stage/kept';
import { Stage } from '../stage/Stage';
import { Surface } from '../stage/Surface';
import { useGame } from '../stage/useGame';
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
  // Made once for each mount: what was kept is read here as the start of the play, and later
  // renders go on with the same player.
  const [{ places, player }] = useState(() => ({
    places: placesIn(area, top, bottom), // in a window of another size a game opens anew
    player: newPlay(kept, keep, () => complete()),
  }));
  const now = player.play();
  useSounds(DAILY_WORD_SOUNDS);

  /** The poem that can be read: of which word. */
  const [stands, setStands] = useState(() => (isOver(now.round) ? now.round.answer : ''));
  // The answer comes before the strike, so it is given the view from before the key took effect.
  const onEvent = (event: DailyWordEvent) => {
    answer(event, viewOf(now), tell);
    if (event.what === 'key') strike(player, event.n);
    if (event.what === 'cell') player.choose(event.n);
    if (event.what === 'stands') setStands(now.round.answer);
  };
  // The callback changes only with the theme, as places stay the same, so the art is not painted
  // anew at each render.
  const art = useArt(
    useCallback(() => paintArt(places, dark), [places, dark]),
    freeArt,
  );
  const { change, wake, picture, gesture } = useRestingScene(
    () => newWorld(places, viewOf(now), host.reduce_motion),
    stepWorld,
    drawDailyWord,
    HANDS,
    { art, paused, onEvent },
  );
  // The world gets the new view before the scene wakes, so the first frame already has it.
  useEffect(() => {
    change(show, viewOf(now));
    wake();
  }, [change, wake, now]);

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
      <T accessibilityLiveRegion="polite" style={styles.unseen}>
        {now.says}
      </T>
    </Stage>
  );
}

/**
 * Keys 0 to 25 are the letters, so 4 types an e. SEND and ERASE are asked first and must lie
 * outside that range.
 */
function strike(player: Player, key: number) {
  if (key === SEND) player.send();
  else if (key === ERASE) player.erase();
  else player.type(String.fromCharCode(97 + key));
}

const styles = StyleSheet.create({ unseen: { position: 'absolute', width: 1, height: 1, opacity: 0, overflow: 'hidden' } });
