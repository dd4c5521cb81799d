/*
 * Joins the puzzle, which knows the codes and tries, to the moving lock on the canvas, which shows
 * them. Touches come out of the toy as events, and rows and pulls among them become puzzle moves.
 * The puzzle then calls a listener, which sends the answer back to the canvas through act. A list
 * of spots makes the same moves without the canvas. The puzzle is ahead of the picture while a
 * lock springs open, and two flags hold back words and controls until the picture has caught up.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { OpenGame } from '../../open';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { SaidBy } from '../../shared/words/Said';
import { drawCodeBreaker, freeLock, freeSugar, type LockArt, paintLock } from './art';
import { answerTo, CODES, COLOURS, describeTry, type Lock, type Move, NONE, possibleIn, type Row, type Start } from './game';
import { type Places, placeLock, TRY, triedAt } from './places';
import { LOCK } from './sheet';
import * as sim from './sim';
import { answer, LOCK_SOUNDS } from './sounds';
import { endOf, grainsLeft, wordsFor } from './words';

/** Peppermints so far, and how often the bow of this lock was pulled. */
type Own = { mints: number; pulls: number };
type Puzzle = ReturnType<typeof usePuzzle<'locks', Start, Move, Lock, Row, Own>>;

const HANDS = { down: sim.touchLock, move: sim.moveOnLock, up: sim.leaveLock, resting: sim.resting };
const COUNTED_MS = 3500;
/**
 * 360, 1296 and 360: how many codes each lock starts with.
 */
const POSSIBLE = [0, 1, 2].map(possibleIn);

const setupOf = ({ table, done, own }: ReturnType<Puzzle['now']>): sim.Setup => {
  const { stage, row, tries, possible } = table;
  return { stage, row, tries, possible: possible.length, codes: POSSIBLE, done, mints: own.mints };
};

/** The lock as a thing; what it has in mind is the puzzle's. */
const lockOf = (puzzle: Puzzle): Toy<object, Places, sim.Padlock, LockArt> => ({
  sounds: LOCK_SOUNDS,
  first: {},
  place: placeLock,
  paint: (places, { dark }) => paintLock(places, dark),
  free: freeLock,
  // Reads the puzzle when the padlock is made, so it begins from the state of that moment.
  make: (_, places, still) => sim.newPadlock(setupOf(puzzle.now()), places, still),
  step: sim.stepPadlock,
  draw: drawCodeBreaker,
  end: freeSugar,
  hands: HANDS,
});

function lay(world: sim.Padlock, next: sim.Padlock) {
  'worklet';
  // The old world must give up its sugar before its fields are overwritten, or nothing would point
  // to it any more.
  freeSugar(world);
  // Fills the same object, so whoever holds the world sees the new lock.
  Object.assign(world, next);
}

