/*
 * Joins the rules of the game, kept by the player, to the moving world on the canvas. A touch
 * becomes an event of the world, the event a call on the player, and the changed play a new view
 * that is shown to the world again. Keys pressed through Spots take the same way by strike, so
 * both kinds of input follow the same rules.
 */
import { useEffect, useMemo, useState } from 'react';
import type { OpenGame } from '../../open';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { Shared } from '../../shared/strokes/Shared';
import { SaidBy } from '../../shared/words/Said';
import { type Art, freeArt, paintArt } from './art';
import { Below } from './Below';
import { INK } from './colours';
import { drawDailyWord } from './draw';
import { isOver, NOTHING } from './game';
import { HANDS } from './hands';
import { ERASE, type Places, placesIn, SEND } from './places';
import { newPlay, type Player } from './play';
import { Spots } from './Spots';
import { pictureOfLeaf, sharedShape } from './share';
import { answer, DAILY_WORD_SOUNDS } from './sounds';
import { viewOf } from './view';
import { newWorld, show, stepWorld, type World } from './world';

/** Board and keys as things; what stands there is the player's. */
const boardOf = ({ play }: Player): Toy<object, Places, World, Art> => ({
  sounds: DAILY_WORD_SOUNDS,
  first: {},
  place: placesIn,
  paint: (places, { dark }) => paintArt(places, dark),
  free: freeArt,
  // Reads the state when it is called, not when the board was set up, so a world made later starts
  // from the tries of that moment.
  make: (_, places, still) => newWorld(places, viewOf(play.getState()), still),
  step: stepWorld,
  draw: drawDailyWord,
  hands: HANDS,
});

/** Five letters, six tries. Then the tries become a poem, and the almanac keeps it. */
export default function DailyWord(game: OpenGame) {
  const [kept, keep] = useKept(game, NOTHING);
  // Made once, so player and board stay the same objects through later renders. The callback names
  // toy, which is declared further down: newPlay must not call it while it is being set up, or it
  // would throw.
  const [{ player, board }] = useState(() => {
    const player = newPlay(kept, keep, () => toy.tell.complete());
    return { player, board: boardOf(player) };
  });
  const now = player.play();
  // Kept until the play changes, because the effect below depends on the view and would otherwise
  // run after every render.
  const view = useMemo(() => viewOf(now), [now]);
  /** The poem that can be read: of which word. */
  const [stands, setStands] = useState(() => (isOver(now.round) ? now.round.answer : ''));
  const [shared, setShared] = useState<string>();

  // Each event goes to answer first, with the view from before the player changes. The word stored
  // on "stands" is compared with the current answer further down, so a round with another word
  // counts as not standing without a reset.
  const toy = useToy(game, board, (event) => {
    answer(event, view, toy.tell);
    if (event.what === 'key') strike(player, event.n);
    if (event.what === 'cell') player.choose(event.n);
    if (event.what === 'stands') setStands(now.round.answer);
  });
  // There is no art until the painting is done, so Spots and Below wait for it.
  const { act, art, place: places, stage, surface } = toy;
  useEffect(() => {
    act(show, view);
  }, [act, view]);

  return (
    <Stage {...stage}>
      {shared && <Shared picture={shared} title="Daily Word" tall={sharedShape(places)} onDone={() => setShared(undefined)} />}
      <Surface {...surface}>{art && <Spots now={now} places={places} onKey={(key) => strike(player, key)} />}</Surface>
      {art && (
        <Below
          game={player}
          now={now}
          ink={INK[game.dark ? 'dark' : 'light']}
          top={places.toolsTop}
          stands={stands === now.round.answer}
          onShare={() => setShared(pictureOfLeaf(places, view, art))}
        />
      )}
      <SaidBy play={player.play} />
    </Stage>
  );
}

/**
 * Numbers below SEND are letters, so 4 types e. A miss, -1, must be dropped before it comes here,
 * as hands does, or it would be typed as a backquote.
 */
function strike(player: Player, key: number) {
  if (key === SEND) player.send();
  else if (key === ERASE) player.erase();
  else player.type(String.fromCharCode(97 + key));
}
