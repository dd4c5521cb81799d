import type { SkCanvas } from '@shopify/react-native-skia';
import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useArt } from '@/kit/canvas/scene';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import type { OpenGame } from '../../open';
import { useRestingScene } from '../rest/useRestingScene';
import { Spot } from '../stage/Spot';
import { Stage } from '../stage/Stage';
import { Surface } from '../stage/Surface';
import { type DeckArt, drawCards, freeDeckArt, newDeckArt, rehearse } from './art';
import { type Cloth, paintCloth, paintRim } from './cloth';
import type { Card } from './deck';
import { leaveCards, moveCards, touchCards } from './hands';
import { type Piles, stepsOf } from './patience';
import type { Scenery } from './scenery';
import { CARD_HEIGHT } from './sheet';
import {
  type CardEvent,
  type Layout,
  layCards,
  markCards,
  newWorld,
  REHEARSAL,
  restingCards,
  shakeHead,
  spread,
  stepCards,
  type World,
} from './world';

export type TableProps<
  Places extends Layout = Layout,
  Thing extends object = object,
  Art extends object = object,
  Later extends object = object,
> = {
  game: OpenGame;
  paused: boolean;
  /** Where piles lie. The same object as long as the window keeps its size. */
  layout: Places;
  /** The same object as long as the game is open. */
  cloth: Cloth;
  /** Of what else than cards lies there, in the same cells. */
  sheet?: number;
  /** Paints what stands on the cloth, once. A function that stays the same. */
  paint: (canvas: SkCanvas) => void;
  scenery?: Scenery<Places, Thing, Art, Later>;
  /** The number of the deal, and how many were won before it. */
  deal: number;
  nth: number;
  /** Whether a wish was fulfilled that came with it. */
  wish: boolean;
  /** How it came to what lies there now; the seconds from one step to the next. */
  steps: readonly Piles[];
  pace: number;
  /** From which card on each pile can be lifted. */
  grips: readonly number[];
  /** Who gets sleepy, and how much, by card. */
  tired?: readonly number[];
  /** What a hint means. */
  marked?: { cards: readonly Card[]; piles: readonly number[] };
  /** Where so many cards of a pile may go. */
  hosts: (from: number, count: number) => readonly number[];
  /** A card was tapped: whether something came of it. Without an answer it was not meant. */
  onTap: (pile: number, index: number, leafs?: number) => boolean | undefined;
  onDrop: (from: number, to: number, count: number) => boolean;
  /** One pile is to go to another, as far as it can: for those who play it as a list. */
  onBring: (from: number, to: number) => boolean;
  onEvent: (event: CardEvent) => void;
  /** Lets a screen reader announce something. */
  onSay: (says: string) => void;
  /** What a screen reader says of a pile, if anything. */
  describe: (pile: number) => string | undefined;
  children?: ReactNode;
};

type TableArt<Art, Later> = { deck: DeckArt; cloth: Still; places: Still; thing?: Art; later?: Later };
const NOTHING = {};
type Peopled<Thing> = World & { thing?: Thing };

/** What stands on the cloth is sharper, and reaches no lower than the first card of each pile. */
function paintPlaces(
  { width, places }: Layout,
  area: PlayArea,
  { rim }: Cloth,
  dark: boolean,
  paint: TableProps['paint'],
  pixelRatio: number,
) {
  const low = Math.max(...places.map(({ y }) => y)) + (width * CARD_HEIGHT) / 100 + 20;
  return paintStill(
    [0, 0, area.width, Math.min(low, area.height)],
    (canvas) => {
      paintRim(canvas, area.width, rim, dark);
      paint(canvas);
    },
    Math.min(2, pixelRatio),
  );
}

/** A table with cards that are tapped, dragged singly and in rows, dealt and turned. It knows no rules. */
export function Table<Places extends Layout, Thing extends object, Art extends object, Later extends object>(
  props: TableProps<Places, Thing, Art, Later>,
) {
  const { game, paused, layout, cloth, sheet, paint, scenery, deal, nth, wish, steps, pace, grips, tired = [], marked, children } = props;
  const area = useArea();
  const { dark, host } = game;
  const piles = steps[steps.length - 1];
  const { step, draw, free, freeLater } = useMemo(() => livingWith(scenery), [scenery]);
  const painted = useArt(
    useCallback(
      async (size: PlayArea, pixelRatio: number): Promise<TableArt<Art, Later>> => {
        const deck = await newDeckArt(layout.width, dark, pixelRatio, sheet);
        return {
          deck,
          cloth: await paintCloth(size, cloth, dark),
          places: paintPlaces(layout, size, cloth, dark, paint, pixelRatio),
          thing: await scenery?.paint(layout, { dark, pixelRatio, deck }),
        };
      },
      [layout, dark, cloth, sheet, paint, scenery],
    ),
    free,
  );
  const later = useArt<Later>(
    useCallback(
      (_, pixelRatio) => scenery?.later?.paint(layout, { dark, pixelRatio }, deal) ?? (NOTHING as Later),
      [layout, dark, scenery, deal],
    ),
    freeLater,
  );
  const art = useMemo(() => painted && { ...painted, later }, [painted, later]);

  const onEvent = (event: CardEvent) => {
    const { hosts, onTap, onDrop } = props;
    props.onEvent(event);
    if (event.what === 'lift') change(markCards, [], hosts(event.pile, event.count));
    else if (event.what === 'drop') {
      const allowed = hosts(event.from, event.count);
      const to = event.over.find((pile) => allowed.includes(pile));
      if (to === undefined || !onDrop(event.from, to, event.count)) putBack();
    } else if (event.what === 'tap') {
      const moved = onTap(event.pile, event.index, event.leafs);
      if (!moved) putBack();
      if (moved === false && event.index >= 0) change(shakeHead, piles[event.pile][event.index]);
    }
  };
  const make = (): Peopled<Thing> => ({
    ...newWorld(layout, piles, grips, tired, host.reduce_motion),
    nth,
    wish,
    thing: scenery?.make(piles, layout, host.reduce_motion),
  });
  const { change, act, picture, gesture } = useRestingScene(make, step, draw, HANDS, { art, paused, onEvent });

  const putBack = () => {
    act(layCards, piles, grips, [], tired);
  };
  const laid = useRef(steps);
  // biome-ignore lint/correctness/useExhaustiveDependencies: cards are laid when there are new steps; all else follows from them
  useEffect(() => {
    if (laid.current === steps) return;
    laid.current = steps;
    const waits = stepsOf(steps).map((step) => step * pace);
    act(layCards, piles, grips, waits, tired, steps.length > 1 && steps[0].every((pile) => !pile.length));
  }, [steps]);
  useEffect(() => {
    act(count, nth, wish);
  }, [act, nth, wish]);
  useEffect(() => {
    if (!marked) return;
    act(markCards, marked.cards, marked.piles); // whoever lives there may answer
    return () => change(markCards, [], []);
  }, [marked, act, change]);

  return (
    <Stage game={game} ready={art !== undefined} portrait={art && ((canvas) => draw(canvas, { ...make(), frames: REHEARSAL }, area, art))}>
      <Surface gesture={gesture} picture={picture}>
        {art && <Spots {...props} onChoose={(pile) => change(markCards, [], pile === undefined ? [] : [pile])} />}
      </Surface>
      {art && children}
    </Stage>
  );
}

