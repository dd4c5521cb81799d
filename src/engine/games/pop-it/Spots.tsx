import { memo } from 'react';
import { NumberedSpot, Spot } from '../../shared/stage/Spot';
import type { Places } from './places';
import { BOARDS } from './shapes';
import type { KeptBoard } from './sim';

type SpotsProps = {
  places: Places;
  at: number;
  board: KeptBoard;
  onPush: (n: number) => void;
  onTurn: () => void;
  onTake: (at: number) => void;
};

/** The toy for screen readers and keyboards: its domes, the way to turn it over, and the boards that wait. */
export const Spots = memo(function Spots({ places, at, board: { turned, pushes }, onPush, onTurn, onTake }: SpotsProps) {
  const { x, y, boards, row } = places;
  const { domes, height, width } = boards[at][turned ? 1 : 0];
  const full = pushes.length === domes.length;
  return (
    <>
      <Spot
        label={`${BOARDS[at].name}, ${turned ? 'back' : 'front'}: ${full ? 'all in' : `${pushes.length} of ${domes.length} in`}. Turn it over`}
        x={x}
        y={y}
        width={width}
        height={height}
        onActivate={onTurn}
      />
      {domes.map((dome, n) => {
        const pushed = pushes.some(([one]) => one === n);
        return (
          <NumberedSpot
            // biome-ignore lint/suspicious/noArrayIndexKey: a dome is its place
            key={n}
            n={n}
            label={`Dome ${n + 1} of ${domes.length}, ${pushed ? 'in' : 'out'}`}
            selected={pushed}
            x={x + dome.x}
            y={y + dome.y}
            width={2 * dome.radius}
            onChoose={onPush}
          />
        );
      })}
      {row.xs.map((middle, other) =>
        other === at ? null : (
          <Spot
            key={BOARDS[other].name}
            label={`Take the ${BOARDS[other].name}`}
            x={middle}
            y={row.y}
            width={row.xs[1] - row.xs[0]}
            height={row.height}
            onActivate={() => onTake(other)}
          />
        ),
      )}
    </>
  );
});
