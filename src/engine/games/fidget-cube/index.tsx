import { useEffect } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { NumberedSpot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { useLine } from '../../shared/words/useLine';
import { drawBlock, freeBlock, paintBlock } from './art';
import { downBlock, moveBlock, upBlock } from './hands';
import { type BlockPlace, placeBlock } from './places';
import { type BlockEvent, FIRST, feelSide, type KeptBlock, newBlock, resting, SIDES, stepBlock } from './sim';
import { BLOCK_SOUNDS, useBlockSounds } from './sounds';
import { BEGIN, beginning, FIRST_FOUND, FOLD, finished, labelOf, SLEPT, STIFF, sideLabel } from './words';

/** `day` is when it was last in a hand. */
type Kept = KeptBlock & { day: string };

const slept = ({ day }: Kept) => day !== '' && day < dayKey();

const FIDGET_BLOCK = {
  sounds: BLOCK_SOUNDS,
  first: { ...FIRST, day: '' } as Kept,
  place: placeBlock,
  paint: paintBlock,
  free: freeBlock,
  make: (kept: Kept, place: BlockPlace) => newBlock(kept, place, slept(kept)),
  step: stepBlock,
  draw: drawBlock,
  hands: { down: downBlock, move: moveBlock, up: upBlock, resting },
};

/** Six sides to press, turn and flick. One place on each answers deeper; after the sixth the block turns itself inside out. */
export default function FidgetBlock(game: OpenGame) {
  const [line, setLine, times] = useLine();
  const onEvent = (event: BlockEvent) => {
    answer(event);
    const { life, found } = newest.current;
    switch (event.what) {
      case 'found':
        return setLine(life === 0 && found.filter(Boolean).length === 1 ? FIRST_FOUND : undefined);
      case 'stiff':
        return setLine(STIFF);
      case 'waits':
        return setLine(FOLD);
      case 'folds':
      case 'runs':
        return setLine(undefined);
      case 'turned':
        tell.complete(finished(life - 1));
        return setLine(beginning(life));
    }
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, FIDGET_BLOCK, onEvent);
  const answer = useBlockSounds(game, tell);

  useEffect(() => {
    if (!stage.ready) return;
    const { current } = newest;
    const fresh = current.life === 0 && !current.found.includes(true);
    setLine(slept(current) && Math.max(...current.touched) > 12 ? SLEPT : fresh ? BEGIN : undefined);
    keep({ day: dayKey() });
  }, [stage.ready, newest, keep, setLine]);

  const { x, y, size } = place;
  return (
    <Stage {...stage} busy={{ top: y - 1.9 * size, bottom: y + 1.9 * size }}>
      <Surface {...surface}>
        {SIDES.map((side, n) => (
          <NumberedSpot
            key={side}
            n={n}
            label={sideLabel(side, kept.found[n])}
            x={x + (n % 2 ? 0.5 : -0.5) * size}
            y={y + (Math.floor(n / 2) - 1) * 0.7 * size}
            width={0.9 * size}
            height={0.6 * size}
            onChoose={(which) => act(feelSide, which)}
          />
        ))}
      </Surface>
      <Said>{labelOf(kept.found)}</Said>
      <Line key={times}>{line}</Line>
    </Stage>
  );
}