function count(world: World, nth: number, wish: boolean) {
  'worklet';
  world.nth = nth;
  world.wish = wish;
}

const HANDS = { down: touchCards, move: moveCards, up: leaveCards, resting: restingCards };

/** How a table moves and is drawn, with what lives on it. */
function livingWith<Places extends Layout, Thing extends object, Art extends object, Later extends object>(
  scenery?: Scenery<Places, Thing, Art, Later>,
) {
  const { step: stepThing, below, above, free: freeThing, later: ending } = scenery ?? {};
  const freeEnding = ending?.free;
  return {
    step(world: Peopled<Thing>, dt: number) {
      'worklet';
      stepCards(world, dt);
      if (world.thing && stepThing?.(world.thing, dt, world)) world.moving = true;
    },
    draw(canvas: SkCanvas, world: Peopled<Thing>, _area: unknown, { deck, cloth, places, thing: art, later }: TableArt<Art, Later>) {
      'worklet';
      if (world.frames < REHEARSAL) rehearse(canvas, world, deck);
      drawStill(canvas, cloth, deck.over);
      drawStill(canvas, places, deck.over);
      if (world.thing && art) below?.(canvas, world.thing, art);
      drawCards(canvas, world, deck);
      if (world.thing && art) above?.(canvas, world.thing, art, later);
    },
    free({ deck, cloth, places, thing }: TableArt<Art, Later>) {
      'worklet';
      freeDeckArt(deck);
      places.image.dispose();
      cloth.image.dispose();
      if (thing) freeThing?.(thing);
    },
    freeLater(later: Later) {
      'worklet';
      freeEnding?.(later);
    },
  };
}

type SpotsProps = Pick<TableProps, 'layout' | 'marked' | 'steps' | 'grips' | 'describe' | 'onTap' | 'onBring' | 'onSay'> & {
  onChoose: (pile?: number) => void;
};

/**
 * The piles as a list: choose one, then where it shall go. The same once more is a tap on its uppermost card. One from which nothing can be
 * lifted, such as a stock, is tapped at once, and so is a single card.
 */
function Spots({ layout: { width, places }, marked, steps, grips, describe, onTap, onBring, onSay, onChoose }: SpotsProps) {
  const [chosen, setChosen] = useState<number>();
  const choose = (pile?: number) => {
    setChosen(pile);
    onChoose(pile);
  };
  const piles = steps[steps.length - 1];
  const high = (width * CARD_HEIGHT) / 100;
  const begin = (pile: number) => {
    if (grips[pile] < piles[pile].length && !places[pile].single) {
      choose(pile);
      onSay('Chosen. Press it again to play it, or press where it should go.');
    } else onTap(pile, piles[pile].length - 1);
  };
  const activate = (pile: number) => {
    if (chosen === undefined) return begin(pile);
    choose();
    if (chosen === pile) onTap(pile, piles[pile].length - 1);
    // Whoever can't go there was not meant to: the next one is chosen, or the stock tapped.
    else if (!onBring(chosen, pile)) begin(pile);
  };
  return places.map(({ x, y, dx = 0, dy = 0, single }, pile) => {
    const label = single && !piles[pile].length ? undefined : describe(pile);
    if (!label) return null;
    const reach = spread(places[pile], width, piles[pile]).at(-1) ?? 0;
    return (
      <Spot
        // biome-ignore lint/suspicious/noArrayIndexKey: a pile is its place
        key={pile}
        label={label}
        x={x + (width + reach * dx) / 2}
        y={y + (high + reach * dy) / 2}
        width={width + reach * dx}
        height={high + reach * dy}
        selected={pile === chosen || (places[pile].single && marked?.piles.includes(pile))}
        onActivate={() => activate(pile)}
      />
    );
  });
}
