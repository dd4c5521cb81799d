import { useCallback, useEffect, useState } from 'react';
import type { OpenGame } from '../../open';
import { MatchRow } from '../../shared/rival/MatchRow';
import { useBored } from '../../shared/rival/useBored';
import { useMatch } from '../../shared/rival/useMatch';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { SaidBy } from '../../shared/words/Said';
import { type Art, drawFour, freeArt, paintArt } from './art';
import { INK } from './colours';
import { FOUR, type Four, type FourMatch, type Own, slipOf } from './game';
import { HANDS } from './hands';
import { type Places, placesIn } from './places';
import { heightOf, ROWS } from './rules';
import { Spots } from './Spots';
import { armOf, changeOf, turnIn, waitingIn } from './show';
import { answer, FOUR_SOUNDS } from './sounds';
import { ABOUT, beganAt, wordsFor } from './words';
import { newWorld, stepWorld, take, type World } from './world';

/** The board as a thing; what stands in it is the match's. */
const boardOf = (match: FourMatch): Toy<object, Places, World, Art> => ({
  sounds: FOUR_SOUNDS,
  first: {},
  place: placesIn,
  paint: (places, { dark }) => paintArt(places, dark),
  free: freeArt,
  make(_, places, still) {
    const now = match.now();
    return newWorld(places, now.table.cells, turnIn(now), armOf(now), now.table.four, still, slipOf(now));
  },
  step: stepWorld,
  draw: drawFour,
  hands: HANDS,
});

/** Seven columns, and somebody opposite. When four stand in a row, the bar is pulled, and all discs hail onto the table. */
export default function ConnectFour(game: OpenGame) {
  const match = useMatch<number, Four, Own>(game, FOUR, { pulled: false });
  const [board] = useState(() => boardOf(match));
  const now = match.use();
  /** What was tried in vain: a pull that was too short, or a full column. */
  const [tried, setTried] = useState<'bar' | 'full'>();
  /** Words wait until the last disc has landed, and has rung. */
  const [settled, setSettled] = useState(true);
  /** Whoever sits opposite has the first disc, and it has not landed yet. */
  const [begins, setBegins] = useState(now.thinks && !now.moves.length);

  const { act, place, tell, stage, surface } = useToy(game, board, (event) => {
    answer(event, tell);
    if (event.what === 'drop') drop(event.column);
    if (event.what === 'pull') {
      if (match.now().over) tell.complete();
      match.remember({ pulled: true });
      match.again((match.now().on ?? 0) + 1);
    }
    if (event.what === 'shake') match.remember({ clapped: true });
    if (event.what === 'eaten') match.say('Eaten. It was chocolate.');
    if (event.what === 'nudge') setTried('bar');
    if (event.what === 'lift') setTried(undefined);
    if (event.what === 'lift' || event.what === 'rung' || event.what === 'landed') setSettled(true);
    if (event.what !== 'landed') return;
    match.settled();
    setBegins(false);
  });
  const drop = (column: number) => {
    if (match.move(column)) return;
    answer({ what: 'refuse' }, tell);
    if (heightOf(match.now().table.cells, column) < ROWS) return;
    match.say(`Column ${column + 1} is full.`);
    setTried('full');
  };
  const pull = () => {
    act(take, { how: 'pull' });
  };

  useEffect(
    () =>
      match.listen((now, before) => {
        const change = changeOf(now, before);
        if (now.over && change.how === 'drop') setSettled(false);
        if (!now.moves.length) setBegins(now.thinks);
        act(take, change);
        const slip = slipOf(now);
        if (slip !== undefined && change.how === 'drop') match.say(`${now.says} ${beganAt(slip)}`);
      }),
    [match, act],
  );
  const waiting = waitingIn(now);
  useEffect(() => {
    act(take, { how: 'wait', cell: waiting });
  }, [act, waiting]);
  useBored(
    match,
    useCallback(() => {
      act(take, { how: 'bored' });
    }, [act]),
  );

  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready && <Spots now={now} places={place} onDrop={drop} onPull={pull} onClap={() => act(take, { how: 'clap' })} />}
      </Surface>
      {stage.ready && (
        <MatchRow
          match={match}
          ink={INK}
          top={place.toolsTop}
          about={ABOUT}
          say={settled ? wordsFor(now, tried, begins) : undefined}
          clear={pull}
          undo={now.over && now.tipped !== undefined ? 'Rewind' : undefined}
        />
      )}
      <SaidBy play={match.use} />
    </Stage>
  );
}
