/*
 * Joins the simulated world to what is kept, shown and said. Events that come in through `onEvent`
 * are answered first, then change what is kept, and last the words, which are made from the newest
 * kept state. Finished towers are painted once there is art to paint with, and again when a tower
 * ends. Each picture goes both to the world and to the portrait.
 */
import { useEffect, useState } from 'react';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { drawWorld, freeArt, freeWorld, paintArt } from './art';
import { Count } from './Count';
import { placesIn } from './places';
import { type Finished, paintTower, plainWorld } from './portrait';
import { resting, stepWorld, tap, tapByEar } from './sim';
import { answer, STACK_SOUNDS } from './sounds';
import { describe, inkAt, labelFor, lineFor, seenAfter, UNSEEN, wordsFor } from './words';
import { addDrop, finish, givePicture, NEW_TOWN, newWorld, type StackEvent, slabsIn, startNext, stateOf, type World } from './world';

/**
 * Stands outside the component, so that `useToy` gets the same object at each render.
 */
const STACK_TOWER = {
  sounds: STACK_SOUNDS,
  first: NEW_TOWN,
  place: placesIn,
  paint: paintArt,
  free: freeArt,
  make: newWorld,
  step: stepWorld,
  draw: drawWorld,
  end: freeWorld,
  hands: { down: tap, resting },
};

/** One slab on the next, as high as it goes. At the end the tower joins the town of those before it. */
export default function StackTower(game: OpenGame) {
  const { dark } = game;
  const [seen, setSeen] = useState(UNSEEN);
  const [says, setSays] = useState('');
  const [byEar, setByEar] = useState(false);
  /** The tallest tower that stood before this one ended. */
  const [before, setBefore] = useState<number>();

  // Uses `tell`, `newest` and `keep` from the `useToy` call below, which itself takes this
  // function. It can therefore run only after that call has returned.
  const onEvent = (event: StackEvent) => {
    answer(event, { ...tell, byEar });
    // Taken before `finish` is kept, so both still speak of the towers before this one. With a
    // best of 20 and a new tower of 23, the old one of 20 is painted again and measured against
    // the new best, which takes its golden flag away.
    const { best, town } = newest.current;
    if (event.what === 'drop') keep(addDrop(newest.current, event.drop));
    if (event.what === 'lost') {
      setBefore(best);
      keep(finish(newest.current, event.drop, event.slabs));
      // There is one golden flag.
      paint([newest.current, ...town.filter(({ drops }) => event.slabs > best && slabsIn(drops) >= best)]);
      tell.complete();
      tell.best({ score: event.slabs });
    }
    if (event.what === 'begin') {
      setBefore(undefined);
      keep(startNext(newest.current));
    }
    setSeen((now) => seenAfter(event, now));
    // An event without words of its own leaves the last sentence standing.
    setSays((now) => describe(event, newest.current) ?? now);
  };
  const { kept, newest, keep, place, art, act, change, tell, stage, surface } = useToy(game, STACK_TOWER, onEvent);

  /** The town from afar. The world has the same pictures, and frees them. */
  const [pictures] = useState<World['pictures']>({});
  const paint = (towers: readonly Finished[]) => {
    // Without art nothing is painted here; the effect below makes up for it when `art` changes.
    if (!art) return;
    for (const tower of towers) {
      const picture = paintTower(tower, newest.current.best, dark, place, art);
      pictures[tower.built] = picture;
      change(givePicture, tower.built, picture);
    }
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as soon as there is something to paint with
  useEffect(() => paint(kept.done ? [kept, ...kept.town] : kept.town), [art]);

  const now = stateOf(kept, before);
  const { width, top, bottom } = place;
  const portrait =
    art &&
    ((canvas: Parameters<typeof drawWorld>[0]) =>
      drawWorld(canvas, plainWorld({ ...newWorld(kept, place), pictures }, kept, dark), place, art));
  return (
    <Stage {...stage} portrait={portrait}>
      <Surface {...surface}>
        <Spot
          label={labelFor(now)}
          x={width / 2}
          y={(top + bottom) / 2}
          width={width}
          height={bottom - top}
          onActivate={() => {
            // Nothing sets this back: after one activation the game counts as played by ear.
            setByEar(true);
            act(tapByEar);
          }}
        />
      </Surface>
      <Count {...now} words={wordsFor(now)} ink={inkAt(now, dark)} top={top} away={seen.riding} />
      <Line>{lineFor(now, kept, seen)}</Line>
      <Said>{says}</Said>
    </Stage>
  );
}
