/*
 * Joins two states that have to agree: the match, which keeps the moves by the rules, and the tea
 * world, which moves what is seen on the table. Events from the world come in through the handler
 * given to `useToy`; changes in the match go back through `match.listen` as `act(take, …)`
 * commands. A finished game leads on by a sip: `drink` counts it and starts the next game, or
 * after the fifth one turns to the leaves. Once those are read, `pour` begins another cup.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { counted } from '@/kit/numbers/counted';
import type { OpenGame } from '../../open';
import { screenX, screenY, sizeAt } from '../../shared/boards/table';
import { MatchRow } from '../../shared/rival/MatchRow';
import type { Guest } from '../../shared/rival/rivals';
import { useBored } from '../../shared/rival/useBored';
import { useMatch } from '../../shared/rival/useMatch';
import { NumberedSpot, Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { SaidBy } from '../../shared/words/Said';
import { drawTicTacToe, freeTicTacToe, paintTicTacToe, type TicArt } from './art';
import { middleOf } from './biscuits';
import { newLeaves } from './leaves';
import { cupOf, layBoard, nearCup } from './places';
import { TEA } from './rules';
import { FIELD, SIPS } from './sheet';
import { newAnswer, TEA_SOUNDS } from './sounds';
import { ABOUT, describe, type Now, type Own, omenOf, ruleFor, sayingOf, sipsLeft, wordsFor } from './words';
import { newTea, stepTea, TEA_HANDS, type Tea, type Turn, take } from './world';

const FIRST: Own = { sips: 0, cups: 0, read: false };
/**
 * The place in this list is the number by which the world knows a guest: dog 0, cat 1, owl 2. A
 * friend isn't in it, so `indexOf` gives -1.
 */
const ARMS: readonly Guest[] = ['dog', 'cat', 'owl'];
const FIELDS = [0, 1, 2, 3, 4, 5, 6, 7, 8];

function turnIn({ table, thinks, winner, seat, own }: Now): Turn {
  const { sips, read } = own;
  const { next: side, sugar } = table;
  return { side, guest: ARMS.indexOf(seat.guest), theirs: thinks, winner, sugar, sips, omen: omenOf(own), read };
}

