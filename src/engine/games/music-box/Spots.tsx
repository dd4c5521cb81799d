import { memo } from 'react';
import { Spot } from '../../shared/stage/Spot';
import { CELL, CRANK, LANES, laneX } from './looks';
import type { Place } from './sim';
import type { Comb } from './strips';

const NAMES = { five: ['C', 'D', 'E', 'G', 'A'], seven: ['C', 'D', 'E', 'F', 'G', 'A', 'B'] };
const nameOf = (comb: Comb, lane: number) => `${NAMES[comb][lane % NAMES[comb].length]}${Math.floor(lane / NAMES[comb].length) + 1}`;

type SpotsProps = { place: Place; comb: Comb; onWind: () => void; onType: (lane: number) => void };

/** The strip for screen readers and keyboards: one punches it from beat to beat, as one would write a line. */
export const Spots = memo(function Spots({ place: { x, y, scale }, comb, onWind, onType }: SpotsProps) {
  return (
    <>
      <Spot label="Turn the handle, or let it go" x={x + CRANK.x * scale} y={y + 138 * scale} width={130 * scale} onActivate={onWind} />
      {Array.from({ length: LANES }, (_, lane) => (
        <Spot
          key={nameOf(comb, lane)}
          label={`Punch ${nameOf(comb, lane)} on the next beat`}
          x={x + laneX(lane) * scale}
          y={y - 60 * scale}
          width={CELL * scale}
          height={80 * scale}
          onActivate={() => onType(lane)}
        />
      ))}
      <Spot
        label="Leave the next beat out"
        x={x}
        y={y - 130 * scale}
        width={300 * scale}
        height={44 * scale}
        onActivate={() => onType(-1)}
      />
    </>
  );
});
