/*
 * Binds the snake's rules, paint, hands and sounds into one record for the shared stage, and
 * chooses the words around it. Events come back through `onEvent`, which answers with sounds, sets
 * a line, and hands on rings and records. The line of an event goes before the greeting, so
 * clearing it lets the greeting show again.
 */
import { useEffect, useState } from 'react';
import type { OpenGame } from '../../open';
import type { Room } from '../../shared/stage/room';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { drawGarden, freeArt, paintArt } from './art';
import { type Garden, layGarden, middleOf } from './garden';
import { HANDS, leadOn } from './hands';
import { halt, stepSnake } from './sim';
import { answer, SNAKE_SOUNDS } from './sounds';
import { DRAG, describe, goodNight, LONGEST, RING, STILL, stripes, THREE, WAKE } from './words';
import { FIRST, freeSleepers, newWorld, type SnakeEvent } from './world';

/** With so many stripes, and the one that is on its way, a snake is long enough for a ring: then somebody may like to hear of it. */
const HINT_AFTER = 7;

const START = { ...FIRST, rings: 0 };
const SNAKE = {
  sounds: SNAKE_SOUNDS,
  first: START,
  // Edges and scale depend on the room alone, so any seed will do for measuring. The bushes of
  // this garden are not those that `make` plants.
  place: (room: Room) => layGarden(room, 0),
  // The round is the seed and the sleepers are the number of beds: the same kept values plant the
  // same garden again.
  make: (kept: typeof START, { room }: Garden, still: boolean) =>
    newWorld(layGarden(room, kept.round, kept.sleepers.length), kept, kept.round + 1, still),
  paint: paintArt,
  free: freeArt,
  step: stepSnake,
  draw: drawGarden,
  end: freeSleepers,
  hands: HANDS,
};

/** A snake that eats apples and gets a stripe for each. It sleeps when its own side is in its way, and is there in the next garden. */
export default function ZenSnake(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const onEvent = (event: SnakeEvent) => {
    answer(event, tell);
    // `rings` is read before this ring is added: the hint comes with 0 and 1, and stays away from
    // 2 on.
    const { snake, rings } = newest.current;
    if (event.what === 'ring') {
      if (rings < 2) setLine(THREE);
      keep({ rings: rings + 1 }, true);
    }
    // Six stripes clear the line, seven bring the hint, but only as long as no ring was ever made.
    if (event.what === 'bite') setLine(rings === 0 && (snake?.stripes.length ?? 0) >= HINT_AFTER ? RING : undefined);
    if (event.what === 'longest') setLine(LONGEST);
    if (event.what === 'wake') setLine(event.sleepers === 1 ? STILL : undefined);
    if (event.what === 'asleep') {
      tell.complete();
      if (event.stripes > event.longest) tell.best({ score: event.stripes });
    }
    if (event.what === 'sung') setLine(goodNight(event.stripes, event.longest));
  };
  const { kept, keep, newest, place, act, change, tell, paused, stage, surface } = useToy(game, SNAKE, onEvent);
  // Holds the snake that was there at the opening, while `kept.snake` changes with the game.
  const [found] = useState(kept.snake);
  useEffect(() => {
    if (paused) change(halt);
  }, [paused, change]);

  const middle = middleOf(place);
  const { scale, left, right, top, bottom } = place;
  const { asleep, stripes: eaten = [] } = kept.snake ?? {};
  // A snake found asleep asks to be woken until it wakes. How to drag is told only with nothing
  // found, round 0 and no stripe.
  const hello = found?.asleep && asleep ? WAKE : found || kept.round || eaten.length ? undefined : DRAG;
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready && (
          <Spot
            label={`${describe(kept)}. ${asleep ? 'Wake another' : 'Glide to an apple'}`}
            x={middle.x * scale}
            y={middle.y * scale}
            width={(right - left) * scale}
            height={(bottom - top) * scale}
            onActivate={() => {
              act(leadOn);
            }}
          />
        )}
      </Surface>
      <Said>{stripes(eaten.length)}</Said>
      <Line>{line ?? hello}</Line>
    </Stage>
  );
}