/** Three biscuits each, of which the oldest moves on. After each game one sips, and after five the leaves say something. */
export default function TicTacToe(game: OpenGame) {
  const match = useMatch(game, TEA, FIRST);
  const now = match.use();
  const { own } = now;
  // Made once by the state's initializer, so the same toy stays through all renders.
  const [toy] = useState(
    (): Toy<object, ReturnType<typeof layBoard>, Tea, TicArt> => ({
      sounds: TEA_SOUNDS,
      first: {},
      place: ({ width, height, top, bottom }) => layBoard({ width, height }, top / height, 1 - bottom / height),
      paint: (places, { dark }) => paintTicTacToe(places, dark),
      free: freeTicTacToe,
      // Asks `match.now()` instead of using `now`, which in this closure would stay as it was at
      // the first render.
      make: (_, places, still) => newTea(places, match.now().table.laid, turnIn(match.now()), still),
      step: stepTea,
      draw: drawTicTacToe,
      hands: TEA_HANDS,
    }),
  );
  /** Somebody has tried to drink too early. */
  const [hot, setHot] = useState(false);
  /** Words about an ending wait until the biscuits are in the tea. */
  const [soaked, setSoaked] = useState(true);
  /** Where a lost game was taken up again. */
  const [tipped, setTipped] = useState(-1);

  const { act, place, tell, stage, surface } = useToy(game, toy, (event) => {
    answer(event);
    if (event.what === 'set') set(event.field);
    if (event.what === 'settled') match.settled();
    if (event.what === 'hot') setHot(true);
    if (event.what === 'lifts') setHot(false);
    if (event.what === 'soaked') setSoaked(true);
    if (event.what === 'drunk') drink();
    // All below is for the leaves alone: the reading is kept in the match, so that the saying and
    // the button for a new cup appear.
    if (event.what !== 'read') return;
    match.remember({ read: true });
    match.say(sayingOf(own));
    tell.complete();
  });
  // `newAnswer` remembers when it last played a swirl; a new one at each render would forget that.
  const answer = useMemo(() => newAnswer(tell), [tell]);

  const set = (field: number) => {
    const { past } = match.now();
    match.move(field);
    const { past: after, waits, table } = match.now();
    // If `past` is still the same and nothing `waits`, the move counts as refused. The world has
    // already set the biscuit down, so it is told to lay everything as the match has it.
    if (after === past && waits === undefined) act(take, { how: 'stand', laid: table.laid, turn: turnIn(match.now()) });
  };
  /** Pressed without a finger: while somebody else is at it, or has won, that must not disturb them. */
  const press = (field: number) => {
    const { thinks, over } = match.now();
    if (!thinks && !over) set(field);
  };
  // `choose` keeps its identity for the nine spots, while the ref, renewed after each render,
  // leads it to the latest `press`.
  const newest = useRef(press);
  useEffect(() => {
    newest.current = press;
  });
  const choose = useCallback((field: number) => newest.current(field), []);

  const drink = () => {
    const { winner, seat, moves, first } = match.now();
    // Only a win against the owl counts, and fewer is better. The score is the number of your own
    // biscuits: 5 moves when you began give (5 + 1) / 2 = 3, and 6 moves when the owl's side began
    // give 6 / 2 = 3.
    if (winner === 0 && seat.guest === 'owl') tell.best({ score: Math.ceil((moves.length + (first ? 0 : 1)) / 2), lower: true });
    const sips = Math.min(SIPS, match.now().own.sips + 1);
    match.remember({ sips });
    // With 3 sips gone this one makes 4, and another game follows. With 4 gone it makes 5: no game
    // starts, and the world gets a turn whose sips say that the cup is empty.
    if (sips < SIPS) match.again(sips);
    else act(take, { how: 'turn', turn: turnIn(match.now()) });
  };
  const pour = () => {
    // Comes before `again`, because the listener reads the match anew and picks the new leaves by
    // the number of cups.
    match.remember({ sips: 0, cups: own.cups + 1, read: false });
    match.again(0);
  };

  useEffect(
    () =>
      match.listen((now, before) => {
        const { by, moves, table, over } = now;
        // A game that comes back brings its sip with it.
        if (by === 'undo' && over && !before.over) match.remember({ sips: Math.max(0, now.own.sips - 1) });
        // Read again instead of taken from `now`, since `remember` may just have given a sip back.
        const turn = turnIn(match.now());
        setHot(false);
        // Undoing a finished game back to its tipping point keeps that move count: if it tipped at
        // 4, and 4 moves are left, this is 4. Anything else gives -1, which no count of moves
        // equals, so the words about it go with the next change.
        setTipped(by === 'undo' && before.over && before.tipped === moves.length ? moves.length : -1);
        // Only a move that ends the game has to wait for the `soaked` event. An ending that comes
        // about in another way has its words at once.
        setSoaked(!over || by !== 'move');
        // A new game and a move are acted out; any other change, such as an undo, just lays the
        // biscuits as they stand. `theirs` comes from `before`, because `thinks` now speaks of
        // whoever is next, not of whoever has just moved.
        if (by === 'again') act(take, { how: 'fresh', turn }, newLeaves(turn.omen));
        else if (by === 'move') act(take, { how: 'move', field: moves[moves.length - 1], theirs: before.thinks, turn });
        else act(take, { how: 'stand', laid: table.laid, turn });
      }),
    [match, act],
  );
  useBored(
    match,
    useCallback(() => {
      act(take, { how: 'bored' });
    }, [act]),
  );

  const ink = game.dark ? '#E6F0EC' : '#173F3C';
  // Five sips switch the whole view: the fields, the cup beside the board and the match row give
  // way to one spot for stirring.
  const omen = own.sips >= SIPS;
  const cup = cupOf(place);
  const eyes = nearCup(place);
  return (
    <Stage {...stage} busy={omen ? { top: eyes.y - eyes.r, bottom: eyes.y + eyes.r } : { top: screenY(place, 0), bottom: place.height }}>
      <Surface {...surface}>
        {stage.ready && !omen && (
          <>
            {FIELDS.map((field) => {
              const { x, z } = middleOf(field);
              // Scaled by the depth `z` of the field's row, so that each spot fits its field as
              // the table shows it.
              const size = FIELD * place.unit * sizeAt(place, z);
              return (
                <NumberedSpot
                  key={field}
                  n={field}
                  label={describe(now, field)}
                  x={screenX(place, x, z)}
                  y={screenY(place, z)}
                  width={size}
                  height={0.9 * size}
                  onChoose={choose}
                />
              );
            })}
            <Spot
              label={now.over ? 'Have a sip of tea' : `Tea, ${counted(sipsLeft(own), 'sip')} left`}
              {...cup}
              width={3 * cup.r}
              onActivate={() => act(take, { how: 'cup' })}
            />
          </>
        )}
        {stage.ready && omen && (
          <Spot
            label={own.read ? sayingOf(own) : 'Stir the tea leaves'}
            {...eyes}
            width={1.6 * eyes.r}
            onActivate={() => act(take, { how: 'stir' })}
          />
        )}
      </Surface>
      {stage.ready && !omen && (
        <MatchRow
          match={match}
          ink={ink}
          top={place.toolsTop}
          about={ABOUT}
          say={soaked ? wordsFor(now, hot, tipped === now.moves.length) : undefined}
        />
      )}
      {omen && own.read && <Onward say={sayingOf(own)} label="New cup" onPress={pour} />}
      <Line>{omen ? (own.read ? undefined : 'The cup is empty. Stir the leaves.') : ruleFor(now)}</Line>
      <SaidBy play={match.use} />
    </Stage>
  );
}
