/*
 * Joins two halves that each hold their own state: the puzzle, which has the rules and what is in
 * the glasses, and the scene, which animates them. A touch goes through the hands to the play and
 * may change the puzzle; a listener then compares the puzzle before and after and gives the scene
 * the pours between the two, or a whole shelf. The scene answers with events, which become sounds,
 * count down the running pours and tell when the flowers have turned. So the table can be ahead of
 * the picture, and what depends on the picture waits for the events.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { fingersOnScript } from '@/kit/canvas/touches';
import type { OpenGame } from '../../open';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import type { Room } from '../../shared/stage/room';
import { NumberedSpot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { SaidBy } from '../../shared/words/Said';
import { drawWater, freeWater, paintWater, type WaterArt } from './art';
import { MOST_KEPT } from './bloom';
import { INK } from './colours';
import { describe, isStuck, WATER } from './game';
import { newHands } from './hands';
import { type Places, placesFor } from './places';
import { newPlay, type Own, type Player, type WaterPuzzle } from './play';
import { type Change, poursOf, take } from './show';
import { answer, answerLift, ring, WATER_SOUNDS } from './sounds';
import { ROOM } from './waters';
import { KINDS, whatComes } from './words';
import { newWorld, resting, stepWorld, type World } from './world';

/** The shelf as a thing; what the glasses hold is the puzzle's. */
const shelfOf = (puzzle: WaterPuzzle): Toy<object, Room, World, WaterArt> => ({
  sounds: WATER_SOUNDS,
  first: {},
  paint: (_, { area, dark, pixelRatio }) => paintWater(area, dark, pixelRatio),
  free: freeWater,
  // Reads the puzzle when it is called and not when the toy is made, so a scene that is built
  // later starts from the glasses as they are then.
  make(_, room, still) {
    const { table, own } = puzzle.now();
    return newWorld(placesFor(table.length, room), table, still, own.flowers);
  },
  step: stepWorld,
  draw: drawWater,
  hands: { resting },
});

const NO_FLOWERS: Own = { flowers: [] };

