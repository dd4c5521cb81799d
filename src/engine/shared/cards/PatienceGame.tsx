import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { TOOLS } from '../cells/layout';
import { PuzzleRow } from '../puzzle/PuzzleRow';
import type { PuzzleRules } from '../puzzle/rules';
import { usePuzzle } from '../puzzle/usePuzzle';
import { type Room, roomOf } from '../stage/room';
import { type Tell, useGame } from '../stage/useGame';
import { Said } from '../words/Said';
import type { Cloth } from './cloth';
import { type Marked, type Move, type Piles, type Rules, stepsTo } from './patience';
import type { Scenery } from './scenery';
import { Table } from './Table';
import type { CardEvent, Layout } from './world';

/** What a new patience brings. `freecell/` is one: an object of its module. */
export type Patience<
  Kind extends string,
  Places extends Layout,
  Thing extends object,
  Art extends object,
  Later extends object = object,
> = {
  play: Rules['play'];
  /** How it is made, kept, won and hinted at. Made at each opening, as hints remember the way that they found. */
  newRules: () => PuzzleRules<Kind, number, Move, Piles, Marked>;

  /** Where piles lie. Below `room.bottom` are the tools. */
  place: (room: Room) => Places;
  cloth: (places: Places) => Cloth;
  /** Of what else than cards lies there, in the cells of the cards' picture. */
  sheet?: number;
  /** Paints what stands on the cloth. */
  paint: (canvas: SkCanvas, places: Places, dark: boolean) => void;
  /** What else lives there. Its event `stands` lets the ending be followed by an offer; without it, the last card does. */
  scenery?: Scenery<Places, Thing, Art, Later>;
  sounds: readonly string[];
  answer: (event: CardEvent, tell: Omit<Tell, 'complete' | 'best'>) => void;

  /** From which card on each pile can be lifted, and where so many cards of a pile may go. */
  grips: (piles: Piles) => readonly number[];
  hosts: (piles: Piles, from: number, count: number) => readonly number[];
  /** What a tap on a card means; on a pile without cards the index is -1. */
  tapped: (piles: Piles, pile: number, index: number) => Move | undefined;
  /** Whether a card that is tapped waits for another one: then both are `brought` together. */
  waits?: (piles: Piles, pile: number) => boolean;
  /** Whether what was turned from the stock is of use: whoever leafs through it stops there. */
  fits?: (piles: Piles) => boolean;
  /** Whether a tap on a pile asks for a hint: somebody sits there who knows. */
  asked?: (pile: number) => boolean;
  /** What it means to bring one pile to another, for those who play it as a list. */
  brought: (piles: Piles, from: number, to: number) => Move | undefined;
  /** How sleepy each card is. */
  tired?: (past: readonly Piles[]) => readonly number[];

  /** What a screen reader says of a pile, if anything. */
  describe: (piles: Piles, pile: number) => string | undefined;
  /** For somebody's first moves, by how many they have made. Tools come after the first one. */
  lessons: readonly string[];
  /** Why a card stays where it is, or can't lie where it was let go. */
  whyNot: (piles: Piles, pile: number, index: number) => string | undefined;
  whyNotThere?: (piles: Piles, move: Move) => string | undefined;
  isStuck: (piles: Piles) => boolean;
  /** Whether somebody goes in circles: then it is looked for them whether there is still a way. */
  circles?: (past: readonly Piles[]) => boolean;
  /** What can be done now that could not before, if that has to be said; `nth` is how many deals somebody had won before this one. */
  invites?: (piles: Piles, nth: number) => string | undefined;
  /** Whether a wish was fulfilled that came with a later deal. */
  fulfils?: (past: readonly Piles[], nth: number) => boolean;
  /** One dry line about how it went, or whatever is said at the end of that deal. */
  ending: (past: readonly Piles[], deal: number, nth: number) => string;
  best?: (past: readonly Piles[]) => Parameters<Tell['best']>[0];
  /** Several kinds, such as one card at a time or three, have words of their own. */
  kinds: Record<Kind, { name: string; about: string }>;
};

