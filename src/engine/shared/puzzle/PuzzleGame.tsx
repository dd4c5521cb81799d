import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { View } from 'react-native';
import type { EventOf } from '@/kit/canvas/scene';
import type { OpenGame } from '../../open';
import type { Busy, Room } from '../stage/room';
import { NumberedSpot } from '../stage/Spot';
import { Stage } from '../stage/Stage';
import { Surface } from '../stage/Surface';
import type { Tell } from '../stage/useGame';
import { Leaving } from '../stage/useRounds';
import type { Looks, Toy, useToy } from '../stage/useToy';
import { Line } from '../words/Line';
import { SaidBy } from '../words/Said';
import { useEnding } from './ending';
import { Pointer } from './Pointer';
import { type Kinds, PuzzleRow } from './PuzzleRow';
import type { PuzzleNow } from './puzzle';
import type { PuzzleRules } from './rules';
import { usePainted } from './usePainted';
import { usePuzzle } from './usePuzzle';

/** What lies there now, and what was `seen` of it: see `seen` below. */
type Lying<Kind extends string, Start, Move, Table, Lit, Own, Seen> = PuzzleNow<Kind, Start, Move, Table, Lit, Own> & { seen: Seen };

/** What a puzzle can do to itself. */
export type Playing<Move, World extends { events: object[] }, Own = object, Seen = object> = {
  /** Changes the world, with a worklet. */
  act: ReturnType<typeof useToy<object, Room, World, object>>['act'];
  tell: Tell;
  /** Whether the rules allow it, and it changed anything. */
  move: (move: Move) => boolean;
  /** Shows once more what lies there, as after `undo`: for a hand that has moved something in vain. */
  layBack: () => void;
  /** The ending can be looked at, and something new is offered; `false` while one more of it is under way. */
  stands: (still?: boolean) => void;
  remember: (own: Partial<Own>) => void;
  see: (seen: Partial<Seen>) => void;
  /** Lets a screen reader announce something. */
  say: (says: string) => void;
};

/** Something that can be touched, or only read, without seeing it. Places are those of the middle. */
export type PuzzleSpot = {
  /** Its number, if that is not its place in the list. */
  n?: number;
  label: string;
  x: number;
  y: number;
  width: number;
  height?: number;
  selected?: boolean;
  /** For what is only read, such as a clue. */
  reads?: boolean;
};

type Parts<
  Kind extends string,
  Start,
  Move,
  Table,
  Lit,
  Places,
  World extends { events: object[] },
  Art extends object,
  Own,
  Seen,
  Now = Lying<Kind, Start, Move, Table, Lit, Own, Seen>,
  Play = Playing<Move, World, Own, Seen>,
> = Pick<
  Toy<object, Room, World, Art>,
  'sounds' | 'free' | 'step' | 'draw' | 'drawKept' | 'rehearses' | 'end' | 'longestStep' | 'hands'