/** Three locks, one in the other, and a glass with a grain for each code that is still possible. In the last is a peppermint. */
export default function CodeBreaker(game: OpenGame) {
  const puzzle = usePuzzle(game, CODES, { mints: 0, pulls: 0 } as Own);
  // The function form makes the toy once, and later renders keep it.
  const [lock] = useState(() => lockOf(puzzle));
  const { table, done, own, hints } = puzzle.use();
  // Done turns true with the last pull, but this waits until the lock stands open. A puzzle that
  // is already solved starts as ended.
  const [ended, setEnded] = useState(done);
  /** A lock that springs open shows what is in it; only then there are words for it. */
  const [springs, setSprings] = useState(false);
  /** Whoever touches the glass wants to know how many grains there are. */
  const [counts, setCounts] = useState(false);
  useEffect(() => {
    if (!counts) return;
    // Leaving the screen clears the timer. A second touch while the number is shown does not start
    // the time again, since counts stays true.
    const timer = setTimeout(() => setCounts(false), COUNTED_MS);
    return () => clearTimeout(timer);
  }, [counts]);
  /** What a hand does is seen already. */
  const byHand = useRef(false);
  const { act, place, tell, stage, surface } = useToy(game, lock, (event) => {
    if (event.what === 'row' || event.what === 'pull') {
      // Up only during the move, so the listener below does not set marbles that the hand has just
      // set. This relies on the listener running before move returns.
      byHand.current = true;
      puzzle.endHint();
      const answered = puzzle.move([event.what, ...(event as sim.Asked).row]);
      byHand.current = false;
      // A row that is refused passes in silence, but a refused pull is told as a repeat.
      if (event.what === 'row' || answered) return;
      puzzle.say('It has answered that already.');
      act(sim.keepQuiet);
      return;
    }
    // While a lock springs open the puzzle is already at the next stage, so the lock in view is
    // one lower: after the first opening the table says 1 and the sound is for 0.
    answer(event as sim.LockEvent, springs ? table.stage - 1 : table.stage, tell);
    if (event.what === 'glass') setCounts(true);
    if (event.what === 'next' || event.what === 'stands') setSprings(false);
    if (event.what === 'stands') setEnded(true);
  });

  useEffect(
    () =>
      puzzle.listen((now, before) => {
        const [what, ...row] = now.moves.at(-1) ?? [];
        if (now.by === 'undo') tell.play('back', { volume: 0.35 });
        // Tells an undone row from an undone pull: only a pull changes the stage or the number of
        // tries.
        const same = now.table.stage === before.table.stage && now.table.tries.length === before.table.tries.length;
        if (now.by === 'open' || (now.by === 'undo' && !same)) {
          setEnded(now.done);
          setSprings(false);
          // A reopened puzzle or an undone pull changes more than the row, so the whole padlock is
          // built anew.
          act(lay, sim.newPadlock(setupOf(now), place, place.still));
        } else if (now.by === 'undo' || what === 'row') {
          if (!byHand.current) act(sim.setRow, now.table.row);
        } else {
          // The answer is worked out again from the state before the pull, because an opening
          // leaves no try behind and the table already holds the next lock.
          const { codes, stage } = before.table;
          const { clacks, ticks } = answerTo(codes[stage], row, stage);
          const pulls = before.own.pulls + 1;
          if (clacks === 4) tell.best({ score: pulls, lower: true });
          setSprings(clacks === 4);
          if (now.done) tell.complete();
          // Pulls are counted for each lock, so an opening sets them back to 0. Only the last lock
          // adds a peppermint.
          puzzle.remember({ pulls: clacks === 4 ? 0 : pulls, mints: before.own.mints + (now.done ? 1 : 0) });
          // On an opening the one code left is the right one. The table cannot be asked: it would
          // say 1296 after the first lock and 0 after the last.
          act(sim.answerPull, clacks, ticks, clacks === 4 ? 1 : now.table.possible.length);
        }
      }),
    [puzzle, act, place, tell.play, tell.best, tell.complete],
  );
  // Only the hint in front is lit; without one, or when it has no row, an empty list is sent.
  const lit = hints[0]?.lit;
  useEffect(() => {
    act(sim.light, lit ?? []);
  }, [act, lit]);

  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {/* A browser forgets a finger whose place is taken away: they stay until the last lock is open. */}
        {stage.ready && !ended && <Spots puzzle={puzzle} lock={table} places={place} onPull={() => act(sim.pullNow)} />}
      </Surface>
      {stage.ready && !springs && (
        <PuzzleRow
          puzzle={puzzle}
          ink={game.dark ? '#E4EDD8' : '#22361C'}
          top={place.toolsTop}
          another="New lock"
          say={done ? endOf(own.mints) : counts ? grainsLeft(table) : wordsFor(table, own.mints === 0)}
          ended={ended}
          follow="Put them in"
        />
      )}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

/**
 * In the same order as COLOURS, since both are read with the number of the colour.
 */
const MARKS = ['one dot', 'a ring', 'a cross', 'two dots', 'a bar', 'a roof'];

type SpotsProps = { puzzle: Puzzle; lock: Lock; places: Places; onPull: () => void };

/** The lock as a list: marbles to take, sockets, the bow, and what was heard. */
function Spots({ puzzle, lock: { row, tries, possible }, places, onPull }: SpotsProps) {
  const { lock, tray, marble } = places;
  // The first empty socket, or -1 when the row is full.
  const free = row.indexOf(NONE);
  const set = (socket: number, colour: number) => puzzle.move(['row', ...row.map((now, n) => (n === socket ? colour : now))]);
  /** As under a finger: after an answer the next marble begins a new row. */
  const heard = tries.some(({ marbles }) => marbles.join() === row.join());
  // A row that was answered is full, so there is no free socket to use: after [0, 1, 2, 3] was
  // pulled, taking colour 4 gives [4, -1, -1, -1].
  const add = (colour: number) => (heard ? puzzle.move(['row', colour, NONE, NONE, NONE]) : set(free, colour));
  return (
    <>
      <Spot
        label="Pull up the loop on top"
        x={lock.x + LOCK.bow.x * lock.scale}
        y={lock.y + 60 * lock.scale}
        width={150 * lock.scale}
        height={110 * lock.scale}
        disabled={free >= 0}
        onActivate={onPull}
      />
      {row.map((colour, n) => (
        <Spot
          // biome-ignore lint/suspicious/noArrayIndexKey: a socket is its place
          key={n}
          label={`Socket ${n + 1}: ${COLOURS[colour] ?? 'empty'}`}
          {...sim.socketAt(places, n)}
          width={44 * lock.scale}
          disabled={colour === NONE}
          onActivate={() => set(n, NONE)}
        />
      ))}
      {tries.map((one, n) => {
        // The x given here is the left edge of the try, so half its width is added to reach the
        // middle.
        const { x, y, size } = triedAt(places, n, tries.length);
        return (
          <Spot
            // biome-ignore lint/suspicious/noArrayIndexKey: tries are never moved
            key={n}
            label={describeTry(one, n)}
            x={x + (TRY * size) / 2}
            y={y}
            width={TRY * size}
            height={size}
            onActivate={() => puzzle.move(['row', ...one.marbles])}
          />
        );
      })}
      <View
        accessible
        role="img"
        accessibilityLabel={`The glass: ${possible.length} codes are possible`}
        style={[styles.tried, { left: places.glass.x, top: places.glass.y, width: 80, height: 200 }]}
      />
      {COLOURS.map((name, colour) => (
        <Spot
          key={name}
          label={`${name[0].toUpperCase()}${name.slice(1)} marble with ${MARKS[colour]}`}
          {...tray[colour]}
          width={marble}
          disabled={free < 0 && !heard}
          onActivate={() => add(colour)}
        />
      ))}
    </>
  );
}

/**
 * Touches go through the label of the glass to the surface below it.
 */
const styles = StyleSheet.create({ tried: { position: 'absolute', pointerEvents: 'none' } });