/** Seconds from one card that goes by itself to the next, and from one that is dealt. */
const PACE = 0.1;
const DEALING = 0.022;
/** Who taps twice means one card: so many milliseconds later the one below it has not been meant. */
const TWICE_MS = 350;
const READING_MS = 7000;
const DEALS = {
  icon: 'cards-outline',
  label: 'Deals',
  title: 'Deal the cards',
  fresh: 'New',
  again: { name: 'This one again', about: 'From its start.' },
  today: { name: 'Today’s deal', about: 'The same for everybody.' },
};

/** A patience on its table, with all that one can do besides moving cards. */
export function PatienceGame<Kind extends string, Places extends Layout, Thing extends object, Art extends object, Later extends object>({
  game,
  patience,
}: {
  game: OpenGame;
  patience: Patience<Kind, Places, Thing, Art, Later>;
}) {
  const { hosts, tapped, brought, whyNot, whyNotThere, lessons, scenery, paint: paintOn } = patience;
  const { dark } = game;
  const area = useArea();
  const { paused, complete, best, ...tell } = useGame(game);
  const [{ toolsTop, layout, cloth, rules }] = useState(() => {
    const room = roomOf(game, area); // in a window of another size a game opens anew
    const places = patience.place({ ...room, bottom: room.bottom - TOOLS });
    return { toolsTop: room.bottom - TOOLS, layout: places, cloth: patience.cloth(places), rules: patience.newRules() };
  });
  const puzzle = usePuzzle(game, rules, { played: false, won: 0 });
  useSounds(patience.sounds);

  const now = puzzle.use();
  const { table: piles, done, past, moves, by } = now;
  const { play, grips: gripsOf, tired: tiredOf } = patience;
  const steps = useMemo(() => stepsTo({ play }, { past, moves, by }), [play, past, moves, by]);
  const tired = useMemo(() => tiredOf?.(past), [tiredOf, past]);
  const grips = useMemo(() => gripsOf(piles), [gripsOf, piles]);
  const stuck = useMemo(
    () => !done && (patience.isStuck(piles) || (by === 'move' && patience.circles?.(past) === true)),
    [patience, done, piles, by, past],
  );
  const paint = useCallback((canvas: SkCanvas) => paintOn(canvas, layout, dark), [paintOn, layout, dark]);
  const nth = now.own.won - (done ? 1 : 0);
  const invited = patience.invites?.(piles, nth);
  const wish = useMemo(() => done && patience.fulfils?.(past, nth) === true, [patience, done, past, nth]);
  const [newcomer] = useState(!now.own.played);
  const [answered, explain] = useAnswer(piles, () => puzzle.now().table);
  const [stands, setStands] = useState(done);
  const lastTap = useRef({ pile: -1, at: 0 });

  useEffect(() => {
    if (!done) setStands(false);
    else if (!scenery) {
      const timer = setTimeout(() => setStands(true), 1000 * (steps.length * PACE + 0.8));
      return () => clearTimeout(timer);
    }
  }, [done, scenery, steps]);
  // Whoever can't go on sees at once where it was still possible.
  useEffect(() => {
    if (stuck && !puzzle.now().hints.length) puzzle.hint();
  }, [stuck, puzzle]);
  const { play: sound } = tell;
  useEffect(
    () =>
      puzzle.listen((next, before) => {
        if (next.by !== 'open') return;
        sound('shuffle', { volume: 0.5 });
        // After a win one gets what was offered: a new deal, not one that was given up.
        if (before.done && next.moves.length) puzzle.turnTo(next.kind);
      }),
    [puzzle, sound],
  );

  /** A quick hand is ahead of the picture. */
  const current = () => puzzle.now().table;
  const move = (wanted: Move | undefined) => {
    if (!wanted || !puzzle.move(wanted)) return false;
    if (!puzzle.now().own.played) puzzle.remember({ played: true });
    if (newcomer) explain(lessons[puzzle.now().moves.length]);
    if (puzzle.now().done) {
      complete();
      puzzle.remember({ won: puzzle.now().own.won + 1 });
      if (patience.best) best(patience.best(puzzle.now().past));
    }
    return true;
  };

  const [first, setFirst] = useState<{ pile: number; piles: Piles }>();
  const waiting = useMemo(() => (first && first.piles === piles ? { cards: [], piles: [first.pile] } : undefined), [first, piles]);
  const pair = (pile: number) => {
    puzzle.endHint();
    const other = first?.piles === current() ? first.pile : undefined;
    if (other === pile) setFirst(undefined);
    else if (other === undefined || !move(brought(current(), other, pile))) {
      if (other !== undefined) explain(whyNotThere?.(current(), [other, pile, 1]));
      setFirst({ pile, piles: current() });
    } else return true;
  };

  return (
    <Table
      game={game}
      paused={paused}
      layout={layout}
      cloth={cloth}
      sheet={patience.sheet}
      paint={paint}
      scenery={scenery}
      deal={now.start}
      nth={nth}
      wish={wish}
      steps={steps}
      pace={by === 'open' ? DEALING : PACE}
      grips={grips}
      tired={tired}
      marked={now.hints[0]?.lit ?? waiting}
      hosts={(from, count) => hosts(current(), from, count)}
      onTap={(pile, index, leafs = 0) => {
        if (leafs > 1 && patience.fits?.(current())) return;
        if (patience.asked?.(pile)) return void (done || puzzle.hint());
        const open = current()[pile][index] >= 0; // a stock is tapped as quickly as one likes
        if (open && lastTap.current.pile === pile && performance.now() - lastTap.current.at < TWICE_MS) return;
        if (move(tapped(current(), pile, index))) {
          lastTap.current = { pile, at: performance.now() };
          return true;
        }
        if (patience.waits?.(current(), pile)) return pair(pile);
        explain(whyNot(current(), pile, index));
        return false;
      }}
      onDrop={(from, to, count) => move([from, to, count])}
      onBring={(from, to) => {
        if (move(brought(current(), from, to))) return true;
        explain(whyNotThere?.(current(), [from, to, 1]));
        return false;
      }}
      onEvent={(event) => {
        patience.answer(event, tell);
        if (event.what === 'stands') setStands(true);
        if (event.what === 'lift') puzzle.endHint();
        const why = event.what === 'drop' && event.over.length && whyNotThere?.(current(), [event.from, event.over[0], event.count]);
        if (why) explain(why);
      }}
      onSay={puzzle.say}
      describe={(pile) => patience.describe(piles, pile)}
    >
      <PuzzleRow
        puzzle={puzzle}
        ink={dark ? '#DCE6DA' : '#F6FBF2'}
        top={toolsTop}
        another="New deal"
        kinds={{ ...DEALS, words: patience.kinds }}
        say={done ? patience.ending(past, now.start, nth) : (answered ?? invited ?? (newcomer && by === 'start' ? lessons[0] : undefined))}
        helps={!done && (answered ? !lessons.includes(answered) : invited !== undefined)}
        ended={done && stands}
      />
      <Said>{now.says}</Said>
    </Table>
  );
}

/** What was said of the cards as they lie: until there was time to read it, or they lie otherwise. */
function useAnswer(piles: Piles, current: () => Piles) {
  const [answer, setAnswer] = useState<{ say?: string; piles: Piles }>();
  useEffect(() => {
    if (!answer) return;
    const timer = setTimeout(() => setAnswer(undefined), READING_MS);
    return () => clearTimeout(timer);
  }, [answer]);
  return [answer?.piles === piles ? answer.say : undefined, (say?: string) => setAnswer({ say, piles: current() })] as const;
}
