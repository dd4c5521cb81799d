import { useCallback, useEffect, useRef, useState } from 'react';
import { useArt } from '@/kit/canvas/scene';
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
import { drawGarden, freeArt, paintArt } from './art';
import { layGarden, middleOf } from './garden';
import { HANDS, leadOn } from './hands';
import { halt, stepSnake } from './sim';
import { answer, SNAKE_SOUNDS } from './sounds';
import { DRAG, describe, goodNight, LONGEST, RING, stripes, THREE } from './words';
import { FIRST, type Kept, newWorld, type SnakeEvent } from './world';

/** With so many stripes, and the one that is on its way, a snake is long enough for a ring: then somebody may like to hear of it. */
const HINT_AFTER = 7;
const START = { ...FIRST, rings: 0 };

/** A snake that eats apples and gets a stripe for each. It sleeps when its own side is in its way. */
export default function ZenSnake(game: OpenGame) {
  const area = useArea();
  const { dark, top, bottom, host } = game;
  const { paused, complete, best, ...tell } = useGame(game);
  const [first, keep] = useKept(game, START);
  const kept = useRef(first);
  const [now, setNow] = useState<Kept>(first);
  const [line, setLine] = useState<string | undefined>(first.snake ? undefined : DRAG);
  useSounds(SNAKE_SOUNDS);

  const make = () => newWorld(layGarden(area, top, bottom, kept.current.round), kept.current, kept.current.round + 1, host.reduce_motion);
  const [garden] = useState(() => layGarden(area, top, bottom, 0)); // in a window of another size a game opens anew
  const art = useArt(
    useCallback(() => paintArt(garden, dark), [garden, dark]),
    freeArt,
  );

  const onEvent = (event: SnakeEvent) => {
    answer(event, tell);
    if (event.what === 'changed') {
      kept.current = { ...kept.current, ...event.kept };
      keep(kept.current);
      setNow(event.kept);
    }
    if (event.what === 'ring') {
      if (kept.current.rings < 2) setLine(THREE);
      kept.current = { ...kept.current, rings: kept.current.rings + 1 };
    }
    if (event.what === 'bite') {
      const eaten = kept.current.snake?.stripes.length ?? 0;
      setLine(kept.current.rings === 0 && eaten >= HINT_AFTER ? RING : undefined);
    }
    if (event.what === 'longest') setLine(LONGEST);
    if (event.what === 'wake') setLine(undefined);
    if (event.what === 'asleep') {
      complete();
      if (event.stripes > event.longest) best({ score: event.stripes });
      setLine(goodNight(event.stripes, event.longest));
    }
  };
  const { change, act, picture, gesture } = useRestingScene(make, stepSnake, drawGarden, HANDS, { art, paused, onEvent });
  useEffect(() => {
    if (paused) change(halt);
  }, [paused, change]);

  const middle = middleOf(garden);
  const { scale } = garden;
  return (
    <Stage game={game} ready={art !== undefined} portrait={art && ((canvas) => drawGarden(canvas, make(), area, art))}>
      <Surface gesture={gesture} picture={picture}>
        {art && (
          <Spot
            label={`${describe(now)}. ${now.snake?.asleep ? 'Wake another' : 'Glide to an apple'}`}
            x={middle.x * scale}
            y={middle.y * scale}
            width={(garden.right - garden.left) * scale}
            height={(garden.bottom - garden.top) * scale}
            onActivate={() => {
              act(leadOn);
            }}
          />
        )}
      </Surface>
      <Said>{stripes(now.snake?.stripes.length ?? 0)}</Said>
      <Line>{art && line}</Line>
    </Stage>
  );
}
