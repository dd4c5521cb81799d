import { useCallback, useEffect, useRef, useState } from 'react';
import { scheduleOnUI } from 'react-native-worklets';
import { useArt } from '@/kit/canvas/scene';
import type { Still } from '@/kit/canvas/still';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/board/Spot';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { type Art, drawWorld, freeArt, freeWorld, paintArt } from './art';
import { Count } from './Count';
import { type Places, placesIn } from './places';
import { paintTower, plainWorld } from './portrait';
import { resting, stepWorld, tap, tapByEar } from './sim';
import { answer, STACK_SOUNDS } from './sounds';
import { describe, inkAt, labelFor, lineFor, wordsFor } from './words';
import { addDrop, finish, type Kept, NEW_TOWN, newWorld, type StackEvent, slabsIn, startNext, stateOf, type World } from './world';

/** One slab on the next, as high as it goes. At the end the tower joins the town of those before it. */
export default function StackTower(game: OpenGame) {
  const area = useArea();
  const [places] = useState(() => placesIn(area, game)); // in a window of another size a game opens anew
  const { dark } = game;
  const art = useArt(
    useCallback(() => paintArt(places, dark), [places, dark]),
    freeArt,
  );
  return art && <Tower game={game} places={places} art={art} />;
}

function Tower({ game, places, art }: { game: OpenGame; places: Places; art: Art }) {
  const area = useArea();
  const { dark } = game;
  const [first, keep] = useKept<Kept>(game, NEW_TOWN);
  const kept = useRef(first);
  const [now, setNow] = useState(() => stateOf(first));
  const [byEar, setByEar] = useState(false);
  const [home, setHome] = useState(first.done);
  const [riding, setRiding] = useState(false);
  /** Whether a slab of this tower was exact: with the first one the dots appear. */
  const [exact, setExact] = useState(false);
  const [says, setSays] = useState('');
  const { paused, complete, best, ...tell } = useGame(game);
  useSounds(STACK_SOUNDS);

  /** Pictures of the finished towers, the newest first. They belong to the world, which frees them. */
  const [stills] = useState(() => ({
    town: first.town.map((tower) => paintTower(tower, first.best, dark, places)),
    own: first.done ? paintTower(first, first.best, dark, places) : undefined,
  }));

  const onEvent = (event: StackEvent) => {
    answer(event, { ...tell, byEar });
    const before = kept.current;
    if (event.what === 'drop') kept.current = addDrop(before, event.drop);
    if (event.what === 'lost') {
      kept.current = finish(before, event.drop, event.slabs);
      stills.own = paintTower(kept.current, kept.current.best, dark, places);
      change(giveStill, stills.own);
      // There is one golden flag.
      for (const [plot, tower] of before.town.entries()) {
        if (event.slabs <= before.best || slabsIn(tower.drops) < before.best) continue;
        stills.town[plot] = paintTower(tower, event.slabs, dark, places);
        change(giveStill, stills.town[plot], plot);
      }
      complete();
      best({ score: event.slabs });
    }
    if (event.what === 'exact') setExact(true);
    if (event.what === 'ride') setRiding(true);
    if (event.what === 'town') {
      setHome(true);
      setRiding(false);
    }
    if (event.what === 'begin') {
      setHome(false);
      setExact(false);
      kept.current = startNext(before);
      if (stills.own) stills.town = [stills.own, ...stills.town].slice(0, kept.current.town.length);
      stills.own = undefined;
    }
    if (kept.current !== before) {
      keep(kept.current);
      setNow(stateOf(kept.current, before.best));
    }
    const said = describe(event, kept.current);
    if (said) setSays(said);
  };
  const make = () => newWorld(places, kept.current, stills.town, stills.own);
  const { world, change, act, picture, gesture } = useRestingScene(make, stepWorld, drawWorld, HANDS, { art, paused, onEvent });
  // On the thread that draws, and after its last frame.
  useEffect(() => () => scheduleOnUI(freeShared, world), [world]);

  return (
    <Stage game={game} ready portrait={(canvas) => drawWorld(canvas, plainWorld(make(), kept.current, dark), area, art)}>
      <Surface gesture={gesture} picture={picture}>
        <Spot
          label={labelFor(now)}
          x={area.width / 2}
          y={area.height / 2}
          width={area.width}
          height={area.height * (1 - game.top - game.bottom)}
          onActivate={() => {
            setByEar(true);
            act(tapByEar);
          }}
        />
      </Surface>
      <Count {...now} words={wordsFor(now)} ink={inkAt(now, dark)} top={places.top} away={riding} />
      <Line>{lineFor(now, kept.current, { home, exact })}</Line>
      <Said>{says}</Said>
    </Stage>
  );
}

const HANDS = { down: tap, resting };

function giveStill(world: World, still: Still, plot = -1) {
  'worklet';
  if (plot < 0) {
    world.own = still;
    return;
  }
  world.town[plot].still?.image.dispose();
  world.town[plot].still = still;
}

function freeShared(world: { value: World }) {
  'worklet';
  freeWorld(world.value);
}
