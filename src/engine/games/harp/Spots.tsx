import { memo } from 'react';
import { NumberedSpot, Spot } from '../../shared/stage/Spot';
import { GAP, HUNG, type Place } from './layout';

type SpotsProps = {
  place: Place;
  /** The string on which a star is missing. */
  star?: number;
  onSweep: () => void;
  onHush: () => void;
  onPluck: (at: number) => void;
};

/** What one can do without seeing it: sweep over all strings, hush them, or pluck one, from the lowest up. */
export const Spots = memo(function Spots({ place: { x, y, scale }, star, onSweep, onHush, onPluck }: SpotsProps) {
  return (
    <>
      <Spot label="Sweep over the strings" x={x} y={y + 270 * scale} width={120 * scale} height={50} onActivate={onSweep} />
      <Spot label="Lay a hand on the strings" x={x + 130 * scale} y={y + 270 * scale} width={120 * scale} height={50} onActivate={onHush} />
      {HUNG.map((string, at) => (
        <NumberedSpot
          key={string.x}
          n={at}
          label={at === star ? `String ${at + 1}, a star is missing` : `String ${at + 1}`}
          x={x + scale * string.x}
          y={y + (scale * (string.top + string.end)) / 2}
          width={scale * GAP}
          height={scale * (string.end - string.top)}
          onChoose={onPluck}
        />
      ))}
    </>
  );
});
