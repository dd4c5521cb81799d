import { useCallback, useEffect, useRef, useState } from 'react';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import { onShake } from '@/kit/touch/shake';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/board/Spot';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Said } from '../../shared/words/Said';
import { drawBowl, freeBowl, paintBowl } from './art';
import { Below } from './Below';
import { BOWL, NEXT_X, placeBowl, SCALES } from './bowl';
import { dropAt, emptyOut, leaveBowl, moveOver, shake, swap, touchBowl } from './hands';
import { resting, stepBowl } from './sim';
import { answer, FRUIT_SOUNDS } from './sounds';
import { kilos, kilosIn, nameOf, SPOTS, under } from './speak';
import { EMPTY, type FruitEvent, type Kept, newWorld } from './world';

const HANDS = { down: touchBowl, move: moveOver, up: leaveBowl, resting };

/** Fruit falls into a glass bowl, and two alike become the next larger one. A full bowl is weighed. */
export default function FruitMerge(game: OpenGame) {
  const area = useArea();
  const { dark, host } = game;
  const { paused, complete, best, ...tell } = useGame(game);
  const [first, keep] = useKept<Kept>(game, EMPTY);
  const [bowl, setBowl] = useState(() => (first.seed ? first : { ...first, seed: 1 + Math.floor(4e9 * Math.random()) }));
  const kept = useRef(bowl);
  const [weight, setWeight] = useState(() => kilosIn(bowl));
  const [says, setSays] = useState('');
  const [room, setRoom] = useState(false);
  useSounds(FRUIT_SOUNDS);

  const [place] = useState(() => placeBowl(area, game.top, game.bottom)); // in a window of another size a game opens anew
  const art = useArt(
    useCallback((size: PlayArea) => paintBowl(dark, place, size), [dark, place]),
    freeBowl,
  );

  const onEvent = (event: FruitEvent) => {
    answer(event, tell);
    if (event.what === 'weighed') {
      complete();
      best({ score: Math.round(10 * event.kilos) / 10 });
    }
    if (event.what === 'room') setRoom(true);
    if (event.what === 'drop') setRoom(false);
    if (event.what === 'weight') setWeight(event.kilos);
    if (event.what === 'plop') setSays(`That made a ${nameOf(event.kind)}.`);
    if (event.what === 'burst') setSays('Two pumpkins have become a pot of soup, and a handful of currants.');
    if (event.what === 'pop' && event.n === 0) setSays('The bowl is emptied.');
    if (event.what !== 'changed') return;
    kept.current = event.kept;
    keep(event.kept);
    setBowl(event.kept);
  };
  const { act, picture, gesture } = useRestingScene(() => newWorld(bowl, place, host.reduce_motion), stepBowl, drawBowl, HANDS, {
    art,
    paused,
    onEvent,
  });
  useEffect(() => (paused ? undefined : onShake(() => act(shake))), [paused, act]);

  const { x, y, scale } = place;
  return (
    <Stage
      game={game}
      ready={art !== undefined}
      portrait={art && ((canvas) => drawBowl(canvas, newWorld(kept.current, place, true), area, art))}
    >
      <Surface gesture={gesture} picture={picture}>
        {art && !bowl.full && (
          <>
            {SPOTS.map((spot) => (
              <Spot
                key={spot.name}
                label={`${spot.name}: drop the ${nameOf(bowl.hand)} ${under(bowl, spot.x)}`}
                x={x + spot.x * scale}
                y={y + (BOWL.rim / 2) * scale}
                width={66 * scale}
                height={-BOWL.rim * scale}
                onActivate={() => act(dropAt, spot.x)}
              />
            ))}
            <Spot
              label={`Take the ${nameOf(bowl.next)} instead of the ${nameOf(bowl.hand)}`}
              x={x + NEXT_X * scale}
              y={y + (SCALES.height / 2) * scale}
              width={64 * scale}
              onActivate={() => act(swap)}
            />
            <Spot
              label="Shake the bowl"
              x={x}
              y={y + (SCALES.height / 2) * scale}
              width={100 * scale}
              height={40 * scale}
              onActivate={() => act(shake)}
            />
          </>
        )}
      </Surface>
      {art && (
        <Below
          place={place}
          dark={dark}
          weight={weight}
          verdict={bowl.full ? verdictOn(weight, bowl) : undefined}
          hint={room ? 'There is room again. Go on!' : hintFor(bowl)}
          onEmpty={() => act(emptyOut)}
        />
      )}
      <Said>{says}</Said>
    </Stage>
  );
}

function verdictOn(weight: number, { best, bowls }: Kept) {
  if (bowls === 1) return 'Full to the brim: your first bowl!';
  const lacking = best - weight;
  if (lacking < 0.05) return 'Your heaviest bowl so far!';
  return lacking < 0.12 * best ? `So close: only ${kilos(lacking)} short!` : `Your heaviest so far: ${kilos(best)}.`;
}

function hintFor({ bowls, drops, pots, full }: Kept) {
  if (full || bowls > 0) return;
  if (drops === 0) return 'Drag the fruit over the bowl, and let go.';
  if (drops > 24 && drops < 30 && pots === 0) return 'Something stuck? Push the scales, or shake the phone.';
  if (drops > 12 && drops < 18) return 'Tap the saucer to swap.';
}
