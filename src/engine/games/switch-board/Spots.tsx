import { memo, useMemo } from 'react';
import { NumberedSpot } from '../../shared/board/Spot';
import { CELL, type Kind } from './sheet';
import { dealWall, type Place } from './walls';

const NAMES: Record<Kind, string> = {
  lever: 'Lever',
  rocker: 'Rocker',
  slide: 'Slide',
  button: 'Button',
  knob: 'Knob',
  knife: 'Big knife switch',
};

type SpotsProps = { place: Place; wall: number; on: string; disabled: boolean; onFlip: (index: number) => void };

/** The wall as a list of switches, row by row. */
export const Spots = memo(function Spots({ place, wall, on, disabled, onFlip }: SpotsProps) {
  const spots = useMemo(() => dealWall(wall, place.columns, place.rows), [wall, place]);
  return spots.map(({ kind, column, row }, index) => (
    <NumberedSpot
      key={`${column} ${row}`}
      n={index}
      label={`${NAMES[kind]}, row ${row + 1}, column ${column + 1}, ${on[index] === '1' ? 'on' : 'off'}`}
      selected={on[index] === '1'}
      disabled={disabled}
      x={place.x + column * place.across}
      y={place.y + row * place.down}
      width={(kind === 'knife' ? 3 : 1) * 0.9 * CELL * place.unit}
      onChoose={onFlip}
    />
  ));
});