/** Glasses with layers of coloured water. One that holds a single hue gets a white carnation; when all do, the flowers drink. */
export default function WaterSort(game: OpenGame) {
  const puzzle = usePuzzle(game, WATER, NO_FLOWERS);
  const [shelf] = useState(() => shelfOf(puzzle));
  /** Whether the flowers have turned. */
  const [bloomed, setBloomed] = useState(() => puzzle.now().done);
  // While water runs, no picture is taken for the next opening: that would cost it frames.
  const [pours, setPours] = useState(0);

  const {
    act,
    place: room,
    tell,
    stage,
    surface,
  } = useToy(game, shelf, (event) => {
    answer(event, tell);
    if (event.what === 'turned') setBloomed(true);
    // The listener below adds pours and these events take them off. A shelf that is brought in
    // sets the count to 0, and an event that still comes after that must not take it lower.
    if (event.what === 'arrive' || event.what === 'whole') setPours((before) => Math.max(0, before - 1));
  });
  const show = useRef((change: Change) => {
    act(take, change);
  });
  const [{ water, hands, gesture }] = useState(() => {
    const water = newPlay(puzzle, {
      onLift: (up) => answerLift(up, tell),
      onTouch: (glass) => {
        ring(puzzle.now().table[glass].length / ROOM, tell);
        show.current({ how: 'nudge', glass });
      },
    });
    // Counts the glasses at each call, since the next shelf may have more: 4 colours stand in 6
    // glasses, 5 colours in 7.
    const places = () => placesFor(puzzle.now().table.length, room);
    const hands = newHands(places, water, (hand) => show.current({ how: 'hold', hand }));
    return { water, hands, gesture: fingersOnScript(hands.fingers) };
  });
  // Nothing runs at the start: `hands.stop` is the cleanup that React calls at the end.
  useEffect(() => hands.stop, [hands]);

  useEffect(() => {
    // A hint has its target glass at `move[1]`. Without a hint, or with one that only says how far
    // to go back, -1 stands for none.
    const point = () => show.current({ how: 'point', chosen: water.lifted.getState().glass, lit: puzzle.now().hints[0]?.move?.[1] ?? -1 });
    const stops = [water.lifted.subscribe(point), puzzle.use.subscribe(({ hints }, before) => hints !== before.hints && point())];
    return () => {
      for (const stop of stops) stop();
    };
  }, [water, puzzle]);
  useEffect(
    () =>
      puzzle.listen((now, before) => {
        const changes = poursOf(now, before);
        setBloomed(false);
        // Without a list of pours the whole shelf is brought in below, and what still ran no
        // longer counts.
        setPours((running) => (changes ? running + changes.length : 0));
        if (now.by === 'undo') tell.play('back', { volume: 0.4 });
        if (now.by === 'move' && now.done) tell.complete();
        for (const change of changes ?? []) show.current(change);
        if (changes) return;
        // A finished shelf has one hue in each glass that is not empty, so the first portion names
        // its flower: [[3, 3, 3, 3], [1, 1, 1, 1], [], []] gives [3, 1].
        const grown = before.done ? before.table.flatMap(([kind]) => (kind === undefined ? [] : [kind])) : [];
        // Cut from the front, so the oldest flowers go first.
        const flowers = [...before.own.flowers, ...grown].slice(-MOST_KEPT);
        if (grown.length) puzzle.remember({ flowers });
        show.current({ how: 'bringIn', places: placesFor(now.table.length, room), glasses: now.table, bouquet: flowers });
      }),
    [puzzle, room, tell.play, tell.complete],
  );

  // A tap wakes the scene, which shall not cost a frame: what it does not change stays as it is.
  const count = puzzle.use(({ table }) => table.length);
  const places = useMemo(() => placesFor(count, room), [count, room]);
  const { ready } = stage;
  const { picture } = surface;
  // React passes over a subtree whose element is the same object as before; `Spots` listens to the
  // puzzle and to the lifted glass by itself.
  const glasses = useMemo(
    () => (
      <Surface gesture={gesture} picture={picture}>
        {ready && <Spots game={water} places={places} />}
      </Surface>
    ),
    [gesture, picture, ready, water, places],
  );
  return (
    <Stage {...stage} portrait={pours ? undefined : stage.portrait}>
      {glasses}
      {ready && <Tools game={water} ink={INK[game.dark ? 'dark' : 'light']} top={places.toolsTop} ended={bloomed} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

function Tools({ game: { puzzle, lifted }, ...row }: { game: Player; ink: string; top: number; ended: boolean }) {
  // `past` holds the present table as well, so a length of 1 means that no pour stands.
  const lesson = puzzle.use(({ n, kind, past }) => !n && kind === 'few' && past.length === 1);
  const stuck = puzzle.use(({ table }) => isStuck(table));
  const next = puzzle.use(({ done, kind, n }) => (done ? whatComes(kind, n) : undefined));
  const lift = lifted(({ glass }) =>
    glass < 0 ? 'Tap a glass to lift it.' : 'Now tap a glass with the same colour on top, or an empty one.',
  );
  const say = lesson ? lift : stuck ? 'Nothing fits any more.' : next;
  return <PuzzleRow {...row} puzzle={puzzle} another="New glasses" kinds={KINDS} follow="Pour" say={say} helps={stuck} />;
}

/** The glasses as a list. */
function Spots({ game, places: { homes, cell, tall } }: { game: Player; places: Places }) {
  const glasses = game.puzzle.use(({ table }) => table);
  const { glass: chosen } = game.lifted();
  return glasses.map((glass, at) => (
    <NumberedSpot
      // biome-ignore lint/suspicious/noArrayIndexKey: a glass is its place
      key={at}
      n={at}
      label={describe(glass, at)}
      x={homes[at].x}
      y={homes[at].y + tall / 2}
      width={cell.width}
      height={tall}
      selected={at === chosen}
      onChoose={game.touch}
    />
  ));
}
