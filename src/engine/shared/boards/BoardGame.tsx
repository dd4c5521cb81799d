import type { SkCanvas } from '@shopify/react-native-skia';
import { type ComponentType, type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { EventOf, Step } from '@/kit/canvas/scene';
import { Sheet } from '@/kit/controls/Sheet';
import type { PlayArea } from '@/kit/frame/area';
import type { OpenGame } from '../../open';
import { MatchRow } from '../rival/MatchRow';
import { type Guest, handOf, NAMES, nextFor } from '../rival/rivals';
import { useBored } from '../rival/useBored';
import { useMatch } from '../rival/useMatch';
import { NumberedSpot, Spot } from '../stage/Spot';
import { Stage } from '../stage/Stage';
import { Surface } from '../stage/Surface';
import type { Tell } from '../stage/useGame';
import { type Toy, useToy } from '../stage/useToy';
import { Offer } from '../words/Offer';
import { SaidBy } from '../words/Said';
import type { Place } from './carry';
import { HANDS } from './hands';
import { type BoardEvent, type BoardWorld, besideOf, type Change, newBoardWorld, take as takeThings } from './play';
import { EARLY } from './setting';
import { type Carrying, changeOf, lookOf, MOST_WOOL, type Now, standingOf, UNSHAKEN } from './standing';
import { layTable, type Places, screenX, screenY, sizeAt } from './table';
import { threadY } from './thread';

/** A game for two in which things are carried over a board. `chess/` is one: an object of its module. */
export type BoardPlay<Move, Table, World extends BoardWorld, Art extends object> = {
  carrying: Carrying<Move, Table>;
  /** What can be chosen besides, such as what a pawn becomes. */
  choices?: (table: Table, move: Move) => { title: string; offers: readonly { name: string; about: string; move: Move }[] } | undefined;

  paint: (places: Places, dark: boolean) => Promise<Art>;
  free: (art: Art) => void;
  draw: (canvas: SkCanvas, world: World, area: PlayArea, art: Art) => void;
  /** For a world in which more lives than what is carried. */
  make: (world: BoardWorld) => World;
  step: Step<World>;
  /** Where things are not carried from square to square: see `setting`. */
  hands?: Toy<object, Places, World, Art>['hands'];
  /** What the world makes of a change, where more has to follow it than things that are carried; it goes on with `take`. */
  take?: (world: World, change: Change) => void;
  /** What can be touched without seeing it, if that is not all squares. */
  Spots?: ComponentType<{ table: Table; places: Places; onTouch: (place: Place) => void }>;
  /** What is done after a game, if it is not to shake the paw: it clears the board, so the next game lies there at once. */
  farewell?: string;
  sounds: readonly string[];
  answer: (event: EventOf<World>, tell: Tell, table: Table) => void;

  ink: (dark: boolean) => string;
  about: Record<Guest, string>;
  /** What a screen reader says of a place. */
  describe: (table: Table, place: Place) => string;
  /** What is said below the board. `stuck` is a thing that was touched in vain; `atKnot` is where a lost game tipped. */
  words: (now: Now<Move, Table>, stuck: number | undefined, atKnot: boolean) => string | undefined;
  /** Something that is counted when a move was yours. */
  onMove?: (now: Now<Move, Table>, tell: Tell) => void;
};

/** After so many moves one hears of the ring. */
const TOLD = 9;

/** A board on its table, somebody opposite, and the thread that pulls the game back. */
export function BoardGame<Move, Table, World extends BoardWorld, Art extends object>({
  game,
  play,
  children,
}: {
  game: OpenGame;
  play: BoardPlay<Move, Table, World, Art>;
  children?: ReactNode;
}) {
  const { carrying, take = takeThings, Spots } = play;
  const match = useMatch(game, carrying.rules, UNSHAKEN);
  const now = match.use();
  /** Where a lost game tipped: it is remembered while one looks for something better. */
  const knot = useRef(-1);
  const standing = useCallback(
    (now: Now<Move, Table>) => {
      if (now.tipped !== undefined) knot.current = now.tipped;
      else if (now.line.length === now.past.length) knot.current = -1;
      return standingOf(carrying, now, knot.current);
    },
    [carrying],
  );
  const [toy] = useState(
    (): Toy<object, Places, World, Art> => ({
      sounds: play.sounds,
      first: {},
      place: ({ width, height, top, bottom }) => layTable({ width, height }, carrying.grid, top / height, 1 - bottom / height),
      paint: (places, { dark }) => play.paint(places, dark),
      free: play.free,
      make: (_, places, still) => play.make(newBoardWorld(places, carrying.things, standing(match.now()), still)),
      step: play.step,
      draw: play.draw,
      hands: play.hands ?? (HANDS as Toy<object, Places, World, Art>['hands']),
    }),
  );

  const [stuck, setStuck] = useState<number>();
  const [asked, ask] = useState<ReturnType<NonNullable<typeof play.choices>>>();
  /** Words about an ending wait until it can be seen. */
  const [settled, setSettled] = useState(true);
  /** Nobody asks for a handshake before there is a hand. */
  const [offered, setOffered] = useState(true);

  const { act, place, tell, stage, surface } = useToy(game, toy, (event) => {
    play.answer(event, tell, match.now().table);
    const one = event as BoardEvent;
    if (one.what === 'lift') setStuck(undefined);
    if (one.what === 'stuck') setStuck(one.thing);
    if (one.what === 'hopped') match.remember({ begun: one.begun });
    if (one.what === 'moved') moved(one.way);
    if (one.what === 'stitch') {
      const look = lookOf(carrying, match.now(), one.move, one.led);
      if (look) act(take, look);
    }
    if (one.what === 'pulled') {
      match.goTo(one.move);
      if (!match.now().own.slid) match.remember({ slid: true });
    }
    if (one.what === 'offered') setOffered(true);
    if (one.what === 'settled') {
      match.settled();
      setSettled(true);
      const { over, seat, own } = match.now();
      if (over && seat.guest === 'friend' && !own.shaken && !play.farewell) shaken();
    }
    if (one.what === 'shaken') shaken();
    if (one.what === 'anew' && match.now().own.shaken) next();
  });
  const next = () => match.again((match.now().on ?? 0) + 1);
  const shaken = () => {
    tell.complete();
    const { own, seat } = match.now();
    const wool = [...own.wool, ['dog', 'cat', 'owl', 'friend'].indexOf(seat.guest)].slice(-MOST_WOOL);
    match.remember({ shaken: true, wool });
    act(take, { how: 'wool', wool });
    if (play.farewell) next();
  };
  const standAgain = () => {
    act(take, { how: 'stand', next: standing(match.now()) });
  };
  const commit = (move: Move) => {
    const before = match.now().past;
    match.move(move);
    const { past, waits } = match.now();
    if (past === before && waits === undefined) standAgain();
    else play.onMove?.(match.now(), tell);
  };
  const moved = (way: number) => {
    const { table } = match.now();
    const { move } = carrying.waysOf(table)[way];
    const choices = play.choices?.(table, move);
    if (choices) ask(choices);
    else commit(move);
  };

  useEffect(
    () =>
      match.listen((now, before) => {
        if (now.over && now.by === 'move') {
          setSettled(false);
          setOffered(false);
        }
        setStuck(undefined);
        if (!now.over && now.own.shaken) match.remember({ shaken: false });
        if (now.own.begun) match.remember({ begun: undefined });
        standing(now);
        act(take, changeOf(carrying, now, before, knot.current));
      }),
    [match, act, take, carrying, standing],
  );
  const { tipped } = now;
  useEffect(() => {
    if (tipped === undefined) return;
    knot.current = tipped;
    act(take, { how: 'knot', knot: tipped });
  }, [tipped, act, take]);
  useBored(
    match,
    useCallback(() => {
      act(take, { how: 'bored' });
    }, [act, take]),
  );

  /** Where somebody lifts a thing whom no glowing squares can tell where it may go. */
  const lifted = useRef<Place>(undefined);
  const touch = (place: Place) => {
    const { table, thinks } = match.now();
    if (thinks) return;
    act(take, { how: 'touch', place });
    const isHere = (one: Place) => one.x === place.x && one.z === place.z;
    const stands = carrying.standsOf(table);
    const ways = carrying.waysOf(table).filter(({ way }) => isHere(stands[way.thing]));
    const again = lifted.current !== undefined && isHere(lifted.current);
    lifted.current = ways.length && !again ? place : undefined;
    const names = ways.map(({ way: { stops } }) => play.describe(table, stops[stops.length - 1]).split(/[:,]/)[0]);
    if (ways.length) match.say(again ? 'Put back.' : `Lifted. It can go to ${names.join(', ')}.`);
  };

  const ink = play.ink(game.dark);
  const ended = now.over && now.own.shaken && settled;
  const hand = carrying.things.telling ? besideOf(place) : { x: 0.56 * place.columns, z: 0.64 * place.rows };
  const shakes = now.over && now.seat.guest !== 'friend' && !now.own.shaken && !play.farewell;
  const better = ended && now.winner === 0 ? nextFor(now.seat) : undefined;
  const words = better
    ? `The ${NAMES[better].toLowerCase()} would play you, too.`
    : settled
      ? stuck === EARLY
        ? `First see what the ${NAMES[now.seat.guest].toLowerCase()} does.`
        : play.words(now, stuck, knot.current === now.past.length - 1)
      : undefined;
  const asks = shakes && offered ? `Shake ${handOf(now.seat.guest)}.` : undefined;
  // The ring is told of once, when there is something to look back at.
  const canSlide = !now.own.slid && !now.thinks && !now.over && now.line.length > TOLD && now.line.length < TOLD + 6;
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready && (
          <>
            {Spots ? (
              <Spots
                table={now.table}
                places={place}
                onTouch={(place) => {
                  act(take, { how: 'touch', place });
                }}
              />
            ) : (
              <Squares places={place} table={now.table} describe={play.describe} onTouch={touch} />
            )}
            {(shakes || (now.over && play.farewell && !now.own.shaken)) && (
              <Spot
                label={play.farewell ?? `Shake ${handOf(now.seat.guest)}`}
                x={screenX(place, hand.x, hand.z)}
                y={screenY(place, hand.z)}
                width={place.unit}
                onActivate={() => {
                  act(take, { how: 'shake' });
                }}
              />
            )}
            {now.line.length > 1 && <ThreadSpots places={place} at={now.past.length - 1} all={now.line.length - 1} onGo={match.goTo} />}
          </>
        )}
      </Surface>
      {stage.ready && (
        <MatchRow
          match={match}
          ink={ink}
          top={place.toolsTop}
          about={play.about}
          undo={now.over && now.tipped !== undefined ? 'Rewind' : undefined}
          say={[words, asks].filter(Boolean).join('\n') || (canSlide ? 'Slide the ring on the thread to look back.' : undefined)}
          next={ended ? next : undefined}
        />
      )}
      {children}
      <Sheet
        visible={asked !== undefined}
        title={asked?.title ?? ''}
        onClose={() => {
          ask(undefined);
          standAgain();
        }}
      >
        {asked?.offers.map(({ name, about, move }) => (
          <Offer
            key={name}
            name={name}
            about={about}
            state="Choose"
            onPress={() => {
              ask(undefined);
              commit(move);
            }}
          />
        ))}
      </Sheet>
      <SaidBy play={match.use} />
    </Stage>
  );
}