> & {
  rules: PuzzleRules<Kind, Start, Move, Table, Lit>;
  /** What is kept besides moves, as it is in the beginning: such as who has come so far. */
  own?: Own;
  /** What words and spots have to know until another puzzle lies there, and nobody keeps: such as a cell that was chosen. */
  seen?: Seen;

  /** Where things stand. From `toolsTop` on there is a row of words and tools, `TOOLS` high. */
  place: (room: Room, start: Start) => Places;
  /** For `lesson` and `asks`: where the hand works. */
  busy?: (places: Places) => Busy;
  paint: (places: Places, looks: Looks, start: Start) => Art | Promise<Art>;
  /**
   * What the art depends on, such as the number of cells. While this is the same the art stays, and `show` lets the next puzzle come
   * (`by` is `open`). Without it, each is painted anew beneath the one before.
   */
  artOf?: (start: Start) => string | number;
  /** The world as the puzzle lies there. */
  make: (now: Now, places: Places, still: boolean) => World;

  /** What an event means: what is heard of it, the `move` that a hand has made, whether the ending `stands`. */
  hear: (event: EventOf<World>, play: Play, now: Now) => void;
  /** Shows a move, or what lies there after one was taken back. One `byHand` lies there already, and a quick hand is ahead of it. */
  show: (now: Now, play: Play, byHand: boolean) => void;
  /** Begins the ending, after the last move was shown. The visit counts already. */
  finish?: (now: Now, play: Play) => void;
  /** What is heard when a move is taken back, if it is not `back`. */
  back?: Parameters<Tell['play']>;
  /** Lights up what a hint means. Without it, `lit` is a list of spots by their numbers, and each gets a ring. */
  light?: (lit: Lit | undefined, play: Play) => void;
  /** The spots that get a ring besides. */
  rings?: (lit: Lit) => readonly number[];

  /** The puzzle as a list, for screen readers and keyboards. */
  spots: (now: Now, places: Places) => readonly PuzzleSpot[];
  /** What a press on the nth does. */
  press: (n: number, play: Play, now: Now) => void;

  /** The colour of words and tools, on the game's own ground. */
  ink: (dark: boolean, now: Now) => string;
  /** What the hand does, in one line for somebody new; nothing (`''`), if the game shows it. Tools come after the first move. */
  lesson?: string;
  /** One line in the place of tools: what is new here, why it is not right yet, one dry remark about the ending. */
  words: (now: Now, places: Places) => string | undefined;
  /** Whether a hint can help with these words, and stays beside them. */
  helps?: (now: Now) => boolean;
  /** What a solved puzzle still wants from a hand, such as "Set the marble on a roof." Then the visit counts when the ending `stands`. */
  asks?: (now: Now) => string | undefined;
  /** Offers the next one, such as "New board". */
  another: string;
  kinds?: Kinds<Kind, Table>;
  /** What a hint's button does that makes a move for you, such as "Push it". */
  follow?: string;
};

/** What a new puzzle brings: an object of its module. `slide-puzzle/` is one. */
export type Puzzle<
  Rules,
  Places extends { toolsTop: number },
  World extends { events: object[] },
  Art extends object,
  Own extends object = object,
  Seen extends object = object,
> =
  Rules extends PuzzleRules<infer Kind, infer Start, infer Move, infer Table, infer Lit>
    ? Parts<Kind, Start, Move, Table, Lit, Places, World, Art, Own, Seen>
    : never;

const BACK: Parameters<Tell['play']> = ['back', { volume: 0.4 }];

/** A puzzle on its table, with all that one can do besides playing. */
export function PuzzleGame<
  Kind extends string,
  Start,
  Move,
  Table,
  Lit,
  Places extends { toolsTop: number },
  World extends { events: object[] },
  Art extends object,
  Own extends object,
  Seen extends object,
