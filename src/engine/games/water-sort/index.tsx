import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { NumberedSpot } from '../../shared/board/Spot';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { isSorted, type Stack } from '../../shared/stacks/stacks';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { SaidBy } from '../../shared/words/Said';
import { drawWater, freeWater, paintWater } from './art';
import { Below } from './Below';
import { INK } from './colours';
import { describe, NOTHING } from './game';
import type { Hand } from './glasses';
import { newHands } from './hands';
import { type Places, placesFor } from './places';
import { newPlay, type Player } from './play';
import { answer, answerLift, ring, WATER_SOUNDS } from './sounds';
import { ROOM } from './waters';
import { bringIn, hold, newWorld, nudge, point, pour, resting, stepWorld, type WaterEvent, type World } from './world';

/** Glasses with layers of coloured water. One that holds a single hue gets a white carnation; when all do, the flowers drink. */
export default function WaterSort(game: OpenGame) {
  const area = useArea();
  const { paused, complete, ...tell } = useGame(game);
  const [kept, keep] = useKept(game, NOTHING);
  const { top, bottom, dark } = game;
  const still = game.host.reduce_motion;

  const placesOf = (glasses: readonly Stack[]) => placesFor(glasses.length, area, top, bottom);
  const told = useRef<(change: Change) => void>(undefined);
  const [{ water, hands }] = useState(() => {
    const tellWorld = (change: Change) => told.current?.(change);
    const water: Player = newPlay(kept, keep, {
      onPour: (move, kind, back) => {
        if (back) tell.play('back', { volume: 0.4 });
        setPours((before) => before + 1);
        tellWorld({ how: 'pour', move, kind, back });
      },
      onLift: (up) => answerLift(up, tell),
      onTouch: (glass) => {
        ring(water.play.getState().glasses[glass].length / ROOM, tell);
        tellWorld({ how: 'nudge', glass });
      },
      onShelf: (glasses) => {
        setBloomed(isSorted(glasses, ROOM));
        setPours(0);
        tellWorld({ how: 'bringIn', places: placesOf(glasses), glasses });
      },
      onSorted: () => complete(),
    });
    return {
      water,
      hands: newHands(
        () => placesOf(water.play.getState().glasses),
        water,
        (hand) => tellWorld({ how: 'hold', hand }),
      ),
    };
  });
  useEffect(() => hands.stop, [hands]);
  useSounds(WATER_SOUNDS);
  const [bloomed, setBloomed] = useState(() => isSorted(water.play.getState().glasses, ROOM));
  // While water runs, no picture is taken for the next opening: that would cost it frames.
  const [pours, setPours] = useState(0);
  const count = water.play(({ glasses }) => glasses.length);
  const places = useMemo(() => placesFor(count, area, top, bottom), [count, area, top, bottom]);

  const art = useArt(
    useCallback((size: PlayArea, pixelRatio: number) => paintWater(size, dark, pixelRatio), [dark]),
    freeWater,
  );
  const onEvent = (event: WaterEvent) => {
    answer(event, tell);
    if (event.what === 'turning') setBloomed(true);
    if (event.what === 'arrive' || event.what === 'whole') setPours((before) => Math.max(0, before - 1));
  };
  const make = () => newWorld(places, water.play.getState().glasses, still);
  const { act, picture } = useRestingScene(make, stepWorld, drawWater, HANDS, { art, paused, onEvent });
  useEffect(() => {
    told.current = (what) => {
      act(take, what);
    };
    return water.play.subscribe(({ chosen, hint }, before) => {
      if (chosen !== before.chosen || hint !== before.hint) told.current?.({ how: 'point', chosen, lit: hint?.pour?.[1] ?? -1 });
    });
  }, [act, water]);

  // A tap wakes the scene, which shall not cost a frame: what it does not change stays as it is.
  const ready = art !== undefined;
  const surface = useMemo(
    () => (
      <Surface gesture={hands.gesture} picture={picture}>
        {ready && <Spots game={water} places={places} />}
      </Surface>
    ),
    [hands, picture, ready, water, places],
  );

  return (
    <Stage
      game={game}
      ready={ready}
      portrait={
        art && !pours
          ? (canvas) => drawWater(canvas, newWorld(placesOf(water.play.getState().glasses), water.play.getState().glasses, true), area, art)
          : undefined
      }
    >
      {surface}
      {ready && <Below game={water} ink={INK[dark ? 'dark' : 'light']} top={places.toolsTop} bloomed={bloomed} />}
      <SaidBy play={water.play} />
    </Stage>
  );
}

const HANDS = { resting };

/** What the player does, for the world on the other thread. */
type Change =
  | { how: 'pour'; move: readonly [number, number, number]; kind: number; back: boolean }
  | { how: 'nudge'; glass: number }
  | { how: 'hold'; hand?: Hand }
  | { how: 'point'; chosen: number; lit: number }
  | { how: 'bringIn'; places: Places; glasses: readonly Stack[] };

function take(world: World, change: Change) {
  'worklet';
  if (change.how === 'pour') pour(world, change.move, change.kind, change.back);
  else if (change.how === 'nudge') nudge(world, change.glass);
  else if (change.how === 'hold') hold(world, change.hand);
  else if (change.how === 'point') point(world, change.chosen, change.lit);
  else bringIn(world, change.places, change.glasses);
}

/** The glasses as a list. */
function Spots({ game, places: { homes, cell, tall } }: { game: Player; places: Places }) {
  const { glasses, chosen } = game.play(useShallow(({ glasses, chosen }) => ({ glasses, chosen })));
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