type SquaresProps<Table> = {
  places: Places;
  table: Table;
  describe: (table: Table, place: Place) => string;
  onTouch: (place: Place) => void;
};

/** The board as a list of places, the far ones first. One is pressed to lift what stands there, another to set it down. */
function Squares<Table>({ places, table, describe, onTouch }: SquaresProps<Table>) {
  const { columns, rows, unit, crossings } = places;
  // Where lines cross, or between them.
  const [across, all, off] = crossings ? [columns + 1, (columns + 1) * (rows + 1), 0] : [columns, columns * rows, 0.5];
  const newest = useRef(onTouch);
  useEffect(() => {
    newest.current = onTouch;
  });
  const touch = useCallback((n: number) => newest.current({ x: (n % across) + off, z: Math.floor(n / across) + off }), [across, off]);
  const squares = useMemo(
    () => Array.from({ length: all }, (_, n): Place => ({ x: (n % across) + off, z: Math.floor(n / across) + off })),
    [all, across, off],
  );
  return squares.map((at, n) => (
    <NumberedSpot
      // biome-ignore lint/suspicious/noArrayIndexKey: a square is its place
      key={n}
      n={n}
      label={describe(table, at)}
      x={screenX(places, at.x, at.z)}
      y={screenY(places, at.z)}
      width={unit * sizeAt(places, at.z)}
      height={(places.high / rows) * sizeAt(places, at.z)}
      onChoose={touch}
    />
  ));
}

type ThreadSpotsProps = { places: Places; at: number; all: number; onGo: (moves: number) => void };

function ThreadSpots({ places, at, all, onGo }: ThreadSpotsProps) {
  const [y, width] = [threadY(places), places.width / 2 - 12];
  return (
    <>
      {at > 0 && (
        <Spot label="Back to an earlier move" x={places.width / 4} y={y} width={width} height={24} onActivate={() => onGo(at - 1)} />
      )}
      {at < all && (
        <Spot label="On to a later move" x={0.75 * places.width} y={y} width={width} height={24} onActivate={() => onGo(at + 1)} />
      )}
    </>
  );
}