>({
  game,
  puzzle: parts,
  onEvent,
  children,
}: {
  game: OpenGame;
  puzzle: Parts<Kind, Start, Move, Table, Lit, Places, World, Art, Own, Seen>;
  /** For what wants hooks, such as a sound that follows the hand: they stand in the component around. */
  onEvent?: (event: EventOf<World>, play: Playing<Move, World, Own, Seen>) => void;
  /** What lives there besides, such as whoever hears that the phone is shaken, or thinks about what lies there. */
  children?: (play: Playing<Move, World, Own, Seen>, now: Lying<Kind, Start, Move, Table, Lit, Own, Seen>) => ReactNode;
}) {
  type Now = PuzzleNow<Kind, Start, Move, Table, Lit, Own>;
  const { lesson, place, asks, own = {} as Own, seen: unseen = {} as Seen } = parts;
  const puzzle = usePuzzle<Kind, Start, Move, Table, Lit, Own & { played?: boolean }>(game, parts.rules, own);
  const [seen, setSeen] = useState(unseen);
  const newestSeen = useRef(seen);
  const see = (next: Seen) => {
    newestSeen.current = next;
    setSeen(next);
  };
  const current = useCallback(() => ({ ...puzzle.now(), seen: newestSeen.current }), [puzzle]);
  const now = { ...puzzle.use(), seen };

  const [toyOf] = useState(
    () =>
      (_: Start, lying: () => Now): Toy<object, Room, World, Art> => ({
        ...parts,
        first: {},
        // Each puzzle has places of its own.
        place: undefined,
        busy: undefined,
        paint: (room, looks) => parts.paint(place(room, lying().start), looks, lying().start),
        make: (_, room, still) => parts.make({ ...lying(), seen: newestSeen.current }, place(room, lying().start), still),
      }),
  );
  const byHand = useRef(false);
  const hear = (event: EventOf<World>) => {
    byHand.current = true;
    parts.hear(event, play, current());
    byHand.current = false;
    onEvent?.(event, play);
  };
  const { act, place: room, tell, stage, surface, before } = usePainted(game, puzzle, toyOf, hear, () => {}, parts.artOf);

  const asked = asks?.(now);
  const ending = useEnding(now.done, asked !== undefined);
  /** Whether the visit still has to count. */
  const owed = useRef(now.done && asked !== undefined);
  const play: Playing<Move, World, Own, Seen> = {
    act,
    tell,
    move: puzzle.move,
    layBack: () => parts.show({ ...current(), by: 'undo' }, play, false),
    stands(still = true) {
      ending.stands(still);
      if (!still || !owed.current) return;
      owed.current = false;
      tell.complete();
    },
    remember: puzzle.remember,
    see: (change) => see({ ...newestSeen.current, ...change }),
    say: puzzle.say,
  };

  const newest = useRef({ play, begin: ending.begin, see });
  useEffect(() => {
    newest.current = { play, begin: ending.begin, see };
  });
  useEffect(
    () =>
      puzzle.listen(({ by, start, done, own }, before) => {
        const { play, begin, see } = newest.current;
        if (by === 'open' || start !== before.start) {
          see(parts.seen ?? ({} as Seen));
          begin();
          if (parts.artOf && parts.artOf(start) === parts.artOf(before.start)) parts.show(current(), play, false);
          return;
        }
        if (by === 'undo') play.tell.play(...(parts.back ?? BACK));
        if (!own.played) puzzle.remember({ played: true } as Partial<Own & { played: boolean }>);
        parts.show(current(), play, byHand.current);
        if (by !== 'move' || !done) return;
        parts.finish?.(current(), play);
        owed.current = parts.asks?.(current()) !== undefined;
        if (!owed.current) play.tell.complete();
      }),
    [puzzle, parts, current],
  );
  const [hint] = now.hints;
  const lit = hint?.lit;
  useEffect(() => {
    parts.light?.(lit, newest.current.play);
  }, [lit, parts]);

  const places = useMemo(() => place(room, now.start), [place, room, now.start]);
  const spots = stage.ready ? parts.spots(now, places) : [];
  const press = useCallback((n: number) => parts.press(n, newest.current.play, current()), [parts, current]);
  const begun = lesson === undefined || now.own.played || now.canUndo || now.done || now.n > 0 || now.kind !== puzzle.kinds[0];
  const ringed = lit === undefined ? undefined : (parts.rings?.(lit) ?? (!parts.light && Array.isArray(lit) ? lit : undefined));
  const waits = asked !== undefined && !ending.offered;
  return (
    <Stage {...stage} busy={parts.busy?.(places)}>
      <Surface {...surface} {...ending.touches}>
        {spots.map(({ reads, n, ...spot }, at) =>
          reads ? <Reading key={n ?? at} {...spot} /> : <NumberedSpot key={n ?? at} n={n ?? at} {...spot} onChoose={press} />,
        )}
      </Surface>
      {stage.ready && ringed && <Pointer at={spots.filter(({ n }, at) => ringed.includes(n ?? at))} />}
      {stage.ready && begun && (
        <PuzzleRow
          puzzle={puzzle}
          ink={parts.ink(game.dark, now)}
          top={places.toolsTop}
          another={parts.another}
          kinds={parts.kinds}
          say={parts.words(now, places) ?? asked}
          helps={parts.helps?.(now) ?? true}
          follow={parts.follow}
          ended={ending.offered}
          left={asked !== undefined && ending.offered}
        />
      )}
      <Line>{!begun ? lesson : waits && now.done ? asked : undefined}</Line>
      {children?.(play, now)}
      {before && <Leaving image={before} still={room.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

const Reading = ({ label, x, y, width, height = width }: PuzzleSpot) => (
  <View
    accessible
    role="img"
    accessibilityLabel={label}
    style={{ position: 'absolute', left: x - width / 2, top: y - height / 2, width, height, pointerEvents: 'none' }}
  />
);
