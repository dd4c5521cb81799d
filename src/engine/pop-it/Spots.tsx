import { memo } from 'react';
import { Spot } from '../board/Spot';
import type { Places } from './places';
import { BOARDS } from './shapes';
import type { KeptBoard } from './sim';

type DomeProps = { n: number; count: number; pushed: boolean; x: number; y: number; width: number; onPush: (n: number) => void };

const Dome = memo(function Dome({ n, count, pushed, x, y, width, onPush }: DomeProps) {
  const label = `Dome ${n + 1} of ${count}, ${pushed ? 'in' : 'out'}`;
  return <Spot label={label} selected={pushed} x={x} y={y} width={width} onActivate={() => onPush(n)} />;
});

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
      {domes.map((dome, n) => (
        <Dome
          // biome-ignore lint/suspicious/noArrayIndexKey: a dome is its place
          key={n}
          n={n}
          count={domes.length}
          pushed={pushes.some(([pushed]) => pushed === n)}
          x={x + dome.x}
          y={y + dome.y}
          width={2 * dome.radius}
          onPush={onPush}
        />
      ))}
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
