/*
 * Keeps two states of a dots and boxes game in step: the match, which holds the table, and the
 * animated world that shows it. A line drawn by hand comes back as a `drawn` event, one chosen
 * from the list of spots through `onDraw`, and both reach the match as a number. The match's
 * listener then tells the world, with a single line for a move and the whole table for other
 * changes on the same sheet. Endings run the other way: `settled` lets the words show, and `away`
 * completes the game and stores the wool.
 */
import { memo, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { OpenGame } from '../../open';
import { layTable, type Places, screenX, screenY, sizeAt } from '../../shared/boards/table';
import { MatchRow } from '../../shared/rival/MatchRow';
import type { Guest } from '../../shared/rival/rivals';
import { useBored } from '../../shared/rival/useBored';
import { useMatch } from '../../shared/rival/useMatch';
import type { Room } from '../../shared/stage/room';
import { NumberedSpot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving, useEntering, useLeaving } from '../../shared/stage/useRounds';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { SaidBy } from '../../shared/words/Said';
import { type DotsArt, drawDotsAndBoxes, freeDotsAndBoxes, gridOf, paintDotsAndBoxes } from './art';
import { DOTS, findGift, type Table } from './rules';
import { linesOn, numberOf, type Paper, stretchOf } from './sheets';
import { DOTS_SOUNDS, newAnswer } from './sounds';
import { ABOUT, describe, type Now, type Own, wordsFor } from './words';
import { DOTS_HANDS, type Dots, newDots, stepDots, type Turn, take } from './world';

const FIRST: Own = { gone: false, wool: [] };
const GUESTS: readonly Guest[] = ['dog', 'cat', 'owl', 'friend'];
/** So many twists of wool have room on the rim. */
const MOST_WOOL = 24;

/**
 * The room's edges become shares of its height: in a room 800 high, a top of 80 and a bottom of
 * 100 give 0.1 and 0.875.
 */
const placesFor = (room: Room, { columns, rows }: Paper) =>
  layTable(room, gridOf(columns, rows), room.top / room.height, 1 - room.bottom / room.height);

/** Old saves may hold anything. */
const woolIn = ({ wool }: Own) => (Array.isArray(wool) ? wool.filter((who) => GUESTS[who]) : []);

/**
 * Dog, cat and owl go to the world as 0, 1 and 2. A friend, at 3, becomes -1, as does a guest not
 * in the list. `gone` counts only while the game is over, whatever was remembered.
 */
function turnIn({ thinks, over, seat, own }: Now): Turn {
  const guest = GUESTS.indexOf(seat.guest);
  return { guest: guest > 2 ? -1 : guest, theirs: thinks, over, gone: over && own.gone, wool: woolIn(own) };
}
const linesIn = ({ paper, drawn }: Table) => drawn.map((line) => stretchOf(paper, line));
const worldOf = (now: Now, places: Places, still: boolean) => newDots(places, linesIn(now.table), now.table.closed, turnIn(now), still);

/** Another sheet lies there. */
function enter(world: Dots, next: Dots) {
  'worklet';
  // Assigning overwrites only the keys that the new world has, so these three are cleared first or
  // they could linger from the old sheet.
  world.drawing = world.waiting = world.hand = undefined;
  Object.assign(world, next);
}

/** Whoever closes a box goes on, and an animal moves in: the more boxes in one go, the longer it is. */
export default function DotsAndBoxes(game: OpenGame) {
  const match = useMatch(game, DOTS, FIRST);
  const now = match.use();
  const { paper } = now.table;
  const toy = useMemo(
    (): Toy<object, Room, Dots, DotsArt> => ({
      sounds: DOTS_SOUNDS,
      first: {},
      paint: (room, { dark }) => paintDotsAndBoxes(placesFor(room, paper), dark),
      free: freeDotsAndBoxes,
      make: (_, room, still) => worldOf(match.now(), placesFor(room, paper), still),
      step: stepDots,
      draw: drawDotsAndBoxes,
      hands: DOTS_HANDS,
    }),
    [paper, match],
  );
  /** Words about an ending wait until it can be seen. */
  const [settled, setSettled] = useState(true);
  /** How many boxes went from where a lost game was taken up again. */
  const [gift, setGift] = useState(0);

  // The callback uses `answer` and `draw`, which are set up further down, so it must not run
  // before this render has got past them.
  const {
    act,
    place: room,
    tell,
    stage,
    surface,
  } = useToy(game, toy, (event) => {
    answer(event);
    if (event.what === 'drawn') draw(numberOf(paper, event));
    if (event.what === 'settled') {
      match.settled();
      setSettled(true);
    }
    if ((event.what === 'animal' || event.what === 'longer') && event.side === 0 && event.boxes > 2) tell.best({ score: event.boxes });
    if (event.what !== 'away') return;
    tell.complete();
    const { own, seat } = match.now();
    // The newest twists are kept: with 24 on the rim, a further one pushes out the oldest. This is
    // stored before the turn is sent, because `turnIn` reads it back from the match.
    match.remember({ gone: true, wool: [...woolIn(own), GUESTS.indexOf(seat.guest)].slice(-MOST_WOOL) });
    act(take, { how: 'turn', turn: turnIn(match.now()) });
  });
  const answer = useMemo(() => newAnswer(tell), [tell]);
  const [before, takeLeave] = useLeaving(stage);
  const places = useMemo(() => placesFor(room, paper), [room, paper]);

  const standAgain = () => {
    const { table } = match.now();
    act(take, { how: 'stand', lines: linesIn(table), closed: table.closed, turn: turnIn(match.now()) });
  };
  const draw = (line: number) => {
    const { past } = match.now();
    match.move(line);
    // If the move changed neither `past` nor left anything in `waits`, the world is set back to
    // the match's table, or it could go on showing a line the match doesn't have.
    if (match.now().past === past && match.now().waits === undefined) standAgain();
  };
  // `choose` stays the same function across renders, so the memoized list isn't drawn again on its
  // account, while the ref leads it to the latest `draw`.
  const newest = useRef(draw);
  useEffect(() => {
    newest.current = draw;
  });
  const choose = useCallback((line: number) => newest.current(line), []);

  useEffect(
    () =>
      match.listen((now, before) => {
        const { table, by, over, moves } = now;
        // Counts only when an undo leads from a finished game back to exactly the move where it
        // tipped; any other change sets it to 0 again.
        setGift(by === 'undo' && before.over && before.tipped === moves.length ? (findGift(before)?.boxes ?? 0) : 0);
        if (!over && now.own.gone) match.remember({ gone: false });
        if (table.paper !== before.table.paper) return; // it is painted first
        // Read afresh from the match, since `now` was handed over before `gone` may have been
        // cleared above.
        const turn = turnIn(match.now());
        if (by !== 'move') return act(take, { how: 'stand', lines: linesIn(table), closed: table.closed, turn });
        if (over) setSettled(false);
        const line = stretchOf(table.paper, moves[moves.length - 1]);
        // Closed boxes are added at the end of the list, so the rest is what this line closed:
        // from 3 to 5 boxes, the last two. `theirs` comes from the state before the move, as the
        // turn may have passed on since.
        const closed = table.closed.slice(before.table.closed.length);
        act(take, { how: 'line', line, closed, theirs: before.thinks, turn });
      }),
    [match, act],
  );
  // A change of paper skips the listener's `act`, so the whole world is built anew here.
  useEntering(paper, () => act(enter, worldOf(match.now(), placesFor(room, paper), room.still)));
  useBored(
    match,
    useCallback(() => {
      act(take, { how: 'bored' });
    }, [act]),
  );

  const next = () =>
    takeLeave(() => {
      match.remember({ gone: false });
      match.again((match.now().on ?? 0) + 1);
    });

  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && <Lines places={places} table={now.table} onDraw={choose} />}</Surface>
      {stage.ready && (
        <MatchRow
          match={match}
          ink={game.dark ? '#E6F0EC' : '#173F3C'}
          top={places.toolsTop}
          about={ABOUT}
          undo={now.over && now.tipped !== undefined ? 'Rewind' : undefined}
          say={settled ? wordsFor(now, gift) : undefined}
          next={now.over && now.own.gone ? next : undefined}
        />
      )}
      <SaidBy play={match.use} />
      {before && <Leaving image={before} still={room.still} />}
    </Stage>
  );
}

type LinesProps = { places: Places; table: Table; onDraw: (line: number) => void };

/** The sheet as a list of its lines. */
const Lines = memo(function Lines({ places, table, onDraw }: LinesProps) {
  const { paper, drawn } = table;
  return Array.from({ length: linesOn(paper) }, (_, n) => {
    const line = n + paper.from;
    const { x, z, down } = stretchOf(paper, line);
    // The middle of the line: from dot 2, 1 it is 2, 1.5 going down and 2.5, 1 going across. The
    // spot is longer along the line than across it, and shrinks or grows with its row.
    const [column, row] = down ? [x, z + 0.5] : [x + 0.5, z];
    const size = places.unit * sizeAt(places, row);
    return (
      <NumberedSpot
        key={line}
        n={line}
        label={describe(table, line)}
        x={screenX(places, column, row)}
        y={screenY(places, row)}
        width={size * (down ? 0.4 : 0.7)}
        height={size * (down ? 0.7 : 0.4)}
        disabled={drawn.includes(line)}
        onChoose={onDraw}
      />
    );
  });
});
