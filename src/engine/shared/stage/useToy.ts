import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useRef, useState } from 'react';
import { scheduleOnUI } from 'react-native-worklets';
import { type Draw, type EventOf, type Step, useArt } from '@/kit/canvas/scene';
import type { Touches } from '@/kit/canvas/touches';
import { type PlayArea, useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useHeardAtOnce } from '../rest/useHeardAtOnce';
import { useRestingScene } from '../rest/useRestingScene';
import { useKept } from './kept';
import { type Busy, type Room, roomOf } from './room';
import { useGame } from './useGame';
import { useRehearsed } from './useRehearsed';

/** What art is painted for; `colors` are the two of the entry, which lead. */
export type Looks = { dark: boolean; colors: readonly string[]; area: PlayArea; pixelRatio: number };

/** What a game is made of: an object of its module. Whatever a world does is a worklet. */
export type Toy<Kept extends object, Place extends object, World extends { events: object[] }, Art extends object> = {
  /** All that it plays, so that the first touch is heard. */
  sounds: readonly string[];
  /** Where it begins for somebody new: also its first seed, so that nobody finds another world than the one that was there. */
  first: Kept;
  /** Where things stand; the room itself, if it is left out. In a window of another size a game opens anew. */
  place?: (room: Room) => Place;
  busy?: (place: Place) => Busy;
  /** `kept` is for what was drawn before and is painted once. */
  paint: (place: Place, looks: Looks, kept: Kept) => Art | Promise<Art>;
  free: (art: Art) => void;
  /** The world as it goes on from what was kept. */
  make: (kept: Kept, place: Place, still: boolean) => World;
  step: Step<World>;
  draw: Draw<World, Art>;
  /** Draws the picture that covers its next opening, if that is not the same: on another thread, so without pictures made by this one. */
  drawKept?: Draw<World, Art>;
  /** For how many seconds a first touch and what it sets off are drawn beneath the cover: see `useRehearsed`. Drawing must leave no marks in the art. */
  rehearses?: number;
  /** Frees what drawing has left in the world itself, such as pictures of what stands still. */
  end?: (world: World) => void;
  hands: Touches<World> & {
    /** Whether nothing moves any more, not even under a resting finger: then it takes no frames. */
    resting: (world: World) => boolean;
  };
  /** In seconds, for what must keep a beat: see `LoopOptions`. */
  longestStep?: number;
};

/**
 * The frame of a game:
 *
 *     const toy = useToy(game, BELLS, (event) => answer(event, toy.tell));
 *     return <Stage {...toy.stage}><Surface {...toy.surface} /><Line>{toy.kept.rings ? undefined : 'Ring one.'}</Line></Stage>;
 *
 * Events of the world arrive at once. One with `kept` says where the game goes on the next time; so does `keep`, for what the world does
 * not know. What is kept `unseen`, such as a line that still grows, draws no words anew. `act` and `change` are those of
 * `useRestingScene`.
 */
export function useToy<Kept extends object, Place extends object, World extends { events: object[] }, Art extends object>(
  game: OpenGame,
  toy: Toy<Kept, Place, World, Art>,
  onEvent: (event: EventOf<World>) => void,
) {
  const area = useArea();
  const { dark, host } = game;
  const { paused, ...tell } = useGame(game);
  const [first, write] = useKept(game, toy.first);
  const [kept, setKept] = useState(first);
  const newest = useRef(first);
  const keep = useCallback(
    (change: Partial<Kept>, unseen = false) => {
      newest.current = { ...newest.current, ...change };
      write(newest.current);
      if (!unseen) setKept(newest.current);
    },
    [write],
  );
  useSounds(toy.sounds);

  const [place] = useState(() => toy.place?.(roomOf(game, area)) ?? (roomOf(game, area) as Place));
  const art = useArt(
    useCallback(
      (size: PlayArea, pixelRatio: number) => toy.paint(place, { dark, colors: host.colors, area: size, pixelRatio }, newest.current),
      [toy, place, dark, host],
    ),
    toy.free,
  );
  const make = () => toy.make(newest.current, place, host.reduce_motion);
  const hear = (event: EventOf<World>) => {
    const { kept: next } = event as { kept?: Partial<Kept> };
    if (next) keep(next);
    onEvent(event);
  };
  const hands = useHeardAtOnce(toy.hands, hear);
  const draw = useRehearsed(toy, art, make);
  const { act, change, world, gesture, picture } = useRestingScene(make, toy.step, draw, hands, {
    art,
    paused,
    onEvent: hear,
    longestStep: toy.longestStep,
  });

  const { end } = toy;
  useEffect(() => {
    if (!end) return;
    return () =>
      scheduleOnUI(() => {
        'worklet';
        end(world.value);
      });
  }, [end, world]);

  return {
    kept,
    keep,
    /** What was kept a moment ago, for those who can't wait for the next render. */
    newest,
    place,
    art,
    act,
    change,
    world,
    tell,
    paused,
    stage: {
      game,
      ready: art !== undefined,
      busy: toy.busy?.(place),
      portrait:
        art &&
        ((canvas: SkCanvas) => {
          const now = make();
          (toy.drawKept ?? toy.draw)(canvas, now, area, art);
          end?.(now);
        }),
    },
    surface: { gesture, picture },
  };
}
