import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { Below } from '../../shared/words/Below';
import { Said } from '../../shared/words/Said';
import { useSaying } from '../../shared/words/useSaying';
import { drawGarden, freeGarden, type GardenArt, paintGarden } from './art';
import { pullOut } from './errands';
import { leaveGarden, moveGarden, touchGarden, trySwap } from './hands';
import { beside } from './rules';
import { Spots } from './Spots';
import { resting, stepGarden, swapsOf } from './sim';
import { answer, GARDEN_SOUNDS } from './sounds';
import { afterwards, bareAmong, HUMS, INK, leftToDo, lineFor, promiseOf, RECALLED, SLIPPED, TIED, waitsFor } from './words';
import { bedAfter, FIRST, type Garden, type Kept, newGarden, type Place, placeGarden } from './world';

const BED: Toy<Kept, Place, Garden, GardenArt> = {
  sounds: GARDEN_SOUNDS,
  first: FIRST,
  place: placeGarden,
  paint: paintGarden,
  free: freeGarden,
  make: newGarden,
  step: stepGarden,
  draw: drawGarden,
  rehearses: 0.3,
  hands: { down: touchGarden, move: moveGarden, up: leaveGarden, resting },
};

function enter(garden: Garden, next: Garden) {
  'worklet';
  Object.assign(garden, next, { hand: undefined, errand: undefined, tried: undefined, waiting: undefined, full: undefined });
}

function show(garden: Garden, cells: readonly number[]) {
  'worklet';
  garden.shown = cells;
}

function waterAll(garden: Garden) {
  'worklet';
  garden.wet = garden.wet.map(() => true);
  garden.unsure = true;
}

const SIDES = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const;

/** The swap that plants most where earth is bare. */
function bestSwap(garden: Garden) {
  const gain = ({ rings }: { rings: readonly number[] }) => bareAmong(garden, rings);
  return swapsOf(garden).sort((a, b) => gain(b) - gain(a))[0];
}

/** Swapped stones become a garden, and somebody comes to look at it. */
export default function GemGarden(game: OpenGame) {
  const [said, say] = useSaying();
  /** How much of a hint has been asked for: what can meet, and how. */
  const [asked, setAsked] = useState(0);
  const [from, setFrom] = useState(-1);
  const { kept, keep, newest, place, act, tell, stage, surface } = useToy(game, BED, (event) => {
    answer(event, tell);
    if (event.what === 'touch') setAsked(0);
    if (event.what === 'settled' && event.chain > 1) tell.best({ score: event.chain });
    if (event.what === 'slips') say(SLIPPED);
    if (event.what === 'hums') say(HUMS);
    if (event.what === 'tied') say(TIED);
    if (event.what === 'recalls') say(RECALLED);
    if (event.what === 'full') {
      keep({ day: dayKey() });
      tell.complete();
    }
    if (event.what === 'stands') setStands(true);
  });
  const [stands, setStands] = useState(kept.full);
  /** What lies there, once all is still: for words, hints and screen readers. */
  const garden = useMemo(() => newGarden(kept, place), [kept, place]);
  const lying = useRef({ garden, from });
  useEffect(() => {
    lying.current = { garden, from };
  });

  const another = () => {
    const next = bedAfter(newest.current, dayKey());
    setStands(false);
    say(undefined);
    keep(next);
    act(enter, newGarden(next, place));
  };

  const waits = useMemo(() => (asked ? waitsFor(garden) : undefined), [asked, garden]);
  const best = useMemo(() => (asked && !waits ? bestSwap(garden) : undefined), [asked, waits, garden]);
  useEffect(() => {
    act(show, waits ? waits.cells : !best ? [] : asked === 1 ? best.rings : [best.one, best.other]);
  }, [waits, best, asked, act]);
  const swapping = best && {
    say: asked === 1 ? promiseOf(garden, best.rings) : 'These two change places.',
    label: asked === 1 ? 'More' : 'Do it for me',
    onPress() {
      if (asked === 1) return setAsked(2);
      setAsked(0);
      act(trySwap, best.one, best.other);
    },
  };

  const answered = waits
    ? {
        say: waits.say,
        label: 'Do it for me',
        onPress() {
          setAsked(0);
          act(show, []);
          act(garden.weed.length ? pullOut : waterAll);
        },
      }
    : swapping;

  const choose = useCallback(
    (cell: number) => {
      const { garden, from } = lying.current;
      const isBeside = SIDES.some(([dx, dy]) => beside(cell, dx, dy, garden.pond) === from);
      setFrom(isBeside ? -1 : cell);
      if (isBeside) act(trySwap, from, cell);
    },
    [act],
  );

  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready && (
          <Spots
            garden={garden}
            place={place}
            from={from}
            full={kept.full}
            gardens={kept.gardens}
            onStone={choose}
            onCan={() => act(waterAll)}
            onWeed={() => act(pullOut)}
          />
        )}
      </Surface>
      {stage.ready && (
        <Below
          top={place.toolsTop}
          ink={INK[game.dark ? 'dark' : 'light']}
          hint={answered}
          next={kept.full && stands ? { say: afterwards(kept), label: 'New bed', onPress: another } : undefined}
          say={kept.full ? undefined : (said ?? lineFor(kept, garden))}
          onHint={kept.full || (kept.round === 0 && !kept.plants) ? undefined : () => setAsked(1)}
        />
      )}
      <Said>{kept.full ? 'The garden is full. Bees come.' : kept.plants ? `${leftToDo(garden)}.` : ''}</Said>
    </Stage>
  );
}
